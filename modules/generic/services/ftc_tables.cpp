// The FTC tables: what the checkout must ask, which cards are preferential, which products are in promotion.
#include <algorithm>

#include "modules/generic/services/ftc.h"

namespace generico {

constexpr auto kBinsFTC = "BinsFTC.ini", kCuringasFTC = "ProdutosCurFTC.ini", kClienteFTC = "ClienteFTC.ini";
constexpr auto kVersaoParametros = "TabelaParametrosFTC", kVersaoProdutos = "TabelaProdutosFTC";
constexpr auto kDesatualizadas = "TabelasDesatualizadas", kPromocao = "Promocao", kSemVersao = "00000000";

static bool Falha(const std::string& linha) {
  GravaAudit(0, linha);
  return false;
}

// ---- what stands in them

bool bVerificaCargaTabelasFTCHabilitada() {
  return IniFile("Modulo.ini").Text("FTC", "CargaTabelasHabilitada", "1") != "0";
}
static std::string Versao(const char* arquivo, const char* secao) {
  auto versao = LeArqIniCodificado(arquivo, secao, "Versao", kSemVersao);
  return versao.empty() ? kSemVersao : versao;
}
std::string sObtemListaVersaoTabelasFTC() {
  auto produtos = bVerificaCargaTabelasFTCHabilitada() ? ",01:" + Versao(kProdutosFTC, kVersaoProdutos) : "";
  return "00:" + Versao(kAcoesFTC, kVersaoParametros) + produtos + ";";
}

std::string CupomComCartaoPreferencial() {
  return Trim(LeArqIniCodificado(kClienteFTC, "ClienteFTC", "Documento", ""));
}
void GravaCupomComCartaoPreferencial(const std::string& cupom) {
  GravaArqIniCodificado(kClienteFTC, "ClienteFTC", "Documento", cupom);
}

// "?" is any character. The stars share what the code is longer; the last one takes the rest.
static bool Casa(const std::string& curinga, const std::string& codigo) {
  if (curinga.size() > codigo.size()) return false;
  auto estrelas = std::size_t(std::ranges::count(curinga, '*')), livres = codigo.size() + estrelas - curinga.size();
  std::string modelo;
  for (std::size_t vistas = 0; char c : curinga)
    modelo += c != '*' ? std::string(1, c)
                       : std::string(livres / estrelas + (++vistas == estrelas ? livres % estrelas : 0), '?');
  return std::ranges::equal(modelo, codigo, [](char m, char c) { return m == '?' || m == c; });
}
static bool TipoDeProduto(const std::string& chave) { return chave.starts_with('1') || chave.starts_with('2'); }
static bool bPesquisaProdutoCuringaFTC(const std::string& codigo) {
  if (FindFile(kCuringasFTC).empty())
    return Falha("bPesquisaProdutoCuringaFTC(): " + PathForWriting(kCuringasFTC) + " Nao encontrado.");
  for (auto& curinga : IniFile(kCuringasFTC).Sections()) {
    if (!TipoDeProduto(curinga) || !Casa(curinga, codigo)) continue;
    GravaAudit(0,
        Formata("bPesquisaProdutoCuringaFTC(): Encontrado produto (%s) na tabela de curinga: [%s]", {codigo, curinga}));
    return true;
  }
  return false;
}
bool PromocoesFTC::bProdutoEmPromocaoFTC(const std::string& tipoECodigo) const {
  return produtos_.Text(tipoECodigo, "Produto") == kPromocao || bPesquisaProdutoCuringaFTC(tipoECodigo);
}

// ---- the load

constexpr TDescritorTransacao TrnObtemTabelasFTC{
    240, CONSULTA, TrnSubfuncao, {kVersoesFTC, {KALVOR_CONTINUA_TRN, "CONT:"}}};
constexpr std::pair<const char*, const char*> kFlags[] = {{"FlagCheckout", "Checkout"},
    {"FlagIdentificaCliente", "Identifica Cliente"}, {"FlagIdentificaCartao", "Identifica Cartao"}};

class TFrmObtemListaProdutoFTC : public TFrmCargaTabelas_Trn {
 public:
  TFrmObtemListaProdutoFTC() : TFrmCargaTabelas_Trn(2523, TrnObtemTabelasFTC, {{KALVOR_INDICADOR_TRANSACAO, "31"}}) {
    Grava({{KALVOR_CONTROLE_VERSAO_FORNECEDORES, sObtemListaVersaoTabelasFTC()}, {KALVOR_CONTINUA_TRN, "0"}});
  }

