#include "modules/generic/cards/product_list.h"

#include <algorithm>

namespace generico {

TFrmObtemListaProduto_Trn::TFrmObtemListaProduto_Trn() {
  edValor.Visible = lbAlerta.Visible = false;
  lbAlerta.Large = true;
}
bool TFrmObtemListaProduto_Trn::ValidaCamposForm() {
  bool escolhe = cbCodigoRede.Visible && cbCodigoRede.Enabled;
  return TFrmTrn_Mod::ValidaCamposForm() &&
         (!escolhe || cbCodigoRede.Chosen() || Recusa(1447, cbCodigoRede, bxWarning));
}
bool TFrmObtemListaProduto_Trn::GravaCamposKalvor() {
  if (cbCodigoRede.Chosen()) Grava(KALVOR_REDE_DESTINO, RemoveFormato(cbCodigoRede.Text().substr(0, 4)));
  return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_TIPO_FUNCAO, "1");
}
void TFrmObtemListaProduto_Trn::Estrada() {
  if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
  lbAlerta.Visible = true;
  bool prodx = false;
  auto lePagina = [&] {
    prodx = !VerificaServico5String("PRODX:", true).empty();
    return prodx ? lista.LePRODX() : LePagina();
  };
  lista.Carrega(*this, lePagina, [this] { TrataRespostaTransacao(); });
  prodx ? lista.GravaPRODX(true) : Trata_Lista_Produtos();
  if (responde) Encerra();
  ModalResult = mrOk;
}

// ---- the list of a fuel network

constexpr TDescritorTransacao TrnObtemListaProdutos{23, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", "", {KALVOR_TIPO_FUNCAO, "FUELCTRL:"}, {KALVOR_CONTINUA_TRN, "CONT:"}}};

struct RedeCombustivel {
  std::string nome, codigo;
};
static std::vector<RedeCombustivel> RedesComLista() {
  IniFile redes("TrnCombustivel.ini"), habilitadas("ClienteTrn.ini");
  std::vector<RedeCombustivel> comLista;
  for (auto& nome : redes.Sections())
    if (habilitadas.Flag("ListaProdutosCombustivel", nome)) comLista.push_back({nome, redes.Text(nome, "CodRede")});
  return comLista;
}
bool VerificaSeObtemListaProduto() {
  auto pedida = Trim(LeCampo(DORSEL_CODIGO_REDE));
  return std::ranges::any_of(RedesComLista(), [&](auto& rede) {
    bool serve = pedida.empty() || PreencherZerosEsquerda(pedida, 4) == PreencherZerosEsquerda(rede.codigo, 4);
    return serve && !rede.codigo.empty();
  });
}

struct TFrmObtemListaProduto : TFrmObtemListaProduto_Trn {
  TFrmObtemListaProduto() {
    lbTitulo.Caption = Msg(1343);
    pDescritorTrn = TrnObtemListaProdutos;
    for (auto& rede : RedesComLista())
      cbCodigoRede.Items.push_back(PreencherZerosEsquerda(rede.codigo, 4) + " - Rede " + rede.nome);
    cbCodigoRede.Enabled = cbCodigoRede.Items.size() != 1;
    if (!cbCodigoRede.Enabled) cbCodigoRede.ItemIndex = 0;
  }
};
int FrmObtemListaProduto(Form* chamador) { return CriaExecutaForm<TFrmObtemListaProduto>(chamador); }

}  // namespace generico
