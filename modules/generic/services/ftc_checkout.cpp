// At the end of a sale the FTC host hears of its products in promotion, and answers with discounts and points.
#include "common/decimals.h"
#include "modules/generic/services/ftc.h"

namespace generico {

// ---- the POS's products

constexpr std::pair<unsigned, std::size_t> kColunas[] = {{DORSEL_PRODUTO_SEQUENCIA, 5}, {DORSEL_PRODUTO_TIPO, 1},
    {DORSEL_PRODUTO_CODIGO, 20}, {DORSEL_PRODUTO_QTD_APROVADA, 10}, {DORSEL_PRODUTO_PRECO, 12},
    {DORSEL_PRODUTO_PROMOCAO, 1}};  // of a product in the host's reply

struct TItemProdutoFTC {
  std::string sequencia, tipo, codigo, quantidade, valor;
};
using TTabelaProdutosFTC = std::vector<TItemProdutoFTC>;

static void Audita(const std::string& linha) { GravaAudit(0, "iMontaLitaProdutosPromocao(): " + linha); }

static bool Valido(const TItemProdutoFTC& p) {
  const struct {
    bool errado;
    const char* nome;
    const std::string& valor;
  } regras[] = {
      {p.codigo.size() > 20, "Cod. Produto Tamanho Invalido(Max: 20)", p.codigo},
      {p.tipo != "1" && p.tipo != "2", "Tipo Produto Invalido", p.tipo},
      {p.quantidade.empty(), "Qtd Produto Invalido(Vazio)", p.quantidade},
      {!VerificaSeStringNumerica(p.quantidade), "Qtd Produto Invalido(Nao numerico)", p.quantidade},
      {p.quantidade.size() > 10, "Tamanho Qtd Produto Invalido(Max: 10)", p.quantidade},
      {!p.valor.empty() && !VerificaSeStringNumerica(p.valor), "Valor Unitario Invalido(nao numerico)", p.valor},
      {p.valor.size() > 12, "Tamanho Valor Unitario Invalido(Max: 12)", p.valor},
  };
  for (auto& regra : regras)
    if (regra.errado) return Audita(Formata("%s:[%s]", {regra.nome, regra.valor})), false;
  return true;
}
static std::optional<TTabelaProdutosFTC> LeProdutosDoPos() {  // none: one of them is wrong
  auto maximo = IniFile("Modulo.ini").Number("FTC", "QtdMaxProdutoPromocao", 68);
  TTabelaProdutosFTC lista;
  for (unsigned i = 0; i < maximo; ++i) {
    auto le = [i](unsigned campo) { return Trim(LeCampo(campo, i)); };
    TItemProdutoFTC p{PreencherZerosEsquerda(std::to_string(i + 1), 5), le(DORSEL_PRODUTO_TIPO),
        le(DORSEL_PRODUTO_CODIGO), SemCasas(le(DORSEL_PRODUTO_QTD_APROVADA)),
        Decimal(le(DORSEL_PRODUTO_PRECO), 2).Digits()};
    if (p.codigo.empty()) break;
    if (!Valido(p)) return std::nullopt;
    p.quantidade = PreencherZerosEsquerda(p.quantidade, 10);
    lista.push_back(p);
  }
  return lista;
}

static TTabelaProdutosFTC iMontaLitaProdutosPromocao(TTabelaProdutosFTC lista) {
  bool habilitada = bVerificaCargaTabelasFTCHabilitada(), existe = !FindFile(kProdutosFTC).empty();
  if (!existe) Audita(PathForWriting(kProdutosFTC) + " (Tabela de Produtos em promocao) Nao encontrado.");
  if (!habilitada) Audita("Carga de Tab. Produtos Promocao desabilitada");
  if (lista.empty()) Audita("Automacao nao passou lista de produtos.");
  if (lista.empty() || !habilitada || !existe) return lista;
  PromocoesFTC promocoes;
  std::erase_if(lista, [&](auto& p) { return !promocoes.bProdutoEmPromocaoFTC(p.tipo + p.codigo); });
  if (lista.empty()) Audita("Nao ha nenhum produto em promocao na lista passada pela Automacao.");
  return lista;
}

static void vLimpaCamposProdutosFTC() {
  for (auto [campo, tamanho] : kColunas) Limpa({campo});
}
static void bGravaCamposProdutosPromocaoFTC(const TTabelaProdutosFTC& lista) {
  vLimpaCamposProdutosFTC();
  for (unsigned i = 0; auto& p : lista)
    GravaCampos(
        {{DORSEL_PRODUTO_SEQUENCIA, p.sequencia}, {DORSEL_PRODUTO_TIPO, p.tipo}, {DORSEL_PRODUTO_CODIGO, p.codigo},
            {DORSEL_PRODUTO_QTD_APROVADA, p.quantidade}, {DORSEL_PRODUTO_PRECO, p.valor}},
        i++);
  Grava(KALVOR_QTD_ESPERADA, PreencherZerosEsquerda(std::to_string(lista.size()), 3));
}

// ---- the host's reply

static void bTrataProdutosComDesconto(const std::string& registro) {
  constexpr std::size_t kItem = 49;
  auto quantos = Numero(Trecho(registro, 1, 3), -1);
  if (quantos < 0)
    GravaAudit(0, "bTrataProdutosComDesconto(): Qtd Produtos com Desconto, Invalido: [" + Trecho(registro, 1, 3) + "]");
  if (quantos == 0) GravaAudit(0, "bTrataProdutosComDesconto(): Trivo nao retornou produtos com desconto.");
  std::size_t de = 3;
  for (unsigned i = 0; i < quantos && de + kItem - 1 <= registro.size(); ++i)  // a blank may be missing at the end
    for (auto [campo, tamanho] : kColunas) {
      Grava(campo, Trecho(registro, de + 1, de + tamanho), i);
      de += tamanho;
    }
}

static void TrataPontos() {
  constexpr auto kRotina = "bTrataRespostaAutorizacaoFTC() - ";
  const struct {
    const char* codigo;
    unsigned campo;
    std::string nome;
  } numeros[] = {{"075", DORSEL_QTD_PONTOS, "Qtd Pontos"}, {"076", DORSEL_VALOR_PONTOS, "Valor em R$ dos pontos"}};
  bool resgata = VerificaServico5String("RESGATE:") == "1";
  Grava(DORSEL_PERMITE_RESGATE, resgata ? "1" : "0");
  for (auto& [codigo, campo, nome] : numeros) {
    auto texto = ServicoQFidelidadeFTC(codigo);
    if (VerificaSeStringNumerica(texto))
      Grava(campo, texto);
    else if (!texto.empty())
      GravaAudit(0, Formata("%sRecebeu Serv Q%s(%s) nao numerico do Trivo:[%s]", {kRotina, codigo, nome, texto}));
  }
  if (auto autorizacao = ServicoQFidelidadeFTC("077"); !autorizacao.empty())
    Grava(DORSEL_COD_AUTORIZACAO_ESTENDIDO, autorizacao);
  else if (resgata)
    GravaAudit(0, Formata("%sPermite resgate mas não retornou Cod. Aut. Estentido no serv Q077"_w, {kRotina}));
}

// ---- the form

constexpr TDescritorTransacao TrnAutorizacaoFTC{240, SEM_VALOR, TrnSubfuncao,
    {{DORSEL_VALOR_TOTAL, 4}, kTipoDocumento, KALVOR_TIPO_OPERACAO_CARTAO, DORSEL_CPF_CNPJ, "",
        DORSEL_CARTAO_PREFERENCIAL, KALVOR_QTD_ESPERADA, {KALVOR_REPETIDOR, Tam(5)}, DORSEL_PRODUTO_SEQUENCIA,
        DORSEL_PRODUTO_TIPO, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD_APROVADA, DORSEL_PRODUTO_PRECO, kVersoesFTC}};

static bool bObtemFlagAcoes(const char* flag) { return IniFile(kAcoesFTC).Number("ACOES", flag) == 1; }

class TFrmAutorizacaoFTC : public TFrmServico_Trn {
 public:
  DocumentoFTC edCPFCGCCliente{pnCaptura};
  Label lbCartaoPreferencial{pnCaptura, "Cartão Preferencial:"_w};
  Ligado<Edit> edCartaoPreferencial{DORSEL_CARTAO_PREFERENCIAL, pnCaptura, 1, Msg(2527), PermiteNumerico_BS_Enter};
  Label lbTipoCartaoPreferencial{pnCaptura, "(0-Não,   1-Sim)"_w};

