// Settles a road carrier's freight letter with the driver's card, once the quantity that arrived is declared.
#include "modules/generic/services/services.h"

namespace generico {

constexpr TDescritorTransacao TrnQuitacaoCartaFrete{240, INTEIRO, TrnServico,
    {KALVOR_INDICADOR_TRANSACAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, {DORSEL_CODIGO_FRETE, 4},
        {DORSEL_QTD_CHEGADA_FRETE, 4}, kChip}};

struct TFrmQuitCarFrete : TFrmServico_Trn {
  Label lbFreteEletronico{pnCaptura, Msg(2119)};
  Ligado<Edit> edFreteEletronico{{DORSEL_CODIGO_FRETE, 2122}, pnCaptura, 25, Msg(2120), PermiteNumerico_BS_Enter};
  Label lbQuantidadeChegada{pnCaptura, Msg(2118)};
  ValorTransacao edQuantidadeChegada{{DORSEL_QTD_CHEGADA_FRETE, 2121}, pnCaptura, 13, Msg(2121)};

  TFrmQuitCarFrete()
      : TFrmServico(
            Msg(2117), TrnQuitacaoCartaFrete, {{KALVOR_REDE_DESTINO, "0054"}, {KALVOR_INDICADOR_TRANSACAO, "20"}}) {
    edQuantidadeChegada.zero = 2123;
    Limpa({DORSEL_VALOR_ENTRADA_ADM});  // the chip would ask the driver for it on top of the freight
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;  // or the card's query would ask for the amount again
    if (!LeCartaoDaRede(&lbMensagem, {.consulta = kRedeDestino, .tipoVenda = kVendaDebito, .redeEspecial = "2"}))
      return void(Encerra());
    if (!ProcessaCartao()) return;
    EnviaCartao();
    FinalizaChip();
  }
};
int FrmQuitCarFrete(Form* chamador) { return CriaExecutaForm<TFrmQuitCarFrete>(chamador); }

}  // namespace generico
