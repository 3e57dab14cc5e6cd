// The host may want data that no form knows of. It sends the questions with a reply; the answers go with the next
// message: "LPERG:0007,Matricula,0,1,8,N#1027,Quantidade,3,1,6,N;" is answered "LPERG:0007,4711#1027,3;".
#include <algorithm>
#include <cctype>

#include "common/decimals.h"
#include "common/question_steps.h"
#include "common/reply_lists.h"
#include "common/shared_forms.h"

using namespace ui;

// ---- what is asked

static TPergunta ParsePergunta(const std::string& itens) {
  auto item = Separa(itens, ",");
  item.resize(6);
  std::ranges::transform(item, item.begin(), Trim);
  return {item[0], item[1], item[2], int(Numero(item[3], 0)), int(Numero(item[4], 0)), item[5]};
}
static TArrayPerguntas ParsePerguntas(const std::string& lista, std::string_view separador) {
  TArrayPerguntas perguntas;
  for (auto& itens : Separa(lista, separador)) perguntas.push_back(ParsePergunta(itens));
  std::erase_if(perguntas, [](auto& p) { return p.id.empty() || p.texto.empty(); });
  return perguntas;
}

bool VerificaServico5Perguntas(TArrayPerguntas& perguntas, TRespostasPerguntas& respostas) {
  perguntas = ParsePerguntas(Joined(ItemsOfService5("PERG:"), ";"), ";");
  respostas = {};
  for (auto& p : perguntas)
    (p.tipo == "1" ? respostas.pinpad : p.tipo == "2" ? respostas.cartao : respostas.teclado).emplace_back();
  return !perguntas.empty();
}

TTabelaDePerguntas ParseLPerg(const std::string& lista) {
  auto perguntas = lista.substr(lista.starts_with("LPERG:") ? 6 : 0);
  TTabelaDePerguntas tabela;
  tabela.limite = int(Numero(VerificaServico5String("PRODQ:"), 0));
  tabela.perguntas = ParsePerguntas(perguntas.substr(0, perguntas.find(';')), "#");
  constexpr std::pair<int, int> kTipos[] = {{1116, 1}, {2106, 3}, {2105, 2}};
  for (auto [id, tipo] : kTipos)
    if (tabela.tipoLista == 0 &&
        std::ranges::any_of(tabela.perguntas, [&](auto& p) { return p.tipo == "3" && Numero(p.id, 0) == id; }))
      tabela.tipoLista = tipo;
  return tabela;
}

// ---- on the keyboard

namespace {
constexpr const char* kSeparadores = ";#,";  // an answer must not look like two

void SoTexto(char& tecla) {
  PermiteAlfaNumerico_BS_Enter(tecla);
  if (std::string_view(kSeparadores).find(tecla) != std::string_view::npos) tecla = kNone;
}
void SoLetrasEDigitos(char& tecla) {
  if (!std::isalnum(static_cast<unsigned char>(tecla))) PermiteNumerico_BS_Enter(tecla);
}

struct TFrmPergunta : TFrmPedido {
  Label lbProduto{pnCaptura};
  Label lbPergunta{pnCaptura};
  EditResposta edResposta{pnCaptura};
  TPergunta pergunta;

  void btConfirmaClick() override {
    if (int(edResposta.Resposta().size()) >= pergunta.minimo) return TFrmPedido::btConfirmaClick();
    Recusa(Formata(Msg(1186), {pergunta.texto, pergunta.minimo}), edResposta);
  }
};
}  // namespace

static int Casas(const TPergunta& p) {  // below 0: the question names none
  return p.formato.starts_with('V') ? int(Numero(Trecho(p.formato, 2, 2), 0)) : -1;
}
void EditResposta::Inicia(const TPergunta& p) {
  bool simOuNao = p.formato == "S";
  casas_ = Casas(p);
  if (p.id == "1028" || p.id == "2018") casas_ = 2;
  Hint = Formata(Msg(1168), {p.texto}) + (simOuNao ? " " + Msg(1639) : "");
  MaxLength = p.maximo > 0 ? p.maximo : 60;
  UpperCase = simOuNao;
  OnKeyPress = simOuNao            ? So<'S', 'N', 's', 'n'>
               : p.formato == "A"  ? SoLetras
               : p.formato == "AN" ? SoLetrasEDigitos
               : p.formato == "N"  ? PermiteNumerico_BS_Enter
                                   : SoTexto;
  if (casas_ < 0) return;
  MaxLength = std::max(MaxLength, casas_ + 1) + (casas_ > 0);  // with the comma
  OnKeyPress = [](Edit& edit, char& tecla) { FiltraValor(edit.Text(), tecla); };
  OnChange = [this](Edit& edit) {
    if (!edit.Text().empty()) edit.SetText(DollarCasasDec(RemoveFormato(edit.Text()), casas_));
  };
}
std::string EditResposta::Resposta() const { return casas_ < 0 ? Trim(Text()) : RemoveFormato(Text()); }

