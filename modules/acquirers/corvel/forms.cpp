// What all forms of the module do alike: the chip's first step, the card in a message, and giving the card back.
#include "modules/acquirers/corvel/corvel.h"
#include "pinpad/device/pinpad_types.h"

namespace corvel {

// Steps that the module's forms share around a message to the host: run the chip, gather the data
// of chip, card and PIN, send, show the reply and give the card back. They hand their results on
// in numbered fields rather than in members, so the order matters: VerificaObtemDadosEmv fills the
// chip's fields, and VerificaAutorizaTransacao then reshapes the card's and sends. AnoMesDia
// reorders day, month and year: 16062024 becomes 20240616.
std::string AnoMesDia(Date data) {
  auto texto = DateText(data, "");
  return texto.substr(4) + texto.substr(2, 2) + texto.substr(0, 2);
}
// Returns false so that a check can end with it. The panel is enabled again before the focus moves
// into it.
bool TFrmMod::Avisa(const std::string& texto, Edit& edit, int icone) {
  Caixa(texto, icone);
  Captura().Enabled = true;
  edit.SetFocus();
  return false;
}
bool TFrmCaptura::Volta(Control& controle) {
  Habilita(true);
  controle.SetFocus();
  return false;
}
void TFrmCaptura::VoltaAoConfirma() {
  Volta(btConfirma);
  Mostra(btConfirma.Hint);
}

// ---- the chip, before the host

bool TFrmMod::VerificaProcessaCartao() {
  if (!LeCampo(KALVOR_PROCESSA_CARTAO).starts_with('1')) return true;
  int status = ProcessaDadosEmv(lbMensagem);
  Application.ProcessMessages();
  if (status == pinpad::kDone) return true;
  if (status == pinpad::kChipError) {  // no answer: the client runs the sale again, unless it is a part of another one
    bool parte = LeCampo(KALVOR_PAGA_PARA_OUTRO_MODULO) == "1";
    if (parte) Limpa({KALVOR_RESULTADO_MODULO});
    PresetaRecusa(parte ? "Erro no processamento do CHIP" : Msg(801));
    if (LeCampo(KALVOR_CAPTURA_CARTAO) == "1") ModalResult = mrOk;
    return false;
  }
  // The chip's reason is copied first, because sending the advice may change the caption. Only a
  // refusal by the card sends one; other failures just end with their reason.
  auto motivo = lbMensagem.Caption;
  if (status == pinpad::kCardRefused) EnviaTransacaoAdviceOffLine(true);
  return Encerra(motivo);
}
// Nothing is sent unless the product asks for advice and the chip data could be read. The flag in
// the parameter is not used.
void TFrmMod::EnviaTransacaoAdviceOffLine(bool) {
  if (!modulo.Produto.Tem(ProdutoCartao::kAdvice) || !VerificaObtemDadosEmv()) return;
  VerificaAutorizaTransacao();
  NegadaPeloCartao();  // the host's "approved" only says that it has taken note
}
void TFrmMod::NegadaPeloCartao() {
  Limpa({DORSEL_FINALIZACAO, KALVOR_SERVICO_D, KALVOR_SERVICO_RESPOSTA});  // nobody must find their "APROVADA"
  PresetaRecusa(kNegadaPeloCartao);
}

// Chip data are records of a tag and a value, each ended by a zero byte.
constexpr std::size_t kMaximoDadosChip = 1024;
// Copies one record's value into a field: with tag "006:", the data "006:Y3" and a zero byte give
// "Y3". A missing tag, or fewer than two bytes after it, leaves the field as it was. Without a
// closing zero byte the value runs to the end of the searched part.
static void ProcuraCampo(const std::string& tag, std::string_view dados, unsigned campo) {
  dados = dados.substr(0, kMaximoDadosChip);
  auto inicio = dados.find(tag);
  if (inicio == dados.npos || inicio + tag.size() + 2 > dados.size()) return;
  dados.remove_prefix(inicio + tag.size());
  Grava(campo, std::string(dados.substr(0, dados.find('\0'))));
}
static bool DadosDoSegundoPasso() {
  // Must come before KALVOR_DADOS_EMV is overwritten below, as the terminal's data are still in
  // it.
  ProcuraCampo("002:", LeSegredo(KALVOR_DADOS_EMV), KALVOR_DADOS_TERMINAL);
  auto dados = LeSegredo(KALVOR_DADOS_FINALIZACAO, kMaximoDadosChip);
  // The prefix with its zero byte takes 7 of the 1025 bytes, which leaves 1018 for the data of the
  // second step. Empty data make the whole step fail.
  return !dados.empty() &&
         Grava(KALVOR_DADOS_EMV, (std::string("006:Y3") + '\0' + dados).substr(0, kMaximoDadosChip + 1));
}
bool TFrmMod::VerificaObtemDadosEmv() {
  auto entrada = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO);
  GravaAudit(0, "Corvel - Entrou em VODEmv");
  GravaAudit(0, "Corvel - VODEmv - TipoOperacaoCartao : " + entrada);
  // Other kinds of entry have no chip data to fetch, which counts as success.
  if (entrada != "0" && entrada != "1") return true;
  // An approval without connection is told from the data that the second step left, without asking
  // the chip again.
  if (ResultadoChip() == kAprovadaSemConexao) return DadosDoSegundoPasso();

