/*
 * Turns the ordered controls of a form into Qt layouts that fit a window of fixed size. LayOut
 * splits the form into title, body and message line, then Arrange builds the body with one density
 * after another until it fits. Within an Arranger, Stack gathers rows, Grid sets them out and
 * Place sizes one widget; for a panel, Fill leads back to Stack. The density reached stays in the
 * window, where the next layout starts. Fit needs the final widths, so it comes after the layout,
 * and it reads the usual type size that PlaceField left on the widget. Message boxes go through
 * LayOutBox instead.
 */
#include "platform/forms/qt_layout.h"

#include <QtWidgets>
#include <numeric>

#include "platform/forms/qt_look.h"

using namespace ui;

namespace {

// A type derived from Kind counts too, so the order of such tests matters: Grows asks for Pages
// before Panel, and Place rules out ListBox and CheckBox explicitly.
template <class Kind>
bool Is(const Control& c) {
  return dynamic_cast<const Kind*>(&c) != nullptr;
}
bool IsLarge(const Control& c) {
  auto* label = dynamic_cast<const Label*>(&c);
  return label && label->Large;
}
bool TakesWholeRow(const Control& c) {
  return Is<Panel>(c) || Is<Memo>(c) || Is<StringGrid>(c) || Is<ListBox>(c) || IsLarge(c);
}
std::vector<Control*> Seen(const Panel& panel) {
  std::vector<Control*> seen;
  for (auto* c : panel.Controls())
    if (Core::IsVisible(*c)) seen.push_back(c);
  return seen;
}

// The labels in front of the first panel of a form are its title bar, those behind the last one its message line.
struct Frame {
  std::vector<Control*> title, body, message;
  // A form without a panel, and a message box, keep everything in body. Labels are taken out only
  // when the whole stretch consists of them: for label, panel, panel, button the title is the one
  // label, and the button leaves message empty.
  explicit Frame(const Form& form) : body(Seen(form)) {
    auto isPanel = [](Control* c) { return Is<Panel>(*c); };
    auto first = std::find_if(body.begin(), body.end(), isPanel);
    if (first == body.end() || Is<BoxForm>(form)) return;
    auto last = std::find_if(body.rbegin(), body.rend(), isPanel).base();
    auto allLabels = [](auto from, auto to) { return std::all_of(from, to, [](Control* c) { return Is<Label>(*c); }); };
    // The message is cut off first: erasing at the end of the vector leaves the iterator first
    // valid, while erasing at the front would invalidate last.
    if (allLabels(last, body.end())) {
      message.assign(last, body.end());
      body.erase(last, body.end());
    }
    if (allLabels(body.begin(), first)) {
      title.assign(body.begin(), first);
      body.erase(body.begin(), first);
    }
  }
};

// How close the rows stand. The first one with which everything fits is taken: with every list, number and document
// in its full length, or else with those that are too long cut short.
struct Density {
  // text is a font size and control the height of a field, both in pixels; space is the gap
  // between rows. A second column is used only for more than together rows: with 5, six rows are
  // split and five are not.
  int text, control, space, columns;
  int together = 5;  // so many rows of a panel always stand below each other
};
// The order is the preference, since Arrange takes the first that fits: two columns at full size
// come before type below 14 pixels. window.density is an index into this table, so a new entry
// shifts what a stored value means.
constexpr Density kDensities[] = {{16, 36, 12, 1}, {15, 31, 8, 1}, {14, 28, 6, 1}, {16, 36, 12, 2}, {15, 31, 8, 2},
    {14, 28, 6, 2}, {13, 26, 5, 1}, {13, 25, 5, 2}, {12, 22, 2, 1}, {12, 22, 2, 2}, {11, 20, 2, 2}, {11, 20, 2, 2, 1},
    {10, 18, 1, 2, 1}};

constexpr auto kUsualType = "usualType";  // of a field, in pixels, while its text is not too long for it

// A mask decides alone. Otherwise a locked edit whose text is longer than its MaxLength is sized
// by the text: 12 characters with a MaxLength of 8 give 12. The result 0 means that no length is
// known.
int Characters(const Edit& edit) {
  if (!edit.Mask().empty()) return MaskPicture(edit.Mask()).Size();
  int fixed = edit.Enabled || !edit.MaxLength ? 0 : int(edit.Text().size());  // by the POS, at a length of its own
  return std::max(edit.MaxLength, fixed);
}
constexpr int kFrame = 20;  // beside the text of an edit
int WidthFor(int characters, const QFontMetrics& text) {
  // The widest of three sample characters stands for all, so that any mix of these fits in a
  // proportional font too.
  int widest = std::max({text.horizontalAdvance('0'), text.horizontalAdvance('4'), text.horizontalAdvance('_')});
  return kFrame + widest * std::max(characters, 2);
}
// The widest item counts and not the chosen one, so the width stays the same whichever is chosen.
// An empty list is 36 + 54 = 90 wide.
int WidthFor(const ComboBox& list, const QFontMetrics& text) {
  int widest = 54;
  for (auto& item : list.Items) widest = std::max(widest, text.horizontalAdvance(WithoutEnd(item.Text)));
  return 36 + widest;
}

// One attempt at one density. labels_ must be complete before the first Grid is built, which is
// why Body measures the whole form first. widgetOf_ and d_ are references, so what they refer to
// must outlive the object.
class Arranger {
 public:
  Arranger(const WidgetOf& widgetOf, const Density& density, bool whole)
      : widgetOf_(widgetOf), d_(density), whole_(whole), text_(look::TextFont(density.text)) {}

