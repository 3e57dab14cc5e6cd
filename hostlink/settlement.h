// Whatever happens, the host's state of each transaction ends up as the POS was told.
//
// A journalled message may move money: the host holds its transaction until it hears "confirm" or "undo". Here stands
// who owes it which of the two. Each function returns only when what it promises is on the disk. None throws; results
// are those of kalvor.h. Before Start() all of them answer a failure and touch no file.
//
// One request of the POS, in order:
//
//   TakeBack(answer)         an answer of an earlier request still lies there: before the status file is written
//   NewRequest()             what earlier requests left open is owed from here on
//   DeliverOwed()            KalvorIniciaTransacao
//   then for each message, by KalvorEnviarMensagemEx:
//     journalled:  KeepEarlier()      S1. Before ClearReply, which would take the data of the sale before
//                  Exchange::Connect  S2. Gives the number of the address
//                  Open(transaction)  S3 to S5. Not 0: do not send, answer that code
//                  Exchange::Send
//                  Replied(...) or NotReplied()   S6. Exactly one of them, whatever became of the message
//     advice:      AdviceSent() before it is sent; its reply is not told
//     query:       Answered(approved) with its reply
//   KalvorGravaArquivo: Approve(...), Refuse(...), Keep(), Place(...) or GiveUp()
//   Word(...)                when the POS decides
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "hostlink/codec.h"
#include "hostlink/disk.h"

namespace hostlink {

struct Transaction {       // as the host knows it
  int address = 0;         // 0 to 2: the number of the address that got it
  std::uint16_t code = 0;  // of the message
  std::uint32_t number = 0;
  std::string store, terminal;  // as in the header of the message
};

// The line to the host, for the confirmations and undos that the settlement sends itself.
class HostLine {
 public:
  virtual ~HostLine() = default;
  // Begins an exchange with one address. Never blocks: connecting is part of the waiting. An address number without an
  // address means the first one.
  virtual void Send(int address, const Message& message) = 0;
  enum class State { Waiting, Good, Refused, Silent };  // Good: result "00"; Refused: any other result
  virtual State Poll() = 0;                             // never blocks
  virtual void Close() = 0;                             // gives the exchange up
};

// What the settlement needs from the rest of the library.
class Surroundings {
 public:
  virtual ~Surroundings() = default;
  virtual std::string Data() = 0;  // fields 10246, 20035 and 10216 as they stand, parted by zero bytes
  virtual void SetReference(const std::string& reference) = 0;  // field 1024
  virtual void Undone(const std::string& reference) = 0;  // its receipt is not to be reprinted. May come more than once
  virtual void Audit(char type, const std::string& text) = 0;  // '3' journals, '4' faults that need a person
  virtual void Wait() = 0;                                     // 10 ms between two polls, in which the screen lives
};

struct SettlementOptions {
  std::string folder;                // of the program; the journals lie in it
  std::vector<std::string> answers;  // full names of the answer files: the POS's first pair, then the second one's
  Key key{};                         // seals the journals
  bool posDeletesAnswers = true;     // an answer that still lies there was never read
  std::uint32_t bootMark = 0;        // BootMark()
};
std::uint32_t BootMark();  // changes with every start of the machine

class Settlement {
 public:
  Settlement(Disk& disk, HostLine& line, Surroundings& surroundings);
  ~Settlement();

  // B1 to B4, before anybody else touches these files, and only under the lock of the single instance. Sends nothing.
  // False: the journals cannot be read or written, so nothing may be sold.
  bool Start(const SettlementOptions& options);

  // The sequence number of the next message, whatever its kind. 0: no number can be kept, so nothing may be sent.
  std::uint32_t NextNumber();

  // True while the settlement itself waits for the host and lets the screen live meanwhile: KalvorLeArquivo answers -1
  // then, and KalvorEnviarMensagemEx -106.
  bool Busy() const;

  // ---- a journalled message
  int KeepEarlier();                         // S1; -300: the request has eight transactions already
  int Open(const Transaction& transaction);  // S3 to S5; -300, or -200 when the undo cannot be kept
  // `held`: the host waits for confirmation or undo. `approved`: the result was "00". A reply that does not fit its
  // request is none: NotReplied() then, which sends the undo at once.
  void Replied(bool held, bool approved);
  void NotReplied();

  // ---- other messages, for NothingSold()
  void AdviceSent();
  void Answered(bool approved);

  // True: field 1009 must not say success, since the last sale was undone or never answered and nothing was approved
  // since. Asked before Approve().
  bool NothingSold() const;

  // ---- the answer. `text` gives the whole content of the file; its argument is the reference for the line 027-000,
  // empty when there must be none. It may be called more than once.
  using Text = std::function<std::string(const std::string& reference)>;
  // A1 to A5. 0: the answer lies there; `reference` names it, or is empty when nothing needs the POS's word. Receipts
  // and the rest of A6 follow, by the caller. -5: the POS gets nothing, and all is undone.
  int Approve(const std::string& file, const Text& text, std::string& reference);
  int Refuse(const std::string& file, const Text& text);  // F1 to F3: all of the request is undone, then the answer
  int Place(const std::string& file, const Text& text);   // F3 alone: an answer that settles nothing
  int Keep();     // 10236 "0": the open transaction, when it was approved, waits for an answer to come. Sets field 1024
  void GiveUp();  // F1, F2: after the answer, for what was sold too late

  // ---- a part of the request that another module carries out
  int BeginPart();  // its number, above 0
  // `confirm`: what it sold belongs to the answer to come. -402: it sold nothing, and what it has is undone. `success`
  // is what field 1009 says. Otherwise all of it is undone, also after an earlier end with `confirm`.
  int EndPart(int part, bool confirm, bool success);
  bool InPart() const;

  // ---- a module's word, before the answer
  int Finish(bool confirm, const std::string& reference);  // KalvorEnviarFinalizacaoEx; `reference`: field 1024
  void Forget();                                           // KalvorLimpaUltimaTrn

  // ---- the POS's word on references parted by ";". `status` writes the status file; it is called once the decision
  // can no longer be lost, and not at all when the word is refused.
  int Word(bool confirm, const std::string& references, const std::function<void()>& status);

  // ---- requests
  void TakeBack(const std::string& file);  // T1 to T3. Afterwards no answer lies there
  void NewRequest();

  // ---- what is owed to the host
  void DeliverOwed();  // waits for the host
  void IdleStep();     // at every idle request tick; never blocks
  void EndIdle();      // a request has come; the delivery is taken up later

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace hostlink
