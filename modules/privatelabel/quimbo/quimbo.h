// A store card with its own credit line: sales, cash withdrawals, and the payment of its invoice.
#pragma once

#include "modules/privatelabel/template/transaction.h"

namespace quimbo {
using namespace privatelabel;

struct TQuimboMain : TModulo {
  TQuimboMain() : TModulo("Quimbo.bpl", "Quimbo - v") {}
};

enum Textos : unsigned { kEmissao, kCiclos, kAutorizacao, kTipoEntrada };  // occurrences of KALVOR_TEXTO_MODULO

// ---- what the host may want with a sale or a withdrawal

struct DataEmissao : Dado {
  explicit DataEmissao(Panel& painel, TextoLista dica = {})
      : Dado(painel,
            {.campo = DORSEL_DATA_EMISSAO_CARTAO,
                .pedido = VerificaServico5("DTEMCART:", '1'),
                .rotulo = 598,
                .dica = dica,
                .regra = {[](const std::string& mes) { return MesDeEmissao(mes).has_value(); }, 787},
                .mascara = MES_ANO,
                .icone = bxWarning},
            {"DTEMCART:", kEmissao}) {
    doPos = kIgnora;
  }
};

struct Ciclos : Dado {                                       // invoices that pass before the first payment
  enum Uso { kAVista = 1, kLoja, kAdministradora, kSaque };  // positions in the host's item
  explicit Ciclos(Panel& painel)
      : Dado(painel, {.campo = DORSEL_CICLOS, .pedido = false, .rotulo = 1190, .dica = 1193, .maximo = 2},
            {"CICLOS:", kCiclos, 2}) {
    doPos = kIgnora;
  }
  void Oferece(Uso uso) { Visible = VerificaServico5MultiFlag("CICLOS:", '1', uso); }
  bool Grava() override {
    if (!Valor().empty()) SetText(PreencherZerosEsquerda(Valor(), 2));
    return Dado::Grava();
  }
};

void VendeCredito();  // the sale that the request asks for, or its menu
Tela FrmCon_AdmSaque, FrmFin_Mnu, FrmPag_Trn, FrmFat_Cnc, FrmCnc_Mnu;

// The plans in the last reply are shown, and written for the POS.
bool FrmMemo_Trn(const std::string& titulo);  // false: closed, not confirmed

}  // namespace quimbo
