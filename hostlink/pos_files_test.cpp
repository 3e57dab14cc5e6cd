#include "hostlink/pos_files.h"

#include <thread>

#include "hostlink/message_kinds.h"
#include "hostlink/test_host/shop.h"

using namespace hostlink;
using namespace std::chrono_literals;

struct PosFilesTest : Shop {
  int Sell(const std::string& result = "00") {
    host.Play(result == "00" ? "" : "56 refuse " + result + " RECUSADA");
    return KalvorEnviarMensagem(&kSale);
  }
  void InstallSecondPos() {
    Put("Cliente.ini", Get("Cliente.ini") + "leAux=Req2\ngravaAux=Resp2\nnomeAux=Outro\n");
    for (auto name : {"Req2", "Resp2"}) std::filesystem::create_directory(folder + name);
    ASSERT_EQ(KalvorReInicializa(nullptr, 0), 0);
  }
};

TEST_F(PosFilesTest, ASaleFromFilesAlone) {
  EXPECT_EQ(KalvorLeArquivo(nullptr), -1);
  EXPECT_EQ(KalvorRespondida(), 1);
  Ask("CRT", "003-000=1000\r\n104-000 = x\n518-002 =  b\n518-001 = a\n103-000 = 1\nunknown = 1\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  EXPECT_FALSE(Exists("Req/Dorsel.001"));
  EXPECT_EQ(Take("Resp/Dorsel.STS"), "000-000 = CRT\n001-000 = 1\n999-999 = 0\n");
  EXPECT_EQ(Field(1003), "1000");
  EXPECT_EQ(Field(1126, 1), " b") << "one blank behind the sign belongs to it, a second one to the value";
  EXPECT_EQ(KalvorRespondida(), 0);

  Set(10104, "5555444433332222");
  Set(1285, "secret");
  Set(1081, std::string("A\nB\0C", 5));
  ASSERT_EQ(Sell(), 0);
  EXPECT_EQ(Answer(), 0);
  EXPECT_EQ(KalvorRespondida(), 1);
  EXPECT_EQ(Field(10104), "");
  auto answer = Take();
  auto reference = LineOf(answer, "027-000");
  EXPECT_EQ(reference.size(), 18u) << answer;
  EXPECT_TRUE(answer.starts_with("000-000 = CRT\n001-000 = 1\n003-000 = 1000\n009-000 = 00\n")) << answer;
  EXPECT_TRUE(answer.ends_with("\n029-004 = SEM VALOR FISCAL\n999-999 = 0\n")) << answer;
  EXPECT_EQ(LineOf(answer, "030-000"), "APROVADA");
  EXPECT_EQ(LineOf(answer, "581-000"), "A B") << "a value never begins a line of its own";
  for (auto secret : {"5555", "secret", "103-000"}) EXPECT_EQ(answer.find(secret), answer.npos) << secret;

  Ask("CNF", "027-000 = " + reference + "\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 5);
  EXPECT_FALSE(Exists("Resp/Dorsel.STS")) << "before the decision is on the disk";
  EXPECT_EQ(KalvorEnviarFinalizacao(1), 0);
  EXPECT_EQ(Take("Resp/Dorsel.STS"), "000-000 = CNF\n001-000 = 1\n999-999 = 0\n");
  EXPECT_NE(host.Ledger().find("confirmed"), std::string::npos);
}

TEST_F(PosFilesTest, OneAnswerCoversAllSalesOfItsRequest) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  Sell();
  Sell();
  Answer();
  auto reference = LineOf(Take(), "027-000");
  Ask("CNFID", "027-000 = " + reference + ";\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 36);
  EXPECT_EQ(KalvorEnviarFinalizacaoId(1), 0);
  auto ledger = host.Ledger();
  EXPECT_NE(ledger.find("confirmed"), ledger.rfind("confirmed")) << ledger;
}

// The host gives it back once the bill is confirmed, and finds the bill by that reference.
TEST_F(PosFilesTest, TheLimitOfABillOutlivesAReceiptThatCannotBeKept) {
  for (auto* receipt : {"kept", "lost"}) {
    Ask("CRT");
    KalvorLeArquivo(nullptr);
    Sell();
    Put("RestabeleceLimite.ini", "[RESTABELECELIMITE]\nQuantidade=1\n");
    Set(KALVOR_MARCA_RESTABELECE_LIMITE, "1");
    Answer();
    auto reference = LineOf(Take(), "027-000");
    EXPECT_NE(Get("RestabeleceLimite" + reference.substr(0, 2) + ".ini").find(reference), std::string::npos) << receipt;
    std::filesystem::create_directory(folder + "_reimtqt.bin");  // where the copy of the sale before would go
  }
}

TEST_F(PosFilesTest, TheFirstAnswerCounts) {
  Ask("CRT");
  ASSERT_EQ(KalvorLeArquivo(nullptr), 3);
  Sell("51");
  EXPECT_EQ(Answer(), 0);
  Sell();
  EXPECT_EQ(Answer(), 0);
  auto answer = Take();
  EXPECT_EQ(LineOf(answer, "009-000"), "51");
  EXPECT_EQ(LineOf(answer, "027-000"), "");
  EXPECT_NE(host.Ledger().find("undone"), std::string::npos) << "the POS knows nothing of this sale";
}

TEST_F(PosFilesTest, RefusesRequestsThatCannotBe) {
  struct {
    const char *text, *refusal;
    int result;
  } cases[] = {
      {"000-000 = XYZ\n001-000 = 7\n999-999 = 0", "Comando invalido", -3},
      {"001-000 = 7\n999-999 = 0", "Comando invalido", -3},
      {"000-000 = NCN\n001-000 = 7\n027-000 = \n999-999 = 0", "Campo obrigatorio ausente", -4},
  };
  for (auto& c : cases) {
    Put("Req/Dorsel.001", c.text);
    EXPECT_EQ(KalvorLeArquivo(nullptr), c.result) << c.text;
    EXPECT_FALSE(Exists("Req/Dorsel.001"));
    auto answer = Take();
    EXPECT_EQ(LineOf(answer, "009-000"), "FF");
    EXPECT_EQ(LineOf(answer, "030-000"), c.refusal);
    EXPECT_EQ(LineOf(answer, "001-000"), "7");
    EXPECT_EQ(Take("Resp/Dorsel.STS").empty(), c.result == -4) << "a status file would say that the word was heard";
    EXPECT_EQ(KalvorLeArquivo(nullptr), -1);
  }
  Put("Req/Dorsel.001", std::string((1 << 20) + 1, 'x'));
  EXPECT_EQ(KalvorLeArquivo(nullptr), -2);
  EXPECT_EQ(KalvorLeArquivo(nullptr), -1);
}

// A POS with columns fills them with blanks, and sends lines that it does not use.
TEST_F(PosFilesTest, BlanksAtTheEndAreNoPartOfAValue) {
  auto sell = [&] {
    Ask("CRT", "003-000 = 1000   \r\n274-000 = 1 \t\n537-000 =    \n");
    EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
    EXPECT_EQ(Field(1003) + Field(1274) + Field(1037), "10001");
    EXPECT_EQ(Sell(), 0);
    EXPECT_EQ(Answer(), 0);
    return LineOf(Take(), "027-000") + "  ";
  };
  struct {
    const char* command;
    int code;
    const char* becomes;
  } const cases[] = {{"CNF ", 5, "confirmed"}, {"NCN", 6, "undone"}, {"CNFID", 36, "confirmed"}};
  for (auto& c : cases) {
    auto reference = sell() + (c.code == 36 ? "; " + sell() : "");
    Ask(c.command, "027-000 = " + reference + "\n124-000 =   \n");
    EXPECT_TRUE(Exists("Resp/Dorsel.STS"));
    EXPECT_EQ(KalvorLeArquivo(nullptr), c.code);
    EXPECT_FALSE(Exists("Resp/Dorsel.STS")) << "that of the sale would say that the word is carried out";
    EXPECT_EQ(c.code == 36 ? KalvorEnviarFinalizacaoId(1) : KalvorEnviarFinalizacao(c.code == 5), 0);
    EXPECT_TRUE(Exists("Resp/Dorsel.STS"));
    EXPECT_TRUE(host.Ledger().ends_with(";" + std::string(c.becomes) + "\n")) << host.Ledger();
    EXPECT_EQ(host.Ledger().find("open"), std::string::npos);
  }
}

TEST_F(PosFilesTest, ThePosFindsItsIdentificationAsItWasSent) {
  Put("Req/Dorsel.001", "000-000=CRT  \r\n001-000=0042  \r\n999-999=0");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  Answer();
  for (auto* file : {"Resp/Dorsel.STS", "Resp/Dorsel.001"})
    EXPECT_TRUE(Take(file).starts_with("000-000 = CRT\n001-000 = 0042  \n")) << file;
}
TEST_F(PosFilesTest, AWordCountsThoughItsStatusCannotBeWritten) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  Sell();
  Answer();
  auto reference = LineOf(Take(), "027-000");
  std::filesystem::remove_all(folder + "Resp");
  Put("Resp", "the shop's file server has changed");
  Ask("NCN", "027-000 = " + reference + "\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 6);
  KalvorEnviarFinalizacao(0);
  EXPECT_TRUE(host.Ledger().ends_with(";undone\n")) << host.Ledger();
}

TEST_F(PosFilesTest, AmountsAndListsAreClearBeforeAnybodyActsOnThem) {
  struct {
    const char* lines;
    int code, field;
    const char* value;
  } const cases[] = {
      {"003-000=10,5\n020-001=2.5\n280-000=5,555\n", 3, 1019, "2,50"}, {"280-000=5,555\n", 3, 1280, "5,55"},
      {"003-000=0,00\n", KALVOR_VALOR_INVALIDO, 0, ""},  // the operator would be asked for another
      {"003-000=12345678901,5\n", KALVOR_VALOR_INVALIDO, 0, ""},
      {"003-000=10,00\n597-000=12.500\n", KALVOR_VALOR_INVALIDO, 0, ""}, {"597-000=0\n003-000=\n", 3, 1097, "0"},
      // A price may have more decimals than an amount, and a quantity is none.
      {"518-001=5,990\n534-001=2,000\n", 3, 1126, "5,990"}, {"518-001=5,9\n513-000=3\n", 3, 1126, "5,900"},
      {"130-001=5,991\n513-000=3\n", 3, 1130, "5,991"}, {"130-001=5,991\n", 3, 1130, "5,99"},
      // Results of the last answer
      {"121-003=PAGO\n345-000=1.000\n", 3, 1121, ""},
      // What stands behind an empty line would be left out.
      {"515-002=2\n515-001=1\n169-002=A\n", 3, 1125, "1"},
      {"515-001=1\n515-002=  \n515-003=3\n", KALVOR_LISTA_INTERROMPIDA, 0, ""},
      {"515-001=1\n169-002=A\n515-003=3\n", KALVOR_LISTA_INTERROMPIDA, 0, ""},
      {"169-002=A\n", KALVOR_LISTA_INTERROMPIDA, 0, ""}, {"173-001=12,5\n", 3, 1173, "12,50"},
      {"167-001=2,5\n", 3, 1167, "2,50"},
      {"167-001=Cerveja 1.500 ml\n", 3, 1167, "Cerveja 1.500 ml"},  // no discount, but what it is for
      {"541-001=82\n541-003=83\n", 3, 1041, "82"},                  // the POS hears of each bill by its line
      {"541-002=82\n173-002=5,00\n", 3, 1041, ""},                  // and what it has paid, which comes back with it
      {"366-002=7\n", 3, 1366, ""},                                 // the operator reads the first gift card
      {"236-001=D\n237-001=S\n", 3, 1237, "S"},                     // a kind of medicine, in an answer that comes back
  };
  for (auto& c : cases) {
    Ask("CRT", c.lines);
    EXPECT_EQ(KalvorLeArquivo(nullptr), c.code) << c.lines;
    EXPECT_EQ(KalvorRespondida(), 0) << c.lines;
    EXPECT_TRUE(c.field == 0 || Field(c.field) == c.value) << c.lines << Field(c.field);
    Answer();
  }
  const std::pair<const char*, int> goods[] = {
      {"317-001=A\n317-002=B\n515-002=102\n", 43},  // the first is not the host's
      {"317-001=A\n515-001=101\n515-002=102\n317-003=C\n", KALVOR_LISTA_INTERROMPIDA}};
  for (auto& [lines, code] : goods) {
    Ask("CMB", lines);
    EXPECT_EQ(KalvorLeArquivo(nullptr), code) << lines;
    Answer();
  }
  // A decision is looked at in the same way. The amount stays where it names none.
  Ask("CRT", "003-000=10,00\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  Ask("CRT", "003-000=  \n340-000=1\n");
  EXPECT_EQ(KalvorLeArquivoEx("Inicializa=0"), 3);
  EXPECT_EQ(Field(1003), "10,00");
  Ask("CRT", "003-000=9.500\n340-000=1\n");
  EXPECT_EQ(KalvorLeArquivoEx("Inicializa=0"), KALVOR_VALOR_INVALIDO);
}

TEST_F(PosFilesTest, AFieldHasOneFormHoweverThePosWritesItsValue) {
  UseClock([] { return std::chrono::local_days{std::chrono::year{2024} / 6 / 15} + 0s; });
  struct {
    const char* lines;
    unsigned field;
    const char* value;
  } const cases[] = {
      {"007-000=529.982.247-25\n", 1007, "52998224725"}, {"007-000=11.222.333/0001-81\n", 1007, "11222333000181"},
      {"007-000=AB-123.456\n", 1007, "AB-123.456"}, {"590-000=01310-100\n", 1090, "01310100"},
      {"579-000=10:30:00\n", 1079, "103000"}, {"538-000=(11)\n539-000=91234-5678\n", 1038, "11"},
      {"538-000=(11)\n539-000=91234-5678\n", 1039, "912345678"}, {"539-000=(11) 91234-5678\n", 1039, "912345678"},
      {"539-000=(11) 91234-5678\n", 1038, "11"},
      {"538-000=21\n539-000=(11)8765-4321\n", 1038, "11"},  // the code in front belongs to this very number
      {"538-000=011\n539-000=11 91234-5678\n", 1039, "912345678"},
      {"538-000=9\n539-000=91234-5678\n", 1039, "912345678"}, {"538-000=91\n539-000=91234-5678\n", 1039, "912345678"},
      {"538-000=11\n539-000=(  )    -    \n", 1038, "11"}, {"194-000=5,4\n", 1194, "5,40"},
      {"194-000=5,4 %\n", 1194, "5,4 %"}, {"283-000=01/06/2024\n", 1283, "01062024"},
      {"283-000=2024-06-01\n", 1283, "01062024"}, {"283-000=20240601\n", 1283, "01062024"},
      {"283-000=20121112\n", 1283, "12112012"},  // no day of the year 1112
      {"283-000=01/06/24\n", 1283, "01/06/24"}, {"283-000=31/02/2024\n", 1283, "31/02/2024"},
      {"283-000=  /  /    \n", 1283, ""}, {"283-000=0106\n", 1283, "0106"},
      {"022-000=1406\n", 1020, "14062024"},  // an earlier sale is never still to come
      {"022-000=31/12\n", 1020, "31122023"}, {"022-000=052021\n", 1020, "052021"},  // month and year of a card
      {"215-001=12.00\n", 1215, "12.00"},                                           // the quantity of a medicine
  };
  for (auto& c : cases) {
    Ask("CRT", c.lines);
    EXPECT_EQ(KalvorLeArquivo(nullptr), 3) << c.lines;
    EXPECT_EQ(Field(c.field), c.value) << c.lines;
    Answer();
  }
  Ask("NESKO", "022-000=14/06/2024\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 0);
  EXPECT_EQ(Field(1020), "14/06/2024");
  Answer();
  Ask("INF", "022-000=0810\n");  // a card of August 2010
  EXPECT_EQ(KalvorLeArquivo(nullptr), 12);
  EXPECT_EQ(Field(1020), "0810");
  Answer();
  UseClock(nullptr);
}

TEST_F(PosFilesTest, WritesThroughNoLinkThatSomebodyHasLeft) {
  Put("books", "kept");
  for (auto* name : {"Dorsel.STS.~st", "Dorsel.001.~00"})
    std::filesystem::create_symlink(folder + "books", folder + "Resp/" + name);
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  Sell();
  EXPECT_EQ(Answer(), 0);
  EXPECT_EQ(LineOf(Take(), "009-000"), "00");
  EXPECT_EQ(Get("books"), "kept");
}

TEST_F(PosFilesTest, AFolderInThePlaceOfARequestIsPutAside) {
  for (auto* name : {"Req/Dorsel.001/a", "Req/Dorsel.001.~rq/b"}) std::filesystem::create_directories(folder + name);
  while (KalvorLeArquivo(nullptr) == -1) std::this_thread::sleep_for(100ms);
  Ask("ATV");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 21);
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder + "Req"), {}), 2) << "both are kept";
}

