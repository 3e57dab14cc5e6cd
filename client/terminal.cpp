#include "client/terminal.h"

#include <filesystem>

#include "client/config.h"
#include "client/notices.h"
#include "client/requests.h"
#include "pinpad/package/pinpad.h"
#include "platform/forms/boxes.h"

namespace client {

constexpr auto kAberturaPendente = "DeveRealizarAberTerm";

static Notice& SemTerminal() {
  static auto& aviso = *new Notice;  // forms must end before the last statics do
  return aviso;
}
static bool fechado = false;  // as far as the client knows. A module may have opened it
static void MarcaAbertura(bool pendente) {
  IniFile cliente("Cliente.ini");
  pendente ? cliente.Set(TODOS, kAberturaPendente, "1") : cliente.EraseKey(TODOS, kAberturaPendente);
  fechado = pendente;
  if (!pendente) SemTerminal().Hide();
}
void ConfereAbertura() {
  if (!fechado || IniFile("Cliente.ini").Flag(TODOS, kAberturaPendente)) return;
  fechado = false;
  SemTerminal().Hide();
}

void EncerraPrograma() {
  DestroiHandlePinpad();
  Application.Terminated = true;
}

// ---- the start

static std::string Falha(int resultado) {
  if (resultado == 0) return "";
  if (resultado == -1) return Formata(Msg(191), {resultado});
  if (resultado <= -1000 && resultado >= -1004) {
    constexpr const char* kArquivos[] = {"Audit.so", "Campos.def", "Pdv.def"};
    auto motivo = resultado == -1004   ? Msg(2560)
                  : resultado == -1003 ? Msg(2559)
                                       : Formata(Msg(2558), {kArquivos[-1000 - resultado]});
    return Formata(Msg(215), {resultado}) + "\n" + motivo;
  }
  if (resultado == -1005) return Msg(946);
  return resultado == -404 ? LeCampo(DORSEL_MENSAGEM_OPERADOR) : Msg(945);
}

bool InicializaComunicacaoHost(int modo, bool reinicializa) {
  int resultado = [&] {
    Aviso aviso(AvisoConectando());
    auto arquivo = ProgramFolder() + "Cliente.ini";
    return reinicializa ? KalvorReInicializa(arquivo.c_str(), KalvorCode(modo))
                        : KalvorInicializa(arquivo.c_str(), KalvorCode(modo));
  }();
  // Only a host link that has started delivers what is owed. One that has not would never take a request, and a second
  // program must leave alone what the first one owes.
  int devidas = resultado != -1 && resultado > -1000 ? KalvorIniciaTransacao() : -1;
  bool serve = devidas >= 0;
  if (serve) MarcaAbertura(resultado != 0);
  auto texto = Falha(resultado);
  if (serve && !texto.empty()) {  // the next sale opens the terminal, whether somebody has read this or not
    SemTerminal().Show(texto, TextosDoPrograma().TITULO_APLICACAO);
  } else if (!texto.empty()) {
    CapturaErro(nullptr, std::runtime_error(texto));  // also when nobody is there to read it
    Caixa(texto);
    DevolveFoco();
  }
  static auto& aviso = *new Notice;  // forms must end before the last statics do
  devidas > 0 ? aviso.Show(Formata(Msg(2561), {devidas}), TextosDoPrograma().TITULO_APLICACAO) : aviso.Hide();
  if (!serve) EncerraPrograma();
  return serve;
}

Abertura TestaAbertura(
    const std::string& terminal, const std::string& empresa, const std::vector<std::string>& enderecos) {
  const auto gravada = ProgramFolder() + "Cliente.ini", teste = ProgramFolder() + "Teste.ini";
  struct Volta {  // also after an error: the shop goes on selling with what it has saved
    const std::string &gravada, &teste;
    ~Volta() {
      std::error_code ausente;
      std::filesystem::remove(teste, ausente);
      // One that is still owed stays so: the next request makes it, and learns the pinpad's state.
      if (KalvorReInicializa(gravada.c_str(), 0) != 0) MarcaAbertura(true);
    }
  } volta{gravada, teste};
  Abertura abertura;
  for (auto& endereco : enderecos) {  // one at a time: the host link does not tell which one it has reached
    std::filesystem::copy_file(gravada, teste, std::filesystem::copy_options::overwrite_existing);
    IniFile ini(teste);
    for (auto& [chave, valor] : {std::pair<const char*, std::string>("Terminal", terminal), {"Empresa", empresa},
             {"End_TCP", endereco}, {"End_TCP2", ""}, {"End_TCP3", ""}})
      ini.Set(CLIENTTRIVO, chave, valor);
    ini.Save();
    abertura = {KalvorReInicializa(teste.c_str(), 0), endereco};
    if (abertura.resultado == 0) break;
  }
  return abertura;
}

// ---- before a request

bool RealizaAberturaTerminal() {
  if (!IniFile("Cliente.ini").Flag(TODOS, kAberturaPendente)) return true;
  Aviso aviso(AvisoConectando());
  if (KalvorPingTrivo() < 0) {
    if (Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR)).empty()) PresetaRecusa();
    return false;
  }
  AtualizaServicoR01_12();
  MarcaAbertura(false);
  AtualizaEstadoPinpad();
  PresetaRecusa();  // the steps above may have left texts of their own
  return true;
}

void AtualizaEstadoPinpad() {
  auto estado = LeCampo(KALVOR_PINPAD_DISPONIVEL);
  bool disponivel = estado.empty() ? MsgPadrao() == 0 : estado == "1";
  Grava(KALVOR_PINPAD_DISPONIVEL, disponivel ? "1" : "0");
  if (!disponivel && !IniFile("Cliente.ini").Flag(TODOS, "PermiteDebitoDigitado")) configuracao.btDebito = false;
  TestaMarlo(&Progresso());
  TestaCorvel(&Progresso());
}

}  // namespace client
