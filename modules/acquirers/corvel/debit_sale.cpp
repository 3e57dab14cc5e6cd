// Debit sales: at once and perhaps with cash, pre-dated, or in instalments; and the fees that come before them.
#include "modules/acquirers/corvel/debit_sale.h"

#include "modules/acquirers/corvel/messages.h"

namespace corvel {

// Screens for a debit sale, and the fee screen that can run before them. TFrmDeb_Trn drops the
// optional amounts that the POS sent, lets the base store the form's fields and then adds the
// transaction code given to its constructor; derived screens call it first and add their own
// checks and fields. The fee screen stores the fees and opens the next screen according to
// KALVOR_FUNCAO. The constructor keeps only the pointer to the code, so the text must outlive the
// form, as a literal does.
TFrmDeb_Trn::TFrmDeb_Trn(std::string titulo, const char* codigoTransacao) : codigoTransacao_(codigoTransacao) {
  lbTitulo.Caption = std::move(titulo);
  pDescritorTrn = TrnDebito;
}
bool TFrmDeb_Trn::GravaCamposKalvor() {
  // Only what this screen shows may go with the sale, and back to the POS.
  Limpa({DORSEL_NUM_PARCELAS, DORSEL_VALOR_ENTRADA, DORSEL_VALOR_ENTRADA_ADM, KALVOR_VALOR_SAQUE});
  // The base stores its fields after the clearing above; the other way round, the clearing would
  // wipe them.
  return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_CODIGO_TRANSACAO, codigoTransacao_);
}

// ---- instalments

void TFrmAdm_DebPar::IniciaCamposForm() {
  TFrmDeb_Trn::IniciaCamposForm();
  // entradaDoPdv_ was read when the form was built, so it still holds the POS's amount after this.
  // OfereceEntrada checks the product again before using it.
  if (!modulo.Produto.Tem(ProdutoCartao::kEntrada)) Limpa({DORSEL_VALOR_ENTRADA_ADM});
  OfereceEntrada(true);
  edDtPrimeiraParcela.Enabled = modulo.Produto.Tem(ProdutoCartao::kDataPrimeiraParcela);
  // Text that is not yet a full date changes nothing. If today is 15/06, typing 16/06 withdraws
  // the down payment, and 15/06 offers it again.
  edDtPrimeiraParcela.OnChange = [this] {
    if (auto dia = ParseDate(edDtPrimeiraParcela.Text())) OfereceEntrada(*dia <= Today());
  };
}
// Withdrawing the down payment also empties it, so a hidden amount cannot count in the checks.
// Each call that offers it puts the POS's amount back, if there was one.
void TFrmAdm_DebPar::OfereceEntrada(bool oferece) {
  edValorEntrada.Enabled = oferece && modulo.Produto.Tem(ProdutoCartao::kEntrada);
  if (!edValorEntrada.Enabled)
    edValorEntrada.Clear();
  else if (!entradaDoPdv_.empty())
    Preenche(edValorEntrada, entradaDoPdv_);
}

bool TFrmAdm_DebPar::ValidaCamposForm() {
  if (!TFrmDeb_Trn::ValidaCamposForm()) return false;
  auto valor = Numero(edValor.Centavos(), 0), entrada = edValorEntrada.Numerico();
  // A down payment equal to the whole amount is refused too, since nothing would be left to pay in
  // instalments.
  if (entrada >= valor) return Reabre("Vl Entrada Maior igual Vl Venda", edValorEntrada, bxWarning);
  // In cents, for a sale of 13000 with 1000 down, 3 instalments of 4000 make exactly 13000 and
  // pass, while 3 of 4001 make 13003 and fail. A sum below the amount is accepted.
  if (edNumParcelas.Quantas() * edValorPrimParc.Numerico() + entrada > valor)
    return Reabre("Valor da Parcela Inválido"_w, edValorPrimParc, bxWarning);
  if (!edDtPrimeiraParcela.Enabled) return true;
  edDtPrimeiraParcela.Completa();
  // The last day counts from today: with 30 days in the product, 15/06 allows dates up to 15/07.
  auto ultimo = MaisDias(Today(), modulo.Produto[ProdutoCartao::kDiasPrimeiraParcela]);
  return edDtPrimeiraParcela.Confere(*this, Today(), ultimo);
}
bool TFrmAdm_DebPar::GravaCamposKalvor() {
  return TFrmDeb_Trn::GravaCamposKalvor() && edDtPrimeiraParcela.Grava(*this);
}

namespace {

struct TFrmCpr_ParAdm : TFrmAdm_DebPar {
  TFrmCpr_ParAdm() : TFrmAdm_DebPar("VENDA CREDIÁRIO"_w, "40") {}
  void btRetornaClick() override { Encerra(); }
};

// ---- one payment

struct TFrmVis_Deb : TFrmDeb_Trn {
  Quantia edValorSaque{
      KALVOR_VALOR_SAQUE, pnCaptura, "Saque:", 12, "Forneça o valor do Compra & Saque"_w, ProdutoCartao::kSaque};
  Label lbNomeIssuer{pnCaptura, modulo.Produto.Emissor()};

