#include "modules/pharmacy/template/pharmacy_forms.h"

namespace farmacia {

void DataPedida::Preenche() {
  auto data = Trim(LeCampo(campo.id));
  if (!data.empty()) TFrmMod::Preenche(*this, ConverteData(data, 5, "/"));
}
bool DataPedida::Valida(TFrmMod& form) {
  return !Enabled || (ateHoje ? DataAteHoje(Text()) : ParseDate(Text()).has_value()) || Recusa(form, 787);
}
bool DataPedida::Grava() {  // also that of the POS, which may have its "/"
  if (Enabled) return Ligado::Grava();
  return comoVeio || ::Grava(campo.id, RemoveFormato(LeCampo(campo.id)));
}

// ---- the road

TFrmTrnFarmacia::TFrmTrnFarmacia(int titulo, const TDescritorTransacao& trn) {
  lbTitulo.Caption = Msg(titulo);
  pDescritorTrn = trn;
  bCapturaSenha = false;
}
void TFrmTrnFarmacia::Estrada() {
  if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha() || !CompletaMensagem()) return;
  if (VerificaAutorizaTransacao() == 0) TrataAprovacao();
  TrataResposta();
  Encerra();
}
bool TFrmTrnFarmacia::DizQuantidades() {
  auto grupo = std::ranges::find(pDescritorTrn.fields, unsigned{KALVOR_REPETIDOR}, &TCampoDescritor::id);
  if (grupo == std::end(pDescritorTrn.fields) || grupo->occurrence == NENHUMA) return true;
  for (unsigned campo : {DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_QTD_APROVADA, DORSEL_PRODUTO_QTD_PRESCRITA})
    if (MensagemTem(campo))  // what was prescribed may be left out beside what is sold
      return TemQuantidades(campo, grupo->occurrence);
  return true;
}
int TFrmTrnFarmacia::VerificaAutorizaTransacao() {
  if (!DizQuantidades()) return PresetaRecusa(1593), Resultado();
  if (TFrmConfirma::VerificaAutorizaTransacao() == 0 && ListaIncorreta()) DesfazValorParcial(1593, "");
  return Resultado();
}
bool TFrmTrnFarmacia::CabeListaDoPos(int maximo, int minimo) {
  int itens = ItensNoCampo(DORSEL_PRODUTO_CODIGO);
  if (itens >= minimo && itens <= maximo) return true;
  auto motivo = QuantidadeInvalida(maximo);
  Caixa(motivo);
  return Encerra(motivo);
}
bool TFrmTrnFarmacia::Retorna() {
  ModalResult = mrCancel;
  return false;
}

}  // namespace farmacia
