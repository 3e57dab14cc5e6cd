// The entries: which screen a request and the card's product lead to.
#include "modules/acquirers/corvel/corvel.h"

namespace corvel {

constexpr auto kNaoPermitida = "Operação não permitida"_w, kSemTipoDeVenda = "Tipo de venda não definido"_w;

// ---- the card's product

TCorvelMain::TCorvelMain() : TModulo("Corvel.bpl", "Cielo - v") {
  fechaCom10269 = true;
  InformaVersao(RemoveFormato(VERSAO_DO_MODULO), kRede);
}

void TCorvelMain::EsqueceProduto() {
  Produto = ProdutoCartao();
  ServicoE.clear();
  ServicoL.clear();
}
bool TCorvelMain::ProcuraMontaListaProdutoSelecionado() {
  auto registro = [](char letra) { return ProcuraServico(true, KALVOR_REGISTROS_SERVICO, letra, ""); };
  EsqueceProduto();
  auto tabela = registro('W');
  if (kMenuOutrosCorvel.GuardaServicoO()) {
    kMenuOutrosCorvel.TrataServicoO();
    if (tabela.empty()) return false;
  }
  TrataServicoWzinho();
  kMenuOutrosCorvel.TrataServicoO();

  auto produtos = TrataServicoW(tabela);
  auto produto = std::ranges::find(produtos, Trim(LeCampo(KALVOR_PRODUTO_BIN)), &ProdutoCartao::codigo);
  if (produto != produtos.end()) {
    auto posicao = std::size_t(produto - produtos.begin());
    Produto = *produto;
    ServicoE = TrataServicoE(registro('E'), posicao);
    ServicoL = TrataServicoL(registro('L'), posicao);
  }
  Grava({{KALVOR_PARAMETRO_CHIP_A, Produto.Texto(ProdutoCartao::kConexao)},
      {KALVOR_EXIGE_SENHA, Produto.Texto(ProdutoCartao::kExigeSenha)},
      {KALVOR_PARAMETRO_CHIP_B, Produto.Texto(ProdutoCartao::kListaNegra)}});
  return !tabela.empty();
}

bool TCorvelMain::ConsultaBins(Label* lbMensagem, std::optional<Valor> tipoVenda, bool leCartao) {
  LeituraCartao leitura{.consulta = kPrefixo,
      .tipoVenda = std::move(tipoVenda),
      .leCartao = leCartao,
      .rede = int(Numero(kRede, 0)),
      .retireCartao = kRetireCartao};
  if (!LeCartaoDaRede(lbMensagem, leitura)) return false;
  if (ProcuraMontaListaProdutoSelecionado()) return true;
  return PresetaRecusa(leitura.outraRede);
}

void Abre(Tela* tela, Form* chamador) {
  {
    KeepTyped antes;
    bool feita = tela(chamador) == mrOk && LeCampo(KALVOR_RESULTADO_MODULO) != "1";
    if (feita) antes.Forget();
  }
  if (Estado<TCorvelMain>().simulou) LimpaCamposCDC();
}

// ---- sales

constexpr TelasCredito kVendasCredito{
    .vista = FrmVis_Crd, .loja = FrmEst_CrdPar, .administradora = FrmCpr_AdmCrdPar, .menu = FrmCred_Mnu};
static Tela* TelaDoCredito() {
  return kVendasCredito.Para(Produto().SoCreditoAVista() ? Rota::vista : RoteiaCredito());
}
Tela* TelaDoDebito() {
  return Produto().Tipo() == kSimulacao ? FrmCon_ParAdm : Produto().SoDebitoAVista() ? FrmVis_Deb : FrmDeb_Mnu;
}

// From one version on, the pinpad's application has data of its own for the auto product.
static bool VerificaVersaoAplicacaoCielo() {
  GravaAudit(0, "Entrou: VerificaVersaoAplicacaoCielo");
  std::string dados;
  if (MontaDadosPinpad(kDadosDaRede, dados) != 0) return false;
  if (Trim(Trecho(dados, 34, 39)) >= "108A01") {
    if (ObtemDadosPinpadAutoCapturaEstendidaTagDF70("02DF70", dados) != 0) return false;
    dados = Trim(dados);
    if (Numero(Trecho(dados, 1, 3), 0) <= 6) return false;
    auto tamanho = FromHex(Trecho(dados, 8, 9)).value_or("");
    if (auto bytes = std::uint8_t(tamanho.c_str()[0]))
      Grava(KALVOR_DADOS_DF70, Trim(Trecho(dados, 10, 9 + 2U * bytes)));
  }
  GravaAudit(0, "Saiu : VerificaVersaoAplicacaoCielo");
  return true;
}
static void VendeAuto(TCorvelMain& modulo) {
  if (CartaoProcessaChip() && VerificaVersaoAplicacaoCielo()) {
    Limpa({KALVOR_PRODUTO_BIN});
    if (!modulo.ConsultaBins(nullptr, std::nullopt, false) || RealizaPerguntasCamposLPergEx(modulo.TITULO_APLICACAO))
      return void(KalvorGravaArquivo());
  }
  Abre(FrmAuto);
}

// ---- what the host's menu offers

static void ConsultaMenuOutros(TCorvelMain& modulo, Label* lbMensagem) {
  if (kMenuOutrosCorvel.Consulta(lbMensagem)) modulo.ProcuraMontaListaProdutoSelecionado();
}
static std::vector<OpcaoMenuOutros> OpcoesAtuais(TCorvelMain& modulo) {
  if (LeCampo(KALVOR_MENU_OUTROS) == "1") ConsultaMenuOutros(modulo, nullptr);
  kMenuOutrosCorvel.TrataServicoO();
  return kMenuOutrosCorvel.Opcoes();
}
static bool VerificaGravaProduto(const std::vector<OpcaoMenuOutros>& opcoes, TipoProduto tipo) {
  auto opcao = std::ranges::find(opcoes, tipo, TipoDaOpcao);
  if (opcao != opcoes.end()) return Grava(KALVOR_PRODUTO_BIN, opcao->codigo);
  Grava(KALVOR_MENU_OUTROS, "1");  // the host may have one by the next time
  return false;
}

}  // namespace corvel

