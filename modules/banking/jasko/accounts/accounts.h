// What the services of an account share: how the customer is named, queries that a decision follows, lists in the
// host's records, and some controls.
#pragma once

#include "modules/banking/jasko/account_forms.h"
#include "modules/banking/jasko/account_messages.h"

namespace jasko {

Tela FrmCnsBnINSS_Mnu, FrmRevSenhaINSS_Crt, FrmCnsDtDemDsp, FrmPedCrtDeb, FrmCartaoPrePagoGrupo7_Mnu;
Tela RealizaTransferencia;

// ---- a service of several screens

// The result of a screen that has done its step and has not answered the POS. The next step goes by this, never by the
// host's result in the fields, which is a refusal until the last message is approved.
inline constexpr int mrSegue = mrYes;
template <class F>
bool Segue(Form* chamador) {
  return CriaExecutaForm<F>(chamador) == mrSegue;
}
int EncerraServico(Form* menu);  // behind the last step: if none has ended it, the operator has given it up
// TFrmMod::Consulta for the form's own message. An approved one leaves the second chip step to the message that moves
// the money: the customer reads "Aceita" there.
bool EnviaConsultaComChip(TFrmMod&);

// ---- the host's records

RegistroFixo RegistroA(const std::string& codigo);  // from the record store of the last reply; empty without one
// The entries behind a count that stands at `de` to `ate`. Only whole ones that are there, whatever it announces.
std::vector<RegistroFixo> Entradas(const RegistroFixo&, std::size_t de, std::size_t ate, std::size_t tamanho);
inline const RegistroFixo& ModoTransacao() { return Modulo().h[ServicoHzinho_25_InformacaoModoTransacao]; }
inline bool TemModoTransacao() { return ModoTransacao()(1, 2) == "25"; }

// ---- the customer, in KALVOR_CLIENTE_DA_CONTA

bool GravaTrilha(unsigned campo);  // of the card that was read; false without one

struct TFrmClientePeloCartao : TFrmTrnCrt_Grp3 {
  bool GravaCamposKalvor() override {
    return TFrmTrnCrt_Grp3::GravaCamposKalvor() && GravaTrilha(KALVOR_CLIENTE_DA_CONTA);
  }
};
struct TFrmClientePelaConta : TFrmTrnDadosCta_Grp3 {
  bool GravaCamposKalvor() override {
    return TFrmTrnDadosCta_Grp3::GravaCamposKalvor() && Grava(KALVOR_CLIENTE_DA_CONTA, conta.Texto());
  }
  bool GravaContaDaSenha(const std::string& banco) {
    return GravaDadosColetaSenha(banco, conta.EdAgencia.Text(), conta.EdConta.Text(), conta.EdDigito.Text());
  }
  RegistroFixo ContaNaTela() const;  // its 23 characters, with "0" for a branch without a digit
};

// A new PIN, typed twice, into that occurrence of KALVOR_RESPOSTA_PERGUNTA_5. `qual` ends the prompt "Digite a senha".
// False: the form is ended.
bool ValidaSenha(TFrmMod&, int tipo, const std::string& qual, unsigned ocorrencia);

// ---- controls

inline std::string DicaDaLista(const std::string& pedido) { return pedido + " " + Msg(1075); }

template <class Aceita>  // is asked for each kind of account, from 0
void OfereceContas(TipoConta& lista, Aceita aceita) {
  for (int n = 0; n < TipoConta::kEmpresa; ++n)
    if (aceita(n)) lista.Oferece({TipoConta::Tipo(TipoConta::kCorrente + n)});
}
inline void FixaPrimeiro(ComboBox& lista) { lista.ItemIndex = 0, lista.Enabled = false; }
inline bool ContaDeBeneficio(const TipoConta& lista) { return lista.Codigo() == "03"; }
bool PedeCodigoSeguranca();  // of the card that was read

// "Física" or "Jurídica", and the document. The form writes them.
class Pessoa : public Panel, public Ligacao {
 public:
  explicit Pessoa(Panel& painel);
  Label lbTipoPessoa{*this, "Tipo de Pessoa:"};
  ComboBox cbTipoPessoa{*this, {{"Física"_w, 'F'}, {"Jurídica"_w, 'J'}}, DicaDaLista("Selecione o tipo de pessoa")};
  Label lbCPFCGC{*this, "CPF:"};
  MaskEdit edCPFCGC{*this, CPF, Msg(11), PermiteNumerico_BS_Enter};

  char Tipo() const { return cbTipoPessoa.Chosen() ? char(cbTipoPessoa.Chosen()->Value) : 0; }
  std::string Documento() const { return RemoveFormato(edCPFCGC.Text()); }

  void Preenche() override {}
  bool Valida(modelo::TFrmMod&) override;
  bool Grava() override { return true; }
};

struct DataDoExtrato : Rotulo, Ligado<MaskEdit> {  // not after today. An empty one leaves its field as it is
  DataDoExtrato(unsigned campo, Panel& painel, const std::string& rotulo, const std::string& dica = {})
      : Rotulo(painel, rotulo), Ligado(campo, painel, DATA, dica) {}
  bool obrigatoria = true, doPos = false;

  void Preenche() override;
  bool Valida(modelo::TFrmMod&) override;
  bool Grava() override { return Valor().empty() || Ligado::Grava(); }
};

}  // namespace jasko
