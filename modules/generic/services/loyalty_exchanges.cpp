// The operations of a loyalty programme that have nothing to ask on a screen of their own.
#include "modules/generic/services/loyalty.h"

namespace generico {

constexpr TDescritorTransacao TrnObtemDadosCadastroFidelidadePrePago{240, CONSULTA, TrnSubfuncao};
constexpr TDescritorTransacao TrnCadastroClienteFidelidadePrePago{
    240, SEM_VALOR, TrnSubfuncao, {KALVOR_RESPOSTA_PERGUNTAS_EX}};
constexpr TDescritorTransacao TrnConsultaPontosFidelidadePrePago{
    240, CONSULTA, TrnFidelidade, {KALVOR_BLOCO_SENHA, kCPFDoCliente}};
constexpr TDescritorTransacao TrnInserePontosFidelidadePrePago{
    240, SEM_VALOR, TrnFidelidade, {{DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA, kCPFDoCliente}};

struct TFrmFidelidade_Cons : TFrmServico_Cons {
  TFrmFidelidade_Cons(const TDescritorTransacao& trn, int titulo, int aguarde, const char* subfuncao, int falha = 0)
      : TFrmServico_Cons(trn, titulo, aguarde, falha, {{KALVOR_SUBFUNCAO, subfuncao}}) {}
  bool InicializaTransacaoConsulta() override { return GravaCampos(campos) && TrataIndicadorTransacao("1"); }
};

// ---- a new customer: the host says what it wants to know

struct TFrmObtemDadosCadastroFidelidadePrePago : TFrmFidelidade_Cons {
  TFrmObtemDadosCadastroFidelidadePrePago()
      : TFrmFidelidade_Cons(TrnObtemDadosCadastroFidelidadePrePago, 2377, 2378, "10", 2078) {}
};
struct TFrmCadastroClientesFidelidadePrePago : TFrmFidelidade_Cons {
  TFrmCadastroClientesFidelidadePrePago()
      : TFrmFidelidade_Cons(TrnCadastroClienteFidelidadePrePago, 2379, 2380, "11") {}
};
int CadastraClienteFidelidade(Form*) {
  Grava(DORSEL_OPERACAO, "10");
  if (Realiza_Consulta<TFrmObtemDadosCadastroFidelidadePrePago>() &&
      RealizaPerguntasCamposLPergEx(TModulo::atual->TITULO_APLICACAO) == 0)
    return CreateForm<TFrmCadastroClientesFidelidadePrePago>()->Responde();
  KalvorGravaArquivo();
  return mrOk;
}

// ---- one who is identified

static void TrataTipoOperacaoDigitadoCPF() {
  if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "2" && LeCampo(KALVOR_ID_CLIENTE_CARTAO) == "5")
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "5");
}

struct TFrmConsultaPontosFidelidadePrePago : TFrmFidelidade_Cons {
  TFrmConsultaPontosFidelidadePrePago() : TFrmFidelidade_Cons(TrnConsultaPontosFidelidadePrePago, 2172, 2384, "20") {}
  void VerificaTrataRespostaConsulta() override { Limpa({DORSEL_DISPENSA_VALOR}); }
};
int ConsultaPontosFidelidade(Form*) {
  TrataTipoOperacaoDigitadoCPF();
  return CreateForm<TFrmConsultaPontosFidelidadePrePago>()->Responde();
}

struct TFrmInserePontosFidelidadePrePago : TFrmFidelidade_Cons {
  TFrmInserePontosFidelidadePrePago()
      : TFrmFidelidade_Cons(TrnInserePontosFidelidadePrePago, RedeCarto() ? 1658 : 2383, 2390, "21") {}
};
int InserePontosFidelidade(Form*) {
  TrataTipoOperacaoDigitadoCPF();
  return CreateForm<TFrmInserePontosFidelidadePrePago>()->Responde();
}

}  // namespace generico
