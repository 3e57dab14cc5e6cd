// The receipt of an answer: the host's lines in as many copies as wanted, and the last receipts for a reprint.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "hostlink/disk.h"

namespace hostlink {

class Receipts {
 public:
  explicit Receipts(Disk& disk) : disk_(disk) {}

  int copies = 0;            // 0: the lines as they are. Every message to the host brings the configured number back
  bool forRefusals = false;  // a refusal has a receipt too
  int responseCode = 255;    // of the host; a transaction is only kept for a later answer while it is 0

  void NewRequest();
  void NewMessage();

  using Lines = std::vector<std::string>;
  Lines Current(bool withPins) const;         // as the fields stand; none for a refusal, unless it has one too
  void Store(const std::string& reference);   // of an approved transaction, without its PINs
  void Undone(const std::string& reference);  // the receipt before it is the last one again
  std::optional<Lines> Last() const;

 private:
  Disk& disk_;
  std::string keptReference_;  // stored in this request, whose answer will replace it
};

}  // namespace hostlink
