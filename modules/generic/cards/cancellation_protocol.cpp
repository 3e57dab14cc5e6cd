// A sale that cannot be cancelled on line: the acquirer is asked for a protocol of its cancellation.
#include "modules/generic/cards/instalments.h"

namespace generico {

constexpr TDescritorTransacao TrnSolicitacaoProtocoloCancelamento{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "", DORSEL_CODIGO_ESTABELECIMENTO,
        {DORSEL_NUMERO_TERMINAL, 4}, DORSEL_DATA_TRANSACAO, {DORSEL_VALOR_TOTAL, 4}, {DORSEL_VALOR_CANCELAMENTO, 4},
        DORSEL_COD_AUTORIZACAO, DORSEL_NUM_DOCUMENTO, DORSEL_NUM_PARCELAS}};

struct TFrmSolProtCnc : TFrmTrn_Mod {
  DataTransacao edDtTransacao{pnCaptura};
  Label lbValorCancelamento{pnCaptura, Msg(2505)};
  Ligado<EditValor> edValorCancelamento{{DORSEL_VALOR_CANCELAMENTO, 19}, pnCaptura, 12, Msg(19)};
  Label lbNumDocumento{pnCaptura, Msg(568)};
  Ligado<Edit> edNumDocumento{{DORSEL_NUM_DOCUMENTO, 261}, pnCaptura, 9, Msg(18), PermiteNumerico_BS_Enter};
  Label lbCodAutorizacao{pnCaptura, Msg(630)};
  Ligado<Edit> edCodAutorizacao{{DORSEL_COD_AUTORIZACAO, 232}, pnCaptura, 6, Msg(36), PermiteNumerico_BS_Enter};
  Label lbCodEstab{pnCaptura, Msg(2506)};
  Ligado<Edit> edCodEstab{{DORSEL_CODIGO_ESTABELECIMENTO, 2508}, pnCaptura, 15, Msg(2510), PermiteNumerico_BS_Enter};
  Label lbNumTerminal{pnCaptura, Msg(646) + ":"};
  Ligado<Edit> edNumTerminal{DORSEL_NUMERO_TERMINAL, pnCaptura, 8, Msg(146), PermiteAlfaNumerico_BS_Enter};
  ParcelasDoPos edNumParcelas{pnCaptura};

  TFrmSolProtCnc() {
    lbTitulo.Caption = Msg(2509);
    lbValor.Caption = Msg(2504);
    pDescritorTrn = TrnSolicitacaoProtocoloCancelamento;
    bCapturaSenha = false;
    edNumTerminal.UpperCase = true;
    edNumParcelas.rotulo.Caption += ":";
    edNumParcelas.minimo = 1;
    if (CentavosDe(DORSEL_VALOR_CANCELAMENTO) == 0) Limpa({DORSEL_VALOR_CANCELAMENTO});  // 0,00 is asked for
  }
  bool ValidaCamposForm() override {
    auto cabe = [](auto& edit) { return int(edit.Valor().size()) <= edit.MaxLength; };  // what the POS sent may not
    auto numero = [&](auto& edit) { return cabe(edit) && Numero(edit.Valor(), 0) > 0; };
    auto confere = [this](auto& edit, bool certo, int mensagem) {
      return edit.Valida(*this) && (certo || Recusa(mensagem, edit));
    };
    auto cancelado = Numero(edValorCancelamento.Valor(), 0);
    return edDtTransacao.Valida(*this) && edValor.Valida(*this) &&
           confere(edValorCancelamento, cancelado > 0 && cancelado <= Numero(edValor.Valor(), 0), 2507) &&
           confere(edNumDocumento, numero(edNumDocumento), 846) &&
           confere(edCodAutorizacao, numero(edCodAutorizacao), 329) && confere(edCodEstab, cabe(edCodEstab), 2508) &&
           confere(edNumTerminal, int(edNumTerminal.Valor().size()) == edNumTerminal.MaxLength, 1254) &&
           edNumParcelas.Valida(*this);
  }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() && Grava({{KALVOR_REDE_DESTINO, "181"}, {KALVOR_SUBFUNCAO, "43"}});
  }
};
int FrmSolProtCnc(Form* chamador) { return CriaExecutaForm<TFrmSolProtCnc>(chamador); }

}  // namespace generico
