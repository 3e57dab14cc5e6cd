// The payment of the card's invoice and its cancellation. The invoice is found by the card or by its bar code.
#include "modules/privatelabel/quimbo/quimbo.h"
#include "modules/privatelabel/template/cancellation.h"
#include "modules/templates/barcode_entry.h"

namespace quimbo {

constexpr auto kRede = "0115";

constexpr TDescritorTransacao TrnPagamentoFatura{64, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "115", {DORSEL_VALOR_TOTAL, 4}, {KALVOR_TEXTO_MODULO, Vez(kTipoEntrada)},
        KALVOR_CARTAO}};
constexpr TDescritorTransacao TrnCancPagamentoFatura{
    65, CANCELAMENTO, TrnPagamentoFatura, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

template <class Trn>
class Fatura : public Trn {
 protected:
  Fatura(char leitura, char digitado, int legenda)
      : documento(this->pnCaptura, {leitura, digitado, '1'}, Msg(legenda)), leitura_(leitura) {}

  void Estrada() override {
    KeepFields doMenu{KALVOR_CARTAO};  // its other options are for that card
    if (documento.PeloCartao() && !LeCartaoDaRede(&this->lbMensagem, {.titulo = Msg(1195)}))
      return void(this->ModalResult = mrCancel);
    doMenu.Forget();
    Trn::Estrada();
  }
  bool ValidaCamposForm() override {
    if (!Trn::ValidaCamposForm()) return false;
    bool conhecido =
        documento.PeloCartao() || documento.Digitado() || documento.edTpEntrada.Text() == std::string{leitura_};
    return conhecido || this->Reabre(277, documento.edTpEntrada);  // the POS may have sent any
  }
  // `tipo` is the host's code for the way in which the bar code was given.
  bool GravaFatura(const char* tipo, const std::string& codigoBarras) {
    if (!documento.PeloCartao())
      return Grava(KALVOR_TEXTO_MODULO, tipo, kTipoEntrada) && Grava(KALVOR_CARTAO, codigoBarras);
    return Grava(KALVOR_TEXTO_MODULO, Trecho(Trim(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO)), 1, 1), kTipoEntrada);
  }

  CodigoBarras documento;

 private:
  const char leitura_;
};

struct TFrmPag_Trn : Fatura<privatelabel::TFrmTrn_Mod> {
  TFrmPag_Trn() : Fatura('2', '3', 1197) {
    lbTitulo.Caption = Msg(474);
    pDescritorTrn = TrnPagamentoFatura;
    documento.edTpEntrada.Hint = Msg(97);
  }
  bool GravaCamposKalvor() override {
    if (LeCampo(KALVOR_REDE_DESTINO).empty()) Grava(KALVOR_REDE_DESTINO, kRede);  // no card has named it
    return Fatura::GravaCamposKalvor() && GravaFatura(documento.Digitado() ? "4" : "3", documento.EdDoc.Text());
  }
};
int FrmPag_Trn(Form* chamador) { return CriaExecutaForm<TFrmPag_Trn>(chamador); }

struct TFrmFat_Cnc : Fatura<privatelabel::TFrmCnc_Trn<>> {
  TFrmFat_Cnc() : Fatura(0, '2', 1218) {
    lbTitulo.Caption = "Quimbo " + Msg(471);
    pDescritorTrn = TrnCancPagamentoFatura;
    edDtTransacao.Hint = Msg(1034);
    bCapturaSenha = true;
  }
  bool GravaCamposKalvor() override {
    Grava(KALVOR_REDE_DESTINO, kRede);
    return Fatura::GravaCamposKalvor() && GravaFatura("2", Trecho(documento.EdDoc.Text(), 1, 140));
  }
};
int FrmFat_Cnc(Form* chamador) { return CriaExecutaForm<TFrmFat_Cnc>(chamador); }

}  // namespace quimbo
