// Sales and pre-authorisations with a fleet card. Its products and the vehicle's data come from the POS.
#include <algorithm>

#include "modules/generic/generico.h"

namespace generico {

constexpr TCampoDescritor kFuelCtrl{KALVOR_TIPO_FUNCAO, "FUELCTRL:", ';'};

constexpr TDescritorTransacao TrnCreditoFuelCtrl{56, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_TIPO_FINANCIAMENTO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_PARCELAS, "", KALVOR_DATA_VENCIMENTO_CARTAO, "", "", KALVOR_BLOCO_SENHA,
        KALVOR_CODIGO_SEGURANCA, kFuelCtrl, ""}};
constexpr TDescritorTransacao TrnCompraCreditoFuelCtrl{56, MERCADORIA, ComProdutos(TrnCreditoFuelCtrl),
    {{KALVOR_PERGUNTAS, JUNTO}, {DORSEL_KM, "KM:", ';'}, "", {DORSEL_MATRICULA, "MATR:", ';'}, "",
        {DORSEL_PLACA, "PLACA:", ';'}, "", kChip}};
constexpr TDescritorTransacao TrnCompraCreditoFuelCtrlProdX{56, MERCADORIA, TrnCreditoFuelCtrl,
    {{"PRODX:", JUNTO}, {KALVOR_REPETIDOR, Tam(1)}, {KALVOR_RESPOSTA_PERGUNTAS, JUNTO}, "", KALVOR_DADO_DA_MENSAGEM,
        kChip}};
constexpr TDescritorTransacao TrnCompraCreditoFuelCtrlSemProdutos{56, MERCADORIA, TrnCreditoFuelCtrl,
    {{KALVOR_PERGUNTAS, JUNTO}, {DORSEL_KM, "KM:", ';'}, "", {DORSEL_MATRICULA, "MATR:", ';'}, "",
        {DORSEL_PLACA, "PLACA:", ';'}, "", kChip}};

constexpr TDescritorTransacao TrnDebitoVistaFuelCtrl{32, MERCADORIA,
    ComProdutos({32, MERCADORIA, TrnInicioDebito, {"", kFuelCtrl, ""}}),
    {{KALVOR_PERGUNTAS, JUNTO}, {DORSEL_KM, "KM:", ';'}, "", {DORSEL_MATRICULA, "MATR:", ';'}, "",
        {DORSEL_PLACA, "PLACA:", ';'}, "", KALVOR_VALOR_SAQUE, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        kIdentificacao, kTrilhas, kChip}};

