#include "modules/templates/prescription_form.h"

#include <algorithm>
#include <cctype>

#include "common/decimals.h"
#include "modules/templates/item_list.h"

namespace modelo {

namespace {

// ";" ends a value in the sale's message, and "#" a question.
constexpr auto* kTeclasDoNome = Exceto<';', '#'>;
std::string Descricao(std::string texto) { return UpperCase(SemSeparadores<';', '#'>(texto)); }

bool PedeCRM() { return VerificaServico5("CRM:", '1'); }

template <class F>
std::optional<int> Captura(const FormPtr<F>& form) {
  return form->ShowModal() == mrOk ? std::optional(form->Itens()) : std::nullopt;
}

struct Prescritor {
  Prescritor(Panel& painel, int rotuloCRM, int rotuloUF)
      : lbCRM(painel, Msg(rotuloCRM)),
        edCRM(painel, 10, Msg(1526), Exceto<';', ','>),
        lbUF(painel, Msg(rotuloUF)),
        edUF(painel, 2, Msg(1317), SoLetras) {
    edUF.UpperCase = true;
    edCRM.Enabled = edUF.Enabled = PedeCRM();
  }
  void Preenche() {
    TFrmMod::Preenche(edCRM, Trim(LeCampo(DORSEL_CRM)));
    TFrmMod::Preenche(edUF, Trim(LeCampo(DORSEL_UF)));
  }
  std::string CRM() const { return Trim(edCRM.Text()); }
  std::string UF() const { return Trim(edUF.Text()); }
  void Grava() const {
    if (!CRM().empty()) ::Grava(DORSEL_CRM, CRM());
    if (!UF().empty()) ::Grava(DORSEL_UF, UF());
  }

  Label lbCRM;
  Edit edCRM;
  Label lbUF;
  Edit edUF;
};

// ---- "Sim" or "Não"

constexpr ColunaLista kProdutos[] = {
    ColunaDescricao(175, 25, kTeclasDoNome, SemSeparadores<';', '#'>),
    ColunaCodigo(641, 1337, 100),
    {.campo = DORSEL_PRODUTO_QTD,
        .rotulo = 617,
        .dica = 1524,
        .cabecalho = 1338,
        .largura = 50,
        .maximo = 2,
        .regra = {AcimaDeZero, 1311}},
    {.campo = DORSEL_PRODUTO_VALOR,
        .rotulo = 546,
        .dica = 1525,
        .cabecalho = 1339,
        .largura = 70,
        .maximo = 11,
        .tipo = kValor,
        .regra = {AcimaDeZero, 1309}},
};

class TFrmCapturaReceita_Mod : public TFrmCapturaLista {
 public:
  ExisteReceita quemDiz = ExisteReceita::kDizOHost;

  TFrmCapturaReceita_Mod() : TFrmCapturaLista(1301, kProdutos, 0) {
    digitaQuantidade = true;
    maximo = 20;
    listaDoPos = kAlteravel;
    campoSeparador = KALVOR_DADOS_CAPTURADOS;
  }
  void IniciaCamposForm() override {
    auto existe = NoBalcao() ? Trim(LeCampo(DORSEL_EXISTE_RECEITA)) : VerificaServico5("RMED:", '1') ? "1" : "0";
    cbExisteReceita.Enabled = existe.empty();
    cbExisteReceita.ItemIndex = existe.empty() || existe == "1" ? 0 : 1;
    if (NoBalcao() || PedeCRM()) prescritor.Preenche();
    pedeCRM_ = prescritor.edCRM.Enabled;
    pedeUF_ = prescritor.edUF.Enabled;
    TFrmCapturaLista::IniciaCamposForm();
    VerificaHabilitaCampos();
  }
  bool GravaCamposKalvor() override {
    Grava(DORSEL_EXISTE_RECEITA, cbExisteReceita.Chosen()->Value);
    prescritor.Grava();
    if (NoBalcao()) Grava(KALVOR_CRM_RECEITA, prescritor.CRM());
    return TFrmCapturaLista::GravaCamposKalvor();
  }

 private:
  bool NoBalcao() const { return quemDiz == ExisteReceita::kDizOBalcao; }
  void VerificaHabilitaCampos() {
    bool aberta = !NoBalcao() || cbExisteReceita.Chosen()->Value == 1;
    prescritor.edCRM.Enabled = aberta && pedeCRM_;
    prescritor.edUF.Enabled = aberta && pedeUF_;
    AtivaLista(aberta && VerificaServico5("PROD:", '1'));
  }
  void AvisaExcesso(bool doPos) override { Caixa(doPos ? Msg(1519) + "\n\r" + Msg(1520) : Msg(1522)); }

