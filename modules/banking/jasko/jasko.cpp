#include "modules/banking/jasko/jasko.h"

#include "modules/banking/jasko/correspondent_pinpad.h"

namespace jasko {

TJaskoMain::~TJaskoMain() {
  FechaPinpadCBAberto();
  if (bPinpadCBNaoBranduHabilitado) ConfiguraPinPad(std::to_string(VerificaPortaPinpad(false)));
}

void TJaskoMain::EsqueceServico() {
  h = {};
  serie = {};
  VERSAO_DO_TRVN_CB.clear();
}

bool Habilitado(const char* chave, bool senao) {
  return IniFile("ClienteTrn.ini").Flag("CorrespondenteBancario", chave, senao);
}

}  // namespace jasko

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaGenerico(int funcao) {
  constexpr int kContinuaPagamento = 16;
  jasko::TJaskoMain modulo;
  if (funcao == kContinuaPagamento || !LeCampo(KALVOR_PAGAMENTO_PENDENTE).empty()) return jasko::ContinuaPagamento();
  jasko::FrmSel_Mnu(nullptr);
}

MODULE_ENTRY void ExecutaFuncaoADM(int funcao) {
  constexpr int kRestabeleceLimite = 9;
  jasko::TJaskoMain modulo(funcao == kFuncaoCancela);
  modulo.TrnADM = true;
  if (funcao == kRestabeleceLimite) return jasko::RestabeleceLimite();
  jasko::FrmADM_Mnu(nullptr);
}
