// The services of the network that need no card. They are all one message, told apart by two numbers at its head.
#pragma once

#include "modules/acquirers/fendra/fendra.h"

namespace fendra {

inline constexpr TLinhas TrnServico{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_INDICADOR_TRANSACAO, KALVOR_SUBFUNCAO};

class TFrmServico_Trn : public TFrmTrn_Mod {
 public:
  TFrmServico_Trn(
      const std::string& titulo, const TDescritorTransacao& trn, const char* indicador, const char* subfuncao)
      : indicador_(indicador), subfuncao_(subfuncao) {
    lbTitulo.Caption = titulo;
    pDescritorTrn = trn;
    bCapturaSenha = false;
  }
  bool GravaCamposKalvor() override {
    return fendra::TFrmTrn_Mod::GravaCamposKalvor() &&
           Grava({{KALVOR_REDE_DESTINO, kRede}, {KALVOR_INDICADOR_TRANSACAO, indicador_},
               {KALVOR_SUBFUNCAO, subfuncao_}});
  }

 private:
  const char *const indicador_, *const subfuncao_;
};

}  // namespace fendra
