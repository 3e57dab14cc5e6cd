// Whatever happens, the host's state of each transaction ends up as the POS was told.
//
// A journalled message may move money: the host holds its transaction until it hears "confirm" or "undo". Here stands
// who owes it which of the two. Each function returns only when what it promises is on the disk. None throws; results
// are those of kalvor.h. Before Start() all of them answer a failure and touch no file. The order of writes is that of
// money_model.py, which is changed and run first.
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
//
// The steps by the names that the comments use. What one writes is on the disk before the next one begins.
//   S message    1 the sale before is kept or undone, 2 connected, 3 no undo is owed to this host, and one for another
//                host waits in a record, 4 a record is free, 5 undo journal, 6 reply: nothing held: journal deleted;
//                none: undo
//   K keeping    1 record "kept", 2 undo journal deleted
//   A approval   1 what it covers, 2 answer under a temporary name, 3 record "told", 4 undo journal deleted,
//                5 answer in its place, 6 receipts
//   F refusal    1 the open sale is undone, 2 the kept ones are, 3 answer
//   W word       1 known and undecided, 2 decision journal, 3 status file, 4 host, 5 record settled, 6 journal deleted
//   T taken back 1 answer under its temporary name, 2 record "kept", 3 answer deleted
//   B start      1 all synced, 2 temporary answers of told records: withdrawn, or after a power cut put into place,
//                3 other ones deleted, 4 undo journals that a record covers deleted
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "hostlink/delivery.h"
#include "hostlink/disk.h"
#include "hostlink/journals.h"

namespace hostlink {

struct SettlementOptions {
  std::string folder;                // of the program; the journals lie in it. Ends with '/'
  std::vector<std::string> answers;  // full names of the answer files: the POS's first pair, then the second one's
  Key key{};                         // seals the journals
  bool posDeletesAnswers = true;     // an answer that still lies there was never read
  std::uint32_t bootMark = 0;        // BootMark()
};
std::uint32_t BootMark();  // changes with every start of the machine

class Settlement {
 public:
  Settlement(Disk& disk, HostLine& line, Surroundings& surroundings)
      : disk_(disk), surroundings_(surroundings), delivery_(journals_, line, surroundings) {}
  Settlement(const Settlement&) = delete;

  // B1 to B4, before anybody else touches these files, and only under the lock of the single instance. Sends nothing.
  // False: the journals cannot be read or written, so nothing may be sold.
  bool Start(const SettlementOptions& options);
  // The settings name other answer files now. One in an earlier place may still be unread, so that place counts too.
  void AddAnswers(const std::vector<std::string>& answers, bool posDeletesAnswers);

  // The sequence number of the next message, whatever its kind. 0: no number can be kept, so nothing may be sent.
  std::uint32_t NextNumber();

  // True while the settlement itself waits for the host and lets the screen live meanwhile: KalvorLeArquivo answers -1
  // then, and KalvorEnviarMensagemEx -106.
  bool Busy() const { return busy_; }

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

  // True: field 1009 must not say success, since the last sale was undone, never answered, or refused with nothing
  // held, and nothing was approved since. Asked before Approve().
  bool NothingSold() const;
  // Of this request, nor was told to keep it
  bool HoldsNothing() const { return !Stands(kRequest) && confirmed_.empty(); }

  // ---- the answer. `text` gives the whole content of the file; its argument is the reference for the line 027-000,
  // empty when there must be none.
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
  // `confirm`: what it sold belongs to the answer to come. -402: the host holds nothing of it. Otherwise all of it is
  // undone, also after an earlier end with `confirm`.
  int EndPart(int part, bool confirm);
  bool InPart() const { return !running_.empty(); }

  // ---- a module's word, before the answer. In a part it reaches only what that part has sold.
  int Finish(bool confirm, const std::string& reference);  // KalvorEnviarFinalizacaoEx; `reference`: field 1024
  void Forget();                                           // KalvorLimpaUltimaTrn

