// Windows that are still to be built. When one comes, its line here goes: this file may only shrink.
#include "client/requests.h"

namespace client {

static bool NaoHabilitada() {
  PresetaRecusa(Msg(993));
  GravaArquivoRetorno();
  return true;
}

void MostraVenda() { NaoHabilitada(); }
void MostraMenuAdministrativo() { NaoHabilitada(); }
void MostraCancelamento() { NaoHabilitada(); }
bool PressionaVenda(const std::string&) { return NaoHabilitada(); }
bool RealizaConsultaBinsGenerico(bool, Label&) {
  PresetaRecusa(Msg(993));
  return false;
}

void CadastraPrimeiroOperador() {}
void MostraConfiguracao() {}

}  // namespace client
