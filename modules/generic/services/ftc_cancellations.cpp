// Cancels an FTC checkout, or a redemption of its points.
#include "modules/generic/services/ftc.h"

namespace generico {

constexpr TDescritorTransacao TrnCancelamentoAutoricacaoFTC{
    240, CANCELAMENTO, TrnSubfuncao, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};
constexpr TDescritorTransacao TrnCancelamentoResgateFTC{240, CANCELAMENTO, TrnSubfuncao,
    {kTipoDocumento, KALVOR_TIPO_OPERACAO_CARTAO, DORSEL_CPF_CNPJ, DORSEL_VALOR_TOTAL, DORSEL_NUM_DOCUMENTO,
        DORSEL_DATA_TRANSACAO, KALVOR_BLOCO_SENHA}};

struct TFrmAutorizacao_Cnc : TFrmServico_Cnc {
  TFrmAutorizacao_Cnc() : TFrmServico_Cnc(Msg(2529), TrnCancelamentoAutoricacaoFTC, CamposFTC("14")) {
    SemDocumento(12);
    edValor.Visible = false;
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    bool cancelada = VerificaAutorizaTransacao() == 0;
    MostraTextoDoHost(*this);
    if (cancelada && Trim(LeCampo(DORSEL_CUPOM_FISCAL)) == CupomComCartaoPreferencial())
      GravaCupomComCartaoPreferencial("");
    Encerra();
  }
};
int FrmAutorizacao_Cnc(Form* chamador) { return CriaExecutaForm<TFrmAutorizacao_Cnc>(chamador); }

struct TFrmResgateFTC_Cnc : TFrmServico_Cnc {
  DocumentoFTC edCPFCGC{pnCaptura};

  TFrmResgateFTC_Cnc() : TFrmServico_Cnc(Msg(1853), TrnCancelamentoResgateFTC, CamposFTC("13")) {
    SemDocumento(12);
    bCapturaSenha = true;
  }
  void Estrada() override {
    if (!PreparaSenhaFTC(*this, edCPFCGC)) return;
    if (VerificaAutorizaTransacao() == 0) {
      MostraTextoDoHost(*this);
      TrataServicoQ_011();
      if (auto dados = ServicoQFidelidadeFTC("022"); !dados.empty()) Grava(DORSEL_DADOS_CANCELAMENTO, dados);
    }
    Encerra();
  }
};
int FrmResgateFTC_Cnc(Form* chamador) { return CriaExecutaForm<TFrmResgateFTC_Cnc>(chamador); }

}  // namespace generico
