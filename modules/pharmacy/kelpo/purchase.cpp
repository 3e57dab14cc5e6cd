// The purchase of the products that the POS lists, and its cancellation.
#include "common/decimals.h"
#include "common/host_values.h"
#include "modules/pharmacy/kelpo/kelpo.h"

namespace kelpo {

// ---- purchase

constexpr TDescritorTransacao TrnCompraProduto{240, MERCADORIA, TrnCabecalho,
    {"02", DORSEL_QTD_PRODUTOS, {KALVOR_REPETIDOR, Tam(3)}, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD,
        DORSEL_PRODUTO_VALOR_UNITARIO}};
constexpr unsigned kQtdeMaxima = DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO;  // as the consultation answered it

static bool VerificaParametrosVenda() {
  auto produtos = NumeroDe(DORSEL_QTD_PRODUTOS);
  return produtos >= 1 && produtos <= NumeroDe(kQtdeMaxima) && produtos == ItensNoCampo(DORSEL_PRODUTO_CODIGO);
}

static std::string Pecas(int item) { return SemCasas(Trim(LeCampo(DORSEL_PRODUTO_QTD, item))); }
// In cents. What the POS leaves out counts as 0. Below 0: what it gave is no number, and the host would hear of a
// product for 0,00.
static long long Total(int item) {
  auto numero = [](const std::string& texto) { return texto.empty() ? 0 : Numero(texto, -1); };
  auto quantidade = numero(Pecas(item));
  auto unitario = numero(Decimal(LeCampo(DORSEL_PRODUTO_PRECO, item), 2).Digits());
  long long total = 0;
  bool certo = quantidade >= 0 && unitario >= 0 && !__builtin_mul_overflow(unitario, quantidade, &total);
  return certo ? total : -1;
}

static void TrataServicoQ_TipoRegistro16_DadosPedidos() {
  Leitor pedido{UltimoServicoQ("016")};
  int tamanho = pedido.Quantidade(2);
  if (tamanho == 0) return;
  Grava(DORSEL_COD_AUTORIZACAO_PBM, pedido.Le(tamanho));
  // The POS keeps what it knows where a column is blank, or cut.
  auto valor = pedido.Le(12), data = pedido.Le(8), hora = pedido.Le(6);
  if (valor.size() == 12 && Dito(valor)) Grava(DORSEL_VALOR_TOTAL, Dollar(valor));
  if (data.size() == 8 && Dito(data)) Grava(DORSEL_DATA_TRANSACAO, data);
  if (hora.size() == 6 && !Trim(hora).empty()) Grava(DORSEL_HORA, hora);
}
static void TrataServicoQ_NSUAutorizador() {
  for (auto [codigo, campo] : {std::pair{"011", DORSEL_NUM_DOCUMENTO}, {"022", DORSEL_DADOS_CANCELAMENTO}})
    if (auto nsu = UltimoServicoQ(codigo).substr(0, 12); !nsu.empty()) Grava(campo, nsu);
}

class TFrmCapturaProdutos_Mod : public TFrmTrnFarmacia {
 public:
  TFrmCapturaProdutos_Mod() : TFrmTrnFarmacia(1448, TrnCompraProduto) {
    Repete(produtos_);
    sgListaProduto.SetRow(0, {Msg(1306), Msg(1337), Msg(1338), Msg(1487), Msg(1488)});
    sgListaProduto.RowCount = produtos_ + 1;
    for (int i = 0; i < produtos_; ++i) sgListaProduto.SetRow(i + 1, Linha(i));
  }
  void FormActivate() override {}                         // the operator looks at the list
  void btRetornaClick() override { ModalResult = mrOk; }  // ends the request, with the answer that stands ready
  bool GravaCamposKalvor() override {
    constexpr unsigned kCampos[] = {
        DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_PRECO, DORSEL_PRODUTO_VALOR_UNITARIO};
    for (int i = 0; i < produtos_; ++i)
      for (int coluna = 1; unsigned campo : kCampos) {
        auto& celula = sgListaProduto.Cell(coluna, i + 1);
        Grava(campo, coluna++ < kValorUnitario ? celula : RemoveFormato(celula), i);
      }
    return Grava({{DORSEL_OPERACAO, "02"}, {DORSEL_QTD_PRODUTOS, produtos_}});
  }

 private:
  static constexpr int kValorUnitario = 3;  // the first column with an amount
  static std::vector<std::string> Linha(int i) {
    auto unitario = Decimal(LeCampo(DORSEL_PRODUTO_PRECO, i), 2).Digits();
    return {std::to_string(i + 1), PreencherZerosEsquerda(Trim(LeCampo(DORSEL_PRODUTO_CODIGO, i)), 8),
        PreencherZerosEsquerda(Pecas(i), 2), Dollar(unitario), Dollar(std::to_string(Total(i)))};
  }
  void TrataAprovacao() override {
    GuardaInformacoesGerais();
    TrataServicoQ_TipoRegistro16_DadosPedidos();
    TrataServicoQ_NSUAutorizador();
  }

  const int produtos_ = int(NumeroDe(DORSEL_QTD_PRODUTOS));
  CampoTela<> edQtdeMaxProdutos{pnCaptura, {.campo = kQtdeMaxima, .rotulo = 1333, .maximo = 2}};
  CampoTela<> edQtdeProdutos{pnCaptura, {.campo = DORSEL_QTD_PRODUTOS, .rotulo = 1486, .maximo = 2}};
  Panel pnCapProd{pnCaptura};
  StringGrid sgListaProduto{pnCapProd, {{40}, {100}, {75}, {100}, {100}}};
};
void CompraProdutos(TFrmMod& menu) {
  if (!VerificaParametrosVenda()) {
    menu.Caixa(QuantidadeInvalida(int(QtdemaxProdutosCompra())));
    return void(menu.Encerra(1311));
  }
  auto produtos = unsigned(NumeroDe(DORSEL_QTD_PRODUTOS));
  if (!TemQuantidades(DORSEL_PRODUTO_QTD, produtos)) return void(menu.Encerra(1311));
  for (unsigned i = 0; i < produtos; ++i)
    if (Total(i) < 0) return void(menu.Encerra(1309));
  CriaExecutaForm<TFrmCapturaProdutos_Mod>(&menu);
}

// ---- cancellation

constexpr TDescritorTransacao TrnCancelamentoProduto{240, CANCELAMENTO, TrnCabecalho,
    {"03", DORSEL_COD_AUTORIZACAO_PBM, DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 9}, {DORSEL_VALOR_TOTAL, 4}}};

struct TFrmProduto_Cnc : TFrmTrnFarmacia {
  Corrigivel<EditValor> edValor{pnCaptura, kValorTotal};
  DataPedida edDtTransacao{pnCaptura};
  Corrigivel<> edNumDocumento{pnCaptura, NumeroDocumento(12)};
  Corrigivel<> edNumPedido{
      pnCaptura, {.campo = DORSEL_COD_AUTORIZACAO_PBM, .rotulo = 1492, .dica = 1490, .maximo = 12, .vazio = 1491}};

  TFrmProduto_Cnc() : TFrmTrnFarmacia(1493, TrnCancelamentoProduto) {}
  bool GravaCamposKalvor() override { return Grava(DORSEL_OPERACAO, "03") && TFrmTrnFarmacia::GravaCamposKalvor(); }
};
void CancelaCompra(TFrmMod& menu) {
  if (!PermiteCancelamento()) return void(menu.Encerra(1497));
  CriaExecutaForm<TFrmProduto_Cnc>(&menu);
}

}  // namespace kelpo