using namespace corvel;

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) {
  TCorvelMain modulo;
  modulo.ProcuraMontaListaProdutoSelecionado();
  switch (TipoDeVenda()) {
    case kVendaCredito:
      if (Produto().Tipo() == kCredito) Abre(TelaDoCredito());
      return;
    case kVendaDebito:
      if (Produto().Tipo() == kAuto) return VendeAuto(modulo);
      return Abre(Produto().TemTaxas() ? FrmColeta_Taxas : TelaDoDebito());
    default:
      return NegaPedido(kSemTipoDeVenda);
  }
}

MODULE_ENTRY void ExecutaFuncaoADM(int funcao) {
  TCorvelMain modulo;
  if (funcao == kFuncaoOutras) return NegaPedido(kNaoPermitida);
  if (funcao == kFuncaoReimprime) return Abre(FrmReimpressao_Trn);
  modulo.ProcuraMontaListaProdutoSelecionado();
  auto venda = TipoDeVenda();
  if (venda != kVendaCredito && venda != kVendaDebito) return NegaPedido(kSemTipoDeVenda);
  funcao == kFuncaoCancela ? Abre(venda == kVendaCredito ? FrmCrd_Cnc : FrmDeb_Cnc) : NegaPedido(kNaoPermitida);
}

MODULE_ENTRY void ExecutaConsultaCheque(int) {
  TCorvelMain modulo;
  NegaPedido("ATENÇÃO: Não há tratamento para essa solicitação."_w);
}

MODULE_ENTRY void ExecutaPreAutorizacao(int) {
  TCorvelMain modulo;
  modulo.ProcuraMontaListaProdutoSelecionado();
  if (LeCampo(KALVOR_TIPO_VENDA).empty()) return NegaPedido(kSemTipoDeVenda);
  if (PedeAjusteOuConsulta()) return NegaPedido(kNaoPermitida);  // it would be made anew
  bool soCaptura = TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CAPTURA_PRE) &&
                   !TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO);
  if (!soCaptura) return Abre(FrmPre_Pre);
  if (Produto().Tipo() == kCredito) return Abre(TelaDoCredito());
  NegaPedido(Formata("%s (%s)", {std::string("Fluxo TEF Inválido"_w), Produto().tipo}));
}

MODULE_ENTRY void ExecutaGenerico(int funcao) {
  constexpr int kPagaConta = 0, kOutros = 9;
  TCorvelMain modulo;
  modulo.menuOutros = funcao == kOutros;
  if (funcao == kOutros) OpcoesAtuais(modulo).empty() ? NegaPedido(kNaoPermitida) : Abre(FrmOutros_Mnu);
  if (funcao == kPagaConta)
    VerificaGravaProduto(OpcoesAtuais(modulo), kPagamentoConta) ? Abre(FrmPagtoConta_Trn) : NegaPedido(kNaoPermitida);
}

MODULE_ENTRY void RealizaConsultaMenuOutros(Label* lbMensagem) {
  TCorvelMain modulo;
  ConsultaMenuOutros(modulo, lbMensagem);
}
MODULE_ENTRY void RealizaBaixaTecnica(Label* lbMensagem) {
  TCorvelMain modulo;
  VerificaMontaDadosRealizaBaixaTecnica(false, lbMensagem);
}
MODULE_ENTRY void VerificaRealizaBaixaTecnica(Label* lbMensagem) {
  TCorvelMain modulo;
  VerificaMontaDadosRealizaBaixaTecnica(true, lbMensagem);
}
