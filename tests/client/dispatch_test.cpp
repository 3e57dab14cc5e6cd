// Requests on their way to the module that serves them, seen by the POS and by the module.
#include "tests/client/probe_checkout.h"

using client::ProbeCheckout;

using Dispatch = ProbeCheckout;

// The probe answers with entry, parameter, network, kind of sale, function and file name, so one
// text shows the whole route: "ExecutaGenerico;11;;;1;0000.bpl" has parameter 11, no network, no
// kind and function 1.
TEST_F(Dispatch, EveryCommandReachesItsModule) {
  for (std::string network : {"0000", "0005", "0034", "0045", "0159", "9984", "9986", "9999"})
    Module(network, network + ".bpl");  // so that the answer tells which one was called
  // These two commands get their route from the section of their name. MOD has no Subfuncao, and
  // its parameter is expected to be 0.
  Set("Modulo.ini", "S17", {{"CodigoRede", "0045"}, {"Subfuncao", "17"}});
  Set("Modulo.ini", "MOD", {{"CodigoRede", "0005"}});
  StartAndOpen();
  // The lines of a request can change the route: TRN goes to 0045 with 542-000 = 45 and to 0000
  // without it, but 106-000 = -1 sends it to 0000 all the same.
  const struct {
    const char *command, *lines, *call, *tag;
  } cases[] = {
      {"ADM", "106-000 = 1\n", "ExecutaGenerico;11;;;1;0000.bpl", "ADM"},
      {"ADM", "106-000 = 1\n010-000 = 45\n", "ExecutaGenerico;11;;;1;0045.bpl", "ADM"},
      {"CHQ", "106-000 = 0\n", "ExecutaGenerico;11;;;2;9999.bpl", "CHQ"},
      {"CHQ", "106-000 = 7\n", "ExecutaConsultaCheque;0;;;2;9999.bpl", "CHQ"},
      {"INF", "", "ExecutaMirto;0;;;12;0034.bpl", "INF"},
      {"SCCARD", "", "ExecutaGenerico;0;;;32;0159.bpl", "SCCard"},
      {"SGF", "", "ExecutaGenerico;42;;;65;9984.bpl", "SGF"},
      {"CHQCONS", "", "ExecutaConsultaCheque;48;;;70;9999.bpl", "CHQCONS"},
      {"CONSCRED", "", "ExecutaConsultaCredito;54;;;74;9999.bpl", "CONSCRED"},
      {"TRN", "542-000 = 45\n563-000 = 92\n106-000 = 3\n", "ExecutaGenerico;9;;;39;0045.bpl", "TRN"},
      {"TRN", "542-000 = 45\n", "ExecutaGenerico;0;;;39;0045.bpl", "TRN"},
      {"TRN", "542-000 = 45\n106-000 = -1\n563-000 = 92\n", "ExecutaGenerico;0;;;39;0000.bpl", "TRN"},
      {"TRN", "", "ExecutaGenerico;0;;;39;0000.bpl", "TRN"},
      {"GIFT", "", "ExecutaGenerico;31;;;56;9986.bpl", "GIFT"},
      {"GIFT", "106-000 = 15\n542-000 = 42\n", "ExecutaGenerico;51;;;56;9986.bpl", "GIFT"},
      {"S17", "", "ExecutaGenerico;17;;;117;0045.bpl", "ExecutaGenerico"},
      {"MOD", "", "ExecutaGenerico;0;;;0;0005.bpl", "ExecutaGenerico"},
  };
  std::string trail;
  for (auto& c : cases) {
    EXPECT_EQ(Outcome(Serve(c.command, c.lines)), std::string("00 ") + c.call) << c.command << " " << c.lines;
    auto now = Trail();
    // The search starts where the trail ended before this request; otherwise the line of an
    // earlier case with the same tag would do.
    EXPECT_NE(now.find("Chamou CarregaModulos em " + std::string(c.tag) + "\n", trail.size()), now.npos) << c.command;
    trail = now;
  }
  // Without a module, and without the entry
  EXPECT_EQ(Outcome(Serve("S20")), "255 Falha ao tentar carregar módulo  "_w);
  // INF was answered by this file above, so an earlier success must not hide that it is gone.
  std::filesystem::remove(folder + "Modulos/0034.bpl");
  EXPECT_EQ(Outcome(Serve("INF")), "255 Falha ao tentar carregar módulo  0034"_w);
  Ask("FIM");
  EXPECT_EQ(End(), 0);
}

