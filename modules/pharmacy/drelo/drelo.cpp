// The entry, the consultation and the sale.
#include "modules/pharmacy/drelo/drelo.h"

namespace drelo {

void TrataServicoA() {
  if (auto documento = Trim(ServicoA(14)); !documento.empty()) Grava(DORSEL_NUM_DOCUMENTO, documento);
}
void LimpaCamposDorsel() {
  Limpa({DORSEL_RECEITA_DADOS, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_PRECO_FABRICA, DORSEL_PRODUTO_VALOR_REPASSE,
      DORSEL_PRODUTO_QTD_APROVADA});
  for (auto& item : kMedicamento) Limpa({item.campo});
}
static void GravaProdutos() {
  auto medicamentos = TrataServico5();
  GravaDadosServico5(medicamentos);
  GravaMedicamentos(medicamentos, kNomeDoMedicamento);
}

// ---- consultation

constexpr TDescritorTransacao TrnConsultaAutorizacao{
    240, CONSULTA, TrnCabecalho, {"1", DORSEL_COD_AUTORIZACAO_PBM, TipoEntrada}};
// The last item is a version that only an eligibility would give, and none comes before a consultation.
constexpr TDescritorTransacao TrnConsultaComPortador{
    240, CONSULTA, TrnConsultaAutorizacao, {KALVOR_CARTAO, DORSEL_CONVENIO_CODIGO, ""}};

struct TFrmCon_Aut : TFrmTrnCodAutoriza_Trn {
  TFrmCon_Aut() : TFrmTrnCodAutoriza_Trn(1545, TrnConsultaComPortador) {
    if (ModoBalcao() != kSemIdentificacao) return;
    pDescritorTrn = TrnConsultaAutorizacao;
    Limpa({KALVOR_CARTAO});
  }
  void TrataAprovacao() override { GravaProdutos(); }
};
int FrmCon_Aut(Form* chamador) { return CriaExecutaForm<TFrmCon_Aut>(chamador); }

// ---- sale

constexpr TDescritorTransacao TrnVendaComAutorizacao{240, MERCADORIA, TrnCabecalho,
    {"2", DORSEL_COD_AUTORIZACAO_PBM, TipoEntrada, KALVOR_CARTAO, DORSEL_CONVENIO_CODIGO}};

struct TFrmVenda_ComAutorizacao : TFrmTrnCodAutorizaConv_Trn {
  TFrmVenda_ComAutorizacao() : TFrmTrnCodAutorizaConv_Trn(1672, TrnVendaComAutorizacao) {}
  void TrataAprovacao() override {
    TrataServicoA();
    GravaProdutos();
  }
};
int FrmVenda_ComAutorizacao(Form* chamador) { return CriaExecutaForm<TFrmVenda_ComAutorizacao>(chamador); }

// ---- the entry

struct TFrmDrelo_Mnu : TFrmRede_Mnu {};

struct TDreloMain : TModuloRede {
  TDreloMain() : TModuloRede("Drelo.bpl", "Modulo Drelo - v") {}
  void Executa() {
    Grava(KALVOR_REDE_DESTINO, "185");
    if (!Realiza_Obtem_Tabela_Convenios()) return;
    Limpa({kConvenioDoPortador});
    Grava(KALVOR_MODO_BALCAO, IniFile("ClienteTrn.ini").Number("DRELO", "HabilitaSeBalcaoSemTrivo"));
    auto habilitada = TransacoesHabilitadasFarmacia;
    tituloMenu = 1531;
    operacoes = {{kConsulta, 1532, FrmCon_Aut, habilitada(1) && ModoBalcao() != kComElegibilidade},
        {kEfetivacao, 1533, FrmEfetivacaoProduto, habilitada(5)}, {kVenda, 416, FrmVenda_ComAutorizacao, habilitada(2)},
        {kCancelamentoEfetivacao, 1674, FrmPreAutorizacao_Canc, habilitada(6), kAdministrador},
        {kCancelamentoVenda, 2313, FrmCanc_Venda, habilitada(3), kAdministrador}};
    preparaOperacao = TrataVerificaDadosElegibilidadeCartao;
    Atende(CriaExecutaForm<TFrmDrelo_Mnu>);
  }
};

}  // namespace drelo

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) { drelo::TDreloMain().Executa(); }
ENTRADAS_SEM_TRATAMENTO(NegaPedido(231))
