// Money from the account of a card to another one. The host holds the query and the transfer, and one answer confirms
// or undoes both.
#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

namespace {
struct TFrmCnsTransf_DdCta : TFrmClientePelaConta {
  TipoConta cbTipoContaCredito{pnCaptura, 2};
  Label lbValor{pnCaptura, Msg(546)};
  ValorTransacao edValor{{DORSEL_VALOR_TOTAL, 26}, pnCaptura, 12, Msg(26)};
  CodigoSeguranca EdCSeg{pnCaptura};

  TFrmCnsTransf_DdCta() {
    Define("Consulta Transferencia", TrnConsultaTransferencia, "28");
    auto& aceitas = modulo.h[ServicoHzinho_32_DadosTransferencia];
    OfereceContas(cbTipoConta, [&](int n) { return n < 3 && aceitas.Numero(26, 28) & 1 << n; });
    OfereceContas(cbTipoContaCredito, [&](int n) { return n < 2 && aceitas.Numero(29, 31) & 1 << n; });
    cbTipoConta.rotulo.Caption = "Tipo Conta Debito";
    cbTipoContaCredito.rotulo.Caption = "Tipo Conta Credito";
    cbTipoContaCredito.Hint = DicaDaLista("Selecione o tipo de conta crédito"_w);
    cbTipoConta.OnChange = [this] {
      EdCSeg.Enabled = EdCSeg.confere = !ContaDeBeneficio(cbTipoConta);
      if (!EdCSeg.Enabled) EdCSeg.Clear();
    };
    cbTipoConta.OnExit = [this] {
      if (ActiveControl() != &btRetorna && cbTipoConta.CanFocus()) cbTipoConta.Valida(*this);
    };
    edValor.reabre = true;
  }
  void IniciaCamposForm() override {
    TFrmClientePelaConta::IniciaCamposForm();
    edValor.Enabled = Numero(edValor.Centavos(), 0) == 0;
  }

  bool ValidaCamposForm() override {
    return cbTipoConta.Valida(*this) && conta.Valida(*this) && EdCSeg.Valida(*this) && edValor.Valida(*this) &&
           ValidaLimite() && cbTipoContaCredito.Valida(*this);
  }
  bool ValidaLimite() {
    auto limite = modulo.h[ServicoHzinho_26_Limites].Numero(62, 73);
    if (limite <= 0 || Numero(edValor.Centavos(), 0) <= limite) return true;
    auto texto = "Valor Limite ->\rValor Limite deve ser R$ %s. Valor Inválido."_w;
    return Reabre(Formata(texto, {Dollar(std::to_string(limite))}), edValor, bxWarning);
  }
  bool GravaCamposKalvor() override {
    return TFrmClientePelaConta::GravaCamposKalvor() && Grava({{KALVOR_RESPOSTA_PERGUNTA_1, cbTipoConta.Codigo()},
                                                            {KALVOR_RESPOSTA_PERGUNTA_2, cbTipoContaCredito.Codigo()}});
  }
  void Estrada() override {
    if (!PreparaCartao()) return;
    if (EnviaConsultaComChip(*this))
      ModalResult = mrSegue;
    else
      Encerra();
  }

  std::vector<std::string> Resumo() const {
    auto destino = ContaNaTela();
    return {CentralizaMensagem("Efetivação Transferência"_w, 38), " ", "Valor da Transferência  : "_w + edValor.Text(),
        "Tipo Conta Debito       : " + cbTipoConta.Text(), "Tipo Conta Credito      : " + cbTipoContaCredito.Text(),
        "Banco                   : " + destino(1, 3), "Agencia                 : " + destino(4, 7),
        "Digito Agencia          : " + destino(8, 8), "Conta                   : " + destino(9, 21),
        "Digito Conta            : " + destino(22, 23)};
  }
};

struct TFrmEfetTransf : EsperaOperador<TFrmConfirma> {  // its fields, the PIN too, are those of the query
  Memo MemoEfetTransf{pnCaptura};

  TFrmEfetTransf() { Define("Efetiva Transferencia entre Contas", TrnEfetivaTransferencia, "29"); }
  void Estrada() override {
    if (GravaCamposKalvor() && VerificaObtemDadosEmv()) EnviaEEncerra();
  }
};
}  // namespace

int RealizaTransferencia(Form* menu) {
  Modulo().serie.TrataGravacao_SEQ_CB();
  if (!static_cast<TFrmMod*>(menu)->LeCartaoDoBanco(kTransferencia)) return mrOk;
  auto consulta = CreateForm<TFrmCnsTransf_DdCta>();
  int resultado = consulta->ShowModal();
  if (resultado == mrOk) menu->ModalResult = mrOk;
  if (resultado == mrSegue)
    CriaExecutaFormCom<TFrmEfetTransf>(menu, [&](auto& form) {
      form.MemoEfetTransf.Lines = consulta->Resumo();
      form.iDPCHIP = consulta->iDPCHIP;
    });
  return EncerraServico(menu);
}

}  // namespace jasko
