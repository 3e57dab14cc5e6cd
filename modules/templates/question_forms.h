// What the host wants to know besides, asked while a sale is confirmed.
#pragma once

#include <optional>

#include "modules/templates/module_form.h"

namespace modelo {

// The questions with a format, "PERG:0012,Odometro,10101,1,7;", on one screen. KALVOR_PERGUNTAS gets the answers,
// "PERG:0012,45210,10101;" and `fim` for each. False: the road ends here. The operator has given up and the form opens
// again, or the POS has its answer and the form has its result.
bool VerificaTrataCamposPerguntas(TFrmMod&, const std::string& fim = {});

// The questions without one, "PERG:0012,Odometro,0,1,7;": of kind 0 for the operator, of kind 1 for the customer at the
// pinpad, of kind 2 answered by a card of the network in KALVOR_REDE_DESTINO, which takes the place of the card in the
// fields. The answers as the message takes them; none when the road ends here.
std::optional<std::string> PerguntasOperadorCliente(TFrmMod&);

// A question of a list, "LPERG:". None: given up.
std::optional<std::string> FrmCap_LPerg(const TPergunta&, const std::string& titulo);

// Of the vehicle's data only what the host asks for is sent.
void TrataCamposFuelControl();

}  // namespace modelo
