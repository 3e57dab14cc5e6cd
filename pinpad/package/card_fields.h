// The card in the fields of the transaction. Numbers, tracks and PIN blocks pass through Secret or PPBuffer, which wipe
// themselves; none of them is ever put into an audit line or an exception.
#pragma once

#include <string>
#include <string_view>

#include "pinpad/device/pinpad_types.h"
#include "pinpad/package/state.h"

namespace pinpad {

inline std::string_view Text(const PPOutput& o) { return {o.data, std::size_t(o.size)}; }
inline PPInput Input(const std::string& t) { return {t.data(), int(t.size())}; }  // while the text lives

void GravaSegredo(unsigned id, std::string_view valor);  // throws FieldError when it is refused

// Before a read: a card that asks no PIN must not go to the host with the block of the one before it.
void EsqueceSenha();

// Before a read: nothing of an earlier card may reach the next message. A card that stays as it is (KALVOR_CARTAO_LIDO)
// keeps the key service that came for it, and its number when that was typed; so does the number that the POS sent.
void LimpaDadosCartao();

// What the pinpad read, as the messages to the host take it
void GravaTrilhas(const PPOutput& trilha1, const PPOutput& trilha2, const PPOutput& trilha3);
void GravaRegistroChip(std::string_view registro);
void GravaCartaoDigitado();  // marks the number in KALVOR_CARTAO as typed

// The card number of a track: what stands before its first "="
Secret FormataPanCartao(std::string_view trilha);

// How long a typed number may be. Some networks have numbers from 6 digits on.
struct TamanhoCartao {
  bool aceitaMenor = false;
  int maximo = MAX_TAM_CARTAO;
  bool Aceita(std::size_t n) const;
};
TamanhoCartao LeTamanhoCartao();  // of the network that the POS names

}  // namespace pinpad
