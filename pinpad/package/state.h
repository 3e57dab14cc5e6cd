// What the steps of this package share, and the frame around every export. Everything runs on the main thread.
//
// An export is written so:
//
//   int RemoveCartao(const std::string& texto) {
//     return Audited("RemoveCartao", [&] { return quelvo.PPRemoveCartao(state.hPinEmv, texto.c_str()); });
//   }
//
// A step that ends a transaction goes through `Transacao` in the place of `Audited`: whatever it answers other than 0,
// the POS is never left with an approval.
#pragma once

#include <concepts>
#include <stdexcept>
#include <string>

#include "common/zarod.h"
#include "pinpad/package/quelvo_binding.h"

namespace pinpad {

enum class PassoDoChip {
  kNenhum,   // as far as the analysis has said
  kAguarda,  // its first step has not run: the PIN is asked as for a stripe, and there is no second step
  kDecidiu,  // it has run, and has said whether this card wants a PIN
};

struct State {
  PPHandle* hPinEmv = nullptr;     // the main pinpad
  PPHandle* hPinCB = nullptr;      // the second one, of banking screens
  bool PinpadInstalado = false;    // the last opening of the main pinpad found it
  bool PinpadCBInstalado = false;  // the same of the second one
  std::string Status;              // of the last pinpad operation: what the library answered, or one of the texts below
  PassoDoChip Passo = PassoDoChip::kNenhum;
  bool JaColetouSenha = false;  // the first chip step took the PIN
  std::string MsgOperador;      // left by the card analysis for the next card read
};
extern State state;
bool DllOK();  // the device library is there; otherwise Status says so, and the next call looks again

// Texts of Status that no library answer gives. They tell support where an operation ended.
inline constexpr auto kAberto = "00";           // the pinpad was opened, or a card was typed
inline constexpr auto kPendente = "99";         // nothing was read
inline constexpr auto kSemBiblioteca = "88";    // the device library is missing
inline constexpr auto kAbandonada = "06";       // the read was given up after an error
inline constexpr auto kTabelasVencidas = "98";  // the pinpad wants newer tables
inline constexpr auto kSemOperacao = "-1";      // the operator was typing

const ModuleTexts& PackageTexts();  // the caption of every box of this package

// The two lines in the audit around an operation. `ending` may hold "%s", the Status, "%d", the result, and "%b",
// whether that is 0.
class AuditLines {
 public:
  explicit AuditLines(const char* name, const char* ending = " - Status %s - Retorno %d");
  ~AuditLines();
  int result = -1;

 private:
  const char *name_, *ending_;
};

// A field that holds a secret could not be written or read. Its message names the field, never the value.
struct FieldError : std::runtime_error {
  FieldError(unsigned field, int code, bool writing);
  unsigned field;
  int code;
  bool writing;
};
int Report(const char* step, const std::exception&);  // tells operator and error log; the result of the step

template <std::invocable Work>
int Audited(const char* name, Work work, const char* ending = " - Status %s - Retorno %d") {
  AuditLines lines(name, ending);
  try {
    return lines.result = int(work());
  } catch (const std::exception& e) {
    return lines.result = Report(name, e);
  }
}
template <std::invocable Work>
int Transacao(const char* name, Work work, const char* ending = " - Status %s - Retorno %d") {
  int result = Audited(name, work, ending);
  if (result != 0 && (Resultado() == 0 || LeCampo(DORSEL_STATUS_TRANSACAO).empty())) PresetaRecusa();
  return result;
}

}  // namespace pinpad
