// The settings of the shop with which the program runs: "Cliente.ini" and the buttons of "ClienteTrn.ini".
#pragma once

#include <string>

namespace client {

inline constexpr auto CLIENTTRIVO = "CLIENTTRIVO", TODOS = "TODOS", BOTOES_HABILITADOS = "BOTOES_HABILITADOS";

struct Configuracao {  // members are named like their keys
  bool PermiteAcessoMultiplosTrivos = false;
  std::string SO, PortaPIN, TipoPIN, Terminal, Empresa, End_TCP, End_TCP2, End_TCP3;
  std::string le, grava, nome, ext, leAux, gravaAux, nomeAux, MensagemPadrao;
  bool PermiteDigitarCartaoCredito = true;
  std::string Porta;  // of the HTTP intake; empty: there is none

  bool btCredito = true, btDebito = true, btMarloOutros = false;
  bool AtualizacaoAutomatica = false;
};
extern Configuracao configuracao;

Configuracao LeConfiguracao();  // as the files have it now; any thread may do so
bool CarregaConfiguracao();  // into `configuracao`. False: "Cliente.ini" was missing. It is there afterwards, with the
                             // program's version
bool VerificaConfiguracaoMinima();  // without these keys there is nothing to start with
bool TemPinpad();                   // a model is chosen

}  // namespace client
