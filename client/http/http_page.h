// The page by which a browser hands the answer on to the POS.
#pragma once

#include <string>
#include <string_view>

namespace client {

// The value of a line such as "001-000 = 7", of requests and answers; "" when it is not there
std::string ValueOf(std::string_view text, std::string_view name);

std::string AnswerPage(std::string_view answer, std::string_view returnAddress);

}  // namespace client
