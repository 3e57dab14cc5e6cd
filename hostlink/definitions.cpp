// Reads the definitions. They come sealed, so a shop cannot change by accident which data go into its POS files; a
// table with a mistake in it is refused as a whole.
#include "hostlink/definitions.h"

#include <dlfcn.h>

#include <charconv>
#include <fstream>
#include <stdexcept>

#include "hostlink/built_in_keys.h"
#include "platform/base/base.h"

namespace hostlink {

[[noreturn]] static void Refuse(std::string_view entry) {
  throw std::runtime_error("definitions: " + std::string(entry));
}
static unsigned NumberIn(std::string_view text, unsigned least, unsigned most) {
  unsigned number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number < least || number > most) Refuse(text);
  return number;
}
static unsigned FieldId(std::string_view text) { return NumberIn(text, 100, 65534); }

static std::vector<std::string> Parts(std::string_view text, char separator) {
  std::vector<std::string> parts;
  while (!text.empty()) {
    auto end = std::min(text.find(separator), text.size());
    parts.emplace_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return parts;
}

template <class Use>  // use(section, key, value)
static void ForEachEntry(std::string_view text, Use use) {
  std::string section;
  for (auto& line : Parts(text, '\n')) {
    if (line.ends_with('\r')) line.pop_back();
    if (line.empty() || line[0] == ';') continue;
    auto equals = line.find('=');
    if (line[0] == '[' && line.back() == ']')
      section = line.substr(1, line.size() - 2);
    else if (equals == line.npos)
      Refuse(line);
    else
      use(section, line.substr(0, equals), line.substr(equals + 1));
  }
}
template <class Map>
static void Add(Map& map, typename Map::key_type key, typename Map::mapped_type value, std::string_view entry) {
  if (!map.emplace(std::move(key), std::move(value)).second) Refuse(entry);
}

FieldTable::FieldTable(std::string_view text) {
  std::set<std::string> names;
  ForEachEntry(text, [&](const std::string& section, const std::string& key, const std::string& value) {
    if (section == "Campos") {
      auto semicolon = std::min(value.find(';'), value.size());
      auto name = value.substr(0, semicolon), flags = value.substr(semicolon);
      if (!names.insert(name).second || (flags != "" && flags != ";E" && flags != ";S")) Refuse(value);
      Add(fields, FieldId(key), {name, flags == ";E", flags == ";S"}, key);
    } else if (section == "Servicos" && key.size() == 1) {
      Add(services, key[0], FieldId(value), key);
    } else if (section == "Diario" && key == "Codigos") {
      for (auto& code : Parts(value, ',')) journalled.insert(NumberIn(code, 0, 255));
    } else {
      Refuse(key);
    }
  });
  for (auto& [letter, id] : services)
    if (!fields.contains(id)) Refuse(std::to_string(id));
}

PosTable::PosTable(std::string_view text) {
  ForEachEntry(text, [&](const std::string& section, const std::string& key, const std::string& value) {
    if (section == "CamposArquivoPdv") {
      Add(fieldOfLine, key, FieldId(value), key);
      Add(lineOfField, FieldId(value), key, key);
    } else if (section == "VinculaDorselTipoCampo" && (value == "P" || value == "R")) {
      (value == "P" ? requestOnly : results).insert(FieldId(key));
    } else if (section == "TipoArquivoPdv") {
      Add(functionCodes, key, int(NumberIn(value, 0, 999)), key);
    } else if (section == "TransacaoRxPdv") {
      Add(mandatory, key, Parts(value, ','), key);
    } else if (section == "TransacaoTxPdv") {
      Add(answered, key, Parts(value, ','), key);
    } else {
      Refuse(key);
    }
  });
}

// ---- the files

static std::string OwnFolder() {  // a program that lies elsewhere finds them too
  Dl_info own;
  if (!dladdr(reinterpret_cast<void*>(&OwnFolder), &own)) return {};
  std::string file = own.dli_fname;
  return file.substr(0, file.rfind('/') + 1);
}
template <class Table>
static std::optional<Table> Load(const char* name) {
  try {
    std::ifstream file(FindFile(OwnFolder() + name), std::ios::binary);
    auto text = Open(kDefinitionsKey, std::string(std::istreambuf_iterator<char>(file), {}));
    if (!text) Refuse(name);
    return Table(*text);
  } catch (const std::exception& e) {
    Trace(name, e.what());
    return {};
  }
}
const FieldTable* Fields() {
  static const auto table = Load<FieldTable>("Campos.def");
  return table ? &*table : nullptr;
}
const PosTable* PosLines() {
  static const auto table = Load<PosTable>("Pdv.def");
  return table ? &*table : nullptr;
}

// ---- look-up

const FieldDef* FindField(unsigned id) {
  auto* table = Fields();
  if (!table) return nullptr;
  auto field = table->fields.find(id);
  return field == table->fields.end() ? nullptr : &field->second;
}

unsigned FieldOfLine(std::string_view posName, unsigned& occurrence) {
  occurrence = 0;
  auto* table = PosLines();
  if (!table) return 0;
  auto line = table->fieldOfLine.find(posName);
  if (line != table->fieldOfLine.end()) return line->second;

  constexpr std::size_t kPrefix = 4;  // "518-"
  if (posName.size() <= kPrefix) return 0;
  auto number = posName.substr(kPrefix);
  line = table->fieldOfLine.find(std::string(posName.substr(0, kPrefix)) + "XXX");
  auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), occurrence);
  if (line == table->fieldOfLine.end() || error != std::errc() || end != posName.data() + posName.size() ||
      number.size() < 3 || occurrence == 0)
    return 0;
  --occurrence;
  return line->second;
}
std::string LineOfField(unsigned id, unsigned occurrence) {
  auto* table = PosLines();
  if (!table) return {};
  auto line = table->lineOfField.find(id);
  if (line == table->lineOfField.end()) return {};
  if (!line->second.ends_with("XXX")) return occurrence == 0 ? line->second : "";
  auto number = std::to_string(occurrence + 1);
  return line->second.substr(0, 4) + std::string(number.size() < 3 ? 3 - number.size() : 0, '0') + number;
}

std::optional<int> FunctionCode(std::string_view command) {
  auto* table = PosLines();
  if (!table) return {};
  auto code = table->functionCodes.find(command);
  return code == table->functionCodes.end() ? std::nullopt : std::optional(code->second);
}
unsigned FieldOfService(char letter) {
  auto* table = Fields();
  if (!table) return 0;
  auto service = table->services.find(letter);
  return service == table->services.end() ? 0 : service->second;
}
bool AlwaysJournalled(unsigned code) { return Fields() && Fields()->journalled.contains(code); }

}  // namespace hostlink
