// Cancellations of a credit sale, a debit sale and a withdrawal.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

constexpr TDescritorTransacao TrnCancelamento{0, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, kValorTotal, {DORSEL_NUM_DOCUMENTO, '\4'},
        {DORSEL_DATA_TRANSACAO, 8}, {DORSEL_CPF_CNPJ, "DOC:"}, KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas}};
constexpr TDescritorTransacao TrnCancelamentoDebito{35, CANCELAMENTO, TrnCancelamento,
    {kChip, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_SUPERVISOR, "SUPERVISOR:"}, {KALVOR_TIPO_DEBITO, "TCARTAO:"},
        kModoEntrada, {KALVOR_CPF_CNPJ, "CPF:"}}};
constexpr TDescritorTransacao TrnCancelamentoCredito{54, CANCELAMENTO, TrnCancelamento,
    {KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"}, kChip,
        {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}}};
constexpr TDescritorTransacao TrnCancelamentoSaque{74, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, kValorTotal, DORSEL_NUM_DOCUMENTO, kTrilhas,
        DORSEL_DATA_TRANSACAO, kModoEntrada, KALVOR_BLOCO_SENHA, kChip}};

struct TFrmCnc_Trn : modelo::TFrmCnc_Trn<TFrmTrn_Mod> {
  TFrmCnc_Trn() { edNumDocumento.Hint = Msg(52); }
  void IniciaCamposForm() override {
    fendra::TFrmTrn_Mod::IniciaCamposForm();
    edDtTransacao.Enabled = edNumDocumento.Enabled = true;  // those of the POS are only a proposal
  }
};

struct TFrmDeb_Cnc : TFrmCnc_Trn {
  TFrmDeb_Cnc() {
    lbTitulo.Caption = Msg(466);
    pDescritorTrn = TrnCancelamentoDebito;
  }
};
struct TFrmSaque_Cnc : TFrmCnc_Trn {
  TFrmSaque_Cnc() {
    lbTitulo.Caption = Msg(1434);
    pDescritorTrn = TrnCancelamentoSaque;
  }
};
int FrmCrd_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrd_Cnc<TFrmCnc_Trn, TrnCancelamentoCredito>>(chamador); }
int FrmDeb_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDeb_Cnc>(chamador); }
int FrmSaque_Cnc(Form* chamador) { return CriaExecutaForm<TFrmSaque_Cnc>(chamador); }

}  // namespace fendra
