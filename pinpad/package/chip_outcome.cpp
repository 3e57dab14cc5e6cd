// What the chip's two steps mean for the sale: whether it may go to the host, and whether it holds when the host has
// approved it.
#include "common/requests.h"
#include "pinpad/package/emv_steps.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

constexpr int kSemScripts = 97;  // the issuer's scripts did not run

static void Sinaliza(const TProcedureEnviaTrnAdviceOffLine& advice, bool bTrnAdvice) {
  if (advice) advice(bTrnAdvice);
}

bool pinpad::Prossegue(const char* nome, const std::function<bool()>& passo) {
  bool terminou = false, ok = false;
  auto roda = [&] {
    ok = passo();
    terminou = true;
    return ok ? 0 : 1;
  };
  Transacao(nome, roda, " - Status %s - Retorno %b");
  if (!terminou) KalvorGravaArquivo();
  return ok;
}

// ---- before the host

static bool RecusadoPeloChip(
    int status, bool decideForaDeLinha, ui::Label& lbMensagem, const TProcedureEnviaTrnAdviceOffLine& advice) {
  auto motivo = lbMensagem.Caption;
  if (status == kCardRefused && decideForaDeLinha) {
    Limpa({KALVOR_SERVICO_5});
    Sinaliza(advice, true);
    lbMensagem.Caption = motivo;
  }
  Limpa({KALVOR_DADOS_FINALIZACAO});
  if (status == kChipError) {  // the client runs the sale again, unless it is a part of another one
    bool parte = LeCampo(KALVOR_PAGA_PARA_OUTRO_MODULO) == "1";
    if (parte) Limpa({KALVOR_RESULTADO_MODULO});
    return PresetaRecusa(parte ? 1885 : 801);
  }
  PresetaRecusa(motivo);  // after the advice: the host's answer to that is not the customer's
  KalvorGravaArquivo();
  return false;
}

bool VerificaProcessamentoCartaoEx(
    ui::Label& lbMensagem, const TProcedureEnviaTrnAdviceOffLine& advice, const std::string& parametros) {
  return Prossegue("VerificaProcessamentoCartao", [&] {
    Limpa({KALVOR_MODO_SENHA_PINPAD_CB});
    if (LeCampo(KALVOR_PROCESSA_CARTAO) != "1") return true;
    auto rede = PreencherZerosEsquerda(LeCampo(KALVOR_REDE_DESTINO), 4);  // the chip step may clear it
    int status = ProcessaDadosEMV(PinpadDoCartao(), lbMensagem, parametros);
    if (status == 0) return true;

    bool semChip = status == kCardRefused && state.hPinCB && NumeroDe(KALVOR_FUNCAO) == kPedidoCorrespondente &&
                   rede == "0805" && LeCampo(KALVOR_VERSAO_PINPAD_CB) >= "v3.00.E88r25";
    if (semChip) return Grava(KALVOR_MODO_SENHA_PINPAD_CB, "7");
    if (status == kCardRefused && rede == "0805") lbMensagem.Caption = Msg(1163);  // the chip step left it to this one
    return RecusadoPeloChip(status, VerificaServico5("DPCHIP:", '1'), lbMensagem, advice);
  });
}
bool VerificaProcessamentoCartao(ui::Label& lbMensagem, const TProcedureEnviaTrnAdviceOffLine& advice) {
  return VerificaProcessamentoCartaoEx(lbMensagem, advice, "");
}

// ---- the host refers the sale to the cardholder

bool VerificaTrataTrnReferida(ui::Label& lbMensagem, const TDescritorTransacao& transacao) {
  return Prossegue("VerificaTrataTrnReferida", [&] {
    if (!LeCampo(KALVOR_SERVICO_V).starts_with("77")) return true;
    int mensagem = 0;
    if (int status = SolicitaConfirmacaoPositivaEx(lbMensagem))
      mensagem = status == kCancelled ? 801 : 1515;
    else if (ObtemDadosEmvEx() != 0)
      mensagem = 1518;
    if (mensagem) {
      Limpa({KALVOR_DADOS_FINALIZACAO});
      return Nega(mensagem);
    }
    if (!LeSegredo(KALVOR_IDENTIFICACAO_POSITIVA).empty()) AutorizaTransacao(transacao, &lbMensagem);
    return true;
  });
}

// ---- after the host

namespace {
class Desfecho {
 public:
  Desfecho(int dpchip, ui::Label& lbMensagem, const TProcedureEnviaTrnAdviceOffLine& advice)
      : dpchip_(dpchip), lbMensagem_(lbMensagem), advice_(advice) {}

