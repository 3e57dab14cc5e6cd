// Golden Farma: a purchase on a pre-authorisation, whose query tells the medicines that it covers.
#include "modules/pharmacy/hobra/hobra.h"

namespace hobra {

constexpr Regras kPreAutorizacao{
    .campo = DORSEL_COD_AUTORIZACAO_PBM, .rotulo = 561, .dica = 36, .maximo = 8, .vazio = 329};

// ---- the query

// Many of these fields only carry the network's columns to the POS: their names say nothing here.
constexpr ColunaRegistro kCabecalho[] = {
    {2, DORSEL_DEPENDENTE_CODIGO, kSempre}, {1, DORSEL_EXISTE_RECEITA, kSempre}, {8, DORSEL_COD_AUTORIZACAO_PBM}};
constexpr ColunaRegistro kItem[] = {{13, DORSEL_PRODUTO_CODIGO}, {2, DORSEL_PRODUTO_TIPO_CONSELHO},
    {1, DORSEL_MEDICAMENTO_DADOS}, {1, DORSEL_PRODUTO_MANIPULADO}, {4, DORSEL_PRODUTO_DESCRICAO_PDV, kComoEstiver},
    {5, DORSEL_PRODUTO_QTD_RECEITA}, {5, DORSEL_PRODUTO_QTD_APROVADA},
    {4, DORSEL_PRODUTO_VALOR_ABATIDO, kSempre, "0000"}, {4, DORSEL_PRODUTO_PERCENTUAL_REPOSICAO, kSempre, "0000"},
    {10, DORSEL_PRODUTO_VALOR_UNITARIO}, {10, DORSEL_PRODUTO_PRECO_LIQUIDO}, {2, DORSEL_CODIGO_UF},
    {8, DORSEL_DATA_RECEITA}, {4, DORSEL_CODIGO_EAN}, {10, DORSEL_PRODUTO_VALOR_REPASSE},
    {14, DORSEL_CODIGO_FORNECEDOR}, {1, DORSEL_VALOR_PAGO, kComBrancos}, {2, DORSEL_PRODUTO_TIPO},
    {8, DORSEL_RECEITA_DADOS}, {3, DORSEL_MEDICAMENTO_CODIGO_ITEM}, {8, DORSEL_CHEQUE_VENCIMENTO},
    {1, DORSEL_PRODUTO_SEQUENCIA}, {5, DORSEL_CONVENIO_CODIGO}, {5, DORSEL_VALOR_FORMA_PAGAMENTO}};
constexpr ColunaRegistro kBlocoManipulado[] = {
    {200, DORSEL_PRODUTO_DADOS_OPERADORA, kSempre}, {10, DORSEL_PRODUTO_PRECO_FABRICA, kSempre}};

static void TrataServicoQ_061_DadosProdutos() {
  auto dados = ServicoQ("061");
  if (dados.empty()) return;
  Leitor registro{dados};
  registro.Grava(kCabecalho);
  int itens = registro.Quantidade(2, DORSEL_QTD_PRODUTOS);
  std::vector<Dados> medicamentos;
  while (std::ssize(medicamentos) < itens && registro.Cabe(kItem)) {
    bool manipulado = registro.Espia(16, 1) == "1";
    auto& medicamento = medicamentos.emplace_back(registro.Le(kItem));
    if (manipulado)
      for (auto& dado : registro.Le(kBlocoManipulado)) medicamento.push_back(dado);
  }
  GravaLista(medicamentos, itens);
}

constexpr TDescritorTransacao TrnPreAutorizacaoPBM{
    240, SEM_VALOR, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, DORSEL_COD_AUTORIZACAO_PBM}};
struct TFrmPreGoldenParmaPBM_Crd : TFrmTrnGenerico_Mod {
  TFrmPreGoldenParmaPBM_Crd() : TFrmTrnGenerico_Mod(1272, TrnPreAutorizacaoPBM) {}
  void TrataRespostaTransacao() override { TrataServicoQ_061_DadosProdutos(); }
  CampoTela<> edCodigoPreAutorizacao{pnCaptura, kPreAutorizacao};
};

// ---- the purchase

constexpr TDescritorTransacao TrnCompraCreditoPBM{240, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_PARCELAS,
        DORSEL_COD_AUTORIZACAO_PBM, DORSEL_QTD_PRODUTOS, {KALVOR_REPETIDOR, Tam(6)}, DORSEL_PRODUTO_CODIGO,
        DORSEL_MEDICAMENTO_DADOS, DORSEL_PRODUTO_MANIPULADO, DORSEL_PRODUTO_QTD_RECEITA, DORSEL_PRODUTO_VALOR_UNITARIO,
        DORSEL_PRODUTO_PRECO_LIQUIDO}};
struct TFrmVis_Crd_SJuros : TFrmTrnGenerico_Mod {
  TFrmVis_Crd_SJuros() : TFrmTrnGenerico_Mod(2235, TrnCompraCreditoPBM) {}
  bool GravaCamposKalvor() override {
    return TFrmTrnGenerico_Mod::GravaCamposKalvor() &&
           Grava({{DORSEL_NUM_PARCELAS, "0"}, {DORSEL_TIPO_PARCELAMENTO, "4"}});
  }
  CampoTela<EditValor> edValor{pnCaptura, kValorTotal};
  CampoTela<> edCodPreAutorizacao{pnCaptura, kPreAutorizacao};
  QtdeMedicamentos edQtdeMedicamentos{pnCaptura,
      {.campo = DORSEL_QTD_PRODUTOS, .rotulo = 640, .dica = 126, .maximo = 2, .zero = 2234},
      {.captura = FrmCapturaListaMedicamentosGoldenFarma_Mod,
          .quantidade = DORSEL_PRODUTO_QTD_RECEITA,
          .voltaAoMenu = true}};
};

// ---- the cancellation, and the menu

constexpr TDescritorTransacao TrnCancelamentoGoldenFarma{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO,
        DORSEL_DATA_TRANSACAO}};
struct TFrmCancelamentoGoldenFarma : TFrmTrnGenerico_Mod {
  TFrmCancelamentoGoldenFarma() : TFrmTrnGenerico_Mod(536, TrnCancelamentoGoldenFarma) {}
  bool ValidaCamposForm() override {
    return edValor.Valida(*this) && edDtTransacao.Valida(*this) && edNumDocumento.Valida(*this);
  }
  CampoTela<EditValor> edValor{pnCaptura, kValorTotal};
  CampoTela<> edNumDocumento{
      pnCaptura, {.campo = DORSEL_NUM_DOCUMENTO, .rotulo = 568, .dica = 18, .maximo = 9, .vazio = 846}};
  DataDaVenda edDtTransacao{pnCaptura};
};

constexpr Operacao kOperacoes[] = {
    {1268, 1, CriaExecutaForm<TFrmPreGoldenParmaPBM_Crd>},
    {1180, 2, CriaExecutaForm<TFrmVis_Crd_SJuros>},
    {336, 3, CriaExecutaForm<TFrmCancelamentoGoldenFarma>},
};
struct TFrmHobraGoldenFarma_Mnu : TFrmOperacoes_Mnu {
  TFrmHobraGoldenFarma_Mnu() : TFrmOperacoes_Mnu(2233, kOperacoes) {}
};
int FrmHobraGoldenFarma_Mnu(Form* chamador) { return CriaExecutaForm<TFrmHobraGoldenFarma_Mnu>(chamador); }

}  // namespace hobra
