// The basket of services that goes with an account: the query, the choice of one, and its change.
#include "modules/banking/jasko/account_controls.h"
#include "modules/banking/jasko/account_messages.h"

namespace jasko {

namespace {
struct TFrmCnsCstSrv : TFrmEspera {
  TFrmCnsCstSrv()
      : TFrmEspera(
            TrnConsultaCestaServicos, "Consulta Cesta de Serviços"_w, "Aguarde... Consultando Cesta de Serviços"_w) {}
  bool InicializaTransacaoConsulta() override { return Grava({{KALVOR_REDE_DESTINO, ""}, {KALVOR_SUBFUNCAO, "11"}}); }
};

struct TFrmProduto : TFrmConfirma {  // its result is the number of the product
  Label LbProduto{pnCaptura};
  ComboBox cbProduto{pnCaptura};
  std::string sMensagemOperador;

  TFrmProduto() { btRetorna.Caption = "&9 - Cancela"; }
  void IniciaCamposForm() override { cbProduto.Hint = sMensagemOperador + " " + Msg(1075); }
  void Estrada() override {
    if (cbProduto.Chosen() || Recusa(sMensagemOperador, cbProduto, bxInfo)) ModalResult = cbProduto.Chosen()->Value;
  }
  void btRetornaClick() override { ModalResult = -1; }

  bool Escolhe() {
    return VerificaTrataPrefixoMenu(*this, cbProduto, sMensagemOperador, LbProduto.Caption, lbTitulo.Caption);
  }
};
}  // namespace

static bool QuerAlterar() {
  auto atual = Trim(CopiaSubStringDelimitador(VerificaServico5String("PRODX:"), "dHost=", ","));
  return MsgBox("Cesta atual:\r\n" + atual + "\r\n\r\nAlterar ?", "Alt. Cesta Serviços"_w, bxYesNo) == mrYes;
}

bool TFrmMod::VerificaRealizaConsultaCestaServicos(char tipo) {
  if (LeCampo(KALVOR_DADO_DA_MENSAGEM, 1) != "F") return true;
  Grava(KALVOR_TIPO_EXTRATO, tipo);
  bool contaNova = tipo == '1';
  if (contaNova && (modulo.h[ServicoHzinho_25_InformacaoModoTransacao].Numero(61, 63) & 3) == 0) return true;
  KeepFields conta({KALVOR_CLIENTE_DA_CONTA});
  if (contaNova) Limpa({KALVOR_CLIENTE_DA_CONTA});  // the host does not know it yet
  auto temCesta = [] { return !LeCampo(KALVOR_PRODUTO_MENU).empty() || PresetaRecusa(1593); };  // or what would change?
  if (Realiza_Consulta<TFrmCnsCstSrv>() && (contaNova || QuerAlterar()) && CreateForm<TFrmProduto>()->Escolhe() &&
      (contaNova || temCesta()))
    return true;
  conta.Forget();  // the answer wipes it
  return Encerra();
}

namespace {
struct TFrmAltCstSrv : EsperaOperador<TFrmConfirma> {
  DadosDaConta conta{pnCaptura};

  TFrmAltCstSrv() {
    Define("MANUTENÇÃO DE CESTA DE SERVIÇOS"_w, TrnAlteracaoCestaServicos, "21");
    btRetorna.Caption = "&9 - Cancela";
  }
  bool GravaCamposKalvor() override {
    return TFrmConfirma::GravaCamposKalvor() && GravaDado(0, "") && GravaDado(1, "F") &&
           Grava(KALVOR_CLIENTE_DA_CONTA, conta.Texto());
  }

  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaRealizaConsultaCestaServicos('2')) return;
    if (LeCartao() && ProcessaCartao()) EnviaEEncerra();
  }
  bool LeCartao() {
    KeepFields escolhida{
        KALVOR_PRODUTO_MENU};  // a card query has products of its own, and would send the basket as one
    Limpa({KALVOR_PRODUTO_MENU});
    modulo.h.RecuperaDPCHIP();
    modulo.h.RecuperaRede(ServicoHzinho_Informacoes_Gerais_CB);
    Grava(KALVOR_GRUPO_CARTAO, "1");
    return LeCartaoDoBanco(kCestaServicos);
  }
};
}  // namespace
int FrmAltCstSrv(Form* chamador) { return CriaExecutaForm<TFrmAltCstSrv>(chamador); }

}  // namespace jasko
