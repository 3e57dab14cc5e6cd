/*
 * Turns an answer of "name=value" lines into a page whose form keeps one hidden field for each
 * line with an equals sign and posts itself to the return address once the script runs.
 */
#include "client/http/http_page.h"

#include <algorithm>

#include "client/base_form.h"

namespace client {

// One pass over the text, so the ampersand of an added entity is not escaped again: "a<b" gives
// "a&lt;b".
static std::string Escaped(std::string_view text) {
  std::string escaped;
  for (char c : text) {
    switch (c) {
      case '&':
        escaped += "&amp;";
        break;
      case '<':
        escaped += "&lt;";
        break;
      case '>':
        escaped += "&gt;";
        break;
      case '"':
        escaped += "&quot;";
        break;
      default:
        escaped += c;
    }
  }
  return escaped;
}

std::string AnswerPage(std::string_view answer, std::string_view returnAddress) {
  constexpr std::size_t kLongestValue = 64;
  std::string page =
      "<html>\r\n <body>\r\n  <form name=\"resultado\" action=\"" + Escaped(returnAddress) + "\" method=\"post\">\r\n";
  for (auto& line : Separa(std::string(answer), "\n")) {
    auto equals = line.find('=');
    if (equals == line.npos) continue;
    // The limit counts raw characters, before escaping, so no entity is cut in half. With nothing
    // after the equals sign the value is empty.
    auto value = line.substr(equals + 1, kLongestValue);
    // The split at "\n" leaves the "\r" of a line that ended in both.
    std::erase_if(value, [](char c) { return c == '"' || c == '\r'; });
    page += "    <input type=\"hidden\" name=\"" + Escaped(Trim(line.substr(0, equals))) + "\" value=\"" +
            Escaped(value) + "\">\r\n";
  }
  return page +
         "  </form>\r\n<script type=\"text/javascript\">\r\ndocument.resultado.submit()\r\n</script>\r\n"
         "  </body>\r\n</html>\r\n";
}

}  // namespace client
