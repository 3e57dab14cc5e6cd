// The pinpad device library, loaded by name when a pinpad is first needed. A function that it lacks answers like a
// pinpad that cannot do it, so nothing here has to be tested before it is called; a null handle is the library's own
// concern.
#pragma once

#include <memory>
#include <type_traits>

#include "pinpad/device/quelvo.h"
#include "platform/base/base.h"
#include "platform/forms/device_call.h"

namespace pinpad {

template <class F>
class Entry;
template <class Result, class... Args>
class Entry<Result(Args...)> {
 public:
  Entry() = default;
  Entry(SharedLibrary::Symbol symbol) : f_(symbol) {}
  explicit operator bool() const { return f_ != nullptr; }
  Result operator()(Args... args) const {
    if (f_) return f_(args...);
    if constexpr (std::is_integral_v<Result>)
      return kError;
    else
      return Result();
  }

 private:
  Result (*f_)(Args...) = nullptr;
};

template <class F>
struct SlowEntry : Entry<F> {  // nothing can be drawn until it returns: see device_call.h
  using Entry<F>::Entry;
  template <class... Args>
  auto operator()(Args... args) const {
    ui::ShowNow();
    return Entry<F>::operator()(args...);
  }
};

// SLOW keeps the operator waiting with a text that he must read. What every sale calls is not among them: its forms
// come and go, and to draw them all costs more than the sale.
// clang-format off
#define QUELVO_FUNCTIONS(F, SLOW) \
  SLOW(PPCriaHandleCallback) F(PPDestroiHandle) F(PPAbreComunicacaoPinPadEx) F(PPFechaComunicacaoPinPad) \
  F(PPFechaComunicacaoPinPadEx) F(PPConfiguraPortaPP) F(PPConfiguraTerminal) F(PPAtivaLibEMV) F(PPIniciaTransacao) \
  F(PPDesabilitaContactless) F(PPCancelaOperacao) F(PPObtemMensagemErro) F(PPGravaCampo) F(PPObtemCampo) \
  F(PPMostraMensagemPadrao) F(PPMostraMensagemPinPad) F(PPRemoveCartao) \
  F(PPIniciaObtemCartao) F(PPObtemCartao) F(PPIniciaObtemSenha) F(PPIniciaObtemSenhaEx) F(PPObtemSenha) \
  F(PPForcaColetaSenha) F(PPIniciaObtemCampoPinPad) F(PPObtemCampoPinPad) F(PPIniciaObtemConfirmacao) \
  F(PPObtemConfirmacao) F(PPIniciaObtemConfirmacaoPositiva) F(PPIniciaObtemConfirmacaoPositivaEx) \
  F(PPObtemConfirmacaoPositiva) F(PPIniciaObtemEvento) F(PPObtemEvento) F(PPInsereChipDireto) \
  F(PPAnalisaDadosComplementares) F(PPAnalisaDadosCartao) F(PPAnalisaDadosCartaoQ023) F(PPIniciaProcessaCartaoEx) \
  F(PPIniciaProcessaCartaoVisa) F(PPProcessaCartao) F(PPObtemDadosEmv) F(PPObtemDadosVisa) F(PPFinalizaProcessoEx) \
  F(PPFinalizaProcessoVisa) F(PPObtemTipoAplicacaoSelecionadaPinpad) F(PPObtemParamTerminalCapabilities) \
  F(PPObtemAPCHIP) F(PPObtemRedesTabsDesatualizadas) SLOW(PPInicializaCargaTabela) SLOW(PPAtualizaTabela) \
  SLOW(PPFinalizaAtualizacao) F(PPObtemDadosPinPad) F(PPObtemDadosEstatisticos) F(PPReiniciaEstatistica) \
  F(PPVerificaSetaEstatisticaErroSenha) F(PPCriptografaTrilhas) F(PPCriptografaTrilhasQ023) F(PPObtemDUKPT) \
  F(PPVerificaSePossuiChaveDUKPT) F(PPObtemDadosControle) F(PPLimpaDadosKSNKC) F(PPIniciaComandoGenerico) \
  F(PPComandoGenerico)
// clang-format on

class Quelvo {
 public:
  bool Load();  // false: there is none. The next call looks again
  void Unload();
  bool Loaded() const { return library_ != nullptr; }

#define QUELVO_MEMBER(name) Entry<decltype(::name)> name;
#define QUELVO_SLOW(name) SlowEntry<decltype(::name)> name;
  QUELVO_FUNCTIONS(QUELVO_MEMBER, QUELVO_SLOW)
#undef QUELVO_MEMBER
#undef QUELVO_SLOW

 private:
  std::unique_ptr<SharedLibrary> library_;
};
extern Quelvo quelvo;

}  // namespace pinpad
