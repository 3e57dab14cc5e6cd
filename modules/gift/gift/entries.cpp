// What the client may ask of this module, and the screen that each request gets.
#include <algorithm>

#include "modules/gift/gift/gift.h"
#include "modules/templates/cancellation_forms.h"

namespace gift {

static void Abre(Tela* tela, bool habilitada = true) {
  if (habilitada)
    tela(nullptr);
  else
    NegaPedido(993);
}
static bool Credito() { return TipoDeVenda() == kVendaCredito; }
static bool Debito() { return TipoDeVenda() == kVendaDebito || TipoDeVenda() == kVendaGift; }
static bool PedidoDeCancelamento() { return NumeroDe(KALVOR_FUNCAO) == kPedidoCancela; }
static bool AlgumaHabilitada(std::initializer_list<int> operacoes) {
  return std::ranges::any_of(operacoes, OperacaoGiftHabilitada);
}

// ---- sales

constexpr TelasCredito kVendasCredito{
    .vista = FrmVis_Crd_SJuros, .loja = FrmEst_CrdPar, .administradora = FrmCpr_AdmCrdPar, .menu = FrmCred_Mnu};
static void VendeCredito() {
  auto rota = RoteiaCredito();
  if (rota == Rota::vista && NumeroDe(DORSEL_TIPO_PARCELAMENTO) == 1)
    return Abre(FrmVis_Crd_CJuros, VerificaServico4("1"));
  Abre(kVendasCredito.Para(rota));
}
static void VendeComGift() {
  if (!OperacaoGiftHabilitada(kCompraGift)) {
    GravaAudit(0, "Gift: Erro Verifica serviços."_w);
    return NegaPedido(993);
  }
  TrataTipodeOperacaoDigitadaEGIFT();
  bCapturaSupervisorGift(kCompraGift) ? Abre(FrmDebVistaGift_Trn) : NegaPedido(801);
}
static void Vende(int parametro) {
  if (!Credito() && !Debito()) return NegaPedido(327);
  TrataHabilitaAlteracaoCampoValor();
  if (Credito()) return VendeCredito();
  if (parametro == kGiftVende) return VendeComGift();
  Abre(parametro == kGiftOGloba ? FrmDebVistaOGlobaGift : FrmDeb_Mnu);
}

// ---- activation

static bool ConsultaCartoes(long long modo) {  // false: the POS has its answer
  Estado<TGiftMain>().modo = ModoAtivacao(modo);
  GravaAudit(0, "Entra: RealizaObtemDadosCartaoAtivacaoGift.");
  if (RealizaObtemDadosCartaoAtivacaoGift()) return true;
  KalvorGravaArquivo();
  return false;
}
static void AtivaCartoes() {
  GravaAudit(0, "Entra: VerificaNovaAtivacaoGiftAtivada.");
  bool nova = VerificaNovaAtivacaoGiftAtivada();
  GravaAudit(0, nova ? "Entra: NovaAtivacaoCartaoGift." : "Entra: AtivacaoCartaoGift.");
  Abre(nova ? FrmNovaAtivacaoCartao : FrmMod_Ativacao);
}

static void AtivaDeVariosFornecedores() {
  auto& modulo = Estado<TGiftMain>();
  auto modo = NumeroDe(DORSEL_OPERACAO);
  if (modo != kVariosComPagamento && modo != kVariosSemPagamento) return NegaPedido(327);
  if (!ConsultaCartoes(modo)) return;
  if (modulo.SoInformaForma() ? VerificaColetaFormaPgtoZEV() : !modulo.ComPagamento() || SelecionaFormaPagamento())
    AtivaCartoes();
}

static bool PedidoAceita(ModoAtivacao modo) {
  auto pedido = NumeroDe(DORSEL_TIPO_CONSULTA, -1);
  return pedido == -1 || pedido == modo;
}
struct TFrmGiftAtivacaoAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2450);
    opcoes = {Modo(2487, kUnicoComPagamento), Modo(2486, kUnicoSemPagamento)};
  }
  Opcao Modo(int legenda, ModoAtivacao modo) {
    return {Msg(legenda), [=, this] { Grava(DORSEL_TIPO_CONSULTA, modo), ModalResult = mrOk; }, PedidoAceita(modo)};
  }
};
static void AtivaDeUmFornecedor() {
  auto& modulo = Estado<TGiftMain>();
  GravaAudit(0, "Gift: Transação - Consulta + Ativação Único Fornecedor com e sem Pagamento."_w);
  if (!PedidoAceita(kUnicoComPagamento) && !PedidoAceita(kUnicoSemPagamento)) return NegaPedido(327);
  if (CriaExecutaForm<TFrmGiftAtivacaoAdm_Mnu>() != mrOk || !ConsultaCartoes(NumeroDe(DORSEL_TIPO_CONSULTA))) return;
  if (modulo.ComPagamento() ? SelecionaFormaPagamento() : !modulo.SoInformaForma() || VerificaColetaFormaPgtoZEV())
    AtivaCartoes();
}

