// A grid that the operator types into: a row for each cheque, a mask for each column. Enter goes through the cells, and
// leaves the grid behind the last one. Columns and rows count from 1; column 0 has the number of the row.
//
//   GradeDigitada sgCMC7{pnCaptura, {{"CMC7", 196, kMascaraCMC7}, kColunaValor}, quantos};
//   bool ValidaCamposForm() override { return sgCMC7.VerificaLinhas() && sgCMC7.VerificaSoma(sgCMC7.Soma(), total); }
#pragma once

#include <map>

#include "modules/templates/module_form.h"

namespace modelo {

struct ColunaDigitada {
  const char* titulo;
  int largura;
  const char* mascara;
  enum Conteudo { kDigitos, kValor, kData } conteudo = kDigitos;
};
inline constexpr auto kMascaraCMC7 = "000000000000000000000000000000";
inline constexpr ColunaDigitada kColunaValor{"Valor", 96, "CCCCCCCCCCCC", ColunaDigitada::kValor};

class GradeDigitada : public StringGrid {
 public:
  // `primeira` is the number that the first row shows. The boxes count from 1 all the same.
  GradeDigitada(Panel& painel, std::vector<ColunaDigitada> colunas, int linhas, int primeira = 1);

  // Enter in the last column. False: the cursor stays where this has left it. It may propose the next row's cells.
  std::function<bool(int linha)> aoFimDaLinha = [this](int linha) { return VerificaLinha(linha); };
  bool recusaValorZero = false;
  bool tabSai = false;  // otherwise Tab does nothing

  int Linhas() const { return RowCount - 1; }
  std::string Valor(int coluna, int linha);  // without its format: cents, DDMMYYYY
  long long Soma();                          // of the amounts, in cents
  void Vai(int coluna, int linha);
  void Trava(int coluna, int linha, const std::string& texto);  // what the POS has fixed

  // Each check that fails ends with its box and the cursor on the cell.
  bool VerificaLinha(int linha);  // every cell is filled, and a date is one
  bool VerificaLinhas();
  bool VerificaSoma(long long soma, const std::string& total, int coluna = 1);
  bool Erro(const std::string& texto, int coluna, int linha, const std::string& titulo = "Erro");  // false
  bool Volta(int coluna, int linha);  // the same behind a box of the form's own

 private:
  void Tecla(char& tecla);
  void RepoeTravadas();

  const std::vector<ColunaDigitada> colunas_;
  std::map<std::pair<int, int>, std::string> travadas_;
};

}  // namespace modelo
