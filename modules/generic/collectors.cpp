#include "modules/generic/collectors.h"

#include "modules/templates/gift_forms.h"
#include "modules/templates/templates.h"

namespace generico {
using namespace modelo;

using TFrmColetaCampo_Mod = modelo::TFrmColetaCampo_Mod<TFrmMod>;

// ---- products

struct TFrmColetaCampoQtde : TFrmColetaCampo_Mod {
  Label lbQtdeProdutos{pnCaptura, Msg(1486)};
  Ligado<Edit> edQtdeProdutos{DORSEL_QTD_PRODUTOS, pnCaptura, 3, Msg(1489), PermiteNumerico_BS_Enter};
  TFrmColetaCampoQtde() { lbTitulo.Caption = Msg(1854); }
  bool ValidaCamposForm() override {
    auto maximo = Numero(VerificaServico5String("PRODQ:"), 0), n = Numero(edQtdeProdutos.Text(), 0);
    return (n >= 1 && n <= maximo) || Reabre(Formata(Msg(1312), {1, maximo}), edQtdeProdutos);
  }
};
bool FrmColetaCampoQtde() { return Confirmada<TFrmColetaCampoQtde>(); }

struct TFrmColetaCampoEAN : TFrmColetaCampo_Mod {
  Label lbEAN{pnCaptura, Msg(1841)};
  Ligado<Edit> edEAN{KALVOR_EAN_DIGITADO, pnCaptura, 13, Msg(1842), PermiteNumerico_BS_Enter};
  TFrmColetaCampoEAN() { lbTitulo.Caption = Msg(1840); }
  void IniciaCamposForm() override {}  // the code of the product before
  bool ValidaCamposForm() override { return Completo(edEAN, 1843); }

 protected:
  bool Completo(Edit& codigo, int mensagem) {  // what was typed stays, for the missing digit
    if (Trim(codigo.Text()).size() >= 13) return true;
    Caixa(Msg(mensagem), bxInfo);
    pnCaptura.Enabled = true;
    codigo.SetFocus();
    codigo.SelStart = int(codigo.Text().size()), codigo.SelLength = 0;  // or the next key would replace all of it
    return false;
  }
};
bool FrmColetaCampoEAN() { return Confirmada<TFrmColetaCampoEAN>(); }

// ---- what identifies a card

struct TFrmColetaCampoEAN13CodProd : TFrmColetaCampoEAN {
  Label lbCodProd{pnCaptura, Msg(632)};
  Edit edCodProd{pnCaptura, 8, Msg(1842), PermiteNumerico_BS_Enter};
  TFrmColetaCampoEAN13CodProd() { lbTitulo.Caption = Msg(2086); }
  bool ValidaCamposForm() override {
    return TFrmColetaCampoEAN::ValidaCamposForm() &&
           (edCodProd.Text().size() >= 8 || Recusa(1147, edCodProd, bxWarning));
  }
  bool GravaCamposKalvor() override {
    auto cartao = edEAN.Text() + '\4' + edCodProd.Text();
    return TFrmColetaCampoEAN::GravaCamposKalvor() &&
           Grava({{KALVOR_TIPO_OPERACAO_CARTAO, 5}, {KALVOR_CARTAO, cartao}});
  }
};
bool FrmColetaCampoEAN13CodProd() { return Confirmada<TFrmColetaCampoEAN13CodProd>(); }

struct TFrmColetaCampoCodigoUnitario : TFrmColetaCampoEAN {
  TFrmColetaCampoCodigoUnitario() {
    auto tamanho = int(IniFile("ClienteTrn.ini").Number("Gift", "TamanhoColetaCodigoUnitario"));
    lbTitulo.Caption = Msg(2250);
    lbEAN.Caption = Msg(2249);
    edEAN.Hint = Msg(2252);
    edEAN.MaxLength = tamanho > 0 ? tamanho : 16;
  }
  bool ValidaCamposForm() override { return Completo(edEAN, 2251); }
  bool GravaCamposKalvor() override {
    return Grava({{KALVOR_TIPO_OPERACAO_CARTAO, 5}, {KALVOR_CARTAO, Trim(edEAN.Text())}});
  }
};
bool FrmColetaCampoCodigoUnitario() { return Confirmada<TFrmColetaCampoCodigoUnitario>(); }

bool FrmColetaCampoCodBarra(bool fatura) {
  auto form = CreateForm<TFrmColetaCampoCodBarra>();
  if (fatura) form->lbTitulo.Caption = Msg(2513);
  return form->ShowModal() == mrOk &&
         Grava({{KALVOR_TIPO_OPERACAO_CARTAO, fatura ? 4 : 3}, {KALVOR_CARTAO, form->EdDoc.Text()}});
}

// ---- the value of a card

bool FrmColetaValorRecarregado(unsigned cartao) {
  auto valor = modelo::FrmColetaValorRecarregado();
  if (!valor) return false;
  Grava(KALVOR_RESPOSTA_PERGUNTA_4, *valor, cartao);
  Grava(DORSEL_VALOR_RECARGA, *valor);
  for (auto [limite, lista] :
      {std::pair{DORSEL_ATIVACAO_GIFT_2, DORSEL_VALOR_MINIMO_CARGA}, {DORSEL_ATIVACAO_GIFT_3, DORSEL_VALOR_LIMITE}}) {
    Grava(lista, CentavosDe(limite), cartao);
    Limpa({limite});
  }
  return true;
}

}  // namespace generico
