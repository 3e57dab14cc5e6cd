// For tests of the windows that a request opens: the request, and an operator at them until the POS has its answer.
#pragma once

#include "client/config.h"
#include "client/requests.h"
#include "fakes/fakes.h"

namespace client {

class WindowTest : public fakes::FormTest {
 protected:
  using Campos = std::vector<std::pair<unsigned, Valor>>;

  WindowTest() {
    configuracao = {};
    world.otherModule = [] {};
  }

  void Configura(
      const char* arquivo, const char* secao, std::initializer_list<std::pair<const char*, const char*>> chaves) {
    IniFile ini(arquivo);
    for (auto& [chave, valor] : chaves) ini.Set(secao, chave, valor);
  }
  // The script ends with the request. Gives what was asked of others: "FazConsultaBins; 0125/1/0", module and call
  // last.
  std::string Atende(int funcao, const Campos& campos, void (*abre)()) {
    auto resultados = world.results;
    auto modulo = world.otherModule;
    world = {};
    world.results = resultados;
    world.otherModule = modulo;
    for (auto& [id, valor] : campos) Grava(id, valor);
    requisicao = {.FuncaoAtual = funcao};
    PresetaRecusa();

    struct TFrmFundo : Form {
      Timer TAbre{*this, 1, {}};
    };
    auto fundo = CreateForm<TFrmFundo>();
    fundo->TAbre.OnTimer = [&] {
      fundo->TAbre.Enabled = false;
      abre();
    };
    fundo->TAbre.Enabled = true;
    op.Does([&] { fundo->ModalResult = mrOk; });
    Application.Run(*fundo);
    return Passos();
  }

  template <class F>
  static std::string Opcoes() {  // the digits of the options that are open
    std::string digitos;
    for (auto* c : Frm<F>->TabOrder()) digitos += c->Text().at(1);
    return digitos;
  }

 private:
  static std::string Passos() {
    std::string texto;
    for (auto passo : world.steps) {
      if (passo.starts_with("answer")) continue;
      if (passo.starts_with("module "))
        passo = passo.substr(7).replace(passo.find(" routine ") - 7, 9, "/") + Formata("/%d", {world.moduleParameter});
      texto += (texto.empty() ? "" : "; ") + passo;
    }
    return texto;
  }
};

}  // namespace client
