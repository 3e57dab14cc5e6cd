// The terminal between the host and its pinpad: opened at the start, and again whenever that is due.
#pragma once

#include <string>
#include <vector>

namespace client {

// False: nothing can be done without it, and the program is ending.
bool InicializaComunicacaoHost(int modo, bool reinicializa);
// Tries the line with settings that are not saved. Afterwards those hold again that are.
struct Abertura {
  int resultado = -1;    // of KalvorReInicializa
  std::string endereco;  // the one that answered, or else the last one
};
Abertura TestaAbertura(
    const std::string& terminal, const std::string& empresa, const std::vector<std::string>& enderecos);
// Before a request: opens the terminal when that is due. False: the fields hold the refusal for the POS.
bool RealizaAberturaTerminal();
void ConfereAbertura();  // between requests: nobody is told any longer that it is due when a module has made it
// Without a pinpad, debit sales are open only where the card may be typed. Then Marlo and Corvel may ask the host.
void AtualizaEstadoPinpad();

void EncerraPrograma();  // every loop ends; nothing further is to be done

}  // namespace client
