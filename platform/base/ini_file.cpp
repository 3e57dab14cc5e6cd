// INI files. Several routines may have the same file open, and several programs: saving applies each one's own changes
// to what stands there.
#include <fcntl.h>
#include <strings.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <charconv>
#include <fstream>
#include <system_error>

#include "platform/base/base.h"

namespace {

using Lines = std::vector<std::string>;

bool Same(std::string_view a, std::string_view b) {
  return a.size() == b.size() && (a.empty() || strncasecmp(a.data(), b.data(), a.size()) == 0);
}
bool IsHeading(std::string_view line, std::string_view& name) {
  line = Trimmed(line);
  if (!line.starts_with('[')) return false;
  name = Trimmed(line.substr(1, line.find(']') - 1));
  return true;
}
bool IsEntry(std::string_view line, std::string_view& key, std::string_view& value) {
  line = Trimmed(line);
  auto equals = line.find('=');
  if (line.starts_with(';') || line.starts_with('[') || equals == line.npos) return false;
  key = Trimmed(line.substr(0, equals));
  value = Trimmed(line.substr(equals + 1));
  if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
  return true;
}

struct Range {
  std::size_t from, to;  // the lines behind the heading, up to the next one
};
std::optional<Range> FindSection(const Lines& lines, std::string_view section) {
  std::string_view name;
  for (std::size_t i = 0; i < lines.size(); ++i) {
    if (!IsHeading(lines[i], name) || !Same(name, Trimmed(section))) continue;
    std::size_t end = i + 1;
    while (end < lines.size() && !IsHeading(lines[end], name)) ++end;
    return Range{i + 1, end};
  }
  return {};
}
std::optional<std::size_t> FindKey(const Lines& lines, Range range, std::string_view key) {
  std::string_view name, value;
  for (auto i = range.from; i < range.to; ++i)
    if (IsEntry(lines[i], name, value) && Same(name, Trimmed(key))) return i;
  return {};
}

void SetValue(Lines& lines, const std::string& section, const std::string& key, const std::string& value) {
  bool quoted = Trimmed(value).size() != value.size() || (value.size() >= 2 && value[0] == '"' && value.back() == '"');
  auto line = key + "=" + (quoted ? '"' + value + '"' : value);
  std::erase_if(line, [](char c) { return c == '\n' || c == '\r'; });  // would begin an entry of its own
  auto range = FindSection(lines, section);
  if (!range) {
    lines.push_back("[" + section + "]");
    range = Range{lines.size(), lines.size()};
  }
  if (auto old = FindKey(lines, *range, key)) {
    lines[*old] = line;
    return;
  }
  while (range->to > range->from && Trimmed(lines[range->to - 1]).empty()) --range->to;
  lines.insert(lines.begin() + long(range->to), line);
}
void Erase(Lines& lines, const std::string& section, const std::string& key) {
  while (auto range = FindSection(lines, section)) {
    if (key.empty()) {
      lines.erase(lines.begin() + long(range->from) - 1, lines.begin() + long(range->to));
    } else if (auto old = FindKey(lines, *range, key)) {
      lines.erase(lines.begin() + long(*old));
    } else {
      return;
    }
  }
}

bool Read(const std::string& file, Lines& lines) {  // false: it is there, and cannot be read to its end
  std::ifstream in(file, std::ios::binary);
  for (std::string line; std::getline(in, line);) {
    if (line.ends_with('\r')) line.pop_back();
    lines.push_back(line);
  }
  return in.is_open() ? !in.bad() : access(file.c_str(), F_OK) != 0;
}

class Turn {  // of one who saves a file in that folder. Another program that starts just now would write the same file
 public:
  explicit Turn(const std::string& file)
      : folder_(open(file.substr(0, file.rfind('/') + 1).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    if (folder_ >= 0) flock(folder_, LOCK_EX);  // where locks are unknown it goes on without
  }
  ~Turn() {
    if (folder_ >= 0) close(folder_);
  }
  Turn(const Turn&) = delete;

 private:
  const int folder_;
};

void Write(const std::string& file, const Lines& lines) {
  std::string text;
  for (auto& line : lines) text += line + "\r\n";
  auto fail = [&] { throw std::system_error(errno, std::generic_category(), file); };

  struct stat old {};
  mode_t mode = stat(file.c_str(), &old) == 0 ? old.st_mode & 0777 : 0666;
  auto temporary = file + ".~ini";
  unlink(temporary.c_str());
  int out = open(temporary.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
  if (out < 0) fail();
  bool good = write(out, text.data(), text.size()) == ssize_t(text.size()) && fsync(out) == 0;
  good = close(out) == 0 && good;
  if (good && rename(temporary.c_str(), file.c_str()) == 0) return;
  int reason = errno;
  unlink(temporary.c_str());
  errno = reason;
  fail();
}

}  // namespace

IniFile::IniFile(std::string_view file) : file_(PathForWriting(file)) { Read(file_, lines_); }
IniFile::~IniFile() {
  try {
    Save();
  } catch (const std::exception& e) {
    Trace("IniFile", e.what());
  }
}

std::string IniFile::Text(std::string_view section, std::string_view key, std::string_view fallback) const {
  auto range = FindSection(lines_, section);
  auto line = range ? FindKey(lines_, *range, key) : std::nullopt;
  if (!line) return std::string(fallback);
  std::string_view name, value;
  IsEntry(lines_[*line], name, value);
  return std::string(value);
}
long long IniFile::Number(std::string_view section, std::string_view key, long long fallback) const {
  auto text = Text(section, key);
  if (text.starts_with('+')) text.erase(0, 1);
  long long number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? number : fallback;
}
bool IniFile::Flag(std::string_view section, std::string_view key, bool fallback) const {
  return Number(section, key, fallback) != 0;
}

std::vector<std::string> IniFile::Sections() const {
  std::vector<std::string> names;
  std::string_view name;
  for (auto& line : lines_)
    if (IsHeading(line, name)) names.emplace_back(name);
  return names;
}
std::vector<std::string> IniFile::Keys(std::string_view section) const {
  std::vector<std::string> names;
  std::string_view name, value;
  if (auto range = FindSection(lines_, section))
    for (auto i = range->from; i < range->to; ++i)
      if (IsEntry(lines_[i], name, value)) names.emplace_back(name);
  return names;
}

void IniFile::Apply(Change change) {
  auto apply = [&](Lines& lines) {
    if (change.value)
      SetValue(lines, change.section, change.key, *change.value);
    else
      Erase(lines, change.section, change.key);
  };
  apply(lines_);
  changes_.push_back(std::move(change));
}
void IniFile::Set(std::string_view section, std::string_view key, std::string_view value) {
  Apply({std::string(section), std::string(key), std::string(value)});
}
void IniFile::EraseKey(std::string_view section, std::string_view key) {
  if (!Trimmed(key).empty()) Apply({std::string(section), std::string(key), {}});
}
void IniFile::EraseSection(std::string_view section) { Apply({std::string(section), {}, {}}); }

void IniFile::Save() {
  if (changes_.empty()) return;
  auto changes = std::move(changes_);
  changes_.clear();
  Turn turn(file_);
  Lines before;
  if (!Read(file_, before)) throw std::runtime_error(file_ + " cannot be read, so it is not written");
  lines_ = before;
  for (auto& change : changes) Apply(std::move(change));
  changes_.clear();
  if (lines_ != before) Write(file_, lines_);
}
