// A prepaid card and a bonus card on one network: loads, bonus grants, purchases, balance.
#pragma once

#include "modules/loyalty/template/loyalty.h"

namespace sulka {
using namespace loyalty;

struct TSulkaMain : TModulo {
  TSulkaMain() : TModulo("Sulka.bpl", "Modulo Cartão Pré-Pago e Bônus - v"_w) {}
};
inline constexpr auto kRede = "112";

enum Cartao { kPrePago = 1, kBonus };  // the operation of a load
inline bool EhCartaoBonus() { return NumeroDe(DORSEL_OPERACAO) == kBonus; }

// What the host's reply has for the POS. A piece that is missing is not written.
void TrataServicoA();
void TrataServicoszinho();  // the balances

class TFrmTrn_Mod : public modelo::TFrmTrn_Mod<TFrmMod> {
 public:
  TFrmTrn_Mod() { edValor.reabre = true; }

 protected:
  virtual bool AssumeRisco() { return true; }  // when the host leaves it to the shop. False: undone and answered
  virtual void TrataResposta() {
    TrataServicoszinho();
    TrataServicoA();
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha()) return;
    VerificaAutorizaTransacao();
    if (!AssumeRisco()) return;
    TrataResposta();
    Encerra();
  }
};

struct CodigoSupervisor : EditNumero {  // who answers for a card that was typed
  explicit CodigoSupervisor(Panel& painel)
      : EditNumero(
            painel, {.campo = DORSEL_CODIGO_SUPERVISOR, .rotulo = 1164, .dica = 38, .maximo = 6, .vazio = 1165}) {}
  static bool CartaoDigitado() { return Trim(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO)) == "2"; }
  std::string Etiqueta() const { return CartaoDigitado() ? "SUPERVISOR:" + PreencherZerosEsquerda(Valor(), 6) : ""; }
};

void Realiza_Consulta_Parametros();  // answers the POS
Tela FrmCargaCredito, FrmCargaCredito_Cnc, FrmConcessaoTrn_Bonus;
Tela FrmDeb_Mnu, FrmDeb_Cnc, FrmConsultaSaldo;

}  // namespace sulka
