// What is asked between the lookup of a sale and its cancellation.
#include "modules/acquirers/corvel/cancellation.h"

namespace corvel {

// ---- the kind of a sale that the log lacks

static void Escolhe(const Cancelavel& entrada) {
  Estado<TCorvelMain>().Produto.tipo = entrada.tipo;
  Grava(KALVOR_PRODUTO_BIN, entrada.codigo);
}

namespace {
struct TFrmSel_Canc : TFrmCaptura {
  Label lbTrnCancelamento{pnCaptura, "Trn. a ser Cancelada:"};
  ComboBox cbListaTrnCancelamento{pnCaptura, {}, "Selecione a Transação a ser Cancelada "_w + Msg(1075)};

  TFrmSel_Canc() {
    lbTitulo.Caption = "Seleção de Transação de Cancelamento"_w;
    for (auto& entrada : modulo.ServicoC1) cbListaTrnCancelamento.Items.emplace_back(entrada.descricao);
  }
  bool ValidaCamposForm() override {
    constexpr int kCancelaveis[] = {
        kCredito, kDebito, kPreAutorizacao, kPagamentoConta, kDebitoAVista, kOutroCredito, kAuto, kSaldo};
    auto& lista = cbListaTrnCancelamento;
    if (!lista.Chosen()) return Recusa("Selecione a Transação de Cancelamento"_w, lista, bxWarning);
    Escolhe(modulo.ServicoC1[std::size_t(lista.ItemIndex)]);
    if (std::ranges::count(kCancelaveis, modulo.Produto.Tipo()) > 0) return true;
    lista.ItemIndex = -1;
    return Recusa("Operação não permitida"_w, lista, bxError);
  }
};
}  // namespace
bool SelecionaTransacao() {
  auto& lista = Estado<TCorvelMain>().ServicoC1;
  if (lista.size() > 1) return Confirmada<TFrmSel_Canc>();
  if (lista.size() == 1) Escolhe(lista[0]);
  return !Trim(LeCampo(KALVOR_PRODUTO_BIN)).empty();
}

// ---- what is written on the card

namespace {
struct TFrmCapEmb_CVV2 : TFrmCaptura {
  Label lbValor{pnCaptura, Msg(546)};
  ValorTransacao edValor{{DORSEL_VALOR_TOTAL, 26}, pnCaptura, 12, Msg(26)};
  Label LbEmbosso{pnCaptura, Msg(605)};
  Edit EdEmbosso{pnCaptura, 4, Msg(3), PermiteNumerico_BS_Enter};
  Label LbCSeg{pnCaptura, Msg(606)};
  Edit EdCSeg{pnCaptura, 5, Msg(4), PermiteNumerico_BS_Enter};

  TFrmCapEmb_CVV2() {
    lbTitulo.Caption = "Consulta Bins";
    EdEmbosso.Visible = EntradaDoProduto().embosso;
    EdCSeg.Visible = EntradaDoProduto().codigoSeguranca;
    EdCSeg.Password = '*';
  }
  bool ValidaCamposForm() override {
    if (!TFrmCaptura::ValidaCamposForm()) return false;
    auto cartao = LeCampo(KALVOR_SERVICO_1);
    bool confere = EdEmbosso.Visible && Trecho(cartao, 43, 43) == "0" && !EhCartaoDigitado();
    if (confere && EdEmbosso.Text() != Trecho(cartao, 11, 14)) return Recusa("Cartão Inválido"_w, EdEmbosso, bxError);
    Secret codigo = EdCSeg.Text();
    return !EdCSeg.Visible || codigo == "0" || codigo == "1" || codigo.size() > 2 || Volta(EdCSeg);
  }
  bool GravaCamposKalvor() override { return GravaCampoString(KALVOR_CODIGO_SEGURANCA, 0, Secret(EdCSeg.Text())) == 0; }
  void FormClose() override { memLimpaEdit(EdCSeg); }
};
}  // namespace
bool VerificaCapturaCSEG_EMBOSSO() {
  auto entrada = EntradaDoProduto();
  return (!entrada.embosso && !entrada.codigoSeguranca) || Confirmada<TFrmCapEmb_CVV2>();
}

// ---- the sale's authorisation code, and how much of it is cancelled

namespace {
struct TFrmCap_CAut_Vlr : TFrmCaptura {
  Label lbCodAutorizacao{pnCaptura, "Num. Aut. Orig.:"};
  Edit edCodAutorizacao{pnCaptura, 6, "Forneça o código de autorização"_w};
  Label lbValorCanc{pnCaptura, "Valor Cancelam.:"};
  EditValor edValorCanc{pnCaptura, 12, "Forneça o valor do Cancelamento"_w};

  TFrmCap_CAut_Vlr() {
    lbTitulo.Caption = "Captura de Dados Adicionais para Cancelamento";
    edCodAutorizacao.Visible = !modulo.vendaEncontrada;
    edValorCanc.Visible = EntradaDoProduto().valor;
    edValorCanc.SetText(LeCampo(DORSEL_VALOR_TOTAL));
  }
  void FormKeyPress(char& tecla) override {
    auto* edit = dynamic_cast<Edit*>(ActiveControl());
    if (tecla == kEnter && edit && edit->Text().empty()) tecla = kNone;
  }
  bool ValidaCamposForm() override {
    Edit* errado = edCodAutorizacao.Visible && Trim(edCodAutorizacao.Text()).empty() ? &edCodAutorizacao
                   : edValorCanc.Visible && Numero(edValorCanc.Centavos(), 0) == 0   ? &edValorCanc
                                                                                     : nullptr;
    if (!errado) return true;
    errado->Clear();
    return Volta(*errado);
  }
  bool GravaCamposKalvor() override {
    if (edCodAutorizacao.Visible) Grava(KALVOR_COD_AUTORIZACAO_VENDA, RemoveFormato(edCodAutorizacao.Text()));
    return !edValorCanc.Visible || Grava(KALVOR_VALOR_CANCELAMENTO, edValorCanc.Centavos());
  }
  void Estrada() override {
    if (modulo.vendaEncontrada) return TFrmCaptura::Estrada();
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Limpa({KALVOR_SERVICO_D});
    if (auto* tela = TelaSemRegLog(modulo.Produto.Tipo())) Abre(tela, this);
    if (ModalResult == mrNone) VoltaAoConfirma();
  }
};
}  // namespace
bool CapturaValorCancelamento() { return Confirmada<TFrmCap_CAut_Vlr>(); }
int FrmCap_CAut_Vlr(Form* chamador) { return CriaExecutaForm<TFrmCap_CAut_Vlr>(chamador); }

}  // namespace corvel
