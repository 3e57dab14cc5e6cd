// For tests of a sale: the host answers as the test says, and what host and POS got is noted.
#pragma once

#include <deque>

#include "pinpad/package/package_test.h"

namespace pinpad {

struct Host {
  std::deque<std::function<void()>> replies;  // each fills the fields as one answer would; with none left: approved
  std::vector<std::string> steps;             // "message 56", "undo", "answer FF NEGADA"
};
extern Host host;

constexpr auto kTrilha2 = "0000111122223337=99122010000000000000", kNumero = "0000111122223337",
               kServico3 = "50A1B2C3D4E5F60718QZ";

class SaleTest : public PackageTest {
 protected:
  SaleTest() {
    host = {};
    Grava({{KALVOR_TIPO_VENDA, "0"}, {KALVOR_FUNCAO, "3"}, {DORSEL_VALOR_TOTAL, "10,00"}, {KALVOR_MODO_COLETA, "1"}});
    // An approval that somebody else left behind: no step that fails may let it stand.
    Grava(DORSEL_STATUS_TRANSACAO, "00");
  }
  void TearDown() override {
    PackageTest::TearDown();
    for (auto& trail : {outside.audit, File("pinpad.log")})
      EXPECT_EQ(trail.find("111122223337"), std::string::npos) << "a card number is written down";
  }

  // What the host said when it was asked about the card
  static void Servicos(std::initializer_list<std::pair<unsigned, const char*>> campos) {
    for (auto [id, texto] : campos) {
      Grava(id, texto);
      Grava(id + 110, "1");
    }
  }
  void LeCartao() { ASSERT_EQ(LerCartao("CREDITO", false), 0); }
  void ExpectRefused(int result) {
    EXPECT_NE(result, 0);
    EXPECT_NE(Resultado(), 0);
  }
  ui::Form tela;
  ui::Label lbMensagem{tela};
};

}  // namespace pinpad
