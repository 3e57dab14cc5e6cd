// The counter finds the faults that it is there for, and none in a sound module.
#include "tests/counter/day.h"

using namespace counter;

static Case Sale(const std::string& fault, const std::string& pinpad = "") {
  return {.settings = "Modulo.ini [0299] Modulo=Modulos/Ensaio.bpl ; Ensaio.ini [Ensaio] Falha=" + fault,
      .request = "CRT 003-000=10,00 103-000=00001",
      .host = "21 field 10148 1",  // a stripe card has a PIN too
      .pinpad = pinpad,
      .steps = "clica Venda ; digita 77\r\r",
      .expected = "21 ...\n240 0299|\n56 ...\nanswer 00 APROVADA\nCNF\nconfirm 56:1..."};
}
static Case AtTheTill(const std::string& fault) {
  auto sale = Sale(fault, "[segundo] ; cartao tipo=00 t2=5555666677778884=9912 ; senha digitos=4321");
  sale.request += " 356-000=1";
  sale.steps = "clica Caixa";
  sale.expected = R"(
    21 ...
    240 0299|
    intermediate answer 00
    340-000 = 1
    POS 340-000=1
    56 held 1000||<pin 4321>...
    answer 00 APROVADA
    CNF
    confirm 56:1...)";
  return sale;
}

// Only that day is lived, beside the good one.
static void ExpectFault(const Case& c, const std::string& day, const std::string& fault) {
  auto good = Live(c, {});
  auto days = good.faults.empty() ? BadDaysOf(c, good.visits.back()) : std::vector<Day>{};
  auto others = c;
  for (auto& other : days)
    if (other.name != day) others.spared.push_back(other.name);
  auto faults = Faults(others, true);
  EXPECT_TRUE(faults.starts_with(day == "good" ? "good day" : "bad day \"" + day) && Contains(faults, fault))
      << c.settings << "\nwanted on " << day << ": " << fault << "\nfound: " << faults;
}

static Case OfTwoBills(const std::string& fault) {
  auto sale = Sale(fault);
  sale.request += " 541-001=7 541-002=8";
  return sale;
}

TEST(Counter, FindsNothingInASoundSale) { BadDays(OfTwoBills("")); }
TEST(Counter, FindsNothingInASoundSaleThatThePosDecides) { BadDays(AtTheTill("")); }

TEST(Counter, FindsOnABadDay) {
  constexpr auto kSuccess = "the POS hears success";
  ExpectFault(Sale("query's 00"), "FrmMenu:1 given up", "the host has confirmed 0, and it should be 1");
  ExpectFault(Sale("cancelled PIN", "cartao tipo=00"), "senha:1 cancelled", kSuccess);
  ExpectFault(Sale("second step"), "chip2:1 refuses", kSuccess);
  ExpectFault(Sale("part unseen"), "56:1 approves a part", "the host has approved 5 cents, and the POS hears 1000");
  ExpectFault(Sale("part unseen"), "56:1 part declined", kSuccess);
  ExpectFault(Sale("no way out"), "FrmVenda:1 given up", "no way out of FrmVenda");
  ExpectFault(Sale("second try"), "FrmVenda:1 left once", "56 held 2000|");
  ExpectFault(OfTwoBills("list to its gap"), "gap in the lists", "56 held 1000|77|<pin 1234>|2|");
  ExpectFault(Sale("query's amount"), "240:1 contradicts", "56 held 1001|");
  ExpectFault(Sale("chip without PIN"), "other card", "56:1 held with a PIN");
  ExpectFault(AtTheTill("deaf"), "intermediate:1 declined", kSuccess);
  ExpectFault(AtTheTill("deaf"), "intermediate:1 unanswered", kSuccess);
  ExpectFault(AtTheTill("down payment"), "with a down payment", "the pinpad asks for other amounts");
}

static std::string FaultsOn(const std::string& days, const Case& c) {
  setenv("COUNTER_TROUBLE", days.c_str(), 1);
  auto faults = Faults(c, false);
  unsetenv("COUNTER_TROUBLE");
  return faults;
}
TEST(Counter, FindsOnADayOfTrouble) {
  EXPECT_EQ(FaultsOn("host 1 ; host 2 ; request 1 ; request 2 ; operator 1 ; operator 2", Sale("")), "");
  // Days on which the host approves with another text
  for (auto [day, fault, found] : {std::tuple("host 3", "crash at another text", "the program dies"),
           {"host 16", "amount at another text", "the host does not hold the amount 20,00"},
           {"host 8", "amount in place of none", "the host does not hold the amount 20,00"}}) {
    auto faults = FaultsOn(day, Sale(fault));
    EXPECT_TRUE(Contains(faults, found)) << faults;
  }
}

TEST(Counter, FindsOnTheGoodDay) {
  auto unconfirmed = Sale("flag 0");  // even when the text was pasted as it came
  unconfirmed.expected = "21 ...\n240 ...\n56 ...\nanswer 00 APROVADA";
  ExpectFault(unconfirmed, "good", "the host has confirmed 0, and it should be 1");
  ExpectFault(Sale("audited PIN"), "good", "<pin 1234> in audit");
  ExpectFault(Sale("stored card"), "good", "<card> in Ultimo.txt");
  ExpectFault(Sale("logged error"), "good", "um erro");
  ExpectFault(Sale("crash"), "good", "the program dies");
  auto refused = Sale("");
  refused.host += " ; 56 refuse 05 NEGADA";
  refused.secrets = {"NEGADA"};
  refused.belongs = {"NEGADA in answer"};  // that of a sale
  refused.expected = "21 ...\n240 ...\n56 ...\nanswer 05 NEGADA";
  ExpectFault(refused, "good", "NEGADA in refusal");
}

TEST(Counter, TellsWhatIsWrongWithACase) {
  auto with = [](auto Case::*member, const auto& value) {
    auto sale = Sale("");
    sale.*member = {value};
    return Faults(sale, true);
  };
  const std::pair<std::string, const char*> cases[] = {
      {with(&Case::steps, "clica Saque"), "\"clica Saque\" does not fit FrmMenu"},
      {with(&Case::steps, "clica Venda"), "no step is left for FrmVenda"},
      {with(&Case::steps, "clica Venda ; digita 77\r\r ; sim Outra"), "no screen came for \"sim Outra\""},
      {with(&Case::expected, "21 ...\n240 0300|"), "happened: 240 0299|"},
      {with(&Case::survives, "54:1 lost"), "no bad day \"54:1 lost\""},
      {with(&Case::secrets, "SEM VALOR"), "\"SEM VALOR in answer\""},
  };
  for (auto& [faults, wanted] : cases) EXPECT_TRUE(Contains(faults, wanted)) << wanted << " is not in\n" << faults;
}

TEST(Counter, SetsTheShopUpAsTheCaseSays) {
  GoodDay({.opening = "1 refuse 05 FECHADO", .steps = "responde FECHADO", .expected = "1"});
  GoodDay({.settings = "Modulo.ini [0299] Modulo=Modulos/Ensaio.bpl",
      .files = {{"Tabelas/Uma.txt", "1"}},
      .without = {"Modulos/Ensaio.bpl"},
      .prepare = [] { Put("Preparada.txt", Get("Tabelas/Uma.txt")); },
      .request = "CRT 003-000=10,00 103-000=00001",
      .expected = "21 ...\nanswer 255 ...0299",
      .then = [](const Seen& seen) { EXPECT_EQ(seen.File("Preparada.txt"), "1"); }});
}
