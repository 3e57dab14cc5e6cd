// Gift cards are consulted, paid and then activated by one message. Without its approval nothing is charged.
#include "modules/generic/services/services.h"
#include "modules/templates/payment_menu.h"

namespace generico {

// Fields with an occurrence for each card. The module's text says how they were paid.
constexpr unsigned kEntrada = KALVOR_RESPOSTA_PERGUNTA_1, kCartao = KALVOR_RESPOSTA_PERGUNTA_2,
                   kFornecedor = KALVOR_RESPOSTA_PERGUNTA_3, kEAN = KALVOR_RESPOSTA_PERGUNTA_5,
                   kValor = KALVOR_DOCUMENTO_PORTADOR, kRespostas = KALVOR_DADO_DA_MENSAGEM;
constexpr TLinhas TrnAtivacao{TrnServico, {KALVOR_GRUPO_PAGAMENTO, "", DORSEL_QTD_PRODUTOS}};
constexpr TDescritorTransacao TrnAtivacaoCartaoGift{247, INTEIRO, TrnAtivacao,
    {{KALVOR_REPETIDOR, Tam(5)}, kEntrada, kCartao, kValor, DORSEL_DADOS_ATIVACAO, {DORSEL_CONSULTA_CARTAO, 4},
        kRespostas, KALVOR_TEXTO_MODULO}};
constexpr TDescritorTransacao TrnNovaAtivacaoCartaoGift{247, INTEIRO, TrnAtivacao,
    {{KALVOR_REPETIDOR, Tam(7)}, kEntrada, kCartao, {kFornecedor, 4}, kEAN, kValor, DORSEL_DADOS_ATIVACAO,
        {DORSEL_CONSULTA_CARTAO, 4}, kRespostas, KALVOR_TEXTO_MODULO}};

static void GravaDadosAtivacao(const CartoesGift& cartoes) {  // for the message, and for the POS
  // The POS's lists too: a card of them that was left out would come back to it as one that is activated.
  Limpa({kEntrada, kCartao, kFornecedor, kEAN, kValor, kRespostas, DORSEL_DADOS_ATIVACAO, DORSEL_REDE_CARTAO_GIFT,
      DORSEL_CODIGO_FORNECEDOR, DORSEL_CODIGO_EAN, DORSEL_PRODUTO_VALOR, DORSEL_CONSULTA_CARTAO});
  for (unsigned i = 0; auto& c : cartoes) {
    auto valor = std::to_string(c.valor);
    GravaCampos({{kEntrada, c.entrada}, {kFornecedor, c.fornecedor}, {kEAN, c.ean}, {kValor, valor},
                    {DORSEL_DADOS_ATIVACAO, std::to_string(c.taxa)}, {DORSEL_REDE_CARTAO_GIFT, c.rede},
                    {DORSEL_CODIGO_FORNECEDOR, c.fornecedor}, {DORSEL_CODIGO_EAN, c.ean}, {DORSEL_PRODUTO_VALOR, valor},
                    {DORSEL_CONSULTA_CARTAO, c.valorDeFace}},
        i);
    GravaCampoString(kCartao, i, c.cartao);
    GravaCampoString(kRespostas, i++, c.respostas);
  }
  GravaCartoesAtivados(cartoes);
  Grava(
      {{KALVOR_REDE_DESTINO, PreencherZerosEsquerda(cartoes.front().rede, 4)}, {DORSEL_QTD_PRODUTOS, cartoes.size()}});
}

class TFrmAtivacaoCartao_Trn : public modelo::TFrmAtivacaoCartao_Trn<TFrmTrn_Mod> {
 public:
  TFrmAtivacaoCartao_Trn() : modelo::TFrmAtivacaoCartao_Trn<TFrmTrn_Mod>(Estado<TGenericoMain>().cartoesGift) {
    pDescritorTrn = VerificaNovaAtivacaoGiftAtivada() ? TrnNovaAtivacaoCartaoGift : TrnAtivacaoCartaoGift;
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(modulo.cartoesGift.size());
  }

 protected:
  long long ValorPedido() override { return ValorDosCartoes(modulo.cartoesGift); }
  void Estrada() override {
    if (!VerificaConfirmacaoTaxadeAtivacaoPinpad() || !GravaCamposKalvor()) return;
    auto total = std::to_string(ValorDosCartoes(modulo.cartoesGift));
    GravaDadosAtivacao(modulo.cartoesGift);
    Grava({{DORSEL_VALOR_TRANSACAO, total}, {KALVOR_TEXTO_MODULO, ItemFormaPagamento(total)}});
    // The POS must not take an amount of its own for the value of the cards.
    if (auto doPos = CentavosDe(DORSEL_VALOR_TOTAL); doPos > 0 && doPos != ValorDosCartoes(modulo.cartoesGift))
      Grava(DORSEL_VALOR_TOTAL, total);
    if (VerificaAutorizaTransacao() == 0) modulo.pagamento.Vale();
    Limpa({DORSEL_VALOR_RECARGA, DORSEL_ATIVACAO_GIFT_1, DORSEL_ATIVACAO_GIFT_2, DORSEL_ATIVACAO_GIFT_3,
        DORSEL_DADOS_ATIVACAO});
    Encerra();
  }

 private:
  bool VerificaConfirmacaoTaxadeAtivacaoPinpad() {
    long long taxas = 0;
    for (auto& cartao : modulo.cartoesGift) taxas += std::max(cartao.taxa, 0LL);
    if (taxas == 0) return true;
    Mostra(Msg(2253));
    return ConfirmaTaxaDeAtivacao(*this, 316, taxas);
  }
};
struct TFrmMod_Ativacao : TFrmAtivacaoCartao_Trn {};
struct TFrmNovaAtivacaoCartao : TFrmAtivacaoCartao_Trn {};

static bool Paga() {
  auto& modulo = Estado<TGenericoMain>();
  Limpa({KALVOR_DADOS_CAPTURADOS, DORSEL_VALOR_RECARGA, DORSEL_ATIVACAO_GIFT_1, DORSEL_ATIVACAO_GIFT_2,
      DORSEL_ATIVACAO_GIFT_3, DORSEL_DADOS_ATIVACAO});  // of the last card's query: a refusal names nothing sold
  return FrmMnu_For(modulo.pagamento, ValorDosCartoes(modulo.cartoesGift)) == Pagamento::kPago;
}
static int Ativa(bool variosFornecedores, bool comPagamento, Tela* ativacao) {
  if (RealizaObtemDadosCartaoAtivacaoGift(variosFornecedores) && (!comPagamento || Paga())) return ativacao(nullptr);
  KalvorGravaArquivo();
  return mrOk;
}

int AtivaCartoesGift(Form*) { return Ativa(true, NumeroDe(DORSEL_OPERACAO) == 1, CriaExecutaForm<TFrmMod_Ativacao>); }
int AtivaCartoesGiftADM(Form*) {
  auto modo = NumeroDe(DORSEL_TIPO_CONSULTA);
  if (modo != 3 && modo != 4) return NegaPedido(327), mrOk;
  bool nova = VerificaNovaAtivacaoGiftAtivada();
  return Ativa(false, modo == 3, nova ? CriaExecutaForm<TFrmNovaAtivacaoCartao> : CriaExecutaForm<TFrmMod_Ativacao>);
}

}  // namespace generico
