// The clock that asks for the next request, three times a second, and the state that keeps requests apart.
#pragma once

#include <string>

namespace client {

void ArmaLaco();          // requests are taken from now on
void LiberaRequisicao();  // the open one is over

// ---- for the dispatch of a request

void Despacha(int codigo);
void NotaJanelaDoPDV();  // the one that is in front now gets the focus back
// As ChamaModulo, but the answer is left to the caller. False: the module is missing or broke, and the fields say so.
bool ExecutaModulo(const std::string& quem, const std::string& rede, int rotina, int parametro);

}  // namespace client
