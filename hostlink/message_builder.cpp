#include "hostlink/message_builder.h"

#include <algorithm>
#include <cctype>

#include "hostlink/definitions.h"
#include "hostlink/fields.h"
#include "hostlink/message_kinds.h"
#include "hostlink/settings.h"

namespace hostlink {

static constexpr std::size_t kLongestBody = 8447;

// The numbers of TFormato. The rows write them as numbers, as the tables of the messages do.
enum Format {
  kZerosInFront = 1,
  kBlanksBehind,
  kBlanksInFront,
  kAmount,
  kYearFirst,
  kShortYear = 7,
  kDayMonth,
  kMonthDay,
  kYearMonth,
  kNoSlashes
};

static std::string Without(std::string_view value, std::string_view unwanted) {
  std::string kept;
  for (char c : value)
    if (unwanted.find(c) == unwanted.npos) kept += c;
  return kept;
}
static std::string Date(const std::string& date, int format) {
  auto part = [&](std::size_t from, std::size_t size = 2) { return date.substr(from, size); };
  bool full = date.size() == 8;
  if (format == kYearFirst && (full || date.size() == 6)) return part(4, 4) + part(2) + part(0);
  if (format == kShortYear && full) return part(0, 4) + part(6);
  if (format == kDayMonth) return part(0, 4);
  if (format == kMonthDay && date.size() >= 4) return part(2) + part(0);
  if (format == kYearMonth && date.size() == 6) return part(2, 4) + part(0);
  return date;
}
// A text may be cut, such as a name, and what has no format is meant to be: it gives its first characters. So do the
// shop's receipts and people, a telephone with a word on it, its extension, and the number of the cheques that a bureau
// is asked about, on which no money hangs, and the bank and the branch of a cheque, which may have their check digit
// behind them: "341-7". Hosts expect them so.
static bool MayBeCut(unsigned id, std::string_view value, int format) {
  constexpr unsigned kMayBeCut[] = {DORSEL_CUPOM_FISCAL, DORSEL_OPERADOR, DORSEL_CODIGO_SUPERVISOR,
      DORSEL_MATRICULA_AUTORIZADOR, DORSEL_MATRICULA_VENDEDOR, DORSEL_MATRICULA_CONFERENTE, DORSEL_TELEFONE,
      DORSEL_TELEFONE_COMERCIAL, DORSEL_RAMAL_RESIDENCIAL, DORSEL_RAMAL_COMERCIAL, DORSEL_QTD_CHEQUES, DORSEL_BANCO,
      DORSEL_AGENCIA};
  auto letter = [](unsigned char c) { return std::isalpha(c) || c >= 0x80; };
  return format == 0 || std::ranges::count(kMayBeCut, id) > 0 ||
         (format != kZerosInFront && std::ranges::any_of(value, letter));
}
// The end of a telephone tells it: in front stand its area code, or the 9 that mobile numbers got when they had eight
// digits. One that gets a top-up has no width.
static bool IsTelephone(unsigned id, std::string_view value) {
  return (id == DORSEL_TELEFONE || id == DORSEL_TELEFONE_COMERCIAL) &&
         value.find_first_not_of("0123456789") == value.npos;
}
static std::string Formatted(std::string_view value, int format, std::size_t width) {
  if (format == kZerosInFront && width > 0)  // a bank "0341" of the POS is "341" in three columns, not "034"
    while (value.size() > width && value.front() == '0') value.remove_prefix(1);
  auto missing = width > value.size() ? width - value.size() : 0;
  switch (format) {
    case kZerosInFront:
    case kBlanksInFront:
      return std::string(missing, format == kZerosInFront ? '0' : ' ').append(value);
    case kBlanksBehind:
      return std::string(value).append(missing, ' ');
    case kAmount:
      return Without(value, ",.");
    case kNoSlashes:
      return Without(value, "/");
    case 0:
      return std::string(value);
    default:
      return Date(Without(value, "/"), format);
  }
}

DoesNotFit::DoesNotFit(unsigned id, unsigned occurrence)
    : std::length_error("Dado longo demais " + LineOfField(id, occurrence)) {}

namespace {

class Body {
 public:
  explicit Body(const FieldStore& fields) : fields_(fields) {}
  void Add(const TCampoDescritor& row, unsigned occurrence) {
    std::string_view text = row.text ? row.text : "", value;
    if (row.id == 0) {
      std::swap(text, value);
    } else {
      int result = fields_.Read(row.id, occurrence, value);
      if (result == -101 || result == -103) throw std::out_of_range("no field " + std::to_string(row.id));
      if (row.text && value.empty()) return;
    }
    auto size = text_.size(), width = row.length > text.size() ? row.length - text.size() : 0;
    // The bank "001-9" is "001" in three columns, not "1-9".
    bool hasDigit = row.id == DORSEL_BANCO || row.id == DORSEL_AGENCIA;
    if (hasDigit && row.format.number == kZerosInFront && width > 0 && value.size() > width)
      value = value.substr(0, value.find('-'));
    auto formatted = Formatted(value, row.format.number, width);
    if (width > 0 && formatted.size() > width) {
      if (IsTelephone(row.id, formatted))
        formatted.erase(0, formatted.size() - width);
      else if (!MayBeCut(row.id, formatted, row.format.number))
        throw DoesNotFit(row.id, occurrence);
    }
    text_.append(text).append(formatted);
    if (row.length > 0) text_.resize(size + row.length);
    bool separates = row.separator < 128 || (row.separator == std::uint8_t(SE_HOUVER) && text_.size() > size);
    if (separates) text_ += char(row.separator < 128 ? row.separator : 0);
    if (separates || text_.size() > size) separated_ = separates;
  }
  std::string End() {
    if (!separated_) text_ += '\0';
    text_ += Trailer(fields_);
    if (text_.size() > kLongestBody) throw std::length_error("the message is too long");
    return std::move(text_);
  }

