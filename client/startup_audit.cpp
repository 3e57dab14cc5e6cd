#include "client/startup_audit.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

#include <filesystem>
#include <memory>

#include "client/config.h"
#include "client/requests.h"

namespace client {

constexpr auto kUltimaGravacao = "UltimaGravacaoInformacoesClient";

// The first address by which others reach this machine. Asking for its name could wait for a network that is down.
static std::string EnderecoIp() {
  ifaddrs* lista = nullptr;
  if (getifaddrs(&lista) != 0) return "";
  std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> libera(lista, freeifaddrs);
  for (auto* i = lista; i; i = i->ifa_next) {
    if (!i->ifa_addr || i->ifa_addr->sa_family != AF_INET || (i->ifa_flags & IFF_LOOPBACK)) continue;
    char ip[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(i->ifa_addr)->sin_addr, ip, sizeof ip);
    return ip;
  }
  return "127.0.0.1";
}
static void AuditaMaquina() {
  char nome[256] = "";
  gethostname(nome, sizeof nome - 1);
  GravaAudit(0, Formata("Nome micro : %s - IP : %s", {nome, EnderecoIp()}));
}

static void AuditaVersoes(const std::string& pasta, const std::string& final) {
  std::error_code ausente;
  for (auto& arquivo : std::filesystem::directory_iterator(pasta, ausente))
    if (arquivo.path().extension() == final)
      GravaAudit(0, arquivo.path().string() + " - Versao " + GetBuildInfo(arquivo.path().string()));
}

static void AuditaConfiguracao() {
  GravaArquivoIniTrace("Cliente.ini");
  GravaArquivoIniTrace("ClienteTrn.ini");
  IniFile("Cliente.ini").Set(CLIENTTRIVO, kUltimaGravacao, DateText(Today()));
}

void AuditaInicio() {
  AuditaMaquina();
  GravaAudit(0, "Modulo Principal - Versao " + TextosDoPrograma().VERSAO_DO_MODULO);
  AuditaVersoes(ProgramFolder(), ".bpl");
  AuditaVersoes(ProgramFolder() + "Modulos", ".bpl");
  AuditaVersoes(ProgramFolder(), ".so");
  AuditaConfiguracao();
}
void AuditaConfiguracaoDoDia() {
  auto dia = ParseDate(IniFile("Cliente.ini").Text(CLIENTTRIVO, kUltimaGravacao));
  if (dia && Today() > *dia) AuditaConfiguracao();
}

}  // namespace client
