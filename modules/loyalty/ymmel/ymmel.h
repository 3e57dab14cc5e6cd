// The authoriser of the shop's own card: instalment payments, miles, cheque sales, customer records and statements.
// The POS chooses one function; each has one form and one message. There is no PIN and no chip step.
#pragma once

#include "modules/templates/templates.h"

namespace ymmel {
using namespace modelo;

inline constexpr auto kYmmel = "36";  // its network, and the operation group of all its messages

enum TipoEntradaParcela { kPorCodigo = 1, kPorCPF = 4, kPorCartao = 5 };  // how the account of an instalment is found

struct Consulta;
struct TYmmelMain : TModulo {
  TYmmelMain() : TModulo("Ymmel.bpl", "Ymmel - v") {}
  const Consulta* consulta = nullptr;  // the one whose form is open
};

// Those with a card find it in KALVOR_CARTAO as it was read, and its number in DORSEL_CARTAO_DIGITADO.
Tela FrmPagParcCCS_YmmelTrn, FrmPagParcCCS_CncTrn;
Tela FrmAVista_VendaCartaoMilhas, FrmSJuros_ParcMilhas, FrmCJuros_ParcMilhas, FrmAquis_MilhasYmmel;
Tela FrmEstVenda_EstVenAquis, FrmEstAquis_EstVenAquis;
Tela FrmVCheque_AutGen, FrmCancVCheque_AutGen;

}  // namespace ymmel
