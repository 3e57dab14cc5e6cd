// Cancels a card transaction that is found by its amount, date and document number.
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnCancelamento{54, CANCELAMENTO, TrnInicioCancelamento,
    {{DORSEL_CPF_CNPJ, "DOC:"}, KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas}};
constexpr TDescritorTransacao TrnCancelamentoCredito{54, CANCELAMENTO, TrnCancelamento,
    {KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"}, kChip,
        {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}, {KALVOR_BLCRP, ""}}};
constexpr TDescritorTransacao TrnCancelamentoDebito{35, CANCELAMENTO, TrnCancelamento,
    {kChip, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_SUPERVISOR, "SUPERVISOR:"}, {KALVOR_TIPO_DEBITO, "TCARTAO:"},
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, {KALVOR_CPF_CNPJ, "CPF:"}, {KALVOR_BLCRP, ""}}};
constexpr TDescritorTransacao TrnCancelamentoPreAut{18, CANCELAMENTO, TrnInicioPreAut,
    {DORSEL_DATA_TRANSACAO, KALVOR_COD_AUTORIZACAO, DORSEL_NUM_DOCUMENTO, {DORSEL_CPF_CNPJ, "DOC:"},
        KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas, {KALVOR_BLCRP, ""}, kChip}};
constexpr TDescritorTransacao TrnCancelamentoSaque{74, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO,
        DORSEL_DATA_TRANSACAO, {DORSEL_CPF_CNPJ, "DOC:"}, kIdentificacao, kTrilhas,
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, KALVOR_BLOCO_SENHA, kChip, {KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"},
        {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}}};

// ---- sales

struct TFrmCrd_Cnc : modelo::TFrmCrd_Cnc<TFrmCnc_Trn, TrnCancelamentoCredito> {
  DadosAdicionais edDadosAdicionais{pnCaptura};
  TFrmCrd_Cnc() { lbTitulo.Caption = Msg(PrivateLabel() ? 2037 : 467); }
};
int FrmCrd_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrd_Cnc>(chamador); }

struct TFrmDeb_Cnc : TFrmCnc_Trn {
  TFrmDeb_Cnc() {
    lbTitulo.Caption = Msg(466);
    pDescritorTrn = TrnCancelamentoDebito;
  }
  bool ValidaCamposForm() override {
    if (!TFrmCnc_Trn::ValidaCamposForm()) return false;
    CompletaCPF();
    return true;
  }
};

// ---- pre-authorisations, and their confirmations

using TFrmPre_Cnc = modelo::TFrmPre_Cnc<TFrmCnc_Trn, TrnCancelamentoPreAut>;

// ---- withdrawals

struct TFrmSaque_Cnc : TFrmCnc_Trn {
  DadosAdicionais edDadosAdicionais{pnCaptura};

  TFrmSaque_Cnc() {
    lbTitulo.Caption = Msg(1434);
    pDescritorTrn = TrnCancelamentoSaque;
    auto venda = TipoDeVenda();
    bCapturaSenha = !LeCampo(KALVOR_SERVICO_1).starts_with("0246") &&
                    (venda == kVendaCredito || venda == kVendaDebito) &&
                    bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(venda == kVendaCredito ? "017" : "096");
  }
};

// ---- the menus

static bool Rede(std::initializer_list<const char*> redes) {
  return std::ranges::count(redes, LeCampo(KALVOR_REDE_DESTINO)) > 0;
}

struct TFrmCncCred_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(465);
    opcoes = {
        {Msg(409), FrmCrd_Cnc, CancelaCreditoHabilitado()},
        {Msg(343), CriaExecutaForm<TFrmPre_PreCnc<TFrmPre_Cnc>>, CancelaPreHabilitado()},
        {Msg(344), CriaExecutaForm<TFrmCnf_PreCnc<TFrmPre_Cnc>>, CancelaCapturaHabilitado()},
        {Msg(375), &TFrmCncCred_Mnu::Saque,
            TransacoesHabilitadas(
                KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, DORSEL_TRANSACAO_HABILITADA_CANC_SAQUE_CREDITO) &&
                VerificaServico4("17")},
        {Msg(1226), FrmRecargaCreditoPrePago_Cnc},
    };
  }
  void Saque() {
    if (Rede({"0246", "0043"})) Grava(KALVOR_TIPO_CARTAO_CREDITO, "7");
    CriaExecutaForm<TFrmSaque_Cnc>(this);
  }
};
int FrmCncCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCncCred_Mnu>(chamador); }

struct TFrmCncDeb_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(465);
    opcoes = {
        {Msg(409), &TFrmCncDeb_Mnu::Venda, CancelaDebitoHabilitado()},
        {Msg(375), &TFrmCncDeb_Mnu::Saque,
            TransacoesHabilitadas(
                KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, DORSEL_TRANSACAO_HABILITADA_CANC_SAQUE_DEBITO) &&
                VerificaServico4("96")},
    };
  }
  void Venda() {
    if (VerificaServico4("22")) {  // a prepaid card
      Grava(KALVOR_TIPO_DEBITO, "1");
      SemSupervisorDeCartaoLido();
    }
    CriaExecutaForm<TFrmDeb_Cnc>(this);
  }
  void Saque() {
    if (Rede({"0246"})) Grava(KALVOR_TIPO_CARTAO_CREDITO, "6");
    CriaExecutaForm<TFrmSaque_Cnc>(this);
  }
};
int FrmCncDeb_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCncDeb_Mnu>(chamador); }

}  // namespace generico
