// The services beside the sales. The host says which there are, and which products each has.
#include "modules/acquirers/corvel/corvel.h"

namespace corvel {
namespace {

// A redemption goes without the card-prefix query: the pinpad gets what that one's reply would have told it.
bool LeCartaoDoResgate(Label& lbMensagem) {
  // Used for chip cards alone, and written as one more service record after those already stored.
  constexpr auto kParametrosDoChip =
      "R1000020100000000000000000000000000000000100000000000000000000000038829F279F269F36959F349F379F335F289F109A000";
  bool digitado = IniFile("Cliente.ini").Flag("TODOS", "PermiteDigitarCartaoCredito");
  // This replaces any amount from the POS: a request with 100,00 still sends its redemption
  // messages with the amount empty.
  Grava(DORSEL_VALOR_TOTAL, "0");
  if (!LeCartaoDaRede(&lbMensagem, {.tipoVenda = "", .redeEspecial = "1", .permiteDigitar = digitado})) return false;
  if (CartaoProcessaChip()) {
    // Looks for the first empty index so that no existing record is overwritten. With records at 0
    // and 1, livre is 2 and the count becomes 3.
    unsigned livre = 0;
    while (!LeCampo(KALVOR_REGISTROS_SERVICO, livre).empty()) ++livre;
    Grava(KALVOR_REGISTROS_SERVICO, kParametrosDoChip, livre);
    Grava(KALVOR_QTD_SERVICO_X, livre + 1);
  }
  // Stands in for the record a card query would have left; its last digit tells whether the chip
  // is processed. It has to be in place before AnalisaDadosCartao runs.
  Grava(KALVOR_SERVICO_1, kRede + std::string(38, '0') + (CartaoProcessaChip() ? "1" : "0"));
  return AnalisaDadosCartao() == 0 && Grava(KALVOR_PROCESSA_CARTAO, "0");
}

// Must run after the product is chosen, since Produto() decides which screen opens.
int FrmSimulacao(Form* chamador) { return (Produto().TemTaxas() ? FrmColeta_Taxas : FrmCon_ParAdm)(chamador); }

class TFrmOutros_Mnu : public TFrmMnu_Mod {
 public:
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "Selecione o produto";
    // produtos_ has to be filled before opcoes is built, because Servico reads it at once to
    // enable or disable each entry.
    kMenuOutrosCorvel.TrataServicoO();
    produtos_ = kMenuOutrosCorvel.Opcoes();
    bool resgate = IniFile("ClienteTrn.ini").Flag("BOTOES_HABILITADOS", "btResgatePromocionalCielo");
    opcoes = {Servico("Pré-autorização"_w, kPreAutorizacao, FrmPre_Pre),
        Servico("Consulta Saldo", kSaldo, FrmConsSaldo), Servico("Atualiza Chip", kAtualizaChip, FrmFrmAtualizaChip),
        Servico("Resgate Plataf. Promoc.", kResgate, FrmResgateProm, resgate),
        Servico("Consulta AVS", kConsultaAVS, FrmAVS_Adc), Servico("Simulação Crediário"_w, kSimulacao, FrmSimulacao)};
  }

 private:
  Opcao Servico(std::string texto, TipoProduto tipo, Tela* tela, bool permitido = true) {
    // Runs when the option is clicked, long after Servico has returned, so tipo and tela are
    // captured by value. The service's screen opens only once product and card are accepted.
    auto executa = [=, this] { EscolheProdutoECartao(tipo) ? tela(this) : Encerra(); };
    return {std::move(texto), executa, permitido && std::ranges::count(produtos_, tipo, TipoDaOpcao) > 0};
  }
  bool EscolheProdutoECartao(TipoProduto tipo) {
    int escolhido = MontaSelecionaListaProdutos(tipo, produtos_);
    if (escolhido < 0) return false;
    auto& produto = produtos_[std::size_t(escolhido)];
    Grava(KALVOR_PRODUTO_BIN, produto.codigo);
    modulo.EsqueceProduto();  // of the option before
    if (tipo == kResgate) return LeCartaoDoResgate(lbMensagem);

    KeepFields antes{KALVOR_DESABILITA_VALOR_TOTAL};
    // The card's query would ask for an amount, and the POS would hear it as that of the service.
    bool semValor = tipo == kSaldo || tipo == kAtualizaChip || tipo == kConsultaAVS;
    // An amount the POS did send is left alone and goes out with the service.
    if (semValor && LeCampo(DORSEL_VALOR_TOTAL).empty()) Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");
    if (tipo == kConsultaAVS) Grava(KALVOR_SO_CARTAO_DIGITADO, "1");
    bool aceito = modulo.ConsultaBins(&lbMensagem, produto.tipoVenda);
    // Cleared whether or not the card was accepted, or the next option would take typed cards
    // only.
    if (tipo == kConsultaAVS) Limpa({KALVOR_SO_CARTAO_DIGITADO});
    // On a refusal the label is left as the query set it, so its message stays readable.
    if (aceito) lbMensagem.Caption = pedido;
    return aceito;
  }

  std::vector<OpcaoMenuOutros> produtos_;
};

}  // namespace
int FrmOutros_Mnu(Form* chamador) { return CriaExecutaForm<TFrmOutros_Mnu>(chamador); }

}  // namespace corvel
