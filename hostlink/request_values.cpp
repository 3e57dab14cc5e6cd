#include "hostlink/request_values.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <map>
#include <set>

#include "hostlink/definitions.h"
#include "hostlink/fields.h"
#include "hostlink/kalvor.h"
#include "hostlink/pos_lines.h"
#include "platform/base/money.h"

namespace hostlink {

// ---- amounts

constexpr unsigned kAmountDecimals = 2;

unsigned PriceDecimals(std::string_view request) {
  auto text = ValueOf(request, LineOfField(DORSEL_EXPOENTE_VALOR_UNITARIO, 0));
  unsigned decimals = 0;
  std::from_chars(text.data(), text.data() + text.size(), decimals);
  return std::clamp(decimals, kAmountDecimals, 9u);
}
static bool IsPlainAmount(unsigned id, unsigned priceDecimals) {
  if (id == DORSEL_PRODUTO_VALOR) return priceDecimals == kAmountDecimals;  // it may hold a price too
  return IsAmount(id) || id == DORSEL_VALOR_PAGO;  // of a cheque. In answers it may be a letter
}
static bool IsClear(unsigned id, std::string_view value) {
  constexpr std::ptrdiff_t kMostDigits = 12;  // as the host takes them
  auto letter = [](unsigned char c) { return std::isalpha(c) || c >= 0x80; };
  // what a beverage is called; the one letter of a medicine's kind, in an answer that a POS sends along
  bool letterOfKind = (id == DORSEL_VALOR_PAGO || id == DORSEL_VALOR_FORMA_PAGAMENTO) && value.size() == 1;
  bool mayBeText = id == DORSEL_PRODUTO_VALOR_ABATIDO || letterOfKind;
  if (mayBeText && std::ranges::any_of(value, letter)) return true;
  auto tidy = TidyAmount(value);
  return tidy && std::ranges::count_if(*tidy, [](char c) { return c >= '0' && c <= '9'; }) <= kMostDigits &&
         (id != DORSEL_VALOR_TOTAL || *Money::Read(value) > 0);
}

// "5,9" with three decimals is "5,900". What it has is never cut.
static std::string Filled(std::string value, std::size_t decimals) {
  auto mark = value.find_last_of(",.");
  if (mark != value.npos) value.resize(std::max(value.size(), mark + 1 + decimals), '0');
  return value;
}
std::string FieldValue(unsigned id, std::string_view value, unsigned priceDecimals) {
  std::string text(value);
  if (IsPlainAmount(id, priceDecimals)) return TidyAmount(value).value_or(text);
  if (id == DORSEL_PRODUTO_PRECO) return Filled(text, priceDecimals);
  if (id == DORSEL_LITROS) return Filled(text, kAmountDecimals);  // hosts take them as digits alone, too
  return IsAmount(id) ? Filled(text, kAmountDecimals) : text;
}

// ---- lists

// Whoever reads a list to its end leaves out what stands behind an empty line.
static bool HasWholeLists(std::string_view request) {
  // By these each item of its list is known, so none may be without.
  constexpr unsigned kKeys[] = {
      DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_ID_PDV, DORSEL_CHEQUE_BANCO, DORSEL_LISTA_PAGAMENTO_CODIGO};
  // The POS hears of each bill by its line, and gives data for some of the gift cards that the operator reads.
  constexpr unsigned kMayHaveGaps[] = {DORSEL_DOCUMENTO, DORSEL_REDE_CARTAO_GIFT, DORSEL_CODIGO_FORNECEDOR,
      DORSEL_CODIGO_EAN, DORSEL_PRODUTO_DADOS_OPERADORA, DORSEL_VALOR_MINIMO_CARGA, DORSEL_CONSULTA_CARTAO,
      DORSEL_DADOS_ATIVACAO, DORSEL_REDE_ATIVACAO, DORSEL_TAXA_ATIVACAO};
  struct List {
    std::set<unsigned> filled;
    unsigned items = 0;  // up to the last that has to be there
  };
  // The goods of a fleet go by the POS's own codes. Those of the host may be missing.
  constexpr int kFleet = 43;
  bool ownCodes = FunctionCode(Trimmed(ValueOf(request, "000-000"))) == kFleet;
  auto isKey = [&](unsigned id) {
    return std::ranges::count(kKeys, id) > 0 && !(ownCodes && id == DORSEL_PRODUTO_CODIGO);
  };
  std::map<unsigned, List> lists;  // 0: all columns together
  unsigned item = 0;
  ForEachLine(request, [&](auto name, auto value) {
    auto id = FieldOfLine(name, item);
    if (!id || LineOfField(id, 1).empty() || Trimmed(value).empty()) return;
    for (auto list : {0u, isKey(id) ? id : 0u}) {
      lists[list].filled.insert(item);
      if (!std::ranges::count(kMayHaveGaps, id)) lists[list].items = std::max(lists[list].items, item + 1);
    }
  });
  return std::ranges::all_of(lists, [](auto& entry) {
    auto& [filled, items] = entry.second;
    return std::distance(filled.begin(), filled.lower_bound(items)) == std::ptrdiff_t(items);
  });
}

// ---- both

int FaultOf(std::string_view request) {
  auto priceDecimals = PriceDecimals(request);
  bool clear = true;
  unsigned item = 0;
  ForEachLine(request, [&](auto name, auto value) {
    auto id = FieldOfLine(name, item);
    if (id && !value.empty() && IsPlainAmount(id, priceDecimals)) clear &= IsClear(id, value);
  });
  return !clear ? KALVOR_VALOR_INVALIDO : !HasWholeLists(request) ? KALVOR_LISTA_INTERROMPIDA : 0;
}

}  // namespace hostlink
