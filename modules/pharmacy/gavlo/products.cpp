// Products go to the host: those of a sale page by page, be they typed or the POS's, and a single one as a query.
#include "common/decimals.h"
#include "modules/pharmacy/gavlo/gavlo.h"

namespace gavlo {

constexpr struct {
  unsigned campo, naPagina;
  const char* cabecalho;  // in the grid
  int largura;
  bool valor = false;
} kColunas[] = {{DORSEL_PRODUTO_CODIGO, KALVOR_PAGINA_CODIGO, " Código"_w, 100},
    {DORSEL_PRODUTO_TIPO, KALVOR_PAGINA_EMBALAGEM, " Tipo", 30},
    {DORSEL_PRODUTO_QTD_APROVADA, KALVOR_PAGINA_QUANTIDADE, " Qtde", 30},
    {DORSEL_PRODUTO_VALOR_TOTAL, KALVOR_PAGINA_PRECO_BRUTO, " Bruto", 70, true},
    {DORSEL_PRODUTO_VALOR_LIQUIDO, KALVOR_PAGINA_PRECO_LIQUIDO, " Líquido"_w, 70, true},
    {DORSEL_PRODUTO_VALOR, KALVOR_PAGINA_VALOR_LOJA, " Vl Loja", 70, true},
    {DORSEL_PRODUTO_VALOR_ABATIDO, KALVOR_PAGINA_DESCONTO, " Desconto", 70, true},
    {DORSEL_PRODUTO_NOME, KALVOR_PAGINA_NOME, " Compl", 100}};

constexpr unsigned kProdutosNaPagina = KALVOR_RESPOSTA_PERGUNTA_2;
constexpr TDescritorTransacao TrnAutorizacaoProduto{240, MERCADORIA, TrnAberturaVenda,
    {kProdutosNaPagina, {KALVOR_REPETIDOR, Tam(8)}, KALVOR_PAGINA_CODIGO, KALVOR_PAGINA_EMBALAGEM,
        KALVOR_PAGINA_QUANTIDADE, KALVOR_PAGINA_PRECO_BRUTO, KALVOR_PAGINA_PRECO_LIQUIDO, KALVOR_PAGINA_VALOR_LOJA,
        KALVOR_PAGINA_DESCONTO, KALVOR_PAGINA_NOME, KALVOR_NSU_TRIVO}};
constexpr TDescritorTransacao TrnConsultaProduto{240, CONSULTA, TrnAberturaVenda,
    {DORSEL_QTD_PRODUTOS, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_TIPO, DORSEL_PRODUTO_QTD_APROVADA,
        DORSEL_PRODUTO_VALOR_TOTAL, DORSEL_PRODUTO_VALOR_LIQUIDO, DORSEL_PRODUTO_VALOR, DORSEL_PRODUTO_VALOR_ABATIDO,
        DORSEL_PRODUTO_NOME, KALVOR_NSU_TRIVO}};

static bool ComPreVenda() { return !Trim(LeCampo(DORSEL_COD_AUTORIZACAO_PBM)).empty(); }
static void GravaRespostasOperadora() {  // which the POS has from the recovery
  std::string respostas;
  for (unsigned i = 0; i < 5; ++i) respostas += ComTamanho(Trim(LeCampo(DORSEL_PRODUTO_DADOS_OPERADORA, i)));
  Grava(kRespostasOperadora, respostas);
}

// ---- the paged exchange

class TFrmComProdutos : public TFrmComOperadora {
 protected:
  TFrmComProdutos(int titulo, const TDescritorTransacao& trn) : TFrmComOperadora(titulo, trn) {
    edQuantidadeMedicamento.Enabled = false;
  }
  // Answers the POS. A page that is refused, or lost, undoes those before it.
  bool CargaAutorizaProduto(int total) {
    Colecao_Produto colecao(Gavlo().TrataIdAdministradora);
    Grava(DORSEL_QTD_PRODUTOS, total);
    for (int primeiro = 0; primeiro < total; primeiro += kProdutosPorPagina) {
      if (primeiro > 0) Grava(KALVOR_NSU_TRIVO, ChaveDeContinuacao());
      MontaPagina(primeiro, total);
      if (VerificaAutorizaTransacao() != 0) {
        auto texto = Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR));
        PresetaRecusa(texto.empty() ? Msg(801) : texto);
        return Responde();
      }
      colecao.LePagina(primeiro, std::min(total - primeiro, kProdutosPorPagina));
    }
    colecao.GravaListaProdutoColecao_Dorsel();
    TrataServicoA();
    return Responde();
  }

  Label lbQuantidadeMedicamento{pnCaptura, Msg(631)};
  Edit edQuantidadeMedicamento{pnCaptura, 3};

 private:
  bool Responde() { return Grava(DORSEL_OPERACAO, Gavlo().TipoTrnClient) && Encerra(); }
  void MontaPagina(int primeiro, int total) {
    int quantos = std::min(total - primeiro, kProdutosPorPagina);
    Repete(quantos);
    Grava({{kProdutosNaPagina, quantos}, {DORSEL_INDICADOR_CONTINUACAO, primeiro + quantos < total ? "1" : "0"}});
    for (auto& coluna : kColunas)
      for (int i = 0; i < quantos; ++i) Grava(coluna.naPagina, Trim(LeCampo(coluna.campo, primeiro + i)), i);
  }
};

