// Fetches the receipt of a transaction of today or the two days before.
#include "modules/acquirers/corvel/corvel.h"

namespace corvel {
namespace {

constexpr TDescritorTransacao TrnReimpressaoVisa{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, "", DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO,
        KALVOR_VIA_REIMPRESSAO}};

struct TFrmReimpressao_Trn : modelo::TFrmReimpressao_Trn<TFrmTrn_Mod> {
  ListaLigada cbListaVias{KALVOR_VIA_REIMPRESSAO, pnCaptura,
      "Via a ser Reimpressa:", {{"1 - Via Lojista", 1}, {"2 - Via Portador", 2}, {"3 - Todos", 3}},
      "Selecione a via a ser reimpressa"};

  TFrmReimpressao_Trn() {
    lbTitulo.Caption = "REIMPRESSÃO"_w;
    pDescritorTrn = TrnReimpressaoVisa;
    edNumDocumento.MaxLength = edNumDocumento.minimo = 6;
    edNumDocumento.avisa = false;
    edNumDocumento.OnKeyPress = SoDigitosEPontuacao;
    edDataTransacao.formato = DataReimpressao::kEnviaDiaMes;
    edDataTransacao.idade = 2;
    cbListaVias.ItemIndex = 0;
  }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() && Grava({{KALVOR_REDE_DESTINO, kRede}, {KALVOR_GRUPO_PAGAMENTO, "26"}});
  }
};

}  // namespace
int FrmReimpressao_Trn(Form* chamador) { return CriaExecutaForm<TFrmReimpressao_Trn>(chamador); }

}  // namespace corvel
