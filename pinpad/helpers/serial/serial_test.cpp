#include "pinpad/helpers/serial/serial.h"

#include "pinpad/helpers/serial/pinpad_test.h"
#include "pinpad/helpers/serial/serial_line.h"

using namespace scripted;
using namespace std::literals;

namespace zorvic {

struct ZorvicTest : testing::Test {
  ZorvicTest() { PP_iConfig(pinpad.Port()); }
  void TearDown() override {
    EXPECT_EQ(pinpad.Rest(), "");
    pinpad.FallsSilent();
    if (maker) pinpad.Plays(maker->Closes());
    PP_iClose();
    EXPECT_TRUE(pinpad.IsFree());
  }
  void Open(const Dialect& dialect) {
    pinpad.Plays((maker = &dialect)->Opens());
    ASSERT_EQ(PP_iOpen(), kDone);
  }

  // The bytes in hexadecimal, or the result when it is not "done"
  template <class Call>
  static std::string Output(Call call, std::uint16_t size = 258) {
    std::vector<std::uint8_t> out(size);
    int result = call(&size, out.data());
    return result != kDone ? std::to_string(result) : ToHex(std::string(out.begin(), out.begin() + size));
  }
  static std::string Get(int code, std::uint16_t room = 32) {
    return Output([&](auto size, auto out) { return PP_iSCGetCapabilities(0, code, size, out); }, room);
  }
  static std::string Transmit(const std::string& apdu, std::int16_t slot = 0) {
    auto* bytes = reinterpret_cast<const std::uint8_t*>(apdu.data());
    return Output(
        [&](auto size, auto out) { return PP_iSCTransmit(slot, std::uint16_t(apdu.size()), bytes, size, out); });
  }
  static std::string GetPin(const char* key) {
    return Output([&](auto size, auto out) {
      PinRequest request{"DIGITE A SENHA  NO TECLADO", 1, "0000111122223337999", 0x23, key, size, out};
      return PP_iGetPIN(&request);
    });
  }
  static int StartVerification(std::int16_t minimum = 4) {
    const std::uint8_t parameters[] = {0x00, 0x20, 0x00, 0x80};
    PinVerification verification{0, parameters, minimum, 12, "SENHA", 30, "R$ 10,00"};
    return PP_iStartVerifyPIN(&verification);
  }
  static std::string Verify() { return Output(PP_iVerifyPIN); }
  static int BrandCode() {
    std::int16_t code = -1;
    return PP_iGetBrandCode(&code), code;
  }

