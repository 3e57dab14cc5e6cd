// Cancellations and administrative functions of each kind of card, and payments.
#include "client/menus/cancel_menu.h"
#include "client/menus/payment_menu.h"
#include "client/window_test.h"

using namespace client;

// Both helpers open the same menu and differ only in the function of the request, so the same
// click can be compared as a cancellation and as administration.
struct Cancellation : WindowTest {
  std::string Cancela(const Campos& campos) { return Atende(kPedidoCancela, campos, MostraCancelamento); }
  std::string Administra(const Campos& campos) { return Atende(kPedidoADM, campos, MostraCancelamento); }
  // Keys of an earlier call stay: the last step of Payments switches four off and relies on
  // btCorrespBancario from its first call.
  void Botoes(std::initializer_list<std::pair<const char*, const char*>> chaves) {
    Configura("ClienteTrn.ini", "BOTOES_HABILITADOS", chaves);
  }
};

TEST_F(Cancellation, OffersWhatPosAndShopAllow) {
  auto oferece = [&](int funcao, const std::string& permitidas) {
    std::string opcoes;
    // Reads the options while the menu is open, then closes it; no module may have been called.
    op.Does([&] { opcoes = Opcoes<TFrmCancela>(); }).Clicks("Encerra");
    EXPECT_EQ(Atende(funcao, {{1103, permitidas}}, MostraCancelamento), "");
    EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));
    return opcoes;
  };
  // The reverse of a field that allows everything: all ninety positions barred but those given,
  // counted from 1.
  auto posicoes = [](std::initializer_list<int> ligadas) {
    std::string flags(90, '0');
    for (int i : ligadas) flags[std::size_t(i - 1)] = '1';
    return flags;
  };
  // Without keys in the ini file, credit, debit and gift remain beside the 9. Option 7 is missing
  // throughout this test because the request has no fuel control.
  EXPECT_EQ(oferece(kPedidoCancela, ""), "1289");
  Botoes({{"btPrivateLabel", "1"}, {"btChequeGarantia", "1"}, {"btTrnEspeciais", "1"}, {"btPagtoFatura", "1"}});
  // The four keys add options 3 to 6. Option 3 needs only btPrivateLabel here, and 5 comes with
  // btPagtoFatura.
  EXPECT_EQ(oferece(kPedidoCancela, ""), "12345689");
  // The same three positions give two menus: payments and gift look elsewhere when the request is
  // administrative, so 5 and 8 appear only in the next line.
  EXPECT_EQ(oferece(kPedidoCancela, posicoes({7, 38, 74})), "19");
  EXPECT_EQ(oferece(kPedidoADM, posicoes({7, 38, 74})), "1589") << "other positions than for a cancellation";
}

TEST_F(Cancellation, EachKindReachesItsModule) {
  Botoes({{"btPrivateLabel", "1"}, {"btChequeGarantia", "1"}, {"btTrnEspeciais", "1"}});
  const struct {
    const char *botao, *cancela, *administra, *campos;  // sale kind, function and transaction type of a cancellation
  } casos[] = {
      {"Crédito", "FazConsultaBins; 0125/2/1", "FazConsultaBins; 0125/2/0", "0;4;2"},
      {"Débito", "FazConsultaBins; 0125/2/1", "FazConsultaBins; 0125/2/0", "1;4;3"},
      {"Private Label", "FazConsultaBins; 0125/2/1", "FazConsultaBins; 0125/2/0", "4;4;2"},
      {"Garantia", "FazConsultaBins; 0125/2/1", "FazConsultaBins; 0125/2/0", "5;;"},
      {"Especiais", "9996/2/1", "9996/2/0", ";;"},
      {"Presente", "FazConsultaBins; 0125/2/1", "FazConsultaBins; 0125/2/0", "1;4;"},
  };
  // Administration goes first because the fields are compared after the cancellation. "0;4;2" is
  // sale kind 0, function 4 and transaction type 2. The cheque gives "5;;" as its handler does not
  // pass through Comeca, and gift leaves the type empty because it names none.
  for (auto& c : casos) {
    op.Clicks(FromUtf8(c.botao));
    EXPECT_EQ(Administra({}), c.administra) << c.botao;
    op.Clicks(FromUtf8(c.botao));
    EXPECT_EQ(Cancela({}), c.cancela) << c.botao;
    EXPECT_EQ(
        LeCampo(KALVOR_TIPO_VENDA) + ";" + LeCampo(KALVOR_FUNCAO) + ";" + LeCampo(KALVOR_TIPO_TRANSACAO), c.campos)
        << c.botao;
  }
  // No click is queued. The part before the first slash is empty since no network was set for the
  // call.
  EXPECT_EQ(Cancela({{1274, "1"}}), "FazConsultaBinsRedeDestino; /2/1") << "fuel presses itself";
}