  // ---- the POS's word on references parted by ";". `status` writes the status file; it is called once the decision
  // can no longer be lost, and not at all when the word is refused (-101). -200: the disk refuses, and the word may
  // not have been kept.
  int Word(bool confirm, const std::string& references, const std::function<void()>& status);

  // ---- requests
  bool TakeBack(const std::string& file);  // T1 to T3. False: it may still lie there, and the request cannot be served
  void NewRequest();

  // ---- what is owed to the host
  // Two seconds at most for each address that hangs: a sale is to come. What is left for hosts that are none of the
  // shop's any more
  int DeliverOwed();
  void IdleStep();  // at every idle request tick; never blocks

 private:
  struct Sale {  // of the running request: the host holds it, and nobody has ordered its undo
    static constexpr int kOpen = -1;
    int slot = kOpen;  // of its kept record; while it is open, the undo journal of `address` has it
    int address = 0;
    std::uint32_t number = 0;
    bool held = false, approved = false;  // as the host replied
    std::vector<int> parts;               // in which it was sold
  };
  static constexpr int kRequest = 0;  // in place of a part: all of it
  struct Unread {                     // an answer with "approved" that is not in its place, or may not be
    std::string temporary;
    int slot;
  };

  template <class Work>
  int Guarded(int failure, Work work);
  void ResolveDoubts();
  void Report(const std::exception& fault) { surroundings_.Audit('4', fault.what()); }
  std::string Data();

  Sale* OpenSale() { return !sales_.empty() && sales_.back().slot == Sale::kOpen ? &sales_.back() : nullptr; }
  static bool IsIn(int part, const Sale& sale);
  bool IsInReach(const Sale& sale) const;
  bool Stands(int part) const;
  bool IsPaid(int part) const;
  static Debt DebtOf(const Sale& sale);
  template <class Which>
  std::vector<Debt> Abandon(Which which);
  template <class Which>
  int Undo(Which which);
  bool Deliver(const std::vector<Debt>& debts);
  void KeepOpen();
  bool PutByUndo(int address);
  Sale* SaleOf(const std::string& reference);
  void NoteData(const Debt& debt);
  int Confirm(const Sale& sale);

  Slot& Enter(Ring& ring, Slot::State state, std::vector<Transaction> transactions, int& slot);
  int UsableSlot(const Ring& ring) const;
  bool MakeRoom();
  int OldestUndecided() const;
  Debt DecideUnasked(int slot);
  void Decide(int slot, bool confirm);
  std::optional<bool> DecidedOn(int slot) const;
  std::vector<Debt> Owed() const;
  void DropReceipts();

  int ApproveSales(const std::string& file, const Text& text, std::string& reference);
  int Publish(const std::string& file, const Text& text);
  void PutIntoPlace(const std::string& temporary, const std::string& file);
  bool Withdraw();
  void ClearPlace(const std::string& file);
  void TakeAway(const std::string& file, int slot);
  int UndecidedSlot(const std::string& answer) const;
  int UnreadSlot(const std::string& answer) const;
  bool OfThisBoot(int slot) const;
  void SortAnswers();
  void SortTemporaryAnswers(const std::string& answer);

  Disk& disk_;
  Surroundings& surroundings_;
  Journals journals_{disk_};
  Delivery delivery_;
  SettlementOptions options_;
  bool started_ = false, busy_ = false;

  std::vector<Sale> sales_;              // in their order; only the last one can be open
  bool undone_ = false;                  // a sale came to nothing, and no other has been tried since
  bool advice_ = false;                  // has been sent. Both: and nothing was approved since
  std::vector<Sale> confirmed_;          // by the module and before the answer
  std::vector<int> running_;             // the parts that are under way, the innermost last
  int parts_ = 0;                        // begun by this request
  std::vector<std::string> references_;  // of records that this request has made
  std::optional<Unread> unread_;
  std::vector<std::string> unsorted_;  // answers in whose folders a crash may have left something
  Surroundings::Clock::time_point idleAgain_{};
  std::array<std::string, kSlots> droppedReceipts_;  // the digits of their records
};

}  // namespace hostlink
