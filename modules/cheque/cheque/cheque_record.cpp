#include "modules/cheque/cheque/cheque_record.h"

#include "modules/templates/cheque_entry.h"

namespace cheque {
using modelo::JuntaItens;

static bool ComPontoEVirgula(const std::string& layout) { return Numero(layout, 2) == 3 || Numero(layout, 2) == 4; }
static std::string Com(const std::string& item, char separador, const std::optional<std::string>& digito) {
  return digito ? item + separador + *digito : item;
}
static std::string ItemPorItem(const PrimeiraLinha& c, const std::string& numero, const std::string& c3) {
  return JuntaItens(';', {c.compensacao, c.banco, Com(c.agencia, ';', c.c1), c.conta, c.digito, numero, c3});
}

std::string RegistroSimples(const PrimeiraLinha& c) {
  return JuntaItens('\4', {c.compensacao, c.banco, c.agencia, c.conta + c.digito, c.numero + c.c3});
}

std::string Registro70(const PrimeiraLinha& c, const std::string& layout, bool daLista) {
  auto conta = c.conta + c.digito;
  if (Numero(layout, 2) == 2)
    return JuntaItens('\4', {c.compensacao, c.banco, c.agencia, Com(conta, '\4', c.c2), c.numero + c.c3});
  if (!ComPontoEVirgula(layout)) return RegistroSimples(c);
  // The hosts take a cheque of a list otherwise than a single one: account and digit apart, and no C2.
  if (daLista) return ItemPorItem(c, c.numero, c.c3);
  return JuntaItens(';', {c.compensacao, c.banco, Com(c.agencia, ';', c.c1), Com(conta, ';', c.c2), c.numero, c.c3});
}

std::string RegistroF0(const PrimeiraLinha& c, const std::string& layout) {
  if (!ComPontoEVirgula(layout)) return RegistroSimples(c);
  auto numero = c.numero + c.c3;  // its last digit stands apart, whichever edit it was typed into
  return ItemPorItem(c, numero.substr(0, numero.size() - 1), RightString(numero, 1));
}

}  // namespace cheque
