// The confirm road of every card transaction of this module, and its PIN.
#include "modules/generic/generico.h"

namespace generico {

TFrmTrn_Mod::TFrmTrn_Mod() {
  lbTitulo.Caption = "FORMULÁRIO PADRÃO PARA CAPTURA DE DADOS"_w;
  edValor.zero = 0;  // some functions have an amount of 0,00
}
void TFrmTrn_Mod::FormShow() {
  constexpr int kRegistroPinpad = 207;
  VerificaEnvioEstatisticaPinpad(*this, kRegistroPinpad);
  modelo::TFrmTrn_Mod<TFrmMod>::FormShow();
}

// A sale that the POS asks for under a special code, such as the payment of a booklet, says so to the host: only then
// may the POS hear that it was one. Any other must not.
bool TFrmTrn_Mod::GravaCamposKalvor() {
  if (!modelo::TFrmTrn_Mod<TFrmMod>::GravaCamposKalvor()) return false;
  auto especial = LeCampo(DORSEL_TRATAMENTO_ESPECIAL);
  bool pedida = !especial.empty() && VerificaServico4(especial), carne = LeCampo(KALVOR_TIPO_FUNCAO) == "97";
  bool venda = NumeroDe(KALVOR_FUNCAO) == kPedidoVenda && MensagemTem(KALVOR_TIPO_TRANSACAO);
  if (venda && carne) return Grava(DORSEL_TRATAMENTO_ESPECIAL_UTILIZADO, "1");  // its menu has written the code
  if (venda && pedida) return Grava({{DORSEL_TRATAMENTO_ESPECIAL_UTILIZADO, "1"}, {KALVOR_TIPO_TRANSACAO, especial}});
  Limpa({KALVOR_TIPO_TRANSACAO});
  return true;
}

void TFrmTrn_Mod::Estrada() {
  VerificaMontaDadosRealizaBaixaTecnica(*this);
  if (!CriptografaDadosPrefixoBLCRP()) {
    ModalResult = mrCancel;
    return;
  }
  if (!ValidaCamposForm() || !VerificaTrataCamposPerguntas(*this, std::string(1, '\0')) || !ProcessaCartao()) return;
  EnviaCartao();
  if (!VerificaReferida()) return;
  TrataVendaAprovada();
  MostraServicoFinaliza(2398);
  TrataRespostaTransacao();
  TrataServicoQ_008_ValorAprovado();
  FinalizaChip();
}

void TFrmTrn_Mod::TrataVendaAprovada() {
  if (Resultado() != 0) return;
  if (modulo.NumeroViasCupom > 0 && NumeroDe(KALVOR_QTD_SERVICO_I) > 0)
    KalvorSetaViasCupomModulo(modulo.NumeroViasCupom);
  TrataServicoA();
}

void TFrmTrn_Mod::EstradaCurta() {
  if (!PreparaCartao()) return;
  EnviaCartao();
  if (!VerificaReferida()) return;
  TrataVendaAprovada();
  if (auto texto = LeCampo(KALVOR_SERVICO_FINALIZA).substr(0, 32); !texto.empty()) {
    lbMensagem.Caption = RetornaMensagemTrivoDefault();
    ExibeMsgPinpad(texto);
    Caixa(Msg(1469));
  }
  FinalizaChip();
}

void TFrmTrn_Mod::EstradaSmartNet() {
  constexpr TDescritorTransacao TrnFinalizaPagamento_CancelamentoPagamento_SmartNet{240, MERCADORIA,
      {{KALVOR_REDE_DESTINO, ""}, KALVOR_HORA_ADM, KALVOR_INDICADOR_TRANSACAO, KALVOR_SUBFUNCAO,
          KALVOR_VERSAO_VALORES_RECARGA, KALVOR_DADOS_CHIP_INDICADOR, KALVOR_PERGUNTAS}};
  if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
  if (EnviaCartao() != 0) return void(Encerra());
  if (LerCartaoSmartNet(lbTitulo.Caption) != 0) {
    if (Resultado() == 0) PresetaRecusa(2071);  // it gave no reason, and the query's approval still stands
    return void(Encerra());
  }
  pDescritorTrn = TrnFinalizaPagamento_CancelamentoPagamento_SmartNet;
  VerificaAutorizaTransacao();
  MostraServicoFinaliza(2398);
  Encerra();
}

int TFrmCnc_Trn::VerificaAutorizaTransacao() {
  TrataTipoEntradaCartaoCPF();
  return TFrmCncDocumento_Trn::VerificaAutorizaTransacao();
}

// ---- the PIN

static bool CapturaSenha(modelo::TFrmMod& form) {
  auto& modulo = Estado<TGenericoMain>();
  auto prefixo = VerificaServico5String("CRYPTOBIN:"), cartao = LeCampo(KALVOR_CARTAO);
  bool reescreve = NumeroDe(KALVOR_REDE_DESTINO) == 17 && !prefixo.empty() && cartao.size() > 2;
  if (reescreve && cartao != modulo.cartaoDaSenha) {  // once: the operator may confirm again
    modulo.cartaoDaSenha = prefixo + cartao.substr(0, cartao.size() - 2);
    Grava(KALVOR_CARTAO, modulo.cartaoDaSenha);
  }
  if (form.bCapturaSenha) GravaAudit(0, "Captura Senha");
  bool capturada = form.modelo::TFrmMod::VerificaCapturaSenha();
  if (!capturada) GravaAudit(0, "Erro Captura Senha");
  if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "22") Grava(KALVOR_TIPO_OPERACAO_CARTAO, "1");
  return capturada;
}
bool TFrmMod::VerificaCapturaSenha() { return CapturaSenha(*this); }
bool TFrmMod_Cons::VerificaCapturaSenha() { return CapturaSenha(*this); }

}  // namespace generico
