// How fast the host link is, and whether it keeps its size. Build it with the preset "fast".
//
//   hostlink_bench [REQUESTS]    100000 without it
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "hostlink/field_store.h"
#include "hostlink/fields.h"
#include "hostlink/kalvor.h"
#include "hostlink/message_builder.h"
#include "hostlink/test_host/test_host.h"
#include "platform/base/base.h"

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

template <class F>
static double NanosecondsFor(int times, F work) {
  auto start = Clock::now();
  for (int i = 0; i < times; ++i) work(i);
  return double(std::chrono::nanoseconds(Clock::now() - start).count()) / times;
}
static long KilobytesInUse() {
  std::ifstream file("/proc/self/statm");
  long total = 0, resident = 0;
  file >> total >> resident;
  return resident * sysconf(_SC_PAGESIZE) / 1024;
}

static void MeasureFields() {
  char value[32];
  auto time = NanosecondsFor(1'000'000, [&](int i) {
    auto id = std::uint16_t(i % 2 ? DORSEL_VALOR_TOTAL : KALVOR_CARTAO);
    KalvorGravaCampo(id, 0, "5555444433332222=3012", 21);
    std::uint16_t size = sizeof value;
    if (KalvorLeCampo(id, 0, value, &size) != 0) std::abort();
  });
  std::printf("a field written and read: %.0f ns\n", time);

  TDescritorTransacao message{56, MERCADORIA, {}};
  for (auto& row : message.fields)
    if (&row < message.fields + 40) row = {DORSEL_VALOR_TOTAL, 4};
  time = NanosecondsFor(100'000, [&](int) {
    if (hostlink::BuildBody(message, hostlink::fields).size() < 40) std::abort();
  });
  std::printf("a message of 40 rows built: %.1f us\n", time / 1000);
}

static void MeasureRequests(int requests) {
  hostlink::TestHost host;
  auto folder = fs::temp_directory_path().string() + "/hostlink-bench-" + std::to_string(getpid()) + "/";
  for (auto name : {"", "Req", "Resp"}) fs::create_directory(folder + name);
  fs::create_symlink(fs::path(PROGRAM_FOLDER) / "Audit.so", folder + "Audit.so");
  std::ofstream(folder + "Cliente.ini") << "[CLIENTTRIVO]\nTerminal=QZ000001\nEmpresa=00000123\nEnd_TCP=127.0.0.1\n"
                                           "le=Req\ngrava=Resp\n";
  std::ofstream(folder + "Kalvor.ini") << "[Host]\nPorta=" << host.Port() << "\n";
  UseFolder(folder);
  if (KalvorInicializa(nullptr, 1) != 0) std::abort();

  long before = 0;
  auto time = NanosecondsFor(requests, [&](int i) {
    std::ofstream(folder + "Req/Dorsel.001") << "000-000 = CRT\n001-000 = " << i << "\n003-000 = 1000\n999-999 = 0\n";
    if (KalvorLeArquivo(nullptr) != 3) std::abort();
    if (KalvorGravaArquivo() != 0) std::abort();
    if (i == requests / 10) before = KilobytesInUse();
  });
  std::printf("a request read and answered: %.2f ms; memory after %d of them: %ld KB, after %d: %ld KB\n", time / 1e6,
      requests / 10, before, requests, KilobytesInUse());
  UseFolder("");
  fs::remove_all(folder);
}

int main(int count, char** words) {
  MeasureFields();
  MeasureRequests(count > 1 ? std::atoi(words[1]) : 100'000);
}
