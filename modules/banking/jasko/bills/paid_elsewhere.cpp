// Bills whose money comes from a transaction of its own: a card sale in another module, or a withdrawal. The bank gets
// that transaction's numbers, and the POS one answer for both.
#include "modules/banking/jasko/account_forms.h"
#include "modules/banking/jasko/bills/bill_payments.h"
#include "modules/banking/jasko/bills/card_payment.h"

namespace jasko {

constexpr auto kContasPorFora = kTransacao + Linhas({Dado(0)}) + kContas;
constexpr auto TrnPagamentoGenerico = kContasPorFora + Linhas({{KALVOR_TEXTO_MODULO, ';'}, ""}) + kDadosBacen;
constexpr auto TrnPagamentoGenericoSaque =
    kContasPorFora +
    Linhas({{DORSEL_NUM_DOCUMENTO, "6:", ':'}, {DORSEL_DATA_TRANSACAO, ':'}, {KALVOR_TEXTO_MODULO, ';'}, ""});
constexpr auto TrnSaqueCartaoMagPagtoCta = kTransacao +
                                           Linhas({DORSEL_VALOR_TOTAL, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, Dado(0),
                                               kNSPIN, kCHKSUM, {KALVOR_FABRICANTE_PINPAD_CB, "FABPIN:"}, kCSEG}) +
                                           kDadosDoChip;

namespace {

struct TFrmPagto_Gen : TFrmPagamento {
  PagamentoNoModulo* cartao = nullptr;

  TFrmPagto_Gen() { semCartao = true; }
  bool PagaTudoOuNada() override { return true; }
  void TrataResposta() override {
    if (cartao) cartao->Conclui();
  }
};

struct TFrmSaquePagtoCta_CMag : TFrmColetaTipoContaSaque {
  TFrmSaquePagtoCta_CMag() { Define("Saque com Cartão Magnético"_w, TrnSaqueCartaoMagPagtoCta, "22"); }
  bool GravaCamposKalvor() override {
    return TFrmColetaTipoContaSaque::GravaCamposKalvor() && Grava(KALVOR_GRUPO_PAGAMENTO, "3");
  }

  void Estrada() override {
    if (!PreparaCartao()) return;
    if (Envia() == 0) PagaContas();
    Encerra();  // unless the bills are paid, this refusal undoes the withdrawal
  }
  void PagaContas() {
    constexpr int kDadosDoSaque = 1;
    PresetaRecusa();
    for (auto& saque : RegistrosH(kDadosDoSaque))
      Grava({{DORSEL_NUM_DOCUMENTO, saque(27, 32)}, {DORSEL_DATA_TRANSACAO, saque(5, 8)}});
    constexpr auto kPagoComSaque = "6";  // as the kind of sale. Elsewhere a fleet card's
    Grava(
        {{KALVOR_TEXTO_MODULO, CodigoEmpresaTEF()}, {KALVOR_TIPO_VENDA, kPagoComSaque}, {KALVOR_PROCESSA_CARTAO, "0"}});
    CriaExecutaFormCom<TFrmPagto_Gen>(
        this, [](auto& form) { form.Define("Pagamento de Contas", TrnPagamentoGenericoSaque, "28"); });
  }
};

}  // namespace

void PagaNoModuloDoCartao(TFrmMod& menu) {
  bool credito = TipoDeVenda() == kVendaCredito;
  PagamentoNoModulo cartao;
  if (!cartao.Paga(menu.lbMensagem)) return void(menu.Encerra());
  // The bank's record names the amount of the first bill, not that of the sale.
  auto& serie = Modulo().serie;
  bool digitado = serie.Aberto();
  if (digitado) Grava(DORSEL_VALOR_TOTAL, cartao.cobrado);  // or the bank's form would ask for another
  Grava(KALVOR_TEXTO_MODULO, cartao.Registro(digitado ? cartao.cobrado : serie.aceitos.front().total));
  CriaExecutaFormCom<TFrmPagto_Gen>(&menu, [&](auto& form) {
    form.Define(credito ? kNoCredito : kNoDebito, TrnPagamentoGenerico, "28");
    form.cartao = &cartao;
  });
}

void PagaComSaque(TFrmMod& menu) {
  auto& h = Modulo().h;
  Modulo().cartao = {};
  if (h.Rede(ServicoHzinho_Informacoes_Gerais_CB) == kRedeDoPinpadCB) h.RecuperaDPCHIP();
  if (menu.LeCartaoDoBanco(kPagamento)) CriaExecutaForm<TFrmSaquePagtoCta_CMag>(&menu);
  LargaPinpadCB();
}

}  // namespace jasko
