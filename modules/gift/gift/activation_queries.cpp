// Before an activation the host is asked about each card: whether it takes it, at which value and for which fee.
#include <algorithm>

#include "common/host_values.h"
#include "modules/gift/gift/gift.h"

namespace gift {

constexpr int kMaximoDeCartoes = 10;
// After the last two the next card comes.
enum Consulta { kConsultado = 0, kPara = -1, kSemCartao = -2, kRecusado = -3 };

constexpr TDescritorTransacao TrnConsultaCartaoGift{247, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_FUNCAO, {KALVOR_CODIGO_FORNECEDOR, 4},
        KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, {KALVOR_VALOR_FACE, 4}, KALVOR_CODIGO_EAN,
        {KALVOR_TRATA_VALOR_FACE, 4}}};

static std::string DoPos(unsigned lista) { return Trim(LeCampo(lista, Estado<TGiftMain>().indice)); }
static bool PorCodigoUnitario() { return NumeroDe(KALVOR_TIPO_OPERACAO_CARTAO) == 5; }  // the EAN was typed with it

// ---- the value of a card that the host has accepted

struct TFrmColetaValorFixo : TFrmColetaCampo_Mod<TFrmMod> {
  Label lbValorFixoRecarga{pnCaptura, Msg(2271)};
  ComboBox cbValorFixoRecarga{pnCaptura, {}, Msg(2272) + " " + Msg(1075)};

  TFrmColetaValorFixo() { lbTitulo.Caption = Msg(2163); }
  void CarregaValoresFixos(Registro valores) {
    auto& itens = cbValorFixoRecarga.Items;
    for (auto n = Numero(valores(2), 0); n > 0 && !valores.Acabou(); --n)
      if (auto valor = RemoveFormato(valores(12)); valores.posicao <= valores.dados.size() && Dito(valor))
        itens.push_back(Dollar(valor));
    cbValorFixoRecarga.ItemIndex = 0;
    cbValorFixoRecarga.Enabled = itens.size() != 1;
  }
  void FormActivate() override {}  // a single value is shown too
  bool ValidaCamposForm() override { return cbValorFixoRecarga.Chosen() || Recusa(790, cbValorFixoRecarga); }
  bool GravaCamposKalvor() override { return Grava(DORSEL_VALOR_RECARGA, RemoveFormato(cbValorFixoRecarga.Text())); }
};
static bool EscolheValorFixo(const Registro& valores) {
  auto form = CreateForm<TFrmColetaValorFixo>();
  form->CarregaValoresFixos(valores);
  return form->ShowModal() == mrOk;
}
static bool DigitaValor() {
  auto valor = FrmColetaValorRecarregado();
  return valor && Grava(DORSEL_VALOR_RECARGA, *valor);
}

static bool RecusaSemValor(modelo::TFrmMod& form) {  // it would be activated for nothing
  form.Caixa(Msg(2114), bxWarning);
  return false;
}

// Service Q 057 has a range ("F") or a list ("V"). Without it the value is that of Q 008, or within limits that came as
// fields.
static bool ObtemValor(modelo::TFrmMod& form) {
  Registro aprovados{ServicoQ("057")};
  auto tipo = aprovados(1);
  if (tipo == "F") {
    auto minimo = Numero(RemoveFormato(aprovados(12)), 0), maximo = Numero(RemoveFormato(aprovados(12)), 0);
    if (minimo != 0 || maximo != 0)
      return Grava({{DORSEL_ATIVACAO_GIFT_2, minimo}, {DORSEL_ATIVACAO_GIFT_3, maximo}}) && DigitaValor();
  } else if (tipo == "V") {
    if (Numero(Trecho(aprovados.dados, 2, 3), 0) != 0) return EscolheValorFixo(aprovados);
  } else if (!tipo.empty()) {
    return EscolheValorFixo({});
  }
  TrataServicoQ_008_ValorAprovado();
  if (CentavosDe(DORSEL_VALOR_RECARGA) > 0) return true;
  if (RespostaTemFaixaDeValores()) return DigitaValor();
  auto doPos = LeCampo(KALVOR_VALOR_FACE);  // the host was asked about it, and has approved
  return doPos.empty() ? RecusaSemValor(form) : Grava(DORSEL_VALOR_RECARGA, doPos);
}

static bool VerificaConfirmacaoTaxadeAtivacaoPinpad(modelo::TFrmMod& form) {
  auto taxa = CentavosDe(DORSEL_DADOS_ATIVACAO);
  if (taxa <= 0) return true;
  form.Mostra(Msg(2261));
  form.Caixa(Msg(2261));
  return ConfirmaTaxaDeAtivacao(form, 2262, taxa);
}

