// Plays the script: every operation of the pinpad is a start and its polls, or a single call.
#pragma once

#include <filesystem>
#include <functional>
#include <set>
#include <string>

#include "pinpad/device/pernavo.h"
#include "pinpad/simulator/log.h"
#include "pinpad/simulator/script.h"

struct PP_Dev {
  explicit PP_Dev(bool second);
  void ReadScript();  // again when the file has changed; throws as simulator::Script does

  const bool second;
  std::filesystem::file_time_type written;  // the script
  simulator::Script script;
  simulator::Log log;
  bool tried = false, open = false;

  std::string running;     // the operation that waits for the customer
  simulator::Entry entry;  // of it
  PP_Answer answer{};      // and what it will give

  int inReader = 0;       // polls until the customer takes his card out
  std::string forgotten;  // track 2, once he has gone without it: that card is read in the place of the next one

  std::set<std::string> oldTables, keys;  // networks; "mode:index"
  bool injectionDue = false;
  std::string keyAsked;
  unsigned serial = 0;  // of DUKPT
};

namespace simulator {

// Takes the script's next entry and has the answer worked out at once, as long as the request is there.
using Work = std::function<void(Entry&, PP_Answer&)>;
int Start(PP_Dev*, const std::string& operation, const PP_Request*, PP_Answer*, const Work&);
int Poll(PP_Dev*, const std::string& operation, PP_Answer*);
int Call(PP_Dev*, const std::string& operation, const PP_Request*, PP_Answer*, const Work&);
int End(PP_Dev*, const std::string& operation, const Entry&, int result, PP_Answer*);

template <std::size_t N>
void Put(char (&to)[N], const std::string& from) {
  to[from.copy(to, N - 1)] = 0;
}
void PutData(PP_Answer&, const std::string&);
std::string Text(PPInput);

}  // namespace simulator