TEST_F(PosFilesTest, AValueWithoutALineIsLeftOut) {
  Ask("CRT", "003-000 = 1000\n");
  KalvorLeArquivo(nullptr);
  KalvorGravaCampo(DORSEL_VALOR_TOTAL, 1, "777", 3);
  Answer();
  EXPECT_EQ(Take(), "000-000 = CRT\n001-000 = 1\n003-000 = 1000\n009-000 = FF\n999-999 = 0\n");
}

TEST_F(PosFilesTest, WaitsForARequestThatIsStillWritten) {
  std::string text = "000-000 = CRT\n";
  for (int i = 1; i <= 1025; ++i)
    text += "518-" + std::string(i < 10 ? 2 : i < 100, '0') + std::to_string(i) + " = v\n";
  text += "999-999";
  for (std::size_t i = 0; i < text.size(); i += 700) {
    EXPECT_EQ(KalvorLeArquivo(nullptr), -1);
    std::ofstream(folder + "Req/DORSEL.001", std::ios::app) << text.substr(i, 700);
  }
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  EXPECT_EQ(Field(1126, 1023), "v");

  InstallSecondPos();  // which asks for nothing meanwhile
  Put("Req/Dorsel.001", "000-000 = CRT\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), -1);
  std::this_thread::sleep_for(5s);
  EXPECT_EQ(KalvorLeArquivo(nullptr), -2);
  EXPECT_FALSE(Exists("Req/Dorsel.001"));
}

TEST_F(PosFilesTest, ARequestThatCannotBeTakenIsOneFault) {
  const std::string name(250, 'a');  // the name under which it would be taken is too long
  Put("Cliente.ini", Get("Cliente.ini") + "nome=" + name + "\nnomeAux=Dorsel\n");
  ASSERT_EQ(KalvorReInicializa(nullptr, 0), 0);
  Put("Req/" + name + ".001", "000-000 = CRT\n999-999 = 0\n");
  int code;
  while ((code = KalvorLeArquivo(nullptr)) == -1) std::this_thread::sleep_for(100ms);
  EXPECT_EQ(code, -2);
  EXPECT_EQ(KalvorLeArquivo(nullptr), -2) << "the operator would be told of it again and again";
  Ask("ATV");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 21) << "the other POS is served";
}

