// The networks whose customer brings an authorisation code: what does the code cover, the sale of those medicines, and
// its cancellation, whole or in part.
#pragma once

#include "modules/pharmacy/template/operations.h"

namespace farmacia {

enum { kConsulta = 1, kVenda, kCancelamento };

struct Rede {
  const char *codigo, *grupo;  // the second may be null
  Regras codAutoriz;
  void (*teclas)(char&);  // of the other numbers
};
inline constexpr Regras kCodigoComLetras{.campo = DORSEL_COD_AUTORIZACAO_PBM,
    .rotulo = 630,
    .dica = 36,
    .maximo = 12,
    .vazio = 279,
    .teclas = PermiteAlfaNumerico_BS_Enter};

inline constexpr TDescritorTransacao TrnConsultaMedicamentos{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_SUBFUNCAO, DORSEL_COD_AUTORIZACAO_PBM}};
inline constexpr TDescritorTransacao TrnCancelamentoMedicamentos{240, CANCELAMENTO, TrnConsultaMedicamentos,
    {DORSEL_DATA_TRANSACAO, DORSEL_NUMERO_PDV_ORIGINAL, DORSEL_CUPOM_FISCAL, DORSEL_MOTIVO,
        DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, {KALVOR_REPETIDOR, Tam(2)}, DORSEL_PRODUTO_CODIGO,
        DORSEL_PRODUTO_QTD_PRESCRITA}};
constexpr TDescritorTransacao TrnVendaMedicamentos(unsigned quantidade) {
  return {240, MERCADORIA, TrnConsultaMedicamentos,
      {DORSEL_CUPOM_FISCAL, DORSEL_QTD_PRODUTOS, {KALVOR_REPETIDOR, Tam(2)}, DORSEL_PRODUTO_CODIGO, quantidade}};
}

// ---- the answer

void GravaConvenio();  // of service A

// ---- forms

class TFrmAutoriz_Trn : public TFrmTrnFarmacia {  // the code alone, as a consultation needs it
 public:
  TFrmAutoriz_Trn(const Rede&, int subfuncao, int titulo, const TDescritorTransacao&);
  bool GravaCamposKalvor() override;

 protected:
  // The medicines of the reply's first record, which follow its type and their number. False: there are none, or one
  // has no code. That undoes the sale: the POS would take it for the one in that place of its list.
  bool GravaServicoX(Colunas item);

  const Rede& rede;
  Corrigivel<> edCodAutoriz{pnCaptura, rede.codAutoriz};

 private:
  const int subfuncao_;
};

class TFrmComLista_Trn : public TFrmAutoriz_Trn {
 protected:
  using TFrmAutoriz_Trn::TFrmAutoriz_Trn;
  virtual bool TrataListaMedicamentos() = 0;  // writes them and their number. False: given up, the form has its result
  bool CapturaMedicamentos(unsigned campoQuantidade);  // that, and the group of the message
};

class TFrmVen_Trn : public TFrmComLista_Trn {
 public:
  TFrmVen_Trn(const Rede&, const TDescritorTransacao&);

 protected:
  bool CompletaMensagem() override { return CapturaMedicamentos(DORSEL_QTD_PRODUTOS); }

  Corrigivel<> edCupomFiscal{pnCaptura, kCupomFiscal};
  Corrigivel<> edQtdMedic{pnCaptura,
      {.campo = DORSEL_QTD_PRODUTOS, .rotulo = 640, .dica = 126, .maximo = 2, .zero = 852, .limite = kMaxMedicamentos}};
};

class TFrmCncEscopo_Trn : public TFrmComLista_Trn {
 public:
  explicit TFrmCncEscopo_Trn(const Rede&, const TDescritorTransacao& = TrnCancelamentoMedicamentos);
  void IniciaCamposForm() override;

 protected:
  bool CompletaMensagem() override;  // that of a whole sale ends before the medicines
  bool Parcial() const { return cbEscopo.ItemIndex == 1; }

  DataPedida edDtTransacao{pnCaptura};
  Corrigivel<> edNumeroPDV{
      pnCaptura, {.campo = DORSEL_NUMERO_PDV_ORIGINAL, .rotulo = 762, .dica = 123, .maximo = 4, .vazio = 845}};
  Corrigivel<> edCupomFiscal{pnCaptura, kCupomFiscal};
  ListaLigada cbEscopo{
      {DORSEL_MOTIVO, 854}, pnCaptura, Msg(732), {{"0 - Cancelamento Total", 0}, {"1 - Cancelamento Parcial", 1}}, ""};
  Corrigivel<> edQtdMedic{pnCaptura, {.campo = DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO,
                                         .rotulo = 640,
                                         .dica = 129,
                                         .maximo = 2,
                                         .zero = 852,
                                         .limite = kMaxMedicamentos}};

 private:
  void cbEscopoKeyPress(char& tecla);
  void cbEscopoChange() { edQtdMedic.Visible = Parcial(); }
};

// Code and quantity of each medicine of a sale, or of each that is returned. The POS sends the quantities in `doPos`.
class TFrmListaSimples : public TFrmCapturaLista {
 public:
  TFrmListaSimples(unsigned quantidadeVendida, unsigned doPos = 0);

 protected:
  enum { kCodigo, kQuantidade };
  static bool Devolucao() { return NumeroDe(DORSEL_OPERACAO) == kCancelamento; }
};

}  // namespace farmacia
