// The shop's own goods that go with a sale: the operator picks them from the host's list and types their values.
#include <map>
#include <ranges>

#include "modules/acquirers/corvel/corvel.h"

namespace corvel {
namespace {

constexpr std::size_t kMaximoProdutos = 47;  // that fit their field
constexpr auto kSelecione = "Selecione o Produto ou Tecle Enter para prosseguir";
std::string ComEsc(const std::string& texto) { return texto + " / ESC - Cancela"; }

// The operator goes round a loop: choose a product, fill its open fields, and Enter on the last
// one stores the values in capturados_ and returns to the list. Nothing reaches the message fields
// until GravaCamposKalvor writes all the stored products together.
class TFrmCap_ProdLoj : public TFrmCaptura {
 public:
  Label lbProduto{pnCaptura, "Produto:"};
  ComboBox cbProdutos{pnCaptura, {}, ComEsc(kSelecione + (" " + Msg(1075))), &TFrmCap_ProdLoj::cbProdutosChange};
  Label lbQuantidade{pnCaptura, "QTDE:"};
  Edit edQuantidade{pnCaptura, 6, ComEsc("Informe a Quantidade e Tecle Enter"), PermiteNumerico_BS_Enter};
  Label lbUnidade{pnCaptura};
  Label lbValorUnitario{pnCaptura, "Valor Unitário:"_w};
  EditValor edValorUnitario{pnCaptura, 11, ComEsc("Informe o Valor Unitário e Tecle Enter"_w)};
  Label lbImposto{pnCaptura, "% IMPOSTO:"};
  EditValor edImposto{pnCaptura, 6, ComEsc("Informe a porcentagem do Imposto e Tecle Enter")};
  Label lbValorTotal{pnCaptura, "TOTAL:"};
  EditValor edValorTotal{pnCaptura, 12, ComEsc("Tecle Enter para Confirmar o Valor Total")};

  TFrmCap_ProdLoj() {
    lbTitulo.Caption = "PRODUTOS DO LOJISTA";
    // The items follow the order of ServicoL, so ItemIndex doubles as the index into it and as the
    // key of capturados_. Sorting the list would mix up products.
    for (auto& produto : modulo.ServicoL) cbProdutos.Items.emplace_back(produto.codigo + " - " + produto.descricao);
    for (auto* botao : {&btConfirma, &btRetorna}) botao->Hint = ComEsc(botao->Hint);
    edValorTotal.ReadOnly = true;
    btConfirma.Enabled = false;
    Oferece({});
  }

  void FormKeyPress(char& tecla) override {
    auto* ativo = ActiveControl();
    // Drops what is being typed for this product; values stored earlier stay.
    if (tecla == kEscape) {
      DesabilitaCampos();
    } else if (tecla == kEnter && ativo == &cbProdutos && !cbProdutos.Chosen()) {
      Volta(btConfirma);
    } else if (tecla == kEnter && std::ranges::count(edits_, ativo) > 0) {
      // The tax takes no part in the total, which is quantity times unit price.
      if (ativo == &edValorUnitario || ativo == &edImposto) CalculaTotal();
      // Searches backwards for the last field that can take the focus, as each product opens
      // different ones. Enter on an earlier field returns with the key left in place for the
      // normal handling.
      auto abertos = edits_ | std::views::reverse;
      if (ativo != *std::ranges::find_if(abertos, &Edit::CanFocus)) return;
      if (ValidaCamposProduto()) GravaProdutosLojista();
    } else {
      return;
    }
    tecla = kNone;
  }

  bool GravaCamposKalvor() override {
    std::string registros;
    for (auto& [linha, valores] : capturados_) {
      // Pads on the left to a fixed width. Two units at 1,50 without tax give 000002, 0000000300,
      // 0000000150 and 000000, with the total ahead of the unit price. The records follow the
      // list's order, since the map is sorted by line.
      auto digitos = [&](std::size_t i, int n) {
        return PreencherZerosEsquerda(valores[i], n).substr(0, std::size_t(n));
      };
      registros += modulo.ServicoL[linha].chave + digitos(kQuantidade, 6) + digitos(kTotal, 10) +
                   digitos(kValorUnitario, 10) + digitos(kImposto, 6);
    }
    return Grava(KALVOR_PRODUTOS, capturados_.empty() ? "" : std::to_string(capturados_.size()) + ";" + registros);
  }

