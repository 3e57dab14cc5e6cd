#include "client/http/http_exchange.h"

#include <filesystem>
#include <fstream>

#include "client/http/http_page.h"
#include "fakes/fakes.h"

using namespace client;

TEST(HttpRequest, BecomesLinesThatCannotBeForged) {
  const std::pair<const char*, std::optional<std::string>> cases[] = {
      {"000-000=X&001-000=7&003-000=0,00&999-999=0", "000-000=X\r\n001-000=7\r\n003-000=0,00\r\n999-999=0\r\n"},
      {"", ""},
      {"&000-000=A+B%26C%e7&999-999&", "000-000=A B&C\xE7\r\n999-999=\r\n"},
      {"003-000=1%0D%0A000-000=NCN&999-999=0", {}},
      {"003-000=1%00&999-999=0", {}},
      {"003-000%3D1%0A=2&999-999=0", {}},
      {"x=1&999-999=0", {}},
      {"424-000=https://loja.example/volta&999-999=0", "424-000=https://loja.example/volta\r\n999-999=0\r\n"},
      {"424-000=javascript:alert(1)&999-999=0", {}},
      {"000-000=ATV", {}},
      {"999-999=0&000-000=ATV", {}},
      {"001-000=1&001-000=2&999-999=0", {}},
  };
  for (auto& [query, text] : cases) EXPECT_EQ(RequestText(query), text) << query;
}

TEST(HttpPage, HandsTheAnswerOn) {
  auto longest = std::string(80, 'x');
  EXPECT_EQ(AnswerPage("009-000 = 255\n030-000 = \"A\" <B>\r\n031-000 = " + longest + "\n", "http://pdv/?a=1&b=2"),
      "<html>\r\n"
      " <body>\r\n"
      "  <form name=\"resultado\" action=\"http://pdv/?a=1&amp;b=2\" method=\"post\">\r\n"
      "    <input type=\"hidden\" name=\"009-000\" value=\" 255\">\r\n"
      "    <input type=\"hidden\" name=\"030-000\" value=\" A &lt;B&gt;\">\r\n"
      "    <input type=\"hidden\" name=\"031-000\" value=\" " +
          longest.substr(0, 63) +
          "\">\r\n"
          "  </form>\r\n"
          "<script type=\"text/javascript\">\r\n"
          "document.resultado.submit()\r\n"
          "</script>\r\n"
          "  </body>\r\n"
          "</html>\r\n");
}

struct HttpFiles : fakes::FormTest {
  HttpFiles() {
    for (auto* name : {"Req", "Resp"}) std::filesystem::create_directory(folder + "/" + name);
  }
  void Put(const std::string& name, const std::string& text) { std::ofstream(folder + "/" + name) << text; }
  std::string Get(const std::string& name) {
    std::ifstream in(folder + "/" + name);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  std::vector<std::string> Files() {
    std::vector<std::string> names;
    for (auto* sub : {"Req", "Resp"})
      for (auto& file : std::filesystem::directory_iterator(folder + "/" + sub))
        names.push_back(file.path().filename().string());
    return names;
  }
  static bool Patient() { return false; }
  static bool Gone() { return true; }
  HttpExchange exchange{"Req", "Resp", std::chrono::milliseconds(100)};
};

TEST_F(HttpFiles, OneRequestAndItsOwnAnswer) {
  Put("Resp/Dorsel.001", "000-000 = CRT\n001-000 = 7\n009-000 = 00\n");  // an approval of yesterday, never taken
  Put("Resp/Dorsel.STS", "000-000 = CRT\n001-000 = 7\n");
  ASSERT_EQ(exchange.Begin("000-000=CRT\r\n001-000=7\r\n999-999=0\r\n"), HttpExchange::kTaken);
  EXPECT_EQ(Get("Req/Dorsel.001"), "000-000=CRT\r\n001-000=7\r\n999-999=0\r\n");
  EXPECT_EQ(HttpExchange("Req", "Resp").Begin("000-000=CNC\r\n"), HttpExchange::kBusy);
  EXPECT_EQ(exchange.Wait(Gone), "");
  EXPECT_EQ(Files(), std::vector<std::string>{"Dorsel.001"});  // the old answer: the request was withdrawn

  ASSERT_EQ(exchange.Begin("000-000=CRT\r\n001-000=7\r\n"), HttpExchange::kTaken);
  std::filesystem::remove(folder + "/Req/Dorsel.001");
  Put("Resp/Dorsel.001", "000-000 = CRT\n001-000 = 7\n009-000 = 255\n");
  Put("Resp/Dorsel.STS", "000-000 = CRT\n001-000 = 7\n");
  EXPECT_NE(exchange.Wait(Patient).find("value=\" 255\""), std::string::npos);
  exchange.Delivered();
  EXPECT_TRUE(Files().empty());
}

TEST_F(HttpFiles, ShowsWhatIsItsOwnAndDeletesNothingElse) {
  const std::string sale = "000-000 = CRT\n", word = "000-000 = CNF\n", approved = "009-000 = 00\n";
  const std::string refused = "009-000 = FF\n", unread = sale + approved, payment = word + "124-000 = 1\n";
  enum Shown { kNothing, kStatus, kAnswer };
  const struct {
    std::string request, status, answer;
    bool (*unwanted)();
    Shown shown;
  } cases[] = {
      {word, word, unread, Patient, kStatus},
      {"000-000 = NCNID\n", "000-000 = NCNID\n", unread, Patient, kStatus},
      {"000-000 = ATV\n", "000-000 = ATV\n", unread, Patient, kStatus},
      {"000-000 = FIM\n", "000-000 = FIM\n", unread, Gone, kStatus},  // the program ends
      {sale, sale, sale + refused, Gone, kAnswer},
      {payment, word, word + approved, Patient, kAnswer},
      {word, "", unread, Patient, kNothing},         // a word that is not taken
      {word, "", word + refused, Patient, kAnswer},  // it names no sale
      {sale, "", unread, Patient, kNothing},         // of an earlier sale with the same number
      {sale, word, "", Patient, kNothing},           // the request was replaced by one in a file
      {sale, sale, "", Gone, kNothing},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    ASSERT_EQ(exchange.Begin(c.request), HttpExchange::kTaken);
    std::filesystem::remove(folder + "/Req/Dorsel.001");
    Put("Resp/Dorsel.STS", c.status);
    Put("Resp/Dorsel.001", c.answer);
    EXPECT_EQ(
        exchange.Wait(c.unwanted), c.shown == kNothing ? "" : AnswerPage(c.shown == kStatus ? c.status : c.answer, ""));
    exchange.Delivered();
    EXPECT_EQ(Get("Resp/Dorsel.001"), c.shown == kAnswer ? "" : c.answer);
  }
}

TEST_F(HttpFiles, WritesThroughNoLink) {
  Put("books", "kept");
  std::filesystem::create_symlink(folder + "/books", folder + "/Req/Dorsel.tmp");
  EXPECT_EQ(exchange.Begin("000-000=ATV\r\n"), HttpExchange::kTaken);
  EXPECT_EQ(Get("books"), "kept");
}
