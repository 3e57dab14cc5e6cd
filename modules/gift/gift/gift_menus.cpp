// The operations with a gift card, and their cancellations, as far as host and POS allow them.
#include "helpers/operators/operators.h"
#include "modules/gift/gift/gift.h"

namespace gift {

struct TFrmOperacoes_Mnu : TFrmMnu_Mod {
  // `grupo` names the operation in its message; a POS that has named one gets no other.
  Opcao Operacao(int legenda, const char* grupo, bool permitida, Tela* tela) {
    auto executa = [=, this] { Grava(KALVOR_GRUPO_PAGAMENTO, grupo), tela(this); };
    return {Msg(legenda), executa, permitida && VerificaTipoFuncaoHabilitada(grupo)};
  }
};
template <Tela* Operacao>
static int ComEGift(Form* menu) {
  TrataTipodeOperacaoDigitadaEGIFT();
  return Operacao(menu);
}

static int Recarga(Form* menu) {
  if (!bCapturaSupervisorGift(kRecargaGift))
    NegaPedido(801);
  else if (NumeroDe(KALVOR_REDE_DESTINO) != kZEV || SelecionaFormaPagamentoZEV())
    return FrmRecargaGift(menu);
  return menu->ModalResult = mrOk;
}
static int Saldo(Form* menu) {
  return ValidarOperador(kAdministrador) ? ComEGift<FrmConsultaGift_Trn>(menu) : mrCancel;
}

struct TFrmGift_Mnu : TFrmOperacoes_Mnu {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2011);
    opcoes = {
        Operacao(2012, "3", OperacaoGiftHabilitada(kRecargaGift), Recarga),
        Operacao(2013, "5", OperacaoGiftHabilitada(kSaldoGift), Saldo),
        Operacao(2212, "12", OperacaoGiftHabilitada(kSaqueGift), ComEGift<FrmSaqueGift_Trn>),
        Operacao(343, "20",
            OperacaoGiftHabilitada(kPreAutorizacaoGift) || OperacaoGiftHabilitada(kPreAutorizacaoVirtualGift),
            FrmPreGift_Pre),
        Operacao(344, "21", OperacaoGiftHabilitada(kCapturaGift), FrmCnfGift_Pre),
        Operacao(2443, "31", OperacaoGiftHabilitada(kDevolucaoGift), FrmDevolucaoGift),
    };
  }
};
int FrmGift_Mnu(Form* chamador) { return CriaExecutaForm<TFrmGift_Mnu>(chamador); }

struct TFrmGiftCnc_Mnu : TFrmOperacoes_Mnu {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2015);
    opcoes = {
        Operacao(2012, "4", OperacaoGiftHabilitada(kCancelaRecargaGift), FrmRecargaGift_Cnc),
        Operacao(2016, "2", OperacaoGiftHabilitada(kCancelaCompraGift), ComEGift<FrmVendaGift_Cnc>),
        Operacao(2212, "13", OperacaoGiftHabilitada(kCancelaSaqueGift), FrmSaqueGift_Cnc),
        Operacao(2443, "33", OperacaoGiftHabilitada(kCancelaDevolucaoGift), FrmDevolucao_Cnc),
    };
  }
};
int FrmGiftCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmGiftCnc_Mnu>(chamador); }

}  // namespace gift
