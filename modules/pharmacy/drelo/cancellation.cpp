// A sale is cancelled by its date and document, an effectuation by its code and the medicines that come back.
#include "modules/pharmacy/drelo/drelo.h"

namespace drelo {

// ---- of a sale

constexpr TDescritorTransacao TrnCancelamentoVenda{240, CANCELAMENTO, TrnCabecalho,
    {"3", TipoEntrada, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

struct TFrmCanc_Venda : TFrmTrnFarmacia {
  Corrigivel<EditValor> edValor{pnCaptura, kValorTotal};
  DataPedida edDtTransacao{pnCaptura};
  Corrigivel<> edNumDocumento{pnCaptura, NumeroDocumento(9)};

  TFrmCanc_Venda() : TFrmTrnFarmacia(1493, TrnCancelamentoVenda) {}
  void TrataAprovacao() override { TrataServicoA(); }
};
int FrmCanc_Venda(Form* chamador) { return CriaExecutaForm<TFrmCanc_Venda>(chamador); }

// ---- of an effectuation

constexpr int kPorMensagem = 16;
constexpr unsigned kCodigoBarras = KALVOR_RESPOSTA_PERGUNTA_1, kQuantidade = KALVOR_RESPOSTA_PERGUNTA_2;
constexpr TDescritorTransacao TrnCancelamentoPreAutorizacao{240, CANCELAMENTO, TrnCabecalho,
    {"7", DORSEL_CONVENIO_CODIGO, TipoEntrada, KALVOR_CARTAO, DORSEL_COD_AUTORIZACAO_PBM, KALVOR_DADOS_CAPTURADOS,
        {KALVOR_REPETIDOR, Tam(2)}, {kCodigoBarras, Tam(13), 1}, {kQuantidade, Tam(4), 1}}};
constexpr ColunaLista kDevolvidos[] = {Enviada(kCodigoBarras, ColunaCodigo(632, 641, 150)),
    Enviada(kQuantidade, ColunaQuantidade(DORSEL_PRODUTO_QTD_APROVADA))};

struct TFrmCapturaReceita_Mod : TFrmCapturaLista {
  TFrmCapturaReceita_Mod() : TFrmCapturaLista(1045, kDevolvidos, DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO) {
    sgListaProduto.Columns[0].Width = 50;
  }
};

class TFrmPreAutorizacao_Canc : public TFrmTrnCodAutorizaConv_Trn {
 public:
  TFrmPreAutorizacao_Canc() : TFrmTrnCodAutorizaConv_Trn(1493, TrnCancelamentoPreAutorizacao) {}
  bool ValidaCamposForm() override {
    if (!TFrmTrnCodAutorizaConv_Trn::ValidaCamposForm()) return false;
    auto devolvidos = Numero(edQtdeMedicamentos.Valor(), 0);  // more than one message holds are welcome
    return (devolvidos > 0 && devolvidos <= kMaxMedicamentos) ||
           Recusa(QuantidadeInvalida(kPorMensagem), edQtdeMedicamentos);
  }

 private:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !CabeListaDoPos()) return;
    if (!TemQuantidades(DORSEL_PRODUTO_QTD_APROVADA, ItensNoCampo(DORSEL_PRODUTO_CODIGO))) return void(Encerra(1593));
    if (!Confirmada<TFrmCapturaReceita_Mod>()) return void(Encerra(801));
    LimpaCamposDorsel();
    int total = int(NumeroDe(DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO));
    bool aprovada = true;
    for (int primeiro = 0; aprovada && primeiro < total; primeiro += kPorMensagem)
      aprovada = Envia(primeiro, std::min(total - primeiro, kPorMensagem));
    if (!aprovada) LimpaCamposDorsel();  // the refusal undoes the earlier messages too
    Encerra();
  }
  bool Envia(int primeiro, int quantos) {
    constexpr ItemMedicamento kCancelado[] = {
        {"Id=", DORSEL_PRODUTO_CODIGO, kSempre}, {"Q=", DORSEL_PRODUTO_QTD_APROVADA, kSempre}};
    Repete(quantos);
    pDescritorTrn[kCodigoBarras].occurrence = std::uint16_t(primeiro);  // where the group begins
    Grava(KALVOR_DADOS_CAPTURADOS, quantos);
    if (VerificaAutorizaTransacao() != 0) return false;
    auto medicamentos = TrataServico5();
    medicamentos.resize(std::min<std::size_t>(medicamentos.size(), quantos));
    GravaMedicamentos(medicamentos, kCancelado, devolvidos_);
    devolvidos_ += unsigned(medicamentos.size());
    return true;
  }

  CampoTela<> edQtdeMedicamentos{
      pnCaptura, {.campo = DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, .rotulo = 640, .dica = 126, .maximo = 2}};
  unsigned devolvidos_ = 0;  // that the replies have named, one behind the other
};
int FrmPreAutorizacao_Canc(Form* chamador) { return CriaExecutaForm<TFrmPreAutorizacao_Canc>(chamador); }

}  // namespace drelo
