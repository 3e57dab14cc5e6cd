// The host and the audit, for the tests of this folder.
#include "pinpad/package/package_test.h"

namespace pinpad {
Outside outside;
}
using pinpad::outside;

KalvorCode KalvorForcaAberturaTerminal() {
  ++outside.openings;
  return outside.opensTerminal ? 0 : -402;
}
KalvorCode KalvorConfigura(const char*) { return 0; }
KalvorCode KalvorRespondida() { return outside.answered; }
void GravaAudit(int, const std::string& linha) { outside.audit += linha + "\n"; }
