#include "modules/banking/jasko/account_controls.h"

#include "modules/templates/cheque_entry.h"

namespace jasko {

// ---- the kind of account

TipoConta::TipoConta(Panel& painel, unsigned ocorrencia)
    : Rotulo(painel, "Tipo de Conta:"),
      ComboBox(painel, {}, "Selecione o tipo de conta " + Msg(1075)),
      ocorrencia(ocorrencia) {}

void TipoConta::Oferece(std::initializer_list<Tipo> tipos) {
  constexpr const char* kNomes[] = {
      "Conta Corrente", "Conta Poupança"_w, "Conta Benefício INSS"_w, "Conta Salário"_w, "Conta Empresa"};
  for (auto tipo : tipos) Items.emplace_back(kNomes[tipo - kCorrente], tipo);
}
void TipoConta::Oferece(const RegistroFixo& aceitas, std::size_t primeira) {
  for (auto tipo : {kCorrente, kPoupanca, kBeneficioINSS, kSalario, kEmpresa})
    if (aceitas.Sim(primeira + tipo - kCorrente)) Oferece({tipo});
}
std::string TipoConta::Codigo() const {
  return Visible && Chosen() && Chosen()->Value ? "0" + std::to_string(Chosen()->Value) : "";
}
bool TipoConta::Valida(modelo::TFrmMod& form) {
  return !Visible || !Enabled || Chosen() || form.Recusa("Tipo de Conta Inválida"_w, *this, icone);
}
bool TipoConta::Grava() { return GravaDado(ocorrencia, Codigo()); }

// ---- the account

void DadosDaConta::Preenche() {
  auto doPos = [](Edit& edit, unsigned campo) { TFrmMod::Preenche(edit, Trim(LeCampo(campo))); };
  doPos(EdBanco, NumeroDe(KALVOR_DADOS_CAPTURADOS) > 0 ? KALVOR_DADOS_CAPTURADOS : DORSEL_BANCO);
  doPos(EdAgencia, DORSEL_AGENCIA);
  EdC1.Enabled = NumeroDe(KALVOR_DADOS_CAPTURADOS, 0, 1) != 0;
  if (EdC1.Enabled) doPos(EdC1, DORSEL_CAMPO_C1);
  Limpa({KALVOR_DADOS_CAPTURADOS});
  doPos(EdConta, DORSEL_CONTA);
  doPos(EdDigito, DORSEL_DIGITO);
}
bool DadosDaConta::Valida(modelo::TFrmMod& form) {
  auto cabe = [](Edit& edit) { return int(ComZeros(edit).size()) == edit.MaxLength; };  // or it would push the others
  auto numero = [&](Edit& edit, const char* recusa) {
    return (cabe(edit) && Numero(edit.Text(), 0) > 0) || form.Reabre(std::string(recusa), edit, bxWarning);
  };
  auto digito = [&](Edit& edit) {
    return (cabe(edit) && (!edit.Enabled || !edit.Text().empty())) ||
           form.Reabre("Número de Digíto inválido"_w, edit, bxWarning);
  };
  return !Visible ||
         (numero(EdBanco, "Número do banco inválido"_w) && numero(EdAgencia, "Número de Agência inválido"_w) &&
             (!exigeC1 || digito(EdC1)) && numero(EdConta, "Número de Conta inválido"_w) && digito(EdDigito));
}
std::string DadosDaConta::Texto() const {
  return ComZeros(EdBanco) + ComZeros(EdAgencia) + PreencherBrancosDireita(Trim(EdC1.Text()), 1) + ComZeros(EdConta) +
         ComZeros(EdDigito);
}

// ---- the security code

CodigoSeguranca::CodigoSeguranca(Panel& painel)
    : Rotulo(painel, "C. Seg:"), Edit(painel, 5, Msg(4), PermiteNumerico_BS_Enter) {
  Password = '*';
}
bool CodigoSeguranca::Valida(modelo::TFrmMod& form) {
  Secret codigo = Trim(Text());
  if (!Visible || !confere || codigo == "0" || codigo == "1" || codigo.size() > 2) return true;
  Clear();
  return static_cast<TFrmMod&>(form).Repete(*this);
}

// ---- a person's document

void ComboBoxTipoPessoaChange(const ComboBox& pessoa, Label& rotulo, int tipoDocumento, Edit& documento) {
  enum { kFisica, kJuridica, kNaoIdentificado };
  if (!pessoa.Chosen()) return;
  bool empresa = pessoa.ItemIndex == kJuridica || tipoDocumento == 2;
  auto doPos = pessoa.ItemIndex == kFisica && !documento.Enabled ? documento.Text() : "";
  documento.SetMask(empresa ? CNPJ : CPF);
  documento.SetText(doPos);
  rotulo.Caption = empresa ? "CNPJ:" : "CPF:";
  rotulo.Visible = documento.Visible = pessoa.ItemIndex != kNaoIdentificado;
}

}  // namespace jasko
