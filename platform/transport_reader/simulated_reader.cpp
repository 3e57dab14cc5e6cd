// A reader played from the section [Reader] of "TransportReader.ini" in the program folder. Without that file it works,
// and a card lies on it.
//
//   Card=123456789, Balance=1234, Common=500, Data=CARTAO   what is read; Card=0: there is none
//   Open=1, Read=2, Write=7   that step fails with this code
//   Version=0                 it does not say that it is simulated, so nobody is warned that no real card is written
//
// The bytes of a top-up begin with its cents, as digits: they are added to Balance, in that file.
// "TransportReader.log" gets a line for each call that changes something.
#include <cstdlib>
#include <fstream>

#include "platform/base/base.h"
#include "platform/transport_reader/recharge_rpc.h"

FILE_VERSION("1.0.0.0")

constexpr auto kScript = "TransportReader.ini", kSection = "Reader";

static void Log(const std::string& call) {
  std::ofstream(PathForWriting("TransportReader.log"), std::ios::app) << call << '\n';
}
static std::uint32_t Scripted(const char* key, int otherwise = 0) {
  return std::uint32_t(IniFile(kScript).Number(kSection, key, otherwise));
}
static void Balances(std::uint32_t* balance, std::uint32_t* common) {
  *balance = Scripted("Balance", 1234);
  *common = Scripted("Common", 500);
}

std::uint8_t initApplication(const char* configuration, int) {
  Log(std::string("open ") + configuration);
  return std::uint8_t(Scripted("Open"));
}
std::uint8_t getVersionInfo(char*, int) { return std::uint8_t(Scripted("Version", 1)); }
std::uint8_t hasCard(std::uint32_t* card) { return (*card = Scripted("Card", 123456789)) == 0; }

std::uint8_t readCardSPTrans(std::uint32_t* card, std::uint32_t* balance, std::uint32_t* common, char* data) {
  if (auto error = hasCard(card) != 0 ? 1 : Scripted("Read")) return std::uint8_t(error);
  Balances(balance, common);
  IniFile(kScript).Text(kSection, "Data", "CARTAO").copy(data, kCardDataSize - 1);
  return 0;
}

std::uint8_t writeCardSPTrans(
    std::uint32_t*, const char* hexadecimal, char*, std::uint32_t* common, std::uint32_t* balance, std::uint32_t*) {
  Log(std::string("write ") + hexadecimal);
  auto bytes = FromHex(hexadecimal);
  if (auto error = !bytes ? 1 : Scripted("Write")) return std::uint8_t(error);
  Balances(balance, common);
  *balance += std::uint32_t(std::strtoul(bytes->c_str(), nullptr, 10));
  IniFile(kScript).Set(kSection, "Balance", std::to_string(*balance));
  return 0;
}

void closeApplication() { Log("close"); }
