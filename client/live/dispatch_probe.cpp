// In the place of any module: every entry is there and answers which one was called and with what, and under which name
// the file was loaded.
#include <dlfcn.h>

#include "common/module.h"

MODULE_VERSION("1.0.0.0")

static void Responde(const char* entrada, int parametro) {
  auto texto = std::string(entrada) + ";" + std::to_string(parametro);
  for (unsigned id : {KALVOR_REDE_DESTINO, KALVOR_TIPO_VENDA, KALVOR_FUNCAO}) texto += ";" + LeCampo(id);
  Dl_info modulo{};
  dladdr(reinterpret_cast<void*>(&ObtemVersao), &modulo);
  std::string arquivo = modulo.dli_fname;
  texto += ";" + arquivo.substr(arquivo.rfind('/') + 1);
  Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, texto}});
  KalvorGravaArquivo();
}

MODULE_ENTRY void ExecutaVenda(int parametro) { Responde("ExecutaVenda", parametro); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) { Responde("ExecutaFuncaoADM", parametro); }
MODULE_ENTRY void ExecutaConsultaCheque(int parametro) { Responde("ExecutaConsultaCheque", parametro); }
MODULE_ENTRY void ExecutaPreAutorizacao(int parametro) { Responde("ExecutaPreAutorizacao", parametro); }
MODULE_ENTRY void ExecutaMirto(int parametro) { Responde("ExecutaMirto", parametro); }
MODULE_ENTRY void ExecutaGenerico(int parametro) { Responde("ExecutaGenerico", parametro); }
MODULE_ENTRY void ExecutaConsultaCredito(int parametro) { Responde("ExecutaConsultaCredito", parametro); }
