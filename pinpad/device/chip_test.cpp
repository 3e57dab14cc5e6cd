#include "pinpad/device/pinpad_test.h"
#include "platform/base/test_cipher.h"

TEST_F(PinpadTest, ASecondAnalysisKeepsTheKeyThatWasWiped) {
  Open("senha digitos=1234");
  ASSERT_EQ(ReadCard(), 0);
  EXPECT_EQ(Analyse(kHostKey, "02"), 4);
  EXPECT_EQ(Analyse(std::string(20, '\0')), 0);  // and without R the chip is left alone
  EXPECT_EQ(TakePin(), 0);
  EXPECT_EQ(test_cipher::AbreSenha(block.data, "0000111122223337", kHostKey), "1234");
}

TEST_F(PinpadTest, OnlyTheHostsYesIsAYes) {
  Open();
  ReadCard();
  for (auto [r11, result] : {std::pair("1100", 0), {"1105", 14}, {"11", 14}, {"", 14}}) {
    const PPInput record{r11, static_cast<int>(std::string(r11).size())};
    EXPECT_EQ(PP(PPFinalizaProcessoVisa)(h, record, &data), result) << r11;
    EXPECT_EQ(std::string(data.data, 4), "002:");
  }
  EXPECT_EQ(PP(PPFinalizaProcessoEx)(h, "00", {}, {}, nullptr, nullptr), 0);
}

TEST_F(PinpadTest, ChipDataComeAsRecords) {
  Open("chip1 cod=Y1 emv=9F2701");
  ReadCard();
  ASSERT_EQ(PP(PPIniciaProcessaCartaoVisa)(h, '1', '0', '0', "1000", ""), 0);
  ASSERT_EQ(Wait([&] { return PP(PPProcessaCartao)(h, nullptr, nullptr); }), 0);
  EXPECT_EQ(PP(PPObtemDadosVisa)(h, 0, "", &data), 0);
  EXPECT_EQ(std::string(data.data, static_cast<std::size_t>(data.size)), std::string("006:Y1\0"
                                                                                     "002:4;06;1;0;0;000000\0"
                                                                                     "055:9F2701\0",
                                                                             40));
}

TEST_F(PinpadTest, TooMuchChipDataIsNoData) {
  Open("chip1 emv=" + std::string(1000, '9'));
  ReadCard();
  ASSERT_EQ(ChipStep(), 0);
  EXPECT_EQ(PP(PPObtemDadosEmv)(h, &data, 0), 6);
  EXPECT_EQ(data.size, 0);
}

TEST_F(PinpadTest, TheSecondPinpadLoadsTablesOnlyWhenTold) {
  Script("[segundo]\npinpad redes=0805");
  h = Create(2);
  ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
  EXPECT_EQ(ReadCard(), 0);
  PP(PPFechaComunicacaoPinPad)(h);
  PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0;PinpadBranduFazCargaTabelas=1");
  EXPECT_EQ(ReadCard(), 5);
}

TEST_F(PinpadTest, AnOlderPinpadLibraryDoesTheRest) {
  h = Create(0, "", nullptr, OLD_PERNAVO);  // without card analysis and DUKPT data
  ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
  EXPECT_EQ(ReadCard(), 0);
  EXPECT_EQ(Analyse(kHostKey, "02"), 4);
  EXPECT_EQ(PP(PPVerificaSePossuiChaveDUKPT)(h, 3, 1), 6);
  EXPECT_EQ(ChipStep(), 0);
}
