// Medicines against an authorisation code. A sale whose list the POS sends needs no screen for it.
#include <climits>

#include "common/decimals.h"
#include "modules/pharmacy/template/medicine_forms.h"

namespace frino {
using namespace farmacia;

constexpr Rede kFrino{"62", "27", kCodigoComLetras, SoDigitosEPontuacao};
constexpr ColunaRegistro ItemMedicamentoServicoXRepasse[] = {{13, DORSEL_PRODUTO_CODIGO}, {2, DORSEL_PRODUTO_QTD},
    {7, DORSEL_VALOR_LIMITE}, {7, DORSEL_PRODUTO_VALOR}, {7, DORSEL_PRODUTO_PRECO_FABRICA},
    {7, DORSEL_PRODUTO_PRECO_LIQUIDO}, {7, DORSEL_PRODUTO_VALOR_REPASSE}, {1}, {2, DORSEL_PRODUTO_DADOS_PBM}};

// What the POS sends in these counts only as a number above 0 that fits 32 bits. The operator types the others.
static void DescartaInvalidos(std::initializer_list<unsigned> campos) {
  for (unsigned campo : campos)
    if (auto numero = NumeroDe(campo); numero <= 0 || numero > INT_MAX) Limpa({campo});
}

struct TFrmLista_Trn : TFrmListaSimples {
  TFrmLista_Trn() : TFrmListaSimples(DORSEL_PRODUTO_QTD) {
    if (!Devolucao()) lbTitulo.Caption = Msg(533);
    Legenda(kCodigo).Caption = Msg(641);
    Legenda(kQuantidade).Caption = Msg(642);
    btRetorna.Caption = Msg(555);
  }
};

struct TFrmCons_Med : TFrmAutoriz_Trn {
  TFrmCons_Med() : TFrmAutoriz_Trn(kFrino, kConsulta, 532, TrnConsultaMedicamentos) {}
  void TrataAprovacao() override { GravaServicoX(ItemMedicamentoServicoXRepasse); }
};

struct TFrmVenda_Med : TFrmVen_Trn {
  TFrmVenda_Med() : TFrmVen_Trn(kFrino, TrnVendaMedicamentos(DORSEL_PRODUTO_QTD)) {
    DescartaInvalidos({DORSEL_CUPOM_FISCAL, DORSEL_QTD_PRODUTOS});
  }
  bool TrataListaMedicamentos() override {
    int itens = ItensNoCampo(DORSEL_PRODUTO_CODIGO);
    if (itens == 0 || edQtdMedic.Enabled) return Confirmada<TFrmLista_Trn>() || Encerra();
    GravaSemCasas(DORSEL_PRODUTO_QTD);
    return itens == NumeroDe(DORSEL_QTD_PRODUTOS) || Grava(DORSEL_QTD_PRODUTOS, itens);
  }
  void TrataAprovacao() override {
    GravaConvenio();
    GravaServicoX(ItemMedicamentoServicoXRepasse);
  }
};

struct TFrmCanc_Med : TFrmCncEscopo_Trn {
  TFrmCanc_Med() : TFrmCncEscopo_Trn(kFrino) { DescartaInvalidos({DORSEL_NUMERO_PDV_ORIGINAL, DORSEL_CUPOM_FISCAL}); }
  bool TrataListaMedicamentos() override {
    DescartaInvalidos({DORSEL_PRODUTO_CODIGO});
    return Confirmada<TFrmLista_Trn>() || Encerra();
  }
};

struct TFrinoMain : TModuloRede {
  TFrinoMain() : TModuloRede("Frino.bpl", "Módulo Frino - v"_w) {
    tituloMenu = 541;
    operacoes = {{kConsulta, 415, CriaExecutaForm<TFrmCons_Med>, TransacoesHabilitadasFarmacia(1)},
        {kVenda, 416, CriaExecutaForm<TFrmVenda_Med>, TransacoesHabilitadasFarmacia(2)},
        {kCancelamento, 417, CriaExecutaForm<TFrmCanc_Med>, TransacoesHabilitadasFarmacia(3), kAdministrador}};
    nivelSoNoMenu = true;
  }
};
struct TFrmFr_Mnu : TFrmRede_Mnu {};

}  // namespace frino

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) { frino::TFrinoMain().Atende(modelo::CriaExecutaForm<frino::TFrmFr_Mnu>); }
ENTRADAS_SEM_TRATAMENTO(NegaPedido(231))
