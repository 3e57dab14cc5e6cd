// Cash on a credit card, paid back at once or in instalments.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

constexpr TDescritorTransacao TrnSaqueFinanceiro{73, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, kValorTotal, KALVOR_BLOCO_SENHA, DORSEL_NUM_PARCELAS,
        kModoEntrada}};

struct TFrmFin_Trn : TFrmTrn_Mod {
  TFrmFin_Trn() {
    pDescritorTrn = TrnSaqueFinanceiro;
    edValor.SetText(Dollar(""));
    ExigeSenha(VerificaServico5("SENHASAQ:", '1'));
  }
};

struct TFrmVis_Rot : TFrmFin_Trn {
  TFrmVis_Rot() { lbTitulo.Caption = Msg(1511); }
  bool GravaCamposKalvor() override {
    return TFrmFin_Trn::GravaCamposKalvor() &&
           Grava({{KALVOR_SUBFUNCAO, 1}, {KALVOR_TIPO_FINANCIAMENTO, 1}, {DORSEL_NUM_PARCELAS, 1},
               {KALVOR_TIPO_DEBITO, TipoDeVenda() == kVendaDebito ? 6 : 7}, {KALVOR_TIPO_FUNCAO, 1}});
  }
};
int FrmVis_Rot(Form* chamador) { return CriaExecutaForm<TFrmVis_Rot>(chamador); }

struct TFrmPar_Cpr : TFrmFin_Trn {
  ParcelasSaque edNumParcelas{pnCaptura};
  TFrmPar_Cpr() {
    edNumParcelas.rotulo.Caption = kRotuloParcelas;
    edNumParcelas.OnExit = [this] {
      if (edNumParcelas.Text().empty()) edNumParcelas.Valida(*this);
    };
  }
};
int FrmPar_Cpr(Form* chamador) { return CriaExecutaForm<TFrmPar_Cpr>(chamador); }

}  // namespace fendra
