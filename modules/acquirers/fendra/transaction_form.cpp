// The confirm road of the transactions, and what the host rules for each of them.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

// ---- before the screen

// The pinpad takes the first key record that it finds, so the transaction's goes in place of the card's.
static void VerificaTrataParametrosServicoQ031(const std::string& codigo, const std::string& prefixo) {
  auto item = VerificaRetornaServicoQ031(codigo + prefixo);
  if (item.size() <= prefixo.size()) return;
  auto registro = item.substr(prefixo.size());
  int lugar = 0, registros = ItensNoCampo(KALVOR_SERVICO_Q031);
  while (lugar < registros && !LeCampo(KALVOR_SERVICO_Q031, lugar).starts_with("023")) ++lugar;
  Grava(KALVOR_SERVICO_Q031, registro, lugar);
  if (lugar >= NumeroDe(KALVOR_SERVICO_Q)) Grava(KALVOR_SERVICO_Q, lugar + 1);
}
bool AplicaParametros(const std::string& codigo) {
  VerificaTrataParametrosServicoQ031(codigo, "DADOSCRIPTO:");
  bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(codigo);  // leaves the rule where the PIN step looks for it
  return RealizaPerguntasLPergTipo3(codigo, TModulo::atual->TITULO_APLICACAO) == 0;
}

// ---- the road

static void VerificaTrataServicoQ() {  // the POS is told which products the host has refused: "036A1;B2;C3,"
  auto procura = [](bool registros) { return ProcuraServico(registros, KALVOR_SERVICO_Q031, 'Q', "036", 255); };
  auto lista = procura(true).empty() ? procura(false) : procura(true);
  if (lista.ends_with(',')) lista.pop_back();
  unsigned item = 0;
  for (auto& codigo : Separa(Trecho(lista, 4, lista.size()), ";"))
    Grava(DORSEL_PRODUTO_DADOS_PBM, Trim(codigo), item++);
}

void TFrmTrn_Mod::TrataValorAprovado() {
  Limpa({DORSEL_PRODUTO_DADOS_PBM});  // a first sending may have been refused, with its products
  // A host without subsidies may approve a part too.
  confirmaSubsidio_ ? TrataServicoQValor_Subsidio() : modelo::TFrmTrn_Mod<TFrmMod>::TrataValorAprovado();
}
void TFrmTrn_Mod::TrataServicoQValor_Subsidio() {  // the card pays only a part
  auto centavos = Trecho(ProcuraServico(false, KALVOR_SERVICO_Q031, 'Q', "010"), 4, 15);
  if (!confirmaSubsidio_ || centavos.empty()) return;
  if (Caixa("CONFIRMA PAGAMENTO PARCIAL ->\nValor Subsídio: "_w + Dollar(Trim(centavos)), bxYesNo | bxQuestion) ==
      mrYes)
    Grava(DORSEL_VALOR_RECARGA, centavos);
  else
    DesfazValorParcial(801, "MOT_NCONF:01");
}

void TFrmTrn_Mod::Estrada() {
  if (!PreparaCartao()) return;
  bool aprovada = EnviaCartao() == 0;
  Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
  aprovada ? TrataValorAprovado() : VerificaTrataServicoQ();
  FinalizaChip();
}

}  // namespace fendra