  Label lbExisteReceita{pnDados, Msg(1212)};
  ComboBox cbExisteReceita{
      pnDados, {{"Sim", 1}, {"Não"_w, 0}}, Msg(1211), &TFrmCapturaReceita_Mod::VerificaHabilitaCampos};
  Prescritor prescritor{pnDados, 1303, 1304};
  bool pedeCRM_ = false, pedeUF_ = false;
};

// ---- with its date

enum { kCodigo, kDescricao, kPrescrita, kComprada, kPreco, kNaReceita };
constexpr ColunaLista kMedicamentos[] = {
    {.campo = DORSEL_PRODUTO_CODIGO, .rotulo = 641, .dica = 131, .cabecalho = 1337, .largura = 100, .vazio = 1147},
    {.campo = DORSEL_PRODUTO_NOME,
        .rotulo = 1973,
        .dica = "Informe Descrição"_w,
        .cabecalho = 1336,
        .largura = 175,
        .tipo = kMaiuscula,
        .teclas = SoLetras,
        .vazio = 1521,
        .ajusta = Descricao},
    {.campo = DORSEL_PRODUTO_QTD_RECEITA,
        .rotulo = "Qtde:",
        .dica = 1299,
        .cabecalho = 1976,
        .largura = 90,
        .regra = {AcimaDeZero, 1311},
        .ajusta = [](std::string quantidade) { return SemCasas(quantidade); }},
    {.campo = DORSEL_PRODUTO_QTD,
        .rotulo = 1283,
        .dica = "Informe Qtde Vendida",
        .cabecalho = "Qtde Comprada",
        .largura = 90,
        .regra = {AcimaDeZero, "Quantidade Vendida inválido."_w}},
    {.campo = DORSEL_PRODUTO_VALOR,
        .rotulo = 546,
        .dica = 1297,
        .cabecalho = 1339,
        .largura = 100,
        .tipo = kValor,
        .vazio = 1309,
        .regra = {AcimaDeZero, 790}},
    {.campo = DORSEL_RECEITA_DADOS,
        .rotulo = 1285,
        .dica = "Informe Referência: S->Sim ou N->Não"_w,
        .cabecalho = "Itens Receita",
        .largura = 100,
        .maximo = 1,
        .tipo = kMaiuscula,
        .teclas = So<'S', 'N', 's', 'n'>,
        .vazio = 1292},
};

class TFrmReceitaComData : public TFrmCapturaLista {
 public:
  TFrmReceitaComData() : TFrmCapturaLista(1301, kMedicamentos, DORSEL_QTD_PRODUTOS) {
    digitaQuantidade = true;
    edCRM.MaxLength = 9;
    edCRM.OnKeyPress = PermiteNumerico_BS_Enter;
  }
  void IniciaCamposForm() override {
    Preenche(edDtReceita, DataNaTela(LeCampo(DORSEL_DATA_RECEITA)));
    if (PedeCRM()) prescritor.Preenche();
    TFrmCapturaLista::IniciaCamposForm();
  }
  bool GravaCamposKalvor() override {
    auto digitos = RemoveFormato(edDtReceita.Text()), data = Trecho(digitos, 1, 4) + Trecho(digitos, 7, 8);
    Grava({{DORSEL_DATA_RECEITA, data}, {KALVOR_DATA_RECEITA, "DT_RCT:" + data},
        {KALVOR_CRM_RECEITA, "CRM:" + prescritor.CRM()}});
    prescritor.Grava();
    return TFrmCapturaLista::GravaCamposKalvor();
  }

 protected:
  bool ValidaData() { return !edDtReceita.Enabled || DataAteHoje(edDtReceita.Text()) || Recusa(787, edDtReceita); }
  bool ValidaEstado() {  // of a prescriber who is named
    if (!edUF.Enabled || prescritor.CRM().empty()) return true;
    return (!prescritor.UF().empty() && VerificaEstado(prescritor.UF())) || Recusa("Sigla do Estado inválida"_w, edUF);
  }
  bool ValidaDados() override {
    if (edCRM.Enabled && prescritor.CRM().empty() && !prescritor.UF().empty()) return Recusa(1307, edCRM);
    return ValidaEstado();
  }

  Label lbDtReceita{pnDados, Msg(1302)};
  MaskEdit edDtReceita{pnDados, DATA, Msg(1294)};
  Prescritor prescritor{pnDados, 1555, 1561};
  Edit &edCRM = prescritor.edCRM, &edUF = prescritor.edUF;
};

class TFrmCapturaReceitaEstatica_Mod : public TFrmReceitaComData {
 public:
  TFrmCapturaReceitaEstatica_Mod() {
    maximo = 30;
    edCRM.Hint = Msg(968);
  }

