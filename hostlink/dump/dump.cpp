// Prints the sealed files of the program folder, so that support can see what a shop owes its host.
#include <cstdio>
#include <cstring>
#include <ctime>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "hostlink/built_in_keys.h"
#include "hostlink/journals.h"
#include "hostlink/settings.h"
#include "platform/base/base.h"

using namespace hostlink;

static const char kHelp[] = R"(kalvor-dump [--key DIGITS] FILE...

Prints sealed files: the definitions (*.def), the ring of confirmations (KalvorConf.bin), undos that are owed
(_dsftran*.bin), decisions that are owed (_fectran*.bin) and the last receipts (_reimt*.bin), also when they were put
aside as ".bad" or ".rej". The data that go with a transaction are only counted: they may hold card data.

  --key DIGITS  16 hexadecimal digits; without it the key "Arquivos" of "Kalvor.ini" beside this program
)";

static void Print(const std::vector<Transaction>& transactions, const std::string& data) {
  for (auto& t : transactions)
    std::printf("    message %u, number %u, store %s, terminal %s, address %d\n", t.code, t.number, t.store.c_str(),
        t.terminal.c_str(), t.address);
  std::printf("    %zu bytes of data\n", data.size());
}

static void Print(const Undo& undo) {
  std::printf("  to be undone, unless the ring or a decision says otherwise\n");
  Print({undo.transaction}, undo.data);
}
static void Print(const Decision& decision) {
  std::printf("  to be %s, record %s\n", decision.confirm ? "confirmed" : "undone", decision.digits.c_str());
  Print(decision.transactions, decision.data);
}
static void Print(const Ring& ring) {
  static const char* const kStates[] = {"free", "kept: to be undone", "told: waits for the POS", "confirmed", "undone"};
  std::printf("  next number %u\n", ring.number);
  for (int i = 0; i < kSlots; ++i) {
    auto& slot = ring.slots[std::size_t(i)];
    if (slot.state == Slot::Free) continue;
    char time[32];
    std::time_t seconds = slot.time;
    std::strftime(time, sizeof time, "%d/%m/%Y %H:%M:%S", std::localtime(&seconds));
    std::printf("  %s  %s, %s\n", ReferenceOf(i, slot.digits).c_str(), time, kStates[slot.state]);
    Print(slot.transactions, slot.data);
  }
}

template <class T>
static bool Print(const Key& key, const std::string& file) {
  T content;
  if (!Unpack(key, file, content)) return false;
  Print(content);
  return true;
}
static bool PrintText(const std::optional<std::string>& text) {
  if (text) std::printf("%s\n", ToUtf8(*text).c_str());
  return text.has_value();
}
static bool PrintFile(const Key& key, const std::string& path) {
  std::ifstream in(path, std::ios::binary);
  const std::string file{std::istreambuf_iterator<char>(in), {}};
  auto name = path.substr(path.rfind('/') + 1);
  std::printf("%s\n", name.c_str());
  if (!in) return false;
  if (name.find(".def") != name.npos) return PrintText(Open(kDefinitionsKey, file));
  if (name.starts_with("_dsftran")) return Print<Undo>(key, file);
  if (name.starts_with("_fectran")) return Print<Decision>(key, file);
  if (name.starts_with("_reimt")) {
    auto receipt = Open(key, std::string_view(file).substr(std::min<std::size_t>(2, file.size())));
    if (receipt) receipt->insert(std::min<std::size_t>(18, receipt->size()), "\n");  // behind its reference
    return PrintText(receipt);
  }
  return Print<Ring>(key, file);
}

int main(int count, char** words) try {
  int first = 1;
  std::optional<Key> key;
  if (count > 3 && std::strcmp(words[1], "--key") == 0) {
    key = KeyFromHex(words[2]);
    if (!key) throw std::runtime_error("a key has 16 hexadecimal digits");
    first = 3;
  }
  if (first >= count || words[first][0] == '-') {
    std::printf("%s", kHelp);
    return 2;
  }
  if (!key) {
    ReadKeys();
    key = settings.fileKey;
  }
  bool good = true;
  for (int i = first; i < count; ++i) {
    if (PrintFile(*key, words[i])) continue;
    std::fprintf(stderr, "%s: it is damaged, or sealed with another key\n", words[i]);
    good = false;
  }
  return good ? 0 : 1;
} catch (const std::exception& e) {
  std::fprintf(stderr, "kalvor-dump: %s\n", e.what());
  return 1;
}
