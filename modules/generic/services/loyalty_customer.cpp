// Who the customer of a loyalty programme is.
#include "helpers/card_network/card_network.h"
#include "modules/generic/services/loyalty.h"

namespace generico {

constexpr unsigned kTipoDeEntrada = KALVOR_RESPOSTA_PERGUNTA_1, kCartaoOuCPF = KALVOR_DATA_VENCIMENTO;

// ---- the choice

TFrmIdentificacao_Trn::TFrmIdentificacao_Trn() {
  edCPFCGCCliente.Visible = false;
  cbIdCliente.OnExit = [this] {
    if (ActiveControl() == &btRetorna)
      btRetornaClick();
    else if (pnCaptura.Enabled && !cbIdCliente.Chosen())
      Recusa(2200, cbIdCliente);
  };
}
void TFrmIdentificacao_Trn::MostraCPF() {
  edCPFCGCCliente.Visible = cbIdCliente.ItemIndex == kCPF;
  edCPFCGCCliente.Clear();
}
void TFrmIdentificacao_Trn::Fixa(Item item) {
  cbIdCliente.ItemIndex = item;
  cbIdCliente.Enabled = false;
  MostraCPF();
  if (item == kCPF) Preenche(edCPFCGCCliente, RemoveFormato(LeCampo(DORSEL_CPF_PORTADOR)));
}
bool TFrmIdentificacao_Trn::ValidaCamposForm() {
  return TFrmTrn_Mod::ValidaCamposForm() && (cbIdCliente.Chosen() || Recusa(2200, cbIdCliente));
}

// ---- card or CPF

bool TFrmIdentificacao_Trn::VerificaCapturaDadosCartaoCliente(LeituraCartao leitura) {
  auto cpf = RemoveFormato(edCPFCGCCliente.Text());
  bool porCPF = cbIdCliente.ItemIndex == kCPF;
  if (porCPF && !VerificaCPF(cpf)) return Recusa(803, edCPFCGCCliente);
  GravaLigados(pnCaptura);  // or the query would ask for the amount again
  leitura.consulta = kRedeDestino;
  if (!(porCPF ? FazColetaCPFCNPJCliente(cpf, leitura) : LeCartaoDaRede(&lbMensagem, leitura))) {
    ModalResult = mrCancel;
    return false;
  }
  if (porCPF) return true;
  Secret cartao = Trim(LeCampo(KALVOR_CARTAO));
  return Grava({{kTipoDeEntrada, LeCampo(KALVOR_TIPO_OPERACAO_CARTAO)}, {kCartaoOuCPF, cartao},
      {KALVOR_RESPOSTA_PERGUNTA_2, cartao}});
}

// It stands for a typed card, behind the digits that the host knows, and is good only with the PIN.
bool TFrmIdentificacao_Trn::FazColetaCPFCNPJCliente(const std::string& cpf, const LeituraCartao& leitura) {
  Grava({{KALVOR_TIPO_VENDA, *leitura.tipoVenda}, {KALVOR_CARTAO_LIDO, "0"}, {DORSEL_IDENTIFICADO_POR_DOCUMENTO, "1"},
      {KALVOR_IDENTIFICADO_POR_CPF, "1"}, {kCartaoOuCPF, cpf}, {KALVOR_TIPO_OPERACAO_CARTAO, "2"},
      {KALVOR_CARTAO, cpf}});
  if (!FazConsultaBinsRedeDestino(false, nullptr)) return false;
  SetaCapturaSenha(true);
  return Grava({{kTipoDeEntrada, "5"}, {KALVOR_CPF_CNPJ, cpf}, {KALVOR_TIPO_OPERACAO_CARTAO, "2"},
      {KALVOR_CARTAO, VerificaServico5String("BIN:") + cpf}});
}

// ---- in the loyalty programme

class TFrmColetaDadosIdFidelidade_Crd : public TFrmIdentificacao_Trn {
  static constexpr int kRecarga = 3, kSaldo = 20, kInsere = 21, kResgate = 22, kCancelaResgate = 24;
  const bool carto = RedeCarto(), soCartao = carto || operacao == kResgate;

 public:
  TFrmColetaDadosIdFidelidade_Crd() {
    if (auto titulo = Titulo(); !titulo.empty()) lbTitulo.Caption = operacao == kInsere && !carto ? Msg(2383) : titulo;
    if (soCartao)
      cbIdCliente.Items = {Msg(360)};
    else if (operacao == kSaldo || operacao == kInsere)
      cbIdCliente.Items = {Msg(334), Msg(1549)};
    bool cancela = operacao == 4 || operacao == 23 || operacao == kCancelaResgate || operacao == 33;
    bCapturaSenha = !(carto && cancela) && operacao != kRecarga;  // a recharge asks for it behind its chip step
    edValor.Visible = operacao != kSaldo && operacao != kResgate && !(carto && operacao == kCancelaResgate);
  }
  void IniciaCamposForm() override {
    TFrmIdentificacao_Trn::IniciaCamposForm();
    auto doPos = NumeroDe(DORSEL_IDENTIFICADO_POR_DOCUMENTO);
    if (doPos == 5) {
      Fixa(kCPF);
    } else {
      Limpa({DORSEL_CPF_PORTADOR});
      if (doPos == 1 || doPos == 2 || soCartao) Fixa(kCartao);
    }
    if (!edValor.Visible) Grava({{DORSEL_DISPENSA_VALOR, "1"}, {KALVOR_DESABILITA_VALOR_TOTAL, "1"}});
  }

 protected:
  void Estrada() override {
    Limpa({DORSEL_IDENTIFICADO_POR_DOCUMENTO});
    identificado = ValidaCamposForm() &&
                   VerificaCapturaDadosCartaoCliente({.tipoVenda = carto ? kVendaDebito : kVendaCredito,
                       .redeEspecial = carto ? "2" : nullptr,
                       .titulo = Titulo(),
                       .permiteDigitar = !soCartao}) &&
                   VerificaCapturaSenha() && GravaCamposKalvor();
    ModalResult = identificado ? mrOk : mrCancel;
  }

 private:
  std::string Titulo() const {
    const std::pair<int, std::string> titulos[] = {{kRecarga, Msg(2014)}, {4, Msg(1381)}, {kSaldo, Msg(2172)},
        {kInsere, Msg(1658)}, {kResgate, Msg(1742)}, {23, Msg(carto ? 2149 : 1857)},
        {kCancelaResgate, UpperCase(Msg(1853))}, {31, Msg(2220)}, {33, UpperCase(Msg(2489))}};
    for (auto& [qual, titulo] : titulos)
      if (qual == operacao) return titulo;
    return "";
  }
};
bool VerificaCapturaDadosIdentificacaoClienteFidellidade() {
  auto form = CreateForm<TFrmColetaDadosIdFidelidade_Crd>();
  form->ShowModal();
  return form->identificado;
}

}  // namespace generico
