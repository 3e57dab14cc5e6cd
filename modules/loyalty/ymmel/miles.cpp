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
  CampoCartao edCartao{DORSEL_CARTAO_DIGITADO, pnCaptura};
  CampoValor edValorAvista{DORSEL_RECEITA_BRUTA, pnCaptura, 767, 12, 32};
  CampoValor edValorEntrada{DORSEL_VALOR_ENTRADA_ADM, pnCaptura, 547, 12, 30};
  CampoValor edValorMilhas{DORSEL_VALOR_PONTOS, pnCaptura, 765, 12, 31};
  CupomFiscal cupom{pnCaptura};
  CampoOperador edOperador{pnCaptura};
  CampoDigitos edMatrAutorizador{DORSEL_MATRICULA_AUTORIZADOR, pnCaptura, 756, 6, 116};
  CampoDigitos edLocalContrato{DORSEL_LOCAL_CONTRATO, pnCaptura, 768, 3, 119};
  CampoDigitos edNumContrato{DORSEL_NUM_FATURA, pnCaptura, 769, 7, 118};
  CampoDigitos edDV{DORSEL_DV_CONTRATO, pnCaptura, 770, 1, 85};
  Lista cbIdOcorrencia{
      {DORSEL_ID_OCORRENCIA, 839}, pnCaptura, 1609, {{"S - Código do Seguro"_w}, "0 - Demais casos"}, 1613};
  struct CodigoExterno : Campo<> {  // only an insurance has one
    using Campo::Campo;
    const Lista* tipo = nullptr;
    bool Pedido() const { return tipo->Codigo() == "S"; }
    bool Valida(TFrmMod& form) override { return !Pedido() || Campo::Valida(form); }
    bool Grava() override { return Pedido() ? Campo::Grava() : ::Grava(campo.id, "0000000000"); }
  } edCodOcorrencia{{DORSEL_CODIGO_OCORRENCIA, 1611}, pnCaptura, Msg(1610), 10, Msg(1612)};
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
  struct Parcelas : CampoDigitos {
    using CampoDigitos::CampoDigitos;
    bool Valida(TFrmMod& form) override {
      auto quantas = Numero(Valor(), 0);
      return (quantas >= 1 && quantas <= 99) || Recusa(form, Formata(Msg(319), {1, 99}), bxWarning);
    }
  } edNumParc{DORSEL_NUM_PARCELAS, pnCaptura, 549, 2, 23};
  CampoData edDtPrimParcela{DORSEL_DATA_PRIMEIRO_CHEQUE, pnCaptura, 567, 33};

  TFrmParc_VendaCartaoMilhas(int titulo, const char* tipoCompra) : TFrmVendaCartao_MilhasYmmel(titulo, tipoCompra) {
    edDtPrimParcela.aceita = DataOuVazia;
  }
};
struct TFrmSJuros_ParcMilhas : TFrmParc_VendaCartaoMilhas {
  TFrmSJuros_ParcMilhas() : TFrmParc_VendaCartaoMilhas(526, "2") {}
};
struct TFrmCJuros_ParcMilhas : TFrmParc_VendaCartaoMilhas {
  CampoDigitos edJuros{DORSEL_VALOR_JUROS, pnCaptura, 771, 8, 297};

  TFrmCJuros_ParcMilhas() : TFrmParc_VendaCartaoMilhas(525, "3") {}
  bool GravaCamposKalvor() override {
    return TFrmParc_VendaCartaoMilhas::GravaCamposKalvor() && Grava(DORSEL_VALOR_JUROS, RemoveFormato(edJuros.Text()));
  }
};

// ---- the acquisition

constexpr TDescritorTransacao TrnAquisicaoMilhasYmmel{80, MERCADORIA, TrnAutorizacao,
    {KALVOR_CARTAO, DORSEL_VALOR_TOTAL, KALVOR_DATA_VENCIMENTO_CARTAO, Digitos(DORSEL_QTD_MILHAS, 4),
        Digitos(DORSEL_CUPOM_FISCAL, 7), AnoMesDia(DORSEL_DATA_CUPOM), Digitos(DORSEL_HORA_CUPOM, 6),
        Digitos(DORSEL_OPERADOR, 6), Digitos(DORSEL_ID_OCORRENCIA, 1), Digitos(DORSEL_CODIGO_OCORRENCIA, 7), Zeros(22),
        {DORSEL_VALOR_PONTOS, JUNTO}, Zeros(12), Digitos(DORSEL_FORMA_PAGAMENTO_FATURA, 2, kFim)}};

struct TFrmAquis_MilhasYmmel : TFrmYmmel_TrnMod {
  CampoCartao edCartao{DORSEL_CARTAO_DIGITADO, pnCaptura};
  Lista cbFPPagto{DORSEL_FORMA_PAGAMENTO_FATURA, pnCaptura, 587, FormasDePagamento(), 15, 2};
  CampoValor edValorMilhas{DORSEL_VALOR_PONTOS, pnCaptura, 765, 12, 31};
  CupomFiscal cupom{pnCaptura};
  CampoOperador edOperador{pnCaptura};
  Lista cbIdOcorrencia{
      DORSEL_ID_OCORRENCIA, pnCaptura, 759, {"P - Compra vinculada a lista de presentes", "0 - Demais casos"}, 113};
  Campo<> edCodOcorrencia{DORSEL_CODIGO_OCORRENCIA, pnCaptura, Msg(764), 7, Msg(114)};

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
  CampoCartao edCartao{DORSEL_CARTAO_DIGITADO, pnCaptura};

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
