// What several screens of the bank ask for. A form declares them in its panel, which fills, checks and writes them.
#pragma once

#include "modules/banking/jasko/forms.h"

namespace jasko {

// The kind of account, "01" to "05" in Dado(ocorrencia). It offers none until it is told.
struct TipoConta : Rotulo, ComboBox, Ligacao {
  enum Tipo { kCorrente = 1, kPoupanca, kBeneficioINSS, kSalario, kEmpresa };
  explicit TipoConta(Panel& painel, unsigned ocorrencia = 0);
  unsigned ocorrencia;
  int icone = bxError;  // of its refusal

  void Oferece(std::initializer_list<Tipo>);
  void Oferece(const RegistroFixo&, std::size_t primeira = 26);  // those whose flags, from there on, are "1"
  std::string Codigo() const;                                    // "" while it is hidden, or nothing is chosen

  void Preenche() override {}
  bool Valida(modelo::TFrmMod&) override;
  bool Grava() override;
};

// An account as it is typed. The bank is the correspondent's where the menu has noted it. The form writes Texto().
class DadosDaConta : public Panel, public Ligacao {
 public:
  explicit DadosDaConta(Panel& painel, Flow flow = Rows) : Panel(painel, flow) {}
  Label LbBanco{*this, "Banco:"};
  Edit EdBanco{*this, 3, "Forneça o número do banco"_w, PermiteNumerico_BS_Enter};
  Label LbAgencia{*this, "Agência:"_w};
  Edit EdAgencia{*this, 4, "Forneça o número da agência"_w, PermiteNumerico_BS_Enter};
  Label LbC1{*this, "C1:"};
  Edit EdC1{*this, 1, "Forneça o C1"_w, PermiteNumerico_BS_Enter};
  Label LbConta{*this, "Conta:"};
  Edit EdConta{*this, 13, "Forneça o número da conta corrente"_w, PermiteNumerico_BS_Enter};
  Edit EdDigito{*this, 2, "Forneça o dígito da conta"_w, PermiteNumerico_BS_Enter};

  bool exigeC1 = true;
  std::string Texto() const;  // 23 characters

  void Preenche() override;
  bool Valida(modelo::TFrmMod&) override;
  bool Grava() override { return true; }
};

// "0": the card has none; "1": it cannot be read; otherwise three digits or more. Hidden, it sends none.
struct CodigoSeguranca : Rotulo, Edit, Ligacao {
  explicit CodigoSeguranca(Panel& painel);
  bool confere = true;

  void Preenche() override {}
  bool Valida(modelo::TFrmMod&) override;
  bool Grava() override { return ::Grava(KALVOR_CODIGO_SEGURANCA, Visible ? Trim(Text()) : ""); }
};

// The host's number of an earlier transaction, in Dado(0).
struct NsuTrivo : Rotulo, Edit, Ligacao {
  explicit NsuTrivo(
      Panel& painel, const std::string& dica = "Informe o número do NSU Trivo do Pagamento"_w, int icone = bxOk)
      : Rotulo(painel, "NSU Trivo:"), Edit(painel, 13, dica, PermiteNumerico_BS_Enter), icone(icone) {}
  int icone;

  void Preenche() override {}
  bool Valida(modelo::TFrmMod& form) override {
    return !Text().empty() || form.Recusa(kComprovanteInvalido, *this, icone);
  }
  bool Grava() override { return GravaDado(0, Text()); }
  static constexpr auto kComprovanteInvalido = "O N° do Comprovante está inválido"_w;
};

// The document of a list of "Física", "Jurídica" and "Não Identificado". Kind 2 takes a CNPJ from both.
void ComboBoxTipoPessoaChange(const ComboBox& pessoa, Label&, int tipoDocumento, Edit& documento);

}  // namespace jasko