  void Trata(bool verificaIsr) {
    int status = !chip_        ? 0
                 : verificaIsr ? FinalizaProcessoEx()
                 : libEmv_     ? FinalizaProcessoLibEmv()
                               : FinalizaProcesso();
    status == 0 ? Vale() : CartaoRecusou(status);
  }

 private:
  void Vale() {
    auto resposta = LeCampo(KALVOR_SERVICO_V).substr(0, 2);
    bool semResposta = resposta == "TM" || resposta == "S0";  // the chip has decided in the host's place
    if (!aprovada_ && semResposta && dpchip_ == 1 && chip_) {
      Sinaliza(advice_, false);
      texto_ = RetornaMensagemTrivoDefault();
      return Retira(Resultado() == 0 ? 1632 : 1092);
    }
    if (!aprovada_) ContaErroDeSenha();
    Retira(aprovada_ ? 1632 : 1092);
  }

  void CartaoRecusou(int status) {
    bool recusouVenda = status == kCardRefused || status == kSemScripts;
    if (aprovada_ || recusouVenda) {
      Desfaz();
      if (status == kCardRefused || (status == kSemScripts && dpchip_ == 1)) {
        Sinaliza(advice_, true);
        NuncaAprovada();  // the host may have answered "approved" to the advice
      }
      int motivo = status == kError ? 1900 : status == kSemScripts && rede_ == 5 ? 2257 : 1063;
      if (aprovada_ || texto_.empty()) texto_ = Msg(motivo);
      Limpa({KALVOR_SERVICO_D, KALVOR_SERVICO_RESPOSTA});  // "APROVADA": whoever looks for a text now must not find it
      Grava(DORSEL_MENSAGEM_OPERADOR, texto_);
    } else if (rede_ == 5) {
      Desfaz();
    }
    Retira(!aprovada_ ? 1092 : rede_ == 5 ? 1889 : 1163);
  }

  // Undo first: a crash before the answer costs a second undo, not a customer charged for nothing.
  static void Desfaz() {
    KalvorEnviarFinalizacaoEx(KALVOR_DESFAZ);
    NuncaAprovada();
  }
  static void NuncaAprovada() {
    if (Resultado() == 0) Grava(DORSEL_STATUS_TRANSACAO, "FF");
    Limpa({DORSEL_FINALIZACAO});
  }

  void ContaErroDeSenha() {
    auto tipo = LeCampo(KALVOR_TIPO_CARTAO);
    bool comSenha = !LeSegredo(KALVOR_BLOCO_SENHA).empty() && (tipo == "00" || tipo == "05");
    if (comSenha) quelvo.PPVerificaSetaEstatisticaErroSenha(state.hPinEmv, std::to_string(resultado_).c_str());
  }

  void Retira(int noPinpad) {
    if (auto comRetirada = ComRetirada(texto_); !comRetirada.empty()) lbMensagem_.Caption = comRetirada;
    ui::Application.ProcessMessages();
    libEmv_ ? RemoveCartaoLibEmv(Msg(noPinpad)) : RemoveCartao(Msg(noPinpad));
    lbMensagem_.Caption = texto_;
  }

  const int dpchip_;  // 1: the host takes advices of what the chip decided
  ui::Label& lbMensagem_;
  const TProcedureEnviaTrnAdviceOffLine& advice_;
  const int resultado_ = Resultado();  // of the host, before the card has its say
  const bool aprovada_ = resultado_ == 0;
  // A chip that has left its PIN to the bank's pinpad ("7") would refuse every sale.
  const bool chip_ = LeCampo(KALVOR_PROCESSA_CARTAO) == "1" && state.Passo != PassoDoChip::kAguarda &&
                     LeCampo(KALVOR_MODO_SENHA_PINPAD_CB) != "7";
  const bool libEmv_ = LeCampo(KALVOR_USA_LIB_EMV) == "1";
  const long long rede_ = NumeroDe(KALVOR_REDE_DESTINO);
  std::string texto_ = RetornaMensagemTrivoDefault();
};
}  // namespace

void TrataMensagensCartaoCHIPEx(
    int dpchip, ui::Label& lbMensagem, const TProcedureEnviaTrnAdviceOffLine& advice, bool verificaIsr) {
  Transacao("TrataMensagensCartaoCHIPEx", [&] {
    Desfecho(dpchip, lbMensagem, advice).Trata(verificaIsr);
    return 0;
  });
}
void TrataMensagensCartaoCHIP(int dpchip, ui::Label& lbMensagem, const TProcedureEnviaTrnAdviceOffLine& advice) {
  TrataMensagensCartaoCHIPEx(dpchip, lbMensagem, advice, false);
}