  SerialPinpad pinpad;
  const Dialect* maker = nullptr;
  const std::string apdu = X("00B2010C00"), atr = X("3B 6F 00 00 80 6101 0405060708090A0B0C0D0E0F10");
};

TEST(SerialLine, ANumberIsASerialDevice) {
  const std::pair<const char*, const char*> cases[] = {
      {"5", "/dev/ttyS4"}, {"12", "/dev/ttyS11"}, {"", "/dev/ttyS0"}, {"/dev/ttyUSB0", "/dev/ttyUSB0"}};
  for (auto [port, device] : cases) EXPECT_EQ(DeviceName(port), device);
}

// ---- all makers

struct EachMaker : ZorvicTest, testing::WithParamInterface<int> {
  void SetUp() override { Open(*kDialects[GetParam() - 1]); }
};
INSTANTIATE_TEST_SUITE_P(, EachMaker, testing::Range(1, 5));

TEST_P(EachMaker, IsDetectedAndSpeaksToACard) {
  EXPECT_EQ(BrandCode(), GetParam());
  EXPECT_EQ(Trim(PP_pszIdentification()), maker->Name());
  EXPECT_EQ(pinpad.HasSevenBits(), GetParam() == kIngenico);
  EXPECT_FALSE(pinpad.IsFree());

  auto looksLikeAnEnd = X("03 02 03 06 0E 9000");
  pinpad.Plays(Saying(maker->Shows("UM", "DOIS"), maker->Reports(true)) + maker->Holds(true) +
               maker->Powers(atr, true) + maker->Passes(apdu, looksLikeAnEnd) + maker->Passes(apdu, X("6A82")) +
               maker->PowersOff());
  EXPECT_EQ(PP_iDisplay("UM\rDOIS"), kDone);
  EXPECT_EQ(Get(kPresence), "02");
  EXPECT_EQ(PP_iSCPower(0, kFirstPowerOn), kDone);
  EXPECT_EQ(Get(kPowered), "01");
  EXPECT_EQ(Get(kAnswerToReset), ToHex(atr));
  EXPECT_EQ(Get(kHistory), ToHex(atr.substr(5)));
  EXPECT_EQ(Get(kHistory, 2), "6101");
  EXPECT_EQ(Transmit(apdu), ToHex(looksLikeAnEnd));
  EXPECT_EQ(Transmit(apdu), "6A82");
  EXPECT_EQ(PP_iSCPower(0, kPowerOff), kDone);
  EXPECT_EQ(Get(kHistory), "");
}
TEST_P(EachMaker, AnAnswerToResetIsKeptToItsRoom) {
  pinpad.Plays(maker->Powers(atr + atr, false));
  EXPECT_EQ(PP_iSCPower(0, kPowerOn), kDone);
  EXPECT_EQ(Get(kAnswerToReset, 100), ToHex((atr + atr).substr(0, 32)));
  EXPECT_EQ(Get(kHistory, 100), ToHex(atr.substr(5)));
}
TEST_P(EachMaker, NoDamagedAnswerIsTakenForOne) {
  auto good = maker->Passes(apdu, X("1122 9000")).front();
  auto frame = good.answers.substr(1), wrongCheck = frame;
  wrongCheck.back() ^= 1;
  for (auto& damaged : {wrongCheck, frame.substr(0, frame.size() - 3)}) {
    pinpad.Plays({{good.expects, kAck + damaged}});
    if (GetParam() == kVerifone) pinpad.Plays({{kNak, wrongCheck}, {kNak, wrongCheck}, {kNak, wrongCheck}, {kEot}});
    EXPECT_EQ(Transmit(apdu), "-12") << ToHex(damaged);
  }
  pinpad.Plays({{maker->Shows("A").front().expects, kNak}});
  EXPECT_EQ(PP_iDisplay("A"), kLineError);
}

// ---- the handle, and detection

TEST_F(ZorvicTest, RefusesWhatComesOutOfTurn) {
  EXPECT_EQ(PP_iClose(), kNotOpen);
  EXPECT_EQ(PP_iDisplay("A"), kNotOpen);
  EXPECT_EQ(PP_pszIdentification(), nullptr);
  EXPECT_EQ(PP_iConfig(nullptr), kBadArgument);
  PP_iConfig("/dev/null");
  EXPECT_EQ(PP_iOpen(), kLineError);
  PP_iConfig(pinpad.Port());
  Open(verifone);
  EXPECT_EQ(PP_iOpen(), kAlreadyOpen);
  EXPECT_EQ(PP_iConfig("1"), kAlreadyOpen);
  EXPECT_EQ(PP_iSCPower(5, kPowerOn), kBadSlot);
  EXPECT_EQ(PP_iSCPower(-1, kPowerOn), kBadSlot);
  EXPECT_EQ(PP_iSCPower(0, 3), kBadArgument);
  EXPECT_EQ(Verify(), "-1");
  EXPECT_EQ(StartVerification(3), kBadArgument);
  EXPECT_EQ(GetPin("0123456789ABCDEF"), "-9");

  EXPECT_EQ(PP_iClose(), kDone);
  EXPECT_EQ(PP_iHasVerifyPIN(0), kDone);
  EXPECT_EQ(PP_iOpen(), kDone);  // and asks nothing: the maker is known
}
TEST_F(ZorvicTest, TriesAllMakersWhenTheNamedOneDoesNotAnswer) {
  auto refused = [](const std::string& frame) { return Script{{frame, kNak}}; };
  auto others = refused(X("0F 3131 0E 0E")) + refused(Stx("72")) + Script{{kEot}} + refused(Plain("I"));
  pinpad.Plays(Identifies("GIN000006GERTEC") + refused(Counted("MK07 \x1C")) + others + (maker = &gertec)->Probed());
  EXPECT_EQ(PP_iOpen(), kDone);
  EXPECT_EQ(BrandCode(), kGertec);
}
TEST_F(ZorvicTest, BelievesNoDamagedIdentification) {
  auto wrongCheck = Identifies("GIN000006GERTEC");
  wrongCheck.pop_back();
  wrongCheck.back().answers.back() ^= 1;
  auto onlyAtSecondTry = Script{{wrongCheck[0].expects, kNak}} + wrongCheck;
  for (auto& identification : {onlyAtSecondTry, Identifies("GIN000999GERTEC")}) {
    PP_iClose();
    PP_iConfig(pinpad.Port());
    pinpad.Plays(identification + verifone.Probed());
    EXPECT_EQ(PP_iOpen(), kDone);
    EXPECT_STREQ(PP_pszIdentification(), "");
    EXPECT_EQ(BrandCode(), kVerifone);
  }
}
TEST_F(ZorvicTest, AFullQueueLosesItsOldestKey) {
  Open(gertec);
  EXPECT_EQ(PP_iWaitKey(1, 0), kNotSupported);
  pinpad.Plays({{X("02 08 4D4B3039 03 06"), "C#?AXY" + std::string(251, '*') + kAck}});
  EXPECT_EQ(PP_iAbort(), kDone);
  for (int key : {0, 8, 1, 2}) EXPECT_EQ(PP_iWaitKey(1, 0), key);
  for (int i = 0; i < 251; ++i) ASSERT_EQ(PP_iWaitKey(1, 0), 35);
  EXPECT_EQ(PP_iWaitKey(1, 0), kTimeOut);
}

// ---- each maker's own

using Outcomes = std::initializer_list<std::pair<std::string, const char*>>;  // of an answer's text

TEST_F(ZorvicTest, IngenicoCardsAndStripes) {
  Open(ingenico);
  for (auto& [data, outcome] : Outcomes{{"12", "-3"}, {"14", "-32"}, {"01", "-12"}, {"00", "-12"},
           {"00 FF 9000", "-12"}, {"00 01 90", "-12"}, {"00 02 9000 77", "9000"}}) {
    auto command = X("02 46464135 3330333034323332333033313330343333303330 03 75");
    pinpad.Plays({{command, kAck + Stx("FFA5" + Twice(X(data)))}, {kAck}});
    EXPECT_EQ(Transmit(apdu), outcome) << data;
  }
  pinpad.Plays(ingenico.Asked("FFB6" + Twice(X("00B2010C10")), "FFB6" + Twice(X("00 02 9000"))));
  EXPECT_EQ(Transmit(X("00B2010C10"), 1), "9000");
  EXPECT_EQ(Get(771), "-8");

  pinpad.Plays(ingenico.Asked("8A0", "8A") + ingenico.Asked("83", "84 \x1C") + ingenico.Asked("83", "84 \x1C 0000=99"));
  EXPECT_EQ(PP_iMagCardWait(10, 0), kDone);
  EXPECT_EQ(PP_iMagCardRead(0, 0, 0), kBadArgument);
  pinpad.Plays(Saying(ingenico.Told("72"), Stx("FF83" + Twice("\x3E"))) + ingenico.LooksForKey(false));
  EXPECT_EQ(PP_iAbort(), kDone);
  EXPECT_EQ(PP_iMagCardRead(0, 0, 0), kNothing);
  EXPECT_EQ(PP_iWaitKey(1, 0), 8);  // pressed while the command before was sent
}
TEST_F(ZorvicTest, IngenicoVerifiesAPin) {
  Open(ingenico);
  pinpad.Plays(ingenico.Told("FF8430343043SENHA" + std::string(27, '\0')) + ingenico.Shows("SENHA", ""));
  EXPECT_EQ(StartVerification(), kDone);
  EXPECT_EQ(Verify(), "1");
  pinpad.Plays({{"", Stx("FF84" + Twice("\x3D"))}, {kAck}});
  EXPECT_EQ(Verify(), "-4");
  pinpad.Plays(Script{{"", Stx("FF84" + Twice("\x3F"))}, {kAck}} +
               ingenico.Asked("FFAA303032303030383002", "FFAA" + Twice(X("00 02 63C2"))));
  EXPECT_EQ(Verify(), "63C2");
  EXPECT_EQ(Verify(), "-1");
}

TEST_F(ZorvicTest, GertecCards) {
  Open(gertec);
  for (auto& [answer, outcome] : Outcomes{{"SC07001", "0"}, {"SC0704", "-34"}, {"SC0709", "-7"}, {"SC", "-7"}}) {
    pinpad.Plays(gertec.Asked("SC070", answer));
    EXPECT_EQ(std::to_string(PP_iSCPower(0, kPowerOn)), outcome) << answer;
  }
  auto command = X("02 0011 5343303930 C0A40000020002 03 5D");
  for (auto& [answer, outcome] : Outcomes{{"SC09002", "-33"}, {"SC09010", "-12"}, {"SC09000", "-12"}, {"", "-12"}}) {
    pinpad.Plays(
        Script{{command, kNak}} + gertec.Told("SC151") + Script{{command, kAck + Counted(answer, true)}, {kAck}});
    EXPECT_EQ(Transmit(X("C0A40000020002")), outcome) << answer;
  }
  pinpad.Plays({{command, kAck + X("02 0000")}});  // a length that does not even cover itself
  EXPECT_EQ(Transmit(X("C0A40000020002")), "-12");
}
TEST_F(ZorvicTest, GertecPins) {
  Open(gertec);
  auto command =
      "MK02    111122223337\x1F"
      "0123456789ABCDEF0412NDIGITE A SENHA  \x1FNO TECLADO      \x1F ";
  pinpad.Plays(gertec.Asked(command, "MK02000401AB") + gertec.Asked(command, "MK020") + gertec.Told(command) +
               gertec.Told("MK09"));
  for (auto outcome : {"4142", "-12", "-12"}) EXPECT_EQ(GetPin("0123456789ABCDEF00"), outcome);

  pinpad.Plays(gertec.Told("MK2100200080020412\x1FSENHA           \x1F                \x1FR$ 10,00"));
  EXPECT_EQ(StartVerification(), kDone);
  EXPECT_EQ(Verify(), "1");
  for (auto& [answer, outcome] : Outcomes{{"MK", "-12"}, {"MK21009000", "9000"}}) {
    pinpad.Plays({{"", Counted(answer)}, {kAck}});
    EXPECT_EQ(Verify(), outcome);
  }
}

TEST_F(ZorvicTest, DioneEventsAndPins) {
  Open(dione);
  pinpad.Plays({{Plain(X("82 01") + apdu), kAck + dione.Reports(true) + dione.Cancels() + Plain(X("82 11"))}});
  EXPECT_EQ(Transmit(apdu), "-33");
  EXPECT_EQ(Get(kPresence), "02");
  EXPECT_EQ(PP_iWaitKey(1, 0), kCancelled);

  EXPECT_EQ(GetPin("0123456789AB"), "-2");
  auto rest = "    111122223337999DIGITE A SENHA  NO TECLADO" + std::string(18, ' ');
  auto key = X("0123456789ABCDEF"), single = "P\x03" + key + rest;
  pinpad.Plays(dione.Asked(single, X("50 00 0000 1122334455667788")) + dione.Asked(single, X("50 00")) +
               dione.Told("P\x43" + key + key + rest) + dione.Closes());
  EXPECT_EQ(GetPin("0123456789ABCDEF0123"), "1122334455667788");
  EXPECT_EQ(GetPin("0123456789ABCDEF"), "-12");
  EXPECT_EQ(GetPin("0123456789ABCDEF0123456789abcdef"), "-12");  // nobody types

  pinpad.Plays(dione.Told(X("83 01 00200080 02") + "SENHA"));
  EXPECT_EQ(StartVerification(), kDone);
  EXPECT_EQ(Verify(), "1");
  for (auto& [answer, outcome] :
      Outcomes{{"83 12", "-34"}, {"83 01", "-4"}, {"83 00 90", "-12"}, {"83 00 9000", "9000"}}) {
    pinpad.Plays({{"", Plain(X(answer))}});
    EXPECT_EQ(Verify(), outcome) << answer;
  }
}

TEST_F(ZorvicTest, VerifoneCardsAndKeys) {
  Open(verifone);
  auto command = "I1400\x05" + apdu;
  for (auto& [answer, outcome] : Outcomes{{"I14B", "-2"}, {"I141", "-7"}, {"I14", "-12"}, {"I140\x01\x90", "-12"},
           {"I140\xFF\x90\x01\x01"
            "A",
               "-12"}}) {
    pinpad.Plays(verifone.Asked(command, answer));
    EXPECT_EQ(Transmit(apdu), outcome) << ToHex(answer);
  }
  pinpad.Plays({{Stx("I050"), kAck + "\2I051\3?"}, {kNak, Stx("I051")}, {kAck}});  // good at the second try
  EXPECT_EQ(Get(kPresence), "02");

  pinpad.Plays(verifone.Asked("Z441", "Z4409#") + verifone.Asked("Z441", "Z44037*C") + verifone.LooksForKey(false) +
               verifone.LooksForKey(false));
  for (int key : {-12, 8, 3, -3}) EXPECT_EQ(PP_iWaitKey(1, 0), key);
}
TEST_F(ZorvicTest, VerifoneVerifiesAPin) {
  Open(verifone);
  pinpad.Plays(verifone.Told("I07000200080021030SENHA") + Script{{kNak}, {kNak}, {kNak}, {kEot}});
  EXPECT_EQ(StartVerification(), kDone);
  EXPECT_EQ(Verify(), "1");
  for (auto& [answer, outcome] : Outcomes{{"I07C", "-4"}, {"I072", "-32"}, {"I07090", "-12"}, {"I0709000", "9000"}}) {
    EXPECT_EQ(pinpad.Rest(), "");
    pinpad.Plays({{"", Stx(answer)}, {kAck}});
    EXPECT_EQ(Verify(), outcome) << answer;
  }
}

}  // namespace zorvic
