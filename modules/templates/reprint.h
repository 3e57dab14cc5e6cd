// Asks the host for the receipt of an earlier transaction, found by its number and date. A module adds its message,
// writes KALVOR_REDE_DESTINO where the host wants it (no card has brought one), and sets what it wants
// otherwise:
//
//   edNumDocumento.minimo = 6;
//   edDataTransacao.formato = DataReimpressao::kEnviaDiaMes;
#pragma once

#include "modules/templates/linked_field.h"

namespace modelo {

class NsuReimpressao : public Rotulo, public Ligado<Edit> {
 public:
  explicit NsuReimpressao(Panel& painel)
      : Rotulo(painel, Msg(783)),
        Ligado(DORSEL_NUM_DOCUMENTO, painel, 9, Msg(40), PermiteNumerico_BS_Enter),
        painel_(painel) {}
  std::size_t minimo = 1;  // characters
  bool avisa = true;       // false: a wrong one is emptied without a word
  bool Valida(TFrmMod&) override;

 private:
  Panel& painel_;
};

struct DataReimpressao : Rotulo, Ligado<MaskEdit> {
  explicit DataReimpressao(Panel& painel)
      : Rotulo(painel, Msg(564)), Ligado(DORSEL_DATA_TRANSACAO, painel, DATA, Msg(1500)) {}
  enum Formato {
    kCompleta,
    kEnviaDiaMes,  // typed and checked with its year, sent without
    kDiaMes,       // has no year, and is not checked
  } formato = kCompleta;
  bool desteAno = false;  // the POS's day and month are of this year, also when they are still to come
  int idade = -1;         // the days that it may lie back; -1: any

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override { return ::Grava(campo.id, formato == kCompleta ? Valor() : Valor().substr(0, 4)); }
};

template <class Trn>  // the module's own TFrmTrn_Mod, with its road
class TFrmReimpressao_Trn : public Trn {
 public:
  NsuReimpressao edNumDocumento{this->pnCaptura};
  DataReimpressao edDataTransacao{this->pnCaptura};

  TFrmReimpressao_Trn() { this->edValor.Visible = this->bCapturaSenha = false; }
  void IniciaCamposForm() override {
    Trn::IniciaCamposForm();
    Limpa({KALVOR_PROCESSA_CARTAO, KALVOR_TIPO_OPERACAO_CARTAO});  // there is no card: the road runs no chip step
  }
};

}  // namespace modelo
