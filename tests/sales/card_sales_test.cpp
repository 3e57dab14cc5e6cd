// Card sales from the request of the POS to its confirmation: the whole program with its operator, a simulated pinpad
// and a test host.
#include "tests/process/checkout.h"

struct CardSales : client::Checkout {
  CardSales() {  // no card is typed
    Set("Cliente.ini", "TODOS", {{"PermiteDigitarCartaoCredito", "0"}, {"PermiteDebitoDigitado", "0"}});
    setenv("PERNAVO_LOG", (folder + "pinpad.log").c_str(), 1);
  }
  std::vector<std::string> LastSale() const {  // what the host got, by its place in the message
    std::vector<std::string> values;
    for (auto& message : host.Received())
      if (message.header.kind == hostlink::Kind::Hold) values = hostlink::ValuesOf(message.body);
    return values;
  }
  bool ModuleIsThere() const {
    std::ifstream maps("/proc/" + std::to_string(process) + "/maps");
    return std::string(std::istreambuf_iterator<char>(maps), {}).find("Generico.bpl") != std::string::npos;
  }
  static long Count(const std::string& text, const std::string& what) {
    long count = 0;
    for (auto at = text.find(what); at != text.npos; at = text.find(what, at + 1)) ++count;
    return count;
  }
};

TEST_F(CardSales, FromTheRequestToTheConfirmation) {
  const struct {
    const char *operatorDoes, *request;
    std::size_t pin;
    std::vector<std::pair<std::size_t, const char*>> message;
  } cases[] = {
      {"clica Crédito", "018-000 = 1\n", 11, {{3, "4"}, {5, "12345"}, {6, "1"}}},
      // by the shop: neither kind nor number come with the request
      {"clica Crédito\nve Parcelado Estab\ndigita 3\nespera aberta\ndigita 3\\r\\r", "", 11,
          {{3, "4"}, {5, "12345"}, {6, "3"}}},
      {"clica Crédito", "017-000 = 1\n018-000 = 4\n", 11, {{3, "3"}, {5, "12345"}, {6, "4"}}},  // by the administrator
      {"clica Débito\nve Consulta CDC\ndigita 1", "", 4, {{2, "12345"}}},
  };
  std::string steps;
  for (auto& c : cases) steps += std::string(c.operatorDoes) + "\n";
  StartAndOpen(steps);

  long sold = 0;
  for (auto& c : cases) {
    Ask("CRT", "003-000 = 123,45\n" + std::string(c.request));
    if (std::string(c.operatorDoes).find("espera aberta") != std::string::npos) {
      EXPECT_TRUE(Waits([&] { return ModuleIsThere(); }));
      Put("aberta", "");
    }
    auto answer = WaitFor("Resp/Dorsel.001");
    EXPECT_EQ(Outcome(answer), "00 APROVADA") << Trail();
    auto message = LastSale();
    for (auto& [place, value] : c.message) EXPECT_EQ(message.at(place), value) << c.operatorDoes;
    EXPECT_EQ(message.at(c.pin).size(), 18u);  // enciphered on the pinpad

    Take("Resp/Dorsel.STS");
    Ask("CNF", "027-000 = " + LineOf(answer, "027-000") + "\n");
    EXPECT_EQ(WaitFor("Resp/Dorsel.STS"), "000-000 = CNF\n001-000 = 1\n999-999 = 0\n");
    ++sold;
    EXPECT_TRUE(Waits([&] { return Count(host.Ledger(), ";confirmed\n") == sold; })) << host.Ledger();
    EXPECT_EQ(Count(Get("pinpad.log"), "chip2     0 feito decisao=00"), sold);
    EXPECT_EQ(Count(Trail(), "Entrou no Modulo Modulos\\Generico.bpl"), sold);
    EXPECT_FALSE(ModuleIsThere());  // it is loaded for each call
  }
  Ask("FIM");
  EXPECT_EQ(End(), 0);
}
