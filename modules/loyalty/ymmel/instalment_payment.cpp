// An instalment of the shop's card is paid at the counter, or such a payment is cancelled.
#include "modules/loyalty/ymmel/forms.h"

namespace ymmel {
namespace {

constexpr TDescritorTransacao TrnPagtoParcYmmel{64, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_VALOR_TOTAL, DORSEL_TIPO_ENTRADA_PBM,
        KALVOR_DADOS_CAPTURADOS, Digitos(DORSEL_FORMA_PAGAMENTO_FATURA, 2, kFim), "                    "}};
constexpr TDescritorTransacao TrnCancPagtoParcelaYmmel{65, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_VALOR_TOTAL,
        Digitos(DORSEL_TIPO_ENTRADA_PBM, 2, kFim), KALVOR_DADOS_CAPTURADOS, DORSEL_NUM_DOCUMENTO,
        DORSEL_DATA_TRANSACAO}};

struct Conta {  // the customer's account, by the one key that the POS has chosen
  std::optional<Campo<>> edDadosDocumento;
  std::optional<CampoCPF> edCPF;
  std::optional<CampoCartao> edCartao;

  Conta(Panel& painel, int dicaCodigo) {
    switch (NumeroDe(DORSEL_TIPO_ENTRADA_PBM)) {
      case kPorCodigo:
        edDadosDocumento.emplace(
            painel, Regras{.campo = DORSEL_DOCUMENTO, .rotulo = 779, .dica = dicaCodigo, .maximo = 13, .vazio = 846});
        edDadosDocumento->reabre = false;
        break;
      case kPorCPF:
        edCPF.emplace(painel, 67).reabre = false;
        break;
      default:
        edCartao.emplace(painel).regras.vazio = 198;
    }
  }
  bool GravaChave() const {
    Secret chave = edCartao ? edCartao->Cartao() : Secret(edCPF ? edCPF->Valor() : edDadosDocumento->Valor());
    return Grava(KALVOR_DADOS_CAPTURADOS, chave);
  }
};

struct TFrmPagParcCCS_YmmelTrn : TFrmYmmel_TrnMod {
  Conta conta{pnCaptura, 295};
  Lista cbFPPagto{{DORSEL_FORMA_PAGAMENTO_FATURA, 849}, pnCaptura, 587, FormasDePagamento(), 15, 2};

  TFrmPagParcCCS_YmmelTrn() {
    pDescritorTrn = TrnPagtoParcYmmel;
    lbTitulo.Caption = Msg(522);
  }
  void IniciaCamposForm() override {
    TFrmYmmel_TrnMod::IniciaCamposForm();
    cbFPPagto.Visible = !conta.edDadosDocumento;
    auto forma = cbFPPagto.Visible ? NumeroDe(DORSEL_FORMA_PAGAMENTO_FATURA, -1) : 0;  // "5" is "05" too
    cbFPPagto.ItemIndex = forma >= 0 && forma < std::ssize(cbFPPagto.Items) ? int(forma) : -1;
    cbFPPagto.Enabled = forma == -1;
    cbFPPagto.reabre = false;
  }
  bool GravaCamposKalvor() override { return TFrmYmmel_TrnMod::GravaCamposKalvor() && conta.GravaChave(); }
};

struct TFrmPagParcCCS_CncTrn : TFrmCnc_Trn {
  Conta conta{pnCaptura, 264};

  TFrmPagParcCCS_CncTrn() {
    pDescritorTrn = TrnCancPagtoParcelaYmmel;
    lbTitulo.Caption = Msg(519);
  }
  bool GravaCamposKalvor() override { return TFrmCnc_Trn::GravaCamposKalvor() && conta.GravaChave(); }
};

}  // namespace

int FrmPagParcCCS_YmmelTrn(Form* chamador) { return CriaExecutaForm<TFrmPagParcCCS_YmmelTrn>(chamador); }
int FrmPagParcCCS_CncTrn(Form* chamador) { return CriaExecutaForm<TFrmPagParcCCS_CncTrn>(chamador); }

}  // namespace ymmel
