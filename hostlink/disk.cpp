#include "hostlink/disk.h"

#include <dirent.h>
#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <system_error>

namespace hostlink {

static void Check(bool good, const std::string& name) {
  if (!good) throw std::system_error(errno, std::generic_category(), name);
}

namespace {
class Handle {
 public:
  Handle(const std::string& name, int flags) : number(open(name.c_str(), flags | O_CLOEXEC, 0666)) {}
  ~Handle() {
    if (number >= 0) close(number);
  }
  Handle(const Handle&) = delete;
  const int number;
};
}  // namespace

std::optional<std::string> SystemDisk::Read(const std::string& file) {
  Handle in(file, O_RDONLY);
  if (in.number < 0 && errno == ENOENT) return {};
  Check(in.number >= 0, file);
  std::string data;
  char block[32768];
  ssize_t size;
  while ((size = read(in.number, block, sizeof block)) > 0) data.append(block, std::size_t(size));
  Check(size == 0, file);
  return data;
}

void SystemDisk::Write(const std::string& file, std::string_view data) {
  Delete(file);  // others may write into the POS's folders: a link of theirs would lead to the journals
  Handle out(file, O_WRONLY | O_CREAT | O_EXCL);
  Check(out.number >= 0, file);
  while (!data.empty()) {
    auto size = write(out.number, data.data(), data.size());
    Check(size > 0, file);
    data.remove_prefix(std::size_t(size));
  }
}

void SystemDisk::Sync(const std::string& file) {
  Handle handle(file, O_RDONLY);
  Check(handle.number >= 0 && fsync(handle.number) == 0, file);
}

void SystemDisk::SyncFolder(const std::string& folder) {
  Handle handle(folder, O_RDONLY | O_DIRECTORY);
  // Some file servers know no syncing of folders; what they hold cannot be made safer then.
  Check(handle.number >= 0 && (fsync(handle.number) == 0 || errno == EINVAL), folder);
}

void SystemDisk::Rename(const std::string& from, const std::string& to) {
  Check(rename(from.c_str(), to.c_str()) == 0, from);
}

void SystemDisk::Delete(const std::string& file) {
  if (unlink(file.c_str()) == 0 || errno == ENOENT) return;
  Check(errno == EISDIR, file);
  auto aside = file + ".bad-XXXXXX";  // a folder would hold the name for ever
  Check(mkdtemp(aside.data()) != nullptr, file);
  if (rename(file.c_str(), aside.c_str()) == 0) return;
  int reason = errno;
  rmdir(aside.c_str());
  throw std::system_error(reason, std::generic_category(), file);
}

std::vector<std::string> SystemDisk::Files(const std::string& folder) {
  std::unique_ptr<DIR, int (*)(DIR*)> entries(opendir(folder.c_str()), closedir);
  Check(entries != nullptr, folder);
  std::vector<std::string> names;
  while (auto* entry = readdir(entries.get())) names.emplace_back(entry->d_name);
  return names;
}

std::string FolderOf(const std::string& file) { return file.substr(0, file.rfind('/') + 1); }

void Store(Disk& disk, const std::string& file, std::string_view data) {
  auto next = file + ".~new";
  disk.Write(next, data);
  disk.Sync(next);
  disk.Rename(next, file);
  disk.SyncFolder(FolderOf(file));
}

}  // namespace hostlink
