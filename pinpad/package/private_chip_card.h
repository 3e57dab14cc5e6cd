// Chip cards of two private programmes. They carry no payment application: two values in their files make up the card
// number.
#pragma once

#include "pinpad/package/card_form.h"

namespace pinpad {

struct ProgramaPrivado;  // what differs between the two
extern const ProgramaPrivado kQualidadeICI, kConsignum;

// Why there is no card, where the pinpad has no number for it
enum { kEventoInesperado = 16, kSemFuncoes = 18, kSemChip = 43, kCartaoInvalido = 62, kCartaoRuim = 68 };

// A step on the card form. 0: `cartao` holds the number; the chip is off again, and still in the reader.
int ObtemTrilha(const ProgramaPrivado&, PPHandle*, Secret& cartao);
void CalculaPanParaSenha();  // of the number in KALVOR_CARTAO

// What happens at the pinpad's readers and keys; `quais` are three flags: key, stripe, chip.
int ChecaEvento(PPHandle*, const char* quais, Secret& evento);

}  // namespace pinpad
