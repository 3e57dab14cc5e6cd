// What can be paid at the counter.
#include "modules/banking/jasko/forms.h"

namespace jasko {

namespace {
struct TFrmPagtos_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    bool recarga = Habilitado("RecargaCelularBrandu") || Habilitado("RecargaCelularHSBC") ||
                   Habilitado("RecargaCelularCorbanQZ") || Habilitado("RecargaCelularGXS");
    lbTitulo.Caption = "PAGAMENTOS";
    pedido = "Selecione o tipo de pagamento";
    opcoes = {{"Pagto. Contas", &TFrmPagtos_Mnu::Contas, Habilitado("PagamentoContas", true)},
        {"Pag. Fininvest", FrmFin_Mnu, Habilitado("PagamentoCBFininvest", true)},
        {"Recarga Celular", Abre({.grupo = kGrupoPagamentos, .versao = true}, FrmRecIvro_Mnu),
            recarga && !modulo.TrnCNC},
        {"Pagto. Diversos",
            Abre({.grupo = kGrupoPagamentos, .segundoGrupo = kGrupoTributos, .versao = true}, FrmPagtoDivGrupo4_Mnu),
            Habilitado("PagamentoDiversosCB")},
        {"Pagto. Rede", &TFrmPagtos_Mnu::ContasPelaRede, Habilitado("PagamentoCBRede")}};
  }

  void Contas() {
    if (PreparaServico({.grupo = kGrupoPagamentos})) PagaOuCancela();
  }
  void ContasPelaRede() {  // that network sends no parameters
    KeepFields soAgora{KALVOR_PAGAMENTO_REDE};
    modulo.GrupoPagto = kGrupoPagamentos;
    modulo.EsqueceServico();
    Grava({{KALVOR_PAGAMENTO_REDE, "1"}, {KALVOR_REDE_DESTINO, kRede}});
    // It cancels cash, debit and credit; no cheque, and no card of the bank.
    if (modulo.TrnCNC) modulo.h[ServicoHzinho_Pagamento] = {Replicate(' ', 20) + kRede + "121122"};
    PagaOuCancela();
  }
  void PagaOuCancela() {
    if (modulo.TrnCNC)
      FrmCnc_Mnu(this);
    else
      ModalResult = FrmCAP_CCB(this);
  }
};
}  // namespace
int FrmPagtos_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPagtos_Mnu>(chamador); }

}  // namespace jasko
