// The settlement between a POS, a host and a disk in memory. Each road is walked once for every step of it, ends there,
// and starts again: afterwards the host holds what the POS was told.
#include "hostlink/settlement.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <ctime>
#include <functional>
#include <memory>
#include <span>

#include "hostlink/memory_disk.h"
#include "hostlink/test_host/host_rules.h"

using namespace hostlink;

namespace {

const std::string kFolder = "/shop/", kAnswer = "/pos/answer.txt", kOtherAnswer = "/other/answer.txt",
                  kStore = "00001234", kTerminal = "PDV00001";

enum class Role { Covered, GivenUp, Confirmed };  // by an answer, by nobody, or by the module itself
enum class Way { There, Lost, ReplyLost, Late };  // what becomes of a message

struct Request {                           // as the POS remembers it
  bool approved = false, refused = false;  // the answer that it has read
  std::string reference;                   // in it
  std::optional<bool> word;                // that it has settled on
  bool acknowledged = false;               // by a status file
  std::uint32_t boot = 0;                  // in which it was answered
  bool mayBeRead = false;                  // the power was cut, so nobody but the POS can know
};
struct Sold {
  std::uint32_t number;
  std::size_t request;
  Role role;
};

struct Client;
struct Shop;
struct ShopDisk : MemoryDisk {
  explicit ShopDisk(Shop& s);
  void Rename(const std::string& from, const std::string& to) override;
  Shop& shop;
};

struct Shop {  // what outlives the process
  Steps steps;
  ShopDisk disk{*this};
  HostRules host;
  std::uint32_t boot = 1;
  std::vector<Request> requests;
  std::vector<Sold> sold;
  std::vector<Message> late;
  bool hostIsSilent = false;
  bool answerIsLocked = false;  // no file can be put into its place
  bool posIsQuick = false;      // and takes an answer before anything else can happen
  std::string faults;           // that need a person
  std::unique_ptr<Client> client;

  void Start();
  void TakeAnswer();
  void Word(std::size_t request, bool confirm);
  void ComeToRest();
  std::size_t Lying();
  std::string Disagreement();
};

ShopDisk::ShopDisk(Shop& s) : MemoryDisk(s.steps), shop(s) {}
void ShopDisk::Rename(const std::string& from, const std::string& to) {
  if (to == kAnswer && shop.answerIsLocked) throw std::system_error(EACCES, std::generic_category(), to);
  MemoryDisk::Rename(from, to);
  if (to == kAnswer && shop.posIsQuick) shop.TakeAnswer();
}

// The rest of the library, as short as it can be
struct Client : HostLine, Surroundings {
  explicit Client(Shop& s) : shop(s), settlement(shop.disk, *this, *this) {
    started = settlement.Start({kFolder, {kAnswer, kOtherAnswer}, Key{1, 2, 3}, true, shop.boot});
  }

  bool NewRequest() {
    if (auto lying = shop.Lying(); lying < shop.requests.size())
      shop.requests[lying].mayBeRead = shop.requests[lying].boot != shop.boot;
    shop.requests.emplace_back();
    if (!settlement.TakeBack(kAnswer)) return false;
    settlement.NewRequest();
    settlement.DeliverOwed();
    return true;
  }
  bool Sell(Role role = Role::Covered, Way way = Way::There, int address = 0) {
    if (settlement.KeepEarlier() != 0) return false;
    Transaction transaction{address, 56, settlement.NextNumber(), kStore, kTerminal, host};
    if (transaction.number == 0 || settlement.Open(transaction) != 0) return false;
    shop.sold.push_back({transaction.number, shop.requests.size() - 1, role});
    Message message{{Kind::Hold, 56, transaction.number, kStore, kTerminal}, "0299"};
    shop.steps.Next();
    if (way == Way::Late) shop.late.push_back(message);
    std::optional<Message> sent;
    if (way == Way::There || way == Way::ReplyLost) sent = shop.host.Answer(message);
    shop.steps.Next();
    if (way != Way::There) return settlement.NotReplied(), false;
    bool approved = sent->header.result == "00";
    settlement.Replied(sent->header.kind == Kind::Held, approved);
    return approved;
  }
  int Answer(bool approved, bool again = false) {
    approved = approved && !settlement.NothingSold();
    shop.requests.back().boot = shop.boot;
    auto text = [&](const std::string& r) {
      return "001-000 = " + std::to_string(shop.requests.size() - 1) + "\r\n009-000 = " + (approved ? "00" : "FF") +
             "\r\n" + (r.empty() ? "" : "027-000 = " + r + "\r\n") + "999-999 = 0\r\n";
    };
    if (!approved) return settlement.Refuse(kAnswer, text);
    int result = settlement.Approve(kAnswer, text, reference);
    return result == 0 || again ? result : Answer(true, true);  // card modules answer twice
  }

  // HostLine: a reply comes with the second poll
  bool IsFormer(const Transaction& sale) { return sale.host < host; }
  int PlaceOf(const Transaction& sale) override {
    return IsFormer(sale) ? -1 : sale.host == secondHost ? 1 : sale.address;
  }
  void Send(const Transaction& sale, const Message& message, bool settles) override {
    shop.steps.Next();
    waiting = true;
    notices.push_back(message.header.code);
    state = State::Silent;
    if (shop.hostIsSilent || sale.host == secondHost) return;
    bool inItsPlace = formerIsSilent && IsFormer(sale);  // another one answers
    bool good = (!inItsPlace || formerHasMoved) && shop.host.Answer(message).header.result == "00";
    good &= !inItsPlace || message.header.code == kConfirmation;
    state = good ? State::Good : inItsPlace && !settles ? State::Unsure : State::Refused;
  }
  State Poll() override {
    if (hangs || std::exchange(waiting, false)) return State::Waiting;
    shop.steps.Next();
    return state;
  }
  void Close() override {}

  // Surroundings
  std::string Data() override { return std::string("a\0b\0c", 5); }
  void SetReference(const std::string& r) override { reference = r; }
  void Undone(const std::string& r) override { undone.push_back(r); }
  void Audit(char type, const std::string& text) override {
    if (type == '4') shop.faults += text + "\n";
  }
  void Wait() override {
    ++waits;
    if (meanwhile) meanwhile();
  }
  Clock::time_point Time() override { return time; }

