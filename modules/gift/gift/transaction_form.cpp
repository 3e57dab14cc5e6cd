// The confirm road of the module's transactions, and the edits that several of them have.
#include "modules/gift/gift/gift.h"

namespace gift {

// This call may be the one that pays for an activation: then the PIN is asked, once, whatever the form wants.
bool TFrmMod::VerificaCapturaSenha() {
  bool pagamento = LeCampo(KALVOR_SENHA_PAGAMENTO_TEF) == "1";
  bCapturaSenha |= pagamento;
  if (!modelo::TFrmMod::VerificaCapturaSenha()) return false;
  if (pagamento) Limpa({KALVOR_SENHA_PAGAMENTO_TEF}), bCapturaSenha = false;
  if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "22") Grava(KALVOR_TIPO_OPERACAO_CARTAO, "1");
  return true;
}

// ---- transactions

TFrmTrn_Mod::TFrmTrn_Mod() {
  edValor.campo.vazio = 790;
  edValor.Visible = LeCampo(DORSEL_DISPENSA_VALOR) != "1";
}
void TFrmTrn_Mod::Inicia(int titulo, const TDescritorTransacao& trn) {
  lbTitulo.Caption = Msg(titulo);
  pDescritorTrn = trn;
}
void TFrmTrn_Mod::Inicia(int titulo, const TDescritorTransacao& trn, int operacao) {
  Inicia(titulo, trn);
  bCapturaSenha =
      bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(PreencherZerosEsquerda(std::to_string(operacao), 3));
  TrataSupervisorTransacaoDigitada();
}

// A sale that the POS asks for under a special code says so to the host: only then may the POS hear that it was one.
// Any other must not.
bool TFrmTrn_Mod::GravaCamposKalvor() {
  if (!modelo::TFrmTrn_Mod<TFrmMod>::GravaCamposKalvor()) return false;
  // With a gift card all is at once. The POS may have asked for other terms before it knew the card, and must not hear
  // that it got them.
  constexpr int kCartaoPresente = 247;
  if (pDescritorTrn.code == kCartaoPresente) {
    Limpa({DORSEL_DATA_PREDATADO, DORSEL_VALOR_ENTRADA, DORSEL_VALOR_ENTRADA_ADM});
    GravaPagamentoUnico();
  }
  auto especial = LeCampo(DORSEL_TRATAMENTO_ESPECIAL);
  bool venda = NumeroDe(KALVOR_FUNCAO) == kPedidoVenda && MensagemTem(KALVOR_TIPO_TRANSACAO);
  if (venda && !especial.empty() && VerificaServico4(especial))
    return Grava({{DORSEL_TRATAMENTO_ESPECIAL_UTILIZADO, "1"}, {KALVOR_TIPO_TRANSACAO, especial}});
  Limpa({KALVOR_TIPO_TRANSACAO});
  return true;
}

void TFrmTrn_Mod::Estrada() {
  if (!ValidaCamposForm() || !VerificaTrataCamposPerguntas(*this) || !ProcessaCartao()) return;
  EnviaCartao();
  if (!VerificaReferida()) return;
  if (Resultado() == 0) {
    TrataServicoA();
    TrataRespostaTransacao();
  }
  MostraServicoFinaliza(2398);
  TrataServicoQ_008_ValorAprovado();
  FinalizaChip();
}

// ---- cancellations. A card that was found by the customer's document is good only with its PIN.

static void TrataTipoEntradaCartaoCPF() {
  Limpa({KALVOR_CPF_CNPJ});
  if (!PeloDocumento()) return;
  Grava({{KALVOR_CPF_CNPJ, Trim(LeCampo(KALVOR_DATA_VENCIMENTO))}, {KALVOR_TIPO_OPERACAO_CARTAO, "5"}});
  if (Secret cartao = Trim(LeCampo(KALVOR_CARTAO)); !cartao.empty())
    Grava({{KALVOR_CARTAO, cartao}, {KALVOR_DATA_VENCIMENTO_CARTAO, ""}});
}

bool TFrmCnc_Trn::ValidaCamposForm() {
  if (PeloDocumento()) ExigeSenha();
  return TFrmCncDocumento_Trn::ValidaCamposForm();
}
int TFrmCnc_Trn::VerificaAutorizaTransacao() {
  TrataTipoEntradaCartaoCPF();  // only now: the PIN is made for the number of a typed card
  GravaCartaoDoForm();
  return TFrmCncDocumento_Trn::VerificaAutorizaTransacao();
}

// ---- edits

void EsqueceListaDeEAN() {
  if (ItensNoCampo(DORSEL_CODIGO_EAN) > 1 || ListaInterrompida(DORSEL_CODIGO_EAN)) Limpa({DORSEL_CODIGO_EAN});
}
bool EditEAN::Confere(modelo::TFrmMod& form) {
  if (Valor().size() < 12) return Recusa(form, 1843, bxInfo);
  return aceitaZeros || Numero(Valor(), 0) > 0 || Recusa(form, 1843);
}

bool EditCartao::Valida(modelo::TFrmMod& form) {
  if (Text().empty()) return form.Recusa(vazio, *this);
  return Text().size() >= minimo || form.Recusa(317, *this);
}

}  // namespace gift
