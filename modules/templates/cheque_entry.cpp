#include "modules/templates/cheque_entry.h"

#include <algorithm>
#include <cctype>

namespace modelo {

constexpr std::string_view kDigitadoNoPos = "DIG:";

std::string ComZeros(const Edit& edit) {
  auto largura = std::size_t(edit.MaxLength);
  auto texto = Trim(edit.Text());
  if (texto.size() > largura) texto.resize(std::min(texto.size(), texto.find('-')));  // "001-9" has its check digit
  auto digitos = PreencherZerosEsquerda(texto, edit.MaxLength);
  return digitos.substr(std::min(digitos.find_first_not_of('0'), digitos.size() - largura));
}

ItemCheque::ItemCheque(Panel& painel, unsigned campo, const std::string& rotulo, int tamanho, int dica, int recusa)
    : Rotulo(painel, rotulo),
      Edit(painel, tamanho, Msg(dica), PermiteNumerico_BS_Enter),
      campo(campo),
      recusa(Msg(recusa)) {}

DadosCheque::DadosCheque(Panel& painel) : Panel(painel) { Mostra(kNenhuma); }

void DadosCheque::Mostra(Entrada entrada) {
  pnCMC7.Visible = entrada == kCMC7;
  pnDadosCheque.Visible = entrada == kPrimeiraLinha;
}
void DadosCheque::Limpa() {
  if (edCMC7.Enabled) edCMC7.Clear();
  for (auto* item : primeiraLinha)
    if (item->Enabled) item->Clear();
}

void DadosCheque::Preenche() {
  auto preenche = [this](ItemCheque& item, const std::string& valor) {
    if (item.Visible) travaOQueVeio ? TFrmMod::Preenche(item, valor) : item.SetText(valor);
  };
  preenche(edCMC7, Trim(LeCampo(DORSEL_CMC7).substr(CMC7DigitadoNoPos() ? kDigitadoNoPos.size() : 0)));
  for (auto* item : primeiraLinha) preenche(*item, Trim(LeCampo(item->campo)));
}

bool DadosCheque::Valida(TFrmMod& form) {
  auto passa = [&](ItemCheque& item, std::size_t minimo) {
    bool exigido = item.Visible && item.Enabled && !item.recusa.empty();
    return !exigido || item.Valor().size() >= minimo || form.Recusa(item.recusa, item, bxWarning);
  };
  if (!Visible) return true;
  if (PorCMC7()) return passa(edCMC7, minimoCMC7);
  return !pnDadosCheque.Visible || std::ranges::all_of(primeiraLinha, [&](auto* item) { return passa(*item, 1); });
}

bool DadosCheque::Grava() {
  if (Visible && PorCMC7() && gravaCMC7) ::Grava(DORSEL_CMC7, edCMC7.Valor());
  if (Visible && pnDadosCheque.Visible && gravaPrimeiraLinha)
    for (auto* item : primeiraLinha)
      if (item->Visible) ::Grava(item->campo, item->Valor());
  return true;
}

bool CMC7DigitadoNoPos() { return LeCampo(DORSEL_CMC7).starts_with(kDigitadoNoPos); }
std::string DigitosDoCMC7(std::string linha) {
  std::erase_if(linha, [](unsigned char c) { return !std::isdigit(c); });
  return linha;
}

std::string JuntaItens(char separador, const std::vector<std::string>& itens) {
  std::string texto;
  for (auto& item : itens) texto += item + separador;
  if (!itens.empty()) texto.pop_back();
  return texto;
}

}  // namespace modelo
