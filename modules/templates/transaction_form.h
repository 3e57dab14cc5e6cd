// Transactions with an amount, additional data, and the cancellation of an earlier transaction.
#pragma once

#include "modules/templates/confirm.h"

namespace modelo {

template <class Mod>
class TFrmTrn_Mod : public TFrmConfirma<Mod> {
 public:
  Label lbValor{this->pnCaptura, Msg(546)};
  ValorTransacao edValor{{DORSEL_VALOR_TOTAL, 26}, this->pnCaptura, 12, Msg(26)};
  const char* processamento = "000";  // for the chip step: "028" is a pre-authorisation

  void IniciaCamposForm() override {
    TFrmConfirma<Mod>::IniciaCamposForm();
    Grava(KALVOR_CODIGO_PROCESSAMENTO, processamento);
  }
};

// Additional data for the card that was read, sent in a message of their own: a transaction without an amount. Trn is
// the module's own TFrmTrn_Mod, with its steps and its road.
template <class Trn>
class TFrmAdc_Mod : public Trn {
 public:
  TFrmAdc_Mod() { this->edValor.Visible = false; }
};

bool SemSupervisorDeCartaoLido();  // of a card that was read the host hears no supervisor; true

// The date of an earlier transaction, with its label. A network sets what it wants otherwise.
struct DataTransacao : Rotulo, Ligado<MaskEdit> {
  explicit DataTransacao(Panel& painel, int invalida = 787, int futura = 787)
      : Rotulo(painel, Msg(564)),
        Ligado(DORSEL_DATA_TRANSACAO, painel, DATA, Msg(37)),
        invalida(invalida),
        futura(futura) {}
  int invalida, futura;  // the messages that refuse it. Without the second it may be still to come
  int icone = bxWarning;
  bool confereTravada = true;  // false: the host judges one that the POS has sent
  enum {
    kQueExiste,  // a day and month are the latest up to today; what is no date is asked for
    kInteira,    // what is no date with its year is dropped, and asked for
    kDesteAno,   // as it came, but a day and month are of this year, also when they are still to come
    kComoVeio,
  } doPos = kQueExiste;
  std::size_t digitos = 8;  // 4: the host wants no year

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override { return !Visible || ::Grava(campo.id, Valor().substr(0, digitos)); }
};
struct NumDocumento : Ligado<Edit> {
  using Ligado::Ligado;
  bool soNumero = false;  // it must be one above 0
  bool Valida(TFrmMod& form) override {
    if (!Ligado::Valida(form)) return false;
    return !Visible || !soNumero || Numero(Valor(), 0) > 0 || Recusa(form, campo.vazio, bxWarning);
  }
};
// Finds an earlier transaction by its date and number, and asks no PIN. Trn is the module's own TFrmTrn_Mod, with its
// road.
template <class Trn>
class TFrmCnc_Trn : public Trn {
 public:
  DataTransacao edDtTransacao{this->pnCaptura};
  Label lbNumDocumento{this->pnCaptura, Msg(568)};
  NumDocumento edNumDocumento{{DORSEL_NUM_DOCUMENTO, 846}, this->pnCaptura, 12, Msg(18), PermiteNumerico_BS_Enter};

  TFrmCnc_Trn() { this->bCapturaSenha = false; }
};

}  // namespace modelo
