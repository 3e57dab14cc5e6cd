// In place of the bridge to a pinpad on another machine: notes what it is asked, in the file BRIDGE_LOG.
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "pinpad/device/pernavo.h"

static int Note(const char* what, const char* first, const char* second = "") {
  std::FILE* log = std::fopen(std::getenv("BRIDGE_LOG"), "a");
  std::fprintf(log, "%s %s%s%s\n", what, first, *second ? " " : "", second);
  return std::fclose(log);
}

extern "C" int IniciaSarvel(decltype(PP_ConfiguraBiblioteca)* configure, const char* port, char* address) {
  Note("start", port, address);
  if (char* colon = std::strchr(address, ':')) *colon = 0;
  configure([](short, int, void*, void*, void*, char*) { return 0; },
      [](int code, const char* text) { return Note(code == 650 ? "650" : "651", text ? text : ""); });
  return 1;
}
