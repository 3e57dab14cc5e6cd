/*
 * Makes a Qt widget for a control of a form and copies the control's state onto it. NewWidget
 * chooses the widget class from the control's type, and ShowState later casts the widget back by
 * the same types, so the two must change together. StateOf puts what is shown into one text, so
 * that a caller can compare it with an earlier one. State goes from control to widget: nothing
 * here reads a widget's input back, and focus follows the form's ActiveControl.
 */
#include "platform/forms/qt_widgets.h"

#include <QtWidgets>

#include "platform/base/base.h"
#include "platform/forms/qt_look.h"

using namespace ui;

// ---- the window

FormWindow::FormWindow(const Form& form)
    : QWidget(nullptr, Qt::Tool | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint),
      form(form),
      caption(Q(form.Caption)) {
  // This replaces all the flags given above, so Tool and StaysOnTop are gone as well.
  if (QGuiApplication::platformName() == "offscreen") setWindowFlags(Qt::FramelessWindowHint);  // it has no layers
  setAttribute(Qt::WA_InputMethodEnabled);  // accents are composed of two keys
}
void FormWindow::paintEvent(QPaintEvent*) {
  QPainter painter(this);
  // The page goes first because it covers the whole window; the bands and the frame are painted
  // over it.
  painter.fillRect(rect(), look::kPage);
  if (title) {
    painter.fillRect(0, 0, width(), title, look::kTitle);
    painter.drawPixmap(14, (title - 26) / 2, look::Emblem(26));
    painter.setPen(look::kOnDark);
    painter.setFont(look::TextFont(15, true));
    painter.drawText(QRect(50, 0, width() - 60, title), Qt::AlignVCenter, caption);
  }
  if (message) painter.fillRect(0, height() - message, width(), message, look::kHint);
  painter.setPen(look::kTitle);
  // A pen of one pixel draws the right and bottom sides just outside the rectangle, so it is made
  // one smaller to stay within the window.
  painter.drawRect(rect().adjusted(0, 0, -1, -1));
}

// ---- widgets

class DropDown : public QComboBox {
 public:
  using QComboBox::QComboBox;

