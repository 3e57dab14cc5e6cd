// A private-label credit network with kinds of its own: revolving credit, at once or in instalments, and the
// "Crediário", which may be paid by cheques.
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/credit_sale.h"

namespace yomba {
using namespace privatelabel;

struct TYombaMain : TModulo {
  TYombaMain() : TModulo("Yomba.bpl", "Modulo Yomba - v") {}
};

enum Funcao { kRotativo = 1, kRotativoParcelado, kCancelamento, kCrediario };  // positions in the POS's flags
static bool TransacoesHabilitadasYomba(Funcao funcao) { return TransacoesHabilitadasXFarmacia(funcao); }
static void TransacaoFarmaciaDesabilitada() { AvisaENega(993); }

// ---- the reply to a sale by cheques says how to fill them in

static void TrataServicoA() {
  Registro registro{LeCampo(KALVOR_SERVICO_A_DADOS)};
  auto copia = [&](std::size_t tamanho, unsigned campo, unsigned ocorrencia = 0) {
    if (auto valor = registro(tamanho); !valor.empty()) Grava(campo, valor, ocorrencia);
  };
  copia(40, DORSEL_NOME_CLIENTE);
  copia(12, DORSEL_VALOR_ENTRADA);
  copia(12, DORSEL_VALOR_ENTRADA, 1);
  copia(14, DORSEL_NUM_FATURA);
  auto datas = Numero(registro(2), 0);
  Grava(DORSEL_NUM_CHEQUE, datas);
  for (unsigned i = 0; i < datas; ++i) copia(8, DORSEL_DATA_PREDATADO, i);
}

struct TFrmTrn_Mod : privatelabel::TFrmTrn_Mod {
  int VerificaAutorizaTransacao() override {
    bool comCheques = LeCampo(DORSEL_TIPO_PARCELAMENTO) == "17" && LeCampo(DORSEL_FORMA_PAGAMENTO_FATURA) == "1";
    int resultado = privatelabel::TFrmTrn_Mod::VerificaAutorizaTransacao();
    if (comCheques && NumeroDe(KALVOR_QTD_SERVICO_A) > 0) TrataServicoA();
    return resultado;
  }
};

// ---- the sales

enum Textos : unsigned { kProduto, kPlano, kFormaPagamento, kEntrada };  // occurrences of KALVOR_TEXTO_MODULO
constexpr TDescritorTransacao TrnCompraYomba{56, MERCADORIA, TrnInicioCompra,
    {{KALVOR_TEXTO_MODULO, Vez(kProduto)}, {KALVOR_TEXTO_MODULO, Vez(kPlano)},
        {KALVOR_TEXTO_MODULO, Vez(kFormaPagamento)}, {KALVOR_TEXTO_MODULO, Vez(kEntrada)}}};

struct TFrmCrd_Trn : privatelabel::TFrmCrd_Trn<TFrmTrn_Mod> {
  Dado edCodProd{pnCaptura,
      {.campo = DORSEL_CODIGO_PRODUTO,
          .pedido = VerificaServico5("CMAT:", '1'),
          .rotulo = 1146,
          .dica = 131,
          .maximo = 4,
          .vazio = 1147},
      {"CMAT:", kProduto, 4}};

  TFrmCrd_Trn() { pDescritorTrn = TrnCompraYomba; }
  bool GravaCamposKalvor() override { return TFrmTaxa_Trn::GravaCamposKalvor() && Grava(DORSEL_VALOR_ENTRADA, "0"); }
};

struct TFrmVis_Crd : modelo::TFrmVis_Crd<TFrmCrd_Trn> {
  TFrmVis_Crd() : modelo::TFrmVis_Crd<TFrmCrd_Trn>(1143, {"16", "16", "16"}) { edCodProd.Hint.clear(); }
};
struct TFrmPar_Crd : Parcelado<modelo::TFrmPar_Crd<TFrmCrd_Trn>> {
  TFrmPar_Crd(int titulo, const char* tipo) : Parcelado(titulo, PlanoCredito{tipo, tipo, tipo}) {
    edValorEntrada.Visible = false;
  }
};
struct TFrmEst_CrdPar : TFrmPar_Crd {
  TFrmEst_CrdPar() : TFrmPar_Crd(1144, "16") {}
};
struct TFrmCpr_AdmCrdPar : TFrmPar_Crd {
  CodigoDoPlano edCodigoPlano{pnCaptura, kPlano, true};
  Label lbEntradaCrediario{pnCaptura, Msg(547)};
  ValorTransacao edEntradaCrediario{{DORSEL_VALOR_ENTRADA_CHEQUE, 790}, pnCaptura, 12, Msg(30)};
  ListaLigada cbFormaPagamento{{DORSEL_FORMA_PAGAMENTO_FATURA, 849}, pnCaptura, Msg(587),
      {{"0 - Crediário Normal"_w, 0}, {"1 - Crediário com Cheque"_w, 1}}, Msg(15)};