  QLayout* Body(const Form& form, const std::vector<Control*>& body) {
    MeasureLabels(form);
    auto* layout = new QVBoxLayout;
    Stack(body, *layout);
    return layout;
  }

 private:
  struct Row {
    Control* label = nullptr;
    std::vector<Control*> fields;
  };

  void MeasureLabels(const Panel& panel) {  // so that the edits of all panels stand in one line
    auto seen = Seen(panel);
    // Only a label directly followed by something that stays in its row counts. One before another
    // label, before a whole-row control or at the end has no field beside it, so its length must
    // not push the edits to the right.
    for (std::size_t i = 0; i + 1 < seen.size(); ++i)
      if (Is<Label>(*seen[i]) && !Is<Label>(*seen[i + 1]) && !TakesWholeRow(*seen[i + 1]))
        labels_ = std::max(labels_, text_.horizontalAdvance(Q(static_cast<Label*>(seen[i])->Caption)));
    for (auto* c : seen)
      if (auto* inner = dynamic_cast<Panel*>(c)) MeasureLabels(*inner);
  }

  // A panel that flows in rows grows when something visible in it does, at any depth; a column of
  // options grows by itself, a line of buttons does not.
  bool Grows(const Control& c) {
    if (Is<Memo>(c) || Is<StringGrid>(c) || Is<ListBox>(c) || IsLarge(c) || Is<Pages>(c)) return true;
    auto* panel = dynamic_cast<const Panel*>(&c);
    if (!panel) return false;
    if (Core::FlowOf(*panel) != Rows) return Core::FlowOf(*panel) == Column;
    auto seen = Seen(*panel);
    return std::any_of(seen.begin(), seen.end(), [&](Control* inner) { return Grows(*inner); });
  }

  // Rows and whole-row controls below each other. Of the panels of a form the last one with input takes the room that
  // is left.
  void Stack(const std::vector<Control*>& controls, QVBoxLayout& layout) {
    // A label opens a row and what follows joins it: label, edit, button, label, edit make two
    // rows, the first with two fields. Controls before the first label form a row without one,
    // which can only be the first of its grid; Grid relies on this.
    layout.setSpacing(d_.space);
    std::vector<Row> rows;
    auto flush = [&] {
      if (!rows.empty()) layout.addLayout(Grid(rows));
      rows.clear();
    };
    bool anyGrows = std::any_of(controls.begin(), controls.end(), [&](Control* c) { return Grows(*c); });
    // Takes the spare height only if nothing grows by itself. Within a card there is no filler,
    // and a stretch takes the rest.
    const Control* filler = nullptr;
    for (auto* c : controls)
      if (!inCard_ && Is<Panel>(*c) && Core::FlowOf(static_cast<Panel&>(*c)) == Rows) filler = c;
    // Without anything that grows, the buttons stand at the lower edge.
    auto isButtonBar = [](Control* c) { return Is<Panel>(*c) && Core::FlowOf(static_cast<Panel&>(*c)) == Line; };
    // Points at the first of the button bars that end the list, or at end() if the last control is
    // no such bar. The loop puts the stretch in front of that bar; it never reaches end(), so that
    // case is dealt with after the loop.
    auto buttons = std::find_if_not(controls.rbegin(), controls.rend(), isButtonBar).base();
    for (auto at = controls.begin(); at != controls.end(); ++at) {
      auto* c = *at;
      if (at == buttons && !anyGrows && !filler) flush(), layout.addStretch(1);
      if (TakesWholeRow(*c)) {
        // Headings takes its labels out of rows, so it must run before flush, which would set them
        // out as ordinary rows.
        auto* headings = Is<ListBox>(*c) ? Headings(rows, static_cast<ListBox&>(*c)) : nullptr;
        flush();
        if (headings) layout.addLayout(headings);
        bool grows = anyGrows ? Grows(*c) : c == filler;
        layout.addWidget(Place(*c), grows ? 1 : 0);
      } else if (Is<Label>(*c)) {
        rows.push_back({c, {}});
      } else {
        if (rows.empty()) rows.push_back({});
        rows.back().fields.push_back(c);
      }
    }
    flush();
    if (buttons == controls.end() && !anyGrows && !filler) layout.addStretch(1);
  }

