// The fields as texts, numbers and amounts, and the answer to the POS.
#pragma once

#include <concepts>
#include <functional>
#include <initializer_list>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "hostlink/fields.h"
#include "hostlink/kalvor.h"
#include "platform/base/money.h"

std::string LeCampo(unsigned id, unsigned ocorrencia = 0);                         // "" when absent
int GravaCampoString(unsigned id, unsigned ocorrencia, const std::string& texto);  // 0; throws when refused
int KalvorLeCampoMaxLen(unsigned id, unsigned ocorrencia, std::string& valor, std::size_t maximo = 8192);  // raw bytes

class Secret : public std::string {  // a card number, a track, a PIN block: overwritten when it goes
 public:
  using std::string::string;
  Secret(std::string&& t) : std::string(std::move(t)) {}
  Secret(const Secret&) = default;
  Secret(Secret&&) = default;
  Secret& operator=(Secret&&) = default;
  ~Secret();
};
Secret LeSegredo(unsigned id, std::size_t maximo = 8192);  // "" when absent; whole, zero bytes included

// Short forms: Grava(id, valor), Grava({{A, "1"}, {B, texto}})
struct Valor {  // a text or a number, as a field takes it
  std::string texto;
  Valor(std::string t) : texto(std::move(t)) {}
  Valor(const char* t) : texto(t) {}
  Valor(char c) : texto(1, c) {}
  Valor(Money m) : texto(std::to_string(m)) {}
  Valor(std::integral auto n) : texto(std::to_string(n)) {}
  template <class E>
  requires std::is_enum_v<E> Valor(E e) : texto(std::to_string(int(e))) {}  // or it would be taken for a character
};

struct CampoNumerico {  // as a number, "12,50" would be 0: what may have decimals does not compile as one
  unsigned id;
  consteval CampoNumerico(Campo c)
      : id(IsAmount(c)     ? throw "CentavosDe() reads an amount"
            : IsDecimal(c) ? throw "common/decimals.h reads quantities and prices of a unit"
                           : c) {}
  constexpr CampoNumerico(unsigned c) : id(c) {}
};
long long NumeroDe(CampoNumerico campo, long long senao = 0, unsigned ocorrencia = 0);  // senao when it is no number
Money CentavosDe(unsigned id, unsigned ocorrencia = 0);                                 // 0 when it is no amount
inline bool Grava(unsigned id, const Valor& valor, unsigned ocorrencia = 0) {           // true; throws when refused
  return GravaCampoString(id, ocorrencia, valor.texto) >= 0;
}
bool Grava(std::initializer_list<std::pair<unsigned, Valor>> campos);
void Limpa(std::initializer_list<unsigned> ids);  // every occurrence of each

int Resultado();                               // of the last exchange, field 1009: 0 approved; 255 when it is no number
bool PresetaRecusa(const std::string& texto);  // FF with this text, unless a later step says otherwise; false
bool PresetaRecusa(int mensagem);              // of the table
bool PresetaRecusa();                          // "Finalizado pelo Operador"
void EnviaArquivoErroPDV(int codigo, const std::string& texto);    // answers the POS; 255 is the usual code
void EnviaArquivoErroPDVEx(int codigo, const std::string& texto);  // the same with 0 and negative codes
void NegaPedido(const std::string& texto);                         // answers the POS: refused with this text
void NegaPedido(int mensagem);                                     // of the table
template <class Texto>
bool Nega(const Texto& texto) {  // the same as the end of a step that fails: false
  NegaPedido(texto);
  return false;
}
std::string RetornaMensagemTrivoDefault(const std::string& senao = {});  // the host's text for the operator, else senao
void TrataCampoADM();
int MotivoDaRecusa(int codigo);  // of KalvorLeArquivo: the text with which that request is refused; 0: it is not

// Puts the fields back at the end of its life, on every way out.
class KeepFields {
 public:
  enum Which { kAll, kEmptied };  // kEmptied: only those that are empty by then
  KeepFields(std::initializer_list<unsigned> ids, Which which = kAll);
  ~KeepFields();
  KeepFields(const KeepFields&) = delete;
  void Add(unsigned id);
  void Forget() { kept_.clear(); }  // the fields stay as they are

 private:
  std::vector<std::pair<unsigned, std::vector<Secret>>> kept_;
  Which which_;
};
// What came with the card: the reply to every message replaces it.
inline constexpr std::initializer_list<unsigned> kReplyServices = {KALVOR_SERVICO_1, KALVOR_SERVICO_2, KALVOR_SERVICO_3,
    KALVOR_SERVICO_4, KALVOR_SERVICO_5, KALVOR_SERVICO_6, KALVOR_SERVICO_A_DADOS, KALVOR_REGISTROS_Q, KALVOR_SERVICO_R,
    KALVOR_REGISTROS_SERVICO, KALVOR_QTD_SERVICO_1, KALVOR_QTD_SERVICO_2, KALVOR_QTD_SERVICO_3, KALVOR_QTD_SERVICO_4,
    KALVOR_QTD_SERVICO_5, KALVOR_QTD_SERVICO_6, KALVOR_QTD_SERVICO_A, KALVOR_QTD_SERVICO_Q, KALVOR_QTD_SERVICO_R,
    KALVOR_QTD_SERVICO_X};

// What a reply says of its own transaction, for the POS and for a later cancellation.
inline constexpr std::initializer_list<unsigned> kReplyNumbers = {DORSEL_CODIGO_REDE, DORSEL_CODIGO_TRANSACAO,
    DORSEL_NUM_DOCUMENTO, DORSEL_COD_AUTORIZACAO, DORSEL_DATA_TRANSACAO, DORSEL_HORA};

// Around every exchange that is not the request's own: a query, a table load, the day's statistics. At its end the
// answer for the POS is a refusal again. Without it, a sale that is given up next would be told as approved.
class HelperExchange {
 public:
  enum Kind {
    kAsked,   // the operator waits for it: its reply stays, and the text of a refusal
    kSilent,  // in the middle of something else: card services, numbers and answer are as before
  };
  explicit HelperExchange(Kind);
  ~HelperExchange();

 private:
  std::optional<KeepFields> before_;
};

// Puts every field back at the end of its life, card, PIN, chip and the host's services too: what a screen that is
// given up has left would go out with the next sale, or be taken for the POS's and locked there. These stay as they are
// then: the result with its text (a success becomes the preset refusal) and reference, the wish to run the sale again,
// the host's echo, static fields, and a card that was emptied. Once the POS has its answer nothing is put back.
class KeepTyped {
 public:
  KeepTyped();
  ~KeepTyped();
  void Forget() { forgotten_ = true; }  // all stays as it is

 private:
  KeepFields fields_ = KeepFields({}, KeepFields::kAll), card_{KALVOR_CARTAO};
  bool forgotten_ = false;
};
