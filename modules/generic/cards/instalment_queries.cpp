// Ask the host what the instalments of a sale would be. Nothing is sold.
#include "modules/generic/cards/credit_sale.h"
#include "modules/generic/cards/debit_sale.h"

namespace generico {

constexpr TDescritorTransacao TrnConsultaCredito{63, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO,
        DORSEL_NUM_PARCELAS, KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_TAXA_SERVICO,
        {DORSEL_VALOR_ENTRADA, 4}, KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas, {DORSEL_CICLOS, "CICLOS:"},
        kChip}};
constexpr TDescritorTransacao TrnConsultaCDC{39, CONSULTA, TrnInicioDebito,
    {{DORSEL_VALOR_ENTRADA, 4}, DORSEL_NUM_PARCELAS, {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO,
        KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas, kChip}};

struct TFrmCon_AdmCrdPar : TFrmCrd_Trn {
  NumParcelas edNumParcelas{pnCaptura};
  ValorEntrada edValorEntrada{pnCaptura};

  TFrmCon_AdmCrdPar() {
    lbTitulo.Caption = Msg(437);
    pDescritorTrn = TrnConsultaCredito;
    edCiclos.Permite(Ciclos::kConsulta);
    edValorEntrada.SegueMensagem(pDescritorTrn);
    edValorEntrada.semEntrada = LeCampo(edValorEntrada.campo.id);
    if (Yomba()) edValorEntrada.Visible = edCodProd.Visible = false;
  }
  void Estrada() override {
    bCapturaSenha = bVerificaTrnEspecificaCapturaSenhaDiferenteDefault("044");
    ConsultaComCartao();
  }
  int VerificaAutorizaTransacao() override {
    if (PeloDocumento()) Grava(KALVOR_TIPO_OPERACAO_CARTAO, "24");
    return TFrmCrd_Trn::VerificaAutorizaTransacao();
  }
};
int FrmCon_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCon_AdmCrdPar>(chamador); }

struct TFrmCon_ParAdm : TFrmCpr_ParAdm<TFrmDeb_Trn, TrnConsultaCDC> {
  TFrmCon_ParAdm() : TFrmCpr_ParAdm(455) {}
  void Estrada() override {
    ConsultaComCartao();
    // The sale that follows reads its card anew. All else the menu puts back.
    if (LeCampo(KALVOR_RESULTADO_MODULO) == "1") Limpa({KALVOR_CARTAO});
  }
};
int FrmCon_ParAdm(Form* chamador) { return CriaExecutaForm<TFrmCon_ParAdm>(chamador); }

}  // namespace generico
