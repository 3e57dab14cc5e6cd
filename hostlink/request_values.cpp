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
#include "platform/base/date.h"
#include "platform/base/money.h"

namespace hostlink {

// ---- amounts

constexpr unsigned kAmountDecimals = 2;

// A litre costs "5,990": how many decimals the prices of this request have. 2 when it does not say so.
static unsigned PriceDecimals(std::string_view request) {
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

// ---- documents, telephones, dates and times: digits alone, which a POS may write with their signs

constexpr unsigned kDigits[] = {DORSEL_CPF_CNPJ, DORSEL_CPF_PORTADOR, DORSEL_CPF_DESTINATARIO, DORSEL_CNPJ_PROMOTOR,
    DORSEL_DDD, DORSEL_TELEFONE, DORSEL_DDD_COMERCIAL, DORSEL_TELEFONE_COMERCIAL, DORSEL_CEP, DORSEL_HORA,
    DORSEL_HORA_CUPOM, DORSEL_HORA_ORIGINAL};
constexpr unsigned kDates[] = {DORSEL_DATA_EMISSAO, DORSEL_DATA_PREDATADO, DORSEL_DATA_TRANSACAO, DORSEL_DATA_CUPOM,
    DORSEL_PERIODO_APURACAO, DORSEL_DATA_PRIMEIRO_CHEQUE, DORSEL_DATA_EMISSAO_RG, DORSEL_DATA_NASCIMENTO,
    DORSEL_DATA_VENCIMENTO, DORSEL_DATA_PDV, DORSEL_DATA_RECEITA, DORSEL_CHEQUE_VENCIMENTO, DORSEL_DATA_INICIAL,
    DORSEL_DATA_FINAL, DORSEL_DATA_EMBARQUE, DORSEL_DATA_EVENTO};

// What is no number without its signs stays as it came: a foreign document may have letters.
static std::string PlainDigits(std::string_view value) {
  std::string digits(value);
  std::erase_if(digits, [](char c) { return std::string_view(".-/:() ").find(c) != std::string_view::npos; });
  return digits.find_first_not_of("0123456789") == digits.npos ? digits : std::string(value);
}
// DDMMYYYY. What names no day stays as it came, for the form to ask or the host to refuse.
static std::string PlainDate(std::string_view value, bool ofEarlierSale) {
  auto isDay = [](const std::string& digits) {
    using std::chrono::year;
    auto date = ReadDate(digits);
    return date && date->year() >= year(1900) && date->year() < year(2100);  // so "20240614" is read in one way only
  };
  auto digits = PlainDigits(value);
  if (digits.empty() || isDay(digits)) return digits;
  if (digits.size() == 8)
    if (auto turned = digits.substr(6) + digits.substr(4, 2) + digits.substr(0, 4); isDay(turned)) return turned;
  if (digits.size() == 4 && ofEarlierSale)  // it may lack its year
    if (auto date = LatestDay(digits)) return digits + std::to_string(int(date->year()));
  return std::string(value);
}

// ---- all values

constexpr std::size_t kAreaCode = 4;  // "(11)"
static bool HasAreaCode(std::string_view phone) { return phone.starts_with('(') && phone.find(')') == kAreaCode - 1; }
static std::string WithoutAreaCode(std::string phone, std::string_view code) {  // where it is repeated: "11 98765-4321"
  constexpr std::size_t kCode = 2, kShortestPhone = 8;
  bool repeated = code.size() == kCode && phone.starts_with(code) && phone.size() >= kCode + kShortestPhone;
  return repeated ? phone.substr(kCode) : phone;
}

PlainValues::PlainValues(std::string_view request)
    : priceDecimals_(PriceDecimals(request)),
      // Its host takes the day of a sale as the POS writes it.
      dayAsItCame_(Trimmed(ValueOf(request, "000-000")) == "NESKO"),
      // There the same line may be the month in which a card was issued: "0810" is no 8th of October.
      mayBeMonth_(Trimmed(ValueOf(request, "000-000")) == "INF") {
  auto phone = ValueOf(request, LineOfField(DORSEL_TELEFONE, 0));
  if (HasAreaCode(phone)) areaCode_ = PlainDigits(phone.substr(0, kAreaCode));
  auto code = PlainDigits(ValueOf(request, LineOfField(DORSEL_DDD, 0)));
  repeatedCode_ = code.substr(std::min(code.find_first_not_of('0'), code.size()));
}
std::string PlainValues::Of(unsigned id, std::string_view value) const {
  if (id == DORSEL_TELEFONE && HasAreaCode(value)) value.remove_prefix(kAreaCode);
  std::string text(value);
  if (id == DORSEL_DATA_TRANSACAO && dayAsItCame_) return text;
  if (std::ranges::count(kDates, id)) return PlainDate(value, id == DORSEL_DATA_TRANSACAO && !mayBeMonth_);
  if (id == DORSEL_TELEFONE) return WithoutAreaCode(PlainDigits(value), repeatedCode_);
  if (std::ranges::count(kDigits, id)) return PlainDigits(value);
  if (IsPlainAmount(id, priceDecimals_) || id == DORSEL_PERCENTUAL) return TidyAmount(value).value_or(text);
  if (id == DORSEL_PRODUTO_PRECO) return Filled(text, priceDecimals_);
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
  constexpr unsigned kMayHaveGaps[] = {DORSEL_DOCUMENTO, DORSEL_VALOR_EM_ABERTO, DORSEL_MENSAGEM_DOCUMENTO,
      DORSEL_VALOR_PAGO, DORSEL_REDE_CARTAO_GIFT, DORSEL_CODIGO_FORNECEDOR, DORSEL_CODIGO_EAN,
      DORSEL_PRODUTO_DADOS_OPERADORA, DORSEL_VALOR_MINIMO_CARGA, DORSEL_CONSULTA_CARTAO, DORSEL_DADOS_ATIVACAO,
      DORSEL_REDE_ATIVACAO, DORSEL_TAXA_ATIVACAO};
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
