// Pictures of the screens of a good day, when COUNTER_PICTURES names a folder for them. Only then is Qt loaded.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "platform/forms/forms.h"

namespace counter {

class Pictures {
 public:
  // From now on each screen is drawn as it appears, "Suite.Test-03-FrmX.png", and as the operator left it,
  // "...-FrmX-last.png". What cannot be read on one is a fault of the day.
  void Begin();
  void Take(bool onlyNew = false);

  static inline int cases = 0;  // that this test has begun; it counts in the names from the second on

 private:
  std::string prefix_, screen_, text_;
  const ui::Form* form_ = nullptr;
  int count_ = 0;
  void (*inspect_)(std::vector<std::string>& flaws) = nullptr;
  std::set<std::string> told_;  // flaws
  ui::Form clock_;
  ui::Timer timer_{clock_, 40, [this] { Take(true); }};  // for what is shown while the pinpad works
};

}  // namespace counter
