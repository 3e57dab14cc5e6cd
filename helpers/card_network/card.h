// The card of one query: what the host said of it, as far as the steps behind the reply read and change it. The fields
// keep the reply as it came.
#pragma once

#include <string>

#include "hostlink/fields.h"

namespace olvar {

// Service 1 of the reply: the network in its first four characters, then by position
enum Servico1 : std::size_t {
  kEmbosso = 9,           // "1": the last four digits are typed and compared ...
  kDigitosEmbosso = 10,   // ... with these
  kCodigoSeguranca = 40,  // "1": typed
  kTamanhoServico1 = 55,
};
// A product of service W
enum Produto : std::size_t {
  kCodigo = 0,
  kTipo = 5,  // two digits
  kCodigoBin = 7,
  kNome = 11,
  kAceitaDigitado = 91,  // "0": no
  kExigeCodigo = 92,     // "2": the security code may not be left out
  kEmbossoProduto = 102,
  kCodigoDigitado = 103,  // "1": the security code is asked for a typed card, one with a stripe, one with a chip
  kCodigoTarja = 104,
  kCodigoChip = 105,
  kValidade = 115,
  kAcao = 116,
  kTamanhoProduto = 139,
};

struct Cartao {
  std::string servico1 = std::string(kTamanhoServico1, '0');
  bool temProdutos = false;                                 // service W came
  std::string produto = std::string(kTamanhoProduto, '0');  // the chosen one; none chosen: it asks for nothing

  std::string Rede() const { return servico1.substr(0, 4); }
};

}  // namespace olvar
