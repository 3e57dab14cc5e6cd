// Fidelize: the customer has a card or an authorisation code; the medicines come back in "PRODX:".
#include "modules/pharmacy/hobra/hobra.h"

namespace hobra {

constexpr TDescritorTransacao TrnConsultaAutorizacao{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", "1", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO,
        DORSEL_COD_AUTORIZACAO_PBM}};
struct TFrmCon_Aut : TFrmTrn_Mod {
  TFrmCon_Aut() : TFrmTrn_Mod(1545, TrnConsultaAutorizacao) {}
};

constexpr TDescritorTransacao TrnVendaAutorizacao{240, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", "2", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO,
        DORSEL_COD_AUTORIZACAO_PBM, DORSEL_QTD_MEDICAMENTOS, {KALVOR_REPETIDOR, Tam(5)}, DORSEL_PRODUTO_CODIGO,
        DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR_UNITARIO, DORSEL_PRODUTO_PRECO_LIQUIDO,
        DORSEL_PRODUTO_VALOR_SUBSIDIADO}};
struct TFrmPreAut_Ven : TFrmTrn_Mod {
  TFrmPreAut_Ven() : TFrmTrn_Mod(533, TrnVendaAutorizacao) {}
  QtdeMedicamentos edQtdeMedicamentos{pnCaptura,
      {.campo = DORSEL_QTD_MEDICAMENTOS,
          .rotulo = 640,
          .dica = 126,
          .maximo = 2,
          .zero = 1522,
          .limite = 22,
          .reabre = true},
      {FrmCapturaListaMedicamentos_Mod, DORSEL_PRODUTO_QTD_APROVADA, DORSEL_PRODUTO_QTD}};
};

constexpr TDescritorTransacao TrnCancelamentoVenda{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", "3", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, DORSEL_NUM_DOCUMENTO,
        DORSEL_DATA_TRANSACAO, DORSEL_MOTIVO, DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, {KALVOR_REPETIDOR, Tam(2)},
        DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD_APROVADA}};
struct TFrmCanc_Venda : TFrmCnc_Trn {
  TFrmCanc_Venda() : TFrmCnc_Trn(TrnCancelamentoVenda) {}
  bool CapturaCartao() override { return LeCartao(); }  // with a code too
};

constexpr Operacao kOperacoes[] = {
    {415, 1, CriaExecutaForm<TFrmCon_Aut>},
    {.texto = 416, .posicao = 2, .tela = CriaExecutaForm<TFrmPreAut_Ven>, .fechaMenu = true},
    {.texto = 417, .posicao = 3, .tela = CriaExecutaForm<TFrmCanc_Venda>, .comAdministrador = true, .fechaMenu = true},
};
struct TFrmHobraFidelize_Mnu : TFrmOperacoes_Mnu {
  TFrmHobraFidelize_Mnu() : TFrmOperacoes_Mnu(1957, kOperacoes) {}
  bool Pedida(int numero) override { return LeCampo(DORSEL_OPERACAO) == std::to_string(numero); }
};
int FrmHobraFidelize_Mnu(Form* chamador) { return CriaExecutaForm<TFrmHobraFidelize_Mnu>(chamador); }

}  // namespace hobra
