// What goes wrong, for the people who look after the shop: the error log, the lines of the audit trail, and the
// settings with which the program began. None of them shows card data, passwords or keys.
#include <cxxabi.h>

#include <filesystem>
#include <fstream>
#include <typeinfo>

#include "common/zarod.h"
#include "platform/audit/audit.h"

namespace fs = std::filesystem;

void GravaAudit(int tipo, const std::string& linha) {
  GravaAudit(std::uint16_t(tipo), linha.data(), int(linha.size()));
}

// A card number has at least 11 digits; its first six and last four may be seen.
static std::string WithoutCards(std::string text) {
  constexpr std::string_view kDigits = "0123456789";
  for (std::size_t from = text.find_first_of(kDigits); from < text.size();) {
    auto to = std::min(text.find_first_not_of(kDigits, from), text.size());
    if (to - from >= 11) std::fill(text.begin() + long(from) + 6, text.begin() + long(to) - 4, '*');
    from = text.find_first_of(kDigits, to);
  }
  return text;
}

// ---- errors

// What stands on a button or in front of another control. Never its content, which the operator or the customer typed.
static std::string Caption(const ui::Panel& panel, const ui::Control& control) {
  if (dynamic_cast<const ui::Button*>(&control)) return control.Text();
  std::string label;
  for (auto* c : panel.Controls()) {
    if (c == &control) return label;
    if (auto* text = dynamic_cast<const ui::Label*>(c)) label = text->Caption;
    if (auto* inner = dynamic_cast<const ui::Panel*>(c))
      if (auto found = Caption(*inner, control); !found.empty()) return found;
  }
  return "";
}
static std::string ClassOf(const std::exception& e) {
  int failed = 0;
  std::unique_ptr<char, void (*)(void*)> name(
      abi::__cxa_demangle(typeid(e).name(), nullptr, nullptr, &failed), std::free);
  return name ? name.get() : typeid(e).name();
}

void CapturaErro(ui::Form* form, const std::exception& e) {
  constexpr std::uintmax_t kLargest = 1 << 20;
  try {
    auto* focused = form ? form->ActiveControl() : nullptr;
    auto entry = DateText(Today()) + " " + HoraNaTela(HoraAtual()) + " | " + Trim(GetBuildInfo("ClientTrivo")) + " | " +
                 (form ? form->Name : "") + " | " + (focused ? Caption(*form, *focused) : "") + " | " + ClassOf(e) +
                 " | " + e.what();
    for (char& c : entry)
      if (std::uint8_t(c) < ' ') c = ' ';  // one line for each error

    fs::path file = PathForWriting("Erros\\Erros.log");
    fs::create_directories(file.parent_path());
    std::error_code missing;
    if (auto size = fs::file_size(file, missing); !missing && size > kLargest)
      fs::rename(file, file.parent_path() / "Erros.old");
    std::ofstream(file, std::ios::app) << WithoutCards(entry) << "\r\n";

    if (IniFile("Cliente.ini").Flag("TODOS", "CapturaTelaErro"))  // off by default: a picture may show card data
      ui::SaveScreen(PathForWriting("Erros\\" + DateText(Today(), "-") + "-" + HoraAtual() + ".png"));
  } catch (const std::exception& second) {
    Trace("CapturaErro", second.what());
  }
}

// ---- at the start of the program

void GravaArquivoIniTrace(const std::string& arquivo) {
  std::ifstream file(FindFile(arquivo));
  GravaAudit(0, "Arquivo " + arquivo + (file ? "" : ": nao existe"));
  for (std::string line; std::getline(file, line);) {
    auto equals = std::min(line.find('='), line.size());
    auto key = UpperCase(line.substr(0, equals));
    bool secret = key.find("SENHA") != std::string::npos || key.find("CHAVE") != std::string::npos;
    if (secret && equals < line.size())
      line = line.substr(0, equals) + "=(" + std::to_string(Trim(line.substr(equals + 1)).size()) + " caracteres)";
    GravaAudit(0, WithoutCards(Trim(line)));
  }
}