static std::string IFAutorizador() {  // the network that the last reply names for its card
  auto rede = Trim(CopiaSubStringDelimitador(ServicoQ("029"), "131:", ";"));
  return rede.empty() ? "0" : PreencherZerosEsquerda(rede, 4);
}
// exigeValor: the POS has sent values, but none that is known to be this card's.
static bool VerificaTrataRespostaConsultaAtivacao(modelo::TFrmMod& form, bool exigeValor = false) {
  if (Numero(IFAutorizador(), 0) != kZEV) return ObtemValor(form) && VerificaConfirmacaoTaxadeAtivacaoPinpad(form);
  // What is said of this card alone comes first: the POS's other value may be that of all, or of an earlier answer.
  TrataServicoQ_008_ValorAprovado();
  for (auto valor : {CentavosDe(DORSEL_VALOR_TRANSACAO), CentavosDe(DORSEL_VALOR_RECARGA),
           CentavosDe(KALVOR_VALOR_FACE), exigeValor ? Money() : Estado<TGiftMain>().valorDoPos})
    if (valor > 0) return Grava(DORSEL_VALOR_RECARGA, valor);
  return !exigeValor || RecusaSemValor(form);  // ZEV's host may leave it open
}

// ---- one supplier

struct TFrmConsCartaoGiftCard : TFrmMod_Cons {
  TFrmConsCartaoGiftCard() : TFrmMod_Cons(TrnConsultaCartaoGift, 2086, 2113) { aceita1 = true; }
  bool InicializaTransacaoConsulta() override {
    Limpa({KALVOR_TRATA_VALOR_FACE, KALVOR_VALOR_FACE, KALVOR_CODIGO_FORNECEDOR, KALVOR_SERVICO_D});
    if (NumeroDe(DORSEL_CONSULTA_EAN, -1) == 0) {
      if (!PorCodigoUnitario()) Limpa({KALVOR_CODIGO_EAN});
      return GravaTipoConsultaGift();
    }
    std::optional ean = DoPos(DORSEL_CODIGO_EAN);
    if (Numero(*ean, -1) < 0) ean = FrmColetaCampoEAN();
    if (ean) return Grava({{KALVOR_CODIGO_EAN, *ean}, {KALVOR_TRATA_VALOR_FACE, "0"}}) && GravaTipoConsultaGift();
    GravaAudit(0, "Erro Finalizado Operador: InicializaTransacaoConsulta.");
    return PresetaRecusa();
  }
};
static Consulta RealizaConsultaCartaoGiftCardUnicoFornecedor() {
  auto form = CreateForm<TFrmConsCartaoGiftCard>();
  if (!form->Realiza_Consulta()) {
    form->Caixa(TextoDoHost(2114), bxWarning);
    return Resultado() == 255 ? kPara : kRecusado;
  }
  return VerificaTrataRespostaConsultaAtivacao(*form) ? kConsultado : kRecusado;
}

// ---- several suppliers

class TFrmConsCartaoGift_Trn : public modelo::TFrmConsCartaoGift_Trn {
 public:
  gift::Consulta resultado = kPara;

