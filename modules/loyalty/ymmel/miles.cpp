// A sale against card and miles, miles for a purchase that was paid otherwise, and the reversal of either.
#include "modules/loyalty/ymmel/forms.h"

namespace ymmel {
namespace {

bool TrataOcorrencia() { return UpperCase(IniFile("YMMEL.INI").Text("OPERACAO", "TrataOcorrencia", "NAO")) == "SIM"; }

bool GravaOperacao(const char* operacao) {  // with the version of the POS's field mapping
  return Grava({{DORSEL_SUBOPERACAO, operacao}, {DORSEL_QTD_MILHAS, DoPdvOu(DORSEL_QTD_MILHAS, 4, "0000")}});
}

// ---- the sale

constexpr TDescritorTransacao TrnVendaMilhasYmmel{80, MERCADORIA, TrnAutorizacao,
    {DORSEL_TIPO_CARTAO, KALVOR_CARTAO, DORSEL_VALOR_TOTAL, Digitos(DORSEL_NUM_PARCELAS, 2, kFim),
        KALVOR_DATA_VENCIMENTO_CARTAO, Digitos(DORSEL_QTD_MILHAS, 4), Digitos(DORSEL_VALOR_JUROS, 7),
        Digitos(DORSEL_VALOR_ENTRADA_ADM, 12), Digitos(DORSEL_CUPOM_FISCAL, 7), AnoMesDia(DORSEL_DATA_CUPOM),
        Digitos(DORSEL_HORA_CUPOM, 6), Digitos(DORSEL_OPERADOR, 6), Digitos(DORSEL_ID_OCORRENCIA, 1),
        Digitos(DORSEL_CODIGO_OCORRENCIA, 10), Zeros(19), Digitos(DORSEL_VALOR_PONTOS, 12),
        Digitos(DORSEL_TIPO_VENDA_PBM, 1), Digitos(DORSEL_MATRICULA_AUTORIZADOR, 6), Zeros(8),
        Digitos(DORSEL_CODIGO_MILHAS_1, 2), Digitos(DORSEL_VALOR_MILHAS_1, 9), Digitos(DORSEL_CODIGO_MILHAS_2, 2),
        Digitos(DORSEL_VALOR_MILHAS_2, 9), Digitos(DORSEL_RECEITA_BRUTA, 12), Zeros(12),
        Digitos(DORSEL_RESERVADO_VENDA, 1), AnoMesDia(DORSEL_DATA_PRIMEIRO_CHEQUE), Digitos(DORSEL_LOCAL_CONTRATO, 3),
        Digitos(DORSEL_NUM_FATURA, 7), Digitos(DORSEL_DV_CONTRATO, 1, kFim)}};

struct TFrmVendaCartao_MilhasYmmel : TFrmYmmel_TrnMod {
  Lista cbVenda{DORSEL_TIPO_VENDA_PBM, pnCaptura, 758, {"1 - Normal", {"2 - Forçada"_w}}, 115};
  CampoCartao edCartao{pnCaptura};
  CampoValor edValorAvista{pnCaptura, {.campo = DORSEL_RECEITA_BRUTA, .rotulo = 767, .dica = 32, .maximo = 12}};
  CampoValor edValorEntrada{pnCaptura, {.campo = DORSEL_VALOR_ENTRADA_ADM, .rotulo = 547, .dica = 30, .maximo = 12}};
  CampoValor edValorMilhas{pnCaptura, {.campo = DORSEL_VALOR_PONTOS, .rotulo = 765, .dica = 31, .maximo = 12}};
  CupomFiscal cupom{pnCaptura};
  CampoOperador edOperador{pnCaptura};
  Campo<> edMatrAutorizador{
      pnCaptura, {.campo = DORSEL_MATRICULA_AUTORIZADOR, .rotulo = 756, .dica = 116, .maximo = 6}};
  Campo<> edLocalContrato{pnCaptura, {.campo = DORSEL_LOCAL_CONTRATO, .rotulo = 768, .dica = 119, .maximo = 3}};
  Campo<> edNumContrato{pnCaptura, {.campo = DORSEL_NUM_FATURA, .rotulo = 769, .dica = 118, .maximo = 7}};
  Campo<> edDV{pnCaptura, {.campo = DORSEL_DV_CONTRATO, .rotulo = 770, .dica = 85, .maximo = 1}};
  Lista cbIdOcorrencia{
      {DORSEL_ID_OCORRENCIA, 839}, pnCaptura, 1609, {{"S - Código do Seguro"_w}, "0 - Demais casos"}, 1613};
  struct CodigoExterno : CampoTexto {  // only an insurance has one
    using CampoTexto::CampoTexto;
    const Lista* tipo = nullptr;
    bool Pedido() const { return tipo->Codigo() == "S"; }
    bool Valida(TFrmMod& form) override { return !Pedido() || Campo::Valida(form); }
    bool Grava() override { return Pedido() ? Campo::Grava() : ::Grava(campo.id, "0000000000"); }
  } edCodOcorrencia{
      pnCaptura, {.campo = DORSEL_CODIGO_OCORRENCIA, .rotulo = 1610, .dica = 1612, .maximo = 10, .vazio = 1611}};
  const char* const tipoCompra;

