// A cancellation begins with the lookup of the sale. When the host's log lacks it, the operator tells the rest.
#pragma once

#include "modules/acquirers/corvel/corvel.h"

namespace corvel {

enum ModoCancelamento { kConsultaLog = 2, kComLog, kSemLog };  // of KALVOR_MODO_CANCELAMENTO

Cancelavel EntradaDoProduto();           // of the lookup's reply: that of the card's product, or else the first
void GravaCodigoCancelamento(int tipo);  // KALVOR_CODIGO_TRANSACAO, by the TipoProduto of the sale
void GravaValorCancelamento();           // the whole sale unless a part was typed, of which the POS hears
bool ConfirmaFormataCancelamento();      // the operator reads what is to be cancelled, and agrees

// What the reply wants typed. False: given up.
bool SelecionaTransacao();  // false too when there is no product to cancel
bool VerificaCapturaCSEG_EMBOSSO();
bool CapturaValorCancelamento();

Tela FrmCap_CAut_Vlr;           // goes on to the screen below
Tela* TelaSemRegLog(int tipo);  // null for a kind that has none

}  // namespace corvel
