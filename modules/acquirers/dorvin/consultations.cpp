// What financing would cost. Before a sale the reply is only shown: the menu comes back, and puts the card's services
// and all other fields back as they were. As an administrative function it answers the POS when it is printed.
#include "modules/acquirers/dorvin/dorvin.h"

namespace dorvin {

constexpr TDescritorTransacao TrnConsultaCredito{63, CONSULTA,
    {KALVOR_REDE_DESTINO, "", KALVOR_TIPO_OPERACAO_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, DORSEL_NUM_PARCELAS,
        KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_TAXA_SERVICO, {DORSEL_VALOR_ENTRADA, 4}}};
constexpr TDescritorTransacao TrnConsultaDebito{39, CONSULTA,
    {KALVOR_REDE_DESTINO, "", {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, {DORSEL_VALOR_ENTRADA, 4},
        DORSEL_NUM_PARCELAS, {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA}};

struct TFormConsulta : TFormTrans {
  EditParcelas edNumParcelas{pnCaptura};

  TFormConsulta(const std::string& tipo, const TDescritorTransacao& trn)
      : TFormTrans("CONSULTA CONDIÇÕES DE FINANCIAMENTO - "_w + tipo) {
    pDescritorTrn = trn;
    edNumParcelas.Propoe(modulo.administrativa ? 2 : NumeroDe(DORSEL_NUM_PARCELAS, 2), MaximoDeParcelas());
    edNumParcelas.Enabled = modulo.administrativa || SemParcelasNoPedido();
  }
  bool NoLimite() const { return VerificaNumeroParcelas(edNumParcelas.Text(), 2); }
  bool ValidaCamposForm() override { return ValidaParcelas(edNumParcelas, 2, NoLimite()); }
  bool Operacao() override {
    Grava(DORSEL_NUM_PARCELAS, edNumParcelas.Text());
    Limpa({DORSEL_VALOR_ENTRADA});
    return Executa(pDescritorTrn, kCartao);
  }
  bool Conclui() override {
    if (Resultado() != 0) return true;
    if (!FormVerConsulta(lbTitulo.Caption, modulo.administrativa)) return false;
    return true;
  }
};

struct TFormConsultaCredito : TFormConsulta {
  TFormConsultaCredito() : TFormConsulta("CRÉDITO"_w, TrnConsultaCredito) {}
};
static bool VerificaDataParceladaDorvin(const std::string& data) { return VerificaDataParcelada(data) == 0; }
struct TFormConsultaDebito : TFormConsulta {
  EditPrimeiraData edDataPrimLancamento{pnCaptura};

  TFormConsultaDebito() : TFormConsulta("DÉBITO"_w, TrnConsultaDebito) {}
  bool ValidaCamposForm() override {
    if (!modulo.administrativa) return TFormConsulta::ValidaCamposForm() && ValidaPrimeiraData(edDataPrimLancamento);
    return ValidaParcelas(edNumParcelas, 2, NoLimite(), "Excede parcelas.") &&
           (VerificaDataParceladaDorvin(edDataPrimLancamento.Text()) ||
               Erro("Data do primeiro lançamento inválida."_w, edDataPrimLancamento));
  }
  bool Operacao() override {
    Grava(DORSEL_DATA_PREDATADO, edDataPrimLancamento.Valor());
    return TFormConsulta::Operacao();
  }
};
int FormConsultaCredito(Form* chamador) { return CriaExecutaForm<TFormConsultaCredito>(chamador); }
int FormConsultaDebito(Form* chamador) { return CriaExecutaForm<TFormConsultaDebito>(chamador); }

}  // namespace dorvin
