// Bills are given one after another, each is looked up and its amounts are settled, and all are paid at once.
#pragma once

#include "modules/banking/jasko/bill_controls.h"

namespace jasko {

// ---- messages. KALVOR_TEXTO_MODULO is the document at hand

inline constexpr auto kDocumentoDaVez = Linhas({DORSEL_TIPO_ENTRADA, {KALVOR_TEXTO_MODULO, 4}});
inline constexpr auto TrnConsultaCodigoBarras = kConsultaNaRede + kDocumentoDaVez;
// Its place in the series; total, value, additions, discount
inline constexpr auto kValoresDoDocumento = Linhas({Dado(0), Dado(1), Dado(2), Dado(3), Dado(4)});

inline constexpr auto kValoresDaConta =
    Linhas({KALVOR_RESPOSTA_PERGUNTA_2, KALVOR_RESPOSTA_PERGUNTA_3, KALVOR_RESPOSTA_PERGUNTA_4});
inline constexpr auto kCodigoDaConta =
    Linhas({KALVOR_RESPOSTA_PERGUNTA_5, KALVOR_DOCUMENTO_PORTADOR, {KALVOR_DATA_VENCIMENTO, 5}});
inline constexpr auto kCadaDocumento =
    Linhas({{KALVOR_REPETIDOR, Tam(7)}, KALVOR_RESPOSTA_PERGUNTA_1}) + kValoresDaConta;
inline constexpr auto kContas = kCadaDocumento + kCodigoDaConta;

// ---- the series

// After a query that was refused: the operator reads why, and the POS will. False: the host has given no reason.
bool RegistraRecusa(TFrmMod&);

enum class Desfecho { kConsultada, kRecusada, kDeixada, kEncerrada };  // the last: the POS has its answer
Desfecho FrmCPG_CAP();  // the amounts of the bill that was just looked up, and the consultation with them

// ---- payment

Tela FrmMnu_For;  // never ends without an answer
Tela FrmPgt_Din, FrmPgt_Chq, FrmPgt_Crd, FrmPgt_Deb;
// Options of that menu with steps before their form
void PagaNoModuloDoCartao(TFrmMod&menu), PagaComSaque(TFrmMod&menu);
void PagaComDebitoContaCB(TFrmMod&menu), PagaComCreditoContaCB(TFrmMod&menu);

bool LeCartaoDaContaCB(TFrmMod& menu);  // of the bank that has the second pinpad
void LargaPinpadCB();                   // after such an option, or the next card's chip data would be taken from there
std::string NomeDoBanco();              // for the captions of its cards

}  // namespace jasko
