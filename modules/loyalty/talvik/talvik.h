// A private-label credit card: sales, payments at the counter, services of the account, and a points programme.
#pragma once

#include "modules/loyalty/template/loyalty.h"

namespace talvik {
using namespace loyalty;

struct TTalvikMain : TModulo {
  TTalvikMain() : TModulo("Talvik.bpl", "Talvik - v") {}
};
inline constexpr auto kRede = "124";

using TFrmMnu_Mod = modelo::TFrmMnu_Mod<TFrmMod>;

struct TFrmTrn_Mod : modelo::TFrmTrn_Mod<TFrmMod> {
  bool redeDoCartao = false;  // it goes to the network that the card-prefix query named
  void Inicia(int titulo, const TDescritorTransacao& trn) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = trn;
  }
  bool GravaCamposKalvor() override {
    return modelo::TFrmTrn_Mod<TFrmMod>::GravaCamposKalvor() && (redeDoCartao || Grava(KALVOR_REDE_DESTINO, kRede));
  }
};
struct TFrmCnc_Trn : TFrmCancelamento<TFrmTrn_Mod> {
  TFrmCnc_Trn() {
    edNumDocumento.regras.regra = {AcimaDeZero, 846};
    edDtTransacao.doPos = DataTransacao::kInteira;
  }
};
struct NumConvenio : EditNumero {
  explicit NumConvenio(Panel& painel)
      : EditNumero(painel,
            {.campo = DORSEL_NUM_CONVENIO, .rotulo = 1407, .dica = 1409, .maximo = 8, .regra = {AcimaDeZero, 1408}}) {}
};

Tela FrmVis_Crd, FrmEst_CrdPar, FrmCpr_AdmCrdPar, FrmCred_Mnu;
constexpr TelasCredito kVendasCredito{
    .vista = FrmVis_Crd, .loja = FrmEst_CrdPar, .administradora = FrmCpr_AdmCrdPar, .menu = FrmCred_Mnu};
Tela FrmPag_Mnu, FrmSaq_Fin, FrmCnc_Mnu;
Tela FrmCon_Mnu, FrmLiberacaoCartao_Mod, FrmAlteracaoSenha_Mod;

// Shows the last reply. An operator who could have it printed and does not want to has refused it.
void MostraResposta(const std::string& titulo);

enum Operacao { kAcumulo = 1, kCancelamento, kSaldo, kResgate };  // of the points programme
void ExecutaFidelidade();
bool SelecionaFormaPagamento();  // who the customer is. False: given up, and the POS has its answer

}  // namespace talvik