  // The labels in front of a list stand beside each other, over its columns and in its font.
  QLayout* Headings(std::vector<Row>& rows, const ListBox& list) {
    std::vector<Control*> labels;
    // Goes back only over rows without fields, so a label with an edit beside it stays a row.
    // Inserting at the front restores the order of declaration.
    for (; !rows.empty() && rows.back().fields.empty(); rows.pop_back())
      labels.insert(labels.begin(), rows.back().label);
    if (labels.empty()) return nullptr;
    auto* line = new QHBoxLayout;
    line->setContentsMargins(list.Marks ? 24 : 4, 0, 0, 0);
    for (auto* label : labels) {
      line->addWidget(Place(*label), 1);
      // Place has just given the label the usual font, so the font of the list must be set after
      // it.
      widgetOf_(*label)->setFont(ListFont(list));
    }
    return line;
  }

  QLayout* Beside(const std::vector<Control*>& fields) {
    constexpr int kBoxesOfALine = 5;
    // Of seven check boxes the last has i = 6 and lands in row 1, column 1. Five or fewer, or a
    // mix with other controls, stay in one line.
    bool boxes =
        fields.size() > kBoxesOfALine && std::ranges::all_of(fields, [](Control* c) { return Is<CheckBox>(*c); });
    if (boxes) {
      auto* grid = new QGridLayout;
      grid->setVerticalSpacing(d_.space);
      for (int i = 0; i < int(fields.size()); ++i)
        grid->addWidget(Place(*fields[i]), i / kBoxesOfALine, i % kBoxesOfALine);
      return grid;
    }
    auto* line = new QHBoxLayout;
    line->setSpacing(8);
    for (auto* field : fields) {
      bool isField = Is<Edit>(*field) || Is<ComboBox>(*field);
      // Against the 1 of the stretch at the end, the factor 1000 lets fields widen first, up to
      // the maximum that PlaceField set.
      line->addWidget(Place(*field), isField ? 1000 : 0);  // up to its own length
    }
    if (AreBlocks(fields)) FitBlocks(fields, *line);
    line->addStretch(1);
    return line;
  }

  // A long number that is typed in blocks is compared with its paper: every digit must be seen, in smaller type.
  static bool AreBlocks(const std::vector<Control*>& fields) {
    // Six edits of 8 digits make 48 and count as blocks; five make 40 and do not.
    int digits = 0;
    for (auto* field : fields) {
      auto* edit = dynamic_cast<Edit*>(field);
      if (!edit || !edit->MaxLength) return false;
      digits += edit->MaxLength;
    }
    return fields.size() >= 4 && digits > 40;
  }
  // Call it only when AreBlocks holds, as the cast to Edit is unchecked, and after Place, whose
  // font and widths it replaces.
  void FitBlocks(const std::vector<Control*>& blocks, QLayout& line) {
    auto font = look::TextFont(std::min(d_.text, 12));
    line.setSpacing(3);
    for (auto* block : blocks) {
      auto widest = QString(static_cast<Edit*>(block)->MaxLength, '0');
      widgetOf_(*block)->setFont(font);
      widgetOf_(*block)->setFixedWidth(20 + QFontMetrics(font).horizontalAdvance(widest));
    }
  }

