#include "tests/counter/clerk.h"

#include <algorithm>

#include "common/zarod.h"
#include "pinpad/package/polling.h"
#include "platform/forms/core.h"
#include "tests/counter/diary.h"

using namespace ui;

namespace counter {

constexpr int kPatience = 30'000;  // ms in which a form may go on by itself
constexpr int kLongWork = 5'000;   // after which he turns to a program that waits for a device
constexpr int kMostTries = 20;     // to get out

// ---- the screen

Form* TopForm() {
  auto& shown = Core::ShownForms();
  return shown.empty() || shown.back()->Name == "FrmSplash" ? nullptr : shown.back();
}
static BoxForm* TopBox() { return dynamic_cast<BoxForm*>(TopForm()); }

std::string ScreenName(Form& form) { return dynamic_cast<BoxForm*>(&form) ? "box" : form.Name; }
static std::string Signature(Form& form) {
  auto* box = dynamic_cast<BoxForm*>(&form);
  auto* titled = dynamic_cast<TFrmBase*>(&form);
  return ScreenName(form) + " " + (box ? box->lbText.Caption : titled ? titled->lbTitulo.Caption : "");
}
static std::string Shown() {
  return TopForm() ? ScreenName(*TopForm()) + ":\n" + Joined(Split(Operator::Screen()), "    ") : "no screen";
}

static std::string CaptionOf(const Control& button) { return Replaced(button.Text(), "&", ""); }
static Control* ButtonWith(const std::string& caption) {
  Control* found = nullptr;
  for (auto* c : TopForm()->TabOrder()) {
    if (!dynamic_cast<Button*>(c)) continue;
    if (CaptionOf(*c).ends_with(caption)) return c;
    if (!found && Contains(CaptionOf(*c), caption)) found = c;
  }
  return found;
}
static std::optional<Input> ItemWith(const std::string& text) {
  for (auto* c : TopForm()->TabOrder())
    if (auto* list = dynamic_cast<ComboBox*>(c))
      for (std::size_t i = 0; i < list->Items.size(); ++i)
        if (Contains(list->Items[i].Text, text)) return Input{.control = c, .place = int(i)};
  return {};
}
static void Leave(int answer) {
  if (auto* box = TopBox())
    box->Answer(box->btNo.Visible ? answer : mrOk);
  else
    Core::Push({.control = TopForm(), .close = true});
}

// ---- his steps

static std::string Keys(std::string text) {
  for (auto [written, key] : {std::pair("\\r", "\r"), {"\\t", "\t"}, {"\\b", "\b"}})
    text = Replaced(text, written, key);
  for (std::size_t at; (at = text.find("\\x")) != text.npos;)
    text.replace(at, 4, FromHex(text.substr(at + 2, 2)).value_or("?"));
  return text;
}

Clerk::Clerk(const std::string& steps, const Day& day) : day_(day), whims_(day.trouble) {
  if (whims_ && whims_->kind == Trouble::kOperator)
    whimsLeft_ = 1 + whims_->Below(30), whimEvery_ = 2 + whims_->Below(20);
  for (auto& line : LinesOf(FromUtf8(steps))) {
    auto verb = line.substr(0, line.find(' ')), what = line.substr(std::min(verb.size() + 1, line.size()));
    auto step = Replaced(line, "\r", "\\r");
    if (verb == "digita")
      for (char key : Keys(what)) acts_.push_back({verb, {key}, step});
    else if (Contains(" clica escolhe ve sem responde sim nao ", " " + verb + " "))
      acts_.push_back({verb, what, step});
    else
      EndDay("no such step: " + step);
  }
}

std::function<void()> Clerk::Fit(Act& act) const {
  auto& [verb, what, step, inField, button] = act;
  auto push = [](Input input) { return [input] { Core::Push(input); }; };
  auto* box = TopBox();
  if (verb == "digita" && !box) {
    auto* focused = dynamic_cast<Button*>(TopForm()->ActiveControl());
    inField = !focused;
    if (focused && what == "\r") button = CaptionOf(*focused);
    return push({.key = what[0]});
  }
  if (auto* found = verb == "clica" ? ButtonWith(what) : nullptr) return button = what, push({.control = found});
  if (auto item = verb == "escolhe" ? ItemWith(what) : std::nullopt) return push(*item);
  if ((verb == "ve" || verb == "sem") && Contains(Operator::Screen(), what) == (verb == "ve")) return [] {};
  int result = verb == "responde" ? mrOk : verb == "sim" ? mrYes : verb == "nao" ? mrNo : mrNone;
  if (result != mrNone && box && box->btNo.Visible == (result != mrOk) && Contains(box->lbText.Caption, what))
    return [=] { box->Answer(result); };
  return nullptr;
}

bool Clerk::Look() {
  busy_ = 0;
  return Work(false);
}
void Clerk::Tick() {
  idle_ = TopForm() ? idle_ + kTick : 0;
  atPinpad_ = pinpad::PinpadAtWork() ? atPinpad_ + kTick : 0;
  if (whimsLeft_ > 0 && whims_->Below(3 * whimEvery_) == 0) Hurry();
  if ((busy_ += kTick) >= kLongWork && Work(true)) busy_ = 0;
}

bool Clerk::Work(bool busy) {
  if (!TopForm()) return false;
  if (whimsLeft_ > 0 && whims_->Below(whimEvery_) == 0) return PressAnything(), true;
  auto screen = Signature(*TopForm()) + (busy ? " at work" : "");
  if (comesBack_) ComeBack(screen);
  bool due = !comesBack_ && next_ < acts_.size() && (day_.HasSteps() || day_.screens[next_] == screen);
  if (auto act = due ? Fit(acts_[next_]) : nullptr) {
    Do(act, screen);
  } else if (busy ? !day_.IsGood() && atPinpad_ >= kLongWork : TopBox() || idle_ >= kPatience) {
    GetOut();
  } else {
    return false;
  }
  idle_ = 0;
  return true;
}

void Clerk::Do(const std::function<void()>& act, const std::string& screen) {
  if (int(next_) == day_.leavesAt && !std::exchange(left_, true)) {
    auto answer = std::find_if(acts_.begin() + long(next_), acts_.end(), [](auto& a) { return a.verb != "ve"; });
    Leave(answer != acts_.end() && answer->verb == "nao" ? mrYes : mrNo);
    for (auto* form : Core::ShownForms())
      if (form != TopForm()) open_.push_back(Signature(*form));
    comesBack_ = day_.comesBack;
    next_ = acts_.size();
    return;
  }
  if (Exists(kAnswerFile)) Note(Event::kAnswered);
  bool hasChoice = !TopBox() || TopBox()->btNo.Visible;
  if (std::exchange(screen_, screen) != screen && hasChoice) Note(Event::kStop, ScreenName(*TopForm()));
  Note(Event::kAct, screen);
  ++next_;
  act();
}

// He goes on with what he did when he last saw this screen. What he typed into a form that has stayed open is still
// there: he only presses its button again.
void Clerk::ComeBack(const std::string& screen) {
  int last = day_.leavesAt;
  while (last >= 0 && day_.screens[last] != screen) --last;
  if (last < 0) return;
  int first = last;
  while (first > 0 && day_.screens[first - 1] == screen) --first;
  comesBack_ = false;
  bool typed = std::any_of(&acts_[first], &acts_[last] + 1, [](auto& act) { return act.inField; });
  if (!typed || !std::ranges::count(open_, screen)) {
    next_ = first;
  } else if (auto& act = acts_[last]; !act.button.empty()) {
    act = {"clica", act.button, act.step};
    next_ = last;
  }
}

void Clerk::Hurry() {
  if (whimsLeft_ == 0) return;
  --whimsLeft_;
  constexpr std::string_view kKeys = "0123456789\r\r\r\r\t\b 1279AZ,-\x1b\x1c\x1d\x1e\x1f\x7f";
  for (int count = 1 + whims_->Below(12); count > 0; --count)
    Core::Push({.key = kKeys[std::size_t(whims_->Below(int(kKeys.size())))],
        .alt = whims_->Below(10) == 0,
        .shift = whims_->Below(10) == 0});
}
void Clerk::PressAnything() {
  idle_ = 0;
  auto controls = TopForm()->TabOrder();
  int choice = whims_->Below(8);
  if (choice > 4 || controls.empty()) return Hurry();
  --whimsLeft_;
  if (choice == 0) return Core::Push({.control = TopForm(), .close = true});
  auto* control = controls[std::size_t(whims_->Below(int(controls.size())))];
  Core::Push({.control = control, .place = whims_->Below(5), .column = whims_->Below(5), .twice = choice == 1});
}

void Clerk::GetOut() {
  bool more = next_ < acts_.size();
  if (day_.IsGood() || (day_.onlyLooks && more)) {
    EndDay((more ? "the step \"" + acts_[next_].step + "\" does not fit " : "no step is left for ") + Shown());
  }
  if (++gotOut_ > kMostTries) EndDay("no way out of " + Shown());
  if (!TopBox()) next_ = acts_.size(), comesBack_ = false;
  Leave(day_.declines || gotOut_ > kMostTries / 2 ? mrNo : mrYes);  // the question may be whether to try again
}

void Clerk::Finish() const {
  if (day_.HasSteps() && next_ < acts_.size()) Note(Event::kFault, "no screen came for \"" + acts_[next_].step + "\"");
}

}  // namespace counter
