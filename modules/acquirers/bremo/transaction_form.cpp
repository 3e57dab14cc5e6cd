// The road of all card transactions, and what the host's reply brings for the POS.
#include "modules/acquirers/bremo/bremo.h"

namespace bremo {

int TFrmTrn_Mod::VerificaAutorizaTransacao() {
  int resultado = modelo::TFrmTrn_Mod<TFrmMod>::VerificaAutorizaTransacao();
  Mostra(RetornaMensagemTrivoDefault(lbMensagem.Caption));
  return resultado;
}

static void VerificaTrataServicoQ() {
  constexpr std::pair<const char*, unsigned> kParaOPos[] = {{"003", DORSEL_NUM_CONVENIO}, {"006", DORSEL_RETORNO_Q006}};
  for (auto [codigo, campo] : kParaOPos)
    if (auto valor = ServicoQ(codigo); !valor.empty()) Grava(campo, valor.substr(0, 14));
}

void TFrmTrn_Mod::Estrada() {
  if (!PreparaCartao()) return;
  VerificaAutorizaTransacao();
  VerificaTrataServicoQ();
  Encerra();
}

}  // namespace bremo
