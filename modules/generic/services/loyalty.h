// What the prepaid, points and loyalty programmes share.
#pragma once

#include "modules/generic/services/services.h"

namespace generico {

inline bool RedeCarto() { return NumeroDe(KALVOR_REDE_DESTINO) == 276; }  // it has captions and codes of its own
inline bool CargaComTaxa() { return IniFile("ClienteTrn.ini").Flag("CARTAOPREPAGO", "HabilitaCargaPrePagoTaxa"); }
constexpr auto kRedeComTaxa = "193";

// "1", "02": a message about the customer's card begins with two codes
constexpr TLinhas TrnDoCartao(
    TCampoDescritor indicador, TCampoDescritor subfuncao, std::initializer_list<TCampoDescritor> linhas) {
  return {TLinhas{TrnServico, {indicador, subfuncao, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO}}, linhas};
}
constexpr TLinhas TrnFidelidade{TrnSubfuncao, {{KALVOR_TIPO_OPERACAO_CARTAO, Tam(1)}, KALVOR_CARTAO}};
constexpr TCampoDescritor kCPFDoCliente{KALVOR_CPF_CNPJ, "CPF:"};

struct NumPontos : Rotulo, NumDocumento {  // above 0, unless soNumero is taken back
  explicit NumPontos(Panel& painel, int digitos = 12)
      : Rotulo(painel, Msg(1855)),
        NumDocumento({DORSEL_QTD_PONTOS, 1856}, painel, digitos, Msg(1939), PermiteNumerico_BS_Enter) {
    soNumero = true;
  }
};

struct AlertaConsulta : Label {  // of a form that has nothing to ask
  explicit AlertaConsulta(Panel& painel) : Label(painel, Msg(1763)) { Large = true; }
};

// For a card that RealizaConsultaBinsPrePago has found, maybe by the customer's document.
struct TFrmCartaoPrePago_Trn : TFrmSemChip_Trn {
  using SemChip::SemChip;
  int VerificaAutorizaTransacao() override {
    TrataTipoEntradaCartaoCPF();
    return SemChip::VerificaAutorizaTransacao();
  }
};

// Reads its card itself, once the rest is right.
template <class Servico>
struct TFrmAcumulo : Servico {
  TFrmAcumulo(int titulo, const TDescritorTransacao& trn, const char* operacao)
      : Servico(
            Msg(titulo), trn, {{KALVOR_REDE_DESTINO, "118"}, {DORSEL_SUBOPERACAO, "3"}, {DORSEL_OPERACAO, operacao}}) {}
  bool ValidaCamposForm() override {
    return Servico::ValidaCamposForm() && (CapturaCartaoPrePago(this->lbMensagem) || this->Encerra());
  }
};

// The customer is identified by a card or by the CPF. Nothing is sent but the card's query.
class TFrmIdentificacao_Trn : public TFrmTrn_Mod {
 public:
  Label lbIdCliente{pnCaptura, Msg(2194)};
  ComboBox cbIdCliente{pnCaptura, {}, Msg(2196), &TFrmIdentificacao_Trn::MostraCPF};
  Label lbCPFCGCCliente{pnCaptura, Msg(2193)};
  MaskEdit edCPFCGCCliente{pnCaptura, CPF, Msg(2198), PermiteNumerico_BS_Enter};
  bool identificado = false;

  TFrmIdentificacao_Trn();
  bool ValidaCamposForm() override;

 protected:
  enum Item { kCartao, kCPF };
  void Fixa(Item);  // the operator has no choice. With the CPF of the POS, if it has sent one
  // False: the form has its result, unless only the CPF is wrong. `leitura` says how the card is read and queried.
  bool VerificaCapturaDadosCartaoCliente(LeituraCartao leitura);

  const long long operacao = NumeroDe(DORSEL_OPERACAO, -1);

 private:
  void MostraCPF();
  bool FazColetaCPFCNPJCliente(const std::string& cpf, const LeituraCartao&);
};
bool VerificaCapturaDadosIdentificacaoClienteFidellidade();  // with the PIN. False: the fields hold the refusal

// The answers for each product of the POS, into KALVOR_PERGUNTAS. False: the POS has its answer.
bool ColetaDadosCamposPerguntas(const std::string& titulo);

Tela FrmRecargaGiftPrePago, FrmResgatePontoFidelidade_Crd, FrmDevolucaoFidelidadePrePago;
Tela FrmResgatePontos_Cnc, FrmDevolucao_Cnc;
Tela InserePontosFidelidade, ConsultaPontosFidelidade, CadastraClienteFidelidade;  // each answers the POS

}  // namespace generico
