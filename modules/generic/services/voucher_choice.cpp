// What comes before the sale of a voucher or a ticket: the host's suppliers, events and products.
#include "modules/generic/collectors.h"
#include "modules/generic/services/voucher.h"

namespace generico {

Campos CamposSAV(const char* grupo) {
  auto operacao = NumeroDe(DORSEL_OPERACAO);
  auto funcao = operacao == kIngresso ? "93" : operacao == kVoucherOuIngresso ? "94" : "92";
  return {{KALVOR_REDE_DESTINO, kRedeSAV}, {KALVOR_TIPO_FUNCAO, funcao}, {KALVOR_GRUPO_PAGAMENTO, grupo}};
}

// ---- suppliers

constexpr TDescritorTransacao TrnConsultaFornecedoresSAV{240, CONSULTA, TrnSAV, {"VRS:1"}};

struct TFrmConsFornec : TFrmServico_Cons {
  TFrmConsFornec() : TFrmServico_Cons(TrnConsultaFornecedoresSAV, 1829, 1830, 1828, CamposSAV("00")) {
    Limpa({KALVOR_FORNECEDORES, DORSEL_NUM_DOCUMENTO});  // the sale names the number of its own queries
  }
};
bool RealizaConsultaFornecedores() { return Realiza_Consulta<TFrmConsFornec>(); }

struct Fornecedor {
  OperacaoSAV vende;
  std::string codigo, nome, opcoes;  // the last has three letters, whose meaning differs for vouchers and tickets
};

// Adds those of the reply. False: the POS has its answer.
static bool TrataServicoFornecedores(OperacaoSAV vende, bool obrigatorios, std::vector<Fornecedor>& lista) {
  constexpr std::size_t kCabecalho = 10, kItem = 39;
  auto registro = ServicoQ(vende == kVoucher ? "021H20" : "021H21");
  auto quantos = Numero(Trecho(registro, 9, 10), 0);
  if (quantos <= 0) return !obrigatorios || Nega(1826);
  for (auto de = kCabecalho; quantos > 0 && de + kItem <= registro.size(); de += kItem, --quantos) {
    auto item = registro.substr(de, kItem);
    lista.push_back({vende, Trecho(item, 1, 4), Trim(Trecho(item, 5, 24).c_str()), Trecho(item, 37, 39)});
  }
  return !lista.empty() || Nega(1827);
}

static bool GravaFornecedor(const Fornecedor& fornecedor) {  // false: given up
  bool voucher = fornecedor.vende == kVoucher;
  Limpa({KALVOR_EAN_DIGITADO});
  if (voucher && fornecedor.opcoes[0] == 'S' && !FrmColetaCampoEAN()) return false;
  if (!voucher || LeCampo(DORSEL_IDENTIFICA_CLIENTE) != "1")
    Limpa({DORSEL_IDENTIFICA_CLIENTE});
  else if (fornecedor.opcoes[2] == 'N')
    Grava(DORSEL_IDENTIFICA_CLIENTE, "0");
  return Grava({{KALVOR_FORNECEDORES, fornecedor.codigo}, {KALVOR_QTD_ESPERADA, fornecedor.opcoes[voucher ? 1 : 0]}});
}

// The operation becomes what the chosen one sells.
static bool DisponibilizaSelecionaFornecedores() {
  auto pedida = NumeroDe(DORSEL_OPERACAO);
  bool ambos = pedida == kVoucherOuIngresso;
  std::vector<Fornecedor> lista;
  for (auto vende : {kVoucher, kIngresso})
    if ((ambos || vende == pedida) && !TrataServicoFornecedores(vende, !ambos, lista)) return false;
  if (lista.empty()) return Nega(1826);

  std::vector<std::string> nomes;
  for (auto& fornecedor : lista) nomes.push_back(fornecedor.nome);
  int escolha = FrmSelecOpcao(Msg(2083), nomes);
  if (escolha < 0 || !GravaFornecedor(lista[std::size_t(escolha)])) return false;
  return !ambos || Grava(DORSEL_OPERACAO, lista[std::size_t(escolha)].vende);
}

// ---- products

constexpr TDescritorTransacao TrnConsultaSAV_Voucher{240, CONSULTA, TrnSAV, {KALVOR_FORNECEDORES, KALVOR_EAN_DIGITADO}};
constexpr TDescritorTransacao TrnConsultaProdutosSetoresSAV{240, CONSULTA, TrnConsultaSAV_Voucher,
    {{"PRODX:", JUNTO}, {KALVOR_REPETIDOR, Tam(1)}, {KALVOR_EVENTOS, JUNTO}, "", KALVOR_DADO_DA_MENSAGEM}};

struct TFrmConsProd : TFrmServico_Cons {
  TFrmConsProd() : TFrmServico_Cons(TrnConsultaSAV_Voucher, 1834, 1835, 1831, CamposSAV("01")) {}
};
struct TFrmConsProdSetores : TFrmServico_Cons {
  TFrmConsProdSetores() : TFrmServico_Cons(TrnConsultaProdutosSetoresSAV, 1834, 1835, 1831, CamposSAV("01")) {}
  bool InicializaTransacaoConsulta() override {
    auto escolhidos = unsigned(NumeroDe(KALVOR_PRODX));
    for (unsigned i = 0; i < escolhidos; ++i) Grava(KALVOR_EVENTOS, Trim(LeCampo(KALVOR_RESPOSTA_PERGUNTAS, i)), i);
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = escolhidos > 0 ? Vez(escolhidos) : NENHUMA;
    return GravaCampos(campos) && Grava(KALVOR_QTD_EVENTOS, escolhidos);
  }
};

static bool EscolheVoucher() { return Realiza_Consulta<TFrmConsProd>() && VerificaTrataCampoProdXSAV(Msg(1833), 1); }
static bool EscolheIngresso() {
  Limpa({DORSEL_VALOR_TOTAL});
  return VerificaTrataCampoProdXSAV_Evento(Msg(2087), 1) && Realiza_Consulta<TFrmConsProdSetores>() &&
         VerificaTrataCampoProdXSAV(Msg(2088), 1);
}

int RealizaVendaSAV(Form* chamador) {
  if (DisponibilizaSelecionaFornecedores() &&
      (NumeroDe(DORSEL_OPERACAO) == kVoucher ? EscolheVoucher : EscolheIngresso)())
    return FrmVendaSAV(chamador);
  KalvorGravaArquivo();
  return mrOk;
}

}  // namespace generico
