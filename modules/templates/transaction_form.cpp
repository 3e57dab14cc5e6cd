#include "modules/templates/transaction_form.h"

namespace modelo {

bool SemSupervisorDeCartaoLido() {
  if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "1") Limpa({KALVOR_SUPERVISOR});
  return true;
}

void DataTransacao::Preenche() {
  if (doPos == kInteira && !ParseDate(LeCampo(campo.id))) Limpa({campo.id});
  if (doPos == kQueExiste || doPos == kInteira) return TFrmMod::Preenche(*this, DataNaTela(LeCampo(campo.id)));
  auto data = RemoveFormato(LeCampo(campo.id)).substr(0, digitos);
  if (data.empty()) return;
  if (doPos == kDesteAno && data.size() == 4) data += std::to_string(int(Today().year()));
  TFrmMod::Preenche(*this, Trecho(data, 1, 2) + "/" + Trecho(data, 3, 4) + "/" + Trecho(data, 5, 8));
}
bool DataTransacao::Valida(TFrmMod& form) {
  if (!Visible || (!Enabled && !confereTravada) || DataAteHoje(Text())) return true;
  bool existe = ParseDate(Text()).has_value();
  return (existe && !futura) || Recusa(form, existe ? futura : invalida, icone);
}

}  // namespace modelo
