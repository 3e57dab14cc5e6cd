// Asks the host's questions one by one, for the lists of questions and for the products that have some.
#pragma once

#include <optional>
#include <string>

#include "common/zarod.h"

// While the host's questions are asked, 1027 is free for the reason of a failure. It is as before unless one came.
class Questioning {
 public:
  Questioning() { Grava(DORSEL_MENSAGEM_OPERADOR, ""); }
  // Leaves a refusal, with this text or with what the pinpad has written; false
  bool Failed(const std::string& texto = {});

 private:
  KeepFields before_{DORSEL_MENSAGEM_OPERADOR};
};

// The answer, typed by the operator or the customer, or taken from the POS's product line. None: given up.
std::optional<std::string> Answer(
    const TPergunta&, const std::string& titulo, std::optional<unsigned> linha, const std::string& produto);

// What the POS has said of a product, as the answer to that question: money in cents, a quantity with the decimals that
// the question or the host wants
std::string RespostaDoPos(const TPergunta&, unsigned campo, unsigned linha);
