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
inline constexpr TLinhas TrnAutorizacao{
    KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "1", KALVOR_GRUPO_PAGAMENTO, DORSEL_SUBOPERACAO};

// ---- controls. They are written while hidden too: every column has its place in the message

std::string DoPdvOu(unsigned campo, std::size_t tamanho, const std::string& padrao);  // cut to that length
void GravaValidadeAusente();  // a card without an expiry date has "0000"

// An edit out of a row of rules, with what is sent for an empty one. The rule `maiuscula` holds for the POS's value
// too, and `zeros` does nothing.
//   Campo<> edNumChequeEntr{pnCaptura, {.campo = DORSEL_NUM_CHEQUE_ENTRADA, .rotulo = 777, .maximo = 6}, "000000"};
template <class E = Edit>
struct Campo : Corrigivel<E> {
  Campo(Panel& painel, const Regras& regras, const char* seVazio = "")
      : Corrigivel<E>(painel, regras), seVazio(seVazio) {
    this->regras.icone = bxWarning;
  }
  const char* const seVazio;

  void SoSeDado() { this->Visible = !LeCampo(this->campo.id).empty(); }  // shown only when the POS has sent it
  bool Grava() override {
    auto valor = this->UpperCase ? ::UpperCase(this->Valor()) : this->Valor();
    return ::Grava(this->campo.id, valor.empty() ? seVazio : valor);
  }
};
using CampoValor = Campo<EditValor>;
struct CampoTexto : Campo<> {  // takes any key
  CampoTexto(Panel& painel, const Regras& regras, const char* seVazio = "") : Campo(painel, regras, seVazio) {
    OnKeyPress = {};
  }
};
struct CampoCPF : Campo<> {
  CampoCPF(Panel& painel, int dica);
};
struct CampoData : Campo<> {  // may stay blank, or be all zeros, unless it has a rule of its own
  CampoData(Panel& painel, const Regras& regras);
};
bool DataOuVazia(const std::string&);  // such a rule

// Shows six digits and stars. The number stays beside it, so that a second confirm never sends the stars.
class CampoCartao : public Campo<> {
 public:
  explicit CampoCartao(Panel& painel,
      const Regras& regras = {.campo = DORSEL_CARTAO_DIGITADO, .rotulo = 782, .dica = 233, .maximo = 16});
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
  CampoTexto edCupom;
  CampoData edDataCupom;
  Campo<> edHoraCupom;

  void AceitaQualquerData() { edDataCupom.regras.regra = edHoraCupom.regras.regra = {}; }
};
struct CampoOperador : Campo<> {
  explicit CampoOperador(Panel& painel, int vazio = 0)
      : Campo(painel, {.campo = DORSEL_OPERADOR, .rotulo = 751, .dica = 109, .maximo = 6, .vazio = vazio}) {}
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
