// The credit sales that nearly all networks have: at once, and in instalments financed by the shop or by the card's
// administrator. A module declares its TFrmCrd_Trn, with its message and what it asks besides, and takes the sales from
// here:
//
//   int FrmVis_Crd(Form* chamador) { return CriaExecutaForm<modelo::TFrmVis_Crd<TFrmCrd_Trn>>(chamador); }
#pragma once

#include "modules/templates/menu.h"
#include "modules/templates/sale_fields.h"
#include "modules/templates/service_fee.h"

namespace modelo {

struct PlanoCredito {                     // tells the host which kind of sale it is
  std::string financiamento, comEntrada;  // the second with a down payment, where the host wants a minimum for it
  std::string parcelamento;               // empty: the field stays as it is
};
bool GravaPlanoCredito(const PlanoCredito&, bool comEntrada);

bool PeloDocumento();                                  // the card was found by the customer's document
std::string FinanciamentoDoCartao(const char* usual);  // then it is financed under a code of its own

template <class Crd>  // the module's own TFrmCrd_Trn
class TFrmVis_Crd : public Crd {
 public:
  explicit TFrmVis_Crd(int titulo = 433, PlanoCredito plano = {"4", "4", "0"}) : plano(std::move(plano)) {
    this->lbTitulo.Caption = Msg(titulo);
  }
  bool GravaCamposKalvor() override {
    return Crd::GravaCamposKalvor() && Grava(DORSEL_NUM_PARCELAS, 1) && GravaPlanoCredito(plano, false);
  }
  PlanoCredito plano;
};

template <class Crd>
class TFrmPar_Crd : public Crd {
 public:
  NumParcelas edNumParcelas{this->pnCaptura};
  ValorEntrada edValorEntrada{this->pnCaptura};
  PlanoCredito plano;

  TFrmPar_Crd(int titulo, PlanoCredito plano) : plano(std::move(plano)) {
    this->lbTitulo.Caption = Msg(titulo);
    edValorEntrada.SegueMensagem(this->pDescritorTrn);
  }
  bool GravaCamposKalvor() override {
    return Crd::GravaCamposKalvor() && GravaPlanoCredito(plano, !edValorEntrada.Valor().empty());
  }
};
template <class Crd>
struct TFrmEst_CrdPar : TFrmPar_Crd<Crd> {  // by the shop
  explicit TFrmEst_CrdPar(int titulo = 436, PlanoCredito plano = {"4", "7", "0"})
      : TFrmPar_Crd<Crd>(titulo, std::move(plano)) {}
};
template <class Crd>
struct TFrmCpr_AdmCrdPar : TFrmPar_Crd<Crd> {  // by the administrator
  explicit TFrmCpr_AdmCrdPar(int titulo = 437, PlanoCredito plano = {"3", "6", "1"})
      : TFrmPar_Crd<Crd>(titulo, std::move(plano)) {}
};

// A menu offers what terminal and POS allow and the number of instalments in the request leaves open.
bool PedidoAceitaVista(), PedidoAceitaParcelas();
bool CreditoHabilitado(Rota);
bool ConsultaPlanoHabilitada();     // about instalments, whatever number the request asks for
bool ConsultaParcelasHabilitada();  // the same, where the request leaves that open

template <class Mod, const TelasCredito& telas>
struct TFrmCred_Mnu : TFrmMnu_Mod<Mod> {
  TFrmCred_Mnu() { this->lbTitulo.Caption = Msg(431); }
  void IniciaFormularioMenu() override {
    this->opcoes = {{Msg(351), telas.vista, CreditoHabilitado(Rota::vista)},
        {Msg(338), telas.administradora, CreditoHabilitado(Rota::administradora)},
        {Msg(337), telas.loja, CreditoHabilitado(Rota::loja)}};
  }
};

}  // namespace modelo
