#include "modules/templates/gift_forms.h"

#include "common/host_values.h"
#include "helpers/card_network/card_network.h"
#include "helpers/operators/operators.h"

namespace modelo {

// ---- the host's reply

void TrataServicoA() {
  constexpr struct {
    std::size_t tamanho;
    unsigned campo;
    bool valor = true;  // counts only above 0
  } kColunas[] = {
      {2, DORSEL_NUM_PARCELAS, false},
      {11, DORSEL_VALOR_ENTRADA},
      {5, DORSEL_VALOR_JUROS},
      {8, DORSEL_DATA_PREDATADO, false},
      {11, DORSEL_RECEITA_BRUTA},
      {11, DORSEL_DADOS_VENDA_4},
      {5, DORSEL_DADOS_VENDA_1},
      {5, DORSEL_DADOS_VENDA_2},
      {5, DORSEL_DADOS_VENDA_3},
  };
  if (NumeroDe(KALVOR_QTD_SERVICO_A) == 0) return;
  Registro dados{LeCampo(KALVOR_SERVICO_A_DADOS)};
  for (auto& coluna : kColunas) {
    auto texto = dados(coluna.tamanho);
    auto valor = Numero(texto, 0);
    if (coluna.valor && valor > 0) Grava(coluna.campo, valor);
    if (!coluna.valor && !texto.empty()) Grava(coluna.campo, texto);
  }
}

void TrataServicoQ_008_ValorAprovado() {
  if (!ServicoQ("010").empty() && !LeCampo(DORSEL_VALOR_RECARGA).empty()) return;  // what a sale was approved for
  if (auto aprovado = ServicoQ("008"); !aprovado.empty()) Grava(DORSEL_VALOR_RECARGA, aprovado);
}

// ---- what an operation needs first

bool OperacaoGiftHabilitada(int codigo) {
  return VerificaServico5("GIFT:", '1') && VerificaServico4(std::to_string(codigo));
}

static std::string ItemDaOperacao(int codigo, const std::string& item) {
  return PreencherZerosEsquerda(std::to_string(codigo), 3) + item;
}
bool HostPedeNaOperacao(int codigo, const std::string& item) {
  int registros = 0;
  auto itens = ProcuraServicos(KALVOR_REGISTROS_Q, 'Q', "031", registros, ";");
  return itens.find(ItemDaOperacao(codigo, item)) != itens.npos;
}

bool bCapturaSupervisorGift(int codigo) {
  constexpr auto kItem = "SUPERVISOR:1";
  if (!HostPedeNaOperacao(codigo, kItem)) {
    GravaAudit(0, "NAO Captura Supervisor Cartão Gift."_w);
    return true;
  }
  bool aceito = ValidarOperador(kAdministrador);
  std::string linha = "Serv. Captura Supervisor Cartão Gift: "_w;
  GravaAudit(0, (aceito ? "" : "Erro ->") + linha + ItemDaOperacao(codigo, kItem));  // other items may hold card data
  return aceito;
}

void TrataSupervisorTransacaoDigitada() {
  if (auto entrada = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO); entrada == "1" || entrada == "6") Limpa({KALVOR_SUPERVISOR});
}
void TrataTipodeOperacaoDigitadaEGIFT() {
  if (LeCampo(DORSEL_TIPO_OPERACAO_GIFT) == "1" && LeCampo(KALVOR_GIFT_ELETRONICO) == "1")
    Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "6"}, {KALVOR_GIFT_ELETRONICO, ""}});
}

bool ValidaDadosCiaGroup(OperacaoCiaGroup operacao, const char* grupo) {
  Grava({{KALVOR_TIPO_VENDA, kVendaGift},
      {KALVOR_REDE_GIFT, operacao == kCancelamentoCiaGroup ? "6-40-3413" : "6-3413"}});
  if (operacao == kInutilizacaoCiaGroup) Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");  // it has none to ask for
  if (!FazConsultaBinsRedeDestino(true, nullptr)) {
    KalvorGravaArquivo();
    return false;
  }
  Grava(KALVOR_GRUPO_PAGAMENTO, grupo);
  if (OperacaoGiftHabilitada(operacao)) return true;
  return Nega(1931);
}

TipoTransacaoOriginal::TipoTransacaoOriginal(Panel& painel)
    : ListaLigada(
          {DORSEL_TIPO_CONSULTA, 2228}, painel, Msg(2227), {{Msg(2223), 1}, {Msg(2224), 2}, {Msg(2225), 3}}, "") {
  Hint = Msg(2222);
}
void TipoTransacaoOriginal::Preenche() {
  ListaLigada::Preenche();
  Enabled = NumeroDe(campo.id) <= 0;
}

// ---- activation

long long ValorDosCartoes(const CartoesGift& cartoes) {
  long long total = 0;
  for (auto& cartao : cartoes) total += cartao.valor;
  return total;
}

