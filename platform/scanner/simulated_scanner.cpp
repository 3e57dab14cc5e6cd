// A scanner played from "Scanner.ini" in the program folder. Each section is a cheque; they are scanned in turn, and
// after the last one the first again. Without a section no document is there.
//
//   CMC7=...               the line; without it none is read
//   Front=2049, Rear=700   sizes of the images, whose bytes count up from 1 and from 2, modulo 251; without: no image
//   Open=6, Scan=17, Close=7   that step fails with this code
//
// "Scanner.log" gets a line for each call. It also tells whose turn it is, since nothing outlives a load.
#include <fstream>

#include "platform/base/base.h"
#include "platform/scanner/atpsal.h"

FILE_VERSION("1.0.0.0")

constexpr int SAL_ERROR_ALREADYOPEN = 4, SAL_ERROR_ALREADYCLOSED = 5, SAL_ERROR_CLOSED = 8, SAL_ERROR_NODOCUMENT = 17;
constexpr auto kScript = "Scanner.ini", kLog = "Scanner.log";

static bool isOpen = false;
static std::string cheque, line;  // its section; its CMC7

static void Log(const std::string& call) { std::ofstream(PathForWriting(kLog), std::ios::app) << call << '\n'; }
static int Scripted(const char* key, int otherwise = 0) { return int(IniFile(kScript).Number(cheque, key, otherwise)); }

static std::string NextCheque() {
  std::size_t turn = 0;
  std::ifstream log(PathForWriting(kLog));
  for (std::string call; std::getline(log, call);) turn += call.starts_with("open");
  auto cheques = IniFile(kScript).Sections();
  return cheques.empty() ? "" : cheques[turn % cheques.size()];
}
static char* Image(const char* key, unsigned first, std::uint32_t& size) {
  int wanted = Scripted(key, -1);
  if (wanted < 0) return nullptr;
  size = std::uint32_t(wanted);
  auto* image = new char[size];
  for (std::uint32_t i = 0; i < size; ++i) image[i] = char((first + i) % 251);
  return image;
}

int SAL_Open(int device) {
  if (isOpen) return SAL_ERROR_ALREADYOPEN;
  cheque = NextCheque();
  Log("open " + std::to_string(device));
  isOpen = Scripted("Open") == 0;
  return Scripted("Open");
}
int SAL_IsOpen() { return isOpen; }

int SAL_Scan(char** front, std::uint32_t* frontSize, char** rear, std::uint32_t* rearSize, char** cmc7) {
  Log("scan");
  if (int error = !isOpen ? SAL_ERROR_CLOSED : cheque.empty() ? SAL_ERROR_NODOCUMENT : Scripted("Scan")) return error;
  *front = Image("Front", 1, *frontSize);
  *rear = Image("Rear", 2, *rearSize);
  line = IniFile(kScript).Text(cheque, "CMC7");
  *cmc7 = line.empty() ? nullptr : line.data();
  return 0;
}
int SAL_Eject() {
  Log("eject");
  return 0;
}
int SAL_Close() {
  Log("close");
  if (!isOpen) return SAL_ERROR_ALREADYCLOSED;
  isOpen = Scripted("Close") != 0;
  return Scripted("Close");
}
int SAL_Free(void* image) {
  Log("free");
  delete[] static_cast<char*>(image);
  return 0;
}
const char* SAL_GetMessage(int result) { return result == 0 ? "" : "simulated error"; }
