#include "pinpad/package/state.h"

#include "pinpad/package/pinpad.h"
#include "pinpad/package/pinpad_errors.h"

FILE_VERSION("1.0.0.0")

CardHooks cardHooks;

// What the common library needs from here, which it cannot link
[[maybe_unused]] static const bool hooked = [] {
  pinpadHooks.AtualizaServicoR01_12 = AtualizaServicoR01_12;
  pinpadHooks.ObtemCampoPinpad = ObtemCampoPinpad;
  return true;
}();

namespace pinpad {

State state;

static bool LoadPinDll() {
  GravaAudit(0, "Modulo Pinpad.bpl : Entrou LoadPinDll");
  bool ok = quelvo.Load();
  GravaAudit(
      0, Formata("Modulo Pinpad.bpl : Saiu LoadPinDll - hPinDll %d - Retorno %s", {int(ok), ok ? "OK" : "Nao OK"}));
  return ok;
}
bool DllOK() {
  bool ok = quelvo.Loaded() || LoadPinDll();
  state.Status = ok ? kPendente : kSemBiblioteca;
  return ok;
}

const ModuleTexts& PackageTexts() {
  static const ModuleTexts texts("Pinpad.bpl", "Pinpad - v");
  return texts;
}

AuditLines::AuditLines(const char* name, const char* ending) : name_(name), ending_(ending) {
  GravaAudit(0, std::string("Modulo Pinpad.bpl : Entrou ") + name_);
}
AuditLines::~AuditLines() {
  std::string line = std::string("Modulo Pinpad.bpl : Saiu ") + name_ + ending_;
  auto put = [&](const char* mark, const std::string& value) {
    for (auto at = line.find(mark); at != line.npos; at = line.find(mark)) line.replace(at, 2, value);
  };
  put("%s", state.Status);
  put("%d", std::to_string(result));
  put("%b", result == 0 ? "True" : "False");
  GravaAudit(0, line);
}

FieldError::FieldError(unsigned field, int code, bool writing)
    : std::runtime_error("field " + std::to_string(field) + ": " + std::to_string(code)),
      field(field),
      code(code),
      writing(writing) {}

int Report(const char* step, const std::exception& e) {
  CapturaErro(nullptr, e);
  auto* fieldError = dynamic_cast<const FieldError*>(&e);
  if (!fieldError) return -1;
  TrataErroKalvor(*fieldError, step);
  return fieldError->code;
}

}  // namespace pinpad
