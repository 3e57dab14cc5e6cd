// Before an activation the host is asked about each card: whether it takes it, at which value and for which fee.
#include "modules/generic/collectors.h"
#include "modules/generic/services/services.h"

namespace generico {

constexpr std::size_t kMaximoDeCartoes = 11;
constexpr unsigned kFornecedor = KALVOR_RESPOSTA_PERGUNTA_3, kValor = KALVOR_RESPOSTA_PERGUNTA_4,
                   kEAN = KALVOR_RESPOSTA_PERGUNTA_5;

constexpr TDescritorTransacao TrnConsultaCartaoGift{247, CONSULTA, TrnServico,
    {KALVOR_TIPO_FUNCAO, kFornecedor, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, {kValor, 4}, kEAN,
        {KALVOR_TRATA_VALOR_FACE, 4}}};

enum Consulta { kConsultado = 0, kSemCartao = -2, kRecusado = -3, kSemResposta = -4 };

static unsigned Indice() { return Estado<TGenericoMain>().produtoGift; }
static std::string DoPos(unsigned lista) { return Trim(LeCampo(lista, Indice())); }

static bool ValorAprovado() {
  TrataServicoQ_008_ValorAprovado();
  return CentavosDe(DORSEL_VALOR_RECARGA) > 0;
}

// ---- how the card is entered

struct TFrmTipoEntradaGift_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    IniFile ini("ClienteTrn.ini");
    lbTitulo.Caption = Msg(2086);
    opcoes = {{Msg(360), [this] { Fecha(LeCartao()); }, ini.Flag("Gift", "ColetaFormaEntradaMagnetico", true)},
        {Msg(1858), [this] { Limpa({KALVOR_RESERVADO_CODIGO_BARRAS}), Fecha(FrmColetaCampoCodBarra(false)); },
            ini.Flag("CodigoBarrasComoCartaoDigitado", "TrnCredito")},
        {Msg(2243), [this] { Fecha(FrmColetaCampoEAN13CodProd()); },
            ini.Flag("Gift", "ColetaFormaEntradaEAN13CodProd") && VerificaNovaAtivacaoGiftAtivada()},
        {Msg(2248), [this] { Fecha(FrmColetaCampoCodigoUnitario()); }}};
  }
  bool LeCartao() {
    // The host knows its worth: an amount typed here would be told to the POS as that of the sale. And the card that
    // pays has products of its own.
    KeepFields venda{DORSEL_VALOR_TOTAL, KALVOR_DESABILITA_VALOR_TOTAL, KALVOR_PRODUTO_BIN, KALVOR_PRODUTO_CARTAO};
    Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");
    return LeCartaoDaRede(&lbMensagem, {.consulta = kRedeDestino,
                                           .tipoVenda = VerificaNovaAtivacaoGiftAtivada() ? kVendaGift : kVendaDebito,
                                           .titulo = Msg(2086),
                                           .permiteDigitar = false});
  }
  void Fecha(bool temCartao) { ModalResult = temCartao ? mrOk : mrCancel; }
};

// ---- one supplier

struct TFrmConsCartaoGiftCard : TFrmMod_Cons {
  TFrmConsCartaoGiftCard() : TFrmMod_Cons(TrnConsultaCartaoGift, 2086, 2113) {}
  bool InicializaTransacaoConsulta() override {
    if (DoPos(DORSEL_CONSULTA_CARTAO).empty()) Grava(DORSEL_CONSULTA_CARTAO, "0", Indice());
    return GravaTipoConsultaGift();
  }
  bool Realiza_Consulta_Cartao_GiftCard() {
    if (!Realiza_Consulta()) return Caixa(TextoDoHost(2114), bxWarning), false;
    if (ValorAprovado()) return true;
    if (RespostaTemFaixaDeValores()) return FrmColetaValorRecarregado(Indice());
    Caixa(Msg(2114), bxWarning);  // it would be activated for nothing
    return false;
  }
};
static Consulta RealizaConsultaCartaoGiftCardUnicoFornecedor() {
  GravaAudit(0, "Gift: Consulta Ativação com e sem Pagamento Unico Fornecedor ADM."_w);
  GravaAudit(0, "Gift: RealizaConsultaCartaoGiftCardUnicoFornecedor.");
  bool aceito = CreateForm<TFrmConsCartaoGiftCard>()->Realiza_Consulta_Cartao_GiftCard();
  GravaAudit(0, "Gift: Saída RealizaConsultaCartaoGiftCardUnicoFornecedor."_w);
  if (!aceito) GravaAudit(0, "Gift: Erro Consulta Ativação com e sem Pagamento Unico Fornecedor GIFT."_w);
  return aceito ? kConsultado : kRecusado;
}

