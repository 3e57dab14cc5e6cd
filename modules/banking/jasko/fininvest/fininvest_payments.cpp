// Fininvest's document paid in one form, or where the debit card's own module charges it.
#include "modules/banking/jasko/bills/bill_payments.h"
#include "modules/banking/jasko/bills/card_payment.h"
#include "modules/banking/jasko/fininvest/fininvest.h"

namespace jasko {

constexpr auto kPagos = Linhas({Dado(0)}) + kDocumentosFininvest;
constexpr auto kNoCartaoDeDebito =
    kTransacao + kPagos + Linhas({Dado(1)}) + kRedeDoCartao + Linhas({kValor}) + kCartaoDeDebito;

constexpr auto TrnPagamentoDinheiroFin = kTransacaoNaRede + kPagos;
constexpr auto TrnPagamentoChequeFin = kTransacao + Linhas({""}) + kDocumentosFininvest + Linhas({Dado(0), Dado(1)});
constexpr auto TrnPagamentoDebitoFin = kNoCartaoDeDebito + kDadosDoChip;
constexpr auto TrnPagamentoDebitoForcadoFin = kNoCartaoDeDebito + Linhas({Dado(2)}) + kDadosDoChip;
constexpr auto TrnPagamentoCreditoFin =
    kTransacao + Linhas({"1", KALVOR_RESPOSTA_PERGUNTA_1}) + kValoresDaConta + Linhas({"0"}) + kCodigoDaConta +
    Linhas({Dado(1)}) + kRedeDoCartao + kCartaoDeCredito +
    Linhas({"", {DORSEL_VALOR_ENTRADA, 4}, KALVOR_BLOCO_SENHA, kCSEG, KALVOR_COD_AUTORIZACAO}) + kDadosDoChip;
// KALVOR_TEXTO_MODULO: the three parts, each with a ";" behind it
constexpr auto TrnPagamentoGenericoFininvest =
    kTransacao + kPagos + Linhas({{KALVOR_TEXTO_MODULO, ';'}, ""}) + kDadosBacen;

namespace {

struct TFrmPFN_Din : TFrmPagamento {
  TFrmPFN_Din() {
    Define(kEmDinheiro, TrnPagamentoDinheiroFin, "16");
    semCartao = true;
  }
};
struct TFrmPFN_Chq : TFrmPgtChq_Trn {
  TFrmPFN_Chq() { Define(kEmCheque, TrnPagamentoChequeFin, "17"); }
};
struct TFrmPFN_Deb : TFrmDebito {
  TFrmPFN_Deb() {
    Define(kNoDebito, TrnPagamentoDebitoFin, "18");
    forcado = TrnPagamentoDebitoForcadoFin;
  }
};
struct TFrmPFN_Cred : TFrmCredito {
  TFrmPFN_Cred() { Define(kNoCredito, TrnPagamentoCreditoFin, "19"); }
  bool GravaCamposKalvor() override {
    return TFrmCredito::GravaCamposKalvor() && GravaDado(1, "56") &&
           Grava(KALVOR_CARTAO, Secret(Trim(LeSegredo(KALVOR_CARTAO))));
  }
};

class TFrmPagtoGen_Fin : public TFrmPagamento {
 public:
  Partes partes;

  TFrmPagtoGen_Fin() {
    Define("Formas de Pagamento", TrnPagamentoGenericoFininvest, "28");
    semCartao = true;
  }

 private:
  void Estrada() override {
    if (!ValidaCamposForm()) return;
    if (partes.Soma() == 0) partes.valor[kDebito] = Numero(edValor.Centavos(), 0);  // typed for a document of 0,00
    if (partes.Tem(kDebito) && !CobraDebito()) return void(Encerra());
    Grava(KALVOR_TEXTO_MODULO,
        JuntaItens(';', {partes.Tem(kDinheiro) ? "1:" + partes.Texto(kDinheiro) : "",
                            partes.Tem(kCheque) ? JuntaItens(':', {"2", partes.Texto(kCheque), partes.tipoEntradaCheque,
                                                                      partes.linhaDoCheque})
                                                : "",
                            partes.Tem(kDebito) ? cartao_.Registro(partes.valor[kDebito]) : ""}));
    if (ProcessaCartao()) Conclui();
  }
  bool CobraDebito() {
    KeepFields total{DORSEL_VALOR_TOTAL};
    Grava({{DORSEL_VALOR_TOTAL, partes.Texto(kDebito)}, {KALVOR_TIPO_VENDA, kVendaDebito}});
    return ClienteConfirmaValor(partes.Texto(kDebito)) && cartao_.Paga(lbMensagem);
  }
  bool PagaTudoOuNada() override { return partes.Tem(kDebito); }
  void TrataResposta() override {
    if (partes.Tem(kDebito)) cartao_.Conclui();
  }
  PagamentoNoModulo cartao_;
};

}  // namespace

int FrmPFN_Cred(Form* chamador) { return CriaExecutaForm<TFrmPFN_Cred>(chamador); }
int FrmPagtoGen_Fin(Form* chamador, const Partes& partes) {
  return CriaExecutaFormCom<TFrmPagtoGen_Fin>(chamador, [&](auto& form) { form.partes = partes; });
}
int PagaTudo(Form* chamador, Forma forma) {
  if (forma == kDinheiro) return CriaExecutaForm<TFrmPFN_Din>(chamador);
  if (forma == kCheque) return CriaExecutaForm<TFrmPFN_Chq>(chamador);
  if (!Modulo().h.PagTrnGen()) return CriaExecutaForm<TFrmPFN_Deb>(chamador);
  Partes soDebito;
  soDebito.valor[kDebito] = Modulo().serie.Total();
  return FrmPagtoGen_Fin(chamador, soDebito);
}

}  // namespace jasko
