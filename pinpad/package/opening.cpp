// Opens and closes the pinpads, sets the port, shows texts and has the card taken out.
#include "pinpad/package/card_form.h"
#include "pinpad/package/card_support.h"
#include "pinpad/package/host_records.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/pinpad_tables.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

static constexpr auto kCliente = "CLIENTTRIVO";
static constexpr int kSemPinpad = -999;

static std::string Porta(const std::string& numero) { return "COM" + numero; }

// Ends with ";" unless it is empty, so that more can follow
static std::string ItensDaPonte(const IniFile& ini) {
  auto endereco = ini.Text("SARVEL", "PonteEnderecoIPPinpad");
  if (endereco.empty()) return "";
  auto porta = ini.Text("SARVEL", "PonteEnderecoPortaPinpad");
  return "EnderecoPinPad=" + endereco + ":" + (porta.empty() ? "4098" : porta) + ";";
}
static std::string ItensDoPinpad(const IniFile& ini) {
  auto porta = ini.Text("MODOENTRADAPAYPASS", "PortaPayPass"),
       velocidade = ini.Text("MODOENTRADAPAYPASS", "VelocidadePayPass");
  auto itens = porta.empty() ? ItensDaPonte(ini)
                             : "PortaVivotech=" + Porta(porta) +
                                   ";VelocidadeVivotech=" + (velocidade.empty() ? "19200" : velocidade) + ";";
  itens += "MAID=1";
  auto carga = ini.Number("PINPAD", "CargaTabelasPorAdquirente", -1);
  if (carga == 0 || carga == 1) itens += ";CargaTabPorAdq=" + std::to_string(carga);
  return itens;
}

static PPHandle* CriaHandle(
    const IniFile& ini, const char* secaoEmpresa, const std::string& porta, int tipo, const std::string& parametros) {
  auto empresa = ini.Text(secaoEmpresa, "Empresa", ini.Text(kCliente, "Empresa", "00000000"));
  auto terminal = UpperCase(ini.Text(kCliente, "TERMINAL", "QZ000001"));
  auto mensagem = CentralizaMensagem(ini.Text(kCliente, "MensagemPadrao"), 16).substr(0, 32);
  auto versoes = ProcuraServicoR01_R12();
  return quelvo.PPCriaHandleCallback(empresa.c_str(), terminal.c_str(), porta.c_str(), 19200, mensagem.c_str(), tipo,
      Input(versoes), (ProgramFolder() + "Pernavo.dll").c_str(), parametros.c_str(), MensagemOperadorCallBack);
}

// One of the two pinpads. An open one only shows its idle text again.
struct Pinpad {
  PPHandle*& handle;
  bool& instalado;
};
static Pinpad Principal() { return {state.hPinEmv, state.PinpadInstalado}; }
static Pinpad Segundo() { return {state.hPinCB, state.PinpadCBInstalado}; }

template <class Cria>
static int Abre(Pinpad pinpad, Cria cria, const std::string& aviso, const std::string& titulo) {
  if (PinpadAtWork()) return -1;
  pinpad.instalado = false;
  if (FindFile("Cliente.ini").empty()) return -1;
  IniFile ini("Cliente.ini");
  if (UpperCase(ini.Text(kCliente, "TipoPIN")) == "NENHUM") return kSemPinpad;
  if (!DllOK()) return -1;

  if (pinpad.handle)
    quelvo.PPMostraMensagemPadrao(pinpad.handle);
  else
    pinpad.handle = cria(ini);
  ui::Application.ProcessMessages();
  pinpad.instalado = pinpad.handle != nullptr;
  if (pinpad.instalado) {
    state.Status = kAberto;
    return 0;
  }
  ui::MsgBox(aviso, titulo, ui::bxError);
  return -1;
}
static int Destroi(Pinpad pinpad) {
  int resultado = pinpad.handle ? quelvo.PPFechaComunicacaoPinPad(pinpad.handle) : 0;
  if (pinpad.handle) pinpad.handle = quelvo.PPDestroiHandle(pinpad.handle);
  pinpad.instalado = false;
  return resultado;
}

// ---- the main pinpad

int MsgPadrao() {
  return Audited(
      "MsgPadrao", [] { return MsgPadraoEx(false, false, ""); }, " - Retorno %d");
}
int MsgPadraoEx(bool recria, bool segundaPorta, const std::string& porta) {
  return Audited("MsgPadraoEx", [&] {
    if (recria && !PinpadAtWork()) Destroi(Principal());
    auto cria = [&](const IniFile& ini) {
      auto numero = !porta.empty() ? porta : ini.Text(kCliente, segundaPorta ? "PortaPINCB" : "PortaPIN", "1");
      state.hPinEmv = CriaHandle(ini, kCliente, Porta(numero), PPEMV, ItensDoPinpad(ini));
      VerificaSuporteMAID_CTLS();
      return state.hPinEmv;
    };
    return Abre(Principal(), cria, Msg(192), Msg(1236));
  });
}

