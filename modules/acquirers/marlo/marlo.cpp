// The entries: which screen a request opens.
#include "modules/acquirers/marlo/marlo.h"

namespace marlo {

constexpr int kSemTipoVenda = 327, kTransacaoInvalida = 855;

void TransacaoNaoHabilitada() { NegaPedido("Transacao Nao Habilitada"); }

static void Abre(Tela* tela) { tela(nullptr); }
static bool FuelControl() { return VerificaServico5("FUELCTRL:", '1'); }
static bool TemTipoVenda() {
  if (!LeCampo(KALVOR_TIPO_VENDA).empty()) return true;
  return Nega(kSemTipoVenda);
}

// ---- sales

static void VendaCredito() {
  if (!TrataPagamentoCarne()) return;
  auto habilitada = [](int cartao) { return TransacoesHabilitadas(cartao, DORSEL_TRANSACAO_HABILITADA_CREDITO); };
  bool soVista = habilitada(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA) &&
                 !habilitada(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM) &&
                 !habilitada(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_LOJISTA);
  Abre(kVendasCredito.Para(soVista ? Rota::vista : RoteiaCredito()));
}

static void VendaDebito() {
  bool pedeSaque = CentavosDe(DORSEL_VALOR_SAQUE) > 0, temSaque = VerificaServico4("23");
  if (pedeSaque && !temSaque && !CompreSaqueHabilitado(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA))
    return NegaPedido("Opção de Saque não habilitada"_w);
  if (SomenteDebitoVista()) {
    if (TrataPagamentoCarne()) Abre(FrmVis_Deb);
    return;
  }
  if (pedeSaque && temSaque) return Abre(FrmVisCompreSaque_Deb);
  Abre(NumeroDe(KALVOR_PRODUTO_BIN) == 1 && VerificaServico4("24") ? FrmDeb_ParceleMais : FrmDeb_Mnu);
}

static void Venda(CompraFrota& compra) {
  if (FuelControl()) TrataServico5TipoVenda();
  if (!TemTipoVenda()) return;
  if (FuelControl()) {
    TrataServico1BandeiraCartao();
    if (!compra.ConferePedido()) return;
  }
  Verifica_Realiza_Injecao_Chaves_Marlo();
  switch (TipoDeVenda()) {
    case kVendaCredito:
      return VendaCredito();
    case kVendaDebito:
      return VendaDebito();
    case kVendaPrivateLabel:
      return Abre(FrmFin_Mnu);
    case kVendaDebitoFrota:
      return Abre(FrmVisFuelCtrl_Deb);
    default:
      return NegaPedido(kSemTipoVenda);
  }
}

// ---- cancellations and administration

static void CancelaDebito(Tela* tela) { CancelaDebitoHabilitado() ? Abre(tela) : TransacaoNaoHabilitada(); }

static void FuncaoAdministrativa(int funcao) {
  if (funcao == kFuncaoReimprime) return Abre(FrmReimpressao_Trn);
  if (FuelControl()) TrataServico5TipoVenda();
  if (!TemTipoVenda()) return;
  Verifica_Realiza_Injecao_Chaves_Marlo();
  bool cancela = funcao == kFuncaoCancela;
  switch (TipoDeVenda()) {
    case kVendaCredito:
      return Abre(cancela ? FrmCnc_Mnu : FrmCredAdm_Mnu);
    case kVendaDebito:
      return cancela ? CancelaDebito(FrmDeb_Cnc) : Abre(FrmDebAdm_Mnu);
    case kVendaPrivateLabel:
      return Abre(cancela ? FrmFin_Cnc : FrmFinAdm_Mnu);
    case kVendaDebitoFrota:
      return cancela ? CancelaDebito(FrmDebFuelCtrl_Cnc) : NegaPedido(kTransacaoInvalida);
    default:
      return NegaPedido(kSemTipoVenda);
  }
}

}  // namespace marlo

using namespace marlo;

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) {
  TMarloMain modulo;
  Venda(modulo.compra);
}
MODULE_ENTRY void ExecutaFuncaoADM(int funcao) {
  TMarloMain modulo;
  FuncaoAdministrativa(funcao);
}
MODULE_ENTRY void ExecutaConsultaCheque(int) {
  TMarloMain modulo;
  NegaPedido(231);
}
MODULE_ENTRY void ExecutaPreAutorizacao(int) {
  TMarloMain modulo;
  if (!TemTipoVenda()) return;
  Verifica_Realiza_Injecao_Chaves_Marlo();
  Abre(FrmPreAut_Mnu);
}
MODULE_ENTRY void ExecutaGenerico(int funcao) {
  TMarloMain modulo;
  if (funcao == 0) return Abre(FrmAdmPin_Mnu);
  funcao == 11 || funcao == 21 ? Abre(FrmObtemListaProduto) : NegaPedido(kTransacaoInvalida);
}
MODULE_ENTRY void RealizaConsultaMenuOutrosMarlo(ui::Label* lbMensagem) {
  TMarloMain modulo;
  kMenuOutrosMarlo.Consulta(lbMensagem);
}
