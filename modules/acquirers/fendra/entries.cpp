// The entries: which screen a request opens.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

constexpr int kSemServico = 9, kTransferencia = 36;                           // parameters of ExecutaGenerico
constexpr int kSemOperacao = 218, kSemTratamento = 231, kSemTipoVenda = 327;  // messages

static void Abre(Tela* tela) { tela(nullptr); }

static void VendaCredito() {
  auto cartao = VerificaConsultaCartaoFuelControl();
  if (cartao == Cartao::recusado) return void(KalvorGravaArquivo());
  Abre(cartao == Cartao::combustivel ? FrmFuelCtrl_Crd : FrmCred_Mnu);
}

static void Transferencia() {
  const std::pair<const char*, Tela*> operacoes[] = {
      {"", FrmTransDom_Mnu}, {"1", FrmConsPreCad}, {"2", FrmSaqTD}, {"3", FrmReimpTD}};
  for (auto [operacao, tela] : operacoes)
    if (Trim(LeCampo(DORSEL_OPERACAO)) == operacao) return Abre(tela);
  NegaPedido(kSemOperacao);
}

}  // namespace fendra

using namespace fendra;

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) {
  TFendraMain modulo;
  switch (TipoDeVenda()) {
    case kVendaCredito:
      return VendaCredito();
    case kVendaDebito:
      return Abre(FrmDeb_Mnu);
    default:
      return NegaPedido(kSemTipoVenda);
  }
}
MODULE_ENTRY void ExecutaFuncaoADM(int funcao) {
  TFendraMain modulo;
  switch (TipoDeVenda()) {
    case kVendaCredito:
      return Abre(funcao == kFuncaoCancela ? FrmCnc_Mnu : FrmCredAdm_Mnu);
    case kVendaDebito:
      return Abre(funcao == kFuncaoCancela ? FrmDeb_Cnc : FrmDebAdm_Mnu);
    default:
      return NegaPedido(kSemTipoVenda);
  }
}
MODULE_ENTRY void ExecutaGenerico(int funcao) {
  TFendraMain modulo;
  if (funcao == kSemServico) return NegaPedido(kSemTratamento);
  funcao == kTransferencia ? Transferencia() : Abre(FrmTrocoSurp_Trn);
}
MODULE_ENTRY void ExecutaConsultaCheque(int) {
  TFendraMain modulo;
  NegaPedido(kSemTratamento);
}
MODULE_ENTRY void ExecutaPreAutorizacao(int) {
  TFendraMain modulo;
  NegaPedido(kSemTratamento);
}
