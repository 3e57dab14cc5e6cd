#include "modules/templates/document_pin.h"

#include "common/zarod.h"
#include "pinpad/package/pinpad.h"

namespace modelo {

bool DocumentoComoCartao(const std::string& numero, const SenhaDoDocumento& como) {
  constexpr std::size_t kCartao = 16, kMaximo = 20;
  constexpr auto kRedeComSenha = "0000000000000010000000000000000000000000000";  // service 1, as a host would send it
  Secret cartao = numero.substr(0, kMaximo);
  if (cartao.size() < kCartao)
    cartao.insert(como.zeros == Zeros::kNaFrente ? 0 : cartao.size(), kCartao - cartao.size(), '0');
  if (como.digitado) Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
  Grava({{KALVOR_CARTAO, cartao}, {KALVOR_SERVICO_1, kRedeComSenha}});
  SetaCapturaSenha(true);
  bool aceito = AnalisaDadosCartao() == 0;
  if (como.soSenha) Grava(KALVOR_MODO_COLETA, "10000000000000000000000000000000");
  return aceito;
}

}  // namespace modelo
