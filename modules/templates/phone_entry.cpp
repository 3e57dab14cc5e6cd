#include "modules/templates/phone_entry.h"

namespace modelo {

EditDDD::EditDDD(Panel& painel, int maximo)
    : Rotulo(painel, "DDD:"), Edit(painel, maximo, Msg(244), PermiteNumerico_BS_Enter) {}
void EditDDD::Preenche() { TFrmMod::Preenche(*this, Trim(LeCampo(DORSEL_DDD))); }
bool EditDDD::Valida(TFrmMod& form) { return Trim(Text()).size() > 1 || form.Recusa(invalido, *this, icone); }
bool EditDDD::Grava() { return ::Grava(DORSEL_DDD, PreencherZerosEsquerda(Text(), digitos)); }

EditTelefone::EditTelefone(Panel& painel, int maximo, Edit& ddd, Button& btConfirma)
    : Rotulo(painel, Msg(610)), Edit(painel, maximo, Msg(243)), ddd_(ddd), btConfirma_(btConfirma) {
  OnKeyPress = [this](char& tecla) { Tecla(tecla); };
  OnExit = [this] { primeira_.clear(); };
  OnChange = [this] {
    if (Modified) btConfirma_.Enabled = false;  // a number that is corrected is typed twice too
  };
  ddd.OnChange = [this] {
    if (!ddd_.Modified || recebido) return;
    btConfirma_.Enabled = false;
    if (!Enabled) Enabled = true, Clear();
  };
}
void EditTelefone::Preenche() {
  TFrmMod::Preenche(*this, RemoveFormato(LeCampo(DORSEL_TELEFONE)));
  btConfirma_.Enabled = recebido = !Enabled;
}
bool EditTelefone::Valida(TFrmMod& form) {
  if (Trim(Text()).size() > 7) return true;
  Enabled = !recebido;
  return form.Recusa(invalido, *this, icone);
}
bool EditTelefone::Grava() { return ::Grava(DORSEL_TELEFONE, PreencherZerosEsquerda(Text(), digitos)); }

void EditTelefone::Recomeca() {
  primeira_.clear();
  Enabled = true;
  Clear();
  SetFocus();
  Owner().ShowHint(Hint);
}
void EditTelefone::Tecla(char& tecla) {
  PermiteNumerico_BS_Enter(tecla);
  if (tecla != kEnter) return;
  tecla = kNone;
  auto digitado = ddd_.Text() + Text();
  if (Text().empty()) {
    Recomeca();
  } else if (primeira_.empty()) {
    Clear();
    primeira_ = digitado;
    Owner().ShowHint(novamente);
  } else if (digitado != primeira_) {
    static_cast<TFrmBase&>(Owner()).Caixa(naoConferem, icone);
    Recomeca();
  } else {
    btConfirma_.Enabled = true;
    btConfirma_.SetFocus();
    Enabled = false;
  }
}

int ConfirmaValorNoPinpad(
    TFrmMod& form, const std::string& linha, const std::string& valor, const std::string& pedido) {
  form.Mostra(pedido);
  int resultado = ObtemConfirmacao(PreencherBrancosDireita(linha, 16) + "R$" + Dollar(valor));
  form.Mostra(Msg(43));
  if (resultado == 0 || resultado == kClienteRecusou) return resultado;
  auto erro = Formata(Msg(302), {resultado});
  form.Caixa(erro, bxWarning);
  form.Encerra(erro);
  return resultado;
}

}  // namespace modelo
