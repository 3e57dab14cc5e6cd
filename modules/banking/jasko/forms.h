// The forms that the module's screens are made from: the base, the menu, the waiting screen, the display of a result,
// and the transaction with its confirm road.
#pragma once

#include <optional>

#include "modules/banking/jasko/correspondent_pinpad.h"
#include "modules/banking/jasko/messages.h"

namespace jasko {

// A step that gives false has answered the POS and ended the form, unless it says otherwise.
class TFrmMod : public modelo::TFrmMod {
 public:
  void Define(const std::string& titulo, const TDescritorTransacao&, const std::string& subfuncao);
  bool GravaCamposKalvor() override;  // a form that has a message: its group and sub-function

  // ---- parameters
  bool RealizaCargaParametros(const std::string& grupo);  // which becomes GrupoPagto
  // For a natural person ("F" in Dado(1)): '1' has a basket chosen, where the host offers them; '2' asks to change it.
  bool VerificaRealizaConsultaCestaServicos(char tipo);

  // ---- card and PIN
  bool ConsultaCartao(bool naRedeDele) { return ConsultaBinsCB(lbMensagem, naRedeDele) || Encerra(); }  // any card
  bool LeCartaoDoBanco(int tipo) { return LeAnalisaCartaoCB(tipo, lbMensagem) || Encerra(kOperacaoCancelada); }
  bool LeSenhaDoBanco(const PedidoDeSenha& = {});
  bool VerificaCapturaSenha() override;   // the bank's, where the message has a row for the number of its pinpad
  bool VerificaObtemDadosEmv() override;  // from the pinpad in which the card stands

  // ---- the host
  // Owner and bearer of the money, from the amount on that the host names, for KALVOR_SUBFUNCAO as it is written.
  // False: the operator gave up, and nobody has answered.
  bool VerificaColetaDadosCircularBacen();
  bool Consulta(const TDescritorTransacao&);  // its approval leaves a refusal in the fields; false answers nobody
  int VerificaAutorizaTransacao() override;
  virtual void SegundoPassoDoChip();  // the card may still refuse; then the host's text is shown
  int Envia();  // the form's message and that step; the second pinpad is closed. Gives Resultado()
  void EnviaEEncerra() { Envia(), Encerra(); }
  std::optional<int> iDPCHIP;  // for the second chip step: as the host said before the first message went out

  // ---- checks. They give false and answer nobody
  bool ExibeMsgErroRepeteCampo(const std::string& texto, Control&);  // a warning; what was typed stays
  bool Repete(Control&);                                             // the focus goes back, without a word

 protected:
  TJaskoMain& modulo = Modulo();
  std::string subfuncao;
};

// CriaExecutaForm for a form that is told something before it is shown.
template <class F, class Prepara>
int CriaExecutaFormCom(Form* chamador, Prepara prepara) {
  auto form = CreateForm<F>();
  prepara(*form);
  int resultado = form->ShowModal();
  if (chamador && resultado == mrOk) chamador->ModalResult = mrOk;
  return resultado;
}

// ---- menus

// What an option needs before its first screen. After the first load "DPCHIP:" and the networks of types 21 and 28 are
// saved.
struct Servico {
  const char* grupo;
  const char* segundoGrupo = nullptr;
  bool versao = false;  // TrataVersaoTrvnCB after the first load
  // The bank of the first load is noted for the account's edits; the one that the POS names may have to be the same.
  enum { kSemBanco, kAnotaBanco, kConfereBanco } banco = kSemBanco;
  bool (*oferecido)(Parametros&) = nullptr;  // by the last load
};

class TFrmMnu_Mod : public modelo::TFrmMnu_Mod<TFrmMod> {
 public:
  void spEncerraClick() override;
  void SemOpcao() override { Encerra(kNaoHabilitada); }

  bool PreparaServico(const Servico&);
  auto Abre(Servico servico, Tela* tela) {  // an option that is no more than that and a screen
    return [=, this] { PreparaServico(servico) && tela(this); };
  }
  bool TrataConfirmacaoProprietarioCartaoPrePago();  // whose name is in the record of type 40

 private:
  bool VerificaDadosBanco();
};

// ---- a message that the operator only waits for

struct TFrmEspera : TFrmMod_Cons {
  TFrmEspera(const TDescritorTransacao& trn, const std::string& titulo, const std::string& aguarde)
      : TFrmMod_Cons(trn, 43, 43) {
    lbTitulo.Caption = titulo;
    lbAlerta.Caption = aguarde;
  }
};

// ---- a result on the screen. mrYes: the operator wants it printed

class TFrmImprime_Mod : public TFrmMod {
 public:
  Memo MemoConsulta{pnCorpo};
  Panel pnBotoes{pnCorpo, Line};
  Button btImprime{pnBotoes, "&1 - Imprime", [this] { ModalResult = mrYes; }};
  Button btContinua{pnBotoes, "&9 - Continua", [this] { PresetaRecusa(), ModalResult = mrNo; }};
};

// ---- forms that are confirmed

using TFrmConfirma = modelo::TFrmConfirma<TFrmMod>;
using TFrmColetaCampo_Mod = modelo::TFrmColetaCampo_Mod<TFrmMod>;

template <class Base>
struct EsperaOperador : Base {  // it does not confirm itself, even when there is nothing to type
  void FormActivate() override {}
};

class TFrmTrn_Mod : public modelo::TFrmTrn_Mod<TFrmMod> {
 public:
  void IniciaCamposForm() override;  // an amount of 0,00 is asked for, whoever sent it

 protected:
  void Estrada() override;
  bool ProcessaCartao() override;
  bool semCartao = false;  // no chip step and no PIN, whatever card was read before

  void SegundoPassoDoChip() override;
  virtual bool PagaTudoOuNada() { return !semCartao; }  // with a card, be it in part or by another transaction

  void Conclui();  // the road behind card and PIN: the Central Bank's data, the customer's word, host, answer
  bool ClienteConfirmaValor(const std::string& centavos);  // false answers nobody: the fields hold the refusal
  // The host may offer to debit on another day ("FA"). A form that can accept takes the message for that.
  virtual bool AjustaTabelaDebitoForcado() { return false; }
  virtual void TrataResposta() {}  // it may still refuse

 private:
  bool EnviaComPinpad(), ForcaDebito();
  bool PerguntaAoCliente(const std::string& pedido, const std::string& texto);
};

void GravaArquivoRestabeleceLimite();  // from the reply to an approved payment of bills, or to its cancellation

}  // namespace jasko
