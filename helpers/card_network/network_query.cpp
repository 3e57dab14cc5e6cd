// Queries whose network is known: its rules for the card are wanted.
#include "helpers/card_network/card_network.h"
#include "helpers/card_network/messages.h"
#include "helpers/card_network/query.h"
#include "pinpad/package/pinpad.h"

using namespace olvar;

// The pinpad package asks about a number that was typed, and cannot link this library.
[[maybe_unused]] static const bool hooked = [] {
  cardHooks.FazSomenteTrnConsultaBins = FazSomenteTrnConsultaBins;
  cardHooks.FazSomenteTrnConsultaBinsRedeDestino = FazSomenteTrnConsultaBinsRedeDestino;
  return true;
}();

// ---- the POS's products, behind a tag

static void PreparaProdutos(const char* tag) {
  Limpa({KALVOR_PRODUTOS});
  if (NumeroDe(KALVOR_QTD_PRODUTOS_PDV) > 0) Grava({{KALVOR_PRODUTOS, tag}, {KALVOR_DADOS_CAPTURADOS, ";"}});
}
static TDescritorTransacao ComProdutos(TDescritorTransacao trn) {
  bool preparados = LeCampo(KALVOR_PRODUTOS).starts_with("PROD");
  if (preparados) trn[KALVOR_REPETIDOR].occurrence = std::uint16_t(NumeroDe(KALVOR_QTD_PRODUTOS_PDV));
  return trn;
}

// ---- one network wants the card number in a form of its own

static Secret NaFormaDaRede17(const Secret& numero) {
  constexpr std::size_t kTamanho = 20;
  Secret montado("02973");
  montado.reserve(kTamanho);  // growing would leave a copy behind
  montado.append(numero, 0, std::min(std::max<std::size_t>(numero.size(), 2) - 2, kTamanho - montado.size()));
  montado.resize(kTamanho);
  return montado;
}
// The number as it was stays beside it. A second query of the same sale finds both.
static void MontaCartaoRede17() {
  auto numero = LeSegredo(KALVOR_CARTAO);
  if (numero == NaFormaDaRede17(LeSegredo(KALVOR_DOCUMENTO_PORTADOR))) return;
  GravaCampoString(KALVOR_DOCUMENTO_PORTADOR, 0, numero);
  GravaCampoString(KALVOR_CARTAO, 0, NaFormaDaRede17(numero));
}

namespace {

class ConsultaRedeDestino : public Consulta {
 public:
  using Consulta::Consulta;

 private:
  bool Pergunta() override {
    // The network that the last answer has named is that of the card before this one.
    if (LeCampo(KALVOR_REDE_DESTINO) == respondida_) Grava(KALVOR_REDE_DESTINO, pedida_);
    auto rede = NumeroDe(KALVOR_REDE_DESTINO);
    auto entrada = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO);
    if (rede == 17) MontaCartaoRede17();
    if (LeCampo(DORSEL_IDENTIFICADO_POR_DOCUMENTO) == "1")
      Grava(KALVOR_ID_CLIENTE_CARTAO, "5");
    else if (rede != 76 && !entrada.empty())
      Grava(KALVOR_ID_CLIENTE_CARTAO, entrada);
    bool aceita = Envia(ComProdutos(TrnConsultaBinsRedeDestino), lbMensagem_) && EscolheDoMenu();
    respondida_ = LeCampo(KALVOR_REDE_DESTINO);
    return aceita;
  }
  bool Conclui() override {
    DispensaNoCancelamento(cartao_.Rede());
    // The products of a fuel sale follow with a second query, and the questions with that one.
    if (VerificaServico5String("FUELCTRL:") == "1" && VerificaServico5String("CONSPRO:") != "1" &&
        LeCampo(KALVOR_COMBUSTIVEL_CONSULTADO) != "1") {
      Grava(KALVOR_COMBUSTIVEL_CONSULTADO, "1");
      NadaAColetar();
    }
    return true;
  }

  const std::string pedida_ = LeCampo(KALVOR_REDE_DESTINO);  // empty: the host finds it
  std::string respondida_ = pedida_;
};

class ConsultaCombustivel : public Consulta {
 public:
  using Consulta::Consulta;

 private:
  bool CartaoServe() override { return true; }
  bool Pergunta() override {
    if (NumeroDe(KALVOR_FUNCAO) == kPedidoCombustivel && LeCampo(DORSEL_VERSAO_PROTOCOLO) == "3")
      Grava(KALVOR_FORNECEDORES, "301");
    return Envia(ComProdutos(TrnConsultaBinsRedeDestinoCombustivel), lbMensagem_);
  }
  bool Conclui() override {
    DispensaNoCancelamento(cartao_.Rede());
    return true;
  }
};

}  // namespace

bool FazConsultaBinsRedeDestino(bool leCartao, ui::Label* lbMensagem) {
  return Tenta([&] {
    Grava(KALVOR_EMV_REDE_DESTINO, "1");
    PreparaProdutos("PRODC:");
    return ConsultaRedeDestino(leCartao, lbMensagem).Faz();
  });
}
bool FazConsultaBinsRedeDestinoCombustivel(bool leCartao, ui::Label* lbMensagem) {
  return Tenta([&] {
    PreparaProdutos("PRODX:");
    return ConsultaCombustivel(leCartao, lbMensagem).Faz();
  });
}

// ---- for a card that was read or typed just now

static bool Aprovada(bool aprovada) {
  if (!aprovada) return false;
  TrataServicoWzinho();
  TrataNomeBinConfigurado();
  return true;
}
bool FazSomenteTrnConsultaBins(ui::Label* lbMensagem) {
  return Tenta([&] { return Aprovada(ConsultaNormal(lbMensagem)); });
}
bool FazSomenteTrnConsultaBinsRedeDestino(ui::Label* lbMensagem) {
  return Tenta([&] { return Aprovada(Envia(ComProdutos(TrnConsultaBinsRedeDestino), lbMensagem)); });
}
