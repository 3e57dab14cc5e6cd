// The C border: arguments that may be missing, outputs of a known size, no exception.
#include <algorithm>
#include <climits>

#include "modules/fuel/tarmel/capture_flags.h"
#include "modules/fuel/tarmel/tarmel.h"
#include "modules/fuel/tarmel/validations.h"
#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")

using namespace tarmel;

// The result is held within int before the cast. A std::exception is traced and becomes `failure`,
// which each caller picks to suit its own results; anything else thrown ends the program, since
// the function is noexcept.
template <class Work>
static int Guarded(int failure, Work work) noexcept {
  try {
    return int(std::clamp<long long>(work(), INT_MIN, INT_MAX));
  } catch (const std::exception& e) {
    Trace("Tarmel", e.what());
    return failure;
  }
}
static int Put(std::string_view text, char* out) {
  // One byte is kept for the terminator, so 16383 characters still fit. A longer text leaves the
  // output empty rather than cut.
  bool fits = text.size() < kOutputSize;
  out[fits ? text.copy(out, text.size()) : 0] = '\0';
  return fits ? 0 : kNoRoom;
}
static std::string_view Text(const char* text) { return text ? text : ""; }

// A text that is made of the card's data
template <class Work>
static int FromCard(const char* card, char* out, Work work) {
  if (!card || !out) return kMissingArgument;
  *out = '\0';
  // The temporary CardData lives until Put has copied the text, and is wiped after that. The
  // output was emptied before, so an exception leaves no old text in it.
  return Guarded(kNoRoom, [&] { return Put(work(CardData(card)), out); });
}
static void Append(std::string& list, std::size_t code) { list += (list.empty() ? "" : ",") + std::to_string(code); }

// ---- lists

int TarmelObtem(const char* list, const char* name, char* out) {
  if (!out) return kMissingArgument;
  *out = '\0';
  if (!list) return kNoList;
  return Guarded(kNoRoom, [&] {
    // An item with an empty value is found and gives 0 with an empty output; kNotFound is kept for
    // a missing name.
    auto value = First(list).Find(Text(name));
    return value ? Put(*value, out) : kNotFound;
  });
}
int TarmelObtemNumerico(const char* list, const char* name) { return TarmelObtemNumericoDef(list, name, 0); }
int TarmelObtemNumericoDef(const char* list, const char* name, int otherwise) {
  return Guarded(otherwise, [&] { return First(Text(list)).Number(Text(name), otherwise); });
}

// ---- the card

int TarmelObtemValorTransacao(const char* card) {
  return Guarded(0, [&] {
    CardData data(Text(card));
    auto exponent = data[kCurrencyExponent];
    // The amount holds two decimal digits to a byte, so its hexadecimal form reads as a decimal
    // number: 00 01 23 45 is 12345. Without an exponent it counts as cents.
    return WithTwoDecimals(ToNumber(ToHex(data[kAmount]), 0), exponent.empty() ? 2 : exponent.Byte(1));
  });
}
int TarmelObtemATC(const char* card) {
  return Guarded(0, [&] {
    CardData data(Text(card));
    // The high byte comes first: 01 05 gives 261. A missing object reads as two zeros.
    return data[kCounter].Byte(1) << 8 | data[kCounter].Byte(2);
  });
}
int TarmelObtemQtdMaxProdutos(const char* card, int creditLine) {
  return Guarded(kNoRoom, [&]() -> int {
    CardData data(Text(card));
    auto holder = data[kHolder];
    if (holder.empty() || data[kCreditLines].empty()) return kMissingArgument;
    // Bit 2 of a line's flags allows several goods, as many as the low three bits of the holder's
    // second byte say: flags FC with holder 00 03 give 3, flags F8 give 1.
    for (auto line : data.CreditLines())
      if (int(line.Byte(1)) == creditLine) return line.Bit(2, 2) && holder.size() >= 2 ? int(holder.Byte(2) & 7) : 1;
    return 0;
  });
}
int TarmelObtemListaMercadorias(const char* card, char* out) {
  return FromCard(card, out, [](const CardData& data) {
    std::string list;
    auto map = data[kGoodsMap];
    // The leftmost bit of the map stands for goods 101: 81 00 has bits 0 and 7 set, so the list is
    // 101,108.
    for (std::size_t i = 0; i < 8 * map.size(); ++i)
      if (map.InMap(i)) Append(list, kFirstFuel + i);
    return list;
  });
}
int TarmelObtemListaLinhasCredito(const char* card, char* out) {
  return FromCard(card, out, [](const CardData& data) {
    std::string list;
    for (auto line : data.CreditLines()) Append(list, line.Byte(1));
    return list;
  });
}

// ---- the capture flags

int TarmelObtemFlagsCaptura(const char* card, const char* amount, const char* products, const char* hostProducts,
    int creditLine, int priceDecimals, int quantityDecimals, char* out) {
  return Guarded(kNoRoom, [&] {
    // The three numbers travel as a name list, such as lc=1,vu.exp=3,q.exp=2, so that both
    // functions share one path.
    NameList parameters;
    parameters.Add("lc", creditLine);
    parameters.Add("vu.exp", priceDecimals);
    parameters.Add("q.exp", quantityDecimals);
    return TarmelObtemFlagsCapturaEx(card, amount, products, hostProducts, parameters.text.c_str(), out);
  });
}
int TarmelObtemFlagsCapturaEx(const char* card, const char* amount, const char* products, const char* hostProducts,
    const char* parameters, char* out) {
  return FromCard(card, out, [&](const CardData& data) {
    return CaptureFlags(data, {Text(amount), Text(products), Text(hostProducts), Text(parameters)});
  });
}

// ---- what was captured

int TarmelValidaPlaca(const char* flags, const char* plate) {
  if (!flags || !plate) return kMissingArgument;
  return Guarded(kWrongPlate, [&] { return CheckPlate(First(flags), plate); });
}
int TarmelValidaAutonomia(const char* flags, const char* reading) {
  return Guarded(kWrongReading, [&] { return CheckReading(First(Text(flags)), Text(reading)); });
}
int TarmelValidaAutonomiaSimples(const char*, const char*) { return 0; }
int TarmelValidaMercadorias(const char* flags) {
  // The goods were judged when the flags were made; this only reads that verdict.
  return Guarded(kNoRoom, [&] { return First(Text(flags)).Number("StsMerc"); });
}
int TarmelValidaCartaoCIU(const char* flags, const char* track, char* code) {
  if (!flags || !track || !code) return kMissingArgument;
  std::string_view found;
  int result = Guarded(kMissingArgument, [&] { return CheckDriverCard(First(flags), track, found); });
  // This runs whatever the result, so `code` is terminated even after a refusal. Put checks
  // against kOutputSize and not the 13 bytes here, so CheckDriverCard has to keep `found` within
  // 12 characters.
  Put(found, code);
  return result;
}
int TarmelMontaTrilhaVirtual(const char* flags, const char* code, char* track) {
  if (!code || !track) return kMissingArgument;
  return Guarded(kNoRoom, [&] { return WriteVirtualTrack(First(Text(flags)), code, track), 0; });
}
int TarmelFormataDadosEMV(char* out, const char* flags, const char* captured) {
  if (!out) return 0;
  *out = '\0';
  return Guarded(kNoRoom, [&] { return Put(ChipBlock(First(Text(flags)), First(Text(captured))), out); });
}
