// Shared objects by the names that settings and other libraries use, the version that each file carries, and the trace
// of what failed at a C border.
#include <dlfcn.h>
#include <fcntl.h>
#include <link.h>
#include <strings.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>
#include <fstream>
#include <map>

#include "platform/base/base.h"

// The system loads half a file, too, and ends the program when it comes to the missing half.
static bool IsCutOff(const std::string& path) {
  std::ifstream in(path, std::ios::binary | std::ios::ate);
  auto size = std::size_t(in.tellg());
  auto read = [&](std::size_t from, auto& part) {
    in.seekg(std::streamoff(from));
    return bool(in.read(reinterpret_cast<char*>(&part), sizeof part));
  };
  ElfW(Ehdr) head;
  if (!read(0, head) || std::memcmp(head.e_ident, ELFMAG, SELFMAG) != 0) return false;  // the system says what it is
  ElfW(Phdr) part;
  for (unsigned i = 0; i < head.e_phnum; ++i)
    if (!read(head.e_phoff + i * sizeof part, part) || part.p_offset + part.p_filesz > size) return true;
  return false;
}

SharedLibrary::SharedLibrary(std::string_view file) {
  std::string name(file);
  if (name.size() > 4 && strcasecmp(name.c_str() + name.size() - 4, ".dll") == 0)
    name.replace(name.size() - 4, 4, ".so");
  auto path = FindFile(name);
  if (path.empty()) {
    error = name + ": no such file";
    return;
  }
  if (IsCutOff(path)) {
    error = path + ": the file is cut off";
    return;
  }
  handle_ = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);  // now: a missing function must not show in mid-sale
  if (!handle_) error = dlerror();
}
SharedLibrary::~SharedLibrary() {
  if (handle_) dlclose(handle_);
}
SharedLibrary::Symbol SharedLibrary::Entry(const char* name) const {
  return {handle_ ? dlsym(handle_, name) : nullptr};
}

// ---- versions

static std::string VersionIn(const std::string& path, std::size_t size) {
  std::string mark = "@(#)ver";
  mark += "sao=";  // in two halves, or this library would find its own copy
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0 || size == 0) return {};
  void* content = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
  close(file);
  if (content == MAP_FAILED) return {};
  std::string_view text(static_cast<const char*>(content), size);
  std::string version;
  if (auto found = text.find(mark); found != text.npos) {
    text.remove_prefix(found + mark.size());
    version = text.substr(0, std::min(text.find('\0'), std::size_t{64}));
  }
  munmap(content, size);
  return version;
}
std::string GetBuildInfo(std::string_view file) {
  struct Known {
    timespec changed;
    std::string version;
  };
  static std::map<std::pair<dev_t, ino_t>, Known> known;  // forms ask at every creation

  std::string name(file);
  if (name.size() > 4 && strcasecmp(name.c_str() + name.size() - 4, ".dll") == 0)
    name.replace(name.size() - 4, 4, ".so");
  auto path = FindFile(name);
  if (path.empty()) path = FindFile("Modulos/" + name);
  struct stat now {};
  if (path.empty() || stat(path.c_str(), &now) != 0) return "0.0.0.0 ";
  auto& entry = known[{now.st_dev, now.st_ino}];
  if (entry.changed.tv_sec != now.st_mtim.tv_sec || entry.changed.tv_nsec != now.st_mtim.tv_nsec)
    entry = {now.st_mtim, VersionIn(path, std::size_t(now.st_size))};
  return entry.version.empty() ? "0.0.0.0 " : entry.version;
}

// ---- trace

static void ToStandardError(const char* function, const char* text) {
  std::fprintf(stderr, "%s: %s\n", function, text);
}
static void (*sink)(const char*, const char*) = ToStandardError;
void Trace(const char* function, const char* text) { sink(function, text); }
void TraceTo(void (*newSink)(const char* function, const char* text)) { sink = newSink ? newSink : ToStandardError; }
