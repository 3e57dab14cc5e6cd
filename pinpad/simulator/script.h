// What happens at the simulated pinpad: a list of operations, each with items key=value (script.cpp has all of them).
//
//   cartao tipo=00 aplic="CREDITO TESTE" ; senha digitos=4321     # a stripe card with its PIN
//
// What the program asks for takes the next entry of its operation; with none left it gets the ordinary answer.
#pragma once

#include <deque>
#include <map>
#include <string>

namespace simulator {

class Entry {
 public:
  const std::string& Text(const std::string& key) const { return items_.at(key); }
  std::string Text(const std::string& key, const std::string& otherwise) const;  // when the script leaves it open
  int Number(const std::string& key, int otherwise = 0) const;                   // the same
  void Set(const std::string& key, const std::string& value) { items_[key] = value; }
  const std::map<std::string, std::string>& Items() const { return items_; }

 private:
  std::map<std::string, std::string> items_;
};

class Script {
 public:
  // Throws std::runtime_error with file and line at a word that it does not know. No file: all is ordinary.
  Script(const std::string& file, bool secondPinpad);

  Entry settings;
  std::map<std::string, Entry> ordinary;            // what an operation gets when no entry is left
  bool Take(const std::string& operation, Entry&);  // false: it is the ordinary one

 private:
  std::map<std::string, std::deque<Entry>> entries_;
};

}  // namespace simulator
