// The document of a bill, as the screens of this module ask for it.
#pragma once

#include "modules/banking/jasko/forms.h"
#include "modules/templates/barcode_entry.h"

namespace jasko {

struct CodigoDaConta : CodigoBarras {
  enum Entrada { kEmBlocos, kDeUmaVez };  // the second: a typed document goes into the one edit, unchecked
  explicit CodigoDaConta(Panel& painel, Entrada entrada = kEmBlocos)
      : CodigoBarras(painel, {'0', entrada == kEmBlocos ? '1' : '\0', 0}) {
    LbTpEntrada.Caption = "Tipo Entrada:";
    semDigito = "Dígito Verificador Geral do Código de Barras inválido. Favor informar."_w;
    linhaCurtaVoltaAoTipo = true;
    edTpEntrada.OnKeyPress = So<'0', '1'>;
    if (entrada == kDeUmaVez) edTpEntrada.OnExit = {};
  }

  bool jaPago = false;  // it names an earlier payment, in the fields of a message's documents
  bool Grava() override {
    if (!jaPago) return CodigoBarras::Grava();
    return ::Grava({{KALVOR_RESPOSTA_PERGUNTA_5, edTpEntrada.Text()}, {KALVOR_DOCUMENTO_PORTADOR, EdDoc.Text()}});
  }
};

// YYYYMMDD as DDMMYYYY
inline std::string DataDoHost(const std::string& data) { return data.empty() ? "" : ConverteData(data, 0, ""); }

}  // namespace jasko
