// Every scenario that the simulated pinpad must be able to play, through the device library and in the order in which
// the pinpad package calls it.
#include "pinpad/device/pinpad_test.h"
#include "platform/base/test_cipher.h"

using test_cipher::AbreSenha;

class Scenario : public PinpadTest {};
constexpr const char* kCard = "0000111122223337";  // of the ordinary customer

TEST_F(Scenario, StripeWithPin) {
  Open(R"(cartao t1="B0000111122223337^CLIENTE TESTE^9912" t2=0000111122223337=9912 tipo=00
          senha texto="DIGITE A SENHA" digitos=4321)");
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_STREQ(track1.data, "B0000111122223337^CLIENTE TESTE^9912");
  EXPECT_STREQ(track2.data, "0000111122223337=9912");
  EXPECT_EQ(track3.size, 0);
  EXPECT_EQ(std::string(chip.data).substr(35), "000");
  EXPECT_EQ(TakePin(), 0);
  EXPECT_EQ(AbreSenha(block.data, kCard, ksn.data), "4321");
}

TEST_F(Scenario, ReadingFails) {
  Open(R"(cartao st=9 erro="ERRO NO CHIP" ; cartao st=10 erro="ERRO DE LEITURA")");
  EXPECT_EQ(ReadCard(), 9);
  EXPECT_EQ(Error(), "ERRO NO CHIP");
  EXPECT_EQ(PP(PPRemoveCartao)(h, "   ERRO NO CHIP"), 0);
  EXPECT_EQ(ReadCard(), 10);
  EXPECT_EQ(Error(), "ERRO DE LEITURA");
}

TEST_F(Scenario, ChipCardWithPinForTheHost) {
  Open(R"(cartao aplic="DEBITO TESTE" app=2 ; analise st=4
          chip1 texto="SENHA NO PINPAD" senha=1 digitos=1234 ; chip2 st=0)");
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(std::string(chip.data).substr(0, 12), "DEBITO TESTE");
  int application = 0;
  EXPECT_EQ(PP(PPObtemTipoAplicacaoSelecionadaPinpad)(h, &application), 0);
  EXPECT_EQ(application, 2);
  EXPECT_EQ(Analyse(), 4);
  ASSERT_EQ(PP(PPIniciaProcessaCartaoEx)(h, "1000", "", {}, ""), 0);
  EXPECT_EQ(PP(PPProcessaCartao)(h, &pinTaken, &text), 2);
  EXPECT_STREQ(text.data, "SENHA NO PINPAD");
  EXPECT_EQ(Wait([&] { return PP(PPProcessaCartao)(h, &pinTaken, &text); }), 0);
  EXPECT_EQ(pinTaken, 1);
  EXPECT_EQ(TakePin(), 0);
  EXPECT_EQ(AbreSenha(block.data, kCard, kHostKey), "1234");
  EXPECT_EQ(ksn.size, 0);  // the host knows its own key
  EXPECT_FALSE(Logged("senha "));
  EXPECT_EQ(PP(PPObtemDadosEmv)(h, &data, 0), 0);
  EXPECT_EQ(std::string(data.data), "DPCHIP:0704082023C009F36020001950500000080009F270180;");
  EXPECT_EQ(FinishChip(), 0);
  EXPECT_GT(data.size, 0);
  EXPECT_EQ(scriptsRan, 1);
}

TEST_F(Scenario, PinCheckedByTheCard) {
  Open(R"(analise st=4 ; chip1 texto="SENHA NO PINPAD" senha=0)");
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(Analyse(), 4);
  EXPECT_EQ(ChipStep(), 0);
  EXPECT_EQ(pinTaken, 0);
}

TEST_F(Scenario, Contactless) {
  Open(R"(pinpad semcontato=1 ; cartao st=21 erro="INSIRA O CARTAO" ; cartao tipo=03 ; cartao tipo=50)");
  auto offered = [&] { return PP(PPObtemCampo)(h, 9998, &data) == 0 ? std::string(data.data) : "none"; };
  EXPECT_EQ(offered(), "1");
  EXPECT_EQ(ReadCard(), 21);
  EXPECT_EQ(offered(), "0");  // for the rest of the sale
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_EQ(PP(PPIniciaTransacao)(h), 0);
  EXPECT_EQ(offered(), "1");
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_EQ(std::string(chip.data).substr(35, 2), "50");
  EXPECT_EQ(PP(PPObtemDadosEmv)(h, &data, 0), 0);
  EXPECT_EQ(data.size, 0);
}

