/*
 * Drives Exchange over real loopback connections against a TestHost that plays a script, and
 * checks the final state, the fault text, the waiting times and the order in which addresses are
 * tried. Ask goes the whole way from connecting to the last Poll; tests that must stop in between
 * call Connect, Send and Poll themselves. The Line is shared by reference and outlives a single
 * exchange, so what one exchange learns about the host's time or the best address shows in the
 * next, and a test may change the times between two calls.
 */
#include "hostlink/link.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "hostlink/test_host/test_host.h"

using namespace hostlink;
using namespace std::chrono_literals;
using State = Exchange::State;

// The length 10 is given because the body holds zero bytes, which would end it early. The literal
// is in two pieces because "\0" followed directly by "1000" would be read as the octal escape
// \010.
static const Message kSale{{Kind::Hold, 56, 0x65000001, "00000123", "QZ000001"}, std::string("0299\0"
                                                                                             "1000\0",
                                                                                     10)};

static Line LineTo(const TestHost& host) {
  Line line;
  line.addresses[0] = "127.0.0.1";
  line.port = host.Port();
  line.key = kHostKey;
  line.connectTime = line.replyTime = line.ownTime = 20;  // on a busy machine the host may have to wait for its turn
  return line;
}
static State Ask(Exchange& exchange, const Message& request = kSale) {
  if (exchange.ConnectAny() < 0) return State::Broken;
  exchange.Send(request);
  while (exchange.Poll() == State::Waiting) std::this_thread::sleep_for(1ms);
  // A finished exchange keeps its state, so polling once more after the loop gives the state that
  // ended it.
  return exchange.Poll();
}

TEST(Exchange, BringsTheReply) {
  TestHost host({.script = "56:2 bytewise\n56:3 timeout 20"});
  auto line = LineTo(host);
  if (gethostbyname("localhost")) line.addresses[0] = "localhost";  // a bare system knows no names
  for (int turn = 0; turn < 3; ++turn) {
    Exchange exchange(line);
    auto sale = kSale;
    // Each turn is a message with a number of its own, and the reply has to carry the same one.
    sale.header.number += unsigned(turn);
    ASSERT_EQ(Ask(exchange, sale), State::Replied) << exchange.Fault();
    EXPECT_EQ(exchange.Reply().header.result, "00");
    EXPECT_NE(exchange.Reply().body.find("APROVADA"), std::string::npos);
  }
  Exchange exchange(line);
  ASSERT_TRUE(exchange.Connect(0));
  exchange.Send(kSale);
  // The third reply asked for 20 seconds, and the Line remembers it for this new exchange: 20 and
  // 30 percent are 26, more than the 20 of `replyTime`.
  EXPECT_GT(exchange.SecondsLeft(), 20) << "what the host asks for, and 30 percent";
  ASSERT_TRUE(exchange.Connect(0));
  exchange.Send({{Kind::Complete, 131, 5, "", ""}, ""});
  EXPECT_LE(exchange.SecondsLeft(), 20) << "a message of the library's own";
}

TEST(Exchange, RefusesWhatIsNoReplyToItsMessage) {
  auto reply = kSale.header;
  reply.kind = Kind::Held;
  // Packs a reply that is right except for one changed field, under the right key. The frame
  // therefore opens, and only the comparison of the headers can refuse it.
  auto changed = [&](auto change) {
    auto header = reply;
    change(header);
    return "* raw " + ToHex(PackFrame(kHostKey, header, ""));
  };
  const std::pair<std::string, std::string> cases[] = {
      {"* garbage", "the block does not open"},
      {"* endless", "the stream inflates above 64 KiB"},
      {"* close", "closed by the host after 0 bytes"},
      {"* half", "closed by the host after"},
      {"* raw 0000", "no frame has this length"},
      {"* raw 0821", "no frame has this length"},
      {"* number", "the reply belongs to another message"},
      {changed([](Header& h) { h.code = 32; }), "the reply belongs to another message"},
      {changed([](Header& h) { h.store = "00000124"; }), "the reply belongs to another message"},
      {changed([](Header& h) { h.terminal = "QZ000002"; }), "the reply belongs to another message"},
      {changed([](Header& h) { h.kind = Kind::Hold; }), "the reply belongs to another message"},
  };
  TestHost host;
  auto line = LineTo(host);
  for (auto& [script, fault] : cases) {
    host.Play(script);
    Exchange exchange(line);
    EXPECT_EQ(Ask(exchange), State::Broken) << script;
    // Only the beginning is compared, as the fault may go on with details such as the number of
    // bytes that came.
    EXPECT_TRUE(exchange.Fault().starts_with(fault)) << script << ": " << exchange.Fault();
  }
  // The counterpart to the table: the same frame with nothing changed is accepted, so the refusals
  // above come from the changed field.
  host.Play(changed([](Header&) {}));
  Exchange exchange(line);
  EXPECT_EQ(Ask(exchange), State::Replied) << exchange.Fault();
}

TEST(Exchange, WaitsAsLongAsItShould) {
  TestHost host({.script = "56:1 silent"});
  auto line = LineTo(host);
  line.replyTime = 1;
  auto begin = std::chrono::steady_clock::now();
  Exchange exchange(line);
  EXPECT_EQ(Ask(exchange), State::TimedOut);
  // The clock started before connecting, so this proves only that the exchange did not give up too
  // early.
  EXPECT_GE(std::chrono::steady_clock::now() - begin, 1s);

  ASSERT_TRUE(exchange.Connect(0));
  exchange.Send(kSale);
  while (host.Received().size() < 2) std::this_thread::sleep_for(1ms);
  // The limit of 1 second has passed before the first Poll. Poll must therefore look for a reply
  // before it looks at the clock.
  std::this_thread::sleep_for(1200ms);
  EXPECT_EQ(exchange.Poll(), State::Replied) << "a reply that is there counts, also at the last moment";
}