static void CancelaAtivacao() {
  GravaAudit(0, "Entra: RealizaObtemDadosCartaoAtivacaoGift.");
  if (!FrmTipoEntradaGift_Mnu())
    return void(AuditaENega("Erro Finalizado Operador: RealizaSelecaoFormaEntradaCancelamentoAtivacaoCartaoGift."));
  GravaAudit(0, "Cancelamento Ativação Gift."_w);
  Abre(FrmAtivacaoGift_Cnc);
}

// ---- administration and cancellations

static void VendeOuRetornaPin() {
  GravaAudit(0, "Entra: Venda ou Retorno FastPin.");
  switch (NumeroDe(DORSEL_TIPO_CONSULTA)) {
    case 15:
      return Abre(FrmVendaFastPin_Deb);
    case 16:
      return Abre(FrmRetornoFastPin_Cnc);
    case 17:
      return VendePin();
  }
  NegaPedido(327);
}

static void CancelaDebito() {
  if (!CancelaDebitoHabilitado()) return NegaPedido(993);
  if (AlgumaHabilitada({kCancelaRecargaGift, kCancelaCompraGift, kCancelaSaqueGift, kCancelaDevolucaoGift}))
    return Abre(FrmGiftCnc_Mnu);
  if (VerificaServico4("22")) Grava(KALVOR_TIPO_DEBITO, "1");
  Abre(FrmDeb_Cnc);
}

static void AdministraOGloba() {
  constexpr struct Operacao {
    int codigo;
    bool cancela;
    Tela* tela;
  } kOperacoes[] = {
      {5, false, FrmEmissaoCartaoVirtualOGloba},
      {7, false, FrmDevolucaoOGlobaGift},
      {10, false, FrmRecargaOGlobaGift},
      {13, true, FrmCancGenOGloba},
      {14, true, FrmCancEmisOGloba},
  };
  auto pedida = std::ranges::find(kOperacoes, NumeroDe(DORSEL_OPERACAO), &Operacao::codigo);
  if (pedida == std::end(kOperacoes)) return Abre(PedidoDeCancelamento() ? FrmGiftOGlobaCnc_Mnu : FrmGiftOGloba_Mnu);
  pedida->cancela == PedidoDeCancelamento() ? Abre(pedida->tela) : NegaPedido(2472);
}

static void AdministraCartao(int parametro) {
  if (Credito()) {
    if (parametro == kFuncaoCancela) Abre(FrmCrd_Cnc, CancelaCreditoHabilitado());
    return;  // the client answers all else
  }
  if (!Debito()) return NegaPedido(327);
  if (parametro == kFuncaoCancela) return CancelaDebito();
  if (parametro == kGiftOGloba) return AdministraOGloba();
  if (AlgumaHabilitada({kRecargaGift, kSaldoGift, kSaqueGift, 80, kPreAutorizacaoGift, kPreAutorizacaoVirtualGift,
          kCapturaGift, kDevolucaoGift}))
    return Abre(FrmGift_Mnu);
  PedidoDeCancelamento() ? Abre(FrmDeb_Cnc) : NegaPedido(327);
}

static void Administra(int parametro) {
  switch (parametro) {
    case kFuncaoReimprime:
      return Abre(FrmReimpressao_Trn);
    case kGiftAtiva:
      return AtivaDeUmFornecedor();
    case kGiftCancelaAtivacao:
      return CancelaAtivacao();
    case kGiftVendeFastPin:
    case kGiftDevolveFastPin:
    case kGiftVendePin:
      return VendeOuRetornaPin();
  }
  AdministraCartao(parametro);
}

// ---- requests of their own

static void AtendeParceiro(Rede rede) {  // OGloba's come to the same screens, but for the return
  Grava(KALVOR_REDE_DESTINO, rede);
  switch (NumeroDe(DORSEL_OPERACAO)) {
    case 0:
      return Abre(FrmGiftCiaGroup_Mnu);
    case 5:
      return Abre(FrmEmissaoCartaoVirtual);
    case 6:
      return Abre(FrmCancCiaGroupGift_Cnc);
    case 7:
      return Abre(rede == kOGloba ? FrmDevolucaoOGlobaGift : FrmDevolucaoMercadoria);
    case 8:
      return Abre(FrmInutilizacaoCartao);
  }
}

static void Atende(int parametro) {
  switch (parametro) {
    case kGiftAtiva:
      return AtivaDeVariosFornecedores();
    case kGiftCiaGroup:
      return AtendeParceiro(kCiaGroup);
    case kGiftOGloba:
      return AtendeParceiro(kOGloba);
    case kGiftVendePin:
      Grava(KALVOR_REDE_DESTINO, kEpay);
      return Abre(FrmVendaPinEpay_Deb);
  }
  NegaPedido(218);
}

}  // namespace gift

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int parametro) {
  gift::TGiftMain modulo;
  gift::Vende(parametro);
}
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  gift::TGiftMain modulo;
  gift::Administra(parametro);
}
MODULE_ENTRY void ExecutaGenerico(int parametro) {
  gift::TGiftMain modulo;
  gift::Atende(parametro);
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