TEST_F(Scenario, TypedCard) {
  Open("senha digitos=9876");
  EXPECT_EQ(Analyse(), 0);
  EXPECT_EQ(TakePin("0000999988887777"), 0);
  EXPECT_EQ(AbreSenha(block.data, "0000999988887777", kHostKey), "9876");
  EXPECT_TRUE(Logged("cartao=16"));
}

TEST_F(Scenario, NoPinpad) {
  Script("pinpad porta=COM9");
  EXPECT_EQ(Create(), nullptr);
}

TEST_F(Scenario, CustomerCancels) {
  Open("cartao st=8 ; cartao tipo=00 ; senha st=8 ; senha digitos=1234");
  EXPECT_EQ(ReadCard(), 8);
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_EQ(TakePin(), 8);
  EXPECT_EQ(TakePin(), 0);
}

TEST_F(Scenario, OperatorCancels) {
  Open("cartao espera=sempre ; senha espera=sempre ; chip1 espera=sempre");
  const std::function<int()> operations[] = {
      [&] { return ReadCard(); }, [&] { return TakePin(); }, [&] { return ChipStep(); }};
  for (const auto& waits : operations) {
    EXPECT_EQ(waits(), 1);
    EXPECT_EQ(PP(PPCancelaOperacao)(h), 0);
  }
  EXPECT_EQ(PP(PPProcessaCartao)(h, &pinTaken, &text), 8);
  PP(PPMostraMensagemPinPad)(h, "    Operacao\r    Cancelada");
  for (auto line : {"cartao    interrompe", "senha     interrompe", "chip1     interrompe", "Operacao Cancelada"})
    EXPECT_TRUE(Logged(line)) << line;
}

TEST_F(Scenario, TablesAreOld) {
  Open("pinpad redes=0005,0125 ; tabela mais=10 ; tabela ; analise st=17 ; analise st=18");
  EXPECT_EQ(ReadCard(), 5);
  auto old = [&] { return PP(PPObtemRedesTabsDesatualizadas)(h, &data) == 0 ? std::string(data.data) : "none"; };
  EXPECT_EQ(old(), "0200050125");
  EXPECT_EQ(PP(PPInicializaCargaTabela)(h), 0);
  EXPECT_EQ(PP(PPAtualizaTabela)(h, {"05", 2}, 0, 5), 10);
  EXPECT_EQ(PP(PPAtualizaTabela)(h, {"05", 2}, 0, 5), 0);
  EXPECT_EQ(PP(PPFinalizaAtualizacao)(h), 0);
  EXPECT_EQ(old(), "00");
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_EQ(Analyse(), 17);
  EXPECT_EQ(Analyse(), 18);
}

