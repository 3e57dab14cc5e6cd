// The popular-pharmacy programme: a prescription is authorised first, and the code of that serves for the consultation,
// the sale and its cancellation.
#pragma once

#include "modules/pharmacy/template/medicine_forms.h"

namespace nesko {
using namespace farmacia;

inline constexpr Rede kNesko{"148", nullptr, CodigoDaRede(279, 279, 15), PermiteNumerico_BS_Enter};
inline constexpr int kAutorizacao = 4;

enum { kVersao, kDNAEstacao };  // texts of the messages
inline constexpr TCampoDescritor pVersao{KALVOR_TEXTO_MODULO, Vez(kVersao)},
    kVendedor{KALVOR_BAIXA_TECNICO, "USENVEN:"};
inline constexpr TLinhas TrnCabecalho{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", DORSEL_OPERACAO};

Tela FrmPreAut_Obtem;

void TrataUsuarioSenhaOperador();      // who sells, as the programme knows him: from the POS, or else asked
void VerificaTrataServicoQ();          // the programme's own result
void VerificaTrataServicoX(TFrmMod&);  // the medicines, authorised, returned or refused

}  // namespace nesko
