// Fleet cards: a debit sale with the products that the card may buy, and the network's list of products.
#include "modules/acquirers/marlo/messages.h"

namespace marlo {

constexpr TDescritorTransacao TrnDebitoVistaFuelCtrl{32, MERCADORIA, TrnDebito,
    {"FUELCTRL:1", kIdentificacao, kTrilhas, {KALVOR_RESPOSTA_PERGUNTAS, "PRODX:"}, kContactless, kChip}};

struct TFrmVisFuelCtrl_Deb : TFrmTrn_Mod {
  TFrmVisFuelCtrl_Deb() {
    lbTitulo.Caption = "VOUCHER FROTA";
    pDescritorTrn = TrnDebitoVistaFuelCtrl;
    modulo.fechaCom10269 = false;
  }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() && Grava({{KALVOR_REDE_DESTINO, "0005"}, {KALVOR_TIPO_FUNCAO, "1"}});
  }
  void Estrada() override {  // these cards have a stripe: there is no chip step
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    auto& compra = Estado<TMarloMain>().compra;
    if (!compra.EscolheComPerguntas(lbTitulo.Caption, 2)) return void(Encerra());
    if (!compra.Cobra(&edValor)) return void(Encerra(1590));
    if (VerificaCapturaSenha() && VerificaObtemDadosEmv()) VerificaAutorizaTransacao();
    Encerra();
  }
};
int FrmVisFuelCtrl_Deb(Form* chamador) { return CriaExecutaForm<TFrmVisFuelCtrl_Deb>(chamador); }

constexpr TDescritorTransacao TrnObtemListaProdutos{
    23, CONSULTA, {"0005", KALVOR_HORA_ADM, "", "", "FUELCTRL:1", {KALVOR_CONTINUA_TRN, "CONT:"}}};

struct TFrmObtemListaProduto : TFrmAdc_Mod<TFrmTrn_Mod> {
  TFrmObtemListaProduto() {
    lbTitulo.Caption = Msg(1343);
    pDescritorTrn = TrnObtemListaProdutos;
  }
  void Estrada() override {
    ProdutosDoHost lista;
    if (lista.Carrega(*this, [&] { return lista.LePRODX(); })) Grava(DORSEL_MENSAGEM_OPERADOR, Msg(1647));
    lista.GravaPRODX(false);
    Encerra();
  }
};
int FrmObtemListaProduto(Form* chamador) { return CriaExecutaForm<TFrmObtemListaProduto>(chamador); }

}  // namespace marlo
