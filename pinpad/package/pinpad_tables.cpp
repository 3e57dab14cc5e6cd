#include "pinpad/package/pinpad_tables.h"

#include "pinpad/package/host_records.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/state.h"

int AtualizaServicoR01_12() {
  using namespace pinpad;
  return Audited("AtualizaServicoR01_12", [] {
    constexpr int kVersoesDeTabela = 1002;
    return state.hPinEmv ? quelvo.PPGravaCampo(state.hPinEmv, kVersoesDeTabela, ProcuraServicoR01_R12().c_str()) : 0;
  });
}

namespace pinpad {

int AtualizaTabelaEmv(PPHandle*) {
  return -1;
}  // the pinpad's own tables are all there is: a read that wants newer fails

void VerificaSuporteMAID_CTLS() {
  struct Capacidade {
    const char *suporte, *abertura;  // in the shop's settings: it is used; the next opening tells the host
    int campoPinpad;
    unsigned campo;
  };
  constexpr Capacidade capacidades[] = {
      {"SuporteAMultiplosAids", "DeveRealizarAberTermPrefMAID", 9999, 10318},
      {"SuporteAContactLess", "DeveRealizarAberTermPrefCTLS", 9997, 10378},
  };
  IniFile ini("Cliente.ini");
  bool alguma = false;
  for (auto& c : capacidades) {
    bool tem = state.hPinEmv && ini.Flag("PINPAD", c.suporte, true);
    PPBuffer<128> valor;
    if (!state.hPinEmv) {
      Grava(c.campo, "");
    } else if (tem && quelvo.PPObtemCampo(state.hPinEmv, c.campoPinpad, &valor) == kDone) {
      tem = Numero(valor.data, 0) != 0;
      Grava(c.campo, tem ? "1" : "");
    }
    if (tem) ini.Set("TODOS", c.abertura, "1");
    alguma = alguma || tem;
  }
  if (alguma) return;
  KalvorConfigura("RestauraConfiguracoes=1");
  ini.Set("TODOS", "DeveRealizarAberTerm", "1");
}

}  // namespace pinpad
