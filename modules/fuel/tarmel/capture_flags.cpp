/*
 * Turns the data of a card and of the sale into one text of named flags. The constructor of Flags
 * gathers the goods and the tanks, then Build runs its steps in a fixed order, each adding names
 * to the same list. That order matters beyond the text: CreditLine decides whether goods are
 * controlled, Groups counts the ambiguous ones, Holder sets the limits and Tanks notes an
 * overflow, and later steps read these results. GoodsStatus needs nearly all of them, so it comes
 * close to the end.
 */
#include "modules/fuel/tarmel/capture_flags.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <set>
#include <utility>

#include "modules/fuel/tarmel/name_list.h"
#include "platform/base/text.h"

namespace tarmel {
namespace {

constexpr std::string_view kPrefix = "PRODX:";

bool IsFuel(long long code) { return code >= kFirstFuel && code <= kLastFuel; }

// Callers know groups by their number, which follows from this order of the keys.
unsigned Slot(const std::string& key) {
  // The first character counts once and each later one three times, joined by exclusive or. "1"
  // gives 49 and slot 10, "2" gives 50 and slot 11, "10" gives 49 ^ 144 = 161 and slot 5. The hash
  // can be negative, hence the step through unsigned, which keeps the slot within 0 to 12.
  int hash = 0;
  for (int factor = 1; signed char c : UpperCase(key)) hash ^= c * std::exchange(factor, 3);
  return unsigned(hash) % 13;
}

// Of the shop's product that a record answers. Its place tells that only for want of a sequence number: the host may
// leave a product out, or offer two for one.
long long Quantity(const std::vector<Record>& products, const Record& record, std::size_t place) {
  if (auto sequence = record.Number("nSeq", -1); sequence >= 0)
    for (auto& product : products)
      if (product.Number("nSeq", -1) == sequence) return product.Number("q");
  return place < products.size() ? products[place].Number("q") : 0;
}

// Kind is the upper half of the first byte, and the lower half starts a capacity of 20 bits: 21 00
// 64 in hex is kind 2 with 0x10064 = 65636.
struct Tank {
  Bytes row;  // kind and capacity (3), the goods that it takes (4)
  unsigned Kind() const { return row.Byte(1) >> 4; }
  long long Capacity() const { return (row.Byte(1) & 0xF) << 16 | row.Byte(2) << 8 | row.Byte(3); }
  // The map starts at kFirstFuel, so the code must have passed IsFuel; a lower one would wrap
  // round to a huge index.
  bool Takes(long long code) const { return row.From(4).InMap(std::size_t(code - kFirstFuel)); }
};

// Keeps references to the card and the sale, which must outlive it. Build adds to the list and to
// the counters, so an object serves for one call.
class Flags {
 public:
  Flags(const CardData& card, const Sale& sale) : card_(card), sale_(sale) {
    auto products = Records(sale.products, kPrefix);
    // Without an answer from the host, the shop's own records stand in for it.
    auto records = sale.hostProducts.empty() ? products : Records(sale.hostProducts, kPrefix);
    // The first record without an idHost ends the list, even if others follow.
    for (std::size_t i = 0; i < records.size() && records[i].Number("idHost", -1) >= 0; ++i)
      items_.push_back({records[i].Number("idHost"), records[i].Number("nSeq"), Quantity(products, records[i], i),
          records[i].Number("r")});
    for (auto row : card[kTanks].Rows(7))
      if (tanks_.size() < 15) tanks_.push_back({row});
  }

  std::string Build() {
    Application();
    CreditLine();
    Groups();
    Goods();
    Holder();
    Tanks();
    Autonomy();
    Questions();
    flags_.Add("StsMerc", GoodsStatus());
    Establishment();
    return flags_.text;
  }

 private:
  struct Item {
    long long code, sequence, quantity, branch;
  };

  void Application() {
    flags_.Add("AppInv", !card_[kApplication].Bit(1, 0));
    flags_.Add("off.q", card_[kOffLineCount].Byte(1));
    if (!card_[kFleet].empty()) flags_.AddQuoted("CodCons", ToHex(card_[kFleet]));
    // The bytes become six digits, year first, so comparing the texts compares the dates: "240630"
    // comes before "240701". The last day itself is still within the limit, and zeros mean that
    // there is none.
    auto until = ToHex(card_[kOffLineUntil].From(1, 3));
    if (!until.empty() && until != "000000" && until < TodayAsYYMMDD()) flags_.Add("off.ExcedeuDtLim", 1);
  }

