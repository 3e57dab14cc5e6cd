// From an amount on, the Central Bank wants to know whose the money is, and who brings it.
#include <algorithm>

#include "modules/banking/jasko/forms.h"

namespace jasko {

namespace {
struct TFrmColetaDadosBacen : TFrmColetaCampo_Mod {
  enum { kFisica, kJuridica };
  enum { kDiferentes, kIguais };

  Label lbTipoPessoaProprietario{pnCaptura, "Tipo Pessoa Proprietário"_w};
  ComboBox cbTipoPessoaProprietario{pnCaptura, {"Física"_w, "Jurídica"_w},
      "Selecione o tipo de pessoa proprietário "_w + Msg(1075), &TFrmColetaDadosBacen::cbTipoPessoaProprietarioChange};
  Label lbCPFCGCProprietario{pnCaptura, "CPF/CNPJ Proprietario:"};
  MaskEdit edCPFCGCProprietario{pnCaptura, CPF, Msg(11), PermiteNumerico_BS_Enter};
  Label lbTipoPessoaPortador{pnCaptura, "Portador e Proprietário possuem CPFs:"_w};
  ComboBox cbTipoPessoaPortador{pnCaptura, {"Diferentes", "Iguais"}, "Selecione o tipo de CPF do portador " + Msg(1075),
      &TFrmColetaDadosBacen::cbTipoPessoaPortadorChange};
  Label lbCPFCGCPortador{pnCaptura, "CPF do Portador:"};
  MaskEdit edCPFCGCPortador{pnCaptura, CPF, Msg(11), PermiteNumerico_BS_Enter};

  TFrmColetaDadosBacen() {
    lbTitulo.Caption = "Dados do Proprietário e do Portador"_w;
    edCPFCGCProprietario.OnChange = [this] {
      if (Iguais()) edCPFCGCPortador.SetText(edCPFCGCProprietario.Text());
    };
  }
  bool Fisica() const { return cbTipoPessoaProprietario.ItemIndex == kFisica; }
  bool Iguais() const { return cbTipoPessoaPortador.ItemIndex == kIguais; }

  void cbTipoPessoaProprietarioChange() {
    lbCPFCGCProprietario.Caption = Fisica() ? "CPF do Proprietario:" : "CNPJ do Proprietario:";
    edCPFCGCProprietario.SetMask(Fisica() ? CPF : CNPJ);
    cbTipoPessoaPortador.Visible = Fisica();
    cbTipoPessoaPortador.ItemIndex = -1;
    cbTipoPessoaPortadorChange();
  }
  void cbTipoPessoaPortadorChange() {
    edCPFCGCPortador.SetText(Iguais() ? edCPFCGCProprietario.Text() : "");
    edCPFCGCPortador.Enabled = !Iguais();
  }

  bool ValidaCamposForm() override {
    constexpr auto kCPFInvalido = "Número de CPF inválido"_w;
    if (!cbTipoPessoaProprietario.Chosen())
      return ExibeMsgErroRepeteCampo("Tipo de Pessoa Inválido"_w, cbTipoPessoaProprietario);
    if (!(Fisica() ? VerificaCPF : VerificaCNPJ)(edCPFCGCProprietario.Text()))
      return ExibeMsgErroRepeteCampo(Fisica() ? kCPFInvalido : "Número de CNPJ inválido"_w, edCPFCGCProprietario);
    if (Fisica() && !cbTipoPessoaPortador.Chosen())
      return ExibeMsgErroRepeteCampo("Tipo de CPF do Portador Inválido"_w, cbTipoPessoaPortador);
    return VerificaCPF(edCPFCGCPortador.Text()) || ExibeMsgErroRepeteCampo(kCPFInvalido, edCPFCGCPortador);
  }
  bool GravaCamposKalvor() override {
    std::string pessoa = Fisica() ? "F" : "J", proprietario = edCPFCGCProprietario.Text(),
                portador = edCPFCGCPortador.Text();
    Grava({{DORSEL_TIPO_CONSULTA, pessoa}, {DORSEL_NUM_CONVENIO, proprietario}, {DORSEL_TIPO_PESSOA_PORTADOR, "F"},
        {DORSEL_CPF_PORTADOR, portador}, {KALVOR_ID_PROPRIETARIO, "IDPROP:" + pessoa + proprietario}});
    return Grava(KALVOR_ID_PROPRIETARIO, "IDPORT:F" + portador, 1);
  }
};
}  // namespace

bool TFrmMod::VerificaColetaDadosCircularBacen() {
  constexpr std::string_view kComDinheiro[] = {"1/16", "3/19", "3/30", "3/33", "4/20", "4/24", "4/28"};
  Limpa({KALVOR_ID_PROPRIETARIO});
  auto operacao = LeCampo(KALVOR_SUBFUNCAO);
  bool sujeita = operacao == "11" || std::ranges::count(kComDinheiro, modulo.GrupoPagto + "/" + operacao) > 0;
  auto limite = modulo.h[ServicoHzinho_26_Limites].Numero(74, 85, -1);
  if (!sujeita || limite == -1 || CentavosDe(DORSEL_VALOR_TOTAL) < limite) return true;
  return Confirmada<TFrmColetaDadosBacen>();
}

}  // namespace jasko
