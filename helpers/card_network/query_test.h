// For tests: a shop with a simulated pinpad, a scripted operator, and a host at the other end of a real line.
#pragma once

#include <cstdlib>

#include "common/zarod.h"
#include "helpers/card_network/card_network.h"
#include "hostlink/test_host/shop.h"
#include "pinpad/package/pinpad.h"

class QueryTest : public hostlink::Shop {
 protected:
  QueryTest() {
    for (auto file : {"Quelvo.so", "Pernavo.so", "Mensagens.tsv"})
      std::filesystem::create_symlink(std::string(PROGRAM_FOLDER) + "/" + file, folder + file);
    IniFile("Cliente.ini").Set("Todos", "PermiteDigitarCartaoCredito", "0");  // nobody is asked how the card comes in
    setenv("PERNAVO_LOG", (folder + "pinpad.log").c_str(), 1);
  }
  ~QueryTest() override { DestroiHandlePinpad(); }
  void TearDown() override {
    EXPECT_TRUE(op.Done()) << "steps of the operator are left";
    EXPECT_EQ(Get("Erros/Erros.log"), "");
    EXPECT_EQ(Get("pinpad.log").find("11112222"), std::string::npos) << "a card number is written down";
  }

  // A sale of the POS begins, as the client prepares it. The customer plays his part of the script.
  void Sale(const std::string& customer = "cartao tipo=00", const std::string& lines = "003-000 = 12,34\n") {
    DestroiHandlePinpad();
    Put("script", customer);
    setenv("PERNAVO_SCRIPT", (folder + "script").c_str(), 1);
    Ask("CRT", lines);
    ASSERT_EQ(KalvorLeArquivo(nullptr), 3);
    Grava({{KALVOR_FUNCAO, "3"}, {KALVOR_TIPO_VENDA, "0"}, {KALVOR_CARTAO_LIDO, "0"}});
    ASSERT_EQ(MsgPadrao(), 0);
    before = host.Received().size();
  }
  std::vector<std::string> Queries() const {  // of this sale, with "|" between the values
    std::vector<std::string> queries;
    auto received = host.Received();
    for (auto i = before; i < received.size(); ++i) {
      auto& [header, body] = received[i];
      std::ranges::replace(body, '\0', '|');
      if (header.code == 21) queries.push_back(body.substr(0, body.find("VRSCLI:")));
    }
    return queries;
  }
  // True, and the answer for the POS is a refusal until something is sold
  bool Accepted(bool result) {
    EXPECT_NE(Resultado(), 0);
    if (result) {
      EXPECT_EQ(RetornaMensagemTrivoDefault(), Msg(801));
    }
    return result;
  }
  bool Query(const ConsultaBins& wishes = {}) { return Accepted(FazConsultaBins(nullptr, wishes, &network)); }

  ui::Operator op;
  RedeDoCartao network;
  std::size_t before = 0;
};
