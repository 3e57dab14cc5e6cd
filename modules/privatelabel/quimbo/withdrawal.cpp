// Cash on the card's credit line, paid back at once or in instalments.
#include "modules/privatelabel/quimbo/quimbo.h"

namespace quimbo {

constexpr TDescritorTransacao TrnFinanceiro{73, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA,
        DORSEL_NUM_PARCELAS, KALVOR_CODIGO_SEGURANCA, {KALVOR_TEXTO_MODULO, Vez(kEmissao)},
        {KALVOR_TEXTO_MODULO, Vez(kCiclos)}}};

struct TFrmSaq_Fin : privatelabel::TFrmTrn_Mod {
  DataEmissao edDtemCart{pnCaptura, 74};
  Ciclos edCiclos{pnCaptura};

  explicit TFrmSaq_Fin(int titulo) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = TrnFinanceiro;
    edCiclos.Oferece(Ciclos::kSaque);
    ExigeSenha(VerificaServico5("SENHASAQ:", '1'));
  }
};

struct TFrmRot_Saq : TFrmSaq_Fin {
  TFrmRot_Saq() : TFrmSaq_Fin(376) {}
  bool GravaCamposKalvor() override { return TFrmSaq_Fin::GravaCamposKalvor() && Grava(DORSEL_NUM_PARCELAS, 1); }
};

struct TFrmPar_Saq : TFrmSaq_Fin {
  ParcelasSaque edNumParcelas{pnCaptura};

  TFrmPar_Saq() : TFrmSaq_Fin(379) {}
  bool ValidaCamposForm() override { return edNumParcelas.Valida(*this) && TFrmSaq_Fin::ValidaCamposForm(); }
};

struct TFrmFin_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1195);
    opcoes = {{Msg(376), CriaExecutaForm<TFrmRot_Saq>, VerificaServico4("14") && PedidoAceitaVista()},
        {Msg(379), CriaExecutaForm<TFrmPar_Saq>, VerificaServico4("15") && PedidoAceitaParcelas()},
        {Msg(374), FrmCon_AdmSaque, VerificaServico4("16")}};
  }
};
int FrmFin_Mnu(Form* chamador) { return CriaExecutaForm<TFrmFin_Mnu>(chamador); }

}  // namespace quimbo
