#include "pinpad/device/trace.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

namespace quelvo {

using std::chrono::days;
using std::chrono::local_days;

static std::string FileName(local_days day) {
  const Date date(day);
  char name[32];
  std::snprintf(name, sizeof name, "Quelvo.%04d%02u%02u.dmp", static_cast<int>(date.year()),
      static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()));
  return name;
}

void TraceCall(const char* name, std::initializer_list<Argument> arguments, int result, const std::string& trouble,
    bool waiting) try {
  std::string line = name;
  for (const char* separator = "("; const Argument& argument : arguments) {
    line += separator + argument.Traced();
    separator = ", ";
  }
  line += (arguments.size() ? ") = " : " = ") + std::to_string(result) + " " + trouble;

  static std::string last;
  if (waiting && line == last) return;
  last = line;
  const auto now = Now();
  const auto today = std::chrono::floor<days>(now);
  const std::chrono::hh_mm_ss time(now - today);
  char clock[16];
  std::snprintf(clock, sizeof clock, "%02d:%02d:%02d ", static_cast<int>(time.hours().count()),
      static_cast<int>(time.minutes().count()), static_cast<int>(time.seconds().count()));
  std::ofstream(PathForWriting(FileName(today)), std::ios::app) << clock << line << '\n';
} catch (...) {  // a sale goes on without its trace
}

void DeleteOldTraces() {
  const auto oldest = FileName(std::chrono::floor<days>(Now()) - days(7));
  std::error_code ignored;
  for (const auto& entry : std::filesystem::directory_iterator(ProgramFolder(), ignored)) {
    const auto name = entry.path().filename().string();
    const bool trace = name.size() == oldest.size() && name.starts_with("Quelvo.") && name.ends_with(".dmp") &&
                       name.find_first_not_of("0123456789", 7) == name.size() - 4;
    if (trace && name < oldest) std::filesystem::remove(entry.path(), ignored);
  }
}

}  // namespace quelvo
