#include "modules/templates/wide_plan.h"

#include "common/zarod.h"

namespace modelo {

std::vector<std::string> LinhasParcelasLargas(const PlanoParcelas& plano) {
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
      Formata("     %s     %s            AUT=%s     ONL-D", {plano.data, plano.hora, plano.autorizacao}),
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

}  // namespace modelo
