// Farmaseg: the POS brings the authorisation and the medicines of a sale. Leaving one of its forms ends the request.
#include "common/decimals.h"
#include "modules/pharmacy/hobra/hobra.h"

namespace hobra {

template <class Base>
struct NaFarmaseg : Base {
  using Base::Base;
  void btRetornaClick() override { this->Encerra(801); }
};

constexpr ColunaRegistro kCabecalho[] = {
    {3, DORSEL_TIPO_VENDA_PBM, kSempre}, {4, DORSEL_TIPO_SEGMENTO, kSempre}, {12, DORSEL_EXISTE_RECEITA, kSempre}};
constexpr ColunaRegistro kItem[] = {{13, DORSEL_PRODUTO_CODIGO}, {2, DORSEL_PRODUTO_QTD}, {7, DORSEL_VALOR_LIMITE},
    {7, DORSEL_PRODUTO_PRECO}, {7, DORSEL_PRODUTO_PRECO_FABRICA}, {7, DORSEL_PRODUTO_PRECO_LIQUIDO},
    {7, DORSEL_PRODUTO_VALOR_REPASSE}, {1}, {2, DORSEL_PRODUTO_DADOS_PBM}, {7, DORSEL_PRODUTO_VALOR_UNITARIO}};

static void TrataServicoQ_066_DadosMedicamentosFarmaSeg() {  // in place of the request's medicines
  KeepFields valor({DORSEL_VALOR_TOTAL});                    // the host has approved it
  LimpaCamposDorsel();
  Leitor registro{ServicoQ("066")};
  registro.Grava(kCabecalho);
  int itens = registro.Quantidade(2, DORSEL_QTD_PRODUTOS);
  if (auto tipo = NumeroDe(DORSEL_TIPO_VENDA_PBM); tipo == 1 || tipo == 2) registro.GravaItens(kItem, itens);
}

// ---- the query

constexpr TDescritorTransacao TrnConsultaAutorizacaoFarmaseg{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "10", "1", KALVOR_TIPO_OPERACAO_CARTAO, DORSEL_COD_AUTORIZACAO_PBM}};
struct TFrmCon_FarmaSeg : NaFarmaseg<TFrmTrnAutoriz_Mod> {
  TFrmCon_FarmaSeg() : NaFarmaseg(1545, TrnConsultaAutorizacaoFarmaseg) {}
  bool GravaCamposKalvor() override {
    return NaFarmaseg::GravaCamposKalvor() && Grava({{DORSEL_SUBOPERACAO, "10"}, {KALVOR_TIPO_OPERACAO_CARTAO, "3"}});
  }
  void TrataRespostaTransacao() override {
    TrataServicoQ_066_DadosMedicamentosFarmaSeg();
    TrataServicoA();
  }
};

// ---- the sale

constexpr const char *kCaptura = "VerificaCapturaDadosMedicamentosFarmaSeg", *kEmFolha = "0000", *kForaDaFolha = "0001";
static std::string TipoAutorizacao() { return PreencherZerosEsquerda(Trim(LeCampo(DORSEL_TIPO_SEGMENTO)), 4); }

static bool SoNumeros(unsigned campo) {
  for (int i = ItensNoCampo(campo); i-- > 0;)
    if (!VerificaSeStringNumerica(SemCasas(Trim(LeCampo(campo, i))))) return false;
  return true;
}
static int VerificaDadosEnviadosPelaAutomacaoFarmaSeg() {
  int codigos = ItensNoCampo(DORSEL_PRODUTO_CODIGO), quantidades = ItensNoCampo(DORSEL_PRODUTO_QTD);
  const struct {
    bool falha;
    int mensagem;
    const char* auditoria;
  } regras[] = {
      {Trim(LeCampo(DORSEL_TIPO_SEGMENTO)).empty(), 2474, "Tipo de Autorização = 0"_w},
      {TipoAutorizacao() > kForaDaFolha, 2476, "Tipo de Autorização > 0001"_w},
      {!Positivo(LeCampo(DORSEL_COD_AUTORIZACAO_PBM)), 2475, "não veio código do cliente e autorização"_w},
      {!SoNumeros(DORSEL_PRODUTO_CODIGO) || !SoNumeros(DORSEL_PRODUTO_QTD), 1593,
          "Tratamento para dados alfanúmerico nos campos  515-XXX e 534-XXX"_w},
      {codigos == 0 || quantidades == 0, 2473, "Dados dos medicamentos não foram enviados no Dorsel"_w},
      {codigos != quantidades, 1593, "Lista Incorreta QtdeMedicamentos <> QtdeItens"},
  };
  for (auto& regra : regras) {
    if (!regra.falha) continue;
    GravaAudit(0, Formata("Erro: %s - %s", {kCaptura, regra.auditoria}));
    return regra.mensagem;
  }
  Grava(DORSEL_QTD_PRODUTOS, codigos);
  return 0;
}