TEST_F(PosFilesTest, LosesNoRequestThatIsWrittenAnewWhileItIsTaken) {
  std::jthread pos([&](std::stop_token stop) {
    while (!stop.stop_requested()) Ask("ATV");
  });
  for (int taken = 0; taken < 300;) {
    int code = KalvorLeArquivo(nullptr);
    ASSERT_TRUE(code == -1 || code == 21) << code;
    taken += code == 21;
  }
}

TEST_F(PosFilesTest, TakesBackAnAnswerThatWasNeverRead) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  Sell();
  Answer();
  ASSERT_TRUE(Exists("Resp/Dorsel.001"));
  Ask("ATV");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 21);
  EXPECT_TRUE(Exists("Resp/Dorsel.001"));
  Ask("CRT");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  EXPECT_FALSE(Exists("Resp/Dorsel.001"));
  EXPECT_EQ(KalvorIniciaTransacao(), 0);
  EXPECT_NE(host.Ledger().find("undone"), std::string::npos);
}

TEST_F(PosFilesTest, ThePosDecidesInTheMiddleOfASale) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  Sell();
  Answer();
  auto first = LineOf(Take(), "027-000");

  Ask("CRT", "003-000 = 5\n518-001 = a\n518-002 = b\n");
  KalvorLeArquivo(nullptr);
  Sell();
  Answer("3");
  auto question = Take();
  EXPECT_EQ(LineOf(question, "009-000"), "00");
  EXPECT_EQ(LineOf(question, "027-000"), "");
  EXPECT_EQ(KalvorRespondida(), 0);

  Ask("CNF", "027-000 = " + first + "\n");
  EXPECT_EQ(KalvorLeArquivoEx("Inicializa=0"), -1) << "belongs to the earlier sale";
  EXPECT_TRUE(Exists("Resp/Dorsel.STS"));
  Ask("FIM");
  EXPECT_EQ(KalvorLeArquivoEx("Inicializa=0"), -1);
  Ask("CRT", "340-000 = 1\n518-001 = c\n");
  EXPECT_EQ(KalvorLeArquivoEx("Inicializa=0"), 3);
  EXPECT_EQ(Field(1003), "5");
  EXPECT_EQ(Field(1126, 0) + Field(1126, 1), "c");
  EXPECT_EQ(Answer(), 0);
  EXPECT_EQ(LineOf(Take(), "027-000").size(), 18u);
  EXPECT_EQ(host.Ledger().find("undone"), std::string::npos) << host.Ledger();
  EXPECT_EQ(KalvorLeArquivo(nullptr), 19) << "the end that was asked for meanwhile";
}

