#include "tests/counter/counter.h"

using namespace counter;

namespace {

const std::string kCpf = "52998224725", kCard = "6005551234567893", kThirdCard = "6005559876543210";
const std::string kByCpf = " 007-000=" + kCpf, kByCard = " 559-000=" + kCard;
const std::string kReceipt = " 550-000=77 551-000=14062024 579-000=093000 580-000=5";
const std::string kReceiptSent =
    "0000077"
    "20240614"
    "093000"
    "000005";
// The second value of a message, out of the request's receipt and the operator who has logged in
const std::string kAdm = "ADM:14062024;093000;77;;5;;;;", kAdmAna = "ADM:15062024;103000;;;;ANA;;;";
const std::string kLogin = "digita ANA\r\r\r ; ";
const std::string kRefused = "answer 255 Finalizado pelo Operador";

std::string Function(int number, const std::string& lines = {}) {
  return "TRN 542-000=36 105-000=" + std::string(number - 1, '0') + "1 " + lines;
}
std::string Zeros(std::size_t n) { return std::string(n, '0'); }
std::string Num(const std::string& digits, std::size_t width) { return Zeros(width - digits.size()) + digits; }
std::string Wide(std::string text, std::size_t width) { return text.resize(width, ' '), text; }
std::string Held(const std::string& code, const std::string& body, const std::string& answer = {}) {
  return code + " held 36|" + body + "|\nanswer 00 APROVADA\n" + answer + "CNF\nconfirm " + code + ":1";
}
std::string Asked(const std::string& body, const std::string& answer = {}, const std::string& adm = {}) {
  return "96 36|" + adm + "|36|" + body + "|\nanswer 00 CONSULTA REALIZADA\n" + answer;
}

TEST(Dispatch, WhatCannotBeDoneSendsNothing) {
  const Case cases[] = {
      {.request = "TRN 542-000=36", .expected = kRefused},
      {.request = Function(22), .expected = kRefused},
      {.request = Function(10, "561-000=0"), .expected = kRefused},
      {.request = Function(10, "561-000=2"), .expected = kRefused},
      {.request = Function(1, "003-000=1,00 100-000=2"), .expected = "answer FF Tipo de Entrada inválido"},
      {.request = Function(2, "003-000=1,00"), .expected = "answer FF Tipo de Entrada inválido"},
      {.request = Function(6, "003-000=1,00 571-000=4" + kByCard), .expected = "answer FF Tipo de Compra inválida."},
      {.request = Function(2, "100-000=1"), .steps = "clica 9", .expected = kRefused},
      {.request = Function(8), .steps = "clica 9", .expected = kRefused},
      {.request = Function(9), .steps = "clica 9", .expected = kRefused},
      {.request = Function(19), .steps = "clica 9", .expected = kRefused},
  };
  for (auto& c : cases) GoodDay(c);
}

// ---- instalments

TEST(Instalment, PaidByATypedCard) {
  BadDays({.request = Function(1, "003-000=45,00 100-000=5"),
      .host = "64 record * \\x20PARCELA 3 DE 10\\x20",
      .steps = "clica Confirma ; responde Cartão inválido ; digita " + kCard +
               "\r\r\r ; responde Forma de Pagamento ; escolhe 05 - ; digita \r\r",
      .expected = Held("64", "|36|4500|5|" + kCard + "|05|" + Wide("", 20), "599-000 = PARCELA 3 DE 10\n"),
      .secrets = {kCard}});
}
TEST(Instalment, WhatThePosHasFilledConfirmsItself) {
  const std::pair<std::string, std::string> cases[] = {
      {"100-000=1 541-001=123456 578-000=05", "1|123456|00"},
      {"100-000=4 578-000=5" + kByCpf, "4|" + kCpf + "|05"},
  };
  for (auto& [lines, sent] : cases)
    GoodDay({.request = Function(1, "003-000=45,00 018-000=4 " + lines),
        .expected = Held("64", "|36|4500|" + sent + "|" + Wide("", 20), "018-000 =\n")});
}
TEST(Instalment, AnAmountThatIsMissingOpensAfterTheFirstConfirm) {
  GoodDay({.request = Function(1, "100-000=5" + kByCard),
      .steps = "ve 600555********** ; sem " + kCard +
               " ; escolhe 01 - ; digita \r\r ; responde Valor de transação ; digita 990\r\r\r",
      .expected = Held("64", "|36|990|5|" + kCard + "|01|" + Wide("", 20)),
      .secrets = {kCard}});
}
TEST(Instalment, Cancelled) {
  BadDays({.request = Function(2, "003-000=45,00 100-000=4"),
      .steps = kLogin +
               "digita 16062024 ; clica Confirma ; responde Data inválida ; digita 15062024 ; clica Confirma ;"
               " responde Número do Documento ; digita 12\r52998224726\r\r ; responde Número de documento ; digita " +
               kCpf + "\r\r",
      .expected = Held("65", kAdmAna + "|36|4500|04|" + kCpf + "|12|15062024")});
}

// ---- miles

const std::string kOccurrences = "YMMEL.INI [OPERACAO] TrataOcorrencia=sim";
const std::string kNoContract = Zeros(3 + 7 + 1);

const Case kMilesSale{.request = Function(6, "003-000=120,00 571-000=1 181-000=S 182-000=9"),
    .pinpad = "cartao tipo=00",
    .steps =
        "clica Magnético ; ve 000011********** ; digita \r5000 ; clica Confirma ; responde Cupom Fiscal ; digita "
        "77\r\r\r\r",
    .expected =
        Held("80", "|1|36|01|1|<track 2>|12000|01||" + Zeros(4 + 7 + 12) + "0000077" + Zeros(8 + 6 + 6 + 1 + 10 + 19) +
                       Num("5000", 12) + "1" + Zeros(6 + 30 + 12 + 12 + 1 + 8) + kNoContract)};

TEST(Miles, SaleInCash) { BadDays(kMilesSale); }
TEST(Miles, APartOfTheAmountIsNoSale) {
  GoodDay({.request = Function(6, "003-000=120,00 571-000=1" + kByCard + kReceipt),
      .host = "80 record Q 010000000005000",
      .steps = "clica Confirma",
      .expected = "80 held ...\nundo 80:1 |||VLDISP:0\nanswer FF Terminal não trata valor parcial aprovado"});
}
TEST(Miles, SaleWithInterestAndEveryColumn) {
  GoodDay({.settings = kOccurrences,
      .request = Function(6,
          "003-000=120,00 571-000=3 102-000=1229 577-000=00027 597-000=20,00 119-000=3000 566-000=2 564-000=44"
          " 327-000=1 328-000=1.234,50 329-000=12 330-000=000000000009 185-000=11000 569-000=12 565-000=345 "
          "570-000=6" +
              kByCard + kReceipt),
      .steps = "clica Confirma ; responde Identificador de Ocorrência ; escolhe S - ; digita \r ; clica Confirma ;"
               " responde Código externo ; digita 4711\r0 ; clica Confirma ; responde mín.:(1) Nº max.:(99) ;"
               " digita 3\r31022024\r\r\r ; responde Data inválida ; digita 15072024\r199\r\r",
      .expected = Held("80", kAdm + "|1|36|01|3|" + kCard +
                                 "|12000|03|1229|0002"
                                 "0000199" +
                                 Num("2000", 12) + kReceiptSent + "S0000004711" + Zeros(19) + Num("3000", 12) +
                                 "2"
                                 "000044"
                                 "00000000"
                                 "01"
                                 "000123450"
                                 "12"
                                 "000000009" +
                                 Num("11000", 12) + Zeros(13) +
                                 "20240715"
                                 "012"
                                 "0000345"
                                 "6"),
      .secrets = {kCard}});
}
TEST(Miles, ADownPaymentIsNoMoreThanTheSale) {
  GoodDay({.request = Function(6, "003-000=120,00 571-000=1 597-000=120,01" + kByCard + kReceipt),
      .steps = "clica Confirma ; responde Valor da Entrada ; digita 12000 ; clica Confirma",
      .expected =
          Held("80", kAdm + "|1|36|01|1|" + kCard + "|12000|01|0000|" + Zeros(4 + 7) + Num("12000", 12) + kReceiptSent +
                         Zeros(1 + 10 + 19 + 12) + "1" + Zeros(6 + 30 + 12 + 12 + 1 + 8) + kNoContract),
      .secrets = {kCard}});
}
TEST(Miles, SaleWithoutInterest) {
  BadDays({.settings = kOccurrences,
      .request =
          Function(6, "003-000=120,00 571-000=2 018-000=003 596-000=199 181-000=0 182-000=9" + kByCard + kReceipt),
      .steps = "clica Confirma",
      .expected = Held("80", kAdm + "|1|36|01|2|" + kCard + "|12000|03|0000|" + Zeros(4 + 7 + 12) + kReceiptSent +
                                 Zeros(1 + 10 + 19 + 12) + "1" + Zeros(6 + 30 + 12 + 12 + 1 + 8) + kNoContract)});
}

std::string Acquired(
    const std::string& receipt, const std::string& occurrence, const std::string& miles, const std::string& means) {
  return Held("80", (receipt == kReceiptSent ? kAdm : "") + "|1|36|02|" + kCard + "|8000|0000|0000" + receipt +
                        occurrence + Zeros(22) + Num(miles, 12) + Zeros(12) + means,
      "003-000 =\n");  // nobody pays here
}
TEST(Miles, Acquisition) {
  BadDays({.settings = kOccurrences,
      .request = Function(7, "003-000=80,00" + kByCard),
      .steps = "escolhe 11- Milhas ; digita \r5000\r77\r00000000\r250000\r ; escolhe P - ; digita \r12\r\r ; responde "
               "Hora inválida ;"
               " digita 093000 ; clica Confirma",
      .expected = Acquired("0000077"
                           "00000000"
                           "093000"
                           "000000",
          "P0000012", "5000", "11"),
      .secrets = {kCard}});
}
TEST(Miles, AnAcquisitionHasMilesOnlyWhenPaidWithThem) {
  auto request = Function(7, "003-000=80,00 119-000=5000 181-000=P 182-000=12" + kByCard + kReceipt);
  GoodDay({.request = request + " 578-000=11", .expected = Acquired(kReceiptSent, Zeros(8), "5000", "11")});
  GoodDay({.request = request + " 578-000=12", .expected = Acquired(kReceiptSent, Zeros(8), "0", "01")});
  GoodDay({.request = request,
      .steps = "escolhe 11- Milhas ; digita \r5000\r ; escolhe 01 - ; digita \r ; clica Confirma",
      .expected = Acquired(kReceiptSent, Zeros(8), "0", "01")});
}

TEST(Miles, ReversalOfASale) {
  BadDays({.before = {kMilesSale},
      .request = Function(8, "003-000=120,00 012-000={012-000} 022-000=15062024"),
      .pinpad = "cartao tipo=00",
      .steps =
          kLogin + "clica Magnético ; digita \r77\r\r\r\r ; responde Número de documento ; digita 5 ; clica Confirma",
      .expected = Held("80", kAdmAna +
                                 "|1|36|11|<track 2>|12000|000000001|15062024|0000"
                                 "0000077" +
                                 Zeros(8 + 6) + "000005" + Zeros(30))});
}
TEST(Miles, ReversalOfAnAcquisition) {
  GoodDay({.request = Function(9, "003-000=80,00 012-000=123 022-000=14062024" + kByCard + kReceipt),
      .steps = kLogin,
      .expected = Held("80", "ADM:14062024;093000;77;;5;ANA;;;|1|36|12|" + kCard + "|8000|000000123|14062024|0000" +
                                 kReceiptSent + Zeros(30))});
}

// ---- consultations

TEST(Consultation, ACardFromThePinpadReachesTheHost) {
  BadDays({.request = Function(12, "575-000=x"),
      .host = "96 record * SALDO 12,00",
      .pinpad = "cartao tipo=00",
      .steps = "clica Magnético ; ve 000011********** ; digita \r\r\r ; responde Escopo ; escolhe Total ; digita \r\r",
      .expected = Asked("04|I|00203<card>000000001", "599-000 = SALDO 12,00"),
      .held = 0});
}
TEST(Consultation, EachHasItsFormAndItsColumns) {
  const struct {
    int function;
    std::string lines, form, sent;
  } cases[] = {
      {3, "100-000=3 541-001=8364", "FrmValorCCS_YmmelAdc", "01|I|03|8364"},
      {4, "", "FrmExtrato_CartaoYmmel", "02|I|<card>"},
      {5, "007-000=529.982.247-26 556-000=091 557-000=VX", "FrmExtrato_CPFYmmel", "09|V|52998224726"},
      {10, "561-000=1 556-000=09 560-000=7", "FrmMilhas_GenCartao", "04|I|00701<card>"},
      {10, "561-000=9 550-000=77 181-000=P 182-000=12", "FrmIdOcorr_GenRegOcorr", "04|I|00109P00000120000077"},
      {10, "561-000=9 550-000=77 551-000=00000000 579-000=000000 181-000=P 182-000=12", "FrmIdOcorr_GenRegOcorr",
          "04|I|00109P00000120000077"},  // as the last answer had them
      {10, "561-000=10 550-000=77 022-000=14062024 184-000=12 183-000=3", "FrmCancOcorr_GenRegOcorr",
          "04|I|0011014062024012030000077"},
      {11, kByCpf, "FrmMilhas_GenCPF", "04|I|00102" + kCpf},
      {13, "562-000=01062024 575-000=0" + kByCpf, "FrmMExtrato_GenCPF", "04|I|00204" + kCpf + "202406010"},
      {16, "", "FrmCartao_FLivreCartao", "05|I|00501<card>"},
      {17, kByCpf, "FrmCPF_FLivreCPF", "05|I|00502" + kCpf},
      {17, "560-000=7" + kByCpf, "FrmCPF_FLivreCPF", "05|I|702" + kCpf},
      {20, "113-000=15062024", "FrmCompFatura_GenCartao", "04|I|01007<card>20240615"},
      {21, "113-000=10062024" + kByCpf, "FrmCompFatura_GenCPF", "04|I|01008" + kCpf + "20240610"},
  };
  for (auto& c : cases)
    GoodDay({.request = Function(c.function, c.lines),
        .steps = c.sent.find("<card>") != std::string::npos ? "clica Magnético" : "",
        .expected =
            Asked(c.sent, "", c.lines.find("550-000") != std::string::npos ? "ADM:15062024;103000;77;;;;;;" : ""),
        .held = 0,
        .then = [&](const Seen& seen) {
          EXPECT_NE(seen.audit.find("Criou: " + c.form), std::string::npos) << c.form;
        }});
}
TEST(Consultation, EachCheckStopsAtItsField) {
  const std::pair<std::string, std::string> cases[] = {
      {Function(3, "100-000=3"), "ve Digitação do Carnê Ymmel: ; digita \r\r ; responde Número de documento"},
      {Function(17, "007-000=52998224726"), "responde Número de documento"},
      {Function(21, "113-000=16062024" + kByCpf), "responde Data inválida"},
      {Function(10, "561-000=9 181-000=X"),
          "clica Confirma ; responde Cupom Fiscal ; digita 7\r\r\r ; responde Identificador ;"
          " escolhe P - ; clica Confirma ; responde Código de Ocorrência"},
      {Function(10, "561-000=10 550-000=7"), "clica Confirma ; responde Loja ; digita 1\r\r\r ; responde PDV"},
  };
  for (auto& [request, steps] : cases)
    GoodDay({.request = request, .steps = steps + " ; clica Retorna", .expected = kRefused});
}

TEST(Registration, ANewCustomer) {
  GoodDay({.request = Function(14, "581-000=ana 583-000=AC" + kByCpf),
      .steps = "ve Inclusão ; digita 12345\rssp\r01022000\r31021980\r2\rrosa\rrua a\rcentro\rsantos\r ; escolhe SP ;"
               " digita \r11010100\r13\r33334444\r1\r11\r55556666\r22\r5\r6\r\r ; responde Data inválida ; digita "
               "28021980 ; clica Confirma",
      .expected = Asked("05|I|003051" + Wide("ANA", 60) + kCpf + Wide("12345", 14) + Wide("SSP", 9) +
                        "AC"
                        "01022000"
                        "28021980"
                        "F" +
                        Wide("ROSA", 60) + Wide("RUA A", 60) + Wide("CENTRO", 20) + Wide("SANTOS", 40) +
                        "SP"
                        "11010100"
                        "  13"
                        "33334444"
                        "   1"
                        "  11"
                        "55556666"
                        "  22" +
                        Wide("5", 6) + Zeros(30) + Wide("6", 6) + Zeros(30)),
      .held = 0});
}
TEST(Registration, AChangeOpensAllButTheDates) {
  GoodDay({.request = Function(15, "581-000=ANA 594-000=12345" + kByCpf),
      .steps = "ve Alteração ; digita \rbia\r\r\r\r22 ; clica Confirma",
      .expected =
          Asked("05|I|003052" + Wide("BIA", 60) + kCpf + Wide("", 14 + 9 + 2) + Zeros(16) + "M" +
                Wide("", 60 + 60 + 20 + 40 + 2 + 8 + 28) + Wide("1234", 4 + 6) + Zeros(30) + Wide("", 6) + Zeros(30)),
      .held = 0});
}

// ---- cheques

struct Cheques {  // the columns that the cases differ in
  std::string customer = kCpf, financed, count, interest = "0", down, downCheque, earns = "0", miles = "0", kind = "1",
              authoriser = "1", third = "0", special = Zeros(22), date = Zeros(8), cpf = kCpf, seller = "1", code = "0",
              first, list = {}, answer;

