// The messages that end an operation of the prepaid card.
#include "modules/banking/jasko/accounts/prepaid.h"

namespace jasko {

// ---- balance, deposit and transfer, which the operator only waits for

namespace {
bool GravaOperacao(const char* subfuncao) {
  return Grava({{KALVOR_GRUPO_PAGAMENTO, "7"}, {KALVOR_REDE_DESTINO, kRedeDoPinpadCB}, {KALVOR_SUBFUNCAO, subfuncao}});
}

struct TFrmCnsCartaoPrePago : TFrmMod {
  Label lbAlerta{pnCorpo, "Aguarde... Consultando Saldo Cartão Pré-Pago"_w};

  void Executa() {  // the POS has its answer afterwards
    Define("Consulta Saldo Cartão Pré-Pago"_w, TrnConsultaSaldoCartaoPrePago, "12");
    lbAlerta.Large = true;
    Show();
    if (LeCartaoDoBanco(kCartaoPrePago) && VerificaProcessaCartao() && VerificaCapturaSenha() &&
        VerificaObtemDadosEmv() && GravaOperacao("12"))
      EnviaEEncerra();
  }
};
struct TFrmDepCartaoPrePago : TFrmEspera {
  TFrmDepCartaoPrePago() : TFrmEspera(TrnDepositoCartaoPrePago, kTituloDeposito, kAguardeDeposito) {}
  bool InicializaTransacaoConsulta() override { return GravaOperacao("15"); }
};
struct TFrmTransfCartaoPrePago : TFrmConfirma {  // by itself. Its fields, PIN and chip data are those of the query
  Label lbAlerta{pnCaptura, "Aguarde... Executando Transferência Cartão Pré-Pago"_w};

  TFrmTransfCartaoPrePago() {
    Define(kTituloTransferencia, TrnTransferenciaCartaoPrePago, "17");
    lbAlerta.Large = true;
  }
  void Estrada() override {
    if (GravaOperacao("17")) EnviaEEncerra();
  }
};
}  // namespace

void Consulta_Saldo_Cartao_PrePago_Jasko(TFrmMod& menu) {
  CreateForm<TFrmCnsCartaoPrePago>()->Executa();
  menu.ModalResult = mrOk;
}
void Deposito_Cartao_PrePago_Jasko(TFrmMod& menu) { Realiza_Consulta<TFrmDepCartaoPrePago>(), menu.Encerra(); }
void Transferencia_Cartao_PrePago_Jasko(TFrmMod& menu) {
  CriaExecutaFormCom<TFrmTransfCartaoPrePago>(&menu, [&](auto& form) { form.iDPCHIP = menu.iDPCHIP; });
}

// ---- the statement

namespace {
struct TFrmCnsExtratoCrtPrePago : TFrmConfirma {
  DataDoExtrato edDataInicial{DORSEL_DATA_INICIAL, pnCaptura, "Data Inicial:", "Forneça a Data da Entrada."_w};
  DataDoExtrato edDataFinal{DORSEL_DATA_FINAL, pnCaptura, "Data Final:", "Forneça a Data da Saída."_w};

  TFrmCnsExtratoCrtPrePago() {
    Define("Consulta Extrato do Cartão Pré-Pago"_w, TrnConsultaExtratoCartaoPrePago, "13");
    edDataInicial.doPos = edDataFinal.doPos = true;
  }
  void Estrada() override {
    if (ValidaCamposForm() && LeCartaoDoBanco(kCartaoPrePago) && ProcessaCartao()) EnviaEEncerra();
  }
};

// ---- the withdrawal

// By mobile number the token stands in the card's place, and the pinpad's number is left out.
constexpr auto TrnSaquePeloCelular = kTransacaoNaRede + Linhas({kValor, KALVOR_TIPO_OPERACAO_CARTAO}) + kCartaoComSenha;
constexpr auto TrnSaqueCartaoPrePago = TrnSaquePeloCelular + Linhas({kNSPIN});

struct TFrmMod_SaqueCartaoPrePago : TFrmTrn_Mod {
  TFrmMod_SaqueCartaoPrePago() {
    Define("Saque com Cartão Pré-Pago"_w, PeloCelular() ? TrnSaquePeloCelular : TrnSaqueCartaoPrePago, "11");
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    PresetaRecusa();
    Audita("Saque -> TrataConfirmacaoValorValidacaoSenhaToken");
    if (PeloCelular() ? ValidaSenhaTokenCartao() : VerificaProcessaCartao() && VerificaCapturaSenha()) EnviaEEncerra();
    FechaPinpadCBAberto();
  }
  bool ValidaSenhaTokenCartao() {
    auto CapturaSenhaCB = [this](const std::string& pedido) {
      return LeSenhaDoBanco({.operacaoSemCartao = kCartaoPrePago, .aviso = pedido});
    };
    Audita("Saque -> Digitação Senha e Token"_w);
    Audita("Saque -> ValidaSenhaTokenCartao Senha");
    Grava(
        {{KALVOR_TIPO_OPERACAO_CARTAO, "2"}, {KALVOR_CARTAO, modulo.h[ServicoHzinho_40_ConsultaCartaoPrePago](1, 16)}});
    if (!CapturaSenhaCB("Digite a senha")) return false;
    auto senha = LeSegredo(KALVOR_BLOCO_SENHA);
    Audita("Saque -> ValidaSenhaTokenCartao Token");
    if (!CapturaSenhaCB("Digite o código (6 dígitos) recebido no celular"_w)) return false;
    return Grava(KALVOR_CARTAO, LeSegredo(KALVOR_BLOCO_SENHA)) && Grava(KALVOR_BLOCO_SENHA, senha);
  }
};
}  // namespace
int FrmCnsExtratoCrtPrePago(Form* chamador) { return CriaExecutaForm<TFrmCnsExtratoCrtPrePago>(chamador); }
int FrmMod_SaqueCartaoPrePago(Form* chamador) { return CriaExecutaForm<TFrmMod_SaqueCartaoPrePago>(chamador); }

}  // namespace jasko
