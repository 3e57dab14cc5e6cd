// Points are emitted for products. The host's list of questions says what it wants to know of each: three answers, out
// of the POS's lists or typed. "LPERG:1116,111#2001,5#2002,1;LPERG:1116,222#2001,0#2002,3"
#include "common/question_steps.h"
#include "modules/generic/services/loyalty.h"

namespace generico {

static bool DoPos(const TPergunta& pergunta) { return pergunta.tipo == "3"; }

static unsigned LinhasDoPos(const TArrayPerguntas& perguntas) {
  unsigned linhas = 0;
  for (auto& pergunta : perguntas) {
    auto codigo = DoPos(pergunta) ? Numero(pergunta.id, 0) : 0;
    if (codigo != 1116 && codigo != 2018) continue;
    while (!Trim(LeCampo(codigo == 1116 ? DORSEL_PRODUTO_CODIGO : DORSEL_PRODUTO_VALOR, linhas)).empty()) ++linhas;
  }
  return linhas;
}

// With its question's code in front; empty where nothing is asked. None: given up.
static std::optional<std::string> Resposta(
    const TTabelaDePerguntas& tabela, std::size_t posicao, unsigned linha, const std::string& titulo) {
  constexpr unsigned kPorCodigo[] = {DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_PRECO};
  constexpr unsigned kPorValor[] = {DORSEL_PRODUTO_VALOR, DORSEL_PRODUTO_QTD_RECEITA, DORSEL_CODIGO_SEGMENTO};
  if (posicao >= tabela.perguntas.size()) return "";
  auto& pergunta = tabela.perguntas[posicao];
  bool porCodigo = tabela.tipoLista == 1;
  if (porCodigo && posicao == 0 && !DoPos(pergunta) && pergunta.tipo != "0") return "";
  if (!porCodigo && posicao == 2 && Numero(pergunta.id, 0) <= 0) return "";
  if (!DoPos(pergunta)) {
    auto digitada = FrmCap_LPerg(pergunta, titulo);
    return digitada ? std::optional(pergunta.id + "," + *digitada) : std::nullopt;
  }
  return pergunta.id + "," + RespostaDoPos(pergunta, (porCodigo ? kPorCodigo : kPorValor)[posicao], linha);
}

static bool TrataDadosCamposPerguntas(const TTabelaDePerguntas& tabela, unsigned linhas, const std::string& titulo) {
  std::string texto;
  for (unsigned linha = 0; linha < linhas; ++linha) {
    std::string resposta[3];
    for (std::size_t i = 0; i < std::size(resposta); ++i) {
      auto dada = Resposta(tabela, i, linha, titulo);
      if (!dada) return false;
      resposta[i] = *dada;
    }
    if (!resposta[0].empty()) texto += "LPERG:" + resposta[0] + "#";
    if (!resposta[1].empty()) texto += resposta[1] + (resposta[2].empty() ? ';' : '#');
    if (!resposta[2].empty()) texto += resposta[2] + (linha + 1 < linhas ? ';' : '\0');
  }
  return Grava(KALVOR_PERGUNTAS, texto);
}

static bool VerificaCapturaPerguntasPinpad(const TArrayPerguntas& perguntas, const std::string& titulo) {
  for (auto& p : perguntas) {
    if (p.tipo != "1") continue;
    if (ObtemCampoPinpad(p.texto, Formata(Msg(1187), {p.texto}), titulo, p.minimo, p.maximo) != 0) return false;
    Limpa({KALVOR_DIGITADO_NO_PINPAD});  // the message has no row for it
  }
  return true;
}

bool ColetaDadosCamposPerguntas(const std::string& titulo) {
  if (!VerificaServico5("PRODQ:")) return Nega(792);
  auto tabela = ParseLPerg(VerificaServico5String("LPERG:"));
  auto linhas = LinhasDoPos(tabela.perguntas);
  if (linhas == 0) return Nega(1990);
  bool comProdutos = tabela.tipoLista != 0 && int(linhas) <= tabela.limite;
  return (TrataDadosCamposPerguntas(tabela, comProdutos ? linhas : 0, titulo) &&
             VerificaCapturaPerguntasPinpad(tabela.perguntas, titulo)) ||
         Nega(801);
}

}  // namespace generico
