#include "modules/banking/jasko/cheque_form.h"

#include <algorithm>

namespace jasko {

// ---- the way

TipoEntradaCheque::TipoEntradaCheque(Panel& painel) : Rotulo(painel, "Tipo Entrada:"), ComboBox(painel) {
  constexpr const char* kNomes[] = {
      "0 - Leitura de CMC-7", "1 - Digitação da 1° Linha do Cheque"_w, "2 - Digitação do CMC-7"_w};
  for (int tipo : {kLeituraCMC7, kPrimeiraLinha, kDigitacaoCMC7})
    if (Modulo().h[ServicoHzinho_ColetaChq].Sim(26 + tipo)) Items.emplace_back(kNomes[tipo], tipo);
  OnEnter = [this] { Owner().ShowHint((Chosen() ? Text() : Msg(97)) + " " + Msg(1075)); };
}
bool TipoEntradaCheque::EscolheCMC7() {
  auto item = std::ranges::find_if(Items, [](auto& item) { return item.Value != kPrimeiraLinha; });
  if (item == Items.end()) return false;
  ItemIndex = int(item - Items.begin());
  Enabled = false;
  return true;
}

// ---- the form

TFrmColetaDadosChq_Trn::TFrmColetaDadosChq_Trn() {
  semCartao = true;
  cheque.gravaCMC7 = cheque.gravaPrimeiraLinha = cheque.edDigito.Visible = false;
  cheque.edCMC7.MaxLength = 33;
  cheque.edCompensacao.rotulo.Caption = "Comp:";
  cheque.edConta.rotulo.Caption = "Conta:";
  cheque.edCompensacao.recusa.clear();
  cheque.edC1.recusa = cheque.edC2.recusa = cheque.edC3.recusa = "Número de Digíto inválido"_w;
  cbTipoEntrada.OnChange = [this] { cbTipoEntradaChange(); };
  cbTipoEntrada.OnExit = [this] { cbTipoEntrada.Enabled = !cbTipoEntrada.Chosen() || ActiveControl() == &btRetorna; };
}
void TFrmColetaDadosChq_Trn::cbTipoEntradaChange() {
  auto tipo = cbTipoEntrada.Escolhido();
  cheque.Mostra(tipo == TipoEntradaCheque::kNenhum          ? DadosCheque::kNenhuma
                : tipo == TipoEntradaCheque::kPrimeiraLinha ? DadosCheque::kPrimeiraLinha
                                                            : DadosCheque::kCMC7);
}

void TFrmColetaDadosChq_Trn::IniciaCamposForm() {
  TFrmTrn_Mod::IniciaCamposForm();
  for (auto* item : cheque.primeiraLinha) item->Enabled = true, item->Clear();  // the POS's bank is an account's
  if (!cheque.edCMC7.Enabled && cbTipoEntrada.EscolheCMC7()) cbTipoEntradaChange();
}
void TFrmColetaDadosChq_Trn::PedeOutroCheque() {
  cheque.edCMC7.Enabled = cbTipoEntrada.Enabled = true;
  cheque.Limpa();
  Repete(cheque.PorCMC7() ? cheque.edCMC7 : cheque.edCompensacao);
}

bool TFrmColetaDadosChq_Trn::ValidaCamposForm() {
  if (cheque.edCMC7.Valor().size() < cheque.minimoCMC7) cheque.edCMC7.Enabled = true;  // even the POS's is refused then
  return TFrmTrn_Mod::ValidaCamposForm() && (cbTipoEntrada.Chosen() || Reabre(277, cbTipoEntrada, bxWarning));
}
std::string TFrmColetaDadosChq_Trn::LinhaDoCheque() const {
  if (cheque.PorCMC7()) return cheque.edCMC7.Valor();
  std::string linha;
  for (auto* item : cheque.primeiraLinha)
    if (item->Visible) linha += item->ComZeros();
  return linha;
}
bool TFrmColetaDadosChq_Trn::GravaCamposKalvor() {
  return TFrmTrn_Mod::GravaCamposKalvor() && GravaDado(0, cbTipoEntrada.Escolhido()) && GravaDado(1, LinhaDoCheque());
}

}  // namespace jasko
