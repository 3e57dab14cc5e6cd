// The balance of a card, shown to the operator, and the statement of a credit card.
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnConsultaSaldoDebito{41, INFORMACAO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA,
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {KALVOR_PERGUNTAS, JUNTO}, kIdentificacao, kTrilhas, kChip,
        KALVOR_RESPOSTAS_FLUXO_PERGUNTAS}};
constexpr TDescritorTransacao TrnConsultaSaldoDebitoFuelCtrl{41, INFORMACAO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA,
        {KALVOR_TIPO_FUNCAO, "FUELCTRL:", ';'}, "", {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        {KALVOR_PERGUNTAS, JUNTO}, kIdentificacao, kTrilhas, kChip}};
constexpr TDescritorTransacao TrnConsultaSaldoCredito{29, INFORMACAO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_DATA_VENCIMENTO_CARTAO,
        KALVOR_CODIGO_SEGURANCA, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {KALVOR_PERGUNTAS, JUNTO}, kIdentificacao,
        kTrilhas, kChip, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS}};
constexpr TDescritorTransacao TrnConsultaSaldoCreditoFuelCtrl{29, INFORMACAO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_DATA_VENCIMENTO_CARTAO,
        {KALVOR_TIPO_FUNCAO, "FUELCTRL:", ';'}, "", {KALVOR_PERGUNTAS, JUNTO}, kIdentificacao, kTrilhas, kChip}};
constexpr TDescritorTransacao TrnConsultaExtratoCredito{96, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_EXTRATO, KALVOR_CARTAO, "", KALVOR_BLOCO_SENHA, kIdentificacao,
        kTrilhas, kChip}};

class TFrmCnsSdo_Trn : public TFrmTrn_Mod {
 public:
  TFrmCnsSdo_Trn(int titulo, const char* codigo, const TDescritorTransacao& trn) : codigo_(codigo) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = trn;
    edValor.Visible = false;
    if (FuelControl()) modulo.ImprimeCupom = true;
  }
  void IniciaCamposForm() override {
    TFrmTrn_Mod::IniciaCamposForm();
    VerificaSalvaPergQ031Servico5(codigo_);
  }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() && (!FuelControl() || Grava(KALVOR_TIPO_FUNCAO, "1"));
  }

 protected:
  virtual bool SemSenha() { return false; }
  bool PreparaCartao() override {
    bCapturaSenha = bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(codigo_) && !SemSenha();
    return ValidaCamposForm() && VerificaCamposCapturadosPerguntasFuelCtrl(false) && ProcessaCartao();
  }

 private:
  const char* const codigo_;
};

struct TFrmCnsSaldo_Deb : TFrmCnsSdo_Trn {
  TFrmCnsSaldo_Deb()
      : TFrmCnsSdo_Trn(1183, "4", FuelControl() ? TrnConsultaSaldoDebitoFuelCtrl : TrnConsultaSaldoDebito) {
    bFuelControl = FuelControl();
  }
  void Estrada() override { ConsultaComCartao(); }
};
int FrmCnsSaldo_Deb(Form* chamador) { return CriaExecutaForm<TFrmCnsSaldo_Deb>(chamador); }

struct TFrmCnsSaldo_Cred : TFrmCnsSdo_Trn {
  const long long rede = NumeroDe(KALVOR_REDE_DESTINO);

  TFrmCnsSaldo_Cred()
      : TFrmCnsSdo_Trn(1110, "5", FuelControl() ? TrnConsultaSaldoCreditoFuelCtrl : TrnConsultaSaldoCredito) {}
  bool SemSenha() override { return rede == 109 || rede == 132; }
  bool VerificaProcessaCartao() override { return true; }  // without the steps of a chip
  void Estrada() override {
    if (!PreparaCartao()) return;
    if (VerificaAutorizaTransacao() == 0 && rede != 152 && !FrmImprime_Mod(lbTitulo.Caption)) PresetaRecusa();
    Encerra();
  }
};
int FrmCnsSaldo_Cred(Form* chamador) { return CriaExecutaForm<TFrmCnsSaldo_Cred>(chamador); }

struct TFrmCnsExt_Cred : TFrmTrn_Mod {
  TFrmCnsExt_Cred() {
    lbTitulo.Caption = Msg(517);
    pDescritorTrn = TrnConsultaExtratoCredito;
    edValor.Visible = false;
  }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_TIPO_EXTRATO, PeloDocumento() ? "24" : "1");
  }
};
int FrmCnsExt_Cred(Form* chamador) { return CriaExecutaForm<TFrmCnsExt_Cred>(chamador); }

}  // namespace generico
