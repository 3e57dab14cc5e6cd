// The entries, and the menus that lead to the loads.
#include "modules/loyalty/sulka/sulka.h"

#include "helpers/operators/operators.h"
#include "modules/templates/receipt_data.h"

namespace sulka {

static int FrmCargaCredito_CncComSupervisor(Form* menu) {
  return ValidarOperador(kSupervisor) ? FrmCargaCredito_Cnc(menu) : mrCancel;
}

struct TFrmSubFuncao_Mnu : TFrmMnu_Encerra {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(EhCartaoBonus() ? 1323 : 1322);
    opcoes = {{Msg(1156), FrmCargaCredito}, {Msg(1157), FrmCargaCredito_CncComSupervisor},
        {Msg(1158), FrmConcessaoTrn_Bonus, EhCartaoBonus()}};
  }
};

// For the card that the operation names. A cancellation that the POS asks for itself needs no supervisor.
static int ExecutaSubFuncao(Form* menu) {
  auto subFuncao = NumeroDe(DORSEL_SUBOPERACAO);
  if (subFuncao == 0) return CriaExecutaForm<TFrmSubFuncao_Mnu>(menu);
  if (subFuncao == 1) return FrmCargaCredito(menu);
  if (subFuncao == 11) return menu ? FrmCargaCredito_CncComSupervisor(menu) : FrmCargaCredito_Cnc(nullptr);
  if (subFuncao == 21 && EhCartaoBonus()) return FrmConcessaoTrn_Bonus(menu);
  NegaPedido(327);
  return mrOk;
}

struct TFrmCred_Mnu : TFrmMnu_Encerra {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1148);
    opcoes = {{Msg(1151), &TFrmCred_Mnu::ConsultaParametros}, {Msg(1152), [this] { Escolhe(kPrePago); }},
        {Msg(1153), [this] { Escolhe(kBonus); }}};
  }
  void ConsultaParametros() {
    Realiza_Consulta_Parametros();
    ModalResult = mrOk;
  }
  void Escolhe(Cartao cartao) {
    Grava(DORSEL_OPERACAO, cartao);
    if (ExecutaSubFuncao(this) == mrOk) ModalResult = mrOk;
  }
};

static bool EhDebito() {
  return TipoDeVenda() == kVendaDebito || Nega(327);
}

}  // namespace sulka

using namespace sulka;

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) {
  TSulkaMain modulo;
  if (EhDebito()) FrmDeb_Mnu(nullptr);
}
MODULE_ENTRY void ExecutaFuncaoADM(int funcao) {
  TSulkaMain modulo;
  if (!EhDebito()) return;
  if (funcao == kFuncaoCancela && !CancelaDebitoHabilitado()) return NegaPedido(993);
  funcao == kFuncaoCancela ? FrmDeb_Cnc(nullptr) : FrmConsultaSaldo(nullptr);
}
MODULE_ENTRY void ExecutaGenerico(int) {
  constexpr int kParametros = 0, kMenu = 88;
  TSulkaMain modulo;
  if (!ExigeDadosDoCupom({kCupomFiscal, kDataFiscal, kCodigoOperador})) return;
  switch (NumeroDe(DORSEL_OPERACAO, kMenu)) {
    case kParametros:
      return Realiza_Consulta_Parametros();
    case kPrePago:
    case kBonus:
      return void(ExecutaSubFuncao(nullptr));
    case kMenu:
      return void(CriaExecutaForm<sulka::TFrmCred_Mnu>());
    default:
      return NegaPedido(327);
  }
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
