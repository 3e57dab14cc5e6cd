// Digits that the customer types on the pinpad and the operator must not see: a security code, a document, a telephone.
#include "pinpad/package/keypad_field.h"

#include "pinpad/package/customer_input.h"
#include "pinpad/package/pinpad.h"

using namespace pinpad;

int pinpad::ObtemCampo(const Campo& campo) {
  constexpr std::size_t kMaiorCartao = 20, kMaiorChave = 23;
  auto* h = state.hPinEmv;
  auto cartao = CartaoDaDigitacao(kMaiorCartao);
  Secret chave = ProcuraServicoEx(KALVOR_REGISTROS_Q, 'Q', "012", 64);
  PPBuffer<25> valor;
  auto inicia = [&] {
    return quelvo.PPIniciaObtemCampoPinPad(
        h, campo.minimo, campo.maximo, campo.textoPinpad.c_str(), cartao.c_str(), Input(chave));
  };
  auto consulta = [&](PPOutput& v, PPOutput& texto) { return quelvo.PPObtemCampoPinPad(h, &v, &texto); };
  int status = ColetaDigitacao({"ObtemCampo", h, campo.titulo, campo.aviso, inicia, consulta}, valor);
  if (status == 0)
    GravaDigitacao(Text(valor), chave.size() > kMaiorChave ? Secret() : Secret(Trecho(chave, 4, kMaiorChave)));
  return status;
}

int ObtemCampoPinpad(
    const std::string& textoPinpad, const std::string& aviso, const std::string& titulo, int minimo, int maximo) {
  return Transacao("ObtemCampoPinpad", [&] {
    return ComCartaoDoMotorista([&] { return ObtemCampo({textoPinpad, aviso, titulo, minimo, maximo}); });
  });
}
