// The menu with which every debit sale begins.
#include "modules/generic/generico.h"

namespace generico {

struct TFrmDeb_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(421);
    opcoes = {
        {Msg(351), FrmVis_Deb, DebitoVistaHabilitado()},
        {Msg(353), FrmPrd_Deb,
            TrataServicoC_TransacoesHabilitadasTerminal(KALVOR_TRANSACAO_HABILITADA_TERMINAL_DEBITO_PREDATADO) &&
                DebitoPreDatadoHabilitado()},
        {Msg(352), [this] { FrmDebParcelado(this, FrmCEnt_ParLoja, FrmSEnt_ParLoja); },
            TrataServicoC_TransacoesHabilitadasTerminal(KALVOR_TRANSACAO_HABILITADA_TERMINAL_DEBITO_PARCELADO) &&
                DebitoParceladoHabilitado()},
        {Msg(354), &TFrmDeb_Mnu::CompraCDC, VendaCDCHabilitada()},
        {Msg(357), FrmCon_ParAdm, ConsultaCDCHabilitada()},
        {Msg(1836),
            [this] {
              Com({{KALVOR_TIPO_DEBITO, "1"}}, FrmVisPrePago_Deb);
            },
            VerificaServico4("11") || VerificaServico4("10")},
        {Msg(1502),
            [this] {
              Com({{KALVOR_TIPO_DEBITO, "1"}}, FrmVis_PrePago);
            },
            VerificaServico4("22") || VerificaServico4("73")},
        {Msg(2154),
            [this] {
              Com({{KALVOR_TIPO_TRANSACAO, "58"}, {KALVOR_TIPO_FUNCAO, "97"}}, FrmVis_Deb);
            },
            VerificaServico4("97")},
    };
  }
  void Com(std::initializer_list<std::pair<unsigned, Valor>> campos, Tela* venda) {
    Grava(campos);
    venda(this);
  }
  void CompraCDC() {
    if (TrataServicoQ_031_TransacaoProduto("042", Msg(429))) return void(FrmCpr_ParAdm(this));
    NegaPedido(801);
    ModalResult = mrOk;
  }
};
int FrmDeb_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDeb_Mnu>(chamador); }

}  // namespace generico
