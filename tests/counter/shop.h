// The program folder of one day. It is this process's program folder too, for as long as the object lives.
#pragma once

#include "tests/counter/day.h"

namespace counter {

class Shop {
 public:
  explicit Shop(const Case&);
  ~Shop();
  Shop(const Shop&) = delete;

  bool keep = false;  // for somebody to look into
};

// The script with a line for each operation and for the card, which is taken out at once: waiting for that is real
// time.
Lines PinpadScript(const std::string& script);

}  // namespace counter
