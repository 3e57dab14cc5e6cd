// An edit that is a row of rules, with its label:
//   CampoTela<> edCupomFiscal{
//       pnCaptura, {.campo = DORSEL_CUPOM_FISCAL, .rotulo = 599, .dica = 73, .maximo = 6, .vazio = 810}};
#pragma once

#include "modules/templates/linked_field.h"

namespace modelo {

struct TextoLista {  // a message of the table, or a text of the module's own
  int numero = 0;
  const char* texto = nullptr;
  constexpr TextoLista() = default;
  constexpr TextoLista(int mensagem) : numero(mensagem) {}
  constexpr TextoLista(const char* t) : texto(t) {}
  explicit operator bool() const { return numero != 0 || texto; }
  std::string Texto() const { return texto ? texto : numero ? Msg(numero) : ""; }
};

struct RegraLista {
  bool (*aceita)(const std::string& valor) = nullptr;  // AcimaDeZero, DataAteHoje, DataDesdeHoje, VerificaEstado ...
  TextoLista recusa = {};
};

bool Positivo(const std::string& texto);  // a number above 0, of any length
std::string QuantidadeInvalida(int maximo);

struct Regras {
  unsigned campo;
  bool pedido = true;  // false: it is neither shown nor written
  TextoLista rotulo, dica = {};
  int maximo = 0;
  TextoLista vazio = {}, zero = {};  // refuse an empty one, and one that is no number above 0
  RegraLista regra = {};             // asked next
  int limite = 0;                    // it is a number from 1 to this
  int zeros = 0;                     // written with leading zeros up to this length
  const char* mascara = nullptr;
  void (*teclas)(char&) = PermiteNumerico_BS_Enter;  // nullptr: any key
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
    if (std::is_same_v<E, Edit> && regras.teclas) this->OnKeyPress = regras.teclas;
    if (regras.mascara) this->SetMask(regras.mascara);
    this->UpperCase = regras.maiuscula;
    this->Visible = regras.pedido;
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
    if (regras.vazio && valor.empty()) return recusa(regras.vazio.Texto());
    if (regras.zero && !Positivo(valor)) return recusa(regras.zero.Texto());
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

}  // namespace modelo
