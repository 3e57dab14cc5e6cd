#include "modules/templates/reprint.h"

namespace modelo {

bool NsuReimpressao::Valida(TFrmMod& form) {
  int mensagem = Valor().size() < minimo ? 40 : Numero(Valor(), 0) <= 0 ? 811 : 0;
  if (mensagem == 0) return true;
  if (avisa) return Recusa(form, mensagem, bxWarning);
  painel_.Enabled = Enabled = true;
  Clear();
  SetFocus();
  return false;
}

void DataReimpressao::Preenche() {
  if (formato == kDiaMes) {
    SetMask("!99/99;1;_");
    Hint = Msg(87);
  }
  auto data = Trim(LeCampo(campo.id));
  if (data.empty()) return;
  if (formato != kCompleta) data = data.substr(0, 4) + (desteAno ? std::to_string(int(Today().year())) : "");
  auto ano = formato == kDiaMes ? "" : "/" + Trecho(data, 5, 8);
  auto texto = formato == kDiaMes ? "" : DataNaTela(data);
  TFrmMod::Preenche(*this, texto.empty() ? Trecho(data, 1, 2) + "/" + Trecho(data, 3, 4) + ano : texto);
}
bool DataReimpressao::Valida(TFrmMod& form) {
  if (formato == kDiaMes) return true;
  bool aceita = DataAteHoje(Text()) && (idade < 0 || *ParseDate(Text()) >= MaisDias(Today(), -idade));
  return aceita || Recusa(form, 787, bxWarning);
}

}  // namespace modelo
