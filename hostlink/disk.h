// Files as the money journals need them: what was written is visible at once, but outlives a power cut only after it
// was synced. The settlement does nothing to a file but through this class, so that a test can stop it anywhere.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace hostlink {

// Every function throws std::system_error when the system refuses.
class Disk {
 public:
  virtual ~Disk() = default;
  virtual std::optional<std::string> Read(const std::string& file) = 0;    // nothing when there is no such file
  virtual void Write(const std::string& file, std::string_view data) = 0;  // the whole file; not synced
  virtual void Sync(const std::string& file) = 0;
  virtual void SyncFolder(const std::string& folder) = 0;                   // names: what was renamed and deleted in it
  virtual void Rename(const std::string& from, const std::string& to) = 0;  // replaces `to`
  virtual void Delete(const std::string& file) = 0;                         // a missing file is no fault
  virtual std::vector<std::string> Files(const std::string& folder) = 0;    // names without the folder
};

}  // namespace hostlink
