// The host checks the CPF and the address of the holder of a typed credit card.
#include "modules/acquirers/marlo/messages.h"

namespace marlo {

constexpr TDescritorTransacao TrnConsultaAVS{22, INFORMACAO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_DATA_VENCIMENTO_CARTAO, DORSEL_CEP, DORSEL_ENDERECO,
        DORSEL_NUMERO_ENDERECO, KALVOR_COMPLEMENTO_ENDERECO, DORSEL_CPF_CNPJ, DORSEL_BAIRRO, KALVOR_CODIGO_SEGURANCA,
        kIdentificacao, kTrilhas, kContactless, kChip}};

// Not on the module's own transaction form: the day's statistics wait for a sale.
struct TFrmAVS_Adc : modelo::TFrmAVS_Adc<TFrmAdc_Mod<modelo::TFrmTrn_Mod<TFrmMod>>> {
  TFrmAVS_Adc() {
    pDescritorTrn = TrnConsultaAVS;
    modulo.fechaCom10269 = true;
  }
  void Estrada() override {
    if (!PreparaCartao()) return;
    EnviaCartao();
    if (VerificaReferida()) FinalizaChip();
  }
};
int FrmAVS_Adc(Form* chamador) { return CriaExecutaForm<TFrmAVS_Adc>(chamador); }

}  // namespace marlo
