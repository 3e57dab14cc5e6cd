// Which screen a sale or a pre-authorisation begins with: what the POS asks for stands in the table, what host and
// terminal say of the card may change it.
#include <algorithm>
#include <limits>
#include <optional>
#include <stdexcept>

#include "modules/generic/generico.h"

namespace generico {

// ---- sales

template <int Codigo>
static bool Rede() {
  return NumeroDe(KALVOR_REDE_DESTINO) == Codigo;
}

using enum Rota;
constexpr std::nullopt_t kTodas = std::nullopt;
constexpr int kOutros = -1;  // any kind of instalments
struct Condicoes {
  bool (*quando)() = nullptr;      // otherwise a later row serves the request
  const char* operacao = nullptr;  // the host must list it among the card's; no private label has it
  int farmacia = 0;                // must be on in the POS's pharmacy flags
};
struct Venda {
  TipoVenda tipo;
  std::optional<Rota> rota;
  int parcelamento;  // DORSEL_TIPO_PARCELAMENTO
  Tela* tela;
  Condicoes condicoes = {};
};
constexpr Venda kVendas[] = {
    // the first that fits
    {kVendaCredito, vista, kOutros, FrmVis_Crd, {.quando = Rede<93>, .farmacia = 1}},
    {kVendaCredito, vista, 1, FrmVis_Crd_CJuros, {.operacao = "1"}},
    {kVendaCredito, vista, 11, FrmVisResgatePontos_Crd, {.operacao = "12"}},
    {kVendaCredito, vista, kOutros, FrmVis_Crd_SJuros},
    {kVendaCredito, loja, kOutros, FrmEst_CrdPar},
    {kVendaCredito, administradora, kOutros, FrmCpr_AdmCrdPar},
    {kVendaCredito, menu, 2, FrmCred_CrdCrediario},
    {kVendaCredito, menu, 16, FrmEst_CrdPar, {.farmacia = 2}},
    {kVendaCredito, menu, 17, FrmCpr_AdmCrdPar, {.farmacia = 4}},
    {kVendaCredito, menu, kOutros, FrmWayUp_Cred, {.quando = Rede<277>}},
    {kVendaCredito, menu, kOutros, FrmYomba_Cred, {.quando = Yomba}},
    {kVendaCredito, menu, kOutros, FrmCred_Mnu},
    {kVendaDebito, kTodas, kOutros, FrmDeb_Mnu},
    {kVendaDebitoFrota, vista, kOutros, FrmVisFuelCtrl_Deb},
    {kVendaDebitoFrota, kTodas, kOutros, FrmDebFuelCtrl_Mnu},
    {kVendaCreditoFrota, vista, kOutros, FrmVisFuelCtrl_Crd},
    {kVendaCreditoFrota, loja, kOutros, FrmParcFuelCtrl_CrdEst},
    {kVendaCreditoFrota, administradora, kOutros, FrmParcFuelCtrl_CrdAdm},
    {kVendaCreditoFrota, menu, kOutros, FrmCredFuelCtrl_Mnu},
};

static void AbreVenda(long long tipo) {
  auto rota = RoteiaCredito();
  auto parcelamento = NumeroDe(DORSEL_TIPO_PARCELAMENTO, -1);
  auto venda = std::ranges::find_if(kVendas, [&](auto& v) {
    return v.tipo == tipo && v.rota.value_or(rota) == rota &&
           (v.parcelamento == kOutros || v.parcelamento == parcelamento) &&
           (!v.condicoes.quando || v.condicoes.quando());
  });
  if (venda == std::end(kVendas)) return NegaPedido(327);
  auto& c = venda->condicoes;
  if (c.farmacia && !TransacoesHabilitadasXFarmacia(c.farmacia)) return TransacaoFarmaciaDesabilitada();
  if (c.operacao && (PrivateLabel() || !VerificaServico4(c.operacao))) return NegaPedido(993);
  venda->tela(nullptr);
}

// ---- fuel and product cards. False: the POS has its answer

static bool ConsultaProdutos() {
  if (!RealizaConsultaProdutosFuelCtrl()) {
    KalvorGravaArquivo();
    return false;
  }
  return true;
}
static bool ConferePedido() {
  if (!FuelControl()) return true;
  TrataServico1BandeiraCartao();
  return Estado<TGenericoMain>().compra.ConferePedido();
}
// The host may allow less than the POS has listed, or at another price.
static bool Compra(int titulo) {  // false: the fields hold the refusal
  // With the POS's products as they came. A second try, with the lines of that answer, would take the host's prices for
  // the POS's own, and charge the amount that was refused.
  KeepFields doPos{
      DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR, DORSEL_QTD_PRODUTOS};
  auto& compra = Estado<TGenericoMain>().compra;
  if (!compra.EscolheComPerguntas(Msg(titulo), 1)) return false;
  auto pedido = CentavosDe(DORSEL_VALOR_TOTAL);  // 0: it is typed on the sale's screen, which asks again
  bool aceita = pedido == 0 || compra.Cobra();
  auto valor = CentavosDe(DORSEL_VALOR_TOTAL);
  if (!aceita || valor != pedido)
    MsgBox(aceita ? Formata(Msg(2067), {Dollar(std::to_string(valor))}) : Msg(2065),
        Estado<TGenericoMain>().TITULO_APLICACAO);
  aceita ? doPos.Forget() : void(PresetaRecusa(2065));
  return aceita;
}
static bool EscolheProdutos(int titulo) {
  if (!VerificaServico5("PRODX:") || Compra(titulo)) return true;
  KalvorGravaArquivo();
  return false;
}

// ---- the entries

void AgregaBinAoCPF() {
  auto bin = VerificaServico5String("BIN:"), cartao = LeCampo(KALVOR_CARTAO);
  bool porCPF = LeCampo(DORSEL_IDENTIFICADO_POR_DOCUMENTO) == "1" && NumeroDe(DORSEL_REDE_DESTINO) == 174;
  if (porCPF && !bin.empty() && !cartao.empty()) Grava(KALVOR_CARTAO, bin.substr(0, 6) + cartao);
}
static long long TipoDeVendaNumerico() {
  constexpr auto kNenhum = std::numeric_limits<long long>::min();
  auto tipo = NumeroDe(KALVOR_TIPO_VENDA, kNenhum);
  if (tipo == kNenhum) throw std::invalid_argument("the kind of sale is no number");
  return tipo;
}

void Vende() {
  auto& modulo = Estado<TGenericoMain>();
  TrataHabilitaAlteracaoCampoValor();  // the POS fills either of two fields
  if (FuelControl()) {
    TrataServico5TipoVenda();
    TrataServico5PRODQ();
    bool consulta = VerificaServico5("CONSPRO:", '1') && Numero(VerificaServico5String("PRODQ:"), 0) > 0;
    if (consulta && !ConsultaProdutos()) return;
  }
  if (Numero(VerificaServico5String("TCARTAO:"), 0) == 9) Grava(KALVOR_TIPO_CARTAO_CREDITO, "09");
  if (LeCampo(KALVOR_TIPO_VENDA).empty()) return NegaPedido(327);
  if (!ConferePedido()) return;

  auto tipo = TipoDeVendaNumerico();
  if (VerificaServico4("25") && tipo == kVendaCredito && LeCampo(DORSEL_COMANDO) == "CVCP")
    return void(FrmVenda_CreditoProduto(nullptr));
  AgregaBinAoCPF();
  if (tipo == kVendaCreditoFrota && !EscolheProdutos(1328)) return;
  if (tipo == kVendaDebitoFrota) {
    RemovePrefixoServico5("LPERG:");  // this message takes the products as "PRODC:", without answers of their own
    if (!EscolheProdutos(1467)) return;
    Limpa({KALVOR_PRODX, KALVOR_RESPOSTA_PERGUNTAS});
  }
  modulo.sCODIGO_REDE_CARTAO = LeCampo(KALVOR_REDE_DESTINO);
  if (tipo == kVendaPrivateLabel) tipo = kVendaCredito;  // it sells as a credit card does
  AbreVenda(tipo);
}

static void PreAutoriza() {
  TrataHabilitaAlteracaoCampoValor();
  if (FuelControl()) {
    if (!VerificaServico4("28")) return NegaPedido(993);
    TrataServico5TipoVenda();
    TrataServico5PRODQ();
    if (VerificaServico5("CONSPRO:", '1') && !ConsultaProdutos()) return;
  }
  if (LeCampo(KALVOR_TIPO_VENDA).empty()) return NegaPedido(327);
  if (!ConferePedido() || !EscolheProdutos(1328)) return;
  VerificaServico5("PRODX:") ? FrmPreFuelCtrl_Pre(nullptr) : FrmPreAut_Mnu(nullptr);
}

}  // namespace generico

MODULE_ENTRY void ExecutaVenda(int) {
  generico::TGenericoMain modulo;
  generico::Vende();
}
MODULE_ENTRY void ExecutaPreAutorizacao(int) {
  generico::TGenericoMain modulo;
  generico::PreAutoriza();
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(130); }
