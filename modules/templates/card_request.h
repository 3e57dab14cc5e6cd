// What is sold here is paid by card in another module: to that module it is a sale like any other. From here to the end
// of its life the fields are those of a new request, but for the few that both have in common. Then what was asked for,
// and what was prepared, stands there again.
//
//   PedidoDoCartao pedido;  // before the card is read
//   return FazConsultaBins(&lbMensagem) && pagamento.Paga(pedido);
//
// The result, the services of the host's last reply and what the POS hears of the card stay.
#pragma once

#include "common/zarod.h"

namespace modelo {

class PedidoDoCartao {
 public:
  PedidoDoCartao();
  ~PedidoDoCartao();
  const std::string valor = LeCampo(DORSEL_VALOR_TOTAL);  // what the card is to pay, whatever is said of it on the way

 private:
  KeepFields pedido_ = KeepFields({}, KeepFields::kAll);
};

}  // namespace modelo
