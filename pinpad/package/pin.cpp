// Captures the customer's PIN, as far as the transaction wants one: on the card form, or from the first chip step,
// which may have taken it already.
#include "pinpad/package/card_form.h"
#include "pinpad/package/card_support.h"
#include "pinpad/package/customer_input.h"
#include "pinpad/package/emv_steps.h"
#include "pinpad/package/host_records.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

// ---- whether there is a PIN

enum class Resposta { kSim, kNao, kDesistiu };

static Resposta ConfirmaNoPinpad(const std::string& titulo, const std::string& pergunta) {
  int resposta = -1;
  auto& form = Cartao();
  form.Executa(titulo, pergunta, [&] {
    form.Mostra(Msg(306));
    resposta = ObtemConfirmacao(Msg(1876));
  });
  if (form.Cancelou()) return Resposta::kDesistiu;
  return resposta == 0 ? Resposta::kSim : resposta == kClienteRecusou ? Resposta::kNao : Resposta::kDesistiu;
}
static Resposta ConfirmaNaTela(const std::string& pergunta) {
  return ui::MsgBox(pergunta, Msg(1237), ui::bxYesNo | ui::bxInfo) == ui::mrNo ? Resposta::kNao : Resposta::kSim;
}

static bool Instalado(PPHandle* h) { return h && h == state.hPinCB ? state.PinpadCBInstalado : state.PinpadInstalado; }

// ---- the capture

struct Senha {
  PPHandle* pinpad;
  std::string titulo, aviso, pergunta = {};
  int modo = 0;  // 1: the customer answers the question
  bool obrigatoria = false;
};

// "0": none is asked; "3": after the question
static std::string ModoDeColeta(const Senha& s) {
  if (s.obrigatoria) return "1";
  bool doChip = LeCampo(KALVOR_PROCESSA_CARTAO) == "1" && state.Passo == PassoDoChip::kDecidiu && !state.JaColetouSenha;
  auto modo = Trecho(LeCampo(KALVOR_MODO_COLETA), KALVOR_MODO_COLETA_DADOS_SENHA, KALVOR_MODO_COLETA_DADOS_SENHA);
  return doChip || modo.empty() || (modo == "2" && !Instalado(s.pinpad)) ? "0" : modo;
}

static void GravaSenha(const PPOutput& bloco, const PPOutput& ksn) {
  if (ksn.size > 0) GravaSegredo(KALVOR_KSN_SENHA, Text(ksn));
  GravaDigitacao(Text(bloco), LeSegredo(KALVOR_SERVICO_3, 64));
}

static bool SenhaDoChip(PPHandle* h) {
  if (!state.JaColetouSenha) return false;
  if (LeCampo(KALVOR_MODO_SENHA_PINPAD_CB) == "7" && state.hPinCB) h = state.hPinCB;
  PPBuffer<25> bloco;
  PPBuffer<20> ksn;
  if (quelvo.PPObtemSenha(h, &bloco, &ksn, nullptr) != kDone) return false;
  GravaSenha(bloco, ksn);
  return true;
}

static int Coleta(const Senha& s) {
  auto coleta = ModoDeColeta(s);
  if (coleta == "0") return 0;
  if (!s.pinpad || PinpadAtWork() || Cartao().EmUso()) return -1;
  if (coleta == "3") {
    auto resposta = s.modo == 1 ? ConfirmaNoPinpad(s.titulo, s.pergunta) : ConfirmaNaTela(s.pergunta);
    if (resposta != Resposta::kSim) return resposta == Resposta::kNao ? 0 : -1;
  }
  if (SenhaDoChip(s.pinpad)) return 0;

  bool privado = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "22";
  auto cartao = privado ? LeSegredo(KALVOR_CARTAO_IDENTIFICACAO, MAX_TAM_CARTAO) : CartaoDaDigitacao(MAX_TAM_CARTAO);
  if (cartao.empty() && EhCartaoDigitado()) throw FieldError(KALVOR_CARTAO, -100, false);  // any PIN would be wrong
  auto valor = SomaValores(true), parametros = LeCampo(KALVOR_PARAMETROS_SENHA);
  PPBuffer<25> bloco;
  PPBuffer<20> ksn;
  auto inicia = [&] {
    return quelvo.PPIniciaObtemSenhaEx(s.pinpad, valor.c_str(), cartao.c_str(), parametros.c_str());
  };
  auto consulta = [&](PPOutput& b, PPOutput& texto) { return quelvo.PPObtemSenha(s.pinpad, &b, &ksn, &texto); };
  auto pedido = s.aviso.empty() ? Msg(1877) : s.aviso;
  int status = ColetaDigitacao({"ObtemSenha", s.pinpad, s.titulo, pedido, inicia, consulta}, bloco);
  if (status == 0) GravaSenha(bloco, ksn);
  return status;
}

int LerSenha(const std::string& titulo, const std::string& aviso, const std::string& pergunta, int modo) {
  return Transacao("LerSenha", [&] {
    Senha senha{PinpadDoCartao(), titulo, aviso, pergunta, modo};
    return ComCartaoDoMotorista([&] { return Coleta(senha); });
  });
}
int LerSenhaForcada(const std::string& titulo, const std::string& aviso, bool outra) {
  return Transacao("LerSenha", [&] {
    return ComCartaoDoMotorista([&] {
      auto* h = PinpadDoCartao();
      if (outra) state.JaColetouSenha = false;
      if (!state.JaColetouSenha) quelvo.PPForcaColetaSenha(h);
      int status = Coleta({.pinpad = h, .titulo = titulo, .aviso = aviso, .obrigatoria = true});
      return status == 0 && LeSegredo(KALVOR_BLOCO_SENHA).empty() ? -1 : status;
    });
  });
}
int LerSenhaLibEmv(const std::string& titulo, const std::string& aviso) {
  return Transacao("LerSenhaLibEmv", [&] { return Coleta({state.hPinEmv, titulo, aviso, ""}); });
}

// ---- on the second pinpad

int LerSenhaCB(const std::string& titulo, const std::string& aviso) {
  return Transacao("LerSenhaCB", [&] {
    auto* h = state.hPinCB;
    auto cartao = EhCartaoDigitado() ? LeSegredo(KALVOR_CARTAO, MAX_TAM_CARTAO) : Secret();
    if (int status = h && !cartao.empty() ? AnalisaDadosComplementares(h) : 0) return status;
    auto valor = SomaValores(true);
    PPBuffer<25> bloco;
    PPBuffer<20> ksn;
    auto inicia = [&] { return quelvo.PPIniciaObtemSenha(h, valor.c_str(), cartao.c_str()); };
    auto consulta = [&](PPOutput& b, PPOutput& texto) { return quelvo.PPObtemSenha(h, &b, &ksn, &texto); };
    auto pedido = aviso.empty() ? Msg(1877) : aviso;
    int status = ColetaDigitacao({"ObtemSenhaCB", h, titulo, pedido, inicia, consulta}, bloco);
    if (status != 0) return status;
    if (ksn.size > 0) GravaSegredo(KALVOR_KSN_SENHA, Text(ksn));
    GravaSegredo(KALVOR_BLOCO_SENHA, Text(bloco));
    if (bloco.size > 0)
      FormataDadosPinpadCB(true);
    else
      Grava({{KALVOR_CHECKSUM_CB, ""}, {KALVOR_FABRICANTE_PINPAD_CB, ""}, {KALVOR_SERIE_PINPAD_SENHA, ""}});
    return 0;
  });
}
