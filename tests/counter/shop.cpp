#include "tests/counter/shop.h"

#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <stdexcept>

#include "platform/base/base.h"
#include "tests/counter/diary.h"

namespace counter {

namespace fs = std::filesystem;

constexpr auto kSettings = R"(
  Cliente.ini [CLIENTTRIVO]
  Terminal=QZ000001 ; Empresa=00000123 ; End_TCP=127.0.0.1 ; VERSAO=1.0.0.0 ; SO=WIN ; PortaPIN=1 ; TipoPIN=Pinpad
  le=Req ; grava=Resp ; nome=Dorsel ; ext=001
  [TODOS] PermiteDigitarCartaoCredito=0 ; PermiteDebitoDigitado=0
  [FUNCOES_OPCIONAIS] CorvelInstalado=NAO
  Kalvor.ini [Host] TempoResposta=20 ; TempoInterno=20
)";

static void Set(const std::string& settings) {
  std::string file = "Cliente.ini", section;
  for (auto line : LinesOf(FromUtf8(settings))) {
    auto equals = line.find('=');
    if (auto open = line.find('['), close = line.find(']'); open < close && close < equals) {
      if (open > 0) file = Trim(line.substr(0, open));
      section = line.substr(open + 1, close - open - 1);
      line = Trim(line.substr(close + 1));
      equals = line.find('=');
    }
    if (line.empty()) continue;
    if (equals == line.npos || section.empty()) throw std::invalid_argument("not FILE [SECTION] KEY=VALUE: " + line);
    IniFile(file).Set(section, line.substr(0, equals), line.substr(equals + 1));
  }
}

// The build lists beside each test program what it has made for it. Whatever else happens to be built is not there, and
// the sample shop's "Modulo.ini" keeps only the modules that are.
static void Install() {
  auto list = fs::read_symlink("/proc/self/exe").string() + ".files";
  if (!fs::exists(list)) throw std::runtime_error(list + " is missing");
  for (fs::path file : Split(Get(list))) {
    auto name = (file.parent_path().filename() == "Modulos" ? "Modulos/" : "") + file.filename().string();
    if (file.extension() == ".ini")
      Put(name, Get(file));
    else if (!Exists(name))
      fs::create_symlink(file, ProgramFolder() + name);
  }
  // What is the same on each day of this test program is found out once: what its modules serve, and the versions of
  // all files, which the base library then knows.
  static std::string served;
  if (served.empty()) {
    for (auto& file : Split(Get(list))) GetBuildInfo(file);
    IniFile modules("Modulo.ini");
    for (auto& section : modules.Sections())
      if (auto file = modules.Text(section, "Modulo"); !file.empty() && FindFile(file).empty())
        modules.EraseSection(section);
    modules.Save();
    served = Get("Modulo.ini");
  }
  Put("Modulo.ini", served);
}

Shop::Shop(const Case& c) {
  bool memory = access("/dev/shm", W_OK) == 0;  // where the journals do not wait for a disk
  std::string folder = (memory ? "/dev/shm" : fs::temp_directory_path()) / "counter-XXXXXX";
  if (!mkdtemp(folder.data())) throw std::runtime_error("no folder " + folder);
  UseFolder(folder);
  for (auto* name : {"Req", "Resp", "Modulos", kOwnFolder}) fs::create_directory(ProgramFolder() + name);
  Install();
  Put("Operador.cfg", "ANA" + std::string(27, '\0') + "3" + std::string(4, '\0'));
  Set(kSettings);
  for (auto* customer : Customers(c)) {
    for (auto& [name, content] : customer->files) Put(name, content);
    Set(customer->settings);
    for (auto& name : customer->without)
      if (!fs::remove(FindFile(name))) throw std::invalid_argument("the shop has no " + name + " to do without");
  }
}
Shop::~Shop() {
  if (!keep) fs::remove_all(ProgramFolder());
  UseFolder("");
}

Lines PinpadScript(const std::string& script) {
  auto lines = LinesOf(script);
  auto isCard = [](auto& line) { return line.starts_with("cartao"); };
  if (std::none_of(lines.begin(), std::ranges::find(lines, "[segundo]"), isCard)) lines.insert(lines.begin(), "cartao");
  for (auto& line : lines)
    if (isCard(line) && !Contains(line, "retira=")) line = "cartao retira=0" + line.substr(std::strlen("cartao"));
  return lines;
}

}  // namespace counter
