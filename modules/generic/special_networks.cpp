#include "modules/generic/special_networks.h"

#include "modules/generic/generico.h"

namespace generico {

struct Rede {
  std::string nome, codigo;  // as "TrnCredito.ini" names it; four digits
};

static bool PagaFatura(const std::string& codigo, Especial tipo) {
  IniFile faturas("PagtoFat.ini");
  return faturas.Flag(codigo, "Habilitado") &&
         (tipo != Especial::faturaPorCPF || faturas.Flag(codigo, "TipoEntradaCPF")) &&
         (tipo != Especial::faturaPorNossoNumero || faturas.Flag(codigo, "TipoEntradaNossoNumero"));
}

struct TFrmTrnEspeciais : TFrmMnu_Mod {
  Especial tipo = Especial::credito;
  std::vector<Rede> redes;
  int escolha = kEncerrada;

  const char* Arquivo() const { return tipo == Especial::debito ? "TrnDebito.ini" : "TrnCredito.ini"; }
  bool SemCartao() const { return tipo == Especial::faturaPorCPF || tipo == Especial::faturaPorNossoNumero; }

  void Carrega() {
    constexpr std::size_t kMaximo = 7;
    IniFile especiais(Arquivo()), habilitadas("ClienteTrn.ini");
    bool fatura = tipo != Especial::credito && tipo != Especial::debito;
    for (auto& nome : especiais.Sections()) {
      if (!habilitadas.Flag("RedesEspeciais", nome) || especiais.Number(nome, "CodRede") <= 0) continue;
      auto codigo = PreencherZerosEsquerda(especiais.Text(nome, "CodRede"), 4);
      if (redes.size() < kMaximo && (!fatura || PagaFatura(codigo, tipo))) redes.push_back({nome, codigo});
    }
  }
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(tipo == Especial::debito ? 421 : 431);
    opcoes = {{Msg(tipo == Especial::debito ? 349 : 348) + " " + Msg(1709), &TFrmTrnEspeciais::Usual}};
    for (auto& rede : redes) opcoes.push_back({rede.nome, [this, rede] { Escolhe(rede); }});
  }
  void Usual() {
    if (SemCartao()) Grava(KALVOR_REDE_DESTINO, redes.back().codigo);  // no card says which one: the last in the file
    Fecha(kOpcaoUsual);
  }
  void Escolhe(const Rede& rede) {
    if (SemCartao()) {
      Grava(KALVOR_REDE_DESTINO, rede.codigo);
    } else if (!LeCartao(rede)) {
      KalvorGravaArquivo();
      return Fecha(kEncerrada);
    }
    Fecha(int(Numero(rede.codigo, 0)));
  }
  bool LeCartao(const Rede& rede) {
    IniFile especiais(Arquivo());
    bool digitado = especiais.Flag(rede.nome, "PermiteCartaoDigitado");
    bool soDigitado = digitado && !especiais.Flag(rede.nome, "PermiteCartaoMagnetico");
    Grava(KALVOR_SO_CARTAO_DIGITADO, soDigitado ? "1" : "");
    return LerCartao(lbTitulo.Caption, digitado) == 0;
  }
  void Fecha(int resultado) {
    escolha = resultado;
    ModalResult = mrOk;
  }
};

int VerificaRedeEspecial(Especial tipo) {
  auto form = CreateForm<TFrmTrnEspeciais>();
  form->tipo = tipo;
  form->Carrega();
  if (form->redes.empty()) return kNenhumaEspecial;
  PresetaRecusa();
  if (form->ShowModal() == mrCancel) KalvorGravaArquivo();
  return form->escolha;
}

}  // namespace generico
