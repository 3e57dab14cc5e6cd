// Offers the buttons that the shop has switched on, and runs the one that is pressed.
#include "helpers/card_network/card_network.h"
#include "modules/rambel/rambel.h"

namespace rambel {

constexpr auto _MsgTransacaoNaoHabilitada = "Transacao Nao Habilitada",
               _MsgSemTratamento = "ATENÇÃO: Não há tratamento para essa solicitação."_w,
               _TituloMenuDinamico = "Menu Dinâmico"_w, _TituloAdministrativo = "OPÇÕES ADMINISTRATIVAS COM CARTÕES"_w,
               _MSG_FALHA_MODULO = "Falha ao tentar carregar módulo "_w;

static std::vector<TBotoes> ConfiguraBotoesConfiguraveis(std::span<const TBotoes> tabela) {
  constexpr std::size_t kMaximo = 8;
  IniFile ini("ClienteTrn.ini");
  auto impedido = LeCampo(KALVOR_DADOS_RECARGA).empty() ? kComRecarga : kSemRecarga;
  std::vector<TBotoes> botoes;
  for (auto& botao : tabela)
    if (botoes.size() < kMaximo && botao.condicao != impedido && ini.Flag("BOTOES_HABILITADOS", botao.chave))
      botoes.push_back(botao);
  return botoes;
}

struct TFrmConfig_Mnu : TFrmMnu_Mod<TFrmMod> {
  std::vector<TBotoes> botoes;

  void IniciaFormularioMenu() override {
    lbTitulo.Caption = _TituloMenuDinamico;
    pedido = "Selecione a opção desejada"_w;
    spEncerra.Caption = "&9 - Encerra";
    opcoes.clear();
    for (auto& botao : botoes) opcoes.push_back({botao.texto, [&] { RealizaTransacaoMenuConfiguravel(botao); }});
  }
  void SemOpcao() override { Encerra(_MsgTransacaoNaoHabilitada); }

  void RealizaTransacaoMenuConfiguravel(const TBotoes& botao) {
    // By these the gift module tells them apart.
    constexpr std::pair<int, int> kConsultas[] = {
        {kGiftVendeFastPin, 15}, {kGiftDevolveFastPin, 16}, {kGiftVendePin, 17}};
    GravaAudit(0, "Entrou em CarregaModulos Transação menu Configurável"_w);
    Grava(KALVOR_TIPO_VENDA, botao.tipoVenda);
    for (auto [parametro, consulta] : kConsultas)
      if (botao.parametro == parametro) Limpa({DORSEL_TIPO_CONSULTA}), Grava(DORSEL_TIPO_CONSULTA, consulta);

    bool comCartao = botao.condicao == kComCartao;
    if (comCartao && !LeCartao(botao)) return void(Encerra());
    Grava(KALVOR_REDE_DESTINO, botao.rede);
    if (comCartao && !FazConsultaBinsRedeDestino(false, &lbMensagem)) return void(Encerra());
    if (LeCampo(KALVOR_REDE_DESTINO) != botao.rede) return Falha(botao, true);
    if (!CarregaModulos(botao.rede, botao.rotina, botao.parametro)) return Falha(botao, false);
    if (LeCampo(KALVOR_RESULTADO_MODULO) == "1") MantemCampos();  // a sale of this kind is to begin again
    ModalResult = mrOk;                                           // that module has answered
  }
  static bool LeCartao(const TBotoes& botao) {
    IniFile ini("Cliente.ini");
    bool digita = botao.tipoVenda == kVendaCredito ? ini.Flag("Todos", "PermiteDigitarCartaoCredito", true)
                                                   : ini.Flag("Todos", "PermiteDebitoDigitado");
    return LeCartaoDaRede(
        nullptr, {.tipoVenda = std::nullopt, .titulo = _TituloAdministrativo, .permiteDigitar = digita});
  }
  void Falha(const TBotoes& botao, bool avisa) {
    auto texto = std::string(_MSG_FALHA_MODULO) + " " + botao.rede;
    Grava({{DORSEL_STATUS_TRANSACAO, "255"}, {DORSEL_MENSAGEM_OPERADOR, texto}});
    if (avisa) Caixa(texto, bxError);
    Encerra();
  }
};

static void Oferece(std::span<const TBotoes> tabela) {
  TModulo modulo("Rambel.bpl", "Menus - v");
  auto botoes = ConfiguraBotoesConfiguraveis(tabela);
  if (botoes.empty() && !tabela.empty()) return NegaPedido(_MsgTransacaoNaoHabilitada);
  auto menu = CreateForm<TFrmConfig_Mnu>();
  menu->botoes = std::move(botoes);
  if (menu->ShowModal() == mrCancel) KalvorGravaArquivo();
}

}  // namespace rambel

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { rambel::Oferece(rambel::BotoesVenda); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  using namespace rambel;
  Oferece(parametro == kFuncaoOutras    ? Botoes
          : parametro == kFuncaoCancela ? BotoesCancelamento
                                        : std::span<const TBotoes>());
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(rambel::_MsgSemTratamento); }
MODULE_ENTRY void ExecutaGenerico(int) { NegaPedido(rambel::_MsgSemTratamento); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(rambel::_MsgSemTratamento); }
