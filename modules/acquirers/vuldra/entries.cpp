// Which screen a request opens, and what is taken from the card's services before.
#include "modules/acquirers/vuldra/vuldra.h"

using namespace vuldra;

static void TrataServico1() {
  auto bandeira = Trim(Trecho(LeCampo(KALVOR_SERVICO_1), 5, 9));
  if (Numero(bandeira, 0) > 0) Grava(DORSEL_BANDEIRA, bandeira);
}
static void TrataServicoQWorkingKey() {
  if (Secret chave = ServicoQ("012"); !chave.empty()) Grava(KALVOR_SERVICO_3, chave);
}
static bool VerificaSeCartaoCombustivelCamposObrigatorios() {
  if (LeCampo(DORSEL_FUEL_CONTROL) != "1") return true;
  int falta = LeCampo(DORSEL_PRODUTO_CODIGO).empty()  ? 820
              : LeCampo(DORSEL_PRODUTO_VALOR).empty() ? 1392
              : LeCampo(DORSEL_PRODUTO_QTD).empty()   ? 1311
                                                      : 0;
  if (falta) NegaPedido(falta);
  return !falta;
}
static void Cancela(bool habilitado, Tela* tela) { habilitado ? void(tela(nullptr)) : NegaPedido(993); }

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) {
  TVuldraMain modulo;
  TrataServico5TipoVenda();
  if (LeCampo(KALVOR_TIPO_VENDA).empty()) return NegaPedido(327);
  TrataServico1();
  TrataServicoQWorkingKey();
  if (!VerificaSeCartaoCombustivelCamposObrigatorios()) return;

  auto tipo = TipoDeVenda();
  Tela* tela = tipo == kVendaCredito       ? kVendasCredito.Para(RoteiaCredito())
               : tipo == kVendaDebito      ? FrmDeb_Mnu
               : tipo == kVendaDebitoFrota ? FrmVisFuelCtrl_Deb
                                           : nullptr;
  tela ? void(tela(nullptr)) : NegaPedido(327);
}

MODULE_ENTRY void ExecutaFuncaoADM(int operacao) {
  TVuldraMain modulo;
  if (VerificaServico5("FUELCTRL:", '1')) TrataServicoQWorkingKey();
  TrataServico5TipoVenda();
  TrataServico1();
  auto tipo = TipoDeVenda();
  bool debito = tipo == kVendaDebito || tipo == kVendaDebitoFrota;
  if (!debito && tipo != kVendaCredito) return NegaPedido(327);
  if (operacao == kFuncaoCancela)
    return debito ? Cancela(CancelaDebitoHabilitado(), FrmDeb_Cnc) : Cancela(CancelaCreditoHabilitado(), FrmCrd_Cnc);
  if (operacao != kFuncaoOutras || !debito) return NegaPedido(958);
  if (TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CONSULTA_SALDO_DEBITO) && VerificaServico4("4"))
    FrmCnsSaldo_Deb(nullptr);
}

MODULE_ENTRY void ExecutaGenerico(int operacao) {
  TVuldraMain modulo;
  Tela* tela = operacao == 0 ? FrmPagamento : operacao == 1 ? FrmPag_Cnc : operacao == 10 ? FrmPagto_Mnu : nullptr;
  tela ? void(tela(nullptr)) : NegaPedido(218);
}

MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
