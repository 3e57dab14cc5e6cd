// Shared objects by the names that settings and other libraries use, the version that each file carries, and the trace
// of what failed at a C border.
#include <dlfcn.h>
#include <fcntl.h>
#include <strings.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <map>

#include "platform/base/base.h"

SharedLibrary::SharedLibrary(std::string_view file) {
  std::string name(file);
  if (name.size() > 4 && strcasecmp(name.c_str() + name.size() - 4, ".dll") == 0)
    name.replace(name.size() - 4, 4, ".so");
  auto path = FindFile(name);
  if (path.empty()) {
    error = name + ": no such file";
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
