// Softway credit cards: withdrawal, balance and cancellations. Each screen reads the card when it is confirmed.
#include "modules/generic/cards/instalments.h"

namespace generico {

constexpr TDescritorTransacao TrnSaqueSoftway{240, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "3", "20", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, KALVOR_DATA_VENCIMENTO_CARTAO, DORSEL_NUM_PARCELAS, {DORSEL_CODIGO_PLANO, "CPLANO:"}}};
constexpr TDescritorTransacao TrnCancelamentoSaqueSoftway{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "3", "40", KALVOR_TIPO_OPERACAO_CARTAO, DORSEL_SUBOPERACAO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};
constexpr TDescritorTransacao TrnConsultaSaldoSoftway{
    240, SEM_VALOR, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "3", "51", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO}};

template <class Trn, int Operacao>
struct TFrmSoftway_Trn : Trn {
  bool LeCartao() { return CapturaCartaoPrePago(this->lbMensagem) || this->Encerra(); }
  bool GravaCamposKalvor() override {
    return Trn::GravaCamposKalvor() && Grava({{DORSEL_OPERACAO, Operacao}, {KALVOR_REDE_DESTINO, "29"}});
  }
};

struct TFrmSoftway_Saque : TFrmSoftway_Trn<TFrmTrn_Mod, 20> {
  ParcelasSemLimite edNumParcelas{pnCaptura};
  Label lbCodigoPlano{pnCaptura, Msg(560)};
  Ligado<Edit> edCodigoPlano{DORSEL_CODIGO_PLANO, pnCaptura, 4, Msg(68), PermiteNumerico_BS_Enter};

  TFrmSoftway_Saque() {
    lbTitulo.Caption = Msg(1748);
    pDescritorTrn = TrnSaqueSoftway;
    edNumParcelas.reabre = true;
  }
  bool ValidaCamposForm() override { return TFrmSoftway_Trn::ValidaCamposForm() && LeCartao(); }
  bool GravaCamposKalvor() override {
    auto plano = edCodigoPlano.Valor();
    return TFrmSoftway_Trn::GravaCamposKalvor() &&
           Grava(DORSEL_CODIGO_PLANO, plano.empty() ? "" : PreencherZerosEsquerda(plano, 4));
  }
};
int FrmSoftway_Saque(Form* chamador) { return CriaExecutaForm<TFrmSoftway_Saque>(chamador); }

struct TFrmConsultaSoftway_Saldo : TFrmSoftway_Trn<TFrmTrn_Mod, 51> {
  TFrmConsultaSoftway_Saldo() {
    lbTitulo.Caption = Msg(1110);
    pDescritorTrn = TrnConsultaSaldoSoftway;
    edValor.Visible = false;
  }
  bool ValidaCamposForm() override { return LeCartao(); }
};
int FrmConsultaSoftway_Saldo(Form* chamador) { return CriaExecutaForm<TFrmConsultaSoftway_Saldo>(chamador); }

enum Cancelado { kSaque = 2, kPagamento = 3 };
struct TFrmSaquePagSoftway_Cnc : TFrmSoftway_Trn<TFrmCnc_Trn, 40> {
  TFrmSaquePagSoftway_Cnc() {
    lbTitulo.Caption = Msg(NumeroDe(DORSEL_SUBOPERACAO) == kSaque ? 1749 : 1752);
    pDescritorTrn = TrnCancelamentoSaqueSoftway;
  }
  void Estrada() override {
    if (LeCartao()) TFrmSoftway_Trn::Estrada();
  }
};
template <Cancelado Qual>
static int Cancela(Form* menu) {
  Grava(DORSEL_SUBOPERACAO, Qual);
  return ComAdministrador<CriaExecutaForm<TFrmSaquePagSoftway_Cnc>>(menu);
}

// ---- the menus

struct TFrmSoftwaySaque_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1747);
    opcoes = {{Msg(1745), FrmSoftway_Saque}, {Msg(1746), Cancela<kSaque>},
        {Msg(1750), ComImpressao<FrmConsultaSoftway_Saldo>}, {Msg(1751), Cancela<kPagamento>}};
  }
};
int FrmSoftwaySaque_Mnu(Form* chamador) { return CriaExecutaForm<TFrmSoftwaySaque_Mnu>(chamador); }

struct TFrmSoftwayCnc_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(465);
    opcoes = {{Msg(1746), Cancela<kSaque>}, {Msg(1751), Cancela<kPagamento>}};
  }
};
int FrmSoftwayCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmSoftwayCnc_Mnu>(chamador); }

}  // namespace generico
