#include "client/updater.h"

#include <atomic>
#include <optional>

#include "client/config.h"
#include "client/outside_program.h"
#include "client/requests.h"
#include "client/terminal.h"

namespace client {

constexpr auto kComando = "Atualiza_ClientTrivo.bat";
enum : unsigned char { kPronta = 1 };

static std::atomic<unsigned char> EstadoAtualizador = 0;  // the updater calls back whenever it likes
extern "C" {
static void CallbackAtualizador(unsigned char estado, const char*) { EstadoAtualizador = estado; }
}

struct Atualizador {
  SharedLibrary biblioteca{"Brinamo.dll"};
  int (*Configura)(const char* pasta, const char* terminal, const char* empresa, const char* versao,
      void (*callback)(unsigned char estado, const char* mensagem)) = biblioteca.Entry("ConfiguraAtualizador");
  void (*Responde)(int aceita, const char* comando) = biblioteca.Entry("RespondeAtualizacao");
  int (*Confirmacao)() = biblioteca.Entry("ObtemConfirmacaoAtualizacao");
};
static std::optional<Atualizador> atualizador;  // only while it is configured

void ConfiguraAtualizador() {
  if (!VerificaProcessoAtivo("Colvesa.exe")) return;
  atualizador.emplace();
  auto& a = *atualizador;
  if (a.Configura && a.Responde && a.Confirmacao) {
    CarregaConfiguracao();
    auto empresa = PreencherZerosEsquerda(configuracao.Empresa, 15);
    if (a.Configura(ProgramFolder().c_str(), configuracao.Terminal.c_str(), empresa.c_str(),
            TextosDoPrograma().VERSAO_DO_MODULO.c_str(), CallbackAtualizador) == 0)
      return;
  }
  atualizador.reset();
}

static bool Pronta() { return atualizador && EstadoAtualizador == kPronta; }
static bool Aceita() {
  atualizador->Responde(1, kComando);
  return atualizador->Confirmacao() == 1;
}

bool InstalaAtualizacaoAutomatica() {
  if (!configuracao.AtualizacaoAutomatica || !Pronta() || !Aceita()) return false;
  EncerraPrograma();
  return true;
}
bool OfereceAtualizacao() {
  if (!Pronta()) return false;
  if (Caixa(Msg(1452), bxYesNo | bxQuestion) != mrYes) {
    atualizador->Responde(0, "");
    return false;
  }
  if (!Aceita()) return false;
  PresetaRecusa(Msg(1453));
  GravaArquivoRetorno();
  EncerraPrograma();
  return true;
}

}  // namespace client
