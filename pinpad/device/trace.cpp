#include "pinpad/device/trace.h"

#include <ctime>
#include <filesystem>
#include <fstream>

namespace quelvo {

static std::string Format(const char* format, std::chrono::local_seconds when) {
  const std::time_t seconds = when.time_since_epoch().count();
  char text[32];
  std::strftime(text, sizeof text, format, std::gmtime(&seconds));
  return text;
}
static constexpr auto kFile = "Quelvo.%Y%m%d.dmp";

void TraceCall(const char* name, std::initializer_list<Argument> arguments, int result, const std::string& trouble,
    bool waiting) try {
  std::string line = name;
  for (const char* separator = "("; const Argument& argument : arguments) {
    line += separator + argument.Traced();
    separator = ", ";
  }
  line += (arguments.size() ? ") = " : " = ") + std::to_string(result) + (trouble.empty() ? "" : ", " + trouble);

  static std::string& last = *new std::string;  // may be called until the very end of the program
  if (waiting && line == last) return;
  last = line;
  std::ofstream(PathForWriting(Format(kFile, Now())), std::ios::app) << Format("%T ", Now()) << line << '\n';
} catch (...) {  // a sale goes on without its trace
}

void DeleteOldTraces() {
  const auto oldest = Format(kFile, Now() - std::chrono::days(7));
  std::error_code ignored;
  for (const auto& entry : std::filesystem::directory_iterator(ProgramFolder(), ignored)) {
    const auto name = entry.path().filename().string();
    const bool trace = name.size() == oldest.size() && name.starts_with("Quelvo.") && name.ends_with(".dmp") &&
                       name.find_first_not_of("0123456789", 7) == name.size() - 4;
    if (trace && name < oldest) std::filesystem::remove(entry.path(), ignored);
  }
}

}  // namespace quelvo
