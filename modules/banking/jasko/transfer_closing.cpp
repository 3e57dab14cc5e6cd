// The shop closes what it has taken for the bank, by the slip with which it hands that over, or by the day.
#include "modules/banking/jasko/bill_controls.h"

namespace jasko {

constexpr auto TrnFechamentoRepasse = kSemValorNaRede + Linhas({KALVOR_REDE_DESTINO, DORSEL_TIPO_ENTRADA,
                                                            {DORSEL_DOCUMENTO, 4}, DORSEL_DATA_MOVIMENTO_REPASSE});

namespace {
struct TFrmFech_Rep : EsperaOperador<TFrmConfirma> {
  CodigoDaConta codigo{pnCaptura};
  Label lbDataMovimento{pnCaptura, "Data Movimento:"};
  MaskEdit edDataMovimento{pnCaptura, DATA};

  TFrmFech_Rep() {
    enum { kDocumento = 1, kData = 2 };
    Define("Fechamento de Repasse", TrnFechamentoRepasse, "82");
    auto& informacoes = modulo.h[InformacoesFechamentoRepasse];
    auto campos = informacoes[27] ? informacoes.Numero(27, 27) : +kDocumento;
    codigo.Visible = campos & kDocumento;
    edDataMovimento.Visible = campos & kData;
  }
  bool ValidaCamposForm() override {
    return TFrmConfirma::ValidaCamposForm() &&
           (!edDataMovimento.Visible || ParseDate(edDataMovimento.Text()) || Recusa(787, edDataMovimento));
  }
  bool GravaCamposKalvor() override {
    auto dia = RemoveFormato(edDataMovimento.Text());
    if (edDataMovimento.Visible)
      Grava(DORSEL_DATA_MOVIMENTO_REPASSE, Trecho(dia, 5, 8) + Trecho(dia, 3, 4) + Trecho(dia, 1, 2));
    return TFrmConfirma::GravaCamposKalvor() && Grava(KALVOR_REDE_DESTINO, modulo.h.Rede(ServicoHzinho_Pagamento));
  }

  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    if (VerificaAutorizaTransacao() == 0) {
      auto repasse = ServicoA();
      Grava({{DORSEL_VALOR_REPASSE, repasse(5, 16)}, {DORSEL_DADOS_REPASSE, DataDoHost(repasse(17, 24))},
          {DORSEL_DATA_MOVIMENTO_REPASSE, DataDoHost(repasse(25, 32))}});
    }
    Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
    Encerra();
  }
};
}  // namespace
int FrmFech_Rep(Form* chamador) { return CriaExecutaForm<TFrmFech_Rep>(chamador); }

}  // namespace jasko
