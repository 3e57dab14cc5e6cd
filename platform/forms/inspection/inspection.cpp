#include "platform/forms/inspection/inspection.h"

#include <QtWidgets>

#include "platform/forms/core.h"
#include "platform/forms/qt_widgets.h"

namespace {

QSize SizeOf(const QWidget& widget, const QString& text, int flags = 0) {
  return widget.fontMetrics().size(flags, text);
}
template <class Option>
int RoomIn(const QWidget& widget, QStyle::SubElement part) {
  Option option;
  option.initFrom(&widget);
  return widget.style()->subElementRect(part, &option, &widget).width();
}

class Inspection {
 public:
  std::vector<std::string> flaws;

  void LookAt(QWidget& widget) {
    bool holdsControls = qobject_cast<QGroupBox*>(&widget) || widget.metaObject() == &QFrame::staticMetaObject ||
                         dynamic_cast<FormWindow*>(&widget);
    if (!holdsControls) return Read(widget);
    QList<QWidget*> seen;
    for (auto* child : widget.findChildren<QWidget*>(QString(), Qt::FindDirectChildrenOnly))
      if (child->isVisible() && !child->isWindow()) seen.push_back(child);
    for (auto child = seen.begin(); child != seen.end(); ++child) {
      if (!widget.rect().contains((*child)->geometry())) Flaw(**child, "reaches over the edge");
      for (auto below = seen.begin(); below != child; ++below)
        if ((*below)->geometry().intersects((*child)->geometry())) Flaw(**child, "covers " + NameOf(**below));
      LookAt(**child);
    }
    if (auto* group = qobject_cast<QGroupBox*>(&widget))
      Wide(widget, SizeOf(widget, group->title()), group->width() - 28);
    if (auto* window = dynamic_cast<FormWindow*>(&widget))
      Wide(widget, SizeOf(widget, window->caption), window->width() - 60);
  }

 private:
  static QString NameOf(const QWidget& widget) {
    auto* label = qobject_cast<const QLabel*>(&widget);
    return widget.objectName().isEmpty() || label
               ? "\"" + (label ? label->text() : widget.metaObject()->className()) + "\""
               : widget.objectName();
  }
  void Flaw(const QWidget& widget, const QString& what) {
    flaws.push_back((NameOf(widget) + " " + what).toStdString());
  }
  void Wide(const QWidget& widget, QSize text, int room, const QString& which = "its text") {
    if (text.width() > room) Flaw(widget, QString("%1 is cut off: %2 of %3").arg(which).arg(room).arg(text.width()));
  }

  void Read(QWidget& widget) {
    if (auto* label = qobject_cast<QLabel*>(&widget)) return ReadLabel(*label);
    if (widget.height() < widget.fontMetrics().height()) Flaw(widget, "is too low for its text");
    if (auto* line = qobject_cast<QLineEdit*>(&widget)) {
      // A number or a document must be seen in its full length; a name or an address may be scrolled.
      int needed = std::min(line->maximumWidth(), SizeOf(*line, QString(20, '0')).width());
      Wide(*line, {needed, 0}, line->width(), "what it may hold");
    } else if (auto* box = qobject_cast<QComboBox*>(&widget)) {
      for (int i = 0; i < box->count(); ++i)
        Wide(*box, SizeOf(*box, box->itemText(i)), box->width() - 34, "\"" + box->itemText(i) + "\"");
    } else if (auto* push = qobject_cast<QPushButton*>(&widget)) {
      Wide(*push, SizeOf(*push, push->text(), Qt::TextShowMnemonic),
          RoomIn<QStyleOptionButton>(*push, QStyle::SE_PushButtonContents));
    } else if (auto* button = qobject_cast<QAbstractButton*>(&widget)) {
      Wide(*button, button->sizeHint(), button->width());
    } else if (auto* tabs = qobject_cast<QTabBar*>(&widget)) {
      if (tabs->count()) Wide(*tabs, {tabs->tabRect(tabs->count() - 1).right(), 0}, tabs->width(), "the last tab");
    } else if (auto* table = qobject_cast<QTableWidget*>(&widget)) {
      ReadTable(*table);
    } else if (auto* area = qobject_cast<QAbstractScrollArea*>(&widget)) {
      if (area->horizontalScrollBar()->maximum() > 0) Flaw(widget, "has lines that are cut off");
    }
  }
  void ReadLabel(const QLabel& label) {
    if (!label.pixmap().isNull()) return Wide(label, label.pixmap().size(), label.width(), "the picture");
    auto room = label.contentsRect();
    int flags = label.wordWrap() ? Qt::TextWordWrap : 0;
    auto text = label.fontMetrics().boundingRect(QRect(0, 0, room.width(), 10000), flags, label.text());
    Wide(label, text.size(), room.width());
    if (text.height() > room.height())
      Flaw(label, QString("is too low for its text: %1 of %2").arg(room.height()).arg(text.height()));
  }
  void ReadTable(const QTableWidget& table) {
    constexpr int kMargins = 6, kLongestText = 60;  // what a POS sends may be longer than any column
    if (table.horizontalScrollBar()->maximum() > 0) Flaw(table, "has columns that are out of sight");
    for (int row = 0; row < table.rowCount(); ++row)
      for (int column = 0; column < table.columnCount(); ++column) {
        auto* cell = table.item(row, column);
        QRect room(0, 0, table.columnWidth(column) - kMargins, table.rowHeight(row));
        bool mustBeRead = cell && !cell->text().isEmpty() && cell->text().size() <= kLongestText;
        if (mustBeRead && !room.contains(table.fontMetrics().boundingRect(room, Qt::TextWordWrap, cell->text())))
          Flaw(table, "\"" + cell->text() + "\" is cut off");
      }
  }
};

}  // namespace

std::vector<std::string> FindFlaws() {
  Inspection inspection;
  for (auto* widget : QApplication::topLevelWidgets()) {
    auto* window = dynamic_cast<FormWindow*>(widget);
    if (window && &window->form == ui::Core::ShownForms().back()) inspection.LookAt(*window);
  }
  return inspection.flaws;
}
