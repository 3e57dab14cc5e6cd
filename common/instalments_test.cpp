#include "fakes/fakes.h"

namespace {

using namespace std::chrono;

struct Instalments : fakes::FormTest {
  Instalments() {
    UseClock([] { return local_seconds(local_days{year{2024} / 1 / 30}); });
  }
  static std::string Plan() {
    std::string plan;
    for (unsigned i = 0; !LeCampo(DORSEL_DATA_PREDATADO, i).empty(); ++i)
      plan += LeCampo(DORSEL_DATA_PREDATADO, i) + " " + LeCampo(DORSEL_VALOR_ENTRADA, i) + "; ";
    return plan;
  }
};

TEST_F(Instalments, DatesThatAreAccepted) {
  struct {
    const char *limit, *date;
    int predated, instalment;
  } const cases[] = {
      {"", "29/01/2024", 1, 1},
      {"", "30/01/2024", 1, 0},
      {"", "31/01/2024", 0, 2},
      {"00000000", "01/02/2024", 2, 2},
      {"20240210", "10/02/2024", 0, 0},
      {"20240210", "11022024", 2, 2},
      {"20240210", "31/02/2024", 1, 1},
      {"20240210", "  /  /    ", 1, 1},
  };
  for (auto& c : cases) {
    Grava({{10121, c.limit}, {10122, c.limit}});
    EXPECT_EQ(VerificaDataPreDatado(c.date), c.predated) << c.limit << " " << c.date;
    EXPECT_EQ(VerificaDataParcelada(c.date), c.instalment) << c.limit << " " << c.date;
  }
}

TEST_F(Instalments, HowManyAreAccepted) {
  EXPECT_TRUE(VerificaNumeroParcelas("1", 1) && VerificaNumeroParcelas("99", 2) && VerificaNumeroParcelasCDC("1"));
  EXPECT_FALSE(VerificaNumeroParcelas("1", 2) || VerificaNumeroParcelas("100", 1) || VerificaNumeroParcelas("", 1));
  Grava({{KALVOR_NUM_MIN_PARCELAS, "03"}, {KALVOR_NUM_MAX_PARCELAS, "06"}, {KALVOR_SERVICO_5, "NCDC:12"}});
  EXPECT_FALSE(VerificaNumeroParcelas("2", 1) || VerificaNumeroParcelas("7", 1) || VerificaNumeroParcelasCDC("13"));
  EXPECT_TRUE(VerificaNumeroParcelas("6", 1) && VerificaNumeroParcelasCDC("12"));
}

TEST_F(Instalments, ThePlanAddsUpToTheAmount) {
  EXPECT_TRUE(GeraParcelas("31/01/2024", "100,00", "3", "30", "1"));
  EXPECT_EQ(Plan(), "31012024 3334; 29022024 3333; 31032024 3333; ");
  EXPECT_TRUE(GeraParcelas("31012024", "10001", "2", "30", "0")) << "a shorter plan leaves nothing of the first";
  EXPECT_EQ(Plan(), "31012024 5001; 01032024 5000; ");
  EXPECT_TRUE(GeraParcelas("31/01/2024", "1,00", "2", "0", "0"));
  EXPECT_EQ(Plan(), "31012024 50; 31012024 50; ");

  const char* const faulty[][4] = {{"31/02/2024", "1,00", "2", "30"}, {"31/01/2024", "", "2", "30"},
      {"31/01/2024", "1,00", "0", "30"}, {"31/01/2024", "1,00", "100", "30"},
      {"31/01/2024", "1,00", "4294967298", "30"}, {"31/01/2024", "1,00", "2", ""}};
  for (auto& f : faulty) EXPECT_FALSE(GeraParcelas(f[0], f[1], f[2], f[3], "0")) << f[0] << f[1] << f[2] << f[3];
  EXPECT_EQ(Plan(), "31012024 50; 31012024 50; ") << "nothing is written";
}

TEST_F(Instalments, TheServiceFeeHasALimit) {
  std::string fee = "9";
  double percentage = 9;
  EXPECT_FALSE(IniciaTaxaServico("100,00", fee, percentage));
  EXPECT_EQ(fee, "");
  EXPECT_EQ(percentage, 0);
  Grava({{KALVOR_MODO_COLETA, "001"}, {10120, "1050"}});
  EXPECT_TRUE(IniciaTaxaServico("100,00", fee, percentage));
  EXPECT_EQ(fee, "10,50");
  struct {
    const char *amount, *fee;
    bool good;
  } const cases[] = {
      {"100,00", "10,50", true},
      {"100,00", "10,51", false},
      {"1,00", "0,11", true},  // 10,5 cents
      {"1,00", "", true},
      {"1,00", "x", false},
  };
  for (auto& c : cases) EXPECT_EQ(ValidaTaxaServico(c.amount, c.fee, percentage), c.good) << c.amount << " " << c.fee;
}

}  // namespace
