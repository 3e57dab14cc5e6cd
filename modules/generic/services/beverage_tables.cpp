#include "modules/generic/services/beverage_tables.h"

#include <algorithm>
#include <filesystem>
#include <optional>
#include <set>

#include "common/decimals.h"
#include "common/host_values.h"

namespace generico {

constexpr auto kTabela = "TabelaProdutosAmbev", kDesatualizadas = "TabelasDesatualizadas";
constexpr auto kOnLineNoTrivo = "ConsultaOnLineHabilitadaNoTrivo";

static std::string Tira(std::string& texto, char fim) {  // what stands in front of it
  auto ate = std::min(texto.find(fim), texto.size());
  auto parte = texto.substr(0, ate);
  texto.erase(0, ate + 1);
  return parte;
}
static bool CodigoDeProduto(const std::string& codigo) {
  return ServeDeSecao(codigo) && UpperCase(codigo) != UpperCase(kOpcoesAmbev);
}

// ---- the table

std::string DadosDoProduto(const std::string& codigo) {
  return LeArqIniCodificado(kProdutosAmbev, codigo, kDadosProduto, "");
}
bool VerificaSePossuiProdutosComDesconto() {
  IniFile tabela(kProdutosAmbev);
  for (unsigned i = 0; !LeCampo(DORSEL_PRODUTO_CODIGO, i).empty(); ++i)
    if (!LeArqIniCodificado(tabela, LeCampo(DORSEL_PRODUTO_CODIGO, i), kDadosProduto, "").empty()) return true;
  return false;
}
bool VerificaSeCargaTabelasHabilitada(const std::string& motivo) {
  if (IniFile(kProdutosAmbev).Flag(kOpcoesAmbev, "CargaTabelasHabilitada", true)) return true;
  GravaAudit(0, "Carga de Tabelas Ambev 2 Desabilitada" + (motivo.empty() ? "" : " - " + motivo));
  return false;
}

static std::string Versao() { return LeArqIniCodificado(kProdutosAmbev, kTabela, "Versao", "000000000000"); }
static bool Desatualizada() { return IniFile(kProdutosAmbev).Flag(kOpcoesAmbev, kDesatualizadas); }
bool GravaVersaoTabelaProdutosAmbev2ST() { return Versao().empty() || Grava(KALVOR_FORNECEDORES, Versao()); }

// ---- the host's list: "000000000007,T,A:789:1:150:1:6:;R:456:;"

void GravaTipoDesconto(long long tipo, unsigned ocorrencia) {
  if (tipo >= 1 && tipo <= 4) Grava(DORSEL_PRODUTO_PROMOCAO, tipo % 2 == 1 ? "1" : "2", ocorrencia);
}
static void GravaCamposParaDevolucaoPDV(std::string dados, unsigned i) {
  auto tipo = Numero(Tira(dados, ':'), 0);
  auto valor = Tira(dados, ':');
  GravaTipoDesconto(tipo, i);
  if (tipo == 1 || tipo == 3)
    GravaCampos({{DORSEL_PRODUTO_VALOR_ABATIDO, valor}, {DORSEL_PRODUTO_PERCENTUAL_ABATIDO, "0"}}, i);
  if (tipo == 2 || tipo == 4)
    GravaCampos({{DORSEL_PRODUTO_VALOR_ABATIDO, "0"}, {DORSEL_PRODUTO_PERCENTUAL_ABATIDO, valor}}, i);
  Grava(DORSEL_PRODUTO_TIPO_LIMITE, Tira(dados, ':'), i);
  Grava(DORSEL_PRODUTO_SALDO_LIMITE, Tira(dados, ':'), i);
}

// The product of the POS that a line of the host's list is for: the host may leave out those without a discount. A line
// without a code goes by its place.
static std::optional<unsigned> IndiceNoPDV(const std::string& codigo, unsigned linha, std::set<unsigned>& usados) {
  if (codigo.empty()) return linha;
  for (bool igual : {true, false})  // another product may differ in the zeros in front alone
    for (unsigned i = 0; !LeCampo(DORSEL_PRODUTO_CODIGO, i).empty(); ++i) {  // which may be there twice
      auto doPos = Trim(LeCampo(DORSEL_PRODUTO_CODIGO, i));
      if ((igual ? doPos == codigo : MesmoNumero(doPos, codigo)) && usados.insert(i).second) return i;
    }
  return {};
}

static void AplicaLista(std::string lista, IniFile& tabela, IniFile& cliente) {
  if (lista.empty()) return;
  auto versao = Tira(lista, ',');
  bool total = Tira(lista, ',') == "T";
  if (total && tabela.Flag(kOpcoesAmbev, kDesatualizadas)) Esvazia(tabela, kOpcoesAmbev);  // the shop's keys stay
  tabela.EraseKey(kOpcoesAmbev, kDesatualizadas);
  if (!versao.empty()) GravaArqIniCodificado(tabela, kTabela, "Versao", versao);
  std::set<unsigned> usados;
  for (unsigned linha = 0; auto& dados : Separa(lista, ";")) {
    auto operacao = Tira(dados, ':');
    auto codigo = Trim(Tira(dados, ':'));
    if (operacao.empty()) break;
    if (operacao == "L")
      if (auto indice = IndiceNoPDV(codigo, linha++, usados)) GravaCamposParaDevolucaoPDV(dados, *indice);
    if (!CodigoDeProduto(codigo)) continue;
    if (operacao == "A") GravaArqIniCodificado(tabela, codigo, kDadosProduto, dados);
    if (operacao == "C") GravaArqIniCodificado(cliente, codigo, kDadosOnLine, dados);
    if (operacao == "R") tabela.EraseSection(codigo);
  }
}
static void AplicaListas(const std::vector<std::string>& listas) {
  IniFile tabela(kProdutosAmbev), cliente(kClienteAmbev);
  for (auto& lista : listas) AplicaLista(lista, tabela, cliente);
  tabela.Save();
  cliente.Save();
}
void TrataListaProdutosAmbev2() { AplicaListas({ServicoQ("055")}); }

struct TFrmObtemListaProdutoAmbev2ST : TFrmCargaTabelas_Trn {
  std::vector<std::string> paginas;

