#include "modules/cheque/cheque/options.h"

#include "common/zarod.h"

namespace cheque {

constexpr auto kArquivo = "Cheque.ini";
enum { kUsado, kNaoUsado, kEscolhaDaLoja };

Opcao::Opcao(const std::string& secao) : sSecaoOpcao(secao) {
  IniFile cheque(kArquivo), cliente("Cliente.ini");
  auto numero = [&](const std::string& chave, int senao = 0) { return int(cheque.Number(secao, chave, senao)); };

  CodigoTrn = numero("CodigoTrn");
  TipoFuncao = numero("TipoFuncao");
  rede = numero("CodigoRede");
  sTipoFuncao = cheque.Text(secao, "TipoFuncao", "1");
  CodigoRede = cheque.Text(secao, "CodigoRede");
  sReservado = cheque.Text(secao, "Reservado", CodigoRede);
  TipoConsulta = cheque.Text(secao, "TipoConsulta", "1");
  sTipoSaida = cheque.Text(secao, "TipoSaida");
  TipoEntChqManual = cheque.Text(secao, "TipoEntChqManual", "2");
  opMenu = cheque.Text(secao, "opMenu");

  TemDesfazimento = numero("TemDesfazimento") == 1;
  ConsultarBin = numero("ConsultarBin") == 1;
  ColetaQtdChq = cheque.Flag(secao, "ColetaQtdChq");
  UtilizaCampoC1 = cheque.Flag(secao, "UtilizaCampoC1");
  UtilizaCampoC2 = cheque.Flag(secao, "UtilizaCampoC2");
  NaoUtilizaCampoC3 = cheque.Flag(secao, "NaoUtilizaCampoC3");
  UtilizaCampoCodOperador = cheque.Flag(secao, "UtilizaCampoCodOperador");
  EnviaCodigoRedeEspecial = cheque.Flag(secao, "EnviaCodigoRedeEspecial");
  TrataEntradaCMC7 = cheque.Flag(secao, "TrataEntradaCMC7");

  tmCompensacao = numero("tmCompensacao", 3);
  tmBanco = numero("tmBanco", 3);
  tmAgencia = numero("tmAgencia", 4);
  tmConta = numero("tmConta", 10);
  tmDigito = numero("tmDigito", 1);
  tmCheque = numero("tmCheque", 6);
  tmEmitente = numero("tmEmitente", 50);
  tmRG = numero("tmRG", 9);
  tmTelefone = numero("tmTelefone", 8);
  tmddd = numero("tmddd", 4);
  tmFacilit = numero("tmFacilit", 15);

  auto daLoja = [&](const std::string& campo) { return UpperCase(cliente.Text(secao, campo, "Sim")); };
  auto uso = [&](const std::string& campo, int senao) {
    int regra = numero("op" + campo, senao);
    return Uso{regra != kNaoUsado && (regra != kEscolhaDaLoja || daLoja(campo) != "NAO"), regra == kUsado};
  };
  opData = uso("Data", kUsado);
  opCmc7 = uso("Cmc7", kUsado);
  opCompensacao = uso("Compensacao", kNaoUsado);
  opBanco = uso("Banco", kUsado);
  opAgencia = uso("Agencia", kUsado);
  opConta = uso("Conta", kUsado);
  opDigito = uso("Digito", kUsado);
  opCheque = uso("Cheque", kUsado);
  opTipoDoc = uso("TipoDoc", kUsado);
  opFacilit = uso("Facilit", kEscolhaDaLoja);
  opEmitente = uso("Emitente", kEscolhaDaLoja);
  opCEP = uso("CEP", kEscolhaDaLoja);
  opRG = uso("RG", kEscolhaDaLoja);
  opAbertura = uso("Abertura", kEscolhaDaLoja);
  opTelefone = uso("Telefone", kEscolhaDaLoja);
  opNascto = uso("Nascto", kEscolhaDaLoja);
  opCodArea = uso("CodArea", kEscolhaDaLoja);
  semData = numero("opData") == kNaoUsado;
  semTipoDoc = numero("opTipoDoc") == kNaoUsado;

  int prazos = numero("opDemoPrazos", kNaoUsado);  // the shop's choice stands in the same file, and is "no" at first
  bool querPrazos = UpperCase(cheque.Text(secao, "DemoPrazos", "Nao")) != "NAO";
  opDemoPrazos = {prazos == kUsado || (prazos == kEscolhaDaLoja && querPrazos), prazos == kUsado};

  auto oferece = [&](const std::string& campo) {
    int regra = numero("op" + campo);
    return regra == kUsado || (regra == kEscolhaDaLoja && daLoja(campo) == "SIM");
  };
  ofereceCMC7 = oferece("Cmc7");
  oferecePrimeiraLinha = oferece("Banco");

  RetornaDetalhesSCPC = cliente.Text(secao, "RetornaDetalhesSCPC");
  TipoServico = cliente.Text(secao, "TipoServico");
  Historico = cliente.Text(secao, "Historico");
  ConfigExtra = cliente.Text(secao, "ConfigExtra");
  DadosCliente = cliente.Text(secao, "DadosCliente");
}

std::vector<std::string> Opcao::TiposDeConsulta() const {  // "Codigo:02;Chave:CONS2;Descricao:Simples;" and so on
  IniFile loja("ClienteTrn.ini");
  auto itens = Separa(opMenu, ";");
  for (auto& item : itens) item = Trim(item.substr(item.rfind(':') + 1));
  std::vector<std::string> tipos;
  for (std::size_t i = 0; i + 2 < itens.size(); i += 3)
    if (!itens[i + 1].empty() && loja.Number(sSecaoOpcao, itens[i + 1]) == 1)
      tipos.push_back(itens[i] + " - " + itens[i + 2]);
  return tipos;
}

std::vector<std::string> SecoesHabilitadas() {
  IniFile cheque(kArquivo);
  auto secoes = cheque.Sections();
  std::erase_if(secoes, [&](auto& secao) { return cheque.Number(secao, "habilitado") != 1; });
  return secoes;
}

Opcao OpcaoDeCancelamento(int rede) {
  for (auto& secao : IniFile(kArquivo).Sections())
    if (Opcao opcao(secao); opcao.CodigoTrn == 70 && opcao.TipoFuncao == 7 && opcao.rede == rede) return opcao;
  Opcao padrao;
  padrao.oferecePrimeiraLinha = false;
  return padrao;
}

}  // namespace cheque
