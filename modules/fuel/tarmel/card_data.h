// The records of a fleet card's chip. Nothing here reads beyond the data, however they are cut.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tarmel {

enum Tag : unsigned {
  kAmount = 0x81,
  kPlate = 0x5F20,
  kCurrencyExponent = 0x5F36,
  kTerminal = 0x9F1C,
  kCounter = 0x9F36,
  kOriginalValue = 0xDF4E,
  kOffLineUntil = 0xDF4F,
  kDistrict = 0xDF50,
  kCity = 0xDF51,
  kActivityCode = 0xDF59,
  kActivity = 0xDF5A,
  kCnpj = 0xDF5B,
  kAddress = 0xDF5C,
  kFixedDriver = 0xDF5E,
  kFleet = 0xDF60,
  kControls = 0xDF66,
  kHolder = 0xDF67,
  kFirstReading = 0xDF68,
  kAutonomy = 0xDF69,
  kTanks = 0xDF6A,
  kCreditLines = 0xDF6C,
  kGoodsMap = 0xDF6D,
  kCompany = 0xDF6E,
  kOffLineCount = 0xDF6F,
  kMeterDigits = 0xDF70,
  kSecondReading = 0xDF71,
  kBranch = 0xDF72,
  kLastReading = 0xDF73,
  kQuestions = 0xDF77,
  kVehicle = 0xDF78,
  kDriver = 0xDF79,
  kCreditLine = 0xDF7A,
  kGoods = 0xDF7B,
  kQuantity = 0xDF7C,
  kApplication = 0xDF7D,
  kIndicator = 0xDFDA,
};
inline constexpr int kFirstFuel = 101, kLastFuel = 132;  // codes of goods

struct Bytes : std::string_view {
  Bytes(std::string_view bytes = {}) : std::string_view(bytes) {}
  unsigned Byte(std::size_t n) const;  // counted from 1; 0 beyond the end
  bool Bit(std::size_t byte, int bit) const { return Byte(byte) >> bit & 1; }
  bool InMap(std::size_t n) const { return Bit(n / 8 + 1, 7 - int(n % 8)); }
  Bytes From(std::size_t n, std::size_t length = npos) const;  // counted from 1
  std::vector<Bytes> Rows(std::size_t length) const;           // the whole ones
  std::string_view Text() const { return substr(0, find('\0')); }
};

class CardData {
 public:
  explicit CardData(std::string_view text);
  ~CardData();  // wipes them
  CardData(const CardData&) = delete;

  Bytes operator[](Tag) const;             // empty when it is missing
  std::vector<Bytes> CreditLines() const;  // of each: its code, its flags

 private:
  std::string bytes_;
};

long long PowerOfTen(long long exponent);  // 1 for a negative one, and never more than fifteen zeros
long long WithTwoDecimals(long long number, long long decimals);
std::string TodayAsYYMMDD();

}  // namespace tarmel
