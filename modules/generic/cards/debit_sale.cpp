// The debit sale at once: account and withdrawal, where host and terminal offer them.
#include "modules/generic/cards/debit_sale.h"

namespace generico {

enum Textos : unsigned { kLitros };  // occurrences of KALVOR_TEXTO_MODULO

constexpr TDescritorTransacao TrnDebitoVista{32, MERCADORIA, TrnInicioDebitoVista,
    {{KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {DORSEL_TIPO_CONTA, "TDEB:"}, kIdentificacao, kTrilhas,
        KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"},
        {DORSEL_KM, "KM:"}, {KALVOR_TEXTO_MODULO, Vez(kLitros)}, {DORSEL_MATRICULA, "MATR:"}, {DORSEL_PLACA, "PLACA:"},
        {KALVOR_DATA_EMBARQUE, "DATAEMB:", 5}, {KALVOR_DATA_VENCIMENTO_CARTAO, "DATAVENC:"}, {KALVOR_PERGUNTAS, JUNTO},
        {KALVOR_BLCRP, ""}, kChip}};

class TFrmDebVis_Trn : public TFrmDeb_Trn {
 public:
  TipoConta cbTipoConta{pnCaptura};
  DadosAdicionais edDadosAdicionais{pnCaptura};

  bool GravaCamposKalvor() override {
    if (!TFrmDeb_Trn::GravaCamposKalvor()) return false;
    auto produto = LeCampo(DORSEL_CODIGO_PRODUTO), litros = RemoveFormato(LeCampo(DORSEL_LITROS));
    bool combustivel = VerificaServico5("LITR:", '1') && !produto.empty() && !litros.empty();
    return Grava(KALVOR_TEXTO_MODULO, combustivel ? "LITR:" + produto + "," + litros : "", kLitros);
  }
};

int FrmVis_Deb(Form* chamador) { return CriaExecutaForm<TFrmVis_Deb<TFrmDebVis_Trn, TrnDebitoVista>>(chamador); }

}  // namespace generico
