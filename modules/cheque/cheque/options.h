// "Cheque.ini": each section is an option of the menu, with its form, its network and the rules for its fields.
#pragma once

#include <string>
#include <vector>

#include "platform/base/base.h"

namespace cheque {

enum Rede {  // those that have rules of their own
  kRedeGarantia = 10,
  kRedeComCupom = 21,
  kRedeComPerguntas = 45,
  kRedeCDL = 71,
  kRedeGarantiaVenezuela = 96,
  kRedeTelecheque = 117,
  kRedeComTipoServico = 124,
  kRedeATP = 191,
  kRedeSemBanco = 200,
  kRedeCreditoPreAprovado = 266,
};

struct Uso {  // of a field
  bool aberto = false, exigido = false;
};

struct Opcao {
  Opcao() : Opcao("") {}  // all defaults
  explicit Opcao(const std::string& secao);

  std::string sSecaoOpcao;
  // TipoFuncao is 0 where the file is silent, sTipoFuncao "1". CodigoRede is `rede` as the file has it; a cancellation
  // sets CodigoRede alone.
  int CodigoTrn, TipoFuncao, rede;
  std::string sTipoFuncao, CodigoRede, sReservado, TipoConsulta, sTipoSaida, TipoEntChqManual, opMenu;
  bool TemDesfazimento, ConsultarBin, ColetaQtdChq, UtilizaCampoC1, UtilizaCampoC2, NaoUtilizaCampoC3,
      UtilizaCampoCodOperador, EnviaCodigoRedeEspecial, TrataEntradaCMC7;
  int tmCompensacao, tmBanco, tmAgencia, tmConta, tmDigito, tmCheque, tmEmitente, tmRG, tmTelefone, tmddd, tmFacilit;
  Uso opData, opCmc7, opCompensacao, opBanco, opAgencia, opConta, opDigito, opCheque, opTipoDoc, opFacilit, opEmitente,
      opCEP, opRG, opAbertura, opTelefone, opNascto, opCodArea, opDemoPrazos;
  bool semData, semTipoDoc;  // the network does not use them at all
  bool ofereceCMC7, oferecePrimeiraLinha;
  std::string RetornaDetalhesSCPC, TipoServico, Historico, ConfigExtra, DadosCliente;  // the shop's, in "Cliente.ini"

  bool Venezuela() const { return rede == 57 || rede == 96 || rede == 123 || rede == 143 || rede == 200; }
  bool Digitaliza() const { return rede == kRedeATP && TipoEntChqManual == "4"; }
  bool Sequencial() const { return sTipoFuncao == "9"; }
  bool ComC3() const { return tmCheque > 6; }        // as the last digit of the cheque's number
  std::vector<std::string> TiposDeConsulta() const;  // "02 - Simples": those of opMenu that the shop has switched on
};

std::vector<std::string> SecoesHabilitadas();  // in the file's order
Opcao OpcaoDeCancelamento(int rede);           // that network's, or the defaults

}  // namespace cheque
