// The second step of every flow: the customer pays the approved top-up. Whatever closes these screens ends the request.
#include "helpers/card_network/card_network.h"
#include "modules/templates/card_request.h"
#include "modules/topup/ivro/ivro.h"

namespace ivro {
namespace {

struct Meio {
  Modo modo;
  const char* sigla;                   // in the name of its screen
  int nome, titulo;                    // messages
  const char *formaNoPdv, *tipoVenda;  // DORSEL_FORMA_PAGAMENTO has other numbers; the second is a TipoVenda, or none
  const char* chave;                   // of the setting that allows it; none: always
  bool padrao;
  std::size_t posicaoNoHost;  // of its flag in the host's list
  bool ComCartao() const { return modo >= kDebito; }
};
constexpr Meio kMeios[] = {  // in the order of the menu
    {kDinheiro, "Din", 359, 539, "3", "", nullptr, true, 26},
    {kCheque, "Chq", 333, 1702, "2", "", "PagamentoCheque", true, 27},
    {kCredito, "Crd", 348, 537, "4", "0", "PagamentoTEFCredito", false, 31},
    {kDebito, "Deb", 349, 538, "1", "1", "PagamentoTEFDebito", true, 30}};

std::string Codigo(Modo modo) { return PreencherZerosEsquerda(std::to_string(modo), 2); }
bool VerificaFormasPagtoHabilitadas(Modo modo) {
  return LeCampo(DORSEL_FORMAS_PAGAMENTO_HABILITADAS).find(Codigo(modo)) != std::string::npos;
}

// By the shop, the host and the POS
bool Permitido(const Meio& meio) {
  constexpr std::size_t kCartoes = 32;
  auto& modulo = Estado<TIvroMain>();
  auto& doHost = modulo.ServicoHzinho_RecargaCB_FormasPagto;
  auto hostPermite = [&](std::size_t posicao) { return !doHost || Trecho(*doHost, posicao, posicao) == "1"; };
  if (auto pedida = LeCampo(DORSEL_FORMA_PAGAMENTO); !pedida.empty() && pedida != meio.formaNoPdv) return false;
  if (meio.modo == kDinheiro && VerificaFormasPagtoHabilitadas(kSemPagamento)) return true;
  return (!meio.chave || Configurado(meio.chave, meio.padrao)) && hostPermite(meio.posicaoNoHost) &&
         (!meio.ComCartao() || hostPermite(kCartoes)) && (!modulo.emCache || VerificaFormasPagtoHabilitadas(meio.modo));
}

class TFrmFP_Trn : public TFrmTrn_Mod {
 public:
  TFrmFP_Trn() {
    nome = Formata("FrmFP%s%s", {meio_.sigla, fluxo.nome});
    enviado = true;
    lbTitulo.Caption = Msg(meio_.titulo);
    if (!meio_.ComCartao()) btConfirma.Caption = "&1 - Continua";
    ExibeMensagemMemo(MemoResumo, modulo.Titulo(fluxo.resumo), fluxo.rotulo, meio_.nome, 74);
  }

 private:
  void Estrada() override {
    Rastro rastro(Formata("btConfirmaClick - FrmFP%s_Trn", {meio_.sigla}));
    RealizaTransacaoRecarga();
    if (meio_.modo == kDinheiro)
      GravaAudit(0, Formata("btConfirmaClick - FrmFPDin_Trn - ModalResult: %d - Saiu", {ModalResult}));
  }
  void RealizaTransacaoRecarga() {
    GuardaTrnPendente("");
    PagamentoTEF pagamento;
    if (!meio_.ComCartao())
      Limpa({KALVOR_PAGA_PARA_OUTRO_MODULO});
    else if (!PagaComCartao(pagamento))
      return;
    GravaDadosPagto();
    lbMensagem.Caption = modulo.sMsgHost;
    Grava(DORSEL_MENSAGEM_OPERADOR, modulo.sMsgHost);
    pagamento.Vale(modulo.cupom);
    Encerra();
  }

