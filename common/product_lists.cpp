// Choices among what the host offers: a product menu, the goods of fuel and voucher sales.
#include <algorithm>

#include "common/decimals.h"
#include "common/question_steps.h"
#include "common/reply_lists.h"
#include "common/shared_forms.h"

using namespace ui;

static Money Centavos(const std::string& valor) { return Money::Read(valor).value_or(Money()); }

// ---- "PRODC:101,GASOLINA,20,0599;102,ETANOL,5,0399;"

void VerificaServico5Produtos(const std::string& tag, TTabela_Produtos& tabela) {
  auto valor = VerificaServico5String(tag);
  if (tag == "PRODQ:") tabela.maximo = int(Numero(valor, 0));
  if (tag != "PRODC:") return;
  tabela.produtos.clear();
  for (auto& registro : Separa(valor, ";")) {
    auto item = Separa(registro, ",");
    item.resize(4);
    std::ranges::transform(item, item.begin(), Trim);
    if (Numero(item[0], 0) <= 0) break;
    tabela.produtos.push_back({item[0], item[1], item[2], item[3]});
  }
  tabela.quantidade = int(tabela.produtos.size());
}

// ---- "MENU:1,Conta Corrente#2,Poupanca;"

bool VerificaTrataPrefixoMenu(
    Form& form, ComboBox& lista, std::string& operador, std::string& selecione, std::string& titulo) {
  Limpa({KALVOR_PRODUTO_MENU});
  auto menu = VerificaServico5String("MENU:");
  if (menu.empty()) return true;

  Questioning perguntando;
  lista.Clear();
  for (auto& opcao : Separa(menu, "#")) {
    auto virgula = opcao.find(',');
    auto numero = int(Numero(opcao.substr(0, virgula), 0));
    if (numero > 0 && virgula != std::string::npos) lista.Items.emplace_back(Trim(opcao.substr(virgula + 1)), numero);
  }
  if (lista.Items.empty()) return perguntando.Failed(Msg(1593));
  operador = Msg(939);
  selecione = operador + ":";
  titulo = Msg(956);
  int numero = form.ShowModal();
  // A form that is closed has the result 2, which may be an option too.
  bool escolhido = lista.Chosen() && lista.Chosen()->Value == numero;
  return escolhido ? Grava(KALVOR_PRODUTO_MENU, "MENU:" + std::to_string(numero)) : perguntando.Failed();
}

// ---- several lines

namespace {
struct TFrmLista : TFrmPedido {
  Panel pnQuantidade{pnCaptura};
  Label lbQtdeMaxProdutos{pnQuantidade, Msg(1333)};
  Edit edQtdeMaxProdutos{pnQuantidade, 3};
  Label lbQtdeProdutos{pnQuantidade, Msg(1375)};
  Edit edQtdeProdutos{pnQuantidade, 3};
  Label lbCabecalho{pnCaptura};
  ListBox lsbProdutos{pnCaptura, {}, Msg(939) + " (<ENTER> marca, <TAB> segue)"};
  int maximo = 1;

  TFrmLista() {  // Enter marks a line. Where only one may be marked it also goes on, as in every form
    lsbProdutos.OnChange = [this, antes = 0L]() mutable {
      if (std::exchange(antes, Escolhidos()) == 0 && antes == 1 && maximo == 1) btConfirma.SetFocus();
    };
  }
  long Escolhidos() const { return std::ranges::count(lsbProdutos.Items, true, &Item::Selected); }
  void btConfirmaClick() override {
    auto escolhidos = Escolhidos();
    if (escolhidos >= 1 && escolhidos <= maximo) return TFrmPedido::btConfirmaClick();
    Recusa(Formata(Msg(1312), {1, maximo}), lsbProdutos);
  }
};
}  // namespace
std::vector<std::size_t> FrmSelecProdutos(
    const std::string& titulo, const std::vector<std::string>& linhas, int maximo, const std::string& cabecalho) {
  auto form = CreateForm<TFrmLista>();
  auto& produtos = form->lsbProdutos;
  form->lbTitulo.Caption = form->textos.TITULO_APLICACAO = titulo;
  form->lbCabecalho.Caption = cabecalho;
  form->lbCabecalho.Visible = form->edQtdeProdutos.Visible = !cabecalho.empty();
  form->maximo = maximo;
  TFrmBase::Preenche(form->edQtdeMaxProdutos, std::to_string(maximo));
  TFrmBase::Preenche(form->edQtdeProdutos, std::to_string(linhas.size()));
  produtos.Items.assign(linhas.begin(), linhas.end());
  produtos.ItemIndex = 0;
  std::vector<std::size_t> escolhidos;
  if (form->ShowModal() != mrOk) return escolhidos;
  for (std::size_t i = 0; i < linhas.size(); ++i)
    if (produtos.Items[i].Selected) escolhidos.push_back(i);
  return escolhidos;
}

