// The PIN of a customer who has no card: the pinpad asks for it as if a document, or an authorisation code, were one.
#pragma once

#include <string>

namespace modelo {

enum class Zeros { kNaFrente, kAtras };  // where the number is filled up to the 16 digits of a card

struct SenhaDoDocumento {
  Zeros zeros = Zeros::kNaFrente;
  bool digitado = true;  // the host hears that the "card" was typed
  bool soSenha = true;   // whatever else was to be collected with a card is switched off
};

// Puts the number where the card would be. LerSenha, or a form's VerificaCapturaSenha, comes next.
// False: the pinpad does not accept it, and the fields hold a refusal; they are written all the same.
bool DocumentoComoCartao(const std::string& numero, const SenhaDoDocumento& = {});

}  // namespace modelo
