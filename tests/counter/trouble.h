// What goes wrong by chance. The days have numbers, "host 17", and each is the same whenever it is lived again.
#pragma once

#include <optional>
#include <random>

#include "tests/counter/texts.h"

namespace counter {

class Trouble {
 public:
  enum Kind { kHost, kRequest, kOperator };
  Trouble(const std::string& day, std::size_t replies);  // as many as the good day has

  static bool IsOn(const std::string& day) { return KindOf(day).has_value(); }

  const Kind kind;
  // Both tell what they have done. Of the host's replies, given in turn, most stay as they are.
  std::string DamageReply(std::string& body);
  std::string DamageRequest(std::string& file);
  int Below(int limit) { return int(chance_() % unsigned(limit)); }

 private:
  static std::optional<Kind> KindOf(const std::string& day);
  std::string Damaged(const std::string& value);

  std::mt19937 chance_;
  int repliesBefore_;  // the first damaged one
};

}  // namespace counter
