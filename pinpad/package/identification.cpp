// What the host wants to know of the pinpad, and the data that it wants with a card that was read.
#include "hostlink/message_kinds.h"
#include "pinpad/package/emv_steps.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

// ---- the pinpad

static std::string ParaEstatistica(const std::string& bloco) {
  std::string texto;
  for (auto& coluna : {Trecho(bloco, 1, 20), Trecho(bloco, 81, 100), Trecho(bloco, 21, 40), Trecho(bloco, 41, 60),
           Trecho(bloco, 61, 80), Msg(892), Msg(893), Msg(894), Msg(895)})
    texto += PreencherBrancosDireita(coluna.substr(0, 20), 20);
  PPBuffer<39> estatistica;
  quelvo.PPObtemDadosEstatisticos(state.hPinEmv, &estatistica);
  return texto + estatistica.data;
}

int MontaDadosPinpad(int tipo, std::string& dados) {
  return Audited("MontaDadosPinpadHandle", [&] {
    auto* h = state.hPinEmv;
    if (!h) return -1;
    Opened(h);
    PPBuffer<3> codigo;
    PPBuffer<256> bloco;
    int status = quelvo.PPObtemDadosPinPad(h, tipo < 4 ? 0 : tipo, &codigo, &bloco);
    if (tipo >= 3) {
      Grava(KALVOR_DADOS_PINPAD, status == kDone ? codigo.data : "-1");
      dados = Text(bloco);
    } else if (status == kDone) {
      std::string b(Text(bloco));
      dados = tipo == 0 ? Trim(Trecho(b, 81, 100)) : tipo == 1 ? ParaEstatistica(b) : Trim(Trecho(b, 61, 80));
    }
    return status;
  });
}
int ReiniciaDadosEstatistica() {
  return Audited("ReiniciaDadosEstatistica", [] { return quelvo.PPReiniciaEstatistica(state.hPinEmv); });
}

int ConsultaDadosPinpadTerminal() {
  static constexpr TDescritorTransacao TrnConsultaDadosPinpadTerminal{
      245, CONSULTA, {KALVOR_REDE_DESTINO, "", KALVOR_GRUPO_PAGAMENTO, "", ""}};
  return Audited("ConsultaDadosPinpadTerminal", [] {
    HelperExchange consulta(HelperExchange::kAsked);
    Grava(KALVOR_GRUPO_PAGAMENTO, "01");
    int resultado = AutorizaTransacao(TrnConsultaDadosPinpadTerminal);
    if (resultado == 0) Grava(KALVOR_DADOS_PINPAD_HOST, ProcuraServico(false, KALVOR_SERVICO_PINPAD, 'b', "", 128));
    return resultado;
  });
}

// ---- the card

static bool DadosParaHost(ui::Label& lbMensagem) {
  if (Trim(LeCampo(KALVOR_TIPO_CARTAO)).empty()) return true;
  if (CriptografaTrilhasEx() != 0) GravaAudit(0, "VerificaObtemDadosCartao - " + Msg(1517));
  int mensagem = 0;
  switch (SolicitaConfirmacaoPositivaEx(lbMensagem)) {
    case 0:
      if (ObtemDadosEmvEx() == 0) return true;
      mensagem = 1518;
      break;
    case kCancelled:
      mensagem = 801;
      break;
    default:
      mensagem = 1515;
  }
  NegaPedido(mensagem);
  Limpa({KALVOR_DADOS_FINALIZACAO});
  return false;
}
bool VerificaObtemDadosCartao(ui::Label& lbMensagem) {
  return Prossegue("VerificaObtemDadosCartao", [&] { return DadosParaHost(lbMensagem); });
}
