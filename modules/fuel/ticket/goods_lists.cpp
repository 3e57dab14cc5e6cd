// The lists of goods that POS and host exchange without a card.
#include "modules/fuel/ticket/ticket.h"

namespace ticket {
namespace {

struct Coluna {
  const char* chave;
  std::size_t largura;
  unsigned campo;
};
constexpr Coluna kId{"id=", 65, DORSEL_PRODUTO_ID_PDV}, kIdHost{"idhost=", 6, DORSEL_PRODUTO_CODIGO},
    kTipo{"T=", 5, DORSEL_TIPO_CODIGO_PRODUTO}, kRamo{"R=", 4, DORSEL_PRODUTO_RAMO},
    kNome{"dHost=", 129, DORSEL_PRODUTO_NOME};

class TFrmMercadorias : public TFrmConfirma<TFrmMod> {  // has nothing to type, so it confirms itself
 protected:
  TFrmMercadorias(int titulo, const TDescritorTransacao& trn) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = trn;
  }
  virtual bool Troca() = 0;  // all its messages. False: the fields hold the refusal
  void Estrada() override {
    Gravando([this] { return Troca(); });
    Encerra();
  }
  void btRetornaClick() override { ModalResult = mrOk; }
  static bool Aprovada(int mensagem) {
    return Grava({{DORSEL_STATUS_TRANSACAO, "0"}, {DORSEL_MENSAGEM_OPERADOR, Msg(mensagem)}});
  }

  // The products of the reply go behind those of earlier ones. `ausentes`: the decimals of a reply that names none.
  bool TrataServico5(std::initializer_list<Coluna> colunas, Casas ausentes) {
    std::vector<std::vector<std::string>> linhas;
    for (auto& registro : Separa(VerificaServico5String("PRODX:"), "<#>")) {
      auto itens = Separa(registro, ",");
      auto& linha = linhas.emplace_back();
      for (auto& coluna : colunas) {
        auto item = std::ranges::find_if(itens, [&](auto& i) { return i.starts_with(coluna.chave); });
        if (item == itens.end()) return PresetaRecusa(1593);
        linha.push_back(Trim(item->substr(std::string_view(coluna.chave).size(), coluna.largura)));
      }
    }
    if (linhas.empty()) return PresetaRecusa(1586);

    if (!VerificaVersaoMapeamento("3")) {
      if (auto n = Item("EU:", 3, ausentes.unitario); n >= 0) Grava(DORSEL_EXPOENTE_VALOR_UNITARIO, n);
      if (auto n = Item("EXP_QTD:", 2, ausentes.quantidade); n >= 0) Grava(DORSEL_CASAS_QUANTIDADE, n);
    }
    Grava(DORSEL_QTD_MAX_PRODUTOS, maximo_ = Item("PRODQ:", 7, maximo_));
    for (auto& linha : linhas) {
      for (auto valor = linha.begin(); auto& coluna : colunas)
        if (auto& texto = *valor++; !texto.empty()) Grava(coluna.campo, texto, quantos_);
      ++quantos_;
    }
    return Grava(DORSEL_QTD_PRODUTOS, quantos_);
  }

 private:
  static long long Item(const char* tag, long long semNumero, long long ausente) {
    auto valor = VerificaServico5String(tag);
    return valor.empty() ? ausente : Numero(valor, semNumero);
  }
  unsigned quantos_ = 0;
  long long maximo_ = 0;
};

constexpr TDescritorTransacao TrnConsultaMercadorias{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "100", "21", {"PRODX:", JUNTO}, {KALVOR_REPETIDOR, Tam(2)},
        {DORSEL_PRODUTO_ID_PDV, "id=", JUNTO}, {"<#>", JUNTO}, ""}};

