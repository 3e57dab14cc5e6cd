// Sends a message to the host, or has another module do the work.
#pragma once

#include <functional>
#include <string>

#include "hostlink/kalvor.h"
#include "platform/forms/forms.h"

// Sends the message, waits while the screen lives, and gives Resultado(). The answer to the POS is the caller's.
int AutorizaTransacao(const TDescritorTransacao&, ui::Label* lbMensagem = nullptr);
// Has the network's module do it. False when the module is missing or broke; Resultado() tells whether it was paid.
bool CarregaModulos(const std::string& rede, int rotina, int parametro, ui::Label* lbMensagem = nullptr);
void GravaVersaoModuloIni(const std::string& rede, const std::string& versao);  // "Modulo.ini", for the shop's support

bool VerificaDevolveDorselEsperaRespostaPDV(ui::Label* lbMensagem, unsigned campo);
void TestaMarlo(ui::Label*), TestaCorvel(ui::Label*), ExecutaConsultaMenuOutros(ui::Label*);
void RunPendingChecks(ui::Label*);  // while the client is idle

struct PinpadHooks {  // the pinpad package fills them when it starts: it links this library, not the reverse
  std::function<int()> AtualizaServicoR01_12;
  std::function<int(
      const std::string& texto, const std::string& aviso, const std::string& titulo, int minimo, int maximo)>
      ObtemCampoPinpad;
};
extern PinpadHooks pinpadHooks;
