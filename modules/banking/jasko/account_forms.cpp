#include "modules/banking/jasko/account_forms.h"

namespace jasko {

bool TFrmTrnCrt_Grp3_Valor::GravaCamposKalvor() {
  auto trilha = LeSegredo(KALVOR_TRILHA_2);
  return TFrmTrnCrt_Grp3::GravaCamposKalvor() && !trilha.empty() && Grava(KALVOR_CARTAO, trilha);
}

bool TFrmTrnDadosCta_Grp3::GravaCamposKalvor() {
  return TFrmColetaTipoConta::GravaCamposKalvor() && GravaDado(1, conta.Texto()) &&
         Grava(KALVOR_IMPRIME_COMPROVANTE, conta.Texto());
}

namespace {
struct TFrmColetaValor : TFrmTrn_Mod {
  enum { kSaquePrePago = 10, kDeposito = 14, kTransferenciaPrePago = 16 };
  const long long operacao = NumeroDe(KALVOR_TIPO_CARGA);

  TFrmColetaValor() {
    if (operacao == kSaquePrePago) lbTitulo.Caption = "Saque com Cartão Pré-Pago"_w;
    if (operacao == kDeposito) lbTitulo.Caption = "Depósito Cartão Pré-Pago"_w;
    if (operacao == kTransferenciaPrePago) lbTitulo.Caption = "Transferêencia Cartão Pré-Pago"_w;
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Limpa({DORSEL_VALOR_ENTRADA_ADM});  // the PIN may be asked for before there is a message
    bool confirmado = operacao != kSaquePrePago || VerificaSolicitaConfirmacaoPinpad();
    Grava(KALVOR_DADOS_CAPTURADOS, confirmado ? "0" : "255");
    if (!confirmado) Encerra(801);
    ModalResult = mrOk;
  }
  bool VerificaSolicitaConfirmacaoPinpad() {
    Mostra("Solicite a confirmação do Valor no Pinpad"_w);
    int resposta = ObtemConfirmacao("Confirma Valor ?R$" + Dollar(edValor.Centavos()));
    Mostra(Msg(43));
    if (resposta != 0 && resposta != kClienteRecusou) Caixa(Formata("Erro conecte Pin (%s)", {resposta}));
    return resposta == 0;
  }
};
}  // namespace
int FrmColetaValor() { return CreateForm<TFrmColetaValor>()->ShowModal(); }

}  // namespace jasko
