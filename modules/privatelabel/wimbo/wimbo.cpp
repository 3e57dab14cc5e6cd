// Credit by mobile telephone: the host says what the number may do, and the customer confirms on the telephone.
#include "helpers/card_network/card_network.h"
#include "helpers/operators/operators.h"
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/phone.h"

namespace wimbo {
using namespace privatelabel;

struct TWimboMain : TModulo {
  TWimboMain() : TModulo("Wimbo.bpl", "Celular - v") {}
};

enum Operacao { kMenu, kCompra, kCancela };
enum Funcao { kAVista = 1, kSemJuros, kComJuros, kCancelamento = 6 };  // positions in the host's flags
constexpr int kTipoComJuros = 3, kTipoSemJuros = 4;                    // DORSEL_TIPO_PARCELAMENTO

static bool TransacoesHabilitadasWimbo(Funcao funcao) {
  return Trecho(LeCampo(KALVOR_SERVICO_2), funcao, funcao) > "0";
}

// A refusal closes the menu too: the POS has its answer, and would never hear of a later purchase.
static int Fecha(Form* menu) {
  if (menu) menu->ModalResult = mrOk;
  return mrOk;
}
static int TransacaoDesabilitada(Form* menu) {
  AvisaENega(993);
  return Fecha(menu);
}

// ---- the query that comes before every operation

struct TFrmBin_Trn : TFrmTelefone_Trn {
  TFrmBin_Trn() : TFrmTelefone_Trn(9) {
    lbTitulo.Caption = Msg(492);
    for (auto* dado : {&edDDD, &edNumCelular}) {
      if (VerificaSeStringNumerica(Trim(LeCampo(dado->campo.id)))) continue;
      dado->doPos = Dado::kIgnora;
      dado->Hint = Msg(89);
    }
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !GravaTelefoneComoCartao("153", kVendaCredito)) return;
    bool aprovada = FazSomenteTrnConsultaBinsRedeDestino(&lbMensagem);
    bool semOpcoes = aprovada && LeCampo(KALVOR_SERVICO_2).empty();
    if (!aprovada) Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));  // each operation then misses its flag
    if (semOpcoes) Caixa(Msg(993));
    ModalResult = semOpcoes ? mrCancel : mrOk;
  }
};
static bool FazConsultaBinWimbo() {
  if (CreateForm<TFrmBin_Trn>()->ShowModal() != mrCancel) return true;
  return Nega(801);
}

// ---- purchase and cancellation

constexpr TLinhas TrnWimbo{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, {DORSEL_DDD, Tam(2), 1, JUNTO},
    DORSEL_TELEFONE, {DORSEL_VALOR_TOTAL, 4}};
constexpr TDescritorTransacao TrnCompraCredito{
    240, MERCADORIA, TrnWimbo, {{DORSEL_NUM_PARCELAS, 4}, {DORSEL_TIPO_PARCELAMENTO, 4}}};
constexpr TDescritorTransacao TrnCancelamentoWimbo{
    240, CANCELAMENTO, TrnWimbo, {DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 8}}};

struct TFrmTrn_Mod : TFrmTelefone_Trn {  // the telephone is that of the query, and locked
  TFrmTrn_Mod() : TFrmTelefone_Trn(9) {}
  int VerificaAutorizaTransacao() override {
    int resultado = TFrmTelefone_Trn::VerificaAutorizaTransacao();
    if (auto documento = Trecho(ServicoQ("011"), 1, 12); resultado == 0 && !documento.empty())
      Grava(DORSEL_NUM_DOCUMENTO, documento);
    return resultado;
  }
};

struct Parcelas : NumParcelas {
  using NumParcelas::NumParcelas;
  bool Valida(TFrmMod& form) override {
    auto n = Numero(Text(), -1);
    return (n >= minimo && n <= maximo) || form.Reabre(n < minimo ? 1177 : 320, *this, bxWarning);
  }
};
struct TFrmCrd_Trn : TFrmTrn_Mod {
  Parcelas edNumParcelas{pnCaptura};
  Memo MemoInfoOperador{pnCaptura};

