#include "modules/templates/card_request.h"

namespace modelo {

constexpr unsigned kDaResposta = 20001;  // from here on the host's reply fills them

// What the POS hears of the card that has paid
constexpr unsigned kDoCartao[] = {DORSEL_STATUS_TRANSACAO, DORSEL_MENSAGEM_OPERADOR, DORSEL_FINALIZACAO, KALVOR_ECHO,
    DORSEL_VALOR_SAQUE, DORSEL_VALOR_TARIFA, DORSEL_BIN, DORSEL_NOME_CARTAO};

PedidoDoCartao::PedidoDoCartao() {
  std::uint16_t count = 0;
  KalvorListaCampos(nullptr, &count);
  std::vector<std::uint16_t> ids(count);
  if (KalvorListaCampos(ids.data(), &count) != 0) throw std::runtime_error("the fields cannot be listed");
  for (unsigned id : ids)
    if (id < kDaResposta && std::ranges::count(kDoCartao, id) == 0) pedido_.Add(id);

  KeepFields emComum{// the sale, and the cash that the customer wants with it
      KALVOR_FUNCAO, KALVOR_TIPO_VENDA, DORSEL_VALOR_TOTAL, DORSEL_VALOR_SAQUE, DORSEL_CODIGO_EMPRESA,
      // the fiscal receipt and the operator
      KALVOR_HORA_ADM, DORSEL_CUPOM_FISCAL, DORSEL_DATA_CUPOM, DORSEL_HORA_CUPOM, DORSEL_PARAMETRO_ADM_4,
      DORSEL_OPERADOR, DORSEL_MATRICULA_CONFERENTE,
      // a card that the POS has read
      DORSEL_CARTAO_DIGITADO, DORSEL_VALIDADE_CARTAO, DORSEL_CARTAO_PDV, DORSEL_CODIGO_SEGURANCA_PDV,
      // what the POS can do and allows
      DORSEL_TRANSACOES_HABILITADAS, DORSEL_MOEDA_NO_PINPAD, DORSEL_VERSAO_PROTOCOLO, DORSEL_INIBE_PBM,
      DORSEL_AGUARDA_DECISAO_PDV, DORSEL_TEMPO_DECISAO_PDV, DORSEL_DEVOLVE_RESPOSTA_PARCIAL};
  KalvorIniciaCampos();
}
PedidoDoCartao::~PedidoDoCartao() {
  if (KalvorRespondida() == 1) pedido_.Forget();  // the answer has wiped the secrets: they must not return
}

}  // namespace modelo
