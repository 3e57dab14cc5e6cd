// A private-label credit network without instalments, whose balance is given against the PIN.
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/credit_sale.h"

namespace cavra {
using namespace privatelabel;

struct TCavraMain : TModulo {
  TCavraMain() : TModulo("Cavra.bpl", "Modulo Cavra - v") {}
};

struct TFrmTrn_Mod : privatelabel::TFrmTrn_Mod {
  int VerificaAutorizaTransacao() override {
    Grava(KALVOR_REDE_DESTINO, "173");
    int resultado = privatelabel::TFrmTrn_Mod::VerificaAutorizaTransacao();
    auto texto = LeCampo(KALVOR_SERVICO_D);
    if (texto.empty()) texto = LeCampo(KALVOR_SERVICO_RESPOSTA);
    if (!texto.empty()) Mostra(texto);
    return resultado;
  }
};
struct TFrmCrd_Trn : privatelabel::TFrmCrd_Trn<TFrmTrn_Mod> {
  TFrmCrd_Trn() { informaParcelamento = false; }
};
struct TFrmCnc_Trn : privatelabel::TFrmCnc_Trn<TFrmTrn_Mod> {
  bool GravaCamposKalvor() override { return SemSupervisorDeCartaoLido() && TFrmTrn_Mod::GravaCamposKalvor(); }
};
constexpr Tela* FrmVis_Crd = CriaExecutaForm<privatelabel::TFrmVis_Crd<TFrmCrd_Trn>>;

// ---- the balance

constexpr TDescritorTransacao TrnConsultaSaldoCredito{
    29, INFORMACAO, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA}};

template <bool kNaVenda>
struct TFrmConsSaldo_Cred : TFrmTrn_Mod {
  TFrmConsSaldo_Cred() {
    lbTitulo.Caption = Msg(1110);
    pDescritorTrn = TrnConsultaSaldoCredito;
    edValor.Visible = false;
  }
  // In a sale the POS would take the query's approval for the payment, so the balance is only shown. The sale begins
  // again unless its menu has nothing but this query, which would then run for ever.
  void Estrada() override {
    bool podeVender = CreditoHabilitado(Rota::vista);
    if (!VerificaCapturaSenha()) return;
    if (VerificaAutorizaTransacao() != 0 || !kNaVenda) return void(Encerra());
    PresetaRecusa();
    FrmImprime_Mod(lbTitulo.Caption);
    podeVender ? EncerraConsulta(false) : Encerra();
  }
};

// ---- menus and entries

struct TFrmCred_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {
        {Msg(351), FrmVis_Crd, CreditoHabilitado(Rota::vista)}, {Msg(1111), CriaExecutaForm<TFrmConsSaldo_Cred<true>>}};
  }
};
struct TFrmCredAdm_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(1111), CriaExecutaForm<TFrmConsSaldo_Cred<false>>}};
  }
};

static void Vende() {
  TCavraMain modulo;
  if (TipoDeVenda() != kVendaCredito) return NegaPedido(327);
  RoteiaCredito() == Rota::vista ? FrmVis_Crd(nullptr) : CriaExecutaForm<TFrmCred_Mnu>();
}
static void Administra(bool cancela) {
  TCavraMain modulo;
  if (TipoDeVenda() != kVendaCredito) return NegaPedido(327);
  if (cancela) return CancelaCredito<TFrmCnc_Trn>();
  CriaExecutaForm<TFrmCredAdm_Mnu>();
}

}  // namespace cavra

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { cavra::Vende(); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) { cavra::Administra(parametro == kFuncaoCancela); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaGenerico(int) { NegaPedido(231); }
