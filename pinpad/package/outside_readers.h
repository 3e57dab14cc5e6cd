// Cards that the pinpad library does not read: each kind has a library of its own, which is loaded for one read and
// freed after it. The operator gets a box when that library cannot be loaded.
#pragma once

#include "pinpad/package/card_form.h"

namespace pinpad {

// A function of such a library, under its own name: OUTSIDE_ENTRY(library, PP_OpenGrid); PP_OpenGrid("1");
#define OUTSIDE_ENTRY(library, name) const SlowEntry<decltype(::name)> name(library.Entry(#name))
bool Carregada(const SharedLibrary&, const std::string& nome, int titulo);  // titulo: the message that captions the box

// The card that was read belongs to the shop's programme: 0, and its data are in fields 1218 and 1219. Otherwise the
// answer fields hold the refusal.
int ValidaCartaoProprietario(const std::string& nomeDll);

// Steps on the card form
int WendoObtemTrilha(TFrmCartao&, PPOutput& dados);  // a grid card; 13: cancelled, -1: no library
// A sale of the reader itself, with the host's command; its answer goes into field 10278. Only when field 10204 is "0"
// afterwards did the reader accept it.
int SmartNetObtemBuffer(TFrmCartao&);

}  // namespace pinpad
