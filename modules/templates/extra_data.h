// Additional data that the host wants with a sale: "DADOSADIC:". Declared in the panel, it does the rest itself.
#pragma once

#include "modules/templates/linked_field.h"

namespace modelo {

inline bool VerificaSeCapturaDadosAdicionaisEx(int& maximo) {
  auto item = VerificaServico5String("DADOSADIC:");
  if (!item.starts_with('1')) return false;
  maximo = int(Numero(CopiaSubStringDelimitador(item, "TMAX=", ","), maximo));
  return true;
}
struct DadosAdicionais : Rotulo, Ligado<Edit> {
  explicit DadosAdicionais(Panel& painel, int maximo = 39)  // unless the host says otherwise
      : Rotulo(painel, Msg(2292)), Ligado(DORSEL_DADOS_ADICIONAIS_2, painel, maximo, Msg(15)) {
    Visible = VerificaSeCapturaDadosAdicionaisEx(MaxLength);
  }
  void Preenche() override { TFrmMod::Preenche(*this, LeCampo(campo.id).substr(0, std::size_t(MaxLength))); }
  bool Grava() override { return Ligado::Grava() && ::Grava(KALVOR_DADOS_ADICIONAIS, Visible ? Valor() : ""); }
};

}  // namespace modelo
