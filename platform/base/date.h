// Days as a POS and a host write them, and the one way to read them.
#pragma once

#include <optional>
#include <string_view>

#include "platform/base/base.h"

std::optional<Date> ReadDate(std::string_view digits);   // DDMMYYYY, when that day exists
std::optional<Date> LatestDay(std::string_view digits);  // DDMM: the latest such day up to today
