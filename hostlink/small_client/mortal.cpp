// Linked into the small client, this ends it right after one of its steps on the disk (a file or folder synced, a file
// renamed or deleted), and keeps a copy of what a power cut would leave. A program's own functions come before those of
// the C library, for its libraries too: the host link knows nothing of this.
//
//   LAST_STEP  number of the step; 0: none
//   BOOT       changes when the "machine" starts again
//   SHOP       the program folder. SHOP.kept/NAME holds the files of the folder NAME as they would be after a power cut
#include <fcntl.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "hostlink/settlement.h"

namespace fs = std::filesystem;

static std::string Setting(const char* name) { return std::getenv(name) ?: "0"; }
static const fs::path shop = Setting("SHOP"), kept = Setting("SHOP") + ".kept";

std::uint32_t hostlink::BootMark() { return std::uint32_t(std::stoul(Setting("BOOT"))); }

// ---- what would be left: files by name, each linked to its content as it was synced last

static fs::path ContentOf(const fs::path& file) {
  struct statx status {};
  statx(AT_FDCWD, file.c_str(), 0, STATX_INO | STATX_BTIME, &status);  // a number is soon given to another file
  auto name = std::to_string(status.stx_ino) + "-" + std::to_string(status.stx_btime.tv_sec) + "." +
              std::to_string(status.stx_btime.tv_nsec);
  return kept / "contents" / name;
}
static void KeepNames(const fs::path& folder) {
  auto names = kept / folder.filename();
  fs::remove_all(names);
  fs::create_directory(names);
  for (auto& file : fs::directory_iterator(folder)) {
    if (!file.is_regular_file() || file.is_symlink()) continue;
    if (!fs::exists(ContentOf(file))) std::ofstream{ContentOf(file)};  // never synced: it would be empty
    fs::create_hard_link(ContentOf(file), names / file.path().filename());
  }
}
static void Keep(const fs::path& name) {
  if (fs::is_directory(name))
    KeepNames(name);
  else
    fs::copy_file(name, ContentOf(name), fs::copy_options::overwrite_existing);
}
[[maybe_unused]] static const bool begun = [] {
  if (!fs::create_directories(kept / "contents")) return false;  // a killed process has left things unsynced
  for (auto& folder : {shop, shop / "Resp"}) {
    for (auto& file : fs::directory_iterator(folder))
      if (file.is_regular_file()) Keep(file);
    KeepNames(folder);
  }
  return true;
}();

// ---- the steps

static int Step(long result) {
  static int left = std::stoi(Setting("LAST_STEP"));
  if (left > 0 && --left == 0) kill(getpid(), SIGKILL);
  return int(result);
}

extern "C" {
int fsync(int file) {
  Keep(fs::read_symlink("/proc/self/fd/" + std::to_string(file)));
  return Step(0);
}
int rename(const char* from, const char* to) noexcept {
  return Step(syscall(SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0));
}
int unlink(const char* name) noexcept { return Step(syscall(SYS_unlinkat, AT_FDCWD, name, 0)); }
}
