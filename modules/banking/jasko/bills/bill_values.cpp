#include "modules/banking/jasko/bills/bill_values.h"

namespace jasko {

ValoresDaConta::ValoresDaConta(Panel& painel) : Panel(painel) {
  for (auto* campo : {&edValor, &edAcrescimos, &edValorTotal})
    campo->OnExit = [this, campo] {
      if (!Segue()) return;
      if (campo->Text().empty()) campo->SetText("0");
      Repetido(*campo);
    };
  edDesconto.OnExit = [this] { edDescontoExit(); };
  edPorcentagem.OnKeyPress = [](Edit& edit, char& tecla) { FiltraValor(edit.Text(), tecla); };
  edPorcentagem.OnExit = [this] { edPorcentagemExit(); };
}
bool ValoresDaConta::Segue() const {
  auto* destino = Owner().ActiveControl();
  return destino && !destino->Text().starts_with("&9");
}

// ---- typed twice. True: it need not be, or both times agree

template <class E>
bool ValoresDaConta::Repetido(Campo<E>& campo, const char* diferentes) {
  auto agora = campo.Digitos();
  if (!campo.duasVezes || agora == campo.primeira) return true;
  if (std::exchange(campo.primeira, 0) != 0) return Formulario().Recusa(diferentes, campo);
  campo.primeira = agora;
  campo.Clear();
  Formulario().Repete(campo);
  Formulario().lbMensagem.Caption = campo.deNovo;
  return false;
}
bool ValoresDaConta::Repetido(Campo<EditValor>& campo) {
  bool confere = Repetido(campo, "Os valores informados estão incorretos,\n\rinforme-os novamente"_w);
  if (!confere && &campo == &edDesconto) edPorcentagem.Clear();
  return confere;
}

// ---- the discount, as an amount or as a share of the value

bool ValoresDaConta::DescontoCabe() {
  if (!edDesconto.Enabled || edDesconto.Digitos() <= edValor.Digitos()) return true;
  edDesconto.primeira = 0;
  edPorcentagem.Clear();
  return Formulario().Recusa("O valor de Descontos excede o Valor Original,\ninforme novamente.", edDesconto);
}
static long long Arredonda(long long dividendo, long long divisor) { return (dividendo + divisor / 2) / divisor; }

void ValoresDaConta::edDescontoExit() {
  if (!Segue()) return;
  if (edDesconto.Text().empty()) edDesconto.SetText("0");
  if (!DescontoCabe()) return;
  auto desconto = edDesconto.Digitos(), valor = edValor.Digitos();
  edPorcentagem.SetText(valor ? Dollar(std::to_string(Arredonda(desconto * 100'00, valor))) : "0");
  // The percentage is passed over: rounded as it is, it would change the amount.
  if (Repetido(edDesconto) && desconto != 0 && Owner().ActiveControl() == &edPorcentagem) Owner().SelectNext();
}
void ValoresDaConta::edPorcentagemExit() {
  constexpr long long kCemPorCento = 100'0000;
  if (!Segue()) return;
  if (edPorcentagem.Text().empty()) edPorcentagem.SetText("0");
  auto partes = Separa(edPorcentagem.Text() + ",0", ",");
  auto porcentagem = Numero(partes[0] + (partes[1] + "0000").substr(0, 4), 0);
  if (porcentagem > kCemPorCento) {
    edDesconto.primeira = 0;
    edDesconto.Clear();
    Formulario().Recusa("A porcentagem de Descontos excede 100%,\ninforme novamente.", edPorcentagem);
    return;
  }
  if (!edPorcentagem.Modified) return;  // it only shows the amount
  edDesconto.SetText(std::to_string(Arredonda(porcentagem * edValor.Digitos(), kCemPorCento)));
  edPorcentagem.Modified = false;
  Repetido(edDesconto);
}

// ---- confirm. The checks of each exit run again: a form can be confirmed from any edit

bool ValoresDaConta::Valida(modelo::TFrmMod& form) {
  if (edValor.Digitos() == 0) return form.Reabre(790, edValor);
  if (!Repetido(edValor) || !Repetido(edAcrescimos) || !DescontoCabe() || !Repetido(edDesconto) ||
      !Repetido(edValorTotal))
    return false;
  if (!edVencimento.Enabled) return true;
  if (!ParseDate(edVencimento.Text())) return form.Recusa(787, edVencimento);
  return Repetido(edVencimento, "As datas informadas estão incorretas,\n\rinforme-as novamente"_w);
}
bool ValoresDaConta::Grava() {
  auto total = edValor.Digitos() + edAcrescimos.Digitos() - edDesconto.Digitos();
  if (edValorTotal.Digitos() == 0) edValorTotal.SetText(std::to_string(std::max(total, 0LL)));
  return true;
}
DocumentoAceito ValoresDaConta::Documento() const {
  return {edValorTotal.Digitos(), edValor.Digitos(), edAcrescimos.Digitos(), edDesconto.Digitos(),
      LeCampo(DORSEL_TIPO_ENTRADA), "", RemoveFormato(edVencimento.Text())};
}

std::string VencimentoDoHost(const RegistroFixo& ServACB) {
  return ServACB.Numero(17, 24) == 0 ? "" : ConverteData(ServACB(17, 24), 0, "/");
}
void AceitaDocumento(TFrmMod& form, const DocumentoAceito& documento, const std::string& formas) {
  if (Modulo().serie.Aceita(documento, formas)) return;
  form.Caixa(LeCampo(DORSEL_MENSAGEM_DOCUMENTO, Modulo().serie.IndiceAtual) +
             " para este código de barras.\n\rEste código de barras não será considerado."_w);
}

}  // namespace jasko