  int WidthOf(const Control& c) const {
    if (auto* edit = dynamic_cast<const Edit*>(&c)) return WidthFor(Characters(*edit), text_);
    if (auto* list = dynamic_cast<const ComboBox*>(&c)) return WidthFor(*list, text_);
    return 0;
  }
  // Beside another column the controls of a long row stand below each other.
  std::vector<Row> Broken(const std::vector<Row>& rows, int columns) const {
    std::vector<Row> broken;
    for (auto& row : rows) {
      int width =
          std::accumulate(row.fields.begin(), row.fields.end(), 0, [&](int w, auto* c) { return w + WidthOf(*c); });
      // In two columns each has (622 - 60) / 2 = 281 pixels. Labels of 120 with two edits of 100
      // need 320, so that row is broken. Controls other than edits and lists count as 0.
      bool tooLong = columns > 1 && row.label && labels_ + width > (look::kWidth - 60) / columns;
      broken.push_back(row);
      for (std::size_t i = 1; tooLong && i < row.fields.size(); ++i) {
        // The copied row keeps its label and is cut down to one field; each further field gets a
        // row without a label. A label with a, b, c becomes the label with a, then b, then c.
        broken.back().fields = {row.fields[i - 1]};
        broken.push_back({nullptr, {row.fields[i]}});
      }
    }
    return broken;
  }

  QLayout* Grid(const std::vector<Row>& whole) {
    // Counted before Broken adds rows, so breaking alone can't bring in a second column.
    int columns = int(whole.size()) > d_.together ? d_.columns : 1;
    auto rows = Broken(whole, columns);
    // Rounded up, and filled from top to bottom: of 9 rows in 2 columns the first holds 5. The row
    // with i = 6 then stands in grid row 1, grid column 3, where the labels of the second column
    // are.
    int perColumn = (int(rows.size()) + columns - 1) / columns;
    auto* grid = new QGridLayout;
    grid->setVerticalSpacing(d_.space);
    grid->setHorizontalSpacing(8);
    for (int i = 0; i < int(rows.size()); ++i) {
      int row = i % perColumn, column = 3 * (i / perColumn);  // label, controls, a gap
      auto& [label, fields] = rows[i];
      if (label) grid->addWidget(Place(*label), row, column, 1, fields.empty() ? 2 : 1);
      // Must follow Place, which turns word wrap off for labels of ordinary size.
      if (label && fields.empty()) static_cast<QLabel*>(widgetOf_(*label))->setWordWrap(true);
      // A row without a label that is not the first was made by Broken, and goes under the
      // controls of the row it continues. A first row without a label starts at the left edge and
      // spans both columns.
      bool goesOn = !label && i > 0 && rows.size() > whole.size();
      if (!fields.empty())
        grid->addLayout(Beside(fields), row, column + (label || goesOn ? 1 : 0), 1, label || goesOn ? 1 : 2);
    }
    grid->setColumnMinimumWidth(0, labels_);
    for (int column = 0; column < columns; ++column) {
      grid->setColumnStretch(3 * column + 1, 1);
      if (column > 0) grid->setColumnMinimumWidth(3 * column - 1, 6);
    }
    return grid;
  }

