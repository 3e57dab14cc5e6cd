// Which screen a request opens.
#include "modules/privatelabel/quimbo/quimbo.h"

using namespace quimbo;

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) {
  TQuimboMain modulo;
  TipoDeVenda() == kVendaCredito ? VendeCredito() : NegaPedido(327);
}
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  constexpr std::pair<int, Tela*> kFuncoes[] = {
      {kFuncaoOutras, FrmFin_Mnu}, {kFuncaoCancela, FrmCnc_Mnu}, {12, FrmPag_Trn}};
  TQuimboMain modulo;
  for (auto [numero, tela] : kFuncoes)
    if (numero == parametro) return void(tela(nullptr));
  NegaPedido(327);
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaGenerico(int) { NegaPedido(231); }
