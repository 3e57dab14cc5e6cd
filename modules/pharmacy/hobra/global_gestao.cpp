// Global Gestão Saúde: query and sale by an authorisation code.
#include "modules/pharmacy/hobra/hobra.h"

namespace hobra {

// The five characters behind the code have no line in the answer.
constexpr ColunaRegistro kItem[] = {{15, DORSEL_PRODUTO_CODIGO, kComBrancos}, {5}, {7, DORSEL_PRODUTO_QTD, kComBrancos},
    {7, DORSEL_PRODUTO_PRECO, kComBrancos}, {7, DORSEL_PRODUTO_PRECO_FABRICA, kComBrancos},
    {7, DORSEL_PRODUTO_PRECO_LIQUIDO, kComBrancos}, {7, DORSEL_PRODUTO_VALOR_REPASSE, kComBrancos},
    {2, DORSEL_PRODUTO_DADOS_PBM, kComBrancos}};

static void TrataServicoQ_072_DadosMedicamentosGGS() {
  Leitor registro{ServicoQ("072")};
  int itens = registro.Quantidade(3);
  registro.GravaItens(kItem, itens);
  if (itens > 0) Grava(DORSEL_QTD_MEDICAMENTOS, itens);
}

constexpr TDescritorTransacao TrnConsultaAutorizacaoGlobalGS{
    240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "000", DORSEL_OPERACAO, DORSEL_COD_AUTORIZACAO_PBM}};
struct TFrmConAutorizGlobalGS : TFrmTrnAutoriz_Mod {
  TFrmConAutorizGlobalGS() : TFrmTrnAutoriz_Mod(1545, TrnConsultaAutorizacaoGlobalGS) {}
  void TrataRespostaTransacao() override { TrataServicoQ_072_DadosMedicamentosGGS(); }
};

static int VerificaDadosEnviadosPelaAutomacaoGlobalGS() {  // without a list the operator types it
  int codigos = ItensNoCampo(DORSEL_PRODUTO_CODIGO);
  if (codigos != ItensNoCampo(DORSEL_PRODUTO_QTD)) return 1593;
  if (codigos > 0) Grava(DORSEL_QTD_PRODUTOS, codigos);
  return 0;
}
constexpr TDescritorTransacao TrnVendaAutorizacaoGlobalGS{240, MERCADORIA, TrnConsultaAutorizacaoGlobalGS,
    {DORSEL_QTD_PRODUTOS, {KALVOR_REPETIDOR, Tam(3)}, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_PRECO}};
struct TFrmTrnVendaGlobalGS : TFrmTrnAutoriz_Mod {
  TFrmTrnVendaGlobalGS() : TFrmTrnAutoriz_Mod(533, TrnVendaAutorizacaoGlobalGS) {}
  void TrataRespostaTransacao() override { LimpaCamposDorsel(); }
  QtdeMedicamentos edQtdeMedicamentos{pnCaptura,
      {.campo = DORSEL_QTD_PRODUTOS, .rotulo = 640, .dica = 126, .maximo = 2, .zero = 2234, .icone = bxWarning},
      {.captura = FrmCapturaProdGlobalGS_Mod,
          .voltaAoMenu = true,
          .auditoria = "VerificaCapturaDadosMedicamentosGlobalGS"}};
};

constexpr TDescritorTransacao TrnCancelamentoVendaGlobalGS{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "000", DORSEL_OPERACAO, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};
struct TFrmCncGlobalGS : TFrmCncSimples_Trn {
  TFrmCncGlobalGS() : TFrmCncSimples_Trn(TrnCancelamentoVendaGlobalGS) {}
};

constexpr Operacao kOperacoes[] = {
    {415, 1, CriaExecutaForm<TFrmConAutorizGlobalGS>},
    {416, 2, CriaExecutaForm<TFrmTrnVendaGlobalGS>, VerificaDadosEnviadosPelaAutomacaoGlobalGS},
    {.texto = 417, .posicao = 3, .tela = CriaExecutaForm<TFrmCncGlobalGS>, .comAdministrador = true},
};
struct TFrmHobraGGS_Mnu : TFrmOperacoes_Mnu {
  TFrmHobraGGS_Mnu() : TFrmOperacoes_Mnu(2482, kOperacoes) {}
};
int FrmHobraGGS_Mnu(Form* chamador) { return CriaExecutaForm<TFrmHobraGGS_Mnu>(chamador); }

}  // namespace hobra
