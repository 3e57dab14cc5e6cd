// One widget for each control, and the state of the control on it.
#pragma once

#include <QWidget>
#include <string>

#include "platform/forms/core.h"

inline QString Q(const std::string& latin) { return QString::fromStdString(ToUtf8(latin)); }
inline QString WithoutEnd(const std::string& latin) {  // without the blanks at the end, that would take room
  return Q(latin.substr(0, latin.find_last_not_of(' ') + 1));
}

// The window of a form: title bar, body and message line. The body is laid out, the rest stands where it always stands.
class FormWindow : public QWidget {
 public:
  explicit FormWindow(const ui::Form&);
  static constexpr int kTitle = 46, kMessage = 42;
  const ui::Form& form;
  QString caption;             // drawn in the title bar when no label stands there
  int title = 0, message = 0;  // heights; 0: the form has none
  int density = 0;             // of its rows: the first one that has been found to do

 protected:
  void paintEvent(QPaintEvent*) override;
};

QWidget* NewWidget(ui::Control&, QWidget* parent);
std::string StateOf(const ui::Control&);  // all that the widget shows, as one text to compare
void ShowState(ui::Control&, QWidget* widget);
QFont ListFont(const ui::ListBox&);  // its lines are made of columns, and a whole line must be seen
void SetProperty(QWidget*, const char* name, const QVariant& value);  // one that the style sheet asks for