 private:
  // The values index both edits_ and the stored arrays, so their order must match the initialiser
  // of edits_.
  enum Campo : std::size_t { kQuantidade, kValorUnitario, kImposto, kTotal, kCampos };

  void Oferece(const ProdutoLojista& produto) {
    for (auto* edit : edits_) edit->Clear();
    edQuantidade.Enabled = produto.quantidade;
    edValorUnitario.Enabled = produto.valorUnitario;
    edImposto.Enabled = produto.imposto;
    edValorTotal.Enabled = produto.total;
    lbUnidade.Caption = produto.quantidade ? produto.unidade : "";
  }
  void cbProdutosChange() {
    if (!cbProdutos.Chosen()) return DesabilitaCampos();
    auto linha = std::size_t(cbProdutos.ItemIndex);
    Oferece(modulo.ServicoL[linha]);
    // Choosing a stored product again brings its values back, so that they can be corrected.
    if (auto antes = capturados_.find(linha); antes != capturados_.end())
      for (std::size_t i = 0; i < kCampos; ++i) edits_[i]->SetText(antes->second[i]);
    Mostra(ComEsc("Tecle Enter para Informar/Alterar os Dados do Produto"));
  }
  void DesabilitaCampos() {
    cbProdutos.ItemIndex = -1;
    // The focus moves to the list before Oferece disables the edits, one of which may hold it.
    cbProdutos.SetFocus();
    Oferece({});
    btConfirma.Enabled = false;
    Mostra(ComEsc(kSelecione));
  }

  void CalculaTotal() {
    if (edQuantidade.Text().empty() || edValorUnitario.Text().empty()) return;
    // Works in cents: 3 units at 2,50 are 3 * 250 = 750, that is 7,50.
    edValorTotal.SetText(std::to_string(Numero(edQuantidade.Text(), 0) * Numero(edValorUnitario.Centavos(), 0)));
  }
  static long long Digitado(const Edit& edit) { return Numero(RemoveFormato(edit.Text()), 0); }
  bool ValidaCamposProduto() {
    // An open field that is empty or zero gets the focus and stops the saving. The total is
    // exempt, being calculated and read-only.
    for (auto* edit : edits_)
      if (edit != &edValorTotal && edit->Enabled && Digitado(*edit) == 0) return edit->SetFocus(), false;
    // A longer total would be cut to its first ten digits in the record, so the operator is sent
    // back to the unit price.
    constexpr long long kMaiorTotal = 9'999'999'999;  // of ten digits
    return Digitado(edValorTotal) <= kMaiorTotal || (edValorUnitario.SetFocus(), false);
  }
  void GravaProdutosLojista() {
    auto linha = std::size_t(cbProdutos.ItemIndex);
    // At the limit a new product is not stored, but one already in the map can still be changed.
    // Closed fields are stored empty.
    if (capturados_.size() < kMaximoProdutos || capturados_.contains(linha))
      for (std::size_t i = 0; i < kCampos; ++i)
        capturados_[linha][i] = edits_[i]->Enabled ? std::to_string(Digitado(*edits_[i])) : "";
    DesabilitaCampos();
  }

  const std::array<Edit*, kCampos> edits_{&edQuantidade, &edValorUnitario, &edImposto, &edValorTotal};
  std::map<std::size_t, std::array<std::string, kCampos>> capturados_;  // by their line in the list
};

}  // namespace

// A shop without products of its own goes on without seeing the form.
bool CapturaProdLoj() { return Estado<TCorvelMain>().ServicoL.empty() || Confirmada<TFrmCap_ProdLoj>(); }

}  // namespace corvel
