// The entries, and the way from a request to the screen of its operation.
#include "common/decimals.h"
#include "modules/fuel/ticket/ticket.h"

namespace ticket {

// ---- what an operation needs before its screen

static bool LeCartao() {
  auto& modulo = Estado<TTicketMain>();
  if (LerCartao(modulo.TITULO_APLICACAO, false) != 0) return false;
  if (ObtemDadosEmvEx() != 0) return PresetaRecusa(1518);
  modulo.dadosCartao = LeSegredo(KALVOR_DADOS_EMV);
  return true;
}

static std::string Precos(const ProdutoPDV& p) {
  auto unitario = p.unitario.empty() ? "" : "vu=" + p.unitario + ",";
  if (VerificaVersaoMapeamento("3")) return unitario + "vt=" + p.total + ",";
  if (!unitario.empty()) return unitario;
  auto casas = ObtemCasasDecimais();  // this total has the decimals of a price times a quantity
  return "vt=" + p.total + Replicate('0', std::clamp(casas.unitario + casas.quantidade - 2, 0, 32)) + ",";
}
ProdutoPDV EmDigitos(ProdutoPDV p) {
  auto casas = ObtemCasasDecimais();
  auto& doPDV = Estado<TTicketMain>().casasDoPDV;
  for (auto [numero, doPos, n] : {std::tuple{&p.unitario, doPDV.unitario, casas.unitario},
           {&p.quantidade, doPDV.quantidade, casas.quantidade}, {&p.total, 2, 2}})
    *numero = RemoveFormato(Decimal(ComCasasDoPos(*numero, doPos, n), n).Digits());
  return p;
}
static std::array<std::string, 5> Itens(const ProdutoPDV& pedido, unsigned i) {
  auto p = EmDigitos(pedido);
  auto descricao = !p.descricao.empty() ? "d=" + p.descricao : !p.nome.empty() ? "dHost=" + p.nome : "";
  return {Formata("%snseq=%d,", {i > 0 ? "<#>" : "", i}), "id=" + p.id + ",", Precos(p), "q=" + p.quantidade + ",",
      descricao};
}
std::string ListaProdutos() {
  std::string lista;
  for (unsigned i = 0; auto& p : Estado<TTicketMain>().produtosPDV)
    for (auto& item : Itens(p, i++)) lista += item;
  return lista;
}
static bool TrataListaProdutos() {  // for the card-prefix query, too
  auto& produtos = Estado<TTicketMain>().produtosPDV;
  produtos.clear();
  Estado<TTicketMain>().casasDoPDV = {NumeroDe(DORSEL_EXPOENTE_VALOR_UNITARIO), NumeroDe(DORSEL_CASAS_QUANTIDADE)};
  for (unsigned i = 0; !Trim(LeCampo(DORSEL_PRODUTO_ID_PDV, i)).empty(); ++i) {
    auto le = [i](unsigned campo) { return Trim(LeCampo(campo, i)); };
    produtos.push_back({le(DORSEL_PRODUTO_ID_PDV), le(DORSEL_PRODUTO_PRECO), le(DORSEL_PRODUTO_QTD),
        le(DORSEL_PRODUTO_VALOR), le(DORSEL_PRODUTO_DESCRICAO_PDV), le(DORSEL_PRODUTO_NOME)});
    for (unsigned campo = KALVOR_RESPOSTA_PERGUNTA_1; auto& item : Itens(produtos.back(), i)) Grava(campo++, item, i);
    auto naConsulta = EmDigitos(produtos.back());
    if (!naConsulta.total.empty()) Grava(KALVOR_DOCUMENTO_PORTADOR, naConsulta.total, i);
    produtos.back().unitarioNaConsulta = naConsulta.unitario;
    produtos.back().quantidadeNaConsulta = naConsulta.quantidade;
  }
  return Grava(KALVOR_QTD_PRODUTOS_PDV, produtos.size());
}

static bool VerificaQuantidadeProdutosPDV() {
  constexpr std::size_t kMaximo = 7;
  auto flags = ObtemFlagsCaptura();
  if (!flags) return false;
  auto quantos = Estado<TTicketMain>().produtosPDV.size();
  return !(*flags)["CtrlMerc"] || (quantos > 0 && quantos <= kMaximo) || PresetaRecusa(quantos == 0 ? 1586 : 1567);
}
static bool Habilitada(int posicao) { return TransacoesHabilitadasXFarmacia(posicao) || PresetaRecusa(993); }
static bool PreparaVenda() {
  if (!VerificaQuantidadeProdutosPDV()) return false;
  TrataHabilitaAlteracaoCampoValor();
  return Habilitada(2);
}
static bool SetaFlagNaoUtilizaCampoValorTotal() {
  Limpa({DORSEL_VALOR_TOTAL});
  return Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");
}

// ---- the operations

static Tela FrmTarmel_Mnu;

static int BoletoManual(Form*) {
  bool impresso = ImprimeBoletoManualTarmel();
  Grava({{DORSEL_MENSAGEM_OPERADOR, Msg(impresso ? 1716 : 1743)}, {DORSEL_STATUS_TRANSACAO, impresso ? "0" : "255"}});
  KalvorGravaArquivo();
  return mrOk;
}

struct Caminho {
  Operacao operacao;
  Tela* tela;
  bool leCartao = false;
  bool (*prepara)() = [] { return true; };
};
constexpr Caminho kCaminhos[] = {
    {kMenu, FrmTarmel_Mnu},
    {kCatalogo, FrmConsultaMercadoriasHost},
    {kVenda, FrmVisFuelCtrl_Deb, true, PreparaVenda},
    {kSaldo, FrmCnsSaldoFuelCtrl, true, SetaFlagNaoUtilizaCampoValorTotal},
    {kCadastro, FrmCadastroProdutos},
    {kConsulta, FrmConsultaMercadorias},
    {kCancelamento, FrmCncFuelCtrl, true, [] { return Habilitada(3); }},
    {kAtualizacao, FrmAtualizacaoFuelCtrl, true,
        [] { return SetaFlagNaoUtilizaCampoValorTotal() && Grava(KALVOR_TIPO_TRANSACAO, "10"); }},
    {kBoleto, BoletoManual},
};

static void Opera(Form* chamador) {
  auto* caminho = std::ranges::find(kCaminhos, NumeroDe(DORSEL_OPERACAO), &Caminho::operacao);
  if (caminho == std::end(kCaminhos)) return NegaPedido(327);
  if ((!caminho->leCartao || LeCartao()) && TrataListaProdutos() && caminho->prepara()) {
    caminho->tela(chamador);
    return;
  }
  KalvorGravaArquivo();
  if (chamador) chamador->ModalResult = mrOk;
}

struct TFrmTarmel_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    auto abre = [](Operacao operacao) {
      return [operacao](Form* menu) {
        Grava(DORSEL_OPERACAO, operacao);
        Opera(menu);
      };
    };
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(1571), abre(kCatalogo), TransacoesHabilitadasXFarmacia(1)},
        {Msg(409), abre(kVenda), TransacoesHabilitadasXFarmacia(2)},
        {Msg(336), abre(kCancelamento), TransacoesHabilitadasXFarmacia(3)}};
  }
};
static int FrmTarmel_Mnu(Form* chamador) { return CriaExecutaForm<TFrmTarmel_Mnu>(chamador); }