int ConfiguraPinPad(const std::string& porta) {
  return Audited("ConfiguraPinPad", [&] {
    if (PinpadAtWork()) return -1;
    if (!state.hPinEmv) {
      if (ProcuraServicoR01_R12().empty()) return 0;  // before the terminal's first opening there is nothing to try
      if (MsgPadraoEx(false, false, porta) != 0) return -1;
    }
    auto* h = state.hPinEmv;
    int resultado = quelvo.PPConfiguraPortaPP(h, Porta(porta).c_str());
    if (resultado == 0) resultado = Opened(h);
    if (resultado == 0) resultado = Closed(h);
    if (resultado != 0) ui::MsgBox(Msg(192), Msg(1236), ui::bxError);
    return resultado;
  });
}

static int FechaComunicacao() {
  if (!state.hPinEmv) return 0;
  int resultado = quelvo.PPFechaComunicacaoPinPad(state.hPinEmv);
  return resultado == 0 ? quelvo.PPAtivaLibEMV(state.hPinEmv, 0) : resultado;
}
int FinalizaComunicacaoPinpad() {
  // Once the POS has its answer it may have more to say before the customer has taken his card.
  if (KalvorRespondida() == 1 && !PinpadAtWork() &&
      quelvo.PPFechaComunicacaoPinPadEx(state.hPinEmv, "Espera=0") == kWait)
    return kWait;
  return Audited("FinalizaComunicacaoPinpad", [] {
    // A timer of the client may come here in the middle of a card read.
    if (!state.hPinEmv || PinpadAtWork()) return -1;
    quelvo.PPIniciaTransacao(state.hPinEmv);
    return FechaComunicacao();
  });
}
int FinalizaComunicacaoPinpadLibEmv() {
  return Audited("FinalizaComunicacaoPinpadLibEmv", [] { return PinpadAtWork() ? -1 : FechaComunicacao(); });
}

void DestroiHandlePinpad() {
  if (PinpadAtWork()) return;
  Audited(
      "DestroiHandlePinpad",
      [] {
        Destroi(Segundo());
        int fechamento = Destroi(Principal());
        quelvo.Unload();  // only now: both handles live in it
        return fechamento;
      },
      " - Status %s - PPFecComPpd %d");
}

// ---- the second pinpad

int AbrePinpadCB() {
  return Audited("AbrePinpadCB", [] {
    auto cria = [](const IniFile& ini) {
      auto numero = Trim(ini.Text(kCliente, "PortaPinCB"));
      if (numero.empty()) numero = ini.Text(kCliente, "PortaPIN", "1");
      auto itens = Trim(ProcuraServicoA("01", 116));
      if (!itens.empty()) itens += ";";
      auto* h = CriaHandle(ini, "CLIENTETRIVO", Porta(numero), PPBRANDU, itens + ItensDaPonte(ini) + "MAID=1");
      auto abertura = "RemoveCartao=0;ComunicSegura=0;PinpadBranduFazCargaTabelas=" +
                      ini.Text(kCliente, "PinpadCBFazCargaTabelas", "0");
      if (h && quelvo.PPAbreComunicacaoPinPadEx(h, abertura.c_str()) == kDone) quelvo.PPIniciaTransacao(h);
      return h;
    };
    int resultado = Abre(Segundo(), cria, Msg(1860), PackageTexts().TITULO_APLICACAO);
    if (resultado == -1) Grava(DORSEL_MENSAGEM_OPERADOR, Msg(1860));
    return resultado;
  });
}
void FechaPinpadCB() {
  if (PinpadAtWork()) return;
  Audited(
      "FechaPinpadCB", [] { return Destroi(Segundo()); }, " - Retorno PPFecComPPd %d");
}

// ---- texts for the customer

int ExibeMsgPinpad(const std::string& texto) {
  return Audited("ExibeMsgPinpad", [&] {
    if (!state.hPinEmv) return 0;
    return texto.empty() ? quelvo.PPMostraMensagemPadrao(state.hPinEmv)
                         : quelvo.PPMostraMensagemPinPad(state.hPinEmv, texto.c_str());
  });
}
static int Remove(const std::string& texto) {
  return state.hPinEmv ? quelvo.PPRemoveCartao(state.hPinEmv, texto.c_str()) : 0;
}
int RemoveCartao(const std::string& texto) {
  return Audited("RemoveCartao", [&] { return Remove(texto); });
}
int RemoveCartaoLibEmv(const std::string& texto) {
  return Audited("RemoveCartaoLibEmv", [&] { return Remove(texto); });
}
