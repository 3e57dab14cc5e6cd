#include "platform/forms/qt_layout.h"

#include <QtWidgets>

#include "platform/forms/qt_look.h"

using namespace ui;

namespace {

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
  explicit Frame(const Form& form) : body(Seen(form)) {
    auto isPanel = [](Control* c) { return Is<Panel>(*c); };
    auto first = std::find_if(body.begin(), body.end(), isPanel);
    if (first == body.end() || Is<BoxForm>(form)) return;
    auto last = std::find_if(body.rbegin(), body.rend(), isPanel).base();
    auto allLabels = [](auto from, auto to) { return std::all_of(from, to, [](Control* c) { return Is<Label>(*c); }); };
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

// How close the rows stand. The first one with which everything fits is taken.
struct Density {
  int text, control, space, columns;
};
constexpr Density kDensities[] = {{16, 36, 12, 1}, {15, 31, 8, 1}, {14, 28, 6, 1}, {13, 26, 5, 1}, {13, 25, 5, 2},
    {12, 22, 2, 2}, {11, 20, 2, 2}, {10, 18, 1, 2}};

class Arranger {
 public:
  Arranger(const WidgetOf& widgetOf, const Density& density)
      : widgetOf_(widgetOf), d_(density), text_(look::TextFont(density.text)) {}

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
    for (std::size_t i = 0; i + 1 < seen.size(); ++i)
      if (Is<Label>(*seen[i]) && !Is<Label>(*seen[i + 1]) && !TakesWholeRow(*seen[i + 1]))
        labels_ = std::max(labels_, text_.horizontalAdvance(Q(static_cast<Label*>(seen[i])->Caption)));
    for (auto* c : seen)
      if (auto* inner = dynamic_cast<Panel*>(c)) MeasureLabels(*inner);
  }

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
    layout.setSpacing(d_.space);
    std::vector<Row> rows;
    auto flush = [&] {
      if (!rows.empty()) layout.addLayout(Grid(rows));
      rows.clear();
    };
    bool anyGrows = std::any_of(controls.begin(), controls.end(), [&](Control* c) { return Grows(*c); });
    const Control* filler = nullptr;
    for (auto* c : controls)
      if (!inCard_ && Is<Panel>(*c) && Core::FlowOf(static_cast<Panel&>(*c)) == Rows) filler = c;
    // Without anything that grows, the buttons stand at the lower edge.
    auto isButtonBar = [](Control* c) { return Is<Panel>(*c) && Core::FlowOf(static_cast<Panel&>(*c)) == Line; };
    auto buttons = std::find_if_not(controls.rbegin(), controls.rend(), isButtonBar).base();
    for (auto at = controls.begin(); at != controls.end(); ++at) {
      auto* c = *at;
      if (at == buttons && !anyGrows && !filler) flush(), layout.addStretch(1);
      if (TakesWholeRow(*c)) {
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
    for (; !rows.empty() && rows.back().fields.empty(); rows.pop_back())
      labels.insert(labels.begin(), rows.back().label);
    if (labels.empty()) return nullptr;
    auto* line = new QHBoxLayout;
    line->setContentsMargins(list.Marks ? 27 : 4, 0, 0, 0);
    for (auto* label : labels) {
      line->addWidget(Place(*label), 1);
      widgetOf_(*label)->setFont(ListFont(list));
    }
    return line;
  }

  QLayout* Beside(const std::vector<Control*>& fields) {
    constexpr int kBoxesOfALine = 5;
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
    for (auto* field : fields) line->addWidget(Place(*field), Is<Edit>(*field) ? 1000 : 0);  // up to its own length
    if (AreBlocks(fields)) FitBlocks(fields, *line);
    line->addStretch(1);
    return line;
  }

  // A long number that is typed in blocks is compared with its paper: every digit must be seen, in smaller type.
  static bool AreBlocks(const std::vector<Control*>& fields) {
    int digits = 0;
    for (auto* field : fields) {
      auto* edit = dynamic_cast<Edit*>(field);
      if (!edit || !edit->MaxLength) return false;
      digits += edit->MaxLength;
    }
    return fields.size() >= 4 && digits > 40;
  }
  void FitBlocks(const std::vector<Control*>& blocks, QLayout& line) {
    auto font = look::TextFont(std::min(d_.text, 12));
    line.setSpacing(3);
    for (auto* block : blocks) {
      auto widest = QString(static_cast<Edit*>(block)->MaxLength, '0');
      widgetOf_(*block)->setFont(font);
      widgetOf_(*block)->setFixedWidth(20 + QFontMetrics(font).horizontalAdvance(widest));
    }
  }

  QLayout* Grid(const std::vector<Row>& rows) {
    constexpr int kRowsOfOneColumn = 5;
    int columns = int(rows.size()) > kRowsOfOneColumn ? d_.columns : 1;
    int perColumn = (int(rows.size()) + columns - 1) / columns;
    auto* grid = new QGridLayout;
    grid->setVerticalSpacing(d_.space);
    grid->setHorizontalSpacing(8);
    for (int i = 0; i < int(rows.size()); ++i) {
      int row = i % perColumn, column = 3 * (i / perColumn);  // label, controls, a gap
      auto& [label, fields] = rows[i];
      if (label) grid->addWidget(Place(*label), row, column, 1, fields.empty() ? 2 : 1);
      if (label && fields.empty()) static_cast<QLabel*>(widgetOf_(*label))->setWordWrap(true);
      if (!fields.empty()) grid->addLayout(Beside(fields), row, column + (label ? 1 : 0), 1, label ? 1 : 2);
    }
    for (int column = 0; column < columns; ++column) {
      grid->setColumnMinimumWidth(3 * column, labels_);
      grid->setColumnStretch(3 * column + 1, 1);
      if (column > 0) grid->setColumnMinimumWidth(3 * column - 1, 6);
    }
    return grid;
  }

  QWidget* Place(Control& c) {
    QWidget* widget = widgetOf_(c);
    widget->setFont(FontOf(c));
    if (auto* panel = dynamic_cast<Panel*>(&c)) {
      Fill(*panel, *widget);
    } else if (auto* edit = dynamic_cast<Edit*>(&c)) {
      int characters = edit->Mask().empty() ? edit->MaxLength : MaskPicture(edit->Mask()).Size();
      int width = characters ? 20 + text_.horizontalAdvance('0') * std::max(characters, 2) : 1000;
      widget->setFixedHeight(d_.control);
      widget->setMinimumWidth(std::min(width, 90));
      widget->setMaximumWidth(width);
      widget->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    } else if (Is<ComboBox>(c) && !Is<ListBox>(c)) {
      widget->setFixedHeight(d_.control);
      widget->setMinimumWidth(90);
    } else if (Is<Button>(c) && !Is<CheckBox>(c)) {
      widget->setFixedHeight(d_.control + 2);
    } else if (Is<Label>(c)) {
      auto* label = static_cast<QLabel*>(widget);
      label->setWordWrap(IsLarge(c));
      label->setAlignment(IsLarge(c) ? Qt::AlignCenter : Qt::AlignVCenter);
    }
    return widget;
  }
  QFont FontOf(const Control& c) const {
    if (Is<Memo>(c)) return look::FixedFont(13);
    if (auto* list = dynamic_cast<const ListBox*>(&c)) return ListFont(*list);
    if (IsLarge(c)) return look::TextFont(20, true);
    return look::TextFont(d_.text);
  }

  void Fill(const Panel& panel, QWidget& widget) {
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
      auto* layout = new QVBoxLayout(&widget);
      layout->setContentsMargins(90, 4, 90, 4);
      layout->setSpacing(d_.space);
      for (auto* c : seen) {
        layout->addWidget(Place(*c));
        SetProperty(widgetOf_(*c), "role", "option");
      }
      layout->addStretch(1);
    } else {
      auto* layout = new QVBoxLayout(&widget);
      bool isCard = std::any_of(seen.begin(), seen.end(), [](Control* c) { return !Is<Panel>(*c); }) && !inCard_;
      SetProperty(&widget, "role", isCard ? "card" : "");
      int margin = isCard || !panel.Caption.empty() ? 8 + d_.space / 2 : 0;
      layout->setContentsMargins(margin, margin, margin, margin);
      bool outer = std::exchange(inCard_, inCard_ || isCard);
      Stack(seen, *layout);
      inCard_ = outer;
    }
  }

  const WidgetOf& widgetOf_;
  const Density& d_;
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
    auto* picture = window.findChild<QLabel*>("sign");
    if (!picture) picture = new QLabel(&window);
    picture->setObjectName("sign");
    picture->setPixmap(sign);
    message->addWidget(picture, 0, Qt::AlignTop);
  }
  auto* text = static_cast<QLabel*>(widgetOf(box.lbText));
  text->setFont(look::TextFont(15));
  text->setWordWrap(true);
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
  window.setFixedSize(kBoxWidth, std::max(170, layout->heightForWidth(kBoxWidth)));
}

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

}  // namespace

