// Boxes for which MsgBox does not do: a slip of the finger must not end a sale, and a text must not stop the program.
#pragma once

#include "platform/forms/forms.h"

namespace ui {

struct BoxForm;

// Asks whether what a customer has begun is given up. "Não" has the focus, so that a second Enter changes nothing.
bool GivesUp(const std::string& text, int icon = bxQuestion);

// A text with OK, while the program goes on.
class Notice {
 public:
  Notice();
  ~Notice();
  void Show(const std::string& text, const std::string& caption, int icon = bxError);  // in place of the one before
  void Hide();                                                                         // also when nobody has read it
  static std::function<void()> OnRead;  // no window is left, and the operator goes on where he was

 private:
  std::unique_ptr<BoxForm> box_;
};

}  // namespace ui
