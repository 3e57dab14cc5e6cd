// Pague Fácil: six queries narrow a bill down to its values, by segment, state, company, product and the customer's
// entry. Then it is paid in cash, by card or from an account.
#pragma once

#include "modules/banking/jasko/forms.h"

namespace jasko {

// ---- what the host offers

struct CampoDaEntrada {
  std::string rotulo;
  char tipo;  // 'N' digits; 'X' letters, digits, comma and point; otherwise letters
  bool redigita;
  int tamanho;  // 0: any
};
struct ItemPagueFacil {
  std::string codigo, nome = {};            // of a value, its cents and no name
  std::vector<CampoDaEntrada> campos = {};  // of an entry: how the company knows its customer
};

enum PassoPagueFacil { kSegmentos = 1, kEstados, kEmpresas, kProdutos, kEntradas, kValores };  // the sub-functions

struct TabelaPagueFacil {
  std::vector<ItemPagueFacil> itens;
  std::string minimo, maximo, tarifa;  // of the values

  bool TrataServicoQ_028(PassoPagueFacil);  // adds the page of the last reply. True: another one follows
  bool TrataServicoQ_PagueFacil_Entrada();  // the entries come in one reply. False: it cannot be read
};
std::string TrataServicoM_PagueFacil();  // the host's message in one line, or ""

// ---- screens

int FrmCapturaSequencia_Mod(const std::vector<CampoDaEntrada>&);  // mrOk: KALVOR_DADOS_CAPTURADOS has both typings
int FrmPagtoGrupo6PagueFacil_Mnu(Form* chamador, const TabelaPagueFacil& valores);

}  // namespace jasko
