// The outside program that brings new versions. It is asked only where it runs.
#pragma once

namespace client {

void ConfiguraAtualizador();
bool InstalaAtualizacaoAutomatica();  // while nothing is to be done. True: the program is ending for it
bool OfereceAtualizacao();            // before a request. True: the POS has its answer and the program is ending

}  // namespace client
