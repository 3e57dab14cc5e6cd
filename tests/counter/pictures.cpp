#include "tests/counter/pictures.h"

#include <filesystem>

#include "common/zarod.h"
#include "tests/counter/clerk.h"
#include "tests/counter/diary.h"

namespace counter {

void Pictures::Begin() {
  const char* folder = std::getenv("COUNTER_PICTURES");
  if (!folder) return;
  if (*folder != '/') EndDay("COUNTER_PICTURES must name a folder from the root");
  std::filesystem::create_directories(folder);
  setenv("QT_QPA_PLATFORM", "offscreen", 1);
  setenv("XDG_RUNTIME_DIR", ProgramFolder().c_str(), 1);
  // From where it was built, since it finds its libraries from there. It stays to the end of the process.
  auto& toolkit = *new SharedLibrary(std::filesystem::weakly_canonical("CounterToolkit.so").string());
  void (*open)() = toolkit.Entry("OpenToolkit");
  if (!open) EndDay("no toolkit for pictures; \"./test --pictures\" builds it. " + toolkit.error);
  open();
  inspect_ = toolkit.Entry("Inspect");
  auto* test = testing::UnitTest::GetInstance()->current_test_info();
  auto name =
      std::string(test->test_suite_name()) + "." + test->name() + (cases > 1 ? "." + std::to_string(cases) : "");
  prefix_ = folder + ("/" + Replaced(name, "/", "."));
  timer_.Enabled = true;
}

void Pictures::Take(bool onlyNew) {
  auto* form = prefix_.empty() ? nullptr : TopForm();
  if (!form) return;
  auto screen = ScreenName(*form), text = ui::Operator::Screen();
  bool isNew = form != form_ || screen != screen_ || (screen == "box" && text != text_);
  if (!isNew && (onlyNew || text == text_)) return;
  form_ = form, screen_ = screen, text_ = text, count_ += isNew;
  auto file = prefix_ + "-" + PreencherZerosEsquerda(std::to_string(count_), 2) + "-" + screen;
  if (!ui::SaveScreen(file + (isNew ? ".png" : "-last.png"))) EndDay("no picture " + file);
  std::vector<std::string> flaws;
  inspect_(flaws);
  for (auto& flaw : flaws)
    if (told_.insert(screen + flaw).second) Note(Event::kFault, screen + ": " + FromUtf8(flaw));
}

}  // namespace counter
