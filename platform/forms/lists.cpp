// Lists, memos, grids and pages: what stands in them, and what their keys do.
#include <algorithm>

#include "platform/forms/core.h"

namespace ui {

bool ComboBox::Step(int by) {
  int next = ItemIndex + by;
  if (next < 0 || next >= int(Items.size())) return false;
  ItemIndex = next;
  return true;
}
std::string ListBox::Text() const {
  std::string text;
  for (auto& item : Items) text += (item.Selected ? "[x] " : "") + item.Text + "\n";
  return text;
}
std::string Memo::Text() const {
  std::string text;
  for (auto& line : Lines) text += line + "\n";
  return text;
}
std::string Pages::Text() const {
  std::string text;
  for (auto* page : Controls())
    if (auto* panel = dynamic_cast<Panel*>(page); panel && Tabs) text += panel->Caption + "|";
  return text;
}

// ---- grids

std::string& StringGrid::Cell(int col, int row) {
  if (int(cells_.size()) <= row) cells_.resize(row + 1);
  if (int(cells_[row].size()) <= col) cells_[row].resize(col + 1);
  return cells_[row][col];
}
void StringGrid::SetRow(int row, const std::vector<std::string>& cells) {
  for (std::size_t i = 0; i < cells.size(); ++i) Cell(int(i), row) = cells[i];
}
void StringGrid::Clear() { cells_.clear(); }
std::string StringGrid::Text() const {
  std::string text;
  for (int row = 0; row < RowCount && row < int(cells_.size()); ++row) {
    for (auto& cell : cells_[row]) text += cell + "|";
    text += "\n";
  }
  return text;
}

static bool TakesText(const StringGrid& grid, int column, int row) {
  if (column < 0 || column >= int(grid.Columns.size()) || row < grid.FixedRows || row >= grid.RowCount) return false;
  auto masked = [](auto& c) { return !c.Mask.empty(); };
  return masked(grid.Columns[column]) || std::none_of(grid.Columns.begin(), grid.Columns.end(), masked);
}
void Core::GoTo(StringGrid& grid, int column, int row) {
  if (!TakesText(grid, column, row)) return;
  grid.Col = column;
  grid.Row = row;
}
void Core::Move(StringGrid& grid, char key) {
  int column = grid.Col, row = grid.Row;
  if (key == kLeft) --column;
  if (key == kRight) ++column;
  if (key == kUp) --row;
  if (key == kDown) ++row;
  GoTo(grid, column, row);
}

void Core::Type(StringGrid& grid, char key) {
  if (!TakesText(grid, grid.Col, grid.Row)) return;
  auto& cell = grid.Cell(grid.Col, grid.Row);
  bool character = static_cast<unsigned char>(key) >= ' ' && key != kDelete;
  if (!character && key != kDelete && key != kBackspace) return;  // the Enter that led here has typed nothing
  if (key == kDelete || (character && !IsBeingTyped(grid))) cell.clear();
  grid.typedCol_ = grid.Col;
  grid.typedRow_ = grid.Row;
  MaskPicture mask(grid.Columns[grid.Col].Mask);
  if (key == kBackspace) {
    int last = mask.Size() ? mask.PreviousPlace(int(cell.size())) : int(cell.size()) - 1;
    cell.resize(std::clamp(last, 0, int(cell.size())));
  }
  if (!character) return;
  if (mask.Size()) {
    int place = mask.NextPlace(int(cell.size()));
    if (place == mask.Size() || !mask.Fits(place, key)) return;
    while (int(cell.size()) < place) cell += mask.Literal(int(cell.size()));
  }
  cell += key;
}

}  // namespace ui
