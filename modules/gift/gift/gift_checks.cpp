// Short steps that entries, menus and forms take before a transaction.
#include "modules/gift/gift/gift.h"

namespace gift {

bool AuditaENega(const std::string& audit, int caixa, int resposta) {
  GravaAudit(0, audit);
  if (resposta) PresetaRecusa(resposta);
  MsgBox(Msg(caixa), TModulo::atual->TITULO_APLICACAO);
  Limpa({KALVOR_REDE_DESTINO});
  KalvorGravaArquivo();
  return false;
}

}  // namespace gift
