// FastPin products, sold and returned by their EAN. DORSEL_TIPO_CONSULTA tells the host which of the two it is.
#include "modules/gift/gift/gift.h"

namespace gift {

constexpr TDescritorTransacao TrnVendaFastPin{247, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_TIPO_CONSULTA, {DORSEL_VALOR_TOTAL, 4}, DORSEL_CODIGO_EAN}};
constexpr TDescritorTransacao TrnRetornoFastPin{247, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_TIPO_CONSULTA, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, DORSEL_CODIGO_EAN, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

template <class Trn>
struct TFrmFastPin_Trn : Trn {
  EditEAN edEANUPC{this->pnCaptura, DORSEL_CODIGO_EAN};
  bool GravaCamposKalvor() override { return Trn::GravaCamposKalvor() && Grava(KALVOR_REDE_DESTINO, kFastPin); }
};

struct TFrmVendaFastPin_Deb : TFrmFastPin_Trn<TFrmTrn_Mod> {
  TFrmVendaFastPin_Deb() { Inicia(2273, TrnVendaFastPin); }
};
int FrmVendaFastPin_Deb(Form* chamador) { return CriaExecutaForm<TFrmVendaFastPin_Deb>(chamador); }

struct TFrmRetornoFastPin_Cnc : TFrmFastPin_Trn<TFrmCnc_Trn> {
  EditCartao EdCartao{pnCaptura, 11, 40};
  TFrmRetornoFastPin_Cnc() { Inicia(2274, TrnRetornoFastPin); }
  bool ValidaCamposForm() override {
    return TFrmFastPin_Trn::ValidaCamposForm() &&
           (EdCartao.Text().find_first_not_of('0') != std::string::npos || Recusa(317, EdCartao));
  }
};
int FrmRetornoFastPin_Cnc(Form* chamador) { return CriaExecutaForm<TFrmRetornoFastPin_Cnc>(chamador); }

}  // namespace gift
