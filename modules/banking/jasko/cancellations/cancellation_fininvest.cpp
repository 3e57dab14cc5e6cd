// Cancels a payment to Fininvest, of one form or of several.
#include "modules/banking/jasko/cancellations/cancellation_form.h"

namespace jasko {

constexpr auto kPagamentoFininvest = Linhas({""}) + kFininvestPago;
constexpr auto TrnCancelamentoDinheiroFin = kTransacaoNaRede + kPagamentoFininvest;  // of a cheque too
constexpr auto TrnCancelamentoDebitoFin = kTransacao + kPagamentoFininvest + kCartaoCancelado;

static TDescritorTransacao TrnCancelamentoMultiplasFormas(const Partes& partes) {
  auto trn = kTransacao + kPagamentoFininvest + Linhas({KALVOR_QTDE_CHEQUES});
  for (auto forma : {kDinheiro, kCheque, kDebito})
    if (partes.Tem(forma)) trn = trn + BlocoDaParte(forma);
  if (!partes.Tem(kDebito)) return trn;
  return trn + Linhas({KALVOR_CODIGO_DEBITO, KALVOR_REDE_DESTINO, "", KALVOR_CARTAO, {KALVOR_VALOR_DEBITO, 4}}) +
         kVendaCancelada;
}

namespace {

struct TFrmCrt_CFN : TFrmCFN_Trn {
  ComprovanteDoCartao comprovante{pnCaptura};

  TFrmCrt_CFN() {
    comprovante.semNumero = NsuTrivo::kComprovanteInvalido;
    comprovante.edDtTransacao.semData = "Data da transação inválida"_w;
    comprovante.edDtTransacao.doPos = false;
  }
};

struct TFrmDin_CFN : Cancela<TFrmCFN_Trn, kDinheiro> {
  TFrmDin_CFN() : Cancela(TrnCancelamentoDinheiroFin) {}
};
struct TFrmChq_CFN : Cancela<TFrmCFN_Trn, kCheque> {
  TFrmChq_CFN() : Cancela(TrnCancelamentoDinheiroFin) {}
};
struct TFrmDeb_CFN : Cancela<TFrmCrt_CFN, kDebito> {
  TFrmDeb_CFN() : Cancela(TrnCancelamentoDebitoFin) {}
};

struct TFrmMFP_CFN : TFrmCrt_CFN {
  Partes partes;

  void IniciaCamposForm() override {
    Define("Cancelamento Correspondente Bancário"_w, TrnCancelamentoMultiplasFormas(partes), "52");
    comprovante.Visible = partes.Tem(kDebito);
    TFrmCrt_CFN::IniciaCamposForm();
  }
  bool GravaCamposKalvor() override {  // chip and PIN are for the debit part
    return TFrmCrt_CFN::GravaCamposKalvor() &&
           (!partes.Tem(kDebito) || Grava(DORSEL_VALOR_TOTAL, partes.Texto(kDebito)));
  }
  int VerificaAutorizaTransacao() override {
    constexpr std::size_t kSubfuncao = 2;
    Grava(DORSEL_VALOR_TOTAL, partes.Soma());
    Grava(KALVOR_CODIGO_DEBITO, "035");
    auto doDebito = 6 + kSubfuncao + partes.Texto(kDebito).size() +
                    TamanhoDe({KALVOR_REDE_DESTINO, KALVOR_CODIGO_DEBITO, KALVOR_CARTAO, DORSEL_NUM_DOCUMENTO,
                        DORSEL_DATA_TRANSACAO, KALVOR_CODIGO_SEGURANCA});
    for (unsigned campo : {KALVOR_IDENTIFICACAO_POSITIVA, KALVOR_TRILHAS_CRIPTOGRAFADAS, KALVOR_DADOS_EMV})
      doDebito += Secret(Trim(LeCampo(campo))).size();  // as texts: each up to its first zero byte
    partes.Grava(48, {4, 4, doDebito});
    return TFrmCrt_CFN::VerificaAutorizaTransacao();
  }
};

struct TFrmCVC_MFP : TFrmConfirma {
  Label lbValorDin{pnCaptura, "Dinheiro:"};
  EditValor edValorDin{pnCaptura, 12, ""};
  Label lbValorChq{pnCaptura, "Cheque:"};
  EditValor edValorChq{pnCaptura, 12, ""};
  Label lbValorDeb{pnCaptura, "Débito:"_w};
  EditValor edValorDeb{pnCaptura, 12, ""};
  Label lbValorTotal{pnCaptura, "Total:"};
  EditValor edValorTotal{pnCaptura, 12, ""};
  EditValor* const valores[3] = {&edValorDin, &edValorChq, &edValorDeb};

  TFrmCVC_MFP() {
    lbTitulo.Caption = "Cancelamento de Pagamento com Múltiplas Formas de Pagamento"_w;
    btRetorna.Caption = "&9 - Cancela";
    edValorTotal.Enabled = false;
    for (auto* edit : valores)
      edit->OnExit = [this, edit] {
        if (edit->Text().empty()) edit->SetText("0");
        edValorTotal.SetText(std::to_string(Digitadas().Soma()));
      };
  }
  Partes Digitadas() const {
    Partes partes;
    for (auto forma : {kDinheiro, kCheque, kDebito}) partes.valor[forma] = Numero(valores[forma]->Centavos(), 0);
    return partes;
  }
  bool SaoVarias(const Partes& partes) {
    constexpr const char* kNomes[] = {"Dinheiro", "Cheque", "Débito"_w};
    if (partes.Soma() == 0)
      return Caixa("Nenhum valor para Cancelamento de Pagamento foi fornecido.", bxError), Repete(edValorDin);
    for (auto forma : {kDinheiro, kCheque, kDebito}) {
      if (partes.valor[forma] != partes.Soma()) continue;
      Caixa(
          Formata(
              "Somente o valor para Cancelamento de Pagamento em %s foi fornecido.\n\rForneça valor para outra forma de Pagamento."_w,
              {kNomes[forma]}),
          bxError);
      return Repete(forma == kDinheiro ? edValorChq : edValorDin);
    }
    return true;
  }
  void Estrada() override {
    auto partes = Digitadas();
    if (!SaoVarias(partes)) return;
    KeepTyped tentativa;  // the card of a try that is given up
    Grava({{DORSEL_VALOR_TOTAL, partes.valor[kDebito]}, {KALVOR_TIPO_VENDA, kVendaDebito}});
    if (partes.Tem(kDebito) && !ConsultaCartao(modulo.h.PagTrnGen())) return;
    Grava(DORSEL_VALOR_TOTAL, partes.Soma());
    CriaExecutaFormCom<TFrmMFP_CFN>(this, [&](auto& form) { form.partes = partes; });
  }
};

}  // namespace

int FrmDin_CFN(Form* chamador) { return CriaExecutaForm<TFrmDin_CFN>(chamador); }
int FrmChq_CFN(Form* chamador) { return CriaExecutaForm<TFrmChq_CFN>(chamador); }
int FrmDeb_CFN(Form* chamador) { return CriaExecutaForm<TFrmDeb_CFN>(chamador); }
int FrmCVC_MFP(Form* chamador) { return CriaExecutaForm<TFrmCVC_MFP>(chamador); }

}  // namespace jasko