  Secret dados;
  auto parametro = int(Numero(modulo.Produto.Texto(ProdutoCartao::kParametroChip), 0));
  if (ObtemDadosVisa(parametro, RemoveFormato(LeCampo(KALVOR_VALOR_SAQUE)).substr(0, 12), dados) != 0) return false;
  if (!dados.empty()) GravaCampoString(KALVOR_DADOS_EMV, 0, dados);
  if (dados.size() > kMaximoDadosChip + 1)
    GravaAudit(0, Formata("ModeloVisa - ProcuraCampo - TamDados: %d, TamVariaveis: 1025", {dados.size()}));
  // From here on ResultadoChip() gives the chip's decision.
  ProcuraCampo("006:", dados, KALVOR_RESULTADO_CHIP);
  GravaAudit(0, "Corvel - Saiu de VODEmv");
  return true;
}

std::string DadosModuloSAM(const std::string& dados) { return Trim(Trecho(dados.c_str(), 41, 257)); }

bool FormataDadosCartaoPinpad() {
  if (!EhCartaoDigitado()) return true;
  // With no TipoPIN, or "Nenhum", the first item stays "1". Otherwise it is "3" when the security
  // module's text is empty or "00", and "4" for any other text.
  auto tipo = IniFile("Cliente.ini").Text("CLIENTTRIVO", "TipoPIN");
  std::string terminal = "1", dados;
  if (!tipo.empty() && tipo != "Nenhum") {
    MontaDadosPinpad(kDadosDaRede, dados);
    auto sam = DadosModuloSAM(dados);
    terminal = sam.empty() || sam == "00" ? "3" : "4";
  }
  return Grava(KALVOR_DADOS_TERMINAL, terminal + ";06;1;0;0;000000");
}

// ---- the message

