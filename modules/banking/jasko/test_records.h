// For tests: the host's records by position, as lines of the test host's script.
//
//   .host = Reply("1/00", {H(13, {{23, "001"}, {26, "1"}}), A({{6, "05"}})}) + Reply("1/16", {"refuse 51 NEGADA"})
#pragma once

#include <string>
#include <utility>
#include <vector>

namespace jasko_test {

using Columns = std::vector<std::pair<std::size_t, std::string>>;  // from position 1; blanks stand between them

inline std::string Record(std::string text, const Columns& columns) {
  for (auto& [position, value] : columns) {
    text.resize(std::max(text.size(), position - 1 + value.size()), ' ');
    text.replace(position - 1, value.size(), value);
  }
  return text;
}
// Positions count as the module does: behind the type, but with it in types 16, 17 and 25.
inline std::string RecordH(int type, const Columns& columns) {
  auto digits = std::to_string(100 + type).substr(1);
  return type == 16 || type == 17 || type == 25 ? Record(digits, columns) : digits + Record("", columns);
}
inline std::string H(int type, const Columns& columns) { return "record h " + RecordH(type, columns); }
inline std::string A(const Columns& columns) { return "record A " + Record("0000", columns); }
inline std::string Cents(long long amount) { return std::to_string(1'000'000'000'000 + amount).substr(1); }

// What the host does with message 242 of a group and sub-function: "1/33"; "1/33:2" is the second of them.
inline std::string Reply(std::string operation, const std::vector<std::string>& actions) {
  operation[operation.find('/')] = '|';
  std::string script;
  for (auto& action : actions) script += "242/" + operation + " " + action + "\n";
  return script;
}

// The keys for tracks and PINs, which the load of group 1 brings
inline const std::string kKey = "739152846093715824QZ";
inline const std::string kKeys = Reply("1/00", {H(16, {{28, "1003020" + kKey}}), H(17, {{28, "1003020" + kKey}})});

// ---- bills

inline const std::string kBill = "34199100000000123451101234567880057123457000",
                         kTypedBill = "34191101213456788005871234570001910000000012345";
// The host's answers about the n-th bill: its value, modes and forms of payment. Cash, cheque, debit, credit.
inline std::string Bill(int n, long long cents, const std::string& forms, const std::string& modes = "20002") {
  auto turn = ":" + std::to_string(n);
  return Reply("1/33" + turn, {A({{5, Cents(cents)}, {17, "20240620"}, {26, modes}})}) +
         Reply("1/32" + turn, {A({{5, Cents(cents)}, {17, forms}, {61, "11"}})});
}
// Cards are charged by their own modules, and the shop has a code of its own at the test host's network.
inline const std::string kOwnModules =
    Reply("1/00", {H(13, {{23, "237"}, {26, "1"}}), H(12, {{26, "299"}, {29, "00000777"}})});
inline const std::string kCardSale = "record V 000615103000000000042ESTABELECIMENTO";  // MMDD, document, establishment

// ---- the ways into the module. Settings continue with keys of [CorrespondenteBancario]: kBank + "SaqueCB=1"

inline const std::string kBank = "ClienteTrn.ini [BOTOES_HABILITADOS] btCorrespBancario=1 ; [CorrespondenteBancario] ";
inline const std::string kSupervisor = "digita ANA\r\r\r ; ";
inline const std::string kToAdminMenu = "clica Outras funções ; clica Pagamentos ; ";  // after the request "ADM"
inline const std::string kBillsOnly = kBank + "PagamentoCBFininvest=0 ; ";             // the menus press themselves
inline const std::string kCancellation = "CNC 378-000=1";  // the menus of the client press themselves, up to the login

}  // namespace jasko_test