  TFrmAutorizacaoFTC() : TFrmServico(Msg(2524), TrnAutorizacaoFTC, CamposFTC("11")) {
    auto produtos = NumeroDe(KALVOR_QTD_ESPERADA);
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = produtos > 0 ? Vez(produtos) : NENHUMA;
    edValor.Enabled = false;  // the POS's amount, or none
    edValor.campo.vazio = 0;
    edCPFCGCCliente.opcional = true;
    edCPFCGCCliente.Visible = bObtemFlagAcoes("FlagIdentificaCliente");
    edCartaoPreferencial.Visible = lbTipoCartaoPreferencial.Visible = bObtemFlagAcoes("FlagIdentificaCartao");
    if (auto pergunta = IniFile(kAcoesFTC).Text("ACOES", "Mensagem"); !pergunta.empty())
      edCartaoPreferencial.Hint = pergunta;
  }
  void FormShow() override { TFrmMod::FormShow(); }  // without the pinpad's statistics
  void IniciaCamposForm() override {
    TFrmServico::IniciaCamposForm();
    if (auto doPos = edCartaoPreferencial.Valor(); !doPos.empty() && !SimOuNao())
      GravaAudit(0, "IniciaCamposForm() - Recebeu Campo <Cartao Preferencial> Invalido:[" + doPos + "]");
  }
  bool ValidaCamposForm() override {
    if (auto valor = RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL)); !valor.empty() && !VerificaSeStringNumerica(valor))
      return Recusa(790, edValor);
    return TFrmServico::ValidaCamposForm() && (SimOuNao() || Recusa(2527, edCartaoPreferencial));
  }

 protected:
  void Estrada() override {
    if (!ValidaCamposForm()) return;
    KeepFields naoPedidos({}, KeepFields::kAll);  // new tables may ask for what the POS has sent
    if (!edCPFCGCCliente.Visible) naoPedidos.Add(DORSEL_CPF_CNPJ);
    if (!edCartaoPreferencial.Visible)
      naoPedidos.Add(DORSEL_CARTAO_PREFERENCIAL), Grava(DORSEL_CARTAO_PREFERENCIAL, "0");
    GravaCamposKalvor();
    if (VerificaAutorizaTransacao() == 0) bTrataRespostaAutorizacaoFTC();
    ModalResult = mrOk;
    if (TabelasDesatualizadasFTC()) return;
    naoPedidos.Forget();
    Encerra();
  }

 private:
  bool SimOuNao() const {
    return !edCartaoPreferencial.Visible || edCartaoPreferencial.Valor() == "0" || edCartaoPreferencial.Valor() == "1";
  }
  void bTrataRespostaAutorizacaoFTC() {
    MostraTextoDoHost(*this);
    TrataServicoQ_011();
    if (!LeCampo(KALVOR_SERVICO_3).empty() && NumeroDe(KALVOR_QTD_SERVICO_3) == 0) Grava(KALVOR_QTD_SERVICO_3, "1");
    TrataPontos();
    vLimpaCamposProdutosFTC();  // the POS takes what stands in them for products with a discount
    auto comDesconto = ServicoQFidelidadeFTC("081");
    if (comDesconto.empty()) return;
    bTrataProdutosComDesconto(comDesconto);
    bool preferencial = edCartaoPreferencial.Visible && edCartaoPreferencial.Valor() == "1";
    GravaCupomComCartaoPreferencial(preferencial ? Trim(LeCampo(DORSEL_CUPOM_FISCAL)) : "");
  }
};