  TFrmCpr_AdmCrdPar() : TFrmPar_Crd(1145, "17") {
    edEntradaCrediario.Visible = VerificaServico5("VLENT:", '1');
    edEntradaCrediario.reabre = true;
    cbFormaPagamento.Visible = VerificaServico5("TPAG:", '1');
  }
  bool ValidaCamposForm() override {
    if (!TFrmPar_Crd::ValidaCamposForm()) return false;
    auto entrada = edEntradaCrediario.Visible ? Numero(edEntradaCrediario.Centavos(), 0) : 0;
    return entrada <= Numero(edValor.Centavos(), 0) || Reabre(800, edEntradaCrediario);
  }
  bool GravaCamposKalvor() override {
    if (!TFrmPar_Crd::GravaCamposKalvor()) return false;
    if (cbFormaPagamento.Visible)
      Grava(KALVOR_TEXTO_MODULO, "TPAG:" + LeCampo(DORSEL_FORMA_PAGAMENTO_FATURA), kFormaPagamento);
    if (!edEntradaCrediario.Visible) return true;
    Grava(DORSEL_VALOR_ENTRADA_CHEQUE, edEntradaCrediario.Text());  // the POS gets it with its comma
    return Grava(KALVOR_TEXTO_MODULO, "VLENT:" + edEntradaCrediario.Valor(), kEntrada);
  }
};

struct TFrmCred_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    auto oferece = [](Funcao funcao, const char* noHost) {
      return TransacoesHabilitadasYomba(funcao) && VerificaServico4(noHost);
    };
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(1140), CriaExecutaForm<TFrmVis_Crd>, oferece(kRotativo, "2") && PedidoAceitaVista()},
        {Msg(1141), CriaExecutaForm<TFrmEst_CrdPar>, oferece(kRotativoParcelado, "21") && PedidoAceitaParcelas()},
        {Msg(1142), CriaExecutaForm<TFrmCpr_AdmCrdPar>, oferece(kCrediario, "3") && PedidoAceitaParcelas()}};
  }
  void SemOpcao() override {
    if (std::ranges::none_of(std::array{kRotativo, kRotativoParcelado, kCrediario}, TransacoesHabilitadasYomba))
      Caixa(Msg(993));
    TFrmMnu_Mod::SemOpcao();
  }
};

// ---- the entries

static void Abre(Funcao funcao, Tela* tela) {
  TransacoesHabilitadasYomba(funcao) ? void(tela(nullptr)) : TransacaoFarmaciaDesabilitada();
}
static void Vende() {
  TYombaMain modulo;
  if (TipoDeVenda() != kVendaCredito) return NegaPedido(327);
  if (RoteiaCredito() == Rota::vista) return Abre(kRotativo, CriaExecutaForm<TFrmVis_Crd>);
  if (NumeroDe(DORSEL_TIPO_PARCELAMENTO) == 16) return Abre(kRotativoParcelado, CriaExecutaForm<TFrmEst_CrdPar>);
  if (NumeroDe(DORSEL_TIPO_PARCELAMENTO) == 17) return Abre(kCrediario, CriaExecutaForm<TFrmCpr_AdmCrdPar>);
  CriaExecutaForm<TFrmCred_Mnu>();
}
static void Administra(int parametro) {
  TYombaMain modulo;
  if (parametro == kFuncaoOutras) return NegaPedido(958);
  if (TipoDeVenda() != kVendaCredito) return NegaPedido(327);
  if (!TransacoesHabilitadasYomba(kCancelamento)) return TransacaoFarmaciaDesabilitada();
  if (parametro != kFuncaoCancela) return NegaPedido(958);
  CancelaCredito<privatelabel::TFrmCnc_Trn<TFrmTrn_Mod>>(CancelaCreditoHabilitado());
}

}  // namespace yomba

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { yomba::Vende(); }
MODULE_ENTRY void ExecutaFuncaoADM(int parametro) { yomba::Administra(parametro); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaGenerico(int) { NegaPedido(231); }
