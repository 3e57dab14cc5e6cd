// A deposit of cash and cheques. A query brings the name of the favoured person; the customer confirms it, the cheques
// are listed, and the deposit goes out.
#pragma once

#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

Tela FrmDinChqIdentificado_Dep;
int FrmColetaDadosChq();  // as many cheques, and of the sum, as the fields say. mrOk: they are in the fields

enum TextoDoDeposito { kContaDoDeposito, kModalidade, kDepositante };  // occurrences of KALVOR_TEXTO_MODULO
constexpr TCampoDescritor Texto(TextoDoDeposito qual) { return {KALVOR_TEXTO_MODULO, Vez(qual)}; }

inline constexpr auto kContaEDepositante =
    Linhas({Texto(kContaDoDeposito), DORSEL_TIPO_PESSOA, DORSEL_CPF_CNPJ, KALVOR_NOME_DEPOSITANTE});
inline constexpr auto kValoresDoDeposito = Linhas({KALVOR_VALOR_DINHEIRO, KALVOR_VALOR_CHEQUES, KALVOR_QTDE_CHEQUES});
inline constexpr auto kDeposito = kContaEDepositante + Linhas({KALVOR_CODIGO_DEPOSITANTE}) + kValoresDoDeposito +
                                  Linhas({{KALVOR_REPETIDOR, Tam(3)}, KALVOR_RESPOSTA_PERGUNTA_1,
                                      KALVOR_RESPOSTA_PERGUNTA_2, KALVOR_RESPOSTA_PERGUNTA_3}) +
                                  kDadosBacen;

class TFrmDeposito_Trn : public TFrmTrn_Mod {
 public:
  struct Conta : DadosDaConta {  // always typed, and checked by the form
    using DadosDaConta::DadosDaConta;
    void Preenche() override {}
  };

  Label lbValorDinheiro{pnCaptura, "Valor Dinheiro:"};
  EditValor edValorDinheiro{pnCaptura, 12, "Forneça o Valor do Depósito em Dinheiro"_w};
  Label lbQtdeChq{pnCaptura, "Qtde Cheques:"};
  Edit edQtdeChq{pnCaptura, 2, "Forneça a quantidade de cheques."_w, PermiteNumerico_BS_Enter};
  Label lbValorCheque{pnCaptura, "Valor Cheque:"};
  EditValor edValorCheque{pnCaptura, 12, "Forneça o Valor do Depósito em Cheque"_w};
  Panel pnModalidade{pnCaptura};  // of an identified deposit
  Panel gbDadosDepositante{pnCaptura, Rows, "Dados do Depositante"};
  Pessoa pessoa{gbDadosDepositante};
  Label lbNomeDepositante{gbDadosDepositante, "Nome:"};
  Edit edNomeDepositante{gbDadosDepositante, 30, "Forneça o nome do depositante"_w};
  Panel gbDadosContaDeposito{pnCaptura, Rows, "Dados da Conta para Depósito"_w};
  TipoConta cbTipoConta{gbDadosContaDeposito};
  Conta conta{gbDadosContaDeposito, Line};

  TFrmDeposito_Trn();
  bool ValidaCamposForm() override;
  bool GravaCamposKalvor() override;

 protected:
  static constexpr auto kTitulo = "Consulta Dados da Conta Depósito"_w;
  bool bancoOpcional = false;
  long long Cheques() const { return Numero(edQtdeChq.Text(), 0); }

  // The steps of both roads
  bool ConsultaFavorecido();                                  // the form's message; false: the POS is refused
  bool VerificaExibeDadosConfirmacaoDeposito();               // of that reply; false: the POS is refused
  void Deposita(TDescritorTransacao, const char* subfuncao);  // the form stays when cheques or documents are given up

 private:
  bool ValidaValores(), ValidaConta();
  bool Responde();
};

}  // namespace jasko