TEST(Exchange, AMessageMayArriveAfterItsUndo) {
  TestHost host({.script = "56:1 slow 1.5\n56:2 lost"});
  auto line = LineTo(host);
  Exchange exchange(line);
  // In the first turn the sale reaches the host 1.5 seconds late, behind its undo; in the second
  // it never does. Both undos name the sale by its number in hex, 65000001, in their body.
  for (int turn = 0; turn < 2; ++turn) {
    ASSERT_TRUE(exchange.Connect(0));
    exchange.Send(kSale);
    std::this_thread::sleep_for(50ms);
    exchange.Close();  // gave up waiting
    ASSERT_EQ(Ask(exchange, {{Kind::Complete, 131, 7, "00000123", "QZ000001"}, "65000001"}), State::Replied);
    EXPECT_EQ(exchange.Reply().header.result, "00");
  }
  // Waits 10 seconds at most for the late sale. If it never comes, the check of the size fails and
  // the test does not hang.
  for (int i = 0; i < 1000 && host.Received().size() < 3; ++i) std::this_thread::sleep_for(10ms);
  auto received = host.Received();
  ASSERT_EQ(received.size(), 3u);
  EXPECT_EQ(received[0].header.code, 131);
  EXPECT_EQ(received[2].header.code, 56) << "late, and refused: the other one never came";
  // The number is that of the sale in decimal: 0x65000001 is 1694498817.
  EXPECT_EQ(host.Ledger(), "000000;0;1694498817;undone\n");
}

// A program at 127.0.0.9 that never answers; `callers` may wait for it
static int Silent(sockaddr_in& name, int port, int callers) {
  int silent = socket(AF_INET, SOCK_STREAM, 0);
  name = {AF_INET, htons(std::uint16_t(port)), {}, {}};
  inet_pton(AF_INET, "127.0.0.9", &name.sin_addr);
  EXPECT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&name), sizeof name), 0);
  // Nobody calls accept. The system itself completes connections until the queue is full, so a
  // caller within it is connected but gets no reply, and one beyond it gets no connection.
  listen(silent, callers);
  return silent;
}

TEST(Exchange, LeavesAnAddressThatTakesTheCallAndStaysSilent) {
  TestHost host;
  auto line = LineTo(host);
  sockaddr_in name;
  int silent = Silent(name, line.port, 9);
  // Both addresses share `line.port`, which is why the silent program listens on the same port at
  // another loopback address.
  line.addresses = {"127.0.0.9", "127.0.0.1", ""};
  line.replyTime = line.ownTime = 1;
  Exchange exchange(line);
  EXPECT_EQ(Ask(exchange), State::TimedOut);
  line.replyTime = 20;
  EXPECT_EQ(Ask(exchange), State::Replied);
  ASSERT_TRUE(exchange.Connect(0));  // the undo that is owed there
  exchange.Send({{Kind::Complete, 131, 7, "00000123", "QZ000001"}, "65000001"});
  // Address 0 has just taken a call again, yet 1 stays the first to try: a connection without a
  // reply does not win the place back.
  EXPECT_EQ(exchange.ConnectAny(), 1);
  close(silent);
}

TEST(Exchange, FindsTheAddressThatAnswers) {
  TestHost host;
  auto line = LineTo(host);
  sockaddr_in name;
  int dead = Silent(name, line.port, 0);  // whoever connects hears nothing, as from a machine that is switched off
  // Fills the queue of the silent program, so that the exchange's own attempt is left hanging
  // until `connectTime` is over.
  int first = socket(AF_INET, SOCK_STREAM, 0);
  ASSERT_EQ(connect(first, reinterpret_cast<sockaddr*>(&name), sizeof name), 0);

  // The empty address in the middle is skipped but keeps its number, so the one that answers is 2.
  line.addresses = {"127.0.0.9", "", "127.0.0.1"};
  line.connectTime = 1;
  // Static, because UseWait takes a plain function pointer and the lambda can capture nothing.
  static int waits = 0;
  UseWait([] {
    if (++waits == 1) throw 1;  // a fault on the screen does not end the exchange
  });
  Exchange exchange(line);
  EXPECT_EQ(exchange.ConnectAny(), 2);
  int forTheDeadOne = std::exchange(waits, 0);
  EXPECT_GT(forTheDeadOne, 1) << "the screen lives meanwhile";
  EXPECT_EQ(exchange.ConnectAny(), 2);
  EXPECT_EQ(waits, 0) << "the one that worked last comes first";
  // The wait function belongs to the whole process and would otherwise stay in use for later
  // tests.
  UseWait(nullptr);
  close(first);
  close(dead);

  // Names under .invalid are reserved and never resolve, so this covers a failed lookup beside a
  // port that nobody is expected to listen on.
  line.addresses = {"127.0.0.1", "no such name.invalid", ""};
  line.port = 1;
  EXPECT_EQ(exchange.ConnectAny(), -1);
  EXPECT_FALSE(exchange.Connect(7));
}
