// Screens that are still to be built.
#include "modules/banking/jasko/jasko.h"

namespace jasko {

// ---- accounts
int FrmConsultas_Mnu(Form* chamador) { return NaoHabilitada(chamador); }
int FrmDeposito_Mnu(Form* chamador) { return NaoHabilitada(chamador); }
int FrmSaque_Mnu(Form* chamador) { return NaoHabilitada(chamador); }
int FrmCancSaque_Mnu(Form* chamador) { return NaoHabilitada(chamador); }
int FrmOutrasFuncoes_Mnu(Form* chamador) { return NaoHabilitada(chamador); }
int FrmCnsDdCad_DdCta(Form* chamador) { return NaoHabilitada(chamador); }
int RealizaEmprestimo(Form* chamador) { return NaoHabilitada(chamador); }
int DesbloqueiaTalonario(Form* chamador) { return NaoHabilitada(chamador); }

}  // namespace jasko
