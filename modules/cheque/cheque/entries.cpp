// What the client program calls.
#include "modules/cheque/cheque/cheque.h"
#include "modules/templates/receipt_data.h"

namespace cheque {

constexpr int kCancelaGarantia = 1, kCancelaGarantiaNoBrasil = 6, kTabelaDeTaxas = 11, kContratacaoCartao = 48,
              kCreditoPreAprovado = 54;

static void SemTratamento() { MsgBox(Msg(130), "", bxWarning); }

// No option of the menu has been chosen: the network is the one that the client has found.
static void CancelaGarantia(TChequeMain& modulo, bool noBrasil) {
  constexpr auto kEsteModulo = "9999";  // by which the special transactions call it; no host knows that
  auto rede = LeCampo(KALVOR_REDE_DESTINO);
  if (rede.empty() || rede == kEsteModulo) rede = std::to_string(noBrasil ? kRedeGarantia : kRedeGarantiaVenezuela);
  modulo.opcao = OpcaoDeCancelamento(int(Numero(rede, 0)));
  modulo.opcao.CodigoRede = rede;
  if (!VerificaSelecionaPrimeiraLinhaCheque_CMC7()) return;
  noBrasil || Numero(rede, 0) == kRedeGarantia ? FrmCancGarantia_Mod(nullptr) : FrmGarVenez_Cnc(nullptr);
}

static bool TrataDadosConsultaRealizada() {  // the POS may name an earlier consultation. False: it has its refusal
  constexpr std::size_t kTamanhoNSU = 10;
  auto audita = [](const std::string& nome, const Valor& valor) {
    GravaAudit(0, "TrataDadosConsultaRealizada - " + nome + " : " + valor.texto);
  };
  auto nsu = LeCampo(DORSEL_NSU_TRIVO);
  audita("iTamNSUTrivo", nsu.size());
  if (nsu.empty()) return true;
  audita("sData", Formata("%s/%s/%d", {Trecho(nsu, 9, 10), Trecho(nsu, 7, 8), int(Today().year())}));
  if (nsu.size() == kTamanhoNSU) {
    audita("sPrefixoNSUTrivo", nsu);
    return true;
  }
  Limpa({DORSEL_NSU_CONSULTA});
  audita("Result", -2);
  return Nega(2424);
}

}  // namespace cheque

using namespace cheque;

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) { SemTratamento(); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { SemTratamento(); }

MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  TChequeMain modulo;
  if (parametro != kCancelaGarantia && parametro != kCancelaGarantiaNoBrasil) return NegaPedido(993);
  CancelaGarantia(modulo, parametro == kCancelaGarantiaNoBrasil);
}
MODULE_ENTRY void ExecutaConsultaCheque(int parametro) {
  TChequeMain modulo;
  if (parametro == kContratacaoCartao) {
    if (ExigeDadosDoCupom({kCodigoOperador}) && TrataDadosConsultaRealizada()) FrmCon_Chq7D(nullptr);
    return;
  }
  if (SecoesHabilitadas().empty()) return NegaPedido(998);
  FrmRedes_Mnu(nullptr);
}
MODULE_ENTRY void ExecutaGenerico(int parametro) {
  TChequeMain modulo;
  if (parametro != kTabelaDeTaxas) return NegaPedido(327);
  if (ExigeDadosDoCupom({kDataFiscal, kHoraFiscal, kCupomFiscal, kCodigoOperador, kCodigoSupervisor}))
    Realiza_Consulta_Parametros();
}
MODULE_ENTRY void ExecutaConsultaCredito(int parametro) {
  TChequeMain modulo;
  if (parametro != kCreditoPreAprovado) return;
  Grava(KALVOR_REDE_DESTINO, kRedeCreditoPreAprovado);
  if (IniFile("ConsCred.ini").Number(LeCampo(KALVOR_REDE_DESTINO), "Habilitado", 1) != 1) return NegaPedido(993);
  FrmConsultaTrnCredPreAprovado(nullptr);
}