  // Sets up a whole subtree when the control is a panel. Ruling out ListBox and CheckBox keeps the
  // fixed heights of fields and buttons away from them.
  QWidget* Place(Control& c) {
    QWidget* widget = widgetOf_(c);
    widget->setFont(FontOf(c));
    if (auto* panel = dynamic_cast<Panel*>(&c)) {
      Fill(*panel, *widget);
    } else if (auto* edit = dynamic_cast<Edit*>(&c)) {
      constexpr int kDocument = 20;  // characters; a longer text is a name or an address, and may be scrolled
      int characters = Characters(*edit);
      // An edit of unknown length may widen to 1000, which is more than the window and so means
      // all the room there is.
      PlaceField(*widget, characters ? WidthFor(characters, text_) : 1000, WidthFor(kDocument, text_));
    } else if (auto* list = dynamic_cast<ComboBox*>(&c); list && !Is<ListBox>(c)) {
      PlaceField(*widget, WidthFor(*list, text_), 400);
    } else if (Is<Button>(c) && !Is<CheckBox>(c)) {
      widget->setFixedHeight(d_.control + 2);
    } else if (auto* memo = dynamic_cast<Memo*>(&c)) {
      constexpr std::size_t kSeen = 8;  // lines of a summary, if there is room; a receipt takes what is left anyway
      int lines = int(std::min(memo->Lines.size(), kSeen));
      widget->setMinimumHeight(whole_ ? 20 + lines * QFontMetrics(FontOf(c)).lineSpacing() : 0);
    } else if (Is<Label>(c)) {
      auto* label = static_cast<QLabel*>(widget);
      label->setWordWrap(IsLarge(c));
      label->setAlignment(IsLarge(c) ? Qt::AlignCenter : Qt::AlignVCenter);
    }
    return widget;
  }
  void PlaceField(QWidget& widget, int width, int longest) {
    constexpr int kSquashed = 90;
    widget.setProperty(kUsualType, d_.text);
    widget.setFixedHeight(d_.control);
    // A field that wants 80 pixels gets exactly 80 in either round. One that wants 300 can be
    // pressed down to longest, if that is less, and to 90 in the second round.
    widget.setMinimumWidth(std::min(width, whole_ ? longest : kSquashed));
    widget.setMaximumWidth(width);
    widget.setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  }
  QFont FontOf(const Control& c) const {
    if (Is<Memo>(c)) return look::FixedFont(13);
    if (auto* list = dynamic_cast<const ListBox*>(&c)) return ListFont(*list);
    if (IsLarge(c)) return look::TextFont(20, true);
    return look::TextFont(d_.text);
  }

  void Fill(const Panel& panel, QWidget& widget) {
    // A widget holds one layout and Qt refuses a second, so the old one goes first. Deleting a
    // layout leaves the widgets in it alive.
    delete widget.layout();
    auto seen = Seen(panel);
    Flow flow = Core::FlowOf(panel);
    if (auto* pages = dynamic_cast<const Pages*>(&panel)) {
      auto* layout = new QVBoxLayout(&widget);
      layout->setContentsMargins(0, 0, 0, 0);
      layout->setSpacing(0);
      layout->addWidget(widget.findChild<QTabBar*>({}, Qt::FindDirectChildrenOnly));
      for (auto* page : pages->Controls())
        if (Core::IsVisible(*page)) layout->addWidget(Place(*page), 1);
    } else if (flow == Line) {
      auto* layout = new QHBoxLayout(&widget);
      layout->setContentsMargins(0, 2, 0, 2);
      layout->setSpacing(12);
      layout->addStretch(1);
      for (auto* c : seen) {
        layout->addWidget(Place(*c));
        if (Is<Button>(*c)) widgetOf_(*c)->setMinimumWidth(130);
      }
      layout->addStretch(1);
    } else if (flow == Column) {
      // At a density with two columns, 7 options stand as 4 and 3, and the side margins of 90 are
      // given up for them.
      int columns = int(seen.size()) > d_.together ? d_.columns : 1;
      int perColumn = (int(seen.size()) + columns - 1) / columns, margin = columns > 1 ? 0 : 90;
      auto* layout = new QGridLayout(&widget);
      layout->setContentsMargins(margin, 4, margin, 4);
      layout->setVerticalSpacing(d_.space);
      for (int i = 0; i < int(seen.size()); ++i) {
        layout->addWidget(Place(*seen[i]), i % perColumn, i / perColumn);
        SetProperty(widgetOf_(*seen[i]), "role", "option");
      }
      // The empty row below the last option takes the spare height, so the options stay together
      // at the top.
      layout->setRowStretch(perColumn, 1);
    } else {
      auto* layout = new QVBoxLayout(&widget);
      // A card holds something other than panels, and cards do not nest. Otherwise the role is set
      // to an empty text, so that a widget that was a card before loses its frame.
      bool isCard = std::any_of(seen.begin(), seen.end(), [](Control* c) { return !Is<Panel>(*c); }) && !inCard_;
      SetProperty(&widget, "role", isCard ? "card" : "");
      int margin = isCard || !panel.Caption.empty() ? 8 + d_.space / 2 : 0;
      int above = panel.Caption.empty() ? margin : 2 + d_.space / 2;  // a caption has room of its own around it
      layout->setContentsMargins(margin, above, margin, above);
      // Must hold for all that Stack places and be put back afterwards, or the panels after this
      // one would get no frame.
      bool outer = std::exchange(inCard_, inCard_ || isCard);
      Stack(seen, *layout);
      inCard_ = outer;
    }
  }

