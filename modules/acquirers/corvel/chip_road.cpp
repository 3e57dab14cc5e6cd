// The road of a transaction: chip, PIN, host, and the card's last word on what the host has said.
#include <filesystem>

#include "modules/acquirers/corvel/corvel.h"
#include "pinpad/device/pinpad_types.h"

namespace corvel {

// What the pinpad approves on its own may be disputed later: the trails of that day must outlast the usual clearing.
static void CopiaRegistrosOffLine() {
  for (auto [dias, extensao] : {std::pair(-1, ".offda"), {0, ".off"}}) {
    auto dia = AnoMesDia(MaisDias(Today(), dias));
    for (auto& nome : {"Audit\\" + dia + ".aud", "Quelvo." + dia + ".dmp"}) {
      std::filesystem::path origem = FindFile(nome), copia = origem;
      std::error_code semCopia;  // is no reason to give up the sale
      if (origem.empty()) continue;
      copy_file(origem, copia.replace_extension(extensao), std::filesystem::copy_options::overwrite_existing, semCopia);
    }
  }
}

void TFrmTrn_Mod::IniciaCamposForm() {
  modelo::TFrmTrn_Mod<TFrmMod>::IniciaCamposForm();
  VerificaMontaDadosRealizaBaixaTecnica(true, &lbMensagem);
  Limpa({KALVOR_VALOR_SAQUE});
}

void TFrmTrn_Mod::Estrada() {
  if (!ValidaCamposForm() || !VerificaCapturaDadosAdicionais() || !ProcessaCartao()) return;
  if (!VerificaConfirmacaoValorPinpad()) return;

  bool processaChip = LeCampo(KALVOR_PROCESSA_CARTAO) == "1", negada = ResultadoChip() == kNegadaOffLine;
  ExibeMsgPinpad("Aguarde...");
  if (!negada || (EhCartaoEMV() && modulo.Produto.Tem(ProdutoCartao::kAdvice))) {
    VerificaAutorizaTransacao();
    if (HostDisse("V9")) MostraSaldo();
  }
  if (!processaChip) {
    if (!TextoDoHost().empty()) Mostra(TextoDoHost());
    MostraNoPinpad(Resultado() == 0);
  } else if (negada) {
    NegadaPeloCartao();
    Mostra(kNegadaPeloCartao + (EhCartaoChipComContato() ? std::string(" ") + kRetireCartao : ""));
    RemoveCartao(kNaoAceitaNoPinpad);
  } else {
    SegundoPasso();
  }

  if (Resultado() == 0) {
    MostraRetornoOpr();
    if (auto desconto = ServicoQ("039"); !desconto.empty())
      Grava(DORSEL_VALOR_DESCONTO, Dollar(desconto.substr(0, 12)));
    VerificaGravaCamposTrnAprovada();
  }
  GravaAudit(0, "Corvel - TrnModeloVisa.btConfirmaClick - CodRespCHIP : " + ResultadoChip());
  if (ResultadoChip() == kAprovadaOffLine) CopiaRegistrosOffLine();
  Encerra();
}

// ---- before the host

bool TFrmTrn_Mod::VerificaCapturaDadosAdicionais() {
  if (CapturaInfoAdc() && CapturaProdLoj()) return true;
  ModalResult = mrCancel;
  return false;
}
bool TFrmTrn_Mod::ProcessaCartao() {
  return modelo::TFrmTrn_Mod<TFrmMod>::ProcessaCartao() && FormataDadosCartaoPinpad();
}
// A hidden amount is written too. The POS hands out the cash that comes back to it: only what the card pays may.
// Likewise a down payment: the chip adds it to what the customer agrees to, and the shop takes it, so the host must
// hear of it. A later day is only that of the forms that ask for one.
bool TFrmTrn_Mod::GravaCamposKalvor() {
  for (auto termo : {DORSEL_VALOR_ENTRADA, DORSEL_VALOR_ENTRADA_ADM, DORSEL_DATA_PREDATADO})
    if (!MensagemTem(termo)) Limpa({termo});
  if (!MensagemTem(DORSEL_NUM_PARCELAS)) GravaPagamentoUnico();
  if (!Grava(DORSEL_VALOR_TOTAL, edValor.Centavos()) || !modelo::TFrmTrn_Mod<TFrmMod>::GravaCamposKalvor())
    return false;
  if (CentavosDe(KALVOR_VALOR_SAQUE) == 0) Limpa({KALVOR_VALOR_SAQUE});
  return Grava(DORSEL_VALOR_SAQUE, EmReais(LeCampo(KALVOR_VALOR_SAQUE)));
}
bool TFrmTrn_Mod::VerificaCapturaSenha() {
  if (modulo.Produto.Tem(ProdutoCartao::kExigeSenha)) SetaCapturaSenha(true);
  return TFrmMod::VerificaCapturaSenha();
}

// A customer who takes cash and types no PIN has not yet agreed to the total.
bool TFrmTrn_Mod::VerificaConfirmacaoValorPinpad() {
  constexpr std::string_view kTipos[] = {"00", "03", "04", "05", "06", "99"};
  bool semSenha = LeSegredo(KALVOR_BLOCO_SENHA).empty() && !ColetaHabilitada(KALVOR_MODO_COLETA_DADOS_SENHA);
  bool pergunta = std::ranges::count(kTipos, Trim(LeCampo(KALVOR_TIPO_CARTAO))) > 0;
  if (!pergunta || !semSenha || LeCampo(KALVOR_VALOR_SAQUE).empty()) return true;
  long long centavos = 0;
  for (auto id : {DORSEL_VALOR_TOTAL, KALVOR_TAXA_SERVICO, KALVOR_TAXA_EMBARQUE, KALVOR_VALOR_SAQUE})
    centavos += CentavosDe(id);
  auto total = Dollar(std::to_string(centavos));
  auto linha = total.size() > 10 ? JustificaDireita(total, 16) : "Valor " + JustificaDireita(total, 10);
  Mostra("Solicite Conf. Pinpad");
  int resposta = PedeConfirmacao(linha + "CANCEL     ENTER");
  return resposta == 0 || Encerra(resposta == kClienteRecusou ? Msg(801) : Formata(Msg(302), {resposta}));
}

// The chip's word is the sub-function. What it has declined goes as an advice, which moves no money. A message with a
// sub-function of its own is none: the host does what it says, so it must be held and undone.
int TFrmTrn_Mod::VerificaAutorizaTransacao() {
  KeepFields antes{KALVOR_ADVICE_OFFLINE};
  auto chip = ResultadoChip();
  int tipo = modulo.Produto.Tipo();
  if (chip.empty() || chip == kOnLine) Grava(KALVOR_SUBFUNCAO, "42");
  if (chip == kAprovadaOffLine) Grava(KALVOR_SUBFUNCAO, "44");
  if (chip == kAprovadaSemConexao) Grava(KALVOR_SUBFUNCAO, "45");
  if (chip == kNegadaOffLine && !subfuncao && tipo != kSimulacao && tipo != kPreAutorizacao && tipo != kSaldo)
    Grava({{KALVOR_SUBFUNCAO, "46"}, {KALVOR_ADVICE_OFFLINE, "1"}});
  return modelo::TFrmTrn_Mod<TFrmMod>::VerificaAutorizaTransacao();
}

// ---- after the host

void TFrmTrn_Mod::MostraSaldo() {
  auto saldo = LeCampo(KALVOR_SERVICO_V9);
  if (saldo.empty()) return;
  Mostra(TextoDoHost());
  ExibeMsgPinpad("Saldo\rValor " + Dollar(saldo.substr(0, 12)));
  Caixa("Solicite Verificacao do Saldo", bxWarning);
}
void TFrmTrn_Mod::MostraNoPinpad(bool aceita) {
  ExibeMsgPinpad(aceita ? "   Transacao\r    Aceita" : "   Transacao\r  Nao Aceita");
}

void TFrmTrn_Mod::SegundoPasso() {
  if (int status = FinalizaProcessoVisa(lbMensagem)) return CartaoRecusou(status);
  if (Resultado() != 0) Grava(KALVOR_RESULTADO_CHIP, kAprovadaSemConexao);  // the card approves in the host's place
  if (ResultadoChip() == kAprovadaSemConexao && VerificaObtemDadosEmv()) ReenviaSemConexao();
  MostraComRetirada(TextoDoHost());
  RemoveCartao(Resultado() == 0 ? kAceitaNoPinpad : kNaoAceitaNoPinpad);
}

// Whatever keeps the card from accepting an approval: the customer reads "Nao Aceita", so he must not pay.
void TFrmTrn_Mod::CartaoRecusou(int status) {
  bool aprovada = Resultado() == 0;
  bool recusa = status == pinpad::kError || status == pinpad::kCardRefused || status == pinpad::kCardRemoved;
  if (aprovada || recusa || ResultadoChip() == kNegadaSemConexao) KalvorEnviarFinalizacaoEx(KALVOR_DESFAZ);
  if (aprovada || (recusa && HostDisse("00"))) NegadaPeloCartao();
  MostraComRetirada(aprovada || recusa ? LeCampo(DORSEL_MENSAGEM_OPERADOR) : TextoDoHost());
  RemoveCartao(kNaoAceitaNoPinpad);
}

void TFrmTrn_Mod::ReenviaSemConexao() {
  if (Resultado() == 0) {
    KalvorEnviarFinalizacaoEx(KALVOR_DESFAZ);  // the second message takes its place: both would be charged
    Limpa({KALVOR_DADOS_REENVIO});
  } else if (auto dados = Trim(LeCampo(KALVOR_SERVICO_UPSELL)); !dados.empty()) {
    Grava(KALVOR_DADOS_REENVIO, dados);
  }
  ExibeMsgPinpad("Aguarde...");
  VerificaAutorizaTransacao();
}

}  // namespace corvel
