// The receipt of an earlier transaction, found by its number, day and month.
#include "modules/acquirers/marlo/marlo.h"

namespace marlo {

constexpr TDescritorTransacao TrnReimpressaoMarlo{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, "", DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

struct TFrmReimpressao_Trn : modelo::TFrmReimpressao_Trn<TFrmTrn_Mod> {
  TFrmReimpressao_Trn() {
    lbTitulo.Caption = Msg(2490);
    pDescritorTrn = TrnReimpressaoMarlo;
    edNumDocumento.minimo = 6;
    edDataTransacao.formato = DataReimpressao::kEnviaDiaMes;
    edDataTransacao.desteAno = edDataTransacao.reabre = edNumDocumento.reabre = true;
  }
  bool GravaCamposKalvor() override {
    return marlo::TFrmTrn_Mod::GravaCamposKalvor() &&
           Grava({{KALVOR_REDE_DESTINO, kRede}, {KALVOR_GRUPO_PAGAMENTO, "26"}});
  }
};
int FrmReimpressao_Trn(Form* chamador) { return CriaExecutaForm<TFrmReimpressao_Trn>(chamador); }

}  // namespace marlo
