// The instalment plans that the host has worked out.
#include "modules/privatelabel/quimbo/quimbo.h"

namespace quimbo {

// What the POS reads there, an occurrence for each plan
constexpr auto kParcelas = DORSEL_PRODUTO_QTD_RECEITA, kValorDaParcela = DORSEL_VALOR_EM_ABERTO,
               kValorAPagar = DORSEL_PRODUTO_VALOR_UNITARIO, kTaxaDeJuros = DORSEL_PRODUTO_PERCENTUAL_REPOSICAO;

struct ColunaPlano {
  std::size_t de, ate;
  const char* rotulo;
  unsigned campo;  // gets it as it came
  bool dinheiro = true;
};
constexpr ColunaPlano kColunas[] = {
    {1, 2, "      Número de Parcelas: "_w, kParcelas, false},
    {3, 14, "   Valor de cada Parcela: ", kValorDaParcela},
    {15, 26, "        Valor a ser Pago: ", kValorAPagar},
    {27, 33, "           Taxa de Juros: ", kTaxaDeJuros},
};

static std::string Centraliza(const std::string& t) { return Replicate(' ', (39 - int(t.size())) / 2) + t; }
static std::vector<std::string> TrataPlanos() {
  constexpr std::size_t kTamanho = 64;
  auto registro = Trecho(LeCampo(KALVOR_REGISTROS_SERVICO), 1, 1024);  // its letter, then the plans
  if (registro.empty()) return {};
  std::vector<std::string> linhas{Centraliza(" Q   U   I   M   B   O "), " ", Centraliza("   Parcelas"), " "};
  for (unsigned i = 0; i < (registro.size() - 1) / kTamanho; ++i) {
    auto plano = registro.substr(1 + i * kTamanho, kTamanho);
    for (auto& coluna : kColunas) {
      auto valor = Trecho(plano, coluna.de, coluna.ate);
      linhas.push_back(coluna.rotulo + Padr(coluna.dinheiro ? Dollar(RemoveFormato(valor)) : valor, 13));
      Grava(coluna.campo, valor, i);
    }
    linhas.push_back(" ");
  }
  return linhas;
}

struct TFrmMemo_Trn : TFrmMod {
  Memo Memo1{pnCorpo};
  Panel pnBotoes{pnCorpo, Line};
  Button btConfirma{pnBotoes, Msg(553), [this] { ModalResult = mrOk; }, Msg(46)};
  Button btRetorna{pnBotoes, Msg(554), [this] { ModalResult = mrCancel; }, Msg(48)};
};
bool FrmMemo_Trn(const std::string& titulo) {
  auto form = CreateForm<TFrmMemo_Trn>();
  form->lbTitulo.Caption = titulo;
  form->Memo1.Lines = TrataPlanos();
  return form->ShowModal() == mrOk;
}

}  // namespace quimbo
