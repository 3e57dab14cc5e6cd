// Debit instalments that the card's administrator finances (CDC): the sale, its simulation, and how a plan is shown.
#include "modules/acquirers/marlo/debit_sale.h"
#include "modules/templates/wide_plan.h"

namespace marlo {

static constexpr TDescritorTransacao TrnCDC(int codigo, Negocio negocio, TCampoDescritor entrada) {
  return {codigo, negocio, TrnInicioDebito,
      {entrada, DORSEL_NUM_PARCELAS, {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA,
          kIdentificacao, kTrilhas, kContactless, kChip}};
}
constexpr auto TrnDebitoParcelaCDC = TrnCDC(40, MERCADORIA, {DORSEL_VALOR_ENTRADA_ADM, 4});
constexpr auto TrnConsultaCDC = TrnCDC(39, CONSULTA, {DORSEL_VALOR_ENTRADA, 4});

struct TFrmCpr_ParAdm : modelo::TFrmCpr_ParAdm<TFrmDeb_Trn, TrnDebitoParcelaCDC> {
  TFrmCpr_ParAdm() {
    entrada.edDtPrimeiraParcela.OnChange = {};  // a down payment goes with any first date
    auto doPos = RemoveFormato(LeCampo(DORSEL_VALOR_ENTRADA_ADM));
    entrada.edValorEntrada.SetText(Dollar(doPos));
    entrada.edValorEntrada.Enabled = doPos.empty();
  }
};
int FrmCpr_ParAdm(Form* chamador) { return CriaExecutaForm<TFrmCpr_ParAdm>(chamador); }

// Only a menu opens it, which puts back what it takes out of the card's services, and what was typed.
struct TFrmCon_ParAdm : TFrmCpr_ParAdm {
  TFrmCon_ParAdm() {
    lbTitulo.Caption = "SIMULAÇÃO CDC"_w;
    pDescritorTrn = TrnConsultaCDC;
    modulo.fechaCom10269 = false;
    bool semIdentificacao = VerificaServico5("CNFP001:") && CapturaRetornoQ031Ex("099", "XCNFP:") == "1";
    if (semIdentificacao) RemovePrefixoServico5("CNFP001:");
  }
  void Estrada() override {
    ConsultaComCartao(kExibicao);
    if (enviado) Limpa({KALVOR_CARTAO});  // a sale that follows reads it again
  }
};
int FrmCon_ParAdm(Form* chamador) { return CriaExecutaForm<TFrmCon_ParAdm>(chamador); }

std::vector<std::string> LinhasConsultaCDC(const PlanoParcelas& doHost) {
  auto plano = doHost;
  plano.data = DateText(Today());
  plano.hora = HoraNaTela(HoraAtual());
  return LinhasParcelasLargas(plano);
}

}  // namespace marlo
