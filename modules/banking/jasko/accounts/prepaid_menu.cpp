// The operations of the prepaid card, step by step.
#include "modules/banking/jasko/accounts/prepaid.h"

namespace jasko {

namespace {
struct TFrmCartaoPrePagoGrupo7_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto& habilitadas = modulo.h[ServicoHzinho_41_ConsultaSubFuncoesHabilitadasCartaoPrePago];
    lbTitulo.Caption = "Transação de Cartão Pré-Pago"_w;
    pedido = "Selecione o tipo de pagamento";
    opcoes = {{"Saque", [this] { Saque(), EncerraServico(this); }, habilitadas.Sim(26)},
        {"Depósito"_w, [this] { Deposito(), EncerraServico(this); }, habilitadas.Sim(27)},
        {"Saldo", [this] { Consulta_Saldo_Cartao_PrePago_Jasko(*this); }, habilitadas.Sim(28)},
        {"Extrato", FrmCnsExtratoCrtPrePago, habilitadas.Sim(29)},
        {"Transferência"_w, [this] { Transferencia(), EncerraServico(this); }, habilitadas.Sim(30)}};
  }

  void Saque() {
    if (!ColetaValorECliente(kSaquePrePago)) return;
    if (!PeloCelular() ||
        (VerificaIdentificacaoClienteSaqueCartaoPrePago(*this) && TrataConfirmacaoProprietarioCartaoPrePago()))
      FrmMod_SaqueCartaoPrePago(this);
  }
  void Deposito() {
    if (!ColetaValorECliente(kDepositoNoPrePago) || !ColetaCPFCartaoPrePago() ||
        !VerificaIdentificacaoClienteDepositoTransfCartaoPrePago(*this) || !TrataConfirmacaoProprietarioCartaoPrePago())
      return;
    ImprimeConsultaCartaoPrePago(kTituloDeposito);
    Deposito_Cartao_PrePago_Jasko(*this);
  }
  void Transferencia() {
    if (!ColetaValorECliente(kTransferenciaPrePago) || !ColetaDadosCartaoSenhaTransferenciaCartaoPrePago() ||
        !VerificaIdentificacaoClienteTransferenciaCartaoPrePago(*this) || !TrataConfirmacaoProprietarioCartaoPrePago())
      return;
    ImprimeConsultaCartaoPrePago(kTituloTransferencia);
    Transferencia_Cartao_PrePago_Jasko(*this);
  }

  bool ColetaValorECliente(OperacaoPrePago operacao) {
    Grava(KALVOR_TIPO_CARGA, operacao);
    return ColetaValorCartaoPrePago() && ColetaDadosCartaoCelularCartaoPrePago(*this);
  }
  bool ColetaValorCartaoPrePago() {
    Audita("Entrou: ColetaValorCartaoPrePago.");
    if (FrmColetaValor() != mrOk) return Audita("Saiu Erro: ColetaValorCartaoPrePago.", false);
    if (NumeroDe(KALVOR_DADOS_CAPTURADOS, -1) == 0) return Audita("Saiu: ColetaValorCartaoPrePago.");
    ModalResult = mrOk;
    return Audita("Erro: Função Confirma Valor Pinpad ."_w, false);
  }
  bool ColetaDadosCartaoSenhaTransferenciaCartaoPrePago() {  // the card that pays
    Audita("Entrou: ColetaDadosCartaoSenhaTransferenciaCartaoPrePago .");
    KeepFields destino{KALVOR_ID_CLIENTE_CARTAO, KALVOR_CARTAO_IDENTIFICACAO};  // a card query uses these fields too
    Limpa({KALVOR_CARTAO, KALVOR_ID_CLIENTE_CARTAO, KALVOR_CARTAO_IDENTIFICACAO});
    modulo.serie.TrataGravacao_SEQ_CB();
    if (LeAnalisaCartaoCB(kCartaoPrePago, lbMensagem)) return true;  // the query that follows takes its PIN
    destino.Forget();
    return false;
  }
};
}  // namespace
int FrmCartaoPrePagoGrupo7_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCartaoPrePagoGrupo7_Mnu>(chamador); }

}  // namespace jasko
