// A private-label network that sells medicines on credit, and fuel on debit.
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/credit_sale.h"

namespace xerla {
using namespace privatelabel;

struct TXerlaMain : TModulo {
  TXerlaMain() : TModulo("Xerla.bpl", "Xerla - v") {}
};

enum Textos : unsigned { kReceita, kCupomFiscal, kLitros };  // occurrences of KALVOR_TEXTO_MODULO

// ---- credit, with the prescription and the number of the shop's fiscal receipt

constexpr TDescritorTransacao TrnCompraComReceita{56, MERCADORIA, TrnInicioCompra,
    {KALVOR_CODIGO_SEGURANCA, {KALVOR_TEXTO_MODULO, Vez(kReceita)}, {KALVOR_TEXTO_MODULO, Vez(kCupomFiscal)}}};

struct TFrmCrd_Trn : privatelabel::TFrmCrd_Trn<> {
  const bool comReceita = VerificaServico5("RMED:", '1');
  Label lbExisteReceita{pnCaptura, Msg(1212)};
  ComboBox cbExisteReceita{pnCaptura, {{"Sim", 1}, {"Não"_w, 0}}, Msg(1211)};
  Dado edCupomFiscal{pnCaptura,
      {.campo = DORSEL_CUPOM_FISCAL, .pedido = comReceita, .rotulo = 599, .dica = 73, .maximo = 10, .vazio = 810},
      {"CFISCAL:", kCupomFiscal}};

  TFrmCrd_Trn() {
    pDescritorTrn = TrnCompraComReceita;
    informaParcelamento = false;
    cbExisteReceita.Visible = comReceita;
    // The POS names the position in the list, 0 for "Sim"; it gets back the value, 1 for "Sim".
    if (auto posicao = NumeroDe(DORSEL_INDICADOR_RECEITA, -1); posicao == 0 || posicao == 1)
      cbExisteReceita.ItemIndex = int(posicao);
    cbExisteReceita.Enabled = !cbExisteReceita.Chosen();
  }
  bool ValidaCamposForm() override {
    if (comReceita && !cbExisteReceita.Chosen())  // told after what stands above the instalments, and before those
      return edValor.Valida(*this) && edTaxaServico.Valida(*this) && edCupomFiscal.Valida(*this) &&
             Recusa(1213, cbExisteReceita);
    return privatelabel::TFrmCrd_Trn<>::ValidaCamposForm();
  }
  bool GravaCamposKalvor() override {
    if (comReceita) {
      Grava(DORSEL_INDICADOR_RECEITA, cbExisteReceita.Chosen()->Value);
      Grava(KALVOR_TEXTO_MODULO, cbExisteReceita.Chosen()->Value, kReceita);
    }
    return privatelabel::TFrmCrd_Trn<>::GravaCamposKalvor();
  }
};

// ---- debit, with those data of the vehicle that the host asks for

constexpr TDescritorTransacao TrnDebitoVista{32, MERCADORIA, TrnInicioDebito,
    {"", {DORSEL_KM, "KM:"}, {KALVOR_TEXTO_MODULO, Vez(kLitros)}, {DORSEL_MATRICULA, "MATR:"},
        {DORSEL_PLACA, "PLACA:"}}};

struct TFrmDeb_Trn : privatelabel::TFrmTrn_Mod {
  bool GravaCamposKalvor() override {
    bool frota = VerificaServico5("FUELCTRL:", '1');
    if (!frota) Limpa({DORSEL_KM, DORSEL_MATRICULA, DORSEL_PLACA});
    if (!frota || !VerificaServico5("LITR:", '1')) Limpa({DORSEL_CODIGO_PRODUTO, DORSEL_LITROS});
    TrataCamposFuelControl();
    if (auto produto = LeCampo(DORSEL_CODIGO_PRODUTO); !produto.empty())
      Grava(KALVOR_TEXTO_MODULO, "LITR:" + produto + "," + RemoveFormato(LeCampo(DORSEL_LITROS)), kLitros);
    return TFrmTrn_Mod::GravaCamposKalvor();
  }
};

// ---- the entries

static bool TipoServe() {  // false: the POS has its answer
  if (!LeCampo(KALVOR_TIPO_VENDA).empty()) Grava(DORSEL_BANDEIRA, "5");
  return TipoDeVenda() == kVendaCredito || TipoDeVenda() == kVendaDebito || Nega(327);
}
static void Vende() {
  TXerlaMain modulo;
  if (!TipoServe()) return;
  if (TipoDeVenda() == kVendaCredito) return VendeACredito<TFrmCrd_Trn>();
  CriaExecutaForm<TFrmVis_Deb<TFrmDeb_Trn, TrnDebitoVista>>();
}
static void Administra(int parametro) {
  TXerlaMain modulo;
  if (parametro != kFuncaoOutras && !TipoServe()) return;
  if (parametro != kFuncaoCancela) return NegaPedido(958);
  TipoDeVenda() == kVendaCredito ? CancelaCredito(CancelaCreditoHabilitado())
                                 : CancelaDebito(CancelaDebitoHabilitado());
}

}  // namespace xerla

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { xerla::Vende(); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) { xerla::Administra(parametro); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaGenerico(int) { NegaPedido(231); }
