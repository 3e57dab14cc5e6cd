// The cancellations that nearly all networks have: of a credit sale, of a pre-authorisation and of its confirmation.
// A module declares its TFrmCnc_Trn, with what it asks besides, and its messages:
//
//   {Msg(409), CriaExecutaForm<modelo::TFrmCrd_Cnc<TFrmCnc_Trn, TrnCancelamentoCredito>>, CancelaCreditoHabilitado()}
#pragma once

#include "modules/templates/preauthorisation.h"

namespace modelo {

// The rows are the module's. The code is 54 for a card that was read, and 55 for all others.
template <class Cnc, const TDescritorTransacao& Trn>
class TFrmCrd_Cnc : public Cnc {
 public:
  explicit TFrmCrd_Cnc(int titulo = 467) {
    auto entrada = NumeroDe(KALVOR_TIPO_OPERACAO_CARTAO);
    this->lbTitulo.Caption = Msg(titulo);
    this->pDescritorTrn = Trn;
    this->pDescritorTrn.code = entrada == 1 || entrada == 22 ? 54 : 55;
  }
  bool ValidaCamposForm() override {
    bool semCartao = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO).empty() && LeCampo(KALVOR_CARTAO).empty();
    return semCartao ? this->Encerra(198) : Cnc::ValidaCamposForm();
  }
};

// A pre-authorisation and its confirmation are cancelled alike. PreCnc is this form, or one derived from it.
template <class Cnc, const TDescritorTransacao& Trn>
struct TFrmPre_Cnc : Cnc {
  CodAutorizacao edCodAutorizacao{this->pnCaptura};
  CodEmpresa edCodEmpresa{this->pnCaptura};
  TFrmPre_Cnc() { this->pDescritorTrn = Trn; }
};
template <class PreCnc>
struct TFrmPre_PreCnc : PreCnc {
  TFrmPre_PreCnc() { this->lbTitulo.Caption = Msg(469); }
  bool GravaCamposKalvor() override { return PreCnc::GravaCamposKalvor() && Grava(KALVOR_SUBFUNCAO, "2"); }
};
template <class PreCnc>
struct TFrmCnf_PreCnc : PreCnc {
  TFrmCnf_PreCnc() { this->lbTitulo.Caption = Msg(470); }
  bool GravaCamposKalvor() override { return PreCnc::GravaCamposKalvor() && Grava(KALVOR_SUBFUNCAO, "4"); }
};

// For a menu: what terminal and POS allow
bool CancelaCreditoHabilitado(), CancelaDebitoHabilitado(), CancelaPreHabilitado(), CancelaCapturaHabilitado();

}  // namespace modelo