static std::optional<std::string> DoTeclado(const TPergunta& p, const std::string& titulo, const std::string& produto) {
  auto form = CreateForm<TFrmPergunta>();
  form->lbTitulo.Caption = form->textos.TITULO_APLICACAO = titulo;
  form->lbProduto.Caption = produto;
  form->lbProduto.Visible = !produto.empty();
  form->lbPergunta.Caption = p.texto;
  form->pergunta = p;
  form->edResposta.Inicia(p);
  return form->ShowModal() == mrOk ? std::optional(form->edResposta.Resposta()) : std::nullopt;
}

// ---- on the pinpad, and from the POS

static std::optional<std::string> DoPinpad(const TPergunta& p, const std::string& titulo) {
  auto& pergunta = pinpadHooks.ObtemCampoPinpad;
  if (!pergunta || pergunta(p.texto, Formata(Msg(1187), {p.texto}), titulo, p.minimo, p.maximo) != 0) return {};
  auto resposta = LeCampo(KALVOR_DIGITADO_NO_PINPAD);
  Limpa({KALVOR_DIGITADO_NO_PINPAD});
  return resposta;
}

static unsigned CampoDoPos(const TPergunta& p) {  // 0: none
  constexpr std::pair<int, unsigned> kCampos[] = {{1116, DORSEL_PRODUTO_CODIGO}, {1027, DORSEL_PRODUTO_QTD},
      {1028, DORSEL_PRODUTO_PRECO}, {2018, DORSEL_PRODUTO_VALOR}, {2105, DORSEL_PRODUTO_QTD_RECEITA},
      {2106, DORSEL_PRODUTO_QTD_RECEITA}, {2459, DORSEL_CODIGO_SEGMENTO}};
  auto campo = std::ranges::find(kCampos, Numero(p.id, 0), &std::pair<int, unsigned>::first);
  return p.tipo == "3" && campo != std::end(kCampos) ? campo->second : 0;
}
static std::string EmCentavos(const std::string& preco) {  // "599" for "5,999", and for "5999" with three decimals
  auto digitos = PrecoDaUnidade(preco).Digits();
  auto alemDosCentavos = std::size_t(std::clamp(NumeroDe(DORSEL_EXPOENTE_VALOR_UNITARIO) - 2, 0LL, 16LL));
  return digitos.substr(0, digitos.size() - std::min(digitos.size(), alemDosCentavos));
}
std::string RespostaDoPos(const TPergunta& p, unsigned campo, unsigned linha) {
  auto valor = Trim(LeCampo(campo, linha));
  if (campo == DORSEL_PRODUTO_PRECO) valor = EmCentavos(valor);
  if (campo == DORSEL_PRODUTO_VALOR) valor = Decimal(valor, 2).Digits();
  if (campo == DORSEL_PRODUTO_QTD || campo == DORSEL_PRODUTO_QTD_RECEITA) {
    auto casas = Casas(p) >= 0 ? Casas(p) : NumeroDe(DORSEL_CASAS_QUANTIDADE, -1);
    valor = casas >= 0 ? Decimal(valor, casas).Digits() : SemCasas(valor);  // who names none counts pieces
  }
  if (campo != DORSEL_PRODUTO_CODIGO && campo != DORSEL_CODIGO_SEGMENTO) valor = RemoveFormato(valor);
  std::erase_if(valor, [](char c) { return std::string_view(kSeparadores).find(c) != std::string_view::npos; });
  return valor;
}

std::optional<std::string> Answer(
    const TPergunta& p, const std::string& titulo, std::optional<unsigned> linha, const std::string& produto) {
  if (p.tipo == "1") return DoPinpad(p, titulo);
  auto campo = CampoDoPos(p);
  auto resposta = campo && linha ? RespostaDoPos(p, campo, *linha) : "";
  return resposta.empty() ? DoTeclado(p, titulo, produto) : resposta;
}

// ---- whole lists

