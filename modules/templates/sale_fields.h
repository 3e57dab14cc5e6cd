// What the operator may type for a card sale besides the amount. Each field brings its label, its rules and its place
// in the fields along, and is only shown, or open, where terminal or host ask for it:
//
//   class TFrmCrd_Trn : public TFrmTaxa_Trn<TFrmTrn_Mod> {
//     CodigoPlano edCodigoPlano{pnCaptura};
//   };
#pragma once

#include <algorithm>

#include "modules/templates/linked_field.h"

namespace modelo {

struct NumParcelas : Rotulo, Ligado<Edit> {  // the POS's, else the host's proposal, which may be changed where allowed
  explicit NumParcelas(Panel& painel)
      : Rotulo(painel, Msg(549)), Ligado(DORSEL_NUM_PARCELAS, painel, 2, Msg(23), PermiteNumerico_BS_Enter) {}
  int minimo = std::max(2, MinimoDeParcelas(2)), maximo = MaximoDeParcelas();

  void Preenche() override;
  bool Valida(TFrmMod&) override;
};

struct ParcelasSaque : NumParcelas {  // of cash: with limits of their own, and without the host's proposal for sales
  explicit ParcelasSaque(Panel&);
  void Preenche() override { Ligado::Preenche(); }
};

struct ValorEntrada : Rotulo, Ligado<EditValor> {  // the down payment
  explicit ValorEntrada(Panel& painel);
  std::string semEntrada = "0";                    // what the host gets without one
  void SegueMensagem(const TDescritorTransacao&);  // not each has a row for the field that the host has asked for
  void Preenche() override {}
  bool Grava() override;
};

struct ValorSaque : Rotulo, Ligado<EditValor> {  // cash that the customer takes along
  explicit ValorSaque(Panel& painel) : Rotulo(painel, Msg(562)), Ligado(KALVOR_VALOR_SAQUE, painel, 12, Msg(5)) {
    Visible = false;
  }
  void Permite(int posicao) { Visible = CompreSaqueHabilitado(posicao); }  // as the flags of the terminal say
  void Preenche() override {}
  // The field holds digits only, which chip step and PIN add to the amount that the customer agrees to.
  bool Grava() override { return ::Grava(campo.id, Valor()); }
  void PreparaEnvio(TDescritorTransacao&) override;
  const char* etiqueta = "T:";  // what the message has in front of an amount; null: its row stays as it is
};

struct CodPreAutorizacao : Rotulo, Ligado<Edit> {
  explicit CodPreAutorizacao(Panel& painel)
      : Rotulo(painel, Msg(561)), Ligado(KALVOR_COD_AUTORIZACAO, painel, 6, Msg(36)) {
    Enabled = PermiteAlterarCodigoPre();
  }
  void Preenche() override {}
  bool Grava() override { return ::Grava(campo.id, Valor().empty() ? "" : "CAUT:" + Valor()); }
};

struct CodigoPlano : Rotulo, Ligado<Edit> {
  explicit CodigoPlano(Panel& painel)
      : Rotulo(painel, Msg(560)), Ligado({DORSEL_CODIGO_PLANO, 812}, painel, 5, Msg(68), PermiteNumerico_BS_Enter) {
    Visible = VerificaServico5("CPLANO:", '1');
  }
  bool Grava() override {
    return ::Grava(campo.id, Visible && !Valor().empty() ? PreencherZerosEsquerda(Valor(), 5) : "");
  }
};

struct DataEmbarque : Rotulo, Ligado<MaskEdit> {
  explicit DataEmbarque(Panel& painel)
      : Rotulo(painel, Msg(2428)), Ligado(DORSEL_DATA_EMBARQUE, painel, DATA, Msg(2429)) {}
  void Preenche() override;
  bool Valida(TFrmMod&) override;  // from today on
  bool Grava() override;
};

}  // namespace modelo
