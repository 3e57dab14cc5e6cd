// Which tax, and how it is paid. The same menus lead to the cancellations.
#include "modules/banking/jasko/taxes/taxes.h"

namespace jasko {
namespace {

class TFrmPagtoGrupo4_Mnu : public TFrmMnu_Mod {
 public:
  explicit TFrmPagtoGrupo4_Mnu(Tributo tributo) : tributo_(tributo) {}

  void IniciaFormularioMenu() override {
    auto& daEmpresa = modulo.h[ServicoHzinho_28_FormaPagamentoAutorizadasEmpresa];
    lbTitulo.Caption = "Formas de Pagamento";
    opcoes = {{"Dinheiro", [this] { Segue(kTributoDinheiro); }}, {"Cheque", [this] { Segue(kTributoCheque); }},
        {"Débito "_w + Trim(daEmpresa(3, 22)), [this] { Segue(kTributoDebito); },
            modulo.h[ServicoHzinho_Pagamento].Sim(28) || daEmpresa.Sim(31)}};
  }

 private:
  void Segue(MeioTributo meio) {
    if (modulo.TrnCNC) Grava(KALVOR_SUBFUNCAO, SubfuncaoCancelaTributo(meio));
    if (meio != kTributoDebito || LeCartao()) (modulo.TrnCNC ? CancelaTributo : PagaTributo)(this, tributo_, meio);
  }
  bool LeCartao() {
    if (tributo_ == kDarfPreto) {
      modulo.h.RecuperaDPCHIP();
      modulo.h.RecuperaRede(ServicoHzinho_Informacoes_Gerais_CB);
      modulo.h.RecuperaRede(ServicoHzinho_28_FormaPagamentoAutorizadasEmpresa);
    }
    KeepFields valorINSS{DORSEL_VALOR_ENTRADA_ADM};  // the pinpad would add it to the total, as a down payment
    Limpa({DORSEL_VALOR_ENTRADA_ADM});
    return LeCartaoDoBanco(tributo_ == kDarfPreto && (!modulo.TrnADM || modulo.TrnCNC) ? kTributo : kSaque);
  }
  const Tributo tributo_;
};
struct TFrmPagtoGrupo4DarfPreto_Mnu : TFrmPagtoGrupo4_Mnu {
  TFrmPagtoGrupo4DarfPreto_Mnu() : TFrmPagtoGrupo4_Mnu(kDarfPreto) {}
};
struct TFrmPagtoGrupo4DarfSimples_Mnu : TFrmPagtoGrupo4_Mnu {
  TFrmPagtoGrupo4DarfSimples_Mnu() : TFrmPagtoGrupo4_Mnu(kDarfSimples) {}
};
struct TFrmPagtoGrupo4GPS_Mnu : TFrmPagtoGrupo4_Mnu {
  TFrmPagtoGrupo4GPS_Mnu() : TFrmPagtoGrupo4_Mnu(kGPS) {}
};

struct TFrmPagtoDivGrupo4_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto opcao = [this](Tributo tributo, Tela* meios, const char* chave) -> Opcao {
      return {
          NomeDoTributo(tributo), [=, this] { Grava(KALVOR_TIPO_FUNCAO, tributo), meios(this); }, Habilitado(chave)};
    };
    lbTitulo.Caption = "Menu Pagamento Diversos";
    opcoes = {opcao(kDarfPreto, CriaExecutaForm<TFrmPagtoGrupo4DarfPreto_Mnu>, "PagamentoDARFPreto"),
        opcao(kDarfSimples, CriaExecutaForm<TFrmPagtoGrupo4DarfSimples_Mnu>, "PagamentoDARFSimples"),
        opcao(kGPS, CriaExecutaForm<TFrmPagtoGrupo4GPS_Mnu>, "PagamentoGPS")};
  }
};

}  // namespace

int FrmPagtoDivGrupo4_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPagtoDivGrupo4_Mnu>(chamador); }

}  // namespace jasko
