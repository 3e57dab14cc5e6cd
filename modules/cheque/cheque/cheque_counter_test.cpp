/*
 * Runs the cheque transactions at a simulated counter and compares the whole exchange with a
 * transcript. A case brings ini settings, the request of the POS, scripted host replies and the
 * operator's steps; the transcript then has the messages to the host, the answer to the POS and
 * the closing confirm or undo. Option builds the section that opens an entry, and the constants
 * below it supply one cheque and one issuer, so the same digits can be followed from case to case.
 * What a transcript cannot show, such as the audit log or the scanner's calls, is checked in a
 * case's `then`.
 */
#include "tests/counter/counter.h"

using namespace counter;

namespace {

// A section of "Cheque.ini" that asks nothing about the issuer but the document, unless `keys` say so
std::string Option(const std::string& name, const std::string& keys) {
  // `keys` comes last because a test may repeat a key that is already set here, and the later
  // value has to win: kIssuer turns opRG=1 into opRG=2, and the Venezuelan cancellation turns
  // habilitado=1 into 0. The closing line break lets sections be joined with a plus sign.
  return "Cheque.ini [" + name +
         "] habilitado=1 ; opFacilit=1 ; opEmitente=1 ; opCEP=1 ; opRG=1 ; opAbertura=1 ; opTelefone=1 ; opNascto=1 ; "
         "opCodArea=1 ; " +
         keys + "\n";
}
// Opens the issuer's fields again, some with 0 and some with 2. Its leading semicolon lets it be
// appended straight to other keys.
const std::string kIssuer =
    " ; opFacilit=0 ; opEmitente=2 ; opCEP=0 ; opRG=2 ; opAbertura=2 ; opTelefone=2 ; opNascto=2 ; opCodArea=0";
// Follows the order in which the screen asks: area code, name, account opening, facilitator, RG,
// birth date, telephone area, telephone, CEP. That is nine entries for the eight keys of kIssuer,
// since opTelefone opens two fields. The name is typed in small letters and expected as JOSE.
const std::string kTypesIssuer = "21\rjose\r032010\r77\r998\r01021980\r11\r33334444\r01310100\r";
// The CMC7 is three groups run together, 34112345, 0180001235 and 123456789012. Message 21 carries
// the first two, which is why eighteen digits turn up there and in the audit check. The CPF has
// valid check digits, as the form verifies them.
const std::string kCmc7 = "341123450180001235123456789012", kCpf = "52998224725";
// Value, CMC7, person type and CPF all come from the POS, so in most cases the operator has
// nothing left but to confirm. The 25,50 goes to the host in cents, as 2550.
const std::string kFromPos = "CHQ 003-000=25,50 005-000=" + kCmc7 + " 006-000=F 007-000=" + kCpf;
const std::string kConsultation = "CodigoTrn=70 ; TipoFuncao=1 ; CodigoRede=5";
const std::string kGuarantee = "CodigoTrn=70 ; TipoFuncao=2 ; CodigoRede=10";
const std::string kLogin = "digita ANA\r\r\r ; ", kConfirms = "clica Confirma";

// ---- guarantees

const Case kGuaranteed{.settings = Option("Garantia", kGuarantee + " ; ConsultarBin=1 ; TemDesfazimento=1"),
    .request = kFromPos,
    .host = "21 field 10148 1 ; 112 record K SEM RESTRICAO ; 112 record 5 NSUTRIVO:0000011506;",
    .steps = kConfirms,
    .expected = R"(
        21 10||5|341123450180001235|...
        112 held 10||10|2|2550|2|52998224725|1|15062024|2550|0|341123450180001235123456789012|<pin 1234>24|
        answer 00 APROVADA
        006-000 = F
        031-000 = SEM RESTRICAO
        701-043 = 0000011506
        CNF
        confirm 112:1)",
    .then = [](const Seen& seen) { EXPECT_EQ(seen.audit.find(kCmc7.substr(0, 18)), std::string::npos); }};
// ConsultarBin=1 puts message 21 in front of the guarantee, and the host's field 10148 in its
// reply makes the screen ask for the PIN that message 112 then carries. The case has a name
// because the cancellation below runs it first. Its `then` makes sure that the first eighteen
// digits of the CMC7 stay out of the audit log.
TEST(Guarantee, WithPin) { BadDays(kGuaranteed); }

