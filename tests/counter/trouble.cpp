#include "tests/counter/trouble.h"

#include <algorithm>
#include <stdexcept>

#include "hostlink/codec.h"
#include "tests/counter/day.h"
#include "tests/counter/pictures.h"

namespace counter {

std::optional<Trouble::Kind> Trouble::KindOf(const std::string& day) {
  constexpr std::pair<const char*, Kind> kKinds[] = {
      {"host ", kHost}, {"request ", kRequest}, {"operator ", kOperator}};
  for (auto& [name, kind] : kKinds)
    if (day.starts_with(name)) return kind;
  return {};
}
// The days of one number differ from case to case.
static std::mt19937 ChanceOf(const std::string& day) {
  auto* test = testing::UnitTest::GetInstance()->current_test_info();
  auto id = day + test->test_suite_name() + test->name() + std::to_string(Pictures::cases);
  std::seed_seq seed(id.begin(), id.end());
  return std::mt19937(seed);
}

Trouble::Trouble(const std::string& day, std::size_t replies)
    : kind(KindOf(day).value()), chance_(ChanceOf(day)), repliesBefore_(Below(std::max(1, int(replies)))) {}
Day TroubledDay(const std::string& name, const Visit& good) {
  return {.name = name, .screens = good.screens, .trouble = Trouble(name, good.messages.size())};
}

constexpr int kLonger[] = {1, 30, 9000};  // by so much

// All of it, or a part from somewhere within, is emptied, doubled, made overlong or has other digits.
std::string Trouble::Damaged(const std::string& value) {
  auto from = std::size_t(Below(2) ? 0 : Below(int(value.size()) + 1)), size = Below(2) ? value.size() : Below(20);
  auto part = value.substr(from, size), damaged = part;
  switch (Below(6)) {
    case 0:
      damaged.clear();
      break;
    case 1:
      damaged += part;
      break;
    case 2:
      damaged.append(std::size_t(kLonger[Below(3)]), part.empty() ? '9' : part.back());
      break;
    default:
      auto other = "90X"[Below(3)];
      std::ranges::replace_if(
          damaged, [](char c) { return c >= '0' && c <= '9'; }, other);
  }
  return damaged == part ? Damaged(value) : value.substr(0, from) + damaged + value.substr(from + part.size());
}

std::string Trouble::DamageReply(std::string& body) {
  if (body.empty() || repliesBefore_-- > 0 || (repliesBefore_ < -1 && Below(4) > 0)) return "";
  constexpr std::size_t kHead = 3, kField = 2;  // type and length; the number of the field that a "=" sets
  Lines records;
  for (std::size_t at = 0, size; at < body.size(); at += size) {
    size = kHead + hostlink::Number(body.substr(at + 1, 2));
    records.push_back(body.substr(at, size));
  }
  std::string told;
  for (int times = 1 + Below(3); times > 0 && !records.empty(); --times) {
    auto place = records.begin() + Below(int(records.size()));
    auto type = place->substr(0, 1), data = place->substr(kHead), field = data.substr(0, type == "=" ? kField : 0);
    told += type + " " + data + " -> ";
    int choice = Below(8);
    if (choice == 0) {
      records.erase(place);
    } else if (choice == 1) {
      records.insert(place, *place);
      told += "twice";
    } else {
      data = field + Damaged(data.substr(field.size()));
      *place = type + hostlink::Bytes(data.size(), 2) + data;
      told += data;
    }
    told += "\n";
  }
  body.clear();
  for (auto& record : records) body += record;
  if (Below(20) == 0) {  // in the middle of a record
    body.resize(std::size_t(Below(int(body.size()) + 1)));
    told += "cut to " + std::to_string(body.size());
  }
  return told;
}

std::string Trouble::DamageRequest(std::string& file) {
  constexpr std::size_t kName = 10;  // "003-000 = "
  auto lines = Split(file);
  auto line = lines.begin() + Below(int(lines.size()) - 1);  // without its last line it is no request yet
  auto told = *line + " -> ";
  switch (Below(3)) {
    case 0:
      lines.erase(line);
      break;
    case 1:
      line->resize(kName);
      told += *line;
      break;
    default:
      line->append(std::size_t(kLonger[Below(3)]), line->back());
      told += *line;
  }
  file = Joined(lines);
  return told;
}

}  // namespace counter