// ---- several suppliers

class TFrmConsCartaoGift_Trn : public modelo::TFrmConsCartaoGift_Trn {
 public:
  int resultado = 255;  // the host's; 0 only for a card that has a value too
  bool respondida = true;

  TFrmConsCartaoGift_Trn() { pDescritorTrn = TrnConsultaCartaoGift; }
  void IniciaCamposForm() override {
    edUPC.SetText(DoPos(DORSEL_CODIGO_EAN));
    edCodigoFornecedor.SetText(DoPos(DORSEL_CODIGO_FORNECEDOR));
    if (valorFixo_) edValorParcial.SetText(DoPos(DORSEL_PRODUTO_VALOR));
    edUPC.Enabled = edCodigoFornecedor.Enabled = edValorParcial.Enabled = false;
  }
  bool ValidaCamposForm() override {
    bool porCodigoUnitario = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "5";
    return !porCodigoUnitario || !edCodigoFornecedor.Text().empty() || Reabre(2244, edCodigoFornecedor, bxWarning);
  }
  bool GravaCamposKalvor() override {
    auto valor = edValorParcial.Centavos();
    return Grava({{kEAN, edUPC.Text()}, {kFornecedor, edCodigoFornecedor.Text()}, {kValor, valor},
        {KALVOR_TRATA_VALOR_FACE, valor.empty() ? "1" : "0"}});
  }

 protected:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    if (!Consulta()) {
      resultado = Resultado();
      respondida = MostraRecusa();
    } else if (valorFixo_ ? ValorAprovado() : FrmColetaValorRecarregado(Indice())) {
      GravaDadosDorselConsulta();
      resultado = 0;
    } else if (valorFixo_) {
      Caixa(Msg(2114), bxWarning);  // it would be activated for nothing
    }
    ModalResult = mrOk;
  }

 private:
  void GravaDadosDorselConsulta() {
    const Campos mostrados = {{DORSEL_CODIGO_FORNECEDOR, edCodigoFornecedor.Text()},
        {DORSEL_PRODUTO_VALOR, edValorParcial.Centavos()}, {DORSEL_CODIGO_EAN, edUPC.Text()}};
    for (auto& [campo, valor] : mostrados)
      if (!valor.empty()) Grava(campo, valor, Indice());
    VerificaTrataCampoLPerg();
  }
  const bool valorFixo_ = DoPos(DORSEL_CONSULTA_CARTAO).empty() || DoPos(DORSEL_CONSULTA_CARTAO) == "0";
};
static Consulta RealizaConsultaCartaoGiftCardMultiplosFornecedores() {
  GravaAudit(0, "Gift: Consulta Ativação com e sem Pagamento Multiplos Fornecedores GIFT."_w);
  GravaAudit(0, "Entrou: RealizaConsultaCartaoGiftCardMultiplosFornecedores.");
  auto form = CreateForm<TFrmConsCartaoGift_Trn>();
  form->ShowModal();
  GravaAudit(0, "Gift: Retorno FrmConsCartaoGift_Trn.ShowModal .");
  GravaAudit(0, Formata("Resposta FrmConsCartaoGift_Trn-> %d", {form->resultado}));
  bool aceito = form->resultado == 0;
  GravaAudit(0, Formata("Saiu%s: RealizaConsultaCartaoGiftCardMultiplosFornecedor.", {aceito ? "" : " Erro"}));
  if (!aceito) GravaAudit(0, "Gift: Erro Consulta Ativação com e sem Pagamento Multiplos Fornecedores GIFT."_w);
  return aceito ? kConsultado : form->respondida ? kRecusado : kSemResposta;
}

// ---- card after card

