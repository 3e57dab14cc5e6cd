// A POS that speaks HTTP to the whole program.
#include "tests/client/probe_checkout.h"
#include "tests/process/http_pos.h"

using httplib::Headers;

struct Http : client::ProbeCheckout, client::HttpPos {
  Http() {
    Module("0034", "Vende.bpl");
    Set("Cliente.ini", "WebServer",
        {{"Porta", std::to_string(port)}, {"OrigensPermitidas", "http://loja.example;https://outra.example:8443"}});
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
      {{{"Sec-Fetch-Site", "none"}}, "200"},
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

// Who hangs up before the answer has not been told: the host gets the sale back.
TEST_F(Http, AnAnswerThatNobodyHears) {
  host.Play("56:1 late 3");
  httplib::Client impatient("127.0.0.1", port);
  impatient.set_read_timeout(1);
  EXPECT_FALSE(impatient.Get("/?000-000=INF&001-000=7&003-000=10,00&999-999=0"));
  EXPECT_EQ(Fetch("000-000=INF&001-000=8&999-999=0").substr(0, 3), "503");
  EXPECT_TRUE(Waits([&] { return Exists("Resp/Dorsel.001"); }));
  std::string page;
  Waits([&] { return (page = Fetch("000-000=INF&001-000=7&003-000=20,00&999-999=0")).starts_with("200"); });
  EXPECT_EQ(Value(page, "003-000"), "20,00");
  EXPECT_NE(host.Ledger().find(";undone\n"), std::string::npos) << host.Ledger();
}
