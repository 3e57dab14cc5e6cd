// What reading a card on the pinpad and typing it have in common.
#pragma once

#include <string>

#include "pinpad/package/state.h"

namespace pinpad {

// What the operator reads while the pinpad waits for a card, by the number in KALVOR_TEXTO_PASSE_CARTAO
enum Pedido { kInsiraOuPasse = 0, kNada = 2, kPasse = 3, kInsira = 4, kAproxime = 9998 };
std::string TextoPedido(int pedido);
std::string VerificaMensagemPasseCartao(PPHandle*);  // the one that fits the pinpad

int AnalisaDadosComplementares(PPHandle*);  // hands over what the host says about the chip; 0: done, or nothing to say
void GravaSlotEspecial();                   // the pinpad's special slot, for the host

// What becomes of a typed number
enum class Digitado {
  kPedeValidade,
  kSemValidade,
  kComValidade,  // the field holds one already, or none is wanted
  kRecusado,     // the answer fields hold the reason
};
Digitado RealizaConsultaBins(ui::Label& lbMensagem, bool codigoDeBarras);
void SetaDataValidadeCartaoAnoMaisUm();

bool ValidadeAceita(const std::string& mmaa);

extern "C" int MensagemOperadorCallBack(const char* texto, const char* titulo);  // PPNotify

}  // namespace pinpad
