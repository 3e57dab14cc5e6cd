// A checkout whose modules are a probe that answers how it was called.
#pragma once

#include "tests/process/checkout.h"

namespace client {

class ProbeCheckout : public Checkout {
 protected:
  ProbeCheckout() : Checkout(PROBE) {}

  void Module(const std::string& network, const std::string& file) {  // the probe, under a name of its own
    std::filesystem::create_symlink(PROBE, folder + "Modulos/" + file);
    Set("Modulo.ini", network.c_str(), {{"Modulo", "Modulos\\" + file}});
  }
};

}  // namespace client
