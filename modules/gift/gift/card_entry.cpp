// How the card of an activation is told: read on the pinpad, typed, or by one of its codes.
#include "modules/gift/gift/gift.h"

namespace gift {

using TFrmColetaCampo_Mod = modelo::TFrmColetaCampo_Mod<TFrmMod>;

// ---- no card twice, whichever way it comes

static bool AindaNaoConsultado(modelo::TFrmMod& form, Edit& cartao) {
  return !JaConsultado(Estado<TGiftMain>().cartoes, Secret(cartao.Text())) || form.Recusa(2263, cartao, bxWarning);
}

// ---- collectors

struct TFrmColetaCampoCartaoDig : TFrmColetaCampo_Mod {
  EditCartao EdCartao{pnCaptura, 11, 19};
  TFrmColetaCampoCartaoDig() { lbTitulo.Caption = Msg(2086); }
  bool ValidaCamposForm() override {
    return TFrmColetaCampo_Mod::ValidaCamposForm() && AindaNaoConsultado(*this, EdCartao);
  }
};

class TFrmColetaCampoCodBarra : public modelo::TFrmColetaCampoCodBarra {
 public:
  TFrmColetaCampoCodBarra() {
    int maximo = Tamanho("TamanhoMaximoColetaCodigoBarra");
    EdDoc.MaxLength = maximo > 0 ? maximo : 140;
    EdDoc.Hint = Msg(1080);
  }
  bool ValidaCamposForm() override {
    int tamanho = int(EdDoc.Text().size());
    if (tamanho > 0 && tamanho < minimo_) return Recusa(Formata(Msg(1312), {minimo_, EdDoc.MaxLength}), EdDoc);
    return modelo::TFrmColetaCampoCodBarra::ValidaCamposForm() && AindaNaoConsultado(*this, EdDoc);
  }
  bool GravaCamposKalvor() override { return Grava(KALVOR_CARTAO, EdDoc.Text()); }

 private:
  static int Tamanho(const char* chave) { return int(IniFile("ClienteTrn.ini").Number("Gift", chave)); }
  const int minimo_ = Tamanho("TamanhoMinimoColetaCodigoBarra");
};

struct TFrmColetaCampoEAN13CodigoUnitario : TFrmColetaCampo_Mod {
  EditEAN edEAN{pnCaptura, KALVOR_CODIGO_EAN};
  Label lbCodigoUnitario{pnCaptura, Msg(2249)};
  Ligado<Edit> edCodigoUnitario{KALVOR_CARTAO, pnCaptura, 16, Msg(2252), PermiteNumerico_BS_Enter};

  TFrmColetaCampoEAN13CodigoUnitario() {
    lbTitulo.Caption = Msg(2086);
    edEAN.aceitaZeros = true;
  }
  void IniciaCamposForm() override {}
  bool ValidaCamposForm() override {
    if (!TFrmColetaCampo_Mod::ValidaCamposForm()) return false;
    if (edCodigoUnitario.Text().size() < 8) return Recusa(2251, edCodigoUnitario, bxWarning);
    return AindaNaoConsultado(*this, edCodigoUnitario);
  }
};

struct TFrmColetaCampoEAN : TFrmColetaCampo_Mod {
  EditEAN edEAN{pnCaptura, KALVOR_EAN_DIGITADO};
  TFrmColetaCampoEAN() { lbTitulo.Caption = modulo.TITULO_APLICACAO; }
  void IniciaCamposForm() override {}  // the code of the product before
  bool ValidaCamposForm() override {
    return (edEAN.Text().empty() && LeCampo(DORSEL_CONSULTA_EAN) != "1") || edEAN.Confere(*this);
  }
};
std::optional<std::string> FrmColetaCampoEAN() {
  if (CreateForm<TFrmColetaCampoEAN>()->ShowModal() != mrOk) return std::nullopt;
  return LeCampo(KALVOR_EAN_DIGITADO);
}

// ---- the menu

class TFrmTipoEntradaGift_Mnu : public TFrmMnu_Mod {
 public:
  bool temCartao = false;

  void IniciaFormularioMenu() override {
    IniFile ini("ClienteTrn.ini");
    auto permite = [&](const std::string& forma, bool usual) {
      return ini.Flag("Gift", "ColetaFormaEntrada" + forma, usual);
    };
    lbTitulo.Caption = Msg(2086);
    opcoes = {
        {Msg(360), &TFrmTipoEntradaGift_Mnu::Magnetico, permite("Magnetico", true)},
        {Msg(361), &TFrmTipoEntradaGift_Mnu::Digitado, permite("Digitado", false)},
        {Msg(2247), [this] { Coleta<TFrmColetaCampoCodBarra>("3"); }, permite("CodigoBarrasLido", true)},
        {Msg(2246), [this] { Coleta<TFrmColetaCampoCodBarra>("4"); }, permite("CodigoBarrasDigitado", true)},
        {Msg(2243), [this] { Coleta<TFrmColetaCampoEAN13CodigoUnitario>("5"); },
            permite("EAN13CodUnitario", false) && VerificaNovaAtivacaoGiftAtivada()},
    };
  }

 private:
  static void Comeca(const char* entrada) { Grava({{KALVOR_TIPO_OPERACAO_CARTAO, entrada}, {KALVOR_CARTAO, ""}}); }
  void Conclui() { temCartao = true, ModalResult = mrOk; }

  template <class Coletor>
  void Coleta(const char* entrada) {
    Comeca(entrada);
    if (Confirmada<Coletor>()) Conclui();
  }
  void Digitado() {
    Coleta<TFrmColetaCampoCartaoDig>("2");
    if (!temCartao) ModalResult = mrCancel;
  }
  void Magnetico() {
    Comeca("1");
    Grava({{KALVOR_TIPO_VENDA, VerificaNovaAtivacaoGiftAtivada() ? kVendaGift : kVendaDebito},
        {KALVOR_CARTAO_LIDO, "0"}, {KALVOR_REDE_ESPECIAL, "2"}});
    if (LerCartao(Msg(2086), false) != 0)
      ModalResult = mrCancel;
    else if (JaConsultado(modulo.cartoes, LeSegredo(KALVOR_CARTAO)))
      Caixa(Msg(2263), bxWarning);
    else
      Conclui();
  }
};
bool FrmTipoEntradaGift_Mnu() {
  auto menu = CreateForm<TFrmTipoEntradaGift_Mnu>();
  menu->ShowModal();
  return menu->temCartao;
}

}  // namespace gift
