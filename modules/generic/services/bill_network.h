// What "PagtoFat.ini" says of the network that takes a bill.
#pragma once

#include "modules/generic/services/services.h"

namespace generico {

struct RedeFatura {
  RedeFatura();  // of KALVOR_REDE_DESTINO as it is now: the host gets that code without the zeros of the section's name

  long long codigo, TipoTrn, FormatoDataCanc, NumeroViasCupom;
  std::string NomeRede;  // in capitals
  std::string IndicadorTransacao, SubFuncaoPagto, IndicadorCancelamento, TipoCancelamento, SubFuncaoCancPagto;
  bool EnviaDataVencto, FormaPagtoDinChq, FormaPagtoTEF, FormaPagtoTEFCreDebOutros, DadosAdcPagto, DadosAdcPagto2,
      DataPagamento, NumeroParcelas, DadosChequeCliente, NumeroIdFatura, EnviaVlrDocumento, EnviaVlrAcrescimo,
      EnviaVlrAbatimento, EnviaDataVencFatura, ColetaSenha, EnviaCampoReservadoCanc, EnviaCampoContratoVazioCanc;

  bool ComMensagem() const { return TipoTrn == 64 || TipoTrn == 240; }
};

// A row that this network does not want: neither a value nor its separator is sent.
void Omite(TDescritorTransacao&, unsigned campo);

Tela FrmFat_Trn, FrmFat_Cnc;

}  // namespace generico
