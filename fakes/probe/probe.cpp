// A module that does what modules should not, to try how they are loaded, called and unloaded.
#include <stdexcept>

#include "common/module.h"

namespace sonda {

struct Falha : std::runtime_error {  // the program has never heard of this class
  using std::runtime_error::runtime_error;
};

int chamadas = 0;  // a variable that outlives the call: only unloading takes it along

struct TFrmSonda : ui::Form {
  ui::Label lbMensagem{*this, "Sonda " PROBE_VERSION};
  ui::Edit edNome{*this, 10};
  ui::Button btFalha{*this, "&1 - Falha", [] { throw Falha("falha na tela"); }};
  ui::Button btConfirma{*this, "&2 - Confirma", [this] { ModalResult = ui::mrOk; }};

  void DataException(const std::exception& e) override {
    if (dynamic_cast<const Falha*>(&e)) lbMensagem.Caption = e.what();
  }
};

}  // namespace sonda

MODULE_VERSION(PROBE_VERSION)

// The answer tells how often it was called since it was loaded.
MODULE_ENTRY void ExecutaVenda(int) { PresetaRecusa("chamada " + std::to_string(++sonda::chamadas)); }

// The answer is what was typed.
MODULE_ENTRY void ExecutaGenerico(int) {
  auto form = ui::CreateForm<sonda::TFrmSonda>();
  form->ShowModal();
  PresetaRecusa(form->edNome.Text());
}

MODULE_ENTRY void ExecutaFuncaoADM(int) { throw sonda::Falha("falha na entrada"); }

// Calls itself through the loader. The answer tells what each call finds in its own form afterwards.
MODULE_ENTRY void ExecutaMirto(int nivel) {
  auto form = ui::CreateForm<sonda::TFrmSonda>();
  form->edNome.SetText(std::to_string(nivel));
  if (nivel > 1) CarregaModulos("Sonda", 5, nivel - 1);
  PresetaRecusa(LeCampo(DORSEL_MENSAGEM_OPERADOR) + ui::Frm<sonda::TFrmSonda>->edNome.Text());
}

MODULE_ENTRY void RealizaBaixaTecnica(ui::Label* lbMensagem) { lbMensagem->Caption = "Sonda " PROBE_VERSION; }
