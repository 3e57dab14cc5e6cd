// What differs from shop to shop: "Cliente.ini", which is the client program's and only read here, and "Kalvor.ini",
// which holds what must not get into the audit.
#pragma once

#include <string>
#include <vector>

#include "hostlink/link.h"

namespace hostlink {

struct PosFiles {  // full names; what exists is found in any letter case
  std::string request, answer, status;
};

struct Settings {
  std::string terminal, company, version;
  std::vector<PosFiles> posFiles;  // the usual ones, then the auxiliary ones when a shop has them
  Line line;
  Key fileKey{}, pinKey{};
  int receiptCopies = 0;         // 0: as the host sends them
  bool answersAreTaken = true;   // the POS deletes an answer once it has read it
  std::string openingPrefix[2];  // sent with the next terminal opening
};
extern Settings settings;

bool ReadSettings(const std::string& file);  // "Cliente.ini"; false when it cannot be read
void ReadKeys();                             // throws std::runtime_error when one of them is none
void KeepOpeningPrefix(int which, const std::string& text);

}  // namespace hostlink
