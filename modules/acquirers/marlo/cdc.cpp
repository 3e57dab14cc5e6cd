// Debit instalments that the card's administrator finances (CDC): the sale, its simulation, and how a plan is shown.
#include "modules/acquirers/marlo/debit_sale.h"

namespace marlo {

static constexpr TDescritorTransacao TrnCDC(int codigo, int flag, TCampoDescritor entrada) {
  return {codigo, flag, TrnParcelas,
      {entrada, DORSEL_NUM_PARCELAS, {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA,
          kIdentificacao, kTrilhas, kContactless, kChip}};
}
constexpr auto TrnDebitoParcelaCDC = TrnCDC(40, 1, {DORSEL_VALOR_ENTRADA_ADM, 4});
constexpr auto TrnConsultaCDC = TrnCDC(39, 0, {DORSEL_VALOR_ENTRADA, 4});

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

std::vector<std::string> LinhasConsultaCDC(const PlanoParcelas& plano) {
  auto centro = [](const std::string& texto, int colunas) {
    return JustificaDireita(texto, (colunas + int(texto.size())) / 2);
  };
  auto valor = [](const std::string& centesimos, int colunas) { return JustificaDireita(Dollar(centesimos), colunas); };
  std::vector<std::string> linhas{
      centro(plano.titulo, 90),
      " ",
      " ",
      "      CARTÃO.........: "_w + Trecho(plano.cartao, 1, 6) + "-" + RightString(plano.cartao, 4),
      "      DATA VAL.:       " + plano.validade,
      " ",
      "     ESTABELECIMENTO: " + plano.loja,
      " ",
      Formata("     PDV............: %s          NSU......: %s", {plano.terminal, plano.nsu}),
      Formata("     %s     %s            AUT=%s     ONL-D",
          {DateText(Today()), HoraNaTela(HoraAtual()), plano.autorizacao}),
      " ",
      " ",
      centro("CONSULTA VALOR DE PARCELAS", 80),
      " ",
      centro("VALOR VENDA..: ", 90) + valor(plano.valor, 13),
      " ",
      "     N.PARC      JUROS                 VALOR ",
  };
  for (auto& linha : plano.linhas)
    linhas.push_back("         " + JustificaDireita(linha.parcelas, 2) + "            " + valor(linha.juros, 6) +
                     "%               " + valor(linha.valor, 13));
  linhas.insert(linhas.end(), {" ", " ", "  " + Msg(881), "  " + Msg(882), "  " + Msg(883) + ".", " ", " ", " "});
  return linhas;
}

}  // namespace marlo
