// The benefit card: a debit sale and its cancellation.
#include "modules/fuel/ticket/ticket.h"

namespace ticket {

void TFrmMod::TrataSaldoDisponivel() {
  if (auto saldo = LeCampo(KALVOR_SERVICO_V9); !saldo.empty()) Grava(DORSEL_SALDO, Dollar(saldo.substr(0, 12)));
}

class TFrmTrn_Mod : public modelo::TFrmTrn_Mod<TFrmMod> {
 protected:
  TFrmTrn_Mod() { edValor.reabre = true; }

  bool VerificaProcessaCartao() override {
    return LeCampo(KALVOR_PROCESSA_CARTAO) != "1" || ProcessaDadosEmv(lbMensagem) == 0 || Encerra(lbMensagem.Caption);
  }
  void Estrada() override {
    if (!PreparaCartao()) return;
    EnviaCartao();
    TrataSaldoDisponivel();
    FinalizaChip();
  }
};

constexpr TDescritorTransacao TrnDebito{32, MERCADORIA, TrnInicioDebitoVista,
    {kIdentificacao, kTrilhas, kChip, {DORSEL_HABILITA_ALTERACAO_VALOR, "VLDISP:"}}};

struct TFrmDeb_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  ValorSaque edValorSaque{pnCaptura};
};
int FrmVis_Deb(Form* chamador) { return CriaExecutaForm<modelo::TFrmVis_Deb<TFrmDeb_Trn, TrnDebito>>(chamador); }

constexpr TDescritorTransacao TrnCancelamentoDebito{
    35, CANCELAMENTO, TrnCancelamento, {kIdentificacao, kTrilhas, kChip}};

struct TFrmDeb_Cnc : TFrmCnc_Trn<TFrmTrn_Mod> {
  TFrmDeb_Cnc() {
    lbTitulo.Caption = Msg(466);
    pDescritorTrn = TrnCancelamentoDebito;
    edNumDocumento.MaxLength = 9;
  }
};
int FrmDeb_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDeb_Cnc>(chamador); }

}  // namespace ticket