  void CreditLine() {
    auto lines = card_.CreditLines();
    if (!lines.empty()) flags_.Add("lc1", lines[0].Byte(1));
    for (auto line : lines) {
      // A card with a single credit line uses it whatever the sale asks for; with several, the
      // number has to match.
      if (line.Byte(1) != creditLine_ && lines.size() > 1) continue;
      flags_.Add("Ser", 1);
      // The names take bits 7 down to 3 in turn, so the last one, CtrlMerc, is the same bit that
      // controlsGoods_ keeps.
      for (int bit = 7; auto* name : {"Saldo", "DU", "Sab", "Dom", "CtrlMerc"}) flags_.Add(name, line.Bit(2, bit--));
      controlsGoods_ = line.Bit(2, 3);
      return;
    }
    // Reached only when no line was taken. controlsGoods_ then stays false, which switches off the
    // checks of goods and tanks.
    flags_.Add("lc.q", std::ssize(lines));
    if (!lines.empty()) return;
    flags_.Add("lc1", -1);
    flags_.Add("Ser", 0);
  }

  // ---- several products of the host that answer one of the shop

  struct Group {
    std::string key;
    std::vector<Record> records;
  };
  void Groups() {
    if (sale_.hostProducts.empty()) return;
    auto records = Records(sale_.hostProducts, kPrefix);
    // The first record decides for all of them; one without that key ends the loop below.
    auto* keyName = records[0].Find("nSeq") ? "nSeq" : "id";
    std::vector<Group> groups;  // the newest first
    for (auto& record : records) {
      auto key = record.Find(keyName);
      if (!key) break;
      auto group = std::ranges::find(groups, UpperCase(*key), [](auto& g) { return UpperCase(g.key); });
      if (group == groups.end()) group = groups.insert(groups.begin(), {*key, {}});
      group->records.push_back(record);
    }
    // Being stable, the sort leaves the newest group first within a slot. Keys 1, 2 and 10, with
    // two records each, become amb[1], amb[2] and amb[0].
    std::ranges::stable_sort(groups, {}, [](auto& g) { return Slot(g.key); });
    // A product with a single answer is not ambiguous and uses up no number.
    for (auto& group : groups)
      if (group.records.size() > 1) AddGroup("amb[" + std::to_string(groups_++) + "].", group);
    flags_.Add("amb.q", groups_);
  }
  void AddGroup(const std::string& prefix, const Group& group) {
    auto add = [&](const std::string& name, const std::string& value) {  // a bare "D'AGUA" would swallow what follows
      bool plain = value.find_first_of(",'\"") == value.npos;
      plain ? flags_.AddBare(prefix + name, value) : flags_.AddQuoted(prefix + name, value);
    };
    add("id", group.records.back().Text("id"));
    add("nSeq", group.key);
    // Left out when no product of the shop has the key as its nSeq.
    if (auto product = Product(group.key, "")) flags_.AddQuoted(prefix + "d", product->Text("d"));
    flags_.Add(prefix + "q", std::ssize(group.records));
    for (int j = 0; auto& record : group.records) {
      auto index = "[" + std::to_string(j++) + "]";
      flags_.Add(prefix + "idHost" + index, record.Number("idHost"));
      add("dHost" + index, record.Text("dHost"));
    }
  }
  std::optional<Record> Product(const std::string& sequence, std::string_view prefix) const {
    for (auto& record : Records(sale_.products, prefix))
      if (record.Find("nSeq") == sequence) return record;
    return {};
  }

  // ---- goods, holder, driver

  void Goods() {
    // The two bits can give 3, which counts as 2.
    flags_.Add("TipoCartao", holder_.empty() ? -1001 : std::min(int(holder_.Byte(2) >> 6), 2));
    // The zeros remain when there are no goods at all. Ambiguous goods give -1 throughout, several
    // controlled goods get fixed values instead of their own, and in the other cases the first
    // product speaks for the sale.
    std::array<long long, 3> values{};
    if (groups_ > 0)
      values = {-1, -1, -1};
    else if (controlsGoods_ && items_.size() > 1)
      values = {99999, 0, 99};
    else if (!items_.empty())
      values = {items_[0].code, WithTwoDecimals(items_[0].quantity, quantityDecimals_), items_[0].branch};
    for (std::size_t i = 0; auto* name : {"Merc", "Qtd", "Ramo"}) flags_.Add(name, values[i++]);
  }

