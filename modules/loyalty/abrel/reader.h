// The reader of transport cards, for one card: its library is loaded with this object, and closed and unloaded with it.
#pragma once

#include "modules/loyalty/abrel/abrel.h"
#include "platform/forms/device_call.h"
#include "platform/transport_reader/recharge_rpc.h"

namespace abrel {

class Leitor {
 public:
  explicit Leitor(TFrmMod& form) : form_(form) {}
  ~Leitor();

  // Waits for a card. False: none was read; the fields hold the refusal, and the form's message line shows it.
  bool LerAbrel(bool verificaAmbiente);
  // After LerAbrel. The reader's result is left for the host, who hears it with the confirmation or the undo.
  bool GravaRecargaAbrel(const std::string& bytes);

  std::uint32_t cartao = 0, saldo = 0, saldoComum = 0;  // cents; after a top-up the new ones
  Secret dados;                                         // of the card, for the host
  bool simulado = false;                                // nothing is really written

 private:
  bool Carregada() const;
  bool EsperaCartao();
  bool Falha(const std::string& texto);

  TFrmMod& form_;
  static constexpr auto kArquivo = "rechargeRPC.dll";
  SharedLibrary hDll{kArquivo};
  DeviceCall<decltype(getVersionInfo)> ObtemVersao = hDll.Entry("getVersionInfo");
  DeviceCall<decltype(initApplication)> IniciaAplicacao = hDll.Entry("initApplication");
  DeviceCall<decltype(hasCard)> TemCartao = hDll.Entry("hasCard");
  DeviceCall<decltype(readCardSPTrans)> LeCartaoSPTrans = hDll.Entry("readCardSPTrans");
  DeviceCall<decltype(writeCardSPTrans)> EscreveCartaoSPTrans = hDll.Entry("writeCardSPTrans");
  DeviceCall<decltype(closeApplication)> FechaAplicacao = hDll.Entry("closeApplication");
};

}  // namespace abrel
