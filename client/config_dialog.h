// The settings of the terminal, for the shop's technician.
#pragma once

namespace client {

bool ConfiguraTerminal();  // during a request. False: given up; otherwise the POS has its answer

}  // namespace client
