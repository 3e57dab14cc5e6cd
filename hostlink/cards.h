// Small services around cards, sold PINs and the bar-code reader. Results are those of kalvor.h.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "hostlink/field_store.h"

namespace hostlink {

void KeepCardPrefix(FieldStore& fields);  // field 1288: the first six characters of the card

// ---- a PIN that the shop sells: the host enciphers it under a key made for this one sale
void MakePinKey(FieldStore& fields);  // into field 10296, for the host alone to open
int OpenSoldPin(FieldStore& fields, std::size_t digits, std::string_view hex);  // into field 10297; -1

// ---- what a customer types on the pinpad for a provider of the POS: only who began the capture can read it
struct Capture {
  std::string identity, info, key;
};
std::optional<Capture> BeginCapture(std::string_view cnpj, std::string_view access);  // nothing without a CNPJ
// -2: the key was made for another provider or access key; -3: the capture does not open
int OpenCapture(std::string_view cnpj, std::string_view access, std::string_view identity, std::string_view key,
    std::string_view capture, std::string& clear);

// -1: no reader library; "" in `code` when the port does not open or nothing came
int ReadBarCode(const char* port, std::string& code);

}  // namespace hostlink
