// The beverage programme's messages about a whole basket: what the host would grant, and what the till has granted.
#include "common/decimals.h"
#include "modules/generic/services/beverage_tables.h"

namespace generico {

// ---- the host is asked

constexpr TDescritorTransacao TrnConsultaListaProdutosOnLine{240, CONSULTA, TrnAmbev,
    {KALVOR_NSU_TRIVO, {KALVOR_REPETIDOR, Tam(4)}, {DORSEL_PRODUTO_CODIGO, ':'}, {DORSEL_PRODUTO_PRECO, ':'},
        {DORSEL_PRODUTO_QTD_APROVADA, JUNTO}, {"", ';'}, ""}};

// Leaves in the POS's list the products of the table, and gives their number.
static unsigned VerificaFiltraProdutosAmbev2(bool exigePreco) {
  unsigned n = 0;
  if (!VerificaSeCargaTabelasHabilitada("Filtro de produtos nao aplicado")) {
    while (!LeCampo(DORSEL_PRODUTO_CODIGO, n).empty()) ++n;
    return n;
  }
  IniFile tabela(kProdutosAmbev);
  std::vector<Campos> comDesconto;
  for (unsigned i = 0;; ++i) {
    auto codigo = LeCampo(DORSEL_PRODUTO_CODIGO, i), preco = LeCampo(DORSEL_PRODUTO_PRECO, i);
    auto quantidade = LeCampo(DORSEL_PRODUTO_QTD_APROVADA, i);
    if (codigo.empty() || quantidade.empty() || (exigePreco && preco.empty())) break;
    if (LeArqIniCodificado(tabela, codigo, kDadosProduto, "").empty()) continue;
    comDesconto.push_back({{DORSEL_PRODUTO_CODIGO, codigo}, {DORSEL_PRODUTO_QTD_APROVADA, quantidade}});
    if (!preco.empty()) comDesconto.back().emplace_back(DORSEL_PRODUTO_PRECO, preco);
  }
  if (!comDesconto.empty()) Limpa({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_PRECO, DORSEL_PRODUTO_QTD_APROVADA});
  for (auto& produto : comDesconto) GravaCampos(produto, n++);
  return n;
}

class TFrmConsListaProdAmbev2_Mod : public TFrmServico_Cons {
 public:
  TFrmConsListaProdAmbev2_Mod(int titulo, const char* subfuncao, bool registra)
      : TFrmServico_Cons({240, registra ? SEM_VALOR : CONSULTA, TrnConsultaListaProdutosOnLine}, titulo, 2418, 0,
            {{KALVOR_REDE_DESTINO, kRedeAmbev2}, {KALVOR_SUBFUNCAO, subfuncao}}),
        exigePreco_(registra) {}
  int Realiza_Consulta_Produto() { return PedidoCompleto() ? Responde() : mrOk; }

 protected:
  bool InicializaTransacaoConsulta() override {
    GravaCampos(campos), GravaVersaoTabelaProdutosAmbev2ST(), VerificaGravaNsuTrivo();
    auto produtos = VerificaFiltraProdutosAmbev2(exigePreco_);
    GravaSemCasas(DORSEL_PRODUTO_QTD_APROVADA);  // the prices go as the POS has written them
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(produtos);
    return produtos > 0 || NegaAmbev(-6, 1919);
  }
  void VerificaTrataRespostaConsulta() override { TrataListaProdutosAmbev2(); }

