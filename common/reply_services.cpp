// Finds the records and items of the host's reply. Modules never search these texts themselves: "BIN:" also stands in
// "CRYPTOBIN:", and a list may hold the sign that ends other items.
#include <algorithm>
#include <cctype>

#include "common/host_values.h"
#include "common/reply_lists.h"
#include "common/zarod.h"

std::vector<std::string> Occurrences(unsigned campo) {
  constexpr int kNoValue = -100;  // an emptied occurrence has none either, and others may follow it
  std::vector<std::string> values;
  std::string value;
  for (int result; (result = KalvorLeCampoMaxLen(campo, unsigned(values.size()), value)) >= kNoValue;)
    values.push_back(result == kNoValue ? "" : value);
  while (!values.empty() && values.back().empty()) values.pop_back();
  return values;
}
std::string Joined(const std::vector<std::string>& pieces, const std::string& separator) {
  std::string text;
  for (auto& piece : pieces) text += (&piece == &pieces.front() ? "" : separator) + piece;
  return text;
}

// ---- service 5: items parted by ";"

// "PRODX:" of "PRODX:Id=1"; "" when the text does not begin with a tag
static std::string TagOf(const std::string& item) {
  auto colon = item.find(':');
  if (colon == std::string::npos || colon < 2 || !std::isupper(static_cast<unsigned char>(item[0]))) return "";
  auto inTag = [](unsigned char c) { return std::isupper(c) || std::isdigit(c) || c == '_'; };
  return std::all_of(item.begin(), item.begin() + long(colon), inTag) ? item.substr(0, colon + 1) : "";
}
// These lists may hold ";" themselves: what follows them without a tag is theirs.
static bool IsList(const std::string& tag) { return tag == "PERG:" || tag == "PRODC:" || tag == "PRODX:"; }

static std::vector<std::string> ItemsOf(const std::string& occurrence) {
  std::vector<std::string> items;
  for (auto& piece : Separa(occurrence, ";")) {
    if (TagOf(piece).empty() && !items.empty() && IsList(TagOf(items.back())))
      items.back() += ";" + piece;
    else
      items.push_back(piece);
  }
  return items;
}
std::vector<std::string> ItemsOfService5(const std::string& tag) {
  std::vector<std::string> values;
  for (auto& occurrence : Occurrences(KALVOR_SERVICO_5))
    for (auto& item : ItemsOf(occurrence))
      if (TagOf(item) == tag) values.push_back(item.substr(tag.size()));
  return values;
}

std::string VerificaServico5String(const std::string& tag, bool comTag) {
  auto values = ItemsOfService5(tag);
  return values.empty() ? "" : (comTag ? tag : "") + values.back();
}
bool VerificaServico5(const std::string& tag, char flag) {
  auto value = VerificaServico5String(tag);
  return !value.empty() && (flag == 0 || value[0] == flag);
}
bool VerificaServico5MultiFlag(const std::string& tag, char flag, int posicao) {
  return Trecho(VerificaServico5String(tag), std::size_t(posicao), std::size_t(posicao)) == std::string(1, flag);
}

void AdicionaPrefixoServico5(const std::string& item) {
  auto count = Occurrences(KALVOR_SERVICO_5).size();
  Grava(KALVOR_SERVICO_5, item, unsigned(count));
  Grava(KALVOR_QTD_SERVICO_5, count + 1);
}
void RemovePrefixoServico5(const std::string& tag) {
  auto occurrences = Occurrences(KALVOR_SERVICO_5);
  for (unsigned i = 0; i < occurrences.size(); ++i) {
    auto items = ItemsOf(occurrences[i]);
    if (std::erase_if(items, [&](auto& item) { return TagOf(item) == tag; }) > 0)
      Grava(KALVOR_SERVICO_5, Joined(items, ";"), i);
  }
}

void TrataServico5TipoVenda() {  // the other card kinds are no sale kinds
  for (char combustivel : {'6', '7'})
    if (VerificaServico5("TCARTAO:", combustivel)) Grava(KALVOR_TIPO_VENDA, combustivel);
}

// ---- the other services

bool VerificaServico4(const std::string& codigo) {
  auto permitidos = Separa(LeCampo(KALVOR_SERVICO_4), ";");
  return std::ranges::any_of(permitidos, [&](auto& p) { return MesmoNumero(p, codigo); });
}
void TrataServico1BandeiraCartao() {
  auto bandeira = Trecho(LeCampo(KALVOR_SERVICO_1), 5, 9);
  if (!Trim(bandeira).empty()) Grava(DORSEL_BANDEIRA, bandeira);
}
std::string TrataServicoM(const std::string& sufixo, std::size_t maximo) {
  std::string texto;
  for (auto& linhas : Occurrences(KALVOR_SERVICO_RESPOSTA))
    for (auto& linha : Separa(linhas, "@")) texto += linha + "\r\n";
  return (texto + sufixo).substr(0, maximo);
}

