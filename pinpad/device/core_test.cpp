#include "pinpad/device/pinpad_test.h"
#include "platform/base/test_cipher.h"

namespace fs = std::filesystem;

// ---- every export

template <class... Arguments>
static int WithNothing(int (*function)(PPHandle*, Arguments...), PPHandle* h) {
  return function(h, Arguments{}...);
}
struct Export {
  const char* name;
  int closed;  // its result on a closed communication, with every argument empty
  int (*call)(PPHandle*);
};
#define EXPORT(name, closed)                                             \
  {                                                                      \
#name, closed, [](PPHandle * h) { return WithNothing(PP(name), h); } \
  }
static const Export kExports[] = {
    EXPORT(PPAbreComunicacaoPinPadEx, 0),
    EXPORT(PPFechaComunicacaoPinPadEx, 0),
    EXPORT(PPFechaComunicacaoPinPad, 0),
    EXPORT(PPConfiguraTerminal, 0),
    EXPORT(PPAtivaLibEMV, 0),
    EXPORT(PPIniciaTransacao, 0),
    EXPORT(PPDesabilitaContactless, 1),
    EXPORT(PPCancelaOperacao, 0),
    EXPORT(PPObtemMensagemErro, 0),
    EXPORT(PPGravaCampo, 6),
    EXPORT(PPObtemCampo, 6),
    EXPORT(PPMostraMensagemPadrao, 0),
    EXPORT(PPMostraMensagemPinPad, 15),
    EXPORT(PPRemoveCartao, 15),
    EXPORT(PPIniciaObtemCartao, 15),
    EXPORT(PPObtemCartao, 6),
    EXPORT(PPIniciaObtemSenha, 15),
    EXPORT(PPIniciaObtemSenhaEx, 15),
    EXPORT(PPObtemSenha, 6),
    EXPORT(PPForcaColetaSenha, 0),
    EXPORT(PPIniciaObtemCampoPinPad, 15),
    EXPORT(PPObtemCampoPinPad, 6),
    EXPORT(PPIniciaObtemConfirmacao, 15),
    EXPORT(PPObtemConfirmacao, 6),
    EXPORT(PPIniciaObtemConfirmacaoPositiva, -1),
    EXPORT(PPIniciaObtemConfirmacaoPositivaEx, -1),
    EXPORT(PPObtemConfirmacaoPositiva, 6),
    EXPORT(PPIniciaObtemEvento, 15),
    EXPORT(PPObtemEvento, 6),
    EXPORT(PPInsereChipDireto, 15),
    EXPORT(PPAnalisaDadosComplementares, 0),
    EXPORT(PPAnalisaDadosCartao, 0),
    EXPORT(PPAnalisaDadosCartaoQ023, 0),
    EXPORT(PPIniciaProcessaCartaoEx, 15),
    EXPORT(PPIniciaProcessaCartaoVisa, 15),
    EXPORT(PPProcessaCartao, 6),
    EXPORT(PPObtemDadosEmv, 0),
    EXPORT(PPObtemDadosVisa, 0),
    EXPORT(PPFinalizaProcessoEx, 15),
    EXPORT(PPFinalizaProcessoVisa, 15),
    EXPORT(PPObtemTipoAplicacaoSelecionadaPinpad, 6),
    EXPORT(PPObtemParamTerminalCapabilities, 0),
    EXPORT(PPObtemAPCHIP, 0),
    EXPORT(PPObtemRedesTabsDesatualizadas, 15),
    EXPORT(PPInicializaCargaTabela, 15),
    EXPORT(PPAtualizaTabela, -15),
    EXPORT(PPFinalizaAtualizacao, 15),
    EXPORT(PPObtemDadosPinPad, 15),
    EXPORT(PPObtemDadosEstatisticos, 0),
    EXPORT(PPReiniciaEstatistica, 0),
    EXPORT(PPVerificaSetaEstatisticaErroSenha, 0),
    EXPORT(PPCriptografaTrilhas, 15),
    EXPORT(PPCriptografaTrilhasQ023, 15),
    EXPORT(PPObtemDUKPT, 15),
    EXPORT(PPVerificaSePossuiChaveDUKPT, 15),
    EXPORT(PPObtemDadosControle, 15),
    EXPORT(PPLimpaDadosKSNKC, 0),
    EXPORT(PPIniciaComandoGenerico, 15),
    EXPORT(PPComandoGenerico, 6),
    EXPORT(PPConfiguraPortaPP, 0),
};

TEST_F(PinpadTest, EveryExportAnswersWithoutAHandle) {
  PPHandle* freed = Create();
  PP(PPDestroiHandle)(freed);
  for (const auto& e : kExports) {
    const bool minusOneIsYes = std::string(e.name).ends_with("ObtemConfirmacao");
    for (PPHandle* none : {static_cast<PPHandle*>(nullptr), freed})
      EXPECT_EQ(e.call(none), minusOneIsYes ? 6 : -1) << e.name;
  }
  EXPECT_EQ(PP(PPDestroiHandle)(freed), nullptr);
}

TEST_F(PinpadTest, EveryExportTakesEmptyArguments) {
  for (const auto& e : kExports) {
    PPHandle* closed = Create();
    EXPECT_EQ(e.call(closed), e.closed) << e.name;
    PP(PPDestroiHandle)(closed);
  }
  Open();
  for (const auto& e : kExports) {
    ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
    EXPECT_NE(std::abs(e.call(h)), 15) << e.name;
  }
}

