// Fetches the receipt of an earlier transaction. The host may have questions first, which a second message answers.
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnReimpressao{
    246, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_SUBFUNCAO}};
constexpr TDescritorTransacao TrnConsultaReimpressaoGenerico{
    246, CONSULTA, TrnReimpressao, {DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 9}, KALVOR_VIA_REIMPRESSAO}};
constexpr TDescritorTransacao TrnComplementoReimpressaoGenerico{
    246, CONSULTA, TrnReimpressao, {KALVOR_RESPOSTA_PERGUNTAS_EX}};

struct TFrmReimpressao_Trn : modelo::TFrmReimpressao_Trn<TFrmTrn_Mod> {
  TFrmReimpressao_Trn() {
    lbTitulo.Caption = Msg(2490);
    pDescritorTrn = TrnConsultaReimpressaoGenerico;
    edValor.Visible = true;
    edValor.campo.vazio = 0;
    edNumDocumento.MaxLength = 20;
    edNumDocumento.OnKeyPress = SoDigitosEPontuacao;
  }
  bool GravaCamposKalvor() override {
    if (Numero(edValor.Valor(), 0) > 0) edValor.Grava();
    return edNumDocumento.Grava() && edDataTransacao.Grava() &&
           Grava({{KALVOR_REDE_DESTINO, "189"}, {KALVOR_GRUPO_PAGAMENTO, "3"}, {KALVOR_SUBFUNCAO, "70"}});
  }
  void Estrada() override {
    VerificaMontaDadosRealizaBaixaTecnica(*this);
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    int resultado = EnviaCartao();
    ExibeMsgPinpad();
    if (resultado == 0 && VerificaServico5("FLUXOPERG:")) {
      PresetaRecusa();  // there is no receipt yet
      if (RealizaPerguntasCamposLPergEx(modulo.TITULO_APLICACAO) != 0) return void(Encerra());
      pDescritorTrn = TrnComplementoReimpressaoGenerico;
      Grava(KALVOR_SUBFUNCAO, "71");
      EnviaCartao();
    }
    Mostra(Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR)));
    Encerra();
  }
};
int FrmReimpressao_Trn(Form* chamador) { return CriaExecutaForm<TFrmReimpressao_Trn>(chamador); }

}  // namespace generico
