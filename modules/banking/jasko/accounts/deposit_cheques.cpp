// The cheques of a deposit, a row each, by their first line or by their CMC7.
#include <cstring>

#include "modules/banking/jasko/accounts/deposit.h"
#include "modules/banking/jasko/cheque_form.h"
#include "modules/templates/typed_grid.h"

namespace jasko {

namespace {
using Colunas = std::vector<ColunaDigitada>;  // the items of the cheque's line, then its amount

struct TFrmColetaDadosChq : TFrmColetaCampo_Mod {
  const int quantos = int(NumeroDe(KALVOR_QTDE_CHEQUES));
  const Colunas primeiraLinha{{"Compensação"_w, 96, "000"}, {"Banco", 52, "000"}, {"Agência"_w, 64, "0000"},
      {"C1", 30, "0"}, {"Conta Corrente", 112, "0000000000"}, {"C2", 30, "0"}, {"No.Cheque", 84, "000000"},
      {"C3", 30, "0"}, kColunaValor};
  const Colunas cmc7{{"CMC7", 320, kMascaraCMC7}, kColunaValor};

  TipoEntradaCheque cbTipoEntrada{pnCaptura};
  Label lbValor{pnCaptura, "Valor Cheques:"};
  EditValor edValor{pnCaptura, 12, ""};
  GradeDigitada sgColetaDadosChq{pnCaptura, primeiraLinha, quantos}, sgCMC7{pnCaptura, cmc7, quantos};

  TFrmColetaDadosChq() {
    lbTitulo.Caption = "Coleta de Dados de Cheques para Depósito"_w;
    Preenche(edValor, LeCampo(KALVOR_VALOR_CHEQUES));
    for (auto* grade : {&sgColetaDadosChq, &sgCMC7}) grade->Cell(0, 0) = "No.", grade->recusaValorZero = true;
    cbTipoEntrada.OnChange = [this] { MostraGrade(); };
    cbTipoEntrada.OnExit = [this] { cbTipoEntrada.Enabled = !cbTipoEntrada.Chosen() || ActiveControl() == &btRetorna; };
    auto doPos = Trim(LeCampo(DORSEL_CMC7));
    std::erase_if(doPos, [](char c) { return c < '0' || c > '9'; });
    if (!doPos.empty() && cbTipoEntrada.EscolheCMC7()) sgCMC7.Trava(1, 1, doPos);
    MostraGrade();
  }
  void MostraGrade() {  // of the chosen way; until then, of the first one
    auto& tipos = cbTipoEntrada.Items;
    auto* tipo = cbTipoEntrada.Chosen() ? cbTipoEntrada.Chosen() : tipos.empty() ? nullptr : &tipos[0];
    sgColetaDadosChq.Visible = tipo && tipo->Value == TipoEntradaCheque::kPrimeiraLinha;
    sgCMC7.Visible = !sgColetaDadosChq.Visible;
  }
  GradeDigitada& Grade() { return sgCMC7.Visible ? sgCMC7 : sgColetaDadosChq; }
  const Colunas& DaGrade() const { return sgCMC7.Visible ? cmc7 : primeiraLinha; }
  int ColunaDoValor() const { return int(DaGrade().size()); }

  bool ValidaCamposForm() override {
    if (!cbTipoEntrada.Chosen()) return Reabre(277, cbTipoEntrada, bxError);
    return Grade().VerificaLinhas() && Grade().VerificaSoma(Grade().Soma(), edValor.Text(), ColunaDoValor());
  }
  bool GravaCamposKalvor() override {
    for (int linha = 1; linha <= quantos; ++linha) {
      std::string cheque;
      for (int coluna = 1; coluna < ColunaDoValor(); ++coluna)
        cheque += PreencherZerosEsquerda(Grade().Valor(coluna, linha), int(std::strlen(DaGrade()[coluna - 1].mascara)));
      Grava(KALVOR_RESPOSTA_PERGUNTA_1, cbTipoEntrada.Escolhido(), linha - 1);
      Grava(KALVOR_RESPOSTA_PERGUNTA_2, cheque, linha - 1);
      Grava(KALVOR_RESPOSTA_PERGUNTA_3, Grade().Valor(ColunaDoValor(), linha), linha - 1);
    }
    return true;
  }
};
}  // namespace
int FrmColetaDadosChq() { return CreateForm<TFrmColetaDadosChq>()->ShowModal(); }

}  // namespace jasko
