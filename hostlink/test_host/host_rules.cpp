#include "hostlink/test_host/host_rules.h"

#include <algorithm>
#include <charconv>
#include <ctime>
#include <stdexcept>

#include "hostlink/built_in_keys.h"
#include "hostlink/fields.h"
#include "platform/base/base.h"

namespace hostlink {

std::vector<std::string> ValuesOf(const std::string& body) {
  std::vector<std::string> values;
  for (std::size_t from = 0; from < body.size();) {
    auto to = std::min(body.find('\0', from), body.size());
    values.push_back(body.substr(from, to - from));
    from = to + 1;
  }
  values.resize(std::max(values.size(), std::size_t{3}));
  return values;
}
static bool IsNetwork(const std::string& value) {
  return value.size() == 4 && value.find_first_not_of("0123456789") == value.npos;
}

// ---- what a friendly host says

static std::vector<Record> Opening() {
  return {
      {'R', "120001"}, FieldRecord(KALVOR_PERMITE_DIGITAR, "1")};  // versions of the card tables; a card may be typed
}

// The network serves the card by the modules that the shop has for it; the PIN of a debit card is asked.
static std::vector<Record> CardQuery(const Message& request, const Plan& plan) {
  auto values = ValuesOf(request.body);
  auto network = !plan.network.empty() ? plan.network : IsNetwork(values[0]) ? values[0] : "0299";
  auto saleKind = values[2].empty() ? "0" : values[2];
  bool debit = saleKind == "1";
  std::vector<Record> records = {
      {'1', network + "00001" + std::string(46, '0')},
      {'3', "50739152846093715824QZ"},  // the keys for the PIN and for the tracks
      {'6', "60518273940617283940QZ"},
      {'R', "020001"},
      FieldRecord(KALVOR_TIPO_VENDA, saleKind),
      FieldRecord(KALVOR_REDE_DESTINO, network),
      FieldRecord(KALVOR_TRANSACOES_HABILITADAS_CARTAO, std::string(22, '1')),
      FieldRecord(KALVOR_MODO_COLETA, (debit ? "1" : "0") + std::string(21, '0')),
  };
  auto products = plan.products;
  if (products.empty() && network == "0125")
    products = debit ? ProductOfCard("03", "0002", "DEBITO") : ProductOfCard("01", "0001", "CREDITO");
  if (!products.empty()) records.push_back({'W', "00000" + Bytes(products.size() / kProductSize, 2) + products});
  return records;
}

static std::vector<Record> Approval(const Message& request, int document) {
  auto network = ValuesOf(request.body)[0];
  char number[16], now[32], printed[32];
  std::snprintf(number, sizeof number, "%06d", document);
  std::time_t time = Now().time_since_epoch().count();
  std::tm local{};
  gmtime_r(&time, &local);
  std::strftime(now, sizeof now, "%d%m%Y%H%M%S", &local);
  std::strftime(printed, sizeof printed, " %d/%m/%Y %H:%M", &local);  // a cancellation asks for the day
  std::string date(now, 8), hour(now + 8);
  std::vector<Record> records = {
      {'D', "APROVADA"},
      {'V', "00"},
      {'I', "COMPROVANTE DE TESTE"},
      {'I', request.header.store + " " + request.header.terminal + printed},
      {'I', "DOC " + std::string(number)},
      {'I', "SEM VALOR FISCAL"},
      FieldRecord(DORSEL_NUM_DOCUMENTO, number),
      FieldRecord(DORSEL_COD_AUTORIZACAO, "A" + std::string(number).substr(1)),
      FieldRecord(DORSEL_DATA_TRANSACAO, date),
      FieldRecord(DORSEL_HORA, hour),
  };
  if (IsNetwork(network)) records.push_back(FieldRecord(DORSEL_CODIGO_REDE, network));
  if (network == "0125") records.push_back({'*', "R1100"});  // lets the chip finish the sale
  return records;
}

// ---- replies

static std::vector<Record> Refusal(const std::string& result, const std::string& text) {
  return {{'D', text}, {'V', result}};
}

// "{PIN 1234}" as hexadecimal digits under the working key that the request brought, itself enciphered for the host
static std::string WithPins(std::string text, const Message& request) {
  constexpr std::string_view kBegin = "{PIN ", kKey = "WKCRIP:";
  for (auto at = text.find(kBegin); at != text.npos; at = text.find(kBegin)) {
    auto end = text.find('}', at), key = request.body.find(kKey);
    auto sealed = key == request.body.npos ? std::nullopt : FromHex(request.body.substr(key + kKey.size(), 16));
    if (end == text.npos || !sealed || sealed->size() != 8) throw std::runtime_error("no PIN, or no key for it");
    auto pin = text.substr(at + kBegin.size(), end - at - kBegin.size());
    pin.resize((pin.size() + 7) / 8 * 8);
    text.replace(at, end + 1 - at, ToHex(Encipher(*KeyFromHex(ToHex(Decipher(kPinKey, *sealed))), pin)));
  }
  return text;
}

// What a script adds stands in place of what the friendly host would say on the same subject.
static Message Reply(
    const Message& request, const Plan& plan, Kind kind, const std::string& result, std::vector<Record> records) {
  auto subject = [](const Record& record) {
    return record.type == '=' ? std::to_string(Number(record.data.substr(0, 2))) : std::string(1, record.type);
  };
  std::erase_if(records, [&](const Record& friendly) {
    return std::ranges::count(plan.without, subject(friendly)) > 0 ||
           std::ranges::count(plan.records, subject(friendly), subject) > 0;
  });
  records.insert(records.end(), plan.records.begin(), plan.records.end());

  Message reply{request.header, ""};
  reply.header.kind = kind;
  reply.header.result = plan.result.value_or(result);
  reply.header.timeOut = std::uint16_t(plan.timeOut);
  for (auto& record : records) {
    auto data = WithPins(record.data, request);
    reply.body += record.type + Bytes(data.size(), 2) + data;
  }
  return reply;
}

Message HostRules::Settle(const Message& request, const Plan& plan) {
  std::uint32_t number = 0;
  auto text = ValuesOf(request.body)[0];
  auto end = text.data() + text.size();
  if (text.size() != 8 || std::from_chars(text.data(), end, number, 16).ptr != end)
    return Reply(request, plan, Kind::Settled, "30", Refusal("30", "ERRO DE FORMATO"));
  bool agreed = ledger.Settle(
      request.header, number, request.header.code == 130 ? Ledger::State::Confirmed : Ledger::State::Undone);
  if (!agreed) return Reply(request, plan, Kind::Settled, "25", Refusal("25", "TRANSACAO JA DECIDIDA"));
  return Reply(request, plan, Kind::Settled, "00", {});
}

Message HostRules::Sell(const Message& request, const Plan& plan) {
  auto& header = request.header;
  auto* booked = ledger.Find(header, header.number);
  if (booked && booked->state == Ledger::State::Undone)
    return Reply(request, plan, Kind::Settled, "25", Refusal("25", "TRANSACAO DESFEITA"));
  auto [sale, isNew] = sales_.try_emplace({header.number, header.store, header.terminal});
  if (isNew && plan.refuse) {
    sale->second = Reply(request, plan, Kind::Settled, *plan.refuse, Refusal(*plan.refuse, plan.text));
  } else if (isNew) {
    int document = booked ? booked->document : ledger.Book(header);  // booked before this host was started again
    sale->second = Reply(request, plan, Kind::Held, "00", Approval(request, document));
  }
  return sale->second;
}

Message HostRules::Answer(const Message& request, const Plan& plan) {
  auto& header = request.header;
  auto settled = [&](std::vector<Record> records) {
    return Reply(request, plan, Kind::Settled, "00", std::move(records));
  };
  if (header.kind == Kind::Hold) return Sell(request, plan);
  if (plan.refuse) return Reply(request, plan, Kind::Settled, *plan.refuse, Refusal(*plan.refuse, plan.text));
  if (header.kind == Kind::Advice) return settled({{'D', "AVISO ANOTADO"}});
  switch (header.code) {
    case 1:
      return settled(Opening());
    case 2:
    case 130:
    case 131:
      return Settle(request, plan);
    case 21:
      return settled(CardQuery(request, plan));
    default:
      return settled({{'D', "CONSULTA REALIZADA"}, {'V', "00"}, {'I', "CONSULTA DE TESTE"}});
  }
}

}  // namespace hostlink
