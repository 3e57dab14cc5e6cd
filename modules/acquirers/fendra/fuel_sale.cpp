// Fuel cards: the query that finds one, and its credit sale with the vehicle's data and the host's questions.
#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

constexpr TDescritorTransacao TrnConsultaCFC{
    240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", {KALVOR_TIPO_OPERACAO_CARTAO, Tam(1)}, KALVOR_CARTAO}};

Cartao VerificaConsultaCartaoFuelControl() {
  if (!VerificaServico5("FUELCTRL:", '2')) return Cartao::comum;
  HelperExchange consulta(HelperExchange::kAsked);
  KeepFields doCartao(kReplyServices);  // an ordinary card is sold to by these, whatever the reply brings
  KeepFields semResposta(kReplyServices, KeepFields::kEmptied), servico3{KALVOR_SERVICO_3, KALVOR_QTD_SERVICO_3};
  if (AutorizaTransacao(TrnConsultaCFC) != 0) return Cartao::recusado;
  auto produto = LeCampo(KALVOR_SERVICO_A_DADOS);
  if (!produto.starts_with("10")) return Cartao::comum;
  doCartao.Forget();
  Grava(KALVOR_PRODUTO_BIN, Trecho(produto, 3, 4));
  return Cartao::combustivel;
}

enum TextoModulo { kLitros, kPerguntas };  // occurrences of KALVOR_TEXTO_MODULO

constexpr TDescritorTransacao TrnCompraCreditoFuelControl{56, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, "", KALVOR_CARTAO, kValorTotal,
        DORSEL_NUM_PARCELAS, KALVOR_TAXA_SERVICO, KALVOR_DATA_VENCIMENTO_CARTAO, "", "", KALVOR_BLOCO_SENHA,
        {DORSEL_KM, "KM:"}, {KALVOR_TEXTO_MODULO, Vez(kLitros)}, {KALVOR_TEXTO_MODULO, Vez(kPerguntas)}}};

class TFrmFuelCtrl_Crd : public TFrmCrd_Trn {
 public:
  TFrmFuelCtrl_Crd() {
    lbTitulo.Caption = "CARTAO DE CRÉDITO FUEL CONTROL"_w;
    pDescritorTrn = TrnCompraCreditoFuelControl;
  }
  bool GravaCamposKalvor() override { return TFrmCrd_Trn::GravaCamposKalvor() && Grava(DORSEL_NUM_PARCELAS, 1); }

 private:
  void Estrada() override {  // neither chip nor PIN
    if (!ValidaCamposForm() || !GravaQuilometragem() || !GravaLitros() || !GravaPerguntas() || !GravaCamposKalvor())
      return;
    VerificaAutorizaTransacao();
    Encerra();
  }

  bool Falta(const std::string& campo) { return Encerra("Campo " + campo + " deve ser informado"); }
  bool GravaQuilometragem() {
    if (VerificaServico5("KM:", '1')) return !LeCampo(DORSEL_KM).empty() || Falta("Quilometragem do Carro");
    Limpa({DORSEL_KM});
    return true;
  }
  bool GravaLitros() {
    if (!VerificaServico5("LITR:", '1')) {
      Limpa({DORSEL_CODIGO_PRODUTO, DORSEL_LITROS});
      return Grava(KALVOR_TEXTO_MODULO, "", kLitros);
    }
    auto produto = LeCampo(DORSEL_CODIGO_PRODUTO), litros = RemoveFormato(LeCampo(DORSEL_LITROS));
    if (produto.empty()) return Falta("Código do Produto"_w);
    if (litros.empty()) return Falta("Litros de Combustível"_w);
    return Grava(KALVOR_TEXTO_MODULO, "LITR:" + produto + "," + litros, kLitros);
  }
  bool GravaPerguntas() {
    auto respostas = PerguntasOperadorCliente(*this);
    return respostas && Grava(KALVOR_TEXTO_MODULO, *respostas, kPerguntas);
  }
};
int FrmFuelCtrl_Crd(Form* chamador) { return CriaExecutaForm<TFrmFuelCtrl_Crd>(chamador); }

}  // namespace fendra
