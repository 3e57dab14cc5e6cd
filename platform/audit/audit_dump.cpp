// Prints audit files as text, one record a line: time, type, text.
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "platform/audit/audit_file.h"
#include "platform/base/base.h"

static std::string Printable(const std::string& text) {  // a record is one line, and tells the terminal nothing
  std::string line;
  char code[5];
  for (char c : text) {
    bool control = std::uint8_t(c) < ' ' || c == 127;
    if (control) std::snprintf(code, sizeof code, "\\x%02X", unsigned(c));
    line += control ? std::string(code) : std::string(1, c);
  }
  return ToUtf8(line);
}

static bool Print(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  const std::string content{std::istreambuf_iterator<char>(in), {}};
  auto name = file.stem().string(), day = name.substr(name.size() < 8 ? 0 : name.size() - 8);
  if (!in || day.size() != 8 || day.find_first_not_of("0123456789") != day.npos) {
    std::fprintf(stderr, "%s: %s\n", file.c_str(), in ? "the name does not end in a date" : "cannot be read");
    return false;
  }
  audit::Reader reader(content, day);
  for (audit::Record record; reader.Next(record);)
    std::printf("%s %c %s\n", record.time.c_str(), record.type >= ' ' && record.type < 127 ? record.type : '-',
        Printable(record.text).c_str());
  if (reader.rest.empty()) return true;
  std::fprintf(stderr, "%s: %zu bytes at the end are no record\n", file.c_str(), reader.rest.size());
  return false;
}

int main(int count, char** names) {
  if (count < 2) {
    std::fprintf(stderr, "audit-dump FILE...   prints audit files (YYYYMMDD.aud): time, type, text\n");
    return 2;
  }
  bool good = true;
  for (int i = 1; i < count; ++i) good = Print(names[i]) && good;
  return good ? 0 : 1;
}
