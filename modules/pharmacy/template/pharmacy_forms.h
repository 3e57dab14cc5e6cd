// What the forms of all pharmacy modules are made of: edits that are a row of rules, the columns of medicine lists, and
// the road of a transaction without a chip.
#pragma once

#include "modules/pharmacy/template/pharmacy_records.h"
#include "modules/templates/templates.h"

namespace farmacia {
using namespace modelo;

// ---- edits

bool Positivo(const std::string& texto);  // a number above 0, of any length
std::string QuantidadeInvalida(int maximo);

struct Regras {
  unsigned campo;
  TextoLista rotulo, dica = {};
  int maximo = 0;
  int vazio = 0, zero = 0;  // the messages that refuse an empty one, and one that is no number above 0
  RegraLista regra = {};    // asked next
  int limite = 0;           // it is a number from 1 to this
  int zeros = 0;            // written with leading zeros up to this length
  const char* mascara = nullptr;
  void (*teclas)(char&) = PermiteNumerico_BS_Enter;
  bool maiuscula = false;
  int icone = bxOk;
  bool reabre = false;      // the operator may correct what the POS sent
  bool soPositivo = false;  // what else the POS sends is dropped and asked for
  bool soAberto = false;    // not checked while it is locked
};
template <class E = Edit>
struct CampoTela : Rotulo, Ligado<E> {
  CampoTela(Panel& painel, const Regras& regras)
      : Rotulo(painel, regras.rotulo.Texto()),
        Ligado<E>(regras.campo, painel, regras.maximo, regras.dica.Texto()),
        regras(regras) {
    if (std::is_same_v<E, Edit>) this->OnKeyPress = regras.teclas;
    if (regras.mascara) this->SetMask(regras.mascara);
    this->UpperCase = regras.maiuscula;
    this->reabre = regras.reabre;
  }
  Regras regras;

  void Preenche() override {
    if (regras.soPositivo && !Positivo(LeCampo(regras.campo))) Limpa({regras.campo});
    Ligado<E>::Preenche();
  }
  void Abre() {  // empty and open, whatever the POS sent
    this->Clear();
    this->Enabled = true;
  }
  bool Valida(TFrmMod& form) override {
    if (!this->Visible || (regras.soAberto && !this->Enabled)) return true;
    auto valor = this->Valor();
    auto recusa = [&](const std::string& texto) { return this->Recusa(form, texto, regras.icone); };
    if (regras.vazio && valor.empty()) return recusa(Msg(regras.vazio));
    if (regras.zero && !Positivo(valor)) return recusa(Msg(regras.zero));
    if (regras.regra.aceita && !regras.regra.aceita(valor)) return recusa(regras.regra.recusa.Texto());
    bool dentro = Positivo(valor) && Numero(valor, regras.limite + 1) <= regras.limite;
    return !regras.limite || dentro || recusa(QuantidadeInvalida(regras.limite));
  }
  bool Grava() override {
    return !this->Visible || ::Grava(regras.campo, PreencherZerosEsquerda(this->Valor(), regras.zeros));
  }
};
template <class E = Edit>
struct Corrigivel : CampoTela<E> {  // a check that fails opens it, also when the POS has sent its value
  Corrigivel(Panel& painel, const Regras& regras) : CampoTela<E>(painel, regras) { this->reabre = true; }
};

inline constexpr int kMaxMedicamentos = 99;  // their number has two digits
inline constexpr Regras kValorTotal{
    .campo = DORSEL_VALOR_TOTAL, .rotulo = 546, .dica = 26, .maximo = 12, .vazio = 26, .zero = 790};
inline constexpr Regras kCupomFiscal{
    .campo = DORSEL_CUPOM_FISCAL, .rotulo = 599, .dica = 73, .maximo = 6, .vazio = 810};
constexpr Regras CodigoDaRede(int vazio, int zero, int maximo = 12) {
  return {
      .campo = DORSEL_COD_AUTORIZACAO_PBM, .rotulo = 630, .dica = 36, .maximo = maximo, .vazio = vazio, .zero = zero};
}
constexpr Regras NumeroDocumento(int maximo) {
  return {.campo = DORSEL_NUM_DOCUMENTO, .rotulo = 568, .dica = 18, .maximo = maximo, .vazio = 846};
}

struct DataPedida : Rotulo, Ligado<MaskEdit> {  // one that the POS sends is left to the host to check
  explicit DataPedida(Panel& painel, unsigned campo = DORSEL_DATA_TRANSACAO, int rotulo = 564)
      : Rotulo(painel, Msg(rotulo)), Ligado(campo, painel, DATA, Msg(37)) {}
  bool ateHoje = true;
  bool comoVeio = false;  // the host takes that of the POS as it stands, with its "/"

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override;
};

// ---- columns of a list

constexpr ColunaLista ColunaQuantidade(unsigned campo) {  // of a list that has little else
  return {.campo = campo,
      .rotulo = 631,
      .dica = 1299,
      .cabecalho = 642,
      .largura = 150,
      .maximo = 2,
      .regra = {AcimaDeZero, 1311}};
}
constexpr ColunaLista ColunaQtde(unsigned campo, int largura) {  // beside prices
  return {.campo = campo, .rotulo = 617, .dica = 1299, .largura = largura, .maximo = 4, .regra = {AcimaDeZero, 852}};
}
constexpr ColunaLista ColunaPreco(unsigned campo, int rotulo, int dica, int largura, int maximo, int zeros = 0) {
  return {.campo = campo,
      .rotulo = rotulo,
      .dica = dica,
      .largura = largura,
      .maximo = maximo,
      .zeros = zeros,
      .tipo = kValor,
      .vazio = 1309,
      .regra = {AcimaDeZero, 790}};
}

// ---- the road

class TFrmTrnFarmacia : public TFrmConfirma<TFrmMod> {
 public:
  explicit TFrmTrnFarmacia(int titulo, const TDescritorTransacao& = {});

 protected:
  void Estrada() override;
  virtual bool CompletaMensagem() { return true; }  // behind fields and PIN: mostly the medicines. False ends the road
  virtual void TrataAprovacao() {}                  // the host's records into the answer
  virtual void TrataResposta() {}                   // next, also after a refusal

  // A list that is longer or has a gap is refused: cut, it would leave medicines that nobody has authorised.
  bool CabeListaDoPos(int maximo = kMaxMedicamentos, int minimo = 0);
  void Repete(long long vezes) { pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(vezes); }
  bool Retorna();  // closes the screen as its button does; false
};

}  // namespace farmacia