TEST_F(Cancellation, TheNetworkOfThePosCounts) {
  // Loja exists for credit and debit but is not yet offered for choice. Credit then goes where the
  // query leads, 0125, although the POS named 0005; debit keeps 0005.
  Configura("TrnCredito.ini", "Loja", {{"CodRede", "17"}});
  Configura("TrnDebito.ini", "Loja", {{"CodRede", "17"}});
  op.Clicks("Crédito"_w);
  EXPECT_EQ(Cancela({{1011, "0005"}}), "FazConsultaBins; 0125/2/1");
  op.Clicks("Débito"_w);
  EXPECT_EQ(Cancela({{1011, "0005"}}), "FazConsultaBinsRedeDestino; 0005/2/1");
  // Field 1290 with network 0125 makes the program ask for the document, and the query then runs
  // without a card.
  op.Clicks("Crédito"_w).Types("12345678909\r\r");
  EXPECT_EQ(Cancela({{1011, "0125"}, {1290, "1"}}), "FazConsultaBinsRedeDestino without a card; 0125/2/1");

  // Now Loja can be chosen. Its code 17 is filled up to 0017 and wins over the POS for credit,
  // while for debit the network of the POS stays.
  Configura("ClienteTrn.ini", "RedesEspeciais", {{"Loja", "1"}});
  op.Clicks("Crédito"_w).Clicks("Loja");
  EXPECT_EQ(Cancela({{1011, "0005"}}), "FazConsultaBinsRedeDestino without a card; 0017/2/1");
  op.Clicks("Débito"_w).Clicks("Loja");
  EXPECT_EQ(Cancela({{1011, "0005"}}), "FazConsultaBinsRedeDestino; 0005/2/1");
}

TEST_F(Cancellation, GiftOperations) {
  // Without this key sbtGiftClick would not ask for the operation.
  Configura("ClienteTrn.ini", "Gift", {{"NovaAtivacao", "1"}});
  // Sale kind, payment group and gift network, in this order.
  auto campos = [] {
    return LeCampo(KALVOR_TIPO_VENDA) + ";" + LeCampo(KALVOR_GRUPO_PAGAMENTO) + ";" + LeCampo(KALVOR_REDE_GIFT);
  };
  // The operator's choice becomes the payment group, 4 for Recarga. The call goes to 9986, the
  // gift module, with the usual parameter 1 of a cancellation.
  op.Clicks("Presente").Sees("CANCELAMENTO COM CARTÃO PRESENTE"_w).Clicks("Recarga");
  EXPECT_EQ(Cancela({}), "FazConsultaBins; 9986/2/1");
  EXPECT_EQ(campos(), "20;4;6-40-3339");
  op.Clicks("Presente");
  // Field 1106 already names the operation, so no second click is queued and the group becomes 2.
  EXPECT_EQ(Cancela({{1106, "19"}}), "FazConsultaBins; 9986/2/1") << "the POS wants a sale undone";
  EXPECT_EQ(campos(), "20;2;6-40-3339");
  // Here 1106 holds 99 and the operator still has to choose. As administration the module gets 38
  // instead of 1.
  op.Clicks("Presente").Clicks("Consulta Saldo");
  EXPECT_EQ(Administra({{1106, "99"}}), "FazConsultaBins; 9986/2/38");
  EXPECT_EQ(campos(), "20;5;6-3339");
  // Again no choice by hand: 12 goes straight into the payment group, and the gift network ends up
  // longer than the "6-3339" that sbtGiftClick wrote.
  op.Clicks("Presente");
  EXPECT_EQ(Administra({{1106, "12"}}), "FazConsultaBins; 9986/2/38");
  EXPECT_EQ(campos(), "20;12;6-3339-3534");
  // Giving up the choice of operation ends the request: no query, no module, and the answer 255 is
  // there.
  op.Clicks("Presente").Clicks("Encerra");
  EXPECT_EQ(Cancela({}), "");
  EXPECT_TRUE(world.Did("answer 255 Finalizado pelo Operador"));
}

TEST_F(Cancellation, Payments) {
  // Each way to pay has its own key, and the table below presses them one after the other.
  Botoes({{"btCorrespBancario", "1"}, {"btPagtoFatura", "1"}, {"btPagtoVero", "1"}, {"btPagtoQuimbo", "1"},
      {"btPagtoVarko", "1"}});
  const struct {
    const char *botao, *paga, *cancela;
  } casos[] = {
      {"Corresp.", "9998/2/0", "9998/2/1"},
      {"Fatura", "Generico/6/5", "Generico/6/1"},
      {"Vuldra", "0021/6/10", "0021/6/1"},
      {"Quimbo", "0115/2/12", "0115/2/1"},
      {"Varko", "FazConsultaBins; 0045/2/13", "FazConsultaBins; 0045/2/14"},
  };
  // Each payment is opened from both kinds of request, and the heading shows which one is running.
  // Four of them cancel with parameter 1; Varko uses 14 against 13 to pay, and is the only one
  // that queries the card.
  for (auto& c : casos) {
    op.Clicks("Pagamentos").Sees("PAGAMENTOS").Clicks(c.botao);
    EXPECT_EQ(Administra({}), c.paga);
    op.Clicks("Pagamentos").Sees("CANCELAMENTO").Clicks(c.botao);
    EXPECT_EQ(Cancela({}), c.cancela);
  }
  // The POS may go straight to them; invoices are left out then, but only then.
  op.Sees("&2 - Pagto Fatura  (disabled)").Clicks("Quimbo");
  // Field 1378 skips the first menu, so there is no click on Pagamentos.
  EXPECT_EQ(Cancela({{1378, "1"}}), "0115/2/1");
  // The ordinary way right afterwards shows that the invoices are open again and that the shortcut
  // left nothing behind.
  op.Clicks("Pagamentos").Clicks("Fatura");
  EXPECT_EQ(Cancela({}), "Generico/6/1");

  Botoes({{"btPagtoFatura", "0"}, {"btPagtoVero", "0"}, {"btPagtoQuimbo", "0"}, {"btPagtoVarko", "0"}});
  // One click only: the second menu has a single payment left and needs no choice.
  op.Clicks("Pagamentos");
  EXPECT_EQ(Cancela({}), "9998/2/1") << "the only one presses itself";
}
