// Every call loads the top-up products from the host; only then the operator gets the menu.
#include "modules/loyalty/abrel/abrel.h"

namespace abrel {

std::optional<std::string> TrataServicoXAbrel(char letra, std::size_t maximo) {
  std::string registro;
  for (unsigned i = 0; KalvorLeCampoMaxLen(KALVOR_REGISTROS_SERVICO, i, registro) >= 0; ++i)
    if (registro.starts_with(letra) && registro.size() - 1 <= maximo) return registro.substr(1);
  return std::nullopt;
}

constexpr TDescritorTransacao TrnObtemTabelaParametros{
    240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", KALVOR_SUBFUNCAO}};
struct TFrmMod_ObtemTblProd : TFrmMod_Cons {
  TFrmMod_ObtemTblProd() : TFrmMod_Cons(TrnObtemTabelaParametros, 1224, 1225) { aceita1 = true; }
  bool InicializaTransacaoConsulta() override {
    return Grava({{KALVOR_REDE_DESTINO, kRede}, {KALVOR_SUBFUNCAO, "00"}});
  }
};

static std::string CarregaProdutos(TAbrelMain& modulo) {  // "", or why there are none
  if (!Realiza_Consulta<TFrmMod_ObtemTblProd>()) return TextoDoHost(1239);
  auto tabela = TrataServicoXAbrel('P', std::string::npos);
  if (!tabela) return Msg(1239);  // the host's text speaks of an approval
  Registro r{*tabela};
  for (auto n = Numero(r(3), 0); n > 0 && !r.Acabou(); --n) {
    auto codigo = r(4), descricao = r(25), valor = r(1);
    modulo.produtos.push_back({codigo, descricao, valor == "0", valor == "1"});
  }
  return "";
}

struct TFrmAdm_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    opcoes = {{Msg(1111), FrmCons_Saldo}, {Msg(1226), FrmRecAbrel_Trn}};
  }
};

}  // namespace abrel

using namespace abrel;

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  TAbrelMain modulo;
  auto falha = CarregaProdutos(modulo);
  if (falha.empty()) return void(CriaExecutaForm<TFrmAdm_Mnu>());
  MsgBox(Msg(1223), modulo.TITULO_APLICACAO);
  NegaPedido(falha);
}
MODULE_ENTRY void ExecutaVenda(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
