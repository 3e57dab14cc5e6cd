// The preferential card of a loyalty programme. Its files come from another program of the shop. Whatever is wrong with
// them, the sale goes on.
#include <fstream>

#include "common/zarod.h"
#include "helpers/olvar/olvar.h"

static IniFile Le(const char* arquivo) {
  std::ifstream in(FindFile(arquivo));
  // A directory can be opened and fails only when read, so something must be read before bad()
  // tells. A missing file does not throw and counts as one without settings.
  in.peek();
  if (in.bad() || (!in.is_open() && !FindFile(arquivo).empty())) throw std::runtime_error(arquivo);
  return IniFile(arquivo);
}
// `senao` is the answer after an error. Each caller passes the one that lets the sale go on: false
// for a duty, true for a card that fulfils it.
template <class Pergunta>
static bool Responde(const char* pergunta, bool senao, Pergunta responde) {
  try {
    return responde();
  } catch (const std::exception& e) {
    GravaAudit(0, std::string(pergunta) + " Gerou Exception Error: " + e.what());
    return senao;
  }
}

bool bIdentificaTipoCartaoFTC() {
  return Responde("bIdentificaTipoCartaoFTC()", false,
      [] { return Le("AcoesFTC.ini").Number("ACOES", "FlagIdentificaCartao") == 1; });
}
bool bObrigatorioUsarCartaoPreferencialFTC() {
  return bIdentificaTipoCartaoFTC() && Responde("bObrigatorioUsarCartaoPreferencialFTC()", false, [] {
    auto documento = Trim(LeArqIniCodificado("ClienteFTC.ini", "ClienteFTC", "Documento", ""));
    return !documento.empty() && documento == Trim(LeCampo(DORSEL_CUPOM_FISCAL));
  });
}
bool bCartaoEhPreferencial() {
  return Responde("bCartaoEhPreferencial()", true, [] {
    KalvorVerificaGravaBinCartao();
    // The section is named by the card's first digits, [000011] for 0000111122223337.
    return Le("BinsFTC.ini").Text(Trim(LeCampo(DORSEL_PREFERENCIAL)), "Bin") == "Promocao";
  });
}
