// Files as the money journals need them: what was written is visible at once, but outlives a power cut only after it
// was synced. The settlement touches files through this class alone, so that a test can stop it anywhere.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace hostlink {

class Disk {  // every function throws std::system_error when the system refuses
 public:
  virtual ~Disk() = default;
  virtual std::optional<std::string> Read(const std::string& file) = 0;     // nothing when there is no such file
  virtual void Write(const std::string& file, std::string_view data) = 0;   // a new file; not synced
  virtual void Sync(const std::string& file) = 0;                           // what the file holds
  virtual void SyncFolder(const std::string& folder) = 0;                   // what was renamed and deleted in it
  virtual void Rename(const std::string& from, const std::string& to) = 0;  // replaces `to`
  virtual void Delete(const std::string& file) = 0;                         // missing: no fault. A folder goes aside
  virtual std::vector<std::string> Files(const std::string& folder) = 0;    // names without the folder
};

class SystemDisk : public Disk {
 public:
  std::optional<std::string> Read(const std::string& file) override;
  void Write(const std::string& file, std::string_view data) override;
  void Sync(const std::string& file) override;
  void SyncFolder(const std::string& folder) override;
  void Rename(const std::string& from, const std::string& to) override;
  void Delete(const std::string& file) override;
  std::vector<std::string> Files(const std::string& folder) override;
};

std::string FolderOf(const std::string& file);  // ends with '/'
// On return the file holds `data` even after a power cut; until then it holds what it held before.
void Store(Disk& disk, const std::string& file, std::string_view data);

}  // namespace hostlink