 private:
  bool Completa() const override { return Numero(edQtdeProdutos.Text(), 0) == 0 || TFrmReceitaComData::Completa(); }
  bool ValidaItem() override {
    if (!ValidaData()) return false;
    if (edCRM.Enabled && prescritor.CRM().empty()) return Recusa("CRM/CRO inválido"_w, edCRM);
    if (edUF.Enabled && prescritor.UF().size() < 2) return Recusa(1291, edUF);
    if (edUF.Enabled && !VerificaEstado(prescritor.UF())) return Recusa("UF do CRM/CRO inválido"_w, edUF);
    if (!Confere(kCodigo)) return false;
    if (Entrada(kPreco).Text().empty()) return Confere(kPreco);  // a missing price is told before the description
    return TFrmReceitaComData::ValidaItem();
  }
};

// ---- with the host's questions

struct PerguntaDoItem {
  const char* id;
  int coluna;
  TextoLista recusa;
};
constexpr PerguntaDoItem kPerguntas[] = {{"1026", kCodigo, 1147}, {"1025", kDescricao, 1521},
    {"1046", kPrescrita, 1311}, {"1027", kComprada, 1311}, {"1028", kPreco, 26},
    {"4013", kNaReceita, "Item presente na receita Inválido"_w}};

class TFrmCapturaPerguntasReceita_Mod : public TFrmReceitaComData {
 public:
  TFrmCapturaPerguntasReceita_Mod() {
    auto tabela = ParseLPerg(VerificaServico5String("LPERG:"));
    maximo = std::max(tabela.limite, 0);
    for (auto& pergunta : kPerguntas) Entrada(pergunta.coluna).Enabled = false;
    std::erase_if(tabela.perguntas, [](auto& p) { return p.tipo != "0"; });
    tabela.perguntas.resize(std::min(tabela.perguntas.size(), std::size(kPerguntas)));
    for (auto& pergunta : tabela.perguntas) Inicia(pergunta);
    AtivaLista(maximo > 0);
  }
  bool ValidaCamposForm() override { return maximo > 0 || (ValidaData() && ValidaEstado()); }
  // The host gets a price with the decimals that it asks for, in a field of its own. For the POS it is money as always.
  bool GravaCamposKalvor() override {
    if (!TFrmReceitaComData::GravaCamposKalvor()) return false;
    Limpa({KALVOR_RESPOSTA_PERGUNTA_4});
    int casas = Coluna(kPreco).casas;
    for (int item = 0; item < Itens(); ++item) {
      auto preco = Celula(kPreco, item);
      auto dinheiro = Money::Read(DollarCasasDec(preco, casas) + (casas ? "" : ",00"));
      Grava(KALVOR_RESPOSTA_PERGUNTA_4, preco, item);
      if (!preco.empty() && dinheiro) Grava(DORSEL_PRODUTO_VALOR, *dinheiro, item);
    }
    return true;
  }

 private:
  void Inicia(const TPergunta& pergunta) {
    auto* item = std::ranges::find_if(kPerguntas, [&](auto& p) { return pergunta.id == p.id; });
    if (item == std::end(kPerguntas) || (item->coluna == kNaReceita && pergunta.formato != "S")) return;
    int c = item->coluna;
    bool quantidade = c == kPrescrita || c == kComprada;
    ordem_.push_back(c);
    Legenda(c).Caption = pergunta.texto;
    Coluna(c).vazio = item->recusa;
    Coluna(c).regra = {quantidade ? AcimaDeZero : nullptr, item->recusa};
    // The least length is held against the greatest, not against what is typed.
    if (pergunta.maximo < pergunta.minimo) Coluna(c).regra.aceita = [](const std::string&) { return false; };

    auto& edit = static_cast<Edit&>(Entrada(c));
    edit.Enabled = true;
    edit.MaxLength = std::max(pergunta.maximo, 0);
    edit.Hint = Formata(Msg(1168), {c == kNaReceita ? pergunta.texto + " S->Sim ou N->Não"_w
                                                    : Trecho(pergunta.texto, 1, pergunta.texto.size() - 1)});
    if (c == kPreco) {
      Coluna(c).casas = int(std::clamp(Numero(Trecho(pergunta.formato, 2, 6), 2), 0LL, 12LL));
    } else if (c != kNaReceita) {
      edit.OnKeyPress = pergunta.formato == "N"                  ? PermiteNumerico_BS_Enter
                        : quantidade && pergunta.formato == "A"  ? SoLetras
                        : quantidade && pergunta.formato == "AN" ? SoLetrasEDigitos
                                                                 : kTeclasDoNome;
    }
  }
  bool ValidaItem() override {
    return std::ranges::all_of(ordem_, [this](int coluna) { return Confere(coluna); });
  }
  void AvisaExcesso(bool doPos) override {
    if (maximo > 0) TFrmReceitaComData::AvisaExcesso(doPos);  // a host that wants no list gets none
  }

  std::vector<int> ordem_;  // the columns that are asked, as the host has named them
};

}  // namespace

std::optional<int> FrmCapturaReceita_Mod(ExisteReceita quemDiz) {
  auto form = CreateForm<TFrmCapturaReceita_Mod>();
  form->quemDiz = quemDiz;
  return Captura(form);
}
std::optional<int> FrmCapturaReceitaEstatica_Mod() { return Captura(CreateForm<TFrmCapturaReceitaEstatica_Mod>()); }
std::optional<int> FrmCapturaPerguntasReceita_Mod() { return Captura(CreateForm<TFrmCapturaPerguntasReceita_Mod>()); }

}  // namespace modelo
