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

// ---- the operator chooses a value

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
static bool EscolheEntre(Money um, Money outro) {  // none is chosen yet: by Enter alone he might take the wrong one
  auto form = CreateForm<TFrmColetaValorFixo>();
  if (Secret cartao = DoPos(DORSEL_DOCUMENTO); cartao == LeSegredo(KALVOR_CARTAO))  // he has not read it himself
    form->lbTitulo.Caption += ": " + CartaoNaTela(cartao);
  for (auto valor : {um, outro}) form->cbValorFixoRecarga.Items.push_back(Dollar(std::to_string(valor)));
  return form->ShowModal() == mrOk;
}
static bool DigitaValor() {
  auto valor = FrmColetaValorRecarregado();
  return valor && Grava(DORSEL_VALOR_RECARGA, *valor);
}

// Within the range ("F") or from the list ("V") of service Q 057. None: it has neither.
static std::optional<bool> EscolheValorAprovado() {
  Registro aprovados{ServicoQ("057")};
  auto tipo = aprovados(1);
  if (tipo == "F") {
    auto minimo = Numero(RemoveFormato(aprovados(12)), 0), maximo = Numero(RemoveFormato(aprovados(12)), 0);
    if (minimo == 0 && maximo == 0) return {};
    return Grava({{DORSEL_ATIVACAO_GIFT_2, minimo}, {DORSEL_ATIVACAO_GIFT_3, maximo}}) && DigitaValor();
  }
  if (tipo.empty() || (tipo == "V" && Numero(Trecho(aprovados.dados, 2, 3), 0) == 0)) return {};
  auto form = CreateForm<TFrmColetaValorFixo>();
  form->CarregaValoresFixos(tipo == "V" ? aprovados : Registro());
  return form->ShowModal() == mrOk;
}

// ---- what a card is worth

static bool Difere(unsigned lista) {  // from product to product
  for (int i = ItensNoCampo(lista); --i > 0;)
    if (LeCampo(lista, i) != LeCampo(lista)) return true;
  return ListaInterrompida(lista);
}

// Each card is the next product of the POS's lists, whether the one before was refused or not. By unit code only their
// order tells that, and a card after a refused one may be in its place or not: then nobody knows its product, and only
// what the POS says once, or alike of all, holds for it.
static bool SoAOrdemDiz() { return PorCodigoUnitario() && NumeroDe(DORSEL_CONSULTA_EAN) <= 0; }
static std::string DoProduto(unsigned lista, bool deCadaUm = false) {
  if (SoAOrdemDiz()) {
    auto& modulo = Estado<TGiftMain>();
    if (!deCadaUm && !Difere(lista)) return Trim(LeCampo(lista));
    if (modulo.indice != modulo.cartoes.size()) return "";
  }
  return DoPos(lista);
}
// A card was refused, and the POS's lists say nothing of this one, though they have a value other than that which it
// names for all.
static bool SoOutrosTemValor() {
  auto& modulo = Estado<TGiftMain>();
  if (modulo.indice == modulo.cartoes.size()) return false;
  if (!SoAOrdemDiz())
    for (auto lista :
        {DORSEL_CODIGO_FORNECEDOR, DORSEL_CODIGO_EAN, DORSEL_CONSULTA_CARTAO, DORSEL_PRODUTO_VALOR_UNITARIO})
      if (!DoPos(lista).empty()) return false;
  bool temValor = false, temOutro = false;
  for (int i = 0; i < kMaximoDeCartoes; ++i)
    if (auto valor = CentavosDe(DORSEL_PRODUTO_VALOR_UNITARIO, i); valor > 0) {
      temValor |= NumeroDe(DORSEL_CONSULTA_CARTAO, 0, i) == 1;
      temOutro |= valor != modulo.valorDoPos;
    }
  return temValor && temOutro;
}

static std::string IFAutorizador() {  // the network that the last reply names for its card
  auto rede = Trim(CopiaSubStringDelimitador(ServicoQ("029"), "131:", ";"));
  return rede.empty() ? "0" : PreencherZerosEsquerda(rede, 4);
}

