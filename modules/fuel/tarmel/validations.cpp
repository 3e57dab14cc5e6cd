#include "modules/fuel/tarmel/validations.h"

#include <algorithm>

#include "modules/fuel/tarmel/card_data.h"
#include "modules/fuel/tarmel/tarmel.h"
#include "platform/base/text.h"

namespace tarmel {

int CheckPlate(Record flags, std::string_view plate) {
  auto digits = [](std::string text) {
    std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
    return text;
  };
  auto onCard = flags.Find("PlacaCmp");
  return onCard && digits(*onCard) == digits(std::string(plate)) ? 0 : kWrongPlate;
}

int CheckReading(Record flags, std::string_view reading) {
  auto last = flags.Number("UltKmHr"), typed = ToNumber(reading, 0);
  bool odometer = flags.Number("CtrlKM") != 0;
  if (last <= 0 || typed == 0 || (!odometer && flags.Number("CtrlHR") == 0)) return 0;
  auto digits = flags.Number(odometer ? "DigKm" : "DigHr");
  auto distance = typed - last + (typed < last ? PowerOfTen(digits) : 0);  // the meter has begun again at 0
  return digits > 0 && distance >= 0 && distance <= flags.Number("AutonEsp") ? 0 : kWrongReading;
}

// ---- the driver's card: fleet (6) ... "=" expiry (YYMM), "0", driver (12)

int CheckDriverCard(Record flags, std::string_view track, std::string_view& code) {
  auto equals = track.find('=');
  if (equals == track.npos) return kOtherFleet;
  Bytes behind = track.substr(equals + 1);
  if (behind.Byte(5) != '0' || track.substr(0, 6) != flags.Text("CodCons").substr(0, 6)) return kOtherFleet;
  if (ToNumber(behind.From(1, 4), 0) < ToNumber(TodayAsYYMMDD().substr(0, 4), 9999)) return kExpired;
  code = behind.From(6, 12);
  return 0;
}

void WriteVirtualTrack(Record flags, std::string_view code, char* track) {
  constexpr std::size_t kEquals = 19, kLength = 37;
  code = code.substr(0, 12);
  std::fill_n(track, kLength, '0');
  flags.Text("CodCons").copy(track, 6);
  track[6] = '9';
  code.copy(track + kEquals - code.size(), code.size());
  track[kEquals] = '=';
  code.copy(track + kLength - code.size(), code.size());
  track[kLength] = '\0';
}

// ---- the objects for the chip

static std::string Object(Tag tag, const std::string& digits) {
  auto length = digits.size() / 2;
  std::string head{char(tag >> 8), char(tag)};
  if (length >= 256)
    head += {char(0x82), char(length >> 8)};
  else if (length >= 128)
    head += char(0x81);
  return ToHex(head + char(length)) + digits;
}

std::string ChipBlock(Record flags, Record captured) {
  using Value = std::optional<std::string>;
  std::string block;
  auto numeric = [&](Tag tag, std::size_t bytes, const Value& value) {
    if (value) block += Object(tag, (std::string(2 * bytes, '0') + *value).substr(value->size()));
  };
  auto either = [](const Value& first, const Value& second) { return first ? first : second; };

  bool chosen = flags.Number("amb.q") != 0;  // the operator has said which of the host's products it is
  auto goods = [&](const char* name, const char* otherwise) {
    return chosen ? either(captured.Find(name), otherwise) : flags.Find(name);
  };
  numeric(kGoods, 3, goods("Merc", captured.Find("CtrlMerc") ? "00000" : "99999"));
  numeric(kQuantity, 4, goods("Qtd", "00"));
  numeric(kBranch, 1, goods("Ramo", "99"));
  numeric(kDriver, 6, either(flags.Find("CodMot"), captured.Find("CodMot")));
  if (auto terminal = captured.Find("terminal")) {
    terminal->resize(8, ' ');
    block += Object(kTerminal, ToHex(*terminal));
  }
  if (captured.Number("lc", -1) >= 0) numeric(kCreditLine, 1, captured.Find("lc"));
  numeric(kVehicle, 6, captured.Find("CodVeiculo"));
  numeric(kFirstReading, 5, either(captured.Find("kmhr1"), flags.Find("UltKmHr")));
  numeric(kSecondReading, 5, captured.Find("kmhr2"));
  if (auto indicator = captured.Find("idc")) block += Object(kIndicator, ToHex(*indicator));
  if (auto value = captured.Find("VlrOriginal"))
    block += Object(kOriginalValue, *value + (value->size() % 2 ? "F" : ""));
  return block;
}

}  // namespace tarmel
