// The cancellation of a card sale, and the balance of a debit card.
#include "modules/acquirers/vuldra/vuldra.h"

namespace vuldra {

// Of a credit sale too, then as 54 or 55.
constexpr TDescritorTransacao TrnCancelamentoDebito{
    35, CANCELAMENTO, TrnInicioCancelamento, {KALVOR_CODIGO_SEGURANCA, kTrilhas, kChip}};
constexpr TDescritorTransacao TrnConsultaSaldoDebito{41, INFORMACAO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA, kIdentificacao,
        kTrilhas, kChip}};

struct TFrmDeb_Cnc : TFrmCnc_Trn {
  TFrmDeb_Cnc() { IniciaDebito(*this, TipoDeVenda() == kVendaDebitoFrota ? 1468 : 466, TrnCancelamentoDebito); }
};
int FrmDeb_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDeb_Cnc>(chamador); }
int FrmCrd_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrd_Cnc<TFrmCnc_Trn, TrnCancelamentoDebito>>(chamador); }

struct TFrmCnsSaldo_Deb : TFrmAdc_Mod<TFrmTrn_Mod> {
  TFrmCnsSaldo_Deb() {
    IniciaDebito(*this, 1183, TrnConsultaSaldoDebito);
    Limpa({DORSEL_VALOR_TOTAL});  // the PIN is for no amount
  }
  void Estrada() override {
    if (!PreparaCartao()) return;
    EnviaCartao();
    if (auto saldo = LeCampo(KALVOR_SERVICO_FINALIZA).substr(0, 32); !saldo.empty()) {  // for the customer's eyes only
      Mostra(Trim(LeCampo(KALVOR_SERVICO_D)));
      ExibeMsgPinpad(saldo);
      Caixa(Msg(1469));
    }
    TrataServicoQ_010_ValorAprovado();
    FinalizaChip();
  }
};
int FrmCnsSaldo_Deb(Form* chamador) { return CriaExecutaForm<TFrmCnsSaldo_Deb>(chamador); }

}  // namespace vuldra
