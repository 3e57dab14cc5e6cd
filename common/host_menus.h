// Menus that a network's host defines.
#pragma once

#include <string>
#include <vector>

#include "hostlink/kalvor.h"
#include "platform/forms/forms.h"

struct OpcaoMenuOutros {
  std::string codigo, tipo, nome, tipoVenda;  // the product's code; "05" pre-authorisation ...; caption; kind of sale
};
// A menu that a network's host defines. Its definition outlives the request; "Cliente.ini" has the time stamp last
// seen.
struct MenuOutros {
  unsigned campo;
  const char* chave;
  TDescritorTransacao TrnConsultaMenuOutros;

  std::vector<OpcaoMenuOutros> Opcoes() const;  // those that came whole; none without a definition
  // Asks the host, and takes what an approval brings. KALVOR_MENU_OUTROS becomes "0", or "1" when the query failed or
  // the menu has changed. The reply stays; the answer for the POS is a refusal.
  bool Consulta(ui::Label* lbMensagem = nullptr) const;
  bool GuardaServicoO() const;  // the definition in the last reply; false: it has none
  bool TrataServicoO() const;   // compares the stamp of the definition that is kept; false: there is none
  // Another stamp than the last one is stored, and sets KALVOR_MENU_OUTROS.
  void GravaComparaTimeStampMenuOutros(const std::string& marca) const;
};
extern const MenuOutros kMenuOutrosCorvel, kMenuOutrosMarlo;
void TrataServicoWzinho();  // compares the stamp that the last reply announces for the first of them

// The operator chooses among the options of one kind, "AC" being 100: its position among all, or -1 and a refusal.
int MontaSelecionaListaProdutos(int tipo, const std::vector<OpcaoMenuOutros>&);
