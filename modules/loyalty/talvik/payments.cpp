// Money at the counter: the invoice of the card or of an agreement, a withdrawal; and the cancellations.
#include "modules/loyalty/talvik/talvik.h"

namespace talvik {

constexpr TCampoDescritor kValor{DORSEL_VALOR_TOTAL, 4};
constexpr TDescritorTransacao TrnPagamentoFatura{64, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", kValor, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, DORSEL_NUM_FATURA}};
constexpr TDescritorTransacao TrnPagamentoConvenio{
    64, INTEIRO, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", kValor, "3", DORSEL_NUM_CONVENIO, KALVOR_CARTAO}};
constexpr TDescritorTransacao TrnSaqueFinanceiro{
    73, INTEIRO, {KALVOR_REDE_DESTINO, "", KALVOR_CARTAO, kValor, KALVOR_BLOCO_SENHA}};

constexpr TDescritorTransacao TrnCancelamentoCredito{54, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, kValor, {DORSEL_NUM_DOCUMENTO, '\4'},
        {DORSEL_DATA_TRANSACAO, 8}, KALVOR_CODIGO_SEGURANCA}};
constexpr TDescritorTransacao TrnCancPagamentoFatura{
    65, CANCELAMENTO, TrnPagamentoFatura, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};
constexpr TDescritorTransacao TrnCancPagamentoConvenio{65, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", kValor, "3", KALVOR_CARTAO, DORSEL_NUM_CONVENIO, DORSEL_NUM_DOCUMENTO,
        DORSEL_DATA_TRANSACAO}};
constexpr TDescritorTransacao TrnCancelamentoSaque{74, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", KALVOR_CARTAO, kValor, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

template <class Trn>
struct ComFatura : Trn {
  EditNumero edNumFatura{this->pnCaptura,
      {.campo = DORSEL_NUM_FATURA, .rotulo = 1412, .dica = 1414, .maximo = 8, .regra = {AcimaDeZero, 1413}}};
  ComFatura() { this->bCapturaSenha = false; }
};
template <class Trn>
struct ComConvenio : Trn {
  NumConvenio edNumConvenio{this->pnCaptura};
  ComConvenio() { this->bCapturaSenha = false; }
  bool ValidaCamposForm() override { return edNumConvenio.Valida(*this); }  // all else is the host's to judge
};

// ---- payments and withdrawal

struct TFrmPagFat_Crd : ComFatura<TFrmTrn_Mod> {
  TFrmPagFat_Crd() { Inicia(474, TrnPagamentoFatura); }
};
struct TFrmPagConv_Crd : ComConvenio<TFrmTrn_Mod> {
  TFrmPagConv_Crd() { Inicia(1415, TrnPagamentoConvenio); }
};
struct TFrmPag_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(498);
    auto* pdv = TransacoesHabilitadasDorsel;
    opcoes = {{Msg(1410), CriaExecutaForm<TFrmPagFat_Crd>, pdv(DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_FATURA)},
        {Msg(1411), CriaExecutaForm<TFrmPagConv_Crd>, pdv(DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_CONVENIO)}};
  }
};
int FrmPag_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPag_Mnu>(chamador); }

struct TFrmSaq_Fin : TFrmTrn_Mod {
  TFrmSaq_Fin() {
    Inicia(1004, TrnSaqueFinanceiro);
    ExigeSenha();
  }
};
int FrmSaq_Fin(Form* chamador) { return CriaExecutaForm<TFrmSaq_Fin>(chamador); }

// ---- cancellations

struct TFrmCrd_Cnc : modelo::TFrmCrd_Cnc<TFrmCnc_Trn, TrnCancelamentoCredito> {
  TFrmCrd_Cnc() { redeDoCartao = true; }
};
struct TFrmPagFat_Cnc : ComFatura<TFrmCnc_Trn> {
  TFrmPagFat_Cnc() { Inicia(471, TrnCancPagamentoFatura); }
};
struct TFrmPagConv_Cnc : ComConvenio<TFrmCnc_Trn> {
  TFrmPagConv_Cnc() { Inicia(2410, TrnCancPagamentoConvenio); }
};
struct TFrmSaque_Cnc : TFrmCnc_Trn {
  TFrmSaque_Cnc() { Inicia(1434, TrnCancelamentoSaque); }
};
struct TFrmCnc_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(465);
    auto* pdv = TransacoesHabilitadasDorsel;
    opcoes = {{Msg(409), CriaExecutaForm<TFrmCrd_Cnc>, CancelaCreditoHabilitado()},
        {Msg(1410), CriaExecutaForm<TFrmPagFat_Cnc>, pdv(DORSEL_TRANSACAO_HABILITADA_CANCEL_PAGTO_FATURA)},
        {Msg(1411), CriaExecutaForm<TFrmPagConv_Cnc>, pdv(DORSEL_TRANSACAO_HABILITADA_CANC_PAGAMENTO_CONVENIO)},
        {Msg(375), CriaExecutaForm<TFrmSaque_Cnc>, pdv(DORSEL_TRANSACAO_HABILITADA_CANC_SAQUE_CREDITO)}};
  }
};
int FrmCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCnc_Mnu>(chamador); }

}  // namespace talvik