  TFrmCrd_Trn() {
    pDescritorTrn = TrnCompraCredito;
    auto prazo = Msg(1738);  // too long for one line; the memo has room for five
    auto quebra = std::min(prazo.find(' ', 50), prazo.size());
    MemoInfoOperador.Lines = {Msg(1736), Msg(1737), prazo.substr(0, quebra), Trim(prazo.substr(quebra)), Msg(1739)};
  }
  bool GravaCamposKalvor() override { return TFrmTrn_Mod::GravaCamposKalvor() && Grava(DORSEL_OPERACAO, "01"); }
};
struct TFrmVis_Crd : TFrmCrd_Trn {
  void IniciaCamposForm() override {
    TFrmCrd_Trn::IniciaCamposForm();
    lbTitulo.Caption = Msg(433);
    Preenche(edNumParcelas, "01");
    edNumParcelas.minimo = edNumParcelas.maximo = 1;
  }
};
struct TFrmPar_Crd : TFrmCrd_Trn {
  TFrmPar_Crd() { lbTitulo.Caption = Msg(LeCampo(DORSEL_TIPO_PARCELAMENTO) == "3" ? 437 : 436); }
};

struct TFrmCnc_Wimbo : privatelabel::TFrmCnc_Trn<TFrmTrn_Mod> {
  TFrmCnc_Wimbo() {
    lbTitulo.Caption = Msg(1178);
    pDescritorTrn = TrnCancelamentoWimbo;
    edNumDocumento.MaxLength = 12;
    if (!ParseDate(LeCampo(DORSEL_DATA_TRANSACAO))) Limpa({DORSEL_DATA_TRANSACAO});
  }
  bool GravaCamposKalvor() override { return TFrmTrn_Mod::GravaCamposKalvor() && Grava(DORSEL_OPERACAO, "02"); }
};

// ---- the ways to them

static int Vende(Funcao funcao, Form* menu) {
  if (!TransacoesHabilitadasWimbo(funcao)) return TransacaoDesabilitada(menu);
  return funcao == kAVista ? CriaExecutaForm<TFrmVis_Crd>(menu) : CriaExecutaForm<TFrmPar_Crd>(menu);
}

struct TFrmCred_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    auto parcelado = [this](int texto, Funcao funcao, int tipo) {
      auto vende = [=, this] { Grava(DORSEL_TIPO_PARCELAMENTO, tipo), Vende(funcao, this); };
      return Opcao{Msg(texto), vende, TransacoesHabilitadasWimbo(funcao)};
    };
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(351), [this] { Vende(kAVista, this); }, NumeroDe(DORSEL_NUM_PARCELAS) <= 2},
        parcelado(1188, kComJuros, kTipoComJuros), parcelado(1189, kSemJuros, kTipoSemJuros)};
  }
};

static int Compra(Form* menu) {
  if (RoteiaCredito() == Rota::vista) return Vende(kAVista, menu);
  auto tipo = NumeroDe(DORSEL_TIPO_PARCELAMENTO);
  if (tipo == kTipoComJuros) return Vende(kComJuros, menu);
  if (tipo != kTipoSemJuros) return CriaExecutaForm<TFrmCred_Mnu>(menu);
  if (!menu || TransacoesHabilitadasWimbo(kSemJuros)) return Vende(kSemJuros, menu);
  MsgBox("Transacao nao habilitada 7", TModulo::atual->TITULO_APLICACAO);
  NegaPedido(LeCampo(DORSEL_MENSAGEM_OPERADOR));
  return Fecha(menu);
}
static int Cancela(Form* menu) {
  if (!TransacoesHabilitadasWimbo(kCancelamento)) return TransacaoDesabilitada(menu);
  bool jaValidado = !menu && NumeroDe(KALVOR_FUNCAO) == kPedidoADM;  // by the administrative menu
  if (jaValidado || ValidarOperador(kSupervisor)) return CriaExecutaForm<TFrmCnc_Wimbo>(menu);
  if (!menu) KalvorGravaArquivo();
  return mrCancel;
}

struct TFrmWimbo_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1179);
    opcoes = {{Msg(1180), Compra}, {Msg(1181), Cancela}};
  }
};

static void Executa() {
  TWimboMain modulo;
  if (!FazConsultaBinWimbo()) return;
  switch (NumeroDe(DORSEL_OPERACAO)) {
    case kMenu:
      return void(CriaExecutaForm<TFrmWimbo_Mnu>());
    case kCompra:
      return void(Compra(nullptr));
    case kCancela:
      return void(Cancela(nullptr));
    default:
      return NegaPedido(855);
  }
}

}  // namespace wimbo

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) { wimbo::Executa(); }
MODULE_ENTRY void ExecutaVenda(int) {
  Grava(DORSEL_OPERACAO, wimbo::kCompra);
  wimbo::Executa();
}
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  if (parametro != kFuncaoCancela) return NegaPedido(231);
  Grava(DORSEL_OPERACAO, wimbo::kCancela);
  wimbo::Executa();
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
