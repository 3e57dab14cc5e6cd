#include "client/menus/sale_query.h"

#include <string.h>

#include "client/menus/cpf_form.h"
#include "client/notices.h"
#include "client/requests.h"
#include "common/decimals.h"
#include "helpers/card_network/card_network.h"

namespace client {

constexpr auto kRedeCorvel = "0125";
constexpr int kRede17 = 17;

template <class F>
static bool Mostrando(int mensagem, F passo) {
  Aviso aviso(Msg(mensagem));
  return passo();
}

std::string RedeDoPedido() {
  auto rede = Trim(LeCampo(DORSEL_CODIGO_REDE));
  return rede.empty() ? Trim(LeCampo(DORSEL_REDE_DESTINO)) : rede;
}
bool ModuloCartaoTamMinInferior(bool senao) {
  return IniFile("ClienteTrn.ini").Flag("RedeEspecial", "ModuloCartaoTamMinInferior", senao);
}

// ---- the products of the host's menus

// The one product for pre-authorisations goes with the query; of several the operator chooses later. How many there are
static long ProdutosDePreAutorizacao() {
  Limpa({KALVOR_PRODUTO_BIN});
  auto permite = TransacoesHabilitadasDorsel;
  bool outraOperacao = permite(DORSEL_TRANSACAO_HABILITADA_CAPTURA_PRE) ||
                       permite(DORSEL_TRANSACAO_HABILITADA_CANCEL_PRE) ||
                       permite(DORSEL_TRANSACAO_HABILITADA_CANCEL_CAPTURA_PRE);
  if (outraOperacao && !permite(DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO)) return 0;
  auto produtos = kMenuOutrosCorvel.Opcoes();
  std::erase_if(produtos, [](auto& p) { return p.tipo != "05"; });
  if (produtos.size() == 1) Grava(KALVOR_PRODUTO_BIN, produtos[0].codigo);
  return long(produtos.size());
}

// ---- the general query

static bool EscolheProdutoDoMenu() {
  auto produtos = kMenuOutrosCorvel.Opcoes();
  int escolhido = MontaSelecionaListaProdutos(5, produtos);
  if (escolhido < 0) return false;
  auto& produto = produtos[std::size_t(escolhido)];
  if (!produto.tipoVenda.empty()) Grava(KALVOR_TIPO_VENDA, produto.tipoVenda);
  return Grava(KALVOR_PRODUTO_BIN, produto.codigo);
}

bool RealizaConsultaBinsGenerico(bool lerCartao, Label& lbMensagem) {
  bool preAutorizacao = requisicao.FuncaoAtual == kPedidoPreAutoriza;
  auto produtos = preAutorizacao ? ProdutosDePreAutorizacao() : 0;
  bool varios = produtos > 1;
  RedeDoCartao cartao;
  if (!FazConsultaBins(&lbMensagem, {.leCartao = lerCartao, .exibeFormulario = !varios}, &cartao)) return false;

  if (varios && (cartao.rede == kRedeCorvel || lerCartao)) {
    if (cartao.rede == kRedeCorvel && !EscolheProdutoDoMenu()) return false;
    if (!FazConsultaBins(&lbMensagem, {.leCartao = false}, &cartao)) return false;
  }
  bool exigeProduto = preAutorizacao && cartao.rede == kRedeCorvel &&
                      TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO);
  if (exigeProduto && produtos == 0) PresetaRecusa(Msg(958));
  return !exigeProduto || produtos > 0;
}
bool ConsultaCartao(bool leCartao) {
  return Mostrando(43, [&] { return RealizaConsultaBinsGenerico(leCartao, Progresso()); });
}

// ---- a network that is known

static bool ConsultaRede(bool leCartao) {
  return Mostrando(43, [&] { return FazConsultaBinsRedeDestino(leCartao, &Progresso()); });
}
static std::string Codigo(int especial) { return PreencherZerosEsquerda(std::to_string(especial), 4); }

// For the module of one acquirer, which a shop may not have
static void MarcaCorvel() {
  auto instalado = UpperCase(IniFile("Cliente.ini").Text("FUNCOES_OPCIONAIS", "CorvelInstalado", "SIM"));
  Limpa({KALVOR_REDE_DA_CONSULTA});
  if (instalado != "NAO") Grava(KALVOR_REDE_DA_CONSULTA, "Emv:");
}