// ---- the POS's list

class TFrmVenGrid_Trn : public TFrmComProdutos {
 public:
  TFrmVenGrid_Trn() : TFrmComProdutos(ComPreVenda() ? 1058 : 1059, TrnAutorizacaoProduto) {
    edQuantidadeMedicamento.SetText(std::to_string(produtos_));
    sgListaProduto.RowCount = produtos_ + 1;
    sgListaProduto.Cell(0, 0) = " Nº"_w;
    for (int i = 1; i <= produtos_; ++i) sgListaProduto.Cell(0, i) = std::to_string(i);
    for (int c = 1; auto& coluna : kColunas) {
      sgListaProduto.Columns.push_back({coluna.largura});
      sgListaProduto.Cell(c, 0) = coluna.cabecalho;
      for (int i = 0; i < produtos_; ++i) {
        auto texto = Trim(LeCampo(coluna.campo, i));
        if (coluna.campo == DORSEL_PRODUTO_TIPO) texto = UpperCase(texto);
        if (coluna.campo == DORSEL_PRODUTO_QTD_APROVADA) texto = SemCasas(texto);
        if (coluna.valor && !texto.empty() && !VerificaSeStringNumerica(RemoveFormato(texto))) ilegivel_ = true;
        sgListaProduto.Cell(c, i + 1) = coluna.valor ? EmReais(texto) : texto;
      }
      ++c;
    }
  }
  bool GravaCamposKalvor() override {
    GravaRespostasOperadora();
    for (int c = 1; auto& coluna : kColunas) {
      Limpa({coluna.campo});
      for (int i = 0; i < produtos_; ++i) {
        auto& celula = sgListaProduto.Cell(c, i + 1);
        Grava(coluna.campo, coluna.valor ? RemoveFormato(celula) : celula, i);
      }
      ++c;
    }
    return true;
  }

 private:
  void Estrada() override { ilegivel_ ? Encerra(1309) : GravaCamposKalvor() && CargaAutorizaProduto(produtos_); }

  const int produtos_ = int(NumeroDe(DORSEL_QTD_PRODUTOS));
  bool ilegivel_ = false;  // a price is no number
  Panel pnLista{pnCaptura};
  StringGrid sgListaProduto{pnLista, {{30}}};
};
bool AutorizaProdutocomPreVenda() { return Confirmada<TFrmVenGrid_Trn>(); }

// ---- a product that is typed

constexpr Regras Preco(unsigned campo, int rotulo, int dica) {
  return {.campo = campo, .rotulo = rotulo, .dica = dica, .maximo = 7, .vazio = 26, .zero = 790, .icone = bxWarning};
}

class TFrmUmProduto : public TFrmComProdutos {
 protected:
  using TFrmComProdutos::TFrmComProdutos;
  enum { kUnitario, kParcial };
  void GravaProduto(unsigned i) {
    for (auto* edit : {&edCodigoProduto, &edQuantidadeProduto}) Grava(edit->campo.id, edit->Valor(), i);
    for (auto* edit : {&EdPrecoBruto, &EdPrecoLiquido}) Grava(edit->campo.id, edit->Valor(), i);
    Grava(DORSEL_PRODUTO_TIPO, cbTipoEmbalagem.ItemIndex == kUnitario ? "U" : "P", i);
    Grava(DORSEL_PRODUTO_VALOR, "0", i);
  }

