// Which screen a request opens.
#include "modules/acquirers/quenta/quenta.h"

using namespace quenta;

constexpr TelasCredito kVendasCredito{
    .vista = FrmVis_Crd, .loja = FrmEst_CrdPar, .administradora = FrmCpr_AdmCrdPar, .menu = FrmCred_Mnu};

static bool Credito() { return TipoDeVenda() == kVendaCredito; }
static void Abre(Tela* tela, bool comEndereco = true) {
  TQuentaMain modulo;
  modulo.bParametrosAVS = comEndereco && VerificaServico5("AVS:", '1');
  tela(nullptr);
}

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) { Credito() ? Abre(kVendasCredito.Para(RoteiaCredito())) : NegaPedido(327); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  if (parametro == kFuncaoReimprime) return Abre(FrmReimpressao_Trn, false);
  if (!Credito()) return NegaPedido(327);
  parametro == kFuncaoCancela ? Abre(FrmCnc_Mnu, false) : Abre(FrmCredAdm_Mnu);
}
MODULE_ENTRY void ExecutaPreAutorizacao(int) {
  LeCampo(KALVOR_TIPO_VENDA).empty() ? NegaPedido(327) : Abre(FrmPreAut_Mnu);
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { MsgBox(Msg(130), "", bxWarning); }
