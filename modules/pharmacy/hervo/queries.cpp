// The operations without a list: the two consultations and the cancellation.
#include "modules/pharmacy/hervo/hervo.h"

namespace hervo {

constexpr TDescritorTransacao TrnConsultaAutorizacao{
    240, CONSULTA, TrnComCartao, {DORSEL_COD_AUTORIZACAO_PBM, "VRS:3"}};
constexpr TDescritorTransacao TrnCancelamentoVenda{240, CANCELAMENTO, TrnCabecalho,
    {DORSEL_DATA_TRANSACAO, DORSEL_NUM_DOCUMENTO, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}}};

struct TFrmCon_Aut : TFrmTrn_Mod {
  TFrmCon_Aut() : TFrmTrn_Mod("01", 1545, TrnConsultaAutorizacao) { edValor.Visible = pnDados.Visible = false; }
  int VerificaAutorizaTransacao() override {
    KeepFields versao({DORSEL_VERSAO_PROTOCOLO}, KeepFields::kEmptied);
    Limpa({DORSEL_VERSAO_PROTOCOLO});  // the reply may name an older one
    return TFrmTrn_Mod::VerificaAutorizaTransacao();
  }
  void TrataAprovacao() override {
    NumeroDe(DORSEL_VERSAO_PROTOCOLO, 1) < 2 ? GravaServicoXConsulta() : GravaServicoQ_033();
  }
};
int FrmCon_Aut(Form* chamador) { return CriaExecutaForm<TFrmCon_Aut>(chamador); }

struct TFrmEligibilidade_Aut : TFrmTrn_Mod {
  TFrmEligibilidade_Aut() : TFrmTrn_Mod("04", 2434, TrnComCartao) {
    edValor.Visible = edCodAutoriz.Visible = pnVenda.Visible = pnDados.Visible = false;
  }
  void TrataAprovacao() override { GravaDadosLivres(); }
};
int FrmEligibilidade_Aut(Form* chamador) { return CriaExecutaForm<TFrmEligibilidade_Aut>(chamador); }

struct TFrmCanc_Venda : TFrmTrn_Mod {
  DataPedida edDtTransacao{pnDados};
  Corrigivel<> edNumDocumento{pnDados, NumeroDocumento(9)};

  TFrmCanc_Venda() : TFrmTrn_Mod("03", 536, TrnCancelamentoVenda) { edCodAutoriz.Visible = false; }
};
int FrmCanc_Venda(Form* chamador) { return CriaExecutaForm<TFrmCanc_Venda>(chamador); }

}  // namespace hervo
