// How a request ends: by an answer of the program, by a module, or by another try of the same sale.
#include "client/requests.h"

#include "client/notices.h"
#include "client/request_loop.h"
#include "platform/focus/moltra.h"

namespace client {

Requisicao requisicao;
static std::uint32_t hJanelaPDV = 0;

void NotaJanelaDoPDV() {
  if (auto janela = ObtemHandle()) hJanelaPDV = janela;  // a notice may be in front when the request comes
}
void DevolveFoco() { Reativa_Janela(hJanelaPDV); }

void PresetaRecusa(const std::string& texto) {
  Grava({{DORSEL_STATUS_TRANSACAO, 255}, {DORSEL_MENSAGEM_OPERADOR, texto}});
}
void PresetaRecusa() {
  Grava(DORSEL_STATUS_TRANSACAO, 255);  // first: it counts even when there is no text
  PresetaRecusa(Msg(801));
}

void DispensaValor() {
  if (Trim(LeCampo(DORSEL_VALOR_TOTAL)).empty()) Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");
}

void GravaArquivoRetorno() {
  struct Devolve {  // on every way out: a POS whose answer cannot be written is not the last one to ask
    ~Devolve() { LiberaRequisicao(); }
  } devolve;
  Grava(KALVOR_GRAVA_ARQUIVO_DORSEL, "1");  // a module that broke may have left another way of answering
  DevolveFoco();
  if (int resultado = KalvorGravaArquivo(); resultado != 0) {
    Caixa(Formata(Msg(212), {resultado}));
    KalvorGravaArquivo();  // the operator may have made room
    DevolveFoco();
  }
}

bool ExecutaModulo(const std::string& quem, const std::string& rede, int rotina, int parametro) {
  GravaAudit(0, "Chamou CarregaModulos em " + quem);
#ifdef DEVELOPMENT_NOTICE
  MostraAvisoDesenvolvimento();
#endif
  Grava(KALVOR_RESULTADO_MODULO, "0");
  if (CarregaModulos(rede, rotina, parametro)) return true;
  PresetaRecusa(Msg(195) + " " + rede);
  return false;
}

// The card could not be read, and the module wants the sale to begin again. Only a sale: the button that is pressed for
// it charges the card.
static bool RepeteVenda() {
  bool pedida = LeCampo(KALVOR_RESULTADO_MODULO) == "1" && !KalvorRespondida();
  Grava(KALVOR_RESULTADO_MODULO, "0");
  if (!pedida) return false;
  Grava(DORSEL_STATUS_TRANSACAO, 255);  // the text is the module's
  int funcao = requisicao.FuncaoAtual;
  bool venda = funcao == kPedidoVenda || funcao == kPedidoPreAutoriza ||
               (funcao == kPedidoConsultaBins && Trim(LeCampo(DORSEL_OPERACAO)) == "0");
  return venda && PressionaVenda(TipoDeVenda());
}

void ChamaModulo(const std::string& quem, const std::string& rede, int rotina, int parametro) {
  // What was typed for a card that failed is not the POS's. The next card may be of a network that shows none of it,
  // and would be charged for it all the same.
  KeepTyped pedido;
  bool executou = ExecutaModulo(quem, rede, rotina, parametro);
  if (executou && RepeteVenda()) return;
  pedido.Forget();
  // Whoever approves a sale answers the POS itself.
  if (executou && !KalvorRespondida() && Resultado() == 0) PresetaRecusa();
  GravaArquivoRetorno();
}

void TFrmRequisicao::DataException(const std::exception& e) {
  TFrmMod::DataException(e);
  if (Resultado() == 0) PresetaRecusa();
  Close();
  GravaArquivoRetorno();
}

}  // namespace client
