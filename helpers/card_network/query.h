// The road of every card sale: reads the card, asks the host about it, and collects what the host wants to know
// besides. The queries differ in what they ask and in a few rules.
#pragma once

#include <concepts>

#include "common/requests.h"
#include "common/zarod.h"
#include "helpers/card_network/reply.h"

namespace olvar {

// Sends one message. The answer for the POS is a refusal afterwards, the host's when this is false.
bool Envia(const TDescritorTransacao&, ui::Label* lbMensagem);
bool ConsultaNormal(ui::Label* lbMensagem);  // the message that fits the way in which the card came

class Consulta {
 public:
  Consulta(bool leCartao, ui::Label* lbMensagem) : lbMensagem_(lbMensagem), leCartao_(leCartao) {}
  virtual ~Consulta() = default;
  Consulta(const Consulta&) = delete;
  bool Faz();  // false: the sale ends here

 protected:
  virtual bool LeCartao();      // and what its chip has for the host
  virtual bool CartaoServe();   // before the host is asked
  virtual bool Pergunta() = 0;  // asks the host
  virtual bool Conclui() = 0;   // the rules of this query, before more is asked of the operator
  bool EscolheDoMenu();         // asks again with the product that the operator chose, where the host offers some
  bool Le(const std::string& titulo, bool permiteDigitado);
  void NadaAColetar();  // neither the last digits nor the security code
  void DispensaNoCancelamento(const std::string& rede);

  ui::Label* const lbMensagem_;
  const long long venda_ = TipoDeVenda();
  Cartao cartao_;
  const char* combustivelDigitado_ = "PermiteCombustivelDigitado";  // the setting that lets fuel cards be typed
  bool filtraProduto_ = false, noSegundoPinpad_ = false, exibeFormulario_ = true;

 private:
  bool Percorre();
  Passo Analisa(bool& pergunta);
  bool leCartao_;
};

// An error is no approval.
template <std::invocable Work>
bool Tenta(Work work) {
  try {
    return work();
  } catch (const std::exception& e) {
    CapturaErro(nullptr, e);
    return PresetaRecusaPropria(801);
  }
}

}  // namespace olvar
