// Unblocks a new cheque book: the host lists the account's blocked ranges, and the holder frees one with card and PIN.
#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

namespace {
struct TFrmCnsDesbloqueio_DConta : TFrmClientePelaConta {
  TFrmCnsDesbloqueio_DConta() {
    Define("Consulta Desbloqueio Talonario Cheque", TrnConsultaDesbloqueioTalonario, "50");
    cbTipoConta.Visible = false;
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2")) return;
    if (Consulta(pDescritorTrn))
      ModalResult = mrSegue;
    else
      Encerra();
  }
};

struct Talonarios {
  RegistroFixo conta;
  std::vector<RegistroFixo> faixas;  // the first and the last cheque of each
};
Talonarios ConsultaTalonarios(Form* menu) {
  auto form = CreateForm<TFrmCnsDesbloqueio_DConta>();
  int resultado = form->ShowModal();
  if (resultado == mrOk) menu->ModalResult = mrOk;
  if (resultado != mrSegue) return {};
  return {form->ContaNaTela(), Entradas(RegistroA("0350"), 5, 6, 12)};
}

struct TFrmDesbloqueioTal_Crt : TFrmConfirma {
  Memo MemoEfetDesbloq{pnCaptura};
  Label lbDesbloqueioCheque{pnCaptura, "Desbloqueio Cheques:"};
  ComboBox cbDesbloqueioCheque{pnCaptura, {}, DicaDaLista("Selecione o número de cheque inicial e final "_w)};

  TFrmDesbloqueioTal_Crt() { Define("Efetivação de Empréstimo"_w, TrnDesbloqueioTalonario, "51"); }
  void Oferece(const Talonarios& talonarios) {  // one at least
    auto& conta = talonarios.conta;
    MemoEfetDesbloq.Lines = {CentralizaMensagem("Desbloqueio Talonário de Cheques"_w, 38), " ",
        "Banco          : " + conta(1, 3), " ", "Agência        : "_w + conta(4, 7), " ", "C1      : " + conta(8, 8),
        " ", "Conta Corrente : " + conta(9, 21), " ", "Dígito  : "_w + conta(22, 23), " "};
    auto numero = [](const std::string& cheque) { return PreencherZerosEsquerda(Trim(cheque), 6); };
    for (auto& faixa : talonarios.faixas)
      cbDesbloqueioCheque.Items.emplace_back(numero(faixa(1, 6)) + "  à  "_w + numero(faixa(7, 12)));
    cbDesbloqueioCheque.ItemIndex = 0;
  }
  bool GravaCamposKalvor() override {
    auto faixa = cbDesbloqueioCheque.Text();
    return TFrmConfirma::GravaCamposKalvor() && Grava(KALVOR_DADOS_CAPTURADOS, Trecho(faixa, 1, 6), 0) &&
           Grava(KALVOR_DADOS_CAPTURADOS, Trecho(faixa, 12, 17), 1);
  }
  bool VerificaCapturaSenha() override { return LeSenhaDoBanco(); }  // of the bank all the same
  void Estrada() override {
    if (PreparaCartao()) EnviaEEncerra();
  }
};
}  // namespace

int DesbloqueiaTalonario(Form* chamador) {
  auto& menu = static_cast<TFrmMod&>(*chamador);
  auto talonarios = ConsultaTalonarios(&menu);
  if (!talonarios.faixas.empty() && (LeAnalisaCartaoCB(kDesbloqueioTalonario, menu.lbMensagem) || menu.Encerra()))
    CriaExecutaFormCom<TFrmDesbloqueioTal_Crt>(&menu, [&](auto& form) { form.Oferece(talonarios); });
  return EncerraServico(&menu);
}

}  // namespace jasko
