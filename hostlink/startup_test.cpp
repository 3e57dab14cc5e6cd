#include "hostlink/startup.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>
#include <thread>

#include "hostlink/own_line.h"
#include "hostlink/test_host/shop.h"

using namespace hostlink;

struct StartTest : Shop {
  void SetUp() override {}
  int Start() { return KalvorInicializa(nullptr, 0); }
};

TEST_F(StartTest, BeforeItOnlyTheFieldsWork) {
  Set(10192, "0");
  EXPECT_EQ(Field(10192), "0");
  Ask("CRT");
  for (int result : std::initializer_list<int>{KalvorLeArquivo(nullptr), KalvorGravaArquivo(), KalvorRespondida(),
           KalvorReGravaArquivo(), KalvorEnviarMensagem(&kSale), KalvorAguardarMensagemEx(), KalvorPingTrivo(),
           KalvorConfigura(""), KalvorEnviarFinalizacao(1), KalvorEnviarFinalizacaoEx(1), KalvorIniciaTransacao(),
           KalvorLimpaUltimaTrn(), KalvorIniciaParte(), KalvorEncerraParte(1, 1), KalvorSetaViasCupomModulo(1),
           KalvorSetaCupomNegada(1), KalvorCapturaCodigoEmpresa(), KalvorGeraWorkingKeyPinJogos(),
           KalvorTrataPinCriptografado(1, "00")})
    EXPECT_LT(result, 0);
  EXPECT_TRUE(Exists("Req/Dorsel.001"));
  int files = 0;
  for ([[maybe_unused]] auto& file : std::filesystem::directory_iterator(folder)) ++files;
  EXPECT_EQ(files, 5) << "two folders, two settings, the audit library";
}

TEST_F(StartTest, TellsWhatIsMissing) {
  auto client = Get("Cliente.ini"), own = Get("Kalvor.ini");
  struct {
    const char *file, *text;
    int result;
  } cases[] = {
      {"Kalvor.ini", "[Chaves]\nArquivos=1234", -1003},
      {"Cliente.ini", "[CLIENTTRIVO]\nTerminal=QZ000001\nEmpresa=00000123\n", -3},
      {"Kalvor.ini", "[Host]\nPorta=1\n", -404},
  };
  for (auto& c : cases) {
    Put("Cliente.ini", client);
    Put("Kalvor.ini", own);
    Put(c.file, c.text);
    EXPECT_EQ(Start(), c.result) << c.text;
  }
  EXPECT_EQ(Field(1027), "Servico Indisponivel");
  EXPECT_EQ(KalvorIniciaTransacao(), 0) << "without its host the library works all the same";
  std::filesystem::remove(folder + "Cliente.ini");
  EXPECT_EQ(Start(), -1);
  EXPECT_EQ(KalvorReInicializa(nullptr, 0), -1);
  Put("Cliente.ini", client);
  Put("Kalvor.ini", own);
  EXPECT_EQ(KalvorReInicializa(nullptr, 0), 0) << "the shop was configured after a start that failed";
}

// Half of "Kalvor.ini" was copied, or an update was built with another key.
TEST_F(StartTest, AnotherKeyLeavesTheJournalsAlone) {
  ASSERT_EQ(Start(), 0);
  auto own = Get("Kalvor.ini"), journal = Get("KalvorConf.bin");
  Put("Kalvor.ini", own + "[Chaves]\nArquivos=00112233445566AA\n");
  EXPECT_EQ(Start(), -1003);
  EXPECT_TRUE(Get("KalvorConf.bin") == journal);
  Put("Kalvor.ini", own);
  auto flipped = journal;
  flipped[1000] ^= 1;
  for (auto& damaged : {std::string(), journal.substr(0, 4096), std::string(journal.size(), '\0'), flipped}) {
    Put("KalvorConf.bin", damaged);
    EXPECT_EQ(Start(), 0) << "a damaged journal does not keep the shop from selling";
    EXPECT_TRUE(Get("KalvorConf.bad") == damaged);
  }
  std::filesystem::remove(folder + "KalvorConf.bin");
  std::filesystem::create_directory(folder + "KalvorConf.bin");
  EXPECT_EQ(Start(), -1004) << "one that cannot be read says nothing about the key";
}

// Its files lie on its own machine, and that is the last one to be switched on.
TEST_F(StartTest, TheOtherPosMayBeOff) {
  Put("Cliente.ini", Get("Cliente.ini") + "leAux=/proc/off/Req\ngravaAux=/proc/off/Resp\n");
  EXPECT_EQ(Start(), 0);
  Ask("INF");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 12);
}

