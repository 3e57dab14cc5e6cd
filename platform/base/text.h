// What every layer does with a text: blanks off, capitals, hexadecimal.
#pragma once

#include <optional>
#include <string>
#include <string_view>

// A view into the text and no copy, so a secret stays in the buffer that is wiped.
std::string_view Trimmed(std::string_view text, std::string_view blanks = " \t\r\n");
inline std::string Trim(std::string_view text) { return std::string(Trimmed(text)); }

char UpperCase(char character);  // of Windows-1252: letters with accents too
std::string UpperCase(std::string_view text);

int HexDigit(char digit);                                     // in either case; -1 when it is none
std::string ToHex(std::string_view bytes);                    // capitals
std::optional<std::string> FromHex(std::string_view digits);  // nothing unless all are pairs of digits