  TFrmObtemListaProdutoAmbev2ST()
      : TFrmCargaTabelas_Trn(1343, TrnObtemListaProdutosF0,
            {{KALVOR_REDE_DESTINO, kRedeAmbev2}, {KALVOR_INDICADOR_TRANSACAO, "16"}, {KALVOR_SUBFUNCAO, ""},
                {KALVOR_VERSAO_VALORES_RECARGA, ""}}) {
    Limpa({KALVOR_CONTINUA_TRN});
  }
  bool LePagina() override { return paginas.push_back(ServicoQ("055")), true; }
  bool GravaTabelas() override { return AplicaListas(paginas), true; }
};
static bool CarregaTabela() {
  HelperExchange soCarga(HelperExchange::kAsked);
  CreateForm<TFrmObtemListaProdutoAmbev2ST>()->ShowModal();
  return Resultado() == 0;
}

// ---- the customer

// The file goes, unless the shop has a setting in it.
void EsqueceClienteAmbev() {
  IniFile cliente(kClienteAmbev);
  if (cliente.Text(kOpcoesAmbev, "ConsultaOnLineHabilitada").empty()) {
    std::error_code erro;
    if (std::filesystem::remove(PathForWriting(kClienteAmbev), erro) || !erro) return;
  }
  Esvazia(cliente, kOpcoesAmbev);
  cliente.EraseKey(kOpcoesAmbev, kOnLineNoTrivo);
}
static bool HaCliente() {
  IniFile cliente(kClienteAmbev);
  auto doCliente = [](auto& secao) { return UpperCase(secao) != UpperCase(kOpcoesAmbev); };
  return !cliente.Text(kOpcoesAmbev, kOnLineNoTrivo).empty() || std::ranges::any_of(cliente.Sections(), doCliente);
}

std::string GravaNsuDaConsulta() {
  auto nsu = VerificaServico5String("NSUTRIVO:");
  if (!nsu.empty()) Grava(DORSEL_NSU_CONSULTA, nsu);
  return nsu;
}
static void TrataServicoQ059(IniFile& cliente, const std::string& nsu) {  // "000000000007,789:1:4;456:2:300;"
  auto lista = ServicoQ("059");
  if (!nsu.empty()) GravaArqIniCodificado(cliente, kTabela, "NsuTrivo", nsu);
  if (auto versao = Tira(lista, ','); !versao.empty()) GravaArqIniCodificado(cliente, kTabela, "Versao", versao);
  for (auto& consumo : Separa(lista, ";"))
    if (auto codigo = Trim(Tira(consumo, ':')); CodigoDeProduto(codigo))
      GravaArqIniCodificado(cliente, codigo, kDadosProduto, consumo);
}

struct TFrmConsAmbev2 : TFrmServico_Cons {
  TFrmConsAmbev2(int titulo, int aguarde)
      : TFrmServico_Cons(
            TrnConsultaCPF, titulo, aguarde, 0, {{KALVOR_REDE_DESTINO, kRedeAmbev2}, {KALVOR_SUBFUNCAO, "17"}}) {
    Limpa({KALVOR_CONTINUA_TRN});
  }
  bool InicializaTransacaoConsulta() override { return GravaCampos(campos) && GravaVersaoTabelaProdutosAmbev2ST(); }
};
struct TFrmCons_CPFAmbev2 : TFrmConsAmbev2 {
  TFrmCons_CPFAmbev2() : TFrmConsAmbev2(2203, 2204) {}
  void VerificaTrataRespostaConsulta() override {
    IniFile cliente(kClienteAmbev);
    TrataServicoQ059(cliente, GravaNsuDaConsulta());
    cliente.Set(kOpcoesAmbev, kOnLineNoTrivo, VerificaServico5("AMBEVCONSONL:", '0') ? "0" : "1");
    cliente.Save();
    Grava(KALVOR_CONTINUA_TRN, VerificaServico5String("CONT:"));
  }
  bool Realiza_Consulta_CPF() {
    Limpa({KALVOR_CONTINUA_TRN});
    EsqueceClienteAmbev();
    for (int pagina = 0; pagina < kMaximoDePaginas && Realiza_Consulta(); ++pagina)
      if (NumeroDe(KALVOR_CONTINUA_TRN) <= 0) return true;
    EsqueceClienteAmbev();  // half of what was consumed would grant too much
    Limpa({DORSEL_NSU_CONSULTA});
    return false;
  }
};
struct TFrmCons_VersaoTabelasAmbev2 : TFrmConsAmbev2 {  // it leaves the customer at the till alone
  TFrmCons_VersaoTabelasAmbev2() : TFrmConsAmbev2(2412, 2413) { Limpa({DORSEL_CPF_CNPJ}); }
};

// ---- keeping the table current

static bool TabelaRecusada() {  // "PB", as the result or in front of the record of a refusal
  return UpperCase(LeCampo(DORSEL_STATUS_TRANSACAO)) == "PB" || LeCampo(KALVOR_SERVICO_V).starts_with("PB");
}
// Loads it when that is due, and asks the host, which may say that it is old. False: the fields hold the refusal.
static bool ComTabelaAtual(const std::function<bool()>& consulta) {
  constexpr int kMaximoDeCargas = 2;
  for (int cargas = 0;;) {
    if (auto versao = Versao(); versao.find_first_not_of('0') == versao.npos || Desatualizada()) {
      if (cargas++ == kMaximoDeCargas) return Nega(2537);
      if (!CarregaTabela()) return false;
    }
    if (!consulta()) {
      if (!TabelaRecusada()) return false;
      IniFile(kProdutosAmbev).Set(kOpcoesAmbev, kDesatualizadas, "1");
      if (!Desatualizada()) return Nega(2537);  // the file cannot be written
      PresetaRecusa();
    }
    if (!Desatualizada()) return true;
  }
}

int ConsultaCPFAmbev2(Form*) {
  FormPtr<TFrmCons_CPFAmbev2> form;
  bool aceita = ComTabelaAtual([&] {
    if (!FrmColetaCampoCPF()) return false;
    if (!form) form = CreateForm<TFrmCons_CPFAmbev2>();
    return form->Realiza_Consulta_CPF();
  });
  return aceita ? form->RespondeSe(true) : (KalvorGravaArquivo(), mrOk);
}

int ConsultaDescontoAmbev2(Form*) {
  bool atual = ComTabelaAtual([] {
    if (VerificaSeCargaTabelasHabilitada("Sem versao de tabelas"))
      return CreateForm<TFrmCons_VersaoTabelasAmbev2>()->Realiza_Consulta();
    IniFile(kProdutosAmbev).EraseKey(kOpcoesAmbev, kDesatualizadas);
    return true;
  });
  if (!atual)
    KalvorGravaArquivo();
  else if (VerificaSePossuiProdutosComDesconto())
    EnviaArquivoErroPDVEx(0, Msg(1716));
  else
    NegaAmbev(-6, 1919);
  return mrOk;
}

// ---- what a request must bring

bool NegaAmbev(int codigo, int mensagem) {
  EnviaArquivoErroPDVEx(codigo, Msg(mensagem));
  return false;
}
bool ExigeClienteAmbev(const std::string& rotina) {
  if (HaCliente()) return true;
  GravaAudit(0, rotina + " - Tabela desatualizada - Efetuar Consulta CPF");
  return Nega("Tabela desatualizada - efetuar Consulta CPF");
}
bool ExigeProdutoEQuantidade(const std::string& rotina) {
  if (LeCampo(DORSEL_PRODUTO_CODIGO).empty()) {
    GravaAudit(0, rotina + " - Código do produto invalido"_w);
    return NegaAmbev(-3, 2332);
  }
  auto quantidade = Numero(SemCasas(LeCampo(DORSEL_PRODUTO_QTD_APROVADA)), 0);
  if (quantidade > 0) return true;
  GravaAudit(0, rotina + " - Quantidade do produtos invalida: " + std::to_string(quantidade));
  return NegaAmbev(-4, 2333);
}
bool ExigeNsuDaConsulta() {
  if (!LeCampo(DORSEL_NSU_CONSULTA).empty()) return true;
  GravaAudit(0, "Realiza_Consulta - Não enviou o campo 043-000 mandatório (vem na resposta da consulta CPF)"_w);
  return NegaAmbev(-5, 2209);
}

}  // namespace generico
