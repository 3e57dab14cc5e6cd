// What the correspondent's host sends beside its results: parameters (service h), data and keys (service A).
#pragma once

#include <map>
#include <vector>

#include "common/zarod.h"

namespace jasko {

struct RegistroFixo {  // read by position, from 1. What lies beyond its end is empty
  Secret dados;
  std::string operator()(std::size_t de, std::size_t ate) const { return Trecho(dados, de, ate); }
  char operator[](std::size_t posicao) const { return posicao - 1 < dados.size() ? dados[posicao - 1] : 0; }
  bool Sim(std::size_t posicao) const { return (*this)[posicao] == '1'; }
  long long Numero(std::size_t de, std::size_t ate, long long senao = 0) const {
    return ::Numero((*this)(de, ate), senao);
  }
  // The rows behind a count of `digitos` at `de`, as far as they came whole: half an amount would be another amount.
  // With `minimo`, that many characters of the last one will do.
  std::vector<RegistroFixo> Tabela(
      std::size_t de, std::size_t digitos, std::size_t largura, std::size_t minimo = 0) const;
};
std::vector<RegistroFixo> RegistrosDe(unsigned servico);  // of the last reply, without the empty ones
RegistroFixo ServicoA();                                  // its first record of service A

enum TipoH {
  ServicoHzinho_Pagamento = 5,
  ServicoHzinho_ColetaChq = 6,
  ServicoHzinho_TipoContaAceitaConsultaSaldo = 7,
  ServicoHzinho_TipoContaAceitaDeposito = 8,
  ServicoHzinho_TipoDeposito = 9,
  ServicoHzinho_TipoContaAceitaSaque = 10,
  ServicoHzinho_Coleta_Dados_Conta = 11,
  ServicoHzinho_EmpresaTEF = 12,
  ServicoHzinho_PagTrnGen = 13,
  ServicoHzinho_RecargaCB_FormasPagto = 14,
  ServicoHzinho_RecargaCB_TiposConta = 15,
  ServicoHzinho_Coleta_Trilha = 16,
  ServicoHzinho_Coleta_Senha = 17,
  ServicoHzinho_Redes_Credito_Debito = 18,
  ServicoHzinho_Tipo_Conta_Aceita_Consulta_Extrato = 19,
  ServicoHzinho_Campos_Data_Consulta_Extrato = 20,
  ServicoHzinho_Informacoes_Gerais_CB = 21,
  ServicoHzinho_Tipo_Conta_Aceita_Emprestimo = 22,
  ServicoHzinho_ModalidadeTipoPessoaAberturaConta = 23,
  ServicoHzinho_Restabelece_Limite = 24,
  ServicoHzinho_25_InformacaoModoTransacao = 25,
  ServicoHzinho_26_Limites = 26,
  ServicoHzinho_28_FormaPagamentoAutorizadasEmpresa = 28,
  ServicoHzinho_29_FormasColetaTipoContaAceita = 29,
  ServicoHzinho_31_TiposExtrato = 31,
  ServicoHzinho_32_DadosTransferencia = 32,
  ServicoHzinho_Redes_TEF_Credito_Debito = 33,
  ServicoHzinho_34_FormasPagtoAceitas = 34,
  ServicoHzinho_35_ColetaCamposPagtoContas = 35,
  ServicoHzinho_40_ConsultaCartaoPrePago = 40,
  ServicoHzinho_41_ConsultaSubFuncoesHabilitadasCartaoPrePago = 41,
  InformacoesFechamentoRepasse = 42,
  ServicoHzinho_43_InformacoesModuloCB_BranduTratamentoEMV = 43,
};
// The records of one type in the last reply. Positions count behind the two digits of the type, but in types 16, 17 and
// 25, where those count too.
std::vector<RegistroFixo> RegistrosH(int tipo);

// The parameters of the last load, and what is kept of an earlier one, since every reply replaces the services.
class Parametros {
 public:
  Parametros() { NovaCarga(); }
  void NovaCarga();                 // all records but the keys are forgotten
  void TrataCamposServicoHzinho();  // takes those of the last reply

  RegistroFixo& operator[](TipoH tipo) { return registros_[tipo]; }         // empty when the host sent none
  std::string Rede(TipoH);                                                  // the network that the record names, or ""
  bool PagTrnGen() { return registros_[ServicoHzinho_PagTrnGen].Sim(26); }  // cards are charged by their own modules
  bool PagaComSaque() { return PagTrnGen() && registros_[ServicoHzinho_Informacoes_Gerais_CB](26, 28) == "399"; }
  std::vector<RegistroFixo> empresasTEF;  // type 12, of which there are several

  // What was never saved is not restored; what was can be restored more than once.
  void SalvaRede(TipoH tipo) { redes_[tipo] = Rede(tipo); }
  void RecuperaRede(TipoH);
  void SalvaServicoAConsParam();  // the keys of the last reply, as far as none were saved before
  bool RecuperaServicoAConsParam();
  void SalvaDPCHIP() { sDPCHIP_ = VerificaServico5String("DPCHIP:", true); }
  void RecuperaDPCHIP();

  void Converte_ServicosHzinho_Em_ServicosA();  // the keys of types 16 and 17, as the pinpad package looks for them

 private:
  std::map<int, RegistroFixo> registros_;
  std::map<int, std::string> redes_;
  std::vector<RegistroFixo> servicoA_;
  std::string sDPCHIP_;
};

void Converte_ServicoA_Em_Servico3();  // the key for the PIN, as the ordinary pinpad takes it

}  // namespace jasko
