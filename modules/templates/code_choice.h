// A drop-down list of "code - name" lines that keeps the rows behind them: credit lines, agreements, operators. Nothing
// is read back out of the line, so a code may have any width.
//
//   ListaCodigoNome<TOperadora> cbOperadora{{campo, mensagem}, pnCaptura, Msg(607), Msg(88)};
//   cbOperadora.Oferece(tabela, 0);  ...  cbOperadora.Escolhida().taxa
#pragma once

#include <algorithm>

#include "common/host_values.h"
#include "modules/templates/linked_field.h"

namespace modelo {

struct CodigoNome {
  std::string codigo, nome;
};

// Linha is a row with the texts `codigo` and `nome`. The field gets the chosen code, without its format; field 0: the
// form writes what it needs. The field's message refuses a list in which nothing is chosen.
template <class Linha = CodigoNome>
class ListaCodigoNome : public Rotulo, public ComboBox, public Ligacao {
 public:
  ListaCodigoNome(CampoLigado campo, Panel& painel, std::string rotulo, std::string dica)
      : Rotulo(painel, std::move(rotulo)), ComboBox(painel, {}, std::move(dica)), campo_(campo) {}
  std::size_t larguraNome = std::string::npos;  // a longer name is shown cut

  void Oferece(std::vector<Linha> linhas, int inicial = -1) {  // none is chosen, unless `inicial` names one
    linhas_ = std::move(linhas);
    Clear();
    for (auto& linha : linhas_) Items.emplace_back(linha.codigo + " - " + linha.nome.substr(0, larguraNome));
    if (inicial < int(Items.size())) ItemIndex = inicial;
  }
  // The POS has chosen: that row is taken and the list locked. Zeros in front do not count. False: there is none.
  bool Fixa(const std::string& codigo) {
    auto linha = std::ranges::find_if(
        linhas_, [&](auto& l) { return Trim(l.codigo) == Trim(codigo) || MesmoNumero(l.codigo, codigo); });
    if (linha == linhas_.end()) return false;
    ItemIndex = int(linha - linhas_.begin());
    Enabled = false;
    return true;
  }
  const Linha& Escolhida() const { return linhas_.at(std::size_t(ItemIndex)); }  // throws while none is

  void Preenche() override {}
  bool Valida(TFrmMod& form) override {
    return !Visible || Chosen() || !campo_.vazio || form.Recusa(campo_.vazio, *this, bxWarning);
  }
  bool Grava() override {
    return !Visible || !campo_.id || ::Grava(campo_.id, Chosen() ? RemoveFormato(Escolhida().codigo) : "");
  }

 private:
  const CampoLigado campo_;
  std::vector<Linha> linhas_;
};

}  // namespace modelo
