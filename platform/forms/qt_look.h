// Colours, fonts and the few drawn signs: all that makes up the look of the forms.
#pragma once

#include <QFont>
#include <QPixmap>
#include <QString>

namespace look {

inline constexpr int kWidth = 622, kHeight = 422;  // of every form but the message boxes

QString StyleSheet();
QFont TextFont(int pixels, bool bold = false);
QFont FixedFont(int pixels);           // for receipts and columns of text
QPixmap Emblem(int pixels);            // the card in the title bar and beside the clock
QPixmap BoxSign(int box, int pixels);  // of a message box with bxError, bxWarning ...; null without a sign

}  // namespace look