TEST_F(PosFilesTest, APartOfTheRequestAnswersNobody) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  int part = KalvorIniciaParte();
  ASSERT_GT(part, 0);
  Sell();
  EXPECT_EQ(KalvorRespondida(), 0);
  Set(10216, "9F27");
  Answer();
  EXPECT_EQ(KalvorRespondida(), 1);
  KalvorLimpaCampo(10216);  // as a card module does behind its answer
  Answer();
  EXPECT_FALSE(Exists("Resp/Dorsel.001"));
  EXPECT_EQ(KalvorEncerraParte(KalvorCode(part), 1), 0);
  EXPECT_EQ(Field(10216), "9F27") << "the confirmation needs the chip's last word";
  EXPECT_EQ(KalvorRespondida(), 0);
  Set(1009, "FF");
  Answer();
  EXPECT_EQ(LineOf(Take(), "009-000"), "FF");
  EXPECT_NE(host.Ledger().find("undone"), std::string::npos);

  Ask("CRT");
  KalvorLeArquivo(nullptr);
  part = KalvorIniciaParte();
  Sell();
  Answer();
  EXPECT_EQ(KalvorEncerraParte(KalvorCode(part), 0), 0);
  Sell();
  Answer();
  EXPECT_EQ(LineOf(Take(), "027-000").size(), 18u);
  auto ledger = host.Ledger();
  EXPECT_NE(ledger.find("open"), std::string::npos) << ledger;
  EXPECT_EQ(ledger.find("open"), ledger.rfind("open"));
}

