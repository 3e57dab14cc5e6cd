// The administrative menu of Kredilig cards, with their queries, and the credit menu of Yomba cards.
#include "modules/generic/cards/instalments.h"

namespace generico {

constexpr TDescritorTransacao TrnKrediligGenerica{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_SUBFUNCAO, KALVOR_TIPO_OPERACAO_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, DORSEL_NUM_PARCELAS}};

struct TFrmKredilig_Generico : TFrmTrn_Mod {
  ParcelasSemLimite edNumParcelas{pnCaptura};

  TFrmKredilig_Generico() {
    lbTitulo.Caption = kTituloCredito;
    pDescritorTrn = TrnKrediligGenerica;
    edNumParcelas.rotulo.Caption = "Num. Parcelas:";
  }
  bool GravaCamposKalvor() override { return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_REDE_DESTINO, "280"); }
  int VerificaAutorizaTransacao() override {  // the host may have less to offer than was asked
    if (TFrmTrn_Mod::VerificaAutorizaTransacao() == 0) TrataServicoQ_010_ValorAprovado();
    return Resultado();
  }
};
template <int Grupo, int Subfuncao>
static int Consulta(Form* menu) {
  Grava({{KALVOR_GRUPO_PAGAMENTO, Grupo}, {KALVOR_SUBFUNCAO, Subfuncao}});
  return CriaExecutaForm<TFrmKredilig_Generico>(menu);
}

struct TFrmKredilig_Adm : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {
        {Msg(1111), ComImpressao<FrmCnsSaldo_Cred>, SaldoCreditoHabilitado()},
        {Msg(2212), FrmSaqueCredito_Mnu, SaqueCreditoHabilitado()},
        {Msg(374), Consulta<10, 2>, VerificaServico4("110")},
        {Msg(2502), Consulta<11, 3>, VerificaServico4("111")},
        {Msg(2503), Consulta<12, 4>, VerificaServico4("112")},
        {Msg(1420), FrmCadAltSnh_Mnu, AlteracaoSenhaHabilitada()},
    };
  }
};
int FrmKredilig_Adm(Form* chamador) { return CriaExecutaForm<TFrmKredilig_Adm>(chamador); }

struct TFrmYomba_Cred : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {
        {Msg(1140), FrmVis_Crd, TransacoesHabilitadasXFarmacia(1) && VerificaServico4("2") && PedidoAceitaVista()},
        {Msg(1141), FrmEst_CrdPar,
            TransacoesHabilitadasXFarmacia(2) && VerificaServico4("21") && PedidoAceitaParcelas()},
        {Msg(1142), FrmCpr_AdmCrdPar,
            TransacoesHabilitadasXFarmacia(4) && VerificaServico4("3") && PedidoAceitaParcelas()},
    };
  }
};
int FrmYomba_Cred(Form* chamador) { return CriaExecutaForm<TFrmYomba_Cred>(chamador); }

}  // namespace generico