  const WidgetOf& widgetOf_;
  const Density& d_;
  const bool whole_;
  QFontMetrics text_;
  int labels_ = 0;
  bool inCard_ = false;
};

// A message box is as high as its text.
void LayOutBox(const BoxForm& box, FormWindow& window, const WidgetOf& widgetOf) {
  constexpr int kBoxWidth = 470, kSign = 44;
  window.title = FormWindow::kTitle;
  auto* layout = new QVBoxLayout(&window);
  layout->setContentsMargins(22, window.title + 20, 22, 16);
  layout->setSpacing(18);
  auto* message = new QHBoxLayout;
  message->setSpacing(16);
  if (auto sign = look::BoxSign(box.box, kSign); !sign.isNull()) {
    // The sign belongs to the window and not to the form. It is found again by its name, or each
    // new layout would add another.
    auto* picture = window.findChild<QLabel*>("sign");
    if (!picture) picture = new QLabel(&window);
    picture->setObjectName("sign");
    picture->setPixmap(sign);
    message->addWidget(picture, 0, Qt::AlignTop);
  }
  auto* text = static_cast<QLabel*>(widgetOf(box.lbText));
  text->setFont(look::TextFont(15));
  text->setWordWrap(true);
  // 470 less two margins of 22 and less 60 for the sign with its gap (44 + 16) leaves 366.
  text->setMinimumWidth(kBoxWidth - 44 - 60);
  message->addWidget(text, 1);
  layout->addLayout(message, 1);
  auto* buttons = new QHBoxLayout;
  buttons->setSpacing(12);
  buttons->addStretch(1);
  for (auto* button : {&box.btYes, &box.btNo}) {
    QWidget* widget = widgetOf(*button);
    widget->setFont(look::TextFont(15));
    widget->setFixedSize(120, 34);
    buttons->addWidget(widget);
  }
  layout->addLayout(buttons);
  // The height of wrapped text depends on its width, so it is asked for at the final width.
  window.setFixedSize(kBoxWidth, std::max(170, layout->heightForWidth(kBoxWidth)));
}

// These labels stand outside the layout of the window, whose margins leave room for them. One
// label takes the whole width; of 560 pixels the first of three gets 373 and the others 93 each.
void PlaceInFrame(const std::vector<Control*>& labels, const char* role, QRect room, const WidgetOf& widgetOf) {
  int left = room.left();
  for (auto* c : labels) {
    auto* label = static_cast<QLabel*>(widgetOf(*c));
    bool first = c == labels.front();
    SetProperty(label, "role", first ? role : "version");
    label->setFont(look::TextFont(first ? 15 : 11, first));
    label->setWordWrap(true);
    label->setAlignment(Qt::AlignVCenter | (first ? Qt::AlignLeft : Qt::AlignRight));
    int width = labels.size() == 1 ? room.width()
                : first            ? room.width() * 2 / 3
                                   : room.width() / 3 / int(labels.size() - 1);
    label->setGeometry(left, room.top(), width, room.height());
    if (c->Name.empty()) label->setObjectName(first ? role : "version");
    left += width;
  }
}

// Rows that were close together stay so: controls that take turns must not make the others jump.
void Arrange(const Form& form, const Frame& frame, FormWindow& window, const WidgetOf& widgetOf) {
  constexpr int kAll = std::size(kDensities);
  // A reference, so the count stays in the window and a later call starts from it; here it only
  // rises. The 13 densities are tried twice, 0 to 12 in full length and 13 to 25 cut short: 15 is
  // entry 2 in the second round. The last is kept even if it does not fit.
  for (int& tried = window.density;; ++tried) {
    bool whole = tried < kAll;
    auto& density = kDensities[tried % kAll];
    delete window.layout();
    auto* outer = new QVBoxLayout(&window);
    outer->setContentsMargins(12, window.title + 10, 12, window.message + 8);
    outer->addLayout(Arranger(widgetOf, density, whole).Body(form, frame.body));
    // Wrapped labels get higher as they get narrower, so the minimum size alone would not tell the
    // height at the width of the window.
    bool wraps = outer->hasHeightForWidth();
    int height = wraps ? outer->totalMinimumHeightForWidth(look::kWidth) : outer->totalMinimumSize().height();
    bool fits = outer->totalMinimumSize().width() <= look::kWidth && height <= look::kHeight;
    if (fits || tried == 2 * kAll - 1) return;
  }
}

Pages* TabsOf(const Form& form) {
  Pages* tabs = nullptr;
  Core::Walk(form, [&](Control& c) {
    if (auto* pages = dynamic_cast<Pages*>(&c); pages && pages->Tabs) tabs = pages;
  });
  return tabs;
}

}  // namespace

