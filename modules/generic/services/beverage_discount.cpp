// How many units of a beverage get a discount, and which: decided at the till, out of the table and of what the
// customer has had. An item that is taken back is counted off again.
#include <algorithm>
#include <charconv>
#include <cmath>

#include "common/decimals.h"
#include "modules/generic/services/beverage_tables.h"

namespace generico {

constexpr auto kSemPar = "EAN_Casado_Sem_Utilizar";  // units that may still pair with the other product
constexpr auto kAntes = "ValorAnterior";             // consumed when the host was asked: of no known units
constexpr auto kUnidades = "Unidades";               // that a consumed value stands for
constexpr long long kSemLimite = 999999999;

static std::string Texto(double valor) {  // "12,5"; a percentage of a price is no whole number of cents
  char digitos[32];
  std::string texto(digitos, std::to_chars(digitos, std::end(digitos), valor, std::chars_format::general, 15).ptr);
  std::ranges::replace(texto, '.', ',');
  return texto;
}
static long long Unidades(double valor, double porUnidade) {
  return porUnidade > 0 ? std::llrint(std::clamp<double>(valor / porUnidade, 0, kSemLimite)) : 0;
}

namespace {
enum Limite { kNenhum, kPorQuantidade, kPorValor };

struct Regra {  // "kind:value:kind of limit:limit:paired product"
  long long tipo, tipoLimite;
  std::string valor, limite, par;

  explicit Regra(const std::string& dados) {
    auto item = Separa(dados.substr(0, dados.find(';')), ":");
    item.resize(5);
    tipo = Numero(item[0], 0), tipoLimite = Numero(item[2], -1);
    valor = item[1], limite = item[3], par = Trim(item[4]);
  }
  bool Percentual() const { return tipo == 2 || tipo == 4; }
  bool Casada() const { return tipo == 3 || tipo == 4; }
  bool OnLine() const { return tipo == 5; }
  double Percentagem() const { return Percentual() ? ComVirgula(valor).value_or(0) : 0; }  // in hundredths
  double PorUnidade(long long preco) const {
    return Percentual() ? double(std::max(preco, 0LL)) * Percentagem() / 10000 : double(Numero(valor, 0));
  }
};

struct Consumo {  // of one product, by the customer at the till: "kind of limit:amount"
  long long quantidade = 0;
  double valor = 0;

  Consumo(IniFile& cliente, std::string codigo) : cliente_(cliente), codigo_(std::move(codigo)) {
    auto dados = LeArqIniCodificado(cliente_, codigo_, kDadosProduto, "");
    auto item = Separa(dados.substr(0, dados.find(';')), ":");
    item.resize(2);
    if (Numero(item[0], 0) == kPorValor)
      valor = ComVirgula(item[1]).value_or(0);
    else
      quantidade = Numero(item[1], 0);
  }
  void GravaProdutoConsumido(long long tipoLimite, long long unidades, double porUnidade) {
    if (tipoLimite == kPorValor && Contadas() == 0) GravaChave(kAntes, Texto(valor));
    if (tipoLimite == kPorValor) GravaChave(kUnidades, std::to_string(Contadas() + unidades));
    Grava(tipoLimite, quantidade + unidades, valor + double(unidades) * porUnidade);
  }
  long long Removiveis(double porUnidade) const { return quantidade != 0 ? quantidade : Unidades(valor, porUnidade); }
  void GravaProdutoRemovido(long long tipoLimite, long long pedidas, double porUnidade) {
    auto tinha = Removiveis(porUnidade);
    if (tipoLimite == kPorValor) GravaChave(kUnidades, std::to_string(std::max(Contadas() - pedidas, 0LL)));
    Grava(tipoLimite, tinha - std::min(pedidas, tinha), valor - std::min(valor, double(pedidas) * porUnidade));
  }
  long long Contadas() const { return Numero(LeArqIniCodificado(cliente_, codigo_, kUnidades, "0"), 0); }
  double Media() const {
    auto antes = ComVirgula(LeArqIniCodificado(cliente_, codigo_, kAntes, "0")).value_or(0);
    return Contadas() > 0 ? std::max(valor - antes, 0.0) / double(Contadas()) : 0;
  }
  long long SemPar() const { return Numero(LeArqIniCodificado(cliente_, codigo_, kSemPar, "0"), 0); }
  void GravaSemPar(long long unidades) { GravaChave(kSemPar, std::to_string(unidades)); }

