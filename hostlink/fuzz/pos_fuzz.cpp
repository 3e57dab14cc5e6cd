// A request of the POS, whatever it holds: it is taken or refused with one answer, and no line of it gets into the
// answer that the POS would take for another one.
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

#include "hostlink/kalvor.h"
#include "platform/base/base.h"

namespace fs = std::filesystem;

static const std::string folder = "/dev/shm/pos-fuzz-" + std::to_string(getpid()) + "/";

static void Begin() {
  auto program = fs::read_symlink("/proc/self/exe").parent_path();
  for (auto name : {"", "Req", "Resp"}) fs::create_directories(folder + name);
  fs::create_symlink(program / "Audit.so", folder + "Audit.so");
  std::ofstream(folder + "Cliente.ini") << "[CLIENTTRIVO]\nTerminal=QZ000001\nEmpresa=00000123\nEnd_TCP=127.0.0.1\n"
                                           "le=Req\ngrava=Resp\n";
  std::ofstream(folder + "Kalvor.ini") << "[Host]\nPorta=1\n";  // no host: none is needed to read a request
  UseFolder(folder);
  if (KalvorInicializa(nullptr, 1) != -404) std::abort();
  std::atexit([] { fs::remove_all(folder); });
  std::ofstream(folder + "Req/Dorsel.001") << "000-000 = CRT\n999-999 = 0\n";
  if (KalvorLeArquivo(nullptr) != 3) std::abort();  // "Inicializa=0" goes on with a request of the same POS
}

static void CheckLines(const std::string& file) {
  std::ifstream in(folder + file, std::ios::binary);
  std::string line, last;
  while (std::getline(in, line)) {
    auto name = line.substr(0, line.find(" = "));  // "003-000"; "518-1000" is the thousandth of a list
    bool named = name.size() >= 7 && name.size() < line.size() && name.find('-') == 3;
    if (!named || name.find_first_not_of("0123456789-") != name.npos || line.find('\r') != line.npos) std::abort();
    last = line;
  }
  if (!last.empty() && last != "999-999 = 0") std::abort();
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static unsigned runs = 0;
  if (runs++ == 0) Begin();
  if (runs % 20'000 == 0) fs::remove_all(folder + "Audit"), fs::create_directory(folder + "Audit");

  bool whole = size % 8 != 0;  // mostly, or each would wait for the rest
  {
    std::ofstream out(folder + "Req/Dorsel.001", std::ios::binary);
    out.write(reinterpret_cast<const char*>(data), std::streamsize(size));
    if (whole) out << "\n999-999 = 0\n";
  }
  int code = KalvorLeArquivoEx(size % 5 == 0 ? "Inicializa=0" : "");
  if (whole && fs::exists(folder + "Req/Dorsel.001")) std::abort();
  CheckLines("Resp/Dorsel.STS");
  KalvorGravaArquivo();
  if (code >= 0 && KalvorRespondida() != 1) std::abort();
  CheckLines("Resp/Dorsel.001");
  for (auto left : {"Resp/Dorsel.001", "Resp/Dorsel.STS", "Req/Dorsel.001"}) fs::remove(folder + left);
  return 0;
}
