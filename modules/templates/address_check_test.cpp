#include "modules/templates/address_check.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

struct TFrmAVS : TFrmAVS_Adc<TFrmAdc_Mod<TFrmTrn_Mod<TFrmMod>>> {
  TFrmAVS() {
    pDescritorTrn = {22, SEM_VALOR,
        {DORSEL_CEP, DORSEL_ENDERECO, DORSEL_NUMERO_ENDERECO, KALVOR_COMPLEMENTO_ENDERECO, DORSEL_CPF_CNPJ,
            DORSEL_BAIRRO}};
    edCEP.campo.vazio = 835;
  }
};
using AddressCheckTest = fakes::FormTest;

TEST_F(AddressCheckTest, WhatIsWrongIsTypedAgain) {
  TModulo modulo{"Teste.bpl", "Teste - v"};
  Grava({{DORSEL_CPF_CNPJ, "12345678900"}, {DORSEL_ENDERECO, "RUA A"}, {DORSEL_BAIRRO, "CENTRO"}});
  op.Types("10\r\r1;2\rB\r0131010\r\r").Answers(Msg(803)).Types("12345678909").Clicks("Confirma");
  op.Answers(Msg(835)).Types("01310100\r\r");
  CriaExecutaForm<TFrmAVS>();
  EXPECT_EQ(world.messages, std::vector<std::string>{"22:01310100|RUA A|10|;12;B|12345678909|CENTRO|"});
}

}  // namespace
