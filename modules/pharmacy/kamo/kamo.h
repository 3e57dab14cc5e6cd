// Medicines against an authorisation code, in three versions of the protocol. The last may want the customer's PIN.
#pragma once

#include "modules/pharmacy/template/medicine_forms.h"

namespace kamo {
using namespace farmacia;

inline constexpr Rede kKamo{"25", "35", CodigoDaRede(36, 279), PermiteNumerico_BS_Enter};

struct TKamoMain : TModuloRede {
  TKamoMain();
  const long long iVersaoProtocolo = NumeroDe(DORSEL_VERSAO_PROTOCOLO);  // 0, 1 or 2

  const char* Versao() const { return iVersaoProtocolo == 1 ? "003" : iVersaoProtocolo == 2 ? "004" : nullptr; }
  // The message with the tag of the version at its end, where there is one
  TDescritorTransacao ComVersao(const TDescritorTransacao&) const;
  Colunas Item() const;  // a medicine in the host's record
};
inline TKamoMain& Kamo() { return Estado<TKamoMain>(); }

Tela FrmVenda_Med;
bool FrmCapturaListaMedicamentos_Mod();  // of a sale or a partial cancellation. False: given up

}  // namespace kamo
