// The consultations of a credit bureau.
#pragma once

#include "modules/templates/templates.h"

namespace ronsa {
using namespace modelo;

struct TRonsaMain : TModulo {
  TRonsaMain() : TModulo("Ronsa.bpl", "Ronsa Usefone - v") {}
};

class TFrmConsulta_Mod : public TFrmConfirma<TFrmMod> {
 public:
  TFrmConsulta_Mod(const TDescritorTransacao& trn, int titulo);
  void FormActivate() override {}  // the operator confirms, even what the POS has filled in whole

 protected:
  void Estrada() override;
  virtual void TrataResposta(const std::string& registro) = 0;  // of an approved reply; it may be cut, or empty

 private:
  bool Envia();
};

Tela FrmAdcCSR10_Mod, FrmExtrato_CPFUseFone, FrmConsScore_CSR50;

}  // namespace ronsa
