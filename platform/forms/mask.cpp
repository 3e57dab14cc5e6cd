// Edit masks: "99/99/9999;1;_".
#include <cctype>

#include "platform/forms/core.h"

namespace ui {

MaskPicture::MaskPicture(const std::string& mask) {
  std::size_t end = std::min(mask.find(';'), mask.size());
  keepsLiterals_ = mask.compare(end, 2, ";0") != 0;
  isDate_ = mask.find('/') != std::string::npos && mask.find("\\/") == std::string::npos;
  for (std::size_t i = mask.starts_with('!') ? 1 : 0; i < end; ++i) {
    bool escaped = mask[i] == '\\' && i + 1 < end;
    if (escaped) ++i;
    bool isPlace = !escaped && std::string_view("90lLaAcC").find(mask[i]) != std::string_view::npos;
    places_.push_back(isPlace ? Place{mask[i], 0} : Place{0, mask[i]});
  }
}

bool MaskPicture::Fits(int place, char c) const {
  auto u = static_cast<unsigned char>(c);
  bool digit = c >= '0' && c <= '9';
  bool letter = std::isalpha(u) || u >= 0xC0;
  switch (std::tolower(places_[place].kind)) {
    case 'l':
      return letter;
    case 'a':
      return digit || letter;
    case 'c':
      return true;
    default:
      return digit;
  }
}

std::string MaskPicture::Fill(const std::string& text) const {
  std::string shown;
  std::size_t next = 0;
  for (int place = 0; place < Size(); ++place) {
    if (IsLiteral(place)) {
      shown += Literal(place);
      if (next < text.size() && text[next] == Literal(place)) ++next;
      continue;
    }
    while (next < text.size() && text[next] != ' ' && !Fits(place, text[next])) ++next;
    shown += next < text.size() && text[next] != ' ' ? text[next] : '_';
    if (next < text.size()) ++next;
  }
  return shown;
}

bool MaskPicture::IsComplete(const std::string& shown) const {
  int blank = 0, filled = 0;
  bool missing = false;
  for (int place = 0; place < Size(); ++place) {
    if (IsLiteral(place)) continue;
    bool empty = shown[place] == '_';
    ++(empty ? blank : filled);
    missing |= empty && std::string_view("0LAC").find(places_[place].kind) != std::string_view::npos;
  }
  return filled == 0 || !(missing || (isDate_ && blank > 0));
}

int MaskPicture::NextPlace(int from) const {
  while (from < Size() && IsLiteral(from)) ++from;
  return from;
}
int MaskPicture::PreviousPlace(int from) const {
  int place = from - 1;
  while (place >= 0 && IsLiteral(place)) --place;
  return place >= 0 ? place : from;
}

}  // namespace ui
