// A disk for tests, on which the process can end at every step, the power can be cut, and a step can be refused.
#pragma once

#include <cerrno>
#include <functional>
#include <map>
#include <memory>
#include <system_error>

#include "hostlink/disk.h"

namespace hostlink {

struct ProcessEnds {};  // no std::exception, so that nobody goes on after it

// Everything that can be seen from outside is a step: of the disk, and of whoever else calls Next().
struct Steps {
  int count = 0;
  int last = 0;  // the process ends in the middle of this one; 0: never
  void Next() {
    if (++count == last) throw ProcessEnds{};
  }
};

class MemoryDisk : public Disk {
 public:
  explicit MemoryDisk(Steps& steps) : steps_(steps) {}

  int refusesFrom = 0, refusesTo = 0;  // numbers of steps; 0: none
  std::string refusesIn;               // files and folders whose names begin like this
  bool visible = false;                // what it refuses is done all the same, as far as anybody can see

  // What was not synced is gone. The names in a folder may have reached the disk without that, or not.
  void CutPower(const std::function<bool(const std::string& folder)>& namesAreKept) {
    Names left;
    for (auto& [name, file] : names_)
      if (namesAreKept(FolderOf(name))) left[name] = file;
    for (auto& [name, file] : synced_)
      if (!namesAreKept(FolderOf(name))) left[name] = file;
    for (auto& [name, file] : left) file->data = file->synced;
    names_ = synced_ = left;
  }

  std::optional<std::string> Read(const std::string& file) override {
    auto found = names_.find(file);
    return found == names_.end() ? std::nullopt : std::optional(found->second->data);
  }
  void Write(const std::string& file, std::string_view data) override {
    auto& entry = names_[file];
    if (!entry) entry = std::make_shared<File>();
    entry->data = data.substr(0, data.size() / 2);
    Step(file, [&] { entry->data = data; });
  }
  void Sync(const std::string& file) override {
    Step(file, [&] { names_.at(file)->synced = names_.at(file)->data; });
  }
  void SyncFolder(const std::string& folder) override {
    Step(folder, [&] {
      std::erase_if(synced_, [&](auto& entry) { return FolderOf(entry.first) == folder; });
      for (auto& entry : names_)
        if (FolderOf(entry.first) == folder) synced_.insert(entry);
    });
  }
  void Rename(const std::string& from, const std::string& to) override {
    Step(to, [&] {
      auto moved = names_.extract(from);
      if (!moved) throw std::system_error(ENOENT, std::generic_category(), from);
      names_[to] = moved.mapped();
    });
  }
  void Delete(const std::string& file) override {
    Step(file, [&] { names_.erase(file); });
  }
  std::vector<std::string> Files(const std::string& folder) override {
    std::vector<std::string> files;
    for (auto& [name, file] : names_)
      if (FolderOf(name) == folder) files.push_back(name.substr(folder.size()));
    return files;
  }

  std::optional<std::string> Take(const std::string& file) {  // as another process does it
    auto taken = names_.extract(file);
    return taken ? std::optional(taken.mapped()->data) : std::nullopt;
  }

 private:
  struct File {
    std::string data, synced;
  };
  using Names = std::map<std::string, std::shared_ptr<File>>;

  template <class Work>
  void Step(const std::string& name, Work work) {
    steps_.Next();
    bool refuses =
        refusesFrom && steps_.count >= refusesFrom && steps_.count <= refusesTo && name.starts_with(refusesIn);
    if (!refuses || visible) work();
    if (refuses) throw std::system_error(ENOSPC, std::generic_category(), "refused");
  }

  Steps& steps_;
  Names names_, synced_;
};

}  // namespace hostlink
