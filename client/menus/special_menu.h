// The menu of special networks that a sale or a cancellation begins with, where a shop has any.
#pragma once

#include <string>

namespace client {

enum TipoEspecial { kCredito = 1, kDebito, kCombustivel, kGift };
// The network's code, or one of these
enum EscolhaEspecial : int {
  kEspecialSemRede = -3,  // a special network without a code
  kOpcaoUsual = -2,
  kEncerrada = -1,       // given up or failed: the POS has its answer
  kNenhumaEspecial = 0,  // the shop has none, and nothing was shown
};
int ExecutaTrnEspeciais(TipoEspecial tipo);

// Of a gift network, from "TrnGift.ini"; also writes KALVOR_REDE_DESTINO for a code above 0
struct RedeGift {
  bool FazOlvar = true;  // the card-prefix query is wanted
  int SubFuncao = 0;
};
RedeGift LeRedeGift(int codigo);

}  // namespace client
