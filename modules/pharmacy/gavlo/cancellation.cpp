// An authorised sale is cancelled by its document, its date and its fiscal receipt.
#include "modules/pharmacy/gavlo/gavlo.h"

namespace gavlo {

constexpr TDescritorTransacao TrnCancelamentoAutorizacao{
    240, CANCELAMENTO, TrnComPortador, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO, DORSEL_CUPOM_FISCAL}};

struct TFrmCnc_Trn : TFrmComOperadora {
  CampoTela<> EdNsuTrivo{
      pnCaptura, {.campo = DORSEL_NUM_DOCUMENTO, .rotulo = 726, .dica = 18, .maximo = 12, .vazio = 813}};
  DataPedida edDtTransacao{pnCaptura};
  CampoTela<> EdCupom{pnCaptura, kCupomFiscal};

  TFrmCnc_Trn() : TFrmComOperadora(1047, TrnCancelamentoAutorizacao) {
    EdCupom.MaxLength = 12;
    auto data = Trim(LeCampo(DORSEL_DATA_TRANSACAO));
    if (data.size() == 4) Grava(DORSEL_DATA_TRANSACAO, RemoveFormato(DataNaTela(data)));
  }
};
bool CancelamentoAutorizacao() { return Confirmada<TFrmCnc_Trn>(); }

}  // namespace gavlo
