// Activates the consulted cards with one message for each network: all of them, or none and nothing is paid.
#include <algorithm>

#include "modules/gift/gift/gift.h"

namespace gift {

constexpr TLinhas TrnAtivacao{
    KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, "", KALVOR_QTD_ITENS_ATIVACAO};
// Fields with an occurrence for each card. The module's text says how they were paid.
constexpr unsigned kEntrada = KALVOR_RESPOSTA_PERGUNTA_1, kCartao = KALVOR_RESPOSTA_PERGUNTA_2,
                   kFornecedor = KALVOR_RESPOSTA_PERGUNTA_3, kValorDeFace = KALVOR_RESPOSTA_PERGUNTA_4,
                   kEAN = KALVOR_RESPOSTA_PERGUNTA_5, kValor = KALVOR_DOCUMENTO_PORTADOR, kTaxa = KALVOR_DADOS_GIFT,
                   kRespostas = KALVOR_DADO_DA_MENSAGEM;
constexpr TDescritorTransacao TrnAtivacaoCartaoGift{247, INTEIRO, TrnAtivacao,
    {{KALVOR_REPETIDOR, Tam(5)}, kEntrada, kCartao, kValor, {kTaxa, ""}, {kValorDeFace, 4}, kRespostas,
        KALVOR_TEXTO_MODULO}};
constexpr TDescritorTransacao TrnNovaAtivacaoCartaoGift{247, INTEIRO, TrnAtivacao,
    {{KALVOR_REPETIDOR, Tam(8)}, kEntrada, kCartao, {kFornecedor, 4}, kEAN, kValor, {kTaxa, ""}, {kValorDeFace, 4},
        kRespostas, KALVOR_TEXTO_MODULO}};

// ---- the cards of a network

static long long RedeDe(const CartaoGift& cartao) { return Numero(cartao.rede, 0); }
bool TGiftMain::SoInformaForma() const {
  auto deZEV = std::ranges::count(cartoes, kZEV, RedeDe);
  return ComPagamento() ? deZEV == std::ssize(cartoes) : deZEV > 0;
}

static std::vector<CartoesGift> PorRede(const CartoesGift& cartoes) {  // in the order of each one's first card
  std::vector<CartoesGift> redes;
  for (auto cartao : cartoes) {
    if (RedeDe(cartao) == kRedeSemZeros)
      for (auto* codigo : {&cartao.fornecedor, &cartao.ean})
        if (Numero(*codigo, -1) == 0) codigo->clear();
    auto rede = std::ranges::find(redes, RedeDe(cartao), [](auto& outros) { return RedeDe(outros.front()); });
    (rede == redes.end() ? redes.emplace_back() : *rede).push_back(std::move(cartao));
  }
  return redes;
}

static void GravaItens(const CartoesGift& cartoes) {
  Limpa({kEntrada, kCartao, kFornecedor, kValorDeFace, kEAN, kValor, kTaxa, kRespostas});
  for (unsigned i = 0; auto& c : cartoes) {
    const std::pair<unsigned, Valor> itens[] = {{kEntrada, c.entrada}, {kFornecedor, c.fornecedor},
        {kValorDeFace, c.valorDeFace}, {kEAN, c.ean}, {kValor, c.valor}, {kTaxa, c.taxa}};
    for (auto& [campo, valor] : itens) Grava(campo, valor, i);
    GravaCampoString(kCartao, i, c.cartao);
    GravaCampoString(kRespostas, i++, c.respostas);
  }
  Grava({{KALVOR_REDE_DESTINO, PreencherZerosEsquerda(std::to_string(RedeDe(cartoes.front())), 4)},
      {KALVOR_QTD_ITENS_ATIVACAO, cartoes.size()}});
}

// ---- the answer

constexpr std::initializer_list<unsigned> kDadosDasRedes = {DORSEL_DOCUMENTO_PAGAMENTO, DORSEL_DADOS_PAGAMENTO_1,
    DORSEL_DADOS_PAGAMENTO_2, DORSEL_DADOS_PAGAMENTO_3, DORSEL_DADOS_PAGAMENTO_4, DORSEL_DADOS_PAGAMENTO_5,
    DORSEL_LISTA_PAGAMENTO_CODIGO, DORSEL_LISTA_PAGAMENTO_VALOR, DORSEL_LISTA_PAGAMENTO_DADOS_1};

// What one of several networks has said of its activation, in service H or else in service A. The short record V comes
// in the same field as the first.
static void TrataRespostaAtivacao(unsigned rede) {
  auto registro = LeCampo(KALVOR_SERVICO_V);
  bool servicoH = registro.size() >= 85;
  if (!servicoH) registro = LeCampo(KALVOR_SERVICO_A_DADOS);
  if (registro.empty()) return;
  auto parte = [&](std::size_t de, std::size_t ate) {
    return servicoH ? Trecho(registro, de, ate) : RemoveFormato(Trecho(registro, de, ate));
  };
  auto diaMes = parte(5, 6) + parte(3, 4), hora = parte(7, 12);
  const std::pair<unsigned, std::string> dados[] = {
      {DORSEL_DOCUMENTO_PAGAMENTO, parte(13, 21)},
      {DORSEL_DADOS_PAGAMENTO_1, parte(78, 83)},
      {DORSEL_DADOS_PAGAMENTO_2, servicoH ? parte(37, 42) : ""},
      {DORSEL_DADOS_PAGAMENTO_3, parte(62, 77)},
      {DORSEL_DADOS_PAGAMENTO_4, parte(84, 85)},
      {DORSEL_DADOS_PAGAMENTO_5, servicoH ? LeCampo(DORSEL_BIN) : ""},
      {DORSEL_LISTA_PAGAMENTO_CODIGO, hora},
      {DORSEL_LISTA_PAGAMENTO_VALOR, diaMes + hora},
      {DORSEL_LISTA_PAGAMENTO_DADOS_1, DataComAno(diaMes)},
  };
  for (auto& [campo, valor] : dados) Grava(campo, valor, rede);
}

static void GravaDadosConsultaDorselAtivacao(const CartoesGift& cartoes) {
  for (unsigned i = 0; auto& c : cartoes) {
    const std::pair<unsigned, Valor> itens[] = {{DORSEL_CODIGO_FORNECEDOR, c.fornecedor}, {DORSEL_CODIGO_EAN, c.ean},
        {DORSEL_PRODUTO_VALOR_UNITARIO, c.valor}, {DORSEL_TAXA_ATIVACAO, c.taxa},
        {DORSEL_CONSULTA_CARTAO, c.valorDeFace}, {DORSEL_REDE_ATIVACAO, c.rede}};
    for (auto& [campo, valor] : itens) Grava(campo, valor, i);
    ++i;
  }
}

static void TrataServicoQ_043_DocAtivacao() {
  auto registro = ServicoQ("043");
  if (auto documento = registro.substr(0, registro.find(';')); !documento.empty()) Grava(DORSEL_DOCUMENTO, documento);
}

static Cupom Junta(const std::vector<Cupom>& cupons) {  // all first copies, then all second ones
  Cupom junto;
  std::vector<std::string> segundas;
  for (auto& [linhas, corte] : cupons) {
    auto segunda = corte ? linhas.begin() + std::ptrdiff_t(std::min(corte, linhas.size())) : linhas.end();
    junto.linhas.insert(junto.linhas.end(), linhas.begin(), segunda);
    segundas.insert(segundas.end(), segunda, linhas.end());
  }
  if (!segundas.empty()) junto.corte = junto.linhas.size();
  junto.linhas.insert(junto.linhas.end(), segundas.begin(), segundas.end());
  return junto;
}

// ---- the form

class TFrmAtivacaoCartao_Trn : public modelo::TFrmAtivacaoCartao_Trn<TFrmTrn_Mod> {
 public:
  explicit TFrmAtivacaoCartao_Trn(const TDescritorTransacao& trn)
      : modelo::TFrmAtivacaoCartao_Trn<TFrmTrn_Mod>(Estado<TGiftMain>().cartoes) {
    pDescritorTrn = trn;
  }
  bool GravaCamposKalvor() override {
    auto valor = edValorPago.Centavos(), forma = ItemFormaPagamento(valor);
    // The POS must not take an amount of its own for the value of the cards.
    auto doPos = CentavosDe(DORSEL_VALOR_TOTAL);
    if (!forma.empty() || (doPos > 0 && doPos != ValorDosCartoes(modulo.cartoes))) Grava(DORSEL_VALOR_TOTAL, valor);
    return modelo::TFrmAtivacaoCartao_Trn<TFrmTrn_Mod>::GravaCamposKalvor() && Grava(KALVOR_TEXTO_MODULO, forma);
  }