// Of a card that the host has accepted the first value that is said counts, unless the POS says two.
static bool ObtemValor(modelo::TFrmMod& form, bool deZEV, bool soOutrosTemValor) {
  // 1. The host's. ZEV's has a field of its own for it; any other may leave the choice to the operator.
  if (deZEV) {
    if (auto valor = CentavosDe(DORSEL_VALOR_TRANSACAO); valor > 0) return Grava(DORSEL_VALOR_RECARGA, valor);
  } else if (auto escolhido = EscolheValorAprovado()) {
    return *escolhido;
  }
  TrataServicoQ_008_ValorAprovado();
  if (CentavosDe(DORSEL_VALOR_RECARGA) > 0) return true;
  if (!deZEV && RespostaTemFaixaDeValores()) return DigitaValor();
  // 2. That of the POS's list, about which the host was asked. For ZEV the POS may say another besides, and either may
  // be that of all cards or of an earlier answer. The operator knows which one is meant.
  auto daLista = CentavosDe(KALVOR_VALOR_FACE), doPos = deZEV ? Estado<TGiftMain>().valorDoPos : Money();
  if (daLista > 0 && doPos > 0 && daLista != doPos) return EscolheEntre(daLista, doPos);
  if (daLista > 0) return Grava(DORSEL_VALOR_RECARGA, daLista);
  // 3. For ZEV what else the POS says. Without it the host decides.
  if (deZEV && !soOutrosTemValor) return Grava(DORSEL_VALOR_RECARGA, doPos);
  form.Caixa(Msg(2114), bxWarning);  // it would be activated for nothing
  return false;
}

static bool VerificaConfirmacaoTaxadeAtivacaoPinpad(modelo::TFrmMod& form) {
  auto taxa = CentavosDe(DORSEL_DADOS_ATIVACAO);
  if (taxa <= 0) return true;
  form.Mostra(Msg(2261));
  form.Caixa(Msg(2261));
  return ConfirmaTaxaDeAtivacao(form, 2262, taxa);
}

static bool VerificaTrataRespostaConsultaAtivacao(modelo::TFrmMod& form, bool soOutrosTemValor = false) {
  bool deZEV = Numero(IFAutorizador(), 0) == kZEV;
  return ObtemValor(form, deZEV, soOutrosTemValor) && (deZEV || VerificaConfirmacaoTaxadeAtivacaoPinpad(form));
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
    edUPC.Visible = !SoAOrdemDiz();
    if (auto doPos = DoPos(DORSEL_CODIGO_EAN); Numero(doPos, 0) > 0) edUPC.SetText(doPos);
    Preenche(edCodigoFornecedor, DoProduto(DORSEL_CODIGO_FORNECEDOR));
    bool deCadaUm = Difere(DORSEL_CODIGO_FORNECEDOR) ||  // then a single flag is that of the first
                    ItensNoCampo(DORSEL_CONSULTA_CARTAO) < ItensNoCampo(DORSEL_CODIGO_FORNECEDOR);
    valorDeFace_ = Numero(DoProduto(DORSEL_CONSULTA_CARTAO, deCadaUm), 0);
    if (valorDeFace_ == 1) edValorParcial.SetText(Dollar(RemoveFormato(DoProduto(DORSEL_PRODUTO_VALOR_UNITARIO))));
    soOutrosTemValor_ = SoOutrosTemValor();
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
    else if (VerificaTrataRespostaConsultaAtivacao(*this, soOutrosTemValor_))
      resultado = kConsultado;
    ModalResult = mrOk;
  }

 private:
  long long valorDeFace_ = 0;  // 0: the product has none; 1: the POS has sent it
  bool soOutrosTemValor_ = false;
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
  bool doHost = true;  // it has named in that line what each card is worth
  auto consulta = kSemCartao;
  for (bool outro = true; outro;) {
    Limpa({DORSEL_VALOR_TRANSACAO});  // a reply only fills in what is empty, and names the value of its card alone
    consulta = RealizaConsultaCartaoAtivacaoGift(modulo);
    GravaAudit(0, Formata("RealizaConsultaCartaoAtivacaoGift - iRet : %d", {consulta}));
    if (consulta == kConsultado) {
      doHost &= CentavosDe(DORSEL_VALOR_TRANSACAO) > 0;
      GravaDadosConsultaCartaoGiftCard(modulo);
    }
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
  if (doHost) {  // else the POS keeps its own line: sent again, a total would be loaded onto each card
    Grava(DORSEL_VALOR_TRANSACAO, ValorDosCartoes(modulo.cartoes));
    doPos.Forget();
  }
  GravaAudit(0, "Sai: RealizaConsultaCartaoAtivacaoGift.");
  return Grava(DORSEL_QTD_PRODUTOS, modulo.cartoes.size());
}

}  // namespace gift
