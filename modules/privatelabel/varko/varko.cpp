// A private-label network with credit and debit cards, whose shops also sell miles and take the card's invoice.
#include "helpers/operators/operators.h"
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/credit_sale.h"
#include "modules/privatelabel/template/debit_and_balance.h"

namespace varko {
using namespace privatelabel;

constexpr auto kRede = "45";

struct TVarkoMain : TModulo {
  TVarkoMain() : TModulo("Varko.bpl", "Modulo Varko - v") {}
};

struct TFrmCrd_Trn : privatelabel::TFrmCrd_Trn<> {
  void IniciaCamposForm() override {  // the POS's instalments count only as a number
    KeepFields comoVeio{DORSEL_NUM_PARCELAS};
    auto parcelas = NumeroDe(DORSEL_NUM_PARCELAS);
    Grava(DORSEL_NUM_PARCELAS, parcelas > 0 ? std::to_string(parcelas) : "");
    privatelabel::TFrmCrd_Trn<>::IniciaCamposForm();
  }
};
struct TFrmCnc_Trn : privatelabel::TFrmCnc_Trn<> {
  TFrmCnc_Trn() { edNumDocumento.regras.regra = {AcimaDeZero, 846}; }
};

// ---- miles

constexpr TLinhas TrnMilhagem{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "90", DORSEL_OPERACAO, {DORSEL_VALOR_TOTAL, 4}};
constexpr TDescritorTransacao TrnVendaMilhagem{
    240, MERCADORIA, TrnMilhagem, {DORSEL_CODIGO_PLANO, DORSEL_CODIGO_PRODUTO}};
constexpr TDescritorTransacao TrnCancelamentoVendaMilhagem{
    240, CANCELAMENTO, TrnMilhagem, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

struct TFrmVis_VendaMilhagem : privatelabel::TFrmTrn_Mod {
  Dado edCodigoVoucher{pnCaptura,
      {.campo = DORSEL_CODIGO_PLANO, .rotulo = 1348, .dica = 1349, .maximo = 7, .regra = {AcimaDeZero, 1350}}};
  Dado edCodigoProduto{pnCaptura, {.campo = DORSEL_CODIGO_PRODUTO,
                                      .rotulo = 1146,
                                      .dica = 131,
                                      .maximo = 13,
                                      .regra = {[](const std::string& codigo) { return codigo.size() > 12; }, 1147}}};

  TFrmVis_VendaMilhagem() {
    lbTitulo.Caption = Msg(1351);
    pDescritorTrn = TrnVendaMilhagem;
    bCapturaSenha = false;
  }
  bool GravaCamposKalvor() override { return TFrmTrn_Mod::GravaCamposKalvor() && Grava(DORSEL_OPERACAO, "01"); }
};
struct TFrmVendaMilhagem_Cnc : TFrmCnc_Trn {
  TFrmVendaMilhagem_Cnc() {
    lbTitulo.Caption = Msg(1352);
    pDescritorTrn = TrnCancelamentoVendaMilhagem;
  }
  bool GravaCamposKalvor() override { return TFrmCnc_Trn::GravaCamposKalvor() && Grava(DORSEL_OPERACAO, "02"); }
};

static void VendeMilhagem() {
  TVarkoMain modulo;
  Grava(KALVOR_REDE_DESTINO, kRede);
  if (auto operacao = NumeroDe(DORSEL_OPERACAO); operacao != 0 && operacao != 1) return NegaPedido(327);
  CriaExecutaForm<TFrmVis_VendaMilhagem>();
}
static void CancelaMilhagem() {
  if (NumeroDe(DORSEL_OPERACAO) != 2) return NegaPedido(327);
  Grava(KALVOR_REDE_DESTINO, kRede);
  if (ValidarOperador(kSupervisor)) CriaExecutaForm<TFrmVendaMilhagem_Cnc>();
}

// ---- the invoice

constexpr TLinhas TrnFatura{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_REDE_DESTINO, {DORSEL_VALOR_TOTAL, 4},
    KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO};
constexpr TDescritorTransacao TrnPagamentoFatura{64, INTEIRO, TrnFatura, {KALVOR_DATA_VENCIMENTO_CARTAO, "", ""}};
constexpr TDescritorTransacao TrnCancPagamentoFatura{
    65, CANCELAMENTO, TrnFatura, {DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 8}}};

template <class Trn>
struct Fatura : Trn {
  Fatura(int titulo, const TDescritorTransacao& trn) {
    this->lbTitulo.Caption = "VARKO " + Msg(titulo);
    this->pDescritorTrn = trn;
    this->bCapturaSenha = false;
  }
  bool GravaCamposKalvor() override { return Trn::GravaCamposKalvor() && Grava(KALVOR_REDE_DESTINO, kRede); }
};
struct TFrmFat_Trn : Fatura<privatelabel::TFrmTrn_Mod> {
  TFrmFat_Trn() : Fatura(474, TrnPagamentoFatura) {}
};
struct TFrmFat_Cnc : Fatura<TFrmCnc_Trn> {
  TFrmFat_Cnc() : Fatura(471, TrnCancPagamentoFatura) {}
};

// ---- the entries

static void Vende() {
  TVarkoMain modulo;
  if (TipoDeVenda() == kVendaCredito) return VendeACredito<TFrmCrd_Trn>();
  TipoDeVenda() == kVendaDebito ? VendeADebito() : NegaPedido(327);
}
static void Administra(int parametro) {
  enum { kMilhagem = 2, kBotaoMilhagem = 8, kFatura = 13, kCancelaFatura = 14 };
  TVarkoMain modulo;
  auto assunto = NumeroDe(KALVOR_TIPO_VENDA, kVendaCredito);
  if (parametro == kBotaoMilhagem) assunto = kMilhagem;
  if (parametro == kFatura || parametro == kCancelaFatura) assunto = parametro;
  switch (assunto) {
    case kVendaCredito:
      return parametro == kFuncaoCancela ? CancelaCredito<TFrmCnc_Trn>() : ConsultaSaldo(kVendaCredito, kRede);
    case kVendaDebito:  // one flag serves the cancellation of both
      return parametro == kFuncaoCancela ? CancelaDebito<TFrmCnc_Trn>(CancelaCreditoHabilitado())
                                         : ConsultaSaldo(kVendaDebito, kRede);
    case kMilhagem:
      return CancelaMilhagem();
    case kFatura:
      return void(CriaExecutaForm<TFrmFat_Trn>());
    case kCancelaFatura:
      return void(CriaExecutaForm<TFrmFat_Cnc>());
    default:
      return NegaPedido(327);
  }
}

}  // namespace varko

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { varko::Vende(); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) { varko::Administra(parametro); }
MODULE_ENTRY void ExecutaGenerico(int) { varko::VendeMilhagem(); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
