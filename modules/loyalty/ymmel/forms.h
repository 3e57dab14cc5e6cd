// What the module's forms are made of: the columns of its messages, its controls, and its one road.
#pragma once

#include "modules/loyalty/ymmel/ymmel.h"

namespace ymmel {

// ---- columns of a fixed record. The last one ends with kFim

inline constexpr char kFim = 0;
constexpr TCampoDescritor Digitos(unsigned campo, int n, char atras = JUNTO) { return {campo, Tam(n), 1, atras}; }
constexpr TCampoDescritor Letras(unsigned campo, int n, char atras = JUNTO) { return {campo, Tam(n), 2, atras}; }
constexpr TCampoDescritor ADireita(unsigned campo, int n, char atras = JUNTO) { return {campo, Tam(n), 3, atras}; }
constexpr TCampoDescritor AnoMesDia(unsigned campo) { return {campo, Tam(8), 5, JUNTO}; }
constexpr TCampoDescritor Zeros(std::size_t n, char atras = JUNTO) {
  constexpr std::string_view kZeros = "000000000000000000000000000000";
  return {kZeros.substr(kZeros.size() - n).data(), atras};
}

// The head of every message 80. Its last row tells the layouts apart.
inline constexpr TDescritorTransacao TrnAutorizacao{
    80, INTEIRO, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "1", KALVOR_GRUPO_PAGAMENTO, DORSEL_SUBOPERACAO}};

// ---- controls. Unlike a Ligado they are written while hidden too: every column has its place in the message

std::string DoPdvOu(unsigned campo, std::size_t tamanho, const std::string& padrao);  // cut to that length
void GravaValidadeAusente();  // a card without an expiry date has "0000"

// An edit with its label. One that a check refuses is opened, even when the POS has filled it.
template <class E = Edit>
struct Campo : Rotulo, Ligado<E> {
  template <class... Resto>
  Campo(CampoLigado campo, Panel& painel, std::string rotulo, Resto&&... resto)
      : Rotulo(painel, std::move(rotulo)), Ligado<E>(campo, painel, std::forward<Resto>(resto)...) {
    this->reabre = true;
  }
  bool (*aceita)(const std::string&) = [](const std::string& valor) { return !valor.empty(); };
  std::string seVazio;  // what is sent for an empty one

  void SoSeDado() { this->Visible = !LeCampo(this->campo.id).empty(); }  // shown only when the POS has sent it
  bool Valida(TFrmMod& form) override {
    int mensagem = this->campo.vazio;
    return !this->Visible || !mensagem || aceita(this->Valor()) || this->Recusa(form, mensagem, bxWarning);
  }
  bool Grava() override {
    auto valor = this->UpperCase ? ::UpperCase(this->Valor()) : this->Valor();
    return ::Grava(this->campo.id, valor.empty() ? seVazio : valor);
  }
};
struct CampoDigitos : Campo<> {
  CampoDigitos(CampoLigado campo, Panel& painel, int rotulo, int maximo, int dica)
      : Campo(campo, painel, Msg(rotulo), maximo, Msg(dica), PermiteNumerico_BS_Enter) {}
};
struct CampoValor : Campo<EditValor> {
  CampoValor(unsigned campo, Panel& painel, int rotulo, int maximo, int dica)
      : Campo(campo, painel, Msg(rotulo), maximo, Msg(dica)) {}
};
struct CampoCPF : Campo<MaskEdit> {
  CampoCPF(Panel& painel, int dica);
};
struct CampoData : Campo<MaskEdit> {  // may stay blank, or be all zeros
  CampoData(unsigned campo, Panel& painel, int rotulo, int dica, const char* mascara = DATA);
};
bool DataOuVazia(const std::string&);  // for one that must not be all zeros

// Shows six digits and stars. The number stays beside it, so that a second confirm never sends the stars.
class CampoCartao : public Campo<> {
 public:
  CampoCartao(CampoLigado campo, Panel& painel, std::string rotulo = Msg(782));
  Secret Cartao() const;
  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override;  // one that was typed

 private:
  void Esconde(Secret numero);
  Secret numero_;
};
std::string CartaoOculto(const std::string& numero);  // "123456**********"

// A list whose items begin with their code. The one that the POS names is chosen and locked.
struct Lista : Rotulo, ComboBox, Ligacao {
  Lista(CampoLigado campo, Panel& painel, int rotulo, std::vector<Item> itens, int dica, std::size_t tamanho = 1)
      : Rotulo(painel, Msg(rotulo)), ComboBox(painel, std::move(itens), Msg(dica)), campo(campo), tamanho(tamanho) {}
  CampoLigado campo;
  std::size_t tamanho;             // of the code
  bool travaDesconhecido = false;  // a code that the list lacks locks it too
  bool reabre = true;

  std::string Codigo() const { return Text().substr(0, tamanho); }
  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override { return ::Grava(campo.id, Codigo()); }
};
std::vector<Item> FormasDePagamento();  // in the order of their codes, from "00"

struct CupomFiscal {  // the sale's receipt: its number must be there, date and time may be
  explicit CupomFiscal(Panel& painel);
  Campo<> edCupom;
  CampoData edDataCupom;
  Campo<MaskEdit> edHoraCupom;

  void AceitaQualquerData() { edDataCupom.campo.vazio = edHoraCupom.campo.vazio = 0; }
};
struct CampoOperador : CampoDigitos {
  explicit CampoOperador(Panel& painel, int seFalta = 0)
      : CampoDigitos({DORSEL_OPERADOR, seFalta}, painel, 751, 6, 109) {}
};

// ---- forms

class TFrmYmmel_TrnMod : public modelo::TFrmTrn_Mod<TFrmMod> {
 public:
  void IniciaCamposForm() override;

 protected:
  void Estrada() override;
};
class TFrmCnc_Trn : public modelo::TFrmCnc_Trn<TFrmYmmel_TrnMod> {
 public:
  TFrmCnc_Trn();
};

}  // namespace ymmel