struct TFrmTelaAguarde : TFrmMod {};

static bool ConheceEstabelecimento() {
  KeepTyped pedido;  // nothing of this reply is the request's: not its approval, nor its document number
  auto tela = CreateForm<TFrmTelaAguarde>();
  tela->lbTitulo.Caption = Msg(1744);
  tela->Show();
  tela->Mostra(Msg(43));
  bool conhece = SolicitaDadosEstabelecimento(&tela->lbMensagem);
  KalvorLimpaCamposCodRespTrivo();
  return conhece;
}

static bool Debito() { return TipoDeVenda() == kVendaDebito; }

}  // namespace ticket

using namespace ticket;

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) {
  TTicketMain modulo;
  if (!Debito()) return NegaPedido(327);
  TrataHabilitaAlteracaoCampoValor();  // the host hears of it, and the POS fills either of two fields
  FrmVis_Deb(nullptr);
}
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  TTicketMain modulo;
  if (!Debito()) return NegaPedido(327);
  if (parametro != kFuncaoCancela) return NegaPedido(993);
  FrmDeb_Cnc(nullptr);
}
MODULE_ENTRY void ExecutaGenerico(int) {
  TTicketMain modulo;
  if (!ConheceEstabelecimento()) return void(KalvorGravaArquivo());
  Grava(KALVOR_REDE_DESTINO, "41");
  if (!modulo.tarmel.emplace().DllLibTarmelOK()) return NegaPedido(Formata(Msg(1230), {Tarmel::kFile}));
  KeepFields antes{
      KALVOR_SENHA_DO_MOTORISTA};  // while it is set, whatever is typed on the pinpad is the driver's password
  Grava({{KALVOR_TIPO_VENDA, kVendaCreditoFrota}, {KALVOR_USA_LIB_EMV, "1"}, {KALVOR_TEXTO_PASSE_CARTAO, "4"},
      {KALVOR_SENHA_DO_MOTORISTA, "1"}});
  Opera(nullptr);
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(130); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(130); }
MODULE_ENTRY bool VerificaSolicitaDadosEnderecoEstabelecimento(Label* lbMensagem) {
  return SolicitaDadosEstabelecimento(lbMensagem);
}