// The guarantee in `before` has to run first: the placeholders in the request stand for the number
// and date it was given, here 000001 and 15062024. No network is set for this entry, so message 21
// leaves with an empty one and eighteen zeros for the cheque, and the host's reply names network
// 10 for message 112. The typed 7 goes out padded, as CHQ11:007.
TEST(Guarantee, IsCancelledFromTheCancellationMenu) {
  BadDays({.settings = "ClienteTrn.ini [BOTOES_HABILITADOS] btChequeGarantia=1",
      .before = {kGuaranteed},
      .request = "CNC 003-000=25,50 012-000={012-000} 022-000={022-000}",
      .host = "21 network 0010",
      .steps = kLogin + "clica Garantia Cheque ; digita 7\r" + kCmc7 + "\r\r",
      .expected = R"(
        21 |ADM:15062024;103000;;;;ANA;;;|5|000000000000000000||2550|||||1||||MAID:1|
        112 held 10|ADM:15062024;103000;;;;ANA;;;|10|7|0|341123450180001235123456789012|000001|15062024|CHQ11:007|
        answer 00 APROVADA
        CNF
        confirm 112:1)"});
}
TEST(Guarantee, ADeclinedOneIsUndoneAndLeavesNothingToTheNextConsultation) {
  GoodDay({.settings = Option("Garantia", kGuarantee + " ; ConsultarBin=1 ; opRG=2") +
                       Option("Consulta", kConsultation + " ; TemDesfazimento=1"),
      .request = "CHQ 003-000=25,50",
      .host = "21 field 10148 1 ; 112:1 record * CONTA NOVA@SEM HISTORICO@",
      .steps = "clica Garantia ; clica CMC-7 ; digita 20062024\r" + kCmc7 + "\r1\r" + kCpf +
               "\r998\r\r ; ve SEM HISTORICO ; ve APROVADA ; "
               "clica Retorna ; clica Consulta ; clica Primeira Linha ; digita \r1\r2\r3\r4\r5\r2\r11222333000181\r\r",
      .expected = R"(
        21 10||5|341123450180001235|...
        112 held 10||10|2|2550|2|52998224725|1|20062024|2550|0|341123450180001235123456789012|<pin 1234>24|CHQ4:998|
        undo 112:1
        112 held 5||5|1|2550|1|11222333000181|1|15062024|2550|2|<04>1<04>2<04>34<04>5||
        answer 00 APROVADA
        CNF
        confirm 112:2)"});
}
// The transaction is answered as approved and stays held until the POS sends its word, so NCN
// instead of CNF leads to the undo. The host's text also tests the display: the thirty-two digits
// fill a line, so 9012 is seen but not 2AB, and the closing dot is left out.
TEST(Guarantee, WithAnUndoThePosDecidesAboutItsResult) {
  GoodDay({.settings = Option("Garantia", kGuarantee + " ; TemDesfazimento=1"),
      .request = kFromPos,
      .host = "112 record * 12345678901234567890123456789012AB.",
      .steps = kConfirms + " ; ve 9012 ; sem 2AB ; sem AB. ; clica Retorna",
      .word = "NCN",
      .expected = R"(
        112 held 10||10|2|2550|2|52998224725|1|15062024|2550|0|341123450180001235123456789012||
        answer 00 APROVADA
        NCN
        undo 112:1)"});
}
// Refusal 88 with a list of questions is no final answer. The third value of a question decides
// how it is answered: 0 is typed on the screen, 1 is entered on the pinpad and goes out
// enciphered, 2 reads a card, which sends a message 21 of its own. The second 112 repeats the
// first, with the PIN already entered, and adds the three answers, so the operator is not asked
// for the PIN again. The confirm is for this second message.
TEST(Guarantee, TheHostsQuestionsKeepThePin) {
  BadDays({.settings = Option("Garantia", "CodigoTrn=70 ; TipoFuncao=2 ; CodigoRede=45 ; ConsultarBin=1"),
      .request = kFromPos,
      .host = "21 network 0045 ; 21:1 field 10148 1 ; 112:1 refuse 88 INFORME ; 112:1 record V sc ;"
              " 112:1 record 5 PERG:01,Renda,0,3,8;02,Telefone,1,4,9;03,Cartao,2,0,0;",
      .pinpad = "cartao tipo=00",
      .steps = kConfirms + " ; digita 1500\r\r",
      .expected = R"(
        21 45||5|341123450180001235||2550|||||1|||ENTRYMD:2|MAID:1|EMV:1|
        112 held 45||45|2|2550|2|52998224725|1|15062024|2550|0|341123450180001235123456789012|<pin 1234>24|
        21 45||1|<track 2>||2550|CREDITO TESTE||00|0|1|APCHIP:0||ENTRYMD:1|MAID:1|EMV:1|
        112 held 45||45|2|2550|2|52998224725|1|15062024|2550|0|341123450180001235123456789012|<pin 1234>24|PERG:01,1500,0;PERG:02,<pin 123456789>,1;PERG:03,<track 2>,2;|
        answer 00 APROVADA
        CNF
        confirm 112:2)"});
}
// The questions come in reply to message 124 but their answers travel in a 112. Since the 124 is
// held, it is undone before the 112 goes out; otherwise the host would have two guarantees for one
// cheque.
TEST(Guarantee, OneThatIsHeldWithQuestionsCountsOnce) {
  GoodDay({.settings = Option("Garantia", "CodigoTrn=124 ; TipoFuncao=2 ; CodigoRede=45"),
      .request = kFromPos,
      .host = "124 result 01 ; 124 record V SC ; 124 record 5 PERG:01,Renda,0,3,8;",
      .steps = kConfirms + " ; digita 1500\r\r",
      .expected = R"(
        124 held 45|||2||2|52998224725||||341123450180001235123456789012|2550|15062024|
        undo 124:1
        112 held 45||45|2|2550|2|52998224725|1|15062024|2550|0|341123450180001235123456789012||PERG:01,1500,0;|
        answer 00 APROVADA
        CNF
        confirm 112:1)"});
}
// The section belongs to network 45, but the card read for question 03 is reported as one of
// network 5. The exchange ends there with a refusal, and no second 112 follows with the answers.
TEST(Guarantee, ACardOfAnotherNetworkAnswersNoQuestion) {
  GoodDay({.settings = Option("Consulta", "CodigoTrn=70 ; CodigoRede=45"),
      .request = kFromPos,
      .host = "21 network 0005 ; 112 refuse 88 ; 112 record V SC ; 112 record 5 PERG:03,Cartao,2,0,0;",
      .pinpad = "cartao tipo=00",
      .steps = kConfirms,
      .expected = R"(
        112 45||45|1|2550|2|52998224725|1|15062024|2550|0|341123450180001235123456789012||
        21 45||1|<track 2>|...
        answer FF Cartão Inválido)"});
}
// The host approves less than the value asked for, which a guarantee cannot use, so it is undone
// and the POS gets a refusal. The first kind has no TemDesfazimento and is held and undone all the
// same: for a guarantee the undo does not depend on that key.
TEST(Guarantee, OfAPartIsNone) {
  for (auto* kind : {"CodigoTrn=70 ; TipoFuncao=2", "CodigoTrn=124 ; TipoFuncao=2 ; TemDesfazimento=1"})
    GoodDay({.settings = Option("Garantia", std::string(kind) + " ; CodigoRede=7"),
        .request = kFromPos,
        .host = "* record Q 010000000001000 ; * record * SEM RESTRICAO",
        .steps = kConfirms,
        .expected = "... held ...\nundo ... |||VLDISP:0\nanswer FF Terminal não trata valor parcial aprovado"});
}
// The eleven digits 00000000555 are cut to the last ten, after bank 341 and branch 1234, which
// gives 34112340000000555. The account's check digit 6 is left out. Stripping the zeros would
// change the number that goes into the PIN's encryption.
TEST(Guarantee, TheAccountKeepsItsColumns) {  // the PIN is enciphered with it
  GoodDay({.settings = Option("Garantia", kGuarantee + " ; ConsultarBin=1 ; opCmc7=1"),
      .request = "CHQ 003-000=25,50 006-000=F 007-000=" + kCpf +
                 " 033-000=0341 034-000=1234 036-000=00000000555 037-000=6 038-000=123456",
      .host = "21 field 10148 1",
      .steps = kConfirms,
      .expected = "21 10||5|34112340000000555|...\n112 held ...\nanswer 00 APROVADA\nCNF\nconfirm 112:1"});
}
// These sections do not demand the cheque's data, yet a guarantee without a cheque may not reach
// the host. The form checks the cheque for a guarantee whatever the options say, so confirming
// brings a message and the operator can only leave.
TEST(Guarantee, NeedsACheque) {
  for (std::string kind :
      {"opCmc7=1", "opCmc7=2 ; opBanco=1", "opCmc7=1 ; opBanco=2 ; opAgencia=2 ; opConta=2 ; opDigito=2 ; opCheque=2"})
    GoodDay({.settings = Option("Garantia", kGuarantee + " ; " + kind),
        .request = "CHQ 003-000=25,50 006-000=F 007-000=" + kCpf,
        .steps = kConfirms + " ; responde inválido ; clica Retorna ; clica Encerra",
        .expected = "answer 255 Finalizado pelo Operador"});
}
// The two cheques, 1000 and 1550, add up to the 2550 typed first. The second one is the same CMC7
// with bank 001 in place of 341, so that a mix-up of the two would show. The account opening typed
// as 032010 is sent year first, as 201003.
TEST(Guarantee, OfSeveralCheques) {
  BadDays({.settings = Option("Lote",
               "CodigoTrn=124 ; TipoFuncao=2 ; CodigoRede=7 ; TipoSaida=3 ; ColetaQtdChq=1 ; opBanco=1 ; opAbertura=0 "
               "; opDemoPrazos=0"),
      .request = "CHQ 006-000=F 007-000=" + kCpf,
      .steps = "digita 2550\r\r2\r ; digita " + kCmc7 + "\r1000\r15062024\r001" + kCmc7.substr(3) +
               "\r1550\r15072024\r\r ; digita 032010\r1\r\r",
      .expected = R"(
        124 held 7|||2|3|2|52998224725|201003|1|2|341123450180001235123456789012|1000|15062024|001123450180001235123456789012|1550|15072024|
        answer 00 APROVADA
        CNF
        confirm 124:1)"});
}
// Here the POS gives the number of cheques, in 546-000, and the operator types just the list.
// Message 21 still has the cheque and the total of 2550 from the request, while the 112 repeats
// date, value, entry kind and CMC7 for both cheques, 1000 and 1550.
TEST(Guarantee, TheQueryTakesSeveralChequesForNoProducts) {
  GoodDay({.settings = Option("Garantia", kGuarantee + " ; ColetaQtdChq=1 ; ConsultarBin=1"),
      .request = kFromPos + " 546-000=2",
      .host = "21 field 10148 1",
      .steps = kConfirms + " ; digita " + kCmc7 + "\r1000\r15062024\r001" + kCmc7.substr(3) + "\r1550\r15072024\r\r",
      .expected = R"(
        21 10||5|341123450180001235||2550|||||1|||ENTRYMD:2|MAID:1|EMV:1|
        112 held 10||10|2|2550|2|52998224725|2|15062024|1000|0|341123450180001235123456789012|15072024|1550|0|001123450180001235123456789012|<pin 1234>24|
        answer 00 APROVADA
        CNF
        confirm 112:1)"});
}
// A cancellation names the guarantee by date and number, 14062024 and 4711, and then lists the
// numbers of its cheques. The 3 typed as a count decides how many are asked for, and it precedes
// 11, 22 and 33 in the message.
TEST(Guarantee, OfSeveralChequesIsCancelled) {
  BadDays({.settings = Option("Lote", "CodigoTrn=124 ; TipoFuncao=3 ; CodigoRede=7 ; TipoSaida=3 ; opBanco=1"),
      .request = "CHQ",
      .steps = "digita 14062024\r4711\r1\r" + kCpf + "\r0\r3\r ; digita 11\r22\r33\r\r ; " + kConfirms,
      .expected = R"(
        124 held 7|||3|3|2|52998224725|4711|14062024|0|3|11|22|33|
        answer 00 APROVADA
        CNF
        confirm 124:1)"});
}
// The refusal reaches the POS as it came, with none of the prompts that the same list of questions
// brings up for a guarantee.
TEST(Guarantee, ACancellationAnswersNoQuestions) {  // the answers would go with another consultation
  GoodDay({.settings = Option("Lote", "CodigoTrn=124 ; TipoFuncao=3 ; CodigoRede=45 ; opBanco=1"),
      .request = "CHQ",
      .host = "124 refuse 88 INFORME ; 124 record V SC ; 124 record 5 PERG:01,Renda,0,3,8;",
      .steps = "digita 14062024\r4711\r1\r" + kCpf + "\r0\r1\r11\r\r",
      .expected = "124 held 45|...\nanswer 88 INFORME"});
}
// The thirty-first of February is no date, so today's, 15062024, goes out in its place. The
// account 12345 and its digit 6 are sent as 123456, and the cheque number 123456 with the 7 behind
// it as 1234567.
TEST(Guarantee, IsCancelledByItsFirstLine) {
  GoodDay({.settings = Option("Cancela", "CodigoTrn=70 ; TipoFuncao=7 ; CodigoRede=10 ; opCmc7=1"),
      .request = "CHQ 012-000=4711 022-000=31022024",
      .steps = "digita 7\r001\r341\r1234\r12345\r6\r123456\r7\r\r",
      .expected = R"(
        112 held 10||10|7|2|001<04>341<04>1234<04>123456<04>1234567|4711|15062024|CHQ11:007|
        answer 00 APROVADA
        CNF
        confirm 112:1)"});
}
// The mark DIG: is taken off before sending, whereas the reader's signs are part of the line and
// go to the host unchanged. The short date 1406 is completed with the current year.
TEST(Guarantee, IsCancelledByTheCmc7OfThePos) {
  const std::pair<std::string, std::string> cases[] = {
      {"DIG:" + kCmc7, kCmc7},                                                       // its operator has typed it
      {"<34112345<0180001235>123456789012:", "<34112345<0180001235>123456789012:"},  // its reader sends the signs too
  };
  for (auto& [sent, line] : cases)
    GoodDay({.settings = Option("Cancela", "CodigoTrn=70 ; TipoFuncao=7 ; CodigoRede=10"),
        .request = "CHQ 005-000=" + sent + " 012-000=4711 022-000=1406",
        .steps = "digita 7\r\r",
        .expected =
            "112 held 10||10|7|0|" + line + "|4711|14062024|CHQ11:007|\nanswer 00 APROVADA\nCNF\nconfirm 112:1"});
}
// The entry is reached through the menu of special transactions even though habilitado=0 overrides
// the value that Option sets. The first line has no branch here: 108, then 555 with its digit 6,
// then 123456.
TEST(Guarantee, IsCancelledInVenezuela) {
  GoodDay({.settings = Option("Anula", "habilitado=0 ; CodigoTrn=70 ; TipoFuncao=7 ; CodigoRede=96 ; opCmc7=1") +
                       "ClienteTrn.ini [BOTOES_HABILITADOS] btTrnEspeciais=1 ; btCancGarantChequeBBVA=1",
      .request = "ADM 003-000=25,50 007-000=1234567 033-000=108 036-000=555 037-000=6 038-000=123456",
      .steps = "clica Outras ; clica 6 - ; digita 4711\r14062024\r12345\r108\r\r",
      .expected = R"(
        112 held 96||0|7|2550||1234567|||2550|2|108<04>5556<04>123456|4711|14062024|CHQ4:12345|
        answer 00 APROVADA
        CNF
        confirm 112:1)"});
}
// The network goes out as the section writes it, so 0096 keeps its zeros.
TEST(Guarantee, ARefusalInVenezuelaHasAReceipt) {
  GoodDay({.settings = Option("Garantia", "CodigoTrn=70 ; TipoFuncao=2 ; CodigoRede=0096"),
      .request = kFromPos,
      .host = "112 refuse 51 NEGADA ; 112 field 10247 SIN RESPUESTA@",
      .steps = kConfirms,
      .expected = R"(
        112 held 0096||0096|2|2550|2|52998224725|1|15062024|2550|0|341123450180001235123456789012||
        answer 51 NEGADA)",
      .then = [](const Seen& seen) {
        // A refusal would normally be just its code and text; here the answer must also hold a
        // receipt with its title and the host's own line.
        for (auto* line : {"AUTORIZACION DE CHEQUES", "SIN RESPUESTA"})
          EXPECT_NE(seen.answer.find(line), std::string::npos);
      }});
}

// ---- consultations

TEST(Consultation, WithAllThatCanBeTyped) {
  // Every optional input is used once, so a field that lands in the wrong place shows up. CONS2 is
  // the one service that is switched on, which makes the menu offer 02 and sends CHQ7:02. CHQ8 to
  // CHQ10 and RET come from the Cliente.ini keys and not from the keyboard. With tmCheque=7 the
  // number has six digits, 123456, and the 7 typed after it completes the seventh.
  BadDays({.settings =
               Option("Consulta",
                   "CodigoTrn=70 ; CodigoRede=10 ; Reservado=R ; ColetaQtdChq=1 ; opCompensacao=0 ; tmCheque=7 ; "
                   "UtilizaCampoC1=1 ; UtilizaCampoC2=1 ; opMenu=C:01;K:CONS1;D:Completa;C:02;K:CONS2;D:x:Simples;" +
                       kIssuer) +
               "ClienteTrn.ini [Consulta] CONS2=1 ; Cliente.ini [Consulta] RetornaDetalhesSCPC=S ; Historico=1 ; "
               "ConfigExtra=X ; DadosCliente=1",
      .request = "CHQ",
      .steps = "ve 02 - Simples ; digita \r\r ; clica Primeira Linha ; digita "
               "2550\r\r\r018\r341\r1234\r9\r12345\r6\r8\r123456\r7\r1\r" +
               kCpf + "\r" + kTypesIssuer + "\r",
      .expected = R"(
        112 10||R|1|2550|2|52998224725|1|15062024|2550|2|018<04>341<04>1234<04>123456<04>8<04>1234567||TELD:11|TEL:33334444|CHQ2:032010|CHQ3:JOSE|CHQ4:998|CHQ5:01021980|CHQ7:02|CHQ8:S|CHQ9:1|CHQ10:X|RET:1|FAC:77|CODAREA:21|CEP:01310100|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
}
TEST(Consultation, FourteenChequesFillTwoGrids) {
  std::string rows;
  // A row is number, C3, value and date. Fourteen rows of 1,00 add up to the 14,00 of the request.
  // Bank, branch, account and digit are typed once after the rows and repeated in the record of
  // each cheque, which ends in 1;0 for the first and 14;0 for the last.
  for (int i = 1; i <= 14; ++i) rows += std::to_string(i) + "\r0\r100\r15062024\r";
  GoodDay({.settings = Option("Consulta", kConsultation + " ; ColetaQtdChq=1 ; opCmc7=1 ; TipoEntChqManual=3"),
      .request = "CHQ 003-000=14,00 006-000=F 007-000=" + kCpf,
      .steps = "digita \r14\r ; digita " + rows + "\r ; digita 341\r1234\r555\r6\r\r",
      .expected = "112 "
                  "5||5|1|1400|2|52998224725|14|15062024|100|3|;341;1234;555;6;1;0|...;13;0|15062024|100|3|;341;1234;"
                  "555;6;14;0||\nanswer 00 CONSULTA REALIZADA",
      .held = 0});
}
TEST(Consultation, EachKindOfSectionSendsItsMessage) {
  // A row has the section's keys, the name of the form that must be created, and the message
  // expected for each way of entering the cheque.
  const struct {
    std::string keys, form, byCmc7, byFirstLine;
  } cases[] = {
      {"CodigoTrn=70 ; TipoFuncao=9 ; TrataEntradaCMC7=1", "FrmCon_ConSeq",
          "112 5||5|9|2550|2|52998224725|1|15062024|2550|1|" + kCmc7 +
              "||TELD:11|TEL:33334444|CHQ2:032010|CHQ3:JOSE|CHQ4:998|CHQ5:01021980|FAC:77|CODAREA:21|CEP:01310100|",
          "112 "
          "5||5|9|2550|2|52998224725|1|15062024|2550|3|;341;1234;5556;123456;||TELD:11|TEL:33334444|CHQ2:032010|CHQ3:"
          "JOSE|CHQ4:998|CHQ5:01021980|FAC:77|CODAREA:21|CEP:01310100|"},
      {"CodigoTrn=72 ; ColetaQtdChq=1", "FrmCon_Chq72",  // its message takes one cheque, so no number is asked
          "114 "
          "5||2550|F|52998224725|341|1234|0001235|15062024|1|0|CHQ1:4567890;1|TELD:11|TEL:33334444|CHQ2:032010|CHQ3:"
          "JOSE|CHQ4:998|CHQ5:01021980|CODAREA:21|",
          "114 "
          "5||2550|F|52998224725|341|1234|123456|15062024|1|0|CHQ1:555;6|TELD:11|TEL:33334444|CHQ2:032010|CHQ3:JOSE|"
          "CHQ4:998|CHQ5:01021980|CODAREA:21|"},
      {"CodigoTrn=74", "FrmCon_Chq74", "116 5||2550|3411234|0001235|F|52998224725|15062024|CODAREA:21|",
          "116 5||2550|3411234|123456|F|52998224725|15062024|CODAREA:21|"},
      {"CodigoTrn=78 ; TipoConsulta=4 ; EnviaCodigoRedeEspecial=1 ; UtilizaCampoCodOperador=1", "FrmCon_Chq78",
          "120 "
          "5||5|4|2|52998224725|2550|77||||15062024|||TELD:11|TEL:33334444|CHQ2:032010|CHQ3:JOSE|CHQ5:01021980|CMC7:"
          "1;" +
              kCmc7 + "|CODAREA:21|",
          "120 "
          "5||5|4|2|52998224725|2550|77|341|1234|123456|15062024|||TELD:11|TEL:33334444|CHQ1:555;6|CHQ2:032010|CHQ3:"
          "JOSE|CHQ5:01021980||CODAREA:21|"},
      {"CodigoTrn=240 ; ColetaQtdChq=1", "FrmCon_ChqF0",
          "240 5|||1|2550|2|52998224725|1|15062024|2550|0|" + kCmc7 + "|032010|11|33334444|CODAREA:21|",
          "240 5|||1|2550|2|52998224725|1|15062024|2550|3|;341;1234;555;6;12345;6|032010|11|33334444|CODAREA:21|"},
      {"CodigoTrn=124 ; TipoFuncao=1 ; TipoSaida=8", "FrmCon_Chq7C",
          "124 5|||1|8|2|52998224725|" + kCmc7 + "|2550|1|15062024|11|33334444|CODAREA:21|",
          "124 5|||1|8|2|52998224725|;341;1234;555;6;12345;6|2550|1|15062024|11|33334444|CODAREA:21|"},
  };
  for (auto& c : cases)
    for (bool cmc7 : {true, false})  // an option that takes the first line ignores the POS's CMC7
      GoodDay({.settings = Option("Rede",
                   c.keys + " ; CodigoRede=5 ; TipoEntChqManual=3 ; " + (cmc7 ? "opBanco=1" : "opCmc7=1") + kIssuer),
          .request = cmc7 ? "CHQ 003-000=25,50 006-000=F 007-000=" + kCpf : kFromPos,
          .steps = "digita \r" + (cmc7 ? kCmc7 : "341\r1234\r555\r6\r123456") + "\r" + kTypesIssuer + "\r",
          .expected = (cmc7 ? c.byCmc7 : c.byFirstLine) + "\nanswer 00 CONSULTA REALIZADA\n006-000 = F",
          .held = 0,
          .then = [&](const Seen& seen) { EXPECT_NE(seen.audit.find("Criou: " + c.form), std::string::npos); }});
}
// Message 114 takes the line apart: bank 341, branch 1234, number 0001235, and account 4567890;1
// from the last group. Message 112 sends it whole, with 0 in front when it was read and 1 when the
// mark DIG: says that it was typed.
TEST(Consultation, TakesTheCmc7AsThePosHasIt) {
  const std::string signs = "<34112345<0180001235>123456789012:";
  const std::tuple<std::string, std::string, std::string> cases[] = {
      {"CodigoTrn=72", signs, "114 5||2550|F|52998224725|341|1234|0001235|15062024|1|0|CHQ1:4567890;1|"},
      {"CodigoTrn=74", signs, "116 5||2550|3411234|0001235|F|52998224725|15062024|"},
      {"CodigoTrn=70 ; TrataEntradaCMC7=1", kCmc7, "112 5||5|1|2550|2|52998224725|1|15062024|2550|0|" + kCmc7 + "||"},
      {"CodigoTrn=70 ; TrataEntradaCMC7=1", "DIG:" + kCmc7,  // typed by its operator
          "112 5||5|1|2550|2|52998224725|1|15062024|2550|1|" + kCmc7 + "||"},
  };
  for (auto& [kind, sent, message] : cases)
    GoodDay({.settings = Option("Consulta", kind + " ; CodigoRede=5"),
        .request = "CHQ 003-000=25,50 006-000=F 007-000=" + kCpf + " 005-000=" + sent,
        .steps = kConfirms,
        .expected = message + "\nanswer 00 CONSULTA REALIZADA",
        .held = 0});
}
// Bank and branch share one column of the message, so the bank must come to exactly three digits
// or the branch would shift. 1 is filled up to 001, 0001 loses a zero, and 341-7 loses its check
// digit. The POS gets back the bank as it sent it.
TEST(Consultation, ABankKeepsItsColumnsInFrontOfItsBranch) {
  for (auto [bank, sent] :
      {std::pair<std::string, std::string>{"1", "001"}, {"0001", "001"}, {"341-7", "341"}, {"001-9", "001"}})
    GoodDay({.settings = Option("Consulta", "CodigoTrn=74 ; CodigoRede=5 ; opCmc7=1"),
        .request = "CHQ 003-000=25,50 006-000=F 007-000=" + kCpf + " 033-000=" + bank +
                   " 034-000=1234 036-000=555 037-000=6 038-000=123456",
        .steps = kConfirms,
        .expected = "116 5||2550|" + sent +
                    "1234|123456|F|52998224725|15062024|\nanswer 00 CONSULTA REALIZADA\n033-000 = " + bank,
        .held = 0});
}
TEST(Consultation, OfTheCdlShowsItsTextAndHandsOverItsRegisters) {
  // Builds one register as the host sends it. The expected answer takes substr(3) of it, because
  // the three leading characters are not handed over.
  auto entry = [](char fill, char more) { return "...002" + std::string(67, fill) + more; };
  // The registers are spread over two host records and numbered on across them: a is the first, b
  // the second, c the third. The piece that is cut short after b is not counted, so the total is 3
  // and 189-004 stays empty. The last record is text for the screen, shown without its closing
  // dot.
  GoodDay({.settings = Option("CDL", "CodigoTrn=70 ; CodigoRede=71"),
      .request = kFromPos,
      .host = "112 record * \\x12" + entry('a', '1') + entry('b', '1') + "...001cut ; 112 record * \\x12" +
              entry('c', '0') + " ; 112 record * \\x11NADA\\n\\nCONSTA.",
      .steps = kConfirms + " ; ve CONSTA ; sem CONSTA. ; clica Imprime",
      .expected = "112 ...\nanswer 00 CONSULTA REALIZADA\n190-000 = 3\n189-002 = " + entry('b', '1').substr(3) +
                  "\n189-003 = " + entry('c', '0').substr(3) + "\n189-004 =",
      .held = 0});
}

// ---- scanned cheques

const std::string kScanning = Option("ATP", "CodigoTrn=70 ; CodigoRede=191 ; TipoEntChqManual=4 ; TemDesfazimento=1");
// Leaves out the CMC7, as the scanner has to supply it.
const std::string kScanRequest = "CHQ 003-000=25,50 006-000=F 007-000=" + kCpf;
// `name` is the number of the scan that the section answers, and `front` and `rear` are the image
// sizes in bytes. A rear of -1 makes that image fail.
std::string Scans(const std::string& name, int front, int rear) {
  return "Scanner.ini [" + name + "] CMC7=" + kCmc7 + " ; Front=" + std::to_string(front) +
         " ; Rear=" + std::to_string(rear) + "\n";
}
TEST(ScannedCheque, GoesByteForByteAfterAScanThatFailed) {
  using namespace std::string_literals;
  // The first scan fails with code 17 and the next attempt must work without any trace of it. The
  // front of 513 bytes goes in parts of 256, 256 and 1, the rear of 512 in two of 256, which makes
  // the five 240 messages. The host's reply to the fifth holds the label that message 112 passes
  // on as ETIQ.
  BadDays({.before = {{.settings = kScanning + "Scanner.ini [1] Scan=17\n" + Scans("2", 513, 512) +
                                   Scans("3", 513, 512) + "ClienteTrn.ini [ATP] TamPacoteImagem=100 ; Dispositivo=5",
               .request = kScanRequest,
               .expected = "answer FF ERRO NA DIGITALIZACAO [17]"}},
      .request = kScanRequest,
      .host = "240:5 record V " + std::string(77, '0') + "ET4711999",
      .steps = kConfirms,
      .expected = R"(
        240 191||01|01|...
        240 191||01|01|...
        240 191||01|01|...
        240 191||01|02|...
        240 191||01|02|...
        112 held 191||191|1|2550|2|52998224725|1|15062024|2550|4|341123450180001235123456789012||ETIQ:ET4711|
        answer 00 APROVADA
        CNF
        confirm 112:1)",
      .then = [](const Seen& seen) {
        const std::string heads[] = {
            "\1\2\0\0\1\0\0\1"s, "\1\2\0\0\2\0\0\1"s, "\1\2\0\0\0\0\1\0"s, "\0\2\0\0\1\0\0\1"s, "\0\2\0\0\0\0\0\1"s};
        std::string sent[2], scanned[2];
        // The first three bodies belong to the front and the other two to the rear. The third has
        // a single image byte, and taking 256 there would bring in what follows it.
        for (int i = 0; i < 5; ++i) {
          EXPECT_EQ(seen.bodies.at(i).substr(11, 8), heads[i]) << i;
          sent[i > 2] += seen.bodies[i].substr(19, i == 2 ? 1 : 256);
        }
        // Rebuilds the scanner's pattern. It repeats after 251 bytes and not after 256, so a
        // swapped or doubled part is noticed: the front begins with 1, but its second part begins
        // with 257 % 251 = 6. The rear starts one higher, which tells the sides apart.
        for (int side : {0, 1})
          for (int i = 0; i < 513 - side; ++i) scanned[side] += char((1 + side + i) % 251);
        EXPECT_EQ(sent[0], scanned[0]);
        EXPECT_EQ(sent[1], scanned[1]);
        // After the failed scan the cheque is ejected and there is no image to free; after the
        // good one both images are freed before the close.
        EXPECT_EQ(seen.File("Scanner.log"), "open 0\nscan\neject\nclose\nopen 0\nscan\nfree\nfree\nclose\n");
        EXPECT_EQ(seen.audit.find(kCmc7), std::string::npos);
      }});
}
TEST(ScannedCheque, EveryFailureLeavesTheScannerClosed) {
  // `calls` is what the log must hold after the open. Both images are freed where both were
  // delivered and one where the rear is missing. If the open itself fails nothing follows, not
  // even a close. A front of 65537 bytes is still accepted, and 65538 is refused. CMC7= and
  // Close=7 are appended to the section that Scans has begun, so an empty CMC7 replaces the good
  // one.
  const struct {
    std::string script, refusal, calls;
  } cases[] = {
      {Scans("1", 65538, 1), "ERRO NA DIGITALIZACAO DA IMAGEM FRONTAL 2", "scan\nfree\nfree\nclose\n"},
      {Scans("1", 65537, -1), "ERRO NA DIGITALIZACAO DA IMAGEM DE TRAS 1", "scan\nfree\nclose\n"},
      {Scans("1", 1, 1) + "CMC7=", "ERRO NA DIGITALIZACAO DO CMC7", "scan\nfree\nfree\nclose\n"},
      {Scans("1", 1, 1) + "Close=7", "ERRO AO FECHAR SCANNER [7]", "scan\nfree\nfree\nclose\n"},
      {"Scanner.ini [1] Open=6", "ERRO AO ABRIR SCANNER [6]", ""},
  };
  for (auto& c : cases)
    GoodDay({.settings = kScanning + c.script,
        .request = kScanRequest,
        .expected = "answer FF " + c.refusal,
        .then = [&](const Seen& seen) { EXPECT_EQ(seen.File("Scanner.log"), "open 0\n" + c.calls); }});
  // Without the scanner's library the operator sees a message that names it, and the POS gets 255
  // instead of FF.
  GoodDay({.settings = kScanning,
      .without = {"ATPSAL.so"},
      .request = kScanRequest,
      .steps = "responde ATPSAL.dll",
      .expected = "answer 255 Finalizado pelo Operador"});
}

// ---- without a cheque

const std::string kTaxRequest = "CHQ 106-000=0 550-000=1 551-000=15062024 579-000=103000 580-000=2 595-000=3";
// The POS gets FF even though the host has accepted the query; the rates themselves come back in
// 204-000, without the trailing blank. When the host refuses, the POS gets a fixed text and not
// the host's code 05.
TEST(TaxTable, IsAnsweredAsARefusal) {
  GoodDay({.request = kTaxRequest,
      .host = "240 record * 3 TAXAS\\x20",
      .steps = "responde CONSULTA REALIZADA",
      .expected = R"(
        240 117|ADM:15062024;103000;1;;2;3;;;|0|
        answer FF CONSULTA REALIZADA
        204-000 = TAXAS)"});
  GoodDay({.request = kTaxRequest, .host = "240 refuse 05 ; 240 without D", .expected = R"(
        240 117|ADM:15062024;103000;1;;2;3;;;|0|
        answer FF Servico indisponível.)"});
}
// The number in 701-043 is passed on to the host as NSUTRIVO. A refusal can bring a new one, and
// the POS receives it together with the answer 05, as it does after an approval.
TEST(Cpf, CardContracting) {
  BadDays({.request = "CHQCONS 580-000=1 701-043=0000011506",
      .steps = "digita " + kCpf + "\r\r",
      .expected = R"(
        125 |ADM:15062024;103000;;;1;;;;|10|2|52998224725|NSUTRIVO:0000011506|
        answer 00 CONSULTA REALIZADA)",
      .held = 0});
  GoodDay({.request = "CHQCONS 580-000=1 006-000=F 007-000=" + kCpf,
      .host = "125 refuse 05 EM ANALISE ; 125 record 5 NSUTRIVO:0000021506;",
      .steps = kConfirms,
      .expected = R"(
        125 |ADM:15062024;103000;;;1;;;;|10|2|52998224725|
        answer 05 EM ANALISE
        006-000 = F
        701-043 = 0000021506)"});
}
TEST(Cpf, CreditApprovedInAdvance) {
  GoodDay({.request = "CONSCRED",
      .steps = "digita \r\r\r ; responde Valor de ; digita 5000\r\r\r ; responde documento ; digita " + kCpf + "\r\r",
      .expected = "240 ||100|1|52998224725|5000|\nanswer 00 CONSULTA REALIZADA",
      .held = 0});
  // With these keys neither value nor CPF goes out: both places in the message are empty, although
  // the POS has sent 1,00 and the operator has passed the CPF by with Enter.
  GoodDay({.settings = "ConsCred.ini [266] cpValorTrx=1 ; cpCPF=2",
      .request = "CONSCRED 003-000=1,00",
      .steps = "digita \r\r",
      .expected = "240 ||100|1|||\nanswer 00 CONSULTA REALIZADA",
      .held = 0});
}
TEST(Entries, RefuseWhatTheyCannotServe) {
  GoodDay({.request = "CHQ", .expected = "answer FF Consulta de Cheque Não Habilitada"});
  GoodDay({.request = "CHQ 106-000=0 551-000=15062024",
      .steps = "responde Hora Fiscal",
      .expected = "answer FF ...Hora Fiscal..."});
  GoodDay({.request = "CHQCONS", .steps = "responde Operador", .expected = "answer FF ...Código do Operador..."});
  // Nine digits are refused, while the ten of 0000011506 are accepted above.
  GoodDay(
      {.request = "CHQCONS 580-000=1 701-043=123456789", .expected = "answer FF Campo informado NSU Trivo inválido."});
  GoodDay({.settings = "ConsCred.ini [266] Habilitado=0",
      .request = "CONSCRED",
      .expected = "answer FF Transacao Nao Habilitada."});
  // This one is no refusal: the entry opens, and the operator leaves it at the choice of how to
  // enter the cheque, hence 255 instead of FF.
  GoodDay({.settings = Option("A", kConsultation),
      .request = "CHQ",
      .steps = "ve CMC-7 ; clica Encerra",
      .expected = "answer 255 Finalizado pelo Operador"});
}

}  // namespace
