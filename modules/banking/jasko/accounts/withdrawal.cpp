// Cash from an account: with the benefit card, the account's card, a cheque or a receipt; and the cancellations.
#include "modules/banking/jasko/accounts/accounts.h"
#include "modules/banking/jasko/cheque_form.h"

namespace jasko {

constexpr auto kSaqueDoValor = kTransacao + Linhas({DORSEL_VALOR_TOTAL});
constexpr auto kSaqueComCartao = kSaqueDoValor + kCartaoComSenha + Linhas({Dado(0), kNSPIN, kCHKSUM});
constexpr auto TrnSaqueINSS = kSaqueComCartao + kCodigoEChip;
constexpr auto TrnSaqueCartaoMag = kSaqueComCartao + Linhas({{KALVOR_FABRICANTE_PINPAD_CB, "FABPIN:"}}) + kCodigoEChip;
constexpr auto TrnSaqueCheque = kSaqueDoValor + Linhas({Dado(0), Dado(1), "01"}) + kDadosBacen;
constexpr auto TrnSaqueReciboRetirada = kSaqueDoValor + Linhas({Dado(2), Dado(0), Dado(1)});
constexpr auto TrnCancelamentoSaqueINSS = kSaqueDoValor + Linhas({KALVOR_CARTAO, Dado(0)}) + kCodigoEChip;

namespace {
enum Modo { kComCartao = 2, kComCheque = 4, kComRecibo = 8 };
bool Oferecido(Modo modo) { return ModoTransacao().Numero(37, 39, -1) & modo; }  // all, unless the host says
bool PagaBeneficio() { return Modulo().h[ServicoHzinho_TipoContaAceitaSaque].Sim(28); }

struct NumeroDoRecibo : Rotulo, Edit, Ligacao {  // the form writes it
  explicit NumeroDoRecibo(Panel& painel)
      : Rotulo(painel, "Número do Recibo"_w),
        Edit(painel, 15, "Informe o Número do Recibo de Retirada"_w, PermiteNumerico_BS_Enter) {}
  void Preenche() override {}
  bool Valida(modelo::TFrmMod& form) override {
    return !Text().empty() || form.Recusa("Número de Recibo Inválido"_w, *this);
  }
  bool Grava() override { return true; }
};

// ---- withdrawals

struct TFrmSaqueComCartao : TFrmTrnCrt_Grp3_Valor {
  CodigoSeguranca EdCSeg{pnCaptura};
  TFrmSaqueComCartao() { EdCSeg.Visible = PedeCodigoSeguranca(); }
};
struct TFrmSaque_INSS : TFrmSaqueComCartao {
  TFrmSaque_INSS() {
    Define("Saque de Benefício INSS"_w, TrnSaqueINSS, "16");
    cbTipoConta.Visible = EdCSeg.confere = false;
  }
};
struct TFrmSaque_CMag : TFrmSaqueComCartao {
  TFrmSaque_CMag() {
    Define("Saque com Cartão Magnético"_w, TrnSaqueCartaoMag, "18");
    std::erase_if(cbTipoConta.Items, [](auto& item) { return item.Value == TipoConta::kBeneficioINSS; });
  }
};
struct TFrmSaque_Chq : TFrmColetaDadosChq_Trn {
  TFrmSaque_Chq() { Define("Saque com Cheque", TrnSaqueCheque, "19"); }
};
struct TFrmSaque_ReciboRetirada : TFrmTrnDadosCta_Grp3 {
  Label lbValor{pnCaptura, Msg(546)};
  ValorTransacao edValor{{DORSEL_VALOR_TOTAL, 790}, pnCaptura, 12, Msg(26)};
  NumeroDoRecibo edNumRecibo{pnCaptura};

  TFrmSaque_ReciboRetirada() {
    Define("Saque com Recibo de Retirada", TrnSaqueReciboRetirada, "20");
    cbTipoConta.Oferece(modulo.h[ServicoHzinho_TipoContaAceitaSaque]);
  }
  void IniciaCamposForm() override {
    TFrmTrnDadosCta_Grp3::IniciaCamposForm();
    edValor.Enabled = Numero(edValor.Centavos(), 0) == 0;
  }
  bool ValidaCamposForm() override {
    return edValor.Valida(*this) && edNumRecibo.Valida(*this) && TFrmTrnDadosCta_Grp3::ValidaCamposForm();
  }
  bool GravaCamposKalvor() override {
    return TFrmTrnDadosCta_Grp3::GravaCamposKalvor() && GravaDado(2, edNumRecibo.Text());
  }
};

struct TFrmSaque_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto comCartao = [this](Tela* tela) {
      return [=, this] { modulo.serie.TrataGravacao_SEQ_CB(), LeCartaoDoBanco(kSaque) && tela(this); };
    };
    lbTitulo.Caption = "Menu Saque";
    pedido = "Selecione a opção de saque desejada"_w;
    opcoes = {{"Benefício INSS"_w, comCartao(CriaExecutaForm<TFrmSaque_INSS>), PagaBeneficio()},
        {"Com Cartão Mag."_w, comCartao(CriaExecutaForm<TFrmSaque_CMag>), Oferecido(kComCartao)},
        {"Com Cheque", CriaExecutaForm<TFrmSaque_Chq>, Oferecido(kComCheque)},
        {"Com Recibo Retirada", CriaExecutaForm<TFrmSaque_ReciboRetirada>, Oferecido(kComRecibo)}};
  }
};

