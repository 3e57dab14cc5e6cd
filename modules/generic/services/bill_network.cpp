#include "modules/generic/services/bill_network.h"

namespace generico {

RedeFatura::RedeFatura() {
  constexpr std::pair<const char*, bool RedeFatura::*> kChaves[] = {
      {"EnviaDataVencto", &RedeFatura::EnviaDataVencto},
      {"FormaPagtoDinChq", &RedeFatura::FormaPagtoDinChq},
      {"FormaPagtoTEF", &RedeFatura::FormaPagtoTEF},
      {"FormaPagtoTEFCreDebOutros", &RedeFatura::FormaPagtoTEFCreDebOutros},
      {"DadosAdcPagto", &RedeFatura::DadosAdcPagto},
      {"DadosAdcPagto2", &RedeFatura::DadosAdcPagto2},
      {"DataPagamento", &RedeFatura::DataPagamento},
      {"NumeroParcelas", &RedeFatura::NumeroParcelas},
      {"DadosChequeCliente", &RedeFatura::DadosChequeCliente},
      {"NumeroIdFatura", &RedeFatura::NumeroIdFatura},
      {"EnviaVlrDocumento", &RedeFatura::EnviaVlrDocumento},
      {"EnviaVlrAcrescimo", &RedeFatura::EnviaVlrAcrescimo},
      {"EnviaVlrabatimento", &RedeFatura::EnviaVlrAbatimento},
      {"EnviaDataVencFatura", &RedeFatura::EnviaDataVencFatura},
      {"ColetaSenha", &RedeFatura::ColetaSenha},
      {"EnviaCampoReservadoCanc", &RedeFatura::EnviaCampoReservadoCanc},
      {"EnviaCampoContratoVazioCanc", &RedeFatura::EnviaCampoContratoVazioCanc},
  };
  IniFile redes("PagtoFat.ini");
  auto secao = Trim(LeCampo(KALVOR_REDE_DESTINO));
  for (auto [chave, membro] : kChaves) this->*membro = redes.Flag(secao, chave);
  codigo = Numero(secao, 0);
  TipoTrn = Numero(redes.Text(secao, "TipoTrn", "64"), 0);
  FormatoDataCanc = redes.Number(secao, "FormatoDataCanc", 1);
  NumeroViasCupom = redes.Number(secao, "NumeroViasCupom");
  NomeRede = UpperCase(redes.Text(secao, "NomeRede"));
  IndicadorTransacao = redes.Text(secao, "IndicadorTransacao");
  SubFuncaoPagto = redes.Text(secao, "SubFuncaoPagto", "30");
  // The same key: only its default differs.
  IndicadorCancelamento = redes.Text(secao, "IndicadorTransacao", "3");
  TipoCancelamento = redes.Text(secao, "TipoCancelamento", "3");
  SubFuncaoCancPagto = redes.Text(secao, "SubFuncaoCancPagto", "40");
}

void Omite(TDescritorTransacao& trn, unsigned campo) {
  Limpa({campo});
  trn[campo].separator = std::uint8_t(JUNTO);
}

}  // namespace generico
