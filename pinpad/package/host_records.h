// What the pinpad needs from the host's reply, where that takes more than one ProcuraServicoEx. "" when there is none.
// Nothing here touches a pinpad.
#pragma once

#include <string>

#include "pinpad/package/card_fields.h"

namespace pinpad {

std::string ServicoRCartao();         // chip tables and risk parameters for the card that was read
std::string ProcuraServicoR01_R12();  // versions of the tables that the pinpad should hold
std::string ProcuraServicoA(const std::string& tipo, std::size_t maximo);  // "01" terminal, "02" second pinpad

// The key under which tracks are enciphered: one of the two, or none.
struct ChaveTrilhas {
  Secret servico6, q023;
  explicit operator bool() const { return !servico6.empty() || !q023.empty(); }
};
ChaveTrilhas ObtemServico6_Q023();

std::string DadosComplementares();       // "DPCHIP=1;AID=A0000000031010", from the items of service 5
std::string SomaValores(bool comSaque);  // the total that the card is asked to approve, in cents

enum class ServicoW { kAusente, kComValidade, kSemValidade };
ServicoW TestaServicoW();  // whether a typed card needs its expiry date

}  // namespace pinpad
