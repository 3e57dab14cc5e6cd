// The bank's prepaid card. An operation is a chain of steps, each a screen that leaves what it has got in the fields.
// A step that gives false ends the chain. Where it has ended the menu too, the POS has its answer.
#pragma once

#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

enum OperacaoPrePago { kSaquePrePago = 10, kDepositoNoPrePago = 14, kTransferenciaPrePago = 16 };  // KALVOR_TIPO_CARGA
inline bool PeloCelular() { return LeCampo(KALVOR_MODO_IDENTIFICACAO) == "2"; }

inline constexpr auto kTituloDeposito = "Depósito Cartão Pré-Pago"_w,
                      kAguardeDeposito = "Aguarde... Executando Transação de Depósito Cartão Pré-Pago"_w,
                      kTituloTransferencia = "Transferêencia Cartão Pré-Pago"_w;

// ---- whose card it is. The three queries leave its number and holder in the record of type 40
bool ColetaDadosCartaoCelularCartaoPrePago(TFrmMod& menu);
bool ColetaCPFCartaoPrePago();
bool VerificaIdentificacaoClienteSaqueCartaoPrePago(TFrmMod& menu);
bool VerificaIdentificacaoClienteDepositoTransfCartaoPrePago(TFrmMod& menu);
bool VerificaIdentificacaoClienteTransferenciaCartaoPrePago(TFrmMod& menu);
void ImprimeConsultaCartaoPrePago(const std::string& titulo);  // shows the reply to the last of them

// ---- the last steps, which answer the POS
Tela FrmMod_SaqueCartaoPrePago, FrmCnsExtratoCrtPrePago;
void Consulta_Saldo_Cartao_PrePago_Jasko(TFrmMod& menu);
void Deposito_Cartao_PrePago_Jasko(TFrmMod& menu);
void Transferencia_Cartao_PrePago_Jasko(TFrmMod& menu);

inline bool Audita(const std::string& linha, bool resultado = true) { return GravaAudit(0, linha), resultado; }

}  // namespace jasko
