#include "modules/templates/barcode_entry.h"

namespace modelo {

CodigoBarras::CodigoBarras(Panel& painel, Tipos tipos, const std::string& legenda) : Panel(painel), tipos_(tipos) {
  lbTipoEntradaMsg.Caption = legenda;
  lbTipoEntradaMsg.Visible = !legenda.empty();
  edTpEntrada.OnKeyPress = [tipos](char& tecla) {
    if (tecla != tipos.leitura && tecla != tipos.digitado && tecla != tipos.cartao) So<>(tecla);
  };
  edTpEntrada.OnExit = [this] { edTpEntradaExit(); };
  EdDoc.OnChange = [this] { EdDocChange(); };
  for (int i : {0, 1, 2}) blocos_[i]->OnChange = [this, i] { BlocoChange(i); };
  ed_digito.OnChange = [this] {
    if (ed_digito.Modified && ed_digito.Cheio()) ed_bloco4.SetFocus();
  };
  ed_bloco4.OnExit = [this] { ed_bloco4Exit(); };
  MostraBlocos(false);
}

void CodigoBarras::Preenche() {
  TFrmMod::Preenche(edTpEntrada, Trim(LeCampo(DORSEL_TIPO_ENTRADA)));
  TFrmMod::Preenche(EdDoc, Trim(LeCampo(DORSEL_DOCUMENTO, ocorrencia)));
  doPos_ = !EdDoc.Enabled;
  if (PeloCartao()) EdDoc.Enabled = false;
  Recomeca();
}
void CodigoBarras::Recomeca() {
  for (auto* bloco : blocos_) bloco->Clear();
  MostraBlocos(Digitado() && !edTpEntrada.Enabled && EdDoc.Enabled);
}

// A bank's bill has blocks of 10, 11 and 11 digits, the general check digit and up to 14 more; the others four of 12.
void CodigoBarras::MostraBlocos(bool mostra) {
  EdDoc.Visible = !mostra;
  for (auto* bloco : blocos_) bloco->Visible = mostra;
  bool convenio = Convenio();
  ed_digito.Visible = mostra && !convenio;
  ed_bloco1.MaxLength = convenio ? 12 : 10;
  ed_bloco2.MaxLength = ed_bloco3.MaxLength = convenio ? 12 : 11;
  ed_bloco4.MaxLength = convenio ? 12 : 14;
}

// ---- typing

static bool EhRetorna(Control* destino) { return dynamic_cast<Button*>(destino) && destino->Text().starts_with("&9"); }

void CodigoBarras::edTpEntradaExit() {
  auto* destino = Owner().ActiveControl();
  if (!destino || EhRetorna(destino)) return;
  if (edTpEntrada.Text().empty()) {
    if (!dynamic_cast<Button*>(destino)) Formulario().Recusa(277, edTpEntrada);
    return;
  }
  bool confirma = dynamic_cast<Button*>(destino) && EdDoc.Enabled;  // with the document as it stands
  if (doPos_ || confirma) return;
  EdDoc.Enabled = !PeloCartao();
  Recomeca();
  MostraBlocos(Digitado());
  Edit& documento = Digitado() ? ed_bloco1 : EdDoc;
  if (!documento.SetFocus() && !destino->CanFocus()) Owner().SelectNext();
}
void CodigoBarras::EdDocChange() {  // a line that was checked is changed in its blocks only
  if (!EdDoc.Modified || !Digitado()) return;
  EdDoc.Clear();
  MostraBlocos(true);
  ed_bloco1.SetFocus();
}
void CodigoBarras::BlocoChange(int numero) {
  Bloco& bloco = *blocos_[numero];
  if (!bloco.Modified) return;
  MostraBlocos(true);
  if (!bloco.Cheio()) return;
  if (ValidaBlocoCodigoBarras(bloco.Text(), ed_bloco1.Text())) return void(Owner().SelectNext());
  Formulario().Recusa(1082 + numero, bloco);
}
void CodigoBarras::ed_bloco4Exit() {
  auto* destino = Owner().ActiveControl();
  if (destino && !EhRetorna(destino)) ValidaCodigoBarrasDigitado();
}

// ---- checks

bool CodigoBarras::ValidaCodigoBarrasDigitado() {
  if (!ed_bloco1.Cheio() || !ed_bloco2.Cheio() || !ed_bloco3.Cheio())
    return RecusaLinha(Msg(1081), linhaCurtaVoltaAoTipo && edTpEntrada.Enabled ? edTpEntrada : ed_bloco1);
  auto inicio = ed_bloco1.Text() + ed_bloco2.Text() + ed_bloco3.Text(), fim = ed_bloco4.Text();
  if (Convenio()) {
    if (!ed_bloco4.Cheio()) return Formulario().Recusa(1085, ed_bloco4);
    if (!ValidaCodigoBarrasCompletoConvenio(inicio + fim)) return RecusaLinha(Msg(1081), ed_bloco1);
  } else {
    if (!ed_digito.Cheio())
      return semDigito.empty() ? RecusaLinha(Msg(1081), ed_bloco1) : RecusaLinha(semDigito, ed_digito);
    inicio += ed_digito.Text();
    if (!ValidaCodigoBarrasCompletoTitulo(inicio + PreencherZerosEsquerda(fim, 14)))
      return RecusaLinha(Msg(1081), ed_bloco1);
  }
  MostraBlocos(false);
  EdDoc.SetText(inicio + fim);  // as typed, without the zeros
  return true;
}
bool CodigoBarras::RecusaLinha(const std::string& texto, Edit& foco) {  // what was typed stays, to be compared
  auto digitado = foco.Text();
  auto aoSair = std::exchange(ed_bloco4.OnExit, {});
  Formulario().Recusa(texto, foco);
  ed_bloco4.OnExit = aoSair;
  foco.SetText(digitado);
  foco.SelStart = 0, foco.SelLength = int(digitado.size());
  return false;
}

bool CodigoBarras::Valida(TFrmMod& form) {
  if (!Visible) return true;
  if (!EdDoc.Visible && !ValidaCodigoBarrasDigitado()) return false;
  if (edTpEntrada.Text().empty()) return form.Recusa(277, edTpEntrada);
  return PeloCartao() || !EdDoc.Text().empty() || form.Recusa(278, EdDoc);
}
bool CodigoBarras::Grava() {
  if (!Visible) return true;
  ::Grava(DORSEL_TIPO_ENTRADA, edTpEntrada.Text());
  return doPos_ || ::Grava(DORSEL_DOCUMENTO, PeloCartao() ? "" : EdDoc.Text(), ocorrencia);
}

}  // namespace modelo
