// Tells the host the totals of the shop's sales.
#include "modules/generic/generico.h"

namespace generico {

constexpr TDescritorTransacao TrnFlashVenda{85, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, {DORSEL_VALOR_TOTAL, 4}, DORSEL_QTD_REGISTROS,
        {KALVOR_REPETIDOR, Tam(1)}, DORSEL_TOTALIZADOR_FLASH}};

struct TFrmMod_FlashVenda : modelo::TFrmMod_Cons {
  TFrmMod_FlashVenda() : TFrmMod_Cons(TrnFlashVenda, 1535, 1536) {}

  bool Envia() {
    constexpr int kMaximo = 32;
    auto n = NumeroDe(DORSEL_QTD_REGISTROS);
    if (n > kMaximo) Caixa(Formata(Msg(1539), {1, kMaximo}));
    if (n <= 0 || n > kMaximo) return false;
    Converte(unsigned(n), RemoveFormato);
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(n);
    auto resultado = VerificaAutorizaTransacao();
    Converte(unsigned(n), Dollar);
    return resultado == 0 || resultado == 1;
  }

 private:
  static void Converte(unsigned n, std::string (*formato)(const std::string&)) {
    for (unsigned i = 0; i < n; ++i) Grava(DORSEL_TOTALIZADOR_FLASH, formato(LeCampo(DORSEL_TOTALIZADOR_FLASH, i)), i);
  }
};

int FrmMod_FlashVenda(Form*) {
  auto form = CreateForm<TFrmMod_FlashVenda>();
  form->Show();
  bool aceita = form->Envia();
  form->Hide();
  if (!aceita) {
    form->Caixa(Msg(1538));
    NegaPedido(1537);
    return mrOk;
  }
  if (Trim(LeCampo(KALVOR_SERVICO_D)).empty()) Grava(DORSEL_MENSAGEM_OPERADOR, "Transação OK"_w);
  KalvorGravaArquivo();
  return mrOk;
}

}  // namespace generico
