// What is done with a gift card that the client has read: purchase, recharge, balance, withdrawal and return.
#include "modules/gift/gift/card_operations.h"

namespace gift {

constexpr TDescritorTransacao TrnComValor{247, INTEIRO, TrnCartaoGift, {{DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA}};
constexpr TDescritorTransacao TrnDebitoVistaGift{247, MERCADORIA, TrnComValor,
    {KALVOR_PIN_GIFT, KALVOR_CODIGO_SEGURANCA, {KALVOR_SUPERVISOR, "SUPERVISOR:"},
        {DORSEL_HABILITA_ALTERACAO_VALOR, "VLDISP:"}}};
constexpr TDescritorTransacao TrnSaqueGift{247, INTEIRO, TrnComValor, {{KALVOR_SUPERVISOR, "SUPERVISOR:"}}};
constexpr TDescritorTransacao TrnRecargaGift{
    247, INTEIRO, TrnSaqueGift, {{DORSEL_CODIGO_EAN, "PRODGIFT:"}, KALVOR_TEXTO_MODULO}};  // the text: how it is paid
constexpr TDescritorTransacao TrnConsultaSaldoGift{247, CONSULTA, TrnCartaoGift, {KALVOR_BLOCO_SENHA}};

// ---- purchase

struct PinCode : Rotulo, Ligado<Edit> {  // "PINCODE:" 1: the card's code must be typed; 2: it may be
  explicit PinCode(Panel& painel)
      : Rotulo(painel, Msg(2061)), Ligado(KALVOR_PIN_GIFT, painel, 12, Msg(2060), PermiteNumerico_BS_Enter) {
    Visible = obrigatorio || VerificaServico5("PINCODE:", '2');
  }
  ~PinCode() override { memLimpaEdit(*this); }
  const bool obrigatorio = VerificaServico5("PINCODE:", '1');

  void Preenche() override {}
  bool Valida(modelo::TFrmMod& form) override {
    return Text().size() > 3 || (Text().empty() && !obrigatorio) || Recusa(form, 2059, bxWarning);
  }
};

struct TFrmDebVistaGift_Trn : TFrmCompraGift {
  PinCode edPinCode{pnCaptura};
  TFrmDebVistaGift_Trn() { Inicia(2009, TrnDebitoVistaGift, kCompraGift); }
};
int FrmDebVistaGift_Trn(Form* chamador) { return CriaExecutaForm<TFrmDebVistaGift_Trn>(chamador); }

// ---- recharge

static bool bCapturaUpcEanGift(int operacao) {
  bool captura = HostPedeNaOperacao(operacao, "PRODGIFT:1");
  GravaAudit(0, std::string("bCapturaUpcEanGift: ") + (captura ? "Sim." : ServicoQ("031").empty() ? "Nao.." : "Nao."));
  return captura;
}

TFrmRecargaGift::TFrmRecargaGift() {
  Inicia(2014, TrnRecargaGift, kRecargaGift);
  edEANUPC.Visible = NumeroDe(KALVOR_REDE_DESTINO) == kZEV && bCapturaUpcEanGift(kRecargaGift);
  if (!edEANUPC.Visible) EsqueceListaDeEAN();
}
bool TFrmRecargaGift::GravaCamposKalvor() {
  return TFrmTrn_Mod::GravaCamposKalvor() &&
         Grava({{KALVOR_GRUPO_PAGAMENTO, "3"}, {KALVOR_TEXTO_MODULO, ItemFormaPagamento(LeCampo(DORSEL_VALOR_TOTAL))}});
}
int FrmRecargaGift(Form* chamador) { return CriaExecutaForm<TFrmRecargaGift>(chamador); }

// ---- balance, withdrawal, return

struct TFrmConsultaGift_Trn : TFrmTrn_Mod {
  TFrmConsultaGift_Trn() {
    Inicia(2019, TrnConsultaSaldoGift, kSaldoGift);
    edValor.Visible = false;
  }
  void TrataRespostaTransacao() override {
    if (auto saldo = Trim(ServicoQ("010")); !saldo.empty()) Grava(DORSEL_VALOR_RECARGA, Dollar(saldo));
  }
};
struct TFrmSaqueGift_Trn : TFrmTrn_Mod {
  TFrmSaqueGift_Trn() {
    SetaCapturaSenha(true);  // the host's own rule may leave the PIN out, the card's flags may not
    Inicia(2213, TrnSaqueGift, kSaqueGift);
    ExigeSenha(bCapturaSenha);
  }
};
struct TFrmDevolucaoGift : TFrmOperacao_Trn<TFrmTrn_Mod> {
  TFrmDevolucaoGift() : TFrmOperacao_Trn("31", "31") { Inicia(2444, TrnDevolucaoGift, kDevolucaoGift); }
};
int FrmConsultaGift_Trn(Form* chamador) { return CriaExecutaForm<TFrmConsultaGift_Trn>(chamador); }
int FrmSaqueGift_Trn(Form* chamador) { return CriaExecutaForm<TFrmSaqueGift_Trn>(chamador); }
int FrmDevolucaoGift(Form* chamador) { return CriaExecutaForm<TFrmDevolucaoGift>(chamador); }

}  // namespace gift
