// The forms without a toolkit: what keys, clicks and closing do, and in which order handlers run.
#include <gtest/gtest.h>

#include <atomic>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "platform/forms/boxes.h"
#include "platform/forms/core.h"

namespace ui {

struct FormsTest : testing::Test {
  Operator op;
  void TearDown() override { EXPECT_TRUE(op.Done()) << "steps of the script are left"; }

  // Plays the keys on a form that waits with the edit focused, and closes it.
  void Play(Form& form, const std::string& keys, bool shift = false) {
    for (char key : keys) op.Does([=] { Core::Push({.key = key, .shift = shift}); });
    op.Does([&form] { form.Close(); });
    form.ShowModal();
  }
};

struct TFrmEdit : Form {
  Edit edit{*this, 8};
  Button btOk{*this, "OK"};
};

TEST_F(FormsTest, EditingKeysWorkAsPeopleExpect) {
  struct {
    const char *mask, *text, *keys, *expected;
  } const cases[] = {
      {"", "", "abc\34\34X", "aXbc"},                     // Left
      {"", "abcd", "\2\177\5\10", "bc"},                  // Home Delete End Backspace
      {"", "abcd", "X", "X"},                             // all is selected when the edit gets the focus
      {"", "abcdefgh", "\5X", "abcdefgh"},                // full
      {"99/99/9999;1;_", "", "15/062024", "15/06/2024"},  // the slash may be typed
      {"99/99/9999;1;_", "15062024",
          "\2\35\35"
          "12",
          "15/12/2024"},
      {"99/99/9999;1;_", "15062024",
          "\5\10\10\10\10\10"
          "1",
          "15/01/    "},
      {"99/99/9999;1;_", "15062024", "\177", "  /  /    "},
      {"99/99/9999;1;_", "", "a1b2", "12/  /    "},
      {"99999-999;0;_", "", "01310100", "01310100"},
      {"lll-9999;1;_", "", "abc1234", "abc-1234"},
  };
  for (auto& c : cases) {
    TFrmEdit form;
    form.edit.SetMask(c.mask);
    form.edit.SetText(c.text);
    Play(form, c.keys);
    EXPECT_EQ(form.edit.Text(), c.expected) << c.mask << " " << c.text;
  }
}

TEST_F(FormsTest, ShiftSelectsFromWhereItBegan) {
  TFrmEdit form;
  form.edit.SetText("abcdef");
  op.Does([] { Core::Push({.key = kHome}); }).Does([] { Core::Push({.key = kRight}); });
  Play(form, "\35\35\35\34", true);  // three to the right, one back
  EXPECT_EQ(form.edit.SelStart, 1);
  EXPECT_EQ(form.edit.SelLength, 2);
}

struct ClipboardOnly : Backend {
  std::string text;
  ClipboardOnly() { backend = this; }
  ~ClipboardOnly() override { backend = nullptr; }
  void Draw() override {}
  void DrawNow() override {}
  void ShowNow() override {}
  void Collect(int) override {}
  void Gone(Control&) override {}
  void ToFront(Form&) override {}
  std::string Clipboard() override { return text; }
  void Copy(const std::string& t) override { text = t; }
  bool Picture(const std::string&) override { return false; }
  void ShowTray(TrayIcon&) override {}
  void HideTray(TrayIcon&) override {}
};

TEST_F(FormsTest, ThePasswordStaysInItsEditAndPastedTextIsFiltered) {
  ClipboardOnly clipboard;
  {
    TFrmEdit form;
    form.edit.Password = '*';
    form.edit.SetText("segredo");
    Play(form, {kSelectAll, kCopy, kCut});
    EXPECT_EQ(clipboard.text, "");
    EXPECT_EQ(form.edit.Text(), "segredo");
  }
  TFrmEdit form;
  form.edit.SetText("abc");
  Play(form, {kCut});
  EXPECT_EQ(clipboard.text, "abc");
  EXPECT_EQ(form.edit.Text(), "");

  clipboard.text = "R$ 12\n34";
  form.edit.OnKeyPress = [](char& key) {
    if (key < '0' || key > '9') key = kNone;
  };
  Play(form, {kPaste});
  EXPECT_EQ(form.edit.Text(), "12");  // the digits of the first line
}

// ---- focus

struct TFrmOrder : Form {
  std::string log;
  Edit first{*this}, second{*this}, third{*this};
  TFrmOrder() {
    for (auto* edit : {&first, &second, &third}) {
      char name = edit == &first ? '1' : edit == &second ? '2' : '3';
      edit->OnEnter = [this, name] { log += std::string("in") + name + " "; };
      edit->OnExit = [this, name] { log += std::string("out") + name + " "; };
    }
  }
  void FormShow() override { log += "show "; }
  void FormActivate() override { log += "activate "; }
  void FormClose() override { log += "close "; }
};

TEST_F(FormsTest, HandlersRunInTheirOrder) {
  TFrmOrder form;
  Play(form, "\r\t");
  EXPECT_EQ(form.log, "show in1 activate out1 in2 out2 in3 close ");
}
TEST_F(FormsTest, AnExitHandlerMayChooseAnotherControl) {
  TFrmOrder form;
  form.first.OnExit = [&] { form.third.SetFocus(); };
  Play(form, "\r");
  EXPECT_EQ(form.log, "show in1 activate in3 close ");
}
TEST_F(FormsTest, ClosingAMenuOfNineRunsNoOption) {
  struct TFrmMenu : Form {
    Button ninth{*this, "&9 - Fechamento", [this] { ModalResult = mrOk; }};
    Button tenth{*this, "1&0 - Encerra", [this] { ModalResult = mrAbort; }};
  } form;
  op.Does([&] { Core::Push({.control = &form, .close = true}); });
  EXPECT_EQ(form.ShowModal(), mrAbort);
}
TEST_F(FormsTest, ADisabledControlLosesTheFocusAndGetsItsHintAgain) {
  TFrmOrder form;
  op.Does([&] {
    form.first.Enabled = false;
    Application.ProcessMessages();
    EXPECT_EQ(form.ActiveControl(), nullptr);
    form.first.Enabled = true;
    EXPECT_TRUE(form.first.SetFocus());
  });
  Play(form, "");
  EXPECT_EQ(form.log, "show in1 activate out1 in1 close ");
}
TEST_F(FormsTest, AHalfTypedDateIsEmptiedAndKeepsTheFocus) {
  TFrmEdit form;
  form.edit.SetMask("99/99/9999;1;_");
  op.Types("1506\r").Does([&] { EXPECT_EQ(form.ActiveControl(), &form.edit); });
  Play(form, "");
  EXPECT_EQ(form.edit.Text(), "  /  /    ");
}

// ---- lists, grids, pages

struct TFrmLists : Form {
  ListBox list{*this, {"a", "b", "c"}};
  StringGrid grid{*this, {{20}, {80, "00/00/0000"}, {80, "CCCC"}}};
  Pages pages{*this};
  Panel pgOne{pages, Rows, "&Um"}, pgTwo{pages, Rows, "&Dois"};
  Edit edOne{pgOne}, edTwo{pgTwo};
  TFrmLists() { grid.Editing = true, grid.Col = 1; }
};

TEST_F(FormsTest, SeveralLinesOfAListAreMarked) {
  TFrmLists form;
  int changes = 0;
  form.list.OnChange = [&] { ++changes; };
  Play(form, "2\r2 2 28 ");  // the second 2 at the end goes no further
  EXPECT_EQ(form.list.Text(), "[x] a\nb\n[x] c\n");
  EXPECT_EQ(changes, 8);
}
TEST_F(FormsTest, EnterPassesACheckBoxAndSpaceChangesIt) {
  Form form;
  CheckBox first{form, "Um"}, second{form, "Dois"};
  Play(form, "\r ");
  EXPECT_FALSE(first.Checked);
  EXPECT_TRUE(second.Checked);
}
TEST_F(FormsTest, AGridTakesWhatItsMasksLet) {
  TFrmLists form;
  form.grid.Cell(1, 1) = "01/01/2000";
  op.Does([&] { form.grid.SetFocus(); });
  // The old date goes with the first key. Right; text; Left twice, where the column without a mask is never reached
  Play(form,
      "15x06\10"
      "72024999\35"
      "12345\34\34");
  EXPECT_EQ(form.grid.Cell(1, 1), "15/07/2024");
  EXPECT_EQ(form.grid.Cell(2, 1), "1234");
  EXPECT_EQ(form.grid.Col, 1);
}
TEST_F(FormsTest, OnlyTheControlsOfTheActivePageAreThere) {
  TFrmLists form;
  EXPECT_FALSE(form.edTwo.CanFocus());
  op.Does([&] { form.pages.SetFocus(); });
  Play(form, "\35x\t7");
  EXPECT_EQ(form.pages.ActivePage, 1);
  EXPECT_EQ(form.edTwo.Text(), "7");
}

// ---- closing, and what comes from outside

struct TFrmSale : Form {
  int undone = 0;
  Button btConfirma{*this, "&1 - Confirma", [this] { ModalResult = mrOk; }};
  Button btRetorna{*this, "&9 - Retorna", [this] { ++undone, ModalResult = mrCancel; }};
};
TEST_F(FormsTest, TheWindowManagerClosesAFormAsItsOperatorDoes) {
  TFrmSale form;
  auto close = [&] { Core::Push({.control = &form, .close = true}); };
  op.Does([&] { form.btRetorna.Enabled = false; }).Does(close);
  op.Does([&] { EXPECT_EQ(form.ModalResult, mrNone) << "closed in the middle of a step"; });
  op.Does([&] { form.btRetorna.Enabled = true; }).Does(close);
  EXPECT_EQ(form.ShowModal(), mrCancel);
  EXPECT_EQ(form.undone, 1);
}
TEST_F(FormsTest, EscapeDoesWhatTheButtonWithTheNineDoes) {
  struct TFrmTyped : TFrmSale {
    Edit edit{*this, 8, "", [](char& key) { key = key < '0' ? char(kNone) : key; }};  // it takes digits alone
    void FormShow() override { edit.SetFocus(); }
  } form;
  op.Does([&] { form.btRetorna.Enabled = false; }).Types("9\33");
  op.Does([&] { EXPECT_EQ(form.ModalResult, mrNone) << "left in the middle of a step"; });
  op.Does([&] { form.btRetorna.Enabled = true; }).Types("\33");
  EXPECT_EQ(form.ShowModal(), mrCancel);
  EXPECT_EQ(form.edit.Text() + std::to_string(form.undone), "91");
  Form noWayOut;
  Button btConfirma{noWayOut, "&1 - Confirma", [&] { noWayOut.ModalResult = mrOk; }};
  op.Types("\33").Types("1");
  EXPECT_EQ(noWayOut.ShowModal(), mrOk);
}
TEST_F(FormsTest, WhoHasReadTheLastNoticeGoesOnWhereHeWas) {
  int back = 0;
  Notice::OnRead = [&] { ++back; };
  Notice first, second;
  Form main;
  op.Does([&] { main.Hide(), first.Show("first", ""), second.Show("second", ""); });
  op.Answers("second").Does([&] { EXPECT_EQ(back, 0); });
  op.Answers("first").Does([&] { EXPECT_EQ(back, 1); });
  op.Does([&] { main.Close(); });
  Application.Run(main);
  Notice::OnRead = nullptr;
}
TEST_F(FormsTest, AQuestionMustBeAnsweredAndANoticeMayBeClosed) {
  const std::function<void()> ways[] = {
      [] { Core::Push({.control = Core::ShownForms().back(), .close = true}); }, [] { Core::Push({.key = kEscape}); }};
  for (auto& close : ways) {
    op.Does(close).Types("S");
    EXPECT_EQ(MsgBox("Desfaz?", "", bxYesNo), mrYes);
    op.Does(close);
    EXPECT_EQ(MsgBox("Pronto", ""), mrOk);
  }
}
TEST_F(FormsTest, ASecondEnterGivesNothingUp) {
  op.Types("\r");
  EXPECT_FALSE(GivesUp("Cancela?"));
  op.Types("S");
  EXPECT_TRUE(GivesUp("Cancela?"));
}
TEST_F(FormsTest, AClickOnAFormThatIsGoneIsForgotten) {
  {
    TFrmSale gone;
    Core::Push({.control = &gone.btConfirma});
  }
  Application.ProcessMessages();
}

// ---- keys that come too early

struct TFrmPressesItself : TFrmSale {
  std::string log;
  Timer press{*this, 10, [this] { press.Enabled = false, log += "timer "; }};
  TFrmPressesItself() {
    btConfirma.OnClick = [this] { log += "click "; };
  }
};

TEST_F(FormsTest, AWaitingEnterAnswersNoQuestion) {
  Core::Push({.key = kEnter});
  op.Types("N");
  EXPECT_EQ(MsgBox("Aceita valor menor?", "", bxYesNo), mrNo);
}
TEST_F(FormsTest, AShortTimerComesBeforeKeysAndClicks) {
  TFrmPressesItself form;
  const struct {
    int interval;
    Input input;
    const char* log;
  } cases[] = {
      {20, {.key = kEnter}, "timer "},
      {10, {.control = &form.btConfirma}, "timer click "},
      {1, {.key = '1'}, "timer "},  // also when it is switched on once more
      {21, {.key = kEnter}, "click timer "},
  };
  for (auto& c : cases) {
    op.Does([&] {
      form.log.clear();
      form.press.Interval = c.interval;
      form.press.Enabled = true;
      Core::Push(c.input);
      Application.Sleep(50);
      EXPECT_EQ(form.log, c.log) << c.interval;
    });
  }
  Play(form, "");
}
TEST_F(FormsTest, ATimerThatRepeatsHoldsNoKeyBack) {
  TFrmEdit form;
  Timer poll{form, 10, {}};
  poll.Enabled = true;
  Play(form, "123");
  EXPECT_EQ(form.edit.Text(), "123");
}
TEST_F(FormsTest, OnlyTheFormsBelowABoxRest) {
  TFrmPressesItself below, neverShown, above;
  op.Does([&] {
    below.press.Enabled = neverShown.press.Enabled = true;
    MsgBox("Cancela?", "");
  });
  op.Does([&] {
    above.press.Enabled = true;
    above.Show();
    Application.Sleep(100);
    above.Close();
    below.Hide();  // but still modal
    Application.Sleep(100);
    EXPECT_EQ(below.log + "|" + neverShown.log + "|" + above.log, "|timer |timer ");
  });
  op.Answers("Cancela?");
  Play(below, "");
  EXPECT_EQ(below.log, "timer ");
}
TEST_F(FormsTest, AFormThatClosesStopsItsTimers) {
  TFrmPressesItself modal, shown;
  op.Does([&] {
    modal.press.Enabled = true;
    modal.ModalResult = mrOk;
    Application.Sleep(100);  // as while the POS is answered
  });
  modal.ShowModal();
  shown.Show();
  shown.press.Enabled = true;
  shown.Close();
  Application.Sleep(100);
  EXPECT_EQ(modal.log + shown.log, "");
}

TEST(OperatorTest, InRealTimeAStepWaitsForAnotherProgram) {
  struct TFrmAnswer : Form {
    std::atomic<bool> answered = false;
    Label lbAnswer{*this, "Aguarde"};
    Timer look{*this, 5, [this] { lbAnswer.Caption = answered ? "APROVADA" : "Aguarde"; }};
  } form;
  form.look.Enabled = true;
  std::thread other([&] {
    std::this_thread::sleep_for(std::chrono::milliseconds(60));
    form.answered = true;
  });
  Operator op(Operator::kReal);
  op.Sees("APROVADA").Does([&] { form.Close(); });
  form.ShowModal();
  other.join();
  EXPECT_TRUE(op.Done());
}

TEST_F(FormsTest, AFolderIsChosenAndCreated) {
  namespace fs = std::filesystem;
  auto place = fs::temp_directory_path() / ("forms" + std::to_string(getpid()));
  fs::create_directories(place / "saida");
  op.Types("2\r\t").Types("novo\r").Answers("novo", mrYes).Clicks("Confirma");
  EXPECT_EQ(ChooseDirectory(place.string()), (place / "saida/novo").string());
  EXPECT_TRUE(fs::is_directory(place / "saida/novo"));
  fs::remove_all(place);
}

}  // namespace ui
