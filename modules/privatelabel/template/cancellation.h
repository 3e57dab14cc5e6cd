// The cancellations of the private-label networks: the earlier transaction is found by its date and number.
#pragma once

#include "modules/privatelabel/template/transaction.h"

namespace privatelabel {

constexpr TDescritorTransacao TrnCancelamentoCredito{
    54, CANCELAMENTO, TrnInicioCancelamento, {KALVOR_CODIGO_SEGURANCA}};
constexpr TDescritorTransacao TrnCancelamentoDebito{35, CANCELAMENTO, TrnCancelamentoCredito};

// Unlike the general form, this one leaves a date of the POS to the host.
template <class Trn = TFrmTrn_Mod>
struct TFrmCnc_Trn : Trn {
  Dado edDtTransacao{this->pnCaptura, {.campo = DORSEL_DATA_TRANSACAO,
                                          .rotulo = 564,
                                          .dica = 37,
                                          .regra = {DataAteHoje, 787},
                                          .mascara = DATA,
                                          .soAberto = true}};
  Dado edNumDocumento{
      this->pnCaptura, {.campo = DORSEL_NUM_DOCUMENTO, .rotulo = 568, .dica = 18, .maximo = 9, .vazio = 846}};

  TFrmCnc_Trn() { this->bCapturaSenha = false; }
};

template <class Cnc>
struct TFrmDeb_Cnc : Cnc {
  TFrmDeb_Cnc() {
    this->lbTitulo.Caption = Msg(466);
    this->pDescritorTrn = TrnCancelamentoDebito;
  }
};

// Each answers the POS.
template <class Cnc = TFrmCnc_Trn<>, const TDescritorTransacao& Trn = TrnCancelamentoCredito>
void CancelaCredito(bool habilitado = true) {
  if (!habilitado) return NegaPedido(993);
  CriaExecutaForm<TFrmCrd_Cnc<Cnc, Trn>>();
}
template <class Cnc = TFrmCnc_Trn<>>
void CancelaDebito(bool habilitado) {
  if (!habilitado) return NegaPedido(993);
  CriaExecutaForm<TFrmDeb_Cnc<Cnc>>();
}

}  // namespace privatelabel
