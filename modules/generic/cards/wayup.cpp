// WayUp credit cards, which also gather points.
#include "modules/generic/cards/instalments.h"

namespace generico {

constexpr TDescritorTransacao TrnWayUp{
    240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_SUBFUNCAO}};
constexpr TDescritorTransacao TrnWayUpPontos{240, INTEIRO, TrnWayUp,
    {KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA,
        KALVOR_DATA_VENCIMENTO_CARTAO, {KALVOR_RESPOSTA_PERGUNTAS_EX, SE_HOUVER}}};
constexpr TDescritorTransacao TrnWayUpCancPontos{240, CANCELAMENTO, TrnWayUp,
    {KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, {DORSEL_NUM_DOCUMENTO, '\4'},
        {DORSEL_DATA_TRANSACAO, 8}}};
constexpr TDescritorTransacao TrnWayUpConsSaque{240, CONSULTA, TrnWayUp,
    {KALVOR_TIPO_OPERACAO_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, DORSEL_NUM_PARCELAS}};
constexpr TDescritorTransacao TrnWayUpConsultaProspPortador{
    240, CONSULTA, TrnWayUp, {KALVOR_DADO_DA_MENSAGEM, DORSEL_CPF_CNPJ, DORSEL_TELEFONE}};

template <const TDescritorTransacao& Trn, int Grupo, int Subfuncao>
struct TFrmWayUp_Generico : TFrmTrn_Mod {
  TFrmWayUp_Generico() {
    lbTitulo.Caption = kTituloCredito;
    pDescritorTrn = Trn;
  }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() &&
           Grava({{KALVOR_REDE_DESTINO, "277"}, {KALVOR_GRUPO_PAGAMENTO, Grupo}, {KALVOR_SUBFUNCAO, Subfuncao}});
  }
};
struct TFrmWayUp_Acumulo : TFrmWayUp_Generico<TrnWayUpPontos, 20, 21> {};
struct TFrmWayUp_Resgate : TFrmWayUp_Generico<TrnWayUpPontos, 20, 22> {};
struct TFrmWayUp_ConsultaSaque : TFrmWayUp_Generico<TrnWayUpConsSaque, 10, 11> {
  ParcelasDoPos edNumParcelas{pnCaptura};
  TFrmWayUp_ConsultaSaque() {
    edNumParcelas.rotulo.Caption = "Num. Parcelas:";
    bCapturaSenha = bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("109");
  }
  int VerificaAutorizaTransacao() override {  // the host may have less to offer than was asked
    if (TFrmWayUp_Generico::VerificaAutorizaTransacao() == 0) TrataServicoQ_010_ValorAprovado();
    return Resultado();
  }
};

template <int Subfuncao>
struct TFrmWayUp_CancPontos : TFrmCnc_Trn {
  TFrmWayUp_CancPontos() { pDescritorTrn = TrnWayUpCancPontos; }
  bool GravaCamposKalvor() override {
    return TFrmCnc_Trn::GravaCamposKalvor() && Grava({{KALVOR_GRUPO_PAGAMENTO, "20"}, {KALVOR_SUBFUNCAO, Subfuncao}});
  }
};
struct TFrmWayUp_CancAcumulo : TFrmWayUp_CancPontos<23> {};
struct TFrmWayUp_CancResgate : TFrmWayUp_CancPontos<24> {};

// ---- whether somebody could have a card

struct TFrmWayUp_ConsultaProspeccaoPortador : TFrmMod_Cons {
  TFrmWayUp_ConsultaProspeccaoPortador() : TFrmMod_Cons(TrnWayUpConsultaProspPortador, 2552, 2553) {}
  bool InicializaTransacaoConsulta() override {
    return Grava({{KALVOR_REDE_DESTINO, "277"}, {KALVOR_GRUPO_PAGAMENTO, "30"}, {KALVOR_SUBFUNCAO, "31"},
        {KALVOR_DADO_DA_MENSAGEM, "5"}});
  }
};
int FrmWayUp_ConsultaProspeccaoPortador(Form*) {
  TModulo::atual->ImprimeCupom = true;
  if (FrmColetaCampoCPF_Telefone()) return CreateForm<TFrmWayUp_ConsultaProspeccaoPortador>()->ExibeConsulta();
  KalvorGravaArquivo();
  return mrOk;
}

// ---- the menus

struct TFrmWayUp_Cred : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {
        {Msg(351), ComPerguntasDe<104, FrmVis_Crd_SJuros>, CreditoHabilitado(Rota::vista)},
        {Msg(338),
            VerificaServico4("55") ? ComPerguntasDe<55, FrmCredTipoParcAdm_Mnu> : ComPerguntasDe<55, FrmCpr_AdmCrdPar>,
            CreditoHabilitado(Rota::administradora)},
        {Msg(337),
            VerificaServico4("54") ? ComPerguntasDe<54, FrmCredTipoParcEst_Mnu> : ComPerguntasDe<54, FrmEst_CrdPar>,
            CreditoHabilitado(Rota::loja)},
        {Msg(1659), ComPerguntasDe<61, CriaExecutaForm<TFrmWayUp_Acumulo>>,
            VerificaServico4("61") && PedidoAceitaVista()},
        {Msg(1663), ComPerguntasDe<63, CriaExecutaForm<TFrmWayUp_Resgate>>,
            VerificaServico4("63") && PedidoAceitaVista()},
    };
  }
};
struct TFrmWayUp_Adm : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {
        {Msg(1111), ComImpressao<FrmCnsSaldo_Cred>, SaldoCreditoHabilitado()},
        {Msg(341), ComImpressao<FrmCon_AdmCrdPar>, ConsultaPlanoHabilitada() && VerificaServico4("44")},
        {Msg(2212), FrmSaqueCredito_Mnu, SaqueCreditoHabilitado()},
        {Msg(374), CriaExecutaForm<TFrmWayUp_ConsultaSaque>, VerificaServico4("109")},
    };
  }
};
struct TFrmWayUp_Canc : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {
        {Msg(409), FrmCrd_Cnc, CancelaCreditoHabilitado()},
        {Msg(1659), CriaExecutaForm<TFrmWayUp_CancAcumulo>, VerificaServico4("62")},
        {Msg(1663), CriaExecutaForm<TFrmWayUp_CancResgate>, VerificaServico4("80")},
    };
  }
};
int FrmWayUp_Cred(Form* chamador) { return CriaExecutaForm<TFrmWayUp_Cred>(chamador); }
int FrmWayUp_Adm(Form* chamador) { return CriaExecutaForm<TFrmWayUp_Adm>(chamador); }
int FrmWayUp_Canc(Form* chamador) { return CriaExecutaForm<TFrmWayUp_Canc>(chamador); }

}  // namespace generico