  TFrmVendaCartao_MilhasYmmel(int titulo, const char* tipoCompra) : tipoCompra(tipoCompra) {
    pDescritorTrn = TrnVendaMilhasYmmel;
    lbTitulo.Caption = Msg(titulo);
    cbVenda.ItemIndex = 0;
    cupom.AceitaQualquerData();
    edValorAvista.SoSeDado();
    for (auto* ed :
        std::initializer_list<Campo<>*>{&edOperador, &edMatrAutorizador, &edLocalContrato, &edNumContrato, &edDV})
      ed->SoSeDado();
    edCodOcorrencia.tipo = &cbIdOcorrencia;
    cbIdOcorrencia.OnExit = [this] {
      if (!edCodOcorrencia.Pedido()) return;
      edCodOcorrencia.Enabled = true;
      edCodOcorrencia.SetFocus();
    };
  }
  void IniciaCamposForm() override {
    TFrmYmmel_TrnMod::IniciaCamposForm();
    cbVenda.Enabled = edCodOcorrencia.Enabled = false;
    edValorAvista.Enabled = edValorMilhas.Enabled = true;
    if (!TrataOcorrencia()) {
      cbIdOcorrencia.Visible = edCodOcorrencia.Visible = false;
      cbIdOcorrencia.ItemIndex = 1;
      Limpa({DORSEL_ID_OCORRENCIA});
    }
    if (cbIdOcorrencia.Codigo() == "0") Limpa({DORSEL_CODIGO_OCORRENCIA});
    if (!edCodOcorrencia.Pedido()) edCodOcorrencia.Clear();
  }
  bool ValidaCamposForm() override {
    if (!TFrmYmmel_TrnMod::ValidaCamposForm()) return false;
    return Numero(edValorEntrada.Centavos(), 0) <= Numero(edValor.Centavos(), 0) ||
           Reabre(800, edValorEntrada, bxWarning);
  }
  bool GravaCamposKalvor() override {  // of a sale in cash; the edits of the other forms write over the last three
    for (auto campo : {DORSEL_CODIGO_MILHAS_1, DORSEL_VALOR_MILHAS_1, DORSEL_CODIGO_MILHAS_2, DORSEL_VALOR_MILHAS_2})
      Grava(campo, RemoveFormato(LeCampo(campo)));
    return GravaOperacao("01") &&
           Grava({{DORSEL_VALIDADE_CARTAO, LeSegredo(KALVOR_DATA_VENCIMENTO_CARTAO)}, {DORSEL_RESERVADO_VENDA, "0"},
               {DORSEL_TIPO_CARTAO, tipoCompra}, {DORSEL_NUM_PARCELAS, "01"}, {DORSEL_VALOR_JUROS, "0"},
               {DORSEL_DATA_PRIMEIRO_CHEQUE, "00000000"}}) &&
           TFrmYmmel_TrnMod::GravaCamposKalvor();
  }
};
struct TFrmAVista_VendaCartaoMilhas : TFrmVendaCartao_MilhasYmmel {
  TFrmAVista_VendaCartaoMilhas() : TFrmVendaCartao_MilhasYmmel(524, "1") {}
};

struct TFrmParc_VendaCartaoMilhas : TFrmVendaCartao_MilhasYmmel {
  using TFrmVendaCartao_MilhasYmmel::TFrmVendaCartao_MilhasYmmel;
  struct Parcelas : Campo<> {
    using Campo::Campo;
    bool Valida(TFrmMod& form) override {
      auto quantas = Numero(Valor(), 0);
      return (quantas >= 1 && quantas <= 99) || Recusa(form, Formata(Msg(319), {1, 99}), bxWarning);
    }
  } edNumParc{pnCaptura, {.campo = DORSEL_NUM_PARCELAS, .rotulo = 549, .dica = 23, .maximo = 2}};
  CampoData edDtPrimParcela{
      pnCaptura, {.campo = DORSEL_DATA_PRIMEIRO_CHEQUE, .rotulo = 567, .dica = 33, .regra = {DataOuVazia, 787}}};
};
struct TFrmSJuros_ParcMilhas : TFrmParc_VendaCartaoMilhas {
  TFrmSJuros_ParcMilhas() : TFrmParc_VendaCartaoMilhas(526, "2") {}
};
struct TFrmCJuros_ParcMilhas : TFrmParc_VendaCartaoMilhas {
  Campo<> edJuros{pnCaptura, {.campo = DORSEL_VALOR_JUROS, .rotulo = 771, .dica = 297, .maximo = 7}};