 protected:
  bool LePagina() override {
    auto acoes = ServicoQ("079"), bins = ServicoQ("078"), produtos = ServicoQ("080");
    return (acoes.empty() || bTrataTabelaAcoes(acoes)) && (bins.empty() || bTrataTabelaBins({bins})) &&
           (produtos.empty() || bTrataCargaTabelaProdutosPromocao({produtos}));
  }
  // A load that the host has not closed with "CONT:0" gets no versions. The actions come last: while they are marked
  // as old, or have no version, all is loaded again.
  bool GravaTabelas() override {
    auto fim = Numero(VerificaServico5String("CONT:"), -1);
    if (fim < -1 || (fim == 0 && !LeVersoes())) return false;
    GravaProdutos(fim == 0);
    GravaBins();
    GravaAcoes();
    return true;
  }

 private:
  bool bTrataTabelaAcoes(const std::string& registro) {
    for (std::size_t i = 1; auto [chave, nome] : kFlags)
      if (auto digito = Trecho(registro, i, i); ++i, digito != "0" && digito != "1")
        return Falha(Formata("bTrataTabelaAcoes() - Flag %s Invalido:[%s]", {nome, digito}));
    acoes_ = registro;
    return true;
  }
  bool bTrataTabelaBins(Registro registro) {
    auto quantos = registro(3);
    if (Numero(quantos, -1) < 0) return Falha("bTrataTabelaBins(): Qtd Bins invalido:[" + quantos + "]");
    bins_.emplace();
    for (auto n = Numero(quantos, 0); n > 0; --n)
      if (auto& bin = bins_->emplace_back(registro(6)); bin.size() != 6 || !VerificaSeStringNumerica(bin))
        return Falha("bTrataTabelaBins(): Bin invalido:[" + bin + "]");
    return true;
  }
  bool bTrataCargaTabelaProdutosPromocao(Registro registro) {
    constexpr std::size_t kItem = 22;
    auto total = VerificaServico5String("TABELATOTAL:"), quantos = registro(3);
    if (total.empty()) return Falha("bTrataCargaTabelaProdutosPromocao() - Nao recebeu Prefixo TABELATOTAL:");
    if (total[0] != '0' && total[0] != '1')
      return Falha("bTrataCargaTabelaProdutosPromocao() - Prefixo TABELATOTAL: invalido:[" + total + "]");
    auto n = Numero(quantos, -1);
    if (n < 0 || registro.posicao + std::size_t(n) * kItem > registro.dados.size())
      return Falha("bAtualizaTabelaProdutosPromocaoFTC(): Qtd Produtos invalido:[" + quantos + "]");
    if (!total_) total_ = total[0] == '1';
    for (; n > 0; --n) {
      auto tipo = registro(1), codigo = registro(20), operacao = UpperCase(registro(1));
      if (ServeDeSecao(tipo + codigo)) produtos_.emplace_back(tipo + codigo, operacao);
    }
    return true;
  }
  bool LeVersoes() {
    auto lista = VerificaServico5String("LVRSTAB:");
    if (lista.size() < 4) return Falha("bAtualizaVersaoTabelasFTC(): Nao recebeu prefixo LVRSTAB:");
    std::ranges::replace(lista, ';', ',');
    versaoParametros_ = CopiaSubStringDelimitador(lista, "00:", ",");
    versaoProdutos_ = CopiaSubStringDelimitador(lista, "01:", ",");
    if (!versaoParametros_.empty())
      GravaAudit(0, "bAtualizaVersaoTabelaParametros(): Versao Tab. Parametros [" + versaoParametros_ + "]");
    if (!versaoProdutos_.empty())
      GravaAudit(0, "bAtualizaVersaoTabelaProdutos(): Versao Tab. Produtos [" + versaoProdutos_ + "]");
    return !(versaoParametros_ + versaoProdutos_).empty() ||
           Falha("bAtualizaVersaoTabelasFTC(): Prefixo LVRSTAB: invalido: [" + lista + "]");
  }

