// The preferential card of a loyalty programme. Its files come from another program of the shop. Whatever is wrong with
// them, the sale goes on.
#include <fstream>

#include "common/zarod.h"
#include "helpers/card_network/card_network.h"

static IniFile Le(const char* arquivo) {  // a missing file is an empty one
  if (auto caminho = FindFile(arquivo); !caminho.empty()) {
    std::ifstream in(caminho);
    in.peek();
    if (!in.is_open() || in.bad()) throw std::runtime_error(arquivo);
  }
  return IniFile(arquivo);
}
template <class Pergunta>
static bool Responde(bool senao, const char* aviso, Pergunta responde) {
  try {
    return responde();
  } catch (const std::exception& e) {
    GravaAudit(0, aviso + std::to_string(errno) + " " + e.what());
    return senao;
  }
}

bool bIdentificaTipoCartaoFTC() {
  return Responde(false, "bIdentificaTipoCartaoFTC() Gerou Exception Error: ", [] {
    return Le("AcoesFTC.ini").Number("ACOES", "FlagIdentificaCartao") == 1;
  });
}
bool bObrigatorioUsarCartaoPreferencialFTC() {
  if (!bIdentificaTipoCartaoFTC()) return false;
  return Responde(false, "bObrigatorioUsarCartaoPreferencialFTC() Gerou Exception Error: ", [] {
    auto documento = Trim(LeArqIniCodificado("ClienteFTC.ini", "ClienteFTC", "Documento", ""));
    return !documento.empty() && documento == Trim(LeCampo(DORSEL_CUPOM_FISCAL));
  });
}
bool bCartaoEhPreferencial() {
  return Responde(true, "bCartaoEhPreferencial(): Gerou Exception Error ao ler: BinsFTC.ini : ", [] {
    KalvorVerificaGravaBinCartao();
    return Le("BinsFTC.ini").Text(Trim(LeCampo(DORSEL_BIN)), "Bin") == "Promocao";
  });
}
