// What the host's reply brings besides its yes or no, turned into fields of the answer.
#include "modules/generic/generico.h"

namespace generico {

void TrataServicoQ_011() {
  if (auto documento = ServicoQ("011").substr(0, 12); !documento.empty()) Grava(DORSEL_NUM_DOCUMENTO, documento);
}
bool VerificaGravaNsuTrivo() {
  if (auto nsu = LeCampo(DORSEL_NSU_CONSULTA); !nsu.empty()) Grava(KALVOR_NSU_TRIVO, nsu);
  Limpa({DORSEL_NSU_CONSULTA});
  return true;
}

// ---- questions and products

bool VerificaTrataCampoLPerg() {
  bool presente = VerificaServico5("TCARTAO:") || !ServicoQ("038").empty();
  if (presente) ExibeMsgPinpad();
  GravaAudit(0, Formata("RealizaPerguntasCamposQ038LPerg (2) - iRet : %d", {presente ? 0 : -1}));
  if (presente) GravaAudit(0, "VerificaTrataCampoLPerg");
  return presente;
}

void VerificaSalvaPergQ031Servico5(const std::string& codigo) {
  Limpa({KALVOR_PERGUNTAS_DA_FUNCAO});
  auto perguntas = CapturaRetornoQ031(codigo, "PERG:");
  if (perguntas.empty())
    perguntas = CapturaRetornoQ031(codigo, "LPERG:");
  else
    Grava(KALVOR_PERGUNTAS_DA_FUNCAO, "1");
  if (!perguntas.empty()) AdicionaPrefixoServico5(perguntas);
}

bool PerguntasDaTransacao(int codigo) {
  VerificaSalvaPergQ031Servico5(std::to_string(codigo));
  return !VerificaServico5("LPERG:") || RealizaPerguntasCamposLPergEx(TModulo::atual->TITULO_APLICACAO) == 0;
}

void TrataServico5PRODQ() {
  constexpr std::pair<const char*, unsigned> kItens[] = {
      {"PRODQ:", KALVOR_QTD_ESPERADA}, {"EXP_QTD:", DORSEL_CASAS_QUANTIDADE}};
  for (auto [item, campo] : kItens)
    if (auto valor = VerificaServico5String(item); !Trim(valor).empty()) Grava(campo, valor);
}

}  // namespace generico
