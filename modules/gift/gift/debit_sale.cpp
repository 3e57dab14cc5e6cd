// Debit sales with the card of a network that this module serves.
#include "helpers/operators/operators.h"
#include "modules/gift/gift/gift.h"

namespace gift {

constexpr TDescritorTransacao TrnDebitoVista{32, MERCADORIA, TrnInicioDebito,
    {{KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA, KALVOR_VALOR_SAQUE, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        {DORSEL_TIPO_CONTA, "TDEB:"}, kIdentificacao, kTrilhas, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS,
        {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}, kChip}};
constexpr TDescritorTransacao TrnDebitoVistaPrePago{32, MERCADORIA, TrnInicioDebito,
    {{KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA, {KALVOR_TIPO_DEBITO, "TCARTAO:"},
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {KALVOR_DADOS_CAPTURADOS, "SUPERVISOR:"},
        {DORSEL_HABILITA_ALTERACAO_VALOR, "VLDISP:"}}};
constexpr TDescritorTransacao TrnDebitoPreDatado{34, MERCADORIA, TrnInicioPreDatado,
    {kIdentificacao, kTrilhas, {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, kChip}};
constexpr TDescritorTransacao TrnDebParcComEntrada{36, MERCADORIA, TrnInicioDebito,
    {{"2", '\4'}, {KALVOR_INTERVALO_PARCELAS, '\4'}, {DORSEL_NUM_PARCELAS, '\4'}, KALVOR_MES_FECHADO, kIdentificacao,
        kTrilhas, {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, kChip}};
constexpr TDescritorTransacao TrnDebitoParcelado{38, MERCADORIA, TrnDebParcComEntrada};

class TFrmDeb_Trn : public TFrmTaxa_Trn<TFrmTrn_Mod> {
 public:
  ValorSaque edValorSaque{pnCaptura};
};

struct TFrmVis_Deb : modelo::TFrmVis_Deb<TFrmDeb_Trn, TrnDebitoVista> {
  TipoConta cbTipoConta{pnCaptura};
  EditDadosAdicionais edDadosAdicionais{pnCaptura};
};

struct TFrmPrd_Deb : modelo::TFrmPrd_Deb<TFrmDeb_Trn, TrnDebitoPreDatado> {
  void Estrada() override { VendaComInversaoRisco(); }
};

// The shop's instalments may be a single one, where the host says so.
struct TFrmCEnt_ParLoja : modelo::TFrmCEnt_ParLoja<TFrmDeb_Trn, TrnDebParcComEntrada> {
  TFrmCEnt_ParLoja() { edNumParcelas.minimo = MinimoDeParcelas(2); }
};
struct TFrmSEnt_ParLoja : modelo::TFrmSEnt_ParLoja<TFrmDeb_Trn, TrnDebitoParcelado> {
  TFrmSEnt_ParLoja() { edNumParcelas.minimo = MinimoDeParcelas(2); }
};

// A prepaid card has no chip step. When it was typed, a supervisor must agree.
struct TFrmVisPrePago_Deb : TFrmDeb_Trn {
  TFrmVisPrePago_Deb() { Inicia(1389, TrnDebitoVistaPrePago); }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !Grava(KALVOR_TIPO_DEBITO, "1") || !VerificaCapturaSenha())
      return;
    if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "2") {
      if (!ValidarOperador(kSupervisor)) return void(Encerra(801));
      Grava(KALVOR_DADOS_CAPTURADOS, PreencherZerosEsquerda(Trim(LeCampo(KALVOR_SUPERVISOR)), 20));
    }
    VerificaAutorizaTransacao();
    TrataServicoQ_008_ValorAprovado();
    Encerra();
  }
};

struct TFrmDeb_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(421);
    opcoes = {
        {Msg(351), CriaExecutaForm<TFrmVis_Deb>, DebitoVistaHabilitado()},
        {Msg(353), CriaExecutaForm<TFrmPrd_Deb>,
            TrataServicoC_TransacoesHabilitadasTerminal(KALVOR_TRANSACAO_HABILITADA_TERMINAL_DEBITO_PREDATADO) &&
                DebitoPreDatadoHabilitado()},
        {Msg(352),
            [this] { FrmDebParcelado(this, CriaExecutaForm<TFrmCEnt_ParLoja>, CriaExecutaForm<TFrmSEnt_ParLoja>); },
            TrataServicoC_TransacoesHabilitadasTerminal(KALVOR_TRANSACAO_HABILITADA_TERMINAL_DEBITO_PARCELADO) &&
                DebitoParceladoHabilitado()},
        {Msg(1836), CriaExecutaForm<TFrmVisPrePago_Deb>, VerificaServico4("11")},
    };
  }
};
int FrmDeb_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDeb_Mnu>(chamador); }

}  // namespace gift