 private:
  bool PedidoCompleto() const {
    if (VerificaSeCargaTabelasHabilitada() && !ExigeClienteAmbev("Realiza_Consulta_Produto")) return false;
    if (!ExigeProdutoEQuantidade("Realiza_Consulta") || !ExigeNsuDaConsulta()) return false;
    if (CentavosDe(DORSEL_PRODUTO_PRECO) != 0) return true;
    std::string linha = "Realiza_Consulta - Não enviou o campo 518-XXX - Campo "_w;
    GravaAudit(0, linha + (exigePreco_ ? "Obrigatorio" : "Opcional"));
    return !exigePreco_ || NegaAmbev(-9, 2416);
  }
  const bool exigePreco_;
};
struct TFrmCons_ListaProdAmbev2 : TFrmConsListaProdAmbev2_Mod {
  TFrmCons_ListaProdAmbev2() : TFrmConsListaProdAmbev2_Mod(2417, "21", false) {}
};
struct TFrmConsReg_ListaProdAmbev2 : TFrmConsListaProdAmbev2_Mod {
  TFrmConsReg_ListaProdAmbev2() : TFrmConsListaProdAmbev2_Mod(2419, "20", true) {}
};
int FrmCons_ListaProdAmbev2(Form*) { return CreateForm<TFrmCons_ListaProdAmbev2>()->Realiza_Consulta_Produto(); }
int FrmConsReg_ListaProdAmbev2(Form*) { return CreateForm<TFrmConsReg_ListaProdAmbev2>()->Realiza_Consulta_Produto(); }

// ---- the discounts of a sale are registered, in both programmes

constexpr unsigned kQuantos = KALVOR_RESPOSTA_PERGUNTA_2;

// The first programme has neither codes for its refusals nor a limit.
static bool ValidaDadosRegistraDesconto(const std::string& rotina, bool segundo) {
  constexpr unsigned kMaximo = 200;
  auto nega = [&](const std::string& linha, int codigo, int mensagem) {
    GravaAudit(0, linha);
    return segundo ? NegaAmbev(codigo, mensagem) : Nega(mensagem);
  };
  if (LeCampo(DORSEL_NSU_CONSULTA).empty())
    return nega(rotina + " - Não enviou o campo 043-000 mandatório (vem na resposta da consulta CPF)"_w, -5, 2209);
  for (unsigned n = 0;; ++n) {
    int presentes = !LeCampo(DORSEL_PRODUTO_CODIGO, n).empty() + !LeCampo(DORSEL_PRODUTO_VALOR_ABATIDO, n).empty() +
                    (Quantidade(LeCampo(DORSEL_PRODUTO_QTD, n)).Millionths() > 0);
    if (presentes == 3) continue;
    if (presentes > 0)
      return nega(Msg(2207) + " - campo(s) ***-" + PreencherZerosEsquerda(std::to_string(n + 1), 3), -7, 2207);
    if (segundo && n > kMaximo)
      return nega(Formata("Quantidade de Produtos: %d - Máximo por Transação: 200"_w, {n}), -8, 2311);
    return Grava(kQuantos, n);
  }
}
bool ValidaDadosRegistraDescontoAmbevST() { return ValidaDadosRegistraDesconto(__func__, false); }
bool ValidaDadosRegistraDescontoAmbev2ST() { return ValidaDadosRegistraDesconto(__func__, true); }

constexpr TDescritorTransacao TrnRegistraDesconto{240, CONSULTA, TrnAmbev,
    {KALVOR_NSU_TRIVO, {KALVOR_REPETIDOR, Tam(3)}, {DORSEL_PRODUTO_CODIGO, ':'}, {DORSEL_PRODUTO_VALOR_ABATIDO, 4, ':'},
        {DORSEL_PRODUTO_QTD, ';'}, ""}};

struct TFrmRegDesc_Trn : TFrmServico_Trn {
  TFrmRegDesc_Trn(const TDescritorTransacao& trn, const char* rede, const char* subfuncao)
      : TFrmServico(Msg(2208), trn, {{KALVOR_REDE_DESTINO, rede}, {KALVOR_SUBFUNCAO, subfuncao}}) {
    bCapturaSenha = edValor.Visible = false;
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(NumeroDe(kQuantos));
  }
  bool GravaCamposKalvor() override {
    GravaSemCasas(DORSEL_PRODUTO_QTD);
    return TFrmServico::GravaCamposKalvor() && VerificaGravaNsuTrivo();
  }
};

struct TFrmRegDesc : TFrmRegDesc_Trn {
  TFrmRegDesc() : TFrmRegDesc_Trn(TrnRegistraDesconto, "227", "2") {}
  bool ValidaCamposForm() override { return NumeroDe(kQuantos) > 0 || Encerra(); }
};
int FrmRegDesc(Form* chamador) { return CriaExecutaForm<TFrmRegDesc>(chamador); }

struct TFrmRegDescAmbev2 : TFrmRegDesc_Trn {
  TFrmRegDescAmbev2()
      : TFrmRegDesc_Trn({240, SEM_VALOR, TrnRegistraDesconto, {DORSEL_SEQUENCIA_DESCONTO}}, kRedeAmbev2, "18") {}
  bool ValidaCamposForm() override {
    if (NumeroDe(kQuantos) <= 0) return Encerra(1311);
    return NumeroDe(DORSEL_SEQUENCIA_DESCONTO) > 0 || Encerra(2314);
  }
  void TrataRespostaTransacao() override {
    if (Resultado() == 0) EsqueceClienteAmbev();
  }
};
int FrmRegDescAmbev2(Form* chamador) { return CriaExecutaForm<TFrmRegDescAmbev2>(chamador); }

}  // namespace generico
