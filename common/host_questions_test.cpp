#include "fakes/fakes.h"

namespace {

struct HostQuestions : fakes::FormTest {
  HostQuestions() {
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, "APROVADA"}});  // of the consultation before
    pinpadHooks.ObtemCampoPinpad = [this](auto& texto, auto& aviso, auto&, int minimo, int maximo) {
      Grava(KALVOR_DIGITADO_NO_PINPAD, noPinpad);
      perguntado += texto + "/" + aviso + "/" + std::to_string(minimo) + "/" + std::to_string(maximo);
      return noPinpad.empty() ? 8 : 0;
    };
  }
  ~HostQuestions() { pinpadHooks = {}; }

  std::string noPinpad = "1234", perguntado;
};

TEST_F(HostQuestions, AnswersFromKeyboardPinpadAndPos) {
  Grava({{KALVOR_SERVICO_5, "MENU:1,A#2,B;LPERG:0007,Matricula,0,1,8,N#1027,Quantidade,3,1,6,N#12,Senha,1,4,6;"},
      {DORSEL_PRODUTO_QTD, "3,0"}});
  op.Sees("Matricula").Sees("Informe Matricula").Types("47a11\r\r");
  EXPECT_EQ(RealizaPerguntasCamposLPergEx("CARTAO FROTA"), 0);
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS_EX), "LPERG:0007,4711#1027,3#12,1234;");
  EXPECT_EQ(perguntado, "Senha/Digite Senha no Pinpad/4/6");
  EXPECT_EQ(LeCampo(KALVOR_DIGITADO_NO_PINPAD), "") << "the customer's answer stays nowhere else";
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), "APROVADA");
}

TEST_F(HostQuestions, WhatCanBeTyped) {
  struct {
    const char *question, *keys, *answer;
  } const cases[] = {
      {"7,Nome,0,1,8,A", "Ana 1\r\r", "Ana"},
      {"7,Placa,0,1,7,AN", "AB-1c23\r\r", "AB1c23"},
      {"7,Livre,2,1,0", "a;b#c,d e\r\r", "abcd e"},  // an answer must not look like two
      {"7,Troco,0,1,1,S", "xs\r\r", "S"},
      {"7,Litros,0,1,6,V3", "12345\r\r", "12345"},
      {"1028,Valor,0,1,6,N", "1050\r\r", "1050"},
      {"7,Opcional,0,0,5,N", "\r\r", ""},
  };
  for (auto& c : cases) {
    Grava(KALVOR_SERVICO_5, std::string("FLUXOPERG:") + c.question);
    op.Types(c.keys);
    EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), 0);
    EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS_EX),
        "LPERG:" + std::string(c.question).substr(0, std::string(c.question).find(',') + 1) + c.answer + ";");
  }
}
TEST_F(HostQuestions, AnAmountShowsItsDecimalsAndAShortAnswerIsRefused) {
  Grava(KALVOR_SERVICO_5, "LPERG:7,Litros,0,5,6,V3#8,Troco,0,1,1,S");
  op.Types("12\r").Sees("0,012").Types("\r").Answers(Msg(1186).substr(0, 6) + "Litros").Types("12345\r").Sees("12,345");
  op.Types("\r").Sees(Msg(1639)).Types("N\r\r");
  EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), 0);
}

TEST_F(HostQuestions, AListIsAnsweredForEveryProductOfThePos) {
  Grava(KALVOR_SERVICO_5, "PRODQ:2;LPERG:1116,Produto,3,1,8,N#2018,Valor,3,1,8,V2#9,Bomba,0,1,2,N");
  for (unsigned i : {0u, 2u}) {
    Grava(DORSEL_PRODUTO_CODIGO, 101 + i, i);
    Grava(DORSEL_PRODUTO_NOME, i ? "ETANOL" : "GASOLINA", i);
    Grava(DORSEL_PRODUTO_VALOR, i ? "" : "50,00", i);
  }
  op.Sees("GASOLINA").Types("1\r\r").Sees("ETANOL").Sees("Valor").Types("700\r\r").Sees("Bomba").Types("2\r\r");
  EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), 0);
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS_EX), "LPERG:1116,101#2018,5000#9,1;LPERG:1116,103#2018,700#9,2;");

  Grava(DORSEL_PRODUTO_CODIGO, 102, 1);
  EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), -1) << "three products, and two may be sold";
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), Formata(Msg(1312), {1, 2}));
}