 private:
  const FieldStore& fields_;
  std::string text_;
  bool separated_ = true;
};

}  // namespace

std::string BuildBody(const TDescritorTransacao& message, const FieldStore& fields) {
  Body body(fields);
  auto* end = std::find_if(std::begin(message.fields), std::end(message.fields), [](auto& row) { return row.empty(); });
  for (auto* row = message.fields; row < end; ++row) {
    if (row->id != KALVOR_REPETIDOR) {
      body.Add(*row, row->occurrence);
      continue;
    }
    auto* first = row + 1;
    auto* behind = first + std::min<std::ptrdiff_t>(row->length, end - first);
    unsigned times = row->occurrence == NENHUMA ? 0 : std::max<unsigned>(row->occurrence, 1);
    // The occurrences of a module's texts are different texts, not the items of a list.
    auto isItem = [](const TCampoDescritor& r) { return r.id != KALVOR_TEXTO_MODULO; };
    auto* lead = std::find_if(first, behind, isItem);
    for (unsigned pass = 0; pass < times; ++pass)
      for (auto* r = first; r < behind; ++r) body.Add(*r, isItem(*r) ? lead->occurrence + pass : r->occurrence);
    row = behind - 1;
  }
  return body.End();
}

Kind KindOf(const TDescritorTransacao& message, const FieldStore& fields) {
  auto advice = fields.Text(KALVOR_ADVICE_OFFLINE);
  if (advice == "1") return Kind::Advice;
  return !SoPergunta(message) || advice == "0" || AlwaysJournalled(message.code) ? Kind::Hold : Kind::Complete;
}

std::string Trailer(const FieldStore& fields) {
  auto trailer = "VRSCLI:M" + settings.version;
  if (auto module = fields.Text(KALVOR_VERSAO_MODULO); !module.empty()) trailer += ";V" + module;
  return trailer + '\0';
}

}  // namespace hostlink