bool JaConsultado(const CartoesGift& cartoes, std::string_view cartao) {
  auto numero = [](std::string_view c) { return Trimmed(c.substr(0, c.find('='))); };  // of a track
  return !numero(cartao).empty() &&
         std::ranges::any_of(cartoes, [&](auto& outro) { return numero(outro.cartao) == numero(cartao); });
}

void GravaCartoesAtivados(const CartoesGift& cartoes) {
  constexpr unsigned kMaximoNoPedido = 11;
  std::vector<Secret> enviados, ativados;
  for (unsigned i = 0; i < kMaximoNoPedido; ++i) enviados.emplace_back(Trim(LeCampo(DORSEL_DOCUMENTO, i)));
  for (auto& c : cartoes) ativados.push_back(std::ranges::count(enviados, c.cartao) > 0 ? c.cartao : Secret());
  Limpa({DORSEL_DOCUMENTO});
  for (unsigned i = 0; auto& cartao : ativados) GravaCampoString(DORSEL_DOCUMENTO, i++, cartao);
}

bool GravaTipoConsultaGift() { return Grava(KALVOR_TIPO_FUNCAO, VerificaNovaAtivacaoGiftAtivada() ? "11" : "10"); }

bool RespostaTemFaixaDeValores() {
  return CentavosDe(DORSEL_ATIVACAO_GIFT_2) != 0 || CentavosDe(DORSEL_ATIVACAO_GIFT_3) != 0;
}

struct TFrmColetaValorRecarregado : TFrmColetaCampo_Mod<TFrmMod> {
  const long long minimo = CentavosDe(DORSEL_ATIVACAO_GIFT_2), maximo = CentavosDe(DORSEL_ATIVACAO_GIFT_3);
  Label lbValorMinimo{pnCaptura, Msg(983)};
  EditValor edValorMinimo{pnCaptura, 12, ""};
  Label lbValorMaximo{pnCaptura, Msg(984)};
  EditValor edValorMaximo{pnCaptura, 12, ""};
  Label lbValorFaceRecarregado{pnCaptura, Msg(2165)};
  EditValor edValorFaceRecarregado{pnCaptura, 12, Msg(26)};

  TFrmColetaValorRecarregado() {
    lbTitulo.Caption = Msg(2163);
    Preenche(edValorMinimo, Dollar(std::to_string(minimo)));
    Preenche(edValorMaximo, Dollar(std::to_string(maximo)));
  }
  bool ValidaCamposForm() override {
    auto& edit = edValorFaceRecarregado;
    auto valor = Numero(edit.Centavos(), 0);
    if (valor <= 0) return Recusa(edit.Text().empty() ? 26 : 790, edit);
    return DentroDosLimites(valor, minimo, maximo) ||
           Recusa(Formata(Msg(1501), {edValorMinimo.Text(), edValorMaximo.Text()}), edit);
  }
};
std::optional<std::string> FrmColetaValorRecarregado() {
  auto form = CreateForm<TFrmColetaValorRecarregado>();
  if (form->ShowModal() != mrOk) return std::nullopt;
  return form->edValorFaceRecarregado.Centavos();
}

bool TFrmColetaCampoCodBarra::ValidaCamposForm() {
  auto codigo = EdDoc.Text();
  if (codigo.empty()) return Recusa(278, EdDoc);
  return codigo.find_first_not_of('0') != std::string::npos || Recusa(846, EdDoc, bxWarning);
}

bool ConfirmaTaxaDeAtivacao(TFrmMod& form, int mensagem, long long centavos) {
  std::string moeda = NumeroDe(DORSEL_MOEDA_NO_PINPAD) == 1 ? "$" : "R$";
  return form.PedeConfirmacao(Msg(mensagem) + "   " + moeda + " " + Dollar(std::to_string(centavos))) == 0;
}

void TFrmConsCartaoGift_Trn::btRetornaClick() {
  PresetaRecusa();
  ModalResult = mrCancel;
}
bool TFrmConsCartaoGift_Trn::Consulta() {
  HelperExchange soConsulta(HelperExchange::kAsked);
  return GravaTipoConsultaGift() && AutorizaTransacao(pDescritorTrn, &lbMensagem) == 0;
}
bool TFrmConsCartaoGift_Trn::MostraRecusa() {
  auto doHost = Trim(LeCampo(KALVOR_SERVICO_D)), daLinha = Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR));
  Caixa(!doHost.empty() ? doHost : !daLinha.empty() ? daLinha : Msg(2114));
  return !doHost.empty() || daLinha.empty();  // a text that is not the host's tells of the line to it
}

std::string ItemFormaPagamento(const std::string& centavos) {
  auto forma = Trim(LeCampo(KALVOR_INDICADOR_PAGAMENTO));
  return forma.empty() ? "" : "NFPAG:" + forma + ":" + centavos;
}

}  // namespace modelo
