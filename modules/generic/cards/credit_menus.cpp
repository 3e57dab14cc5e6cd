// The menu of credit sales, for a request that does not say which one it wants, and the three menus behind it.
#include "modules/generic/generico.h"

namespace generico {

struct TFrmCredTipoParcAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2026);
    opcoes = {{Msg(2023), FrmCpr_AdmCrdPar, CreditoHabilitado(Rota::administradora)},
        {Msg(2024), FrmCprSEnt_AdmCrdPar, PedidoAceitaParcelas() && VerificaServico4("55")}};
  }
};
struct TFrmCredTipoParcEst_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2025);
    opcoes = {{Msg(2023), FrmEst_CrdPar, CreditoHabilitado(Rota::loja)},
        {Msg(2024), FrmEstSEnt_CrdPar, PedidoAceitaParcelas() && VerificaServico4("54")}};
  }
};
int FrmCredTipoParcAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCredTipoParcAdm_Mnu>(chamador); }
int FrmCredTipoParcEst_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCredTipoParcEst_Mnu>(chamador); }

// A sale ends the menu in front of this one. After a financing by the shop this one waits for its end button, but sells
// nothing more.
struct TFrmTipoCredParceladoGen_Mnu : TFrmMnu_Mod {
  Form* credito = nullptr;
  bool vendida = false;

  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    bool aberta = !vendida && PedidoAceitaParcelas();
    opcoes = {
        {Msg(1142), [this] { vendida = FrmCred_CrdCrediario(credito) == mrOk; }, aberta && VerificaServico4("82")},
        {Msg(354), &TFrmTipoCredParceladoGen_Mnu::VendeCDC, aberta && VerificaServico4("37")}};
  }
  void VendeCDC() {
    FrmCred_CrdCDC(credito);
    ModalResult = mrCancel;
  }
};
int FrmTipoCredParceladoGen_Mnu(Form* chamador) {
  auto menu = CreateForm<TFrmTipoCredParceladoGen_Mnu>();
  menu->credito = chamador;
  return menu->ShowModal();
}

struct TFrmCred_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    bool vista = CreditoHabilitado(Rota::vista), usual = !PrivateLabel(), parcelas = usual && PedidoAceitaParcelas();
    bool comTipo = VerificaServico4("54"), crediario = VerificaServico4("82") || VerificaServico4("37");
    opcoes = {
        {Msg(351), [this] { ComPerguntas(FrmVis_Crd_SJuros); }, vista},
        {Msg(338), VerificaServico4("55") ? FrmCredTipoParcAdm_Mnu : FrmCpr_AdmCrdPar,
            CreditoHabilitado(Rota::administradora)},
        {Msg(337), [=, this] { ComPerguntas(comTipo ? FrmCredTipoParcEst_Mnu : FrmEst_CrdPar); },
            CreditoHabilitado(Rota::loja)},
        {Msg(341), FrmCon_AdmCrdPar, usual && ConsultaParcelasHabilitada()},
        {Msg(1169), FrmVis_Crd_CJuros, vista && usual && VerificaServico4("1")},
        {Msg(1483), FrmAdmEst_CrdPar, parcelas && VerificaServico4("31")},
        {Msg(1663), FrmVisResgatePontos_Crd, usual && PedidoAceitaVista() && VerificaServico4("12")},
        {Msg(2491), FrmTipoCredParceladoGen_Mnu, parcelas && crediario},
    };
  }
  void ComPerguntas(Tela* venda) {  // those of a list; with a prescription there are none
    bool lista = VerificaServico5("LPERG:") && !VerificaServico5("PROD:", '1');
    if (lista && RealizaPerguntasCamposLPergEx(modulo.TITULO_APLICACAO) != 0)
      ModalResult = mrCancel;
    else
      venda(this);
  }
};
int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu>(chamador); }

}  // namespace generico
