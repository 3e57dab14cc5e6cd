// What every part of the program needs and none owns: the program folder, INI files, shared objects, file versions.
// File names come with either slash and in any letter case; ".\" in front means the program folder.
#pragma once

#include <chrono>
#include <cstdint>
#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/latin.h"
#include "platform/base/text.h"

std::string ProgramFolder();                        // of the running program, ends with '/'
std::string FindFile(std::string_view name);        // an existing file, or "" when there is none
std::string PathForWriting(std::string_view name);  // the same for a file that may not exist yet

using Date = std::chrono::year_month_day;
std::chrono::local_seconds Now();
Date Today();

void UseFolder(const std::string& folder);             // tests: the program folder is this one
void UseClock(std::chrono::local_seconds (*clock)());  // and the time is what this says

// Opened where it is needed, never kept: other programs change settings at any time. That costs little, since a file is
// split again only when it holds something else. Section and key names match in any letter case.
class IniFile {
 public:
  explicit IniFile(std::string_view file);  // a missing file is an empty one
  ~IniFile();                               // saves what was changed
  IniFile(const IniFile&) = delete;

  std::string Text(std::string_view section, std::string_view key, std::string_view fallback = {}) const;
  long long Number(std::string_view section, std::string_view key, long long fallback = 0) const;
  bool Flag(std::string_view section, std::string_view key, bool fallback = false) const;  // a number other than 0
  std::vector<std::string> Sections() const;                                               // in file order
  std::vector<std::string> Keys(std::string_view section) const;

  void Set(std::string_view section, std::string_view key, std::string_view value);
  void EraseKey(std::string_view section, std::string_view key);
  void EraseSection(std::string_view section);
  void Save();  // throws when the file cannot be written; the destructor only logs that

 private:
  struct Change {
    std::string section, key;  // no key: the whole section
    std::optional<std::string> value;
  };
  void Apply(Change change);
  std::string file_;
  std::shared_ptr<std::vector<struct IniLine>> lines_;  // with the changes; shared with other readers until the first
  std::vector<Change> changes_;                         // applied again to the file as it is when they are saved
};

class SharedLibrary {  // loaded by file name, unloaded by the destructor
 public:
  explicit SharedLibrary(std::string_view file);
  ~SharedLibrary();
  SharedLibrary(const SharedLibrary&) = delete;
  explicit operator bool() const { return handle_ != nullptr; }

  struct Symbol {
    void* address;
    template <class F>
    operator F*() const {
      return reinterpret_cast<F*>(address);
    }
  };
  Symbol Entry(const char* name) const;  // int (*open)(int) = library.Entry("Open"); null when it is missing
  std::string error;                     // why it was not loaded

 private:
  void* handle_ = nullptr;
};

// The version stands once in each deliverable, as a text that GetBuildInfo finds without loading the file.
#define FILE_VERSION(v)                                                  \
  namespace {                                                            \
  [[gnu::used, gnu::retain]] const char fileVersion[] = "@(#)versao=" v; \
  }
std::string GetBuildInfo(std::string_view file);  // "1.4.0.12 homologacao"; "0.0.0.0 " without one

// Around the body of every function that is exported with a C interface: no exception leaves the library.
void Trace(const char* function, const char* text);                  // names and numbers only, never card data
void TraceTo(void (*sink)(const char* function, const char* text));  // standard error until somebody takes it over
template <class F>
std::int16_t Border(const char* function, F work) noexcept {
  try {
    return static_cast<std::int16_t>(work());
  } catch (const std::exception& e) {
    Trace(function, e.what());
  } catch (...) {
    Trace(function, "unknown exception");
  }
  return -200;  // which every caller takes for a failure
}
