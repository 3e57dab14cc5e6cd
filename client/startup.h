// From the first instruction to the end of the program.
#pragma once

namespace client {

int Executa();  // what main() returns

// False while the configuration of the start is open: there is no request then, and giving it up ends the program.
extern bool bClienteEmExecucao;

}  // namespace client
