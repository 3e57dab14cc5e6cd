// Before the payment of a Bancred invoice is queried: its card is read, or its bar code typed.
#include "modules/generic/collectors.h"
#include "modules/generic/generico.h"

namespace generico {

struct TFrmMnuTipoCartaoBancred : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(97);
    pedido.clear();
    opcoes = {{Msg(334), [this] { Fecha(LeCartaoDaRede(&lbMensagem, {.redeEspecial = "2", .titulo = Msg(2513)})); }},
        {Msg(1858), &TFrmMnuTipoCartaoBancred::CodigoDeBarras}};
  }
  void CodigoDeBarras() {
    Limpa({KALVOR_RESERVADO_CODIGO_BARRAS});
    Fecha(FrmColetaCampoCodBarra(true));
  }
  void Fecha(bool identificado) {
    modulo.ImprimeCupom = true;
    ModalResult = identificado ? mrOk : mrCancel;
  }
};
bool FrmMnuTipoCartaoBancred() { return Confirmada<TFrmMnuTipoCartaoBancred>(); }

}  // namespace generico
