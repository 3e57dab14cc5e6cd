// "Parcele Mais": a debit sale in instalments whose first due date the customer chooses from the host's list.
#include "modules/acquirers/marlo/debit_sale.h"

namespace marlo {

constexpr TDescritorTransacao TrnDebitoParceleMais{38, MERCADORIA, TrnInicioDebito,
    {{"3", '\4'}, {KALVOR_INTERVALO_PARCELAS, '\4'}, {DORSEL_NUM_PARCELAS, '\4'}, DORSEL_VALOR_PARCELA,
        DORSEL_CODIGO_PLANO, kIdentificacao, kTrilhas, kContactless, kChip}};

static std::vector<Item> VerificaServico5DiasParcelas() {  // "DIASPPARC:30,60,90"
  auto lista = Separa(VerificaServico5String("DIASPPARC:"), ",");
  if (!lista.empty() && lista.back().size() < 2) lista.pop_back();
  std::vector<Item> opcoes;
  for (auto& item : lista) {
    auto dias = Trim(item);
    if (dias.size() <= 3 && Numero(dias, -1) >= 0) opcoes.push_back(dias + " " + Msg(1435));
  }
  return opcoes;
}

struct TFrmDeb_ParceleMais : TFrmDeb_Trn {
  NumParcelas edNumParcelas{pnCaptura};
  Label lbVenctPrimeiraParcela{pnCaptura, "Venctº da 1ª Parcela:"_w};
  ComboBox cbVenctPrimeiraParcela{
      pnCaptura, VerificaServico5DiasParcelas(), "Selecione o vencimento da primeira parcela."};
  Label lbValorParcela{pnCaptura, "Valor da Parcela:"};
  Ligado<EditValor> edValorParcela{DORSEL_VALOR_PARCELA, pnCaptura, 12, "Forneça o valor de cada parcela."_w};
  Label lbCodTabela{pnCaptura, "Código da Tabela"_w};
  Edit edCodTabela{pnCaptura, 4, "Forneça o código da tabela"_w, PermiteNumerico_BS_Enter};

  TFrmDeb_ParceleMais() {
    lbTitulo.Caption = "CARTÃO DE DÉBITO PARCELE MAIS"_w;
    pDescritorTrn = TrnDebitoParceleMais;
    processamento = "024";
    edNumParcelas.maximo = PegaNumMaxParcelaCDC();
    Preenche(edCodTabela, Trim(LeCampo(DORSEL_CODIGO_PLANO)));
    edCodTabela.Visible = !edCodTabela.Text().empty();
  }
  bool ValidaCamposForm() override {
    if (!TFrmDeb_Trn::ValidaCamposForm()) return false;
    if (!cbVenctPrimeiraParcela.Chosen())
      return Recusa("Tipo de vencimento da primeira parcela inválido"_w, cbVenctPrimeiraParcela);
    auto parcela = Numero(edValorParcela.Valor(), 0);
    return (parcela > 0 && parcela < Numero(edValor.Valor(), 0)) ||
           Recusa("Valor da Parcela Inválido"_w, edValorParcela);
  }
  bool GravaCamposKalvor() override {
    Limpa({DORSEL_DATA_PREDATADO, DORSEL_VALOR_ENTRADA});  // the POS's own plan: this one is between customer and host
    return TFrmDeb_Trn::GravaCamposKalvor() &&
           Grava({{KALVOR_INTERVALO_PARCELAS, Separa(cbVenctPrimeiraParcela.Text(), " ").at(0)},
               {DORSEL_CODIGO_PLANO, edCodTabela.Visible ? "CPLANO:" + edCodTabela.Text() : ""}});
  }
};
int FrmDeb_ParceleMais(Form* chamador) { return CriaExecutaForm<TFrmDeb_ParceleMais>(chamador); }

}  // namespace marlo