// ---- "PRODX:id=7,idHost=101,dHost=GASOLINA,vu=5990<#>id=8,idHost=102;"

static std::string Chave(const std::string& produto, const std::string& chave) {
  return Trim(CopiaSubStringDelimitador(produto, chave + "=", ","));
}
static std::string Codigo(const std::string& produto) {
  auto codigo = Chave(produto, "idHost");
  return codigo.empty() ? Chave(produto, "id") : codigo;
}
static std::string Nome(const std::string& produto) {
  for (auto chave : {"dHost", "d"})
    if (auto nome = Chave(produto, chave); !nome.empty()) return nome;
  return Codigo(produto);
}

static std::vector<std::string> EscolheProdutos(
    const std::vector<std::string>& produtos, int maximo, const std::string& titulo) {
  if (int(produtos.size()) <= maximo) return produtos;
  std::vector<std::string> linhas, escolhidos;
  std::ranges::transform(produtos, std::back_inserter(linhas), Nome);
  for (auto i : FrmSelecProdutos(titulo, linhas, maximo)) escolhidos.push_back(produtos[i]);
  return escolhidos;
}

static std::optional<unsigned> LinhaDoPos(const std::string& codigo) {
  auto codigos = Occurrences(DORSEL_PRODUTO_CODIGO);
  auto linha = std::ranges::find(codigos, codigo, Trim);
  return linha == codigos.end() ? std::nullopt : std::optional(unsigned(linha - codigos.begin()));
}
// Puts ",Res[0]=2,Res[1]=..." behind the product. False: given up.
static bool PerguntaDoProduto(std::string& produto, const TArrayPerguntas& perguntas, const std::string& titulo) {
  auto linha = LinhaDoPos(Codigo(produto));
  auto nome = Nome(produto);
  for (std::size_t i = 0; i < perguntas.size(); ++i) {
    auto resposta = Answer(perguntas[i], titulo, linha, nome);
    if (!resposta) return false;
    produto += Formata(",Res[%d]=%s", {i, *resposta});
  }
  return true;
}

// What the sale of the products needs to know of their values. One of each is sold: a ticket may be for two sectors.
static void GravaValores(const std::vector<std::string>& produtos) {
  Money total, unitario;
  bool todos = true, porUnidade = false, semValor = true;
  for (auto& produto : produtos) {
    auto vt = Chave(produto, "vt"), vu = Chave(produto, "vu");
    total += Centavos(vt.empty() ? vu : vt);
    unitario += Centavos(vu.empty() ? vt : vu);
    bool temValor = !vt.empty() || !vu.empty();
    todos &= temValor;
    semValor &= !temValor;
    porUnidade |= !vu.empty();
  }
  Limpa({KALVOR_TOTAL_PRODUTOS, KALVOR_VALOR_UNITARIO});
  if (todos) Grava(KALVOR_TOTAL_PRODUTOS, total);
  if (todos && porUnidade && unitario > 0) Grava(KALVOR_VALOR_UNITARIO, unitario);
  Grava(KALVOR_COLETA_VALOR_UNITARIO, semValor ? "2" : "1");
  if (auto versao = VerificaServico5String("VRSTAB:"); !versao.empty()) Grava(KALVOR_VERSAO_VALORES_RECARGA, versao);
  bool voucher = NumeroDe(KALVOR_REDE_DESTINO) == 135 && LeCampo(KALVOR_TIPO_FUNCAO) == "92";
  if (voucher) Grava(KALVOR_VALOR_SAQUE, LeCampo(KALVOR_TOTAL_PRODUTOS));
}

