// Loads a prepaid card, and asks for its balance.
#include "modules/generic/services/loyalty.h"

namespace generico {

constexpr auto TrnCargaPrePago = ComDadosDoCartao({240, INTEIRO,
    TrnDoCartao("1", "01", {DORSEL_VALOR_TOTAL, KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, kCPFDoCliente})});
constexpr auto TrnCargaPrePagoTaxa = ComDadosDoCartao(
    {240, INTEIRO, TrnDoCartao("1", "01", {{DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA, KALVOR_TAXA_SERVICO})});
constexpr TDescritorTransacao TrnConsultaPrePago{
    240, SEM_VALOR, TrnDoCartao("1", "21", {KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, kCPFDoCliente})};

struct TFrmCarga_PrePago : TFrmCartaoPrePago_Trn {
  Label lbTaxaServico{pnCaptura, "Taxa de Serviço:"_w};
  EditValor edTaxaServico{pnCaptura, 9, Msg(27)};

  TFrmCarga_PrePago() : TFrmCartaoPrePago_Trn(Msg(1382), CargaComTaxa() ? TrnCargaPrePagoTaxa : TrnCargaPrePago) {
    edTaxaServico.Visible = CargaComTaxa();
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return void(Encerra(792));
    if (!VerificaCapturaSenha()) return;
    if (auto taxa = edTaxaServico.Centavos(); edTaxaServico.Visible)
      campos = {{KALVOR_REDE_DESTINO, kRedeComTaxa}, {DORSEL_VALOR_JUROS, taxa}, {DORSEL_VALOR_TARIFA, taxa},
          {KALVOR_TAXA_SERVICO, taxa.empty() ? "" : "VLRADD:" + taxa}};
    bool aprovada = VerificaAutorizaTransacao() == 0;
    ExibeMsgPinpad(Msg(1091));
    if (auto oferta = LeCampo(KALVOR_SERVICO_UPSELL); aprovada && !oferta.empty()) Grava(DORSEL_DADOS_UPSELL, oferta);
    Encerra();
  }
};
int FrmCarga_PrePago(Form* chamador) { return CriaExecutaForm<TFrmCarga_PrePago>(chamador); }

struct TFrmConsulta_PrePago : TFrmCartaoPrePago_Trn {
  AlertaConsulta lbAlerta{pnCaptura};
  TFrmConsulta_PrePago() : TFrmCartaoPrePago_Trn(Msg(1183), TrnConsultaPrePago) { edValor.Visible = false; }
};
int FrmConsulta_PrePago(Form* chamador) { return CriaExecutaForm<TFrmConsulta_PrePago>(chamador); }

}  // namespace generico
