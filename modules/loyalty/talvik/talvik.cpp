// The entries, and the menu of the card's other functions.
#include "modules/loyalty/talvik/talvik.h"

namespace talvik {

static bool EhCredito() {
  return TipoDeVenda() == kVendaCredito || Nega(327);
}

struct TFrmCredAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(1395), [this] { ModalResult = FrmCon_Mnu(this); }},
        {Msg(398), [this] { ModalResult = FrmPag_Mnu(this); }},
        {Msg(375), FrmSaq_Fin, TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_FININVEST_SAQUE)},
        {Msg(1419), FrmLiberacaoCartao_Mod, TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_LIBERACAO_CARTAO)},
        {Msg(1420), FrmAlteracaoSenha_Mod, TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_ALTERACAO_SENHA)}};
  }
};

}  // namespace talvik

using namespace talvik;

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) {
  TTalvikMain modulo;
  if (EhCredito()) kVendasCredito.Para(RoteiaCredito())(nullptr);
}
MODULE_ENTRY void ExecutaFuncaoADM(int funcao) {
  TTalvikMain modulo;
  if (EhCredito()) funcao == kFuncaoCancela ? FrmCnc_Mnu(nullptr) : CriaExecutaForm<TFrmCredAdm_Mnu>();
}
MODULE_ENTRY void ExecutaGenerico(int) {
  TTalvikMain modulo;
  ExecutaFidelidade();
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
