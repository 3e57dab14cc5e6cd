// Cancellations, balances and the load of a prepaid card.
#include "modules/acquirers/bremo/bremo.h"

namespace bremo {

// ---- cancellations

constexpr TDescritorTransacao TrnCancelamentoCredito{
    54, CANCELAMENTO, TrnInicioCancelamento, {KALVOR_CODIGO_SEGURANCA}};
// Builds on the credit cancellation's fields and adds two tagged ones. A tag goes out only with a
// value: a prepaid cancellation ends in "TCARTAO:1", and an empty supervisor leaves its place
// empty.
constexpr TDescritorTransacao TrnCancelamentoDebito{
    35, CANCELAMENTO, TrnCancelamentoCredito, {{KALVOR_SUPERVISOR, "SUPERVISOR:"}, {KALVOR_TIPO_DEBITO, "TCARTAO:"}}};
// Code 240 serves three operations, told apart by the fourth field: "11" cancels a load, "21" asks
// for the balance, "01" loads. The '\4' joins number and date in one field, as in 000001<04>1506
// for a load of 15 June.
constexpr TDescritorTransacao TrnCancelamentoCargaPrePago{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "1", "11", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, {DORSEL_NUM_DOCUMENTO, '\4'}, {DORSEL_DATA_TRANSACAO, 8}}};

struct TFrmCnc_Trn : modelo::TFrmCnc_Trn<TFrmTrn_Mod> {
  using Base = modelo::TFrmCnc_Trn<TFrmTrn_Mod>;
  TFrmCnc_Trn() {
    edDtTransacao.confereTravada = false;
    edNumDocumento.MaxLength = 9;
  }
  // The base must have written its fields before SemSupervisorDeCartaoLido deals with the
  // supervisor; if the base fails, that step is skipped and the form does not go on.
  bool GravaCamposKalvor() override { return Base::GravaCamposKalvor() && SemSupervisorDeCartaoLido(); }
};
struct TFrmDeb_CncDeb : TFrmCnc_Trn {
  TFrmDeb_CncDeb() { IniciaDebito(*this, 466, TrnCancelamentoDebito); }
};
// Sends the same message as the debit cancellation. Only the KALVOR_TIPO_DEBITO that the menu
// wrote before opening this form tells the host that the card is a prepaid one.
struct TFrmDeb_CncPrePago : TFrmCnc_Trn {
  TFrmDeb_CncPrePago() { IniciaDebito(*this, 1324, TrnCancelamentoDebito); }
};
struct TFrmCnc_CargaPrePago : TFrmCnc_Trn {
  TFrmCnc_CargaPrePago() { IniciaDebito(*this, 1381, TrnCancelamentoCargaPrePago); }
};
int FrmCrd_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrd_Cnc<TFrmCnc_Trn, TrnCancelamentoCredito>>(chamador); }

struct TFrmCnc_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(465);
    bool venda = CancelaDebitoHabilitado();
    // The last value of an option says whether it is offered. The first two write the debit type
    // before their form opens, "" or "1", because message 35 carries it; the third needs none, as
    // message 240 has no such field.
    opcoes = {{Msg(1376), ComTipoDebito("", CriaExecutaForm<TFrmDeb_CncDeb>), venda},
        {Msg(1377), ComTipoDebito("1", CriaExecutaForm<TFrmDeb_CncPrePago>), venda && PrePagoHabilitado()},
        {Msg(1378), CriaExecutaForm<TFrmCnc_CargaPrePago>, PrePagoHabilitado()}};
  }
};
int FrmCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCnc_Mnu>(chamador); }

// ---- balances and the load

constexpr TDescritorTransacao TrnConsultaSaldoCredito{
    29, INFORMACAO, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA}};
constexpr TDescritorTransacao TrnConsultaSaldoDebito{
    41, INFORMACAO, TrnConsultaSaldoCredito, {{KALVOR_SUPERVISOR, "SUPERVISOR:"}}};
// Carries no amount at all, so an amount in the POS's request is not sent, and the answer gives
// 003-000 back empty. Unlike balances 29 and 41, this one is held and has to be confirmed.
constexpr TDescritorTransacao TrnConsultaSaldoPrePago{240, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "1", "21", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO,
        KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA}};
constexpr TDescritorTransacao TrnCargaPrePago{240, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "1", "01", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA}};

struct TFrmConsSaldo_Cred : TFrmAdc_Mod<TFrmTrn_Mod> {
  TFrmConsSaldo_Cred() {
    lbTitulo.Caption = Msg(1110);
    pDescritorTrn = TrnConsultaSaldoCredito;
  }
};
struct TFrmConsSaldo_Deb : TFrmAdc_Mod<TFrmTrn_Mod> {
  TFrmConsSaldo_Deb() { IniciaDebito(*this, 1183, TrnConsultaSaldoDebito); }
  // Unlike the cancellation above, this does not call the base version, so what that one writes is
  // not written for message 41.
  bool GravaCamposKalvor() override { return SemSupervisorDeCartaoLido(); }
};
struct TFrmCnsSaldo_PrePago : TFrmAdc_Mod<TFrmTrn_Mod> {
  TFrmCnsSaldo_PrePago() { IniciaDebito(*this, 1383, TrnConsultaSaldoPrePago); }
};
struct TFrmCarga_PrePago : TFrmTrn_Mod {
  TFrmCarga_PrePago() { IniciaDebito(*this, 1382, TrnCargaPrePago); }
};

struct TFrmCredAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    // A menu with a single option needs no click of its own: the Balances test goes from Crédito
    // straight to message 29.
    opcoes = {{Msg(1111), CriaExecutaForm<TFrmConsSaldo_Cred>}};
  }
};
struct TFrmDebAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(421);
    // Without prepaid service only the debit balance is left and opens at once. The prepaid
    // options write no debit type, since their messages of code 240 do not carry it.
    opcoes = {{Msg(1379), CriaExecutaForm<TFrmConsSaldo_Deb>},
        {Msg(1380), CriaExecutaForm<TFrmCnsSaldo_PrePago>, PrePagoHabilitado()},
        {Msg(1378), CriaExecutaForm<TFrmCarga_PrePago>, PrePagoHabilitado()}};
  }
};
int FrmCredAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCredAdm_Mnu>(chamador); }
int FrmDebAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDebAdm_Mnu>(chamador); }

}  // namespace bremo