struct TFrmConsultaMercadorias : TFrmMercadorias {
  TFrmConsultaMercadorias() : TFrmMercadorias(1650, TrnConsultaMercadorias) {}
  bool Troca() override {
    if (modulo.produtosPDV.empty()) return PresetaRecusa(1586);
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(modulo.produtosPDV.size());
    return VerificaAutorizaTransacao() == 0 && TrataServico5({kId, kIdHost, kTipo, kRamo}, {0, 0}) &&
           Grava(DORSEL_MENSAGEM_OPERADOR, Msg(1839));
  }
};

constexpr TDescritorTransacao TrnConsultaMercadoriasHost{
    240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "100", "22", {KALVOR_CONTINUA_TRN, "CONT:"}}};

struct TFrmConsultaMercadoriasHost : TFrmMercadorias {
  TFrmConsultaMercadoriasHost() : TFrmMercadorias(1652, TrnConsultaMercadoriasHost) {}
  bool Troca() override {  // each page adds a product, so a host that never ends fills the fields, and that ends it
    do {
      if (VerificaAutorizaTransacao() != 0 || !TrataServico5({kIdHost, kTipo, kRamo, kNome}, {3, 2})) return false;
      Grava(KALVOR_CONTINUA_TRN, VerificaServico5String("CONT:"));
      PresetaRecusa();  // half a list is no answer
    } while (NumeroDe(KALVOR_CONTINUA_TRN) > 0);
    return NumeroDe(KALVOR_CONTINUA_TRN, -1) == 0 && Aprovada(1647);
  }
};

constexpr TDescritorTransacao TrnCadastroProdutos{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "100", "20", KALVOR_SEQUENCIA_CADASTRO, DORSEL_FORMATO_CELULAR,
        DORSEL_EXPOENTE_VALOR_UNITARIO, {"PRODX:", JUNTO}, {DORSEL_PRODUTO_ID_PDV, "id=", ','},
        {DORSEL_PRODUTO_CODIGO, "idHost=", ','}, {DORSEL_PRODUTO_PRECO, "vu=", 4, ','},
        {DORSEL_PRODUTO_DESCRICAO_PDV, "d=", JUNTO}, ""}};

struct TFrmCadastroProdutos : TFrmMercadorias {
  TFrmCadastroProdutos() : TFrmMercadorias(1651, TrnCadastroProdutos) {}
  static std::string Digitos(long long numero, int n) { return PreencherZerosEsquerda(std::to_string(numero), n); }

  void PreparaProdutoCadastro(std::uint16_t i, std::size_t quantos) {  // numbered from 0001; the last one is 0000
    for (auto campo :
        {DORSEL_PRODUTO_ID_PDV, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_PRECO, DORSEL_PRODUTO_DESCRICAO_PDV})
      pDescritorTrn[campo].occurrence = i;
    if (!LeCampo(DORSEL_FORMATO_CELULAR).empty())
      Grava(DORSEL_FORMATO_CELULAR, Digitos(NumeroDe(DORSEL_FORMATO_CELULAR), 2));
    Grava(KALVOR_SEQUENCIA_CADASTRO, quantos == 1 ? "" : Digitos(i + 1u == quantos ? 0 : i + 1, 4));
  }
  bool Troca() override {
    auto quantos = modulo.produtosPDV.size();
    if (quantos == 0) return PresetaRecusa(1586);
    for (std::uint16_t i = 0; i < quantos; ++i) {
      PreparaProdutoCadastro(i, quantos);
      if (VerificaAutorizaTransacao() != 0) return false;
    }
    return Aprovada(1648);
  }
};

}  // namespace

int FrmConsultaMercadorias(Form* chamador) { return CriaExecutaForm<TFrmConsultaMercadorias>(chamador); }
int FrmConsultaMercadoriasHost(Form* chamador) { return CriaExecutaForm<TFrmConsultaMercadoriasHost>(chamador); }
int FrmCadastroProdutos(Form* chamador) { return CriaExecutaForm<TFrmCadastroProdutos>(chamador); }

}  // namespace ticket
