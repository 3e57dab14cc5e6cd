// For tests: a program folder of its own, a script for the simulated pinpad, and the exports by their names.
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string>

#include "pinpad/device/quelvo.h"
#include "platform/base/base.h"

inline const SharedLibrary& Quelvo() {
  static const SharedLibrary library(PROGRAM_FOLDER "/Quelvo.dll");
  return library;
}
#define PP(name) (static_cast<decltype(&name)>(Quelvo().Entry(#name)))

class PinpadTest : public testing::Test {
 protected:
  PinpadTest() {
    char name[] = "/tmp/pinpad-test-XXXXXX";
    folder = mkdtemp(name);
    UseFolder(folder);
    setenv("PERNAVO_LOG", (folder + "/pinpad.log").c_str(), 1);
    unsetenv("PERNAVO_SCRIPT");
  }
  ~PinpadTest() override {
    PP(PPDestroiHandle)(h);
    UseFolder("");
    std::filesystem::remove_all(folder);
  }

  void Script(const std::string& text) {
    std::ofstream(folder + "/script") << text;
    setenv("PERNAVO_SCRIPT", (folder + "/script").c_str(), 1);
  }
  PPHandle* Create(int accessType = 0, const char* parameters = "MAID=1", PPNotify* notify = nullptr,
      const std::string& library = PROGRAM_FOLDER "/Pernavo.dll") {
    return PP(PPCriaHandleCallback)(
        "00000001", "QZ000001", "COM1", 19200, "   LOJA TESTE", accessType, {}, library.c_str(), parameters, notify);
  }
  // An open pinpad for the script
  void Open(const std::string& script = "") {
    if (!script.empty()) Script(script);
    PP(PPDestroiHandle)(h);
    h = Create();
    ASSERT_NE(h, nullptr);
    ASSERT_EQ(PP(PPAbreComunicacaoPinPadEx)(h, "RemoveCartao=0"), 0);
  }

  static int Wait(const std::function<int()>& poll) {  // until it is over
    int result = 1;
    for (int polls = 0; (result == 1 || result == 2) && polls < 100; ++polls) result = poll();
    return result;
  }
  int ReadCard() {
    if (const int result = PP(PPIniciaObtemCartao)(h, "000000001000", 1)) return result;
    return Wait([&] { return PP(PPObtemCartao)(h, &track1, &track2, &track3, &chip, &text); });
  }
  int TakePin(const char* typedCard = "", const char* parameters = "") {
    if (const int result = PP(PPIniciaObtemSenhaEx)(h, "1000", typedCard, parameters)) return result;
    return Wait([&] { return PP(PPObtemSenha)(h, &block, &ksn, &text); });
  }
  // The host's answer about the card: service 3 holds the key, a service R has a chip card processed
  int Analyse(const std::string& service3 = kHostKey, const std::string& r = "") {
    auto input = [](const std::string& t) { return PPInput{t.data(), static_cast<int>(t.size())}; };
    return PP(PPAnalisaDadosCartao)(h, input("0005"), input(service3), {}, input(r), {}, {}, &text);
  }
  int ChipStep(const char* parameters = "") {
    if (const int result = PP(PPIniciaProcessaCartaoEx)(h, "1000", "", {}, parameters)) return result;
    return Wait([&] { return PP(PPProcessaCartao)(h, &pinTaken, &text); });
  }
  int FinishChip(const char* hostCode = "00") {
    return PP(PPFinalizaProcessoEx)(h, hostCode, {}, {}, &data, &scriptsRan);
  }
  int Field(int minimum, int maximum, const char* card = "", PPInput q012 = {}) {
    if (const int result = PP(PPIniciaObtemCampoPinPad)(h, minimum, maximum, "DIGITE", card, q012)) return result;
    return Wait([&] { return PP(PPObtemCampoPinPad)(h, &block, &text); });
  }
  int Command(int number, const char* command) {
    if (const int result = PP(PPIniciaComandoGenerico)(h, number, command)) return result;
    return Wait([&] { return PP(PPComandoGenerico)(h, &data); });
  }
  std::string Error() {
    PPBuffer<60> message;
    PP(PPObtemMensagemErro)(h, &message);
    return message.data;
  }

  std::string File(const std::string& name) {
    std::ifstream in(folder + "/" + name);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  bool Logged(const std::string& what) { return File("pinpad.log").find(what) != std::string::npos; }

  static constexpr const char* kHostKey = "50A1B2C3D4E5F60718QZ";

  std::string folder;
  PPHandle* h = nullptr;
  int pinTaken = 0, scriptsRan = 0;
  PPBuffer<1024> data;
  PPBuffer<128> track1, track3;
  PPBuffer<64> track2;
  PPBuffer<38> chip;
  PPBuffer<64> text;
  PPBuffer<25> block;
  PPBuffer<20> ksn;
};
