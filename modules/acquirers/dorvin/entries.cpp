// Which menu a request opens.
#include "modules/acquirers/dorvin/dorvin.h"

using namespace dorvin;

TDorvinMain::TDorvinMain() : TModulo("Dorvin.bpl", "Dorvin - v") {
  for (auto texto : {"<<<<< MODULO DORVIN FOI INICIALIZADO >>>>>", ""}) Grava(KALVOR_MENSAGEM_MODULO, texto);
}
TDorvinMain::~TDorvinMain() {
  constexpr std::string_view kFim = "<<<<< MODULO DORVIN FOI FINALIZADO >>>>>";
  KalvorGravaCampo(KALVOR_MENSAGEM_MODULO, 0, kFim.data(), kFim.size());  // this one does not throw
}

static std::string SemTratamento(const std::string& entrada) {
  return "Não há tratamento para essa solicitação ("_w + entrada + ")";
}
static bool TipoDefinido(const std::string& erro) {
  return !LeCampo(KALVOR_TIPO_VENDA).empty() ||
         Nega("ATENÇÃO: Não foi definido tipo de cartão (KALVOR_TIPO_VENDA)("_w + erro + ")");
}
static long long VerBandeira() { return Numero(Trecho(LeCampo(KALVOR_SERVICO_1), 5, 9), -1); }
static bool DebitoConhecido(const std::string& entrada) {
  auto bandeira = VerBandeira();
  return bandeira == 0 || bandeira == 1 ||
         Nega(Formata("Não há tratamento para Bandeira = %d em %s."_w, {bandeira, entrada}));
}

MODULE_VERSION("1.0.0.0")

MODULE_ENTRY void ExecutaVenda(int) {
  TDorvinMain modulo;
  if (!TipoDefinido("E0")) return;
  auto tipo = TipoDeVenda();
  modulo.convenio = VerBandeira() == 1;
  if (tipo == kVendaCredito)
    FormTransCredito(nullptr);
  else if (tipo != kVendaDebito)
    NegaPedido(SemTratamento("ExecutaVenda"));
  else if (DebitoConhecido("ExecutaVenda"))
    FormTransDebito(nullptr);
}

MODULE_ENTRY void ExecutaFuncaoADM(int parametro) {
  TDorvinMain modulo;
  if (!TipoDefinido("E1")) return;
  auto tipo = TipoDeVenda();
  modulo.administrativa = true;
  modulo.cancelamento = parametro == kFuncaoCancela;
  if (tipo != kVendaCredito && tipo != kVendaDebito && tipo != kVendaCheque)
    NegaPedido(SemTratamento("ExecutaFuncaoADM"));
  else if (tipo != kVendaDebito || DebitoConhecido("ExecutaFuncaoADM/DEBITO"))
    FormTransAdm(nullptr);
}

// A cheque names no network, as a card does: it is the one under which the shop has this module.
static std::string RedeDoModulo() {
  constexpr auto kCheques = "9999";
  IniFile ini("Modulo.ini");
  for (auto& rede : ini.Sections())
    if (rede != kCheques && UpperCase(ini.Text(rede, "Modulo")).ends_with("DORVIN.BPL")) return rede;
  return "";
}
MODULE_ENTRY void ExecutaConsultaCheque(int) {
  TDorvinMain modulo;
  if (LeCampo(KALVOR_REDE_DESTINO).empty()) Grava(KALVOR_REDE_DESTINO, RedeDoModulo());
  FormTransCheque(nullptr);
}
MODULE_ENTRY void ExecutaPreAutorizacao(int) {
  TDorvinMain modulo;
  NegaPedido(SemTratamento("ExecutaPreAutorizacao"));
}