TEST_F(PosFilesTest, ASuccessWithoutASaleIsARefusal) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  Sell();
  EXPECT_EQ(KalvorEnviarFinalizacaoEx(0), 0);  // the card did not agree
  EXPECT_EQ(Field(1009), "00");
  Answer();
  auto answer = Take();
  EXPECT_EQ(LineOf(answer, "009-000"), "FF");
  EXPECT_EQ(LineOf(answer, "030-000"), "Transacao desfeita") << "and not what the host said first";
  EXPECT_NE(host.Ledger().find("undone"), std::string::npos);

  Ask("CRT");
  KalvorLeArquivo(nullptr);
  EXPECT_EQ(KalvorEnviarMensagem(&kQuery), 0);
  Answer();
  EXPECT_EQ(LineOf(Take(), "009-000"), "00") << "a query that was approved is a success";
}

TEST_F(PosFilesTest, AnAnswerNamesNoAmountThatNobodyPays) {
  const struct {
    TDescritorTransacao message;
    const char* host;
    std::pair<unsigned, const char*> written;  // by the module, after the reply
    std::string amount;
  } cases[] = {
      {{56, MERCADORIA, {1003}}, "", {1003, "1000"}, "1000"}, {{240, CONSULTA, {}}, "", {1003, "1000"}, ""},
      {{240, CONSULTA, {1003}}, "", {1003, "10,00"}, ""},
      {{240, SEM_VALOR, {}}, "", {1003, "1000"}, ""},                        // which the host holds
      {{240, CONSULTA, {}}, "", {1003, "700"}, "700"},                       // out of the host's records
      {{240, CONSULTA, {}}, "240 field 1003 700", {1004, "0"}, ""},          // the POS has named its own
      {{240, CONSULTA, {1003}}, "", {DORSEL_NUM_CHEQUE, "850001"}, "1000"},  // what a cheque is worth
  };
  for (auto& c : cases) {
    host.Play(c.host);
    Ask("CRT", "003-000 = 1000\n");
    KalvorLeArquivo(nullptr);
    EXPECT_EQ(KalvorEnviarMensagem(&c.message), 0);
    Set(c.written.first, c.written.second);
    Answer();
    EXPECT_EQ(LineOf(Take(), "003-000"), c.amount) << &c - cases;
  }
}

