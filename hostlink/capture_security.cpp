// What a customer types on the pinpad for a provider of the POS comes enciphered. Its key tells for whom it was made,
// so that nobody else has it opened.
#include <mbedtls/sha256.h>

#include "hostlink/cards.h"
#include "hostlink/codec.h"
#include "platform/base/test_cipher.h"

namespace hostlink {

static const char kInfo[] = "500";

static std::string Proof(
    std::string_view secret, std::string_view cnpj, std::string_view access, std::string_view identity) {
  std::string text;
  for (auto part : {secret, cnpj, access, identity}) text.append(part) += '\0';
  char digest[32];
  mbedtls_sha256_ret(
      reinterpret_cast<const std::uint8_t*>(text.data()), text.size(), reinterpret_cast<std::uint8_t*>(digest), 0);
  return ToHex({digest, 8});
}

std::optional<Capture> BeginCapture(std::string_view cnpj, std::string_view access) {
  if (cnpj.empty()) return {};
  std::string identity;
  for (char c : RandomBytes(20)) identity += char('0' + std::uint8_t(c) % 10);
  auto secret = ToHex(RandomBytes(8));
  return Capture{identity, kInfo, secret + Proof(secret, cnpj, access, identity)};
}

int OpenCapture(std::string_view cnpj, std::string_view access, std::string_view identity, std::string_view key,
    std::string_view capture, std::string& clear) {
  if (key.size() != 32 || key.substr(16) != Proof(key.substr(0, 16), cnpj, access, identity)) return -2;
  clear = test_cipher::AbreSenha(capture, identity, kInfo + std::string(key));
  return clear.empty() ? -3 : 0;
}

}  // namespace hostlink
