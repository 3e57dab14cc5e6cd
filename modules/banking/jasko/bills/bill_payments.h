// The forms that pay the accepted documents, be they bills or Fininvest's.
#pragma once

#include "modules/banking/jasko/bills/bills.h"
#include "modules/banking/jasko/cheque_form.h"

namespace jasko {

inline constexpr auto kEmDinheiro = "Pagamento em Dinheiro", kEmCheque = "Pagamento em Cheque";
inline constexpr const char *kNoDebito = "Pagamento com Cartão de Débito"_w,
                            *kNoCredito = "Pagamento com Cartão de Crédito"_w;

inline constexpr auto kRedeDoCartao = Linhas({KALVOR_REDE_DESTINO, ""});
inline constexpr auto kCartaoDeDebito =
    Linhas({KALVOR_CARTAO, KALVOR_BLOCO_SENHA, {KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA, KALVOR_VALOR_SAQUE});
inline constexpr auto kCartaoDeCredito = Linhas({KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_TIPO_FINANCIAMENTO, KALVOR_CARTAO,
    kValor, DORSEL_NUM_PARCELAS, KALVOR_TAXA_SERVICO, KALVOR_DATA_VENCIMENTO_CARTAO});

struct TFrmPagamento : TFrmTrn_Mod {  // Dado(0) is the number of documents
  bool GravaCamposKalvor() override;
};

struct TFrmDebito : TFrmPagamento {
  TDescritorTransacao forcado;  // the message that accepts the host's other day
  bool GravaCamposKalvor() override { return TFrmPagamento::GravaCamposKalvor() && GravaDado(1, "032"); }
  bool AjustaTabelaDebitoForcado() override;
};

struct TFrmCredito : TFrmPagamento {  // in one instalment
  bool GravaCamposKalvor() override {
    Limpa({DORSEL_VALOR_ENTRADA});  // the message has a place for what the POS may have planned
    return TFrmPagamento::GravaCamposKalvor() && Grava({{KALVOR_TIPO_FINANCIAMENTO, "4"}, {DORSEL_NUM_PARCELAS, "1"}});
  }
};

// The host is asked about the cheque first. Dado(2) is the number of documents.
class TFrmPgtChq_Trn : public TFrmColetaDadosChq_Trn {
 public:
  bool GravaCamposKalvor() override;

 protected:
  void Estrada() override;
  bool PagaTudoOuNada() override { return true; }  // a cheque is written for all of them
  bool ConsultaCheque();                           // false answers nobody
};

}  // namespace jasko
