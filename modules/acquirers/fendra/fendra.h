// The module of the Fendra network: card sales, medicines with their prescription, fuel cards and money transfers.
#pragma once

#include "modules/templates/templates.h"

namespace fendra {
using namespace modelo;

inline constexpr auto kRede = "0082";

struct TFendraMain : TModulo {
  TFendraMain() : TModulo("Fendra.bpl", "Fendra - v") { InformaVersao(VERSAO_DO_MODULO); }
  bool bVendaMedicamentoPBM = false;  // the operator has said that medicines are bought, and has listed them
  int iAux = 0;                       // the medicines on the prescription of this sale
};

// ---- the rows that many messages share

inline constexpr TCampoDescritor kValorTotal{DORSEL_VALOR_TOTAL, 4},
    kModoEntrada{KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"};

// ---- base forms

class TFrmTrn_Mod : public modelo::TFrmTrn_Mod<TFrmMod> {
 public:
  TFrmTrn_Mod() { modulo.fechaCom10269 = false; }
  int VerificaAutorizaTransacao() override;

 protected:
  void Estrada() override;
  void TrataServicoQ_010_ValorAprovado() override;  // or a subsidy: the card pays only a part

 private:
  const bool confirmaSubsidio_ = VerificaServico5("MOT_NCONF:", '1');  // the reply replaces it
};

struct TFrmTaxa_Trn : modelo::TFrmTaxa_Trn<TFrmTrn_Mod> {
  TFrmTaxa_Trn() { edTaxaServico.propoe = true; }
};

struct TFrmCrd_Trn : TFrmTaxa_Trn {  // its message is the one for the prescription that the host has asked for
  CodPreAutorizacao edCodPreAutorizacao{pnCaptura};
  TFrmCrd_Trn();
};

struct TFrmDeb_Trn : TFrmTaxa_Trn {
  ValorSaque edValorSaque{pnCaptura};
  TFrmDeb_Trn() { edValorSaque.Hint = "Forneça o valor do Compra & Saque"_w; }
};

inline constexpr auto kRotuloParcelas = "Número de Parcelas:"_w;

// A sale or a query in instalments. The host may allow a single one, and the operator may correct a number that it does
// not take, also the POS's.
template <class Parcelado>
struct EmParcelas : Parcelado {
  using Parcelado::Parcelado;
  void IniciaCamposForm() override {
    Parcelado::IniciaCamposForm();
    this->edNumParcelas.rotulo.Caption = kRotuloParcelas;
    this->edNumParcelas.minimo = MinimoDeParcelas(2);
    this->edNumParcelas.reabre = true;
  }
};

// Puts the host's track key and PIN rule for a transaction in force, and asks its questions. False: given up.
bool AplicaParametros(const std::string& codigo);

// ---- screens

Tela FrmCred_Mnu, FrmDeb_Mnu, FrmCredAdm_Mnu, FrmDebAdm_Mnu, FrmCnc_Mnu, FrmTransDom_Mnu;
Tela FrmVis_Crd, FrmCpr_AdmCrdPar, FrmEst_CrdPar, FrmFuelCtrl_Crd;
Tela FrmVis_Deb, FrmPrd_Deb, FrmCEnt_ParLoja, FrmSEnt_ParLoja;
Tela FrmCon_AdmCrdPar, FrmCon_ParAdm, FrmCnsSaldo_Cred, FrmCnsSaldo_Deb;
Tela FrmVis_Rot, FrmPar_Cpr, FrmCrd_Cnc, FrmDeb_Cnc, FrmSaque_Cnc, FrmTrocoSurp_Trn;
Tela FrmConsPreCad, FrmSaqTD, FrmReimpTD;

// Only the host can tell some fuel cards from ordinary ones. A refusal is in the fields, and is not yet answered.
enum class Cartao { comum, combustivel, recusado };
Cartao VerificaConsultaCartaoFuelControl();

}  // namespace fendra