constexpr TDescritorTransacao TrnVendaAutorizacaoFarmaSeg{240, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "10", "2", DORSEL_COD_AUTORIZACAO_PBM, {DORSEL_VALOR_TOTAL, 4}, "",
        DORSEL_TIPO_SEGMENTO, DORSEL_QTD_PRODUTOS, {KALVOR_REPETIDOR, Tam(2)}, DORSEL_PRODUTO_CODIGO,
        DORSEL_PRODUTO_QTD}};
struct TFrmVendaFarmaseg : NaFarmaseg<TFrmTrnAutoriz_Mod> {
  TFrmVendaFarmaseg() : NaFarmaseg(533, TrnVendaAutorizacaoFarmaSeg) {
    // The kind that the POS sent is the only item; the operator agrees to it by choosing it.
    if (TipoAutorizacao() == kEmFolha) cbTipoAutorizacao.Items = {Msg(2431)};
    if (TipoAutorizacao() == kForaDaFolha) cbTipoAutorizacao.Items = {Msg(2432)};
  }
  bool ValidaCamposForm() override {
    return NaFarmaseg::ValidaCamposForm() && (cbTipoAutorizacao.Chosen() || Recusa(2433, cbTipoAutorizacao));
  }
  bool GravaCamposKalvor() override {
    Limpa({DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO});
    return NaFarmaseg::GravaCamposKalvor() &&
           Grava({{DORSEL_SUBOPERACAO, "10"}, {DORSEL_TIPO_SEGMENTO, TipoAutorizacao()}});
  }
  void TrataRespostaTransacao() override { TrataServicoQ_066_DadosMedicamentosFarmaSeg(); }

  CampoTela<EditValor> edValor{pnCaptura, kValorTotal};
  Label lbTipoAutorizacao{pnCaptura, Msg(2435)};
  ComboBox cbTipoAutorizacao{pnCaptura, {}, Msg(2430)};
  QtdeMedicamentos edQtdeMedicamentos{pnCaptura,
      {.campo = DORSEL_QTD_PRODUTOS, .rotulo = 640, .dica = 126, .maximo = 2, .zero = 2234},
      {.captura = FrmCapturaProdFarmaSeg_Mod, .voltaAoMenu = true, .auditoria = kCaptura}};
};

// ---- the cancellation, and the menu

constexpr TDescritorTransacao TrnCancelamentoVendaFarmaseg{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "10", "3", DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO,
        DORSEL_NUMERO_PDV_ORIGINAL, {DORSEL_CUPOM_FISCAL, 1}, DORSEL_MOTIVO, DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO,
        {KALVOR_REPETIDOR, Tam(2)}, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD_APROVADA}};
struct TFrmCancVendaFarmaseg : NaFarmaseg<TFrmCnc_Trn> {
  TFrmCancVendaFarmaseg() : NaFarmaseg(TrnCancelamentoVendaFarmaseg) {
    edNumDocumento.MaxLength = 12;
    edQtdeMedicamentos.regras.soPositivo = true;
  }
  void IniciaCamposForm() override {
    NaFarmaseg::IniciaCamposForm();
    cbTipoEntrada.Visible = edCodAutoriz.Visible = false;
  }
  bool CapturaCartao() override { return true; }
  bool GravaCamposKalvor() override {
    bool gravados = NaFarmaseg::GravaCamposKalvor();
    Limpa({DORSEL_TIPO_ENTRADA_PBM});
    return gravados;
  }

  CampoTela<> edNumeroPDVOriginal{pnCaptura, {.campo = DORSEL_NUMERO_PDV_ORIGINAL,
                                                 .rotulo = "Número do PDV original:"_w,
                                                 .dica = 18,
                                                 .maximo = 4,
                                                 .vazio = 845,
                                                 .soPositivo = true}};
  CampoTela<> edCupomFiscalOriginal{pnCaptura, {.campo = DORSEL_CUPOM_FISCAL,
                                                   .rotulo = "Cupom fiscal original:",
                                                   .dica = 18,
                                                   .maximo = 6,
                                                   .vazio = 810,
                                                   .soPositivo = true}};
};

constexpr Operacao kOperacoes[] = {
    {415, 1, CriaExecutaForm<TFrmCon_FarmaSeg>},
    {416, 2, CriaExecutaForm<TFrmVendaFarmaseg>, VerificaDadosEnviadosPelaAutomacaoFarmaSeg},
    {.texto = 417, .posicao = 3, .tela = CriaExecutaForm<TFrmCancVendaFarmaseg>, .comAdministrador = true},
};
struct TFrmHobraFarmaseg_Mnu : TFrmOperacoes_Mnu {
  TFrmHobraFarmaseg_Mnu() : TFrmOperacoes_Mnu(2421, kOperacoes) {
    if (NumeroDe(DORSEL_OPERACAO, -1) == -1) Limpa({DORSEL_OPERACAO});
  }
  bool Pedida(int numero) override { return Trim(LeCampo(DORSEL_OPERACAO)) == std::to_string(numero); }
};
int FrmHobraFarmaseg_Mnu(Form* chamador) { return CriaExecutaForm<TFrmHobraFarmaseg_Mnu>(chamador); }

}  // namespace hobra