constexpr TDescritorTransacao TrnPreAutorizacaoCreditoCombustivel{18, MERCADORIA, TrnInicioPreAut,
    {{KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA, kFuelCtrl, "", {"PRODX:", JUNTO}, {KALVOR_REPETIDOR, Tam(1)},
        {KALVOR_RESPOSTA_PERGUNTAS, JUNTO}, "", KALVOR_DADO_DA_MENSAGEM, kIdentificacao, kTrilhas, kChip}};

constexpr auto TrnConsultaProdutosFuelCtrl = ComProdutos({23, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", "", kFuelCtrl, "", {KALVOR_TIPO_CARGA, "CONSPRO:", ';'}, ""}});

static void RepeteGrupo(TDescritorTransacao& trn, unsigned quantos) {
  trn[KALVOR_REPETIDOR].occurrence =
      std::uint16_t(std::clamp<long long>(NumeroDe(quantos), 0, ProdutosDoHost::kMaximo));
}

// ---- which of the POS's products the card may buy

struct TFrmConsProdFuelCtrl : TFrmMod_Cons {
  TFrmConsProdFuelCtrl() : TFrmMod_Cons(TrnConsultaProdutosFuelCtrl, 2053, 2054, 2057) {}
  bool InicializaTransacaoConsulta() override {
    RepeteGrupo(pDescritorTrn, KALVOR_QTD_PRODUTOS_PDV);
    if (NumeroDe(KALVOR_QTD_PRODUTOS_PDV) > 0) Grava({{KALVOR_PRODUTOS, "PRODC:"}, {KALVOR_DADOS_CAPTURADOS, ";"}});
    return Grava({{KALVOR_TIPO_FUNCAO, "1"}, {KALVOR_TIPO_CARGA, "1"}});
  }
};
bool RealizaConsultaProdutosFuelCtrl() {
  KeepFields chaveDaSenha({KALVOR_SERVICO_3, KALVOR_QTD_SERVICO_3}, KeepFields::kEmptied);
  // Not every message writes the first one anew, and the reply has numbers and a date of its own.
  KeepFields daVenda{KALVOR_TIPO_FUNCAO, DORSEL_NUM_DOCUMENTO, DORSEL_COD_AUTORIZACAO, DORSEL_DATA_TRANSACAO};
  return Grava(KALVOR_ABERTURA_FORCADA, "1") && Realiza_Consulta<TFrmConsProdFuelCtrl>();
}

// ---- the road

class TFrmFuelCtrl_Trn : public TFrmTrn_Mod {
 public:
  bool GravaCamposKalvor() override {
    if (produtos) RepeteGrupo(pDescritorTrn, produtos);
    if (!modulo.sCODIGO_REDE_CARTAO.empty()) Grava(KALVOR_REDE_DESTINO, modulo.sCODIGO_REDE_CARTAO);
    return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_TIPO_FUNCAO, "1");
  }

 protected:
  unsigned produtos = KALVOR_QTD_PRODUTOS_PDV;  // the field that counts the message's group; 0: it has none

  void TrataServicoQ_010_ValorAprovado() override { TrataServicoQ_010_ValorAprovadoDiferente(); }
  bool PreparaProdutos() {
    return ValidaCamposForm() && VerificaCamposCapturadosPerguntasFuelCtrl(true) &&
           (produtos == 0 || modulo.compra.Cobra(&edValor) || Encerra(1590));
  }
  void Estrada() override {
    if (!PreparaProdutos() || !ProcessaCartao()) return;
    EnviaCartao();
    FinalizaChip();
  }
};

// ---- credit

struct TFrmCrdFuelCtrl_Trn : TFrmTaxa_Trn<TFrmFuelCtrl_Trn> {
  TFrmCrdFuelCtrl_Trn() {
    pDescritorTrn = TrnCompraCreditoFuelCtrl;
    if (ProdutosRespondidos()) {
      pDescritorTrn = TrnCompraCreditoFuelCtrlProdX;
      produtos = KALVOR_PRODX;
    } else if (SoPerguntas()) {
      pDescritorTrn = TrnCompraCreditoFuelCtrlSemProdutos;
      produtos = 0;
    }
  }
};
struct TFrmVisFuelCtrl_Crd : modelo::TFrmVis_Crd<TFrmCrdFuelCtrl_Trn> {
  TFrmVisFuelCtrl_Crd() : TFrmVis_Crd(1328, {"4", "4", ""}) {}
};
struct TFrmParcFuelCtrl_Crd : TFrmCrdFuelCtrl_Trn {
  NumParcelas edNumParcelas{pnCaptura};
  const char* const financiamento;

  TFrmParcFuelCtrl_Crd(int titulo, const char* financiamento) : financiamento(financiamento) {
    lbTitulo.Caption = Msg(titulo);
  }
  bool GravaCamposKalvor() override {
    return TFrmCrdFuelCtrl_Trn::GravaCamposKalvor() && Grava(KALVOR_TIPO_FINANCIAMENTO, financiamento);
  }
};
struct TFrmParcFuelCtrl_CrdAdm : TFrmParcFuelCtrl_Crd {
  TFrmParcFuelCtrl_CrdAdm() : TFrmParcFuelCtrl_Crd(437, "3") {}
};
struct TFrmParcFuelCtrl_CrdEst : TFrmParcFuelCtrl_Crd {
  TFrmParcFuelCtrl_CrdEst() : TFrmParcFuelCtrl_Crd(436, "4") {}
};
int FrmVisFuelCtrl_Crd(Form* chamador) { return CriaExecutaForm<TFrmVisFuelCtrl_Crd>(chamador); }
int FrmParcFuelCtrl_CrdAdm(Form* chamador) { return CriaExecutaForm<TFrmParcFuelCtrl_CrdAdm>(chamador); }
int FrmParcFuelCtrl_CrdEst(Form* chamador) { return CriaExecutaForm<TFrmParcFuelCtrl_CrdEst>(chamador); }

constexpr TelasCredito kVendasFuelCtrl{
    .vista = FrmVisFuelCtrl_Crd, .loja = FrmParcFuelCtrl_CrdEst, .administradora = FrmParcFuelCtrl_CrdAdm};
struct TFrmCredFuelCtrl_Mnu : TFrmCred_Mnu<TFrmMod, kVendasFuelCtrl> {
  TFrmCredFuelCtrl_Mnu() { lbTitulo.Caption = Msg(1332); }
};
int FrmCredFuelCtrl_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCredFuelCtrl_Mnu>(chamador); }

// ---- debit

struct TFrmVisFuelCtrl_Deb : TFrmFuelCtrl_Trn {
  ValorSaque edValorSaque{pnCaptura};
  TFrmVisFuelCtrl_Deb() {
    IniciaDebito(*this, 1467, TrnDebitoVistaFuelCtrl, KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA);
  }
};
int FrmVisFuelCtrl_Deb(Form* chamador) { return CriaExecutaForm<TFrmVisFuelCtrl_Deb>(chamador); }

struct TFrmDebFuelCtrl_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(421);
    opcoes = {{Msg(351), FrmVisFuelCtrl_Deb, DebitoVistaHabilitado()}, {Msg(352), {}, false}};
  }
};
int FrmDebFuelCtrl_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDebFuelCtrl_Mnu>(chamador); }

// ---- the pre-authorisation, which asks the chip nothing

struct TFrmPreFuelCtrl_Pre : TFrmPre_Pre<TFrmTaxa_Trn<TFrmFuelCtrl_Trn>> {
  TFrmPreFuelCtrl_Pre() {
    lbTitulo.Caption = Msg(2022);
    pDescritorTrn = TrnPreAutorizacaoCreditoCombustivel;
    produtos = KALVOR_PRODX;
  }
  void Estrada() override {
    if (!PreparaProdutos() || !GravaCamposKalvor() || !VerificaCapturaSenha()) return;
    VerificaAutorizaTransacao();
    Encerra();
  }
};
int FrmPreFuelCtrl_Pre(Form* chamador) { return CriaExecutaForm<TFrmPreFuelCtrl_Pre>(chamador); }

}  // namespace generico
