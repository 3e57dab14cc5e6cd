#include "client/startup.h"

#include "client/config.h"
#include "client/http_server.h"
#include "client/outside_program.h"
#include "client/request_loop.h"
#include "client/requests.h"
#include "client/splash.h"
#include "client/startup_audit.h"
#include "client/terminal.h"
#include "client/updater.h"
#include "client/virtual_keyboard.h"
#include "helpers/tessor/operator_record.h"
#include "pinpad/package/pinpad.h"

namespace client {

bool bClienteEmExecucao = true;

// ---- the delay that a shop may want, so that other programs start first

namespace {
struct TFrmInicializacao : TFrmMod {
  bool bInicializa = false, bCancela = false;
  Label lbAviso{pnCorpo, Msg(1506)}, lbTempo{pnCorpo};
  Panel pnBotoes{pnCorpo, Line};
  Button btInicializa{pnBotoes, Msg(1503), [this] { bInicializa = true; }, Msg(1504)};
  Button btCancela{pnBotoes, Msg(555), [this] { bCancela = true; }, Msg(1505)};

  TFrmInicializacao() {
    lbTitulo.Caption = Msg(1508);
    lbAviso.Large = lbTempo.Large = true;
  }
};
}  // namespace

static bool AguardaInicializacao() {
  constexpr long long kMaximo = 600;
  auto segundos = std::min(IniFile("ClienteTrn.ini").Number("Inicializacao", "TempoEspera"), kMaximo);
  if (segundos < 1) return true;
  auto janela = CreateForm<TFrmInicializacao>();
  janela->Show();
  for (auto i = segundos; i > 0 && !janela->bInicializa && !janela->bCancela; --i) {
    janela->lbTempo.Caption = Formata(Msg(1507), {i});
    for (int parte = 0; parte < 10 && !janela->bInicializa && !janela->bCancela; ++parte) Application.Sleep(100);
  }
  janela->Hide();
  if (janela->bCancela) FinalizaClienteTrivo();
  return !janela->bCancela;
}

// ---- the checks

static void IniciaDuravin() {
  static OutsideProgram duravin("Duravin.exe");
  if (UpperCase(IniFile("Cliente.ini").Text(CLIENTTRIVO, "Duravin", "NAO")) != "SIM") return;
  if (!VerificaProcessoAtivo("Duravin.exe") && !duravin.Start())
    MsgBox("Falha ao carregar Duravin.exe", "Erro de Inicialização"_w, bxError);
}

static bool Prepara() {
  Grava(KALVOR_RESULTADO_MODULO, "0");
  if (std::ranges::none_of(LeOperadores(), &RegistroOperador::Registrado)) CadastraPrimeiroOperador();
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
  if (!IniFile("Cliente.ini").Flag(TODOS, "DeveRealizarAberTerm")) AtualizaEstadoPinpad();
  return !Application.Terminated;
}

int Executa() {
  Application.Title = "Client Trivo";
  Application.OnException = CapturaErro;
  KalvorDefineEspera([] { Application.ProcessMessages(); });
  try {
    CarregaMsg();
  } catch (const std::exception& e) {
    MsgBox(e.what(), Application.Title, bxError);
    return 1;
  }
  NotaJanelaDoPDV();
  ConfiguraAtualizador();
  auto& splash = Janela<TFrmSplash>();
  if (AguardaInicializacao() && Prepara()) {
    HttpServer http(configuracao.Porta);
    Application.Run(splash);
  }
  Teclado().Fecha();
  DestroiHandlePinpad();
  return 0;
}

}  // namespace client
