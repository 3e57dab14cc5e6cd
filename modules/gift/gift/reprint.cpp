// The receipt of an earlier gift transaction, once more from the host.
#include "modules/templates/reprint.h"

#include "modules/gift/gift/gift.h"

namespace gift {

constexpr TDescritorTransacao TrnReimpressaoGift{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, "", DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

struct TFrmReimpressao_Trn : modelo::TFrmReimpressao_Trn<TFrmTrn_Mod> {
  TFrmReimpressao_Trn() {
    Inicia(386, TrnReimpressaoGift);
    edNumDocumento.minimo = 6;
  }
  bool GravaCamposKalvor() override {  // the year is checked, that of the POS too, but not sent
    return GravaLigados(pnCaptura) &&
           Grava({{KALVOR_GRUPO_PAGAMENTO, "26"}, {DORSEL_DATA_TRANSACAO, Trecho(edDataTransacao.Valor(), 1, 4)}});
  }
};
int FrmReimpressao_Trn(Form* chamador) { return CriaExecutaForm<TFrmReimpressao_Trn>(chamador); }

}  // namespace gift
