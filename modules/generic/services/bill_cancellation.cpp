// Cancels the payment of a bill, and asks about one.
#include "modules/generic/services/bill_network.h"

namespace generico {

constexpr unsigned kContrato = KALVOR_MODO_IDENTIFICACAO, kTipoCancelamento = KALVOR_CODIGO_DEBITO;

constexpr TDescritorTransacao TrnCancPagamentoFatura{65, CANCELAMENTO,
    ComDadosDoCartao({65, CANCELAMENTO, TrnServico,
        {KALVOR_REDE_DESTINO, {KALVOR_RESERVADO_CANCELAMENTO, JUNTO}, {DORSEL_VALOR_TOTAL, 4},
            KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, kContrato, DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 8},
            {DORSEL_CPF_CNPJ, "DOC:"}}}),
    {KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}}};
constexpr auto TrnCancPagamentoFaturaF0 = ComDadosDoCartao({240, CANCELAMENTO, TrnSubfuncao,
    {KALVOR_TIPO_OPERACAO_CARTAO, kTipoCancelamento, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO,
        {DORSEL_DATA_TRANSACAO, 8}}});

struct TFrmFat_Cnc : TFrmServico_Cnc {
  const RedeFatura rede;
  Label lbNumeroContrato{pnCaptura, Msg(1107)};
  Ligado<Edit> edNumeroContrato{{kContrato, 842}, pnCaptura, 10, Msg(118), PermiteNumerico_BS_Enter};
  DadosAdicionais edDadosAdicionais{pnCaptura};

  TFrmFat_Cnc() : TFrmServico_Cnc("", TrnCancPagamentoFatura) {
    lbTitulo.Caption = Msg(471) + " " + rede.NomeRede;
    edNumeroContrato.Visible = rede.DadosAdcPagto2 && !rede.DadosChequeCliente;
    Limpa({kContrato});
    if (!edNumeroContrato.Visible && !rede.EnviaCampoContratoVazioCanc) Omite(pDescritorTrn, kContrato);
    Grava(KALVOR_RESERVADO_CANCELAMENTO, std::string(rede.EnviaCampoReservadoCanc ? 1 : 0, '\0'));
    if (rede.TipoTrn == 240) {
      pDescritorTrn = TrnCancPagamentoFaturaF0;
      campos = {{KALVOR_INDICADOR_TRANSACAO, rede.IndicadorCancelamento}, {kTipoCancelamento, rede.TipoCancelamento},
          {KALVOR_SUBFUNCAO, rede.SubFuncaoCancPagto}};
    }
    campos.emplace_back(KALVOR_REDE_DESTINO, std::to_string(rede.codigo));
    if (rede.FormatoDataCanc == 2) pDescritorTrn[DORSEL_DATA_TRANSACAO].format = {};
    if (rede.FormatoDataCanc == 3) pDescritorTrn[DORSEL_NUM_DOCUMENTO].separator = '\4';
  }
};
int FrmFat_Cnc(Form* chamador) { return CriaExecutaForm<TFrmFat_Cnc>(chamador); }

// ---- the query

constexpr TDescritorTransacao TrnConsultaPagamentoFatura{
    76, CONSULTA, TrnServico, {"", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, ""}};

struct TFrmCons_Fatura : TFrmServico_Cons {
  TFrmCons_Fatura() : TFrmServico_Cons(TrnConsultaPagamentoFatura, 2513, 2514, 0, {{KALVOR_REDE_DESTINO, "252"}}) {}
};
int FrmCons_Fatura(Form*) { return CreateForm<TFrmCons_Fatura>()->ExibeConsulta(); }

}  // namespace generico
