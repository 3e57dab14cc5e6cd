/*
 * Plays whole consultations through the module: the shop's settings, the request of the POS, the
 * operator's steps and the host's reply go in, and the exact traffic and answers are compared. The
 * expected messages are put together field by field, so a change of a width or of the order in a
 * descriptor shows up here. Besides the consultation of csr10.cpp, the statement and the score are
 * covered.
 */
#include "tests/counter/counter.h"

using namespace counter;

namespace {

const std::string kCpf = "52998224725";
// Fills up with blanks on the right; a longer text would be cut to the width.
std::string Wide(std::string text, std::size_t width) { return text.resize(width, ' '), text; }
std::string Sent(const std::string& body) { return "119 held 14||" + body + "|\nanswer 00 APROVADA\n"; }
const std::string kConfirmed = "CNF\nconfirm 119:1";

// In a list, each 2 moves one item down. Both secondary lists thus land on RG, and the second is
// moved on to CP; five of them reach Cheque, which goes out as CH. The count is left blank and
// becomes 1.
TEST(Csr10, APersonWithEveryField) {
  BadDays({.settings = "ConsultasCliente.ini [CSR10] Cheque=SIM ; Integrada=sim ; PACE=Nao",
      .request = "S07",
      .host = "119 record * 1047110002NADA CONSTA\\nSEM PASSAGENS",
      .steps = "escolhe Integrada ; digita \r" + kCpf +
               "\r2\r123\r2\r456\rjose\r01021980\r341\r1234\r555\r6\r123456\r7\r\r"
               "15062024\r1500\r22222\rrua a\r01310100\r11\r33334444\r\r ; ve SEM PASSAGENS ; clica OK",
      .expected =
          Sent("CSR10   CIN     CPF" + Wide(kCpf, 17) + Wide("RG123", 20) + Wide("CP456", 20) + Wide("JOSE", 50) +
               "01021980"
               "15062024"
               "341"
               "01234"
               "000000000000555"
               "6"
               "00123456"
               "7"
               "1"
               "CH"
               "00000001500" +
               Wide("RUA A", 50) +
               "0011"
               "033334444"
               "01310100") +
          "013-000 = 04711\n188-001 = 1\n" + kConfirmed,
      .survives = {"FrmImprime_Mod:1 ..."},  // the text has only its "OK"
      .spared = {"119:1 ...part..."}});      // nobody pays: the amount is that of the cheque
}
// The first secondary type gets no number, so it is refused and taken back, and the next stop is
// the company name. The 66 places hold the name and two blank dates (50 + 8 + 8), the 33 zeros the
// cheque from bank to C3, the last 21 the telephone and CEP. Bank 341 does not reach the host, yet
// the POS gets it back.
TEST(Csr10, ACompanyThatThePosNamesSendsFillersForWhatIsHidden) {
  GoodDay({.settings = "ConsultasCliente.ini [CSR10] Cheque=SIM ; PACE=SIM",
      .request = "S07 003-000=1,00 543-000=2 006-000=J 007-000=11222333000181 033-000=341",
      .host = "119 record * 1",
      .steps = "digita 2\r\r\r\r\r ; responde Secundário 1 ; digita \r\r\r\r ; responde Razão Social ; digita loja\r\r "
               "; clica OK",
      .expected = Sent("CSR10   PACE    CNPJ11222333000181  " + Wide("", 40) + Wide("LOJA", 66) + std::string(33, '0') +
                       "1  " + std::string(11, '0') + Wide("", 50) + std::string(21, '0')) +
                  "006-000 = J\n033-000 = 341\n543-000 = 2\n588-000 =\n" + kConfirmed});
}
// The bank 341-7 goes out as 341, and of the telephone 11987654321 the last nine digits are kept,
// behind the area code 0011.
TEST(Csr10, ALongTelephoneTwelveChequesAndACheckDigitAreNoReasonToRefuse) {
  GoodDay({.settings = "ConsultasCliente.ini [CSR10] Cheque=SIM",
      .request =
          "S07 003-000=15,00 006-000=F 007-000=" + kCpf + " 538-000=11 539-000=11987654321 546-000=12 033-000=341-7",
      .host = "119 record * 1",
      .steps = "digita \r\r1234\r555\r6\r123456\r7\r15062024\r ; clica Confirma ; clica OK",
      .expected = "119 held ...1506202434101234...001198765432100000000|\nanswer 00 APROVADA\n" + kConfirmed});
}
// The steps follow the order of ValidaCamposForm: each answer mends one field, and the next
// confirmation stops at the one after it. An empty amount and a zero one have different messages.
TEST(Csr10, EachCheckStopsAtItsField) {
  GoodDay({.settings = "ConsultasCliente.ini [CSR10] SCPC=SIM",
      .request = "S07",
      .steps =
          "digita 52998224726 ; clica Confirma ; responde documento ; digita " + kCpf +
          " ; clica Confirma ; responde Nome ;"
          " digita A ; clica Confirma ; responde valor ; digita 0 ; clica Confirma ; responde Valor de ; digita 1 ;"
          " clica Confirma ; responde tipo de crédito ; digita 2 ; clica Confirma ; responde Endereço ; digita "
          "B\r0131010 ;"
          " clica Confirma ; responde Cep ; clica Retorna",
      .expected = "answer 255 Finalizado pelo Operador"});
  // With no settings no product is switched on, so the first check refuses and nothing is sent.
  GoodDay({.request = "S07",
      .steps = "clica Confirma ; responde opção de Consulta ; clica Retorna",
      .expected = "answer 255 Finalizado pelo Operador"});
}

// 95 characters; the dot in the last place shows that the whole width has been kept.
const std::string kLine = Wide("NADA CONSTA", 94) + ".";
// The second record is cut short, so its line stays empty and the count is 001.
TEST(Statement, EndsWithItsLastWholeRecord) {
  BadDays({.request = "RONSA 007-000=" + kCpf + " 538-000=(11) 539-000=93333-4444",
      .host = "119 record * 1ABCDE0999100" + kLine + "101cut",
      .steps = "digita 21\r\r01310100\r77\r\r ; responde Telefone ; digita 55556666\r\r\r\r",
      .expected = Sent("CSR50   USEFONE     2" + kCpf +
                       "0011"
                       "933334444"
                       "0021"
                       "055556666"
                       "001310100"
                       "00000077") +
                  "188-001 = A\n188-005 = E\n189-001 = " + kLine + "\n189-002 =\n190-000 = 001\n" + kConfirmed});
}
// Here the type, 201, is kept in front of the line, which the statement leaves out.
TEST(Score, HasItsRecordsWithTheirTypes) {
  GoodDay({.request = "S15",
      .host = "119 record * 10002200" + kLine + "201" + kLine,
      .steps = "digita " + kCpf +
               "\r\r\r\r\r ; responde Modelo ; digita 22\r01310100\r\r\r ; responde Facilitador ; digita A-7\r\r",
      .expected = Sent("CSR50   SCORE00 2" + kCpf +
                       "18"
                       "01310100"
                       "000000A7") +
                  "189-002 = 201" + kLine + "\n190-000 = 0002\n" + kConfirmed});
}

}  // namespace
