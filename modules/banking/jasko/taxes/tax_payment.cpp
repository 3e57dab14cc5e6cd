// A slip paid in cash, by cheque or by debit card. Its message is a head, the slip, and the rows of the means.
#include "modules/banking/jasko/cheque_form.h"
#include "modules/banking/jasko/taxes/tax_forms.h"

namespace jasko {
namespace {

constexpr struct {
  const char* nome;
  TLinhas linhas;
} kMeios[] = {
    {"Dinheiro", kDadosBacen}, {"Cheque", Linhas({Dado(0), Dado(1)})}, {"Cartão de Débito"_w, kDebitoDoTributo}};

template <class Guia, MeioTributo kMeio>
struct PagaGuia : Guia {
  PagaGuia() : Guia(kMeio == kTributoDebito) { Descreve(*this); }

  static void Descreve(TFrmMod& form) {
    constexpr auto trn = kTransacaoNaRede + Linhas({"1"}) + Guia::kGuia +
                         Linhas({DORSEL_VALOR_JUROS, DORSEL_VALOR_TOTAL}) + kMeios[kMeio].linhas;
    constexpr int kEmDinheiro = Guia::kQual == kDarfPreto ? 20 : Guia::kQual == kDarfSimples ? 24 : 28;
    form.Define(Formata("Pagamento %s com %s", {NomeDoTributo(Guia::kQual), kMeios[kMeio].nome}), trn,
        std::to_string(kEmDinheiro + kMeio));
  }
};

// ---- cash

struct TFrmPgtGrupo4DarfPreto_Din : PagaGuia<TFrmPgtGrupo4_DarfPreto, kTributoDinheiro> {};
struct TFrmPgtGrupo4DarfSimples_Din : PagaGuia<TFrmPgtGrupo4_DarfSimples, kTributoDinheiro> {};
struct TFrmPgtGrupo4Gps_Din : PagaGuia<TFrmPgtGrupo4_GPS, kTributoDinheiro> {};

// ---- cheque: a screen of its own takes it, and sends the message

struct TFrmTrnDadosCta_Grp4 : TFrmColetaDadosChq_Trn {};

template <class Guia>
struct PagaComCheque : PagaGuia<Guia, kTributoCheque> {
  void Estrada() override {
    if (!this->PreparaCartao()) return;
    if (CriaExecutaFormCom<TFrmTrnDadosCta_Grp4>(this, this->Descreve) != mrOk) this->Encerra(801);
  }
};
struct TFrmPgtGrupo4DarfPreto_Chq : PagaComCheque<TFrmPgtGrupo4_DarfPreto> {};
struct TFrmPgtGrupo4DarfSimples_Chq : PagaComCheque<TFrmPgtGrupo4_DarfSimples> {};
struct TFrmPgtGrupo4Gps_Chq : PagaComCheque<TFrmPgtGrupo4_GPS> {};

// ---- debit card

template <class Guia>
using PagaComDebito = ComSenhaDoTributo<PagaGuia<Guia, kTributoDebito>>;
struct TFrmPgtGrupo4DarfPreto_Crt : PagaComDebito<TFrmPgtGrupo4_DarfPreto> {};
struct TFrmPgtGrupo4DarfSimples_Crt : PagaComDebito<TFrmPgtGrupo4_DarfSimples> {};

struct TFrmPgtGrupo4Gps_Crt : PagaComDebito<TFrmPgtGrupo4_GPS> {
  int VerificaAutorizaTransacao() override {  // the INSS value stays empty until the message goes
    edValorINSS.Grava();
    return ComSenhaDoTributo::VerificaAutorizaTransacao();
  }
};

template <class... Meios>
constexpr std::array<Tela*, sizeof...(Meios)> kTelas{CriaExecutaForm<Meios>...};

}  // namespace

int PagaTributo(Form* chamador, Tributo tributo, MeioTributo meio) {
  constexpr std::array kPorTributo{
      kTelas<TFrmPgtGrupo4DarfPreto_Din, TFrmPgtGrupo4DarfPreto_Chq, TFrmPgtGrupo4DarfPreto_Crt>,
      kTelas<TFrmPgtGrupo4DarfSimples_Din, TFrmPgtGrupo4DarfSimples_Chq, TFrmPgtGrupo4DarfSimples_Crt>,
      kTelas<TFrmPgtGrupo4Gps_Din, TFrmPgtGrupo4Gps_Chq, TFrmPgtGrupo4Gps_Crt>};
  return kPorTributo[tributo - kDarfPreto][meio](chamador);
}

}  // namespace jasko