static Consulta RealizaConsultaCartaoAtivacaoGift(bool variosFornecedores) {
  Limpa({KALVOR_REDE_DESTINO, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, kFornecedor, kValor, kEAN,
      KALVOR_TRATA_VALOR_FACE, DORSEL_VALOR_RECARGA, DORSEL_ATIVACAO_GIFT_1, DORSEL_ATIVACAO_GIFT_2,
      DORSEL_ATIVACAO_GIFT_3, DORSEL_DADOS_ATIVACAO});  // of the card before
  if (Secret cartao = DoPos(DORSEL_DOCUMENTO); variosFornecedores && !cartao.empty())
    Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "3"}, {KALVOR_CARTAO, cartao}});
  else if (CreateForm<TFrmTipoEntradaGift_Mnu>()->ShowModal() != mrOk)
    return kSemCartao;
  if (JaConsultado(Estado<TGenericoMain>().cartoesGift, LeSegredo(KALVOR_CARTAO))) {
    MsgBox(Msg(2263), TModulo::atual->TITULO_APLICACAO, bxWarning);
    return kRecusado;
  }
  return variosFornecedores ? RealizaConsultaCartaoGiftCardMultiplosFornecedores()
                            : RealizaConsultaCartaoGiftCardUnicoFornecedor();
}

// False: the host's questions about the card were given up. It counts all the same.
static bool GravaDadosConsultaCartaoGiftCard(TGenericoMain& modulo) {
  auto daConsulta = LeCampo(DORSEL_ATIVACAO_GIFT_1);  // or that of the card's own query
  CartaoGift cartao{.entrada = Trim(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO)),
      .cartao = Trim(LeCampo(KALVOR_CARTAO)),
      .rede = daConsulta.empty() ? LeCampo(KALVOR_REDE_DESTINO) : daConsulta,
      .fornecedor = DoPos(DORSEL_CODIGO_FORNECEDOR),
      .ean = DoPos(DORSEL_CODIGO_EAN),
      .valor = CentavosDe(DORSEL_VALOR_RECARGA),
      .taxa = CentavosDe(DORSEL_DADOS_ATIVACAO),
      .valorDeFace = DoPos(DORSEL_CONSULTA_CARTAO)};
  bool respondidas = RealizaPerguntasCamposLPergEx(modulo.TITULO_APLICACAO) == 0;
  if (respondidas) cartao.respostas = LeSegredo(KALVOR_RESPOSTA_PERGUNTAS_EX);
  modulo.cartoesGift.push_back(std::move(cartao));
  return respondidas;
}

bool RealizaObtemDadosCartaoAtivacaoGift(bool variosFornecedores) {
  auto& modulo = Estado<TGenericoMain>();
  auto consulta = kSemCartao;
  for (;;) {
    consulta = RealizaConsultaCartaoAtivacaoGift(variosFornecedores);
    GravaAudit(0, Formata("Retorno: RealizaConsultaCartaoAtivacaoGift-> %d", {consulta}));
    if (KalvorRespondida()) return false;
    if (consulta == kSemCartao || (consulta == kConsultado && !GravaDadosConsultaCartaoGiftCard(modulo))) {
      GravaAudit(0, "bContinuaConsultaCartaoAtivacaoGift := False");
      break;
    }
    if (modulo.cartoesGift.size() == kMaximoDeCartoes) break;
    // A card of the POS that is not taken makes room for the next one. The operator may try another for its product.
    bool doPos = variosFornecedores && !DoPos(DORSEL_DOCUMENTO).empty();
    if (consulta == kConsultado || (consulta == kRecusado && doPos)) ++modulo.produtoGift;
    GravaAudit(0, "MsgDesejaConsultarMaisCartoes := False");
    if (MsgBox(Msg(2085), Msg(2086), bxYesNo) != mrYes) break;
  }
  // In place of the refusal of a card that was left out. That of the only one is what the POS hears.
  if (consulta == kSemCartao || !modulo.cartoesGift.empty()) PresetaRecusa();
  if (modulo.cartoesGift.empty()) GravaAudit(0, "Retorno: Não houve consulta de cartão"_w);
  return !modulo.cartoesGift.empty();
}

}  // namespace generico