  TFrmCJuros_ParcMilhas() : TFrmParc_VendaCartaoMilhas(525, "3") {}
  bool GravaCamposKalvor() override {
    return TFrmParc_VendaCartaoMilhas::GravaCamposKalvor() && Grava(DORSEL_VALOR_JUROS, RemoveFormato(edJuros.Text()));
  }
};

// ---- the acquisition

constexpr TDescritorTransacao TrnAquisicaoMilhasYmmel{80, SEM_VALOR, TrnAutorizacao,
    {KALVOR_CARTAO, DORSEL_VALOR_TOTAL, KALVOR_DATA_VENCIMENTO_CARTAO, Digitos(DORSEL_QTD_MILHAS, 4),
        Digitos(DORSEL_CUPOM_FISCAL, 7), AnoMesDia(DORSEL_DATA_CUPOM), Digitos(DORSEL_HORA_CUPOM, 6),
        Digitos(DORSEL_OPERADOR, 6), Digitos(DORSEL_ID_OCORRENCIA, 1), Digitos(DORSEL_CODIGO_OCORRENCIA, 7), Zeros(22),
        {DORSEL_VALOR_PONTOS, JUNTO}, Zeros(12), Digitos(DORSEL_FORMA_PAGAMENTO_FATURA, 2, kFim)}};

struct TFrmAquis_MilhasYmmel : TFrmYmmel_TrnMod {
  CampoCartao edCartao{pnCaptura};
  Lista cbFPPagto{DORSEL_FORMA_PAGAMENTO_FATURA, pnCaptura, 587, FormasDePagamento(), 15, 2};
  CampoValor edValorMilhas{pnCaptura, {.campo = DORSEL_VALOR_PONTOS, .rotulo = 765, .dica = 31, .maximo = 12}};
  CupomFiscal cupom{pnCaptura};
  CampoOperador edOperador{pnCaptura};
  Lista cbIdOcorrencia{
      DORSEL_ID_OCORRENCIA, pnCaptura, 759, {"P - Compra vinculada a lista de presentes", "0 - Demais casos"}, 113};
  CampoTexto edCodOcorrencia{pnCaptura, {.campo = DORSEL_CODIGO_OCORRENCIA, .rotulo = 764, .dica = 114, .maximo = 7}};

  bool PagaComMilhas() const { return cbFPPagto.Codigo() == "11"; }

