/*
 * Checks the exported functions through their C interface, with cards written as hexadecimal text.
 * One usual card and one usual sale serve as the base, and a case changes only what it is about.
 * The fixture fixes the day and owns the output buffer; its Flags turns a sale into capture flags,
 * which the tests compare as text or hand on to a validating function.
 */
#include "modules/fuel/tarmel/tarmel.h"

#include <gtest/gtest.h>

#include <random>

#include "platform/base/base.h"

namespace {
using namespace tarmel;
using std::string;

// Credit line 1 with goods control, three goods at most, a tank of 50 for goods 101, 10 km per unit, odometer at 45210,
// plate ABC1234, fleet 123456, a typed driver. Of two objects with one tag the first counts: cases put theirs in front.
const string kCard =
    "DF7D0101DF6003123456DF67020003DF66015EDF700106DF7303045210DF6C030201FCDF6902000ADF6A0700003280000000"
    "5F2007414243313233349F36020005";
// 5.990 times 20.00 is 119.80, the usual amount, and nseq=0 ties the two lists together. Whoever
// changes one number has to change the others, or the sum no longer fits.
const string kLitres = "nseq=0,vu=5990,q=2000,", kPetrol = "id=1,idhost=101,r=2,nseq=0";
const string kUsual = "lc=1,vu.exp=3,q.exp=2";

struct Sale {
  string card = kCard, amount = "119,80", products = kLitres, host = kPetrol, parameters = kUsual;
};
struct TarmelTest : testing::Test {
  TarmelTest() {
    using namespace std::chrono;
    // The dates in the cases hang on this day: 240614 on a card has passed while 240615 still
    // holds, and a driver's track of 2405 has expired while 2406 has not.
    UseClock([] { return local_seconds(local_days(2024y / 6 / 15)); });
  }
  string Flags(const Sale& s) {
    EXPECT_EQ(TarmelObtemFlagsCapturaEx(
                  s.card.c_str(), s.amount.c_str(), s.products.c_str(), s.host.c_str(), s.parameters.c_str(), out),
        0);
    // This is a copy, because a test may write to `out` again while it still reads the flags.
    return out;
  }
  char out[kOutputSize] = {};
};

TEST_F(TarmelTest, ItemsOfAList) {
  // In a raw string the backslashes reach the reader as they stand. The item `lone` swallows the
  // name f, and h is in the second record, so none of the three can be found.
  const char* list = R"( a =1,b="x,y",c='z\n',d="\"\t\k",e=it's,so',lone,f=2,g= 3<#>h=4)";
  const std::pair<const char*, const char*> found[] = {
      {"A", "1"}, {"b", "x,y"}, {"c", "z\\n"}, {"d", "\"\t\\k"}, {"e", "it's,so'"}, {"g", " 3"}};
  for (auto [name, value] : found) {
    EXPECT_EQ(TarmelObtem(list, name, out), 0) << name;
    EXPECT_STREQ(out, value);
  }
  for (auto* name : {"f", "h", "lone"}) EXPECT_EQ(TarmelObtem(list, name, out), kNotFound) << name;
  EXPECT_EQ(TarmelObtem(nullptr, "a", out), kNoList);
  EXPECT_EQ(TarmelObtem(list, "a", nullptr), kMissingArgument);
  // With the terminator, kOutputSize - 1 characters fill the buffer exactly.
  EXPECT_EQ(TarmelObtem(("a=" + string(kOutputSize - 1, 'x')).c_str(), "a", out), 0);
  EXPECT_EQ(TarmelObtem(("a=" + string(kOutputSize, 'x')).c_str(), "a", out), kNoRoom);

  const std::pair<const char*, int> numbers[] = {
      {"n=abc", -1}, {"n=", -1}, {"m=1", -1}, {"n=0", 0}, {"n=+.", 0}, {"n= -12x", -12}, {"n=2e3", 2}};
  for (auto [text, number] : numbers) EXPECT_EQ(TarmelObtemNumericoDef(text, "n", -1), number) << text;
}

TEST_F(TarmelTest, RecordsOfTheCard) {
  // In turn: entry 7 behind another entry, no entry 7, nested templates, a counter inside an
  // object that is no template, a length of 3 with one byte left, a length in the long form (82 00
  // 02), and a tag without a length.
  const std::pair<const char*, int> counters[] = {{"DPCHIP:0100412AB;070109F36020005;", 5},
      {"DPCHIP:010109F36020005;", 0}, {"70087781059f36020105", 261}, {"5A059F36020005", 0}, {"9F360300", 0},
      {"9F368200020007", 7}, {"9F36", 0}};
  for (auto [card, counter] : counters) EXPECT_EQ(TarmelObtemATC(card), counter) << card;
  const std::pair<const char*, int> amounts[] = {
      {"8104000123455F360101", 123450}, {"8104000123455F360103", 1234}, {"810400012345", 12345}, {"5F360101", 0}};
  for (auto [card, cents] : amounts) EXPECT_EQ(TarmelObtemValorTransacao(card), cents) << card;

  EXPECT_EQ(TarmelObtemListaMercadorias("DF6D028100", out), 0);
  EXPECT_STREQ(out, "101,108");
  // Rows of two bytes, 01 FC and 07 F8, in front of the card's own table, which is therefore not
  // reached.
  auto twoLines = "DF6C050201FC07F8" + kCard;
  EXPECT_EQ(TarmelObtemListaLinhasCredito(twoLines.c_str(), out), 0);
  EXPECT_STREQ(out, "1,7");
  for (auto [line, most] : {std::pair{1, 3}, {7, 1}, {2, 0}})
    EXPECT_EQ(TarmelObtemQtdMaxProdutos(twoLines.c_str(), line), most);
  EXPECT_EQ(TarmelObtemQtdMaxProdutos(("DF6C030001FC" + kCard).c_str(), 1), 0);  // records of no length
  EXPECT_EQ(TarmelObtemQtdMaxProdutos("DF6C030201FC", 1), kMissingArgument);
}

TEST_F(TarmelTest, FlagsOfAWholeCardAndOfNone) {
  // The whole text is compared, so the order of the items is tested too. AutonEsp=200 fits 20.00
  // units at 10 km each.
  EXPECT_EQ(Flags({}),
      R"(AppInv=0,off.q=0,CodCons="123456",lc1=1,Ser=1,Saldo=1,DU=1,Sab=1,Dom=1,CtrlMerc=1,amb.q=0,TipoCartao=0,)"
      R"(Merc=101,Qtd=2000,Ramo=2,TipoPortador=0,BombaPropriaAlteraOffline=0,DigKm=6,KM=1,CtrlKM=1,DadosIncorretos=1,)"
      R"(UltKmHr=45210,Placa=1,PlacaCmp="ABC1234",MotDig=1,MaxQtdMerc=3,ValidaTanque=1,AutonEsp=200,StsMerc=0)");
  // Even an empty card yields a full list and the result 0; the trouble shows in items such as
  // TipoCartao=-1001.
  EXPECT_EQ(Flags({.card = "", .products = "", .host = ""}),
      R"(AppInv=1,off.q=0,lc.q=0,lc1=-1,Ser=0,TipoCartao=-1001,Merc=0,Qtd=0,Ramo=0,HR=0,KM=0,CtrlHR=0,CtrlKM=0,)"
      R"(DadosIncorretos=0,Placa=0,PlacaCmp="",MotDig=0,CIU=0,SenhaMot=0,MotFixo=0,Off=0,StsMerc=0)");
}

TEST_F(TarmelTest, FlagsFollowTheCard) {
  // A row is three bytes of head and a label filled up to 16, thus 19 bytes; two rows make the
  // 0x26 in the case below. A label must not be longer than 16.
  auto question = [](const char* head, string label) { return head + ToHex(label.append(16 - label.size(), ' ')); };
  // Several parts run on into the next item, as in `CIU=1,Max`, so that an unwanted item between
  // the two fails the case as well.
  const std::pair<string, const char*> cases[] = {
      {"DF4F03240614", "off.ExcedeuDtLim=1"},
      {"DF4F03240615DF6F0102", R"(off.q=2,CodCons="123456",lc1)"},
      {"DF6C030209F0", "lc1=9,Ser=1,Saldo=1,DU=1,Sab=1,Dom=1,CtrlMerc=0"},  // the only line, though another is asked
      {"DF6C050208FC09FC", "lc1=8,lc.q=2,amb"},
      {"DF660101", R"(PlacaCmp="ABC1234",CIU=1,Max)"},
      {"DF660103", "CIU=1,SenhaMot=1,Max"},
      {"DF66020050", "MotDig=1,SenhaMot=1,MaxQtdMerc=3,ValidaTanque=0"},
      {"DF66020020DF5E020077", R"(MotFixo=1,CodMot="0077")"},
      {"DF670170", "UltKmHr=45210,CodVeiculo=1,Off=1,MaxQtdMerc=1"},
      {"DF6601E0DF700146", R"(DigHr=4,HR=1,CtrlHR=1,DigKm=6,KM=1,CtrlKM=0,DadosIncorretos=0,preKm=",",Ult)"},
      {"DF6601D0DF700146", R"(CtrlKM=1,DadosIncorretos=0,preHr=",",Ult)"},
      {"5F200441223100", R"(PlacaCmp="A\"1",MotDig)"},
      {"DF772B0201FF0126" + question("074614", " ROTA") + question("080160", "CHEIO"),
          R"(Perg="PERG:7,ROTA,11101,4,6;PERG:8,CHEIO,10004,0,1;")"},
      {"DF77040102FFFF", "AutonEsp=200,StsMerc"},
      {"DF59020123DF510352494F", "StsMerc=0,e.Cidade=RIO,e.AtvCod=123"},
  };
  for (auto& [objects, part] : cases) EXPECT_PRED_FORMAT2(testing::IsSubstring, part, Flags({.card = objects + kCard}));
}

TEST_F(TarmelTest, GroupsComeInTheOrderOfTheirSlots) {
  // "4" is in slot 0, "1" in slot 10
  auto flags = Flags({.products = "nseq=1,q=1,d=AGUA",
      .host = "PRODX:nseq=1,id=8,idhost=201,dhost=\"D'AGUA\"<#>nseq=1,id=9,idhost=x<#>nseq=2,idhost=5<#>"
              "nseq=4,id=3,idhost=6,dhost=A<#>nseq=4,id=3,idhost=7,dhost=B"});
  // Number 4 comes last in the host's list and still first here. Of the ids 8 and 9 for number 1
  // the later one stays, idhost=x reads as 0, and number 2 forms no group, having a single host
  // entry.
  EXPECT_PRED_FORMAT2(testing::IsSubstring,
      "amb[0].id=3,amb[0].nSeq=4,amb[0].q=2,amb[0].idHost[0]=6,amb[0].dHost[0]=A,amb[0].idHost[1]=7,amb[0].dHost[1]=B,"
      R"(amb[1].id=9,amb[1].nSeq=1,amb[1].d="AGUA",amb[1].q=2,amb[1].idHost[0]=201,amb[1].dHost[0]="D'AGUA",)"
      "amb[1].idHost[1]=0,amb[1].dHost[1]=,amb.q=2,TipoCartao=0,Merc=-1,Qtd=-1,Ramo=-1",
      flags);
}

TEST_F(TarmelTest, GoodsStatus) {
  const string kOne = "nseq=0,q=100,vu=", kThird = "lc=1,vu.exp=3,q.exp=0,vrs=3";
  // The tank holds 50: 50.00 units at 5.990 cost 299.50 and pass, 50.01 do not, and two items of
  // 30.00 count together. For an amount of 100.00, a sum of 101.00 passes and 101.01 is -3; with
  // CtrlMerc.Alg=2, 100.50 passes and 102.00 is -7. With vrs=3, 10 units at 5.000 make 50.00: a
  // total of 50.40 passes, 50.60 is -8, and a missing vt is -9.
  const std::pair<Sale, int> cases[] = {
      {{.amount = "29950", .products = "nseq=0,vu=5990,q=5000"}, 0},  // the tank is full
      {{.amount = "29956", .products = "nseq=0,vu=5990,q=5001"}, -6},
      {{.host = "idhost=102,nseq=0"}, -6},  // no tank takes it
      {{.card = "DF66025E10" + kCard, .host = "idhost=102,nseq=0"}, 0},
      {{.amount = "6000",
           .products = "nseq=0,vu=1000,q=3000<#>nseq=1,vu=1000,q=3000",
           .host = kPetrol + "<#>idhost=101,nseq=1"},
          -6},
      {{.amount = "6001", .products = "nseq=0,vu=10,q=100<#>nseq=1,vu=1000,q=6000", .host = "idhost=101,nseq=1"}, -6},
      {{.amount = "6001",
           .products = "nseq=0,vu=10,q=100<#>nseq=1,vu=1000,q=6000",
           .host = "idhost=201,nseq=0<#>idhost=202,nseq=0<#>idhost=101,nseq=1"},
          -6},
      {{.products = "nseq=0,vu=5990,q=,"}, -1},
      {{.products = kLitres + "<#>nseq=1,q=0<#>nseq=2,q=0<#>nseq=3,q=0"}, -2},
      {{.amount = ""}, -4},
      {{.amount = "0,00"}, -4},
      {{.products = "nseq=0,q=2000,vt=11980000"}, 0},
      {{.amount = "100,00", .products = kOne + "101000"}, 0},
      {{.amount = "100,00", .products = kOne + "101010"}, -3},
      {{.amount = "100,00", .products = kOne + "100500", .parameters = kUsual + ",CtrlMerc.Alg=2"}, 0},
      {{.amount = "100,00", .products = kOne + "102000", .parameters = kUsual + ",CtrlMerc.Alg=2"}, -7},
      {{.amount = "100,00", .products = kOne + "900000", .parameters = kUsual + ",CtrlMerc.Alg=100"}, 0},
      {{.amount = "5040", .products = "nseq=0,q=10,vu=5000,vt=5040", .parameters = kThird}, 0},
      {{.amount = "5060", .products = "nseq=0,q=10,vu=5000,vt=5060", .parameters = kThird}, -8},
      {{.amount = "5000", .products = "nseq=0,q=10,vu=5000", .parameters = kThird}, -9},
  };
  for (auto& [sale, status] : cases)
    EXPECT_EQ(TarmelValidaMercadorias(Flags(sale).c_str()), status) << sale.products << " for " << sale.amount;
}

TEST_F(TarmelTest, PlateAndReading) {
  for (auto [plate, result] : {std::pair{"abc-1234", 0}, {"XYZ1234", 0}, {"ABC1235", -1002}})
    EXPECT_EQ(TarmelValidaPlaca("PlacaCmp=ABC1234", plate), result);
  EXPECT_EQ(TarmelValidaPlaca("Placa=1", ""), kWrongPlate);

  // The first two cases let the meter roll over: with five digits, from 99950 to 40 is 50 + 40 =
  // 90, which a range of 90 allows and 89 does not. From 100 to 111 is 11, beyond a range of 10.
  // The last two pass for want of a control item or of an earlier reading.
  const std::tuple<const char*, const char*, bool> readings[] = {
      {"UltKmHr=99950,CtrlKM=1,DigKm=5,AutonEsp=90", "40", true},
      {"UltKmHr=99950,CtrlKM=1,DigKm=5,AutonEsp=89", "40", false},
      {"UltKmHr=99950,CtrlKM=1,DigKm=3,AutonEsp=89", "40", false},
      {"UltKmHr=100,CtrlHR=1,DigHr=4,AutonEsp=10", "111", false},
      {"UltKmHr=100,CtrlHR=1,AutonEsp=10", "101", false},
      {"UltKmHr=100,CtrlKM=1,DigKm=5", "0", true},
      {"UltKmHr=100,DigKm=5", "900", true},
      {"CtrlKM=1,DigKm=5", "900", true},
  };
  for (auto [flags, typed, good] : readings)
    EXPECT_EQ(TarmelValidaAutonomia(flags, typed), good ? 0 : kWrongReading) << flags;
}

TEST_F(TarmelTest, DriversCard) {
  char code[13], track[38];
  // The accepted track has to stay last, since the check of `code` below reads what it left. There
  // the twelve digits 000000000777 follow 2406 and one more digit, and the final 99 is left out. A
  // 1 in place of that one digit is refused.
  const std::pair<const char*, int> cases[] = {{"1234560001=24050000000000777", kExpired},
      {"1234570001=24060000000000777", kOtherFleet}, {"1234560001=24061000000000777", kOtherFleet},
      {"123456=24", kOtherFleet}, {"123456", kOtherFleet}, {"1234560001=2406000000000077799", 0}};
  for (auto [read, result] : cases) EXPECT_EQ(TarmelValidaCartaoCIU("CodCons=123456", read, code), result) << read;
  EXPECT_STREQ(code, "000000000777");

  EXPECT_EQ(TarmelMontaTrilhaVirtual("CodCons=123456", "12345", track), 0);
  EXPECT_STREQ(track, "1234569000000012345=00000000000012345");
  // Without a fleet six zeros take its place, and the code is cut to its first twelve digits. The
  // 37 characters and the terminator fill `track`.
  EXPECT_EQ(TarmelMontaTrilhaVirtual("", "1234567890123456", track), 0);
  EXPECT_STREQ(track, "0000009123456789012=00000123456789012");
}

TEST_F(TarmelTest, BlockForTheChip) {
  // What the flags name wins over what was captured: goods 102 over 101, driver 7 over 8. The
  // captured goods count where Merc is -1, and 99999 stands in where neither names them. Ramo
  // keeps its last two digits, T1 is filled with blanks to eight, ABC gets an F to make whole
  // bytes, and 256 digits are 128 bytes, whose length needs the form 81 80.
  const std::tuple<const char*, string, string> cases[] = {
      {"amb.q=1,Merc=-1", "Merc=101,Qtd=2500,Ramo=123,terminal=T1",
          "DF7B03000101DF7C0400002500DF7201239F1C085431202020202020"},
      {"amb.q=1", "lc=-1", "DF7B03099999DF7C0400000000DF720199"},
      {"Merc=102,CodMot=7,UltKmHr=9", "Merc=101,CodMot=8,Lc=0001,CodVeiculo=5,KmHr2=3,IDC=0,VlrOriginal=ABC",
          "DF7B03000102DF7906000000000007DF7A0101DF7806000000000005DF68050000000009DF71050000000003DFDA0130DF4E02ABCF"},
      {"UltKmHr=9", "KmHr1=10,VlrOriginal=" + string(256, '1'), "DF68050000000010DF4E8180" + string(256, '1')},
  };
  for (auto& [flags, captured, block] : cases) {
    EXPECT_EQ(TarmelFormataDadosEMV(out, flags, captured.c_str()), 0);
    EXPECT_EQ(out, block);
  }
}

TEST_F(TarmelTest, DamagedCardsStillGetAVerdict) {
  const auto whole = "DF7715011307461420524F54412020202020202020202020" + kCard;
  std::mt19937 random(1);
  // The first rounds cut the card after every possible number of digits, odd ones too; the later
  // ones overwrite up to three digits of the whole card. The fixed seed brings the same cards on
  // each run, so a failure can be repeated.
  for (std::size_t round = 0; round < 3000; ++round) {
    auto card = round < whole.size() ? whole.substr(0, round) : whole;
    for (int i = 0; i < 3 && round >= whole.size(); ++i)
      card[random() % card.size()] = "0123456789ABCDEF"[random() % 16];
    // Even rounds add extreme exponents, which the scaling of prices and quantities has to
    // survive. No particular verdict is expected, only that StsMerc is there.
    auto flags = Flags({.card = card, .parameters = round % 2 ? kUsual : "lc=1,vu.exp=99999999999,q.exp=-99999999"});
    ASSERT_EQ(TarmelObtem(flags.c_str(), "StsMerc", out), 0) << card;
  }
}

}  // namespace