  void Holder() {
    if (!holder_.empty()) {
      flags_.Add("TipoPortador", holderType_ <= 1 ? holderType_ : -1);
      flags_.Add("BombaPropriaAlteraOffline", holder_.size() == 1 || holder_.Bit(2, 5));
    }
    // These names go out as 0 rather than being left out. The return also leaves mostGoods_ at 0
    // and checksTanks_ false, so GoodsStatus sets no limit to the count and disregards an
    // overflow.
    if (holder_.empty() || controls_.empty()) {
      for (auto* name : {"HR", "KM", "CtrlHR", "CtrlKM", "DadosIncorretos", "Placa"}) flags_.Add(name, 0);
      flags_.AddQuoted("PlacaCmp", "");
      for (auto* name : {"MotDig", "CIU", "SenhaMot", "MotFixo", "Off"}) flags_.Add(name, 0);
      return;
    }
    Meters();
    Driver();
    if (!controlsGoods_) return;
    // Three bits allow up to 7, and GoodsStatus takes 0 as no limit.
    flags_.Add("MaxQtdMerc", mostGoods_ = holder_.size() == 1 ? 1 : holder_.Byte(2) & 7);
    // The bit is inverted: the tanks are checked when it is clear.
    flags_.Add("ValidaTanque", checksTanks_ = !controls_.Bit(2, 4));
  }

  void Meters() {
    if (auto digits = card_[kMeterDigits]; !digits.empty()) {
      bool fuel = std::ranges::any_of(items_, IsFuel, &Item::code);
      unsigned mode = controls_.Byte(1) >> 4 & 3;  // what is controlled: 1 the odometer, 2 the hour meter
      // Adds a meter if it has digits and its bit is set, and tells whether it did. The length
      // goes out for any goods, the other names only with a fuel. Digits 0x56 with both bits set
      // and mode 2 give DigHr 5, DigKm 6, CtrlHR 1 and CtrlKM 0.
      auto meter = [&](unsigned count, int bit, const char* length, const std::string& name, unsigned controlled) {
        if (count == 0 || !controls_.Bit(1, bit)) return false;
        flags_.Add(length, count);
        if (fuel) flags_.Add(name, 1);
        if (fuel) flags_.Add("Ctrl" + name, mode == controlled);
        return true;
      };
      bool hr = meter(digits.Byte(1) >> 4, 7, "DigHr", "HR", 2);
      bool km = meter(digits.Byte(1) & 0xF, 6, "DigKm", "KM", 1);
      if (fuel) flags_.Add("DadosIncorretos", controls_.Bit(1, 2));
      if (fuel && km && mode == 2) flags_.AddQuoted("preKm", ",");
      if (fuel && hr && km && mode != 2) flags_.AddQuoted("preHr", ",");
    }
    if (auto last = card_[kLastReading]; !last.empty()) flags_.Add("UltKmHr", ToNumber(ToHex(last), 0));
  }

  void Driver() {
    bool vehicle = holderType_ == 0;
    if (vehicle && controls_.Bit(1, 3)) flags_.Add("Placa", 1);
    if (vehicle) flags_.AddQuoted("PlacaCmp", card_[kPlate].From(1, 15).Text());
    // Only a vehicle's card asks for a driver. The -1 matches none of the cases below, so other
    // cards get none of the driver's names.
    int driver = vehicle ? int(controls_.Byte(1) & 3) : -1;
    bool typedWithPassword = driver == 0 && controls_.Byte(2) >> 5 == 2;
    bool fixed = driver == 0 && controls_.Byte(2) >> 5 == 1;
    // Byte 2 refines only the driver value 0: its top three bits at 2 ask for a typed driver and
    // the password, at 1 for the fixed driver. Value 3 gives CIU together with the password.
    const std::pair<const char*, bool> wanted[] = {{"MotDig", driver == 2 || typedWithPassword},
        {"CIU", driver == 1 || driver == 3}, {"SenhaMot", driver == 3 || typedWithPassword}, {"MotFixo", fixed},
        {"CodVeiculo", holderType_ == 1 && holder_.Bit(1, 5)}, {"Off", holder_.Bit(1, 4)}};
    for (auto [name, set] : wanted)
      if (set) flags_.Add(name, 1);
    if (auto code = card_[kFixedDriver].From(1, 7); fixed && !code.empty()) flags_.AddQuoted("CodMot", ToHex(code));
  }