struct OtherHost : StartTest {
  void SetUp() override { ASSERT_EQ(Start(), 0); }
  std::unique_ptr<TestHost> HostAt(const std::string& address) {
    return std::make_unique<TestHost>(
        TestHostOptions{.ledger = folder + "ledger" + address, .port = host.Port(), .address = address});
  }
  void Name(const std::string& address) {
    IniFile("Cliente.ini").Set("CLIENTTRIVO", "End_TCP", address);
    ASSERT_EQ(KalvorReInicializa(nullptr, 0), 0);
  }
  std::string Sell() {
    Ask("CRT", "003-000 = 10,00\n");
    EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
    EXPECT_EQ(KalvorEnviarMensagem(&kSale), 0);
    EXPECT_EQ(Answer(), 0);
    return LineOf(Take(), "027-000");
  }
  void Say(const std::string& word, const std::string& reference) {
    Ask(word, "027-000 = " + reference + "\n");
    ASSERT_EQ(KalvorLeArquivo(nullptr), word == "CNF" ? 5 : 6);
    KalvorEnviarFinalizacao(word == "CNF");
  }
};
// The new one would refuse to confirm them, and would undo them without knowing them. These two have the same checksum.
TEST_F(OtherHost, SalesAreSettledWhereTheyWereMade) {
  auto first = HostAt("127.0.0.12"), second = HostAt("127.0.0.14");
  Name("127.0.0.12");
  auto kept = Sell(), undone = Sell();
  Name("127.0.0.14");
  Say("CNF", kept);
  Say("NCN", undone);
  EXPECT_EQ(first->Received().size(), 5u) << first->Ledger();
  EXPECT_EQ(second->Received().size(), 1u) << "the opening";
  EXPECT_EQ(KalvorIniciaTransacao(), 0);
}
TEST_F(OtherHost, MayBeTheSameUnderAnotherAddress) {
  auto moving = HostAt("127.0.0.2");
  Name("127.0.0.2");
  auto kept = Sell(), undone = Sell();
  moving.reset();
  std::filesystem::rename(folder + "ledger127.0.0.2", folder + "ledger127.0.0.3");
  moving = HostAt("127.0.0.3");
  Name("127.0.0.3");
  Say("CNF", kept);
  Say("NCN", undone);
  auto ledger = moving->Ledger();
  EXPECT_TRUE(ledger.find("confirmed") < ledger.find("undone")) << ledger;
  EXPECT_EQ(KalvorIniciaTransacao(), 1) << "an undo is taken also by a host that does not know the sale";
}

// The shop changes its provider: first the port, then the address. The former host still serves the port that it had.
TEST_F(OtherHost, MayListenOnAnotherPort) {
  auto former = HostAt("127.0.0.15");
  Name("127.0.0.15");
  auto kept = Sell(), undone = Sell();
  TestHost today({.address = "127.0.0.16"});
  IniFile("Kalvor.ini").Set("Host", "Porta", std::to_string(today.Port()));
  EXPECT_EQ(KalvorReInicializa(nullptr, 0), -404);
  Name("127.0.0.16");
  Say("CNF", kept);
  Say("NCN", undone);
  EXPECT_EQ(former->Ledger().find("open"), std::string::npos) << former->Ledger();
}

// It had moved to that one itself, and nothing was sold there.
TEST_F(OtherHost, IsAskedAtThePortWhereItWasLastReached) {
  auto former = HostAt("127.0.0.15");
  Name("127.0.0.15");
  auto kept = Sell(), undone = Sell();
  former.reset();
  former = std::make_unique<TestHost>(TestHostOptions{.ledger = folder + "ledger127.0.0.15", .address = "127.0.0.15"});
  TestHost today({.port = former->Port(), .address = "127.0.0.16"});
  IniFile("Kalvor.ini").Set("Host", "Porta", std::to_string(today.Port()));
  EXPECT_EQ(KalvorReInicializa(nullptr, 0), 0);
  Name("127.0.0.16");
  Say("CNF", kept);
  Say("NCN", undone);
  EXPECT_EQ(former->Ledger().find("open"), std::string::npos) << former->Ledger();
}

// It has never seen the sale that the silent one holds, but says "00" to its undo all the same. The first one is off.
TEST_F(OtherHost, UndoesNothingInPlaceOfTheFormerOne) {
  auto former = HostAt("127.0.0.2");
  Name("127.0.0.2");
  former.reset();
  IniFile("Cliente.ini").Set("CLIENTTRIVO", "PermiteAcessoMultiplosTrivos", "1");
  IniFile("Cliente.ini").Set("CLIENTTRIVO", "End_TCP2", "127.0.0.1");
  Name("127.0.0.3");
  const Transaction sale{0, 56, 1, "00000123", "QZ000001", MarkOf("127.0.0.2")};
  for (int code : {131, 130})
    for (bool settles : {false, true}) {
      OwnLine line;
      line.Send(sale,
          {{Kind::Complete, std::uint16_t(code), settlement.NextNumber(), sale.store, sale.terminal},
              std::string("00000001", 9)},
          settles);
      HostLine::State state;
      while ((state = line.Poll()) == HostLine::State::Waiting) Wait();
      EXPECT_EQ(state, settles ? HostLine::State::Refused : HostLine::State::Unsure) << code;
    }
}