// ---- starts and polls

TEST_F(PinpadTest, OnlyTheLastStartIsPolled) {
  Open();
  EXPECT_EQ(PP(PPIniciaObtemCartao)(h, "", 0), 0);
  EXPECT_EQ(PP(PPIniciaObtemSenha)(h, "", ""), 0);
  EXPECT_EQ(PP(PPObtemCartao)(h, nullptr, nullptr, nullptr, nullptr, nullptr), 6);
  EXPECT_EQ(PP(PPObtemCampoPinPad)(h, nullptr, nullptr), 6);  // the pinpad's own function is the same as for a PIN
  EXPECT_EQ(Wait([&] { return PP(PPObtemSenha)(h, &block, &ksn, &text); }), 0);
  EXPECT_EQ(PP(PPObtemSenha)(h, &block, &ksn, &text), 6);  // it was given
}

TEST_F(PinpadTest, OutputsMayBeSharedButNotTooSmall) {
  Open(R"(cartao texto="UM TEXTO QUE E LONGO"
          cartao t1=B0000111122223337^CLIENTE t2=0000111122223337=9912)");
  PPBuffer<8> small;
  PP(PPIniciaObtemCartao)(h, "", 0);
  EXPECT_EQ(PP(PPObtemCartao)(h, nullptr, nullptr, nullptr, nullptr, &small), 2);
  EXPECT_STREQ(small.data, "UM TEXTO");  // for people: cut
  EXPECT_EQ(Wait([&] { return PP(PPObtemCartao)(h, nullptr, &small, nullptr, nullptr, nullptr); }), 6);
  EXPECT_STREQ(small.data, "");  // a card number never is
  PP(PPIniciaObtemCartao)(h, "", 0);
  EXPECT_EQ(Wait([&] { return PP(PPObtemCartao)(h, &data, &data, nullptr, nullptr, nullptr); }), 0);
  EXPECT_STREQ(data.data, "0000111122223337=9912");
}

// ---- trace

TEST_F(PinpadTest, NoSecretIsWrittenDown) {
  constexpr auto card = "0000739104826553", pin = "739104", phone = "11987650123", birth = "19800131";
  Open(std::string("cartao t1=B0000739104826553^CLIENTE t2=0000739104826553=9912 ; chip1 senha=0 ; senha digitos=") +
       pin + "\ncampo digitos=" + phone + " ; pergunta resposta=" + birth);
  ASSERT_EQ(ReadCard(), 0);
  ASSERT_EQ(Analyse(kHostKey, "02"), 4);
  ASSERT_EQ(ChipStep(), 0);
  ASSERT_EQ(TakePin(), 0);
  const std::string pinBlock = block.data;
  ASSERT_EQ(Field(10, 11, card), 0);
  PP(PPIniciaObtemConfirmacao)(h, "Telefone:\r(11) 98765-0123");
  ASSERT_EQ(Wait([&] { return PP(PPObtemConfirmacao)(h); }), -1);
  PP(PPIniciaObtemConfirmacaoPositivaEx)(h, {"NASCIMENTO", 10}, card);
  ASSERT_EQ(Wait([&] { return PP(PPObtemConfirmacaoPositiva)(h, &data, &text); }), 0);
  ASSERT_EQ(PP(PPCriptografaTrilhas)(h, {kHostKey, 20}, "", "", card, &data), 0);
  ASSERT_EQ(FinishChip(), 0);
  PP(PPFechaComunicacaoPinPad)(h);

  int files = 0;
  for (const auto& entry : fs::directory_iterator(folder)) {
    const auto name = entry.path().filename().string();
    if (name == "script") continue;
    ++files;
    const auto written = File(name);
    EXPECT_GT(written.size(), 500u) << name;
    for (const std::string& secret : {std::string(card), std::string(pin), pinBlock, std::string(phone),
             std::string("98765"), std::string(birth), std::string(kHostKey), std::string("9F3602")})
      EXPECT_EQ(written.find(secret), std::string::npos) << name << " holds " << secret;
  }
  EXPECT_EQ(files, 2);  // the trace and the pinpad's log
}

TEST_F(PinpadTest, TheTraceKeepsAWeekAndNoIdlePolls) {
  UseClock([] { return std::chrono::local_seconds(std::chrono::local_days{std::chrono::year{2024} / 3 / 5}); });
  for (auto name : {"Quelvo.20240226.dmp", "Quelvo.20240227.dmp", "Quelvo.anterior.dmp", "Outro.20240101.dmp"})
    std::ofstream(folder + "/" + name) << "x";
  Open("cartao espera=sempre");
  EXPECT_EQ(ReadCard(), 1);
  UseClock(nullptr);
  EXPECT_FALSE(fs::exists(folder + "/Quelvo.20240226.dmp"));
  for (auto name : {"Quelvo.20240227.dmp", "Quelvo.anterior.dmp", "Outro.20240101.dmp"})
    EXPECT_TRUE(fs::exists(folder + "/" + name)) << name;
  const auto trace = File("Quelvo.20240305.dmp");
  EXPECT_NE(trace.find("00:00:00 PPIniciaObtemCartao(12, 1) = 0"), std::string::npos) << trace;
  const auto poll = trace.find("PPObtemCartao");
  EXPECT_NE(poll, std::string::npos);
  EXPECT_EQ(trace.find("PPObtemCartao", poll + 1), std::string::npos);
}