 protected:
  void paintEvent(QPaintEvent* event) override {
    QComboBox::paintEvent(event);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(isEnabled() ? look::kTitle : look::kBorder, 2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    // With a height of 30 the tip is at y = 17 and the arms begin at 13, which centres the arrow
    // on 15.
    QPointF tip(width() - 13, height() / 2.0 + 2);
    painter.drawPolyline(QPolygonF{tip + QPointF(-4, -4), tip, tip + QPointF(4, -4)});
  }
};

// What a program outside finds the widget by: never what was typed in.
static QString NameOf(const Control& c) {
  // A name given to the control wins over one derived from texts.
  if (!c.Name.empty()) return Q(c.Name);
  if (dynamic_cast<const Button*>(&c) || dynamic_cast<const Label*>(&c)) return Q(c.Text()).remove('&').trimmed();
  const Panel* row = Core::Parent(c);
  if (!row) return {};
  const Label* label = nullptr;
  // The nearest label before the control in its panel names it: after a label "Valor:" an edit is
  // called "Valor". Labels behind it do not count.
  for (auto* before : row->Controls()) {
    if (before == &c) break;
    if (auto* l = dynamic_cast<const Label*>(before)) label = l;
  }
  return label ? Q(label->Caption).remove(':').trimmed() : QString();
}

static QWidget* MakePanel(const Panel& panel, QWidget* parent) {
  if (auto* pages = dynamic_cast<const Pages*>(&panel)) {
    auto* frame = new QFrame(parent);
    auto* tabs = new QTabBar(frame);
    tabs->setDrawBase(false);
    tabs->setVisible(pages->Tabs);
    // ShowPages uses ActivePage as the index of a tab, so the tabs must stand in the order of the
    // pages.
    for (auto* page : pages->Controls())
      if (auto* p = dynamic_cast<const Panel*>(page)) tabs->addTab(Q(p->Caption));
    return frame;
  }
  // The caption of a page is already on its tab; a group box would show it twice.
  bool isPage = dynamic_cast<const Pages*>(Core::Parent(panel));
  if (!panel.Caption.empty() && !isPage) return new QGroupBox(Q(panel.Caption), parent);
  return new QFrame(parent);
}
// The first type that fits decides. CheckBox has to come before Button, since ShowState finds
// check boxes among the buttons; a type derived from another must be asked for first.
static QWidget* Make(Control& c, QWidget* parent) {
  if (dynamic_cast<Edit*>(&c)) return new QLineEdit(parent);
  if (auto* box = dynamic_cast<CheckBox*>(&c))
    return box->Radio ? static_cast<QWidget*>(new QRadioButton(parent)) : new QCheckBox(parent);
  if (dynamic_cast<Button*>(&c)) return new QPushButton(parent);
  if (dynamic_cast<ListBox*>(&c)) {
    auto* list = new QListWidget(parent);
    list->setSelectionMode(QAbstractItemView::NoSelection);
    return list;
  }
  if (dynamic_cast<ComboBox*>(&c)) return new DropDown(parent);
  if (dynamic_cast<Memo*>(&c)) {
    auto* text = new QPlainTextEdit(parent);
    text->setReadOnly(true);
    text->setLineWrapMode(QPlainTextEdit::NoWrap);
    text->setFont(look::FixedFont(13));
    return text;
  }
  if (auto* grid = dynamic_cast<StringGrid*>(&c)) {
    // It begins without rows; ShowGrid sets their number and makes the cells.
    auto* table = new QTableWidget(0, int(grid->Columns.size()), parent);
    table->horizontalHeader()->hide();
    table->verticalHeader()->hide();
    table->horizontalHeader()->setStretchLastSection(true);
    table->setSelectionMode(QAbstractItemView::NoSelection);
    table->setMinimumHeight(100);
    return table;
  }
  // The parent is not passed on: a FormWindow is a window of its own, so Qt does not delete it
  // together with that parent.
  if (auto* form = dynamic_cast<Form*>(&c)) return new FormWindow(*form);
  if (auto* panel = dynamic_cast<Panel*>(&c)) return MakePanel(*panel, parent);
  // Whatever is left becomes a QLabel. ShowState relies on this for both Label and Image.
  auto* label = new QLabel(parent);
  label->setTextFormat(Qt::PlainText);  // "<ENTER>", and whatever a host sends
  return label;
}
QWidget* NewWidget(Control& c, QWidget* parent) {
  QWidget* widget = Make(c, parent);
  // Neither a click nor the Tab key may move the focus, or it would part from ActiveControl.
  // ShowState can still set it.
  widget->setFocusPolicy(Qt::NoFocus);
  widget->setObjectName(NameOf(c));
  widget->setAccessibleName(widget->objectName());
  // Qt would otherwise clear the neighbours of a checked button and refuse to uncheck it, while
  // ShowState sets each one from its own Checked.
  if (auto* button = qobject_cast<QRadioButton*>(widget)) button->setAutoExclusive(false);
  return widget;
}

// ---- state

std::string StateOf(const Control& c) {
  // An active edit with "abc" selected and no password character gives "vef0 3 0 abc".
  std::string state{
      Core::IsVisible(c) ? 'v' : '-', Core::IsEnabled(c) ? 'e' : '-', c.Owner().ActiveControl() == &c ? 'f' : '-'};
  auto add = [&](auto... numbers) { ((state += std::to_string(numbers) + ' '), ...); };
  if (auto* edit = dynamic_cast<const Edit*>(&c)) {
    add(edit->SelStart, edit->SelLength, edit->Password);
    // Stars keep the typed password out of the state; its length is enough, as the widget shows no
    // more either.
    return state + (edit->Password ? std::string(Core::ShownText(*edit).size(), '*') : Core::ShownText(*edit));
  }
  if (auto* box = dynamic_cast<const CheckBox*>(&c)) add(box->Checked);
  if (auto* list = dynamic_cast<const ComboBox*>(&c)) {
    add(list->ItemIndex);
    for (auto& item : list->Items) (state += item.Selected ? '+' : ' ') += item.Text + '\n';
    return state;
  }
  if (auto* grid = dynamic_cast<const StringGrid*>(&c))
    add(grid->Row, grid->Col, grid->RowCount, grid->Editing, Core::IsBeingTyped(*grid));
  if (auto* pages = dynamic_cast<const Pages*>(&c)) add(pages->ActivePage);
  return state + c.Text();
}

void SetProperty(QWidget* widget, const char* name, const QVariant& value) {
  if (widget->property(name) == value) return;
  // Polishing anew may replace a font that was set in code, so it is kept and put back at the end.
  QFont font = widget->font();
  widget->setProperty(name, value);
  if (!widget->testAttribute(Qt::WA_WState_Polished)) return;  // that comes when it is shown
  widget->style()->unpolish(widget);                           // colours that depend on it are looked up again
  widget->style()->polish(widget);
  widget->setFont(font);
}

static void ShowEdit(const Edit& edit, QLineEdit* line) {
  auto text = Core::ShownText(edit);
  if (edit.Password) text.assign(text.size(), edit.Password);
  line->setText(Q(text));
  if (edit.Owner().ActiveControl() != &edit) return line->setCursorPosition(0);  // the beginning, and no selection
  // Blanks are not shown as selected; the caret goes to a place of the mask instead.
  bool nothingToSelect = edit.SelLength > 0 && Core::IsBlank(edit);
  if (nothingToSelect) return line->setCursorPosition(MaskPicture(edit.Mask()).NextPlace(0));
  // The anchor is the end of the selection where the caret is not. For SelStart 2 and SelLength 3,
  // a caret at 2 gives anchor 5 and length -3, a caret at 5 gives anchor 2 and length 3.
  int caret = Core::Caret(edit), anchor = edit.SelStart + (caret == edit.SelStart ? edit.SelLength : 0);
  if (edit.SelLength > 0)
    line->setSelection(anchor, caret - anchor);
  else
    line->setCursorPosition(caret);
}
QFont ListFont(const ListBox& list) {
  // Starting from 1 keeps the division below from a zero when the list is empty.
  std::size_t longest = 1;
  for (auto& item : list.Items) longest = std::max(longest, item.Text.size());
  constexpr double kSpace = 520, kWidthOfOne = 0.61;  // of a character, in its height
  // 60 characters give 520 / 36.6, so size 14; 40 would give 21 and are held at 16. Beyond 85
  // characters the lower limit of 10 holds and the line is wider than the space.
  return look::FixedFont(std::clamp(int(kSpace / (kWidthOfOne * double(longest))), 10, 16));
}
static void ShowList(const ListBox& list, QListWidget* widget) {
  widget->clear();
  widget->setFont(ListFont(list));
  for (auto& item : list.Items) {
    auto* line = new QListWidgetItem(Q(item.Text), widget);
    if (list.Marks) line->setCheckState(item.Selected ? Qt::Checked : Qt::Unchecked);
  }
  widget->setCurrentRow(list.ItemIndex);
  auto* current = widget->currentItem();
  // An index of -1 leaves no current line, and nothing to colour or scroll to.
  if (!current) return;
  // The widget has no selection of its own, so the background is what marks the current line.
  current->setBackground(list.CanFocus() ? look::kChosen : look::kOff);
  widget->scrollToItem(current);
}
static void ShowGrid(StringGrid& grid, QTableWidget* table) {
  int columns = int(grid.Columns.size());
  table->setColumnCount(columns);
  table->setRowCount(grid.RowCount);
  bool typing = grid.Owner().ActiveControl() == &grid;
  for (int row = 0; row < grid.RowCount; ++row) {
    // A heading counts as blank until a cell has text; other rows start as not blank and are never
    // hidden.
    bool heading = row < grid.FixedRows, blank = heading;
    table->setRowHeight(row, 24);
    for (int column = 0; column < columns; ++column) {
      auto* cell = table->item(row, column);
      if (!cell) table->setItem(row, column, cell = new QTableWidgetItem);
      cell->setText(Q(grid.Cell(column, row)).trimmed());
      blank &= cell->text().isEmpty();
      bool current = row == grid.Row && !heading, typed = current && typing && column == grid.Col;
      // Heading comes before cell, and cell before row. When another control is active, the
      // current cell looks like the rest of its row.
      cell->setBackground(heading ? look::kHeading : typed ? look::kCell : current ? look::kRow : look::kPaper);
    }
    table->setRowHidden(row, blank);  // headings that the form does not use
  }
  // No item is there when Row or Col lies outside the table, and then it does not scroll.
  if (auto* current = table->item(grid.Row, grid.Col)) table->scrollToItem(current);
}
static void ShowPages(const Pages& pages, QWidget* widget) {
  // Direct children only: pages within these pages have tab bars of their own.
  auto* tabs = widget->findChild<QTabBar*>({}, Qt::FindDirectChildrenOnly);
  tabs->setCurrentIndex(pages.ActivePage);
  SetProperty(tabs, "current", pages.Owner().ActiveControl() == &pages);
}
static QString TextOf(const Memo& memo) {
  QStringList lines;
  for (auto& line : memo.Lines) lines += WithoutEnd(line);
  return lines.join('\n');
}
static QPixmap PictureOf(const Image& image) {
  QPixmap picture(QString::fromStdString(FindFile(image.File)));
  // A file that is missing or cannot be read gives the emblem. A picture of 800 by 200 becomes 400
  // by 100.
  return picture.isNull() ? look::Emblem(64) : picture.scaled(400, 160, Qt::KeepAspectRatio, Qt::SmoothTransformation);
}

// The widget must be the one NewWidget made for this same control, since the static casts below do
// not check it.
void ShowState(Control& c, QWidget* widget) {
  widget->setEnabled(Core::IsEnabled(c));
  // Showing or hiding the window of a form is left to the caller.
  if (!dynamic_cast<Form*>(&c)) widget->setVisible(Core::IsVisible(c));
  bool focused = c.Owner().ActiveControl() == &c;
  if (Core::TakesInput(c)) SetProperty(widget, "current", focused);
  // For the caret and for composed accents; the keys come to the form anyway. A table would mark its first cell.
  if (focused) (dynamic_cast<StringGrid*>(&c) ? widget->window() : widget)->setFocus();

  if (auto* edit = dynamic_cast<Edit*>(&c)) return ShowEdit(*edit, static_cast<QLineEdit*>(widget));
  if (auto* button = dynamic_cast<Button*>(&c)) {
    static_cast<QAbstractButton*>(widget)->setText(Q(button->Caption).trimmed());
    if (auto* box = dynamic_cast<CheckBox*>(button)) static_cast<QAbstractButton*>(widget)->setChecked(box->Checked);
  }
  // Pairs are replaced before the single '\r'; the other way round "\r\n" would become two line
  // breaks.
  if (auto* label = dynamic_cast<Label*>(&c))
    static_cast<QLabel*>(widget)->setText(
        Q(label->Caption).replace("\r\n", "\n").replace("\n\r", "\n").replace('\r', '\n'));
  if (auto* image = dynamic_cast<Image*>(&c)) static_cast<QLabel*>(widget)->setPixmap(PictureOf(*image));
  if (auto* memo = dynamic_cast<Memo*>(&c)) static_cast<QPlainTextEdit*>(widget)->setPlainText(TextOf(*memo));
  // Returning here keeps a ListBox away from the next branch, whose cast expects a QComboBox.
  if (auto* open = dynamic_cast<ListBox*>(&c)) return ShowList(*open, static_cast<QListWidget*>(widget));
  if (auto* list = dynamic_cast<ComboBox*>(&c)) {
    auto* box = static_cast<QComboBox*>(widget);
    box->clear();
    for (auto& item : list->Items) box->addItem(WithoutEnd(item.Text));
    // This comes after filling, because Qt itself chooses the first item added to an empty box; -1
    // takes that choice back.
    box->setCurrentIndex(list->ItemIndex);
  }
  if (auto* grid = dynamic_cast<StringGrid*>(&c)) ShowGrid(*grid, static_cast<QTableWidget*>(widget));
  if (auto* pages = dynamic_cast<Pages*>(&c)) ShowPages(*pages, widget);
}