bool BuscaDeRede::EscolheEspecial(TipoEspecial tipo) {
  Grava(KALVOR_CARTAO_LIDO, "0");
  especial_ = ExecutaTrnEspeciais(tipo);
  leCartao_ = especial_ != kEspecialSemRede || LeCampo(KALVOR_CARTAO).empty() ||
              LeCampo(KALVOR_CAPTURA_CARTAO) == "1";  // its settings may not ask for one
  return especial_ != kEncerrada;
}
void BuscaDeRede::UsaEspecial() {
  if (especial_ <= 0) return;
  rede = Codigo(especial_);
  leCartao_ = false;
}
bool BuscaDeRede::PedeDocumento() {
  if (rede.empty()) return true;
  Grava(KALVOR_REDE_DA_CONSULTA, rede);
  bool doMenuAdministrativo = requisicao.ModoMenuCancela == Requisicao::kCancela;
  if (LeCampo(DORSEL_IDENTIFICADO_POR_DOCUMENTO) != "1" || doMenuAdministrativo) return true;
  leCartao_ = false;  // the document stands for the card
  return CapturaCPF();
}
bool BuscaDeRede::Consulta(bool tamMinInferior) {
  bool conhecida = !rede.empty() && (tamMinInferior || !leCartao_);
  if (conhecida) Grava(KALVOR_REDE_DESTINO, rede);
  if (conhecida && requisicao.FuncaoAtual == kPedidoPreAutoriza) ProdutosDePreAutorizacao();
  bool aceita = conhecida ? ConsultaRede(leCartao_) : ConsultaCartao(leCartao_);
  MarcaCorvel();
  return aceita;
}

// ---- fuel

static bool LeCodigoBarrasCartao() {
  auto porta = IniFile("Cliente.ini").Text("MODOENTRADASCANNER", "PortaScanner", "1");
  char codigo[4097];
  std::uint16_t tamanho = sizeof codigo;
  bool lido = Mostrando(1969, [&] { return KalvorLeCodBarras(codigo, &tamanho, porta.c_str()) > 0; });
  if (!lido) {
    PresetaRecusa();
    return false;
  }
  Grava({{KALVOR_CARTAO, Trim(codigo)}, {KALVOR_TIPO_OPERACAO_CARTAO, "2"}});
  explicit_bzero(codigo, sizeof codigo);
  return true;
}

// The query writes the card number of this network in another form and keeps the one that was read beside it.
static void DevolveCartaoRede17() {
  auto numero = LeCampo(KALVOR_DOCUMENTO_PORTADOR);
  if (NumeroDe(KALVOR_REDE_DESTINO) == kRede17 && !numero.empty()) Grava(KALVOR_CARTAO, numero);
}

bool ConsultaCombustivel(int especial, bool venda) {
  auto pedida = venda ? RedeDoPedido() : "";
  bool leCartao = !venda || especial != kEspecialSemRede;
  // The POS's network holds in a shop without special networks, too. A sale that runs again keeps the one that it had.
  if (especial <= 0 && LeCampo(KALVOR_REDE_DESTINO).empty()) especial = int(Numero(pedida, 0));
  Grava(KALVOR_REDE_ESPECIAL, "1");
  if (especial > 0) Grava({{KALVOR_REDE_DESTINO, Codigo(especial)}, {KALVOR_REDE_DA_CONSULTA, Codigo(especial)}});

  bool codigoBarras = especial == kRede17 && requisicao.PermiteCodigoBarras, tamMinInferior = false;
  if (codigoBarras || !pedida.empty()) {
    Limpa({KALVOR_REDE_ESPECIAL});
    tamMinInferior = ModuloCartaoTamMinInferior();
  }
  bool aceita = codigoBarras && tamMinInferior ? LeCodigoBarrasCartao() && ConsultaRede(false)
                                               : ConsultaRede(leCartao || (tamMinInferior && !pedida.empty()));
  MarcaCorvel();
  if (!aceita) return false;

  if (venda) TrataCasasDoHost();
  if (VerificaServico5("FUELCTRL:", '1')) {
    VerificaMontaTrataListaProdutosCombustivel();
    if (Numero(VerificaServico5String("CONSPRO:"), 0) < 1) {
      DevolveCartaoRede17();
      aceita = ConsultaRede(false);
    }
    Limpa({KALVOR_COMBUSTIVEL_CONSULTADO});
  }
  DevolveCartaoRede17();
  return aceita;
}

}  // namespace client