bool VerificaTrataCampoProdXSAV(const std::string& titulo, int modo) {
  Limpa({KALVOR_DADO_DA_MENSAGEM, KALVOR_RESPOSTA_PERGUNTAS, KALVOR_PRODX});
  Questioning perguntando;
  auto produtos = Separa(VerificaServico5String("PRODX:"), "<#>");
  if (produtos.empty()) return perguntando.Failed(Msg(1586));
  if (std::ranges::any_of(produtos, [](auto& p) { return Codigo(p).empty(); })) return perguntando.Failed(Msg(1593));

  auto maximo = std::max(1, int(Numero(VerificaServico5String("PRODQ:"), 0)));
  produtos = EscolheProdutos(produtos, maximo, titulo);
  if (produtos.empty()) return perguntando.Failed();
  auto perguntas = ParseLPerg(VerificaServico5String("LPERG:")).perguntas;
  for (auto& produto : produtos)
    if (!PerguntaDoProduto(produto, perguntas, titulo)) return perguntando.Failed();

  GravaValores(produtos);
  Grava(KALVOR_PRODX, produtos.size());
  for (unsigned i = 1; i < produtos.size(); ++i) produtos[i].insert(0, "<#>");
  if (modo != 1) produtos = {Joined(produtos, "")};  // the other messages send one occurrence
  for (unsigned i = 0; i < produtos.size(); ++i) Grava(KALVOR_RESPOSTA_PERGUNTAS, produtos[i], i);
  return true;
}
std::vector<TProduto> ProdutosRespondidos() {
  std::vector<TProduto> produtos;
  for (auto& p : Separa(Joined(Occurrences(KALVOR_RESPOSTA_PERGUNTAS), ""), "<#>")) {
    auto id = Chave(p, "id");  // the POS's own code, where the host has another
    produtos.push_back({!id.empty() && LinhaDoPos(id) ? id : Codigo(p), Nome(p), "", Chave(p, "vt")});
  }
  return produtos;
}
bool VerificaTrataCampoProdXSAV_Evento(const std::string& titulo, int modo) {
  Limpa({KALVOR_EVENTOS, KALVOR_QTD_EVENTOS});
  if (!VerificaTrataCampoProdXSAV(titulo, modo)) return false;
  auto eventos = Occurrences(KALVOR_RESPOSTA_PERGUNTAS);  // the choice of a sector overwrites them
  for (unsigned i = 0; i < eventos.size(); ++i) Grava(KALVOR_EVENTOS, eventos[i], i);
  return Grava(KALVOR_QTD_EVENTOS, LeCampo(KALVOR_PRODX));
}

// ---- fuel

std::vector<TProduto> ProdutosDoPos() {
  std::vector<TProduto> produtos;
  auto codigos = Occurrences(DORSEL_PRODUTO_CODIGO);
  for (unsigned i = 0; i < codigos.size(); ++i)
    if (auto codigo = Trim(codigos[i]); !codigo.empty())
      produtos.push_back(
          {codigo, LeCampo(DORSEL_PRODUTO_NOME, i), LeCampo(DORSEL_PRODUTO_QTD, i), LeCampo(DORSEL_PRODUTO_VALOR, i)});
  return produtos;
}
void GravaProdutosParaOHost(const std::vector<TProduto>& produtos) {
  Limpa(
      {KALVOR_RESPOSTA_PERGUNTA_1, KALVOR_RESPOSTA_PERGUNTA_2, KALVOR_RESPOSTA_PERGUNTA_3, KALVOR_RESPOSTA_PERGUNTA_4});
  auto semSeparador = [](std::string texto) {
    std::erase_if(texto, [](char c) { return c == ',' || c == ';'; });
    return texto;
  };
  for (unsigned i = 0; auto& p : produtos) {
    Grava(KALVOR_RESPOSTA_PERGUNTA_1, semSeparador(p.codigo) + ",", i);
    Grava(KALVOR_RESPOSTA_PERGUNTA_2, semSeparador(p.nome) + ",", i);
    Grava(KALVOR_RESPOSTA_PERGUNTA_3, RemoveFormato(p.quantidade) + ",", i);
    Grava(KALVOR_RESPOSTA_PERGUNTA_4, RemoveFormato(p.valor) + ";", i++);
  }
  Grava(KALVOR_QTD_PRODUTOS_PDV, produtos.size());
}
void VerificaMontaTrataListaProdutosCombustivel() {
  TrataCasasDoHost();
  auto produtos = ProdutosDoPos();
  for (auto& p : produtos) p.quantidade = Quantidade(p.quantidade).Digits();
  GravaProdutosParaOHost(produtos);
}
