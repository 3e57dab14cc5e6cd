// What the forms of all pharmacy modules are made of: edits that are a row of rules, the columns of medicine lists, and
// the road of a transaction without a chip.
#pragma once

#include "modules/pharmacy/template/pharmacy_records.h"
#include "modules/templates/templates.h"

namespace farmacia {
using namespace modelo;

// ---- edits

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
  int VerificaAutorizaTransacao() override;  // refuses a medicine without its quantity, and a list without a code

 protected:
  void Estrada() override;
  virtual bool CompletaMensagem() { return true; }  // behind fields and PIN: mostly the medicines. False ends the road
  virtual void TrataAprovacao() {}                  // the host's records into the answer
  virtual void TrataResposta() {}                   // next, also after a refusal
  virtual bool DizQuantidades();                    // the request, of each medicine that goes out

  // A list that is longer or has a gap is refused: cut, it would leave medicines that nobody has authorised.
  bool CabeListaDoPos(int maximo = kMaxMedicamentos, int minimo = 0);
  void Repete(long long vezes) { pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(vezes); }
  bool Retorna();  // closes the screen as its button does; false
};

}  // namespace farmacia
