// What a fleet card buys. The POS lists products; the host may allow only some of them, or know other prices; the
// operator chooses where more are offered than may be sold. This says which are sold and what they cost: the card pays
// just that, and host and POS hear of no others.
//
// A module that sells to such cards has one as a member, `CompraFrota compra;`, so that it sees the request before any
// screen has changed it. A sale asks it twice: Escolhe, then Cobra.
#pragma once

#include "modules/templates/module_form.h"

namespace modelo {

class CompraFrota {
 public:
  enum Preco {
    kDoItem,     // of all that is bought of a product, in cents
    kDaUnidade,  // of a litre, with decimals of its own (DORSEL_EXPOENTE_VALOR_UNITARIO)
  };
  explicit CompraFrota(Preco preco = kDoItem);

  // False: the request lacks what the host wants to know of its products, and the POS has its answer.
  bool ConferePedido();

  // What the host offers with the card, "PRODC:", takes the place of the POS's products: all of it, or as many as may
  // be authorised, chosen by the operator. What the host leaves out, a price or a name, is as the POS has sent it.
  // Without an offer the POS's products stay. False: given up, and the fields are as before.
  bool Escolhe(const std::string& titulo);
  // The same for "PRODX:", with the questions that the host has for each product; `modo` as VerificaTrataCampoProdXSAV
  // takes it. False: the fields hold the refusal.
  bool EscolheComPerguntas(const std::string& titulo, int modo);

  // The card pays what the POS has asked for. Where the host has changed the list, by a product that it leaves out,
  // another quantity or another price, the amount changes by that. Where the goods of a fleet cost less than the
  // amount, the card pays just them. The rows of the message are written. False: the POS takes no other amount, or
  // nobody knows what the rest of its list costs. Then nothing may be sent.
  bool Cobra(EditValor* edValor = nullptr);

 private:
  void Vende(const std::vector<TProduto>& doHost, bool comoNaLista = false);
  // None: nobody knows. `linhas`, which are those sold, get the price of a part where the POS names that of the whole.
  std::optional<long long> Custo(long long pedido, std::vector<TProduto>& linhas) const;

  struct Vendido {
    TProduto produto, pedido;  // with the digits of whoever has named them; the POS's own, empty where it has none
  };
  const Preco preco_;
  std::vector<TProduto> doPos_;
  std::vector<Vendido> vendidos_;
  bool inteira_ = true;                   // nothing that the POS has listed is left out
  bool totais_ = false;                   // the host's prices are those of all that is bought
  long long pedido_ = -1, cobrado_ = -1;  // a second try finds the amount that the first has made of the POS's
};

// The amount becomes this one. False: the POS takes no other than it has asked for.
bool CobraOutroValor(long long centavos, EditValor* edValor = nullptr);

// A message that names the products. Cobra writes them, and their number, KALVOR_QTD_PRODUTOS_PDV. The form
// hands that to the group.
constexpr TDescritorTransacao ComProdutos(
    const TDescritorTransacao& trn, std::initializer_list<TCampoDescritor> depois = {}) {
  return {trn.code, trn.flag,
      TLinhas{trn, {{"PRODC:", JUNTO}, {KALVOR_REPETIDOR, Tam(4)}, {KALVOR_RESPOSTA_PERGUNTA_1, JUNTO},
                       {KALVOR_RESPOSTA_PERGUNTA_2, JUNTO}, {KALVOR_RESPOSTA_PERGUNTA_3, JUNTO},
                       {KALVOR_RESPOSTA_PERGUNTA_4, JUNTO}, ""}},
      depois};
}

}  // namespace modelo
