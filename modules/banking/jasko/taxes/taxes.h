// Federal tax slips (DARF, DARF Simples) and those of the social security (GPS): group 4.
#pragma once

#include "modules/banking/jasko/account_controls.h"

namespace jasko {

enum Tributo { kDarfPreto = 1, kDarfSimples, kGPS };
enum MeioTributo { kTributoDinheiro, kTributoCheque, kTributoDebito };

constexpr const char* NomeDoTributo(Tributo tributo) {
  return tributo == kDarfPreto ? "DARF Preto" : tributo == kDarfSimples ? "DARF Simples" : "GPS";
}
inline std::string SubfuncaoCancelaTributo(MeioTributo meio) { return std::to_string(48 + meio); }

// For a debit, the menu has read the card.
int PagaTributo(Form* chamador, Tributo, MeioTributo);
int CancelaTributo(Form* chamador, Tributo, MeioTributo);

// ---- the debit card

inline constexpr auto kDebitoDoTributo =
    Linhas({"1", KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_RESPOSTA_PERGUNTA_1}) + kCartaoDoBanco;

struct ContaDoTributo : TipoConta {
  explicit ContaDoTributo(Panel& painel) : TipoConta(painel) { Oferece({kCorrente, kPoupanca}); }
  bool Grava() override { return ::Grava(KALVOR_RESPOSTA_PERGUNTA_1, Codigo()); }
};

template <class Base>
struct ComSenhaDoTributo : Base {
  using Base::Base;

  // The pinpad takes the field of a GPS's INSS value for a down payment, and would ask the customer for it on top of
  // the total. The POS may send it with a cancellation too.
  bool GravaCamposKalvor() override { return Base::GravaCamposKalvor() && Grava(DORSEL_VALOR_ENTRADA_ADM, ""); }
  bool VerificaProcessaCartao() override {
    KeepFields rede{KALVOR_REDE_DESTINO};  // the chip step clears it, and the message names the card's network
    return Base::VerificaProcessaCartao();
  }
};

// ---- who pays

struct CodigoDoTributo : Rotulo, Ligado<Edit> {  // digits. With a refusal it must not be empty
  CodigoDoTributo(
      Panel& painel, unsigned campo, const char* rotulo, int tamanho, const char* dica, const char* recusa = nullptr)
      : Rotulo(painel, rotulo), Ligado(campo, painel, tamanho, dica, PermiteNumerico_BS_Enter), recusa(recusa) {}
  const char* recusa;
  bool Valida(modelo::TFrmMod& form) override {
    return !Visible || !recusa || !Valor().empty() || form.Recusa(recusa, *this, bxWarning);
  }
};

struct Identificador : CodigoDoTributo {  // of a GPS
  explicit Identificador(Panel& painel)
      : CodigoDoTributo(painel, DORSEL_IDENTIFICADOR, "Identificador:", 14, "Forneça o código do identificador."_w,
            "Número Identificador do Contribuinte inválido"_w) {}
};

// Of a DARF: a person or a company. The form says what it takes of the POS's request; the length of the document
// decides which check digits it must have.
class Contribuinte : public Panel, public Ligacao {
 public:
  explicit Contribuinte(Panel&);
  Label lbTipoPessoa{*this, "Tipo de Pessoa:"};
  ComboBox cbTipoPessoa{*this, {{"Física"_w, 'F'}, {"Jurídica"_w, 'J'}}, "Selecione o tipo de pessoa"};
  Label lbCPFCGC{*this, "CPF/CNPJ:"};
  MaskEdit edCPFCGC{*this, CPF, "Forneça o número do documento"_w, PermiteNumerico_BS_Enter};

  void SoEmpresas();
  void Escolhe(const std::string& pessoa, bool trava);  // "F" or "J"; any other chooses none
  void FixaDocumento(const std::string& digitos);       // shown and locked, unless there are none
  std::string Documento() const { return doPos_.empty() ? RemoveFormato(edCPFCGC.Text()) : doPos_; }
  static std::string PessoaDe(const std::string& documento);  // "F", "J" or ""

  void Preenche() override {}
  bool Valida(modelo::TFrmMod&) override;
  bool Grava() override;

 private:
  void cbTipoPessoaChange();
  std::string doPos_;  // whole, where the mask would cut it
};

}  // namespace jasko
