// Products that the host offers, and those of the POS.
#pragma once

#include <string>
#include <vector>

#include "platform/forms/forms.h"

struct TProduto {
  std::string codigo, nome, quantidade, valor;
};
struct TTabela_Produtos {
  int quantidade = 0, maximo = 0;  // offered; that may be authorised
  std::vector<TProduto> produtos;
};
void VerificaServico5Produtos(const std::string& tag, TTabela_Produtos&);
bool VerificaTrataPrefixoMenu(
    ui::Form&, ui::ComboBox&, std::string& operador, std::string& selecione, std::string& titulo);
// `modo` 1: KALVOR_RESPOSTA_PERGUNTAS has an occurrence for each product. Otherwise all stand in the first.
bool VerificaTrataCampoProdXSAV(const std::string& titulo, int modo);
bool VerificaTrataCampoProdXSAV_Evento(const std::string& titulo, int modo);
std::vector<TProduto> ProdutosRespondidos();  // those that it has left in the fields; their value is "vt="
std::vector<TProduto> ProdutosDoPos();
void GravaProdutosParaOHost(const std::vector<TProduto>&);  // the rows that messages have behind "PRODC:"
void VerificaMontaTrataListaProdutosCombustivel();          // those of the POS, for the card's query
