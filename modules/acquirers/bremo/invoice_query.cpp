// Asks about the payment of a card's invoice, found by the card, the holder's CPF or the bank's number of the bill.
#include "modules/acquirers/bremo/bremo.h"

namespace bremo {

// The empty third value keeps its place in the message, as in 0168|||1|<track 2>|. The last field
// holds whichever key was chosen, not just a card.
constexpr TDescritorTransacao TrnConsultaPagamentoFatura{
    76, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO}};

class TFrmConsPagamento_Cred : public TFrmAdc_Mod<TFrmTrn_Mod> {
 public:
  // These values go to the host as they are, so they must not be renumbered to follow the order of
  // the list.
  enum Entrada { kCartao = 1, kCPF = 5, kNossoNumero = 6 };  // KALVOR_TIPO_OPERACAO_CARTAO
  Label lbTipoDoc{pnCaptura, Msg(577)};
  ComboBox cbTipoEntrada{pnCaptura, {{Msg(334), kCartao}, {Msg(1549), kCPF}, {Msg(1704), kNossoNumero}}, Msg(97),
      &TFrmConsPagamento_Cred::cbTipoEntradaChange};
  Label lbCPFCGC{pnCaptura, Msg(589)};
  EditDocumento edCPFCGC{pnCaptura};
  Label lbNossoNumero{pnCaptura, Msg(1705)};
  Ligado<Edit> edNossoNumero{DORSEL_CODIGO_PLANO, pnCaptura, 20, Msg(118), PermiteNumerico_BS_Enter};

  TFrmConsPagamento_Cred() {
    lbTitulo.Caption = Msg(494);
    pDescritorTrn = TrnConsultaPagamentoFatura;
    bCapturaSenha = false;
    // Chosen() needs a selected item, so the index is set before the first call of the handler,
    // which then hides both key fields, as the card needs neither.
    cbTipoEntrada.ItemIndex = 0;
    cbTipoEntradaChange();
  }
  bool ValidaCamposForm() override {
    // The card is asked for last, after the form's own checks, and only if it is the key.
    return TFrmTrn_Mod::ValidaCamposForm() && (Escolhida() != kCartao || CapturaCartao());
  }
  bool GravaCamposKalvor() override {
    auto chave = Escolhida() == kCPF ? edCPFCGC.Valor() : edNossoNumero.Valor();
    // A CPF or a bill's number takes the place of the card, so one descriptor serves all three
    // keys.
    if (Escolhida() != kCartao) Grava({{KALVOR_TIPO_OPERACAO_CARTAO, Escolhida()}, {KALVOR_CARTAO, chave}});
    // The network is written after the base has finished, so that 0168 is what stands in the
    // message.
    return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_REDE_DESTINO, "0168");
  }

 private:
  int Escolhida() const { return cbTipoEntrada.Chosen()->Value; }
  void cbTipoEntradaChange() {
    edCPFCGC.Visible = Escolhida() == kCPF;
    edNossoNumero.Visible = Escolhida() == kNossoNumero;
  }
  bool CapturaCartao() {
    if (LeCartaoDaRede(&lbMensagem, {.consulta = kSoPrefixo, .titulo = Msg(494), .retireCartao = Msg(944)}))
      return true;
    // The reason is saved before SelectFirst changes the label, then shown again, unless it is
    // Msg(43). The form is enabled anew for another try.
    auto motivo = lbMensagem.Caption;  // it stays in place of the list's hint
    Habilita(true);
    SelectFirst();
    if (motivo != Msg(43)) Mostra(motivo);
    return false;
  }
};
int FrmConsPagamento_Cred(Form* chamador) { return CriaExecutaForm<TFrmConsPagamento_Cred>(chamador); }

}  // namespace bremo
