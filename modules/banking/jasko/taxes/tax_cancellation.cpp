// A paid slip is found by its amount, its payer and the number that the host gave it.
#include "modules/banking/jasko/account_forms.h"
#include "modules/banking/jasko/taxes/taxes.h"

namespace jasko {

constexpr auto TrnCancelamentoDinheiro =
    kTransacaoNaRede + Linhas({"", DORSEL_VALOR_TOTAL, KALVOR_DADOS_CAPTURADOS, {KALVOR_DADOS_CAPTURADOS, Vez(1)}});
constexpr auto TrnCancelamentoCheque = TrnCancelamentoDinheiro;
constexpr auto TrnCancelamentoDebitoCB = TrnCancelamentoDinheiro + kDebitoDoTributo;

namespace {

struct TFrmCancPagtoDiv_Trn : TFrmCancGrupo3_Trn {
  Contribuinte contribuinte{pnCaptura};
  Identificador edIdentificador{pnCaptura};

  TFrmCancPagtoDiv_Trn(const TDescritorTransacao& trn, MeioTributo meio) {
    Define("", trn, SubfuncaoCancelaTributo(meio));
  }

  void TrataCamposHabilitados(Tributo tributo) {
    constexpr const char* kNomes[] = {"Darf Preto", "Darf Simples", "GPS"};
    lbTitulo.Caption =
        Formata("%s - Cancelamento de Pagamento com %s", {kNomes[tributo - kDarfPreto], NomeDoTributo(tributo)});
    edIdentificador.Visible = tributo == kGPS;
    contribuinte.Visible = tributo != kGPS;
    if (contribuinte.Visible) PreencheContribuinte(tributo == kDarfSimples);
  }
  void PreencheContribuinte(bool soEmpresas) {
    auto pessoa = LeCampo(DORSEL_TIPO_PESSOA), documento = RemoveFormato(LeCampo(DORSEL_CPF_CNPJ));
    auto aceita = [&](const std::string& p) { return p == "J" || (p == "F" && !soEmpresas); };
    if (soEmpresas) contribuinte.SoEmpresas();
    if (pessoa.empty()) {
      contribuinte.Escolhe(soEmpresas ? "J" : Contribuinte::PessoaDe(documento), false);
      if (!aceita(Contribuinte::PessoaDe(documento))) Limpa({DORSEL_CPF_CNPJ});
    } else {
      contribuinte.Escolhe(pessoa, aceita(pessoa));
      if (!aceita(pessoa)) Limpa({DORSEL_TIPO_PESSOA});
    }
    if (!soEmpresas) contribuinte.FixaDocumento(documento);
  }

  bool GravaCamposKalvor() override {
    return TFrmCancGrupo3_Trn::GravaCamposKalvor() &&
           Grava(KALVOR_DADOS_CAPTURADOS, contribuinte.Visible ? contribuinte.Documento() : edIdentificador.Valor()) &&
           Grava(KALVOR_DADOS_CAPTURADOS, EdNsuTrivo.Text(), 1);
  }
};

struct TFrmCancPagtoDiv_Din : TFrmCancPagtoDiv_Trn {
  TFrmCancPagtoDiv_Din() : TFrmCancPagtoDiv_Trn(TrnCancelamentoDinheiro, kTributoDinheiro) {}
};
struct TFrmCancPagtoDiv_Chq : TFrmCancPagtoDiv_Trn {
  TFrmCancPagtoDiv_Chq() : TFrmCancPagtoDiv_Trn(TrnCancelamentoCheque, kTributoCheque) {}
};
struct TFrmCancPagtoDiv_DebCB : ComSenhaDoTributo<TFrmCancPagtoDiv_Trn> {
  ContaDoTributo cbTipoConta{pnCaptura};
  TFrmCancPagtoDiv_DebCB() : ComSenhaDoTributo(TrnCancelamentoDebitoCB, kTributoDebito) {}
};

}  // namespace

int CancelaTributo(Form* chamador, Tributo tributo, MeioTributo meio) {
  auto doTributo = [=](TFrmCancPagtoDiv_Trn& form) { form.TrataCamposHabilitados(tributo); };
  return meio == kTributoDinheiro ? CriaExecutaFormCom<TFrmCancPagtoDiv_Din>(chamador, doTributo)
         : meio == kTributoCheque ? CriaExecutaFormCom<TFrmCancPagtoDiv_Chq>(chamador, doTributo)
                                  : CriaExecutaFormCom<TFrmCancPagtoDiv_DebCB>(chamador, doTributo);
}

}  // namespace jasko
