// The road of all transactions, and the forms that several networks build on.
#include "modules/pharmacy/hobra/hobra.h"
#include "modules/templates/card_reading.h"

namespace hobra {

// ---- the road

TFrmTrnGenerico_Mod::TFrmTrnGenerico_Mod(int titulo, const TDescritorTransacao& trn) {
  lbTitulo.Caption = Msg(titulo);
  pDescritorTrn = trn;
}
void TFrmTrnGenerico_Mod::Estrada() {
  if (!ValidaCamposForm() || !ConfereListaDoPos() || !CapturaCartao()) return;
  if (!GravaCamposKalvor() || !VerificaCapturaSenha() || !CapturaMedicamentos()) return;
  if (VerificaAutorizaTransacao() == 0) ListaIncorreta() ? DesfazValorParcial(1593, "") : TrataRespostaTransacao();
  Encerra();
}

QtdeMedicamentos* TFrmTrnGenerico_Mod::Medicamentos() const {
  for (auto* controle : pnCaptura.Controls())
    if (auto* quantidade = dynamic_cast<QtdeMedicamentos*>(controle); quantidade && controle->Visible)
      return quantidade;
  return nullptr;
}
// With another number than its list has, the POS would hand out a medicine that nobody has authorised. One without its
// quantity the operator can't complete.
bool TFrmTrnGenerico_Mod::ConfereListaDoPos() {
  auto* quantidade = Medicamentos();
  int enviados = quantidade ? ItensNoCampo(DORSEL_PRODUTO_CODIGO) : 0;
  bool completa = enviados == 0 || enviados == Numero(quantidade->Valor(), 0);
  for (int i = 0; i < enviados; ++i) {
    auto& lista = quantidade->lista;
    auto enviada = Trim(LeCampo(lista.quantidade, i));
    completa = completa && !Pecas(enviada.empty() ? LeCampo(lista.outra, i) : enviada).empty();
  }
  if (completa) return true;
  Caixa(Msg(1593), bxWarning);
  return Encerra(1593);
}
bool TFrmTrnGenerico_Mod::CapturaMedicamentos() {
  auto* quantidade = Medicamentos();
  if (!quantidade) return true;
  auto& lista = quantidade->lista;
  auto audita = [&](const char* passo) {
    if (lista.auditoria) GravaAudit(0, std::string(passo) + lista.auditoria);
  };
  audita("Entra: ");
  bool confirmada = lista.captura();
  audita(confirmada ? "Saiu: " : "Erro: ");
  if (confirmada) {
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(NumeroDe(quantidade->campo.id));
    return true;
  }
  if (!lista.voltaAoMenu) return Encerra(801);
  PresetaRecusa();
  ModalResult = mrCancel;
  return false;
}

// ---- card or code

void TFrmTrn_Mod::IniciaCamposForm() {
  TFrmTrnGenerico_Mod::IniciaCamposForm();
  Grava(KALVOR_CARTAO, "");
  bool cancelamento = LeCampo(DORSEL_OPERACAO) == "3";
  auto tipo = !edCodAutoriz.Valor().empty() ? 3 : cancelamento ? 1 : NumeroDe(DORSEL_TIPO_ENTRADA_PBM);
  digitado_ = tipo == 2;
  cbTipoEntrada.Enabled = tipo < 1 || tipo > 3;
  cbTipoEntrada.ItemIndex = tipo == 3 ? 1 : 0;
  cbTipoEntrada.OnExit = [this] {
    if (ActiveControl() == &btRetorna) ModalResult = mrCancel;
  };
  cbTipoEntradaChange();
}
void TFrmTrn_Mod::cbTipoEntradaChange() {
  edCodAutoriz.Visible = PorCodigo();
  if (!PorCodigo()) edCodAutoriz.Clear();
}
bool TFrmTrn_Mod::LeCartao() {
  cartaoLido_ = LeCartaoDaRede(&lbMensagem, {.redeEspecial = "1", .titulo = Msg(1686)});
  return cartaoLido_ || Encerra(801);
}
bool TFrmTrn_Mod::GravaCamposKalvor() {
  Grava(DORSEL_TIPO_ENTRADA_PBM, PorCodigo() ? "3" : digitado_ ? "2" : "1");
  if (PorCodigo()) Grava(KALVOR_TIPO_OPERACAO_CARTAO, "3");
  return TFrmTrnGenerico_Mod::GravaCamposKalvor();
}

// ---- cancellations

TFrmCnc_Trn::TFrmCnc_Trn(const TDescritorTransacao& trn) : TFrmTrn_Mod(536, trn) {
  cbEscopo.Hint = Msg(120);
  cbEscopo.OnChange = &TFrmCnc_Trn::cbEscopoChange;
}
void TFrmCnc_Trn::IniciaCamposForm() {
  TFrmTrn_Mod::IniciaCamposForm();
  if (cbEscopo.Enabled) Limpa({DORSEL_MOTIVO});
  cbEscopoChange();
}
bool TFrmCnc_Trn::GravaCamposKalvor() {
  Limpa({DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO});  // number and group are for a part alone
  pDescritorTrn[KALVOR_REPETIDOR].occurrence = NENHUMA;
  return TFrmTrn_Mod::GravaCamposKalvor();
}

void TFrmCncSimples_Trn::IniciaCamposForm() {
  TFrmTrnGenerico_Mod::IniciaCamposForm();
  auto data = Trim(LeCampo(DORSEL_DATA_TRANSACAO));  // a wrong one is locked too, and refused
  if (!data.empty()) Preenche(edDtTransacao, ConverteData(data, 5, "/"));
}

// ---- the answer

void TrataServicoA() {
  auto codigo = Trim(ServicoA(14));
  if (!codigo.empty()) Grava(DORSEL_COD_AUTORIZACAO_PBM, codigo);
}
void TrataCodigoEMedicamentos() {
  TrataServicoA();
  GravaDadosServico5(TrataServico5());
}
void LimpaCamposDorsel() {
  Limpa({DORSEL_PRODUTO_VALOR_DEBITO, DORSEL_CODIGO_PAGAMENTO, DORSEL_INDICADOR_CONSULTA, DORSEL_TIPO_ENTRADA_CLIENTE,
      DORSEL_TIPO_VENDA_PBM, DORSEL_TIPO_SEGMENTO, DORSEL_NOME_CLIENTE, DORSEL_CODIGO_CLIENTE_PBM,
      DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_PRECO, DORSEL_PRODUTO_VALOR_UNITARIO, DORSEL_PRODUTO_QTD_APROVADA,
      DORSEL_EXISTE_RECEITA, DORSEL_VALOR_LIMITE, DORSEL_PRODUTO_VALOR_SUBSIDIADO, DORSEL_PRODUTO_DADOS_PBM,
      DORSEL_PRODUTO_VALOR_REPASSE, DORSEL_PRODUTO_PRECO_LIQUIDO, DORSEL_PRODUTO_PRECO_FABRICA, DORSEL_PRODUTO_QTD,
      DORSEL_PRODUTO_VALOR_ABATIDO, DORSEL_MEDICAMENTO_DADOS, DORSEL_PRODUTO_NOME, DORSEL_VALOR_PAGO,
      DORSEL_RECEITA_DADOS, DORSEL_TIPO_CODIGO_PRODUTO, DORSEL_QTD_PRODUTOS, DORSEL_QTD_MEDICAMENTOS});
}

}  // namespace hobra
