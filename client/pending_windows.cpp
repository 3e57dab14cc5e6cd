// Windows that are still to be built. When one comes, its line here goes: this file may only shrink.
#include "client/requests.h"

namespace client {

void MostraConfiguracao() {}

}  // namespace client
namespace client {
bool ConfiguraTerminal();
bool ConfiguraTerminal() { return false; }
}  // namespace client
