// Credit, debit and prepaid cards of the administrators that have no module of their own. They know no chip.
#pragma once

#include "modules/templates/templates.h"

namespace bremo {
using namespace modelo;

struct TBremoMain : TModulo {
  TBremoMain() : TModulo("Bremo.bpl", "Bremo - v") {}
};

using TFrmMnu_Mod = modelo::TFrmMnu_Mod<TFrmMod>;

class TFrmTrn_Mod : public modelo::TFrmTrn_Mod<TFrmMod> {
 public:
  TFrmTrn_Mod() { edValor.reabre = true; }
  int VerificaAutorizaTransacao() override;  // and shows the host's text

 protected:
  bool ProcessaCartao() override { return GravaCamposKalvor() && VerificaCapturaSenha(); }
  void Estrada() override;
};

inline bool PrePagoHabilitado() { return VerificaServico4("22"); }
inline Event<Form, Form*> ComTipoDebito(const char* tipo, Tela* tela) {  // an option for prepaid cards, "1", or others
  return [=](Form* menu) { Grava(KALVOR_TIPO_DEBITO, tipo), tela(menu); };
}

Tela FrmVis_Crd_SJuros, FrmEst_CrdPar, FrmCpr_AdmCrdPar, FrmCred_Mnu, FrmDebPrePago_Mnu, FrmDeb_Mnu;
constexpr TelasCredito kVendasCredito{
    .vista = FrmVis_Crd_SJuros, .loja = FrmEst_CrdPar, .administradora = FrmCpr_AdmCrdPar, .menu = FrmCred_Mnu};
Tela FrmCrd_Cnc, FrmCnc_Mnu, FrmCredAdm_Mnu, FrmDebAdm_Mnu, FrmConsPagamento_Cred;

}  // namespace bremo
