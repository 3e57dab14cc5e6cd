#include "hostlink/receipts.h"

#include <algorithm>

#include "hostlink/memory_disk.h"
#include "hostlink/test_host/shop.h"

using namespace hostlink;

struct ReceiptTest : Shop {
  std::string Sell(const std::string& script) {
    host.Play(script);
    Ask("CRT", "003-000 = 1\n");
    EXPECT_EQ(KalvorLeArquivo(nullptr), 3);
    EXPECT_EQ(KalvorEnviarMensagem(&kSale), 0);
    return {};
  }
  static int ReceiptLines(const std::string& answer) {
    int count = 0;
    for (std::size_t at = 0; (at = answer.find("\n029-", at)) != answer.npos; ++at) ++count;
    return count;
  }
  std::string Reprint() {
    Ask("ADM");
    EXPECT_EQ(KalvorLeArquivo(nullptr), 1);
    EXPECT_EQ(KalvorReGravaArquivo(), 0);
    return Take();
  }
};

TEST_F(ReceiptTest, ComesInAsManyCopiesAsWanted) {
  struct {
    const char* lengthOfFirst;
    int copies, lines;
  } cases[] = {{"24", 0, 48}, {"24", 1, 24}, {"24", 2, 48}, {"24", 3, 72}, {"", 2, 96}, {"", 0, 48}, {"", 1, 48}};
  for (auto& c : cases) {
    Sell("");
    for (unsigned i = 0; i < 48; ++i) Set(20018, "line", i);
    Set(20128, "48");
    Set(10170, c.lengthOfFirst);
    EXPECT_EQ(KalvorSetaViasCupomModulo(c.copies), c.copies);
    Answer();
    EXPECT_EQ(ReceiptLines(Take()), c.lines) << c.lengthOfFirst << " copies " << c.copies;
  }
}

TEST_F(ReceiptTest, ARefusalHasOneOnlyWhenAModuleSaysSo) {
  for (int wanted : {0, 1}) {
    Sell("");
    Set(1009, "51");
    KalvorSetaCupomNegada(KalvorCode(wanted));
    Answer();
    EXPECT_EQ(ReceiptLines(Take()), wanted ? 4 : 0);
  }
}

TEST_F(ReceiptTest, TheLastOneThatHoldsIsPrintedAgain) {
  Ask("ADM");
  KalvorLeArquivo(nullptr);
  EXPECT_EQ(KalvorReGravaArquivo(), -402);
  Sell("56 record I FIRST");
  Answer();
  Take();
  Sell("56 record I KEPT");
  Answer("0");
  EXPECT_EQ(KalvorEnviarMensagem(&kQuery), 0);
  Set(20018, "SECOND");
  Set(20128, "1");
  Answer();
  auto reference = LineOf(Take(), "027-000");
  auto again = Reprint();
  EXPECT_EQ(LineOf(again, "029-001"), "SECOND") << again;
  EXPECT_EQ(LineOf(again, "030-000"), "REIMPRESSAO");
  EXPECT_EQ(LineOf(again, "009-000"), "0");

  Ask("NCN", "027-000 = " + reference + "\n");
  EXPECT_EQ(KalvorLeArquivo(nullptr), 6);
  EXPECT_EQ(KalvorEnviarFinalizacao(0), 0);
  EXPECT_EQ(LineOf(Reprint(), "029-001"), "FIRST");
}

// A purchase on two cards is taken back as a whole.
TEST_F(ReceiptTest, NothingIsPrintedAgainOfWhatIsUndone) {
  for (bool lastOneFirst : {false, true}) {
    std::string references[2];
    for (auto& reference : references) {
      Sell("56 record I LINE");
      Answer();
      reference = LineOf(Take(), "027-000");
    }
    Ask("NCNID", "027-000 = " + references[lastOneFirst] + ";" + references[!lastOneFirst] + "\n");
    EXPECT_EQ(KalvorLeArquivo(nullptr), 37);
    EXPECT_EQ(KalvorEnviarFinalizacao(0), 0);
    Ask("ADM");
    EXPECT_EQ(KalvorLeArquivo(nullptr), 1);
    EXPECT_EQ(KalvorReGravaArquivo(), -402) << Take();
  }
}

TEST_F(ReceiptTest, NoOtherSaleIsPrintedAgainWhenTheDiskIsFull) {
  struct : SystemDisk {
    void Write(const std::string& file, std::string_view data) override {
      if (full) throw std::system_error(ENOSPC, std::generic_category(), file);
      SystemDisk::Write(file, data);
    }
    bool full = false;
  } disk;
  Receipts receipts(disk);
  Sell("56 record I LINE");
  receipts.Store("FIRST");
  EXPECT_TRUE(receipts.Last());
  receipts.NewRequest();
  disk.full = true;
  EXPECT_THROW(receipts.Store("SECOND"), std::system_error);
  EXPECT_FALSE(receipts.Last());
  receipts.NewRequest();
  disk.full = false;
  receipts.Store("THIRD");
  EXPECT_TRUE(receipts.Last());
  receipts.Undone("THIRD");
  EXPECT_FALSE(receipts.Last()) << "the last sale that holds is the second one";
}

// That is when it is wanted: the POS was just printing it.
TEST_F(ReceiptTest, ItIsPrintedAgainAfterAPowerCut) {
  Steps steps;
  MemoryDisk disk(steps);
  Receipts receipts(disk);
  Sell("56 record I LINE");
  for (auto line : {"FIRST", "SECOND"}) {
    Set(KALVOR_CUPOM, line);
    receipts.NewRequest();
    receipts.Store(line);
    for (bool kept : {true, false}) {
      disk.CutPower([&](auto&) { return kept; });
      EXPECT_EQ(receipts.Last(), Receipts::Lines{line}) << kept;
    }
  }
}

TEST_F(ReceiptTest, ASoldPinIsInTheAnswerAndNowhereElse) {
  Sell("56 record I PIN A %PIN% B %PIN%");
  Set(10395, "84629173", 0);
  Set(10395, "55512345", 1);
  Answer();
  EXPECT_EQ(LineOf(Take(), "029-001"), "PIN A 84629173 B 55512345");
  EXPECT_EQ(LineOf(Reprint(), "029-001"), "PIN A %PIN% B %PIN%");
  for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (!file.is_regular_file()) continue;
    std::ifstream in(file.path(), std::ios::binary);
    std::string content(std::istreambuf_iterator<char>(in), {});
    EXPECT_EQ(content.find("84629173"), content.npos) << file.path();
  }
}
