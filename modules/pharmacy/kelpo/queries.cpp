// What is asked of the host without the operator: the parameters of the day, and the table of products.
#include "modules/pharmacy/kelpo/kelpo.h"

namespace kelpo {

constexpr TDescritorTransacao TrnConsultaParametroProdutos{240, CONSULTA, TrnCabecalho, {"04"}};
constexpr TDescritorTransacao TrnConsultaProdutos{240, CONSULTA, TrnCabecalho, {"01"}};
constexpr auto kArquivo = "Cliente.ini", kGerais = "InformacoesGeraisProdutos", kCarga = "DadosProduto";

// ---- parameters

bool PermiteCancelamento() { return IniFile(kArquivo).Flag(kGerais, "PermiteCancelamento"); }
long long QtdemaxProdutosCompra() { return IniFile(kArquivo).Number(kGerais, "QtdemaxProdutosCompra", 1); }
void GuardaInformacoesGerais() {
  auto registro = UltimoServicoQ("021H50");
  if (registro.empty()) return;
  IniFile ini(kArquivo);
  ini.Set(kGerais, "PermiteCancelamento", registro.starts_with('1') ? "1" : "0");
  ini.Set(kGerais, "QtdemaxProdutosCompra", std::to_string(Numero(Trecho(registro, 2, 3), 1)));
}
bool VerificaCargaParametros() {
  return !IniFile(kArquivo).Text(kCarga, "UltimaCargaParametro").starts_with(DateText(Today(), ""));
}

struct TFrmObtemPar_Mod : TFrmMod_Cons {
  TFrmObtemPar_Mod() : TFrmMod_Cons(TrnConsultaParametroProdutos, 727, 1495) {}
};
bool Realiza_Consulta_Parametros() {
  auto DataParametroProduto = DateText(Today(), "") + HoraAtual();
  auto form = CreateForm<TFrmObtemPar_Mod>();
  bool carregados = form->Realiza_Consulta();
  auto texto = LeCampo(KALVOR_SERVICO_D);
  if (!texto.empty()) form->Caixa(texto);
  if (!carregados) return Nega(Resultado() == 255 ? Msg(1055) : texto);
  GuardaInformacoesGerais();
  if (!texto.empty()) PresetaRecusa(texto);
  IniFile ini(kArquivo);
  for (auto* chave : {"DataHoraUltimaCargaParametro", "UltimaCargaParametro"})
    ini.Set(kCarga, chave, DataParametroProduto);
  return true;
}

// ---- products

struct TFrmMod_ConsultaProd : TFrmMod_Cons {
  TFrmMod_ConsultaProd() : TFrmMod_Cons(TrnConsultaProdutos, 1343, 1485) {}

  void Carrega_Produtos() {  // this query is the request itself: its result is the POS's
    Show();
    int resultado = VerificaAutorizaTransacao();
    if (resultado == 0 || resultado == 1) return GravaDadosServicoQ();
    Caixa(TextoDoHost(1239));
    if (resultado == 255)
      Grava({{DORSEL_MENSAGEM_OPERADOR, Msg(1055)}, {DORSEL_OPERACAO, "1"}, {DORSEL_STATUS_TRANSACAO, "131"}});
  }
  static void GravaDadosServicoQ() {
    constexpr ColunaRegistro kProduto[] = {
        {8, DORSEL_PRODUTO_CODIGO, kComoEstiver}, {40, DORSEL_PRODUTO_NOME, kComoEstiver}};
    GuardaInformacoesGerais();
    Leitor tabela{UltimoServicoQ("021H10")};
    int produtos = tabela.Quantidade(2);
    Grava({{DORSEL_OPERACAO, "01"}, {DORSEL_QTD_PRODUTOS, produtos}});
    if (produtos == 0) PresetaRecusa(1239);
    tabela.GravaItens(kProduto, produtos, Leitor::kValeOQueVeio);
    if (auto maximo = QtdemaxProdutosCompra(); maximo > 0) Grava(DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, maximo);
  }
};
void ConsultaProdutos(TFrmMod& menu) {
  CreateForm<TFrmMod_ConsultaProd>()->Carrega_Produtos();
  menu.Encerra();
}

}  // namespace kelpo
