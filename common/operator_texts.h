// The texts for the operator.
#pragma once

#include <initializer_list>
#include <string>

#include "common/field_access.h"

void CarregaMsg();                    // throws when the message table cannot be read; the first text loads it otherwise
std::string LeMensagens(int numero);  // a text for the operator, from the table that a shop can change
inline std::string Msg(int numero) { return LeMensagens(numero); }
std::string Formata(const std::string& formato, std::initializer_list<Valor> valores);  // in place of "%s" and "%d"