  TFrmVis_Deb() : TFrmDeb_Trn("CARTÃO DE DÉBITO À VISTA"_w, "32") { lbNomeIssuer.Enabled = edValorSaque.Enabled; }
  void IniciaCamposForm() override {
    TFrmDeb_Trn::IniciaCamposForm();
    // Clearing comes before filling, so a product without cash back finds an empty field and the
    // POS's amount never reaches the screen.
    if (!edValorSaque.Enabled) Limpa({DORSEL_VALOR_SAQUE});
    Preenche(edValorSaque, Trim(LeCampo(DORSEL_VALOR_SAQUE)));
  }
};

struct TFrmPrd_Deb : TFrmDeb_Trn {
  DataPreDatado edDataPrd{pnCaptura, "Bom para:"};
  Label lbGarantia{pnCaptura, "Garantia:"};
  Edit edTipoGarantia{
      pnCaptura, 1, "Forneça o tipo da garantia - <1> Com Garantia ou <2> Sem Garantia"_w, So<'1', '2'>};
  Label lbTiposGarantia{pnCaptura, "(1-Com Garantia, 2-Sem Garantia)"};

  TFrmPrd_Deb() : TFrmDeb_Trn("CARTÃO DE DÉBITO PRÉ-DATADA"_w, "34") {
    lbTiposGarantia.Enabled = edTipoGarantia.Enabled = modulo.Produto.Tem(ProdutoCartao::kGarantia);
    if (edTipoGarantia.Enabled) edTipoGarantia.SetText("1");
  }
  bool ValidaCamposForm() override {
    auto ultimo = MaisDias(Today(), modulo.Produto[ProdutoCartao::kDiasPreDatado]);
    // The earliest date is the day after tomorrow: on 15/06 that is 17/06.
    if (!TFrmDeb_Trn::ValidaCamposForm() || !edDataPrd.Confere(*this, MaisDias(Today(), 2), ultimo)) return false;
    // Testing for an empty text is enough, as the edit takes a single character and only 1 or 2.
    if (!edTipoGarantia.Enabled || !edTipoGarantia.Text().empty()) return true;
    Recusa("Tipo da garantia inválido"_w, edTipoGarantia, bxWarning);
    // The default comes back after the refusal, so confirming again is enough to accept it.
    edTipoGarantia.SetText("1");
    return false;
  }
  // Without a guarantee in the product the edit is empty, and storing it clears a type left by an
  // earlier sale.
  bool GravaCamposKalvor() override {
    return TFrmDeb_Trn::GravaCamposKalvor() && Grava(KALVOR_TIPO_GARANTIA, edTipoGarantia.Text()) &&
           edDataPrd.Grava(*this);
  }
};

// ---- what comes before them

struct TFrmDeb_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    IniFile ini("Cliente.ini");
    // The product, Cliente.ini and the POS must all agree before an option shows. Pre-dated debit
    // also needs the terminal's own permission.
    auto permite = [&](auto byte, auto chave, int noPdv) {
      return modulo.Produto.Tem(byte) && ini.Flag("DEBITO", chave, true) && TransacoesHabilitadasDorsel(noPdv);
    };
    lbTitulo.Caption = "CARTÃO DE DÉBITO"_w;
    opcoes = {
        {"À Vista"_w, FrmVis_Deb, permite(ProdutoCartao::kAVista, "Vista", DORSEL_TRANSACAO_HABILITADA_DEBITO_AVISTA)},
        {"Crediário"_w, FrmCpr_ParAdm,
            permite(ProdutoCartao::kCrediario, "VendaCDC", DORSEL_TRANSACAO_HABILITADA_VENDA_CDC)},
        {"Pré-Datado"_w, FrmPrd_Deb,
            permite(ProdutoCartao::kPreDatado, "PreDatado", DORSEL_TRANSACAO_HABILITADA_DEBITO_PREDATADO) &&
                TrataServicoC_TransacoesHabilitadasTerminal(KALVOR_TRANSACAO_HABILITADA_TERMINAL_DEBITO_PREDATADO)}};
  }
  void spEncerraClick() override { Encerra(); }
};

struct TFrmColeta_Taxas : TFrmCaptura {
  Label lbValor{pnCaptura, Msg(546)};
  EditValor edValor{pnCaptura, 12, Msg(26)};  // only measures the service fee: the sale asks for its own
  TaxaDeEmbarque edTaxaEmbarque{pnCaptura};
  TaxaDeServico edTaxaServico{pnCaptura, edValor};

  TFrmColeta_Taxas() {
    lbTitulo.Caption = "Coleta de Taxas";
    Preenche(edValor, Trim(LeCampo(DORSEL_VALOR_TOTAL)));
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    auto funcao = NumeroDe(KALVOR_FUNCAO);
    // The menu of other services and an administrative request lead to the simulation, even where
    // the function is a sale. Any other function opens nothing, and the operator stays on this
    // screen.
    auto* tela = modulo.menuOutros || funcao == kPedidoADM ? FrmCon_ParAdm
                 : funcao == kPedidoVenda                  ? TelaDoDebito()
                                                           : nullptr;
    if (tela) Abre(tela, this);
    // A result set while the other screen was open ends this one as well and must not be
    // overwritten. Without one, a sale that was given up returns here, where the fees can still be
    // changed.
    if (ModalResult != mrNone) return;
    if (tela == FrmCon_ParAdm)
      ModalResult = mrCancel;  // a simulation that is given up has given the card back
    else
      VoltaAoConfirma();
  }
};

}  // namespace

int FrmVis_Deb(Form* chamador) { return CriaExecutaForm<TFrmVis_Deb>(chamador); }
int FrmPrd_Deb(Form* chamador) { return CriaExecutaForm<TFrmPrd_Deb>(chamador); }
int FrmCpr_ParAdm(Form* chamador) { return CriaExecutaForm<TFrmCpr_ParAdm>(chamador); }
int FrmDeb_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDeb_Mnu>(chamador); }
int FrmColeta_Taxas(Form* chamador) { return CriaExecutaForm<TFrmColeta_Taxas>(chamador); }

}  // namespace corvel
