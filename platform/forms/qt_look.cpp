#include "platform/forms/qt_look.h"

#include <QPainter>
#include <QPainterPath>

#include "platform/forms/forms.h"

namespace look {

// What a widget is on its form stands in the property "role". The focus is in "current": the forms decide about it, and
// it must be seen also while another program's window is the active one. A locked value, such as the amount that the
// POS has sent, is as dark as any other: its background tells that it is locked.
QString StyleSheet() {
  return R"(
    QWidget { color: #1d2b38; }
    QLabel:disabled { color: #5d6b78; }
    QLabel[role="title"] { color: white; }
    QLabel[role="version"] { color: #a9c0d6; }
    QLabel[role="message"] { color: #123a5e; }
    QFrame[role="card"], QGroupBox { background: white; border: 1px solid #ccd6df; border-radius: 6px; }
    QGroupBox { margin-top: 9px; padding-top: 6px; }
    QGroupBox::title { subcontrol-origin: margin; left: 10px; padding: 0 4px; color: #123a5e; }

    QLineEdit, QComboBox { background: white; border: 1px solid #9fb0bf; border-radius: 4px; padding: 0 5px;
      selection-background-color: #0b62b0; selection-color: white; }
    QLineEdit[current="true"], QComboBox[current="true"] { background: #fff9dc; border: 2px solid #0b62b0; padding: 0 4px; }
    QLineEdit:disabled, QComboBox:disabled { background: #eef2f5; color: #1d2b38; border-color: #ccd6df; }
    QComboBox::drop-down { border: none; width: 22px; }
    QComboBox::down-arrow { image: none; }
    QComboBox QAbstractItemView { background: white; selection-background-color: #0b62b0; selection-color: white; }

    QPushButton { background: white; border: 1px solid #7f97ad; border-radius: 5px; padding: 0 14px; color: #123a5e; }
    QPushButton[role="option"] { text-align: left; padding-left: 18px; }
    QPushButton:pressed { background: #d9e6f2; }
    QPushButton[current="true"] { background: #0b62b0; border: 2px solid #083f73; color: white; }
    QPushButton:disabled { background: #e8edf1; border: 1px solid #ccd6df; color: #9aa7b3; }

    QCheckBox, QRadioButton { border: 1px solid transparent; border-radius: 4px; padding: 1px 5px; }
    QCheckBox[current="true"], QRadioButton[current="true"] { background: #fff9dc; border: 1px solid #0b62b0; }
    QCheckBox:disabled, QRadioButton:disabled { color: #8a97a3; }

    QPlainTextEdit, QTableWidget, QListWidget { background: white; border: 1px solid #9fb0bf; border-radius: 4px;
      gridline-color: #dbe4ec; }
    QListWidget::item { padding: 2px 0; }
    QListWidget[current="true"], QTableWidget[current="true"] { border: 2px solid #0b62b0; }
    QListWidget:disabled, QTableWidget:disabled { color: #1d2b38; background: #eef2f5; }

    QTabBar::tab { background: #dbe4ec; border: 1px solid #b9c6d2; padding: 5px 9px; margin-right: 2px;
      border-top-left-radius: 5px; border-top-right-radius: 5px; }
    QTabBar::tab:selected { background: white; border-bottom-color: white; color: #0b62b0; }
    QTabBar[current="true"]::tab:selected { background: #0b62b0; color: white; }
    QTabBar:disabled { color: #8a97a3; }

    QScrollBar { background: #eef2f5; border: none; }
    QScrollBar:vertical { width: 12px; }
    QScrollBar:horizontal { height: 12px; }
    QScrollBar::handle { background: #b9c6d2; border-radius: 4px; margin: 2px; min-height: 24px; min-width: 24px; }
    QScrollBar::add-line, QScrollBar::sub-line { width: 0; height: 0; }
  )";
}

static QFont Font(const QStringList& families, int pixels) {
  QFont font;
  font.setFamilies(families);
  font.setPixelSize(pixels);
  return font;
}
QFont TextFont(int pixels, bool bold) {
  QFont font = Font({"Inter", "DejaVu Sans"}, pixels);
  if (bold) font.setWeight(QFont::DemiBold);
  return font;
}
QFont FixedFont(int pixels) { return Font({"DejaVu Sans Mono"}, pixels); }

static QPixmap Canvas(int pixels, const std::function<void(QPainter&)>& draw) {  // of 100 by 100 units
  QPixmap picture(pixels, pixels);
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
    p.setBrush(QColor("#f2a81d"));
    p.drawRoundedRect(QRectF(4, 18, 92, 64), 10, 10);
    p.setBrush(QColor("#123a5e"));
    p.drawRect(QRectF(4, 32, 92, 13));
    p.setBrush(Qt::white);
    p.drawRoundedRect(QRectF(14, 58, 34, 11), 3, 3);
  });
}

QPixmap BoxSign(int box, int pixels) {
  struct Sign {
    int box;
    const char *colour, *text;
  };
  constexpr Sign kSigns[] = {{ui::bxError, "#c62f2f", "\u00D7"}, {ui::bxWarning, "#e59a0c", "!"},
      {ui::bxQuestion, "#0b62b0", "?"}, {ui::bxInfo, "#0b62b0", "i"}};
  for (auto& sign : kSigns) {
    if (!(box & sign.box)) continue;
    return Canvas(pixels, [&](QPainter& p) {
      p.setBrush(QColor(sign.colour));
      p.drawEllipse(QRectF(2, 2, 96, 96));
      p.setPen(Qt::white);
      p.setFont(TextFont(70, true));
      p.drawText(QRectF(0, 0, 100, 98), Qt::AlignCenter, QString::fromUtf8(sign.text));
    });
  }
  return {};
}

}  // namespace look
