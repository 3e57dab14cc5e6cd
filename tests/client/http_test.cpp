// A POS that speaks HTTP to the whole program.
#include <list>

#include "tests/client/probe_checkout.h"
#include "tests/process/http_pos.h"

using client::HttpCall;
using httplib::Headers;

struct Http : client::ProbeCheckout, client::HttpPos {
  Http() {
    Module("0034", "Vende.bpl");
    Set("Cliente.ini", "WebServer",
        {{"Porta", std::to_string(port)},
            {"OrigensPermitidas", "http://loja.example:80/; https://outra.example:8443"}});
    StartAndOpen();
    Waits([&] { return IsThere(); });
  }
};

TEST_F(Http, ASaleAndItsConfirmation) {
  auto page = Fetch("000-000=INF&001-000=7&003-000=10,00&424-000=http://loja.example/volta&999-999=0");
  EXPECT_TRUE(page.starts_with("200 <html>")) << page;
  EXPECT_NE(page.find("action=\"http://loja.example/volta\""), page.npos);
  EXPECT_EQ(Value(page, "009-000"), "00");
  EXPECT_TRUE(Waits([&] { return std::filesystem::is_empty(folder + "Resp"); }));

  page = Fetch("000-000=CNF&001-000=8&027-000=" + Value(page, "027-000") + "&999-999=0");
  EXPECT_EQ(Value(page, "000-000"), "CNF");
  EXPECT_TRUE(Waits([&] { return host.Ledger().ends_with(";confirmed\n"); })) << host.Ledger();
  EXPECT_TRUE(Waits([&] { return std::filesystem::is_empty(folder + "Resp"); }));
}

TEST_F(Http, OnlyForProgramsOfThisMachineAndSitesOfTheShop) {
  const std::string ask = "000-000=ATV&001-000=1&999-999=0";
  const std::pair<Headers, const char*> cases[] = {
      {{}, "200"},
      {{{"Sec-Fetch-Site", "none"}}, "403"},
      {{{"Referer", "http://loja.example/caixa?x=1"}, {"Sec-Fetch-Site", "cross-site"}}, "200"},
      {{{"Origin", "https://outra.example:8443"}}, "200"},
      {{{"Origin", "https://outra.example"}}, "403"},
      {{{"Origin", "null"}}, "403"},
      {{{"Referer", "http://mau.example/"}}, "403"},
      {{{"Referer", "http://loja.example.mau.example/"}}, "403"},
      {{{"Sec-Fetch-Site", "cross-site"}}, "403"},
      {{{"Host", "mau.example"}}, "403"},
  };
  for (auto& [headers, status] : cases)
    EXPECT_EQ(Fetch(ask, headers).substr(0, 3), status) << (headers.empty() ? "" : headers.begin()->second);
  for (auto [site, status] : {std::pair("loja", "200"), std::pair("mau", "403")})  // a link that somebody has opened
    EXPECT_EQ(
        Fetch("424-000=http://" + (site + (".example/x&" + ask)), {{"Sec-Fetch-Site", "none"}}).substr(0, 3), status);
  EXPECT_EQ(httplib::Client("127.0.0.1", port).Post("/?" + ask)->status, 405);
  EXPECT_EQ(Fetch("000-000=ATV%0A&001-000=1").substr(0, 3), "400");
  EXPECT_NE(Trail().find("HTTP: "), std::string::npos);

  std::ifstream listeners("/proc/net/tcp");
  std::string all(std::istreambuf_iterator<char>(listeners), {});
  char listens[48];
  std::snprintf(listens, sizeof listens, ":%04X 00000000:0000 0A", unsigned(port));
  auto at = all.find(listens);
  ASSERT_NE(at, all.npos);
  EXPECT_EQ(all.substr(at - 8, 8), "0100007F");  // this machine
  EXPECT_EQ(all.find(listens, at + 1), all.npos);
}

TEST_F(Http, TheBodyOfARefusedRequestIsNoRequest) {
  auto sale = HttpCall::Get("000-000=INF&001-000=7&003-000=10,00&999-999=0");
  HttpCall page(port, "POST / HTTP/1.1\r\nHost: 127.0.0.1\r\nOrigin: http://mau.example\r\nContent-Length: " +
                          std::to_string(sale.size()) + "\r\n\r\n");
  Waits([&] { return page.HasEnded() || page.response.ends_with("</html>"); });
  page.Send(sale);
  EXPECT_TRUE(Waits([&] { return page.HasEnded(); }));
  EXPECT_TRUE(page.response.starts_with("HTTP/1.1 403")) << page.response;
  EXPECT_EQ(Fetch("000-000=ATV&001-000=8&999-999=0").substr(0, 3), "200");
  EXPECT_EQ(host.Ledger(), "");
}