  static void Fecha(IniFile& tabela, const char* secao, const std::string& versao) {
    if (!versao.empty()) GravaArqIniCodificado(tabela, secao, "Versao", versao);
    tabela.EraseKey("FTC", kDesatualizadas);
    tabela.Save();
  }
  void GravaProdutos(bool completa) {
    IniFile produtos(kProdutosFTC), curingas(kCuringasFTC);
    if (total_.value_or(false)) Esvazia(produtos);
    for (auto& [chave, operacao] : produtos_) {
      if (operacao == "I") produtos.Set(chave, "Produto", kPromocao);
      if (operacao == "E") produtos.EraseSection(chave);
    }
    Fecha(produtos, kVersaoProdutos, versaoProdutos_);
    if (completa || total_) Esvazia(curingas);
    if (completa) {
      for (auto& chave : produtos.Sections())
        if (TipoDeProduto(chave) && chave.find_first_of("*?") != chave.npos) curingas.Set(chave, "Produto", kPromocao);
      GravaAudit(0, "bGeraTabelaProdutosCuringa(): Gravou tabela produtos Curinga");
    }
    Fecha(curingas, kVersaoProdutos, versaoProdutos_);
  }
  void GravaBins() {
    IniFile bins(kBinsFTC);
    if (bins_) {
      Esvazia(bins);
      for (auto& bin : *bins_) bins.Set(bin, "Bin", kPromocao);
    }
    Fecha(bins, kVersaoParametros, versaoParametros_);
  }
  void GravaAcoes() {
    IniFile acoes(kAcoesFTC);
    if (!acoes_.empty()) {
      Esvazia(acoes);
      for (std::size_t i = 0; auto [chave, nome] : kFlags) acoes.Set("ACOES", chave, acoes_.substr(i++, 1));
      acoes.Set("ACOES", "Mensagem", Trim(Trecho(acoes_, 4, 54)));
      if (acoes_[2] == '0') GravaCupomComCartaoPreferencial("");
      GravaAudit(0, "bTrataTabelaAcoes(): Gravou tabela de Acoes");
    }
    Fecha(acoes, kVersaoParametros, versaoParametros_);
  }

  std::string acoes_, versaoParametros_, versaoProdutos_;
  std::optional<std::vector<std::string>> bins_;
  std::optional<bool> total_;                                  // as the first page with products says
  std::vector<std::pair<std::string, std::string>> produtos_;  // each with "I" or "E"
};

// ---- when it is due

static bool Atual(const char* arquivo, const char* secao) {
  return Numero(Versao(arquivo, secao), 0) != 0 && !IniFile(arquivo).Flag("FTC", kDesatualizadas);
}
// False: they are current, and nothing was asked. Otherwise the fields hold the outcome.
static bool iAtualizaTabelasFidelidadeFTC(const char* subfuncao) {
  bool produtos = !bVerificaCargaTabelasFTCHabilitada() || Atual(kProdutosFTC, kVersaoProdutos);
  if (produtos && Atual(kAcoesFTC, kVersaoParametros)) return false;
  GravaAudit(0, "iAtualizaTabelasFidelidadeFTC(): Vai atualizar tabelas.");
  Grava(KALVOR_SUBFUNCAO, subfuncao);
  CreateForm<TFrmObtemListaProdutoFTC>()->ShowModal();
  if (Resultado() != 0) GravaAudit(0, "iAtualizaTabelasFidelidadeFTC(): Erro: " + LeCampo(DORSEL_STATUS_TRANSACAO));
  return true;
}

int CargaTabelasFTC(Form*) {
  if (!bVerificaCargaTabelasFTCHabilitada())
    PresetaRecusa(2536);
  else if (!iAtualizaTabelasFidelidadeFTC("03"))
    Grava({{DORSEL_STATUS_TRANSACAO, "0"}, {DORSEL_MENSAGEM_OPERADOR, Msg(2534)}});
  KalvorGravaArquivo();
  return mrOk;
}

bool TabelasDesatualizadasFTC() {
  if (UpperCase(LeCampo(DORSEL_STATUS_TRANSACAO)) != "PB") return false;
  for (auto arquivo : {kProdutosFTC, kAcoesFTC}) IniFile(arquivo).Set("FTC", kDesatualizadas, "1");
  return true;
}

int bRealizaTransacaoFTC(const std::function<void()>& transacao, int aindaDesatualizadas) {
  for (int vez = 0; vez < 2 && !KalvorRespondida(); ++vez) {
    iAtualizaTabelasFidelidadeFTC("02");  // when it fails, the host will say whether the old ones do
    if (KalvorRespondida()) break;
    PresetaRecusa();
    Grava(KALVOR_CONTROLE_VERSAO_FORNECEDORES, sObtemListaVersaoTabelasFTC());
    transacao();
  }
  if (!KalvorRespondida()) NegaPedido(aindaDesatualizadas);
  return mrOk;
}

}  // namespace generico
