// What the module's cases at the counter share.
#pragma once

#include "tests/counter/counter.h"

namespace counter {

// The day's write-off has gone out, and the pinpad was looked at a moment ago.
inline const std::string kShop = R"(Cliente.ini [DadosPinpad] UltimaBaixaTecnica=15062024080000
    DataHoraUltimaVerificacao=15062024102900 ; IntervaloEmMinutosBaixaTecnica=30
)";
inline const std::string kCielo = "21 network 0125 ; ", kStripe = "cartao tipo=00 ; ",
                         kLogIn = "ve Autorização ; digita ANA\r\r\r ; ";

inline std::string Wide(std::string text, std::size_t width) { return text.resize(width, ' '), text; }
inline bool Has(const std::string& text, const std::string& part) { return text.find(part) != text.npos; }

// The case in a shop that has fetched the host's menu at its start
inline Case WithMenu(Case c) {
  c.settings += R"(
    Cliente.ini [FUNCOES_OPCIONAIS] CorvelInstalado=SIM ; [MENU_OUTROS] TimeStamp=2406150800
    ClienteTrn.ini [BOTOES_HABILITADOS] btResgatePromocionalCielo=1
  )" + kShop;
  c.opening = R"(240/49 record O 0000002406150800\x07\0)";
  for (std::string kind : {"05", "33", "AC", "60", "24", "04", "15"})
    c.opening += "00" + kind + kind + Wide("SERVICO " + kind, 40) + (kind == "05" || kind == "24" ? "0" : "1");
  return c;
}

}  // namespace counter