std::string LayoutKey(const Form& form) {
  // What is typed into an edit is left out, so typing alone does not change the key. Of a memo
  // only the number of lines counts, as Place takes its height from that.
  std::string key;
  Core::Walk(form, [&](Control& c) {
    key += Core::IsVisible(c) ? 'v' : '-';
    if (Is<Label>(c) && Core::Parent(c) != &form && !IsLarge(c)) key += c.Text();
    if (auto* list = dynamic_cast<ComboBox*>(&c); list && !Is<ListBox>(c))
      for (auto& item : list->Items) key += item.Text;
    if (auto* memo = dynamic_cast<Memo*>(&c)) key += std::to_string(memo->Lines.size());
  });
  return key;
}

void LayOut(const Form& form, FormWindow& window, const WidgetOf& widgetOf) {
  // Has to be asked before the delete, after which every window would look new.
  bool isNew = !window.layout();
  delete window.layout();
  if (auto* box = dynamic_cast<const BoxForm*>(&form)) return LayOutBox(*box, window, widgetOf);
  Frame frame(form);
  // Both heights must be set before PlaceInFrame and Arrange, which take their geometry and
  // margins from them.
  window.title = frame.title.empty() && form.Caption.empty() ? 0 : FormWindow::kTitle;
  window.message = frame.message.empty() ? 0 : FormWindow::kMessage;
  if (!frame.title.empty()) window.caption.clear();
  window.setWindowTitle(Q(frame.title.empty() ? form.Caption : frame.title.front()->Text()));
  window.setFixedSize(look::kWidth, look::kHeight);
  PlaceInFrame(frame.title, "title", {50, 0, look::kWidth - 62, window.title}, widgetOf);
  PlaceInFrame(
      frame.message, "message", {14, look::kHeight - window.message, look::kWidth - 28, window.message}, widgetOf);

  if (auto* tabs = isNew ? TabsOf(form) : nullptr) {  // the fullest page decides for all, or they would jump
    // Each page is arranged once while the window is new. As the density only rises, it ends at
    // what the most demanding page needs; then the page seen before is put back for the last
    // Arrange.
    auto turn = [&](int page) {
      tabs->ActivePage = page;
      for (auto* c : tabs->Controls()) widgetOf(*c)->setVisible(Core::IsVisible(*c));
    };
    int seen = tabs->ActivePage;
    for (int page = 0; page < int(tabs->Controls().size()); ++page) turn(page), Arrange(form, frame, window, widgetOf);
    turn(seen);
  }
  Arrange(form, frame, window, widgetOf);
}

// ---- smaller type for what is still too long

