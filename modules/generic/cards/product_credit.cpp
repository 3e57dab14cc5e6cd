// The credit sale of a product out of a list that came with the card, and its cancellation.
#include <algorithm>

#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnVendaCreditoProduto{56, MERCADORIA,
    {"", KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_TIPO_FINANCIAMENTO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_PARCELAS, KALVOR_TAXA_SERVICO, KALVOR_DATA_VENCIMENTO_CARTAO, "0",
        {DORSEL_VALOR_ENTRADA, 4}, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA, KALVOR_COD_AUTORIZACAO,
        {DORSEL_CODIGO_PLANO, "CPLANO:"}, {"PRODC:", JUNTO}, {DORSEL_CODIGO_PRODUTO, ','},
        {KALVOR_DADOS_CAPTURADOS, ','}, {DORSEL_QTD_PRODUTOS, JUNTO}, "", kIdentificacao, kTrilhas, kChip}};
constexpr TDescritorTransacao TrnCancVendaCreditoProduto{
    54, CANCELAMENTO, TrnInicioCancelamento, {KALVOR_CODIGO_SEGURANCA, "TRN:7", kIdentificacao, kTrilhas, kChip}};

// ---- the sale

// The last record "A": three characters, the number of products, and for each its code, the length of its description
// and that. A zero byte ends a column early.
static std::vector<Item> TrataServicoX() {
  constexpr std::size_t kMaximo = 20;
  constexpr long long kRegistros = 127;
  auto coluna = [](Registro& r, long long tamanho) {
    auto texto = Trecho(r.dados, r.posicao + 1, r.posicao + std::size_t(std::max(tamanho, 0LL)));
    r.posicao += texto.size();
    return texto.substr(0, texto.find('\0'));
  };
  std::vector<Item> produtos;
  for (unsigned i = 0; i < std::min(NumeroDe(KALVOR_QTD_SERVICO_X), kRegistros); ++i) {
    Registro r{{}, 4};
    KalvorLeCampoMaxLen(KALVOR_REGISTROS_SERVICO, i, r.dados);
    if (!r.dados.starts_with('A')) continue;
    produtos.clear();
    for (auto n = Numero(r(2), 0); n > 0 && !r.Acabou() && produtos.size() < kMaximo; --n) {
      auto codigo = coluna(r, 7);
      produtos.push_back(PreencherBrancosDireita(codigo, 7) + " - " + coluna(r, Numero(r(2), 0)));
    }
  }
  return produtos;
}

struct TFrmVenda_CreditoProduto : TFrmAdc_Mod {
  Label lbProduto{pnCaptura, Msg(1220)};
  ComboBox cbProdutos{pnCaptura, TrataServicoX(), Msg(939) + " " + Msg(1075) + " / " + Msg(1449)};
  Label lbQuantidade{pnCaptura, Msg(642)};
  Edit edQuantidade{pnCaptura, 6, Msg(1450) + " / " + Msg(1449)};

  TFrmVenda_CreditoProduto() {
    lbTitulo.Caption = Msg(1448);
    pDescritorTrn = TrnVendaCreditoProduto;
    Preenche(edQuantidade, "1");
  }
  bool ValidaCamposForm() override { return cbProdutos.Chosen() || Recusa(939, cbProdutos); }
  bool GravaCamposKalvor() override {
    auto item = cbProdutos.Text();
    Limpa({KALVOR_DADOS_CAPTURADOS});
    return TFrmAdc_Mod::GravaCamposKalvor() &&
           Grava({{DORSEL_CODIGO_PRODUTO, RemoveFormato(Trecho(item, 1, 7))},
               {DORSEL_DESCRICAO_PRODUTO_ESCOLHIDO, Trim(Trecho(item, 11, 70))},
               {DORSEL_QTD_PRODUTOS, edQuantidade.Text()}, {KALVOR_TIPO_FINANCIAMENTO, "23"}});
  }
};
int FrmVenda_CreditoProduto(Form* chamador) {
  if (NumeroDe(KALVOR_QTD_SERVICO_X) > 0) return CriaExecutaForm<TFrmVenda_CreditoProduto>(chamador);
  NegaPedido(1239);
  return mrOk;
}

// ---- its cancellation

struct TFrmCancVenda_CreditoProdutoTrn : modelo::TFrmCnc_Trn<TFrmAdc_Mod> {
  TFrmCancVenda_CreditoProdutoTrn() {
    bCapturaSenha = edNumDocumento.reabre = true;
    edDtTransacao.confereTravada = false;
    edNumDocumento.MaxLength = 9;
  }
  bool ValidaCamposForm() override { return edDtTransacao.Valida(*this) && edNumDocumento.Valida(*this); }
};
struct TFrmCancVenda_CreditoProduto : TFrmCrd_Cnc<TFrmCancVenda_CreditoProdutoTrn, TrnCancVendaCreditoProduto> {};
int FrmCancVenda_CreditoProduto(Form* chamador) { return CriaExecutaForm<TFrmCancVenda_CreditoProduto>(chamador); }

}  // namespace generico
