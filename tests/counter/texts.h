// The small texts of which cases and their reports are made, and whole files.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace counter {

using Lines = std::vector<std::string>;

Lines Split(std::string_view text, std::string_view at = "\n");
Lines LinesOf(std::string text);  // of a case: parted by " ; " too, without indentation and empty ones
std::string Joined(const Lines& lines, const std::string& indent = "");  // each ends with a line feed
std::string Replaced(std::string text, std::string_view what, std::string_view by);
bool Contains(std::string_view text, std::string_view part);
bool Matches(std::string_view pattern, std::string_view text);  // "..." stands for any characters

bool BeginsWithLineName(std::string_view text);                        // of a POS's file: "003-000"
std::string LineOf(const std::string& file, const std::string& name);  // its value

// In the program folder
std::string Get(const std::string& file);
void Put(const std::string& file, const std::string& content);
bool Exists(const std::string& file);

}  // namespace counter
