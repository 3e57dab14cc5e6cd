// What the operator types for a sale besides its amount, within the limits of the card's product.
#pragma once

#include "modules/acquirers/corvel/corvel.h"

namespace corvel {

struct Quantia : Rotulo, Ligado<EditValor> {  // starts empty, and is open only where the product asks for it
  Quantia(unsigned campo, Panel& painel, std::string rotulo, int maximo, std::string dica, ProdutoCartao::Byte pedida)
      : Rotulo(painel, std::move(rotulo)), Ligado(campo, painel, maximo, std::move(dica)) {
    Enabled = Produto().Tem(pedida);
  }
  long long Numerico() const { return Numero(Centavos(), 0); }
  void Preenche() override {}
};

struct TaxaDeEmbarque : Quantia {
  explicit TaxaDeEmbarque(Panel& painel)
      : Quantia(KALVOR_TAXA_EMBARQUE, painel, "Taxa de Embarque:", 10, "Forneça a taxa de embarque"_w,
            ProdutoCartao::kTaxaEmbarque) {}
};
class TaxaDeServico : public Quantia {
 public:
  TaxaDeServico(Panel& painel, const Edit& edValor)
      : Quantia(KALVOR_TAXA_SERVICO, painel, "Taxa de Serviço:"_w, 10, "Forneça a taxa de serviço"_w,
            ProdutoCartao::kTaxaServico),
        valor_(edValor) {}
  bool exigeLimite = false;  // a product that names no share of the amount allows no fee, in place of any
  bool Valida(modelo::TFrmMod& form) override {
    auto percentual = Produto()[ProdutoCartao::kPercentualTaxa];
    bool cabe = exigeLimite && percentual == 0 ? Numerico() == 0 : ValidaTaxaServico(valor_.Text(), Text(), percentual);
    return cabe || Recusa(form, "EXCEDE TAXA DE SERVICO", bxWarning);
  }

 private:
  const Edit& valor_;
};

struct Parcelas : Rotulo, Ligado<Edit> {
  Parcelas(Panel& painel, int maximo)
      : Rotulo(painel, "Número de Parcelas:"_w),
        Ligado(DORSEL_NUM_PARCELAS, painel, 2, "Forneça o número de parcelas"_w, PermiteNumerico_BS_Enter),
        maximo(maximo) {
    reabre = true;
  }
  int minimo = std::max(2, MinimoDeParcelas(2)), maximo;

  long long Quantas() const { return Numero(Text(), 0); }
  bool Valida(modelo::TFrmMod& form) override {
    if (Quantas() < minimo) return Recusa(form, "Nr. Parc. Invalido", bxWarning);
    return Quantas() <= maximo || Recusa(form, "Excede Parcelas", bxWarning);
  }
};

// The day on which a debit is due. The message has it as a text behind a tag.
class Vencimento : public Rotulo, public MaskEdit {
 public:
  Vencimento(Panel& painel, std::string rotulo, std::string dica, const char* tag)
      : Rotulo(painel, std::move(rotulo)), MaskEdit(painel, DATA, std::move(dica)), tag_(tag) {}

  bool Confere(TFrmMod& form, Date primeiro, std::optional<Date> ultimo = {}) {
    auto dia = ParseDate(Text());
    if (!dia || *dia < primeiro) return form.Recusa("Data inválida"_w, *this, bxWarning);
    return !ultimo || *dia <= *ultimo || form.Recusa("Excede Prazo", *this, bxWarning);
  }
  bool Grava(TFrmMod& form) const {
    auto dia = ParseDate(Text());
    form.textos[kDataPreCDC] = dia ? tag_ + AnoMesDia(*dia) : "";
    return !dia || ::Grava(DORSEL_DATA_PREDATADO, DateText(*dia, ""));
  }

 private:
  const char* tag_;
};
struct DataPreDatado : Vencimento {
  DataPreDatado(Panel& painel, std::string rotulo)
      : Vencimento(painel, std::move(rotulo), "Forneça a data do Pré-datado (DD/MM/AAAA)"_w, "019:") {}
};
struct DataPrimeiraParcela : Vencimento {  // today, unless another is typed
  explicit DataPrimeiraParcela(Panel& painel)
      : Vencimento(painel, "Data 1a Parc.:", "Forneça a data da primeira parcela (DDMMAAAA)"_w, "016:") {
    OnExit = [this] { Completa(); };
  }
  void Completa() {
    if (Trim(RemoveFormato(Text())).empty()) SetText(DateText(Today()));
  }
};

}  // namespace corvel
