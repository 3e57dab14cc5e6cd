// Has the library of a shop's own card programme check a card that was read.
#include <algorithm>

#include "pinpad/package/outside_readers.h"
#include "platform/card_readers/gusdrel.h"

namespace pinpad {

bool Carregada(const SharedLibrary& library, const std::string& nome, int titulo) {
  if (!library) ui::MsgBox(Formata(Msg(1861), {nome}), Formata(Msg(titulo), {nome}), ui::bxError);
  return bool(library);
}

static int MensagemRecusa(int codigo) {
  constexpr int mensagens[] = {1869, 1870, 1871, 1873, 1874};
  return codigo >= 1 && codigo <= 5 ? mensagens[codigo - 1] : 1875;
}

static int Valida(const std::string& nomeDll) {
  SharedLibrary library(nomeDll);
  if (!Carregada(library, nomeDll, 1862)) {
    GravaAudit(0, "InicializaDLLCartaoProprietario - Falha na Carga da Dll: " + nomeDll);
    PresetaRecusa(Formata(Msg(1861), {nomeDll}));
    return -1;
  }
  OUTSIDE_ENTRY(library, QZValidaPreparaCartaoProprietario);
  OUTSIDE_ENTRY(library, QZObtemCartaoProprietario);

  PPBuffer<kGusdrelTrilha> trilha;
  PPBuffer<kGusdrelDados> dados;
  PPBuffer<kGusdrelTrabalho> trabalho;
  PPBuffer<kGusdrelResultado> resultado;
  PPBuffer<kGusdrelResposta> resposta;
  std::fill_n(trilha.area, kGusdrelTrilha, ' ');
  std::fill_n(trabalho.area, kGusdrelTrabalho, ' ');
  auto preenche = [](auto& buffer, std::string_view valor) {
    std::copy_n(valor.data(), std::min(valor.size(), std::size(buffer.area) - 1), buffer.area);
  };
  auto lida = LeSegredo(KALVOR_TRILHA_2);
  preenche(trilha, Trimmed(lida, " "));
  preenche(dados, LeSegredo(DORSEL_DADOS_CARTAO_PROPRIETARIO));

  auto codigo = [&](const char* passo) {
    std::string texto = resposta.area;
    std::ranges::fill(resposta.area, 0);  // an entry that the library lacks must not seem to have said it again
    GravaAudit(0, "VCP - " + std::string(passo) + " - Resp: " + texto);
    return int(Numero(texto, -1));
  };
  QZValidaPreparaCartaoProprietario(dados.area, resultado.area, trilha.area, trabalho.area, resposta.area);
  int r = codigo("SVPCP");
  if (r == 0) {
    QZObtemCartaoProprietario(trilha.area, dados.area, resultado.area, trabalho.area, resposta.area);
    r = codigo("SOCP");
  }
  if (r != 0) {
    Grava({{DORSEL_STATUS_TRANSACAO, r}, {DORSEL_MENSAGEM_OPERADOR, Msg(MensagemRecusa(r))}});
    return r;
  }
  GravaSegredo(DORSEL_RESULTADO_CARTAO_PROPRIETARIO, {resultado.area, kGusdrelResultado});
  GravaSegredo(DORSEL_RETORNO_CARTAO_PROPRIETARIO, {dados.area, kGusdrelDados});
  Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, Msg(1244)}});
  return 0;
}
int ValidaCartaoProprietario(const std::string& nomeDll) {
  GravaAudit(0, "Entrou ValidaCartaoProprietario");
  int resultado = Valida(nomeDll);
  GravaAudit(0, "Saiu ValidaCartaoProprietario");
  return resultado;
}

}  // namespace pinpad
