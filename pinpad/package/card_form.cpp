#include "pinpad/package/card_form.h"

#include "pinpad/package/card_support.h"
#include "pinpad/package/polling.h"

using namespace ui;

namespace pinpad {

TFrmCartao& Cartao() {
  static auto* form = CreateForm<TFrmCartao>().release();  // the toolkit ends before the last statics do
  return *form;
}

TFrmCartao::TFrmCartao() {
  lbMensagem2.Large = true;
  btConfirma.Default = true;
}

// ---- showing

void TFrmCartao::Executa(const std::string& titulo, const std::string& pedido, std::function<void()> passo) {
  pnDigitacao.Visible = btConfirma.Visible = digitando_ = false;
  lbMensagem2.Visible = true;
  lbMensagem2.Caption = pedido;
  passo_ = std::move(passo);
  TPasso.Enabled = true;
  Abre(titulo);
}
bool TFrmCartao::Digita(const std::string& titulo, Entrada entrada, const std::string& aviso) {
  ContinuaDigitando(entrada);
  Pede(aviso);
  lbMensagem2.Visible = !aviso.empty();
  Abre(titulo);
  return digitou_;
}
void TFrmCartao::Abre(const std::string& titulo) {
  lbTitulo.Caption = titulo;
  digitou_ = cancelou_ = false;
  btCancelar.Enabled = emUso_ = true;
  struct Livre {
    bool& emUso;
    ~Livre() { emUso = false; }
  } livre{emUso_};
  ShowModal();
  if (erro_) std::rethrow_exception(std::exchange(erro_, nullptr));
}
void TFrmCartao::FormShow() {
  TFrmMod::FormShow();
  Grava(KALVOR_CARTAO_LIDO, "0");
}
void TFrmCartao::FormClose() { memLimpaEdit(edCartao); }
void TFrmCartao::DataException(const std::exception&) {
  erro_ = std::current_exception();
  Close();
}

void TFrmCartao::TPassoTimer() {
  TPasso.Enabled = false;
  auto passo = std::exchange(passo_, nullptr);
  if (!cancelou_) passo();
  if (!digitando_) Close();
}

// ---- typing

static std::string Mascara(const Secret& numero) {
  constexpr std::size_t kVisivel = 6;
  return numero.substr(0, kVisivel) + std::string(numero.size() - std::min(numero.size(), kVisivel), '*');
}

void TFrmCartao::ContinuaDigitando(Entrada entrada) {
  bool barras = entrada == kCodigoDeBarras;
  IniFile ini("ClienteTrn.ini");
  letras_ = ini.Flag("CodigoBarrasComoCartaoDigitado", "TrnCombustivel") &&
            ini.Number("CodigoBarrasComoCartaoDigitado", "CodigoRede") == 17;
  digitando_ = pnDigitacao.Visible = btConfirma.Enabled = btCancelar.Enabled = true;
  lbMensagem2.Visible = cancelou_ = false;
  state.Status = kSemOperacao;
  Tag = entrada;
  lbCartao.Caption = Msg(barras ? 1868 : 620);
  edCartao.Hint = Msg(barras ? 1867 : 233);
  edCartao.MaxLength = tamanho.maximo;
  btConfirma.Visible = IniFile("Cliente.ini").Flag("Pinpad", "HabilitaBotaoConfirmaTrnDigitada");

  auto mantido = LeCampo(KALVOR_CARTAO_LIDO) == "1" ? LeSegredo(KALVOR_CARTAO) : Secret();
  memLimpaEdit(edCartao);
  edValidade.Clear();
  edCartao.SetText(Mascara(mantido));
  edCartao.Enabled = mantido.empty();
  edValidade.Visible = !mantido.empty();
  SelectFirst();
}

void TFrmCartao::edCartaoKeyPress(char& tecla) {
  if (tecla == kEnter) {
    tecla = kNone;
    Confirma();
  } else if (letras_) {
    tecla = UpperCase(ValKeyBoard(tecla));
  } else {
    PermiteNumerico_BS_Enter(tecla);
  }
}
void TFrmCartao::edValidadeKeyPress(char& tecla) {
  PermiteNumerico_BS_Enter(tecla);
  if (tecla != kEnter) return;
  tecla = kNone;
  Confirma();
}
void TFrmCartao::Confirma() { edValidade.Visible ? ConfirmaValidade() : ConfirmaCartao(); }

void TFrmCartao::ConfirmaCartao() {
  bool barras = Tag == kCodigoDeBarras;
  Secret numero(Trim(edCartao.Text()));
  if (!tamanho.Aceita(numero.size())) {
    MsgBox(Msg(barras ? 1892 : 317), "Cliente Trivo", bxError);
    edCartao.Clear();
    edCartao.SetFocus();
    return;
  }
  GravaSegredo(KALVOR_CARTAO, numero);
  GravaCartaoDigitado();
  memLimpaEdit(edCartao);
  edCartao.SetText(Mascara(numero));
  edCartao.Enabled = btConfirma.Enabled = btCancelar.Enabled = false;  // a query cannot be given up half way
  auto resposta = RealizaConsultaBins(lbMensagem, barras);
  btConfirma.Enabled = btCancelar.Enabled = true;
  if (tamanho.aceitaMenor) GravaSegredo(KALVOR_CARTAO, numero);  // the query fills a short number up

  if (resposta != Digitado::kRecusado && !barras && LeCampo(KALVOR_TIPO_CARGA) == "1") {
    auto rede = PreencherZerosEsquerda(LeCampo(KALVOR_REDE_DESTINO), 4);
    if (rede != "0000" && !IniFile("PagtoFat.ini").Flag(rede, "EnviaDataVencto")) {
      SetaDataValidadeCartaoAnoMaisUm();
      resposta = Digitado::kComValidade;
    }
  }
  switch (resposta) {
    case Digitado::kPedeValidade:
      edValidade.Visible = true;
      edValidade.Clear();
      edValidade.SetFocus();
      return;
    case Digitado::kSemValidade:
      Grava(KALVOR_DATA_VENCIMENTO_CARTAO, "");
      return Aceita();
    case Digitado::kComValidade:
      return Aceita();
    case Digitado::kRecusado:
      return Close();
  }
}
void TFrmCartao::ConfirmaValidade() {
  auto validade = edValidade.Text();
  if (validade.size() != TAM_VALIDADE) return;
  if (!ValidadeAceita(validade)) {
    MsgBox(Msg(324), Texts().TITULO_APLICACAO, bxError);
    edValidade.Clear();
    edValidade.SetFocus();
    return;
  }
  Grava(KALVOR_DATA_VENCIMENTO_CARTAO, validade);
  GravaCartaoDigitado();
  Aceita();
}
void TFrmCartao::Aceita() {
  digitou_ = true;
  state.Status = kAberto;
  Close();
}

// ---- cancelling

bool TFrmCartao::Cancelou() const { return cancelou_ || Application.Terminated; }

void TFrmCartao::btCancelarClick() {
  if (!digitando_ && !ConfirmaCancelamento()) return;
  cancelou_ = true;
  PresetaRecusa();
  if (digitando_) return Close();
  btCancelar.Enabled = false;
  bool retira = EhCartaoChipComContato();
  lbMensagem2.Caption = retira ? Msg(1865) : "";
  lbMensagem.Caption = Msg(1888) + (retira ? " - " + Msg(944) : "");
  StopOperation();
}

}  // namespace pinpad
