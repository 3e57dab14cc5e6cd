// What a company knows its customer by. The host describes the fields; some are typed twice.
#include <deque>
#include <optional>

#include "modules/banking/jasko/pague_facil/pague_facil.h"

namespace jasko {
namespace {

struct Pergunta : Rotulo, Edit {
  Pergunta(Panel& painel, const std::string& texto, const CampoDaEntrada& campo)
      : Rotulo(painel, texto),
        Edit(painel, campo.tamanho, "Informe " + Trecho(texto, 1, texto.size() - 1)),
        tipo(campo.tipo) {
    OnKeyPress = [this](char& tecla) {
      bool digito = tecla >= '0' && tecla <= '9', pontuacao = tecla == ',' || tecla == '.';
      bool letra = (tecla >= 'A' && tecla <= 'Z') || (tecla >= 'a' && tecla <= 'z');
      if (!(tipo == 'N' ? digito : tipo == 'X' ? letra || digito || pontuacao : letra)) So<>(tecla);
    };
  }
  std::string Completa() const {
    return (tipo == 'N' ? PreencherZerosEsquerda : PreencherBrancosDireita)(Text(), MaxLength);
  }
  const char tipo;
};

struct Campo {
  Campo(Panel& painel, const CampoDaEntrada& campo) : primeira(painel, campo.rotulo, campo) {
    if (campo.redigita) segunda.emplace(painel, "Redigitar o Conteúdo "_w + campo.rotulo + ":", campo);
  }
  Pergunta primeira;
  std::optional<Pergunta> segunda;
};

struct TFrmCapturaSequencia_Mod : EsperaOperador<TFrmColetaCampo_Mod> {
  std::deque<Campo> campos;

  bool ValidaCamposForm() override {
    for (auto& [primeira, segunda] : campos) {
      if (primeira.Text().empty()) return Recusa("Conteúdo da Entrada Inválido"_w, primeira);
      if (segunda && segunda->Text() != primeira.Text())
        return Recusa("Redigitação do Conteúdo da Entrada Inválido"_w, *segunda);
    }
    return true;
  }
  bool GravaCamposKalvor() override {
    std::string dados, redigitados;
    for (auto& [primeira, segunda] : campos) {
      dados += primeira.Completa();
      if (segunda) redigitados += segunda->Completa();
    }
    return Grava(KALVOR_DADOS_CAPTURADOS, dados) && Grava(KALVOR_DADOS_CAPTURADOS, redigitados, 1);
  }
};

}  // namespace

int FrmCapturaSequencia_Mod(const std::vector<CampoDaEntrada>& campos) {
  return CriaExecutaFormCom<TFrmCapturaSequencia_Mod>(nullptr, [&](auto& form) {
    for (auto& campo : campos) form.campos.emplace_back(form.pnCaptura, campo);
  });
}

}  // namespace jasko
