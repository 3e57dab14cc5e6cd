// Reads the settings of the shop. Keys stand in a file of their own, since the client program copies every line of
// "Cliente.ini" into the audit.
#include "hostlink/settings.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <stdexcept>

#include "hostlink/built_in_keys.h"
#include "platform/base/base.h"

namespace hostlink {

Settings settings;

static const char kOwnFile[] = "Kalvor.ini", kClient[] = "CLIENTTRIVO";

// Nobody but the program's own user may read the keys.
static void ProtectOwnFile(bool create) {
  auto file = PathForWriting(kOwnFile);
  int opened = open(file.c_str(), O_RDONLY | O_CLOEXEC | (create ? O_CREAT : 0), 0600);
  if (opened < 0) return;
  fchmod(opened, 0600);
  close(opened);
}

static PosFiles FilesOf(std::string read, std::string write, const std::string& name, const std::string& ending) {
  for (auto* folder : {&read, &write})
    if (!folder->ends_with('/') && !folder->ends_with('\\')) *folder += '/';
  return {PathForWriting(read + name + "." + ending), PathForWriting(write + name + "." + ending),
      PathForWriting(write + name + ".STS")};
}
static std::vector<PosFiles> ReadPosFiles(const IniFile& ini) {
  auto text = [&](const char* key, const std::string& fallback) {
    auto value = ini.Text(kClient, key);
    return value.empty() ? fallback : value;
  };
  auto read = text("le", "C:\\Client\\Req"), write = text("grava", "C:\\Client\\Resp"), name = text("nome", "Dorsel"),
       ending = text("ext", "001");
  std::vector files{FilesOf(read, write, name, ending)};
  auto second = FilesOf(text("leAux", read), text("gravaAux", write), text("nomeAux", name), ending);
  if (second.request != files[0].request) files.push_back(second);
  return files;
}

static Key ReadKey(const IniFile& ini, const char* name, const BuiltInKey& builtIn) {
  auto digits = ini.Text("Chaves", name);
  if (digits.empty()) return builtIn;
  auto key = KeyFromHex(digits);
  return key ? *key : throw std::runtime_error(std::string("Kalvor.ini: the key ") + name + " has not 16 digits");
}

bool ReadSettings(const std::string& file) {
  if (access(FindFile(file).c_str(), R_OK) != 0) return false;
  IniFile client(file);
  settings.terminal = client.Text(kClient, "Terminal");
  settings.company = client.Text(kClient, "Empresa");
  settings.version = client.Text(kClient, "VERSAO");
  settings.posFiles = ReadPosFiles(client);
  bool several = client.Flag(kClient, "PermiteAcessoMultiplosTrivos");
  settings.line.addresses = {client.Text(kClient, "End_TCP"), several ? client.Text(kClient, "End_TCP2") : "",
      several ? client.Text(kClient, "End_TCP3") : ""};
  settings.line.firstAddress = 0;

  ProtectOwnFile(false);
  IniFile own(kOwnFile);
  auto seconds = [&](const char* key, int usual) {
    auto value = own.Number("Host", key, usual);
    return value > 0 && value <= 3600 ? int(value) : usual;
  };
  auto port = own.Number("Host", "Porta");
  settings.line.port = port > 0 && port < 65536 ? int(port) : 4096;
  settings.line.connectTime = seconds("TempoConexao", 10);
  settings.line.replyTime = seconds("TempoResposta", 45);
  settings.line.ownTime = seconds("TempoInterno", 15);
  settings.receiptCopies = int(std::clamp(own.Number("Cupom", "Vias"), 0LL, 99LL));
  settings.answersAreTaken = own.Flag("Pdv", "ApagaResposta", true);
  for (int i = 0; i < 2; ++i) settings.openingPrefix[i] = own.Text("Abertura", "Prefixo" + std::to_string(i));
  return true;
}
void ReadKeys() {
  IniFile own(kOwnFile);
  settings.line.key = ReadKey(own, "Host", kHostKey);
  settings.fileKey = ReadKey(own, "Arquivos", kFileKey);
  settings.pinKey = ReadKey(own, "Pin", kPinKey);
}

void KeepOpeningPrefix(int which, const std::string& text) {
  ProtectOwnFile(true);
  IniFile own(kOwnFile);
  own.Set("Abertura", "Prefixo" + std::to_string(which), text);
  own.Save();
  settings.openingPrefix[which] = text;
}

}  // namespace hostlink
