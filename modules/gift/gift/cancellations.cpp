// Cancellations of card sales, of the operations with a gift card, and of its activation.
#include "modules/gift/gift/gift.h"
#include "modules/templates/cancellation_forms.h"

namespace gift {

// ---- card sales

constexpr TDescritorTransacao TrnCancelamento{54, CANCELAMENTO, TrnInicioCancelamento,
    {{DORSEL_CPF_CNPJ, "DOC:"}, KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas}};
constexpr TDescritorTransacao TrnCancelamentoCredito{54, CANCELAMENTO, TrnCancelamento,
    {KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"}, kChip}};
constexpr TDescritorTransacao TrnCancelamentoDebito{35, CANCELAMENTO, TrnCancelamento,
    {kChip, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_SUPERVISOR, "SUPERVISOR:"}, {KALVOR_TIPO_DEBITO, "TCARTAO:"},
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {KALVOR_CPF_CNPJ, "CPF:"}, {KALVOR_BLOCO_SENHA, "SNH:"}}};

int FrmCrd_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrd_Cnc<TFrmCnc_Trn, TrnCancelamentoCredito>>(chamador); }

class TFrmDeb_Cnc : public TFrmCnc_Trn {
 public:
  TFrmDeb_Cnc() { Inicia(466, TrnCancelamentoDebito, 22); }
  bool GravaCamposKalvor() override { return TFrmCnc_Trn::GravaCamposKalvor() && GravaCartaoDoForm(); }

 private:
  // The customer's document stands for the card, behind the first digits that the host has named.
  bool GravaCartaoDoForm() override {
    if (!PeloDocumento()) return true;
    if (!documento_.empty()) Grava(KALVOR_DATA_VENCIMENTO, documento_);
    Secret cartao = Trecho(documento_.empty() ? "" : bin_ + documento_, 1, 19);
    cartao.resize(20, '\0');
    return Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "2"}, {KALVOR_CARTAO, cartao}});
  }
  const Secret documento_ = Trim(LeCampo(KALVOR_CARTAO));
  const std::string bin_ = VerificaServico5String("BIN:");
};
int FrmDeb_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDeb_Cnc>(chamador); }

// ---- operations with a gift card

constexpr TDescritorTransacao TrnCancelamentoRecargaGift{
    247, CANCELAMENTO, TrnCancelamentoGift, {{KALVOR_BLOCO_SENHA, "SNH:"}}};
constexpr TDescritorTransacao TrnCancelamentoSaqueGift{247, CANCELAMENTO, TrnCancelamentoGift, {KALVOR_BLOCO_SENHA}};

struct TFrmRecargaGift_Cnc : TFrmCnc_Trn {
  TFrmRecargaGift_Cnc() { Inicia(2018, TrnCancelamentoRecargaGift, kCancelaRecargaGift); }
};
struct TFrmVendaGift_Cnc : TFrmCnc_Trn {
  TFrmVendaGift_Cnc() { Inicia(2017, TrnCancelamentoVendaGift, kCancelaCompraGift); }
};
struct TFrmSaqueGift_Cnc : TFrmCnc_Trn {
  TFrmSaqueGift_Cnc() { Inicia(2214, TrnCancelamentoSaqueGift, kCancelaSaqueGift); }
};
struct TFrmDevolucao_Cnc : TFrmOperacao_Trn<TFrmCnc_Trn> {
  TFrmDevolucao_Cnc() : TFrmOperacao_Trn("33", "18") { Inicia(2445, TrnCancelamentoVendaGift, kCancelaDevolucaoGift); }
};
int FrmRecargaGift_Cnc(Form* chamador) { return CriaExecutaForm<TFrmRecargaGift_Cnc>(chamador); }
int FrmVendaGift_Cnc(Form* chamador) { return CriaExecutaForm<TFrmVendaGift_Cnc>(chamador); }
int FrmSaqueGift_Cnc(Form* chamador) { return CriaExecutaForm<TFrmSaqueGift_Cnc>(chamador); }
int FrmDevolucao_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDevolucao_Cnc>(chamador); }

// ---- an activation. Its document begins with its network

constexpr TDescritorTransacao TrnCancelamentoAtivacaoGift{
    247, CANCELAMENTO, TrnCancelamentoGift, {{DORSEL_CODIGO_EAN, "PRODGIFT:"}}};

class TFrmAtivacaoGift_Cnc : public TFrmCnc_Trn {
 public:
  TFrmAtivacaoGift_Cnc() {
    Inicia(2270, TrnCancelamentoAtivacaoGift);
    edNumDocumento.MaxLength = 13;
    EsqueceListaDeEAN();
  }
  bool GravaCamposKalvor() override {
    if (!TFrmCnc_Trn::GravaCamposKalvor()) return false;
    auto rede = Trecho(edNumDocumento.Valor(), 1, 4);
    auto codigo = Numero(rede, 0);
    bool comProduto = codigo == kFastPin || LeCampo(DORSEL_CONSULTA_EAN) == "1";
    if (comProduto && !RealizaColetaEANUPCCancelamentoAtivacaoCartaoGift()) return Encerra();
    if (comProduto || codigo == kZEV || codigo == kOGloba) Grava(KALVOR_REDE_DESTINO, rede);
    return Grava(KALVOR_GRUPO_PAGAMENTO, "14");
  }

 private:
  static bool RealizaColetaEANUPCCancelamentoAtivacaoCartaoGift() {
    GravaAudit(0, "Coleta EAN/UPC Incomm - Cancelamento Ativação Gift."_w);
    auto ean = FrmColetaCampoEAN();
    if (ean) return ean->empty() || Grava(DORSEL_CODIGO_EAN, *ean);
    return AuditaENega(
        "Erro Finalizado Operador: RealizaSelecaoFormaEntradaCancelamentoAtivacaoCartaoGift.", 801, 2295);
  }
};
int FrmAtivacaoGift_Cnc(Form* chamador) { return CriaExecutaForm<TFrmAtivacaoGift_Cnc>(chamador); }

}  // namespace gift
