// A pre-authorisation reserves an amount on a credit card; its confirmation turns that into a sale. A module derives
// its own of each, with its message and what it asks besides, and takes their kinds from here:
//
//   struct TFrmCnf_Pre : modelo::TFrmCnf_Pre<TFrmPre_Trn> {
//     TFrmCnf_Pre() { pDescritorTrn = TrnConfirmacaoPreAut; }
//   };
//   {Msg(345), CriaExecutaForm<TFrmVis_Cnf<TFrmCnf_Pre>>, CapturaHabilitada(Rota::vista)}
#pragma once

#include "modules/templates/sale_fields.h"
#include "modules/templates/transaction_form.h"

namespace modelo {

// ---- the pre-authorisation

template <class Trn>  // the module's own transaction form
class TFrmPre_Pre : public Trn {
 public:
  bool parcelasDoPedido = true;  // the host may propose the instalments, and the POS hears of them

  TFrmPre_Pre() {
    this->lbTitulo.Caption = Msg(438);
    this->processamento = "028";
  }
  bool GravaCamposKalvor() override {
    return Trn::GravaCamposKalvor() && GravaParcelamento() && Grava(KALVOR_SUBFUNCAO, "0");
  }

 protected:
  virtual bool GravaParcelamento() { return GravaPagamentoUnico(); }  // the plain one has none
  bool GravaParcelamento(const char* tipo, const std::string& parcelas) {
    if (parcelasDoPedido) Grava(DORSEL_NUM_PARCELAS, parcelas);
    return Grava({{KALVOR_TIPO_FUNCAO, tipo}, {KALVOR_NUM_PARCELAS_PRE, parcelas}});
  }
};

// Where the host wants to know already how it will be paid: PreComParcelas()
template <class Pre>  // the module's own TFrmPre_Pre
struct TFrmPre_Vista : Pre {
  TFrmPre_Vista() { this->lbTitulo.Caption = Msg(2352); }

 protected:
  bool GravaParcelamento() override { return Pre::GravaParcelamento("1", "1"); }
};
template <class Pre>
class TFrmPre_Parc : public Pre {
 public:
  struct Parcelas : NumParcelas {
    Parcelas(Panel& painel, bool doPedido) : NumParcelas(painel), doPedido(doPedido) {}
    const bool doPedido;
    void Preenche() override { doPedido ? NumParcelas::Preenche() : Ligado::Preenche(); }
    bool Grava() override { return true; }
  } edNumParcelas{this->pnCaptura, this->parcelasDoPedido};

  TFrmPre_Parc(int titulo, const char* tipo) : tipo_(tipo) { this->lbTitulo.Caption = Msg(titulo); }

 protected:
  bool GravaParcelamento() override { return Pre::GravaParcelamento(tipo_, edNumParcelas.Valor()); }

 private:
  const char* const tipo_;
};
template <class Pre>
struct TFrmPre_ParcAdm : TFrmPre_Parc<Pre> {
  TFrmPre_ParcAdm() : TFrmPre_Parc<Pre>(2353, "2") {}
};
template <class Pre>
struct TFrmPre_ParcLoja : TFrmPre_Parc<Pre> {
  TFrmPre_ParcLoja() : TFrmPre_Parc<Pre>(2354, "3") {}
};

// ---- what finds it again

struct DocumentoPreAutorizacao : Rotulo, NumDocumento {
  explicit DocumentoPreAutorizacao(Panel& painel)
      : Rotulo(painel, Msg(568)),
        NumDocumento({DORSEL_NUM_DOCUMENTO, 846}, painel, 9, Msg(52), PermiteNumerico_BS_Enter) {}
};
struct CodAutorizacao : Rotulo, NumDocumento {  // comes in one field and goes out in another
  explicit CodAutorizacao(Panel& painel, int vazio = 0)
      : Rotulo(painel, Msg(561)), NumDocumento({DORSEL_COD_AUTORIZACAO, vazio}, painel, 6, Msg(36)) {}
  bool Grava() override { return !Visible || ::Grava(KALVOR_COD_AUTORIZACAO, Valor()); }
};
// The shop's own code, unless the terminal serves several. It goes into the head of every message and needs no row.
struct CodEmpresa : Rotulo, Ligado<Edit> {
  explicit CodEmpresa(Panel& painel) : Rotulo(painel, Msg(569)), Ligado(DORSEL_CODIGO_EMPRESA, painel, 0, Msg(53)) {}
  void Preenche() override;
  bool Grava() override { return Valor().empty() || Ligado::Grava(); }
};

// ---- the confirmation

template <class Trn>
class TFrmCnf_Pre : public Trn {
 public:
  DataTransacao edDataTransacao{this->pnCaptura, 324, 323};
  CodAutorizacao edCodAutorizacao{this->pnCaptura, 329};
  DocumentoPreAutorizacao edNumDocumento{this->pnCaptura};
  CodEmpresa edCodEmpresa{this->pnCaptura};
  bool processaCartao = false;  // the chip has had its say at the pre-authorisation

  bool GravaCamposKalvor() override { return Trn::GravaCamposKalvor() && Grava(KALVOR_SUBFUNCAO, "3"); }
  bool VerificaProcessaCartao() override { return !processaCartao || Trn::VerificaProcessaCartao(); }
};

template <class Cnf>  // the module's own TFrmCnf_Pre
struct TFrmVis_Cnf : Cnf {
  TFrmVis_Cnf() { this->lbTitulo.Caption = Msg(439); }
  bool GravaCamposKalvor() override {
    return Cnf::GravaCamposKalvor() && Grava({{KALVOR_TIPO_FINANCIAMENTO, "1"}, {DORSEL_NUM_PARCELAS, "1"}});
  }
};
template <class Cnf>
struct TFrmAdm_CnfPar : Cnf {
  NumParcelas edNumParcelas{this->pnCaptura};
  TFrmAdm_CnfPar() { this->lbTitulo.Caption = Msg(441); }
  bool GravaCamposKalvor() override { return Cnf::GravaCamposKalvor() && Grava(KALVOR_TIPO_FINANCIAMENTO, "2"); }
};
template <class Cnf>
struct TFrmEst_CnfPar : Cnf {
  NumParcelas edNumParcelas{this->pnCaptura};
  TFrmEst_CnfPar() { this->lbTitulo.Caption = Msg(440); }
  bool GravaCamposKalvor() override { return Cnf::GravaCamposKalvor() && Grava(KALVOR_TIPO_FINANCIAMENTO, "3"); }
};

bool PedeAjusteOuConsulta();  // the request wants to add to an earlier pre-authorisation, or to ask about it

// ---- for a menu: what terminal and POS allow, and the instalments of the request leave open. Nothing does with
// PedeAjusteOuConsulta: a network that serves that has options of its own

// Not where the request names one to be confirmed and no confirmation is open: the lone option would press itself, and
// reserve the amount once more. `redeConfirmaPelaAdministradora`: the menu has one in instalments by the administrator.
bool PreHabilitada(bool redeConfirmaPelaAdministradora = true);
bool PreComParcelas();
bool PreParceladaHabilitada(Rota, bool redeConfirmaPelaAdministradora = true);  // loja or administradora
bool CapturaHabilitada(Rota);

}  // namespace modelo
