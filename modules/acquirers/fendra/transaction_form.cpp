// The confirm road of the transactions, and what the host rules for each of them.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

// ---- before the screen

// The pinpad takes the first key record that it finds, so the transaction's goes in place of the card's.
static void VerificaTrataParametrosServicoQ031(const std::string& codigo, const std::string& prefixo) {
  auto item = VerificaRetornaServicoQ031(codigo + prefixo);
  if (item.size() <= prefixo.size()) return;
  auto registro = item.substr(prefixo.size());
  int lugar = 0, registros = ItensNoCampo(KALVOR_REGISTROS_Q);
  while (lugar < registros && !LeCampo(KALVOR_REGISTROS_Q, lugar).starts_with("023")) ++lugar;
  Grava(KALVOR_REGISTROS_Q, registro, lugar);
  if (lugar >= NumeroDe(KALVOR_QTD_SERVICO_Q)) Grava(KALVOR_QTD_SERVICO_Q, lugar + 1);
}
bool AplicaParametros(const std::string& codigo) {
  VerificaTrataParametrosServicoQ031(codigo, "DADOSCRIPTO:");
  bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(codigo);  // leaves the rule where the PIN step looks for it
  return RealizaPerguntasLPergTipo3(codigo, TModulo::atual->TITULO_APLICACAO) == 0;
}

// ---- the road

static void VerificaTrataServicoQ() {  // the POS is told which products the host has refused: "036A1;B2;C3,"
  auto procura = [](bool registros) { return ProcuraServico(registros, KALVOR_REGISTROS_Q, 'Q', "036", 255); };
  auto lista = procura(true).empty() ? procura(false) : procura(true);
  if (lista.ends_with(',')) lista.pop_back();
  unsigned item = 0;
  for (auto& codigo : Separa(Trecho(lista, 4, lista.size()), ";"))
    Grava(DORSEL_PRODUTO_DADOS_PBM, Trim(codigo), item++);
}

void TFrmTrn_Mod::TrataServicoQ_010_ValorAprovado() {
  // A host without subsidies may approve a part too.
  if (!confirmaSubsidio_) return modelo::TFrmTrn_Mod<TFrmMod>::TrataServicoQ_010_ValorAprovado();
  auto centavos = Trecho(ServicoQ("010"), 1, 12);
  if (Numero(centavos, 0) >= ValorPedido() + CentavosDe(DORSEL_VALOR_TARIFA)) return;  // the whole sale
  auto texto = "CONFIRMA PAGAMENTO PARCIAL ->\nValor Subsídio: "_w + Dollar(Trim(centavos));
  if (ConfirmaValorParcial(texto, bxQuestion, "MOT_NCONF:01")) Grava(DORSEL_VALOR_RECARGA, centavos);
}

int TFrmTrn_Mod::VerificaAutorizaTransacao() {
  int resultado = modelo::TFrmTrn_Mod<TFrmMod>::VerificaAutorizaTransacao();
  if (resultado == 0) Limpa({DORSEL_PRODUTO_DADOS_PBM});  // a first sending may have been refused, with its products
  return resultado;
}
void TFrmTrn_Mod::Estrada() {
  if (!PreparaCartao()) return;
  if (EnviaCartao() != 0) VerificaTrataServicoQ();
  Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
  FinalizaChip();
}

}  // namespace fendra
