// Where the program's files are, and what time it is.
#include <dirent.h>
#include <strings.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <filesystem>

#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")

namespace fs = std::filesystem;

static std::string usedFolder;
static std::chrono::local_seconds (*usedClock)() = nullptr;

static std::string WithSlash(std::string folder) {
  if (!folder.ends_with('/')) folder += '/';
  return folder;
}
std::string ProgramFolder() {
  if (!usedFolder.empty()) return usedFolder;
  static const std::string folder = WithSlash(fs::read_symlink("/proc/self/exe").parent_path().string());
  return folder;
}
void UseFolder(const std::string& folder) { usedFolder = folder.empty() ? "" : WithSlash(fs::absolute(folder)); }

// ---- names in any letter case, with either slash

static std::string EntryInAnyCase(const std::string& folder, const std::string& name) {
  std::string found;
  if (DIR* entries = opendir(folder.empty() ? "." : folder.c_str())) {
    while (auto* entry = readdir(entries))
      if (strcasecmp(entry->d_name, name.c_str()) == 0 && (found.empty() || entry->d_name < found))
        found = entry->d_name;  // the first in order, so that two such names always give the same one
    closedir(entries);
  }
  return found;
}

// The path as far as it exists; `rest` is what is left of it, as it was written.
static std::string Resolve(std::string_view name, std::string& rest) {
  std::string path(name);
  std::replace(path.begin(), path.end(), '\\', '/');
  while (path.starts_with("./")) path.erase(0, 2);
  if (!path.starts_with('/')) path = ProgramFolder() + path;
  rest.clear();
  if (access(path.c_str(), F_OK) == 0) return path;

  std::string known = "/";
  for (std::size_t from = 1; from < path.size();) {
    auto to = std::min(path.find('/', from), path.size());
    auto part = path.substr(from, to - from);
    if (!part.empty()) {
      auto entry = access((known + part).c_str(), F_OK) == 0 ? part : EntryInAnyCase(known, part);
      if (entry.empty()) {
        rest = path.substr(from);
        return known;
      }
      known += entry;
      if (to < path.size()) known += '/';
    }
    from = to + 1;
  }
  return known;
}
std::string FindFile(std::string_view name) {
  std::string rest, known = Resolve(name, rest);
  return rest.empty() && !name.empty() ? known : "";
}
std::string PathForWriting(std::string_view name) {
  std::string rest, known = Resolve(name, rest);
  return known + rest;
}

// ---- the clock

std::chrono::local_seconds Now() {
  using namespace std::chrono;
  if (usedClock) return usedClock();
  std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  return local_seconds(seconds(now + local.tm_gmtoff));
}
Date Today() { return Date(std::chrono::floor<std::chrono::days>(Now())); }
void UseClock(std::chrono::local_seconds (*clock)()) { usedClock = clock; }
