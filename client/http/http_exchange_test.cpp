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
      {"&000-000=A+B%26C%e7&", "000-000=A B&C\xE7\r\n"},
      {"003-000=1%0D%0A000-000=NCN", {}},
      {"003-000=1%00", {}},
      {"003-000%3D1%0A=2", {}},
      {"x=1", {}},
      {"424-000=https://loja.example/volta", "424-000=https://loja.example/volta\r\n"},
      {"424-000=javascript:alert(1)", {}},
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
  HttpExchange exchange{"Req", "Resp"};
  std::atomic<bool> stops = false;
};

TEST_F(HttpFiles, OneRequestAndItsOwnAnswer) {
  Put("Resp/Dorsel.001", "000-000 = CRT\n001-000 = 7\n009-000 = 00\n");  // an approval of yesterday, never taken
  Put("Resp/Dorsel.STS", "000-000 = CRT\n001-000 = 7\n");
  ASSERT_EQ(exchange.Begin("000-000=CRT\r\n001-000=7\r\n999-999=0\r\n"), HttpExchange::kTaken);
  EXPECT_EQ(Get("Req/Dorsel.001"), "000-000=CRT\r\n001-000=7\r\n999-999=0\r\n");
  EXPECT_EQ(HttpExchange("Req", "Resp").Begin("000-000=CNC\r\n"), HttpExchange::kBusy);
  stops = true;
  EXPECT_EQ(exchange.Wait(stops), "");
  EXPECT_EQ(Files(), std::vector<std::string>{"Dorsel.001"});  // the old answer: the request was withdrawn

  stops = false;
  ASSERT_EQ(exchange.Begin("000-000=CRT\r\n001-000=7\r\n"), HttpExchange::kTaken);
  std::filesystem::remove(folder + "/Req/Dorsel.001");
  Put("Resp/Dorsel.001", "000-000 = CRT\n001-000 = 7\n009-000 = 255\n");
  Put("Resp/Dorsel.STS", "000-000 = CRT\n001-000 = 7\n");
  EXPECT_NE(exchange.Wait(stops).find("value=\" 255\""), std::string::npos);
  exchange.Delivered();
  EXPECT_TRUE(Files().empty());
}

TEST_F(HttpFiles, AWordIsAnsweredByItsStatus) {
  for (std::string command : {"CNF", "NCN", "CNFID", "NCNID", "ATV"}) {
    ASSERT_EQ(exchange.Begin("000-000=" + command + "\r\n"), HttpExchange::kTaken);
    std::filesystem::remove(folder + "/Req/Dorsel.001");
    Put("Resp/Dorsel.STS", "000-000 = " + command + "\n");
    EXPECT_NE(exchange.Wait(stops).find("name=\"000-000\" value=\" " + command + "\""), std::string::npos);
    exchange.Delivered();
  }
}
