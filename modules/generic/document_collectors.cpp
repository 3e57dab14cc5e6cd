// Ask for the customer's CPF or CNPJ, in place of a card or besides one.
#include "modules/generic/generico.h"

namespace generico {

struct TFrmColetaCampoCPF_CNPJ_Mod : TFrmColetaCampo_Mod<TFrmMod> {
  Label lbCPFCGC{pnCaptura, Msg(578)};
  EditDocumento edCPFCGC{pnCaptura, PeloDocumento() ? CPF : CNPJ};
};

struct TFrmColetaCampoCPF_CNPJ_FP : TFrmColetaCampoCPF_CNPJ_Mod {
  TFrmColetaCampoCPF_CNPJ_FP() { lbTitulo.Caption = Msg(423); }
  void IniciaCamposForm() override {}  // it stands for the card: that of the POS is not taken
  bool GravaCamposKalvor() override {
    Limpa({KALVOR_DATA_VENCIMENTO_CARTAO});
    return Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "2"}, {KALVOR_CARTAO, edCPFCGC.Valor()}});
  }
};
bool FrmColetaCampoCPF_CNPJ_FP() { return Confirmada<TFrmColetaCampoCPF_CNPJ_FP>(); }

struct TFrmColetaCampoCPF : TFrmColetaCampoCPF_CNPJ_Mod {
  TFrmColetaCampoCPF() {
    lbTitulo.Caption = Msg(2202);
    lbCPFCGC.Caption = Msg(589);
    edCPFCGC.SetMask(CPF);
  }
  void IniciaCamposForm() override {
    Grava(DORSEL_IDENTIFICADO_POR_DOCUMENTO, "1");
    Preenche(edCPFCGC, RemoveFormato(LeCampo(DORSEL_CPF_CNPJ)));
  }
  bool GravaCamposKalvor() override { return Grava({{DORSEL_CPF_CNPJ, edCPFCGC.Valor()}, {DORSEL_TIPO_PESSOA, "F"}}); }
};
bool FrmColetaCampoCPF() { return Confirmada<TFrmColetaCampoCPF>(); }

struct TFrmColetaCampoCPF_Telefone : TFrmColetaCampoCPF {  // takes any document
  Label lbDDD{pnCaptura, "DDD:"};
  Edit edDDD{pnCaptura, 2, Msg(12), PermiteNumerico_BS_Enter};
  Label lbTelefone{pnCaptura, "Telefone:"};
  MaskEdit edTelefone{pnCaptura, "99999\\-9999;0;_", Msg(13), PermiteNumerico_BS_Enter};

  void IniciaCamposForm() override {
    TFrmColetaCampoCPF::IniciaCamposForm();
    Preenche(edDDD, RemoveFormato(LeCampo(DORSEL_DDD)));
    Preenche(edTelefone, RemoveFormato(LeCampo(DORSEL_TELEFONE)));
  }
  bool ValidaCamposForm() override {
    if (edDDD.Text().size() < 2) return Reabre(247, edDDD, bxWarning);
    return RemoveFormato(edTelefone.Text()).size() >= 9 || Reabre(836, edTelefone, bxWarning);
  }
  bool GravaCamposKalvor() override {
    return Grava(
        {{DORSEL_CPF_CNPJ, edCPFCGC.Valor()}, {DORSEL_TELEFONE, edDDD.Text() + RemoveFormato(edTelefone.Text())}});
  }
};
bool FrmColetaCampoCPF_Telefone() { return Confirmada<TFrmColetaCampoCPF_Telefone>(); }

}  // namespace generico
