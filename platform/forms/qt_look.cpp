/*
 * Supplies the style sheet, the fonts and the drawn signs of the forms, all coloured from one
 * palette. StyleSheet puts the colours into a template by name. TextFont and FixedFont share a
 * helper that sets sizes in pixels, and Emblem and BoxSign draw through Canvas, in units that do
 * not depend on the final size. No result is kept here, so each call builds its own anew.
 */
#include "platform/forms/qt_look.h"

#include <QPainter>
#include <QPainterPath>

#include "platform/forms/forms.h"

namespace look {

// What a widget is on its form stands in the property "role". The focus is in "current": the forms decide about it, and
// it must be seen also while another program's window is the active one. A locked value, such as the amount that the
// POS has sent, is as dark as any other: its background tells that it is locked.
QString StyleSheet() {
  // Where two states hold at once, as for a disabled QLineEdit that is also current, the later of
  // two equally specific rules wins, so their order matters. The current field has a border of 2
  // and a padding of 4 instead of 1 and 5: both make 6, so its text does not shift.
  QString sheet = R"(
    QWidget { color: <text>; }
    QLabel:disabled { color: <quiet>; }
    QLabel[role="title"] { color: <onDark>; }
    QLabel[role="version"] { color: <version>; }
    QLabel[role="message"] { color: <title>; }
    QFrame[role="card"], QGroupBox { background: <paper>; border: 1px solid <faintEdge>; border-radius: 6px; }
    QGroupBox { margin-top: 9px; padding-top: 6px; }
    QGroupBox::title { subcontrol-origin: margin; left: 10px; padding: 0 4px; color: <title>; }

    QLineEdit, QComboBox { background: <paper>; border: 1px solid <border>; border-radius: 4px; padding: 0 5px;
      selection-background-color: <accent>; selection-color: <onDark>; }
    QLineEdit[current="true"], QComboBox[current="true"] { background: <typed>; border: 2px solid <accent>;
      padding: 0 4px; }
    QLineEdit:disabled, QComboBox:disabled { background: <page>; color: <text>; border-color: <faintEdge>; }
    QComboBox::drop-down { border: none; width: 22px; }
    QComboBox::down-arrow { image: none; }
    QComboBox QAbstractItemView { background: <paper>; selection-background-color: <accent>;
      selection-color: <onDark>; }

    QPushButton { background: <paper>; border: 1px solid <buttonEdge>; border-radius: 5px; padding: 0 14px;
      color: <title>; }
    QPushButton[role="option"] { text-align: left; padding-left: 18px; }
    QPushButton:pressed { background: <hint>; }
    QPushButton[current="true"] { background: <accent>; border: 2px solid <focus>; color: <onDark>; }
    QPushButton:disabled { background: <off>; border: 1px solid <faintEdge>; color: <offButton>; }

    QCheckBox, QRadioButton { border: 1px solid transparent; border-radius: 4px; padding: 1px 5px; }
    QCheckBox[current="true"], QRadioButton[current="true"] { background: <typed>; border: 1px solid <accent>; }
    QCheckBox:disabled, QRadioButton:disabled { color: <offChoice>; }

    QPlainTextEdit, QTableWidget, QListWidget { background: <paper>; border: 1px solid <border>; border-radius: 4px;
      gridline-color: <heading>; }
    QListWidget::item { padding: 2px 0; }
    QListWidget[current="true"], QTableWidget[current="true"] { border: 2px solid <accent>; }
    QListWidget:disabled, QTableWidget:disabled { color: <text>; background: <page>; }

    QTabBar::tab { background: <heading>; border: 1px solid <tabEdge>; padding: 5px 9px; margin-right: 2px;
      border-top-left-radius: 5px; border-top-right-radius: 5px; }
    QTabBar::tab:selected { background: <paper>; border-bottom-color: <paper>; color: <accent>; }
    QTabBar[current="true"]::tab:selected { background: <accent>; color: <onDark>; }
    QTabBar:disabled { color: <offChoice>; }

    QScrollBar { background: <page>; border: none; }
    QScrollBar:vertical { width: 12px; }
    QScrollBar:horizontal { height: 12px; }
    QScrollBar::handle { background: <tabEdge>; border-radius: 4px; margin: 2px; min-height: 24px; min-width: 24px; }
    QScrollBar::add-line, QScrollBar::sub-line { width: 0; height: 0; }
  )";
  // The brackets belong to the name: they keep <off> from matching the start of <offChoice>, and
  // <text> from touching text-align.
  const std::pair<const char*, QColor> palette[] = {{"<text>", kText}, {"<quiet>", kQuiet}, {"<offChoice>", kOffChoice},
      {"<offButton>", kOffButton}, {"<title>", kTitle}, {"<onDark>", kOnDark}, {"<version>", kVersion},
      {"<accent>", kAccent}, {"<focus>", kFocus}, {"<typed>", kTyped}, {"<page>", kPage}, {"<paper>", kPaper},
      {"<hint>", kHint}, {"<heading>", kHeading}, {"<off>", kOff}, {"<border>", kBorder}, {"<buttonEdge>", kButtonEdge},
      {"<faintEdge>", kFaintEdge}, {"<tabEdge>", kTabEdge}};
  for (auto& [name, colour] : palette) sheet.replace(name, colour.name());
  // The check takes any such sign for a name left over, so the template can't use it for anything
  // else. Q_ASSERT does nothing in a release build.
  Q_ASSERT(!sheet.contains('<'));  // a colour without a name here: Qt would drop the whole sheet
  return sheet;
}

