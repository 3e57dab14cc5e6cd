// Colours, fonts and the few drawn signs: all that makes up the look of the forms.
#pragma once

#include <QColor>
#include <QFont>
#include <QPixmap>
#include <QString>

namespace look {

inline constexpr int kWidth = 622, kHeight = 422;  // of every form but the message boxes

// The palette: every colour of the forms, by what it is for. The style sheet calls kText <text>.
inline const QColor kText = "#1d2b38";
inline const QColor kQuiet = "#5d6b78";      // label of a locked field
inline const QColor kOffChoice = "#8a97a3";  // check box, option or tab that can't be chosen
inline const QColor kOffButton = "#9aa7b3";  // text of a button that can't be pressed
inline const QColor kTitle = "#123a5e";      // title bar; what is written on buttons, groups and the message line
inline const QColor kOnDark = "#ffffff";     // text on the title bar and on the accent
inline const QColor kVersion = "#a9c0d6";    // in the title bar

inline const QColor kAccent = "#0b62b0";  // where the focus is, and what is selected
inline const QColor kFocus = "#083f73";   // around the button with the focus
inline const QColor kTyped = "#fff9dc";   // the field that takes the keys
inline const QColor kCell = "#fff0b0";    // and the cell of a table
inline const QColor kRow = "#e4eef8";     // the rest of its row
inline const QColor kChosen = "#cfe2f5";  // current line of a list

inline const QColor kPage = "#eef2f5";     // behind everything, and in what is locked
inline const QColor kPaper = "#ffffff";    // cards, fields, lists and buttons
inline const QColor kHint = "#d9e6f2";     // message line; a button while it is pressed
inline const QColor kHeading = "#dbe4ec";  // of tables, with the lines between their cells; tabs
inline const QColor kOff = "#e8edf1";      // button that can't be pressed; current line of a list that is only read

inline const QColor kBorder = "#9fb0bf";      // of fields and lists; arrow of a locked one
inline const QColor kButtonEdge = "#7f97ad";  // of buttons
inline const QColor kFaintEdge = "#ccd6df";   // of cards and of what is locked
inline const QColor kTabEdge = "#b9c6d2";     // of tabs; handle of a scroll bar

inline const QColor kEmblem = "#f2a81d";
inline const QColor kError = "#c62f2f";
inline const QColor kWarning = "#e59a0c";

QString StyleSheet();
QFont TextFont(int pixels, bool bold = false);
QFont FixedFont(int pixels);           // for receipts and columns of text
QPixmap Emblem(int pixels);            // the card in the title bar and beside the clock
QPixmap BoxSign(int box, int pixels);  // of a message box with bxError, bxWarning ...; null without a sign

}  // namespace look
