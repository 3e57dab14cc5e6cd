// The road of a sale, with what the host wants to know before it and offers after it.
#include "modules/acquirers/vuldra/vuldra.h"

namespace vuldra {

void TFrmTrn_Mod::FormShow() {
  TFrmMod::FormShow();
  VerificaEnvioEstatisticaPinpad(*this, 1);
}

static void VerificaGravaServicoN() {
  auto numero = LeCampo(KALVOR_SERVICO_N).substr(0, 9);
  if (!numero.empty()) IniFile("Cliente.ini").Set(kSecaoPagamento, "UNSU", numero);
}

void TFrmTrn_Mod::Estrada() {
  if (!ValidaCamposForm() || !VerificaCamposCapturadosPerguntas()) return;
  VerificaGravaCampoValorAlteradoCombustivel();
  if (!ProcessaCartao()) return;
  EnviaCartao();
  if (!VerificaReferida()) return;
  MostraServicoFinaliza(2398);
  VerificaGravaServicoN();
  TrataValorAprovado();
  FinalizaChip();
}

// ---- before the host

bool TFrmTrn_Mod::VerificaCamposCapturadosPerguntas() {
  TrataCamposFuelControl();
  TTabela_Produtos tabela;
  VerificaServico5Produtos("PRODC:", tabela);
  VerificaServico5Produtos("PRODQ:", tabela);
  auto soma = tabela.produtos.empty() ? SomaValoresUnitarios() : FrmSel_ProdutosComCasas(lbTitulo.Caption, tabela);
  if (!soma) return Encerra(801);
  somaProdutos_ = *soma;

  auto respostas = PerguntasOperadorCliente(*this);
  if (!respostas) return ModalResult == mrNone && Encerra(801);
  Perguntas = *respostas;
  return true;
}

void TFrmTrn_Mod::VerificaGravaCampoValorAlteradoCombustivel() {
  bool altera = LeCampo(DORSEL_FUEL_CONTROL) == "1" && Estado<TVuldraMain>().bHabilitaAlteracaoCampoValor;
  // A product without a value would be given away: then the amount of the POS holds.
  altera &= ItensNoCampo(DORSEL_PRODUTO_VALOR) >= ItensNoCampo(DORSEL_PRODUTO_CODIGO);
  if (altera && somaProdutos_ > 0) Preenche(edValor, std::to_string(somaProdutos_));
}

// ---- after the host

void TFrmTrn_Mod::TrataServicoQSaldoCartao() {
  auto saldo = ServicoQ("010");
  if (saldo.empty() || saldo.size() > 12 || Resultado() != 0) return;  // a refused sale has no part to take
  auto valor = Dollar(saldo);
  if (Caixa(Msg(1498) + valor, bxYesNo | bxInfo) == mrYes)
    Grava(DORSEL_VALOR_RECARGA, valor);
  else
    DesfazValorParcial(801);
}

}  // namespace vuldra
