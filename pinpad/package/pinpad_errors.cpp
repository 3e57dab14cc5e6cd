#include "pinpad/package/pinpad_errors.h"

#include "pinpad/package/card_form.h"
#include "pinpad/package/polling.h"

namespace pinpad {

static void Refuse(const std::string& text) {
  Grava({{DORSEL_STATUS_TRANSACAO, "255"}, {DORSEL_MENSAGEM_OPERADOR, text}});
}

std::string TrataErros(PPHandle* h, int codigo) {
  switch (codigo) {
    case kCancelled:
      return "";
    case kTablesNotLoaded:
      Refuse("Erro na atualização de tabelas"_w);
      return "";
    case kError:
    case kCardRefused:
    case kChipError:
    case kReadError:
    case kCardRemoved:
    case kExpired:
    case kUseChip:
    case kNoApplication:
    case kNoContactless: {
      PPBuffer<60> text;
      quelvo.PPObtemMensagemErro(h, &text);
      std::string erro = text.data;
      Refuse(erro.empty() ? Msg(801) : erro);
      if (auto* form = ui::Frm<TFrmCartao>; form && !erro.empty()) form->Mostra(erro);
      return erro;
    }
  }
  ui::MsgBox(Formata(Msg(302), {codigo}), "Atenção - PinPad"_w, ui::bxError);
  return "";
}

void TrataErroKalvor(const FieldError& e, const std::string& rotina) {
  ui::MsgBox(Formata(Msg(309), {rotina, Msg(e.writing ? 311 : 310), e.field, e.code}), "Pinpad", ui::bxError);
}

int PCharToInt(const std::string& texto) { return int(Numero(texto, -1)); }

}  // namespace pinpad
