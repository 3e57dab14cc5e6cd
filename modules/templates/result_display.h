// Shows the operator what a consultation has brought.
#pragma once

#include <string>
#include <vector>

namespace modelo {

// The host's answer to a query about instalments, with what its reply says of itself and the card. Amounts and rates
// are digits as they came: how many decimals they have differs by network.
struct PlanoParcelas {
  struct Linha {
    std::string parcelas, juros, valor;
  };
  std::string titulo, loja, terminal, autorizacao;
  std::string nsu, nsuDaRede;
  std::string data, hora;        // dd/mm/yyyy, hh:mm:ss
  std::string cartao, validade;  // as CartaoNaTela shows it; mm/yy
  std::string valor, tac;
  std::string primeiraParcela;  // dd/mm/yyyy; empty: none
  std::vector<Linha> linhas;
};
PlanoParcelas LePlanoParcelas();
std::vector<std::string> LinhasParcelas(const PlanoParcelas&);  // the usual layout: 38 columns, four decimals

struct Exibicao {  // where a network differs
  std::vector<std::string> (*layout)(const PlanoParcelas&) = LinhasParcelas;
  bool imprimePlano = false;    // a plan can be printed, as a receipt can
  char registroImprimivel = 0;  // and so can a record that begins with this
  bool textoDoHost = true;      // is shown when the reply has nothing else
};

// The last reply: a receipt, records, an instalment plan, or else the host's text. A receipt can be printed, where
// TModulo::ImprimeCupom says so before. True: the operator wants it printed, and ImprimeCupom says that too.
bool FrmImprime_Mod(const std::string& titulo, const Exibicao& = {});
// The same for lines that a module has put together itself. A message stands below them at first, in place of a hint.
bool FrmImprime_Mod(const std::string& titulo, const std::vector<std::string>& linhas, bool podeImprimir = true,
    const std::string& mensagem = {});

std::string CartaoNaTela(const std::string& numero, const std::string& separador = {});  // "123456******1234"

}  // namespace modelo
