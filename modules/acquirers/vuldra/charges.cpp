// Bills owed to the acquirer's bank, paid by its own card, by cheque or in cash; the cancellation of a payment, and the
// opening and closing of the day's payments.
#include "modules/acquirers/vuldra/vuldra.h"
#include "modules/templates/barcode_entry.h"
#include "modules/templates/cheque_entry.h"

namespace vuldra {

enum TextoPagamento { TipoEntradaDocumento, TipoEntradaCheque };

constexpr TLinhas kInicio{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_INDICADOR_TRANSACAO, KALVOR_SUBFUNCAO};
constexpr TDescritorTransacao TrnPagamentoEncargos{240, INTEIRO, kInicio,
    {{DORSEL_VALOR_TOTAL, 4}, {KALVOR_TEXTO_MODULO, Vez(TipoEntradaDocumento)}, DORSEL_DOCUMENTO,
        DORSEL_DATA_VENCIMENTO, "076", DORSEL_FORMA_PAGAMENTO, KALVOR_CARTAO, KALVOR_BLOCO_SENHA,
        {KALVOR_TEXTO_MODULO, Vez(TipoEntradaCheque)}, DORSEL_CMC7, {KALVOR_UNSU, "UNSU:"}, kIdentificacao, kTrilhas,
        kChip}};
constexpr TDescritorTransacao TrnCancPagamentoEncargos{240, CANCELAMENTO, kInicio,
    {DORSEL_FORMA_PAGAMENTO, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO,
        {KALVOR_UNSU, "UNSU:"}}};
constexpr TDescritorTransacao TrnAbertFechPagto{240, CONSULTA, kInicio, {{KALVOR_UNSU, "UNSU:"}}};

static bool GravaOperacao(const char* subfuncao) {
  return Grava({{KALVOR_REDE_DESTINO, kRede}, {KALVOR_INDICADOR_TRANSACAO, "28"}, {KALVOR_SUBFUNCAO, subfuncao}});
}
static void VerificaLeUNSUPagto() { Grava(KALVOR_UNSU, IniFile("Cliente.ini").Text(kSecaoPagamento, "UNSU")); }

static bool CapturaCartao(TFrmMod& form) {  // only the bank's own will do; any other closes the form
  bool serve = LeCartaoDaRede(&form.lbMensagem, {.consulta = kSoPrefixo,
                                                    .tipoVenda = kVendaDebito,
                                                    .titulo = Msg(1088),
                                                    .permiteDigitar = false,
                                                    .rede = 21,
                                                    .outraRede = Msg(198),
                                                    .retireCartao = Msg(944)});
  if (!serve) form.ModalResult = mrCancel;
  return serve;
}

// ---- the payment

enum Forma { kPerguntar, kCartao, kCheque, kDinheiro };  // DORSEL_FORMA_PAGAMENTO

struct DataVencimento : Rotulo, Ligado<MaskEdit> {
  explicit DataVencimento(Panel& painel)
      : Rotulo(painel, Msg(1077)), Ligado(DORSEL_DATA_VENCIMENTO, painel, DATA, Msg(1086)) {}
  void Preenche() override {  // the host judges one that the POS has sent: a bill without a due date has zeros
    auto data = Trim(LeCampo(campo.id));
    TFrmMod::Preenche(*this, data.empty() ? "" : ConverteData(data, 5, "/"));
  }
  bool Valida(TFrmMod& form) override { return !Enabled || ParseDate(Text()) || Recusa(form, 787); }
};

struct TFrmPag_Trn : TFrmTrn_Mod {
  CodigoBarras documento{pnCaptura};
  DataVencimento edDataVenc{pnCaptura};
  const Forma forma;

  TFrmPag_Trn(int titulo, Forma forma) : forma(forma) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = TrnPagamentoEncargos;
    bCapturaSenha = forma == kCartao;
    VerificaLeUNSUPagto();
    Limpa({KALVOR_CARTAO});
  }
  bool GravaCamposKalvor() override {
    if (forma != kPerguntar) Grava(DORSEL_FORMA_PAGAMENTO, forma);
    if (forma == kCartao || forma == kDinheiro) Limpa({DORSEL_CMC7});  // a cheque of the POS pays nothing then
    Grava(KALVOR_TEXTO_MODULO, documento.Digitado() ? "2" : "1", TipoEntradaDocumento);
    Grava(KALVOR_TEXTO_MODULO, forma == kCheque ? "1" : "", TipoEntradaCheque);
    return TFrmTrn_Mod::GravaCamposKalvor() && GravaOperacao("10") && Grava(DORSEL_VALOR_TAXA, "0");
  }
};
struct TFrmPag_Cart : TFrmPag_Trn {
  TFrmPag_Cart() : TFrmPag_Trn(1088, kCartao) {}
  void Estrada() override {
    if (CapturaCartao(*this)) TFrmPag_Trn::Estrada();
  }
};
struct TFrmPag_Chq : TFrmPag_Trn {
  DadosCheque cheque{pnCaptura};
  TFrmPag_Chq() : TFrmPag_Trn(1089, kCheque) {
    cheque.Mostra(DadosCheque::kCMC7);
    cheque.edCMC7.MaxLength = 33;
    cheque.travaOQueVeio = false;
  }
};
struct TFrmPag_Din : TFrmPag_Trn {
  TFrmPag_Din() : TFrmPag_Trn(1090, kDinheiro) {}
};

