// What networks want to know about the pinpad. Both reports go out in the middle of a sale, which goes on as if there
// had been none.
#pragma once

#include "modules/templates/confirm.h"

namespace modelo {

// The pinpad's statistics, before the first sale screen of a day, where "Cliente.ini" [EstatisticaPinpad] Realiza is
// SIM. `registro` is the kind of pinpad record that the network wants along.
void VerificaEnvioEstatisticaPinpad(TFrmMod&, int registro);
bool GravaCamposPinpadEstatistica(int registro);  // into the fields of the message

// Network 0207 is told when the pinpad or the version of the program has changed.
void VerificaMontaDadosRealizaBaixaTecnica(TFrmMod&);

// Pinpad functions of a network that the operator names. A form derived from this one says which: KALVOR_SUBFUNCAO.
class TFrmAdmPin_Mod : public TFrmConfirma<TFrmMod> {
 public:
  struct CodigoRede : Rotulo, Ligado<Edit> {
    explicit CodigoRede(Panel& painel)
        : Rotulo(painel, Msg(1683)),
          Ligado({KALVOR_REDE_DESTINO, 1447}, painel, 4, Msg(1684), PermiteNumerico_BS_Enter) {}
    void Preenche() override {}
    bool Grava() override { return ::Grava(campo.id, PreencherZerosEsquerda(Valor(), 4)); }
  };
  CodigoRede edCodigoRede{pnCaptura};

  TFrmAdmPin_Mod();
  int VerificaAutorizaTransacao() override;
};

}  // namespace modelo
