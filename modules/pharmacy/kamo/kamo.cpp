// The entry, the versions, consultation and cancellation.
#include "modules/pharmacy/kamo/kamo.h"

namespace kamo {

// ---- versions

constexpr ColunaRegistro ItemMedicamentoServicoX[] = {{13, DORSEL_PRODUTO_CODIGO}, {2, DORSEL_PRODUTO_QTD},
    {7, DORSEL_VALOR_LIMITE}, {7, DORSEL_PRODUTO_PRECO}, {7, DORSEL_PRODUTO_VALOR}, {7, DORSEL_PRODUTO_VALOR_TOTAL},
    {7, DORSEL_PRODUTO_VALOR_LIQUIDO}, {7, DORSEL_PRODUTO_VALOR_SUBSIDIADO}};
constexpr ColunaRegistro ItemMedicamentoServicoXEstendido[] = {{13, DORSEL_PRODUTO_CODIGO}, {2, DORSEL_PRODUTO_QTD},
    {7, DORSEL_VALOR_LIMITE}, {7, DORSEL_PRODUTO_VALOR}, {7, DORSEL_PRODUTO_PRECO}, {7, DORSEL_PRODUTO_VALOR_UNITARIO},
    {7, DORSEL_PRODUTO_VALOR_SUBSIDIADO}, {7, DORSEL_PRODUTO_VALOR_TOTAL}, {5, DORSEL_PRODUTO_PERCENTUAL_REPOSICAO},
    {5, DORSEL_PRODUTO_COMISSAO_REPOSICAO}};

Colunas TKamoMain::Item() const {
  return Versao() ? Colunas(ItemMedicamentoServicoXEstendido) : Colunas(ItemMedicamentoServicoX);
}
TDescritorTransacao TKamoMain::ComVersao(const TDescritorTransacao& trn) const {
  if (!Versao()) return trn;
  TCampoDescritor sTagVersao{iVersaoProtocolo == 1 ? "VRS:003" : "VRS:004", JUNTO};
  sTagVersao.length = 8;
  return {trn.code, trn.flag, trn, {sTagVersao}};
}

// ---- consultation

static void TrataServicoQ_TipoRegistro_001() {
  constexpr ColunaRegistro RegistroServicoQ001[] = {{4, DORSEL_FORMA_PAGAMENTO}, {30, DORSEL_OPERADORA},
      {40, DORSEL_NOME_OPERADORA}, {14, DORSEL_NUM_CONVENIO}, {8, DORSEL_COMPLEMENTO_CONVENIO}};
  for (unsigned i = 0; i < NumeroDe(KALVOR_QTD_SERVICO_Q); ++i)
    if (Leitor registro{LeCampo(KALVOR_REGISTROS_Q, i)}; registro.Quantidade(3) == 1)
      registro.Grava(RegistroServicoQ001);
}

struct TFrmCons_Med : TFrmAutoriz_Trn {
  TFrmCons_Med() : TFrmAutoriz_Trn(kKamo, kConsulta, 532, Kamo().ComVersao(TrnConsultaMedicamentos)) {}
  void TrataAprovacao() override {
    Limpa({DORSEL_INDICADOR_SENHA, DORSEL_NSU_TRIVO});
    if (Kamo().iVersaoProtocolo == 2)  // the POS sends both back with the sale
      Grava({{DORSEL_INDICADOR_SENHA, Trim(VerificaServico5String("SNH:"))},
          {DORSEL_NSU_TRIVO, Trim(VerificaServico5String("ECHO:"))}});
    if (GravaServicoX(Kamo().Item()) && Kamo().Versao()) TrataServicoQ_TipoRegistro_001();
  }
};

// ---- cancellation

struct TFrmCanc_Med : TFrmCncEscopo_Trn {
  TFrmCanc_Med() : TFrmCncEscopo_Trn(kKamo, Kamo().ComVersao(TrnCancelamentoMedicamentos)) {}
  bool TrataListaMedicamentos() override {
    if (!FrmCapturaListaMedicamentos_Mod()) return Encerra(801);
    return Grava(DORSEL_QTD_PRODUTOS, NumeroDe(DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO));
  }
};

// ---- the entry

TKamoMain::TKamoMain() : TModuloRede("Kamo.bpl", "Módulo Kamo - v"_w) {
  tituloMenu = 540;
  // This network's flags stand among those of the cards, where others have pre-authorisations.
  operacoes = {{kConsulta, 415, CriaExecutaForm<TFrmCons_Med>,
                   TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, 1)},
      {kVenda, 416, FrmVenda_Med, TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, 2)},
      {kCancelamento, 417, CriaExecutaForm<TFrmCanc_Med>,
          TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, 3), kSupervisor}};
  habilitadaSoNoMenu = nivelSoNoMenu = menuFecha = true;
}
struct TFrmKam_Mnu : TFrmRede_Mnu {};

}  // namespace kamo

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  Grava(KALVOR_REDE_DESTINO, kamo::kKamo.codigo);
  kamo::TKamoMain().Atende(modelo::CriaExecutaForm<kamo::TFrmKam_Mnu>);
}
ENTRADAS_SEM_TRATAMENTO(NegaPedido(231))
