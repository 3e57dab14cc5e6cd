// Validates a OneBox card for an event.
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnValidaCartaoOneBox{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_FUNCAO, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_VALIDACAO_CARTAO,
        KALVOR_VALIDACAO_NASCIMENTO, KALVOR_VALIDACAO_EVENTO, KALVOR_VALIDACAO_DATA_EVENTO,
        KALVOR_VALIDACAO_CNPJ_PROMOTOR}};

struct TFrmValidaCartaoOneBox : TFrmConfirma<TFrmMod> {
  Label lbNumeroCarteira{pnCaptura, "Número da Carteira:"_w};
  Ligado<Edit> edNumeroCarteira{KALVOR_VALIDACAO_CARTAO, pnCaptura, 99};
  Label lbDtNasc{pnCaptura, "Data Nasc.:"};
  Ligado<MaskEdit> edDtNascimento{KALVOR_VALIDACAO_NASCIMENTO, pnCaptura, DATA};
  Label lbEvento{pnCaptura, "Evento:"};
  Ligado<Edit> edEvento{KALVOR_VALIDACAO_EVENTO, pnCaptura, 40};
  Label lbDtEvento{pnCaptura, "Data Evento:"};
  Ligado<MaskEdit> edDtEvento{KALVOR_VALIDACAO_DATA_EVENTO, pnCaptura, DATA};
  Label lbCNPJPromotor{pnCaptura, "CNPJ do Promotor:"};
  Ligado<MaskEdit> edCNPJPromotor{KALVOR_VALIDACAO_CNPJ_PROMOTOR, pnCaptura, CNPJ};
  const bool lido = LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "1";

  TFrmValidaCartaoOneBox() {
    lbTitulo.Caption = Msg(1044);
    pDescritorTrn = TrnValidaCartaoOneBox;
    bCapturaSenha = edCNPJPromotor.Enabled = false;
    edNumeroCarteira.Visible = edDtNascimento.Visible = !lido;
  }
  void IniciaCamposForm() override {
    edCNPJPromotor.SetText(LeCampo(DORSEL_CNPJ_PROMOTOR).substr(0, 14));
    edEvento.SetText(LeCampo(DORSEL_EVENTO));
    edDtEvento.SetText(DataNaTela(RemoveFormato(LeCampo(DORSEL_DATA_EVENTO))));
  }
  bool GravaCamposKalvor() override {
    if (lido) Grava(KALVOR_VALIDACAO_CARTAO, LeCampo(KALVOR_CARTAO));
    return TFrmConfirma::GravaCamposKalvor() && Grava({{KALVOR_REDE_DESTINO, "275"}, {KALVOR_TIPO_FUNCAO, "41"}});
  }
};

struct TFrmMnuTipoCartaoOneBox : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2484);
    pedido.clear();
    opcoes = {{Msg(360), [this] { CarregaFrmValidacao(LerCartao(Msg(1044), false) == 0); }},
        {Msg(361), [this] { CarregaFrmValidacao(Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2")); }}};
  }
  void CarregaFrmValidacao(bool comCartao) {
    if (!comCartao) return;
    CriaExecutaForm<TFrmValidaCartaoOneBox>(nullptr);  // answers also when it is given up
    ModalResult = mrOk;
  }
};
int FrmMnuTipoCartaoOneBox(Form* chamador) { return CriaExecutaForm<TFrmMnuTipoCartaoOneBox>(chamador); }

}  // namespace generico