TEST_F(Dispatch, TheAmountIsOneThatCanBeCharged) {
  Module("0034", "Vende.bpl");
  StartAndOpen();
  // A null pointer stands for a refusal. What is taken has at most twelve digits, cents included:
  // 1234567890,1 becomes 1234567890,10, while 12345678901,5 would need thirteen. Surplus decimals
  // are cut, not rounded: 12,345 gives 12,34.
  const std::pair<const char*, const char*> cases[] = {
      {"0,00", nullptr},
      {"abc", nullptr},
      {"-10,00", nullptr},  // without its sign it would be sold
      {"1234567890123", nullptr},
      {"12.500", nullptr},    // 12,50 or 12.500,00
      {"1,234,56", nullptr},  // and not 1,23
      {"0,001", nullptr},     // as 0,00 the operator would be asked for an amount
      {"12345678901,5", nullptr},
      {"123456789012,", nullptr},
      {"1234567890,1", "1234567890,10"},
      {"123456789012", "123456789012"},
      {"12.5", "12,50"},
      {"12,345", "12,34"},
      {"1.234,5", "1.234,50"},
  };
  for (auto [sent, taken] : cases) {
    auto answer = Serve("INF", "003-000 = " + std::string(sent) + "\n");
    if (taken) {
      // Status and amount are compared as one text, so a sale that succeeds with another amount
      // fails too.
      EXPECT_EQ(LineOf(answer, "009-000") + " " + LineOf(answer, "003-000"), "00 " + std::string(taken));
    } else {
      EXPECT_EQ(Outcome(answer), "255 Valor de transação inválido"_w) << sent;
    }
  }
  // INF may come without an amount, as the test above shows; CRT may not.
  EXPECT_EQ(Outcome(Serve("CRT")), "255 Valor de transação inválido"_w);
}

// The POS's word goes to the host, and the status file alone says so.
TEST_F(Dispatch, WordsHaveNoAnswer) {
  Module("0034", "Vende.bpl");
  Module("9998", "9998.bpl");
  StartAndOpen();
  auto sell = [&] {
    auto answer = Serve("INF", "003-000 = 10,00\n");
    EXPECT_EQ(LineOf(answer, "009-000"), "00") << answer;
    // The status file of the sale is taken first, so that the wait below does not meet it in place
    // of the one for the word.
    Take("Resp/Dorsel.STS");
    return "027-000 = " + LineOf(answer, "027-000") + "\n";
  };
  // Confirming must reach the host as message 130 and undoing as 131, with or without ID in the
  // command.
  const std::pair<const char*, int> cases[] = {{"CNF", 130}, {"NCN", 131}, {"CNFID", 130}, {"NCNID", 131}};
  for (auto [command, message] : cases) {
    Ask(command, sell() + "003-000 = 0,00\n");  // an amount is no reason to leave a sale open
    EXPECT_EQ(WaitFor("Resp/Dorsel.STS"), "000-000 = " + std::string(command) + "\n001-000 = 1\n999-999 = 0\n");
    // The message may reach the host later than the status file reaches the POS, hence the wait.
    EXPECT_TRUE(Waits([&] { return host.Received().back().header.code == message; })) << command;
  }
  auto reference = sell();
  // "027-000 = " has 10 characters and the line break one more: of "027-000 = 123\n", 14 long,
  // substr(10, 3) leaves "123".
  Set("RestabeleceLimite.ini", "RESTABELECELIMITE",
      {{"Finalizacao", reference.substr(10, reference.size() - 11)}, {"Quantidade", "1"}});
  Ask("CNF", reference);
  EXPECT_TRUE(
      Waits([&] { return Trail().find("Chamou CarregaModulos em Jasko Restabelece Limite\n") != std::string::npos; }));
  // The call of that module must not produce an answer file either.
  EXPECT_FALSE(Exists("Resp/Dorsel.001"));

  // A payment that goes on after the confirmation is answered, once
  EXPECT_EQ(Outcome(Serve("CNF", sell() + "124-000 = PAG1\n")), "00 ExecutaGenerico;16;;;5;9998.bpl");

  Ask("ATV");
  WaitFor("Resp/Dorsel.STS");
  // After all these words a new sale must still go through.
  EXPECT_EQ(LineOf(Serve("INF", "003-000 = 10,00\n"), "009-000"), "00");
}

TEST_F(Dispatch, NothingFollowsFromAConfirmationThatIsRefused) {
  Module("0034", "Vende.bpl");
  Module("9998", "9998.bpl");
  StartAndOpen();
  auto reference = LineOf(Serve("INF", "003-000 = 10,00\n"), "027-000"), line = "027-000 = " + reference + "\n";
  // This names the sale that is about to be undone, so a confirmation wrongly accepted would call
  // the limit module and show in the trail.
  Set("RestabeleceLimite.ini", "RESTABELECELIMITE", {{"Finalizacao", reference}, {"Quantidade", "1"}});
  Ask("NCN", line);
  // The confirmation may only be sent once the host has the sale as undone; without that the rest
  // proves nothing, so the test stops here.
  ASSERT_TRUE(Waits([&] { return host.Ledger().ends_with(";undone\n"); }));
  // With 124-000 an accepted confirmation goes on to module 9998, as in the test before; here the
  // refusal must be the answer.
  EXPECT_EQ(Outcome(Serve("CNF", line + "124-000 = PAG1\n")), "255 Finalizado pelo Operador");
  EXPECT_EQ(Trail().find("Chamou CarregaModulos em Jasko"), std::string::npos);
}

