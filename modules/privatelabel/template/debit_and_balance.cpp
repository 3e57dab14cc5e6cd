#include "modules/privatelabel/template/debit_and_balance.h"

namespace privatelabel {

constexpr TDescritorTransacao TrnDebitoVista{32, MERCADORIA, TrnInicioDebitoVista};

void VendeADebito() { CriaExecutaForm<TFrmVis_Deb<TFrmTrn_Mod, TrnDebitoVista>>(); }

constexpr TDescritorTransacao TrnConsultaSaldoCredito{
    29, INFORMACAO, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO}};
constexpr TDescritorTransacao TrnConsultaSaldoDebito{41, INFORMACAO, TrnConsultaSaldoCredito};

namespace {

struct TFrmConsSaldo_Mod : TFrmMod_Cons {
  TFrmConsSaldo_Mod(const TDescritorTransacao& trn, int titulo) : TFrmMod_Cons(trn, titulo, 1184) { aceita1 = true; }
  void Realiza_Consulta_Saldo() {
    if (Realiza_Consulta()) return void(EncerraConsulta(true));
    Caixa(Msg(1185));
    NegaPedido(TextoDoHost(1185));
  }
};
struct TFrmConsSaldoCred_Mod : TFrmConsSaldo_Mod {
  TFrmConsSaldoCred_Mod() : TFrmConsSaldo_Mod(TrnConsultaSaldoCredito, 1110) {}
};
struct TFrmConsSaldoDeb_Mod : TFrmConsSaldo_Mod {
  TFrmConsSaldoDeb_Mod() : TFrmConsSaldo_Mod(TrnConsultaSaldoDebito, 1183) {}
};

}  // namespace

void ConsultaSaldo(TipoVenda tipo, const char* rede) {
  Grava(KALVOR_REDE_DESTINO, rede);
  if (tipo == kVendaCredito) return CreateForm<TFrmConsSaldoCred_Mod>()->Realiza_Consulta_Saldo();
  CreateForm<TFrmConsSaldoDeb_Mod>()->Realiza_Consulta_Saldo();
}

}  // namespace privatelabel