  TFrmConsCartaoGift_Trn() {
    pDescritorTrn = TrnConsultaCartaoGift;
    lbUPC.Caption = Msg(2260);
    lbValorParcial.Caption = Msg(2164);
  }
  void IniciaCamposForm() override {
    edUPC.Visible = NumeroDe(DORSEL_CONSULTA_EAN) > 0 || !PorCodigoUnitario();
    auto& estado = Estado<TGiftMain>();
    // By unit code the order of the cards tells their products, where the POS says something else of each. Once a card
    // was refused or left out, the next one may be in its place or not: then nobody knows.
    constexpr unsigned kDesconhecido = 1000;  // behind all lists
    bool emOrdem = edUPC.Visible || estado.indice == estado.cartoes.size();
    unsigned produto = emOrdem ? estado.indice : kDesconhecido;
    auto difere = [](unsigned lista) {
      for (int i = ItensNoCampo(lista); --i > 0;)
        if (LeCampo(lista, i) != LeCampo(lista)) return true;
      return ListaInterrompida(lista);
    };
    bool fornecedores = difere(DORSEL_CODIGO_FORNECEDOR), valores = difere(DORSEL_PRODUTO_VALOR_UNITARIO);
    bool algunsComValor = fornecedores || difere(DORSEL_CONSULTA_CARTAO) ||
                          ItensNoCampo(DORSEL_CONSULTA_CARTAO) < ItensNoCampo(DORSEL_CODIGO_FORNECEDOR);
    auto le = [&](unsigned campo, bool difere) { return Trim(LeCampo(campo, edUPC.Visible || difere ? produto : 0)); };
    if (auto doPos = DoPos(DORSEL_CODIGO_EAN); Numero(doPos, 0) > 0) edUPC.SetText(doPos);
    Preenche(edCodigoFornecedor, le(DORSEL_CODIGO_FORNECEDOR, fornecedores));
    valorDeFace_ = Numero(le(DORSEL_CONSULTA_CARTAO, algunsComValor), 0);
    if (valorDeFace_ == 1) edValorParcial.SetText(Dollar(RemoveFormato(le(DORSEL_PRODUTO_VALOR_UNITARIO, valores))));
    bool listado = false;
    for (auto lista :
        {DORSEL_CODIGO_FORNECEDOR, DORSEL_CODIGO_EAN, DORSEL_CONSULTA_CARTAO, DORSEL_PRODUTO_VALOR_UNITARIO})
      listado |= !Trim(LeCampo(lista, produto)).empty();
    for (int i = 0; !listado && i < kMaximoDeCartoes; ++i)
      exigeValor_ |= NumeroDe(DORSEL_CONSULTA_CARTAO, 0, i) == 1 && CentavosDe(DORSEL_PRODUTO_VALOR_UNITARIO, i) > 0;
    edUPC.Enabled = edValorParcial.Enabled = false;
  }
  bool GravaCamposKalvor() override {
    auto valor = edValorParcial.Centavos();
    if (edUPC.Visible) Grava(KALVOR_CODIGO_EAN, edUPC.Text());
    return Grava({{KALVOR_CODIGO_FORNECEDOR, edCodigoFornecedor.Text()},
        {KALVOR_TRATA_VALOR_FACE, valorDeFace_ == 0 ? "1" : "0"},
        {KALVOR_VALOR_FACE, Numero(valor, 0) > 0 ? valor : ""}});
  }

 protected:
  void Estrada() override {
    if (!GravaCamposKalvor()) return;
    if (!Consulta())
      resultado = MostraRecusa() ? kRecusado : kPara;  // no other card would get a reply either
    else if (VerificaTrataRespostaConsultaAtivacao(*this, exigeValor_))
      resultado = kConsultado;
    ModalResult = mrOk;
  }

 private:
  long long valorDeFace_ = 0;  // 0: the product has none; 1: the POS has sent it
  bool exigeValor_ = false;
};
static Consulta RealizaConsultaCartaoGiftCardMultiplosFornecedores() {
  auto form = CreateForm<TFrmConsCartaoGift_Trn>();
  form->ShowModal();
  return form->resultado;
}

// ---- card after card

static Consulta RealizaConsultaCartaoAtivacaoGift(TGiftMain& modulo) {
  bool varios = modulo.modo <= kVariosSemPagamento;
  Secret cartao = DoPos(DORSEL_DOCUMENTO);
  if (!varios || cartao.empty()) {
    if (!FrmTipoEntradaGift_Mnu()) return KalvorRespondida() ? kPara : kSemCartao;
  } else if (JaConsultado(modulo.cartoes, cartao)) {
    MsgBox(Msg(2263), modulo.TITULO_APLICACAO, bxWarning);
    return kRecusado;
  } else {
    Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "3"}, {KALVOR_CARTAO, cartao}});
  }
  return varios ? RealizaConsultaCartaoGiftCardMultiplosFornecedores() : RealizaConsultaCartaoGiftCardUnicoFornecedor();
}

static void GravaDadosConsultaCartaoGiftCard(TGiftMain& modulo) {
  auto le = [](unsigned campo, const std::string& senao) {
    auto valor = Trim(LeCampo(campo));
    return valor.empty() ? senao : valor;
  };
  CartaoGift cartao;
  cartao.entrada = le(KALVOR_TIPO_OPERACAO_CARTAO, "");
  cartao.cartao = le(KALVOR_CARTAO, "");
  cartao.rede = le(DORSEL_ATIVACAO_GIFT_1, IFAutorizador());
  cartao.fornecedor = le(KALVOR_CODIGO_FORNECEDOR, Numero(cartao.rede, 0) == kZEV ? "" : "0");
  cartao.ean = le(KALVOR_CODIGO_EAN, "0");
  cartao.taxa = CentavosDe(DORSEL_DADOS_ATIVACAO);
  cartao.valor = CentavosDe(DORSEL_VALOR_RECARGA) + cartao.taxa;
  cartao.valorDeFace = le(KALVOR_TRATA_VALOR_FACE, "0");
  if (RealizaPerguntasCamposLPergEx(Msg(2086)) == 0) cartao.respostas = LeSegredo(KALVOR_RESPOSTA_PERGUNTAS_EX);
  modulo.cartoes.push_back(std::move(cartao));
}