TEST_F(PosFilesTest, ARefusalNamesNoSaleThatIsUndone) {
  for (std::string ofTheModule : {"", "77"}) {
    Ask("CRT");
    KalvorLeArquivo(nullptr);
    Sell();
    ASSERT_NE(Field(1013), "");
    host.Play("56 refuse 51 RECUSADA");
    KalvorEnviarMensagem(&kSale);
    if (!ofTheModule.empty()) Set(1013, ofTheModule);
    Answer();
    EXPECT_EQ(LineOf(Take(), "012-000"), ofTheModule);
  }
}

TEST_F(PosFilesTest, TheShopCanTakeTheRiskOnlyOfWhatTheHostHolds) {
  for (auto [script, status] : {std::pair{"56 refuse 01", "FF"}, {"56 result 01", "0"}}) {
    host.Play(script);
    Ask("CRT");
    KalvorLeArquivo(nullptr);
    KalvorEnviarMensagem(&kSale);
    Set(1009, "0");
    Answer();
    EXPECT_EQ(LineOf(Take(), "009-000"), status) << script;
  }
}

TEST_F(PosFilesTest, WhatTheModuleDidNotWaitForIsUndone) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  host.Play("56 late 0.2");
  EXPECT_EQ(KalvorEnviarMensagemEx(&kSale), 0);
  EXPECT_EQ(KalvorEnviarMensagemEx(&kSale), -106);
  EXPECT_EQ(KalvorLeArquivo(nullptr), -1);
  Set(1009, "00");
  EXPECT_EQ(Answer(), 0);
  EXPECT_EQ(LineOf(Take(), "009-000"), "FF");
  EXPECT_NE(host.Ledger().find("undone"), std::string::npos) << host.Ledger();
  Ask("CRT");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
}

