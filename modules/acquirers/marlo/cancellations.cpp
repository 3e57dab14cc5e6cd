// Cancellations: of credit, debit, fleet and private-label sales, of a pre-authorisation and of its confirmation.
#include "modules/acquirers/marlo/messages.h"

namespace marlo {

constexpr TDescritorTransacao TrnCancelamentoDebito{35, CANCELAMENTO, TrnInicioCancelamento,
    {{KALVOR_BLOCO_SENHA, "SNH:"}, KALVOR_CODIGO_SEGURANCA, kTrilhas, kContactless, kChip}};
constexpr TDescritorTransacao TrnCancelamentoCredDig{55, CANCELAMENTO, TrnCancelamentoDebito};
constexpr TDescritorTransacao TrnCancelamentoCredMag{54, CANCELAMENTO, TrnCancelamentoDebito, {kModoEntrada}};
constexpr TDescritorTransacao TrnCancelamentoDebitoFuelControl{35, CANCELAMENTO, TrnInicioCancelamento,
    {KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas, kContactless, kChip, KALVOR_PRODUTO_MENU}};
constexpr TDescritorTransacao TrnCancelamentoPreAut{18, CANCELAMENTO, TrnInicioPreAut,
    {DORSEL_DATA_TRANSACAO, KALVOR_COD_AUTORIZACAO, DORSEL_NUM_DOCUMENTO, KALVOR_CODIGO_SEGURANCA, kTrilhas,
        kContactless, kChip}};
constexpr TDescritorTransacao TrnCancFinanceiro{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_REDE_DESTINO, KALVOR_GRUPO_PAGAMENTO, KALVOR_SUBFUNCAO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, {DORSEL_DATA_TRANSACAO, 8}, DORSEL_NUM_DOCUMENTO, kTrilhas, kContactless, kChip}};

struct TFrmCnc_Trn : TFrmTrn_Mod {
  DataTransacao edDtTransacao{pnCaptura};
  DocumentoPreAutorizacao edNumDocumento{pnCaptura};

  TFrmCnc_Trn() {
    bCapturaSenha = edDtTransacao.confereTravada = false;
    edDtTransacao.doPos = DataTransacao::kDesteAno;
  }
  // The host has a map of what each kind of cancellation collects.
  void VerificaCapturaSenhaCanc(const char* codigo) {
    constexpr int kSenha = 4;
    auto mapa = Numero(CapturaRetornoQ031Ex(codigo, "MAPACAP:"), 0);
    ExigeSenha(mapa > 0 && (mapa & kSenha));
  }
};

// ---- credit cards

struct TFrmCrd_Cnc : modelo::TFrmCrd_Cnc<TFrmCnc_Trn, TrnCancelamentoCredDig> {
  TFrmCrd_Cnc() {
    if (pDescritorTrn.code == TrnCancelamentoCredMag.code) pDescritorTrn = TrnCancelamentoCredMag;
    auto entrada = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO);
    if (entrada == "1" || entrada == "2") VerificaCapturaSenhaCanc(entrada == "1" ? "046" : "047");
  }
  bool GravaCamposKalvor() override { return TFrmCnc_Trn::GravaCamposKalvor() && GravaPayPass(); }
};

struct TFrmPre_Cnc : modelo::TFrmPre_Cnc<TFrmCnc_Trn, TrnCancelamentoPreAut> {
  TFrmPre_Cnc() {
    edCodAutorizacao.campo.vazio = 279;
    edCodAutorizacao.OnKeyPress = edCodEmpresa.OnKeyPress = PermiteNumerico_BS_Enter;
    edCodEmpresa.MaxLength = 8;
  }
};
struct TFrmPre_PreCnc : modelo::TFrmPre_PreCnc<TFrmPre_Cnc> {
  TFrmPre_PreCnc() { VerificaCapturaSenhaCanc("048"); }
};
struct TFrmCnf_PreCnc : modelo::TFrmCnf_PreCnc<TFrmPre_Cnc> {
  TFrmCnf_PreCnc() { VerificaCapturaSenhaCanc("049"); }
};

struct TFrmCnc_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(465);
    opcoes = {{Msg(409), CriaExecutaForm<TFrmCrd_Cnc>, CancelaCreditoHabilitado()},
        {Msg(343), CriaExecutaForm<TFrmPre_PreCnc>, CancelaPreHabilitado()},
        {Msg(344), CriaExecutaForm<TFrmCnf_PreCnc>, CancelaCapturaHabilitado()}};
  }
};
int FrmCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCnc_Mnu>(chamador); }

// ---- other cards

struct TFrmDeb_Cnc : TFrmCnc_Trn {
  TFrmDeb_Cnc() {
    lbTitulo.Caption = Msg(466);
    pDescritorTrn = TrnCancelamentoDebito;
    VerificaCapturaSenhaCanc("060");
  }
  int VerificaAutorizaTransacao() override {  // this message has a tag of its own for the PIN block
    constexpr std::string_view kTag = "TDES:";
    auto senha = LeSegredo(KALVOR_BLOCO_SENHA);
    if (senha.starts_with(kTag)) GravaCampoString(KALVOR_BLOCO_SENHA, 0, Secret(senha.substr(kTag.size())));
    return TFrmCnc_Trn::VerificaAutorizaTransacao();
  }
};
int FrmDeb_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDeb_Cnc>(chamador); }

struct TFrmDebFuelCtrl_Cnc : TFrmCnc_Trn {
  TFrmDebFuelCtrl_Cnc() {
    lbTitulo.Caption = Msg(466);
    pDescritorTrn = TrnCancelamentoDebitoFuelControl;
  }
  void Estrada() override {
    if (!PreparaCartao()) return;
    EnviaCartao();
    MostraServicoFinaliza(2398);
    FinalizaChip();
  }
};
int FrmDebFuelCtrl_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDebFuelCtrl_Cnc>(chamador); }

struct TFrmFin_Cnc : TFrmCnc_Trn {
  TFrmFin_Cnc() {
    lbTitulo.Caption = "CANCELAMENTO DE CARTÃO PRIVATE LABEL"_w;
    pDescritorTrn = TrnCancFinanceiro;
  }
  bool GravaCamposKalvor() override {
    Limpa({DORSEL_VALOR_ENTRADA_ADM});  // the pinpad would add it to the amount
    return TFrmCnc_Trn::GravaCamposKalvor() &&
           Grava({{DORSEL_REDE_DESTINO, "9"}, {KALVOR_SUBFUNCAO, "5"}, {KALVOR_GRUPO_PAGAMENTO, "10"}});
  }
};
int FrmFin_Cnc(Form* chamador) { return CriaExecutaForm<TFrmFin_Cnc>(chamador); }

}  // namespace marlo
