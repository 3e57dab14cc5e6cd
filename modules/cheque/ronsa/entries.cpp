// What the client program calls, and the road of all three consultations.
#include "modules/cheque/ronsa/ronsa.h"

namespace ronsa {

TFrmConsulta_Mod::TFrmConsulta_Mod(const TDescritorTransacao& trn, int titulo) {
  pDescritorTrn = trn;
  lbTitulo.Caption = Msg(titulo);
}
// Only a result of 0 reaches TrataResposta, but Encerra runs after a refusal too. When the checks
// or Envia fail it is not called.
void TFrmConsulta_Mod::Estrada() {
  if (!ValidaCamposForm() || !Envia()) return;
  if (Resultado() == 0) TrataResposta(LeSegredo(KALVOR_REGISTROS_SERVICO));
  Encerra();
}
bool TFrmConsulta_Mod::Envia() {
  KeepFields doPos({}, KeepFields::kAll);  // it hears again what it has sent, not what the host gets
  // Must happen before GravaCamposKalvor, which overwrites these fields. Fields that the POS left
  // empty are not added.
  for (auto& linha : pDescritorTrn.fields)
    if (linha.id && !LeCampo(linha.id).empty()) doPos.Add(linha.id);
  if (!GravaCamposKalvor()) return false;
  // Written after the form's own fields, so that nothing there can replace the destination.
  Grava(KALVOR_REDE_DESTINO, "14");
  if (!VerificaCapturaSenha()) return false;
  VerificaAutorizaTransacao();
  return true;
}

static void SemTratamento() { MsgBox(Msg(130), ""); }

}  // namespace ronsa

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int parametro) {
  using namespace ronsa;
  // A parameter other than these two opens the statement, FrmExtrato_CPFUseFone.
  constexpr int kCSR10 = 7, kScore = 15;
  TRonsaMain modulo;
  (parametro == kCSR10 ? FrmAdcCSR10_Mod : parametro == kScore ? FrmConsScore_CSR50 : FrmExtrato_CPFUseFone)(nullptr);
}
MODULE_ENTRY void ExecutaVenda(int) { ronsa::SemTratamento(); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { ronsa::SemTratamento(); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { ronsa::SemTratamento(); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { ronsa::SemTratamento(); }