  bool PagaComCartao(PagamentoTEF& pagamento) {  // false: the top-up is undone, and the POS has its refusal
    bool lido, pago;
    {
      PedidoDoCartao pedido;
      lido = FazConsultaBins(&lbMensagem);
      pago = lido && pagamento.Paga(pedido);
    }
    if (pago) Grava(DORSEL_REDE_TEF, pagamento.cartao.rede);
    if (pago) return TrataRespostaPagamento(pagamento.cartao), true;
    Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
    return DesfazEEncerra(lido);
  }

  void GravaDadosPagto() {                                     // the host hears it with the confirmation
    if (modulo.RecargaOPSemPagamento && !meio_.ComCartao()) {  // a card that was charged is a payment
      Limpa({DORSEL_VALOR_TOTAL});
      return void(Grava(KALVOR_DADOS_PAGAMENTO, "NFPAG:" + Codigo(kSemPagamento) + ";"));
    }
    auto dados = LeCampo(DORSEL_FORMAS_PAGAMENTO_HABILITADAS).empty() ? "FPAG:" : "NFPAG:";
    auto texto = dados + Codigo(meio_.modo) + ":" + LeCampo(DORSEL_VALOR_TOTAL).substr(0, 12);
    if (meio_.ComCartao()) texto += ":" + LeCampo(KALVOR_SERVICO_UPSELL);
    Grava({{KALVOR_DADOS_PAGAMENTO, texto + ";"}, {DORSEL_FORMA_PAGAMENTO, meio_.formaNoPdv}});
  }

  const Meio& meio_ = *std::ranges::find(kMeios, modulo.modo, &Meio::modo);
};

class TFrmFPag_Mnu : public TFrmMnu_Mod<TFrmMod> {
 public:
  Panel PMenuFP{pnCorpo};
  Memo MemoResumoCartao{PMenuFP};

  TFrmFPag_Mnu() {
    nome = Formata("FrmFPag%s_Mnu", {fluxo.nome});
    enviado = true;
    lbTitulo.Caption = Msg(485);
    pedido = Msg(15);
    spEncerra.Caption = Msg(554);
    ExibeMensagemMemo(MemoResumoCartao, modulo.Titulo(fluxo.resumo), fluxo.rotulo, 0, 51);
    MemoResumoCartao.Lines.erase(MemoResumoCartao.Lines.begin() + 1);  // the blank one: four are seen, the amount last
  }
  void FormActivate() override {
    TFrmMod::FormActivate();
    TFrmMnu_Mod::FormActivate();
  }
  void IniciaFormularioMenu() override {
    Grava(KALVOR_PROCESSA_CARTAO, "0");
    modulo.RecargaOPSemPagamento = VerificaFormasPagtoHabilitadas(kSemPagamento);
    opcoes.clear();
    for (auto& meio : kMeios) opcoes.push_back({Msg(meio.nome), [this, &meio] { Paga(meio); }, Permitido(meio)});
  }
  void spEncerraClick() override { Sai(801); }
  void SemOpcao() override { Sai(993); }

 private:
  void Paga(const Meio& meio) {
    std::optional<Rastro> rastro;
    if (meio.modo == kDinheiro) rastro.emplace("spOpcao1Click - FrmFPag_Mnu");
    modulo.modo = meio.modo;
    Grava(KALVOR_TIPO_VENDA, meio.tipoVenda);
    if (meio.ComCartao()) Hide();
    Abre<TFrmFP_Trn>(this);
    if (rastro && &fluxo == &kCelular)
      GravaAudit(0, Formata("ExecutaTransacaoComDinheiro - FrmFPagIvro_Mnu - ModalResult : %d", {ModalResult}));
  }
  void Sai(int mensagem) {
    pnMenu.Enabled = false;  // no means may be chosen while the host is told
    PresetaRecusa(mensagem);
    DesfazEEncerra();
  }
};

}  // namespace

bool TemMeioDePagamento() { return std::ranges::any_of(kMeios, Permitido); }
int FrmFPag_Mnu(Form* chamador) { return Abre<TFrmFPag_Mnu>(chamador); }

}  // namespace ivro