// It is off, so a technician puts the shop's second host first.
TEST_F(OtherHost, MayChangePlacesWithOneThatIsOwedAnUndo) {
  auto first = HostAt("127.0.0.2"), second = HostAt("127.0.0.3");
  Name("127.0.0.2");
  Ask("CRT", "003-000 = 10,00\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  EXPECT_EQ(KalvorEnviarMensagem(&kSale), 0);
  first.reset();
  Set(1009, "FF");
  Answer();
  Take();
  IniFile("Cliente.ini").Set("CLIENTTRIVO", "PermiteAcessoMultiplosTrivos", "1");
  IniFile("Cliente.ini").Set("CLIENTTRIVO", "End_TCP2", "127.0.0.2");
  Name("127.0.0.3");
  EXPECT_NE(Sell(), "");
  EXPECT_EQ(second->Ledger().find("undone"), std::string::npos) << "it has never had the first one's sale";
}

// "Trivos.txt" is lost, and today's host would undo what it has never seen.
TEST_F(OtherHost, SettlesNothingForOneWhoseNameIsLost) {
  auto former = HostAt("127.0.0.2");
  Name("127.0.0.2");
  auto undone = Sell();
  former.reset();
  std::filesystem::remove(folder + "Trivos.txt");
  Name("127.0.0.1");
  Say("NCN", undone);
  EXPECT_EQ(KalvorIniciaTransacao(), 1) << "it is still owed";
}

TEST_F(StartTest, TellsWhichOfItsOwnFilesIsDamaged) {
  for (auto file : {"small-client", "Kalvor.so", "Base.so", "Campos.def", "Pdv.def"})
    std::filesystem::copy(std::string(PROGRAM_FOLDER "/") + file, folder + file);
  auto startOfCopy = [&] {
    auto* output = popen((folder + "small-client " + folder + " 2>&1").c_str(), "r");
    char line[80] = "";
    while (std::fgets(line, sizeof line, output) && std::strncmp(line, "start", 5) != 0) {
    }
    pclose(output);
    return std::string(line);
  };
  auto table = Get("Pdv.def");
  table[table.size() / 2] ^= 1;
  Put("Pdv.def", table);
  EXPECT_EQ(startOfCopy(), "start: -1002\n");
  Put("Campos.def", "");
  EXPECT_EQ(startOfCopy(), "start: -1001\n");
  std::filesystem::remove(folder + "Audit.so");
  EXPECT_EQ(startOfCopy(), "start: -1000\n");
}

TEST_F(StartTest, ASecondInstanceChangesNothing) {
  auto first = Spawn({PROGRAM_FOLDER "/small-client", folder});
  while (host.Received().empty()) usleep(10'000);  // until it opens the terminal
  EXPECT_EQ(Start(), -1005);
  EXPECT_LT(KalvorIniciaTransacao(), 0);
  std::jthread end([&] {
    usleep(500'000);
    kill(first, SIGKILL);
  });
  EXPECT_EQ(Start(), 0) << "an instance that is ending does not keep the next one from starting";
  waitpid(first, nullptr, 0);
}

TEST_F(StartTest, TheOpeningLastsForEveryRequest) {
  host.Play("1 field 10331 signature\n1 record R 12AB");
  KalvorConfigura("");
  ASSERT_EQ(Start(), 0);
  EXPECT_EQ(Field(1009), "") << "an opening is no approved sale";
  EXPECT_EQ(KalvorConfigura("PrefixosAbertura[0]=MAID:1<#>PrefixosAbertura[1]=CTLS:1"), 0);
  Set(1027, "preset");
  EXPECT_GE(KalvorPingTrivo(), 0);
  EXPECT_EQ(Field(1027), "preset");
  EXPECT_EQ(ValuesOf(host.Received().back().body)[0], "MAID:1");
  EXPECT_EQ(ValuesOf(host.Received().back().body)[1], "CTLS:1");
  Ask("CRT");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  EXPECT_EQ(Field(10331), "signature");
  EXPECT_EQ(KalvorEnviarMensagem(&kQuery), 0);
  EXPECT_EQ(Field(20027), "12AB");
  host.Play("1 refuse 12 TERMINAL BLOQUEADO");
  EXPECT_EQ(KalvorForcaAberturaTerminal(), -402);
  EXPECT_EQ(Field(1027), "TERMINAL BLOQUEADO");
  EXPECT_EQ(KalvorConfigura("RestauraConfiguracoes=1"), 0);
  KalvorPingTrivo();
  EXPECT_EQ(ValuesOf(host.Received().back().body)[0].substr(0, 8), "VRSCLI:M");
}

TEST_F(StartTest, StaleRequestsGoButWordsStay) {
  Put("Resp/Dorsel.STS", "old");
  Ask("CRT");
  EXPECT_EQ(KalvorInicializa(nullptr, 1), 0);
  EXPECT_FALSE(Exists("Req/Dorsel.001"));
  EXPECT_FALSE(Exists("Resp/Dorsel.STS"));
  Ask("CNF", "027-000 = 001234567890123456\n");
  EXPECT_EQ(KalvorInicializa(nullptr, 1), 0);
  EXPECT_TRUE(Exists("Req/Dorsel.001"));
  Ask("CRT");
  EXPECT_EQ(KalvorInicializa(nullptr, 0), 0);
  EXPECT_TRUE(Exists("Req/Dorsel.001"));
}
