#include "modules/templates/address_check.h"

namespace modelo {

namespace {
struct Definicao {
  unsigned campo;
  int rotulo, dica, maximo;
  void (*teclas)(char&) = nullptr;
  const char* mascara = nullptr;
};
constexpr Definicao kItens[] = {
    {DORSEL_ENDERECO, 590, 60, 50},
    {DORSEL_NUMERO_ENDERECO, 592, 61, 10, PermiteNumerico_BS_Enter},
    {0, 593, 62, 4, PermiteNumerico_BS_Enter},
    {0, 594, 63, 10, Exceto<';'>},
    {0, 595, 64, 4, Exceto<';'>},
    {DORSEL_CEP, 596, 66, 0, PermiteNumerico_BS_Enter, "99999\\-999;0;_"},
    {DORSEL_BAIRRO, 597, 65, 20},
    {DORSEL_CPF_CNPJ, 589, 67, 0, PermiteNumerico_BS_Enter, CPF},
};
}  // namespace

ItemEndereco::ItemEndereco(Panel& painel, Tipo tipo, int invalido, int maximo)
    : Rotulo(painel, Msg(kItens[tipo].rotulo)),
      Ligado({kItens[tipo].campo, invalido}, painel, maximo ? maximo : kItens[tipo].maximo, Msg(kItens[tipo].dica)),
      tipo(tipo) {
  reabre = true;  // what the POS sent may be corrected
  if (kItens[tipo].teclas) OnKeyPress = kItens[tipo].teclas;
  if (kItens[tipo].mascara) SetMask(kItens[tipo].mascara);
}
void ItemEndereco::Preenche() {
  auto valor = campo.id ? Trim(LeCampo(campo.id)) : "";
  TFrmMod::Preenche(*this, Mask().empty() ? valor : RemoveFormato(valor));
}
bool ItemEndereco::Valida(TFrmMod& form) {
  bool certo = tipo == kCPF ? VerificaCPF(Valor()) : tipo == kCEP ? Valor().size() == 8 : !Valor().empty();
  if (certo || !Visible || !campo.vazio) return true;
  return Recusa(form, campo.vazio, bxWarning);
}

}  // namespace modelo