namespace {
constexpr int kSmallest = 9;  // pixels of a font

// The largest type, from that of the font down, in which `width` fits the room; 0 when there is none
template <class Width>
int TypeFor(QFont font, int room, Width width) {
  // 0 leaves the fallback to the caller: FitField keeps the usual size, a grid and a memo go down
  // to kSmallest.
  int pixels = font.pixelSize();
  for (; pixels >= kSmallest; --pixels) {
    font.setPixelSize(pixels);
    if (width(QFontMetrics(font)) <= room) return pixels;
  }
  return 0;
}
template <class Width>
void FitField(QWidget& widget, Width width) {
  int usual = widget.property(kUsualType).toInt();
  if (!usual) return;  // it has no place: its panel is hidden
  QFont font = widget.font();
  // Starts from the usual size and not from the present one, so the type grows again once a long
  // text has become short.
  font.setPixelSize(usual);
  if (int pixels = TypeFor(font, widget.width(), width)) font.setPixelSize(pixels);
  if (font != widget.font()) widget.setFont(font);
}

// Words of 30, 50 and 20 with blanks of 5 take 110 in one line. Broken after the first the wider
// line has 75, after the second 85, so the result is 75.
int WidthInTwoLines(const QString& line, const QFontMetrics& text) {
  int width = text.horizontalAdvance(line);
  for (qsizetype blank = line.indexOf(' '); blank >= 0; blank = line.indexOf(' ', blank + 1))
    width = std::min(
        width, std::max(text.horizontalAdvance(line.left(blank)), text.horizontalAdvance(line.mid(blank + 1))));
  return width;
}
// A column is as wide as what stands in it, and a heading may take two lines. What is left goes to those that wish
// more; what is lacking, the widest gives.
void FitGrid(StringGrid& grid, QTableWidget& table) {
  constexpr int kMargins = 8, kLeast = 60;
  int columns = int(grid.Columns.size()), room = table.viewport()->width();
  std::vector<int> widths;
  bool broken = false;
  // Leaves its result in widths as well as returning the sum, so widths belongs to the font
  // measured last.
  auto measure = [&](const QFontMetrics& text) {
    widths.assign(columns, 0);
    for (int column = 0; column < columns; ++column)
      for (int row = 0; row < grid.RowCount; ++row) {
        auto cell = Q(grid.Cell(column, row)).trimmed();
        int width = broken && row < grid.FixedRows ? WidthInTwoLines(cell, text) : text.horizontalAdvance(cell);
        widths[column] = std::max(widths[column], kMargins + width);
      }
    return std::accumulate(widths.begin(), widths.end(), 0);
  };
  QFont font = table.font();
  // Measured while broken is still false: only if the headings are too wide in one line may they
  // take two, and the type shrinks after that.
  broken = measure(QFontMetrics(font)) > room;
  int pixels = TypeFor(font, room, measure);
  font.setPixelSize(pixels ? pixels : kSmallest);
  if (font != table.font()) table.setFont(font);
  int left = room - measure(QFontMetrics(font)), wished = 0;
  // Columns of 540 in a room of 500 take 40 from the widest, which keeps at least 60. Without
  // columns left can't be negative, so the end iterator is not touched.
  if (auto widest = std::ranges::max_element(widths); left < 0) *widest = std::max(*widest + left, kLeast);
  left = std::max(left, 0);
  auto wish = [&](int column) { return std::max(0, grid.Columns[column].Width - widths[column]); };
  for (int column = 0; column < columns; ++column) wished += wish(column);
  // With 30 left, wishes of 40 and 20 get 20 and 10; with 100 left both are met in full. The
  // divisor is at least 1 in case nothing is wished.
  for (int column = 0; column < columns; ++column)
    table.setColumnWidth(column, widths[column] + wish(column) * std::min(left, wished) / std::max(wished, 1));
  int heading = broken ? 6 + 2 * QFontMetrics(font).lineSpacing() : 24;
  for (int row = 0; row < grid.FixedRows && row < grid.RowCount; ++row) table.setRowHeight(row, heading);
}
}  // namespace

void Fit(Control& c, QWidget& widget) {
  if (auto* edit = dynamic_cast<Edit*>(&c)) {
    FitField(
        widget, [&](const QFontMetrics& text) { return kFrame + text.horizontalAdvance(Q(Core::ShownText(*edit))); });
  } else if (auto* list = dynamic_cast<ComboBox*>(&c); list && !Is<ListBox>(c)) {
    FitField(widget, [&](const QFontMetrics& text) { return WidthFor(*list, text); });
  } else if (auto* memo = dynamic_cast<Memo*>(&c)) {
    std::size_t longest = 0;
    // For an empty or blank line find_last_not_of gives npos, and npos + 1 wraps to 0. In the
    // fixed font as many zeros are as wide as the line.
    for (auto& line : memo->Lines) longest = std::max(longest, line.find_last_not_of(' ') + 1);
    int room = static_cast<QPlainTextEdit&>(widget).viewport()->width() - 10;
    auto width = [&](const QFontMetrics& text) { return text.horizontalAdvance(QString(int(longest), '0')); };
    int pixels = TypeFor(look::FixedFont(13), room, width);
    if (auto font = look::FixedFont(pixels ? pixels : kSmallest); font != widget.font()) widget.setFont(font);
    // Left alone, it shows a bar below as soon as there is one at the side.
    static_cast<QPlainTextEdit&>(widget).setHorizontalScrollBarPolicy(
        pixels ? Qt::ScrollBarAlwaysOff : Qt::ScrollBarAsNeeded);
  } else if (auto* grid = dynamic_cast<StringGrid*>(&c)) {
    FitGrid(*grid, static_cast<QTableWidget&>(widget));
  }
}