std::string LayoutKey(const Form& form) {
  std::string key;
  Core::Walk(form, [&](Control& c) {
    key += Core::IsVisible(c) ? 'v' : '-';
    if (Is<Label>(c) && Core::Parent(c) != &form && !IsLarge(c)) key += c.Text();
  });
  return key;
}

void LayOut(const Form& form, FormWindow& window, const WidgetOf& widgetOf) {
  delete window.layout();
  if (auto* box = dynamic_cast<const BoxForm*>(&form)) return LayOutBox(*box, window, widgetOf);
  Frame frame(form);
  window.title = frame.title.empty() && form.Caption.empty() ? 0 : FormWindow::kTitle;
  window.message = frame.message.empty() ? 0 : FormWindow::kMessage;
  if (!frame.title.empty()) window.caption.clear();
  window.setWindowTitle(Q(frame.title.empty() ? form.Caption : frame.title.front()->Text()));
  window.setFixedSize(look::kWidth, look::kHeight);
  PlaceInFrame(frame.title, "title", {50, 0, look::kWidth - 62, window.title}, widgetOf);
  PlaceInFrame(
      frame.message, "message", {14, look::kHeight - window.message, look::kWidth - 28, window.message}, widgetOf);

  for (auto& density : kDensities) {
    delete window.layout();
    auto* outer = new QVBoxLayout(&window);
    outer->setContentsMargins(12, window.title + 10, 12, window.message + 8);
    outer->addLayout(Arranger(widgetOf, density).Body(form, frame.body));
    bool wraps = outer->hasHeightForWidth();
    int height = wraps ? outer->totalMinimumHeightForWidth(look::kWidth) : outer->totalMinimumSize().height();
    if (outer->totalMinimumSize().width() <= look::kWidth && height <= look::kHeight) return;
  }
}
