#include "modules/privatelabel/template/transaction.h"

namespace privatelabel {

// The POS may ask for terms that this host does not know, and must not hear that it got them. An edit that is shown
// writes its own again.
bool TFrmTrn_Mod::GravaCamposKalvor() {
  for (unsigned termo : {DORSEL_DATA_PREDATADO, DORSEL_VALOR_ENTRADA, DORSEL_VALOR_ENTRADA_ADM,
           DORSEL_VALOR_ENTRADA_CHEQUE, DORSEL_CODIGO_PLANO, DORSEL_CICLOS})
    if (!MensagemTem(termo)) Limpa({termo});
  return modelo::TFrmTrn_Mod<TFrmMod>::GravaCamposKalvor();
}

void Dado::Preenche() {
  if (doPos == kIgnora) return;
  auto valor = Trim(LeCampo(campo.id));
  if (auto dia = DataNaTela(valor); Mask() == DATA && !dia.empty()) valor = dia;
  TFrmMod::Preenche(*this, valor);
  if (doPos == kPropoe) Enabled = true;
}
bool Dado::Grava() {
  auto valor = Visible ? Valor() : "";
  if (auto [etiqueta, ocorrencia, zeros] = item; etiqueta)
    ::Grava(KALVOR_TEXTO_MODULO, valor.empty() ? "" : etiqueta + PreencherZerosEsquerda(valor, zeros), ocorrencia);
  return valor.empty() || ::Grava(campo.id, valor);
}

CodigoDoPlano::CodigoDoPlano(Panel& painel, unsigned ocorrencia, bool pedido)
    : Dado(painel,
          {.campo = DORSEL_CODIGO_PLANO, .pedido = pedido, .rotulo = 560, .dica = 68, .maximo = 5, .vazio = 812},
          {"CPLANO:", ocorrencia, 5}) {}

}  // namespace privatelabel
