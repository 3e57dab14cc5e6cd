#include "modules/templates/preauthorisation.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;
using Messages = std::vector<std::string>;

struct Trn : TFrmTrn_Mod<TFrmMod> {
  Trn() {
    pDescritorTrn = {18, MERCADORIA,
        {KALVOR_SUBFUNCAO, KALVOR_TIPO_FUNCAO, KALVOR_NUM_PARCELAS_PRE, KALVOR_TIPO_FINANCIAMENTO, DORSEL_NUM_PARCELAS,
            DORSEL_DATA_TRANSACAO, KALVOR_COD_AUTORIZACAO, DORSEL_NUM_DOCUMENTO}};
  }
};

struct PreauthorisationTest : fakes::FormTest {
  PreauthorisationTest() { Grava(DORSEL_VALOR_TOTAL, 500); }
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(PreauthorisationTest, InInstalments) {
  op.Types("1\r\r").Answers(Formata(Msg(319), {2, 99})).Types("4\r\r");
  CriaExecutaForm<TFrmPre_ParcLoja<TFrmPre_Pre<Trn>>>();
  EXPECT_EQ(world.messages, Messages{"18:0|3|4||4||||"});
}
TEST_F(PreauthorisationTest, AConfirmationNamesWhatItConfirms) {
  Grava(DORSEL_NUM_PARCELAS, 3);
  op.Types("16062024\r\r\r\r").Answers(Msg(323)).Types("15062024\r\r\r\r").Answers(Msg(329));
  op.Types("A12\r\r\r").Answers(Msg(846)).Types("77\r\r");
  CriaExecutaForm<TFrmAdm_CnfPar<TFrmCnf_Pre<Trn>>>();
  EXPECT_EQ(world.messages, Messages{"18:3|||2|3|15062024|A12|77|"});
}

}  // namespace
