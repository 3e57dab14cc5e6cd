// The person or company that a DARF is paid for.
#include <algorithm>

#include "modules/banking/jasko/taxes/taxes.h"

namespace jasko {

constexpr std::size_t kDigitosCPF = 11, kDigitosCNPJ = 14;

Contribuinte::Contribuinte(Panel& painel) : Panel(painel) {
  cbTipoPessoa.OnChange = [this] { cbTipoPessoaChange(); };
}
void Contribuinte::cbTipoPessoaChange() {
  auto tributo = cbTipoPessoa.Items.size() == 1 ? kDarfSimples : kDarfPreto;
  if (doPos_.empty())
    ComboBoxTipoPessoaChange(cbTipoPessoa, lbCPFCGC, tributo, edCPFCGC);  // nobody could type it again
}

void Contribuinte::SoEmpresas() {
  cbTipoPessoa.Items.erase(cbTipoPessoa.Items.begin());
  cbTipoPessoa.OnKeyPress = [this](char& tecla) {  // there is no other item to step to
    if (tecla == '2' || tecla == '8') cbTipoPessoaChange();
  };
  edCPFCGC.SetMask(CNPJ);
}
void Contribuinte::Escolhe(const std::string& pessoa, bool trava) {
  auto& itens = cbTipoPessoa.Items;
  auto item = std::ranges::find(itens, pessoa.size() == 1 ? pessoa[0] : 0, &Item::Value);
  cbTipoPessoa.ItemIndex = item == itens.end() ? -1 : int(item - itens.begin());
  cbTipoPessoa.Enabled = !trava;
  if (pessoa == "J") edCPFCGC.SetMask(CNPJ);
}
void Contribuinte::FixaDocumento(const std::string& digitos) {
  if (digitos.empty()) return;
  bool fisica = cbTipoPessoa.Chosen() && cbTipoPessoa.Chosen()->Value == 'F' && digitos.size() <= kDigitosCPF;
  edCPFCGC.SetMask(fisica ? CPF : CNPJ);
  TFrmMod::Preenche(edCPFCGC, doPos_ = digitos);
}
std::string Contribuinte::PessoaDe(const std::string& documento) {
  return documento.size() == kDigitosCPF ? "F" : documento.size() == kDigitosCNPJ ? "J" : "";
}

bool Contribuinte::Valida(modelo::TFrmMod& base) {
  if (!Visible) return true;
  auto& form = static_cast<TFrmMod&>(base);
  if (!cbTipoPessoa.Chosen()) return form.Reabre(std::string("Tipo de Pessoa Inválido"_w), cbTipoPessoa);
  auto documento = Documento(), pessoa = Numero(documento, 0) > 0 ? PessoaDe(documento) : "";
  if (pessoa == "F")
    return VerificaCPF(documento) || form.ExibeMsgErroRepeteCampo("Número de CPF inválido"_w, edCPFCGC);
  if (pessoa == "J")
    return VerificaCNPJ(documento) || form.ExibeMsgErroRepeteCampo("Número de CNPJ inválido"_w, edCPFCGC);
  form.Caixa("Documento Inválido"_w);
  return form.Repete(edCPFCGC);
}
bool Contribuinte::Grava() {
  return !Visible || ::Grava({{DORSEL_TIPO_PESSOA, PessoaDe(Documento())}, {DORSEL_CPF_CNPJ, Documento()}});
}

}  // namespace jasko
