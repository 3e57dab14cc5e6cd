// What waits for the customer: card, PIN, keypad, confirmations and events.
#include "pinpad/device/customer.h"

#include <algorithm>
#include <cstdlib>

using namespace quelvo;

// ---- card

int quelvo::OldTables(PPHandle& h, std::string& networks) {
  Answer answer;
  const int result = h.Call(&Functions::PP_TableCheck, {.data = h.tableVersions}, answer);
  networks = result == kDone && h.loadsTables ? answer.data : "00";
  return result;
}

static void KeepCard(PPHandle& h, const Answer& answer, const std::string& record) {
  auto& t = h.transaction;
  t.track2 = answer.track2;
  t.cardType = record.substr(35, 2);
  t.application = answer.number;
  t.chipData = Data(answer);
  t.pin = t.ksn = "";  // they belong to an earlier card
  t.decision.clear();
  h.Count(t.cardType == "00" ? kStripes : t.cardType <= "04" ? kChips : kContactless);
}

// The card that an earlier customer has left in would pay at once. Until somebody takes it out the answer is kWait, and
// the caller starts again.
static int StartReading(PPHandle& h, const std::function<int()>& start) {
  if (h.InReader() == Reader::kUnknown) {
    const int result = h.AskOut("RETIRE O CARTAO");
    if (result == kWait || result == kCancelled) return kWait;
    if (result == kClosed) return kClosed;  // after any other failure it reads: not every pinpad can tell
  }
  const int result = start();
  if (result == kDone) h.InReader() = Reader::kInUse;
  return result;
}

int PPIniciaObtemCartao(PPHandle* h, const char* amount, int modality) {
  return Guard(h, {amount, modality}, [&](PPHandle& h) {
    return StartReading(h, [&]() -> int {
      std::string networks;
      if (OldTables(h, networks) == kDone && networks > "00") return kTables;
      const auto& t = h.transaction;
      return h.Start(kCard,
          {.amount = Text(amount).data(), .mode = modality, .minimum = t.noContactless, .maximum = t.emvLibrary});
    });
  });
}
int PPObtemCartao(PPHandle* h, PPOutput* track1, PPOutput* track2, PPOutput* track3, PPOutput* chip, PPOutput* text) {
  return Guard(h, {track1, track2, track3, chip, text}, [&](PPHandle& h) {
    Answer answer;
    const int result = h.Poll(kCard, answer);
    PutText(text, answer.text);
    if (result == kChipError || result == kReadError) h.Count(kReadErrors);
    if (result == kNoContactless) h.transaction.noContactless = true;
    if (result != kDone) return result;
    std::string record = *answer.chip ? answer.chip : std::string(35, ' ') + "000";
    record.resize(38, ' ');
    KeepCard(h, answer, record);
    PutData(track1, answer.track1);
    PutData(track2, answer.track2);
    PutData(track3, answer.track3);
    PutData(chip, record);
    return result;
  });
}

Secret quelvo::CardNumber(const char* given, std::string_view track2) {
  const auto typed = Text(given);
  return typed.empty() ? track2.substr(0, track2.find('=')) : typed.substr(0, 20);
}

// ---- PIN and keypad

PinPrompt quelvo::ReadPrompt(std::string_view parameters) {
  auto digits = [&](const char* key, const char* usual) {
    return static_cast<int>(std::clamp(std::atol(Item(parameters, key, usual).c_str()), 4L, 12L));
  };
  const int maximum = digits("QtdMaximaDigitos", "12");
  return {DisplayText(Item(parameters, "PalSenha", "DIGITE A SENHA")),
      std::min(digits("QtdMinimaDigitos", "4"), maximum), maximum};
}

int PPIniciaObtemSenha(PPHandle* h, const char* amount, const char* cardNumber) {
  return PPIniciaObtemSenhaEx(h, amount, cardNumber, "");
}
int PPIniciaObtemSenhaEx(PPHandle* h, const char* amount, const char* cardNumber, const char* parameters) {
  return Guard(h, {amount, cardNumber, parameters}, [&](PPHandle& h) -> int {
    const auto& t = h.transaction;
    if (!t.pin.empty()) return kDone;
    const auto prompt = ReadPrompt(Text(parameters));
    return h.Start(kPin, {.amount = Text(amount).data(),
                             .cardNumber = CardNumber(cardNumber, t.track2).c_str(),
                             .text = prompt.text.c_str(),
                             .key = t.keyService,
                             .minimum = prompt.minimum,
                             .maximum = prompt.maximum});
  });
}
int PPObtemSenha(PPHandle* h, PPOutput* block, PPOutput* ksn, PPOutput* text) {
  return Guard(h, {block, ksn, text}, [&](PPHandle& h) -> int {
    if (const auto& t = h.transaction;
        !t.pin.empty()) {  // the chip step may have run on this pinpad, the start elsewhere
      PutData(block, t.pin);
      PutData(ksn, t.ksn);
      return kDone;
    }
    Answer answer;
    const int result = h.Poll(kPin, answer);
    PutText(text, answer.text);
    if (result != kDone) return result;
    h.Count(kPins);
    PutData(block, answer.pin);
    PutData(ksn, answer.ksn);
    return result;
  });
}
int PPForcaColetaSenha(PPHandle* h) {
  return Guard(h, {}, [](PPHandle& h) {
    h.transaction.pin = h.transaction.ksn = "";
    return kDone;
  });
}

