// What a top-up can be bought for, as the host's values reply tells it, and the controls with which one is chosen.
// They stand in a form's pnCaptura, which fills, checks and writes them:
//
//   ListaCategorias cb_Categorias{pnCaptura, modulo.ConsultaValor};  // when ConsultaValor.emUso has two or more
//   ListaValores cb_Valores{pnCaptura, modulo.ConsultaValor};        // then cb_Valores.Escolhido()
//   ValorVariavel edValor{pnCaptura, faixa.minimo, faixa.maximo};    // when that is a range
//
// Texts are those of the message table, unless a module has its own.
#pragma once

#include "modules/templates/linked_field.h"

namespace modelo {

struct ValorRecarga {  // amounts are cents, periods are days; what the host has left out is empty
  bool faixa = false;  // the operator types an amount from minimo to maximo
  std::string valor = {}, minimo = {}, maximo = {};
  std::string custo = {}, validade = {}, mensagem = {}, chave = {}, categoria = {};
  std::string bonus = {}, porcentagem = {}, tipoBonus = {}, validadeBonus = {}, bonusSms = {}, bonusPontos = {};

  std::string BonusEmPorcentagem() const;  // "10,00 % do Valor", or ""
};
struct CategoriaRecarga {
  std::string codigo, descricao;
};
bool ComparaCodigosCategorias(const std::string& a, const std::string& b);  // as numbers: "05" is "5"

struct TextosValores {
  std::string valor = Msg(1423), minimo = Msg(983), maximo = Msg(984), validade = Msg(2146), dias = Msg(1435);
  std::string bonus = Msg(609), bonusEm = Msg(2131), validadeBonus = Msg(2132), sms = Msg(1427), pontos = Msg(1428);
  std::string custo = Msg(1425);
  bool resumidos = false;  // a bonus is told as an amount only, and of a range no more than limits and validity
};

struct TConsultaValores {
  char subconta = 0;  // zero or '0': none; '1': one digit; otherwise two
  std::vector<ValorRecarga> fixos, faixas;
  std::string mensagem;
  std::vector<CategoriaRecarga> categorias;  // they name the kinds of bonus too
  std::vector<std::string> emUso;            // the codes of those that have a value
  std::string selecionada;                   // empty: all values are listed

  // Reads the last reply's Q record with that prefix, "017D". False, and nothing changes, when there is none. Of a
  // record that is cut the entries that came whole are kept.
  bool TrataRetornoConsultaValoresDadosPublisher(const std::string& prefixo, bool comSubconta = false);
  std::string ObtemDescricaoBonus(const std::string& tipoBonus) const;
  // The lines of a memo: what the value gives and costs, then the reply's message.
  std::vector<std::string> Detalhes(const ValorRecarga&, const TextosValores& = {}) const;
};

// A list in which something must be chosen. `pedido` is its hint, and the box that refuses to go on without.
struct ListaEscolha : Rotulo, ComboBox, Ligacao {
  ListaEscolha(Panel& painel, std::string rotulo, std::string pedido, int icone = bxOk);
  std::string pedido;
  int icone;

  void Preenche() override {}
  bool Valida(TFrmMod& form) override { return Chosen() || form.Recusa(pedido, *this, icone); }
  bool Grava() override { return true; }
};

class ListaCategorias : public ListaEscolha {  // those that have a value; the choice becomes `selecionada`
 public:
  ListaCategorias(Panel&, TConsultaValores&, std::string rotulo = Msg(2144), std::string pedido = Msg(2143));
  void Preenche() override;
  bool Grava() override;

 private:
  TConsultaValores& consulta_;
};

class ListaValores : public ListaEscolha {  // of the selected category: the fixed values, then the ranges
 public:
  ListaValores(Panel&, const TConsultaValores&, std::string rotulo = Msg(546), std::string pedido = Msg(236));
  std::string nomeFaixa;  // in place of "de 10,00 a 50,00"

  void Preenche() override;
  const ValorRecarga& Escolhido() const;  // there must be a choice

 private:
  const TConsultaValores& consulta_;
};

// An amount above zero between two limits, which stand over it and are allowed themselves. It writes
// DORSEL_VALOR_TOTAL.
struct LimitesValor {
  LimitesValor(Panel&, const std::string& minimo, const std::string& maximo);
  Label lbTituloValorMinimo;
  Edit lbValorMinimo;  // locked: a label would begin a row of its own
  Label lbTituloValorMaximo;
  Edit lbValorMaximo;
};
struct ValorVariavel : LimitesValor, Rotulo, EditValor, Ligacao {
  ValorVariavel(Panel&, const std::string& minimo, const std::string& maximo);
  std::string foraDaFaixa = Msg(790);
  int icone = bxOk;

  void Preenche() override { Clear(); }
  bool Valida(TFrmMod&) override;
  bool Grava() override { return ::Grava(DORSEL_VALOR_TOTAL, Centavos()); }

 private:
  long long minimo_, maximo_;
};

}  // namespace modelo
