// Cancels a sale that the host's log lacks: the operator tells how it was to be paid. Date, number, authorisation code
// and value are in the fields already.
#include "modules/acquirers/corvel/cancellation.h"
#include "modules/acquirers/corvel/messages.h"
#include "modules/acquirers/corvel/sale_fields.h"

namespace corvel {
namespace {

class TFrmCanc_SemRegLogTrn : public TFrmConfirma<TFrmMod> {
 public:
  Label lbValorCanc{pnCaptura, "Valor Cancelam.:"};
  Ligado<EditValor> edValorCanc{KALVOR_VALOR_CANCELAMENTO, pnCaptura, 12, "Forneça o valor do Cancelamento"_w};

  TFrmCanc_SemRegLogTrn(const std::string& oQue, TipoProduto tipo) : tipo_(tipo) {
    lbTitulo.Caption = "CANCELAMENTO DE " + oQue;
    pDescritorTrn = TrnCancelamento;
  }
  bool GravaCamposKalvor() override {
    Limpa({DORSEL_NUM_PARCELAS});  // the operator has told how the sale was paid, whatever the POS has sent
    if (!TFrmConfirma::GravaCamposKalvor()) return false;
    GravaValorCancelamento();
    GravaCodigoCancelamento(tipo_);
    return Grava(KALVOR_MODO_CANCELAMENTO, kSemLog);
  }

 protected:
  static Date DiaDaVenda() { return ParseDate(LeCampo(DORSEL_DATA_TRANSACAO)).value(); }  // the lookup has checked it

 private:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    if (!ConfirmaFormataCancelamento()) return void(Encerra(801));
    if (!VerificaProcessaCartao() || !VerificaCapturaSenha() || !VerificaObtemDadosEmv()) return;
    bool aprovada = Envia() == 0;
    if (aprovada) MostraRetornoOpr();
    DevolveCartao(aprovada ? kAceitaNoPinpad : kNaoAceitaNoPinpad);
    Encerra();
  }

  TipoProduto tipo_;
};

struct ParcelasDaVenda : Parcelas {  // no limit of today holds for them
  explicit ParcelasDaVenda(Panel& painel) : Parcelas(painel, 99) {
    rotulo.Caption = "Num. de Parcelas:";
    minimo = 2;
  }
  void Preenche() override {}
};

// ---- credit

template <Financiamento kComo>
struct TFrmCancCred_SemRegLog : TFrmCanc_SemRegLogTrn {
  explicit TFrmCancCred_SemRegLog(const std::string& como)
      : TFrmCanc_SemRegLogTrn("CARTÃO DE CRÉDITO "_w + como, kCredito) {}
  bool GravaCamposKalvor() override {
    return TFrmCanc_SemRegLogTrn::GravaCamposKalvor() && Grava(KALVOR_TIPO_FINANCIAMENTO, kComo);
  }
};
struct TFrmCancCredVista_SemRegLog : TFrmCancCred_SemRegLog<kSemFinanciamento> {
  TFrmCancCredVista_SemRegLog() : TFrmCancCred_SemRegLog("À VISTA"_w) {}
};
template <Financiamento kComo>
struct TFrmCancCredParc_SemRegLog : TFrmCancCred_SemRegLog<kComo> {
  ParcelasDaVenda edNumParc{this->pnCaptura};

  TFrmCancCredParc_SemRegLog() : TFrmCancCred_SemRegLog<kComo>(kComo == kPelaLoja ? "PARC. LOJA" : "PARC. ADM") {}
};

struct TFrmCancCred_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "CANCELAMENTO DE CARTÃO DE CRÉDITO"_w;
    opcoes = {{"À Vista"_w, CriaExecutaForm<TFrmCancCredVista_SemRegLog>},
        {"Financ. Adm.", CriaExecutaForm<TFrmCancCredParc_SemRegLog<kPelaAdministradora>>},
        {"Financ. Loja", CriaExecutaForm<TFrmCancCredParc_SemRegLog<kPelaLoja>>}};
  }
  void spEncerraClick() override { Encerra(); }
};

// ---- debit

struct TFrmCancDebVista_SemRegLog : TFrmCanc_SemRegLogTrn {
  TFrmCancDebVista_SemRegLog() : TFrmCanc_SemRegLogTrn("CARTÃO DE DÉBITO À VISTA"_w, kDebito) {}
};
struct TFrmCancDebCDC_SemRegLog : TFrmCanc_SemRegLogTrn {
  ParcelasDaVenda edNumParcelas{pnCaptura};
  DataPrimeiraParcela edDtPrimeiraParcela{pnCaptura};

  TFrmCancDebCDC_SemRegLog() : TFrmCanc_SemRegLogTrn("VENDA CREDIÁRIO"_w, kDebito) {}
  bool ValidaCamposForm() override {
    edDtPrimeiraParcela.Completa();
    return TFrmCanc_SemRegLogTrn::ValidaCamposForm() && edDtPrimeiraParcela.Confere(*this, DiaDaVenda());
  }
  bool GravaCamposKalvor() override {
    return TFrmCanc_SemRegLogTrn::GravaCamposKalvor() && edDtPrimeiraParcela.Grava(*this);
  }
};
struct TFrmCancDebPre_SemRegLog : TFrmCanc_SemRegLogTrn {
  DataPreDatado edDataPrd{pnCaptura, "Data Pré-Datado:"_w};

  TFrmCancDebPre_SemRegLog() : TFrmCanc_SemRegLogTrn("CARTÃO DE DÉBITO PRÉ-DATADO"_w, kDebito) {}
  bool ValidaCamposForm() override { return edDataPrd.Confere(*this, MaisDias(DiaDaVenda(), 1)); }
  bool GravaCamposKalvor() override { return TFrmCanc_SemRegLogTrn::GravaCamposKalvor() && edDataPrd.Grava(*this); }
};

struct TFrmCancDeb_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "CANCELAMENTO DE CARTÃO DE DÉBITO"_w;
    opcoes = {{"À Vista"_w, CriaExecutaForm<TFrmCancDebVista_SemRegLog>},
        {"Crediário"_w, CriaExecutaForm<TFrmCancDebCDC_SemRegLog>},
        {"Pré-Datado"_w, CriaExecutaForm<TFrmCancDebPre_SemRegLog>}};
  }
  void spEncerraClick() override { Encerra(); }
};

// ---- others

struct TFrmCancPC_SemRegLog : TFrmCanc_SemRegLogTrn {
  TFrmCancPC_SemRegLog() : TFrmCanc_SemRegLogTrn("PAGAMENTO DE CONTAS", kPagamentoConta) {}
};
struct TFrmCancPreAut_SemRegLog : TFrmCanc_SemRegLogTrn {
  TFrmCancPreAut_SemRegLog() : TFrmCanc_SemRegLogTrn("PRÉ-AUTORIZAÇÃO"_w, kPreAutorizacao) {}
};

}  // namespace

Tela* TelaSemRegLog(int tipo) {
  switch (tipo) {
    case kCredito:
      return CriaExecutaForm<TFrmCancCred_Mnu>;
    case kDebito:
      return CriaExecutaForm<TFrmCancDeb_Mnu>;
    case kPreAutorizacao:
      return CriaExecutaForm<TFrmCancPreAut_SemRegLog>;
    case kPagamentoConta:
      return CriaExecutaForm<TFrmCancPC_SemRegLog>;
    case kDebitoAVista:
      return CriaExecutaForm<TFrmCancDebVista_SemRegLog>;
    default:
      return nullptr;
  }
}

}  // namespace corvel
