// Sales with a debit or a prepaid card. The two differ in their titles, and in "TCARTAO:1" for the host.
#include "modules/acquirers/bremo/bremo.h"

namespace bremo {

// Copies code, flag and fields of a message and appends supervisor and card type as tagged fields
// at its end. With type "1" the message closes in TCARTAO:1; with an empty type nothing stands
// there, which is how the host tells debit from prepaid.
constexpr TDescritorTransacao ComTipoDeCartao(const TDescritorTransacao& trn) {
  return {trn.code, trn.flag, trn, {{KALVOR_SUPERVISOR, "SUPERVISOR:"}, {KALVOR_TIPO_DEBITO, "TCARTAO:"}}};
}
constexpr auto TrnDebitoVista = ComTipoDeCartao({32, MERCADORIA, TrnInicioDebitoVista});
constexpr auto TrnDebitoPreDatado = ComTipoDeCartao({34, MERCADORIA, TrnInicioPreDatado});
// The '\4' ties four values into one field: interval 30, three instalments and closed month 1 give
// 2<04>30<04>3<04>1. Their order is part of the message.
constexpr auto TrnDebParcComEntrada = ComTipoDeCartao({36, MERCADORIA, TrnInicioDebito,
    {{"2", '\4'}, {KALVOR_INTERVALO_PARCELAS, '\4'}, {DORSEL_NUM_PARCELAS, '\4'}, KALVOR_MES_FECHADO,
        KALVOR_CODIGO_SEGURANCA}});
// An entry of 1000, six instalments and 15 June 2024 are sent as 1000|6|150624.
constexpr auto TrnDebitoParcelaCDC = ComTipoDeCartao({40, MERCADORIA, TrnInicioDebito,
    {{DORSEL_VALOR_ENTRADA_ADM, 4}, DORSEL_NUM_PARCELAS, {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO,
        KALVOR_CODIGO_SEGURANCA}});

// Reads the card type when a form is built, so the type has to be written before the form is
// opened, as ComTipoDebito does.
static std::string Titulo(int debito, int prePago) {
  return Msg(LeCampo(KALVOR_TIPO_DEBITO) == "1" ? prePago : debito);
}

struct TFrmDeb_Trn : TFrmTaxa_Trn<TFrmTrn_Mod> {
  ValorSaque edValorSaque{pnCaptura};
};
struct TFrmVis_Deb : modelo::TFrmVis_Deb<TFrmDeb_Trn, TrnDebitoVista> {
  TFrmVis_Deb() { lbTitulo.Caption = Titulo(423, 1389); }
};
struct TFrmPrd_Deb : modelo::TFrmPrd_Deb<TFrmDeb_Trn, TrnDebitoPreDatado> {
  TFrmPrd_Deb() { lbTitulo.Caption = Titulo(426, 1388); }
  // With a card that was read, the supervisor's login is dropped from the tagged field before the
  // second sending; it still travels in the message's second field.
  static void SupervisorSoDeCartaoDigitado() {
    if (!EhCartaoDigitado()) Limpa({KALVOR_SUPERVISOR});
  }
  void Estrada() override {
    if (!PreparaCartao()) return;
    VerificaAutorizaTransacao();
    // The first reply is not judged here but by this call, which may send the sale again when the
    // shop takes the risk. Only when it returns true does this method close the form, so no
    // Encerra may be added before it.
    if (VerificaInversaoRisco({.apos = kEnviaDeNovoComoVier,
            .antesDeEnviar = SupervisorSoDeCartaoDigitado,
            .semSupervisor = 801,
            .retiraCartao = false}))
      Encerra();
  }
};
struct TFrmCEnt_ParLoja : modelo::TFrmCEnt_ParLoja<TFrmDeb_Trn, TrnDebParcComEntrada> {
  TFrmCEnt_ParLoja() {
    lbTitulo.Caption = Titulo(1384, 1386);
    edNumParcelas.minimo = MinimoDeParcelas(2);
    edNumParcelas.reabre = true;
  }
};
struct TFrmCpr_ParAdm : modelo::TFrmCpr_ParAdm<TFrmDeb_Trn, TrnDebitoParcelaCDC> {
  TFrmCpr_ParAdm() {
    lbTitulo.Caption = Titulo(1385, 1387);
    edNumParcelas.reabre = true;
  }
};

struct TFrmDeb_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Titulo(421, 1390);
    // Each way of paying is offered only if its own check allows it, for prepaid cards by the same
    // checks as for debit.
    opcoes = {
        {Msg(351), CriaExecutaForm<TFrmVis_Deb>, DebitoVistaHabilitado()},
        {Msg(353), CriaExecutaForm<TFrmPrd_Deb>, DebitoPreDatadoHabilitado()},
        {Msg(337), CriaExecutaForm<TFrmCEnt_ParLoja>,
            TransacoesHabilitadas(
                KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_VISTA, DORSEL_TRANSACAO_HABILITADA_DEBITO_PARCELADO)},
        {Msg(338), CriaExecutaForm<TFrmCpr_ParAdm>, VendaCDCHabilitada()},
    };
  }
};
int FrmDeb_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDeb_Mnu>(chamador); }

struct TFrmDebPrePago_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(21);
    // The empty type is written on purpose: an operator who looked into the prepaid menu and came
    // back has left "1" there, and a debit sale would otherwise go out as a prepaid one.
    opcoes = {{Msg(331), ComTipoDebito("", FrmDeb_Mnu)}, {Msg(1152), ComTipoDebito("1", FrmDeb_Mnu)}};
  }
};
int FrmDebPrePago_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDebPrePago_Mnu>(chamador); }

}  // namespace bremo
