// Cancels a payment of bills that the bank's host has made all by itself.
#include "modules/banking/jasko/cancellations/cancellation_form.h"

namespace jasko {

void DataDoPagamento::Preenche() {
  if (auto dia = Trim(LeCampo(campo)); doPos && !dia.empty()) TFrmMod::Preenche(*this, ConverteData(dia, 5, "/"));
}
bool DataDoPagamento::Valida(modelo::TFrmMod& form) {
  return DataPedida::Valida(form) && (!Enabled || DataAteHoje(Text()) || form.Recusa(787, *this));
}
void ComprovanteDoCartao::Preenche() {
  if (edDtTransacao.doPos) TFrmMod::Preenche(EdComprovante, Trim(LeCampo(DORSEL_NUM_DOCUMENTO)));
}

constexpr auto TrnCancelamentoDinheiro = kTransacaoNaRede + kContaPaga;  // of a cheque too
constexpr auto TrnCancelamentoCartao = kTransacao + kContaPaga + kCartaoCancelado;
constexpr auto TrnCancPagtoCartaoContaCB =
    kTransacao + kContaPaga + Linhas({Dado(3), KALVOR_CARTAO, KALVOR_BLOCO_SENHA, Dado(1)}) + kCartaoDoBanco;

namespace {

struct TFrmTrn_Crd : TFrmCnc_Trn {
  ComprovanteDoCartao comprovante{pnCaptura};
};

struct TFrmDin_Cnc : Cancela<TFrmCnc_Trn, kDinheiro> {
  TFrmDin_Cnc() : Cancela(TrnCancelamentoDinheiro) {}
};
struct TFrmChq_Cnc : Cancela<TFrmCnc_Trn, kCheque> {
  TFrmChq_Cnc() : Cancela(TrnCancelamentoDinheiro) {}
};
struct TFrmDeb_Cnc : Cancela<TFrmTrn_Crd, kDebito> {
  TFrmDeb_Cnc() : Cancela(TrnCancelamentoCartao) {}
};
struct TFrmCrd_Cnc : Cancela<TFrmTrn_Crd, kCredito> {
  TFrmCrd_Cnc() : Cancela(TrnCancelamentoCartao) {}
};

struct TFrmCancPagtoContaCB_Mod : TFrmTrn_Crd {
  TipoConta cbTipoConta{pnCaptura, 1};
  const char* const modalidade;

  TFrmCancPagtoContaCB_Mod(const std::string& cartao, const char* modalidade) : modalidade(modalidade) {
    Define("Cancelamento Pagamento com Cartão de "_w + cartao + " Conta CB", TrnCancPagtoCartaoContaCB, "52");
    cbTipoConta.Oferece({TipoConta::kCorrente, TipoConta::kPoupanca});
  }
  bool GravaCamposKalvor() override {
    Limpa({KALVOR_RESPOSTA_PERGUNTA_2, KALVOR_RESPOSTA_PERGUNTA_3, KALVOR_RESPOSTA_PERGUNTA_4});
    return TFrmTrn_Crd::GravaCamposKalvor() && GravaDado(3, modalidade);
  }
};
struct TFrmPagtoDebitoContaCB_Cnc : TFrmCancPagtoContaCB_Mod {
  TFrmPagtoDebitoContaCB_Cnc() : TFrmCancPagtoContaCB_Mod("Débito"_w, "1") {}
};
struct TFrmPagtoCreditoContaCB_Cnc : TFrmCancPagtoContaCB_Mod {
  TFrmPagtoCreditoContaCB_Cnc() : TFrmCancPagtoContaCB_Mod("Crédito"_w, "2") {}
};

}  // namespace

int FrmDin_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDin_Cnc>(chamador); }
int FrmChq_Cnc(Form* chamador) { return CriaExecutaForm<TFrmChq_Cnc>(chamador); }
int FrmDeb_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDeb_Cnc>(chamador); }
int FrmCrd_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrd_Cnc>(chamador); }
int FrmPagtoDebitoContaCB_Cnc(Form* chamador) { return CriaExecutaForm<TFrmPagtoDebitoContaCB_Cnc>(chamador); }
int FrmPagtoCreditoContaCB_Cnc(Form* chamador) { return CriaExecutaForm<TFrmPagtoCreditoContaCB_Cnc>(chamador); }

}  // namespace jasko
