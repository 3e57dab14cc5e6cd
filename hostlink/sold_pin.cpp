// The key of a sale and the PIN that comes back under it. An earlier sale's key opens nothing.
#include <algorithm>
#include <cstring>

#include "hostlink/cards.h"
#include "hostlink/fields.h"
#include "hostlink/settings.h"

namespace hostlink {

void MakePinKey(FieldStore& fields) {
  fields.Write(KALVOR_CHAVE_TRABALHO_PIN, 0, ToHex(Encipher(settings.pinKey, RandomBytes(8))));
}

int OpenSoldPin(FieldStore& fields, std::size_t digits, std::string_view hex) {
  auto sealedKey = KeyFromHex(fields.Text(KALVOR_CHAVE_TRABALHO_PIN));
  auto sealedPin = FromHex(hex);
  if (!sealedKey || !sealedPin || sealedPin->empty() || sealedPin->size() % 8 != 0 || sealedPin->size() > 64) return -1;
  Key key;
  auto opened = Decipher(settings.pinKey, {reinterpret_cast<const char*>(sealedKey->data()), sealedKey->size()});
  std::memcpy(key.data(), opened.data(), key.size());
  auto pin = Decipher(key, *sealedPin);
  auto sold = std::string_view(pin).substr(0, digits);
  bool readable = digits <= pin.size() && std::ranges::all_of(sold, [](char c) { return c >= ' ' && c <= '~'; }) &&
                  sold.find_first_not_of(' ') != sold.npos;  // one of blanks is none
  if (readable) fields.Write(KALVOR_PIN_DO_CUPOM, 0, sold);
  Wipe(pin);
  Wipe(opened);
  return readable ? 0 : -1;
}

}  // namespace hostlink
