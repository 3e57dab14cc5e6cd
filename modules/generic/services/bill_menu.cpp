// How a bill is found before it is paid, or its payment cancelled: by a card, a document or its own number.
#include "modules/generic/services/bill_network.h"

namespace generico {

// ---- without a card

enum Entrada { kCPF = 5, kNossoNumero = 6 };  // as KALVOR_TIPO_OPERACAO_CARTAO

struct TFrmConsPagamento_Cred : TFrmTrn_Mod {
  Label lbTipoDoc{pnCaptura, Msg(577)};
  ComboBox cbTipoEntrada{pnCaptura, {}, Msg(97), &TFrmConsPagamento_Cred::MostraEntrada};
  Label lbCPFCGC{pnCaptura, Msg(589)};
  EditDocumento edCPFCGC{pnCaptura};
  Label lbNossoNumero{pnCaptura, Msg(1705)};
  Ligado<Edit> edNossoNumero{DORSEL_CODIGO_PLANO, pnCaptura, 20, Msg(118), PermiteNumerico_BS_Enter};

  TFrmConsPagamento_Cred() {
    lbTitulo.Caption = Msg(474);
    edValor.Visible = edCPFCGC.Visible = edNossoNumero.Visible = false;
    cbTipoEntrada.OnExit = [this] {
      if (ActiveControl() == &btRetorna) return btRetornaClick();
      MostraEntrada();
      Digitado().SetFocus();
    };
  }
  bool PorCPF() const { return cbTipoEntrada.Chosen()->Value == kCPF; }
  Edit& Digitado() { return PorCPF() ? static_cast<Edit&>(edCPFCGC) : edNossoNumero; }

  void MostraEntrada() {
    Limpa({PorCPF() ? DORSEL_CODIGO_PLANO : DORSEL_CPF_CNPJ});
    edCPFCGC.Visible = PorCPF();
    edNossoNumero.Visible = !PorCPF();
    auto documento = RemoveFormato(LeCampo(DORSEL_CPF_CNPJ));
    edCPFCGC.SetMask(documento.size() > kTamanhoCPF ? CNPJ : CPF);
    Digitado().Enabled = true;
    Preenche(Digitado(), PorCPF() ? documento : Trim(LeCampo(DORSEL_CODIGO_PLANO)));
  }
  void Estrada() override {
    if (!Digitado().Visible) MostraEntrada();
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    if (LeCampo(KALVOR_REDE_DESTINO).empty()) Grava(KALVOR_REDE_DESTINO, "0168");
    Grava({{KALVOR_TIPO_OPERACAO_CARTAO, cbTipoEntrada.Chosen()->Value},
        {KALVOR_CARTAO, PorCPF() ? edCPFCGC.Valor() : edNossoNumero.Valor()}});
    ModalResult = mrOk;
  }
};
static bool FrmConsPagamento_Cred(std::initializer_list<Entrada> entradas) {
  auto form = CreateForm<TFrmConsPagamento_Cred>();
  for (auto entrada : entradas) form->cbTipoEntrada.Items.emplace_back(Msg(entrada == kCPF ? 1549 : 1704), entrada);
  form->cbTipoEntrada.ItemIndex = 0;
  if (form->ShowModal() == mrOk) return true;
  return PresetaRecusa();
}

// ---- the menu

static bool RedeHabilitada() { return (VerificaPagamentoHabilitado() && RedeFatura().ComMensagem()) || Nega(1030); }

struct TFrmTipoPagtoFatura_Mnu : TFrmMnu_Mod {
  const int tipo = int(NumeroDe(KALVOR_TIPO_FUNCAO));
  const bool pagamento = tipo == 5;

  void IniciaFormularioMenu() override {
    IniFile botoes("ClienteTrn.ini");
    auto habilitado = [&](const char* chave) { return botoes.Flag("BOTOES_HABILITADOS", chave); };
    lbTitulo.Caption = Msg(474);
    opcoes = {{Msg(334), [this] { Segue(PorCartao()); }},
        {Msg(1703), [this] { Segue(PorBremo()); }, habilitado("btHabilitaBotaoBremo")},
        {Msg(1130), [this] { Segue(SemCartao(kCPF)); }, habilitado("btHabilitaBotaoTipoEntradaCPF")},
        {Msg(1704), [this] { Segue(SemCartao(kNossoNumero)); }, habilitado("btHabilitaBotaoTipoEntradaNossoNumero")}};
  }
  bool PorCartao() {
    if (!CapturaCartaoPagamentoFatura(lbMensagem) || !RedeHabilitada()) return false;
    if (!VerificaPagamentoHabilitadoServico4(tipo)) return Nega(pagamento ? 1030 : 1960);
    return !pagamento || PerguntasDaTransacao(45);
  }
  bool PorBremo() {
    return FrmConsPagamento_Cred({kCPF, kNossoNumero}) && RedeHabilitada() &&
           (VerificaPagamentoHabilitadoServico4(tipo) || Nega(1030));
  }
  bool SemCartao(Entrada entrada) {
    Limpa({KALVOR_REDE_DESTINO});
    return CapturaOutrosPagamentoFatura(lbMensagem, entrada == kCPF) && RedeHabilitada() &&
           FrmConsPagamento_Cred({entrada});
  }
  void Segue(bool identificada) {
    if (identificada) (pagamento ? FrmFat_Trn : FrmFat_Cnc)(this);
    ModalResult = mrCancel;
  }
};
int FrmTipoPagtoFatura_Mnu(Form* chamador) { return CriaExecutaForm<TFrmTipoPagtoFatura_Mnu>(chamador); }

}  // namespace generico
