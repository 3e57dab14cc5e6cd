#include "helpers/card_network/query.h"

#include "helpers/card_network/card_data_form.h"
#include "helpers/card_network/card_network.h"
#include "helpers/card_network/choice_form.h"
#include "helpers/card_network/messages.h"
#include "pinpad/device/pinpad_types.h"
#include "pinpad/package/pinpad.h"

FILE_VERSION("1.0.0.0")

namespace olvar {

// ---- messages

bool Envia(const TDescritorTransacao& trn, ui::Label* lbMensagem) {
  HelperExchange consulta(HelperExchange::kAsked);
  // The operator may still be asked which sale is to be cancelled: it is none that the reply names.
  KeepFields venda{DORSEL_NUM_DOCUMENTO, DORSEL_COD_AUTORIZACAO, DORSEL_DATA_TRANSACAO};
  if (AutorizaTransacao(trn, lbMensagem) != 0) return false;
  Limpa({KALVOR_SERVICO_D, KALVOR_SERVICO_RESPOSTA});  // they would be read in place of a later refusal
  return true;
}
bool ConsultaNormal(ui::Label* lbMensagem) {
  auto tipo = LeCampo(KALVOR_TIPO_CARTAO);
  if (LeCampo(DORSEL_INIBE_PBM) == "1") Grava(KALVOR_INIBE_PBM, "INIBE_PBM:1");
  if (tipo == "99") {
    Grava(KALVOR_ID_CLIENTE_CARTAO, LeCampo(DORSEL_TIPO_OPERACAO_GIFT) == "1" ? "6" : "2");
    // Without a date the host was asked while the number was typed, and wants none.
    return LeCampo(KALVOR_DATA_VENCIMENTO_CARTAO).empty() || Envia(TrnConsultaBinsDig, lbMensagem);
  }
  if (tipo == "00" && LeCampo(KALVOR_MODO_ENTRADA_CARTAO) == "50" && TipoDeVenda() == kVendaCredito)
    return Envia(TrnConsultaBinsPayPass, lbMensagem);
  Grava(KALVOR_ID_CLIENTE_CARTAO, tipo == "00" ? "1" : "");  // a card before this one may have come in another way
  return Envia(TrnConsultaBins, lbMensagem);
}

// ---- the road

bool Consulta::Faz() {
  return Tenta([&] {
    PresetaRecusaPropria(801);
    return Percorre();
  });
}
bool Consulta::Percorre() {
  bool pergunta = true;
  Secret perguntado;
  for (int i = 0; i < MAX_TENTATIVAS; ++i) {
    if ((leCartao_ && !LeCartao()) || !CartaoServe()) return false;
    Secret numero = NumeroCartao();
    if (pergunta || numero != perguntado) {  // it may be another card by now, of another network
      perguntado = std::move(numero);
      if (i > 0) Limpa({KALVOR_PRODUTO_MENU});  // chosen from the menu of the answer before
      if (!Pergunta()) return false;
      cartao_.servico1 = LeCampo(KALVOR_SERVICO_1);
      cartao_.servico1.resize(kTamanhoServico1, '0');
    }
    auto passo = Analisa(pergunta);
    if (passo == Passo::kRecusa) return false;
    if (passo == Passo::kSegue) {
      TrataServicoWzinho();
      TrataNomeBinConfigurado();
      if (LeCampo(KALVOR_PROCESSA_CARTAO) == "1") NadaAColetar();  // the chip proves that the card is there
      return Conclui() && ColetaDadosCartao(cartao_, exibeFormulario_);
    }
    leCartao_ = true;
  }
  return false;  // the same card fails again and again
}

Passo Consulta::Analisa(bool& pergunta) {
  bool mantemProduto = NumeroDe(KALVOR_FUNCAO) == kPedidoPreAutoriza &&
                       TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO);
  int status = LeCampo(KALVOR_USA_LIB_EMV) == "1" ? AnalisaDadosCartaoLibEmv() : AnalisaDadosCartao();
  switch (status) {
    case pinpad::kDone: {
      auto passo = TrataServicoW(cartao_, filtraProduto_, mantemProduto, lbMensagem_);
      if (passo == Passo::kSegue) TrataLinhasCredito(cartao_);
      return passo;
    }
    case pinpad::kReadAgain:
    case pinpad::kTablesQuery:
      pergunta = true;
      if (!mantemProduto) Limpa({KALVOR_PRODUTO_BIN});
      break;
    case pinpad::kTablesRead:
    case pinpad::kOtherMode:
      pergunta = false;
      break;
    default:
      return Passo::kRecusa;
  }
  if (status != pinpad::kReadAgain) Grava(KALVOR_CARTAO_LIDO, status == pinpad::kOtherMode ? "2" : "1");
  return Passo::kRele;
}

void Consulta::NadaAColetar() { cartao_.servico1[kEmbosso] = cartao_.servico1[kCodigoSeguranca] = '0'; }
void Consulta::DispensaNoCancelamento(const std::string& rede) {
  if (NumeroDe(KALVOR_FUNCAO) != kPedidoCancela) return;
  if (rede == "0125")
    cartao_.produto.replace(kEmbossoProduto, 4, "0000");
  else
    NadaAColetar();
}

bool Consulta::EscolheDoMenu() {
  return EscolheProdutoDoMenu() && (LeCampo(KALVOR_PRODUTO_MENU).empty() || ConsultaNormal(lbMensagem_));
}
bool Consulta::CartaoServe() {
  return !bObrigatorioUsarCartaoPreferencialFTC() || bCartaoEhPreferencial() || PresetaRecusaPropria(2533);
}

// ---- reading

bool Consulta::Le(const std::string& titulo, bool permiteDigitado) {
  return LerCartao(titulo, permiteDigitado) == 0 && (noSegundoPinpad_ ? ObtemDadosEmvCB() : ObtemDadosEmvEx()) == 0;
}
bool Consulta::LeCartao() {
  IniFile ini("Cliente.ini");
  auto permite = [&](const char* chave, bool senao = false) { return ini.Flag("Todos", chave, senao); };
  bool credito = permite("PermiteDigitarCartaoCredito", true), gift = permite("PermiteDigitarSomenteCartaoGift");
  if (venda_ == kVendaCredito || venda_ == kVendaCreditoNoBanco || venda_ == kVendaCreditoFininvest)
    return Le(Msg(431), credito);
  if (venda_ == kVendaPrivateLabel) return Le(Msg(1003), credito);
  if (venda_ == kVendaCreditoFrota) return Le(Msg(1332), permite(combustivelDigitado_));
  auto menu = LeCampo(KALVOR_REDE_GIFT);
  if (menu == "5-3339" || menu == "6-40-3339" || menu == "6-3339" || (gift && LeCampo(KALVOR_OPERACAO_GIFT) == "1")) {
    bool lido = Le(Msg(2011), gift);
    Limpa({KALVOR_OPERACAO_GIFT});
    return lido;
  }
  return Le(Msg(421), permite("PermiteDebitoDigitado"));
}

}  // namespace olvar
