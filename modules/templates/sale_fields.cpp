#include "modules/templates/sale_fields.h"

namespace modelo {

void NumParcelas::Preenche() {
  Ligado::Preenche();
  if (!Enabled) return;
  SetText(Trim(LeCampo(KALVOR_PARAMETROS_PARCELAMENTO)));
  Enabled = PermiteAlterarDados();
}
bool NumParcelas::Valida(TFrmMod& form) {
  auto n = Numero(Text(), -1);
  if (n < minimo) return form.Recusa(Formata(Msg(319), {minimo, maximo}), *this);
  return n <= maximo || form.Recusa(320, *this);
}

// With "VLENT:" the host takes the down payment in another field.
static unsigned CampoEntrada() {
  return VerificaServico5("VLENT:", '1') ? DORSEL_VALOR_ENTRADA_CHEQUE : DORSEL_VALOR_ENTRADA;
}
ValorEntrada::ValorEntrada(Panel& painel) : Rotulo(painel, Msg(547)), Ligado(CampoEntrada(), painel, 12, Msg(30)) {
  Visible = LeCampo(KALVOR_PARAMETRO_PARCELA_1) == "1" || LeCampo(KALVOR_VALOR_ENTRADA_MINIMO) == "1" ||
            campo.id == DORSEL_VALOR_ENTRADA_CHEQUE;
}
bool ValorEntrada::Grava() { return ::Grava(campo.id, Valor().empty() ? semEntrada : Valor()); }

void DataEmbarque::Preenche() {
  InicializaCampoDataEmbarque(rotulo, *this);
  Visible = Enabled;
}
bool DataEmbarque::Valida(TFrmMod& form) {
  auto dia = ParseDate(Text());
  return !Visible || (dia && *dia >= Today()) || form.Recusa(787, *this, bxWarning);
}
bool DataEmbarque::Grava() { return !Visible || ::Grava({{campo.id, Valor()}, {KALVOR_DATA_EMBARQUE, Valor()}}); }

}  // namespace modelo