TEST_F(Scenario, CommunicationBreaksDown) {
  Open("cartao inicio=15 ; cartao st=15 ; abre ; abre ; abre st=6");
  auto reopen = [&] { return PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"); };
  EXPECT_EQ(ReadCard(), 15);
  EXPECT_EQ(TakePin(), 15);  // closed until it is opened again
  EXPECT_EQ(reopen(), 0);
  EXPECT_EQ(ReadCard(), 15);
  EXPECT_EQ(reopen(), 6);
  EXPECT_EQ(reopen(), 0);
  EXPECT_EQ(ReadCard(), 0);
}

TEST_F(Scenario, ChipRefusesBeforeTheHost) {
  Open(R"(analise st=4 ; chip1 st=7 erro="NEGADA PELO CARTAO" ; chip1 st=9
          chip1 inicio=6 erro="SEM RESPOSTA DO CHIP")");
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(ChipStep(), 7);
  EXPECT_EQ(Error(), "NEGADA PELO CARTAO");
  EXPECT_EQ(ChipStep(), 9);
  EXPECT_EQ(Error(), "ERRO NO CHIP");
  EXPECT_EQ(ChipStep(), 6);
  EXPECT_EQ(Error(), "SEM RESPOSTA DO CHIP");
}

TEST_F(Scenario, ChipRefusesAfterTheHost) {
  Open(R"(analise st=4 ; chip2 st=7 erro="NEGADA PELO CARTAO" ; chip2 st=6 ; chip2 isr=0)");
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(FinishChip(), 7);
  EXPECT_EQ(Error(), "NEGADA PELO CARTAO");
  EXPECT_EQ(FinishChip(), 6);
  EXPECT_EQ(FinishChip(), 0);
  EXPECT_EQ(scriptsRan, 0);
}

TEST_F(Scenario, KeysAreInjected) {
  Open("pinpad chaves=2:1,3:1 injecao=1 ; comando dados=BLOCO-DE-TESTE ; comando ; comando dados=001");
  EXPECT_EQ(PP(PPObtemDUKPT)(h, 2, 1, &data), 0);
  EXPECT_EQ(data.size, 20);
  EXPECT_EQ(PP(PPVerificaSePossuiChaveDUKPT)(h, 3, 4), 6);
  EXPECT_EQ(PP(PPObtemDadosControle)(h, 1, nullptr), 0);
  EXPECT_EQ(Command(2, "ABCD04E"), 0);
  EXPECT_STREQ(data.data, "BLOCO-DE-TESTE");
  EXPECT_EQ(Command(2, std::string(64, 'A').c_str()), 0);
  EXPECT_STREQ(data.data, "000");
  EXPECT_EQ(PP(PPVerificaSePossuiChaveDUKPT)(h, 3, 4), 0);
  EXPECT_EQ(PP(PPObtemDadosControle)(h, 1, nullptr), 6);
  EXPECT_EQ(Command(2, std::string(64, 'A').c_str()), 0);
  EXPECT_STREQ(data.data, "001");
}

TEST_F(Scenario, FieldsOnTheKeypad) {
  Open("campo digitos=12 ; campo digitos=11987654321 ; campo st=8");
  Analyse();
  EXPECT_EQ(Field(2, 2, "8107942635581730", {"012739152846093715824EB", 23}), 0);
  EXPECT_EQ(AbreSenha(block.data, "8107942635581730", "739152846093715824EB"), "0012");
  EXPECT_EQ(Field(10, 11, "0000999988887777"), 0);
  EXPECT_EQ(AbreSenha(block.data, "0000999988887777", kHostKey), "11987654321");
  EXPECT_EQ(Field(1, 4), 8);
}

TEST_F(Scenario, Confirmations) {
  Open("confirma ; confirma tecla=13 ; confirma espera=sempre ; pergunta resposta=19800131 ; pergunta st=8");
  auto confirm = [&] {
    EXPECT_EQ(PP(PPIniciaObtemConfirmacao)(h, "Valor: 10,00"), 0);
    return Wait([&] { return PP(PPObtemConfirmacao)(h); });
  };
  EXPECT_EQ(confirm(), -1);
  EXPECT_EQ(confirm(), -2);
  EXPECT_EQ(confirm(), 1);
  PP(PPCancelaOperacao)(h);
  EXPECT_EQ(PP(PPObtemConfirmacao)(h), -2);
  auto ask = [&] {
    EXPECT_EQ(PP(PPIniciaObtemConfirmacaoPositiva)(h, {"NASCIMENTO", 10}), 1);
    return Wait([&] { return PP(PPObtemConfirmacaoPositiva)(h, &data, &text); });
  };
  EXPECT_EQ(ask(), 0);
  EXPECT_STREQ(data.data, "19800131");
  EXPECT_EQ(ask(), 8);
}

TEST_F(Scenario, SecondPinpad) {
  Script("[segundo] ; pinpad serie=SIM0002 ; cartao tipo=03 ; chip1 st=7 senha=1 digitos=2468");
  PPHandle* main = Create();
  h = Create(2);
  ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0;ComunicSegura=0"), 0);
  ASSERT_EQ(ReadCard(), 0);
  Analyse("02SERVICO-A-DO-HOST");
  EXPECT_EQ(ChipStep(), 7);
  EXPECT_EQ(pinTaken, 1);
  EXPECT_EQ(PP(PPObtemSenha)(h, &block, &ksn, &text), 0);  // the start went to the main pinpad
  EXPECT_EQ(AbreSenha(block.data, kCard, "02SERVICO-A-DO-HOST"), "2468");
  EXPECT_EQ(PP(PPObtemSenha)(main, &block, &ksn, &text), 6);
  PP(PPDestroiHandle)(main);
  EXPECT_EQ(PP(PPObtemDadosPinPad)(h, 0, nullptr, &data), 0);
  EXPECT_EQ(std::string(data.data).substr(80, 7), "SIM0002");
}

TEST_F(Scenario, IdentificationAndStatistics) {
  Open(R"(pinpad fabricante="MARCA DE TESTE" serie=123-456-789)");
  PPBuffer<2> code;
  EXPECT_EQ(PP(PPObtemDadosPinPad)(h, 0, &code, &data), 0);
  EXPECT_STREQ(code.data, "00");
  EXPECT_EQ(data.size, 100);
  EXPECT_EQ(std::string(data.data).substr(0, 20), "MARCA DE TESTE      ");
  EXPECT_EQ(std::string(data.data).substr(80), "123-456-789         ");
  EXPECT_EQ(PP(PPObtemDadosPinPad)(h, 125, &code, &data), 0);
  EXPECT_EQ(std::string(data.data).substr(33), "108A01 00");  // application version, security module
  ReadCard();
  TakePin();
  PP(PPVerificaSetaEstatisticaErroSenha)(h, "55");
  EXPECT_EQ(PP(PPObtemDadosEstatisticos)(h, &data), 0);
  EXPECT_STREQ(data.data, "000000000100000000000000100001");
}

TEST_F(Scenario, SalesKeptOffLine) {
  Open("comando dados=00190009F36020005 ; comando dados=0019000 ; comando dados=0006A83");
  for (auto [command, answer] :
      {std::pair("ROT01", "00190009F36020005"), {"EOT0005", "0019000"}, {"EOT0005", "0006A83"}, {"ROT01", "0009000"}}) {
    EXPECT_EQ(Command(5, command), 0);
    EXPECT_STREQ(data.data, answer);
  }
}

TEST_F(Scenario, SpecialCards) {
  Open(R"(evento t2=0000999988887777=9912 ; evento dados=21
          apdu dados=0043B001080 ; apdu dados=010123456789ABCDEF09000
          apdu dados=018000102030405060708090A0B0C0D0E0F9000)");
  auto event = [&](const char* wanted) {
    EXPECT_EQ(PP(PPIniciaObtemEvento)(h, wanted), 0);
    EXPECT_EQ(Wait([&] { return PP(PPObtemEvento)(h, &data); }), 0);
    return std::string(data.data);
  };
  EXPECT_EQ(event("110").substr(79), "210000999988887777=9912");
  EXPECT_EQ(event("101"), "21");
  for (auto [command, answer] : {std::pair("01000", "0043B001080"), {"0200500B6001008", "010123456789ABCDEF09000"},
           {"0200500B6004008", "018000102030405060708090A0B0C0D0E0F9000"}, {"00000", "0023B00"}}) {
    EXPECT_EQ(PP(PPInsereChipDireto)(h, command, &data), 0);
    EXPECT_STREQ(data.data, answer);
  }
}

// ---- the script itself

TEST_F(Scenario, AGoodSaleNeedsNoScript) {
  Open();
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_EQ(Analyse(kHostKey, "02"), 4);
  EXPECT_EQ(ChipStep(), 0);
  EXPECT_EQ(pinTaken, 1);
  EXPECT_EQ(FinishChip(), 0);
  EXPECT_EQ(PP(PPRemoveCartao)(h, "   Transacao        Aceita"), 0);
  EXPECT_TRUE(Logged("o cliente retira o cartao"));
}

TEST_F(Scenario, AWordThatItDoesNotKnowStopsTheScript) {
  const std::pair<const char*, const char*> cases[] = {
      {"cartao tipo=00\ncartao tpo=00", "script:2: unknown \"tpo\""}, {"cartoa", "script:1: unknown \"cartoa\""},
      {"cartao st=nove", "script:1: st= takes a number"}, {"cartao aplic=\"SEM FIM", "unknown"},
      {"[segundo]\nsenha pin=1234", "script:2: unknown \"pin\""},  // also in the other pinpad's part
  };
  for (auto [script, error] : cases) {
    Script(script);
    testing::internal::CaptureStderr();
    EXPECT_EQ(Create(), nullptr) << script;
    EXPECT_NE(testing::internal::GetCapturedStderr().find(error), std::string::npos) << script;
  }
}

TEST_F(Scenario, AStrictScriptRefusesWhatItDoesNotName) {
  Open("pinpad estrito=1 # nothing else\ncartao");
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_EQ(Analyse(), 0);
  EXPECT_EQ(TakePin(), 6);
  EXPECT_TRUE(Logged("inesperado"));
}
