// What the operator chooses for a fleet card: the credit line, and one of the host's products for one of the POS.
#include "modules/fuel/ticket/ticket.h"
#include "modules/templates/code_choice.h"

namespace ticket {

struct TFrmLinhaCredito : TFrmColetaCampo_Mod<TFrmMod> {
  ListaCodigoNome<> cbLinhaCredito{{KALVOR_LINHA_CREDITO, 1570}, pnCaptura, Msg(1569), Msg(1480) + " " + Msg(1075)};
  TFrmLinhaCredito() { lbTitulo.Caption = Msg(1481); }
};

static bool TrataLinhasCredito(const std::vector<CodigoNome>& linhas) {
  auto& modulo = Estado<TTicketMain>();
  for (auto& linha : linhas)  // one that the card lacks refuses them all
    if (modulo.tarmel->TarmelObtemQtdMaxProdutos(modulo.dadosCartao.c_str(), int(Numero(linha.codigo, 0))) < 1)
      return PresetaRecusa(1594);
  if (linhas.size() == 1) return Grava(KALVOR_LINHA_CREDITO, RemoveFormato(linhas[0].codigo));
  if (!LeCampo(KALVOR_LINHA_CREDITO).empty()) return true;  // chosen at the card-prefix query, whose rules follow it

  auto form = CreateForm<TFrmLinhaCredito>();
  form->cbLinhaCredito.Oferece(linhas);
  return form->ShowModal() == mrOk;
}

bool VerificaTrataLinhasCredito() {
  if (NumeroDe(DORSEL_OPERACAO) == kAtualizacao) {  // it goes without one
    auto casas = ObtemCasasDecimais();
    if (casas.unitario < 0) return PresetaRecusa(Formata(Msg(1964), {casas.unitario}));
    if (casas.quantidade < 0) return PresetaRecusa(Formata(Msg(1965), {casas.quantidade}));
    return ObtemFlagsDoCartao().has_value();
  }
  Registro registro{ServicoQ("019T00")};
  std::vector<CodigoNome> linhas;
  for (auto quantas = Numero(registro(2), 0); quantas > 0; --quantas) {
    linhas.push_back({registro(4), registro(20)});
    registro(18);
  }
  return linhas.empty() ? PresetaRecusa(1592) : TrataLinhasCredito(linhas);
}

struct TFrmProduto : TFrmColetaCampo_Mod<TFrmMod> {
  Label lbInfoNomeProdPDV{pnCaptura, Msg(1599)};
  Edit lbNomeProdPDV{pnCaptura};
  Label LbProdutos{pnCaptura, Msg(1598)};
  ComboBox cbProduto{pnCaptura, {}, Msg(1597) + " " + Msg(1075)};

  TFrmProduto() { lbTitulo.Caption = Msg(1595); }
  bool ValidaCamposForm() override { return cbProduto.Chosen() || Recusa(1221, cbProduto); }
};
int FrmProduto(const std::string& nomeNoPDV, const std::vector<std::string>& doHost) {
  auto form = CreateForm<TFrmProduto>();
  form->Preenche(form->lbNomeProdPDV, nomeNoPDV);
  form->cbProduto.Items.assign(doHost.begin(), doHost.end());
  return form->ShowModal() == mrOk ? form->cbProduto.ItemIndex : -1;
}

}  // namespace ticket
