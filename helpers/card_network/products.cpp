// The products of a card: which one this sale is for, and whether the card will do for it.
#include <algorithm>

#include "common/requests.h"
#include "helpers/card_network/choice_form.h"
#include "helpers/card_network/reply.h"
#include "pinpad/package/pinpad.h"

using namespace ui;

namespace olvar {

using Produtos = std::vector<std::string>;

static Produtos LeProdutos() {
  constexpr std::size_t kContagem = 5, kInicio = 7, kMaximo = 20;
  Produtos produtos;
  auto registro = ProcuraServico(true, KALVOR_REGISTROS_SERVICO, 'W', "");
  if (registro.size() < kInicio) return produtos;
  auto byte = [&](std::size_t i) { return std::size_t(static_cast<unsigned char>(registro[i])); };
  auto contados = byte(kContagem) + 256 * byte(kContagem + 1);
  auto quantos = std::min({contados, kMaximo, (registro.size() - kInicio) / kTamanhoProduto});
  for (std::size_t i = 0; i < quantos; ++i)
    produtos.push_back(registro.substr(kInicio + i * kTamanhoProduto, kTamanhoProduto));
  return produtos;
}

// ---- which one

enum Tipo { kCredito = 1, kDebito = 3, kConsultaCDC = 4, kPreAutorizacao = 5, kOutroCredito = 30 };
static int TipoDe(const std::string& produto) { return int(Numero(produto.substr(kTipo, 2), 0)); }

static bool Habilitado(int tipo) {
  auto algum = [](std::initializer_list<int> posicoes) {
    return std::ranges::any_of(posicoes, TransacoesHabilitadasDorsel);
  };
  switch (tipo) {
    case kCredito:
      return algum({DORSEL_TRANSACAO_HABILITADA_CREDITO});
    case kDebito:
      return algum({DORSEL_TRANSACAO_HABILITADA_DEBITO_AVISTA, DORSEL_TRANSACAO_HABILITADA_DEBITO_PREDATADO,
          DORSEL_TRANSACAO_HABILITADA_DEBITO_PARCELADO, DORSEL_TRANSACAO_HABILITADA_VENDA_CDC});
    case kConsultaCDC:
      return algum({DORSEL_TRANSACAO_HABILITADA_CONSULTA_CDC});
    case kPreAutorizacao:
      return algum({DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO});
  }
  return true;
}

static Produtos Oferecidos(const Produtos& todos, bool filtro) {
  auto venda = TipoDeVenda();
  bool credito = venda == kVendaCredito || venda == kVendaCreditoNoBanco || venda == kVendaCreditoFininvest,
       debito = venda == kVendaDebito || venda == kVendaDebitoEmConta || venda == kVendaDebitoNoBanco ||
                venda == kVendaDebitoFininvest;
  Produtos produtos;
  std::ranges::copy_if(todos, std::back_inserter(produtos), [&](auto& produto) {
    int tipo = TipoDe(produto);
    if (filtro && credito) return tipo == kCredito || tipo == kOutroCredito;
    if (filtro && debito) return tipo == kDebito;
    return todos.size() == 1 || Habilitado(tipo);
  });
  if (filtro && debito && !produtos.empty()) produtos.resize(1);
  return produtos;
}

static int Escolhido(const Produtos& produtos) {
  std::vector<Item> itens;
  for (auto& produto : produtos) itens.emplace_back(Trim(produto.substr(kNome, 40)), int(itens.size()) + 1);
  return Escolhe(939, 956, std::move(itens)) - 1;
}

// ---- whether the card will do

// The card does not do as it came in: the customer tries again, or takes another one.
static Passo ReleCartao(Label* lbMensagem, int mensagem, int icone = bxError, const char* noPinpad = nullptr) {
  if (noPinpad) ExibeMsgPinpad(noPinpad);
  MsgBox(Msg(mensagem), PackageTexts().TITULO_APLICACAO, icone);
  if (EhCartaoChipComContato()) Mostra(lbMensagem, Msg(944));
  FinalizaComunicacaoPinpad();
  Mostra(lbMensagem, Msg(43));
  return Passo::kRele;
}

static Passo VerificaProduto(const std::string& produto, Label* lbMensagem) {
  char validade = produto[kValidade], acao = produto[kAcao];
  if (acao == '5') return ReleCartao(lbMensagem, 958);
  if (acao == '6') {  // the reader stays open: the card only has to go in
    MsgBox(Msg(2480), PackageTexts().TITULO_APLICACAO, bxError);
    Mostra(lbMensagem, Msg(43));
    return Passo::kRele;
  }
  Grava({{KALVOR_PRODUTO_BIN, produto.substr(kCodigoBin, 4)}, {KALVOR_PRODUTO_CARTAO, produto.substr(kCodigo, 5)}});
  if (validade != '0') {
    bool outraData = validade == '1' || validade == '3';
    if (outraData && EhCartaoDigitado()) Grava(KALVOR_CARTAO_LIDO, "1");  // only the date is typed again
    if (validade == '1') return ReleCartao(lbMensagem, 940, bxError, "     Cartao\r    Vencido");
    if (validade == '3') return ReleCartao(lbMensagem, 965, bxError, "   Data Venc.\r    Invalida");
    return ReleCartao(lbMensagem, 198, bxError, "     Cartao\r    Invalido");
  }
  if (acao == '1') return ReleCartao(lbMensagem, 941, bxInfo);
  if (acao == '2') return ReleCartao(lbMensagem, 942, bxInfo);
  if (LeCampo(KALVOR_TIPO_CARTAO) == "99" && produto[kAceitaDigitado] == '0')
    return ReleCartao(lbMensagem, 943, bxError, "   Digitacao\r Nao Permitida");
  return Passo::kSegue;
}

static Passo Recusado(int mensagem) {
  PresetaRecusaPropria(mensagem);
  return Passo::kRecusa;
}
static Passo EscolheProduto(Cartao& cartao, const Produtos& todos, bool filtro, Label* lbMensagem) {
  auto produtos = Oferecidos(todos, filtro);
  if (produtos.size() == 1) cartao.produto = produtos[0];
  if (NumeroDe(KALVOR_FUNCAO) == kPedidoCancela) return Passo::kSegue;  // a cancellation has the product of its sale
  if (todos[0][kAcao] == '4') return ReleCartao(lbMensagem, 955);
  if (produtos.empty()) return Recusado(958);
  if (produtos.size() > 1) {
    int escolhido = Escolhido(produtos);
    if (escolhido < 0) return Recusado(801);
    cartao.produto = produtos[std::size_t(escolhido)];
  }
  return VerificaProduto(cartao.produto, lbMensagem);
}

Passo TrataServicoW(Cartao& cartao, bool filtro, bool mantemProduto, Label* lbMensagem) {
  auto produtos = LeProdutos();
  cartao.temProdutos = !produtos.empty();
  cartao.produto = Cartao().produto;
  if (produtos.empty()) return Passo::kSegue;
  auto passo = EscolheProduto(cartao, produtos, filtro, lbMensagem);
  if (passo == Passo::kRele && !mantemProduto && cartao.produto[kAcao] != '6') Limpa({KALVOR_PRODUTO_BIN});
  return passo;
}

}  // namespace olvar
