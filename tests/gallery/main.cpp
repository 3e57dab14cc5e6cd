// Shows every kind of screen to people, and takes their pictures.
//   gallery                    opens a list of the screens
//   gallery --pictures FOLDER  saves a picture of each, and fails when something on one cannot be read
//   gallery --speed            tells how long forms take
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "common/zarod.h"
#include "fakes/fakes.h"
#include "platform/forms/inspection/inspection.h"
#include "platform/forms/qt_mirror.h"
#include "tests/gallery/gallery.h"

using namespace ui;

// Joins the page lists and runs them in one of three ways, chosen by the first argument: a list to
// open them from, a picture of each, or timings. A page's open returns only when its screen has
// closed, so whatever is to happen on the screen is queued with an Operator beforehand. The runs
// without a person close screens by setting Application.Terminated, and have to clear it again
// before the next page opens.
static std::vector<Page> AllPages() {
  auto pages = ControlPages();
  for (auto& more : {ClientPages(), TemplatePages()}) pages.insert(pages.end(), more.begin(), more.end());
  return pages;
}

// ---- for people

namespace {
struct TFrmGaleria : TFrmBase {
  std::vector<Page> telas = AllPages();
  ModuleTexts textos{"ClientTrivo", "Galeria - v"};
  ListBox lsTelas{pnCorpo, {}, "Escolha a tela e tecle <ENTER>"};
  Panel pnBotoes{pnCorpo, Line};
  Button btRetorna{pnBotoes, "&9 - Encerra", [this] { ModalResult = mrCancel; }};

  TFrmGaleria() {
    lbTitulo.Caption = "GALERIA DE TELAS";
    // Filled in the order of telas, because the key handler uses the chosen row as an index into
    // it.
    for (auto& tela : telas) lsTelas.Items.emplace_back(tela.name);
    lsTelas.ItemIndex = 0;
    lsTelas.Marks = false;
    lsTelas.OnKeyPress = [this](char& tecla) {
      if (tecla != kEnter) return;
      // Takes the key away before the screen opens, since open() comes back only after that screen
      // has closed and the list would then still handle the Enter.
      tecla = kNone;
      telas[lsTelas.ItemIndex].open();
    };
  }
  const ModuleTexts& Texts() override { return textos; }
};
}  // namespace

// ---- pictures

static bool TakePictures(FormsWithQt& qt, const std::string& folder) {
  std::filesystem::create_directories(folder);
  bool good = true;
  // Reports and carries on, so one run names the faults of all pages; the result only turns false
  // at the end.
  auto fault = [&](const Page& page, const std::string& what) {
    std::fprintf(stderr, "%s: %s\n", page.name.c_str(), what.c_str());
    good = false;
  };
  for (auto& page : AllPages()) {
    Operator op(Operator::kReal);
    if (page.play) page.play(op);
    // Queued after the page's own script, so the picture shows the screen as that script leaves
    // it.
    op.Does([&] {
      if (!qt.Picture(folder + "/" + page.name + ".png")) fault(page, "no picture");
      for (auto& flaw : FindFlaws()) fault(page, flaw);
      Application.Terminated = true;  // closes whatever is open
    });
    page.open();
    // Otherwise the next page would open with the order to close already given.
    Application.Terminated = false;
  }
  return good;
}

// ---- speed

static double Milliseconds(const std::function<void()>& work) {
  auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}
// Must run before FormsWithQt exists, which is why main calls it first; it measures the forms
// alone.
static void MeasureWithoutToolkit() {
  constexpr int kForms = 2000;
  struct TFrmVenda : TFrmBase {
    ModuleTexts textos{"ClientTrivo", ""};
    Label lbValor{pnCorpo, "Valor:"};
    EditValor edValor{pnCorpo, 12, "Informe o valor"};
    Label lbData{pnCorpo, "Data:"};
    MaskEdit edData{pnCorpo, DATA, "Informe a data"};
    Button btConfirma{pnCorpo, "&1 - Confirma", [this] { ModalResult = mrOk; }};
    const ModuleTexts& Texts() override { return textos; }
  };
  Operator op;
  // One script per form, queued before the clock starts: the value, the date, and a last Enter on
  // the button. Each form has to use up exactly its own keys, or the next one starts with the
  // rest.
  for (int i = 0; i < kForms; ++i) op.Types("1000\r15062024\r\r");
  std::printf("%d forms typed into, confirmed and freed: %.0f ms\n", kForms, Milliseconds([] {
    for (int i = 0; i < kForms; ++i) CreateForm<TFrmVenda>()->ShowModal();
  }));
}
static void MeasureOnScreen() {
  for (auto& page : AllPages()) {
    double worst = 0, sum = 0;
    constexpr int kTimes = 10;
    for (int i = 0; i < kTimes; ++i) {
      std::chrono::steady_clock::time_point start;
      double taken = 0;
      Operator op(Operator::kReal);
      op.Does([&] {  // the form waits for the operator: it was made, laid out and drawn
        taken = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        Application.Terminated = true;
      });
      // Set after the operator is prepared, so only the opening counts. The page's own script is
      // not played here.
      start = std::chrono::steady_clock::now();
      page.open();
      Application.Terminated = false;
      worst = std::max(worst, taken);
      sum += taken;
    }
    std::printf("%-28s %5.1f ms, at most %5.1f ms\n", page.name.c_str(), sum / kTimes, worst);
  }
}

static void MeasureWaiting() {  // as while the host is asked, every 10 ms
  constexpr int kTimes = 1000;
  auto pages = AllPages();
  // The iterator is used as it comes, so the name must stay the same as in ControlPages.
  auto largest = std::ranges::find(pages, std::string("Vinte e dois campos"), &Page::name);
  Operator op(Operator::kReal);
  op.Does([] {
    double taken = Milliseconds([] {
      for (int i = 0; i < kTimes; ++i) Application.ProcessMessages();
    });
    // The time of 1000 calls in milliseconds, divided by 1000, is the cost of one.
    std::printf("The screen kept alive once: %.3f ms\n", taken / kTimes);
    Application.Terminated = true;
  });
  largest->open();
  Application.Terminated = false;
}

int main(int count, char** arguments) {
  std::string wish = count > 1 ? arguments[1] : "";
  // Stands before qt on purpose: from the next line on, the toolkit is there.
  if (wish == "--speed") MeasureWithoutToolkit();
  FormsWithQt qt;
  if (wish == "--speed") {
    MeasureOnScreen();
    MeasureWaiting();
  } else if (wish == "--pictures" && count > 2) {
    return TakePictures(qt, arguments[2]) ? 0 : 1;
  } else {
    TrayIcon icon{"Galeria de telas", {{"&Sobre", [] { MsgBox("Galeria de telas", "Sobre", bxInfo); }},
                                          {"&Finalizar", [] { Application.Terminated = true; }}}};
    icon.Show();
    CreateForm<TFrmGaleria>()->ShowModal();
  }
}
