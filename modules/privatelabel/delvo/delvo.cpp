// Meal and food benefits, found by the customer's mobile telephone.
#include "helpers/card_network/card_network.h"
#include "modules/privatelabel/template/cancellation.h"
#include "modules/privatelabel/template/phone.h"

namespace delvo {
using namespace privatelabel;

constexpr auto kRede = "0140";

struct TDelvoMain : TModulo {
  TDelvoMain() : TModulo("Delvo.bpl", "Delvo - v") {}
};

class TFrmTrn_Mod : public TFrmTelefone_Trn {
 protected:
  TFrmTrn_Mod() : TFrmTelefone_Trn(8) {}
  virtual bool RealizaConsultaBins() { return true; }

  void Estrada() override {
    if (!ValidaCamposForm() || !SolicitaConfirmacaoPinpad() || !RealizaConsultaBins()) return;
    Grava(KALVOR_REDE_DESTINO, kRede);
    if (!GravaCamposKalvor() || !VerificaCapturaSenha()) return;
    VerificaAutorizaTransacao();
    if (auto documento = LeCampo(KALVOR_SERVICO_A_DADOS); !documento.empty()) Grava(DORSEL_NUM_DOCUMENTO, documento);
    Encerra();
  }

 private:
  bool SolicitaConfirmacaoPinpad() {  // false: the form stays for another try
    Mostra(Msg(314));
    int resposta = ObtemConfirmacao(edDDD.Text() + "-" + edNumCelular.Text());
    Mostra(Msg(43));
    if (resposta == 0) return true;
    if (resposta != kClienteRecusou) return Caixa(Formata(Msg(302), {resposta})), false;
    Habilita(true);
    lbMensagem.Caption = Msg(46);
    for (auto* dado : {&edDDD, &edNumCelular})
      if (dado->Enabled) dado->Clear();
    if (!edDDD.SetFocus() && !edNumCelular.SetFocus()) SelectFirst();
    return false;
  }
};

constexpr TDescritorTransacao TrnCompraCredito{240, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, DORSEL_TIPO_BENEFICIO, {DORSEL_DDD, Tam(2), 1, JUNTO},
        DORSEL_TELEFONE, {DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA}};

struct TFrmCpr_Trn : TFrmTrn_Mod {
  Dado edTipoBeneficio{
      pnCaptura, {.campo = DORSEL_TIPO_BENEFICIO,
                     .rotulo = 1113,
                     .dica = 1116,
                     .maximo = 2,
                     .regra = {[](const std::string& tipo) { return tipo == "1" || tipo == "2"; }, 1118},
                     .teclas = So<'1', '2'>}};
  Label lbBeneficios{pnCaptura, Msg(1114)};

  TFrmCpr_Trn() {
    lbTitulo.Caption = Msg(1117);
    edTipoBeneficio.reabre = false;
    pDescritorTrn = TrnCompraCredito;
  }
  bool RealizaConsultaBins() override {
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
    GravaTelefoneComoCartao(kRede, kVendaDebito);
    if (!FazSomenteTrnConsultaBinsRedeDestino(&lbMensagem)) return Encerra();
    AnalisaDadosCartao();  // the pinpad learns the keys for the PIN
    PresetaRecusa();
    return true;
  }
};

constexpr TDescritorTransacao TrnCancelamentoBenefDelvo{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, {DORSEL_DDD, Tam(2), 1, JUNTO}, DORSEL_TELEFONE,
        {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 8}}};

struct TFrmCnc_Trn : privatelabel::TFrmCnc_Trn<TFrmTrn_Mod> {
  TFrmCnc_Trn() {
    lbTitulo.Caption = Msg(1112);
    pDescritorTrn = TrnCancelamentoBenefDelvo;
    edNumDocumento.MaxLength = 12;
  }
};

static void Executa() {
  TDelvoMain modulo;
  auto operacao = NumeroDe(DORSEL_OPERACAO);
  if (operacao != 1 && operacao != 2) return NegaPedido(855);
  operacao == 1 ? CriaExecutaForm<TFrmCpr_Trn>() : CriaExecutaForm<TFrmCnc_Trn>();
}

}  // namespace delvo

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) { delvo::Executa(); }
MODULE_ENTRY void ExecutaVenda(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
