// One message to the host and its answer, the terminal opening that may have to come first, and what follows from it.
#include <thread>

#include "common/requests.h"
#include "common/zarod.h"

PinpadHooks pinpadHooks;
static bool checksArePending = false;

namespace {
class Running {  // for what must not begin again before it has ended
 public:
  explicit Running(bool& flag) : flag_(flag), first_(!flag) { flag = true; }
  ~Running() {
    if (first_) flag_ = false;
  }
  explicit operator bool() const { return first_; }

 private:
  bool& flag_;
  bool first_;
};
}  // namespace

static void Show(ui::Label* label, const std::string& text) {
  if (label) label->Caption = text;
}

// ---- terminal opening: "Cliente.ini" says when one is due

static std::vector<std::string> DueOpening(std::string& prefixes) {
  IniFile ini("Cliente.ini");
  if (ini.Flag("TODOS", "DeveRealizarAberTerm")) return {"DeveRealizarAberTerm"};
  std::vector<std::string> keys;
  for (std::string kind : {"MAID", "CTLS"}) {
    if (!ini.Flag("TODOS", "DeveRealizarAberTermPref" + kind)) continue;
    prefixes += (keys.empty() ? "" : "<#>") + Formata("PrefixosAbertura[%d]=%s:1", {keys.size(), kind});
    keys.push_back("DeveRealizarAberTermPref" + kind);
  }
  return keys;
}
static bool OpensTerminal() {
  std::string prefixes;
  auto keys = DueOpening(prefixes);
  if (keys.empty()) return true;

  KeepFields before{KALVOR_REDE_DESTINO, DORSEL_CODIGO_TRANSACAO};
  Grava({{DORSEL_STATUS_TRANSACAO, "FF"}, {DORSEL_MENSAGEM_OPERADOR, ""}});  // of the query before it; this may fail
  if (!prefixes.empty() && KalvorConfigura(prefixes.c_str()) != 0) return false;
  if (KalvorPingTrivo() < 0) return false;

  if (pinpadHooks.AtualizaServicoR01_12) pinpadHooks.AtualizaServicoR01_12();
  IniFile ini("Cliente.ini");
  for (auto& key : keys) ini.EraseKey("TODOS", key);
  checksArePending = true;  // they would use the pinpad and the answer, which the sale has in use now
  return true;
}

// ---- the exchange

static bool Exchanges(const TDescritorTransacao& message, ui::Label* label) {
  int result = KalvorEnviarMensagemEx(&message);
  if (result != 0) return false;
  while ((result = KalvorAguardarMensagemEx()) == -1) {
    Show(label, Msg(43) + " " + LeCampo(KALVOR_TEMPO_RESTANTE));
    ui::Application.Sleep(10);
    // The host may hold the sale already, so its answer is waited for even when the program is to end.
    if (ui::Application.Terminated) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  return result == 0;
}
static int PresetFailure() {
  Limpa({KALVOR_SERVICO_D, KALVOR_SERVICO_V, KALVOR_SERVICO_RESPOSTA});
  if (Resultado() == 0) Grava(DORSEL_STATUS_TRANSACAO, "FF");
  if (Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR)).empty()) Grava(DORSEL_MENSAGEM_OPERADOR, Msg(801));
  return Resultado();
}

int AutorizaTransacao(const TDescritorTransacao& message, ui::Label* lbMensagem) {
  static bool waiting = false;
  Running exchange(waiting);
  if (!exchange) {
    GravaAudit(0, "AutorizaTransacao: outra transacao espera a resposta");
    Grava(DORSEL_STATUS_TRANSACAO, "FF");
    return PresetFailure();
  }
  Show(lbMensagem, Msg(43));
  ui::Application.ProcessMessages();
  return OpensTerminal() && Exchanges(message, lbMensagem) ? Resultado() : PresetFailure();
}

// ---- checks of the acquirers' modules

static void Check(const std::string& rede, std::initializer_list<Rotina> rotinas, ui::Label* lbMensagem) {
  HelperExchange check(HelperExchange::kSilent);
  KeepFields before{KALVOR_REDE_DESTINO, KALVOR_SUBFUNCAO};
  for (auto rotina : rotinas) CarregaModulos(rede, rotina, 0, lbMensagem);
}
void TestaMarlo(ui::Label* lbMensagem) { Check("0005", {kRealizaConsultaMenuOutrosMarlo}, lbMensagem); }
void TestaCorvel(ui::Label* lbMensagem) {
  static bool running = false;
  Running test(running);
  if (test && UpperCase(IniFile("Cliente.ini").Text("FUNCOES_OPCIONAIS", "CorvelInstalado", "SIM")) == "SIM")
    Check("0125", {kRealizaBaixaTecnica, kRealizaConsultaMenuOutros}, lbMensagem);
}
void ExecutaConsultaMenuOutros(ui::Label* lbMensagem) { Check("0125", {kRealizaConsultaMenuOutros}, lbMensagem); }

void RunPendingChecks(ui::Label* lbMensagem) {
  if (!std::exchange(checksArePending, false)) return;
  TestaMarlo(lbMensagem);
  TestaCorvel(lbMensagem);
}

// ---- a decision of the POS in the middle of a transaction

static int PosDecides(ui::Label* lbMensagem) {  // the code of its request, or -1
  constexpr long long kLongest = 600;           // a POS that is gone must not hold the checkout for ever
  auto seconds = NumeroDe(DORSEL_TEMPO_DECISAO_PDV);
  if (seconds <= 0) seconds = kLongest;
  for (long long i = 0; i < seconds; ++i) {
    Show(lbMensagem, Msg(43) + " [" + "|/-\\"[i % 4] + "]");
    ui::Application.Sleep(1000);
    if (int codigo = KalvorLeArquivoEx("Inicializa=0"); codigo >= 0 || MotivoDaRecusa(codigo)) return codigo;
  }
  return -1;
}
bool VerificaDevolveDorselEsperaRespostaPDV(ui::Label* lbMensagem, unsigned campo) {
  if (NumeroDe(campo) == 0) return true;
  Grava({{DORSEL_MENSAGEM_OPERADOR, ""}, {DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_CONTINUA_TRANSACAO, "1"},
      {KALVOR_GRAVA_ARQUIVO_DORSEL, "3"}});
  KalvorGravaArquivo();
  Limpa({DORSEL_CONTINUA_TRANSACAO});  // the decision is the POS's, not what was sent to it
  int decision = PosDecides(lbMensagem), refusal = MotivoDaRecusa(decision);
  bool goesOn = decision >= 0 && NumeroDe(DORSEL_CONTINUA_TRANSACAO) == 1;
  Grava(DORSEL_CONTINUA_TRANSACAO, goesOn ? "" : "0");  // with a 1 the last answer would ask for another decision
  PresetaRecusa();
  if (refusal) PresetaRecusa(refusal);
  return goesOn;
}