 private:
  void Grava(long long tipoLimite, long long unidades, double total) {
    auto quanto = tipoLimite < kPorValor ? std::to_string(unidades) : tipoLimite == kPorValor ? Texto(total) : "";
    GravaChave(kDadosProduto, std::to_string(tipoLimite) + ":" + quanto);
  }
  void GravaChave(const char* chave, const std::string& texto) {
    if (ServeDeSecao(codigo_)) GravaArqIniCodificado(cliente_, codigo_, chave, texto);
  }
  IniFile& cliente_;
  std::string codigo_;
};

struct Pedido {
  std::string codigo = LeCampo(DORSEL_PRODUTO_CODIGO);
  long long quantidade = std::min(Numero(SemCasas(LeCampo(DORSEL_PRODUTO_QTD_APROVADA)), 0), kSemLimite);
  long long preco = CentavosDe(DORSEL_PRODUTO_PRECO);

  std::string DadosOnLine() const { return LeArqIniCodificado(kClienteAmbev, codigo, kDadosOnLine, ""); }
};

struct Saldo {  // what the limit still allows
  long long unidades = 0;
  double valor = 0;
  bool faltaPreco = false;
};
}  // namespace

// ---- a discount is asked for

static Saldo SaldoDoLimite(const Regra& regra, const Pedido& pedido, const Consumo& consumo) {
  if (regra.tipoLimite == kNenhum) return {kSemLimite, kSemLimite};
  if (regra.tipoLimite == kPorQuantidade) return {std::max(Numero(regra.limite, 0) - consumo.quantidade, 0LL)};
  auto resta = ComVirgula(regra.limite).value_or(0) - consumo.valor, porUnidade = regra.PorUnidade(pedido.preco);
  if (regra.tipoLimite != kPorValor || resta < 0) return {};
  if (porUnidade > 0) resta = std::min(porUnidade * double(pedido.quantidade), resta);
  return {Unidades(resta, porUnidade), resta, regra.Percentual() && pedido.preco == 0};
}

static void AuditaRecusa(const Regra& regra, double porUnidade, const Saldo& saldo, const Consumo& consumo) {
  auto audita = [](const std::string& nome, double valor, bool sempre = false) {
    if (valor > 0 || sempre) GravaAudit(0, "Realiza_Consulta - " + nome + " : " + Texto(valor));
  };
  audita("iQuantidadeLimite", double(saldo.unidades));
  audita("Quantidade ja Consumida", double(consumo.quantidade));
  audita("Valor Maximo", saldo.valor);
  audita("Valor ja Consumido", consumo.valor);
  audita("Quantidade Aprovada", 0, true);
  audita("Valor do Desconto", porUnidade);
  audita("Valor do Desconto Percentual", regra.Percentagem());
}

static void Concede(const Regra& regra, const Pedido& pedido) {
  IniFile cliente(kClienteAmbev);
  Consumo consumo(cliente, pedido.codigo);
  auto saldo = SaldoDoLimite(regra, pedido, consumo);
  auto porUnidade = regra.PorUnidade(pedido.preco);
  auto aprovadas = std::min(pedido.quantidade, saldo.unidades);
  if (regra.Casada()) {
    Consumo par(cliente, regra.par);
    auto esperando = par.SemPar();
    aprovadas = std::max(std::min(esperando, aprovadas), 0LL);
    consumo.GravaSemPar(consumo.SemPar() + pedido.quantidade - aprovadas);
    if (aprovadas > 0) par.GravaSemPar(esperando - aprovadas);
    if (aprovadas == 0 && regra.Percentual() && regra.tipoLimite == kPorValor) saldo.valor = 0;
  }
  if (saldo.faltaPreco && saldo.valor > 0)
    Grava({{DORSEL_PRODUTO_TIPO_LIMITE, "2"}, {DORSEL_PRODUTO_SALDO_LIMITE, Texto(saldo.valor)}});
  if (aprovadas == 0 && !saldo.faltaPreco) {
    AuditaRecusa(regra, porUnidade, saldo, consumo);
    cliente.Save();
    return void(NegaAmbev(-1, 2315));
  }

  consumo.GravaProdutoConsumido(regra.tipoLimite, aprovadas, porUnidade);
  if (regra.Casada()) Consumo(cliente, regra.par).GravaProdutoConsumido(regra.tipoLimite, aprovadas, porUnidade);
  cliente.Save();  // before the answer: a discount that is not counted could be had again
  GravaTipoDesconto(regra.tipo);
  if (aprovadas > 0) Grava(DORSEL_PRODUTO_QTD, aprovadas);
  bool vale = !regra.Casada() || aprovadas > 0;
  if (vale && (regra.tipo == 1 || regra.tipo == 3)) Grava(DORSEL_PRODUTO_VALOR_ABATIDO, Texto(porUnidade));
  if (vale && regra.Percentual()) Grava(DORSEL_PRODUTO_PERCENTUAL_ABATIDO, Texto(regra.Percentagem()));
  saldo.faltaPreco ? EnviaArquivoErroPDVEx(-2, Msg(2316)) : EnviaArquivoErroPDVEx(0, Msg(1716));
}

constexpr TDescritorTransacao TrnConsultaProdutoOnLine{240, CONSULTA, TrnAmbev,
    {KALVOR_NSU_TRIVO, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD_APROVADA, DORSEL_PRODUTO_PRECO}};

struct TFrmCons_ProdAmbev2 : TFrmServico_Cons {
  TFrmCons_ProdAmbev2()
      : TFrmServico_Cons(
            TrnConsultaProdutoOnLine, 1046, 2336, 0, {{KALVOR_REDE_DESTINO, kRedeAmbev2}, {KALVOR_SUBFUNCAO, "19"}}) {}
  bool InicializaTransacaoConsulta() override {
    return GravaCampos(campos) && GravaVersaoTabelaProdutosAmbev2ST() && VerificaGravaNsuTrivo() &&
           Grava(DORSEL_PRODUTO_QTD_APROVADA, SemCasas(LeCampo(DORSEL_PRODUTO_QTD_APROVADA)));
  }
  void VerificaTrataRespostaConsulta() override { TrataListaProdutosAmbev2(); }

