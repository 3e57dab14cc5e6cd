#include "tests/counter/texts.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "platform/base/base.h"

namespace counter {

Lines Split(std::string_view text, std::string_view at) {
  Lines parts;
  while (!text.empty()) {
    auto end = std::min(text.find(at), text.size());
    parts.emplace_back(text.substr(0, end));
    text.remove_prefix(std::min(end + at.size(), text.size()));
  }
  return parts;
}
Lines LinesOf(std::string text) {
  Lines lines;
  for (auto& line : Split(Replaced(std::move(text), " ; ", "\n")))
    if (auto trimmed = Trimmed(line, " "); !trimmed.empty()) lines.emplace_back(trimmed);
  return lines;
}
std::string Joined(const Lines& lines, const std::string& indent) {
  std::string text;
  for (auto& line : lines) text += indent + line + "\n";
  return text;
}
std::string Replaced(std::string text, std::string_view what, std::string_view by) {
  for (auto at = text.find(what); at != text.npos; at = text.find(what, at + by.size()))
    text.replace(at, what.size(), by);
  return text;
}
bool Contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

bool Matches(std::string_view pattern, std::string_view text) {
  constexpr std::string_view kAny = "...";
  auto open = pattern.find(kAny);
  if (open == pattern.npos || pattern == text) return pattern == text;
  if (!text.starts_with(pattern.substr(0, open))) return false;
  for (auto from = open; from <= text.size(); ++from)
    if (Matches(pattern.substr(open + kAny.size()), text.substr(from))) return true;
  return false;
}

bool BeginsWithLineName(std::string_view text) {
  auto digits = [&](std::size_t from) { return text.substr(from, 3).find_first_not_of("0123456789") == text.npos; };
  return text.size() >= 7 && digits(0) && text[3] == '-' && digits(4);
}
std::string LineOf(const std::string& file, const std::string& name) {
  for (auto& line : Split(file))
    if (line.starts_with(name + " = ")) return line.substr(name.size() + 3);
  return "";
}

std::string Get(const std::string& file) {
  std::ostringstream content;
  content << std::ifstream(FindFile(file), std::ios::binary).rdbuf();
  return content.str();
}
void Put(const std::string& file, const std::string& content) {
  std::filesystem::path path = PathForWriting(file);
  std::filesystem::create_directories(path.parent_path());
  if (std::filesystem::is_symlink(path)) std::filesystem::remove(path);  // or the build's own file would be written
  std::ofstream(path, std::ios::binary) << content;
}
bool Exists(const std::string& file) { return std::filesystem::exists(ProgramFolder() + file); }

}  // namespace counter