  Shop& shop;
  Settlement settlement;
  bool started = false, waiting = false, hangs = false;
  int waits = 0;
  std::function<void()> meanwhile;
  State state = State::Silent;
  std::vector<int> notices;
  std::uint8_t host = 1;        // the shop's of today
  std::uint8_t secondHost = 0;  // of today, which is silent
  bool formerIsSilent = false;  // and the one of today answers in its place
  bool formerHasMoved = false;  // it is the same one
  std::string reference;
  std::vector<std::string> undone;
  Clock::time_point time{std::chrono::hours(1)};
};
void Shop::Start() { client = std::make_unique<Client>(*this); }

// ---- the POS

std::string Line(const std::string& answer, const std::string& name) {
  auto from = answer.find(name + " = ");
  return from == answer.npos ? "" : answer.substr(from + 10, answer.find('\r', from) - from - 10);
}
void Shop::TakeAnswer() {
  auto answer = disk.Take(kAnswer).value_or("");
  if (answer.empty()) return;
  auto& request = requests.at(std::stoul(Line(answer, "001-000")));
  bool approved = Line(answer, "009-000") == "00";
  (approved ? request.approved : request.refused) = true;
  request.reference = Line(answer, "027-000");
}
void Shop::Word(std::size_t index, bool confirm) {
  auto& request = requests.at(index);
  if (request.reference.empty()) return;
  request.word = confirm;
  steps.Next();
  client->settlement.Word(confirm, request.reference, [&] {
    steps.Next();
    request.acknowledged = true;
  });
}

// ---- what must hold

void Shop::ComeToRest() {
  disk.refusesFrom = 0;
  hostIsSilent = false;
  for (std::size_t i = 0; i < requests.size(); ++i)
    if (requests[i].word && !requests[i].acknowledged) Word(i, *requests[i].word);
  for (auto& message : std::exchange(late, {})) host.Answer(message);
  client->time += std::chrono::minutes(61);
  client->settlement.NewRequest();
  client->settlement.DeliverOwed();
}

std::size_t Shop::Lying() {  // the request whose approved answer waits for the POS
  auto answer = disk.Read(kAnswer).value_or("");
  return Line(answer, "009-000") == "00" ? std::stoul(Line(answer, "001-000")) : requests.size();
}

std::string Shop::Disagreement() {
  for (auto& sale : sold) {
    auto* entry = host.ledger.Find({.store = kStore, .terminal = kTerminal}, sale.number);
    bool gone = !entry || entry->state == Ledger::State::Undone;
    bool confirmed = entry && entry->state == Ledger::State::Confirmed;
    auto& request = requests[sale.request];
    bool told = request.approved || request.mayBeRead || Lying() == sale.request;
    bool good = sale.role == Role::GivenUp     ? gone
                : sale.role == Role::Confirmed ? gone || confirmed
                : request.refused              ? gone
                : request.word                 ? request.acknowledged && (*request.word ? confirmed : gone)
                : told                         ? !gone && !confirmed
                                               : gone;
    if (good) continue;
    return "sale " + std::to_string(&sale - sold.data()) + " is " +
           (!entry         ? "unknown"
               : confirmed ? "confirmed"
               : gone      ? "undone"
                           : "open") +
           " and the POS " +
           (request.word ? (*request.word ? "said CNF" : "said NCN")
               : told    ? "was told of it"
                         : "was not told of it");
  }
  return {};
}

// ---- how a process ends, and what comes after

struct End {  // killed, or by a power cut after which the new names of a folder are there or not
  const char* name;
  bool power, programNames, answerNames;
};
const End kEnds[] = {{"Killed", false, true, true}, {"PowerCut", true, false, false},
    {"PowerCutAllNamesKept", true, true, true}, {"PowerCutProgramNamesKept", true, true, false},
    {"PowerCutAnswerNamesKept", true, false, true}};

void EndProcess(Shop& shop, const End& end) {
  shop.client.reset();
  if (!end.power) return;
  ++shop.boot;
  shop.disk.CutPower([&](auto& folder) { return folder == kFolder ? end.programNames : end.answerNames; });
}

using Road = std::function<void(Shop&)>;

// Runs `work` in a new process; false when that ends at step `last`.
bool Lives(Shop& shop, int last, const Road& work) {
  shop.steps.last = last;
  try {
    shop.Start();
    work(shop);
  } catch (ProcessEnds) {
    return false;
  }
  shop.steps.last = 0;
  return true;
}

// `asksAnew`: the POS has lost its patience and does not read what still lies there for it
void ExpectAgreement(Shop& shop, bool asksAnew, const std::string& where) {
  shop.ComeToRest();
  ASSERT_EQ(shop.Disagreement(), "") << where;
  if (asksAnew) {
    shop.client->NewRequest();
    shop.client->Answer(shop.client->Sell());
    shop.ComeToRest();
    ASSERT_EQ(shop.Disagreement(), "") << where << ", then another sale";
  }
  shop.TakeAnswer();
  for (std::size_t i = 0; i < shop.requests.size(); ++i)
    if (!shop.requests[i].word) shop.Word(i, true);
  shop.ComeToRest();
  ASSERT_EQ(shop.Disagreement(), "") << where << ", then the POS's word";
}

int LengthOf(const Road& road) {
  Shop shop;
  Lives(shop, 0, road);
  int length = shop.steps.count;
  ExpectAgreement(shop, false, "without an end");
  EXPECT_EQ(shop.faults, "");
  return length;
}

// ---- the roads

void Sale(Shop& shop, bool confirm) {
  shop.client->NewRequest();
  shop.client->Answer(shop.client->Sell());
  shop.TakeAnswer();
  shop.Word(0, confirm);
}
const std::pair<const char*, Road> kRoads[] = {
    {"Confirmed", [](Shop& shop) { Sale(shop, true); }},
    {"Undone", [](Shop& shop) { Sale(shop, false); }},
    {"QuickPos",
        [](Shop& shop) {
          shop.posIsQuick = true;
          Sale(shop, true);
        }},
    {"NeverRead",  // the next request takes the answer back
        [](Shop& shop) {
          shop.client->NewRequest();
          shop.client->Answer(shop.client->Sell());
          shop.client->NewRequest();
          shop.client->Answer(false);
        }},
    {"ReplyLost",
        [](Shop& shop) {
          shop.client->NewRequest();
          shop.client->Answer(shop.client->Sell(Role::Covered, Way::ReplyLost));
        }},
    {"SilentHost",  // and the sale reaches it long after its undo
        [](Shop& shop) {
          shop.client->NewRequest();
          shop.hostIsSilent = true;
          shop.client->Answer(shop.client->Sell(Role::Covered, Way::Late));
          shop.client->NewRequest();
          EXPECT_FALSE(shop.client->Sell()) << "the undo before was not delivered";
          shop.client->Answer(false);
        }},
    {"AtAnotherHost",  // while the former one is silent, which is owed an undo
        [](Shop& shop) {
          auto& client = *shop.client;
          client.NewRequest();
          shop.hostIsSilent = true;
          client.Answer(client.Sell(Role::Covered, Way::ReplyLost));
          client.host = 2;
          client.NewRequest();
          shop.hostIsSilent = false;
          client.Answer(client.Sell());
          shop.TakeAnswer();
          shop.Word(1, true);
        }},
    {"TopUpAndCard",  // the answer covers both
        [](Shop& shop) {
          auto& client = *shop.client;
          client.NewRequest();
          bool sold = client.Sell();
          client.settlement.Keep();
          int part = client.settlement.BeginPart();
          sold = sold && client.Sell(Role::Covered, Way::There, 1);
          sold = client.settlement.EndPart(part, sold) == 0 && sold;
          client.Answer(sold);
          shop.TakeAnswer();
          shop.Word(0, true);
        }},
    {"TopUpPaidInCash",  // after a card that was approved and given up, and one that the chip refused
        [](Shop& shop) {
          auto& client = *shop.client;
          client.NewRequest();
          bool sold = client.Sell();
          client.settlement.Keep();
          int part = client.settlement.BeginPart();
          client.Sell(Role::GivenUp);
          client.settlement.EndPart(part, true);
          shop.hostIsSilent = true;
          client.settlement.EndPart(part, false);
          shop.hostIsSilent = false;
          client.Sell(Role::GivenUp, Way::There, 2);
          client.settlement.Finish(false, client.reference);
          client.settlement.AdviceSent();
          client.Answer(sold);
          shop.TakeAnswer();
          shop.Word(0, true);
        }},
    {"OneInPlaceOfAnother",
        [](Shop& shop) {
          auto& client = *shop.client;
          client.NewRequest();
          client.Sell(Role::GivenUp);
          client.settlement.Keep();
          client.settlement.Finish(false, client.reference);
          client.Answer(client.Sell());
          shop.TakeAnswer();
          shop.Word(0, true);
        }},
    {"ConfirmedByTheModule",
        [](Shop& shop) {
          auto& client = *shop.client;
          client.NewRequest();
          client.Sell(Role::Confirmed);
          client.settlement.Keep();
          client.Sell(Role::Confirmed);
          client.settlement.Finish(true, "");
          client.settlement.Finish(true, "");
          client.Answer(false);
        }},
    {"RefusedByTheChip",  // and the module believes that it has sold
        [](Shop& shop) {
          auto& client = *shop.client;
          client.NewRequest();
          client.Sell(Role::GivenUp);
          client.settlement.Finish(false, "");
          client.settlement.AdviceSent();
          client.Answer(true);
          shop.TakeAnswer();
          EXPECT_FALSE(shop.requests[0].approved);
        }},
};

struct Case {
  std::string name;
  Road road;
  End end;
};
void PrintTo(const Case& tried, std::ostream* out) { *out << tried.name; }
std::vector<Case> Cases(std::initializer_list<std::string> names = {}, std::size_t ends = std::size(kEnds)) {
  std::vector<Case> cases;
  for (auto& [name, road] : kRoads)
    for (auto& end : std::span(kEnds).first(ends))
      if (names.size() == 0 || std::ranges::count(names, name))
        cases.push_back({std::string(name) + "_" + end.name, road, end});
  return cases;
}
auto NameOf = [](auto& info) { return info.param.name; };

class AnyStep : public testing::TestWithParam<Case> {};
TEST_P(AnyStep, HostAndPosAgree) {
  auto& [name, road, end] = GetParam();
  for (int last = 1, length = LengthOf(road); last <= length; ++last)
    for (bool asksAnew : {false, true}) {
      Shop shop;
      ASSERT_FALSE(Lives(shop, last, road));
      EndProcess(shop, end);
      Lives(shop, 0, [](Shop&) {});
      ASSERT_NO_FATAL_FAILURE(ExpectAgreement(shop, asksAnew, "end at step " + std::to_string(last)));
      ASSERT_EQ(shop.faults, "") << "end at step " << last;
    }
}
INSTANTIATE_TEST_SUITE_P(Settlement, AnyStep, testing::ValuesIn(Cases()), NameOf);

// The next start, and what it delivers, ends as well.
class AnyTwoSteps : public testing::TestWithParam<Case> {};
TEST_P(AnyTwoSteps, HostAndPosAgree) {
  auto& [name, road, end] = GetParam();
  for (int last = 1, length = LengthOf(road); last <= length; ++last)
    for (int second = 1, ended = 1; ended; ++second) {
      Shop shop;
      Lives(shop, last, road);
      EndProcess(shop, end);
      ended = !Lives(shop, shop.steps.count + second, [](Shop& s) { s.ComeToRest(); });
      if (ended) EndProcess(shop, kEnds[std::size_t(last + second) % std::size(kEnds)]);
      Lives(shop, 0, [](Shop&) {});
      auto where = "ends at step " + std::to_string(last) + " and " + std::to_string(second) + " later";
      ASSERT_NO_FATAL_FAILURE(ExpectAgreement(shop, second % 2, where));
      ASSERT_EQ(shop.faults, "") << where;
    }
}
INSTANTIATE_TEST_SUITE_P(Settlement, AnyTwoSteps, testing::ValuesIn(Cases({"QuickPos", "NeverRead"})), NameOf);

// The disk refuses one step or many. The process ends some steps `later`, at the latest with the road; 0: it lives on.
class AnyRefusal : public testing::TestWithParam<Case> {};
TEST_P(AnyRefusal, HostAndPosAgree) {
  auto& [name, road, end] = GetParam();
  for (int refused = 1, length = LengthOf(road); refused <= length; ++refused)
    for (auto& [times, folder] : {std::pair(1, ""), std::pair(1000, ""), std::pair(1000, kFolder.c_str())})
      for (bool visible : {false, true})
        for (int later : {0, 1, 4, 1000}) {
          if (later == 0 && end.power) continue;
          Shop shop;
          shop.disk.refusesFrom = refused;
          shop.disk.refusesTo = refused + times - 1;
          shop.disk.refusesIn = folder;
          shop.disk.visible = visible;
          if (!Lives(shop, later ? refused + later : 0, road) || later) EndProcess(shop, end);
          shop.disk.refusesFrom = 0;
          if (!shop.client) Lives(shop, 0, [](Shop&) {});
          auto where = "refused " + std::to_string(times) + " times in /" + folder + " from step " +
                       std::to_string(refused) + (visible ? ", visible" : "") + ", end " + std::to_string(later) +
                       " later";
          ASSERT_NO_FATAL_FAILURE(ExpectAgreement(shop, later % 2, where));
          ASSERT_EQ(shop.faults.find("host"), std::string::npos) << where << shop.faults;
        }
}
INSTANTIATE_TEST_SUITE_P(Settlement, AnyRefusal,
    testing::ValuesIn(Cases({"Confirmed", "NeverRead", "TopUpPaidInCash", "RefusedByTheChip"}, 3)), NameOf);

// ---- one thing at a time

class SettlementTest : public testing::Test {
 protected:
  static constexpr int kWeekend = 60 * 3600;  // seconds
  SettlementTest() { Restart(); }
  void Restart(bool power = false) {
    EndProcess(shop, kEnds[power]);
    shop.Start();
  }
  // An approved sale that the POS has read; gives its reference
  std::string Told(int address = 0) {
    shop.client->NewRequest();
    EXPECT_EQ(shop.client->Answer(shop.client->Sell(Role::Covered, Way::There, address)), 0);
    shop.TakeAnswer();
    return shop.requests.back().reference;
  }
  // The reply to a sale is lost, and the host is silent from then on
  void OweAnUndo() {
    shop.client->NewRequest();
    shop.hostIsSilent = true;
    shop.client->Sell(Role::Covered, Way::ReplyLost);
    shop.client->Answer(false);
  }
  int Say(bool confirm, const std::string& references) {  // 1: with a status file
    int status = 0;
    shop.client->settlement.Word(confirm, references, [&] { ++status; });
    return status;
  }
  std::string StateOf(std::size_t sale) {
    auto* entry = shop.host.ledger.Find({.store = kStore, .terminal = kTerminal}, shop.sold.at(sale).number);
    return !entry ? "unknown" : std::array{"open", "confirmed", "undone"}[std::size_t(entry->state)];
  }
  void Age(int seconds) {  // all records
    const auto file = kFolder + "KalvorConf.bin";
    const Key key{1, 2, 3};
    Ring ring;
    ASSERT_TRUE(Unpack(key, *shop.disk.Read(file), ring));
    for (auto& record : ring.slots)
      if (record.state != Slot::Free) record.time -= std::uint32_t(seconds);
    Store(shop.disk, file, Pack(key, ring));
    Restart();
  }
  void Idle(int ticks) {
    while (ticks-- > 0) shop.client->settlement.IdleStep();
  }
  Shop shop;
};

TEST_F(SettlementTest, WordIsFinal) {
  auto first = Told(), second = Told();
  EXPECT_EQ(Say(true, first), 1);
  EXPECT_EQ(Say(true, first), 1) << "repeated: the status file got lost";
  EXPECT_EQ(Say(false, first), 0) << "too late";
  Restart();
  EXPECT_EQ(Say(false, second), 1) << "of a request from before the restart";
  EXPECT_EQ(Say(true, second), 0);
  EXPECT_EQ(StateOf(0), "confirmed");
  EXPECT_EQ(StateOf(1), "undone");
  for (int more = 0; more < 20; ++more) Say(true, Told());
  EXPECT_EQ(Say(true, "07ABCDEF0123456789"), 1) << "what has left the ring was confirmed";
  EXPECT_EQ(Say(false, "07ABCDEF0123456789"), 0);
}
// The POS still has its word to say when a technician sets the till up in a new folder, goes back to a copy, or finds
// the journal damaged. As "done" nobody would ever tell the host.
TEST_F(SettlementTest, AFolderDoesNotVouchForASaleThatItNeverMade) {
  const auto file = kFolder + "KalvorConf.bin";
  for (std::string found : {"new", "damaged", "old"}) {
    for (int i = 0; found == "old" && i <= kSlots; ++i) Say(true, Told());
    auto copy = shop.disk.Read(file).value_or("");
    auto reference = Told();
    auto sale = shop.sold.size() - 1;
    if (found == "new")
      shop.disk.Take(file);
    else
      Store(shop.disk, file, found == "old" ? copy : found);
    Restart();
    for (int i = 0; i < 200; ++i) shop.client->settlement.NextNumber();  // as if this took as long as it does in a shop
    EXPECT_EQ(Say(true, reference), 0) << found;
    EXPECT_NE(Told(), "");
    EXPECT_EQ(Say(true, reference), 0) << found << ", and another sale has its place";
    EXPECT_EQ(StateOf(sale), "open");
  }
}

// The host books no second sale under the same number, and answers what it said to the first one. So a copy of the
// folder that is put back must begin behind all that were used since.
TEST_F(SettlementTest, NumbersDoNotRunAheadOfTheClock) {
  std::uint32_t number = 0;
  for (int starts = 0; starts < 3; ++starts) {
    Restart();
    number = shop.client->settlement.NextNumber();
  }
  EXPECT_LT(number, std::time(nullptr) + 60);
}

// The client was killed before an answer had its name, and is started again while that POS is off with its folders.
TEST_F(SettlementTest, TheFirstPosSellsWhileTheSecondOneIsOff) {
  auto& client = *shop.client;
  client.NewRequest();
  client.Sell();
  auto text = [](auto& reference) { return "027-000 = " + reference + "\r\n"; };
  EXPECT_EQ(client.settlement.Approve(kOtherAnswer, text, client.reference), 0);
  shop.disk.Rename(kOtherAnswer, kOtherAnswer + ".~00");
  shop.disk.refusesFrom = 1;
  shop.disk.refusesTo = 1 << 30;
  shop.disk.refusesIn = FolderOf(kOtherAnswer);
  Restart();
  EXPECT_TRUE(shop.client->started);
  EXPECT_NE(Told(), "");
  Idle(10);
  EXPECT_EQ(StateOf(0), "open");
  shop.disk.refusesFrom = 0;
  Idle(10);
  EXPECT_EQ(StateOf(0) + StateOf(1), "undoneopen");
}

// A column too narrow for the reference, or a number of the POS's own: as "done" the POS would never notice it.
TEST_F(SettlementTest, AWordAboutWhatIsNoReferenceIsRefused) {
  auto reference = Told();
  for (auto& wrong : {reference.substr(0, 15), std::string("000001"), "20" + reference.substr(2), reference + "0",
           reference.substr(0, 17) + "x", std::string()})
    EXPECT_EQ(Say(true, wrong), 0) << wrong;
  EXPECT_EQ(Say(true, reference + "; 000001"), 0);
  EXPECT_EQ(StateOf(0), "confirmed") << "what is clear in a list is carried out";
}

// The client goes on with a payment after a word that is only owed to the host, and would do so at each repetition.
TEST_F(SettlementTest, AWordThatIsNotKeptDoesNotLookOwed) {
  auto reference = Told();
  shop.disk.refusesFrom = 1;
  shop.disk.refusesTo = 1'000'000;
  EXPECT_EQ(shop.client->settlement.Word(true, reference, [] { ADD_FAILURE() << "a status file"; }), -200);
  shop.disk.refusesFrom = 0;
  EXPECT_EQ(Say(true, reference), 1);
  EXPECT_EQ(StateOf(0), "confirmed");
}

// The next sale waits for the undo, not for the confirmation.
TEST_F(SettlementTest, AnUndoComesBeforeAConfirmation) {
  auto& client = *shop.client;
  auto reference = Told();
  OweAnUndo();
  EXPECT_EQ(Say(true, reference), 1);
  shop.hostIsSilent = false;
  client.time += std::chrono::minutes(2);
  client.notices.clear();
  client.settlement.DeliverOwed();
  EXPECT_EQ(client.notices, (std::vector<int>{2, 130}));
}

TEST_F(SettlementTest, ListOfReferencesGetsOneStatus) {
  auto list = Told() + ";" + Told() + ";" + Told();
  EXPECT_EQ(Say(false, list), 1);
  for (std::size_t sale : {0, 1, 2}) EXPECT_EQ(StateOf(sale), "undone");
  auto other = Told();
  EXPECT_EQ(Say(true, other + ";" + list), 0) << "one of them cannot be had any more";
  EXPECT_EQ(StateOf(3), "confirmed");
}

TEST_F(SettlementTest, ARepeatedWordIsKnownAlsoAfterTheClockWasSetBack) {
  for (int i = 0; i < kSlots; ++i) Say(false, Told());
  Age(-1'000'000);
  auto undone = Told();
  Say(false, undone);
  Told();
  EXPECT_EQ(Say(false, undone), 1);
  EXPECT_EQ(Say(true, undone), 0);
}

TEST_F(SettlementTest, OldestSaleWithoutAWordStandsWhenTheRingIsFull) {
  auto first = Told();
  for (int i = 1; i < kSlots; ++i) Told();
  EXPECT_EQ(StateOf(0), "open");
  Told();
  EXPECT_EQ(StateOf(0), "confirmed");
  EXPECT_EQ(StateOf(1), "open");
  EXPECT_EQ(Say(false, first), 0);
  shop.hostIsSilent = true;
  shop.client->NewRequest();
  EXPECT_FALSE(shop.client->Sell()) << "there is no room for its record";
}

// All records are the second host's, which is off now, so the second card of a purchase finds no room at the first one.
TEST_F(SettlementTest, ASaleWithoutRoomLeavesThePosItsWordOnTheOneBefore) {
  auto& client = *shop.client;
  client.host = 2;
  for (int i = 1; i < kSlots; ++i) Told();
  auto firstCard = Told();
  client.host = 1;
  client.secondHost = 2;
  client.NewRequest();
  EXPECT_FALSE(client.Sell());
  client.Answer(false);
  EXPECT_EQ(Say(false, firstCard), 1);
}

// A technician has put it first, since the other one is off. That one was owed something by then.
TEST_F(SettlementTest, AHostDoesNotWaitForTheOneWhosePlaceItHas) {
  auto& client = *shop.client;
  client.host = 2;
  auto former = Told();
  client.host = 1;
  client.secondHost = 2;
  EXPECT_EQ(Say(true, former) + Say(true, Told()), 2);
  EXPECT_EQ(StateOf(0) + StateOf(1), "openconfirmed");
}

// The shop has had two others in the same place, and only the first one is off.
TEST_F(SettlementTest, AFormerHostDoesNotWaitForAnother) {
  auto& client = *shop.client;
  auto first = Told();
  client.host = 2;
  auto second = Told();
  client.host = 3;
  client.secondHost = 1;
  EXPECT_EQ(Say(true, first) + Say(true, second), 2);
  EXPECT_EQ(StateOf(0) + StateOf(1), "openconfirmed");
}

// Two hosts have moved, and what they undo there is tried again each hour.
TEST_F(SettlementTest, AConfirmationHasItsTurnBetweenUndosForFormerHosts) {
  auto& client = *shop.client;
  auto other = Told(1);
  client.host = 2;
  auto undone = Told(), confirmed = Told();
  client.host = 3;
  client.formerIsSilent = client.formerHasMoved = true;
  EXPECT_EQ(Say(false, undone) + Say(false, other) + Say(true, confirmed), 3);
  for (int hours = 0; hours < 5; ++hours) {
    client.time += std::chrono::minutes(61);
    Idle(20);
  }
  EXPECT_EQ(StateOf(2), "confirmed");
}

// Its cards were paid at two hosts, and both have moved since. Other undos for them were not tried at the same minute.
TEST_F(SettlementTest, APurchaseAtTwoFormerHostsHasItsTurn) {
  auto& client = *shop.client;
  auto first = Told();
  client.NewRequest();
  client.Sell();
  client.host = 2;
  EXPECT_EQ(client.Answer(client.Sell()), 0);
  shop.TakeAnswer();
  auto atBoth = shop.requests.back().reference, second = Told();
  client.host = 3;
  client.formerIsSilent = client.formerHasMoved = true;
  EXPECT_EQ(Say(false, first), 1);
  client.time += std::chrono::minutes(5);
  EXPECT_EQ(Say(false, second) + Say(true, atBoth), 2);
  for (int minutes = 0; minutes < 5 * 60; ++minutes) {
    client.time += std::chrono::minutes(1);
    Idle(5);
  }
  EXPECT_EQ(StateOf(1) + StateOf(2), "confirmedconfirmed");
}

// One POS hangs before it reads "approved", and the other one sells on without giving its word.
TEST_F(SettlementTest, WhatNobodyHasReadIsUndoneWhenTheRingIsFull) {
  auto& client = *shop.client;
  client.NewRequest();
  client.Sell();
  auto text = [](auto& reference) { return "027-000 = " + reference + "\r\n"; };
  EXPECT_EQ(client.settlement.Approve(kOtherAnswer, text, client.reference), 0);
  for (int i = 1; i < kSlots; ++i) Told();
  EXPECT_EQ(StateOf(0), "open");
  Told();
  EXPECT_EQ(StateOf(0) + StateOf(1), "undoneopen");
  EXPECT_FALSE(shop.disk.Read(kOtherAnswer));
  Told();
  EXPECT_EQ(StateOf(1), "confirmed");
}

TEST_F(SettlementTest, AnUndoneSaleIsKnownLongerThanAConfirmedOne) {
  auto undone = Told();
  Say(false, undone);
  for (int i = 0; i < 2 * kSlots; ++i) Say(true, Told());
  EXPECT_EQ(Say(true, undone), 0) << "a status file would say that it is confirmed";
  EXPECT_EQ(Say(false, undone), 1);
}

TEST_F(SettlementTest, SilentHostIsLeftAloneForAMinute) {
  shop.client->NewRequest();
  shop.hostIsSilent = true;
  auto& notices = shop.client->notices;
  EXPECT_FALSE(shop.client->Sell(Role::Covered, Way::ReplyLost));
  EXPECT_EQ(notices, std::vector{2}) << "the undo is sent at once";
  shop.client->Answer(false);
  Idle(100);
  EXPECT_EQ(notices.size(), 1u);
  shop.hostIsSilent = false;
  shop.client->time += std::chrono::seconds(61);
  Idle(1);
  EXPECT_EQ(notices.size(), 2u);
  EXPECT_EQ(StateOf(0), "undone");
  Idle(100);
  EXPECT_EQ(notices.size(), 2u);
  EXPECT_EQ(shop.client->waits, 1) << "idle steps do not wait";
}

// The shop has another host now, and the first one is still owed an undo.
TEST_F(SettlementTest, ASaleDoesNotWaitForAFormerHost) {
  auto& client = *shop.client;
  OweAnUndo();
  client.host = 2;
  EXPECT_EQ(client.settlement.DeliverOwed(), 1) << "the technician is told";
  shop.hostIsSilent = false;
  EXPECT_NE(Told(), "");
  EXPECT_EQ(StateOf(0) + StateOf(1), "openopen");
  client.time += std::chrono::hours(2);
  Idle(10);
  EXPECT_EQ(StateOf(0) + StateOf(1), "undoneopen");
  EXPECT_EQ(client.settlement.DeliverOwed(), 0);
}

// It was refused on Saturday, and the former host, which holds it, is just being started on Monday. The one of today
// undoes it without knowing it.
TEST_F(SettlementTest, AnOldUndoWaitsForItsHost) {
  auto& client = *shop.client;
  client.NewRequest();
  client.Sell();
  client.settlement.Keep();
  shop.hostIsSilent = true;
  client.Answer(false);
  shop.hostIsSilent = false;
  Age(kWeekend);
  shop.client->host = 2;
  shop.client->formerIsSilent = true;
  EXPECT_EQ(shop.client->settlement.DeliverOwed(), 1);
  EXPECT_EQ(StateOf(0), "open");
}

// Only its second card was paid at the host of today, which has answered and is not to be left alone.
TEST_F(SettlementTest, AHostOfTodayDoesNotWaitForAFormerOne) {
  auto& client = *shop.client;
  client.NewRequest();
  client.Sell();
  client.host = 2;
  EXPECT_EQ(client.Answer(client.Sell()), 0);
  shop.TakeAnswer();
  auto next = shop.requests.back().reference;
  auto last = Told();
  client.formerIsSilent = true;
  EXPECT_EQ(Say(false, next) + Say(true, last), 2);
  EXPECT_EQ(StateOf(0) + StateOf(1) + StateOf(2), "openundoneconfirmed");
}

// The same host has another address now. There it confirms only what it holds, so that counts, and an undo does not:
// it is owed for a month, and must not keep the others waiting.
TEST_F(SettlementTest, AHostThatHasMovedHearsOfAllSales) {
  auto& client = *shop.client;
  auto first = Told();
  client.NewRequest();
  client.Sell();
  EXPECT_EQ(client.Answer(client.Sell()), 0);
  shop.TakeAnswer();
  auto twoCards = shop.requests.back().reference, kept = Told();
  client.host = 2;
  client.formerIsSilent = client.formerHasMoved = true;
  EXPECT_EQ(Say(false, first) + Say(false, twoCards) + Say(true, kept), 3);
  Restart();
  shop.client->host = 2;
  shop.client->formerIsSilent = shop.client->formerHasMoved = true;
  for (int times = 0; times < 2; ++times) {
    EXPECT_EQ(shop.client->settlement.DeliverOwed(), 2) << "the undos, though they are carried out";
    shop.client->time += std::chrono::hours(2);
  }
  EXPECT_EQ(StateOf(0) + StateOf(1) + StateOf(2) + StateOf(3), "undoneundoneundoneconfirmed");
}

// The word is new, however old the sale is: on Monday the POS confirms that of Saturday, and the former host is just
// being started. The one of today would refuse to confirm it, and nobody would ever tell the other one.
TEST_F(SettlementTest, AWordOnAnOldSaleWaitsForItsHost) {
  auto sold = Told(), unsold = Told();
  auto& client = *shop.client;
  client.NewRequest();
  client.Sell();
  shop.hostIsSilent = true;
  client.settlement.Finish(true, "");
  shop.hostIsSilent = false;
  Age(kWeekend);
  shop.client->host = 2;
  shop.client->formerIsSilent = true;
  EXPECT_EQ(Say(true, sold) + Say(false, unsold), 2);
  EXPECT_EQ(shop.client->settlement.DeliverOwed(), 3);
  EXPECT_EQ(StateOf(0) + StateOf(1) + StateOf(2), "openopenopen");
}

// The former host replies when the next sale has the journal's place, and the process is killed.
TEST_F(SettlementTest, AReplyToAnUndoThatWasPutByDropsNoOther) {
  auto& client = *shop.client;
  OweAnUndo();
  shop.hostIsSilent = false;
  client.time += std::chrono::seconds(61);
  client.host = 2;
  client.hangs = true;
  client.NewRequest();
  client.hangs = false;
  EXPECT_TRUE(client.Sell());
  Idle(2);
  Restart();
  shop.client->host = 2;
  shop.ComeToRest();
  EXPECT_EQ(StateOf(0) + StateOf(1), "undoneundone");
}

// As many as there are records, and it never comes back.
TEST_F(SettlementTest, WhatAFormerHostIsOwedLeavesRoomForSales) {
  std::vector<std::string> references;
  for (int i = 0; i < kSlots; ++i) references.push_back(Told());
  shop.client->host = 2;
  shop.client->formerIsSilent = true;
  for (auto& reference : references) EXPECT_EQ(Say(true, reference), 1);
  EXPECT_EQ(shop.client->settlement.DeliverOwed(), kSlots);
  auto first = Told(), second = Told();
  EXPECT_EQ(shop.client->settlement.DeliverOwed(), kSlots - 2);
  EXPECT_EQ(Say(false, first) + Say(false, second), 2) << "two cards for one purchase, which the customer gives up";
}

// Not every POS says its word. Then its oldest sales make room, as always.
TEST_F(SettlementTest, AFewDebtsToAFormerHostAreNotInTheWay) {
  auto reference = Told();
  Told();
  shop.client->host = 2;
  shop.client->formerIsSilent = true;
  EXPECT_EQ(Say(true, reference), 1);
  for (int i = 0; i < 2 * kSlots; ++i) Told();
  EXPECT_EQ(shop.client->settlement.DeliverOwed(), 2);
  EXPECT_EQ(StateOf(0) + StateOf(1) + StateOf(2), "openopenconfirmed");
}

// A sale that cannot be made all the same is no reason to give up what a former host is owed.
TEST_F(SettlementTest, WhatAFormerHostIsOwedIsNotGivenUpInVain) {
  auto& client = *shop.client;
  OweAnUndo();
  client.host = 2;
  shop.hostIsSilent = false;
  client.formerIsSilent = true;
  std::vector<std::string> references;
  for (int i = 0; i < kSlots; ++i) references.push_back(Told(1));
  shop.hostIsSilent = true;
  for (auto& reference : references) EXPECT_EQ(Say(true, reference), 1);
  shop.hostIsSilent = false;
  EXPECT_FALSE(client.Sell());
  EXPECT_EQ(StateOf(0), "open");
}

// A technician may confirm his settings while the POS's word is on its way.
TEST_F(SettlementTest, NothingIsCountedWhileItWaitsForTheHost) {
  auto reference = Told();
  int counted = -1;
  shop.client->meanwhile = [&] { counted = shop.client->settlement.DeliverOwed(); };
  Say(true, reference);
  EXPECT_EQ(counted, 0);
}

TEST_F(SettlementTest, ASaleDoesNotWaitLongForWhatAHangingHostIsOwed) {
  auto& client = *shop.client;
  OweAnUndo();
  shop.hostIsSilent = false;
  client.time += std::chrono::seconds(61);
  client.hangs = true;
  client.waits = 0;
  client.meanwhile = [&] { client.hangs = client.waits < 1500; };  // 15 seconds
  client.settlement.NewRequest();
  client.settlement.DeliverOwed();
  EXPECT_LE(client.waits, 200);
  EXPECT_EQ(client.notices.size(), 2u);
  client.hangs = false;
  Idle(1);
  EXPECT_EQ(StateOf(0), "undone") << "the reply is still waited for";
  Idle(100);
  EXPECT_EQ(client.notices.size(), 2u);
}

TEST_F(SettlementTest, RequestCoversEightSales) {
  shop.client->NewRequest();
  for (int i = 0; i < 8; ++i) EXPECT_TRUE(shop.client->Sell());
  EXPECT_FALSE(shop.client->Sell());
  shop.client->Answer(false);
  for (std::size_t i = 0; i < 8; ++i) EXPECT_EQ(StateOf(i), "undone");
}

TEST_F(SettlementTest, RefusalOfTheHostIsLeftToAPerson) {
  auto reference = Told();
  shop.host.ledger.Settle({.store = kStore, .terminal = kTerminal}, shop.sold[0].number, Ledger::State::Undone);
  EXPECT_EQ(Say(true, reference), 1);
  EXPECT_NE(shop.faults.find(std::to_string(shop.sold[0].number)), std::string::npos);
  EXPECT_TRUE(shop.disk.Read(kFolder + "_fectran00.rej"));
  shop.client->notices.clear();
  shop.client->settlement.DeliverOwed();
  EXPECT_TRUE(shop.client->notices.empty());
  EXPECT_NE(Told(), "") << "selling goes on";
}

TEST_F(SettlementTest, DamagedJournalIsPutAside) {
  shop.client->NewRequest();
  shop.client->Sell();
  for (std::string name : {"_dsftran00", "KalvorConf"}) {
    auto file = *shop.disk.Read(kFolder + name + ".bin");
    file[20] ^= 1;
    shop.disk.Write(kFolder + name + ".bin", file);
    Restart();
    EXPECT_TRUE(shop.client->started);
    EXPECT_EQ(shop.disk.Read(kFolder + name + ".bad"), file);
    EXPECT_FALSE(shop.disk.Read(kFolder + name + ".bin"));
    EXPECT_NE(shop.faults.find(name), std::string::npos);
  }
  EXPECT_NE(Told(), "");
}

// Nobody knows any more that the POS has taken the sale back.
TEST_F(SettlementTest, SaleWithADamagedDecisionIsNotConfirmedUnasked) {
  auto reference = Told();
  shop.hostIsSilent = true;
  EXPECT_EQ(Say(false, reference), 1);
  shop.hostIsSilent = false;
  shop.disk.Write(kFolder + "_fectran00.bin", "damaged");
  Restart();
  for (int i = 0; i < kSlots; ++i) Told();
  EXPECT_EQ(StateOf(0) + StateOf(1), "openconfirmed");
  EXPECT_EQ(Say(false, reference), 1);
  EXPECT_EQ(StateOf(0), "undone");
  for (int i = 0; i <= kSlots; ++i) Told();
  EXPECT_EQ(StateOf(kSlots + 1), "confirmed") << "the next one in that place has lost nothing";
}

TEST_F(SettlementTest, NoNumberComesTwice) {
  std::uint32_t last = 0;
  for (int start = 0; start < 3; ++start) {
    for (int i = 0; i < 1100; ++i) {
      auto number = shop.client->settlement.NextNumber();
      ASSERT_GT(number, last);
      last = number;
    }
    Restart(true);
  }
}

// A module may name the sale of an earlier request that it believes pending.
TEST_F(SettlementTest, ModulesWordFindsItsSale) {
  auto& client = *shop.client;
  client.NewRequest();
  EXPECT_EQ(client.settlement.Finish(false, ""), -101);
  client.Sell();
  client.settlement.Keep();
  auto stale = client.reference;
  client.Answer(false);

  auto told = Told();
  client.NewRequest();
  for (int i = 0; i < 3; ++i) {
    client.Sell();
    client.settlement.Keep();
  }
  EXPECT_EQ(client.settlement.Finish(false, stale), -101) << "that one is undone, and means no other";
  EXPECT_EQ(client.settlement.Finish(false, told), -101) << "that is the POS's to decide";
  EXPECT_EQ(client.settlement.Finish(false, client.reference), 0);
  EXPECT_EQ(client.settlement.Finish(false, client.reference), 0) << "the next one before it";
  EXPECT_EQ(StateOf(1) + StateOf(2) + StateOf(3) + StateOf(4), "openopenundoneundone");
  client.Answer(true);
  EXPECT_EQ(StateOf(2), "open");
}

TEST_F(SettlementTest, PartsOfARequest) {
  auto& settlement = shop.client->settlement;
  shop.client->NewRequest();
  shop.client->Sell();  // 0, before all parts
  int outer = settlement.BeginPart();
  shop.client->Sell();  // 1
  int inner = settlement.BeginPart();
  shop.client->Sell();  // 2
  EXPECT_EQ(settlement.EndPart(inner, false), 0);
  EXPECT_EQ(StateOf(1) + StateOf(2), "openundone");
  EXPECT_TRUE(settlement.InPart());
  EXPECT_EQ(settlement.EndPart(outer, true), 0);
  EXPECT_FALSE(settlement.InPart());

  int unpaid = settlement.BeginPart();  // a card module that believes it has sold
  shop.client->Sell();                  // 3
  settlement.Finish(false, "");
  EXPECT_EQ(settlement.EndPart(unpaid, true), -402);
  EXPECT_EQ(settlement.EndPart(outer, false), 0) << "the payment is given up after all";
  EXPECT_EQ(StateOf(0) + StateOf(1), "openundone");

  int query = settlement.BeginPart();
  settlement.Answered(true);
  EXPECT_EQ(settlement.EndPart(query, true), -402) << "a query pays nothing";
  EXPECT_EQ(settlement.EndPart(0, false), -101);

  for (bool refusedAfterwards : {false, true}) {
    int confirmed = settlement.BeginPart();  // by its module, before the answer
    shop.client->Sell();
    EXPECT_EQ(settlement.Finish(true, ""), 0);
    if (refusedAfterwards) shop.client->Sell(), settlement.Finish(false, "");
    EXPECT_EQ(settlement.EndPart(confirmed, true), refusedAfterwards ? -402 : 0);
  }
  settlement.NewRequest();
  EXPECT_EQ(settlement.BeginPart(), 1) << "modules get 16 bits, and a client runs for months";
}

TEST_F(SettlementTest, PartCannotUndoWhatWasSoldBefore) {
  auto& settlement = shop.client->settlement;
  for (bool kept : {false, true}) {
    shop.client->NewRequest();
    shop.client->Sell();
    if (kept) settlement.Keep();
    int part = settlement.BeginPart();  // a card that the host has refused, and the chip then too
    EXPECT_EQ(settlement.Finish(false, shop.client->reference), -101);
    settlement.Forget();
    EXPECT_EQ(StateOf(kept), "open");
    EXPECT_EQ(settlement.EndPart(part, false), 0);
    EXPECT_EQ(settlement.Finish(false, shop.client->reference), 0);
    EXPECT_EQ(StateOf(kept), "undone");
    EXPECT_TRUE(settlement.NothingSold());
  }
}

TEST_F(SettlementTest, AnswerThatCannotBePutIntoPlaceIsWithdrawn) {
  shop.client->NewRequest();
  shop.answerIsLocked = true;
  shop.client->meanwhile = [this] { shop.answerIsLocked = shop.client->waits != 150; };
  EXPECT_EQ(shop.client->Answer(shop.client->Sell()), 0) << "it was locked for less than two seconds";
  shop.TakeAnswer();
  EXPECT_TRUE(shop.requests[0].approved);

  shop.client->NewRequest();
  shop.client->meanwhile = nullptr;
  shop.answerIsLocked = true;
  EXPECT_EQ(shop.client->Answer(shop.client->Sell()), -5);
  EXPECT_EQ(StateOf(0) + StateOf(1), "openundone");
  EXPECT_FALSE(shop.disk.Read(kAnswer));
}

TEST_F(SettlementTest, UnreadAnswerGivesWayToTheNext) {
  shop.client->NewRequest();
  shop.client->Answer(shop.client->Sell());
  shop.client->settlement.NewRequest();  // as when the first could not be taken back in time
  shop.requests.emplace_back();
  shop.client->Answer(shop.client->Sell());
  shop.ComeToRest();
  EXPECT_EQ(StateOf(0) + StateOf(1), "undoneopen");
}

TEST_F(SettlementTest, DeliveryLeavesTheRunningRequestAlone) {
  shop.client->NewRequest();
  shop.client->Sell();
  shop.client->Sell();  // the first is kept now
  shop.client->settlement.DeliverOwed();
  Idle(10);
  EXPECT_TRUE(shop.client->notices.empty());
  shop.client->settlement.NewRequest();
  Idle(10);
  EXPECT_EQ(StateOf(0) + StateOf(1), "undoneundone");
}

TEST_F(SettlementTest, LeftoverOfAnOldAnswerStaysAway) {
  auto old = Told();
  Say(false, old);
  for (int i = 0; i < kSlots; ++i) Told();  // its slot has another record now
  shop.disk.Write(kAnswer + ".~00", "009-000 = 00\r\n027-000 = " + old + "\r\n");
  shop.disk.Sync(kAnswer + ".~00");
  shop.disk.SyncFolder("/pos/");
  Restart(true);
  EXPECT_FALSE(shop.disk.Read(kAnswer));
  EXPECT_FALSE(shop.disk.Read(kAnswer + ".~00"));
}

TEST_F(SettlementTest, ReceiptOfWhatIsUndoneIsDropped) {
  auto first = Told(), second = Told();
  shop.hostIsSilent = true;
  Say(true, first);
  Say(false, second);
  EXPECT_EQ(shop.client->undone, std::vector{second}) << "whether the host has heard of it or not";
}

TEST_F(SettlementTest, ScreenThatLivesWhileItWaitsCannotDisturb) {
  auto reference = Told();
  int calls = 0;
  shop.client->meanwhile = [&] {
    auto& settlement = shop.client->settlement;
    EXPECT_TRUE(settlement.Busy());
    EXPECT_EQ(Say(false, reference), 0);
    EXPECT_EQ(settlement.KeepEarlier(), -106);
    EXPECT_EQ(settlement.Open({}), -106);
    settlement.IdleStep();
    ++calls;
  };
  EXPECT_EQ(Say(true, reference), 1);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(StateOf(0), "confirmed");
}

TEST_F(SettlementTest, TouchesNothingBeforeItsStart) {
  shop.disk.refusesFrom = shop.steps.count + 1;
  shop.disk.refusesTo = 1 << 30;
  Restart();
  EXPECT_FALSE(shop.client->started);
  shop.disk.refusesFrom = 0;
  int before = shop.steps.count;
  EXPECT_EQ(shop.client->settlement.NextNumber(), 0u);
  EXPECT_FALSE(shop.client->NewRequest());
  EXPECT_LT(shop.client->settlement.Open({}), 0);
  EXPECT_EQ(shop.client->Answer(true), -5);
  EXPECT_EQ(Say(true, "00"), 0);
  EXPECT_EQ(shop.steps.count, before);
}

}  // namespace