 protected:
  long long ValorPedido() override { return ValorDosCartoes(*enviados_); }  // of one network, not of all
  void Estrada() override {
    if (!GravaCamposKalvor()) return;
    auto redes = PorRede(modulo.cartoes);
    bool ativados = Ativa(redes);
    Limpa({DORSEL_VALOR_RECARGA, DORSEL_ATIVACAO_GIFT_1, DORSEL_ATIVACAO_GIFT_2, DORSEL_ATIVACAO_GIFT_3,
        DORSEL_DADOS_ATIVACAO, DORSEL_CODIGO_FORNECEDOR, DORSEL_CODIGO_EAN, DORSEL_PRODUTO_VALOR_UNITARIO,
        DORSEL_TAXA_ATIVACAO, DORSEL_CONSULTA_CARTAO, DORSEL_REDE_ATIVACAO});
    if (ativados) {
      CartoesGift cartoes;  // in the order in which the networks have activated them
      for (auto& rede : redes)
        for (auto& cartao : rede) cartoes.push_back(cartao);
      GravaCartoesAtivados(cartoes);
      GravaDadosConsultaDorselAtivacao(cartoes);
    }
    TrataServicoQ_043_DocAtivacao();
    Encerra();
  }

 private:
  // False at the first refusal. The answer with it undoes the other networks and the payment.
  bool Ativa(const std::vector<CartoesGift>& redes) {
    KeepFields dadosDasRedes(kDadosDasRedes);  // a refusal names nothing that is undone
    for (auto campo : {DORSEL_CODIGO_REDE, DORSEL_NUM_DOCUMENTO, DORSEL_COD_AUTORIZACAO}) dadosDasRedes.Add(campo);
    std::vector<Cupom> cupons;
    for (auto& cartoes : redes) {
      GravaItens(*(enviados_ = &cartoes));
      pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(cartoes.size());
      if (!cupons.empty()) Limpa({KALVOR_LINHAS_PRIMEIRA_VIA});  // the cut of the receipt before
      if (VerificaAutorizaTransacao() != 0) return false;
      if (redes.size() > 1) TrataRespostaAtivacao(unsigned(cupons.size()));
      cupons.push_back(GravaServicoI());
    }
    dadosDasRedes.Forget();
    modulo.pagamento.Vale(Junta(cupons));
    return true;
  }

  const CartoesGift* enviados_ = nullptr;
};

struct TFrmMod_Ativacao : TFrmAtivacaoCartao_Trn {
  TFrmMod_Ativacao() : TFrmAtivacaoCartao_Trn(TrnAtivacaoCartaoGift) {}
};
struct TFrmNovaAtivacaoCartao : TFrmAtivacaoCartao_Trn {
  TFrmNovaAtivacaoCartao() : TFrmAtivacaoCartao_Trn(TrnNovaAtivacaoCartaoGift) {}
};
int FrmMod_Ativacao(Form* chamador) { return CriaExecutaForm<TFrmMod_Ativacao>(chamador); }
int FrmNovaAtivacaoCartao(Form* chamador) { return CriaExecutaForm<TFrmNovaAtivacaoCartao>(chamador); }

}  // namespace gift