int PPIniciaObtemCampoPinPad(
    PPHandle* h, int minimum, int maximum, const char* text, const char* cardNumber, PPInput q012) {
  return Guard(h, {minimum, maximum, text, cardNumber, q012}, [&](PPHandle& h) {
    auto record = Key(q012);
    if (record.starts_with("012")) record.remove_prefix(3);
    const Secret key = record.empty() ? std::string_view(h.transaction.keyService) : record;
    const int most = std::clamp(maximum, 0, key.empty() ? 25 : 12);
    return h.Start(kField, {.cardNumber = CardNumber(cardNumber, h.transaction.track2).c_str(),
                               .text = DisplayText(Text(text)).c_str(),
                               .key = key,
                               .mode = 1,
                               .minimum = std::clamp(minimum, 0, most),
                               .maximum = most});
  });
}
int PPObtemCampoPinPad(PPHandle* h, PPOutput* value, PPOutput* text) {
  return Guard(h, {value, text}, [&](PPHandle& h) {
    Answer answer;
    const int result = h.Poll(kField, answer);
    PutText(text, answer.text);
    if (result == kDone) PutData(value, answer.pin);
    return result;
  });
}

// ---- confirmations

constexpr int kYes = -1, kNo = -2;
constexpr Rules kConfirmation{.noHandle = kError};  // -1 would be the customer's yes

static int Ask(PPHandle& h) { return h.Start(kConfirm, {.text = h.question.c_str()}); }

int PPIniciaObtemConfirmacao(PPHandle* h, const char* text) {
  return Guard(
      h, {text},
      [&](PPHandle& h) {
        h.question = DisplayText(Text(text));
        return Ask(h);
      },
      kConfirmation);
}
int PPObtemConfirmacao(PPHandle* h) {
  return Guard(
      h, {},
      [](PPHandle& h) {
        constexpr int kConfirmKey = 0, kCancelKey = 13;
        Answer answer;
        const int result = h.Poll(kConfirm, answer);
        const bool no = result == kCancelled || (result == kDone && answer.number == kCancelKey);
        if (!no && result != kDone) return result;
        if (!no && answer.number != kConfirmKey) {  // any other key: the question stays
          const int again = Ask(h);
          return again == kDone ? static_cast<int>(kWait) : again;
        }
        h.ShowIdleText();
        return no ? kNo : kYes;
      },
      kConfirmation);
}

int PPIniciaObtemConfirmacaoPositiva(PPHandle* h, PPInput questions) {
  return PPIniciaObtemConfirmacaoPositivaEx(h, questions, "");
}
int PPIniciaObtemConfirmacaoPositivaEx(PPHandle* h, PPInput questions, const char* cardNumber) {
  return Guard(h, {questions, cardNumber}, [&](PPHandle& h) {
    constexpr int kStarted = 1, kNoQuestion = -1;
    if (Text(questions).find_first_not_of(std::string_view(" \0", 2)) == std::string_view::npos) return kNoQuestion;
    const int result = h.Start(kAsk, {.cardNumber = Text(cardNumber).data(), .data = questions});
    return result == kDone ? kStarted : result;
  });
}
int PPObtemConfirmacaoPositiva(PPHandle* h, PPOutput* answer, PPOutput* text) {
  return Guard(h, {answer, text}, [&](PPHandle& h) {
    Answer given;
    const int result = h.Poll(kAsk, given);
    PutText(text, given.text);
    if (result == kDone) PutData(answer, Data(given));
    return result;
  });
}

// ---- events and direct chip commands

int PPIniciaObtemEvento(PPHandle* h, const char* wanted) {
  return Guard(h, {wanted}, [&](PPHandle& h) {
    return StartReading(h, [&] {
      // Unlike a card read this has no text of its own, and the customer may just have been asked to take a card out.
      if (!h.shown.empty()) h.Call(&Functions::PP_Display, {.text = h.shown.c_str()});
      return h.Start(kEvent, {.items = Text(wanted).data()});
    });
  });
}
int PPObtemEvento(PPHandle* h, PPOutput* event) {
  return Guard(h, {event}, [&](PPHandle& h) {
    Answer answer;
    const int result = h.Poll(kEvent, answer);
    if (result == kDone) PutData(event, Data(answer));
    return result;
  });
}
int PPInsereChipDireto(PPHandle* h, const char* command, PPOutput* output) {
  return Guard(h, {command, output}, [&](PPHandle& h) {
    Answer answer;
    const int result = h.Call(&Functions::PP_ChipDirect, {.data = Input(Text(command))}, answer);
    if (result == kDone) PutData(output, Data(answer));
    return result;
  });
}
