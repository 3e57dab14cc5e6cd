// The tables that tie lines of the POS's files, its commands, fields and services of the host together. They are read
// once, from two sealed files beside this library.
#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "hostlink/pos_lines.h"

namespace hostlink {

struct FieldDef {
  std::string name;
  bool isStatic = false;  // survives a new request and cannot be cleared
  bool secret = false;    // is wiped when the request has been answered
};

struct FieldTable {
  std::unordered_map<unsigned, FieldDef> fields;
  std::map<char, unsigned> services;
  std::set<unsigned> journalled;

  explicit FieldTable(std::string_view text);  // throws std::runtime_error when something in it cannot be
};
struct PosTable {
  std::map<std::string, unsigned, std::less<>> fieldOfLine;  // "003-000", "518-XXX"
  std::unordered_map<unsigned, std::string> lineOfField;
  std::set<unsigned> requestOnly;  // taken from the POS, never sent back
  std::set<unsigned> results;      // sent to the POS, and not taken from a request that begins
  std::map<std::string, int, std::less<>> functionCodes;
  using Lines = std::map<std::string, std::vector<std::string>, std::less<>>;  // by command
  Lines mandatory, answered;  // no entry in `answered`: the one for "*"

  explicit PosTable(std::string_view text);
};
const FieldTable* Fields();  // null when the file cannot be loaded
const PosTable* PosLines();  // the same

const FieldDef* FindField(unsigned id);
unsigned FieldOfLine(std::string_view posName, unsigned& occurrence);  // "518-003" gives 1126 and 2; 0 when unknown
std::string LineOfField(unsigned id, unsigned occurrence);             // "" when the POS has no line for it
unsigned FieldOfService(char letter);                                  // 0: none of its own, the record store takes it
bool AlwaysJournalled(unsigned code);  // a message that moves money whatever its sender says

}  // namespace hostlink
