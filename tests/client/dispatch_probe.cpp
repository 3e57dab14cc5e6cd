// In the place of any module. The name under which its file is loaded says what it does: "Vende.bpl" sells with one
// message, "Quebra.bpl" breaks, "Cala.bpl" says nothing, "Repete.bpl" wants the first sale to begin again. Under all
// others it answers how it was called, and its name.
#include <dlfcn.h>

#include <stdexcept>

#include "common/module.h"

MODULE_VERSION("1.0.0.0")

static std::string Nome() {
  Dl_info modulo{};
  dladdr(reinterpret_cast<void*>(&ObtemVersao), &modulo);
  std::string arquivo = modulo.dli_fname;
  return arquivo.substr(arquivo.rfind('/') + 1);
}

static void Responde(const char* entrada, int parametro) {
  auto nome = Nome(), senha = LeCampo(DORSEL_CHAVE_CAPTURA_PINPAD);  // as a card module does, in a text like any other
  if (nome == "Cala.bpl") return;
  if (nome == "Repete.bpl") {
    bool primeira = LeCampo(KALVOR_ECHO).empty();  // this field stays when the sale begins again
    Grava(KALVOR_ECHO, primeira ? "1" : "");
    if (primeira)
      return void(Grava({{KALVOR_RESULTADO_MODULO, "1"}, {DORSEL_STATUS_TRANSACAO, "00"},
          {DORSEL_MENSAGEM_OPERADOR, "ERRO DE LEITURA"}}));
  }
  if (nome == "Quebra.bpl") throw std::runtime_error("broken");
  if (nome == "Vende.bpl") {
    AutorizaTransacao({56, MERCADORIA, {"0299", {DORSEL_VALOR_TOTAL, 4}}});
  } else {
    auto texto = std::string(entrada) + ";" + std::to_string(parametro);
    if (!senha.empty()) texto += ";senha";
    for (unsigned id : {KALVOR_REDE_DESTINO, KALVOR_TIPO_VENDA, KALVOR_FUNCAO}) texto += ";" + LeCampo(id);
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, texto + ";" + nome}});
  }
  KalvorGravaArquivo();
}

MODULE_ENTRY void ExecutaVenda(int parametro) { Responde("ExecutaVenda", parametro); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) { Responde("ExecutaFuncaoADM", parametro); }
MODULE_ENTRY void ExecutaConsultaCheque(int parametro) { Responde("ExecutaConsultaCheque", parametro); }
MODULE_ENTRY void ExecutaPreAutorizacao(int parametro) { Responde("ExecutaPreAutorizacao", parametro); }
MODULE_ENTRY void ExecutaMirto(int parametro) { Responde("ExecutaMirto", parametro); }
MODULE_ENTRY void ExecutaGenerico(int parametro) { Responde("ExecutaGenerico", parametro); }
MODULE_ENTRY void ExecutaConsultaCredito(int parametro) { Responde("ExecutaConsultaCredito", parametro); }