  std::string Sent() const {
    return Held("80",
        kAdm + "|1|36|03|001|01|I|" + Num(customer, 16) + Num(financed, 12) + Num(count, 2) + Num(interest, 7) +
            Num(down, 12) + kReceiptSent + Zeros(17) + Num(downCheque, 12) + earns + Num(miles, 12) + kind +
            Num(authoriser, 6) + Num(third, 16) + special + Zeros(17) + date + Zeros(11) + Num(cpf, 11) +
            Num(seller, 6) +
            "0341"
            "01234"
            "0000055555" +
            Num(code, 10) + Zeros(5) + Num(first, 6) + list,
        "003-000 = " + answer + "\n201-000 =\n");
  }
};
std::string ChequeSale(const std::string& lines) {
  return Function(18, "003-000=300,00 033-000=341 034-000=1234 036-000=55555 " + lines + kReceipt);
}

TEST(ChequeSale, AtOnce) {
  GoodDay(
      {.request = ChequeSale(
           "018-000=0 566-000=2 564-000=44 119-000=500 598-000=9 572-000=8 556-000=31 327-000=1 328-000=2,50 329-000=3"
           " 330-000=4 201-000=" +
           kThirdCard + kByCard),
          .expected = Cheques{.customer = kCard,
              .financed = "0",
              .count = "0",
              .down = "30000",
              .downCheque = "30000",
              .earns = "1",
              .miles = "500",
              .kind = "2",
              .authoriser = "44",
              .third = kThirdCard,
              .special = "01"
                         "000000250"
                         "03"
                         "000000004",
              .date = "20240615",
              .cpf = "0",
              .seller = "8",
              .code = "31",
              .first = "9",
              .answer = "30000"}
                          .Sent(),
          .secrets = {kCard, kThirdCard}});
}
TEST(ChequeSale, OneChequeIsFinancedWhole) {
  GoodDay({.request = ChequeSale("018-000=1 597-000=5000 007-000=52998224726"),
      .steps = "escolhe Forçada ; digita \r41\r15072024\r\r\r\r ; responde Número de documento ; digita " + kCpf +
               " ; clica Confirma",
      .expected = Cheques{.financed = "30000",
          .count = "1",
          .down = "0",
          .downCheque = "0",
          .kind = "2",
          .date = "20240715",
          .first = "41",
          .answer = "30000"}
                      .Sent()});
}
TEST(ChequeSale, ADownPaymentIsTakenOffOnceAlsoAtTheSecondConfirm) {
  BadDays({.request = ChequeSale("018-000=3 566-000=1 596-000=150 597-000=100,00" + kByCpf),
      .steps = "digita 30001\r ; responde Valor da Entrada ; digita 10000\r ; ve 200,00 ; digita 41\t\t\t\t" +
               kThirdCard +
               "\r\r ; responde Confirme o(s) ; digita \r ; digita \r41\r ; ve Erro na sequência ; clica Confirma ; "
               "responde Número do Cheque ;"
               " digita 50\r\r\r ; digita \t\t\t\t\t\t\r ; ve 200,00 ; clica Confirma",
      .expected = Cheques{.financed = "20000",
          .count = "3",
          .interest = "150",
          .down = "10000",
          .downCheque = "10000",
          .third = kThirdCard,
          .first = "41",
          .list = "000041000050000051",
          .answer = "000000020000"}
                      .Sent(),
      .secrets = {kThirdCard}});
}
TEST(ChequeSale, TheDownPaymentOfThePosIsPaidByCheque) {  // also when the operator passes it by
  GoodDay({.request = ChequeSale("018-000=2 597-000=100,00" + kByCpf),
      .steps = "clica Confirma ; responde Confirme o(s) ; digita 41\r ; digita \r\r ; clica Confirma ; clica Confirma",
      .expected = Cheques{.financed = "20000",
          .count = "2",
          .down = "10000",
          .downCheque = "10000",
          .first = "41",
          .list = "000041000042",
          .answer = "000000020000"}
                      .Sent()});
}
TEST(ChequeSale, TheListOpensAlsoWhenThePosNamesTheFirstCheque) {
  std::string list;
  for (int number = 7; number < 7 + 12; ++number) list += Num(std::to_string(number), 6);
  GoodDay({.request = ChequeSale("018-000=12 566-000=0 598-000=7" + kByCpf),
      .steps = "digita \r99\r ; clica Retorna ; digita \r ; digita " + std::string(12, '\r') +
               " ; ve 12ª parcela: ; clica Confirma ; clica Confirma",
      .expected = Cheques{.financed = "30000",
          .count = "12",
          .down = "0",
          .downCheque = "0",
          .kind = "0",
          .first = "7",
          .list = list,
          .answer = "000000030000"}
                      .Sent()});
}
TEST(ChequeSale, WhatCannotBeAuthorisedIsNotSent) {
  const std::pair<std::string, std::string> cases[] = {
      {ChequeSale("018-000=16"), "mín.:(0) Nº max.:(15)"},
      {ChequeSale("018-000=-1"), "mín.:(0) Nº max.:(15)"},
      {ChequeSale("018-000=3 597-000=300,01"), "Valor da Entrada"},
      {ChequeSale("018-000=3 597-000=300,00"), "Valor da Entrada"},
      {Function(18, "018-000=1"), "Forneça o valor"},
      {Function(18, "003-000=300,00 018-000=1"), "banco"},
  };
  for (auto& [request, box] : cases)
    GoodDay(
        {.request = request, .steps = "clica Confirma ; responde " + box + " ; clica Retorna", .expected = kRefused});
}
TEST(ChequeSale, Cancelled) {
  GoodDay({.request = Function(19, "003-000=300,00" + kByCpf),
      .host = "80 record Q 010000000020000",  // the part that was authorised
      .steps = kLogin + "ve 000000********** ; clica Confirma ; responde Número do Documento ; digita 12\r\r",
      .expected = Held("80", kAdmAna + "|1|36|03|002|02|V|000000012" + Zeros(16) + Num("30000", 12) +
                                 Zeros(11 + 7 + 8 + 6) + "000001" + Zeros(30))});
}

}  // namespace
