// What a key and a click do, in the order in which a form, its handlers and its controls are asked.
#include <algorithm>

#include "platform/base/text.h"
#include "platform/forms/core.h"

namespace ui {

// ---- buttons by their key

static char Accelerator(const std::string& caption) {
  auto mark = caption.find('&');
  return mark == std::string::npos || mark + 1 >= caption.size() ? 0 : caption[mark + 1];
}
static bool SameKey(char a, char b) { return UpperCase(a) == UpperCase(b); }
template <class Matches>
static Button* FindButton(const Form& form, Matches matches) {
  for (auto* c : form.TabOrder())
    if (auto* button = dynamic_cast<Button*>(c); button && matches(*button)) return button;
  return nullptr;
}

static void Click(Button& button) {
  if (auto* box = dynamic_cast<CheckBox*>(&button)) {
    bool checked = box->Radio || !box->Checked;
    if (box->Radio)
      for (auto* other : Core::Parent(button)->Controls())
        if (auto* radio = dynamic_cast<CheckBox*>(other); radio && radio->Radio) radio->Checked = false;
    box->Checked = checked;
  }
  button.Click();
}

static void TurnTo(Pages& pages, int page) {
  if (page < 0 || page >= int(pages.Controls().size()) || page == pages.ActivePage) return;
  pages.ActivePage = page;
  pages.OnChange(pages);
}
static bool TurnByTab(const Form& form, char key) {  // Alt and the letter of a tab
  for (auto* c : form.TabOrder()) {
    auto* pages = dynamic_cast<Pages*>(c);
    if (!pages) continue;
    for (int i = 0; i < int(pages->Controls().size()); ++i) {
      auto* page = dynamic_cast<Panel*>(pages->Controls()[i]);
      if (page && SameKey(Accelerator(page->Caption), key)) return TurnTo(*pages, i), true;
    }
  }
  return false;
}

// ---- lists

static void Choose(ComboBox& list, int item) {
  if (item < 0 || item >= int(list.Items.size()) || item == list.ItemIndex) return;
  list.ItemIndex = item;
  list.OnChange(list);
}
static void Mark(ListBox& list) {
  if (!list.Chosen()) return;
  auto& item = list.Items[list.ItemIndex];
  item.Selected = !item.Selected;
  list.OnChange(list);
}

// ---- characters

static void TypeInto(Control* target, char& key) {
  if (auto* edit = dynamic_cast<Edit*>(target)) {
    edit->OnKeyPress(*edit, key);
    Core::Type(*edit, key);
  } else if (auto* list = dynamic_cast<ComboBox*>(target)) {
    list->OnKeyPress(*list, key);
    if (key == '2') Choose(*list, list->ItemIndex + 1);  // the arrows of a keypad with digits only
    if (key == '8') Choose(*list, list->ItemIndex - 1);
    auto* open = dynamic_cast<ListBox*>(list);
    if (open && open->Marks && (key == kEnter || key == ' ')) Mark(*open), key = kNone;
  } else if (auto* grid = dynamic_cast<StringGrid*>(target)) {
    if (key == kEnter || key == kTab) Core::EndCell(*grid);
    grid->OnKeyPress(*grid, key);
    if (grid->Editing) Core::Type(*grid, key);
  }
}

static void Paste(Form& form, Control* target) {
  bool takesText = dynamic_cast<Edit*>(target) || dynamic_cast<StringGrid*>(target);
  if (!backend || !takesText) return;
  for (char key : backend->Clipboard()) {
    bool character = static_cast<unsigned char>(key) >= ' ' && key != kDelete;
    if (!character || form.ActiveControl() != target) return;  // only a first line, and never into the next control
    form.FormKeyPress(key);
    if (key) TypeInto(target, key);
  }
}
static void CopyOut(Edit& edit, bool cut) {
  if (!backend || edit.Password || edit.SelLength == 0) return;
  auto& text = Core::ShownText(edit);
  backend->Copy(text.substr(std::min(std::size_t(edit.SelStart), text.size()), edit.SelLength));
  if (cut) Core::Type(edit, kDelete);
}

// ---- keys without a character

static bool IsEditingKey(char key) {
  constexpr char kAll[] = {kSelectAll, kHome, kCopy, kEnd, kPaste, kCut, kLeft, kRight, kUp, kDown, kDelete};
  return std::ranges::count(kAll, key) > 0;
}

static void EditWith(Form& form, Control* target, char key, bool extend) {
  bool onward = key == kDown || key == kRight, back = key == kUp || key == kLeft;
  if (key == kPaste) return Paste(form, target);
  if (auto* edit = dynamic_cast<Edit*>(target); edit && key != kUp && key != kDown) {
    if (key == kCopy || key == kCut) return CopyOut(*edit, key == kCut);
    return key == kDelete ? Core::Type(*edit, key) : Core::MoveCaret(*edit, key, extend);
  }
  if (auto* list = dynamic_cast<ComboBox*>(target)) {
    if (onward || back) Choose(*list, list->ItemIndex + (onward ? 1 : -1));
    if (key == kHome) Choose(*list, 0);
    if (key == kEnd) Choose(*list, int(list->Items.size()) - 1);
    return;
  }
  if (auto* grid = dynamic_cast<StringGrid*>(target))
    return key == kDelete ? Core::Type(*grid, key) : Core::Move(*grid, key);
  if (auto* pages = dynamic_cast<Pages*>(target); pages && (key == kLeft || key == kRight))
    return TurnTo(*pages, pages->ActivePage + (onward ? 1 : -1));
  if (onward || back) form.SelectNext(onward);
}

// ---- a key, in the order in which it is offered

void Core::HandleKey(Form& form, const Input& in) {
  char key = in.key;
  Control* target = form.ActiveControl();
  auto* focused = dynamic_cast<Button*>(target);
  if (in.alt || !target || focused) {
    bool canBeMarked = std::isalnum(static_cast<unsigned char>(key));
    auto* marked = FindButton(form, [&](Button& b) { return canBeMarked && SameKey(Accelerator(b.Caption), key); });
    if (marked) return Click(*marked);
    if (in.alt) return void(canBeMarked && TurnByTab(form, key));
  }
  bool movesOn = key == kEnter && dynamic_cast<CheckBox*>(focused);
  if (focused && !movesOn && (key == kEnter || key == ' ')) return Click(*focused);
  if (key == kEnter && !focused)
    if (auto* standard = FindButton(form, [](Button& b) { return b.Default; })) return Click(*standard);
  if (key == kTab && !dynamic_cast<StringGrid*>(target)) return void(form.SelectNext(!in.shift));

  if (auto* edit = dynamic_cast<Edit*>(target)) edit->OnKeyDown(*edit, key);
  if (IsEditingKey(key)) return EditWith(form, target, key, in.shift);
  if (key) form.FormKeyPress(key);
  if (key == kEscape) return TakeWayOut(form, true);
  if (key) TypeInto(target, key);
  if (key == kEnter || key == kTab) form.SelectNext(!in.shift);
}

void Core::HandleClick(Form& form, const Input& in) {
  Control& c = *in.control;
  if (&c.Owner() != &form || !c.SetFocus()) return;  // a form below, or another control keeps the focus
  if (auto* button = dynamic_cast<Button*>(&c)) return Click(*button);
  if (auto* edit = dynamic_cast<Edit*>(&c); edit && in.twice) {
    MoveCaret(*edit, kSelectAll, false);
    return edit->OnDblClick(*edit);
  }
  if (in.place < 0) return;
  if (auto* edit = dynamic_cast<Edit*>(&c)) {
    return IsBlank(*edit) ? MoveCaret(*edit, kHome, false) : PlaceCaret(*edit, in.place, in.shift);
  }
  if (auto* grid = dynamic_cast<StringGrid*>(&c)) return GoTo(*grid, in.column, in.place);
  if (auto* pages = dynamic_cast<Pages*>(&c)) return TurnTo(*pages, in.place);
  if (auto* list = dynamic_cast<ComboBox*>(&c)) Choose(*list, in.place);
  if (auto* open = dynamic_cast<ListBox*>(&c); open && open->Marks) Mark(*open);
}

// The operator's way out is the button with the 9: what that one undoes or answers must not be left out. While a step
// runs it is disabled, and the form stays. A form without one may want an answer, which a key gives up too easily: only
// the window manager closes it.
void Core::TakeWayOut(Form& form, bool byKey) {
  char key = 0;
  Walk(form, [&](Control& c) {
    auto* button = dynamic_cast<Button*>(&c);
    if (!button || !button->Visible) return;
    if (button->Caption.starts_with("1&0")) key = '0';  // a menu whose 9 is an option
    if (!key && Accelerator(button->Caption) == '9') key = '9';
  });
  bool hasWayOut = key != 0;
  auto* wayOut = FindButton(form, [&](Button& b) { return hasWayOut && Accelerator(b.Caption) == key; });
  if (wayOut) return Click(*wayOut);
  if (auto* box = dynamic_cast<BoxForm*>(&form)) return box->btNo.Visible ? void() : Click(box->btYes);
  if (!hasWayOut && !byKey && form.modal_ && !form.TabOrder().empty()) form.Close();
}

}  // namespace ui