static bool bDeveEnviarTransacaoAutorizacaoFTC(const TTabelaProdutosFTC& emPromocao) {
  const std::string naoEnvia = "bDeveEnviarTransacaoAutorizacaoFTC(): Nao envia Checkout: ";
  bool identifica = bObtemFlagAcoes("FlagIdentificaCliente") || bObtemFlagAcoes("FlagIdentificaCartao");
  if (!bObtemFlagAcoes("FlagCheckout"))
    GravaAudit(0, naoEnvia + "Flag Checkout zerada.");
  else if (emPromocao.empty() && LeCampo(DORSEL_VALOR_TOTAL).empty() && !identifica)
    GravaAudit(0, naoEnvia + "Sem produtos em promocao/valor e flags Ident. Cartao/Cliente zeradas.");
  else
    return true;
  return Nega(2525);
}

int AutorizacaoFTC(Form*) {
  auto doPos = LeProdutosDoPos();  // once: its fields become those of the products in promotion
  if (!doPos) return NegaPedido(792), mrOk;
  auto autoriza = [&] {
    auto emPromocao = iMontaLitaProdutosPromocao(*doPos);
    if (!bDeveEnviarTransacaoAutorizacaoFTC(emPromocao)) return;
    bGravaCamposProdutosPromocaoFTC(emPromocao);
    CriaExecutaForm<TFrmAutorizacaoFTC>();
  };
  return bRealizaTransacaoFTC(autoriza, 2537);
}

}  // namespace generico
