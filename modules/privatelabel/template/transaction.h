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

enum ValorDoPos {  // what an edit does with the value that its field holds at the start
  kReabre,         // locked, until its check fails
  kTrava,          // locked for good
  kConfia,         // locked and not checked: it is the host's to refuse
  kPropoe,         // shown, and open
  kIgnora,         // the edit starts empty
};
struct ItemDoHost {  // "CPLANO:00012" in an occurrence of KALVOR_TEXTO_MODULO; empty while there is no value
  const char* etiqueta = nullptr;
  unsigned ocorrencia = 0;
  int zeros = 0;  // in front, up to this length
};
struct RegrasDado {
  unsigned campo;
  bool pedido = true;  // false: it is neither shown nor written
  TextoLista rotulo, dica = {};
  int maximo = 0;
  const char* mascara = "";
  void (*teclas)(char&) = PermiteNumerico_BS_Enter;  // nullptr: every key
  ValorDoPos doPos = kReabre;
  TextoLista recusa = {};                              // the box of its check; without one it may stay empty
  bool (*aceita)(const std::string& valor) = nullptr;  // without one anything will do that is not empty
  int icone = bxOk;
  ItemDoHost item = {};
};
// An edit with its label, made from its rules:
//   Dado edVoucher{pnCaptura, {.campo = DORSEL_CODIGO_PLANO, .rotulo = 1348, .maximo = 7, .recusa = 1350}};
struct Dado : Rotulo, Ligado<Edit> {
  Dado(Panel&, const RegrasDado&);
  RegrasDado regras;

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override;
};

// The month in which a card was issued, MMYYYY
inline constexpr auto MES_ANO = "!99/9999;1;_";
inline std::optional<Date> MesDeEmissao(const std::string& valor) { return ParseDate("01" + valor); }

// Where the host asks for it
RegrasDado CodigoDoPlano(unsigned ocorrencia, bool pedido = VerificaServico5("CPLANO:", '1'));

}  // namespace privatelabel
