// Seals the definitions for the program, and opens them again for whoever wants to read them.
#include <fstream>
#include <iostream>
#include <string>

#include "hostlink/built_in_keys.h"

int main(int count, char** arguments) {
  bool open = count == 4 && std::string(arguments[1]) == "--open";
  if (count != 3 && !open) {
    std::cerr << "seal SOURCE SEALED\nseal --open SEALED SOURCE\n";
    return 2;
  }
  std::ifstream from(arguments[count - 2], std::ios::binary);
  std::string text(std::istreambuf_iterator<char>(from), {});
  auto result =
      open ? hostlink::Open(hostlink::kDefinitionsKey, text) : hostlink::Seal(hostlink::kDefinitionsKey, text);
  if (!from || !result) {
    std::cerr << arguments[count - 2] << " cannot be " << (open ? "opened" : "read") << "\n";
    return 1;
  }
  std::ofstream to(arguments[count - 1], std::ios::binary);
  return to << *result && to.flush() ? 0 : 1;
}
