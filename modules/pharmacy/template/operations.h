// The module of a single network: the POS names one of its operations in DORSEL_OPERACAO, or leaves the choice to a
// menu.
#pragma once

#include <vector>

#include "helpers/operators/operators.h"
#include "modules/pharmacy/template/pharmacy_forms.h"

namespace farmacia {

struct OperacaoRede {
  int numero;
  int texto;  // of its option; 0: only the POS can ask for it
  Tela* tela;
  bool habilitada = true;
  std::optional<NivelOperador> nivel = {};  // who must agree
};

struct TModuloRede : TModulo {
  using TModulo::TModulo;
  int tituloMenu = 0;
  std::vector<OperacaoRede> operacoes;  // in the order of the menu
  // Only the menu looks whether an operation is enabled, or asks who agrees; one that the POS names opens at once.
  bool habilitadaSoNoMenu = false, nivelSoNoMenu = false;
  bool menuFecha = false;                         // an option that is given up ends the request
  bool (*preparaOperacao)(int numero) = nullptr;  // comes before all else. False: the fields hold a refusal

  void Atende(Tela* menu);
  void TransacaoFarmaciaDesabilitada() const;
};

class TFrmRede_Mnu : public TFrmMnu_Mod<TFrmMod> {
 public:
  void IniciaFormularioMenu() override;

 private:
  void Abre(const OperacaoRede&);
  const TModuloRede& rede_ = Estado<TModuloRede>();
};

}  // namespace farmacia

// The entries of card sales, which a pharmacy network only turns away
#define ENTRADAS_SEM_TRATAMENTO(resposta)                    \
  MODULE_ENTRY void ExecutaVenda(int) { resposta; }          \
  MODULE_ENTRY void ExecutaFuncaoADM(int) { resposta; }      \
  MODULE_ENTRY void ExecutaConsultaCheque(int) { resposta; } \
  MODULE_ENTRY void ExecutaPreAutorizacao(int) { resposta; }
