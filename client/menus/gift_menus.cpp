#include "client/menus/gift_menus.h"

#include <deque>

#include "client/menus/menu.h"
#include "client/menus/sale_query.h"

namespace client {

struct OperacaoGift {
  int legenda;
  const char* grupo;
  int pedida;                  // the POS may want this one and no other
  const char* menu = nullptr;  // for the card-prefix query, where it is not the usual one
};
struct MenuGift {
  int titulo;
  OperacaoGift operacoes[4];
};
constexpr MenuGift kCancelamentoGift{2015, {{2012, "4", 20}, {2016, "2", 19}, {2212, "13", 21}, {2443, "33", 18}}};
constexpr MenuGift kAdministracaoGift{
    2210, {{2012, "3", 10}, {2211, "5", 11}, {2212, "12", 12, "6-3339-3534"}, {2443, "31", 7}}};

namespace {

class TFrmMenuGift : public TFrmMenu {
 public:
  explicit TFrmMenuGift(const MenuGift& menu) : menu_(menu) {
    for (auto& o : menu.operacoes)
      opcoes_.emplace_back(
          PnlMainMenu, Formata("&%d - %s", {opcoes_.size() + 1, Msg(o.legenda)}), [this, &o] { Escolhe(o); });
  }
  void FormShow() override {
    TFrmMenu::FormShow();
    lbTitulo.Caption = Msg(menu_.titulo);
    auto pedida = std::ranges::find(menu_.operacoes, NumeroDe(DORSEL_OPERACAO), &OperacaoGift::pedida);
    for (std::size_t i = 0; i < opcoes_.size(); ++i)
      opcoes_[i].Enabled = pedida == std::end(menu_.operacoes) || pedida == &menu_.operacoes[i];
  }

 private:
  void Escolhe(const OperacaoGift& o) {
    if (o.menu) Grava(KALVOR_REDE_GIFT, o.menu);
    Grava({{KALVOR_TIPO_VENDA, kVendaGift}, {KALVOR_GRUPO_PAGAMENTO, o.grupo}});
    ModalResult = mrOk;
  }
  const MenuGift& menu_;
  std::deque<Button> opcoes_;
};

struct TFrmMenuCancGift : TFrmMenuGift {
  TFrmMenuCancGift() : TFrmMenuGift(kCancelamentoGift) {}
};
struct TFrmMenuAdmGift : TFrmMenuGift {
  TFrmMenuAdmGift() : TFrmMenuGift(kAdministracaoGift) {}
};

}  // namespace

bool EscolheOperacaoGift(bool cancelamento) {
  Grava(KALVOR_MENU_GIFT, "1");
  if (cancelamento) return CreateForm<TFrmMenuCancGift>()->ShowModal() == mrOk;
  requisicao.ModoMenuCancela = Requisicao::kAdmGift;
  return CreateForm<TFrmMenuAdmGift>()->ShowModal() == mrOk;
}

}  // namespace client
