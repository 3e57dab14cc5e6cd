// The forms that the services of an account are made from. A service gives its title, message and sub-function
// (Define), the kinds of account that it offers, and its own fields.
#pragma once

#include "modules/banking/jasko/account_controls.h"

namespace jasko {

// Its road: checks, fields, chip, PIN, chip data, message, second chip step, answer.
class TFrmColetaTipoConta : public TFrmConfirma {
 public:
  TipoConta cbTipoConta{pnCaptura};
  TFrmColetaTipoConta() { bCapturaSenha = false; }  // but the bank's, for a message that has it

 protected:
  void Estrada() override {
    if (PreparaCartao()) EnviaEEncerra();
  }
};

struct TFrmTrnCrt_Grp3 : TFrmColetaTipoConta {};  // with the card that the menu has read

struct TFrmTrnCrt_Grp3_Valor : TFrmTrnCrt_Grp3 {  // a withdrawal: the accounts that allow one, the amount, the track
  Label lbValor{pnCaptura, Msg(546)};
  ValorTransacao edValor{{DORSEL_VALOR_TOTAL, 790}, pnCaptura, 12, Msg(26)};

  TFrmTrnCrt_Grp3_Valor() { cbTipoConta.Oferece(modulo.h[ServicoHzinho_TipoContaAceitaSaque]); }
  bool ValidaCamposForm() override { return edValor.Valida(*this) && TFrmTrnCrt_Grp3::ValidaCamposForm(); }
  bool GravaCamposKalvor() override;  // false without a track
};

struct TFrmColetaTipoContaSaque
    : TFrmTrnCrt_Grp3_Valor {  // from a current or a savings account, whatever the host lists
  CodigoSeguranca EdCSeg{pnCaptura};

  TFrmColetaTipoContaSaque() {
    cbTipoConta.Clear();
    cbTipoConta.Oferece({TipoConta::kCorrente, TipoConta::kPoupanca});
    EdCSeg.Visible = !VerificaSeCartaoLidoCHIP();
  }
  bool VerificaCapturaSenha() override {
    return LeSenhaCB({}, lbTitulo.Caption, lbMensagem) || Encerra(kOperacaoCancelada);
  }
};

struct TFrmTrnDadosCta_Grp3 : TFrmColetaTipoConta {  // the account in place of a card, in Dado(1)
  DadosDaConta conta{pnCaptura};
  bool GravaCamposKalvor() override;
};

struct TFrmCancGrupo3_Trn : TFrmTrn_Mod {  // cancels by the host's number
  NsuTrivo EdNsuTrivo{pnCaptura, "Informe o número do NSU Trivo"_w, bxWarning};
};

struct TFrmMagDdCta_Mnu : TFrmMnu_Mod {  // the two options of a service that takes the card or the account
  Opcao PeloCartao(int tipo, Tela* tela, bool habilitada, const std::string& texto = "Cartão Magnético"_w) {
    return {texto, [=, this] { LeCartaoDoBanco(tipo) && tela(this); }, habilitada};
  }
  Opcao PelaConta(Tela* tela, bool habilitada) {
    return {"Dados da Conta", [=, this] { Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2"), tela(this); }, habilitada};
  }
};

// The amount of an operation with the prepaid card, whose kind is in KALVOR_TIPO_CARGA. The customer agrees to a
// withdrawal on the pinpad. mrOk, and KALVOR_DADOS_CAPTURADOS is "0": it is in its field; "255": the POS is refused.
int FrmColetaValor();

}  // namespace jasko
