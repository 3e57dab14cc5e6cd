// The customer's CPF or CNPJ.
#pragma once

#include "modules/templates/transaction_form.h"

namespace modelo {

struct EditDocumento : Ligado<MaskEdit> {  // its check digits must be right
  explicit EditDocumento(Panel& painel, const std::string& mascara = CPF, const std::string& dica = Msg(11))
      : Ligado(DORSEL_CPF_CNPJ, painel, mascara, dica, PermiteNumerico_BS_Enter) {}
  bool Valida(TFrmMod&) override;
};

// With its kind, for persons and companies. Where the host does not ask for it, none is sent.
class Documento : public Panel, public Ligacao {
 public:
  explicit Documento(Panel& painel);
  Label lbTipoDoc{*this, "Tipo Documento:"};
  Edit edTipoDoc{*this, 1, Formata(Msg(8), {1, 2}), So<'1', '2'>};
  Label lbCPFCGC{*this, "CPF/CNPJ:"};
  EditDocumento edCPFCGC{*this};

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override;
};

// A cancellation with the customer's document. A card that was found by it is good only with its PIN.
template <class Trn>
class TFrmCncDocumento_Trn : public TFrmCnc_Trn<Trn> {
 public:
  Documento documento{this->pnCaptura};

  TFrmCncDocumento_Trn() {
    this->edNumDocumento.soNumero = true;
    this->bCapturaSenha = LeCampo(DORSEL_IDENTIFICADO_POR_DOCUMENTO) == "1";
  }
};

}  // namespace modelo
