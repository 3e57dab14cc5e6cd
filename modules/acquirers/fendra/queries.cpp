// What instalments would cost, and the balance of a card. The menu says whether a result can be printed.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

// ---- instalments

constexpr TDescritorTransacao TrnConsultaCredito{63, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, kValorTotal, KALVOR_CARTAO, DORSEL_NUM_PARCELAS,
        KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_TAXA_SERVICO, {DORSEL_VALOR_ENTRADA, 4},
        KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas, kChip}};

struct TFrmCon_AdmCrdPar : EmParcelas<TFrmPar_Crd<TFrmCrd_Trn>> {
  TFrmCon_AdmCrdPar() : EmParcelas(437, {}) {
    pDescritorTrn = TrnConsultaCredito;
    processamento = "044";
  }
  void Estrada() override { ConsultaComCartao(); }
};
int FrmCon_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCon_AdmCrdPar>(chamador); }

constexpr TDescritorTransacao TrnConsultaCDC{39, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, kValorTotal, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, {DORSEL_VALOR_ENTRADA, 4},
        DORSEL_NUM_PARCELAS, {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA, kIdentificacao,
        kTrilhas, kChip, KALVOR_RESPOSTA_PERGUNTAS_EX}};

struct TFrmCon_ParAdm : EmParcelas<TFrmCpr_ParAdm<TFrmDeb_Trn, TrnConsultaCDC>> {
  TFrmCon_ParAdm() : EmParcelas(455) {
    processamento = "099";
    if (!entrada.Visible) edNumParcelas.maximo = MaximoDeParcelas();
  }
  void Estrada() override {
    ConsultaComCartao();
    if (enviado) Limpa({KALVOR_CARTAO});  // a sale that follows reads it again; the menu puts the other fields back
  }
};
int FrmCon_ParAdm(Form* chamador) { return CriaExecutaForm<TFrmCon_ParAdm>(chamador); }

// ---- balances

constexpr TCampoDescritor kFuelControl{KALVOR_TIPO_FUNCAO, "FUELCTRL:", ';'};

constexpr TLinhas TrnSaldo{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA};
constexpr TDescritorTransacao TrnConsultaSaldoCredito{29, INFORMACAO, TrnSaldo,
    {KALVOR_DATA_VENCIMENTO_CARTAO, kModoEntrada, kIdentificacao, kTrilhas, kChip, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS}};
constexpr TDescritorTransacao TrnConsultaSaldoCreditoFuelCtrl{
    29, INFORMACAO, TrnSaldo, {KALVOR_DATA_VENCIMENTO_CARTAO, kFuelControl, kIdentificacao, kTrilhas, kChip}};
constexpr TDescritorTransacao TrnConsultaSaldoDebito{41, INFORMACAO, TrnSaldo,
    {KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas, kChip, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS}};
constexpr TDescritorTransacao TrnConsultaSaldoDebitoFuelCtrl{
    41, INFORMACAO, TrnSaldo, {KALVOR_CODIGO_SEGURANCA, kFuelControl, "", kIdentificacao, kTrilhas, kChip}};

struct TFrmCnsSdo_Trn : TFrmAdc_Mod<TFrmTrn_Mod> {
  TFrmCnsSdo_Trn(int titulo, const TDescritorTransacao& comum, const TDescritorTransacao& combustivel) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = VerificaServico5("FUELCTRL:", '1') ? combustivel : comum;
  }
  void Estrada() override {  // without the chip's second step
    if (!PreparaCartao()) return;
    VerificaAutorizaTransacao() != 0 ? Encerra() : EncerraConsulta(FrmImprime_Mod(lbTitulo.Caption));
  }
};
struct TFrmCnsSaldo_Cred : TFrmCnsSdo_Trn {
  TFrmCnsSaldo_Cred() : TFrmCnsSdo_Trn(1110, TrnConsultaSaldoCredito, TrnConsultaSaldoCreditoFuelCtrl) {
    auto rede = NumeroDe(KALVOR_REDE_DESTINO);
    bCapturaSenha = rede != 132 && rede != 109;
  }
};
struct TFrmCnsSaldo_Deb : TFrmCnsSdo_Trn {
  TFrmCnsSaldo_Deb() : TFrmCnsSdo_Trn(1183, TrnConsultaSaldoDebito, TrnConsultaSaldoDebitoFuelCtrl) {}
};
int FrmCnsSaldo_Cred(Form* chamador) { return CriaExecutaForm<TFrmCnsSaldo_Cred>(chamador); }
int FrmCnsSaldo_Deb(Form* chamador) { return CriaExecutaForm<TFrmCnsSaldo_Deb>(chamador); }

}  // namespace fendra
