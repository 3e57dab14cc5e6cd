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

Dado::Dado(Panel& painel, const RegrasDado& r)
    : Rotulo(painel, r.rotulo.Texto()), Ligado(r.campo, painel, r.maximo, r.dica.Texto()), regras(r) {
  Visible = r.pedido;
  if (*r.mascara) SetMask(r.mascara);
  if (r.teclas) OnKeyPress = r.teclas;
}
void Dado::Preenche() {
  if (regras.doPos == kIgnora) return;
  auto valor = Trim(LeCampo(campo.id));
  if (auto dia = DataNaTela(valor); Mask() == DATA && !dia.empty()) valor = dia;
  TFrmMod::Preenche(*this, valor);
  if (regras.doPos == kPropoe) Enabled = true;
}
bool Dado::Valida(TFrmMod& form) {
  if (!Visible || !regras.recusa || (regras.doPos == kConfia && !Enabled)) return true;
  if (regras.aceita ? regras.aceita(Valor()) : !Valor().empty()) return true;
  reabre = regras.doPos == kReabre;
  return Recusa(form, regras.recusa.Texto(), regras.icone);
}
bool Dado::Grava() {
  auto valor = Visible ? Valor() : "";
  if (auto [etiqueta, ocorrencia, zeros] = regras.item; etiqueta)
    ::Grava(KALVOR_TEXTO_MODULO, valor.empty() ? "" : etiqueta + PreencherZerosEsquerda(valor, zeros), ocorrencia);
  return valor.empty() || ::Grava(campo.id, valor);
}

RegrasDado CodigoDoPlano(unsigned ocorrencia, bool pedido) {
  return {.campo = DORSEL_CODIGO_PLANO,
      .pedido = pedido,
      .rotulo = 560,
      .dica = 68,
      .maximo = 5,
      .recusa = 812,
      .item = {"CPLANO:", ocorrencia, 5}};
}

}  // namespace privatelabel
