// The form of all operations with its road, and the edits that several of them have.
#include "modules/privatelabel/mirto/mirto.h"

namespace mirto {

void TFrmTrn_Mod::Inicia(Operacao operacao, const std::string& titulo, const TDescritorTransacao& trn) {
  operacao_ = operacao;
  lbTitulo.Caption = titulo;
  pDescritorTrn = trn;
}
void TFrmTrn_Mod::IniciaCamposForm() {
  privatelabel::TFrmTrn_Mod::IniciaCamposForm();
  Preenche(edValor, Dollar(edValor.Centavos()));
}
bool TFrmTrn_Mod::GravaCamposKalvor() {
  return privatelabel::TFrmTrn_Mod::GravaCamposKalvor() &&
         Grava({{DORSEL_VALOR_TOTAL, edValor.Centavos()}, {DORSEL_OPERACAO, operacao_}});  // a hidden amount too
}
bool TFrmTrn_Mod::GravaDataHoraAtual() {
  return Grava({{DORSEL_DATA_PDV, DateText(Today(), "")}, {DORSEL_HORA, HoraAtual()}});
}

void TFrmTrn_Mod::Estrada() {
  if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha()) return;
  bool aprovada = VerificaAutorizaTransacao() == 0, venda = operacao_ == kCompraVista || operacao_ == kCompraParcelada;
  if (auto valor = LeCampo(KALVOR_SERVICO_A_DADOS); venda && !Trim(valor).empty()) Grava(DORSEL_VALOR_CARTAO, valor);
  auto registro = LeCampo(KALVOR_REGISTROS_SERVICO);
  if (registro.empty()) return void(Encerra());
  FrmImprime_Mod(lbTitulo.Caption, Separa(registro.substr(1), "@"), false);
  // What was approved is answered now. The menu knows nothing of the host: from there it would be undone unseen, or
  // confirmed along with the next operation.
  if (aprovada && operacao_ != kConsulta) return void(Encerra());
  KalvorLimpaUltimaTrn();  // a host may hold even what it has not approved
  ModalResult = mrCancel;
}

static bool JaEmitido(const std::string& mesAno) {
  auto mes = MesDeEmissao(mesAno);
  return mes && *mes <= Today();
}
DataEmissao::DataEmissao(Panel& painel)
    : Dado(painel, {.campo = DORSEL_DATA_TRANSACAO,
                       .pedido = EhCartaoDigitado(),
                       .rotulo = 598,
                       .dica = 74,
                       .regra = {JaEmitido, 787},
                       .mascara = MES_ANO,
                       .soAberto = true}) {}
void DataEmissao::Preenche() {
  Dado::Preenche();
  Enabled = Valor().empty();
}
bool DataEmissao::Grava() {  // of a card that was read the POS has none to tell
  return Visible ? Dado::Grava() : ::Grava(campo.id, "");
}

DataHoraPDV::DataHoraPDV(Panel& painel)
    : edDataPDV(painel, {.campo = DORSEL_DATA_PDV,
                            .rotulo = "Data do PDV:",
                            .dica = "Forneça a Data do PDV"_w,
                            .regra = {DataExiste, 787},
                            .mascara = DATA,
                            .soAberto = true}),
      edHoraPDV(painel, {.campo = DORSEL_HORA,
                            .rotulo = "Hora do PDV:",
                            .dica = "Forneça a Hora do PDV"_w,
                            .regra = {[](const std::string& hora) { return !HoraNaTela(hora).empty(); }, 788},
                            .mascara = "99:99:99;1;_",
                            .soAberto = true}) {}
void DataHoraPDV::Completa(bool alteravel) {
  if (edDataPDV.Enabled) edDataPDV.SetText(DateText(Today()));
  if (edHoraPDV.Enabled) edHoraPDV.SetText(HoraNaTela(HoraAtual()));
  if (!alteravel) edDataPDV.Enabled = edHoraPDV.Enabled = false;
}

}  // namespace mirto
