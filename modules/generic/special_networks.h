// A shop may send some sales and bill payments to special networks, which are offered beside the usual road.
#pragma once

namespace generico {

enum class Especial { credito, debito, fatura, faturaPorCPF, faturaPorNossoNumero };
// The code of the network that was chosen, with its card read; or one of these:
constexpr int kOpcaoUsual = -2, kEncerrada = -1 /* the POS has its answer */, kNenhumaEspecial = 0;
int VerificaRedeEspecial(Especial);

}  // namespace generico
