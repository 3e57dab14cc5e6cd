#include "client/menus/cpf_form.h"

#include "client/entry_form.h"

namespace client {

namespace {

struct TFrmEntradaDadosTEF : TFrmEntrada {
  Label lbCPF{pnCaptura, "CPF :"};
  MaskEdit edCPFCGC{pnCaptura, CPF, Msg(11), PermiteNumerico_BS_Enter};

  TFrmEntradaDadosTEF() { lbTitulo.Caption = Msg(956); }
  void FormShow() override {
    Preenche(edCPFCGC, LeCampo(DORSEL_CPF_CNPJ));
    TFrmEntrada::FormShow();
  }
  void btConfirmaClick() override {
    auto documento = RemoveFormato(edCPFCGC.Text());
    if (!VerificaCPF(documento)) {
      if (!edCPFCGC.SetFocus()) SelectFirst();
      return;
    }
    Limpa({KALVOR_DATA_VENCIMENTO_CARTAO});
    Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "2"}, {KALVOR_CARTAO, documento}});
    ModalResult = mrOk;
  }
};

}  // namespace

bool CapturaCPF() { return CreateForm<TFrmEntradaDadosTEF>()->ShowModal() == mrOk; }

}  // namespace client
