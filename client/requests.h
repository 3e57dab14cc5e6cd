// One request of the POS on its way through the program. Dispatch opens a window for it or has a module do it, and the
// next request is taken when this one has been given back.
#pragma once

#include "client/base_form.h"
#include "common/requests.h"

namespace client {

// What the windows share while a request is open. Each request begins with a new one, so nothing in here survives it.
struct Requisicao {
  int FuncaoAtual = 0;
  enum { kOutrasFuncoes, kCancela, kAdmGift } ModoMenuCancela = kOutrasFuncoes;  // what the cancellation menu is for
  bool PermiteCodigoBarras = false;  // the special network that was chosen takes bar codes
};
extern Requisicao requisicao;

// ---- by these a window gives the request back. They are the last thing that a handler does: it hides its window first

void GravaArquivoRetorno();  // answers with the fields as they stand, unless the POS has its answer already
// Has the network's module do the rest. When it returns the POS has its answer, also when there is no such module; or
// the card is to be read again, and the button of that sale presses itself next. `quem` stands in the audit.
void ChamaModulo(const std::string& quem, const std::string& rede, int rotina, int parametro);

// ---- on the way there. Here a refusal is 255, where that of a module is FF

void PresetaRecusa(const std::string& texto);  // the answer until a later step says otherwise: 255 with this text
void PresetaRecusa();                          // "Finalizado pelo Operador"
void DevolveFoco();                            // to the window that was in front when the request came
void DispensaValor();                          // the card's query asks for no amount; one that the POS has sent holds

// A window that stands for an open request. What goes wrong on it ends the request as refused: the POS must not wait
// for a window that has lost its way.
class TFrmRequisicao : public TFrmMod {
 public:
  void DataException(const std::exception&) override;
};

// ---- the windows that dispatch opens. They return at once

void MostraVenda();               // a card sale
void MostraMenuAdministrativo();  // presses itself what the POS asks for with the request
void MostraCancelamento();        // the operator has been checked
// Presses the button of that kind of sale (TipoVenda) without showing the others. False: there is no such button.
bool PressionaVenda(long long tipoVenda);
bool RealizaConsultaBinsGenerico(bool lerCartao, Label& lbMensagem);  // the network is in KALVOR_REDE_DESTINO then

// ---- the windows of the start. They return when they are closed, and giving them up ends the program

void CadastraPrimeiroOperador();
void MostraConfiguracao();  // also initialises the host link

}  // namespace client