static void LimpaCartaoConsultado() {
  Limpa({KALVOR_TIPO_FUNCAO, KALVOR_CODIGO_FORNECEDOR, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, KALVOR_VALOR_FACE,
      KALVOR_CODIGO_EAN, KALVOR_TRATA_VALOR_FACE, DORSEL_VALOR_RECARGA, DORSEL_ATIVACAO_GIFT_1, DORSEL_ATIVACAO_GIFT_2,
      DORSEL_ATIVACAO_GIFT_3, DORSEL_DADOS_ATIVACAO, KALVOR_RESPOSTA_PERGUNTAS_EX});
}

// The POS may ask for a card for each EAN of its list. Otherwise the operator says whether there is another.
static bool EmLote() { return Trim(LeCampo(DORSEL_CONSULTA_EAN)) == "1"; }
static bool HaOutroCartao(const TGiftMain& modulo, Consulta ultima) {
  if (modulo.modo > kVariosSemPagamento || modulo.indice >= unsigned(kMaximoDeCartoes)) return false;
  bool lote = EmLote();
  int resposta = lote ? ultima : MsgBox(Msg(2085), Msg(2086), bxYesNo);
  GravaAudit(0, Formata("bContinuaConsultaCartaoAtivacaoGift - iRet : %d", {resposta}));
  return lote ? !DoPos(DORSEL_CODIGO_EAN).empty() : resposta == mrYes;
}

// Such a list would not be activated whole, and the POS would hear of a success.
static bool ListaIncorreta() {
  int cartoes = ItensNoCampo(DORSEL_DOCUMENTO), produtos = ItensNoCampo(DORSEL_CODIGO_EAN);
  if (cartoes > kMaximoDeCartoes) return true;
  return EmLote() &&
         (produtos > kMaximoDeCartoes || cartoes > std::max(produtos, 1) || ListaInterrompida(DORSEL_CODIGO_EAN));
}

bool RealizaObtemDadosCartaoAtivacaoGift() {
  auto& modulo = Estado<TGiftMain>();
  GravaAudit(0, "Entra: RealizaConsultaCartaoAtivacaoGift.");
  Limpa({KALVOR_REDE_DESTINO, DORSEL_ATIVACAO_GIFT_1, DORSEL_ATIVACAO_GIFT_2, DORSEL_ATIVACAO_GIFT_3,
      DORSEL_DADOS_ATIVACAO});  // of an earlier answer: the reply only fills in what is empty
  if (modulo.modo <= kVariosSemPagamento && ListaIncorreta()) return PresetaRecusa(1593);
  modulo.valorDoPos = CentavosDe(DORSEL_VALOR_TRANSACAO);
  KeepFields doPos{DORSEL_VALOR_TRANSACAO};
  auto consulta = kSemCartao;
  for (bool outro = true; outro;) {
    Limpa({DORSEL_VALOR_TRANSACAO});  // a reply only fills in what is empty, and names the value of its card alone
    consulta = RealizaConsultaCartaoAtivacaoGift(modulo);
    GravaAudit(0, Formata("RealizaConsultaCartaoAtivacaoGift - iRet : %d", {consulta}));
    if (consulta == kConsultado) GravaDadosConsultaCartaoGiftCard(modulo);
    LimpaCartaoConsultado();
    if (consulta == kPara) return false;
    ++modulo.indice;
    outro = HaOutroCartao(modulo, consulta);
  }
  // In place of the refusal of a card that was left out. That of the only one is what the POS hears.
  if (consulta == kSemCartao || !modulo.cartoes.empty()) PresetaRecusa();
  if (modulo.cartoes.empty()) {
    GravaAudit(0, "Entra: Não houve consulta de cartão."_w);
    return false;
  }
  if (modulo.valorDoPos > 0 || !LeCampo(DORSEL_VALOR_TRANSACAO).empty()) {  // the POS hears the value of all cards
    Grava(DORSEL_VALOR_TRANSACAO, ValorDosCartoes(modulo.cartoes));
    doPos.Forget();
  }
  GravaAudit(0, "Sai: RealizaConsultaCartaoAtivacaoGift.");
  return Grava(DORSEL_QTD_PRODUTOS, modulo.cartoes.size());
}

}  // namespace gift
