// The operator at the counter. His steps, one to a line; each waits for a screen that it fits:
//
//   clica Crédito            the button whose caption ends with that, or else holds it
//   digita 1234\r            keys, never into a message box: \r Enter, \t Tab, \b Backspace, \x1F any other
//   escolhe GASOLINA         that item of a list
//   ve Parcelas              this stands on the screen
//   sem 0000111122223337     and this does not
//   responde Data inválida   the message box with that text; "sim" and "nao" answer a question
//
// On the good day a step that does not fit ends the day. On a bad one he does each act only on the screen on which he
// did it on the good day. Elsewhere he agrees to a box and goes on, or leaves the form by its "9" and forgets his
// steps. On a day of trouble with him he also presses anything in between, for a while.
#pragma once

#include "platform/forms/forms.h"
#include "tests/counter/day.h"

namespace counter {

ui::Form* TopForm();  // null while the program shows nothing but its splash
std::string ScreenName(ui::Form&);

class Clerk {
 public:
  Clerk(const std::string& steps, const Day& day);

  bool Look();   // the program waits for him. True: he has done something
  void Tick();   // kTick of virtual time have passed, whatever the program does
  void Hurry();  // he presses keys without looking
  void Finish() const;

  static constexpr int kTick = 500;  // ms

 private:
  struct Act {
    std::string verb, what, step;
    bool inField = false;     // when it was done: a key that went to no button
    std::string button = {};  // or the button that it pressed
  };
  bool Work(bool busy);
  std::function<void()> Fit(Act&) const;
  void Do(const std::function<void()>& act, const std::string& screen);
  void ComeBack(const std::string& screen);
  void GetOut();
  void PressAnything();

  std::vector<Act> acts_;
  const Day day_;
  std::optional<Trouble> whims_;
  int whimsLeft_ = 0, whimEvery_ = 0;  // acts
  std::size_t next_ = 0;
  std::string screen_;       // of the last act
  Lines open_;               // the screens behind the one that he has left, while he looks for his way back
  int idle_ = 0, busy_ = 0;  // ms since his last act; since the program last waited for him
  int atPinpad_ = 0;  // ms for which the pinpad has been at work. A wait for something else before it does not count
  int gotOut_ = 0;
  bool left_ = false, comesBack_ = false;
};

}  // namespace counter