TEST_F(PosFilesTest, AnAnswerThatCannotBeWrittenIsUndone) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  Sell();
  std::filesystem::remove_all(folder + "Resp");
  EXPECT_EQ(Answer(), -5);
  EXPECT_NE(host.Ledger().find("undone"), std::string::npos);
  std::filesystem::create_directory(folder + "Resp");
  EXPECT_EQ(Answer(), 0);
  EXPECT_EQ(LineOf(Take(), "009-000"), "FF") << "the field still says that it was approved";
}

TEST_F(PosFilesTest, AConfirmationThatGoesOnWithAPaymentHasAnAnswer) {
  Ask("CRT");
  KalvorLeArquivo(nullptr);
  Sell();
  Answer();
  auto reference = LineOf(Take(), "027-000");
  for (auto [more, answered] : {std::pair{"", 1}, {"124-000 = next bill\n", 0}}) {
    Ask("CNF", "027-000 = " + reference + "\n" + more);
    EXPECT_EQ(KalvorLeArquivo(nullptr), 5);
    EXPECT_EQ(KalvorEnviarFinalizacao(1), 0);
    EXPECT_EQ(KalvorRespondida(), answered);
  }
  Sell();
  EXPECT_EQ(Answer(), 0);
  EXPECT_EQ(LineOf(Take(), "000-000"), "CNF");
}