namespace {
struct Record {
  unsigned field, occurrence;
  std::string data;  // from its sub-code on
};
}  // namespace

static std::vector<Record> InField(unsigned campo, const std::string& prefixo) {
  std::vector<Record> found;
  auto records = Occurrences(campo);
  for (unsigned i = 0; i < records.size(); ++i)
    if (records[i].starts_with(prefixo)) found.push_back({campo, i, records[i]});
  return found;
}
static std::vector<Record> InRecordStore(char letra, const std::string& prefixo) {
  auto found = InField(KALVOR_REGISTROS_SERVICO, letra + prefixo);
  for (auto& record : found) record.data.erase(0, 1);
  return found;
}

std::string ProcuraServico(bool registros, unsigned campo, char letra, const std::string& prefixo, std::size_t maximo) {
  auto found = registros ? InRecordStore(letra, prefixo) : InField(campo, prefixo);
  if (found.empty()) return "";
  // Modules add records of their own to the store, and those count.
  return (registros ? found.back() : found.front()).data.substr(0, maximo);
}
std::string ProcuraServicoEx(unsigned campo, char letra, const std::string& prefixo, std::size_t maximo) {
  auto registro = ProcuraServico(false, campo, letra, prefixo, maximo);
  return registro.empty() ? ProcuraServico(true, campo, letra, prefixo, maximo) : registro;
}
static std::vector<Record> Everywhere(unsigned campo, char letra, const std::string& prefixo) {
  auto found = InField(campo, prefixo);
  std::ranges::move(InRecordStore(letra, prefixo), std::back_inserter(found));
  return found;
}
std::string ProcuraServicos(
    unsigned campo, char letra, const std::string& prefixo, int& quantos, const std::string& separador) {
  std::vector<std::string> registros;
  for (auto& record : Everywhere(campo, letra, prefixo)) registros.push_back(record.data);
  quantos = int(registros.size());
  return Joined(registros, separador);
}
bool ProcuraRemoveServico(unsigned campo, char letra, const std::string& prefixo) {
  auto found = Everywhere(campo, letra, prefixo);
  return !found.empty() && Grava(found[0].field, "", found[0].occurrence);
}

// ---- service Q, and its rules for each transaction code: "031003CPLANO:1<#>046MAPACAP:4"

std::string ServicoQ(const std::string& codigo) {
  auto registro = ProcuraServicoEx(KALVOR_REGISTROS_Q, 'Q', codigo);
  return registro.empty() ? "" : registro.substr(codigo.size());
}
std::string VerificaRetornaServicoQ031(const std::string& chave) {
  GravaAudit(0, "Serv. Q031: " + chave);  // never the record: it may hold questions and card data
  for (auto& record : Everywhere(KALVOR_REGISTROS_Q, 'Q', "031"))
    for (auto& item : Separa(record.data.substr(3), "<#>"))
      if (item.starts_with(chave)) return item.substr(std::min<std::size_t>(3, item.size()));
  return "";
}
std::string CapturaRetornoQ031(const std::string& codigo, const std::string& tag) {
  auto item = VerificaRetornaServicoQ031(PreencherZerosEsquerda(codigo, 3) + tag);
  return item == tag + "-1" ? "" : item;
}
std::string CapturaRetornoQ031Ex(const std::string& codigo, const std::string& tag) {
  auto item = CapturaRetornoQ031(codigo, tag);
  return item.empty() ? "-1" : item.substr(tag.size());
}

// ---- the receipt

std::vector<std::string> LinhasDoCupom() {
  constexpr long long kMostLines = 1024;  // that a field holds
  std::vector<std::string> linhas;
  for (auto n = std::min(NumeroDe(KALVOR_QTD_SERVICO_I), kMostLines); std::ssize(linhas) < n;)
    linhas.push_back(LeCampo(KALVOR_CUPOM, unsigned(linhas.size())));
  return linhas;
}
void GravaLinhasDoCupom(const std::vector<std::string>& linhas) {
  Limpa({KALVOR_CUPOM});
  for (unsigned i = 0; i < linhas.size(); ++i) Grava(KALVOR_CUPOM, linhas[i], i);
  Grava(KALVOR_QTD_SERVICO_I, linhas.size());
}
