#include "modules/privatelabel/pirel/prescription.h"

#include "modules/templates/templates.h"

namespace pirel {
using namespace modelo;

namespace {

std::string Maiusculas(std::string texto) { return UpperCase(SemSeparadores<';'>(texto)); }

constexpr OpcaoLista kGrupos[] = {{"M", "Medicamento"}, {"P", "Perfumaria"}}, kSimNao[] = {{"S", 1962}, {"N", 1963}};

enum { kDescricao, kCodigo, kGrupo, kReceita, kQuantidade, kPreco };
constexpr ColunaLista kProdutos[] = {
    ColunaDescricao(140, 25, Exceto<';'>, Maiusculas),
    ColunaCodigo(641, 1337, 100, Exceto<';'>, SemSeparadores<';'>),
    {.campo = DORSEL_RECEITA_DADOS,
        .rotulo = "Grupo Produto:",
        .dica = "Selecione o Grupo do Produto",
        .cabecalho = " Grupo",
        .largura = 70,
        .tipo = kOpcao,
        .vazio = "Grupo do Produto inválido"_w,
        .opcoes = kGrupos,
        .ajusta = Maiusculas},
    {.campo = DORSEL_DATA_RECEITA,
        .rotulo = "Receita Médica:"_w,
        .dica = 1211,
        .cabecalho = " Receita",
        .largura = 70,
        .tipo = kOpcao,
        .vazio = "Receita Produto inválido"_w,
        .opcoes = kSimNao,
        .ajusta = SemSeparadores<';'>},
    {.campo = DORSEL_PRODUTO_QTD,
        .rotulo = 617,
        .dica = 1489,
        .cabecalho = 1338,
        .largura = 50,
        .maximo = 3,
        .vazio = 1311,
        .ajusta = SemSeparadores<';'>},
    {.campo = DORSEL_PRODUTO_VALOR,
        .rotulo = 546,
        .dica = 1525,
        .cabecalho = 1339,
        .largura = 70,
        .maximo = 11,
        .tipo = kValor,
        .vazio = 1309,
        .ajusta = SemSeparadores<';'>},
};

class TFrmCapturaReceita_Mod : public TFrmCapturaLista {
 public:
  TFrmCapturaReceita_Mod() : TFrmCapturaLista("Dados Adicionais da Receita Médica"_w, kProdutos, DORSEL_QTD_PRODUTOS) {
    digitaQuantidade = true;
    minimo = 0;
    maximo = 20;
    listaDoPos = kAlteravel;
    btRetorna.Caption = Msg(554);
    lbNumItem.Caption = Msg(643);
    btOKNumItem.Hint = Msg(46);
    edUF.UpperCase = true;
    Preenche(edCRM, Trim(SemSeparadores<';'>(LeCampo(DORSEL_CRM))));
    Preenche(edUF, Trim(SemSeparadores<';'>(LeCampo(DORSEL_UF))));
  }
  bool GravaCamposKalvor() override {
    Limpa({KALVOR_DADO_DA_MENSAGEM});
    for (int i = 0; i < Itens(); ++i) {
      auto item = Formata("PRODF%d:%s", {i + 1, Celula(kReceita, i)});
      for (int coluna : {kCodigo, kDescricao, kQuantidade, kPreco, kGrupo}) item += ";" + Celula(coluna, i);
      if (Celula(kGrupo, i).starts_with('M')) item += ";" + edCRM.Text() + ";" + edUF.Text();
      if (Celula(kGrupo, i) == "M") Grava({{DORSEL_CRM, edCRM.Text()}, {DORSEL_UF, edUF.Text()}});
      Grava(KALVOR_DADO_DA_MENSAGEM, item, unsigned(i));
    }
    return TFrmCapturaLista::GravaCamposKalvor();
  }

 private:
  void AvisaExcesso(bool doPos) override {
    doPos ? Caixa(Msg(1519) + "\n\r" + Msg(1520), bxWarning) : Caixa(Msg(1522));
  }

  Label lbCRM{pnDados, Msg(1303)};
  Edit edCRM{pnDados, 10, Msg(1526), PermiteNumerico_BS_Enter};
  Label lbUF{pnDados, Msg(1304)};
  Edit edUF{pnDados, 2, Msg(1317), SoLetras};
};

}  // namespace

std::optional<int> FrmCapturaReceita_Mod() {
  auto form = CreateForm<TFrmCapturaReceita_Mod>();
  return form->ShowModal() == mrOk ? std::optional(form->Itens()) : std::nullopt;
}

}  // namespace pirel
