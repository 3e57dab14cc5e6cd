// The confirm road of consultations and guarantees.
#include "modules/cheque/cheque/cheque.h"
#include "modules/templates/shown_amount.h"

namespace cheque {

int TFrmPedido_Mod::VerificaAutorizaTransacao() {
  int resultado = TFrmConfirma::VerificaAutorizaTransacao();
  if (auto texto = LeCampo(DORSEL_MENSAGEM_OPERADOR); !texto.empty()) Mostra(texto);
  return resultado;
}

TFrmTrn_Mod::TFrmTrn_Mod() {
  lbTitulo.Caption = "FORMULÁRIO PADRÃO PARA CAPTURA DE DADOS"_w;
  edValor.reabre = true;
}
void TFrmTrn_Mod::IniciaCamposForm() {
  TFrmPedido_Mod::IniciaCamposForm();
  Grava(KALVOR_MODO_COLETA, Replicate('0', 32));  // no PIN, unless the host asks for it with the card prefix
}

void TFrmTrn_Mod::Estrada() {
  modulo.ImprimeCupom = false;
  Limpa({KALVOR_TEXTO_MODULO});
  if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha()) return;
  int resultado = VerificaAutorizaTransacao();
  bool pergunta = (resultado == 1 || resultado == 88) && UpperCase(LeCampo(KALVOR_SERVICO_V)).starts_with("SC");
  if (pergunta && comPerguntas && !RespondePerguntas()) return;
  VerificaTrataRespostaConsulta();
  Conclui();
}

bool TFrmTrn_Mod::VerificaCapturaSenha() {
  modelo::SoValorDaMensagem valor(*this);
  return !bCapturaSenha || LerSenha(lbTitulo.Caption, "", "Garantia com Senha") == 0 || Encerra();
}

// The host knows a company as 1 and a person as 2, the POS as "J" and "F".
enum Sentido { kParaOPos, kParaOHost };
static void ConverterTipodePessoa(Sentido sentido) {
  auto tipo = LeCampo(DORSEL_TIPO_PESSOA);
  for (auto [host, pos] : {std::pair{"1", "J"}, {"2", "F"}})
    if (tipo == (sentido == kParaOPos ? host : pos)) Grava(DORSEL_TIPO_PESSOA, sentido == kParaOPos ? pos : host);
}

int TFrmTrn_Mod::VerificaAutorizaTransacao() {
  // A reply leaves what an earlier one has brought, and that would be taken for its own.
  Limpa({KALVOR_REGISTROS_SERVICO, KALVOR_QTD_SERVICO_X, KALVOR_ADVICE_OFFLINE});
  if (opcao.TemDesfazimento) {
    Grava(KALVOR_ADVICE_OFFLINE, "0");  // the host holds this message, and only this one
    if (pDescritorTrn.flag == CONSULTA) pDescritorTrn.flag = INTEIRO;
  }
  int resultado = TFrmPedido_Mod::VerificaAutorizaTransacao();
  Limpa({KALVOR_ADVICE_OFFLINE});
  ConverterTipodePessoa(kParaOPos);
  return resultado;
}

// The answers go with message 112, whichever was sent first.
bool TFrmTrn_Mod::RespondePerguntas() {
  std::optional<Secret> respostas;
  if (auto itens = PerguntasOperadorCliente(*this)) respostas.emplace(std::move(*itens));
  if (!respostas) return Encerra();
  pDescritorTrn = {TrnConsultaCheque70.code, pDescritorTrn.flag, TrnConsultaCheque70};
  GravaCheques70();
  ConverterTipodePessoa(kParaOHost);
  GravaTexto(kPerguntas, *respostas);
  VerificaAutorizaTransacao();
  Limpa({KALVOR_TEXTO_MODULO});  // a card may be among the answers
  return true;
}

void LeNSUTrivo() {
  Limpa({DORSEL_NSU_TRIVO});
  if (auto nsu = VerificaServico5String("NSUTRIVO:"); !nsu.empty()) Grava(DORSEL_NSU_TRIVO, nsu);
}
static void Monta_Comprovante_ServicoQ_Timeout_Venezuela() {
  std::vector<std::string> linhas{"       AUTORIZACION DE CHEQUES        ", "               CHEQUES                "};
  std::ranges::copy(Separa(LeCampo(KALVOR_SERVICO_Q_TIMEOUT), "@"), std::back_inserter(linhas));
  GravaLinhasDoCupom(linhas);
}
void TFrmTrn_Mod::VerificaTrataRespostaConsulta() {
  if (Resultado() == 0) {
    if (NumeroDe(KALVOR_QTD_RESPOSTA_CHEQUE) > 0) Grava(DORSEL_RESPOSTA_CHEQUE, LeCampo(KALVOR_RESPOSTA_CHEQUE));
    LeNSUTrivo();
  } else if (opcao.Venezuela()) {  // where a refusal is printed too
    if (LeCampo(KALVOR_QTD_SERVICO_I).empty()) Monta_Comprovante_ServicoQ_Timeout_Venezuela();
    KalvorSetaCupomNegada(1);
    modulo.ImprimeCupom = true;
  }
}

void TFrmTrn_Mod::Conclui() {
  auto rede = NumeroDe(KALVOR_REDE_DESTINO);
  if (rede == kRedeCDL) {
    if (!TrataServicoX_CDLPoa(lbTitulo.Caption)) modulo.ImprimeCupom = true;
  } else if (LeSegredo(KALVOR_REGISTROS_SERVICO).empty()) {
    modulo.ImprimeCupom = true;
  } else if (rede == kRedeTelecheque) {
    TrataServicoXTelecheque();
    modulo.ImprimeCupom = true;
  } else {
    MostraResultado(lbTitulo.Caption);
  }
  if (modulo.ImprimeCupom) return void(Encerra());

  // Back to the menu. What the host holds is undone now, or the next approval of this request would confirm it.
  if (!SoPergunta(pDescritorTrn) || opcao.TemDesfazimento) KalvorEnviarFinalizacaoEx(KALVOR_DESFAZ);
  Limpa({DORSEL_FINALIZACAO});
  KalvorSetaCupomNegada(0);
  ModalResult = mrCancel;
}

}  // namespace cheque
