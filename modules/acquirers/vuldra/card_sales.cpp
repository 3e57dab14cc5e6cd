// Credit and debit sales, and their menus.
#include "modules/acquirers/vuldra/vuldra.h"

namespace vuldra {

// ---- credit

constexpr auto TrnCompraCredito = ComDadosDoCartao({56, MERCADORIA, TrnInicioCredito});

struct TFrmCrd_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  TFrmCrd_Trn() { pDescritorTrn = TrnCompraCredito; }
};
struct TFrmVis_Crd : modelo::TFrmVis_Crd<TFrmCrd_Trn> {
  TFrmVis_Crd() { plano.parcelamento.clear(); }
};
struct TFrmEst_CrdPar : modelo::TFrmEst_CrdPar<TFrmCrd_Trn> {
  TFrmEst_CrdPar() { edNumParcelas.reabre = true; }
};
struct TFrmCpr_AdmCrdPar : modelo::TFrmCpr_AdmCrdPar<TFrmCrd_Trn> {
  TFrmCpr_AdmCrdPar() { edNumParcelas.reabre = true; }
};
int FrmVis_Crd(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd>(chamador); }
int FrmEst_CrdPar(Form* chamador) { return CriaExecutaForm<TFrmEst_CrdPar>(chamador); }
int FrmCpr_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCpr_AdmCrdPar>(chamador); }

int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu<TFrmMod, kVendasCredito>>(chamador); }

// ---- debit

constexpr auto TrnDebitoVista = ComDadosDoCartao({32, MERCADORIA, TrnInicioDebitoVista});
constexpr auto TrnDebitoPreDatado = ComDadosDoCartao({34, MERCADORIA, TrnInicioPreDatado});
constexpr auto TrnDebParcComEntrada = ComDadosDoCartao({36, MERCADORIA, TrnInicioDebito,
    {{"2", '\4'}, {KALVOR_INTERVALO_PARCELAS, '\4'}, {DORSEL_NUM_PARCELAS, '\4'}, KALVOR_MES_FECHADO}});
constexpr TDescritorTransacao TrnDebitoParcelado{38, MERCADORIA, TrnDebParcComEntrada};
constexpr auto TrnDebitoFinanciado =
    ComDadosDoCartao({37, MERCADORIA, TrnInicioDebito, {DORSEL_NUM_PARCELAS, {KALVOR_TIPO_FUNCAO, "TCARTAO:"}}});

struct TFrmVis_Deb : modelo::TFrmVis_Deb<TFrmTrn_Mod, TrnDebitoVista> {};
struct TFrmPrd_Deb : modelo::TFrmPrd_Deb<TFrmTrn_Mod, TrnDebitoPreDatado> {
  void Estrada() override { VendaComInversaoRisco({.apos = kEnviaDeNovo, .semSupervisor = 801}); }
};
struct TFrmCEnt_ParLoja : modelo::TFrmCEnt_ParLoja<TFrmTrn_Mod, TrnDebParcComEntrada> {
  TFrmCEnt_ParLoja() { edNumParcelas.minimo = MinimoDeParcelas(2); }
};
struct TFrmSEnt_ParLoja : modelo::TFrmSEnt_ParLoja<TFrmTrn_Mod, TrnDebitoParcelado> {
  TFrmSEnt_ParLoja() { edNumParcelas.minimo = MinimoDeParcelas(2); }
};
struct TFrmCred1Min_Financ : TFrmTrn_Mod {
  NumParcelas edNumParcelas{pnCaptura};
  TFrmCred1Min_Financ() { IniciaDebito(*this, 1074, TrnDebitoFinanciado); }
  bool GravaCamposKalvor() override { return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_TIPO_FUNCAO, "4"); }
};

struct TFrmDeb_Mnu : TFrmMnu_Mod {
  void Parcelado() { FrmDebParcelado(this, CriaExecutaForm<TFrmCEnt_ParLoja>, CriaExecutaForm<TFrmSEnt_ParLoja>); }
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(421);
    opcoes = {
        {Msg(351), CriaExecutaForm<TFrmVis_Deb>, DebitoVistaHabilitado()},
        {Msg(353), CriaExecutaForm<TFrmPrd_Deb>, DebitoPreDatadoHabilitado()},
        {Msg(352), &TFrmDeb_Mnu::Parcelado, DebitoParceladoHabilitado()},
        {Msg(1071), CriaExecutaForm<TFrmCred1Min_Financ>,
            VerificaServico4("18") && TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CREDITO_UM_MINUTO)},
    };
  }
};
int FrmDeb_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDeb_Mnu>(chamador); }

// ---- a fuel card: its products, the answers to the host's questions and the vehicle's data go along

constexpr auto TrnDebitoVistaFuelCtrl =
    ComDadosDoCartao(ComProdutos({32, MERCADORIA, TrnInicioDebito, {"", {KALVOR_TIPO_FUNCAO, "FUELCTRL:", ';'}, ""}},
        {KALVOR_TEXTO_MODULO, {DORSEL_KM, "KM:", ';'}, "", {DORSEL_MATRICULA, "MATR:", ';'}, "",
            {DORSEL_PLACA, "PLACA:", ';'}, ""}));

struct TFrmVisFuelCtrl_Deb : TFrmTrn_Mod {
  TFrmVisFuelCtrl_Deb() { IniciaDebito(*this, 1467, TrnDebitoVistaFuelCtrl); }
  int VerificaAutorizaTransacao() override {
    Grava({{KALVOR_REDE_DESTINO, "21"}, {KALVOR_TIPO_FUNCAO, "1"}, {KALVOR_TEXTO_MODULO, Perguntas}});
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(NumeroDe(KALVOR_QTD_PRODUTOS_PDV));
    return TFrmTrn_Mod::VerificaAutorizaTransacao();
  }
};
int FrmVisFuelCtrl_Deb(Form* chamador) { return CriaExecutaForm<TFrmVisFuelCtrl_Deb>(chamador); }

}  // namespace vuldra
