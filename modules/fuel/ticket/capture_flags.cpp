// Asks Tarmel what the card wants.
#include "modules/fuel/ticket/ticket.h"

namespace ticket {

static const Tarmel& Regras() { return *Estado<TTicketMain>().tarmel; }
static const char* Cartao() { return Estado<TTicketMain>().dadosCartao.c_str(); }
static std::string ValorTotal() { return RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL)); }

Casas ObtemCasasDecimais() {
  auto casas = [](const char* tag, unsigned campo, int senao) {
    auto doHost = VerificaVersaoMapeamento("3") ? "" : VerificaServico5String(tag);
    return int(std::clamp(Numero(doHost.empty() ? LeCampo(campo) : doHost, senao), -9999LL, 9999LL));
  };
  return {casas("EU:", DORSEL_EXPOENTE_VALOR_UNITARIO, 3), casas("EXP_QTD:", DORSEL_CASAS_QUANTIDADE, 2)};
}

int FlagsCaptura::operator[](const char* nome) const { return Regras().TarmelObtemNumerico(texto.c_str(), nome); }
std::optional<Secret> FlagsCaptura::Texto(const char* nome) const {
  return Saida([&](char* out) { return Regras().TarmelObtem(texto.c_str(), nome, out); });
}
std::optional<Secret> FlagsCaptura::TrilhaVirtual(const std::string& motorista) const {
  return Saida([&](char* out) { return Regras().TarmelMontaTrilhaVirtual(texto.c_str(), motorista.c_str(), out); });
}

static std::optional<FlagsCaptura> Obtidas(const std::optional<Secret>& texto) {
  if (texto) return FlagsCaptura{*texto};
  PresetaRecusa(1629);
  return {};
}
static std::optional<FlagsCaptura> DaLinha(int linha, const std::string& produtos, const std::string& prodx) {
  auto casas = ObtemCasasDecimais();
  return Obtidas(Saida([&](char* out) {
    return Regras().TarmelObtemFlagsCaptura(
        Cartao(), ValorTotal().c_str(), produtos.c_str(), prodx.c_str(), linha, casas.unitario, casas.quantidade, out);
  }));
}
std::optional<FlagsCaptura> ObtemFlagsDoCartao() { return DaLinha(-1, "", ""); }

static bool PosDizAsCasas() {
  bool diz = true;
  for (auto [campo, linha] :
      {std::pair{DORSEL_EXPOENTE_VALOR_UNITARIO, "513-000"}, {DORSEL_CASAS_QUANTIDADE, "515-000"}}) {
    if (!LeCampo(campo).empty()) continue;
    GravaAudit(0, Formata("Campo %s ausente", {linha}));
    diz = PresetaRecusa(2500);
  }
  return diz;
}
std::optional<FlagsCaptura> ObtemFlagsCaptura(const std::string& produtos, const std::string& prodx) {
  int linha = int(NumeroDe(KALVOR_LINHA_CREDITO));
  if (!VerificaVersaoMapeamento("3")) return DaLinha(linha, produtos, prodx);
  if (NumeroDe(DORSEL_OPERACAO) == kVenda && !PosDizAsCasas()) return {};
  auto casas = ObtemCasasDecimais();
  auto parametros = Formata("lc=%d,vu.exp=%d,q.exp=%d,vrs=3", {linha, casas.unitario, casas.quantidade});
  return Obtidas(Saida([&](char* out) {
    return Regras().TarmelObtemFlagsCapturaEx(
        Cartao(), ValorTotal().c_str(), produtos.c_str(), prodx.c_str(), parametros.c_str(), out);
  }));
}

}  // namespace ticket
