// The chip's part in a sale: its first step before the host is asked, its last word after the answer.
#pragma once

#include <functional>
#include <string>

#include "pinpad/package/card_fields.h"

namespace pinpad {

PPHandle* PinpadDoCartao();  // the one in which the card is: banking screens may use the second

// "TEXTO - Retire o Cartao" while a chip card is in the reader
std::string ComRetirada(const std::string& texto);
// The operator reads the text until the customer has taken the card out, who reads `noPinpad` meanwhile.
void MostraAteRetirar(PPHandle*, ui::Label&, const std::string& texto, const std::string& noPinpad);

// The first step; 0: go on. Otherwise the label holds why not.
int ProcessaDadosEMV(PPHandle*, ui::Label&, const std::string& parametros = {});

// A step before the host. True: the sale goes on. Whatever it throws refuses the sale and answers the POS.
bool Prossegue(const char* nome, const std::function<bool()>& passo);

// A function that older device libraries lack: 18 then, and -1 without a pinpad.
template <class F, class... Args>
int SeExiste(const char* passo, const char* nome, const Entry<F>& funcao, Args... args) {
  constexpr int kSemFuncao = 18;
  if (!funcao) {
    GravaAudit(0, std::string(passo) + " - Função "_w + nome + " Nula");
    return kSemFuncao;
  }
  return state.hPinEmv ? funcao(state.hPinEmv, args...) : -1;
}

}  // namespace pinpad
