// A private-label network with nine operations, which are all one message: sales, the invoice, the guarantee of
// cheques, their cancellations, the holder's data and the closing of the shop.
#pragma once

#include "modules/privatelabel/template/transaction.h"

namespace mirto {
using namespace privatelabel;

struct TMirtoMain : TModulo {
  TMirtoMain() : TModulo("Mirto.bpl", "Módulo Mirto - v"_w) {}
};

enum Operacao {  // DORSEL_OPERACAO, for the POS and for the host
  kMenu = 0,
  kCompraVista = 10,
  kCompraParcelada = 11,
  kPagamento = 20,
  kCancelaCompra = 30,
  kCancelaPagamento = 31,
  kCancelaGarantia = 32,
  kConsulta = 40,
  kGarantia = 50,
  kFechamento = 90,
};

constexpr TLinhas TrnMirto{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "6", DORSEL_OPERACAO};
constexpr TLinhas TrnComCartao{TrnMirto, {KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}}};

// The amount is the POS's, even none: it can be typed only when its check has failed.
class TFrmTrn_Mod : public privatelabel::TFrmTrn_Mod {
 public:
  void IniciaCamposForm() override;
  bool GravaCamposKalvor() override;

 protected:
  TFrmTrn_Mod() { bCapturaSenha = false; }
  void Inicia(Operacao, const std::string& titulo, const TDescritorTransacao& = {});
  void Estrada() override;
  static bool GravaDataHoraAtual();

 private:
  Operacao operacao_ = kMenu;
};

// ---- what several operations ask for

inline bool DataExiste(const std::string& data) { return ParseDate(data).has_value(); }
inline constexpr Regras kCupomFiscal{
    .campo = DORSEL_CUPOM_FISCAL, .rotulo = 599, .dica = 73, .maximo = 7, .vazio = 810};
struct DataEmissao : Dado {  // of a card that was typed
  explicit DataEmissao(Panel&);
  void Preenche() override;
  bool Grava() override;
};
struct DataHoraPDV {  // the POS's, locked; else the present ones
  explicit DataHoraPDV(Panel&);
  void Completa(bool alteravel);  // after the form has filled its edits
  Dado edDataPDV, edHoraPDV;
};

Tela FrmVis_Crd, FrmPar_Crd, FrmFat_Trn, FrmChq_Trn, FrmCrd_Cnc, FrmFat_Cnc, FrmChGar_Cnc, FrmCon_Trn, FrmFech_Trn;

}  // namespace mirto