  CampoTela<> edCodigoProduto{pnCaptura, {.campo = DORSEL_PRODUTO_CODIGO,
                                             .rotulo = 632,
                                             .dica = 131,
                                             .maximo = 13,
                                             .vazio = 820,
                                             .teclas = SoDigitosEPontuacao}};
  Label lbTipoEmbalagem{pnCaptura, Msg(633)};
  ComboBox cbTipoEmbalagem{pnCaptura, {"Unitário"_w, "Parcial"}, Msg(132)};
  CampoTela<> edQuantidadeProduto{pnCaptura, {.campo = DORSEL_PRODUTO_QTD_APROVADA,
                                                 .rotulo = 638,
                                                 .dica = 133,
                                                 .maximo = 3,
                                                 .zero = 822,
                                                 .teclas = SoDigitosEPontuacao}};
  CampoTela<EditValor> EdPrecoBruto{pnCaptura, Preco(DORSEL_PRODUTO_VALOR_TOTAL, 634, 134)};
  CampoTela<EditValor> EdPrecoLiquido{pnCaptura, Preco(DORSEL_PRODUTO_VALOR_LIQUIDO, 635, 136)};
};

class TFrmMod_VenCap : public TFrmUmProduto {  // one after the other; behind the last one they are authorised
 public:
  TFrmMod_VenCap() : TFrmUmProduto(ComPreVenda() ? 1056 : 1057, TrnAutorizacaoProduto) {
    for (auto& coluna : kColunas) Limpa({coluna.campo});  // or a typed product would go out with the POS's discount
    GravaRespostasOperadora();
  }
  void IniciaCamposForm() override {
    for (auto* edit : {&edCodigoProduto, &edQuantidadeProduto}) edit->Clear();
    for (auto* edit : {&EdPrecoBruto, &EdPrecoLiquido}) edit->Clear();
    cbTipoEmbalagem.ItemIndex = kUnitario;
  }

 private:
  void Estrada() override {
    if (!ValidaCamposForm()) return;
    indx_Produto < kMaxProdutos ? GravaProduto(indx_Produto++) : void(Caixa(QuantidadeInvalida(kMaxProdutos)));
    edQuantidadeMedicamento.SetText(std::to_string(indx_Produto));
    if (Caixa(Msg(1049), bxYesNo | bxInfo) != mrYes) return void(CargaAutorizaProduto(indx_Produto));
    IniciaCamposForm();
    Habilita(true);
    edCodigoProduto.SetFocus();
  }
  int indx_Produto = 0;
};
bool ConsultaProdutoObterDesconto() { return Confirmada<TFrmMod_VenCap>(); }

struct TFrmMod_ConsProdIndv : TFrmUmProduto {
  TFrmMod_ConsProdIndv() : TFrmUmProduto(1046, TrnConsultaProduto) {
    edQuantidadeMedicamento.SetText("1");
    GravaSemCasas(DORSEL_PRODUTO_QTD_APROVADA);
    auto embalagem = UpperCase(LeCampo(DORSEL_PRODUTO_TIPO));
    cbTipoEmbalagem.Enabled = embalagem.empty();
    cbTipoEmbalagem.ItemIndex = embalagem.empty() || embalagem == "U" ? kUnitario : kParcial;
  }
  void FormActivate() override {}  // the operator confirms, also what the POS has filled in
  bool GravaCamposKalvor() override {
    GravaRespostasOperadora();
    GravaProduto(0);
    return Grava({{DORSEL_QTD_PRODUTOS, "1"}, {DORSEL_INDICADOR_CONTINUACAO, "0"}});
  }
  void TrataResposta() override {
    Colecao_Produto colecao;
    colecao.LePagina();
    colecao.GravaListaProdutoColecao_Dorsel();
  }
};
bool ConsultaDadosProduto() { return Confirmada<TFrmMod_ConsProdIndv>(); }

}  // namespace gavlo