TEST_F(PosFilesTest, ASecondPosHasFilesOfItsOwn) {
  InstallSecondPos();
  Put("Req2/Outro.001", "000-000 = CRT\n001-000 = 9\n999-999 = 0\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  EXPECT_TRUE(Exists("Resp2/Outro.STS"));
  Set(1009, "FF");
  Answer();
  EXPECT_EQ(LineOf(Take("Resp2/Outro.001"), "001-000"), "9");
  EXPECT_FALSE(Exists("Resp/Dorsel.001"));

  Ask("CRT", "003-000 = 5\n");
  KalvorLeArquivo(nullptr);
  Answer("3");
  std::filesystem::remove(folder + "Resp2/Outro.STS");
  Put("Req2/Outro.001", "000-000 = ATV\n001-000 = 9\n999-999 = 0\n");
  EXPECT_EQ(KalvorLeArquivoEx("Inicializa=0"), -1);
  EXPECT_TRUE(Exists("Resp2/Outro.STS")) << "the second one hears at once that the program is there";
  Put("Req2/Outro.001", "000-000 = CNF\n001-000 = 9\n027-000 = 7\n124-000 = 1\n999-999 = 0\n");
  EXPECT_EQ(KalvorLeArquivoEx("Inicializa=0"), -1);
  EXPECT_TRUE(Exists("Req2/Outro.001")) << "it goes on with a payment, and has its turn later";
  Put("Req2/Outro.001", "000-000 = CRT\n001-000 = 9\n003-000 = 7\n999-999 = 0\n");
  EXPECT_EQ(KalvorLeArquivoEx("Inicializa=0"), -1) << "the first one decides about its sale";
  EXPECT_EQ(Field(1003), "5");
  Answer();
  EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
  EXPECT_EQ(Field(1003), "7");
}

TEST_F(PosFilesTest, AnUnreadSaleOfAPosThatWasInstalledLaterIsNotConfirmedToMakeRoom) {
  InstallSecondPos();
  Put("Req2/Outro.001", "000-000 = CRT\n001-000 = 9\n999-999 = 0\n");
  for (int sale = 0; sale <= 20; ++sale) {  // the first POS reads its answers, and never gives its word
    if (sale > 0) Ask("CRT");
    ASSERT_EQ(KalvorLeArquivo(nullptr), 3);
    ASSERT_EQ(Sell(), 0);
    ASSERT_EQ(Answer(), 0);
    Take();
  }
  auto ledger = host.Ledger();
  EXPECT_TRUE(ledger.substr(0, ledger.find('\n')).ends_with("undone")) << ledger;
}