// Set in pixels, because the code that fits text counts down from pixelSize(), which is -1 for a
// font given in points.
static QFont Font(const QStringList& families, int pixels) {
  QFont font;
  font.setFamilies(families);
  font.setPixelSize(pixels);
  return font;
}
QFont TextFont(int pixels, bool bold) {
  // Qt takes the first family that is installed, so the second serves where Inter is missing.
  QFont font = Font({"Inter", "DejaVu Sans"}, pixels);
  if (bold) font.setWeight(QFont::DemiBold);
  return font;
}
QFont FixedFont(int pixels) { return Font({"DejaVu Sans Mono"}, pixels); }

// At 44 pixels a unit is 0.44 pixels, so drawings keep their proportions at every size. There is
// no pen at first: shapes get no outline, and a draw function that writes text must set one.
static QPixmap Canvas(int pixels, const std::function<void(QPainter&)>& draw) {  // of 100 by 100 units
  QPixmap picture(pixels, pixels);
  // A new pixmap has undefined content, so it is cleared before anything is drawn.
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(pixels / 100.0, pixels / 100.0);
  painter.setPen(Qt::NoPen);
  draw(painter);
  return picture;
}

QPixmap Emblem(int pixels) {
  return Canvas(pixels, [](QPainter& p) {
    // Later shapes lie over earlier ones, so the large one comes first. From 18 to 82 it stands in
    // the middle of the height.
    p.setBrush(kEmblem);
    p.drawRoundedRect(QRectF(4, 18, 92, 64), 10, 10);
    p.setBrush(kTitle);
    p.drawRect(QRectF(4, 32, 92, 13));
    p.setBrush(kOnDark);
    p.drawRoundedRect(QRectF(14, 58, 34, 11), 3, 3);
  });
}

QPixmap BoxSign(int box, int pixels) {
  struct Sign {
    int box;
    QColor colour;
    const char* text;
  };
  // box is a set of flags and the first match wins: with bxError and bxQuestion both set, the
  // error sign is drawn.
  const Sign kSigns[] = {{ui::bxError, kError, "\u00D7"}, {ui::bxWarning, kWarning, "!"},
      {ui::bxQuestion, kAccent, "?"}, {ui::bxInfo, kAccent, "i"}};
  for (auto& sign : kSigns) {
    if (!(box & sign.box)) continue;
    return Canvas(pixels, [&](QPainter& p) {
      p.setBrush(sign.colour);
      p.drawEllipse(QRectF(2, 2, 96, 96));
      p.setPen(kOnDark);
      // In units of the canvas, so 70 comes out at about 31 pixels in a sign of 44.
      p.setFont(TextFont(70, true));
      p.drawText(QRectF(0, 0, 100, 98), Qt::AlignCenter, QString::fromUtf8(sign.text));
    });
  }
  // A null pixmap, which LayOutBox tests for to leave the picture out.
  return {};
}

}  // namespace look