TEST_F(Dispatch, ThePinpadServesThePosItself) {
  StartAndOpen();
  EXPECT_EQ(Outcome(Serve("LCP")), "00 Leitura do Cartão OK"_w);
  // With 287-000 = 0 this command reads a card; without that line, at the end of the test, it is
  // refused.
  EXPECT_EQ(Outcome(Serve("DPP", "287-000 = 0\n")), "00 Leitura do Cartão OK"_w);
  auto answer = Serve("COD");
  EXPECT_EQ(Outcome(answer), "00 Captura de Senha OK");
  EXPECT_NE(LineOf(answer, "286-000"), "");
  EXPECT_EQ(Outcome(Serve("DPP")), "255 Tipo de Transação Inválida"_w);
}

// Whatever becomes of a module, the POS has one answer and the next request is taken.
TEST_F(Dispatch, BrokenModules) {
  // One module throws, the other returns without an answer; the POS gets a different text for
  // each.
  Module("0034", "Quebra.bpl");
  Module("0159", "Cala.bpl");
  StartAndOpen();
  // The second round shows that the first failures leave nothing behind that blocks a request.
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(Outcome(Serve("INF")), "255 Falha ao tentar carregar módulo  0034"_w);
    EXPECT_EQ(Outcome(Serve("SCCARD")), "255 Finalizado pelo Operador");
  }
}

struct Memory : Dispatch {
  // Searches the writable memory of the running client, one region of its map at a time, and fails
  // for each region that holds the token.
  void ExpectNot(const std::string& token) {
    const auto folder = "/proc/" + std::to_string(process);
    std::ifstream maps(folder + "/maps"), memory(folder + "/mem");
    std::size_t read = 0;
    for (std::string line; std::getline(maps, line);) {
      unsigned long from = 0, to = 0;
      char writable = 0;
      // The pattern asks for an "r", so for a region that cannot be read the last field stays 0
      // and the region is skipped.
      std::sscanf(line.c_str(), "%lx-%lx r%c", &from, &to, &writable);
      constexpr unsigned long kLongest = 256 << 20;  // more is only reserved
      if (writable != 'w' || to - from > kLongest) continue;
      std::string part(to - from, '\0');
      // A read that came up short leaves the stream in a failed state, in which the next seek
      // would do nothing.
      memory.clear();
      memory.seekg(std::streamoff(from));
      memory.read(part.data(), std::streamsize(part.size()));
      read += std::size_t(memory.gcount());
      EXPECT_EQ(part.find(token), part.npos) << line;
    }
    // More than 1 MiB must really have been read; if the memory could not be opened, finding no
    // token would mean nothing.
    EXPECT_GT(read, 1u << 20);
  }
};
TEST_F(Memory, KeepsNoSecretOfThePos) {
  const std::string token = "uma-senha-que-ninguem-le-depois;";
  // The token has 32 characters, so 219 copies make 7008. One copy left anywhere is enough to
  // fail.
  std::string secret;  // long: the memory of short ones is soon in use again
  while (secret.size() < 7000) secret += token;
  StartAndOpen();
  // The word "senha" in the answer proves that the secret reached the module, so the search is for
  // something that was there.
  EXPECT_EQ(Outcome(Serve("INF", "285-000 = " + secret + "\n")), "00 ExecutaMirto;0;senha;;;12;Generico.bpl");
  ExpectNot(token);
}
TEST_F(Memory, KeepsNoCardAsItWentToTheHost) {  // the simulated pinpad has the number itself, alone
  Set("Cliente.ini", "TODOS", {{"PermiteDigitarCartaoCredito", "0"}});
  StartAndOpen();
  // Long: the memory of a short message is soon in use again.
  const std::string longItem = "550-000 = " + std::string(4000, '7') + "\n";
  EXPECT_EQ(LineOf(Serve("GEN", "003-000 = 10,00\n106-000 = 0\n" + longItem), "009-000"), "00");
  // The length is given because the text would otherwise end at its zero byte. The item in front
  // tells the message from the bare number in the pinpad.
  const auto token = std::string("0\0", 2) + "0000111122223337";  // with the item before it
  // The host must have received exactly these bytes; if the layout were different, the search
  // below would pass without testing anything.
  EXPECT_NE(host.Received().back().body.find(token), std::string::npos);
  ExpectNot(token);
}
