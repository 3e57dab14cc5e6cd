// Bills paid from an account at the correspondent's own bank, with its card.
#include "modules/banking/jasko/account_controls.h"
#include "modules/banking/jasko/bills/bill_payments.h"

namespace jasko {

constexpr auto TrnPagamentoCB = kTransacao + Linhas({Dado(0)}) + kContas +
                                Linhas({Dado(3), KALVOR_CARTAO, KALVOR_BLOCO_SENHA, Dado(1)}) + kCartaoDoBanco;

static bool BancoTemPinpad() { return Modulo().h.Rede(ServicoHzinho_Informacoes_Gerais_CB) == kRedeDoPinpadCB; }

namespace {

class TFrmPgtContaCB_Mod : public TFrmPagamento {
 public:
  TipoConta cbTipoConta{pnCaptura, 1};
  CodigoSeguranca EdCSeg{pnCaptura};

  TFrmPgtContaCB_Mod(const std::string& titulo, const char* modalidade) : modalidade_(modalidade) {
    Define(titulo + " Conta CB", TrnPagamentoCB, "20");
    auto tipos = modulo.h[ServicoHzinho_35_ColetaCamposPagtoContas].Numero(26, 28);
    if (tipos & 1) cbTipoConta.Oferece({TipoConta::kCorrente});
    if (tipos & 2) cbTipoConta.Oferece({TipoConta::kPoupanca});
    cbTipoConta.Visible = !cbTipoConta.Items.empty();
    cbTipoConta.Enabled = cbTipoConta.Items.size() > 1;
    if (!cbTipoConta.Enabled) cbTipoConta.ItemIndex = 0;
    EdCSeg.Visible = BancoTemPinpad();
  }
  bool GravaCamposKalvor() override { return TFrmPagamento::GravaCamposKalvor() && GravaDado(3, modalidade_); }
  bool VerificaCapturaSenha() override {
    return LeSenhaCB({}, lbTitulo.Caption, lbMensagem) || Encerra(kOperacaoCancelada);
  }

 private:
  void Estrada() override {
    if (!PreparaCartao()) return;
    Envia();
    modulo.serie.TrataRespostaDocumentos();
    Encerra();
  }
  const char* const modalidade_;
};
struct TFrmPgt_DebContaCB : TFrmPgtContaCB_Mod {
  TFrmPgt_DebContaCB() : TFrmPgtContaCB_Mod(kNoDebito, "1") {
    EdCSeg.Hint.clear();
    EdCSeg.OnKeyPress = {};
  }
};
struct TFrmPgt_CredContaCB : TFrmPgtContaCB_Mod {
  TFrmPgt_CredContaCB() : TFrmPgtContaCB_Mod(kNoCredito, "2") {}
};

}  // namespace

std::string NomeDoBanco() { return Trim(Modulo().h[ServicoHzinho_Pagamento](1, 10)); }

bool LeCartaoDaContaCB(TFrmMod& menu) {
  Modulo().serie.TrataGravacao_SEQ_CB();
  Modulo().h.RecuperaDPCHIP();
  return menu.LeCartaoDoBanco(kCartaoDaConta);
}
void LargaPinpadCB() {
  FechaPinpadCBAberto();
  Modulo().VERSAO_DO_TRVN_CB.clear();
}
static bool ConsultaCartaoDaConta(TFrmMod& menu) {
  auto& h = Modulo().h;
  GravaRemoveCartao();
  return ConsultaBinsDoBanco(h.Rede(ServicoHzinho_Pagamento), menu.lbMensagem, h.PagTrnGen()) || menu.Encerra();
}
static bool LeCartaoDeDebito(TFrmMod& menu) {
  if (!BancoTemPinpad()) return Modulo().serie.TrataGravacao_SEQ_CB(), ConsultaCartaoDaConta(menu);
  if (VersaoComChip()) Grava(KALVOR_REDE_DESTINO, kRedeDoPinpadCB);
  return LeCartaoDaContaCB(menu);
}

void PagaComDebitoContaCB(TFrmMod& menu) {
  TrataVersaoTrvnCB();
  Grava(KALVOR_TIPO_VENDA, kVendaDebitoNoBanco);
  if (LeCartaoDeDebito(menu)) CriaExecutaForm<TFrmPgt_DebContaCB>(&menu);
  LargaPinpadCB();
}
void PagaComCreditoContaCB(TFrmMod& menu) {
  GravaDado(0, "SEQ_CB:1");
  Grava(KALVOR_TIPO_VENDA, kVendaCreditoNoBanco);
  if (ConsultaCartaoDaConta(menu)) CriaExecutaForm<TFrmPgt_CredContaCB>(&menu);
}

}  // namespace jasko
