// The forms of a debit that the sale and its simulation share.
#pragma once

#include "modules/acquirers/corvel/sale_fields.h"

namespace corvel {

class TFrmDeb_Trn : public TFrmTrn_Mod {
 public:
  TFrmDeb_Trn(std::string titulo, const char* codigoTransacao);
  bool GravaCamposKalvor() override;

 private:
  const char* codigoTransacao_;
};

// Instalments that the administrator finances
class TFrmAdm_DebPar : public TFrmDeb_Trn {
 public:
  Parcelas edNumParcelas{pnCaptura, modulo.Produto[ProdutoCartao::kParcelasCrediario]};
  // It is a part of the amount, but the pinpad would add it: so it is in its field only once the message goes.
  struct Entrada : Quantia {
    using Quantia::Quantia;
    bool Grava() override { return ::Grava(campo.id, ""); }
    void PreparaEnvio(TDescritorTransacao&) override {
      if (Numerico() > 0) ::Grava(campo.id, Numerico());
    }
  } edValorEntrada{DORSEL_VALOR_ENTRADA_ADM, pnCaptura, "Valor da Entrada:", 12, "Forneça o valor da entrada"_w,
      ProdutoCartao::kEntrada};
  DataPrimeiraParcela edDtPrimeiraParcela{pnCaptura};
  Quantia edValorPrimParc{DORSEL_VALOR_ENTRADA, pnCaptura, "Valor 1a Parc.:", 12,
      "Forneça o valor da Primeira Parcela"_w, ProdutoCartao::kValorPrimeiraParcela};

  using TFrmDeb_Trn::TFrmDeb_Trn;
  void IniciaCamposForm() override;
  bool ValidaCamposForm() override;
  bool GravaCamposKalvor() override;

 private:
  void OfereceEntrada(bool oferece);
  std::string entradaDoPdv_ = RemoveFormato(LeCampo(DORSEL_VALOR_ENTRADA_ADM));
};

}  // namespace corvel