  void Realiza_Consulta_Produto() {
    if (!ExigeClienteAmbev("Realiza_Consulta_Produto") || !ExigeProdutoEQuantidade("Realiza_Consulta")) return;
    if (!ExigeNsuDaConsulta()) return;
    Pedido pedido;
    if (pedido.preco == 0) GravaAudit(0, "Realiza_Consulta - Não enviou o campo 518-XXX - Campo Opcional"_w);
    auto dados = DadosDoProduto(pedido.codigo);
    if (dados.empty()) return void(NegaAmbev(-6, 1919));
    if (!Regra(dados).OnLine()) return Concede(Regra(dados), pedido);
    if (ObtemRegraDoHost(pedido)) Concede(Regra(pedido.DadosOnLine()), pedido);
  }
  bool ObtemRegraDoHost(const Pedido& pedido) {  // once for each customer. False: the POS has its answer
    auto permite = [](const char* chave) { return IniFile(kClienteAmbev).Flag(kOpcoesAmbev, chave, true); };
    if (permite("ConsultaOnLineHabilitada") && permite("ConsultaOnLineHabilitadaNoTrivo"))
      return !pedido.DadosOnLine().empty() || Realiza_Consulta() || Encerra();
    GravaAudit(0, "Realiza_Consulta - Consulta On Line Desabilitada");
    return NegaAmbev(-1, 2315);
  }
};
int FrmCons_ProdAmbev2(Form*) {
  auto form = CreateForm<TFrmCons_ProdAmbev2>();
  form->Show();
  form->Realiza_Consulta_Produto();
  return mrOk;
}

// ---- an item is taken back

static void Realiza_Remove_Desconto() {
  if (!ExigeClienteAmbev("Realiza_Remove_Desconto") || !ExigeProdutoEQuantidade("Realiza_Remove_Desconto")) return;
  Pedido pedido;
  auto dados = DadosDoProduto(pedido.codigo);
  if (dados.empty()) return void(NegaAmbev(-6, 1919));
  Regra regra(Regra(dados).OnLine() ? pedido.DadosOnLine() : dados);

  IniFile cliente(kClienteAmbev);
  Consumo consumo(cliente, pedido.codigo);
  bool semPreco = regra.Percentual() && pedido.preco == 0;
  auto porUnidade = semPreco ? consumo.Media() : regra.PorUnidade(pedido.preco);
  auto removidas = std::min(pedido.quantidade, consumo.Removiveis(porUnidade));
  if (removidas <= 0) return void(NegaAmbev(-1, 2315));
  consumo.GravaProdutoRemovido(regra.tipoLimite, pedido.quantidade, porUnidade);
  if (regra.Casada()) {  // the other product's price is not known: a percentage was counted for it by this one's
    Regra doPar(DadosDoProduto(regra.par));
    auto porUnidadeDoPar = doPar.Percentual() ? porUnidade : doPar.PorUnidade(0);
    Consumo(cliente, regra.par).GravaProdutoRemovido(doPar.tipoLimite, pedido.quantidade, porUnidadeDoPar);
  }
  cliente.Save();
  Grava(DORSEL_PRODUTO_QTD, removidas);
  EnviaArquivoErroPDVEx(0, Msg(1716));
}

struct TFrmRemDescAmbev2 : TFrmMod {
  TFrmRemDescAmbev2() { lbTitulo.Caption = Msg(1046); }
};
int FrmRemDescAmbev2(Form*) {
  auto form = CreateForm<TFrmRemDescAmbev2>();
  form->Show();
  Realiza_Remove_Desconto();
  return mrOk;
}

}  // namespace generico
