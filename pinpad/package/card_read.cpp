// Obtains the customer's card: from the pinpad, typed, or from the POS.
#include "common/requests.h"
#include "pinpad/package/card_capture.h"
#include "pinpad/package/card_support.h"
#include "pinpad/package/outside_readers.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/pinpad_errors.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

// The shop whose tables and keys count: the POS may name another one for this request. False: the host does not open
// the terminal for it.
static bool PreparaLoja(PPHandle* h) {
  constexpr auto kSecao = "CLIENTTRIVO", kForcada = "EmpresaForcadaPDV";
  bool mudou = false, voltou = false;
  std::string terminal, empresa;
  {
    IniFile ini("Cliente.ini");
    terminal = UpperCase(ini.Text(kSecao, "TERMINAL", "QZ000001"));
    empresa = ini.Text(kSecao, "Empresa", "00000000");
    auto doPDV = LeCampo(DORSEL_CODIGO_EMPRESA), forcada = ini.Text(kSecao, kForcada);
    if (!doPDV.empty() && doPDV != empresa) {
      GravaAudit(0, "Modulo Pinpad.bpl : LerCartao - Mudou Empresa - De : " + empresa + " Para : " + doPDV);
      ini.Set(kSecao, kForcada, doPDV);
      empresa = doPDV;
      mudou = true;
    } else if (!forcada.empty() && forcada != empresa) {
      mudou = voltou = true;
    }
  }
  quelvo.PPConfiguraTerminal(h, empresa.c_str(), terminal.c_str(), ProgramFolder().c_str());
  if (!mudou || LeCampo(KALVOR_ABERTURA_FORCADA_FEITA) == "1") return true;

  GravaAudit(0, "Modulo Pinpad.bpl : LerCartao - KalvorForcaAberturaTerminal");
  Grava(KALVOR_ABERTURA_FORCADA, "1");
  if (KalvorForcaAberturaTerminal() != 0) return false;
  // Neither before: after a failure the next read must try again.
  Grava(KALVOR_ABERTURA_FORCADA_FEITA, "1");
  if (voltou) IniFile("Cliente.ini").EraseKey(kSecao, kForcada);
  AtualizaServicoR01_12();
  return true;
}

static bool PreparaPinpad(PPHandle* h) {
  auto lido = LeCampo(KALVOR_CARTAO_LIDO);
  bool preparado = LeCampo(KALVOR_CAPTURA_CARTAO) == "1";
  bool mesmoCartao = lido == "1";              // it stays in the reader, and the communication open
  bool outroModo = !preparado && lido == "2";  // the pinpad wants to read it with its other chip software

  if (!preparado && !mesmoCartao) {
    Closed(h);
    if (outroModo) Grava(KALVOR_USA_LIB_EMV, LeCampo(KALVOR_USA_LIB_EMV) == "1" ? "0" : "1");
    quelvo.PPIniciaTransacao(h);
  }
  if (LeCampo(KALVOR_SEM_CONTACTLESS) == "1") quelvo.PPDesabilitaContactless(h);
  bool libEmv = LeCampo(KALVOR_USA_LIB_EMV) == "1";
  if (!preparado) {
    Limpa({KALVOR_CAPTURA_CARTAO});
    quelvo.PPAtivaLibEMV(h, libEmv);
  }
  if (!PreparaLoja(h)) return false;
  if (!mesmoCartao) Opened(h);
  if (lido == "2") Grava(KALVOR_CARTAO_LIDO, "1");
  if (libEmv && LeCampo(KALVOR_SENHA_DO_MOTORISTA) == "1") quelvo.PPAnalisaDadosComplementares(h, "DPCHIP=1");
  return true;
}

// The text for the operator while the pinpad starts: after a change of its tables that takes a while.
static std::string PedidoInicial(const std::string& pedido) {
  if (LeCampo(KALVOR_EXIBE_PROCESSANDO) != "1") return pedido;
  Limpa({KALVOR_EXIBE_PROCESSANDO});
  return Msg(43);
}

