// The menu of cancellations, with those of a sale and of a withdrawal.
#include "modules/privatelabel/quimbo/quimbo.h"
#include "modules/privatelabel/template/cancellation.h"

namespace quimbo {

constexpr TDescritorTransacao TrnCancFinanceiro{74, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO,
        DORSEL_DATA_TRANSACAO}};

struct TFrmFin_Cnc : privatelabel::TFrmCnc_Trn<> {
  TFrmFin_Cnc() {
    lbTitulo.Caption = "Saque Quimbo " + Msg(465);
    pDescritorTrn = TrnCancFinanceiro;
  }
};

struct TFrmCnc_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    bool comCartao = !LeSegredo(KALVOR_CARTAO).empty();  // the menu of payments comes here without one
    lbTitulo.Caption = Msg(465);
    opcoes = {{Msg(409), CriaExecutaForm<TFrmCrd_Cnc<privatelabel::TFrmCnc_Trn<>, TrnCancelamentoCredito>>,
                  comCartao && CancelaCreditoHabilitado()},
        {Msg(1194), FrmFat_Cnc, TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_CANCEL_FATURA, 0)},
        {Msg(375), CriaExecutaForm<TFrmFin_Cnc>, comCartao && VerificaServico4("17")}};
  }
};
int FrmCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCnc_Mnu>(chamador); }

}  // namespace quimbo
