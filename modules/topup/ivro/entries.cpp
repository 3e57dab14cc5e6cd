// Where a call begins: the catalogue of its flow, then the first screen.
#include "modules/topup/ivro/ivro.h"

namespace ivro {

static bool Guarda(const std::optional<Autorizadores>& resposta, Autorizadores& catalogo, int ilegivel, int vazia) {
  if (resposta && !resposta->empty()) return catalogo = *resposta, true;
  return Nega(resposta ? vazia : ilegivel);
}
static void VendePin(TIvroMain& modulo, const Fluxo& fluxo, bool (*consulta)(), const char* registro) {
  modulo.fluxo = &fluxo;
  if (consulta() && Guarda(OrganizaAutorizadoresPublishers(registro), modulo.ConsultaAutPubJogos, 1694, 1695))
    Frm_SelPublisher(nullptr);
}

static void ExecutaOnline(TIvroMain& modulo, int operacao) {
  switch (operacao) {
    case kIvroCelular:
      if (Realiza_Consulta_Concessionarias() && Guarda(OrganizaConcessionarias(), modulo.ConsultaConcess, 976, 991))
        Frm_SelOper(nullptr);
      return;
    case kIvroPinJogos:
      return VendePin(modulo, kPinJogos, Realiza_Consulta_Autorizadores_Publishers, "017J");
    case kIvroPinRecarga:
      return VendePin(modulo, kPinRecarga, Realiza_Consulta_Autorizadores_Pin_Recarga, "017A");
    default:
      return NegaPedido(958);
  }
}

static void ExecutaEmCache(TIvroMain& modulo, int operacao) {  // PINs are not sold here: the client answers for them
  int semNada = VerificaTrataAvisoServicosRecarga();
  if (operacao == kIvroCelular && CarregaConcessionarias(kCelularNacional, semNada)) Frm_SelOper(nullptr);
  if (operacao != kIvroOutrosProdutos) return;
  modulo.fluxo = &kOutrosProdutos;
  if (CarregaConcessionarias(kOutros, semNada) && KalvorGeraWorkingKeyPinJogos() == 0) Frm_SelTiposConcessOP(nullptr);
}

}  // namespace ivro

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int operacao) {
  ivro::TIvroMain modulo;
  modulo.emCache ? ivro::ExecutaEmCache(modulo, operacao) : ivro::ExecutaOnline(modulo, operacao);
}
MODULE_ENTRY void ExecutaVenda(int) { NegaPedido(130); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { NegaPedido(130); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(130); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(130); }
