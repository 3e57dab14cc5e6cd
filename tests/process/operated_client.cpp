// The whole program with an operator at its windows, who takes the steps in "operador.txt" beside it. One step a line:
//
//   clica Encerra            the button whose caption holds that
//   responde Erro            the message box that must be up, with that text; "sim" and "nao" answer a question
//   ve OPÇÕES                somewhere on the window in front
//   digita 1234\r            keys
//   foto tela.png            keeps a picture of the window
//   espera pronto            until that file is there
//   finaliza                 the program, at its icon beside the clock
//   sempre Débito            these come last, and make a habit: whatever is asked, and however often, he presses the
//                            first of these buttons that he sees, takes the first item of a list, and accepts no offer
//
// It ends with 0 when the program has ended and every step was taken.
#include <cstdio>
#include <fstream>

#include "client/splash.h"
#include "client/startup.h"
#include "common/zarod.h"
#include "platform/forms/core.h"
#include "platform/forms/qt_mirror.h"

FILE_VERSION("1.0.0.0")

// ---- habits

static std::vector<std::string> habits;  // captions

static std::optional<ui::Input> PressByHabit(const ui::Form& form) {
  auto controls = form.TabOrder();
  for (auto* c : controls)
    if (auto* list = dynamic_cast<ui::ComboBox*>(c); list && !list->Chosen() && !list->Items.empty())
      return ui::Input{.control = c, .place = 0};
  for (auto& caption : habits)
    for (auto* c : controls)
      if (dynamic_cast<ui::Button*>(c) && c->Text().find(caption) != std::string::npos) return ui::Input{.control = c};
  return {};
}
static bool ActByHabit() {
  constexpr int kPatience = 30;  // acts for one request. Then he leaves
  static int acts = 0;
  auto& shown = ui::Core::ShownForms();
  if (shown.empty() || shown.back()->Name == "FrmSplash") return acts = 0, false;
  auto& form = *shown.back();
  bool leaves = acts >= kPatience;
  if (auto* box = dynamic_cast<ui::BoxForm*>(&form)) {
    box->Answer(!box->btNo.Visible ? ui::mrOk : leaves ? ui::mrYes : ui::mrNo);
  } else if (auto press = leaves ? ui::Input{.control = &form, .close = true} : PressByHabit(form)) {
    ui::Core::Push(*press);
  } else {
    return false;
  }
  return ++acts;
}

// ---- steps

static bool Add(ui::Operator& op, const std::string& line) {
  auto blank = line.find(' ');
  auto step = line.substr(0, blank), what = blank == line.npos ? "" : line.substr(blank + 1);
  if (step == "clica") {
    op.Clicks(what);
  } else if (step == "responde") {
    op.Answers(what);
  } else if (step == "sim") {
    op.Answers(what, ui::mrYes);
  } else if (step == "nao") {
    op.Answers(what, ui::mrNo);
  } else if (step == "ve") {
    op.Sees(what);
  } else if (step == "digita") {
    for (std::size_t at; (at = what.find("\\r")) != what.npos;) what.replace(at, 2, "\r");
    op.Types(what);
  } else if (step == "foto") {
    op.Does([what] { ui::SaveScreen(what); });
  } else if (step == "espera") {
    op.Does([what] {
      while (FindFile(what).empty()) ui::Application.Sleep(10);
    });
  } else if (step == "finaliza") {
    op.Does(client::FinalizaClienteTrivo);
  } else if (step == "sempre") {
    habits.push_back(what);
    ui::onlooker = ActByHabit;
  } else {
    return false;
  }
  return true;
}

int main() try {
  FormsWithQt qt;
  ui::Operator op(ui::Operator::kReal);
  std::ifstream steps(FindFile("operador.txt"));
  for (std::string line; std::getline(steps, line);)
    if (!Add(op, FromUtf8(line))) return std::fprintf(stderr, "unknown step: %s\n", line.c_str()), 2;
  int result = client::Executa();
  return result ? result : op.Done() ? 0 : 3;
} catch (const ui::ScriptError&) {  // its text stands on the error output already
  return 4;
}
