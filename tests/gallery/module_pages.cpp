// Screens of real modules. Each opens in a fresh request, with the fields that its host or POS would have given.
#include "fakes/fakes.h"
#include "modules/acquirers/marlo/marlo.h"
#include "modules/acquirers/quenta/quenta.h"
#include "modules/cheque/cheque/cheque.h"
#include "modules/gift/gift/gift.h"
#include "modules/loyalty/tevri/tevri.h"
#include "modules/pharmacy/hervo/hervo.h"
#include "modules/privatelabel/xerla/xerla.h"
#include "tests/gallery/gallery.h"

using Campos = std::initializer_list<std::pair<unsigned, Valor>>;

// Turns a module's screen function into a page that can be opened again and again. Each opening
// empties the shared world, writes the given fields, builds the module and only then calls the
// screen, which finds its request in place. The fields are copied into the returned function, so
// they outlive the list they were written in.
template <class Modulo>
static std::function<void()> Tela(int (*tela)(ui::Form*), std::vector<std::pair<unsigned, Valor>> campos = {}) {
  return [=] {
    // Comes before the fields, which it would otherwise wipe out, and keeps the previous page's
    // values from showing here.
    world = {};
    for (auto& [id, valor] : campos) Grava(id, valor);
    Modulo modulo;
    tela(nullptr);
  };
}

// "Cancelamento" opens the same menu as the page before it, but types "2" to go on from there,
// then 15000, Enter and 1506.
std::vector<Page> ModulePages() {
  return {
      {"Menu de cancelamento", Tela<quenta::TQuentaMain>(quenta::FrmCnc_Mnu)},
      {"Cancelamento", Tela<quenta::TQuentaMain>(quenta::FrmCnc_Mnu),
          [](auto& op) { op.Types("2").Types("15000\r1506"); }},
      {"Debito pre-datado", Tela<marlo::TMarloMain>(marlo::FrmPrd_Deb, {{10120, 1000}})},
      {"Venda parcelada", Tela<xerla::TXerlaMain>(xerla::FrmEst_CrdPar, {{KALVOR_SERVICO_5, "RMED:1;"}})},
      {"Receita", Tela<hervo::THervoMain>(hervo::FrmCapturaReceita_Mod, {{DORSEL_QTD_PRODUTOS, 3}})},
      {"Cheques", Tela<cheque::TChequeMain>(cheque::FrmMult_Chq, {{KALVOR_LISTA_PRODUTOS_COMBUSTIVEL, 5}}),
          [](auto& op) { op.Types("850012\r1\r12000\r1506"); }},
      {"Resgate de pontos", Tela<tevri::TTevriMain>(tevri::FrmResgatePonto_Crd)},
      {"Recusa", Tela<tevri::TTevriMain>(tevri::FrmResgatePonto_Crd),
          [](auto& op) { op.Types("123\r12345678900\r2\r\r"); }},
      {"Escolha de uma linha",
          [] {
            FrmSelecOpcao("PRODUTOS", {"Recarga R$ 15,00", "Recarga R$ 20,00"});
          }},
  };
}