// Who hangs up before the answer has not been told: the host gets the sale back, whatever is asked in between.
TEST_F(Http, AnAnswerThatNobodyHears) {
  host.Play("56:1 late 3");
  {
    HttpCall impatient(port, HttpCall::Get("000-000=INF&001-000=7&003-000=10,00&999-999=0"));
    ASSERT_TRUE(Waits([&] { return host.Ledger() != ""; }));
    EXPECT_EQ(Fetch("000-000=INF&001-000=8&999-999=0").substr(0, 3), "503");
  }
  EXPECT_EQ(Value(Fetch("000-000=ATV&001-000=7&999-999=0"), "000-000"), "ATV");
  EXPECT_EQ(Value(Fetch("000-000=INF&001-000=7&003-000=20,00&999-999=0"), "003-000"), "20,00");
  EXPECT_NE(host.Ledger().find(";undone\n"), std::string::npos) << host.Ledger();
}
TEST_F(Http, APageThatIsLeftUnreadHasNotArrived) {
  const std::pair<int, bool> cases[] = {{500, false}, {500, true}, {3500, false}};
  for (auto [hangs, othersAsk] : cases) {
    {
      HttpCall half(port, HttpCall::Get("000-000=INF&001-000=7&003-000=10,00&999-999=0"));
      ASSERT_TRUE(Waits([&] { return half.HasPage(); }));
      if (othersAsk) Fetch("000-000=ATV&001-000=8&999-999=0");
      std::this_thread::sleep_for(std::chrono::milliseconds(hangs));  // before it dies
    }
    auto next = Fetch("000-000=INF&001-000=8&003-000=20,00&999-999=0");
    auto ledger = host.Ledger();
    EXPECT_EQ(ledger.find(";open\n"), ledger.rfind(";open\n")) << hangs << "\n" << ledger;
    Fetch("000-000=CNF&001-000=8&027-000=" + Value(next, "027-000") + "&999-999=0");
  }
}

TEST_F(Http, ACallerHearsThatTheProgramHasDied) {
  Kill();
  Set("Cliente.ini", "CLIENTTRIVO", {{"TecladoVirtualHabilitado", "1"}});
  Put("vk.exe", "#!/bin/sh\nexec sleep 30 >&- 2>&-\n");  // lives on, and nobody waits for it
  std::filesystem::permissions(folder + "vk.exe", std::filesystem::perms::owner_all);
  StartAndOpen();
  ASSERT_TRUE(Waits([&] { return IsThere(); }));
  host.Play("56 silent");
  HttpCall pos(port, HttpCall::Get("000-000=INF&001-000=7&003-000=10,00&999-999=0"));
  ASSERT_TRUE(Waits([&] { return host.Ledger() != ""; }));
  Kill();
  EXPECT_TRUE(Waits([&] { return pos.HasEnded(); }, 5));
}

TEST_F(Http, AWordThatIsNotTakenFreesTheIntakeAndTheEndGetsItsPage) {
  EXPECT_EQ(Fetch("000-000=NCN&001-000=1&027-000=0021B814AF433CCE85&999-999=0").substr(0, 3), "404");
  EXPECT_EQ(Value(Fetch("000-000=FIM&001-000=2&999-999=0"), "000-000"), "FIM");
  EXPECT_EQ(End(), 0);
}

TEST_F(Http, NoCallerGetsAPieceOfAPageOrKeepsOthersOut) {
  std::list<HttpCall> slow;
  for (int i = 0; i < 100; ++i) slow.emplace_back(port, "");  // a browser connects before it has a question
  auto begin = std::chrono::steady_clock::now();
  EXPECT_EQ(Fetch("000-000=ATV&001-000=1&999-999=0").substr(0, 3), "200");
  EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(9));
  for (int i = 0; i < 4; ++i) slow.emplace_front(port, "GET /");
  auto page = Fetch("000-000=INF&001-000=7&003-000=10,00&999-999=0", {{"Range", "bytes=0-20"}});
  EXPECT_TRUE(page.starts_with("200 ") && page.ends_with("</html>\r\n")) << page;
  EXPECT_TRUE(Waits([&] { return !slow.front().Send("a"); }, 10)) << "a head that never ends";

  HttpCall endless(port, "GET /");
  endless.Send(std::string(40000, 'a') + " HTTP/1.1\r\n\r\n");
  EXPECT_TRUE(Waits([&] { return endless.HasEnded(); }));
  EXPECT_EQ(endless.response, "") << "it was read to its end";
}
