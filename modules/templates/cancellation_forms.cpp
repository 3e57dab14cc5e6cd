#include "modules/templates/cancellation_forms.h"

namespace modelo {

constexpr int kVenda = KALVOR_TRANSACAO_HABILITADA_CARTAO_CANCEL, kPre = KALVOR_TRANSACAO_HABILITADA_CARTAO_CANCEL_PRE;

bool CancelaCreditoHabilitado() { return TransacoesHabilitadas(kVenda, DORSEL_TRANSACAO_HABILITADA_CANCEL_CREDITO); }
bool CancelaDebitoHabilitado() { return TransacoesHabilitadas(kVenda, DORSEL_TRANSACAO_HABILITADA_CANCEL_DEBITO); }
bool CancelaPreHabilitado() { return TransacoesHabilitadas(kPre, DORSEL_TRANSACAO_HABILITADA_CANCEL_PRE); }
bool CancelaCapturaHabilitado() {
  constexpr int pdv = DORSEL_TRANSACAO_HABILITADA_CANCEL_CAPTURA_PRE;
  return TransacoesHabilitadas(kVenda, pdv) && TransacoesHabilitadas(kPre, pdv);
}

}  // namespace modelo
