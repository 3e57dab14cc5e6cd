// What one module sells and another charges to a card. Each such service is tried with each card that can pay for it:
// to the card's network it is a sale like any other, and the POS hears the same whichever card has paid. A new module
// that sells by card gets its network into the lists.
#include "common/zarod.h"
#include "modules/banking/jasko/test_records.h"
#include "tests/counter/day.h"

using namespace counter;
using namespace jasko_test;

// What the POS names besides belongs to the service. It comes back as it was, and no card hears of it.
const Lines kBesides = {"007-000=52998224725", "017-000=1", "020-001=5,00", "174-000=1", "225-000=7", "274-000=1",
    "290-000=1", "344-000=107", "467-000=100", "468-000=1", "515-001=10", "544-000=123", "548-000=2", "549-000=3",
    "576-000=5,00", "578-000=1"};
const std::string kInstalments = " 018-000=3";  // the customer pays at once

struct Card {
  std::string network;
  std::string steps = {};   // what it asks of the operator in every sale
  std::string atTill = {};  // and first at the till, where its menu offers more than one payment at once
  std::string host = {}, pinpad = {};
};
const std::string kAtOnce = "clica À Vista ; ";
const std::vector<Card> kCredit = {{"0299"}, {"0005"}, {"0125"}, {"0082", "", kAtOnce}, {"0021"}, {"0006"}, {"0900"},
    {"0905", "", "clica Venda", "21 without R"}, {"0045"}, {"0115"}, {"0146"},
    {"0153", "digita 21\r912345678\r\r", "", "21 record 2 1111111"}, {"0173"}, {"0901", "", kAtOnce}, {"0902"},
    {"0903"}, {"0904"}, {"9986"}, {"0124"}};
const std::vector<Card> kDebit = {{"0299"}, {"0005"}, {"0125"}, {"0082"}, {"0021"}, {"0900"},
    {"0905", "", "", "21 without R"}, {"0045"}, {"0146"}, {"0902"}, {"9986"}, {"0041"},
    {"0112", "clica Cartão Bônus", "", "21 record 4 10;11;", "cartao tipo=00"}};

// Each costs 10,00. The steps lead to the card.
static Case TopUp(const std::string& means) {
  return {.settings = "ClienteTrn.ini [RecargaCelular] PagamentoTEFCredito=1",
      .request = "TRN 542-000=9997 538-000=11 539-000=98765432",
      .host =
          "241/17 record * C0306102001ALFA                002BETA                0630006201003GAMA               "
          "\\x20 ; 241/18 record * X000000000050000000000900001000000001000000000000",
      .steps = "escolhe GAMA ; digita \r\r ; digita \r ; escolhe 10,00 ; digita \r\r ; clica Continua ; " + means +
               " ; clica Confirma ; "};
}
static Case Bill(const std::string& means) {
  return {.settings = kBillsOnly,
      .request = "CBN 540-000=0 541-001=8267",
      .host = kOwnModules + jasko_test::Bill(1, 1000, "1111") + "56 " + kCardSale + "\n32 " + kCardSale + "\n240 " +
              kCardSale,
      .steps = "clica Confirma ; ve Consulta Pagamento ; clica Confirma ; " + means + " ; "};
}
static Case GiftCard(const std::string& command) {
  return {.request = command + " 106-000=1 541-001=6001 366-001=11",
      .host = "247 field 1382 31 ; 247 record Q 008000000001000",
      .steps = "nao mais cartões ; clica Débito ; "};
}

static Visit Lived(Case c, const Card& card) {
  c.host = "21 network " + card.network + " ; " + card.host + "\n" + c.host;
  c.pinpad = card.pinpad;
  c.steps += card.steps;
  auto report = Live(c, {.name = "only looked at", .onlyLooks = true});
  EXPECT_TRUE(report.faults.empty()) << ToUtf8(Joined(report.faults));
  return report.visits.empty() ? Visit{} : report.visits.back();
}
// What the host holds, but for the messages of the services
static std::string Charged(const Visit& visit) {
  std::string charged;
  for (auto& message : visit.messages)
    if (message.held && !Contains(" 241 242 247 ", " " + message.text.substr(0, 4))) charged += message.text + "\n";
  return ToUtf8(charged);
}
// The answer, without its receipt and the lines that name the card's own sale
static std::string Told(const Visit& visit) {
  auto lines = Split(visit.answer);
  std::erase_if(lines, [](auto& line) { return Contains(" 027 029 332 388 ", " " + line.substr(0, 3) + " "); });
  return ToUtf8(Joined(lines));
}

static void PaidWith(const std::vector<Card>& cards, const std::string& flags, const std::vector<Case>& services) {
  std::vector<std::string> told(services.size());
  for (auto& card : cards) {
    SCOPED_TRACE("card of " + card.network);
    auto sale = Charged(Lived({.request = "CRT 003-000=10,00 018-000=1 103-000=" + flags, .steps = card.atTill}, card));
    for (std::size_t i = 0; i < services.size(); ++i) {
      auto service = services[i];
      SCOPED_TRACE(service.request);
      service.request += kInstalments;
      for (auto& line : kBesides) service.request += " " + line;
      service.host += "\n21 field 1003 9999";  // what is paid is not for the card's host to say
      service.held = 2;
      auto visit = Lived(service, card);
      EXPECT_EQ(Charged(visit), sale);
      if (told[i].empty() && visit.Success()) told[i] = Told(visit);
      EXPECT_EQ(Told(visit), told[i]);
      for (auto& line : kBesides) {
        if (service.request.starts_with("GIFT") && line.starts_with("020")) continue;  // gift cards are paid at once
        EXPECT_EQ(visit.Line(line.substr(0, 7)), line.substr(8)) << line;
      }
    }
  }
}
TEST(PaidByCard, OnCredit) { PaidWith(kCredit, "00001", {TopUp("clica Crédito"), Bill("clica Crédito")}); }
TEST(PaidByCard, ByDebit) {
  PaidWith(kDebit, "00000000001", {TopUp("clica Débito"), Bill("clica Débito"), GiftCard("GIFT"), GiftCard("S31")});
}
TEST(PaidByCard, ARefusalIsTheCards) {
  for (auto& service : {TopUp("clica Débito"), Bill("clica Débito"), GiftCard("GIFT"), GiftCard("S31")}) {
    SCOPED_TRACE(service.request);
    auto refused = service;
    refused.host += "\n32 refuse 51 SEM SALDO";
    auto visit = Lived(refused, {"0299"});
    EXPECT_EQ(visit.Line("009-000") + " " + visit.Line("030-000"), "51 SEM SALDO");
  }
}
