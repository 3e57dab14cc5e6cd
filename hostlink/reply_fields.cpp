#include "hostlink/reply_fields.h"

#include <algorithm>
#include <optional>

#include "hostlink/definitions.h"
#include "hostlink/fields.h"
#include "hostlink/trail.h"

namespace hostlink {

// What decides a sale is never for the host's records to change.
constexpr unsigned kOwnFields[] = {DORSEL_COMANDO, DORSEL_IDENTIFICACAO, DORSEL_STATUS_TRANSACAO, DORSEL_FINALIZACAO,
    DORSEL_MENSAGEM_OPERADOR, DORSEL_FIM_ARQUIVO, KALVOR_GRAVA_ARQUIVO_DORSEL, KALVOR_ADVICE_OFFLINE,
    KALVOR_CHAVE_TRABALHO_PIN};

using Values = FieldStore::Base;  // by field, in the order in which they came
struct Records {
  Values services, named;  // named: the host says itself which field it means
};

static std::optional<Records> ReadRecords(std::string_view body) {
  Records records;
  while (!body.empty()) {
    auto size = body.size() < 3 ? body.size() : std::size_t(Number(body.substr(1, 2)));
    if (body.size() < 3 + size) return {};
    char type = body[0];
    auto data = body.substr(3, size);
    body.remove_prefix(3 + size);
    if (type == '=') {
      auto id = unsigned(Number(data.substr(0, 2)));
      if (data.size() < 2 || std::ranges::count(kOwnFields, id) > 0 || !FindField(id))
        Audit(Trail::Host, "a record of the reply is skipped: field " + std::to_string(id));
      else
        records.named[id].emplace_back(data.substr(2));
    } else if (auto field = FieldOfService(type)) {
      records.services[field].emplace_back(data);
    } else {
      records.services[KALVOR_REGISTROS_SERVICO].push_back((type == '*' ? "" : std::string(1, type)).append(data));
    }
  }
  return records;
}

static void AddCounts(Values& services) {
  Values counts;
  for (auto& [id, list] : services)
    if (auto count = id == KALVOR_SERVICO_C ? KALVOR_QTD_SERVICO_C : id + 110; FindField(count))
      counts[count] = {std::to_string(list.size())};
  services.merge(counts);
}

// Those of the terminal opening stay, unless the reply brings some of the same kind.
static void KeepChipParameters(std::vector<std::string>& records, const FieldStore& fields) {
  std::vector<std::string> all;
  for (unsigned i = 0; i < fields.Count(KALVOR_SERVICO_R); ++i) {
    std::string old(fields.Value(KALVOR_SERVICO_R, i));
    auto same = [&](const std::string& record) { return record.compare(0, 2, old, 0, 2) == 0; };
    if (std::ranges::none_of(records, same)) all.push_back(old);
  }
  records.insert(records.begin(), all.begin(), all.end());
}

bool ReadReply(const Message& reply, FieldStore& fields) {
  auto records = ReadRecords(reply.body);
  if (!records) return false;
  if (auto chip = records->services.find(KALVOR_SERVICO_R); chip != records->services.end())
    KeepChipParameters(chip->second, fields);
  AddCounts(records->services);
  bool holds = reply.header.kind == Kind::Held;
  fields.Take(records->services, holds);
  fields.Take(records->named, holds);
  fields.Write(DORSEL_STATUS_TRANSACAO, 0, reply.header.result);
  fields.Write(DORSEL_MENSAGEM_OPERADOR, 0, fields.Value(KALVOR_SERVICO_D));
  return true;
}

bool ReadOpening(const Message& reply, FieldStore& fields) {
  auto records = ReadRecords(reply.body);
  if (!records || reply.header.result != "00") {
    auto refusal = records ? records->services[KALVOR_SERVICO_D] : std::vector<std::string>();
    fields.Write(DORSEL_MENSAGEM_OPERADOR, 0, refusal.empty() ? kNoService : refusal[0]);
    return false;
  }
  auto& [services, base] = *records;
  std::erase_if(
      services, [](auto& service) { return service.first != KALVOR_SERVICO_C && service.first != KALVOR_SERVICO_R; });
  AddCounts(services);
  base.merge(services);
  fields.Take(base, false);
  fields.SetBase(std::move(base));
  return true;
}

}  // namespace hostlink
