// An acquirer's credit, debit and fuel cards, and the payment of its bank's bills.
#pragma once

#include "modules/templates/templates.h"

namespace vuldra {
using namespace modelo;

inline constexpr auto kRede = "0021";

struct TVuldraMain : TModulo {
  TVuldraMain() : TModulo("Vuldra.bpl", "Modulo Vero - v") {}
  CompraFrota compra{CompraFrota::kDaUnidade};
};

using TFrmMnu_Mod = modelo::TFrmMnu_Mod<TFrmMod>;

class TFrmTrn_Mod : public modelo::TFrmTrn_Mod<TFrmMod> {
 public:
  TFrmTrn_Mod() { edValor.reabre = true; }
  void FormShow() override;

 protected:
  void Estrada() override;
  void TrataServicoQ_010_ValorAprovado() override;  // what is left on the card, whatever the POS can take
  long long ValorNoServicoQ_010() override;
  std::string Perguntas;  // the answers to the host's questions, as the message takes them

 private:
  bool VerificaCamposCapturadosPerguntas();
};

struct TFrmCnc_Trn : modelo::TFrmCnc_Trn<TFrmTrn_Mod> {
  TFrmCnc_Trn() {
    edDtTransacao.confereTravada = false;
    edNumDocumento.MaxLength = 9;
  }
};

inline constexpr auto kSecaoPagamento = "PagamentoVuldra";  // of "Cliente.ini": UNSU, the host's last number

Tela FrmVis_Crd, FrmEst_CrdPar, FrmCpr_AdmCrdPar, FrmCred_Mnu, FrmDeb_Mnu, FrmVisFuelCtrl_Deb;
constexpr TelasCredito kVendasCredito{
    .vista = FrmVis_Crd, .loja = FrmEst_CrdPar, .administradora = FrmCpr_AdmCrdPar, .menu = FrmCred_Mnu};
Tela FrmCrd_Cnc, FrmDeb_Cnc, FrmCnsSaldo_Deb;
Tela FrmPagamento, FrmPag_Cnc, FrmPagto_Mnu;

}  // namespace vuldra