// Both tracks with a zero byte between them. A typed card has neither, and goes as an item of its own.
static void GravaTrilhas() {
  // Starting from the lone zero byte, track 2 goes in front and track 1 behind. A typed card sends
  // only that byte here, and a track 2 that begins with "CMT:" is left out.
  Secret trilhas(1, '\0');
  if (EhCartaoDigitado()) {
    if (auto numero = LeSegredo(KALVOR_CARTAO); !numero.empty()) GravaCampoString(KALVOR_CARTAO_DIGITADO, 0, numero);
  } else {
    // A number typed earlier must not travel with a card that was read.
    Limpa({KALVOR_CARTAO_DIGITADO});
    if (auto trilha2 = LeSegredo(KALVOR_TRILHA_2, 64); !trilha2.starts_with("CMT:")) trilhas.insert(0, trilha2);
    trilhas += LeSegredo(KALVOR_TRILHA_1, 128);
  }
  GravaCampoString(KALVOR_CARTAO, 0, trilhas);
}
static void GravaCodigoESenha() {
  constexpr std::string_view kTag = "CSEG:";
  Secret codigo = Trim(LeSegredo(KALVOR_CODIGO_SEGURANCA)), senha = Trim(LeSegredo(KALVOR_BLOCO_SENHA));
  // "CSEG:123" becomes "123"; a code without the tag stays whole, so sending a second time does no
  // harm.
  if (codigo.starts_with(kTag)) codigo.erase(0, kTag.size());
  GravaCampoString(KALVOR_CODIGO_SEGURANCA, 0, codigo);
  GravaCampoString(KALVOR_BLOCO_SENHA, 0, Secret(senha.substr(0, 16)));
}
int TFrmMod::VerificaAutorizaTransacao() {
  KeepFields antes{KALVOR_CARTAO, KALVOR_TEXTO_MODULO};  // a later PIN needs the number, a calling module its texts
  GravaTrilhas();
  GravaCodigoESenha();
  // All three texts are written, empty ones too, so none from an earlier message remains.
  for (unsigned i = 0; i < textos.size(); ++i) Grava(KALVOR_TEXTO_MODULO, textos[i], i);
  if (subfuncao) Grava(KALVOR_SUBFUNCAO, subfuncao);
  return modelo::TFrmMod::VerificaAutorizaTransacao();
}
int TFrmMod::Envia() {
  ExibeMsgPinpad("Aguarde...");
  int resultado = VerificaAutorizaTransacao();
  ExibeMsgPinpad();
  return resultado;
}

// ---- after the host

namespace {
struct TFrmRetorno_Opr : TFrmMod {
  Memo MemoRetornoOpr{pnCorpo};
  Panel pnBotoes{pnCorpo, Line};
  Button btRetorna{pnBotoes, Msg(554), [this] { ModalResult = mrCancel; }, Msg(48)};

  void FormActivate() override { lbMensagem.Caption = TextoDoHost(); }
  void IniciaCamposForm() override {
    std::string texto;
    // The first three characters of the field give the number of lines, and 1 is used if they hold
    // no number: "002" reads occurrences 0 and 1. Each is cut at 256 characters, and all together
    // at 1024 including the separators.
    for (unsigned i = 0; i < Numero(LeCampo(KALVOR_QTD_SERVICO_M).substr(0, 3), 1); ++i)
      texto += LeCampo(KALVOR_SERVICO_RESPOSTA, i).substr(0, 256) + "@";
    MemoRetornoOpr.Lines = Separa(texto.substr(0, 1024), "@");
  }
};
}  // namespace
void TFrmMod::MostraRetornoOpr() {
  if (LeCampo(KALVOR_SERVICO_RESPOSTA).empty()) return;
  auto form = CreateForm<TFrmRetorno_Opr>();
  form->lbTitulo.Caption = lbTitulo.Caption;
  form->ShowModal();
}

// For a chip card "APROVADA" becomes "APROVADA - Retire o Cartao.", and an empty text becomes the
// reminder alone. With no text and no chip card the message on screen stays.
void TFrmMod::MostraComRetirada(std::string texto) {
  if (EhCartaoChipComContato()) texto += (texto.empty() ? "" : " - ") + std::string(kRetireCartao);
  if (!texto.empty()) Mostra(texto);
}
void TFrmMod::DevolveCartao(const char* noPinpad) {
  MostraComRetirada(TextoDoHost());
  if (!EhCartaoDigitado()) RemoveCartao(noPinpad);
}
void TFrmMod::LargaCartao() {
  if (EhCartaoChipComContato()) {
    Mostra(kRetireCartao);
    // The card is asked back before communication with the pinpad ends.
    RemoveCartao(kRetireCartao);
  }
  FinalizaComunicacaoPinpad();
  ModalResult = mrCancel;
}

}  // namespace corvel
