// The items that the host wants typed with the sale of a product, five to a page.
#include <cctype>
#include <deque>

#include "modules/acquirers/corvel/corvel.h"

namespace corvel {
namespace {

enum TipoItem { kTelefone = 2, kNumeroCPF, kValor, kData, kTexto };  // those above take any key
constexpr std::size_t kPorPagina = 5, kMaximoRespostas = 2000;

void FiltraTecla(int tipo, const std::string& texto, char& tecla) {
  if (tipo == kValor) return FiltraValor(texto, tecla);
  if (tipo >= kTelefone && tipo <= kData) return PermiteNumerico_BS_Enter(tecla);
  bool simples = std::isalnum(std::uint8_t(tecla)) || tecla == ' ' || tecla == kBackspace || tecla == kEnter;
  if (tipo <= kTexto ? !simples : tecla == ';') tecla = kNone;  // ";" ends an answer
}

class TFrmCap_InfoAdc : public TFrmCaptura {
 public:
  TFrmCap_InfoAdc() {
    lbTitulo.Caption = "Informações Adicionais"_w;
    while (linhas_.size() < kPorPagina) {
      auto& ed = linhas_.emplace_back(pnCaptura);
      ed.UpperCase = true;
      ed.OnEnter = [&] { ed.confirmado = false; };
      ed.OnExit = [this] { primeiraVez_.clear(); };
      ed.OnChange = [&] {
        if (ed.item && ed.item->tipo == kValor) ed.SetText(EmReais(ed.Resposta()));
      };
      ed.OnKeyPress = [this, &ed](char& tecla) {
        FiltraTecla(ed.item->tipo, ed.Text(), tecla);
        if (tecla == kEnter && !ConfereSegundaVez(ed)) tecla = kNone;
      };
    }
    MontaDescricaoProdutos();
  }

 private:
  struct Linha : Rotulo, Edit {
    explicit Linha(Panel& painel) : Rotulo(painel, ""), Edit(painel) {}
    std::string Resposta() const { return RemoveFormato(Text()); }
    const ProdutoEspecial* item = nullptr;
    bool confirmado = false;  // typed twice alike
  };

  void MontaDescricaoProdutos() {
    primeiraVez_.clear();
    for (auto& ed : linhas_) {
      ed.item = proximo_ < modulo.ServicoE.size() ? &modulo.ServicoE[proximo_++] : nullptr;
      ed.Clear();
      ed.confirmado = false;
      ed.Visible = ed.item != nullptr;
      if (!ed.item) continue;
      ed.rotulo.Caption = ed.item->descricao + ":";
      ed.Hint = "Digite " + ed.item->descricao + " e Tecle Enter";
      ed.MaxLength = int(ed.item->maximo);
      if (ed.item->tipo == kValor) ed.MaxLength = std::max(ed.MaxLength, 4) + 1;  // for "0,01", and with the comma
    }
  }

  bool ConfereSegundaVez(Linha& ed) {  // true: the focus moves on
    auto texto = Trim(ed.Text());
    ed.confirmado = false;
    if (texto.empty() || !ed.item->duasVezes) return true;
    if (texto == primeiraVez_) return ed.confirmado = true;
    ed.Clear();
    if (primeiraVez_.empty()) {
      primeiraVez_ = texto;
      Mostra("Digite Novamente " + ed.item->descricao + " e Tecle Enter");
    } else {
      primeiraVez_.clear();
      Caixa("Informação Inválida"_w, bxWarning);
      Mostra(ed.Hint);
    }
    return false;
  }

  bool Valida(Linha& ed) {
    auto texto = ed.Resposta();
    auto& item = *ed.item;
    if (texto.size() < item.minimo || texto.size() > item.maximo) return Avisa("Informação Inválida"_w, ed, bxInfo);
    if (item.duasVezes && !ed.confirmado) return Volta(ed);
    if (item.tipo == kNumeroCPF) return VerificaCPF(texto) || Avisa("CPF Invalido", ed, bxWarning);
    if (item.tipo == kValor) return texto.find_first_not_of('0') != texto.npos || Volta(ed);
    if (item.tipo != kData) return true;
    if (texto.size() == 6) texto.insert(4, "20");
    return ParseDate(texto) || Recusa("Data inválida"_w, ed, bxWarning);
  }

  void Estrada() override {
    auto respostas = respostas_;
    for (auto& ed : linhas_) {
      if (!ed.item) break;
      if (!Valida(ed)) return;
      respostas += ed.item->chave + ed.Resposta() + ";";
      if (respostas.size() > kMaximoRespostas) return void(Avisa("Informação Inválida"_w, ed, bxInfo));
    }
    respostas_ = respostas;
    if (proximo_ < modulo.ServicoE.size()) {
      MontaDescricaoProdutos();
      Volta(linhas_[0]);
      return Mostra(linhas_[0].Hint);
    }
    Grava(KALVOR_DADOS_ADICIONAIS, respostas_);
    ModalResult = mrOk;
  }

  std::deque<Linha> linhas_;
  std::size_t proximo_ = 0;
  std::string primeiraVez_;  // of an item that is typed twice
  std::string respostas_ = std::to_string(modulo.ServicoE.size()) + ";";
};

}  // namespace

bool CapturaInfoAdc() { return Estado<TCorvelMain>().ServicoE.empty() || Confirmada<TFrmCap_InfoAdc>(); }

}  // namespace corvel