  // ---- tanks

  std::vector<Item> Fuels() const {  // of several that answer one product of the shop, the first
    std::vector<Item> fuels;
    std::set<long long> seen;
    // A number is marked as seen before the test for fuel. If the first item of a number is not a
    // fuel, a later one with the same number does not count either.
    for (auto& item : items_)
      if (item.sequence >= 0 && item.sequence <= 6 && seen.insert(item.sequence).second && IsFuel(item.code))
        fuels.push_back(item);
    return fuels;
  }
  void Tanks() {
    if (card_[kTanks].empty() || !controlsGoods_ || holderType_ == 1) return;
    std::vector<long long> room;
    // Brings the capacity to the decimals of the quantities: 50 with three decimals is 50000. The
    // cap of 12 keeps the largest capacity, about a million, within 64 bits.
    for (auto& tank : tanks_) room.push_back(tank.Capacity() * PowerOfTen(std::min(quantityDecimals_, 12LL)));
    // A copy, since pouring uses up its quantity.
    for (auto fuel : Fuels()) {
      // Fills the tanks in the card's order, and the fuels share the room: 70 into tanks of 40 and
      // 60 that both take it leaves 0 and 30 for the next fuel.
      for (std::size_t i = 0; i < tanks_.size() && fuel.quantity > 0; ++i) {
        auto poured = tanks_[i].Takes(fuel.code) ? std::min(fuel.quantity, room[i]) : 0;
        room[i] -= poured;
        fuel.quantity -= poured;
      }
      if (fuel.quantity > 0) return flags_.Add("ExcedeuTanque", overflows_ = true);
    }
  }
  void Autonomy() {
    if (card_[kTanks].empty()) return;
    std::array<long long, 16> ofKind{};
    for (auto& fuel : Fuels()) {
      // The first tank that takes the fuel decides its kind; the capacity plays no part here.
      auto tank = std::ranges::find_if(tanks_, [&](auto& t) { return t.Takes(fuel.code); });
      if (tank != tanks_.end()) ofKind[tank->Kind()] += fuel.quantity;
    }
    long long total = 0;
    // An entry has its kind in the upper four bits and a 12-bit factor in the rest. 20 0A in hex
    // is a factor of 10 for kind 2, so a quantity of 30000 with three decimals gives 300. The
    // division drops any fraction.
    for (auto entry : card_[kAutonomy].From(1, 512).Rows(2))
      total += ((entry.Byte(1) & 0xF) << 8 | entry.Byte(2)) * ofKind[entry.Byte(1) >> 4];
    flags_.Add("AutonEsp", total / PowerOfTen(quantityDecimals_));
  }

  void Questions() {
    auto entry = card_[kQuestions];  // credit line, length, its questions
    while (!entry.empty() && entry.Byte(1) != creditLine_) entry = entry.From(3 + entry.Byte(2));
    std::string text;
    // Each question has three bytes of numbers and bits, then 16 of text.
    for (auto question : entry.From(3, entry.Byte(2)).Rows(19)) {
      // A set bit 7 gives kind 0, otherwise the upper bits count from 1. The type packs this with
      // two more bits as decimal digits: byte 0x34 gives 10000 + 1000 + 100 + 2 = 11102.
      unsigned kind = question.Bit(3, 7) ? 0 : 1 + (question.Byte(3) >> 5);
      unsigned type = 10000 + 1000 * question.Bit(3, 4) + 100 * question.Bit(3, 2) + kind;
      text += "PERG:" + std::to_string(question.Byte(1)) + "," + Trim(question.From(4).Text());
      for (unsigned number : {type, question.Byte(2) >> 4, question.Byte(2) & 0xF})
        text += "," + std::to_string(number);
      text += ";";
    }
    if (!text.empty()) flags_.AddQuoted("Perg", text);
  }

  // ---- do the goods agree with the card and with the amount?

  static bool Differ(double a, double b, double allowed) {
    return std::abs(a - b) > allowed + 1e-9;  // exactly on the limit is within it, however the fractions are rounded
  }
  // Whole numbers carry implied decimals: 12345 with three of them is 12.345.
  static double Scaled(double number, long long decimals) { return number / double(PowerOfTen(decimals)); }