TEST_F(HostQuestions, ATextOfThePosCannotEndTheList) {
  Grava({{KALVOR_SERVICO_5, "LPERG:2105,Produto,3,1,40#1027,Quantidade,3,1,4"}, {DORSEL_QTD_PRODUTOS, 1},
      {DORSEL_PRODUTO_QTD_RECEITA, "OLEO 5W-30 #2;1.5L"}, {DORSEL_PRODUTO_QTD, 3}});
  EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), 0);
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS_EX), "LPERG:2105,OLEO 5W30 215L#1027,3;");
}

TEST_F(HostQuestions, WhatEndsWithoutAnswersIsARefusal) {
  struct {
    const char *list, *status, *text;
  } const cases[] = {
      {"LPERG:7,Nome,0,1,8,A", "FF", "Finalizado pelo Operador"},  // given up
      {"LPERG:7,Senha,1,4,6", "FF", "Finalizado pelo Operador"},   // refused on the pinpad
      {"LPERG:0007", "FF", "Erro na tabela de perguntas"},
  };
  noPinpad = "";
  for (auto& c : cases) {
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, "APROVADA"}, {KALVOR_SERVICO_5, c.list},
        {KALVOR_RESPOSTA_PERGUNTAS_EX, "LPERG:7,old;"}});
    if (c.list == cases[0].list) op.Types("Ana").Clicks("Retorna");
    EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), -1) << c.list;
    EXPECT_EQ(LeCampo(DORSEL_STATUS_TRANSACAO), c.status) << c.list;
    EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), c.text) << c.list;
    EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS_EX), "") << c.list;
  }
  pinpadHooks.ObtemCampoPinpad = [](auto&&...) { return PresetaRecusa("Erro no pinpad"), 12; };
  Grava(KALVOR_SERVICO_5, "LPERG:7,Senha,1,4,6");
  EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), -1);
  EXPECT_EQ(LeCampo(DORSEL_MENSAGEM_OPERADOR), "Erro no pinpad") << "the pinpad knows better";
}

TEST_F(HostQuestions, WhereTheQuestionsComeFrom) {
  EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), 0) << "nothing to ask";
  Grava(KALVOR_REGISTROS_Q, "038LPERG:1,Do cartao,1,4,6");
  Grava(
      KALVOR_REGISTROS_Q, "031114PERG:0012,Odometro,0,1,7;PERG:0013,Senha frota,1,4,6<#>032FLUXOPERG:5,Fluxo,1,4,6", 1);
  EXPECT_EQ(RealizaPerguntasCamposLPergEx("T"), 0);
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS_EX), "LPERG:1,1234;");

  EXPECT_EQ(RealizaPerguntasLPergTipo3("32", "T"), 0);
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTA_PERGUNTAS_EX), "") << "only those of the code";
  EXPECT_EQ(LeCampo(KALVOR_RESPOSTAS_FLUXO_PERGUNTAS), "FLUXOPERG:5,1234;");

  for (int i = 0; i < 2; ++i) EXPECT_TRUE(TrataServicoQ_031_TransacaoProduto("114", "T"));
  EXPECT_EQ(LeCampo(10399), "1");
  TArrayPerguntas perguntas;
  TRespostasPerguntas respostas;
  EXPECT_TRUE(VerificaServico5Perguntas(perguntas, respostas));
  ASSERT_EQ(perguntas.size(), 2u) << "once, however often the option is chosen";
  EXPECT_EQ(perguntas[1].texto + std::to_string(perguntas[1].maximo), "Senha frota6");
  EXPECT_EQ(respostas.teclado.size() + 10 * respostas.pinpad.size() + 100 * respostas.cartao.size(), 11u);
}

TEST_F(HostQuestions, TheKindOfAListIsThatOfItsProducts) {
  const std::pair<const char*, int> cases[] = {
      {"2105,a,3,1,1#2106,b,3,1,1#1116,c,3,1,1", 1},
      {"LPERG:2105,a,3,1,1#2106,b,3,1,1#1116,c,0,1,1;9,d,3", 3},
      {"2105,a,3,1,1", 2},
      {"7,a,3,1,1", 0},
  };
  for (auto [list, kind] : cases) EXPECT_EQ(ParseLPerg(list).tipoLista, kind) << list;
}

}  // namespace
