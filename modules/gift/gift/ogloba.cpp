// OGloba's cards, which are known by a mobile code or by the number of a virtual card.
#include "modules/gift/gift/card_operations.h"

namespace gift {

constexpr TDescritorTransacao TrnDebitoVistaOGlobaGift{247, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, "",
        {DORSEL_VALOR_TOTAL, 4}, "", {DORSEL_HABILITA_ALTERACAO_VALOR, "VLDISP:"}}};
constexpr TDescritorTransacao TrnEmissaoCartaoVirtualOGloba{247, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_CODIGO_EAN, {DORSEL_VALOR_TOTAL, 4},
        {DORSEL_DDD, Tam(2), 1, JUNTO}, DORSEL_TELEFONE}};

// ---- by mobile code

struct CodigoMobile : Rotulo, Edit, Ligacao {
  explicit CodigoMobile(Panel& painel)
      : Rotulo(painel, Msg(2458)), Edit(painel, 12, Msg(2461), PermiteNumerico_BS_Enter) {}
  ~CodigoMobile() override { memLimpaEdit(*this); }
  void Preenche() override {}
  bool Valida(modelo::TFrmMod& form) override { return Text().size() >= 10 || form.Recusa(2460, *this, bxWarning); }
  bool Grava() override {
    return ::Grava({{KALVOR_REDE_DESTINO, kOGloba}, {KALVOR_TIPO_OPERACAO_CARTAO, "8"}, {KALVOR_CARTAO, Text()}});
  }
};

struct TFrmDebVistaOGlobaGift : TFrmCompraGift {
  CodigoMobile edCodigoMobile{pnCaptura};
  TFrmDebVistaOGlobaGift() {
    Inicia(2459, TrnDebitoVistaOGlobaGift);
    bCapturaSenha = false;
  }
};
struct TFrmDevolucaoOGlobaGift : TFrmOperacao_Trn<TFrmTrn_Mod> {
  CodigoMobile edCodigoMobile{pnCaptura};
  TFrmDevolucaoOGlobaGift() : TFrmOperacao_Trn("31", "7") {
    Inicia(2462, TrnDevolucaoGift);
    bCapturaSenha = false;
  }
};
struct TFrmRecargaOGlobaGift : TFrmRecargaGift {
  CodigoMobile edCodigoMobile{pnCaptura};
  TFrmRecargaOGlobaGift() { lbTitulo.Caption = Msg(2464); }
};
int FrmDebVistaOGlobaGift(Form* chamador) { return CriaExecutaForm<TFrmDebVistaOGlobaGift>(chamador); }
int FrmDevolucaoOGlobaGift(Form* chamador) { return CriaExecutaForm<TFrmDevolucaoOGlobaGift>(chamador); }
int FrmRecargaOGlobaGift(Form* chamador) { return CriaExecutaForm<TFrmRecargaOGlobaGift>(chamador); }

// ---- a virtual card. It is sent to the customer's telephone, when he names one

class TFrmEmissaoCartaoVirtualOGloba : public TFrmOperacao_Trn<TFrmTrn_Mod> {
 public:
  Label lbDDD{pnCaptura, Msg(582)};
  Ligado<Edit> edDDD{DORSEL_DDD, pnCaptura, 2, Msg(244), PermiteNumerico_BS_Enter};
  Label lbNumCelular{pnCaptura, Msg(1115)};
  Ligado<Edit> edNumCelular{DORSEL_TELEFONE, pnCaptura, 9, Msg(243), PermiteNumerico_BS_Enter};
  EditEAN edEAN13{pnCaptura, DORSEL_CODIGO_EAN};

  TFrmEmissaoCartaoVirtualOGloba() : TFrmOperacao_Trn("30", "5") {
    Inicia(2470, TrnEmissaoCartaoVirtualOGloba);
    bCapturaSenha = false;
    ValorOpcional();
    edEAN13.rotulo.Caption = Msg(1841);
    edEAN13.aceitaZeros = true;
  }
  bool ValidaCamposForm() override {
    auto curto = [](auto& edit, std::size_t minimo) { return !edit.Valor().empty() && edit.Valor().size() < minimo; };
    if (!edEAN13.Confere(*this)) return false;  // the POS's too
    if (curto(edDDD, 2)) return Recusa(247, edDDD);
    if (curto(edNumCelular, 8)) return Recusa(248, edNumCelular);
    return !TemTelefone() || ClienteConfirma();
  }
  bool GravaCamposKalvor() override {
    if (!TFrmOperacao_Trn::GravaCamposKalvor()) return false;
    if (!TemTelefone()) Limpa({DORSEL_DDD, DORSEL_TELEFONE});
    pDescritorTrn[DORSEL_DDD].length = TemTelefone() ? 2 : 0;
    return true;
  }

 private:
  bool TemTelefone() const { return !edDDD.Valor().empty() && !edNumCelular.Valor().empty(); }
  bool ClienteConfirma() {
    Mostra(Msg(314));
    int resposta = ObtemConfirmacao(edDDD.Valor() + "-" + edNumCelular.Valor());
    Mostra(Msg(43));
    if (resposta == 0) return true;
    if (resposta != kClienteRecusou) {
      auto falha = Formata(Msg(302), {resposta});
      Caixa(falha, bxWarning);
      return Encerra(falha);
    }
    pnCaptura.Enabled = true;
    for (Edit* edit : {&edNumCelular, &edDDD})
      if (edit->Enabled) edit->Clear(), edit->SetFocus();
    return false;
  }
};
int FrmEmissaoCartaoVirtualOGloba(Form* chamador) { return CriaExecutaForm<TFrmEmissaoCartaoVirtualOGloba>(chamador); }

// ---- cancellations

struct TFrmCancGenOGloba : TFrmOperacao_Trn<TFrmCnc_Trn> {
  CodigoMobile edCodigoMobile{pnCaptura};
  TFrmCancGenOGloba() : TFrmOperacao_Trn("32", "13") { Inicia(2466, TrnCancelamentoVendaGift); }
};
struct TFrmCancEmisOGloba : TFrmOperacao_Trn<TFrmCnc_Trn> {
  EditCartao edNumCartao{pnCaptura, 1, 21};
  TFrmCancEmisOGloba() : TFrmOperacao_Trn("32", "14") {
    Inicia(2465, TrnCancelamentoVendaGift);
    ValorOpcional();
    edNumCartao.vazio = 317;
  }
  bool GravaCamposKalvor() override {
    return TFrmOperacao_Trn::GravaCamposKalvor() && Grava(KALVOR_REDE_DESTINO, kOGloba);
  }
};
int FrmCancGenOGloba(Form* chamador) { return CriaExecutaForm<TFrmCancGenOGloba>(chamador); }
int FrmCancEmisOGloba(Form* chamador) { return CriaExecutaForm<TFrmCancEmisOGloba>(chamador); }

// ---- menus

struct TFrmGiftOGloba_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2450);
    opcoes = {{Msg(2216), FrmEmissaoCartaoVirtualOGloba}, {Msg(2452), FrmDevolucaoOGlobaGift},
        {Msg(2453), FrmRecargaOGlobaGift}};
  }
};
struct TFrmGiftOGlobaCnc_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2015);
    opcoes = {{Msg(2454), FrmCancGenOGloba}, {Msg(2216), FrmCancEmisOGloba}};
  }
};
int FrmGiftOGloba_Mnu(Form* chamador) { return CriaExecutaForm<TFrmGiftOGloba_Mnu>(chamador); }
int FrmGiftOGlobaCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmGiftOGlobaCnc_Mnu>(chamador); }

}  // namespace gift
