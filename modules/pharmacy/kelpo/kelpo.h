// Product-control programmes, as "Produto.ini" lists them: the programme's products are consulted, bought, and a
// purchase is cancelled.
#pragma once

#include "modules/pharmacy/template/operations.h"

namespace kelpo {
using namespace farmacia;

struct TKelpoMain : TModulo {
  TKelpoMain() : TModulo("Kelpo.bpl", "Modulo Controle de Produtos - v") {}
  std::string sDescricaoRede;  // of the programme that was chosen
};

inline constexpr TLinhas TrnCabecalho{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "92"};

// ---- what the host allows; "Cliente.ini" keeps it for all programmes
bool PermiteCancelamento();
long long QtdemaxProdutosCompra();
void GuardaInformacoesGerais();      // where the reply has them
bool VerificaCargaParametros();      // is due once a day
bool Realiza_Consulta_Parametros();  // false: the POS has its refusal

// ---- the operations. Each ends the menu with the answer, but for a cancellation that is given up
void ConsultaProdutos(TFrmMod&menu), CompraProdutos(TFrmMod&menu), CancelaCompra(TFrmMod&menu);

}  // namespace kelpo
