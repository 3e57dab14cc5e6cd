// An earlier payment is found by its document, its due date and the number that the host gave it. The host decides
// whether it can be cancelled.
#pragma once

#include "modules/banking/jasko/account_controls.h"
#include "modules/banking/jasko/fininvest/fininvest.h"

namespace jasko {

// ---- messages

inline constexpr auto kContaPaga =
    Linhas({"", DORSEL_VALOR_TOTAL}) + kValoresDaConta + kCodigoDaConta + Linhas({Dado(0)});
inline constexpr auto kFininvestPago =
    Linhas({DORSEL_VALOR_TOTAL}) + kValoresDaConta + kCodigoFininvest + Linhas({Dado(0)});
inline constexpr auto kVendaCancelada =
    Linhas({{DORSEL_NUM_DOCUMENTO, '\4'}, {DORSEL_DATA_TRANSACAO, 8}, KALVOR_CODIGO_SEGURANCA}) + kDadosDoChip;
inline constexpr auto kCartaoCancelado =
    Linhas({Dado(1), KALVOR_REDE_DESTINO, "", KALVOR_CARTAO, kValor}) + kVendaCancelada;

// ---- controls

struct DataPedida : Rotulo, MaskEdit, Ligacao {  // DDMMYYYY in its field
  DataPedida(Panel& painel, unsigned campo, const char* rotulo, const char* dica)
      : Rotulo(painel, rotulo), MaskEdit(painel, DATA, dica), campo(campo) {}
  unsigned campo;
  std::string semData = Msg(787);

  void Preenche() override {}
  bool Valida(modelo::TFrmMod& form) override { return !Enabled || ParseDate(Text()) || form.Recusa(semData, *this); }
  bool Grava() override { return ::Grava(campo, RemoveFormato(Text())); }
};
struct DataDeVencimento : DataPedida {
  explicit DataDeVencimento(Panel& painel)
      : DataPedida(painel, KALVOR_DATA_VENCIMENTO, "Vencimento:", "Informe a data de vencimento do documento.") {}
};
struct DataDoPagamento : DataPedida {  // up to today
  explicit DataDoPagamento(Panel& painel)
      : DataPedida(painel, DORSEL_DATA_TRANSACAO, "Data da Transação:"_w, "Informe a data do pagamento.") {}
  bool doPos = true;  // takes what the POS sent

  void Preenche() override;
  bool Valida(modelo::TFrmMod&) override;
};

class ComprovanteDoCartao : public Panel, public Ligacao {  // the card's sale: number and day
 public:
  explicit ComprovanteDoCartao(Panel& painel) : Panel(painel) {}
  Label LbComprovante{*this, "Comprovante:"};
  Edit EdComprovante{*this, 12, "Informe o número do comprovante."_w, PermiteNumerico_BS_Enter};
  DataDoPagamento edDtTransacao{*this};
  std::string semNumero = "Número de comprovante inválido "_w;

  void Preenche() override;
  bool Valida(modelo::TFrmMod& form) override {
    return !Visible || !EdComprovante.Text().empty() || form.Recusa(semNumero, EdComprovante);
  }
  bool Grava() override { return !Visible || ::Grava(DORSEL_NUM_DOCUMENTO, EdComprovante.Text()); }
};

// ---- forms

struct TFrmTrnAnterior : TFrmTrn_Mod {  // about an earlier payment, to cancel or to print again
  // Nothing more is asked of a card once the message goes; before that its query says whether a PIN is.
  int VerificaAutorizaTransacao() override {
    Grava(KALVOR_MODO_COLETA, "0");
    return TFrmTrn_Mod::VerificaAutorizaTransacao();
  }
};

struct TFrmCnc_Trn : TFrmTrnAnterior {
  CodigoDaConta codigo{pnCaptura};
  DataDeVencimento EdDtVencimento{pnCaptura};
  NsuTrivo EdNsuTrivo{pnCaptura};

  TFrmCnc_Trn() {
    codigo.jaPago = true;
    codigo.linhaCurtaVoltaAoTipo = false;
  }
};
struct TFrmCFN_Trn : TFrmTrnAnterior {
  DocumentoFininvest documento{pnCaptura};
  DataDeVencimento EdDtVencimento{pnCaptura};
  NsuTrivo EdNsuTrivo{pnCaptura};

  TFrmCFN_Trn() { documento.codigo.jaPago = true; }
};

// Title, sub-function and kind of card are the same wherever a form of payment is cancelled.
template <class Base, Forma kForma>
struct Cancela : Base {
  explicit Cancela(const TDescritorTransacao& trn) {
    constexpr const char* kNomes[] = {"Dinheiro", "Cheque", "Cartão de Débito"_w, "Cartão de Crédito"_w};
    this->Define(std::string("Cancelamento de Pagamento com ") + kNomes[kForma], trn, std::to_string(48 + kForma));
  }
  bool GravaCamposKalvor() override {
    if (kForma == kDebito) GravaDado(1, "035");
    if (kForma == kCredito) GravaDado(1, LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "1" ? "054" : "055");
    return Base::GravaCamposKalvor();
  }
};

// ---- the screens that the menu opens

Tela FrmDin_Cnc, FrmChq_Cnc, FrmDeb_Cnc, FrmCrd_Cnc, FrmPagtoDebitoContaCB_Cnc, FrmPagtoCreditoContaCB_Cnc;
Tela FrmDinRede_Cnc, FrmDebRede_Cnc, FrmCrdRede_Cnc;
Tela FrmDin_CFN, FrmChq_CFN, FrmDeb_CFN, FrmCVC_MFP;
Tela FrmGen_Cnc, FrmGenFin_Cnc;  // the card's own module cancels its sale

}  // namespace jasko
