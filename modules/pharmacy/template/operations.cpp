#include "modules/pharmacy/template/operations.h"

namespace farmacia {

void TModuloRede::Atende(Tela* menu) {
  auto numero = NumeroDe(DORSEL_OPERACAO);
  if (numero == 0) return void(menu(nullptr));
  if (preparaOperacao && !preparaOperacao(int(numero))) return void(KalvorGravaArquivo());
  auto operacao = std::ranges::find(operacoes, numero, &OperacaoRede::numero);
  if (operacao == operacoes.end()) return NegaPedido(327);
  Grava(DORSEL_OPERACAO, numero);
  if (!operacao->habilitada && !habilitadaSoNoMenu) return TransacaoFarmaciaDesabilitada();
  if (operacao->nivel && !nivelSoNoMenu && !ValidarOperador(*operacao->nivel)) return NegaPedido(801);
  operacao->tela(nullptr);
}
void TModuloRede::TransacaoFarmaciaDesabilitada() const {
  MsgBox(Msg(992), TITULO_APLICACAO);
  Grava(DORSEL_STATUS_TRANSACAO, "FF");
  KalvorGravaArquivo();
}

void TFrmRede_Mnu::IniciaFormularioMenu() {
  lbTitulo.Caption = Msg(rede_.tituloMenu);
  opcoes.clear();
  for (auto& operacao : rede_.operacoes)
    if (operacao.texto) opcoes.push_back({Msg(operacao.texto), [&] { Abre(operacao); }, operacao.habilitada});
}
void TFrmRede_Mnu::Abre(const OperacaoRede& operacao) {
  Grava(DORSEL_OPERACAO, operacao.numero);
  bool preparada = !rede_.preparaOperacao || rede_.preparaOperacao(operacao.numero);
  if (preparada && (!operacao.nivel || ValidarOperador(*operacao.nivel))) operacao.tela(this);
  if (rede_.menuFecha && ModalResult != mrOk) ModalResult = mrCancel;
}

}  // namespace farmacia
