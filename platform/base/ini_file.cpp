// INI files. Several routines may have the same file open, and several programs: saving applies each one's own changes
// to what stands there.
#include <fcntl.h>
#include <strings.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <charconv>
#include <map>
#include <mutex>
#include <system_error>
#include <utility>

#include "platform/base/base.h"

struct IniLine {
  explicit IniLine(std::string whole) : text(std::move(whole)) {
    auto line = Trimmed(text);
    auto equals = line.find('=');
    if (line.starts_with('[')) {
      kind = kHeading;
      name_ = Place(line.substr(1, line.find(']') - 1));
    } else if (!line.starts_with(';') && equals != line.npos) {
      kind = kEntry;
      name_ = Place(line.substr(0, equals));
      value_ = Place(line.substr(equals + 1));
      if (auto value = Value(); value.size() >= 2 && value.front() == '"' && value.back() == '"')
        value_ = {value_.from + 1, value_.size - 2};
    }
  }
  bool operator==(const IniLine& other) const { return text == other.text; }

  std::string_view Name() const { return std::string_view(text).substr(name_.from, name_.size); }
  std::string_view Value() const { return std::string_view(text).substr(value_.from, value_.size); }
  bool Is(int wanted, std::string_view name) const {
    return kind == wanted && name_.size == name.size() &&
           (name.empty() || strncasecmp(Name().data(), name.data(), name.size()) == 0);
  }

  std::string text;
  enum { kOther, kHeading, kEntry } kind = kOther;

 private:
  struct Part {
    std::size_t from = 0, size = 0;
  };
  Part Place(std::string_view part) const {
    part = Trimmed(part);
    return {part.empty() ? 0 : std::size_t(part.data() - text.data()), part.size()};
  }
  Part name_, value_;
};

namespace {

using Lines = std::vector<IniLine>;

struct Range {
  std::size_t from, to;  // the lines behind the heading, up to the next one
};
std::optional<Range> FindSection(const Lines& lines, std::string_view section) {
  section = Trimmed(section);
  for (std::size_t i = 0; i < lines.size(); ++i) {
    if (!lines[i].Is(IniLine::kHeading, section)) continue;
    std::size_t end = i + 1;
    while (end < lines.size() && lines[end].kind != IniLine::kHeading) ++end;
    return Range{i + 1, end};
  }
  return {};
}
std::optional<std::size_t> FindKey(const Lines& lines, Range range, std::string_view key) {
  key = Trimmed(key);
  for (auto i = range.from; i < range.to; ++i)
    if (lines[i].Is(IniLine::kEntry, key)) return i;
  return {};
}

void SetValue(Lines& lines, const std::string& section, const std::string& key, const std::string& value) {
  bool quoted = Trimmed(value).size() != value.size() || (value.size() >= 2 && value[0] == '"' && value.back() == '"');
  auto line = key + "=" + (quoted ? '"' + value + '"' : value);
  std::erase_if(line, [](char c) { return c == '\n' || c == '\r'; });  // would begin an entry of its own
  auto range = FindSection(lines, section);
  if (!range) {
    lines.emplace_back("[" + section + "]");
    range = Range{lines.size(), lines.size()};
  }
  if (auto old = FindKey(lines, *range, key)) {
    lines[*old] = IniLine(std::move(line));
    return;
  }
  while (range->to > range->from && Trimmed(lines[range->to - 1].text).empty()) --range->to;
  lines.emplace(lines.begin() + long(range->to), std::move(line));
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

bool Read(const std::string& file, std::string& text) {  // false: it is there, and cannot be read to its end
  int in = open(file.c_str(), O_RDONLY | O_CLOEXEC);
  if (in < 0) return access(file.c_str(), F_OK) != 0;
  char part[16384];
  ssize_t size;
  while ((size = read(in, part, sizeof part)) > 0) text.append(part, std::size_t(size));
  close(in);
  return size == 0;
}

std::shared_ptr<Lines> Split(std::string_view text) {
  constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";  // some editors put it in front, and it hides a heading
  if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());
  auto lines = std::make_shared<Lines>();
  while (!text.empty()) {
    auto end = std::min(text.find('\n'), text.size());
    std::string line(text.substr(0, end));
    std::erase(line, '\0');  // a power cut leaves them
    if (line.ends_with('\r')) line.pop_back();
    lines->emplace_back(std::move(line));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return lines;
}
// Every look reads the file: neither its time nor its size tells of two changes within one tick of the clock. What
// costs is to split it, so the lines are kept for as long as the same text stands there.
std::shared_ptr<Lines> SplitOnce(const std::string& file, std::string text) {
  struct Kept {
    std::string text;
    std::shared_ptr<Lines> lines;
  };
  constexpr std::size_t kMost = 64;                      // more files than a shop has
  static auto& kept = *new std::map<std::string, Kept>;  // settings are read until the very end
  static std::mutex turn;
  const std::lock_guard guard(turn);
  if (kept.size() >= kMost && !kept.contains(file)) kept.clear();
  auto& last = kept[file];
  if (!last.lines || last.text != text) {
    last.lines = Split(text);
    last.text = std::move(text);
  }
  return last.lines;
}

class Turn {  // of one who saves a file in that folder. Another program that starts just now would write the same file
 public:
  // The lock is on a file of its own: a shop may lock the folder for good, so that the program runs only once.
  explicit Turn(const std::string& file)
      : lock_(open((file.substr(0, file.rfind('/') + 1) + ".~ini").c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0666)) {
    if (lock_ >= 0) flock(lock_, LOCK_EX);  // where locks are unknown it goes on without
  }
  ~Turn() {
    if (lock_ >= 0) close(lock_);
  }
  Turn(const Turn&) = delete;

 private:
  const int lock_;
};

void Write(const std::string& file, const Lines& lines) {
  std::string text;
  for (auto& line : lines) text += line.text + "\r\n";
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

IniFile::IniFile(std::string_view file) : file_(PathForWriting(file)) {
  std::string text;
  Read(file_, text);
  lines_ = SplitOnce(file_, std::move(text));
}
IniFile::~IniFile() {
  try {
    Save();
  } catch (const std::exception& e) {
    Trace("IniFile", e.what());
  }
}

std::string IniFile::Text(std::string_view section, std::string_view key, std::string_view fallback) const {
  auto range = FindSection(*lines_, section);
  auto line = range ? FindKey(*lines_, *range, key) : std::nullopt;
  return std::string(line ? (*lines_)[*line].Value() : fallback);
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
  for (auto& line : *lines_)
    if (line.kind == IniLine::kHeading) names.emplace_back(line.Name());
  return names;
}
std::vector<std::string> IniFile::Keys(std::string_view section) const {
  std::vector<std::string> names;
  if (auto range = FindSection(*lines_, section))
    for (auto i = range->from; i < range->to; ++i)
      if (auto& line = (*lines_)[i]; line.kind == IniLine::kEntry) names.emplace_back(line.Name());
  return names;
}

void IniFile::Apply(Change change) {
  if (lines_.use_count() > 1) lines_ = std::make_shared<Lines>(*lines_);  // the others keep what they read
  if (change.value)
    SetValue(*lines_, change.section, change.key, *change.value);
  else
    Erase(*lines_, change.section, change.key);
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
  auto changes = std::exchange(changes_, {});
  Turn turn(file_);
  std::string text;
  if (!Read(file_, text)) throw std::runtime_error(file_ + " cannot be read, so it is not written");
  const auto before = lines_ = SplitOnce(file_, std::move(text));
  for (auto& change : changes) Apply(std::move(change));
  changes_.clear();
  if (*lines_ != *before) Write(file_, *lines_);
}
