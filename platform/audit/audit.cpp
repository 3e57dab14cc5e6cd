// Writes the audit trail. The file is opened for every record, and a record leaves in one piece: when the program is
// killed, all that was reported as written is there.
#include "platform/audit/audit.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <mutex>
#include <tuple>

#include "platform/audit/audit_file.h"
#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")

static std::mutex lock;         // threads write as well
static char folder[4096 - 16];  // ends with '/'; empty: nothing is written. No object: records come until the very end

static std::tm LocalDay(int daysBack) {
  std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  if (daysBack > 0) {
    local.tm_mday -= daysBack;
    local.tm_hour = 12;  // far from a change of the clock
    std::mktime(&local);
  }
  return local;
}

static void DeleteOldFiles() {
  char oldest[9];
  auto day = LocalDay(7);
  std::strftime(oldest, sizeof oldest, "%Y%m%d", &day);
  DIR* entries = opendir(folder);
  if (!entries) return;
  while (auto* entry = readdir(entries)) {
    std::string_view name = entry->d_name;
    if (name.size() == 12 && name[8] == '.' && name.find_first_not_of("0123456789") == 8 && name.substr(0, 8) < oldest)
      unlinkat(dirfd(entries), entry->d_name, 0);  // fails for a folder, which may stay
  }
  closedir(entries);
}

int IniciaAudit(const char* pasta) {
  const std::lock_guard guard(lock);
  folder[0] = '\0';
  if (!pasta || std::strlen(pasta) > sizeof folder - 2) return 0;
  std::strcpy(folder, pasta);
  std::replace(folder, folder + std::strlen(folder), '\\', '/');
  if (folder[0] == '\0') return 1;
  if (folder[std::strlen(folder) - 1] != '/') std::strcat(folder, "/");
  mkdir(folder, 0777);
  DeleteOldFiles();
  return 1;
}

static bool Put(int file, std::string_view bytes) {
  return write(file, bytes.data(), bytes.size()) == ssize_t(bytes.size());
}

// Against another process that begins the same day. A program that reads the file may keep its lock: that costs a
// second, once, and no record.
static void Lock(int file) {
  static bool patient = true;
  int tries = patient ? 1000 : 0;
  while (!(patient = flock(file, LOCK_EX | LOCK_NB) == 0) && tries-- > 0) usleep(1000);
}

int GravaAudit(std::uint16_t tipo, const void* dados, int tamanho) {
  if (!dados || tamanho <= 0) return 0;
  const std::lock_guard guard(lock);
  if (folder[0] == '\0') return 0;

  auto now = LocalDay(0);
  char day[9], path[sizeof folder + 16];
  std::strftime(day, sizeof day, "%Y%m%d", &now);
  std::snprintf(path, sizeof path, "%s%s.aud", folder, day);

  static char record[2 + 0xFFFF];
  auto size = std::min(std::size_t(tamanho), audit::kLongestText), length = audit::kTimeSize + 1 + size;
  record[0] = char(length & 0xFF);
  record[1] = char(length >> 8);
  char key[9];
  std::strftime(key, sizeof key, "%H:%M:%S", &now);
  std::memcpy(record + 2, key, audit::kTimeSize);
  record[2 + audit::kTimeSize] = tipo < 256 ? char(tipo) : '\0';
  std::memcpy(record + audit::kRecordHead, dados, size);
  audit::Scramble(key, audit::kTimeSize, day);
  audit::Scramble(record + audit::kRecordHead, size, key);

  int file = open(path, O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0666);
  if (file < 0) return 0;
  Lock(file);
  struct stat before {};
  fstat(file, &before);
  constexpr std::string_view header("\x0B\0Auditoria 1", 13);
  bool written = (before.st_size > 0 || Put(file, header)) && Put(file, {record, 2 + length});
  if (!written) std::ignore = ftruncate(file, before.st_size);  // half a record would hide all that follow it
  close(file);
  return written;
}

int AuditObtemVersao(char* versao1, char* versao2) {
  std::strcpy(versao1, "1.00.007");
  std::strcpy(versao2, "1.00.007");
  return 1;
}
