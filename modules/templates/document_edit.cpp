#include "modules/templates/document_edit.h"

namespace modelo {

bool EditDocumento::Valida(TFrmMod& form) {
  auto documento = Valor();
  return !Visible || VerificaCPF(documento) || VerificaCNPJ(documento) || form.Recusa(803, *this, bxWarning);
}

Documento::Documento(Panel& painel) : Panel(painel) {
  Visible = VerificaServico5("DOC:", '1');
  edTipoDoc.OnChange = [this] {
    edCPFCGC.SetMask(edTipoDoc.Text() == "1" ? CPF : CNPJ);
    if (!edCPFCGC.Enabled) edCPFCGC.Preenche();  // a new mask empties it, and nobody could type it again
  };
}
void Documento::Preenche() {  // in front of its edits
  auto pessoa = LeCampo(DORSEL_TIPO_PESSOA);
  auto digitos = RemoveFormato(LeCampo(DORSEL_CPF_CNPJ)).size();
  bool doPos = pessoa == "F" || pessoa == "J";
  edTipoDoc.SetText(pessoa == "J" || (!doPos && digitos == 14) ? "2" : pessoa == "F" || digitos == 11 ? "1" : "");
  edTipoDoc.Enabled = !doPos;
}
bool Documento::Valida(TFrmMod& form) {
  return !Visible || !edTipoDoc.Text().empty() || form.Recusa(856, edTipoDoc, bxWarning);
}
bool Documento::Grava() {
  if (!Visible) Limpa({DORSEL_CPF_CNPJ});
  return true;
}

}  // namespace modelo
