// The credit sale, the capture of a pre-authorisation in the same three plans, and the queries about instalments.
#include "modules/privatelabel/template/credit_sale.h"

#include "modules/privatelabel/quimbo/quimbo.h"

namespace quimbo {

static bool Captura() { return VerificaServico5("CPRE:", '1'); }  // the sale is that of a pre-authorisation

// ---- the sales

constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_TIPO_FINANCIAMENTO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_PARCELAS, KALVOR_TAXA_SERVICO, KALVOR_DATA_VENCIMENTO_CARTAO, "",
        {DORSEL_VALOR_ENTRADA, 4}, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA, {KALVOR_TEXTO_MODULO, Vez(kEmissao)},
        {KALVOR_TEXTO_MODULO, Vez(kCiclos)}, {KALVOR_TEXTO_MODULO, Vez(kAutorizacao)}}};

struct TFrmCrd_Trn : privatelabel::TFrmCrd_Trn<> {
  Ciclos edCiclos{pnCaptura};
  Dado edCodAutorizacao{pnCaptura,
      {.campo = DORSEL_COD_AUTORIZACAO_PRE,
          .pedido = quimbo::Captura(),
          .rotulo = 630,
          .maximo = 6,
          .vazio = 279,
          .icone = bxWarning},
      {"CAUT:", kAutorizacao}};
  DataEmissao edDtemCart{pnCaptura};

  TFrmCrd_Trn() {
    pDescritorTrn = TrnCompraCredito;
    edCodAutorizacao.doPos = Dado::kIgnora;
  }
};
struct TFrmVis_Crd : modelo::TFrmVis_Crd<TFrmCrd_Trn> {
  TFrmVis_Crd() {
    edCiclos.Oferece(Ciclos::kAVista);
    edCodAutorizacao.Hint = Msg(36);
  }
};
struct TFrmPar_Crd : Parcelado<modelo::TFrmPar_Crd<TFrmCrd_Trn>> {
  TFrmPar_Crd(int titulo, const PlanoCredito& plano, Ciclos::Uso uso) : Parcelado(titulo, plano) {
    edCiclos.Oferece(uso);
  }
  bool GravaCamposKalvor() override {
    return Parcelado::GravaCamposKalvor() && Grava(DORSEL_TIPO_PARCELAMENTO, LeCampo(KALVOR_TIPO_FINANCIAMENTO));
  }
};
struct TFrmEst_CrdPar : TFrmPar_Crd {
  TFrmEst_CrdPar() : TFrmPar_Crd(436, {"4", "7", ""}, Ciclos::kLoja) {}
};
struct TFrmCpr_AdmCrdPar : TFrmPar_Crd {
  TFrmCpr_AdmCrdPar() : TFrmPar_Crd(437, {"3", "6", ""}, Ciclos::kAdministradora) {}
};

// ---- what instalments would cost

constexpr TDescritorTransacao TrnConsulta{63, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO,
        DORSEL_NUM_PARCELAS, KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, "", {DORSEL_VALOR_ENTRADA, 4}}};
constexpr TDescritorTransacao TrnConsultaCredito{63, CONSULTA, TrnConsulta, {""}};
constexpr TDescritorTransacao TrnConsultaSaque{63, CONSULTA, TrnConsulta, {"TRN:6"}};

class TFrmCon_Trn : public Parcelado<modelo::TFrmPar_Crd<privatelabel::TFrmCrd_Trn<>>> {
 protected:
  explicit TFrmCon_Trn(const TDescritorTransacao& trn) : Parcelado(478, PlanoCredito{}) {
    pDescritorTrn = trn;
    edValorEntrada.Visible = false;
  }
  bool Consulta() {  // false: nothing was sent, or the operator goes back to the menu
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha()) return false;
    if (VerificaAutorizaTransacao() != 0 || FrmMemo_Trn(lbTitulo.Caption)) return true;
    ModalResult = mrCancel;
    return false;
  }
};
struct TFrmCon_AdmCrdPar : TFrmCon_Trn {  // never the answer: the POS waits for a sale
  TFrmCon_AdmCrdPar() : TFrmCon_Trn(TrnConsultaCredito) {}
  void Estrada() override {
    if (!Consulta()) return;
    if (edNumParcelas.Enabled) Limpa({DORSEL_NUM_PARCELAS});
    PresetaRecusa();
    EncerraConsulta(false);
  }
};
struct TFrmCon_AdmSaque : TFrmCon_Trn {
  TFrmCon_AdmSaque() : TFrmCon_Trn(TrnConsultaSaque) {}
  void Estrada() override {
    if (!Consulta()) return;
    Encerra();
  }
};
int FrmCon_AdmSaque(Form* chamador) { return CriaExecutaForm<TFrmCon_AdmSaque>(chamador); }

// ---- the way to them

struct Plano {
  Rota rota;
  int legenda;
  Tela* tela;
  int noTerminal;       // position in its flags
  const char* captura;  // the host's item that allows it for a pre-authorisation
  int semCaptura;       // and the refusal without that

  bool NoTerminal() const { return TransacoesHabilitadas(noTerminal, DORSEL_TRANSACAO_HABILITADA_CREDITO); }
  bool NoHost() const { return !Captura() || VerificaServico5(captura, '1'); }
};
constexpr Plano kPlanos[] = {
    {Rota::vista, 351, CriaExecutaForm<TFrmVis_Crd>, KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, "PCAPV:", 1214},
    {Rota::administradora, 338, CriaExecutaForm<TFrmCpr_AdmCrdPar>, KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM,
        "PCAPPA:", 1216},
    {Rota::loja, 337, CriaExecutaForm<TFrmEst_CrdPar>, KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_LOJISTA,
        "PCAPPL:", 1215},
};

struct TFrmCred_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes.clear();
    for (auto& p : kPlanos) opcoes.push_back({Msg(p.legenda), p.tela, CreditoHabilitado(p.rota) && p.NoHost()});
    opcoes.push_back({Msg(341), CriaExecutaForm<TFrmCon_AdmCrdPar>, ConsultaParcelasHabilitada()});
  }
};
struct TFrmPreAut_Mnu : TFrmCred_Mnu {};

void VendeCredito() {
  bool soAVista = std::ranges::all_of(kPlanos, [](auto& p) { return p.NoTerminal() == (p.rota == Rota::vista); });
  auto* plano = std::ranges::find(kPlanos, soAVista ? Rota::vista : RoteiaCredito(), &Plano::rota);
  if (plano != std::end(kPlanos)) return plano->NoHost() ? void(plano->tela(nullptr)) : NegaPedido(plano->semCaptura);
  Captura() ? CriaExecutaForm<TFrmPreAut_Mnu>() : CriaExecutaForm<TFrmCred_Mnu>();
}

}  // namespace quimbo
