// The transaction form of the private-label networks, and what the operator types into it. No card of theirs goes
// through the chip's steps, so the usual road is theirs: checks, fields, PIN, message, answer.
#pragma once

#include "modules/templates/templates.h"

namespace privatelabel {
using namespace modelo;

struct TFrmTrn_Mod : modelo::TFrmTrn_Mod<TFrmMod> {
  TFrmTrn_Mod() { edValor.reabre = true; }
  bool GravaCamposKalvor() override;
};

struct ItemDoHost {  // "CPLANO:00012" in an occurrence of KALVOR_TEXTO_MODULO; empty while there is no value
  const char* etiqueta = nullptr;
  unsigned ocorrencia = 0;
  int zeros = 0;  // in front, up to this length
};
// An edit whose value the host may want as an item. While it is empty, its field stays as it is. The operator may
// correct what the POS sent, unless the form sets `reabre` to false; of the rules soPositivo, zeros and reabre do
// nothing.
//   Dado edVoucher{pnCaptura, {.campo = DORSEL_CODIGO_PLANO, .rotulo = 1348, .maximo = 7, .vazio = 1350}};
struct Dado : Corrigivel<> {
  Dado(Panel& painel, const Regras& regras, const ItemDoHost& item = {}) : Corrigivel(painel, regras), item(item) {}
  const ItemDoHost item;
  enum {
    kMostra,  // what the POS sent is locked, until its check fails
    kPropoe,  // it is shown, and open
    kIgnora,  // the edit starts empty
  } doPos = kMostra;

  void Preenche() override;
  bool Grava() override;
};

// The month in which a card was issued, MMYYYY
inline constexpr auto MES_ANO = "!99/9999;1;_";
inline std::optional<Date> MesDeEmissao(const std::string& valor) { return ParseDate("01" + valor); }

struct CodigoDoPlano : Dado {  // where the host asks for it
  CodigoDoPlano(Panel&, unsigned ocorrencia, bool pedido = VerificaServico5("CPLANO:", '1'));
};

}  // namespace privatelabel
