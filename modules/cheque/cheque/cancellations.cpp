// A guarantee is cancelled.
#include "modules/cheque/cheque/cheque_form.h"

namespace cheque {

// ---- message 112: by the guarantee's document, its date and the cheque

struct TFrmCnc_Trn : TFrmPedido_Mod {
  static constexpr std::size_t kMaiorRG = 14;
  Label lbNumDocumento{pnCaptura, Msg(568)};
  Ligado<Edit> edNumDocumento{DORSEL_NUM_DOCUMENTO, pnCaptura, 9, Msg(261), PermiteNumerico_BS_Enter};
  Label lbDtTransacao{pnCaptura, Msg(564)};
  MaskEdit edDataTransacao{pnCaptura, DATA, Msg(37)};
  Label lbMotivo{pnCaptura, Msg(1136)};
  Edit edMotivo{pnCaptura, 3, Msg(1137), PermiteNumerico_BS_Enter};
  Label lbRGGar{pnCaptura, Msg(580)};
  Edit edRGGar{pnCaptura, kMaiorRG, Msg(42)};
  DadosDoCheque dados{pnCaptura, opcao};

  explicit TFrmCnc_Trn(const TDescritorTransacao& trn) {
    pDescritorTrn = trn;
    lbTitulo.Caption = Msg(465);
    dados.Mostra(
        modulo.iTipoDadosCheque == DadosCheque::kPrimeiraLinha ? DadosCheque::kPrimeiraLinha : DadosCheque::kCMC7);
  }
  // The POS's first line counts when it begins with `primeiro` and no CMC7 came.
  void Inicia(unsigned primeiro, std::initializer_list<ItemCheque*> itens) {
    edValor.Preenche();
    edNumDocumento.Preenche();
    PropoeData(edDataTransacao, DORSEL_DATA_TRANSACAO);
    auto cmc7 = LeCampo(DORSEL_CMC7);
    if (modelo::CMC7DigitadoNoPos()) cmc7.erase(0, cmc7.find(':') + 1);  // the mark: it was guaranteed without
    Preenche(dados.edCMC7, cmc7);
    if (!dados.edCMC7.Enabled || LeCampo(primeiro).empty()) return;
    for (auto* item : itens) Preenche(*item, LeCampo(item->campo));
    if (!dados.edCheque.Enabled) Preenche(dados.edC3, LeCampo(DORSEL_C3));
  }
  bool ValidaCamposForm() override {
    if (!edValor.Valida(*this)) return false;
    if (edNumDocumento.Valor().empty()) return Reabre(281, edNumDocumento);
    if (edDataTransacao.Enabled && !ParseDate(edDataTransacao.Text())) return Recusa(787, edDataTransacao, bxWarning);
    if (edMotivo.Visible && edMotivo.Text().empty()) return Recusa(1138, edMotivo);
    return dados.PorCMC7() ? Exige(*this, dados.edCMC7, dados.minimoCMC7) : dados.Valida(*this);
  }
  bool GravaCheque(const std::string& primeiraLinha) {
    auto entrada = dados.PorCMC7() ? "0" : "2";
    if (dados.PorCMC7()) Grava(DORSEL_CMC7, dados.edCMC7.Valor());
    GravaTexto(kTipoEntradaCheque, entrada);
    GravaTexto(kDadosCheque, dados.PorCMC7() ? dados.edCMC7.Valor() : primeiraLinha);
    return Grava({{KALVOR_SUBFUNCAO, "7"}, {DORSEL_TIPO_ENTRADA_CLIENTE, entrada},
        {DORSEL_NUM_DOCUMENTO, edNumDocumento.Valor()},
        {DORSEL_DATA_TRANSACAO, RemoveFormato(edDataTransacao.Text())}});
  }
};

constexpr TDescritorTransacao TrnCancelamentoGarantiaCheque{112, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_DADO_DA_MENSAGEM, KALVOR_SUBFUNCAO, Linha(kTipoEntradaCheque),
        Linha(kDadosCheque), DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO, Linha("CHQ11:", kMotivoCancelamento)}};

struct TFrmCancGarantia_Mod : TFrmCnc_Trn {
  TFrmCancGarantia_Mod() : TFrmCnc_Trn(TrnCancelamentoGarantiaCheque) { edValor.Visible = edRGGar.Visible = false; }
  void IniciaCamposForm() override {
    Inicia(DORSEL_COMPENSACAO,
        {&dados.edCompensacao, &dados.edBanco, &dados.edAgencia, &dados.edConta, &dados.edDigito, &dados.edCheque});
  }
  bool GravaCamposKalvor() override {
    GravaTexto(kMotivoCancelamento, PreencherZerosEsquerda(edMotivo.Text(), 3));
    return GravaCheque(RegistroSimples(dados.Itens())) &&
           Grava({{KALVOR_REDE_DESTINO, kRedeGarantia}, {KALVOR_DADO_DA_MENSAGEM, kRedeGarantia},
               {DORSEL_MOTIVO, edMotivo.Text()}});
  }
};
int FrmCancGarantia_Mod(Form* chamador) { return CriaExecutaForm<TFrmCancGarantia_Mod>(chamador); }

constexpr TDescritorTransacao TrnCancelamentoGarantiaChequeVenezuela{112, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_DADO_DA_MENSAGEM, KALVOR_SUBFUNCAO, {DORSEL_VALOR_TOTAL, 4},
        DORSEL_TIPO_PESSOA, DORSEL_CPF_CNPJ, DORSEL_QTD_CHEQUES, DORSEL_DATA_EMISSAO, {DORSEL_VALOR_TOTAL, 4},
        Linha(kTipoEntradaCheque), Linha(kDadosCheque), DORSEL_COD_AUTORIZACAO, DORSEL_DATA_TRANSACAO, Linha(kRG)}};

