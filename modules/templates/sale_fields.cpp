#include "modules/templates/sale_fields.h"

#include "common/host_values.h"

namespace modelo {

void NumParcelas::Preenche() {
  Ligado::Preenche();
  auto proposta = Trim(LeCampo(KALVOR_PARAMETROS_PARCELAMENTO));
  if (!Enabled || !Dito(proposta)) return;  // zeros propose nothing
  SetText(proposta);
  Enabled = PermiteAlterarDados();
}
bool NumParcelas::Valida(TFrmMod& form) {
  auto n = Numero(Text(), -1);
  if (n < minimo) return Recusa(form, Formata(Msg(319), {minimo, maximo}));
  return n <= maximo || Recusa(form, 320);
}

ParcelasSaque::ParcelasSaque(Panel& painel) : NumParcelas(painel) {
  auto limites = VerificaServico5String("NPSAQ:");  // "0312": from 3 to 12
  if (limites.empty()) return;
  minimo = std::max(2, int(Dito(Trecho(limites, 1, 2)).value_or(2)));
  maximo = int(Dito(Trecho(limites, 3, 4)).value_or(99));
}

// With "VLENT:" the host takes the down payment in another field.
static unsigned CampoEntrada() {
  return VerificaServico5("VLENT:", '1') ? DORSEL_VALOR_ENTRADA_CHEQUE : DORSEL_VALOR_ENTRADA;
}
ValorEntrada::ValorEntrada(Panel& painel) : Rotulo(painel, Msg(547)), Ligado(CampoEntrada(), painel, 12, Msg(30)) {
  Visible = LeCampo(KALVOR_PARAMETRO_PARCELA_1) == "1" || LeCampo(KALVOR_PEDE_ENTRADA) == "1" ||
            campo.id == DORSEL_VALOR_ENTRADA_CHEQUE;
}
void ValorEntrada::SegueMensagem(const TDescritorTransacao& trn) {
  if (std::ranges::count(trn.fields, campo.id, &TCampoDescritor::id) == 0) campo.id = DORSEL_VALOR_ENTRADA;
}
bool ValorEntrada::Grava() {
  bool excede = Numero(Centavos(), 0) > CentavosDe(DORSEL_VALOR_TOTAL);  // which the form has just written
  if (excede) return Recusa(static_cast<TFrmMod&>(Owner()), 800);
  return ::Grava(campo.id, Valor().empty() ? semEntrada : Valor());
}

void ValorSaque::PreparaEnvio(TDescritorTransacao& trn) {
  auto* linha = std::ranges::find(trn.fields, campo.id, &TCampoDescritor::id);
  bool cobrado = linha != std::end(trn.fields) && !Valor().empty();
  // A row that has its tag from the start would be left out, with its separator, when no cash is taken.
  if (cobrado && etiqueta) linha->text = etiqueta;
  // The POS hands out what the answer names: the cash that this message charges, whether it asked for any or not.
  ::Grava(DORSEL_VALOR_SAQUE, cobrado ? EmReais(Valor()) : "");
}

// ---- boarding date: the host says whether it is asked

static void InicializaCampoDataEmbarque(Label& rotulo, Edit& data) {
  data.Clear();
  Limpa({KALVOR_DATA_EMBARQUE});
  rotulo.Enabled = data.Enabled = VerificaServico5("DATAEMB:", '1');
  if (!data.Enabled) return Limpa({DORSEL_DATA_EMBARQUE});
  if (auto dia = ParseDate(LeCampo(DORSEL_DATA_EMBARQUE))) data.SetText(DateText(*dia));
}
static bool ValidaDataEmbarque(TFrmMod& form, Edit& data) {
  auto dia = ParseDate(data.Text());
  return !data.Enabled || (dia && *dia >= Today()) || form.Recusa(787, data);
}

void DataEmbarque::Preenche() {
  InicializaCampoDataEmbarque(rotulo, *this);
  Visible = Enabled;
}
bool DataEmbarque::Valida(TFrmMod& form) { return !Visible || ValidaDataEmbarque(form, *this); }
bool DataEmbarque::Grava() { return !Visible || ::Grava({{campo.id, Valor()}, {KALVOR_DATA_EMBARQUE, Valor()}}); }

}  // namespace modelo
