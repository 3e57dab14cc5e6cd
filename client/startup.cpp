#include "client/startup.h"

#include <unistd.h>

#include "client/config.h"
#include "client/http/http_server.h"
#include "client/notices.h"
#include "client/outside_program.h"
#include "client/request_loop.h"
#include "client/requests.h"
#include "client/splash.h"
#include "client/startup_audit.h"
#include "client/terminal.h"
#include "client/updater.h"
#include "client/virtual_keyboard.h"
#include "helpers/operators/operator_record.h"
#include "pinpad/package/pinpad.h"
#include "platform/forms/boxes.h"

namespace client {

bool bClienteEmExecucao = true;

// ---- the delay that a shop may want, so that other programs start first

namespace {
struct TFrmInicializacao : TFrmContagem {
  Panel pnBotoes{pnCorpo, Line};
  Button btInicializa{pnBotoes, Msg(1503), [this] { ModalResult = mrOk; }, Msg(1504)};
  Button btCancela{pnBotoes, Msg(555), [this] { ModalResult = mrCancel; }, Msg(1505)};

  TFrmInicializacao() : TFrmContagem(Msg(1508), Msg(1506)) {}
};
}  // namespace

static bool AguardaInicializacao() {
  constexpr long long kMaximo = 600;
  auto segundos = std::min(IniFile("ClienteTrn.ini").Number("Inicializacao", "TempoEspera"), kMaximo);
  if (segundos < 1 || CreateForm<TFrmInicializacao>()->Conta(int(segundos)) == mrOk) return true;
  FinalizaClienteTrivo();
  return false;
}

// ---- the checks

static void IniciaDuravin() {
  static OutsideProgram duravin("Duravin.exe");
  if (UpperCase(IniFile("Cliente.ini").Text(CLIENTTRIVO, "Duravin", "NAO")) != "SIM") return;
  if (!VerificaProcessoAtivo("Duravin.exe") && !duravin.Start())
    MsgBox("Falha ao carregar Duravin.exe", "Erro de Inicialização"_w, bxError);
}

// Another account may have registered them. The checkout sells then, and only the protected functions are closed.
static void VerificaOperadores() {
  bool ilegivel = false;
  auto operadores = LeOperadores(&ilegivel);
  if (ilegivel) return CapturaErro(nullptr, std::runtime_error(std::string(kArquivoOperadores) + " cannot be read"));
  if (std::ranges::none_of(operadores, &RegistroOperador::Registrado)) CadastraPrimeiroOperador();
}

// Without it each sale with a card would end as if the operator had given it up. All others go on, read or not.
static void VerificaQuelvo() {
  static auto& aviso = *new Notice;  // forms must end before the last statics do
  if (TemPinpad() && !SharedLibrary("Quelvo.dll"))
    aviso.Show(Formata(Msg(2558), {"Quelvo.so"}), TextosDoPrograma().TITULO_APLICACAO);
}

// It holds the keys, so only the account that has made it reads it. The usual ones may do without it.
static void VerificaChaves() {
  if (auto arquivo = FindFile("Kalvor.ini"); !arquivo.empty() && access(arquivo.c_str(), R_OK) != 0)
    CapturaErro(nullptr, std::runtime_error("Kalvor.ini cannot be read by this account"));
}

static bool Prepara() {
  VerificaOperadores();
  VerificaChaves();
  if (Application.Terminated) return false;
  if (VerificaConfiguracaoMinima()) {
    IniciaDuravin();
    CarregaConfiguracao();
    if (!InicializaComunicacaoHost(1, false)) return false;
  } else {
    bClienteEmExecucao = false;
    MostraConfiguracao();
    bClienteEmExecucao = true;
    if (Application.Terminated || !VerificaConfiguracaoMinima()) return false;
  }
  Teclado().Habilita(IniFile("Cliente.ini").Flag(CLIENTTRIVO, "TecladoVirtualHabilitado"));
  AuditaInicio();
  VerificaQuelvo();
  if (!IniFile("Cliente.ini").Flag(TODOS, "DeveRealizarAberTerm")) AtualizaEstadoPinpad();
  return !Application.Terminated;
}

static void Trabalha() {
  CarregaMsg();
  NotaJanelaDoPDV();
  Notice::OnRead = DevolveFoco;
  ConfiguraAtualizador();
  auto& splash = Janela<TFrmSplash>();
  if (!AguardaInicializacao() || !Prepara()) return;
  HttpServer http(configuracao.Porta);
  Application.Run(splash);
  if (KalvorRespondida()) return;
  PresetaRecusa();  // the operator has ended the program at a window that stood for a request
  GravaArquivoRetorno();
}

int Executa() {
  Application.Title = "Client Trivo";
  Application.OnException = CapturaErro;
  KalvorDefineEspera([] { Application.ProcessMessages(); });
  int resultado = 0;
  try {
    Trabalha();
  } catch (const std::exception& e) {  // later errors end one step only
    CapturaErro(nullptr, e);
    MsgBox(e.what(), Application.Title, bxError);
    resultado = 1;
  }
  Teclado().Fecha();
  DestroiHandlePinpad();
  return resultado;
}

}  // namespace client
