// The page by which a browser hands the answer on to the POS.
#pragma once

#include <string>
#include <string_view>

namespace client {

std::string AnswerPage(std::string_view answer, std::string_view returnAddress);

}  // namespace client
