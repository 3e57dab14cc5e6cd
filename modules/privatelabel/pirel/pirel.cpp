// A private-label credit network of pharmacies, whose host may want the prescription with the sale.
#include "modules/privatelabel/pirel/prescription.h"
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/credit_sale.h"

namespace pirel {
using namespace privatelabel;

struct TPirelMain : TModulo {
  TPirelMain() : TModulo("Pirel.bpl", "Pirel - v") {}
  int produtos = 0;  // of the prescription
};

constexpr TDescritorTransacao TrnCompraCreditoProduto{
    56, MERCADORIA, TrnInicioCredito, {{KALVOR_REPETIDOR, Tam(1)}, KALVOR_DADO_DA_MENSAGEM}};

struct TFrmCrd_Trn : privatelabel::TFrmCrd_Trn<> {
  CodPreAutorizacao edCodPreAutorizacao{pnCaptura};

  TFrmCrd_Trn() {
    // The menu offers every kind, whichever the POS has named: it must hear the one that was sold.
    informaParcelamento = !LeCampo(DORSEL_TIPO_PARCELAMENTO).empty();
    menosParcelas = 0;
    edTaxaServico.propoe = true;
    if (int produtos = Estado<TPirelMain>().produtos; produtos > 0) {
      pDescritorTrn = TrnCompraCreditoProduto;
      pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(produtos);
    }
  }
};

template <class Venda>
static int VendeComReceita(Form* chamador) {
  bool receita = VerificaServico5("PRODF:", '1');
  if (receita && ListaInterrompida(DORSEL_PRODUTO_NOME)) {  // what stands behind the gap would not be sent
    NegaPedido(1593);
    return chamador->ModalResult = mrOk;
  }
  auto produtos = receita ? FrmCapturaReceita_Mod() : 0;
  if (!produtos) return mrCancel;
  Estado<TPirelMain>().produtos = *produtos;
  return CriaExecutaForm<Venda>(chamador);
}

struct TFrmCred_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {  // whatever instalments the POS has asked for
    auto permite = [](int venda) { return TransacoesHabilitadas(venda, DORSEL_TRANSACAO_HABILITADA_CREDITO); };
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(351), VendeComReceita<privatelabel::TFrmVis_Crd<TFrmCrd_Trn>>,
                  permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA)},
        {Msg(338), VendeComReceita<privatelabel::TFrmCpr_AdmCrdPar<TFrmCrd_Trn>>,
            permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM)},
        {Msg(337), VendeComReceita<privatelabel::TFrmEst_CrdPar<TFrmCrd_Trn>>,
            permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_LOJISTA)}};
  }
  void SemOpcao() override { Encerra("Transacao Nao Habilitada"); }
};

struct TFrmCnc_Trn : privatelabel::TFrmCnc_Trn<> {
  TFrmCnc_Trn() {
    edDtTransacao.doPos = edNumDocumento.doPos = Dado::kPropoe;
    edNumDocumento.Hint = Msg(52);
    edNumDocumento.OnKeyPress = {};
  }
};

static void Vende() {
  TPirelMain modulo;
  if (TipoDeVenda() != kVendaCredito) return NegaPedido(327);
  CriaExecutaForm<TFrmCred_Mnu>();
}
static void Cancela() {
  TPirelMain modulo;
  TipoDeVenda() == kVendaCredito ? CancelaCredito<TFrmCnc_Trn>() : NegaPedido(327);
}
static void AvisaSemTratamento() { MsgBox(Msg(231), TPirelMain().TITULO_APLICACAO); }  // the client refuses

}  // namespace pirel

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { pirel::Vende(); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { pirel::Cancela(); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { pirel::AvisaSemTratamento(); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { pirel::AvisaSemTratamento(); }