static bool Comeca() {  // false: no library, or another read is still open below the messages that run now
  if (PinpadAtWork() || Cartao().EmUso() || !DllOK()) return false;
  EsqueceSenha();
  return true;
}

struct Leitura {
  PPHandle* pinpad;
  bool instalado;
  std::string titulo, pedido;
  bool permiteDigitar;
  int maximo = 0;        // of a typed number; 0: the usual
  bool segundo = false;  // banking screens know no bar codes
};
static int Le(const Leitura& l) {  // 0 only when a card was stored
  auto& form = Cartao();
  form.tamanho = LeTamanhoCartao();
  if (l.maximo > 0) form.tamanho.maximo = l.maximo;

  auto aviso = std::exchange(state.MsgOperador, "");  // of this read only, however the card comes
  auto entrada = VerificaModoEntradaCartao(l.titulo, l.instalado, l.permiteDigitar);
  if (entrada == kDesistiu || (entrada == kCodigoDeBarras && l.segundo)) return -1;
  bool guardado = false;
  if (entrada == kDigitada || entrada == kCodigoDeBarras) {
    guardado = form.Digita(l.titulo, entrada, aviso);
  } else {
    form.Executa(l.titulo, PedidoInicial(l.pedido), [&] {
      if (!aviso.empty()) form.Mostra(aviso);
      guardado = LeCartaoNoPinpad(form, l.pinpad, entrada == kPinpadSemMenu);
    });
    guardado = guardado || form.Digitou();
  }
  if (l.pinpad && !form.Cancelou()) quelvo.PPMostraMensagemPadrao(l.pinpad);
  if (guardado) {
    if (Resultado() != 0) PresetaRecusa();  // the text of an earlier try is no reason for what fails from here on
    return 0;
  }
  int status = PCharToInt(state.Status);
  return status == 0 || form.Cancelou() ? -1 : status;
}

static int LeCartao(const std::string& titulo, bool permiteDigitar, int maximo = 0) {
  if (!Comeca()) return -1;
  LimpaDadosCartao();
  if (TipoDeVenda() == kVendaCredito && !LeSegredo(DORSEL_CARTAO_PDV).empty()) {
    PresetaRecusa("O cartão enviado pelo PDV não pode ser lido"_w);  // only the POS knows how it is enciphered
    return -1;
  }
  GravaSlotEspecial();
  auto* h = state.hPinEmv;
  if (h && !PreparaPinpad(h)) return -1;
  return Le({h, state.PinpadInstalado, titulo, VerificaMensagemPasseCartao(h), permiteDigitar, maximo});
}

int LerCartao(const std::string& titulo, bool permiteDigitar) {
  return Transacao("LerCartao", [&] { return LeCartao(titulo, permiteDigitar); });
}
int LerCartaoTamMax(const std::string& titulo, int maximo, bool permiteDigitar) {
  return Transacao("LerCartaoTamMax", [&] { return LeCartao(titulo, permiteDigitar, maximo); });
}

int LerCartaoCB(const std::string& titulo) { return LerCartaoCBGenerico(titulo, false); }
int LerCartaoCBGenerico(const std::string& titulo, bool perguntaModo) {
  return Transacao("LerCartaoCBGenerico", [&] {
    if (!Comeca()) return -1;
    LimpaDadosCartao();
    auto pedido = TextoPedido(int(NumeroDe(KALVOR_TEXTO_PASSE_CARTAO)));
    return Le({state.hPinCB, state.PinpadCBInstalado, titulo, pedido, perguntaModo, 0, true});
  });
}

// ---- cards of the shop's own programme

int LerCartaoProprietario(const std::string& biblioteca, const std::string& titulo) {
  return Transacao(
      "LerCartaoProprietario",
      [&] { return LerCartao(titulo, false) != 0 ? -1 : ValidaCartaoProprietario(biblioteca); }, " - Retorno %d");
}
int LerCartaoProprietario2(const std::string& titulo) {
  return Transacao("LerCartaoProprietario2", [&] {
    int resultado = LerCartao(titulo, false);
    if (resultado == 0) Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, Msg(1244)}});
    return resultado;
  });
}
