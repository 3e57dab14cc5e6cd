#include "modules/templates/typed_grid.h"

namespace modelo {

GradeDigitada::GradeDigitada(Panel& painel, std::vector<ColunaDigitada> colunas, int linhas, int primeira)
    : StringGrid(painel, {{28}}), colunas_(std::move(colunas)) {
  Hint = Msg(1166);
  Editing = true;
  RowCount = std::max(linhas, 0) + 1;
  OnEnter = [this] { Vai(1, 1); };
  OnKeyPress = [this](char& tecla) { Tecla(tecla); };
  Vai(1, 1);
  Cell(0, 0) = "N.";
  for (int linha = 1; linha <= linhas; ++linha) Cell(0, linha) = std::to_string(primeira + linha - 1);
  for (auto& coluna : colunas_) {
    Cell(int(Columns.size()), 0) = coluna.titulo;
    Columns.push_back({coluna.largura, coluna.mascara});
  }
}

// ---- cells

std::string GradeDigitada::Valor(int coluna, int linha) {
  RepoeTravadas();
  return RemoveFormato(Cell(coluna, linha));
}
long long GradeDigitada::Soma() {
  long long soma = 0;
  for (int coluna = 1; coluna <= int(colunas_.size()); ++coluna)
    if (colunas_[coluna - 1].conteudo == ColunaDigitada::kValor)
      for (int linha = 1; linha <= Linhas(); ++linha) soma += Numero(Valor(coluna, linha), 0);
  return soma;
}
void GradeDigitada::Vai(int coluna, int linha) {
  Col = coluna;
  Row = linha;
}
void GradeDigitada::Trava(int coluna, int linha, const std::string& texto) {
  Cell(coluna, linha) = travadas_[{coluna, linha}] = texto;
}
void GradeDigitada::RepoeTravadas() {  // the Delete key passes no filter
  for (auto& [onde, texto] : travadas_) Cell(onde.first, onde.second) = texto;
}

void GradeDigitada::Tecla(char& tecla) {
  RepoeTravadas();
  if (tecla == kTab && tabSai) return;
  if (tecla == kTab || (tecla != kEnter && travadas_.contains({Col, Row}))) tecla = kNone;
  if (colunas_[Col - 1].conteudo == ColunaDigitada::kValor) {
    auto& celula = Cell(Col, Row);
    FiltraValor(celula, tecla);
    if (tecla == kEnter) celula = EmReais(RemoveFormato(celula));
  }
  if (tecla != kEnter) return;
  if (Col < int(colunas_.size())) {
    ++Col;
  } else if (aoFimDaLinha(Row)) {
    if (Row >= Linhas()) return;  // the Enter goes on to the next control
    Vai(1, Row + 1);
  }
  tecla = kNone;
}

// ---- checks

bool GradeDigitada::VerificaLinha(int linha) {
  int quantas = int(colunas_.size()), vazias = 0;
  for (int coluna = 1; coluna <= quantas; ++coluna) vazias += Valor(coluna, linha).empty();
  auto texto = Formata("A linha dos dados do Cheque %d não foi preenchida"_w, {linha});
  if (vazias == quantas) return Erro(texto + ".", 1, linha);
  if (vazias > 0) return Erro(texto + " corretamente.\n\rPreencha-a novamente.", 1, linha);
  for (int coluna = 1; coluna <= quantas; ++coluna) {
    auto conteudo = colunas_[coluna - 1].conteudo;
    if (conteudo == ColunaDigitada::kData && !ParseDate(Valor(coluna, linha)))
      return Erro("A data digitada é inválida."_w, coluna, linha, "Erro - Data Inválida"_w);
    if (conteudo == ColunaDigitada::kValor && recusaValorZero && Numero(Valor(coluna, linha), 0) == 0)
      return Erro(Formata("O valor do cheque %d informado está incorreto"_w, {linha}), coluna, linha,
          "Erro - Valor Inválido"_w);
  }
  return true;
}
bool GradeDigitada::VerificaLinhas() {
  for (int linha = 1; linha <= Linhas(); ++linha)
    if (!VerificaLinha(linha)) return false;
  return true;
}
bool GradeDigitada::VerificaSoma(long long soma, const std::string& total, int coluna) {
  return soma == Numero(RemoveFormato(total), 0) || Erro(Msg(1182), coluna, 1);
}

static bool AbreAte(Panel& painel, const Control& alvo) {  // a form locks its panels while it checks
  for (auto* c : painel.Controls()) {
    auto* interno = dynamic_cast<Panel*>(c);
    if (c == &alvo || (interno && AbreAte(*interno, alvo))) return painel.Enabled = true;
  }
  return false;
}
bool GradeDigitada::Erro(const std::string& texto, int coluna, int linha, const std::string& titulo) {
  MsgBox(texto, titulo, bxError);
  return Volta(coluna, linha);
}
bool GradeDigitada::Volta(int coluna, int linha) {
  AbreAte(Owner(), *this);
  SetFocus();
  Vai(coluna, linha);
  return false;
}

}  // namespace modelo
