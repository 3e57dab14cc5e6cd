// The terminal between the host and its pinpad: opened at the start, and again whenever that is due.
#pragma once

namespace client {

// False: nothing can be done without it, and the program is ending.
bool InicializaComunicacaoHost(int modo, bool reinicializa);
// Before a request: opens the terminal when that is due. False: the fields hold the refusal for the POS.
bool RealizaAberturaTerminal();
void AtualizaEstadoPinpad();  // without one, debit sales are open only where the card may be typed

void EncerraPrograma();  // every loop ends; nothing further is to be done

}  // namespace client