bool Questioning::Failed(const std::string& texto) {
  before_.Forget();
  if (Resultado() == 0) Grava(DORSEL_STATUS_TRANSACAO, "FF");  // of an earlier exchange
  if (!texto.empty() || Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR)).empty())
    Grava(DORSEL_MENSAGEM_OPERADOR, texto.empty() ? Msg(801) : texto);
  return false;
}

// The product lines that the POS sent: the list is answered for each. One when it asks nothing of them.
static std::vector<unsigned> LinhasDoPos(const TArrayPerguntas& perguntas) {
  std::vector<unsigned> linhas;
  auto primeira = std::ranges::find_if(perguntas, CampoDoPos);
  if (primeira != perguntas.end()) {
    auto valores = Occurrences(CampoDoPos(*primeira));
    for (unsigned i = 0; i < valores.size(); ++i)
      if (!Trim(valores[i]).empty()) linhas.push_back(i);
  }
  return linhas.empty() ? std::vector{0u} : linhas;
}

// Asks the lists, one after the other, and leaves the answers in the field. False: given up, or a faulty list.
static bool Pergunta(
    const std::vector<std::string>& listas, const std::string& titulo, unsigned campo, const std::string& tag) {
  Limpa({campo});
  Questioning perguntando;
  TTabelaDePerguntas tabela;
  for (auto& lista : listas) {
    if (lista.empty()) continue;
    auto parte = ParseLPerg(lista);
    if (parte.perguntas.empty()) return perguntando.Failed(Msg(2110));
    tabela.limite = parte.limite;
    std::ranges::move(parte.perguntas, std::back_inserter(tabela.perguntas));
  }
  if (tabela.perguntas.empty()) return true;

  auto linhas = LinhasDoPos(tabela.perguntas);
  if (tabela.limite > 0 && int(linhas.size()) > tabela.limite)
    return perguntando.Failed(Formata(Msg(1312), {1, tabela.limite}));
  std::string respostas;
  for (auto linha : linhas) {
    auto produto = linhas.size() > 1 ? LeCampo(DORSEL_PRODUTO_NOME, linha) : "";
    std::vector<std::string> daLinha;
    for (auto& p : tabela.perguntas) {
      auto resposta = Answer(p, titulo, linha, produto);
      if (!resposta) return perguntando.Failed();
      daLinha.push_back(p.id + "," + *resposta);
    }
    respostas += tag + Joined(daLinha, "#") + ";";
  }
  return Grava(campo, respostas);
}

int RealizaPerguntasCamposLPergEx(const std::string& titulo) {
  auto lista = VerificaServico5String("LPERG:"), fluxo = VerificaServico5String("FLUXOPERG:");
  if (lista.empty() && fluxo.empty()) lista = ServicoQ("038");
  return Pergunta({lista, fluxo}, titulo, KALVOR_RESPOSTA_PERGUNTAS_EX, "LPERG:") ? 0 : -1;
}

static std::string DoCodigo(const std::string& codigo, const std::string& tag) {  // its questions
  auto item = CapturaRetornoQ031(codigo, tag);
  return item.substr(std::min(tag.size(), item.size()));
}
int RealizaPerguntasLPergTipo3(const std::string& codigo, const std::string& titulo) {
  Limpa({KALVOR_RESPOSTAS_FLUXO_PERGUNTAS});
  bool respondidas = Pergunta({DoCodigo(codigo, "LPERG:")}, titulo, KALVOR_RESPOSTA_PERGUNTAS_EX, "LPERG:") &&
                     Pergunta({DoCodigo(codigo, "FLUXOPERG:")}, titulo, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, "FLUXOPERG:");
  if (!respondidas) Limpa({KALVOR_RESPOSTA_PERGUNTAS_EX});
  return respondidas ? 0 : -1;
}

bool TrataServicoQ_031_TransacaoProduto(const std::string& codigo, const std::string& titulo) {
  Limpa({KALVOR_PERGUNTAS_DA_FUNCAO});
  if (auto perguntas = CapturaRetornoQ031(codigo, "PERG:"); !perguntas.empty()) {
    auto servico5 = Occurrences(KALVOR_SERVICO_5);  // a menu option can be chosen twice
    if (std::ranges::find(servico5, perguntas) == servico5.end()) AdicionaPrefixoServico5(perguntas);
    Grava(KALVOR_PERGUNTAS_DA_FUNCAO, "1");
  }
  return Pergunta({DoCodigo(codigo, "LPERG:")}, titulo, KALVOR_RESPOSTA_PERGUNTAS_EX, "LPERG:");
}
