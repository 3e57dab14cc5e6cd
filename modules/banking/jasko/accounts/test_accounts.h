// For tests: a bank that offers every service of an account, and the operator's steps that they share.
#pragma once

#include "modules/banking/jasko/test_records.h"

namespace jasko_test {

// `network` 805 has the second pinpad. The bank is 237, and its branches have a check digit.
inline std::string Accounts(const std::string& network = "805") {
  auto allows = [&](int type, const std::string& what) { return H(type, {{23, network}, {26, what}}); };
  return kKeys + Reply("1/00", {H(21, {{26, "2371"}})}) +
         Reply("3/00", {allows(7, "11"), allows(8, "11"), allows(9, "11"), allows(10, "111"), allows(19, "11"),
                           allows(20, "12"), allows(22, "33"), allows(29, "111"), allows(31, "003"),
                           allows(32, "007003"), H(25, {{25, network}, {28, "003003001014"}, {46, "001"}, {64, "001"}}),
                           H(26, {{62, Cents(50000)}, {74, Cents(1000000)}})});
}
inline const std::string kKeysOfGroup3 = Reply("3/00", {A({{1, "0300020011003020" + kKey}})});
inline std::string Stored(const std::string& record) { return "record * A" + record; }  // in the record store

inline const std::string kStripe = "[segundo] ; cartao tipo=00 ; senha digitos=4321";
inline const std::string kTypedAccount = "23\r4\r456\r7\r";  // behind a bank that is known
inline const std::string kCpf = "52998224725", kOtherCpf = "11144477735";
inline const std::string kLoads = "242 ||1|00|\n242 ||3|00|\n";
inline const std::string kGivenUp = "answer FF Finalizado pelo Operador";

}  // namespace jasko_test
