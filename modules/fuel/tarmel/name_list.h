// Reads and writes name lists: `a=1,b="x,y"<#>a=2`.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tarmel {

long long ToNumber(std::string_view text, long long otherwise);  // its leading integer, held within eleven digits

struct Record {  // a view into the list
  std::string_view text;

  std::optional<std::string> Find(std::string_view name) const;
  std::string Text(std::string_view name) const { return Find(name).value_or(""); }
  long long Number(std::string_view name, long long otherwise = 0) const { return ToNumber(Text(name), otherwise); }
  double Real(std::string_view name, double otherwise = 0) const;
};
std::vector<Record> Records(std::string_view list, std::string_view prefix = {});  // one at least
Record First(std::string_view list);

class NameList {
 public:
  void Add(const std::string& name, long long number) { AddBare(name, std::to_string(number)); }
  void AddQuoted(const std::string& name, std::string_view value);
  void AddBare(const std::string& name, std::string_view value);
  std::string text;
};

}  // namespace tarmel
