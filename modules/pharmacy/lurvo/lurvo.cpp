// Medicines against an authorisation code. A list that the POS sends is shown, and confirms itself.
#include "modules/pharmacy/template/medicine_forms.h"

namespace lurvo {
using namespace farmacia;

constexpr Rede kLurvo{"83", "33", kCodigoComLetras, SoDigitosEPontuacao};
constexpr ColunaRegistro ItemMedicamentoServicoXRepasse[] = {{13, DORSEL_PRODUTO_CODIGO, kComBrancos},
    {2, DORSEL_PRODUTO_QTD_APROVADA, kComBrancos}, {7, DORSEL_VALOR_LIMITE, kComBrancos},
    {7, DORSEL_PRODUTO_PRECO, kComBrancos}, {7, DORSEL_PRODUTO_VALOR, kComBrancos},
    {7, DORSEL_PRODUTO_VALOR_TOTAL, kComBrancos}, {7, DORSEL_PRODUTO_VALOR_LIQUIDO, kComBrancos}, {1},
    {2, DORSEL_PRODUTO_DADOS_PBM, kComBrancos}};

struct TFrmLista_Trn : TFrmListaSimples {
  TFrmLista_Trn() : TFrmListaSimples(DORSEL_PRODUTO_QTD_APROVADA, DORSEL_PRODUTO_QTD_APROVADA) {
    listaDoPos = kConfirmaSozinha;
  }
};

struct TFrmCons_Med : TFrmAutoriz_Trn {
  TFrmCons_Med() : TFrmAutoriz_Trn(kLurvo, kConsulta, 532, TrnConsultaMedicamentos) {}
  void TrataAprovacao() override { GravaServicoX(ItemMedicamentoServicoXRepasse); }
};

struct TFrmVenda_Med : TFrmVen_Trn {
  TFrmVenda_Med() : TFrmVen_Trn(kLurvo, TrnVendaMedicamentos(DORSEL_PRODUTO_QTD_APROVADA)) {
    edQtdMedic.rotulo.Caption = Msg(631);
  }
  bool TrataListaMedicamentos() override { return Confirmada<TFrmLista_Trn>() || Retorna(); }
  void TrataAprovacao() override {
    GravaConvenio();
    GravaServicoX(ItemMedicamentoServicoXRepasse);
  }
};

struct TFrmCanc_Med : TFrmCncEscopo_Trn {
  TFrmCanc_Med() : TFrmCncEscopo_Trn(kLurvo) {}
  bool TrataListaMedicamentos() override { return Confirmada<TFrmLista_Trn>() || Retorna(); }
};

struct TLurvoMain : TModuloRede {
  TLurvoMain() : TModuloRede("Lurvo.bpl", "Lurvo - v") {
    tituloMenu = 531;
    operacoes = {{kConsulta, 415, CriaExecutaForm<TFrmCons_Med>, TransacoesHabilitadasFarmacia(1)},
        {kVenda, 416, CriaExecutaForm<TFrmVenda_Med>, TransacoesHabilitadasFarmacia(2)},
        {kCancelamento, 417, CriaExecutaForm<TFrmCanc_Med>, TransacoesHabilitadasFarmacia(3), kAdministrador}};
    habilitadaSoNoMenu = nivelSoNoMenu = true;
  }
};
struct TFrmLrv_Mnu : TFrmRede_Mnu {};

}  // namespace lurvo

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) { lurvo::TLurvoMain().Atende(modelo::CriaExecutaForm<lurvo::TFrmLrv_Mnu>); }
ENTRADAS_SEM_TRATAMENTO(ui::MsgBox(Msg(231), ""))
