#include "modules/templates/barcode_entry.h"

#include "fakes/fakes.h"

namespace {
using namespace modelo;

const std::string kBoleto = "34191101213456788005871234570001910000000012345";
const std::string kConta = "826700000001100097450124345678901231456789012345";
const std::string kImposto = "858500000010234502701231456789012341567890123457";  // its check digits are modulus 11

struct TFrmConta : TFrmColetaCampo_Mod<TFrmMod> {
  CodigoBarras codigo{pnCaptura};
};
struct TFrmFatura : TFrmColetaCampo_Mod<TFrmMod> {
  CodigoBarras codigo{pnCaptura, {.leitura = '2', .digitado = '3', .cartao = '1'}, Msg(1197)};
};

struct BarcodeTest : fakes::FormTest {
  template <class F = TFrmConta>
  std::string Documento() {
    EXPECT_EQ(CreateForm<F>()->ShowModal(), mrOk);
    auto documento = LeCampo(DORSEL_TIPO_ENTRADA) + ":" + LeCampo(DORSEL_DOCUMENTO);
    Limpa({DORSEL_TIPO_ENTRADA, DORSEL_DOCUMENTO});
    return documento;
  }
  TModulo modulo{"Teste.bpl", "Teste - v"};
};

TEST_F(BarcodeTest, AGoodLineIsTypedWithoutAKeyBetweenItsBlocks) {
  const std::string semValor = kBoleto.substr(0, 32) + "50";  // the last block is padded for the check only
  for (auto& linha : {kBoleto, kConta, kImposto, semValor}) {
    op.Types("1\r" + linha + "\r\r");
    EXPECT_EQ(Documento(), "1:" + linha);
  }
}
TEST_F(BarcodeTest, AWrongDigitIsRefusedAtItsBlock) {
  for (auto [linha, primeiro, outros] : {std::tuple{kBoleto, 10, 11}, {kConta, 12, 12}, {kImposto, 12, 12}}) {
    op.Types("1\r");
    for (int bloco = 0, inicio = 0; bloco < 3; ++bloco) {
      auto certo = linha.substr(inicio, bloco ? outros : primeiro), errado = certo;
      errado[5] ^= 1;
      op.Types(errado).Answers(Msg(1082 + bloco)).Types(certo);
      inicio += int(certo.size());
    }
    op.Types(linha.substr(primeiro + 2 * outros) + "\r\r");
    EXPECT_EQ(Documento(), "1:" + linha);
  }
}
TEST_F(BarcodeTest, TheWholeLineIsCheckedAtItsEnd) {
  op.Types("1\r" + kBoleto.substr(0, 46) + "6\r").Answers(Msg(1081));
  op.Types(kConta.substr(0, 47) + "\r").Answers(Msg(1085));  // another kind of line, over the one that stayed
  op.Types(kConta.substr(36) + "\r\r");
  EXPECT_EQ(Documento(), "1:" + kConta);
}
TEST_F(BarcodeTest, AHalfTypedLineCannotBeConfirmedButLeft) {
  op.Types("\r").Answers(Msg(277)).Types("1\r" + kBoleto.substr(0, 15)).Clicks("Confirma").Answers(Msg(1081));
  op.Types(kBoleto.substr(0, 35)).Clicks("Retorna");
  EXPECT_EQ(CreateForm<TFrmConta>()->ShowModal(), mrCancel);
}
TEST_F(BarcodeTest, ACheckedLineIsNotChangedUnchecked) {
  op.Types("1\r" + kBoleto + "\r").Does([] { Frm<TFrmConta>->codigo.EdDoc.SetFocus(); });
  op.Types("7" + kConta + "\r\r");
  EXPECT_EQ(Documento(), "1:" + kConta);
}
TEST_F(BarcodeTest, WhatIsReadOrSentByThePosIsTakenAsItIs) {
  op.Types("0\r\r\r").Answers(Msg(278)).Types("123\r\r");
  EXPECT_EQ(Documento(), "0:123");
  Grava({{DORSEL_TIPO_ENTRADA, 1}, {DORSEL_DOCUMENTO, "456"}});
  EXPECT_EQ(Documento(), "1:456");
  Grava(DORSEL_TIPO_ENTRADA, 1);
  op.Types(kBoleto + "\r\r");
  EXPECT_EQ(Documento(), "1:" + kBoleto);
}
TEST_F(BarcodeTest, TheCardMayStandForTheDocument) {
  op.Types("01\r\r");
  EXPECT_EQ(Documento<TFrmFatura>(), "1:");
  op.Types("1\r").Does([] { Frm<TFrmFatura>->codigo.edTpEntrada.SetFocus(); }).Types("2\r789\r\r");
  EXPECT_EQ(Documento<TFrmFatura>(), "2:789");
}

}  // namespace
