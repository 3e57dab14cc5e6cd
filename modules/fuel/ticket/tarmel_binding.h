// The library with the rules of fleet cards, loaded for one call of the module.
#pragma once

#include <optional>

#include "common/zarod.h"
#include "modules/fuel/tarmel/tarmel.h"

namespace ticket {

class Tarmel {
  SharedLibrary library_{kFile};
  bool complete_ = true;
  SharedLibrary::Symbol Bind(const char* name) {
    auto entry = library_.Entry(name);
    complete_ = complete_ && entry.address;
    return entry;
  }

 public:
  static constexpr auto kFile = "Tarmel.dll";
  bool DllLibTarmelOK() const { return complete_; }  // otherwise no entry may be called

#define BOUND(name) decltype(&::name) const name = Bind(#name)
  BOUND(TarmelObtemFlagsCaptura);
  BOUND(TarmelObtemFlagsCapturaEx);
  BOUND(TarmelObtemNumerico);
  BOUND(TarmelObtem);
  BOUND(TarmelObtemQtdMaxProdutos);
  BOUND(TarmelValidaPlaca);
  BOUND(TarmelValidaAutonomia);
  BOUND(TarmelMontaTrilhaVirtual);
  BOUND(TarmelFormataDadosEMV);
  BOUND(TarmelValidaMercadorias);
  BOUND(TarmelValidaCartaoCIU);
  BOUND(TarmelObtemATC);
  BOUND(TarmelObtemValorTransacao);
#undef BOUND
};

// Gives an entry the room that it needs for its text. None: its result was not 0.
template <class Call>
std::optional<Secret> Saida(Call call) {
  Secret out(tarmel::kOutputSize, '\0');
  if (call(out.data()) != 0) return {};
  return Secret(out.c_str());
}

}  // namespace ticket
