// The nine operations: asked for by the POS, or chosen in the menu.
#include "helpers/operators/operators.h"
#include "modules/privatelabel/mirto/mirto.h"

namespace mirto {

constexpr int kRede = 34;

struct Servico {
  Operacao operacao;
  const char* legenda;
  int posicao;  // in the POS's flags
  Tela* tela;
  enum { kNada, kCartao, kCartaoESupervisor } antes = kCartao;

  bool Habilitado() const { return TransacoesHabilitadasXFarmacia(posicao); }
  void Abre(Form* menu) const {
    if (antes != kCartaoESupervisor || ValidarOperador(kSupervisor)) tela(menu);
  }
};
constexpr Servico kServicos[] = {
    {kCompraVista, "Compra à Vista"_w, 1, FrmVis_Crd},
    {kCompraParcelada, "Compra Parcelado", 9, FrmPar_Crd},
    {kPagamento, "Pagamento da Compra", 2, FrmFat_Trn},
    {kGarantia, "Cheque Garantia", 7, FrmChq_Trn},
    {kCancelaCompra, "Cancelamento da Compra", 3, FrmCrd_Cnc, Servico::kCartaoESupervisor},
    {kCancelaPagamento, "Cancelamento do Pagamento", 4, FrmFat_Cnc, Servico::kCartaoESupervisor},
    {kCancelaGarantia, "Cancelamento Cheque Garantia", 8, FrmChGar_Cnc, Servico::kCartaoESupervisor},
    {kConsulta, "Consulta Dados Cadastrais", 6, FrmCon_Trn},
    {kFechamento, "Fechamento da Loja", 5, FrmFech_Trn, Servico::kNada},
};

static bool ExecutarConsultaBin(Label* lbMensagem) {  // false: the POS has its answer
  Grava(KALVOR_REDE_DESTINO, kRede);
  auto cartao = LeSegredo(DORSEL_CARTAO_DIGITADO);
  bool doPos = cartao.find_first_not_of(' ') != cartao.npos;
  if (doPos) {
    GravaCampoString(KALVOR_CARTAO, 0, cartao);
    GravaCampoString(KALVOR_DATA_VENCIMENTO_CARTAO, 0, LeSegredo(DORSEL_VALIDADE_CARTAO));
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
  }
  if (LeCartaoDaRede(lbMensagem, {.consulta = kRedeDestino, .redeEspecial = "1", .leCartao = !doPos, .rede = kRede}))
    return true;
  KalvorGravaArquivo();
  return false;
}

struct TFrmMir_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "TRANSAÇÂO COM CARTÃO MIRTO"_w;
    opcoes.clear();
    for (auto& s : kServicos) opcoes.push_back({s.legenda, [this, &s] { Escolhe(s); }, s.Habilitado()});
  }
  void Escolhe(const Servico& servico) {
    if (servico.antes == Servico::kNada || ExecutarConsultaBin(&lbMensagem)) return servico.Abre(this);
    ModalResult = mrOk;
  }
  void SemOpcao() override { Encerra("Transacao Nao Habilitada"); }
};

static void Executa() {
  TMirtoMain modulo;
  auto operacao = NumeroDe(DORSEL_OPERACAO);
  auto* servico = std::ranges::find_if(kServicos, [&](auto& s) { return s.operacao == operacao; });
  if (operacao != kMenu) {
    if (servico == std::end(kServicos)) return void(AvisaENega(327));
    if (!servico->Habilitado()) return void(AvisaENega("Transação Mirto Nao Habilitada."_w));
    if (servico->antes != Servico::kNada && !ExecutarConsultaBin(nullptr)) return;
  }
  Grava({{KALVOR_REDE_DESTINO, kRede}, {KALVOR_TIPO_VENDA, kVendaCredito}});
  operacao == kMenu ? void(CriaExecutaForm<TFrmMir_Mnu>()) : servico->Abre(nullptr);
}

}  // namespace mirto

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaMirto(int) { mirto::Executa(); }
MODULE_ENTRY void ExecutaVenda(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaGenerico(int) { NegaPedido(231); }