// ---- cancellations

bool GravaSaqueCancelado(const char* tipo, const std::string& documento) {
  return Grava({{KALVOR_TIPO_CANCELAMENTO_SAQUE, tipo}, {KALVOR_TEXTO_MODULO, documento}});
}

struct TFrmCancSaque_INSS : TFrmCancGrupo3_Trn {
  TFrmCancSaque_INSS() { Define("Cancelamento de Saque de Benefício INSS"_w, TrnCancelamentoSaqueINSS, "17"); }
  bool GravaCamposKalvor() override { return TFrmCancGrupo3_Trn::GravaCamposKalvor() && GravaTrilha(KALVOR_CARTAO); }
};
struct TFrmCancSaque_Chq : TFrmColetaDadosChq_Trn {
  Panel pnNsu{pnCaptura};  // shown with the cheque
  NsuTrivo EdNsuTrivo{pnNsu, "Informe o número do NSU Trivo"_w, bxWarning};

  TFrmCancSaque_Chq() {
    Define("Cancelamento de Saque com Cheque", TrnCancelamentoSaqueChequeReciboCartMag, "21");
    cbTipoEntrada.OnChange = [this, mostraCheque = cbTipoEntrada.OnChange] {
      mostraCheque(cbTipoEntrada);
      pnNsu.Visible = true;
    };
  }
  void IniciaCamposForm() override {
    TFrmColetaDadosChq_Trn::IniciaCamposForm();
    pnNsu.Visible = cbTipoEntrada.Chosen();
  }
  bool GravaCamposKalvor() override {  // the number takes the place of the way in which the cheque was given
    return TFrmColetaDadosChq_Trn::GravaCamposKalvor() && EdNsuTrivo.Grava() &&
           GravaSaqueCancelado("01", LinhaDoCheque());
  }
};
struct TFrmCancSaque_RecRet : TFrmCancGrupo3_Trn {
  NumeroDoRecibo edNumRecibo{pnCaptura};

  TFrmCancSaque_RecRet() {
    Define("Cancelamento de Saque com Recibo de Retirada", TrnCancelamentoSaqueChequeReciboCartMag, "21");
  }
  bool GravaCamposKalvor() override {
    return TFrmCancGrupo3_Trn::GravaCamposKalvor() && GravaSaqueCancelado("02", edNumRecibo.Text());
  }
};
struct TFrmCancSaque_CartMag : TFrmCancGrupo3_Trn {
  TFrmCancSaque_CartMag() {
    Define("Cancelamento de Saque com Cartão Magnético"_w, TrnCancelamentoSaqueChequeReciboCartMag, "21");
  }
  bool GravaCamposKalvor() override {
    return TFrmCancGrupo3_Trn::GravaCamposKalvor() && Grava(KALVOR_REDE_DESTINO, VerificaCodigoRedeCB(kSaque)) &&
           GravaSaqueCancelado("03", "");
  }
};

struct TFrmCancSaque_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "Menu Cancelamento de Saque";
    pedido = "Selecione a opção de cancelamento de saque desejada"_w;
    opcoes = {{"Benefício INSS"_w, [this] { LeCartaoDoBanco(kSaque) && CriaExecutaForm<TFrmCancSaque_INSS>(this); },
                  PagaBeneficio() && modulo.h.Rede(ServicoHzinho_TipoContaAceitaSaque) != kRedeDoPinpadCB},
        {"Com Cheque", CriaExecutaForm<TFrmCancSaque_Chq>, Oferecido(kComCheque)},
        {"Com Recibo Retirada", CriaExecutaForm<TFrmCancSaque_RecRet>, Oferecido(kComRecibo)},
        {"Com Cartão Mag."_w, CriaExecutaForm<TFrmCancSaque_CartMag>, Oferecido(kComCartao)}};
  }
};
}  // namespace
int FrmSaque_Mnu(Form* chamador) { return CriaExecutaForm<TFrmSaque_Mnu>(chamador); }
int FrmCancSaque_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCancSaque_Mnu>(chamador); }

}  // namespace jasko