  // Adds the value of the goods to total and their number to count. It returns 0, or the negative
  // status of the first product that fails.
  int AddUp(double& total, long long& count) const {
    for (auto& record : Records(sale_.products)) {
      auto sequence = record.Find("nSeq");
      if (!sequence) break;
      ++count;
      double quantity = record.Real("q", -1);
      if (quantity < 0) return -1;
      auto product = Product(*sequence, kPrefix);
      // Such a product counts towards the limit but adds no value.
      if (!product) continue;
      double given = product->Real("vt");
      // A quantity of 10500 with three decimals at a price of 599 with two gives 10.5 * 5.99 =
      // 62.895.
      double computed = Scaled(quantity, quantityDecimals_) * Scaled(product->Real("vu"), priceDecimals_);
      // Outside version 3 a given total carries the decimals of quantity and price together, so
      // 6289500 is that same 62.895.
      if (parameters_.Number("vrs", 1) != 3) {
        total += given > 0 ? Scaled(Scaled(given, quantityDecimals_), priceDecimals_) : computed;
        continue;
      }
      if (given <= 0) return -9;
      // One percent of the computed value is allowed: for 62.895 a given 62.90 passes.
      if (Differ(computed, Scaled(given, totalDecimals_), std::abs(computed) / 100)) return -8;
      total += Scaled(given, totalDecimals_);
    }
    return 0;
  }
  // Returns 0 when all agrees, else the status of the first check that fails. An error from AddUp
  // therefore hides too many goods or a missing amount.
  int GoodsStatus() const {
    if (!controlsGoods_) return 0;
    if (checksTanks_ && overflows_) return -6;
    if (sale_.amount.empty()) return -4;
    double total = 0, amount = 0;
    long long count = 0;
    if (int status = AddUp(total, count)) return status;
    // Separators are skipped, so "62,90" becomes 6290 and, with two decimals, 62.90.
    for (char c : sale_.amount.substr(0, 31))
      if (c >= '0' && c <= '9') amount = amount * 10 + (c - '0');
    amount = Scaled(amount, totalDecimals_);

    if (mostGoods_ > 0 && count > mostGoods_) return -2;
    if (amount <= 0) return -4;
    auto rule = parameters_.Number("CtrlMerc.Alg");
    // Rule 2 allows a difference of one whole unit. The others allow one percent of the amount but
    // at least 0.01, and rule 100 compares nothing.
    if (rule == 2) return Differ(amount, total, 1) ? -7 : 0;
    return rule != 100 && Differ(amount, total, std::max(amount / 100, 0.01)) ? -3 : 0;
  }

  void Establishment() {
    constexpr std::pair<const char*, Tag> kTexts[] = {{"e.Razao", kCompany}, {"e.End", kAddress}, {"e.CNPJ", kCnpj},
        {"e.Comuna", kDistrict}, {"e.Cidade", kCity}, {"e.AtvDesc", kActivity}};
    for (auto [name, tag] : kTexts)
      if (!card_[tag].empty()) flags_.AddBare(name, card_[tag].Text());
    auto code = ToHex(card_[kActivityCode].From(1, 3));
    // Drops one leading zero from a code of four digits: "0123" becomes "123".
    if (!code.empty()) flags_.AddBare("e.AtvCod", code.substr(code.size() == 4 && code[0] == '0'));
  }

  const CardData& card_;
  const Sale& sale_;
  const Record parameters_ = First(sale_.parameters);
  // These read parameters_, so they must stay declared after it, just as holderType_ must follow
  // holder_. A missing lc gives -1, which equals no byte of the card.
  const long long creditLine_ = parameters_.Number("lc", -1), priceDecimals_ = parameters_.Number("vu.exp", -1),
                  quantityDecimals_ = parameters_.Number("q.exp", -1), totalDecimals_ = parameters_.Number("vt.exp", 2);
  const Bytes holder_ = card_[kHolder], controls_ = card_[kControls];
  const int holderType_ = int(holder_.Byte(1) >> 6);  // 0: the card belongs to a vehicle
  std::vector<Item> items_;
  std::vector<Tank> tanks_;

  NameList flags_;
  bool controlsGoods_ = false, checksTanks_ = false, overflows_ = false;
  long long groups_ = 0, mostGoods_ = 0;
};

}  // namespace

std::string CaptureFlags(const CardData& card, const Sale& sale) { return Flags(card, sale).Build(); }

}  // namespace tarmel