struct TFrmGarVenez_Cnc : TFrmCnc_Trn {
  TFrmGarVenez_Cnc() : TFrmCnc_Trn(TrnCancelamentoGarantiaChequeVenezuela) {
    edValor.reabre = true;
    edMotivo.Visible = dados.edCompensacao.Visible = dados.edAgencia.Enabled = false;
    dados.edConta.rotulo.Caption = Msg(573);
  }
  void IniciaCamposForm() override {
    Inicia(DORSEL_BANCO, {&dados.edConta, &dados.edDigito, &dados.edCheque});  // the bank itself is typed
    dados.edC3.Enabled = dados.edCheque.Enabled;
  }
  bool GravaCamposKalvor() override {
    auto c = dados.Itens();
    GravaTexto(kRG, edRGGar.Text().empty() ? "" : "CHQ4:" + edRGGar.Text());
    return edValor.Grava() && GravaCheque(JuntaItens('\4', {c.banco, c.conta + c.digito, c.numero + c.c3})) &&
           Grava({{KALVOR_REDE_DESTINO, opcao.CodigoRede}, {KALVOR_DADO_DA_MENSAGEM, "0"},
               {DORSEL_COD_AUTORIZACAO, edNumDocumento.Valor()}});
  }
};
int FrmGarVenez_Cnc(Form* chamador) { return CriaExecutaForm<TFrmGarVenez_Cnc>(chamador); }

// ---- message 124: by the authorisation of each cheque

constexpr TDescritorTransacao TrnCancelamentoGarantiaCheque7C{124, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", KALVOR_SUBFUNCAO, KALVOR_GRUPO_PAGAMENTO, Linha(kTipoPessoa),
        DORSEL_CPF_CNPJ, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_EMISSAO, KALVOR_TIPO_CANCELAMENTO, DORSEL_QTD_CHEQUES,
        {KALVOR_REPETIDOR, Tam(1)}, kAutorizacao}};

struct TFrmGarChq7C_Cnc : TFrmTrn_Mod {
  Label lbData{pnCaptura, Msg(1733)};
  MaskEdit edData{pnCaptura, DATA, Msg(1734)};
  Label lbNumDocumento{pnCaptura, Msg(568)};
  Edit edNumDocumento{pnCaptura, 9, Msg(261), PermiteNumerico_BS_Enter};
  DocumentoDoEmitente documento{pnCaptura};
  Label lbTipoCancelamento{pnCaptura, Msg(1727)};
  Edit edTipoCancelamento{pnCaptura, 1, Msg(20) + " " + Msg(733), So<'0', '1'>};
  Label lbQtdChq{pnCaptura, "Qtde. Cheques:"};
  QtdCheques edQtdChq{pnCaptura, [this](int quantos) { return ColetaAutorizacoes(quantos); }};
  Label lbNumAutorizacao{pnCaptura, Msg(1726)};
  Edit edNumAutorizacao{pnCaptura, 18, Msg(1732), PermiteNumerico_BS_Enter};

  TFrmGarChq7C_Cnc() {
    pDescritorTrn = TrnCancelamentoGarantiaCheque7C;
    comPerguntas = false;  // the answers would go with a consultation, and cancel nothing
    lbTitulo.Caption = Msg(465);
    edValor.Visible = false;
  }
  void IniciaCamposForm() override {}  // all is typed, whatever the POS has sent
  bool ColetaAutorizacoes(int quantos) {
    edNumAutorizacao.Enabled = quantos == 1 || !FrmCncMultiAut(quantos);
    return quantos == 1 || !edNumAutorizacao.Enabled;
  }
  bool ValidaCamposForm() override {
    if (!DataAteHoje(edData.Text())) return Recusa(787, edData, bxWarning);
    if (edNumDocumento.Text().empty()) return Recusa(281, edNumDocumento, bxWarning);
    if (!documento.Valida(*this)) return false;
    if (edTipoCancelamento.Text().empty()) return Recusa(1728, edTipoCancelamento, bxWarning);
    if (edQtdChq.Quantos() < 1) return Recusa(1730, edQtdChq, bxWarning);
    if (!edQtdChq.Confere()) return false;
    return !edNumAutorizacao.Enabled || !edNumAutorizacao.Text().empty() || Recusa(1731, edNumAutorizacao, bxWarning);
  }
  bool GravaCamposKalvor() override {
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(edQtdChq.Quantos());
    if (edNumAutorizacao.Enabled) Grava(kAutorizacao, edNumAutorizacao.Text());
    GravaTexto(kTipoPessoa, documento.TipoNoHost());
    return documento.Grava() &&
           Grava({{KALVOR_REDE_DESTINO, opcao.CodigoRede}, {KALVOR_SUBFUNCAO, opcao.sTipoFuncao},
               {KALVOR_GRUPO_PAGAMENTO, opcao.sTipoSaida}, {DORSEL_DATA_EMISSAO, RemoveFormato(edData.Text())},
               {DORSEL_NUM_DOCUMENTO, edNumDocumento.Text()}, {KALVOR_TIPO_CANCELAMENTO, edTipoCancelamento.Text()},
               {DORSEL_QTD_CHEQUES, edQtdChq.Text()}});
  }
};
int FrmGarChq7C_Cnc(Form* chamador) { return CriaExecutaForm<TFrmGarChq7C_Cnc>(chamador); }

}  // namespace cheque
