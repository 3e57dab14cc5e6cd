// A cheque, by its magnetic line (CMC7) or by the items of its first printed line.
#pragma once

#include <array>

#include "modules/templates/linked_field.h"

namespace modelo {

// In as many columns as the edit takes: zeros in front are added, or dropped. A POS may write "0341" for a bank, and a
// text that is longer than its columns pushes those behind it.
std::string ComZeros(const Edit&);

// A form hides or locks the items that it has no use for, and may change the label, the length and the refusal.
struct ItemCheque : Rotulo, Edit {
  ItemCheque(Panel& painel, unsigned campo, const std::string& rotulo, int tamanho, int dica, int recusa);
  unsigned campo;
  std::string recusa;  // the box when it is open and empty; without one it may stay empty

  std::string Valor() const { return Trim(Text()); }
  std::string ComZeros() const { return modelo::ComZeros(*this); }
};

// Neither way is shown until the form chooses one. No check digit is verified.
class DadosCheque : public Panel, public Ligacao {
 public:
  explicit DadosCheque(Panel& painel);

  Panel pnCMC7{*this};
  ItemCheque edCMC7{pnCMC7, DORSEL_CMC7, Msg(576), 40, 70, 809};
  Panel pnDadosCheque{*this};
  ItemCheque edCompensacao{pnDadosCheque, DORSEL_COMPENSACAO, Msg(1024), 3, 86, 1023};
  ItemCheque edBanco{pnDadosCheque, DORSEL_BANCO, Msg(570), 3, 54, 804};
  ItemCheque edAgencia{pnDadosCheque, DORSEL_AGENCIA, Msg(571), 4, 55, 805};
  ItemCheque edC1{pnDadosCheque, DORSEL_CAMPO_C1, Msg(719), 1, 82, 1102};
  ItemCheque edConta{pnDadosCheque, DORSEL_CONTA, Msg(572), 10, 56, 806};
  ItemCheque edDigito{pnDadosCheque, DORSEL_DIGITO, "Dígito:"_w, 1, 57, 807};
  ItemCheque edC2{pnDadosCheque, DORSEL_CAMPO_C2, Msg(720), 1, 83, 1171};
  ItemCheque edCheque{pnDadosCheque, DORSEL_NUM_CHEQUE, Msg(575), 6, 58, 808};
  ItemCheque edC3{pnDadosCheque, DORSEL_C3, "C3:", 1, 84, 1172};
  const std::array<ItemCheque*, 9> primeiraLinha{
      &edCompensacao, &edBanco, &edAgencia, &edC1, &edConta, &edDigito, &edC2, &edCheque, &edC3};

  enum Entrada { kNenhuma, kCMC7, kPrimeiraLinha };
  void Mostra(Entrada);
  bool PorCMC7() const { return pnCMC7.Visible; }
  void Limpa();  // for another cheque: what is locked stays

  std::size_t minimoCMC7 = 30;
  bool travaOQueVeio = true;  // false: what the POS sent is a proposal, which the operator may correct
  bool gravaCMC7 = true, gravaPrimeiraLinha = true;  // into their fields, which go back to the POS

  void Preenche() override;  // the items that are not hidden; a CMC7 without its mark "DIG:"
  bool Valida(TFrmMod&) override;
  bool Grava() override;
};

bool CMC7DigitadoNoPos();                      // the POS says that its operator typed the line
std::string DigitosDoCMC7(std::string linha);  // its items are cut from these: some readers send its signs too
// A cheque as hosts take it: JuntaItens('\4', {edBanco.Valor(), edConta.Valor() + edDigito.Valor()})
std::string JuntaItens(char separador, const std::vector<std::string>& itens);

}  // namespace modelo
