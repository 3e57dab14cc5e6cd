// Rede finds a payment by its numbers, its day and its time, and wants no bar code.
#include "modules/banking/jasko/cancellations/cancellation_form.h"

namespace jasko {

constexpr auto kSemConta = kTransacaoNaRede + Linhas({"", "", "", "", "", "", "", ""});
constexpr auto kPagamentoNaRede = Linhas({DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 8}});
constexpr auto kHoraEServico = Linhas({{DORSEL_HORA_ORIGINAL, "HRORIG:"}, {DORSEL_NSU_SERVICO, "NSUSERV:"}});
constexpr auto TrnCancelamentoDinheiroRede = kSemConta + kPagamentoNaRede + kHoraEServico;
constexpr auto TrnCancelamentoCartaoRede = kSemConta + Linhas({"", Dado(1), KALVOR_CARTAO, kValor}) + kPagamentoNaRede +
                                           Linhas({KALVOR_CODIGO_SEGURANCA}) + kHoraEServico + kDadosDoChip;

namespace {

struct TFrmTrnRede_Crd : TFrmTrnAnterior {
  NsuTrivo EdNsuTrivo{pnCaptura};
  DataDoPagamento edDtTransacao{pnCaptura};
  Label lbHoraOriginal{pnCaptura, "Hora Original:"};
  Ligado<MaskEdit> edHoraOriginal{DORSEL_HORA_ORIGINAL, pnCaptura, HORA};
  Label lbNSUServ{pnCaptura, "NSU Serv:"};
  Ligado<Edit> edNSUServ{DORSEL_NSU_SERVICO, pnCaptura, 13};

  TFrmTrnRede_Crd() { Grava(DORSEL_HORA_ORIGINAL, HoraNaTela(LeCampo(DORSEL_HORA_ORIGINAL))); }  // or it is asked for
  bool ValidaCamposForm() override {
    if (!TFrmTrnAnterior::ValidaCamposForm()) return false;
    if (HoraNaTela(edHoraOriginal.Valor()).empty()) return Recusa("Hora inválida"_w, edHoraOriginal);
    return !edNSUServ.Valor().empty() || Recusa(NsuTrivo::kComprovanteInvalido, edNSUServ);
  }
  bool GravaCamposKalvor() override {
    return TFrmTrnAnterior::GravaCamposKalvor() &&
           Grava({{DORSEL_NUM_DOCUMENTO, EdNsuTrivo.Text()}, {DORSEL_NSU_SERVICO, RemoveFormato(edNSUServ.Text())}});
  }
  int VerificaAutorizaTransacao() override {
    Grava(KALVOR_REDE_DESTINO, kRede);  // the card's query and its chip step have changed it
    return TFrmTrnAnterior::VerificaAutorizaTransacao();
  }
};

struct TFrmDinRede_Cnc : Cancela<TFrmTrnRede_Crd, kDinheiro> {
  TFrmDinRede_Cnc() : Cancela(TrnCancelamentoDinheiroRede) {}
};
struct TFrmDebRede_Cnc : Cancela<TFrmTrnRede_Crd, kDebito> {
  TFrmDebRede_Cnc() : Cancela(TrnCancelamentoCartaoRede) {}
};
struct TFrmCrdRede_Cnc : Cancela<TFrmTrnRede_Crd, kCredito> {
  TFrmCrdRede_Cnc() : Cancela(TrnCancelamentoCartaoRede) {}
};

}  // namespace

int FrmDinRede_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDinRede_Cnc>(chamador); }
int FrmDebRede_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDebRede_Cnc>(chamador); }
int FrmCrdRede_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrdRede_Cnc>(chamador); }

}  // namespace jasko
