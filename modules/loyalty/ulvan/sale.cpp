// The sale of a voucher: the host names the distributors, then the products of the chosen one.
#include "common/host_values.h"
#include "modules/loyalty/ulvan/ulvan.h"

namespace ulvan {

constexpr TDescritorTransacao TrnConsultaOperadoras{240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "91", "00"}};
constexpr TDescritorTransacao TrnConsultaProdutos{
    240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "91", "05", DORSEL_OPERADORA}};
constexpr TDescritorTransacao TrnVenda{240, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, "10", DORSEL_VALOR_TOTAL, DORSEL_OPERADORA,
        DORSEL_PRODUTO_CODIGO}};

static std::string Reais(long long centavos) { return Dollar(std::to_string(centavos)); }

// ---- the host's records: a letter, three characters of their type, then the data

static Registro ServicoX() {
  return {NumeroDe(KALVOR_QTD_SERVICO_X) > 0 ? LeSegredo(KALVOR_REGISTROS_SERVICO) : "", 4};
}
static std::size_t Tamanho(Registro& r) { return std::size_t(std::max(Numero(r(2), 0), 0LL)); }

static std::vector<CodigoNome> Trata_Servico_X_Operadoras_G00() {
  std::vector<CodigoNome> operadoras;
  auto r = ServicoX();
  for (auto n = Tamanho(r); n > 0 && !r.Acabou(); --n) operadoras.push_back({r(5), r(Tamanho(r))});
  return operadoras;
}

static void GravaValores(const TProdutoVale& produto, unsigned i = 0) {
  auto texto = [](long long centavos) { return centavos > 0 ? Reais(centavos) : ""; };
  Grava(DORSEL_PRODUTO_VALOR, texto(produto.valor), i);
  Grava(DORSEL_PRODUTO_VALOR_TOTAL, texto(produto.minimo), i);
  Grava(DORSEL_VALOR_LIMITE, texto(produto.maximo), i);
}

// The POS gets the whole list.
static std::vector<TProdutoVale> TrataServicoX_Produtos() {
  std::vector<TProdutoVale> produtos;
  auto r = ServicoX();
  for (unsigned i = 0, n = unsigned(Tamanho(r)); i < n && !r.Acabou(); ++i) {
    auto codigo = r(7);
    auto tamanho = Tamanho(r);
    produtos.push_back({{codigo, r(tamanho)}, Numero(r(12), 0), Numero(r(12), 0), Numero(r(12), 0)});
    auto& p = produtos.back();
    if (!p.codigo.empty()) Grava(DORSEL_PRODUTO_CODIGO, p.codigo, i);
    if (tamanho > 0) Grava(DORSEL_DADOS_FORMA_PAGAMENTO, tamanho, i);
    if (!p.nome.empty()) Grava(DORSEL_PRODUTO_TIPO, p.nome, i);
    GravaValores(p, i);
    Grava(DORSEL_QTD_PRODUTOS, produtos.size());
  }
  return produtos;
}

static void GravaVale() {
  if (auto r = ServicoX(); !r.dados.empty()) Grava({{DORSEL_CODIGO_ITEM, r(15)}, {DORSEL_COD_AUTORIZACAO_PBM, r(7)}});
  if (NumeroDe(KALVOR_QTD_SERVICO_I) > 0) KalvorSetaViasCupomModulo(1);
}
static void VerificaGravaNSUHostUltragaz() {  // with it the voucher is cancelled. Without one our own number holds
  auto numero = ServicoQ("011");
  if (!numero.empty() && numero.size() <= 12) Grava(DORSEL_NUM_DOCUMENTO, numero);
}

// ---- product and amount

struct TFrmCnsRec_Cap : TFrmConfirma<TFrmMod> {
  Label lbCodOperador{pnCaptura, "Código Operador:"_w};
  Edit edCodOperador{pnCaptura, 10, Msg(227)};
  ListaCodigoNome<TProdutoVale> cbProduto{{DORSEL_PRODUTO_CODIGO, 939}, pnCaptura, Msg(1220), Msg(939)};
  Label lbValor{pnCaptura, Msg(546)};
  ValorTransacao edValor{{DORSEL_VALOR_TOTAL, 26}, pnCaptura, 12, Msg(26)};

  TFrmCnsRec_Cap() {
    lbTitulo.Caption = Msg(1358);
    pDescritorTrn = TrnVenda;
    Preenche(edCodOperador, LeCampo(DORSEL_OPERADORA));
    cbProduto.Oferece(Estado<TUlvanMain>().produtos, 0);
  }
  bool ValidaCamposForm() override {
    if (!TFrmConfirma::ValidaCamposForm()) return false;
    auto& produto = cbProduto.Escolhida();
    auto valor = Numero(edValor.Centavos(), 0);
    bool doPos = !edValor.Enabled;
    return doPos || DentroDosLimites(valor, produto.minimo, produto.maximo) ||
           Recusa(Formata(Msg(1501), {Reais(produto.minimo), Reais(produto.maximo)}), edValor);
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    // What is sold takes the first place of the POS's list, and must not stand there with the price of another.
    Grava(DORSEL_PRODUTO_TIPO, Trim(cbProduto.Escolhida().nome.substr(0, 40)));
    GravaValores(cbProduto.Escolhida());
    if (VerificaAutorizaTransacao() == 0) {
      GravaVale();
      VerificaGravaNSUHostUltragaz();
    }
    Encerra();
  }
};

// ---- the distributor

struct TFrm_SelOper : TFrmConfirma<TFrmMod> {
  ListaCodigoNome<> cbOperadora{{DORSEL_OPERADORA, 88}, pnCaptura, Msg(607), Msg(88)};

  TFrm_SelOper() {
    lbTitulo.Caption = Msg(1367);
    pDescritorTrn = TrnConsultaProdutos;
    cbOperadora.Oferece(Estado<TUlvanMain>().operadoras, 0);
  }
  bool CarregaProdutos() {
    HelperExchange consulta(HelperExchange::kAsked);
    VerificaAutorizaTransacao();
    return !(Estado<TUlvanMain>().produtos = TrataServicoX_Produtos()).empty();
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Grava(DORSEL_NOME_OPERADORA, Trim(cbOperadora.Escolhida().nome.substr(0, 20)));
    if (!CarregaProdutos())
      Encerra(991);
    else if (CriaExecutaForm<TFrmCnsRec_Cap>(this) != mrOk)
      Encerra(801);
  }
};

struct TFrmMod_ConsOperadoras : TFrmMod_Cons {
  TFrmMod_ConsOperadoras()
      : TFrmMod_Cons(TrnConsultaOperadoras, 727, 730, NumeroDe(KALVOR_REDE_DESTINO) == kFendra ? 1370 : 1371) {
    aceita1 = true;
  }
};

int FrmVenda(Form* chamador) {
  bool aceita = Realiza_Consulta<TFrmMod_ConsOperadoras>();
  auto& operadoras = Estado<TUlvanMain>().operadoras = Trata_Servico_X_Operadoras_G00();
  if (aceita && !operadoras.empty()) return CriaExecutaForm<TFrm_SelOper>(chamador);
  NegaPedido(aceita ? Msg(976) : Trim(TextoDoHost(976)));
  return mrOk;
}

}  // namespace ulvan