struct TFrmFormasPagto_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(485);
    opcoes = {{Msg(1087), CriaExecutaForm<TFrmPag_Cart>}, {Msg(333), CriaExecutaForm<TFrmPag_Chq>},
        {Msg(359), CriaExecutaForm<TFrmPag_Din>}};
  }
};
struct TFrmCapDadosPag : TFrmPag_Trn {  // the bill first, then how it is paid
  TFrmCapDadosPag() : TFrmPag_Trn(1078, kPerguntar) {}
  void FormActivate() override {  // back from the menu it waits, or there would be no way out
    if (btConfirma.Enabled) TFrmPag_Trn::FormActivate();
  }
  void Estrada() override {
    if (ValidaCamposForm() && GravaCamposKalvor()) CriaExecutaForm<TFrmFormasPagto_Mnu>(this);
  }
};

int FrmPagamento(Form* chamador) {
  constexpr Tela* kPorForma[] = {CriaExecutaForm<TFrmCapDadosPag>, CriaExecutaForm<TFrmPag_Cart>,
      CriaExecutaForm<TFrmPag_Chq>, CriaExecutaForm<TFrmPag_Din>};
  auto forma = NumeroDe(DORSEL_FORMA_PAGAMENTO);
  return forma >= kPerguntar && forma <= kDinheiro ? kPorForma[forma](chamador) : mrCancel;
}

// ---- its cancellation

struct TFrmPag_Cnc : TFrmCnc_Trn {
  Label lbFormaPagto{pnCaptura, Msg(587)};
  Ligado<Edit> edFormaPagto{{DORSEL_FORMA_PAGAMENTO, 849}, pnCaptura, 1, Msg(1098), So<'1', '2', '3'>};
  Label lbFormasPagto{pnCaptura, Msg(1099)};

  TFrmPag_Cnc() {
    lbTitulo.Caption = Msg(1097);
    pDescritorTrn = TrnCancPagamentoEncargos;
    VerificaLeUNSUPagto();
    Limpa({KALVOR_CARTAO});
  }
  bool ValidaCamposForm() override {
    return TFrmCnc_Trn::ValidaCamposForm() && (Numero(edFormaPagto.Valor(), 0) != kCartao || CapturaCartao(*this));
  }
  bool GravaCamposKalvor() override { return TFrmCnc_Trn::GravaCamposKalvor() && GravaOperacao("20"); }
};
int FrmPag_Cnc(Form* chamador) { return CriaExecutaForm<TFrmPag_Cnc>(chamador); }

// ---- opening and closing

struct TFrmAbertFech_Trn : TFrmAdc_Mod<TFrmTrn_Mod> {
  const char* const subfuncao;
  TFrmAbertFech_Trn(int titulo, const char* subfuncao) : subfuncao(subfuncao) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = TrnAbertFechPagto;
    bCapturaSenha = false;
  }
  bool GravaCamposKalvor() override { return GravaOperacao(subfuncao); }
};
struct TFrmAbertPagto : TFrmAbertFech_Trn {
  TFrmAbertPagto() : TFrmAbertFech_Trn(1093, "01") {}
};
struct TFrmFechPagto : TFrmAbertFech_Trn {
  TFrmFechPagto() : TFrmAbertFech_Trn(1094, "02") { VerificaLeUNSUPagto(); }
};

struct TFrmPagto_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1078);
    opcoes = {{Msg(1076), FrmPagamento}, {Msg(1095), CriaExecutaForm<TFrmAbertPagto>},
        {Msg(1096), CriaExecutaForm<TFrmFechPagto>}};
  }
};
int FrmPagto_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPagto_Mnu>(chamador); }

}  // namespace vuldra
