// What can be done with a card besides selling and cancelling.
#include "modules/generic/generico.h"

namespace generico {

// ---- the holder's address

constexpr TDescritorTransacao TrnConsultaAVS{22, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_DATA_VENCIMENTO_CARTAO, DORSEL_CEP, DORSEL_ENDERECO,
        DORSEL_NUMERO_ENDERECO, KALVOR_COMPLEMENTO_ENDERECO, DORSEL_CPF_CNPJ, DORSEL_BAIRRO, KALVOR_CODIGO_SEGURANCA,
        kIdentificacao, kTrilhas, kChip}};
struct TFrmAVS_Adc : modelo::TFrmAVS_Adc<TFrmAdc_Mod> {
  TFrmAVS_Adc() { pDescritorTrn = TrnConsultaAVS; }
};

// ---- the menus

struct TFrmDebAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(421);
    opcoes = {
        {Msg(357), ComImpressao<FrmCon_ParAdm>, ConsultaCDCHabilitada()},
        {Msg(1111), ComImpressao<FrmCnsSaldo_Deb>, SaldoDebitoHabilitado()},
        {Msg(375), FrmSaqueDebito_Mnu, SaqueHabilitado()},
    };
  }
};
int FrmDebAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDebAdm_Mnu>(chamador); }

struct TFrmCredAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {
        {Msg(341), ComImpressao<FrmCon_AdmCrdPar>, ConsultaPlanoHabilitada()},
        {Msg(342), CriaExecutaForm<TFrmAVS_Adc>, TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVS, 0)},
        {Msg(1111), ComImpressao<FrmCnsSaldo_Cred>, SaldoCreditoHabilitado()},
        {Msg(1396), FrmCnsExt_Cred,
            TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CONSULTA_EXTRATO) && VerificaServico4("26")},
        {Msg(1420), FrmCadAltSnh_Mnu, AlteracaoSenhaHabilitada()},
        {Msg(375), FrmSaqueCredito_Mnu, SaqueCreditoHabilitado()},
        {Msg(2391), &TFrmCredAdm_Mnu::Desbloqueia,
            TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_DESBLOQUEIO_CARTAO) && VerificaServico4("89")},
    };
  }
  void Desbloqueia() {
    if (!TrataServicoQ_031_TransacaoProduto("089", Msg(2392))) return void(Encerra(801));
    bCapturaSenha = bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("089");
    RealizaTransacaoDesbloqueioCartao();
    Encerra();
  }
};
int FrmCredAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCredAdm_Mnu>(chamador); }

}  // namespace generico
