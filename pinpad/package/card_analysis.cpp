// Tells the pinpad what the host knows of the card, and learns whether its chip has to be processed, whether it must be
// read again, or why it is refused.
#include "pinpad/package/card_support.h"
#include "pinpad/package/emv_steps.h"
#include "pinpad/package/host_records.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

// A text for two lines of 16 characters, cut between words
static std::string ParaPinpad(const std::string& texto) {
  constexpr std::size_t kVisor = 32;
  if (texto.size() <= kVisor || texto[kVisor] == ' ') return texto.substr(0, kVisor);
  auto branco = texto.rfind(' ', kVisor - 1);
  return texto.substr(0, branco == texto.npos ? kVisor : branco);
}

namespace {
class Analise {
 public:
  using Chamada = std::function<int(PPOutput& texto)>;
  Analise(const char* nome, PPHandle* h, Chamada chamada) : nome_(nome), h_(h), chamada_(std::move(chamada)) {}

  // What the pinpad makes of the card; the operator has read its texts by then.
  int Faz() {
    int status = kError;
    for (int i = 0; i < MAX_TENTATIVAS; ++i) {
      status = Pergunta();
      Avisa(status);
      if (status != kWaitText) return status;
    }
    return kError;  // it says the same again and again
  }
  const std::string& Texto() const { return texto_; }

 private:
  int Pergunta() {
    int status = kWait;
    PPBuffer<60> texto;
    auto fim = Run({.name = nome_,
        .pinpad = h_,
        .limit = kTimeout,
        .start = [] { return int(kDone); },
        .poll =
            [&] {
              status = chamada_(texto);
              return status == kWait || status == kClosed ? status : int(kDone);  // others mean something else here
            },
        .cancelKeyIsAnswer = true});
    texto_ = texto.data;
    if (!fim.Done()) return kCancelled;
    state.Status = std::to_string(status);
    return status;
  }
  void Avisa(int status) {
    bool mostra = status == kWaitText || status == kReadAgain || status == kTables;
    state.MsgOperador = !mostra ? "" : status == kWaitText ? ComRetirada(texto_) : texto_;
    if (state.MsgOperador.empty()) return;
    ui::MsgBox(state.MsgOperador, PackageTexts().TITULO_APLICACAO);
    if (status != kTables) quelvo.PPRemoveCartao(h_, ParaPinpad(state.MsgOperador).c_str());
  }

  const char* const nome_;
  PPHandle* const h_;
  const Chamada chamada_;
  std::string texto_;
};
}  // namespace

// Another read of the card follows, so the answer to the POS stays open.
static bool LeDeNovo(int status) {
  return status == kReadAgain || status == kTablesRead || status == kTablesQuery || status == kOtherMode;
}
static int Recusa(int status, const std::string& texto) {
  Grava({{DORSEL_STATUS_TRANSACAO, "255"}, {DORSEL_MENSAGEM_OPERADOR, texto.empty() ? Msg(1900) : texto}});
  return status;
}

// A typed card has no chip, and a PIN of its own. Without a pinpad there is nothing more to ask then.
static bool PreparaDigitado(PPHandle* h, bool outroCartaoNoPinpad) {
  Grava(KALVOR_PROCESSA_CARTAO, "0");
  state.Passo = PassoDoChip::kNenhum;
  state.JaColetouSenha = false;
  if (h) quelvo.PPForcaColetaSenha(h);
  if (h && outroCartaoNoPinpad) quelvo.PPIniciaTransacao(h);
  return h != nullptr;
}

static int Conclui(int status, const std::string& texto, bool digitado) {
  bool processaChip = status == kProcessChip && !digitado;  // the reader may still hold the card of somebody else
  Grava(KALVOR_PROCESSA_CARTAO, processaChip ? "1" : "0");
  if (processaChip && state.Passo == PassoDoChip::kNenhum) state.Passo = PassoDoChip::kAguarda;
  if (status != kTablesRead) ProcuraRemoveServico(KALVOR_SERVICO_R, 'R', "30");
  if (status == kTablesRead || status == kTablesQuery) Grava(KALVOR_EXIBE_PROCESSANDO, "1");
  if (status == kTables) {
    Grava(KALVOR_CARTAO_LIDO, "1");
    return kReadAgain;
  }
  if (status == kDone || status == kProcessChip) return 0;
  return LeDeNovo(status) ? status : Recusa(status, texto);
}

static int AnalisaCartao(PPHandle* h) {
  auto tipo = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO);
  bool digitado = tipo == "2" || tipo == "22";
  bool doMotorista = LeCampo(KALVOR_USA_LIB_EMV) != "1" && !LeCampo(KALVOR_CARTAO_CIU).empty();
  if (digitado && !PreparaDigitado(h, doMotorista)) return 0;
  if (!h) return Recusa(-1, "");
  if (int status = AnalisaDadosComplementares(h)) return Recusa(status, "");

  auto servico1 = LeSegredo(KALVOR_SERVICO_1, 55), servico3 = LeSegredo(KALVOR_SERVICO_3, 64);
  auto chave = ObtemServico6_Q023();
  auto r = ServicoRCartao(), tabelas = ProcuraServicoR01_R12(), r30 = ProcuraServicoEx(KALVOR_SERVICO_R, 'R', "30", 16);
  Analise analise("AnalisaDadosCartaoPinpad", h, [&](PPOutput& texto) {
    return chave.q023.empty() ? quelvo.PPAnalisaDadosCartao(h, Input(servico1), Input(servico3), Input(chave.servico6),
                                    Input(r), Input(tabelas), Input(r30), &texto)
                              : quelvo.PPAnalisaDadosCartaoQ023(h, Input(servico1), Input(servico3), {},
                                    Input(chave.q023), Input(r), Input(tabelas), Input(r30), &texto);
  });
  int status = analise.Faz();
  return Conclui(status, analise.Texto(), digitado);
}

int AnalisaDadosCartao() {
  return Audited("AnalisaDadosCartao", [] { return AnalisaCartao(PinpadDoCartao()); });
}
int AnalisaDadosCartaoLibEmv() {
  return Audited("AnalisaDadosCartaoLibEmv", [] { return AnalisaCartao(state.hPinEmv); });
}
int AnalisaDadosCartaoCB() {
  return Audited("AnalisaDadosCartaoCB", [] {
    auto* h = state.hPinCB;
    if (EhCartaoDigitado() && !PreparaDigitado(h, true)) return 0;
    if (!h) return Recusa(-1, "");
    Secret chave = ProcuraServicoA("02", 128);
    Analise analise("AnalisaDadosCartaoPinpadCB", h,
        [&](PPOutput& texto) { return quelvo.PPAnalisaDadosCartao(h, {}, Input(chave), {}, {}, {}, {}, &texto); });
    int status = analise.Faz();
    bool aceito = status == kDone || status == kProcessChip;
    return aceito ? 0 : LeDeNovo(status) ? status : Recusa(status, analise.Texto());
  });
}
