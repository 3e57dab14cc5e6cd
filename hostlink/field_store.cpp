// The fields in memory. Whatever leaves a field is overwritten at once, and not only where a definition says "secret":
// card data finds its way into other fields too.
#include "hostlink/field_store.h"

#include <algorithm>
#include <charconv>

#include "hostlink/definitions.h"
#include "hostlink/fields.h"

namespace hostlink {

constexpr unsigned kMostOccurrences = 1024;
constexpr std::size_t kLongestValue = 8192;
constexpr unsigned kNoField = 65535;
constexpr unsigned kInternal = 10000;  // from here on no field is the POS's

// Of the terminal opening: service C with its count, service R with its count
constexpr unsigned kLastingServices[] = {
    KALVOR_SERVICO_C, KALVOR_QTD_SERVICO_C, KALVOR_SERVICO_R, KALVOR_QTD_SERVICO_R};

// Terms of payment. No question is about them, and where nobody has asked for any there are none.
constexpr unsigned kTerms[] = {DORSEL_TIPO_PARCELAMENTO, DORSEL_NUM_PARCELAS, DORSEL_DATA_PREDATADO,
    DORSEL_VALOR_ENTRADA, DORSEL_CICLOS, DORSEL_CODIGO_PLANO, DORSEL_VALOR_ENTRADA_CHEQUE, DORSEL_VALOR_ENTRADA_ADM,
    DORSEL_VALOR_SAQUE};

FieldStore fields;

int FieldStore::Write(unsigned id, unsigned occurrence, std::string_view value) {
  if (id == kNoField) return -103;
  if (!FindField(id)) return -101;
  if (occurrence >= kMostOccurrences) return -102;
  auto& values = fields_[id];
  if (occurrence >= values.size()) values.resize(occurrence + 1);
  auto& text = values[occurrence];
  Wipe(text);
  text.assign(value.substr(0, kLongestValue));
  told_.erase(id);
  return 0;
}

int FieldStore::Read(unsigned id, unsigned occurrence, std::string_view& value) const {
  value = {};
  if (id == kNoField) return -103;
  auto field = fields_.find(id);
  if (field == fields_.end() && !FindField(id)) return -101;
  auto count = field == fields_.end() ? 0 : field->second.size();
  if (occurrence > count) return -102;
  if (occurrence == count || field->second[occurrence].empty()) return -100;
  value = field->second[occurrence];
  return int(count - occurrence - 1);
}
int FieldStore::Read(unsigned id, unsigned occurrence, std::string& value) const {
  std::string_view found;
  int result = Read(id, occurrence, found);
  value = found;
  return result;
}

std::string_view FieldStore::Value(unsigned id, unsigned occurrence) const {
  std::string_view value;
  Read(id, occurrence, value);
  return value;
}
std::string FieldStore::Text(unsigned id, unsigned occurrence) const {
  auto value = Value(id, occurrence);
  return std::string(value.substr(0, value.find('\0')));
}
std::size_t FieldStore::Count(unsigned id) const {
  auto field = fields_.find(id);
  return field == fields_.end() ? 0 : field->second.size();
}

unsigned FieldStore::Number(unsigned id) const {
  auto text = Value(id);
  unsigned number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? number : 0;
}
bool FieldStore::Success() const {
  auto status = Text(DORSEL_STATUS_TRANSACAO);
  return !status.empty() && status.find_first_not_of('0') == status.npos;
}

void FieldStore::Empty(Values& values) {
  for (auto& value : values) Wipe(value);
  values.clear();
}
int FieldStore::Clear(unsigned id) {
  if (id == kNoField) return -103;
  auto* definition = FindField(id);
  if (!definition) return -101;
  if (definition->isStatic) return -104;
  if (auto field = fields_.find(id); field != fields_.end()) Empty(field->second);
  return 0;
}

void FieldStore::Restore(unsigned id, const std::vector<std::string>& values) {
  Clear(id);
  for (unsigned i = 0; i < values.size(); ++i) Write(id, i, values[i]);
}
void FieldStore::Begin() {
  for (auto& [id, values] : fields_)
    if (id != KALVOR_ECHO && !FindField(id)->isStatic) Empty(values);
  Take(base_, false);
}
void FieldStore::NewRequest() {
  Begin();
  sales_.clear();
}
void FieldStore::ClearReply() {
  for (auto& [id, values] : fields_)
    if (id >= 20000 && id <= 20399 && id != KALVOR_PAGAMENTO_PENDENTE && !FindField(id)->isStatic) Empty(values);
  for (auto id : kLastingServices)
    if (auto values = base_.find(id); values != base_.end()) Restore(id, values->second);
}
void FieldStore::Take(const Base& reply, bool holds) {
  for (auto& [id, values] : reply) {
    bool isLine = id < kInternal;
    bool isTerm = std::ranges::count(kTerms, id) > 0;
    bool isFree = told_.contains(id) || std::ranges::all_of(fields_[id], &SecretText::empty);
    if (isLine && !holds && (isTerm || !isFree)) continue;
    Restore(id, values);
    if (isLine && holds) sales_[id] = values;
    if (isLine && !holds) told_.insert(id);
  }
}
void FieldStore::ForgetSales() {
  for (auto& [id, values] : sales_)
    if (Value(id) == values[0]) Clear(id);
  sales_.clear();
}
void FieldStore::WipeSecrets() {
  for (auto& [id, values] : fields_)
    if (FindField(id)->secret) Empty(values);
}

}  // namespace hostlink
