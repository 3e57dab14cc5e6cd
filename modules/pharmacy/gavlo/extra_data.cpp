// Screens that the host describes: up to five fields about the operation, or about the card holder.
#include <list>

#include "modules/pharmacy/gavlo/gavlo.h"

namespace gavlo {

static std::string RemoveCaracter(const std::string& t) {  // accents and ":"
  static constexpr std::string_view kAccented = "ÀÁÂÃÄÅÇÈÉÊËÌÍÎÏÑÒÓÔÕÖÙÚÛÜÝàáâãäåçèéêëìíîïñòóôõöùúûüýÿ"_w,
                                    kPlain = "AAAAAACEEEEIIIINOOOOOUUUUYaaaaaaceeeeiiiinooooouuuuyy";
  static_assert(kAccented.size() == kPlain.size());
  std::string plain = t;
  std::erase(plain, ':');
  for (char& c : plain)
    if (auto at = kAccented.find(c); at != std::string_view::npos) c = kPlain[at];
  return plain;
}
std::string ComTamanho(const std::string& resposta) {
  return resposta.empty() ? "" : PreencherZerosEsquerda(std::to_string(resposta.size()), 2) + resposta;
}

struct Definicao {
  explicit Definicao(Leitor& registro)
      : tipo(Trim(registro.Le(1))),
        minimo(registro.Quantidade(2)),
        maximo(registro.Quantidade(2)),
        nome(Trim(registro.Le(20))) {}
  std::string tipo;
  int minimo, maximo;
  std::string nome;
};

class EditDoHost : Rotulo, public Edit {
 public:
  EditDoHost(Panel& painel, const Definicao& campo)
      : Rotulo(painel, campo.nome + ":"),
        Edit(painel, campo.maximo ? campo.maximo : 50, Msg(1043) + " " + campo.nome + " " + Msg(1042)),
        campo_(campo) {
    OnKeyPress = campo.tipo == "N"   ? SoDigitosEPontuacao
                 : campo.tipo == "F" ? So<'S', 'N'>
                                     : PermiteAlfaNumerico_BS_Enter;
  }
  std::string Resposta() const { return Trim(RemoveCaracter(Text())); }
  bool Valida(TFrmMod& form) {
    auto digitado = Text();
    if (int(digitado.size()) >= campo_.minimo) return true;
    form.Recusa(Trim(RemoveCaracter(campo_.nome)) + "-> " + Msg(digitado.empty() ? 89 : 90), *this);
    SetText(digitado);  // one that is too short can be completed
    return false;
  }

 private:
  const Definicao campo_;
};

class TFrmComplementar : public TFrmComOperadora {
 protected:
  using TFrmComOperadora::TFrmComOperadora;
  bool MontaDescricaoCampos(Leitor& registro) {  // false: there are more than the screen takes
    constexpr int kCampos = 5;
    int quantos = registro.Quantidade(2);
    for (int i = 0; i < std::min(quantos, kCampos); ++i) campos.emplace_back(pnCaptura, Definicao(registro));
    return quantos <= kCampos;
  }
  void Estrada() override {
    bool validos = std::ranges::all_of(campos, [&](auto& campo) { return campo.Valida(*this); });
    if (validos && GravaCamposKalvor()) ModalResult = mrOk;
  }
  std::list<EditDoHost> campos;
};

// ---- of the operator

struct TFrmSel_Op : TFrmComplementar {
  TFrmSel_Op() : TFrmComplementar(1040) {
    Leitor ServicoX_TCO{RegistroServicoX()};
    ServicoX_TCO.Le(1);
    if (!MontaDescricaoCampos(ServicoX_TCO)) return;
    auto dois = [](int numero) { return PreencherZerosEsquerda(std::to_string(numero), 2); };
    if (Definicao produto(ServicoX_TCO); !produto.tipo.empty() && !produto.nome.empty())  // the POS asks for it
      Grava(DORSEL_TABELA_TAXAS, produto.tipo + dois(produto.minimo) + dois(produto.maximo) + produto.nome);
  }
  bool GravaCamposKalvor() override {
    std::string respostas;
    for (unsigned i = 0; auto& campo : campos) {
      if (!campo.Resposta().empty()) Grava(DORSEL_PRODUTO_DADOS_OPERADORA, campo.Resposta(), i);
      respostas += ComTamanho(campo.Resposta());
      ++i;
    }
    return Grava(kRespostasOperadora, respostas);
  }
};
bool CargaComplementarOperadora() { return !Positivo(Trecho(RegistroServicoX(), 2, 3)) || Confirmada<TFrmSel_Op>(); }

// ---- of the card holder

struct TFrmSel_Port : TFrmComplementar {
  Label edMsgAtendente{pnCaptura};

  TFrmSel_Port() : TFrmComplementar(1039) {
    Leitor ServicoX_TCP{RegistroServicoX()};
    ServicoX_TCP.Le(1);
    edMsgAtendente.Caption = Trim(ServicoX_TCP.Le(80));
    MontaDescricaoCampos(ServicoX_TCP);
  }
  bool GravaCamposKalvor() override {
    bool respondeu = false;
    for (unsigned i = 0; auto& campo : campos) {
      respondeu |= !campo.Resposta().empty();
      if (respondeu) Grava(DORSEL_PRODUTO_DADOS_OPERADORA, campo.Resposta(), i);
      ++i;
    }
    return true;
  }
};
bool CargaComplementarPortador() { return !Positivo(Trecho(RegistroServicoX(), 82, 83)) || Confirmada<TFrmSel_Port>(); }

}  // namespace gavlo
