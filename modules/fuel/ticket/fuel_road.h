// The road that every operation with a fleet card goes. The entry has read the card.
#pragma once

#include "modules/fuel/ticket/ticket.h"

namespace ticket {

class TFrmTrnFuelCtrl_Mod : public TFrmConfirma<TFrmMod> {
 public:
  TFrmTrnFuelCtrl_Mod() { Limpa({DORSEL_VALOR_ENTRADA_ADM}); }  // the chip would ask the driver for it
  bool GravaCamposKalvor() override;

 protected:
  bool bVenda = false;  // without bCapturaSenha it is a cancellation, which asks nothing of card and driver
  virtual void AtualizaCampoValorSeAlterado() {}  // the products may have changed the amount
  void Estrada() override;

 private:
  // False: the form has its result, or stays open.
  bool RealizaConsultaBins();
  bool VerificaCamposFuelControl();
  bool VerificaProcessaCartao() override;
  bool VerificaCapturaSenha() override;

  // False: the fields hold the refusal.
  bool VerificaColetaCartaoCIU();
  bool VerificaCodigoFixoColetaSenhaMotorista();
  bool VerificaEnviaTrnOffLine();
  bool EnviaTrnOffLine(const std::string& registro);
};

}  // namespace ticket
