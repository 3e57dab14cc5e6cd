#include "client/config.h"

#include <algorithm>

#include "client/base_form.h"

namespace client {

Configuracao configuracao;

Configuracao LeConfiguracao() {
  Configuracao c;
  IniFile cliente("Cliente.ini");
  auto texto = [&](const char* chave, const char* senao = "") { return cliente.Text(CLIENTTRIVO, chave, senao); };
  c.PermiteAcessoMultiplosTrivos = cliente.Flag(CLIENTTRIVO, "PermiteAcessoMultiplosTrivos");
  c.SO = texto("SO", "WIN");
  c.PortaPIN = texto("PortaPIN", "1");
  c.TipoPIN = texto("TipoPIN");
  c.Terminal = texto("Terminal");
  c.Empresa = texto("Empresa");
  c.End_TCP = texto("End_TCP");
  c.End_TCP2 = c.PermiteAcessoMultiplosTrivos ? texto("End_TCP2") : "";
  c.End_TCP3 = c.PermiteAcessoMultiplosTrivos ? texto("End_TCP3") : "";
  c.le = texto("le", "C:\\Client\\Req");
  c.grava = texto("grava", "C:\\Client\\Resp");
  c.nome = texto("nome", "Dorsel");
  c.ext = texto("ext", "001");
  c.PermiteDigitarCartaoCredito = cliente.Flag(TODOS, "PermiteDigitarCartaoCredito", true);
  c.leAux = texto("leAux");
  c.gravaAux = texto("gravaAux");
  c.nomeAux = texto("nomeAux");
  c.MensagemPadrao = texto("MensagemPadrao");
  c.Porta = cliente.Text("WebServer", "Porta");

  IniFile transacoes("ClienteTrn.ini");
  auto botao = [&](const char* chave, bool senao = false) { return transacoes.Flag(BOTOES_HABILITADOS, chave, senao); };
  c.btCredito = botao("btCredito", true);
  c.btDebito = botao("btDebito", true);
  c.btMarloOutros = botao("btMarloOutros");
  c.AtualizacaoAutomatica = transacoes.Flag("CONFIGURACOES", "AtualizacaoAutomatica");
  return c;
}
bool CarregaConfiguracao() {
  bool existia = !FindFile("Cliente.ini").empty();
  configuracao = LeConfiguracao();
  IniFile("Cliente.ini").Set(CLIENTTRIVO, "VERSAO", Trim(TextosDoPrograma().VERSAO_DO_MODULO));
  return existia;
}

bool VerificaConfiguracaoMinima() {
  IniFile cliente("Cliente.ini");
  constexpr const char* kMinimo[] = {
      "SO", "PortaPIN", "TipoPIN", "Terminal", "Empresa", "End_TCP", "le", "grava", "nome", "ext"};
  return std::ranges::none_of(kMinimo, [&](auto* chave) { return cliente.Text(CLIENTTRIVO, chave).empty(); });
}
bool TemPinpad() { return UpperCase(configuracao.TipoPIN) != "NENHUM"; }

}  // namespace client
