#include "hostlink/test_host/ledger.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace hostlink {

static const char* const kStates[] = {"open", "confirmed", "undone"};

Ledger::Ledger(std::string file) : file_(std::move(file)) {
  std::ifstream in(file_);
  for (std::string line; std::getline(in, line);) {
    unsigned document = 0, code = 0, number = 0;
    char state[16] = "";
    auto known = std::end(kStates);
    if (std::sscanf(line.c_str(), "%u;%u;%u;%15s", &document, &code, &number, state) == 4)
      known = std::find(std::begin(kStates), std::end(kStates), std::string_view(state));
    if (known == std::end(kStates)) throw std::runtime_error(file_ + ": no line of a ledger: " + line);
    entries_[{number, "", ""}] = {int(document), int(code), State(known - kStates)};
    lastDocument_ = std::max(lastDocument_, int(document));
  }
}

Ledger::Id Ledger::IdOf(const Header& header, std::uint32_t number) const {
  Id fromFile{number, "", ""};
  return entries_.contains(fromFile) ? fromFile : Id{number, header.store, header.terminal};
}
const Ledger::Entry* Ledger::Find(const Header& header, std::uint32_t number) const {
  auto found = entries_.find(IdOf(header, number));
  return found == entries_.end() ? nullptr : &found->second;
}

int Ledger::Book(const Header& sale) {
  entries_[IdOf(sale, sale.number)] = {++lastDocument_, sale.code, State::Open};
  Save();
  return lastDocument_;
}
bool Ledger::Settle(const Header& header, std::uint32_t number, State state) {
  auto id = IdOf(header, number);
  if (!entries_.contains(id) && state != State::Undone) return false;
  auto& entry = entries_.try_emplace(id, Entry{0, 0, State::Open}).first->second;
  if (entry.state == state) return true;
  if (entry.state != State::Open) return false;
  entry.state = state;
  Save();
  return true;
}

std::string Ledger::Text() const {
  std::string text;
  char line[64];
  for (auto& [id, entry] : entries_) {
    std::snprintf(
        line, sizeof line, "%06d;%d;%u;%s\n", entry.document, entry.code, std::get<0>(id), kStates[int(entry.state)]);
    text += line;
  }
  return text;
}
void Ledger::Save() const {
  if (file_.empty()) return;
  auto temporary = file_ + ".new";
  std::ofstream out(temporary, std::ios::binary);
  out << Text();
  out.close();
  if (!out) throw std::runtime_error(temporary + " cannot be written");
  std::filesystem::rename(temporary, file_);
}

}  // namespace hostlink
