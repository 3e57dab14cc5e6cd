// Orders another debit card for an account.
#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

namespace {
struct TFrmPedCrtDeb : TFrmClientePelaConta {
  Pessoa pessoa{pnCaptura};
  Label lbTpCartao{pnCaptura, "Tipo de Cartão"_w};
  ComboBox cbTpCartao{pnCaptura, {"Prata", "Convencional"}, DicaDaLista("Selecione o tipo do cartão"_w)};
  Label lbLocalEntrega{pnCaptura, "Local de Entrega"};
  ComboBox cbLocalEntrega{pnCaptura, {"Agência"_w, "Residência"_w}, DicaDaLista("Selecione o Local de Entrega")};

  TFrmPedCrtDeb() {
    Define("PEDIDO 2A VIA DE CARTAO DE DÉBITO"_w, TrnPedido2aViaCartaoDebito, "61");
    auto& aceitas = modulo.h[ServicoHzinho_29_FormasColetaTipoContaAceita];
    OfereceContas(cbTipoConta, [&](int n) { return n < 3 && aceitas.Numero(26 + n, 26 + n) > 0; });
    if (cbTipoConta.Items.size() == 1) FixaPrimeiro(cbTipoConta);
    cbTipoConta.OnChange = [this] { cbTpCartao.Visible = !ContaDeBeneficio(cbTipoConta); };
    cbTipoConta.OnChange(cbTipoConta);
  }
  bool ValidaCamposForm() override {
    auto exige = [this](ComboBox& lista, const char* recusa) {
      return !lista.Visible || lista.Chosen() || ExibeMsgErroRepeteCampo(recusa, lista);
    };
    return TFrmClientePelaConta::ValidaCamposForm() && exige(cbTpCartao, "Tipo de Cartão Inválido"_w) &&
           exige(cbLocalEntrega, "Local de Entrega Inválido"_w);
  }
  bool GravaCamposKalvor() override {
    return TFrmClientePelaConta::GravaCamposKalvor() && GravaDado(1, pessoa.Tipo()) &&
           GravaDado(2, cbLocalEntrega.ItemIndex + 1) &&
           Grava({{KALVOR_CPF_CNPJ, pessoa.Documento()},
               {KALVOR_TEXTO_MODULO, cbTpCartao.Visible ? std::to_string(cbTpCartao.ItemIndex + 1) : ""}});
  }
  bool VerificaCapturaSenha() override {
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
    return GravaContaDaSenha(conta.EdBanco.Text()) && LeSenhaDoBanco({.operacaoSemCartao = kPedidoCartao});
  }
};
}  // namespace
int FrmPedCrtDeb(Form* chamador) { return CriaExecutaForm<TFrmPedCrtDeb>(chamador); }

}  // namespace jasko
