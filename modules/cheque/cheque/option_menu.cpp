// The menu of the options, and the two questions that may come before an option's form.
#include "modules/cheque/cheque/cheque.h"

namespace cheque {

// ---- which of the network's consultations

struct TFrmTipoConsulta_Mod : TFrmColetaCampo_Mod<TFrmMod> {
  Label lbTipoConsulta{pnCaptura, Msg(602)};
  ComboBox cbTipoConsulta{pnCaptura, {}, Msg(140)};

  TFrmTipoConsulta_Mod() { lbTitulo.Caption = Msg(456); }
  bool ValidaCamposForm() override { return cbTipoConsulta.Chosen() || Recusa(814, cbTipoConsulta); }
  bool GravaCamposKalvor() override {
    return Grava(DORSEL_TIPO_CONSULTA, RemoveFormato(Trecho(cbTipoConsulta.Text(), 1, 2)));
  }
};
static void SelecionaTipoConsulta(const std::vector<std::string>& tipos) {  // given up, the consultation has no type
  if (tipos.empty()) return;
  auto form = CreateForm<TFrmTipoConsulta_Mod>();
  form->cbTipoConsulta.Items.assign(tipos.begin(), tipos.end());
  form->cbTipoConsulta.ItemIndex = 0;
  form->ShowModal();
}

// ---- by CMC7 or by the first line

struct TFrmSelTipoDadosChq_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(456);
    opcoes = {{Msg(1173), [this] { Escolhe(DadosCheque::kPrimeiraLinha); }},
        {Msg(1174), [this] { Escolhe(DadosCheque::kCMC7); }}};
  }
  void Escolhe(DadosCheque::Entrada tipo) {
    modulo.iTipoDadosCheque = tipo;
    ModalResult = mrOk;
  }
};
bool VerificaSelecionaPrimeiraLinhaCheque_CMC7() {
  auto& modulo = Estado<TChequeMain>();
  bool cmc7 = modulo.opcao.ofereceCMC7, linha = modulo.opcao.oferecePrimeiraLinha;
  if (modulo.opcao.Digitaliza() || (cmc7 && (!linha || !LeCampo(DORSEL_CMC7).empty())))
    modulo.iTipoDadosCheque = DadosCheque::kCMC7;
  else if (!cmc7 || !LeCampo(DORSEL_BANCO).empty())
    modulo.iTipoDadosCheque = linha ? DadosCheque::kPrimeiraLinha : DadosCheque::kNenhuma;
  else
    return CriaExecutaForm<TFrmSelTipoDadosChq_Mnu>() == mrOk;
  return true;
}

// ---- the options

static Tela* TelaDe(const Opcao& opcao) {
  constexpr int kQualquer = -1;
  constexpr struct {
    int codigoTrn, tipoFuncao, rede;
    Tela* tela;
  } kTelas[] = {
      {70, 7, kRedeGarantiaVenezuela, FrmGarVenez_Cnc},
      {70, 7, kQualquer, FrmCancGarantia_Mod},
      {70, 2, kQualquer, FrmCon_Gar},
      {70, 9, kQualquer, FrmCon_ConSeq},
      {70, kQualquer, kQualquer, FrmCon_Con},
      {72, kQualquer, kQualquer, FrmCon_Chq72},
      {74, kQualquer, kQualquer, FrmCon_Chq74},
      {78, kQualquer, kQualquer, FrmCon_Chq78},
      {124, 1, kQualquer, FrmCon_Chq7C},
      {124, 2, kQualquer, FrmGarChq_7C},
      {124, 3, kQualquer, FrmGarChq7C_Cnc},
      {240, kQualquer, kQualquer, FrmCon_ChqF0},
  };
  auto serve = [](int regra, int valor) { return regra == kQualquer || regra == valor; };
  for (auto& t : kTelas)
    if (t.codigoTrn == opcao.CodigoTrn && serve(t.tipoFuncao, opcao.TipoFuncao) && serve(t.rede, opcao.rede))
      return t.tela;
  return nullptr;
}

struct TFrmRedes_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    constexpr std::size_t kBotoes = 8;
    lbTitulo.Caption = Msg(456);
    opcoes.clear();
    for (auto& secao : SecoesHabilitadas())
      if (opcoes.size() < kBotoes) opcoes.push_back({Trim(secao), [this, secao] { Escolhe_a_transacao(secao); }});
  }
  void Escolhe_a_transacao(const std::string& secao) {
    modulo.opcao = cheque::Opcao(Trim(secao));
    SelecionaTipoConsulta(opcao.TiposDeConsulta());
    if (!VerificaSelecionaPrimeiraLinhaCheque_CMC7())
      ModalResult = mrOk;
    else if (opcao.Digitaliza() && !ColetaImagensChequeATPEnviaTrivo())
      Encerra();
    else if (auto* tela = TelaDe(opcao))
      tela(this);
  }
};
int FrmRedes_Mnu(Form* chamador) { return CriaExecutaForm<TFrmRedes_Mnu>(chamador); }

}  // namespace cheque
