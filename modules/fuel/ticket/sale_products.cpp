// The products of a fleet sale: the host names its own for those of the POS, the card judges them, and they replace the
// POS's in the fields. After the sale the host tells their discounts.
#include "common/host_values.h"
#include "modules/fuel/ticket/ticket.h"

namespace ticket {
namespace {

struct ProdutoHost {
  std::string id, idhost, T, R, vu, q, dHost, va, tipodesc;
  int nseq;  // the product of the POS that it answers
};
struct TTServico5_ListaProdutos {
  std::vector<ProdutoHost> produtos;
  bool inteira = true;  // no record has stopped the reading
};
using Escolhidos = std::vector<ProdutoHost>;  // one for each product of the POS that the host has answered

// "PRODX:id=1,idhost=101,dhost=GASOLINA,t=1,r=2,vu=5990,q=2000,nseq=0<#>..."
TTServico5_ListaProdutos TrataServico5() {
  constexpr int kUltimaSequencia = 1023;
  TTServico5_ListaProdutos lista;
  for (auto registro : Separa(VerificaServico5String("PRODX:"), "<#>")) {
    for (char& c : registro) c = c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
    auto item = [&](const char* chave, std::size_t largura = 65) {
      return Trim(CopiaSubStringDelimitador(registro, chave, ",").substr(0, largura));
    };
    auto nseq = CopiaSubStringDelimitador(registro, "nseq=", ",", true).empty() ? 0 : Numero(item("nseq="), -1);
    if (registro.empty() || nseq < 0 || nseq > kUltimaSequencia) return {lista.produtos, false};
    lista.produtos.push_back({item("id="), item("idhost="), item("t="), item("r="), item("vu="), item("q="),
        UpperCase(item("dhost=", 129)), item("va="), item("tipodesc="), int(nseq)});
  }
  return lista;
}

// ---- the card's word

bool ValidaMercadorias(const FlagsCaptura& flags) {
  constexpr int kMensagens[] = {822, 1582, 1583, 790, 1584, 1600, 2549, 2550, 2551};  // of -1, -2 ...
  int status = Estado<TTicketMain>().tarmel->TarmelValidaMercadorias(flags.texto.c_str());
  if (status == 0) return true;
  bool conhecido = status < 0 && status >= -std::ssize(kMensagens);
  return PresetaRecusa(conhecido ? Msg(kMensagens[-status - 1]) : Msg(1585) + Formata(" (%d)", {status}));
}

bool VerificaFlagsCaptura(bool bVenda) {
  auto produtos = ListaProdutos();
  auto prodx = VerificaServico5String("PRODX:");
  // In every sale with its quantities: from them the card expects the odometer, whether or not it controls the goods.
  auto flags = ObtemFlagsCaptura(bVenda ? produtos : "", prodx);
  if (!flags) return false;
  bool controla = bVenda && (*flags)["CtrlMerc"] == 1;
  if (controla && (prodx.empty() || produtos.empty())) return PresetaRecusa(1586);

  Limpa({KALVOR_SERVICO_I_EXT});
  Grava({{KALVOR_SERVICO_I_EXT, flags->texto}, {KALVOR_SERVICO_I_CONTROLE, "1"}});
  if ((*flags)["AppInv"]) return PresetaRecusa(1596);
  return !controla || ValidaMercadorias(*flags);
}

// ---- the operator's word

ProdutoPDV DoPDV(int nseq) {  // an empty one when the POS has no such product
  auto& produtos = Estado<TTicketMain>().produtosPDV;
  return nseq < std::ssize(produtos) ? produtos[std::size_t(nseq)] : ProdutoPDV{};
}

std::optional<Escolhidos> VerificaRemoveAmbiguidades(const std::vector<ProdutoHost>& produtos) {
  std::map<int, std::vector<ProdutoHost>> porSequencia;
  for (auto& p : produtos) porSequencia[p.nseq].push_back(p);
  Escolhidos escolhidos;
  for (auto& [nseq, candidatos] : porSequencia) {
    std::vector<std::string> nomes;
    for (auto& p : candidatos) nomes.push_back(p.dHost);
    auto pedido = DoPDV(nseq);
    auto nome = !pedido.descricao.empty() ? pedido.descricao : !pedido.nome.empty() ? pedido.nome : Msg(2501);
    int escolhido = nomes.size() > 1 ? FrmProduto(nome, nomes) : 0;
    if (escolhido < 0) return {};
    escolhidos.push_back(candidatos[std::size_t(escolhido)]);
  }
  return escolhidos;
}

// Of several products for one the card has judged the first, and the operator may have taken another.
bool ValidaEscolhidos(const Escolhidos& escolhidos) {
  std::string prodx;
  for (auto& p : escolhidos) prodx += Formata("%snseq=%d,idhost=%s", {prodx.empty() ? "" : "<#>", p.nseq, p.idhost});
  auto flags = ObtemFlagsCaptura(ListaProdutos(), prodx);
  return flags && ValidaMercadorias(*flags);
}

// ---- into the fields. Whole numbers only: a fraction may lose a cent

__extension__ using Largo = __int128;  // holds the product of any two numbers of a field
Largo Potencia(int expoente) { return expoente <= 0 ? 1 : 10 * Potencia(std::min(expoente, 18) - 1); }
std::string Texto(Largo numero) { return std::to_string(static_cast<long long>(std::min(numero, Potencia(18) - 1))); }

ProdutoPDV Pedido(const ProdutoHost& p) {  // by its id; where the POS has sold one twice, by its place too
  auto mesmo = [&](const ProdutoPDV& pedido) {
    return UpperCase(pedido.id) == UpperCase(p.id) || MesmoNumero(pedido.id, p.id);
  };
  if (p.id.empty() || mesmo(DoPDV(p.nseq))) return EmDigitos(DoPDV(p.nseq));
  auto& produtos = Estado<TTicketMain>().produtosPDV;
  auto pedido = std::ranges::find_if(produtos, mesmo);
  return pedido != produtos.end() ? EmDigitos(*pedido) : ProdutoPDV{};
}

// The card's query names no decimals. Where the host counts others, what it only repeats of it is as it was asked.
void EsqueceRepetidos(ProdutoHost& p) {
  auto pedido = Pedido(p);
  for (auto [doHost, naConsulta, pedida] : {std::tuple{&p.q, &pedido.quantidadeNaConsulta, &pedido.quantidade},
           {&p.vu, &pedido.unitarioNaConsulta, &pedido.unitario}})
    if (*naConsulta != *pedida && MesmoNumero(*doHost, *naConsulta)) doHost->clear();
}

bool Menos(const ProdutoHost& p, const ProdutoPDV& pedido) {  // than was asked
  return Numero(p.q, 0) > 0 && Numero(p.q, 0) < Numero(pedido.quantidade, 0);
}
// What the reply leaves open is as it was asked.
bool GravaProduto(ProdutoHost p, unsigned linha, Casas casas) {
  auto pedido = Pedido(p);
  if (Menos(p, pedido)) pedido.total.clear();  // it is that of the whole
  if (p.id.empty()) p.id = pedido.id;
  if (Numero(p.q, 0) == 0) p.q = pedido.quantidade;
  if (Numero(p.vu, 0) == 0) p.vu = pedido.unitario;
  auto grava = [linha](std::initializer_list<std::pair<unsigned, Valor>> campos) {
    for (auto& [campo, valor] : campos) Grava(campo, valor, linha);
  };
  grava({{DORSEL_PRODUTO_ID_PDV, p.id}, {DORSEL_PRODUTO_CODIGO, p.idhost}, {DORSEL_PRODUTO_PRECO, p.vu},
      {DORSEL_PRODUTO_QTD, p.q}, {DORSEL_TIPO_CODIGO_PRODUTO, p.T}, {DORSEL_PRODUTO_RAMO, p.R},
      {DORSEL_PRODUTO_NOME, p.dHost}, {DORSEL_PRODUTO_DESCRICAO_PDV, DoPDV(p.nseq).descricao}});
  if (auto tipo = Numero(p.tipodesc, -1); VerificaVersaoMapeamento("3"))
    grava({{DORSEL_PRODUTO_PROMOCAO, tipo == 0 || tipo == 1 ? tipo + 1 : 0},
        {DORSEL_PRODUTO_VALOR_ABATIDO, tipo == 0 ? p.va : ""},
        {DORSEL_PRODUTO_PERCENTUAL_ABATIDO, tipo == 1 ? p.va : ""}});

  Largo unitario = Numero(p.vu, 0), quantidade = Numero(p.q, 0), noPDV = Numero(pedido.unitario, -1);
  if (noPDV > 0 && noPDV != unitario && LeCampo(DORSEL_ACEITA_VALOR_UNITARIO_PDV) != "1") return PresetaRecusa(1787);
  auto escala = Potencia(std::max(casas.unitario, 0) + std::max(casas.quantidade, 0));
  if (pedido.total.empty()) {
    if (quantidade > 0 && unitario > 0) grava({{DORSEL_PRODUTO_VALOR, Texto(quantidade * unitario * 100 / escala)}});
    return true;
  }
  grava({{DORSEL_PRODUTO_VALOR, pedido.total}});
  if (auto total = Numero(pedido.total, 0); quantidade > 0 && unitario == 0 && total > 0)
    grava({{DORSEL_PRODUTO_PRECO, Texto(total * escala / (100 * quantidade))}});
  return true;
}

bool VerificaValoresGravaDadosServico5(const Escolhidos& produtos) {
  auto casas = ObtemCasasDecimais();
  Grava(DORSEL_QTD_PRODUTOS, produtos.size());
  // What is written below has these decimals, also where the POS has announced others.
  Grava({{DORSEL_EXPOENTE_VALOR_UNITARIO, casas.unitario}, {DORSEL_CASAS_QUANTIDADE, casas.quantidade}});
  if (LeCampo(DORSEL_EXPOENTE_VALOR_TOTAL).empty()) Grava(DORSEL_EXPOENTE_VALOR_TOTAL, 2);
  Limpa({DORSEL_PRODUTO_ID_PDV, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_PRECO, DORSEL_TIPO_CODIGO_PRODUTO,
      DORSEL_PRODUTO_RAMO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR,
      DORSEL_PRODUTO_DESCRICAO_PDV});
  for (unsigned linha = 0; auto& p : produtos)
    if (!GravaProduto(p, linha++, casas)) return false;
  return true;
}

bool VerificaGravaCampoValorAlteradoCombustivel(const Escolhidos& produtos) {
  Largo soma = 0, valor = CentavosDe(DORSEL_VALOR_TOTAL);
  bool inteira = produtos.size() >= Estado<TTicketMain>().produtosPDV.size(), comPrecos = true;
  for (unsigned i = 0; auto& p : produtos) {
    long long total = CentavosDe(DORSEL_PRODUTO_VALOR, i++);
    soma += total;
    comPrecos &= total > 0;
    inteira &= !Menos(p, Pedido(p));
  }
  bool difere = inteira ? 100 * valor < 99 * soma - 1 || 100 * valor > 101 * soma + 1 : valor != soma;
  if (!difere || produtos.empty()) return true;
  // Without its mark of a fleet sale the POS answers for its amount, a discount say; not for goods that are left out.
  // Nor is it known what goods without a price cost: then it is the POS's amount for all of them, or none.
  if (inteira && (!comPrecos || LeCampo(DORSEL_FUEL_CONTROL) != "1")) return true;
  return (comPrecos && CobraOutroValor((long long)soma)) || PresetaRecusa(1590);
}

}  // namespace

bool VerificaTrataServico5Combustivel(bool bVenda) {
  auto lista = TrataServico5();
  if (!lista.inteira) return PresetaRecusa(1593);
  return Gravando([&] {
    if (!VerificaFlagsCaptura(bVenda)) return false;
    if (!bVenda) return true;
    auto produtos = VerificaRemoveAmbiguidades(lista.produtos);
    if (!produtos || (produtos->size() < lista.produtos.size() && !ValidaEscolhidos(*produtos))) return false;
    std::ranges::for_each(*produtos, EsqueceRepetidos);
    return VerificaValoresGravaDadosServico5(*produtos) && VerificaGravaCampoValorAlteradoCombustivel(*produtos);
  });
}

// ---- after the sale

static void GravaDesconto(unsigned linha, const ProdutoHost& p) {
  auto tipo = Numero(p.tipodesc, -1);
  std::string valor = "0", desconto = tipo == 0 ? p.va : "0";
  if (tipo == 0 && !p.va.empty() && !LeCampo(DORSEL_PRODUTO_VALOR, linha).empty()) {
    long long total = CentavosDe(DORSEL_PRODUTO_VALOR, linha), resto = total - Numero(p.va, 0);
    valor = std::to_string(resto < 0 ? total : resto);
    if (resto < 0) desconto = "0";
  }
  Grava(DORSEL_PRODUTO_PROMOCAO, tipo == 0 || tipo == 1 ? tipo + 1 : 0, linha);
  Grava(DORSEL_PRODUTO_VALOR_ABATIDO, valor, linha);
  Grava(DORSEL_PRODUTO_VALOR_DESCONTO, desconto, linha);
  Grava(DORSEL_PRODUTO_PERCENTUAL_ABATIDO, tipo == 1 ? p.va : "0", linha);
}

void VerificaTrataValorComDesconto() {
  auto desconto = ServicoQ("039");
  if (Resultado() != 0 || desconto.empty()) return;
  Grava(DORSEL_VALOR_DESCONTO, Dollar(desconto));
  auto produtos = TrataServico5().produtos;
  if (!VerificaVersaoMapeamento("3") || produtos.empty()) return;
  auto p = produtos.begin();  // the host keeps their order: the search only goes forward
  for (unsigned i = 0; i < NumeroDe(DORSEL_QTD_PRODUTOS); ++i) {
    p = std::ranges::find(p, produtos.end(), LeCampo(DORSEL_PRODUTO_CODIGO, i), &ProdutoHost::idhost);
    GravaDesconto(i, p != produtos.end() ? *p : ProdutoHost{});
  }
}

}  // namespace ticket
