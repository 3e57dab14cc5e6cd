// Cancels the load of a prepaid card, and what was done with points.
#include "modules/generic/services/loyalty.h"

namespace generico {

constexpr TCampoDescritor kValor{DORSEL_VALOR_TOTAL, 4}, kNumero{DORSEL_NUM_DOCUMENTO, '\4'},
    kDiaEMes{DORSEL_DATA_TRANSACAO, 8};

constexpr auto TrnCancelamentoPrePago = ComDadosDoCartao({240, CANCELAMENTO,
    TrnDoCartao("1", "11", {kValor, kNumero, DORSEL_DATA_TRANSACAO, {DORSEL_CPF_CNPJ, "DOC:"}, kCPFDoCliente})});
constexpr TDescritorTransacao TrnCancelamentoEmissaoPontos{
    240, CANCELAMENTO, TrnDoCartao("1", "12", {DORSEL_QTD_PONTOS, DORSEL_NUM_DOCUMENTO, kDiaEMes, kCPFDoCliente})};
constexpr auto TrnCancelamentoAcumuloPontos =
    ComDadosDoCartao({240, CANCELAMENTO, TrnDoCartao("3", "11", {kValor, kNumero, kDiaEMes})});
// In these two the operation says what is cancelled.
constexpr TDescritorTransacao TrnCancelamentoDeValor{
    240, CANCELAMENTO, TrnDoCartao("", DORSEL_OPERACAO, {kValor, kNumero, kDiaEMes})};
constexpr TDescritorTransacao TrnCancelamentoResgatePontos{
    240, CANCELAMENTO, TrnDoCartao("", DORSEL_OPERACAO, {DORSEL_QTD_PONTOS, kNumero, kDiaEMes})};

struct TFrmPrePago_Cnc : TFrmServico_Cnc {
  TFrmPrePago_Cnc()
      : TFrmServico_Cnc(Msg(RedeCarto() ? 1381 : 1324), RedeCarto() ? TrnCancelamentoDeValor : TrnCancelamentoPrePago) {
    SemDocumento(RedeCarto() ? 16 : 12);
    if (RedeCarto() || !CargaComTaxa()) return;
    campos = {{KALVOR_REDE_DESTINO, kRedeComTaxa}};  // where the load went
    pDescritorTrn[DORSEL_CPF_CNPJ].separator = std::uint8_t(JUNTO);
  }
};
int FrmPrePago_Cnc(Form* chamador) { return CriaExecutaForm<TFrmPrePago_Cnc>(chamador); }

struct TFrmEmissaoPontos_Cnc : TFrmSemChip_Cnc {
  NumPontos edNumPonto{pnCaptura};

  TFrmEmissaoPontos_Cnc()
      : SemChip(Msg(1857), TrnCancelamentoEmissaoPontos, {{DORSEL_SUBOPERACAO, "3"}, {DORSEL_OPERACAO, "12"}}) {
    bool porValor = RedeCarto();
    SemDocumento(porValor ? 16 : 12);
    edValor.Visible = porValor;
    edNumPonto.Visible = !porValor;
    if (!porValor) return;
    lbTitulo.Caption = Msg(2149);
    pDescritorTrn = TrnCancelamentoDeValor;
    campos = {{DORSEL_OPERACAO, "23"}};
  }
};
int FrmEmissaoPontos_Cnc(Form* chamador) { return CriaExecutaForm<TFrmEmissaoPontos_Cnc>(chamador); }

struct TFrmResgatePontos_Cnc : TFrmServico_Cnc {
  NumPontos edNumPonto{pnCaptura, RedeCarto() ? 10 : 12};
  TFrmResgatePontos_Cnc() : TFrmServico_Cnc(UpperCase(Msg(1853)), TrnCancelamentoResgatePontos) {
    SemDocumento(16);
    edValor.Visible = false;
  }
};
int FrmResgatePontos_Cnc(Form* chamador) { return CriaExecutaForm<TFrmResgatePontos_Cnc>(chamador); }

struct TFrmDevolucao_Cnc : TFrmServico_Cnc {
  TFrmDevolucao_Cnc() : TFrmServico_Cnc(UpperCase(Msg(2489)), TrnCancelamentoDeValor) { SemDocumento(16); }
};
int FrmDevolucao_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDevolucao_Cnc>(chamador); }

struct TFrmAcumuloPontos_Cnc : TFrmAcumulo<TFrmSemChip_Cnc> {
  TFrmAcumuloPontos_Cnc() : TFrmAcumulo(1662, TrnCancelamentoAcumuloPontos, "11") {}
};
int FrmAcumuloPontos_Cnc(Form* chamador) { return CriaExecutaForm<TFrmAcumuloPontos_Cnc>(chamador); }

}  // namespace generico