  TFrmAquis_MilhasYmmel() {
    pDescritorTrn = TrnAquisicaoMilhasYmmel;
    lbTitulo.Caption = Msg(527);
    edOperador.SoSeDado();
    cbFPPagto.Items.erase(cbFPPagto.Items.begin());  // here the means must be known
    cbFPPagto.ItemIndex = 0;
    cbFPPagto.travaDesconhecido = true;
    cbFPPagto.OnExit = [this] {
      edValorMilhas.Enabled = PagaComMilhas();
      if (!PagaComMilhas()) return edValorMilhas.Clear();  // typed before another means was chosen
      edValorMilhas.SetFocus();
    };
  }
  void IniciaCamposForm() override {
    TFrmYmmel_TrnMod::IniciaCamposForm();
    edValorMilhas.SetText(PagaComMilhas() ? Dollar(edValorMilhas.Centavos()) : "");
    edValorMilhas.Enabled = false;
    if (TrataOcorrencia()) return;
    cbIdOcorrencia.Visible = edCodOcorrencia.Visible = false;
    cbIdOcorrencia.ItemIndex = 1;
    edCodOcorrencia.SetText("0000000");
  }
  bool GravaCamposKalvor() override {
    GravaValidadeAusente();
    return TFrmYmmel_TrnMod::GravaCamposKalvor() && GravaOperacao("02") &&
           Grava(DORSEL_VALOR_PONTOS, PreencherZerosEsquerda(edValorMilhas.Centavos(), 12));
  }
};

// ---- the reversals

constexpr TDescritorTransacao TrnCancelamentoVendaAquis{80, CANCELAMENTO, TrnAutorizacao,
    {KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, Digitos(DORSEL_NUM_DOCUMENTO, 9, kFim), DORSEL_DATA_TRANSACAO,
        Digitos(DORSEL_QTD_MILHAS, 4), Digitos(DORSEL_CUPOM_FISCAL, 7), AnoMesDia(DORSEL_DATA_CUPOM),
        Digitos(DORSEL_HORA_CUPOM, 6), Digitos(DORSEL_OPERADOR, 6), Zeros(30, kFim)}};

struct TFrmEstVenAquis_CncTrn : TFrmCnc_Trn {
  CampoOperador edMatrOper{pnCaptura, 803};
  CupomFiscal cupom{pnCaptura};
  const char* const operacao;

  TFrmEstVenAquis_CncTrn(int titulo, const char* operacao) : operacao(operacao) {
    pDescritorTrn = TrnCancelamentoVendaAquis;
    lbTitulo.Caption = Msg(titulo);
    cupom.edCupom.OnKeyPress = PermiteNumerico_BS_Enter;
  }
  bool GravaCamposKalvor() override { return TFrmCnc_Trn::GravaCamposKalvor() && GravaOperacao(operacao); }
};
struct TFrmEstVenda_EstVenAquis : TFrmEstVenAquis_CncTrn {
  TFrmEstVenda_EstVenAquis() : TFrmEstVenAquis_CncTrn(520, "11") {}
};
struct TFrmEstAquis_EstVenAquis : TFrmEstVenAquis_CncTrn {
  CampoCartao edCartao{pnCaptura};

  TFrmEstAquis_EstVenAquis() : TFrmEstVenAquis_CncTrn(521, "12") {}
};

}  // namespace

int FrmAVista_VendaCartaoMilhas(Form* chamador) { return CriaExecutaForm<TFrmAVista_VendaCartaoMilhas>(chamador); }
int FrmSJuros_ParcMilhas(Form* chamador) { return CriaExecutaForm<TFrmSJuros_ParcMilhas>(chamador); }
int FrmCJuros_ParcMilhas(Form* chamador) { return CriaExecutaForm<TFrmCJuros_ParcMilhas>(chamador); }
int FrmAquis_MilhasYmmel(Form* chamador) { return CriaExecutaForm<TFrmAquis_MilhasYmmel>(chamador); }
int FrmEstVenda_EstVenAquis(Form* chamador) { return CriaExecutaForm<TFrmEstVenda_EstVenAquis>(chamador); }
int FrmEstAquis_EstVenAquis(Form* chamador) { return CriaExecutaForm<TFrmEstAquis_EstVenAquis>(chamador); }

}  // namespace ymmel
