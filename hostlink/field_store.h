// The data of a transaction: numbered fields, each a list of byte strings. It lives as long as the process. Results are
// those of hostlink/kalvor.h.
#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "hostlink/wiped_memory.h"

namespace hostlink {

class FieldStore {
 public:
  int Write(unsigned id, unsigned occurrence, std::string_view value);   // fills a gap in front of it with empty values
  int Read(unsigned id, unsigned occurrence, std::string& value) const;  // gives the number of occurrences behind it
  int Read(unsigned id, unsigned occurrence, std::string_view& value) const;  // good until the next write
  int Clear(unsigned id);                                                     // every occurrence
  std::string Text(unsigned id, unsigned occurrence = 0) const;               // up to the first zero byte
  std::string_view Value(unsigned id, unsigned occurrence = 0) const;         // all of it; "" when absent
  std::size_t Count(unsigned id) const;
  unsigned Number(unsigned id) const;  // 0 when the text is none
  bool Success() const;                // field 1009: one or more "0" and nothing else

  // What the host sent when the terminal was opened. Requests begin with it, and the records of C and R come back with
  // every message.
  using Base = std::map<unsigned, std::vector<std::string>>;
  void SetBase(Base base) { base_ = std::move(base); }

  void Begin();       // all but static fields are emptied; then the base
  void NewRequest();  // the same, and no sale is known any more
  void ClearReply();  // what a reply fills; then C and R of the base
  // What a reply says, by field. On the lines of the POS stands what is asked for: there a transaction that the host
  // holds may change everything, and any other reply only fills in what is empty, or corrects what such a reply has
  // filled in and nobody has written since. Terms of payment it never names.
  void Take(const Base& reply, bool holds);
  // Once all that the host held is undone, what the POS would be told of it goes, unless something else stands there.
  void ForgetSales();
  void WipeSecrets();  // when a request has been answered

 private:
  using Values = std::vector<SecretText, WipedMemory<SecretText>>;
  static void Empty(Values& values);
  void Restore(unsigned id, const std::vector<std::string>& values);

  std::unordered_map<unsigned, Values> fields_;
  Base base_, sales_;        // sales_: what the host has said of those that it holds
  std::set<unsigned> told_;  // lines of the POS that are as the reply to a question has filled them
};

extern FieldStore fields;

}  // namespace hostlink
