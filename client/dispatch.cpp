// Where each request goes, by its function code: to a window, to the host link, to the pinpad, or to a module.
#include <algorithm>
#include <filesystem>

#include "client/notices.h"
#include "client/request_loop.h"
#include "client/requests.h"
#include "client/startup_audit.h"
#include "client/terminal.h"
#include "client/updater.h"
#include "client/virtual_keyboard.h"
#include "helpers/operators/operators.h"
#include "hostlink/pos_lines.h"
#include "pinpad/package/pinpad.h"

namespace client {

static std::string Campo(unsigned id) { return Trim(LeCampo(id)); }
static std::string RedeDe(unsigned id) { return PreencherZerosEsquerda(Campo(id), 4); }

// ---- one step for each function code with a case of its own

static void Administra() {
  constexpr int kListaDeProdutos = 11;
  if (Campo(DORSEL_OPERACAO) != "1") return MostraMenuAdministrativo();
  ChamaModulo("ADM", RedeDe(DORSEL_CODIGO_REDE), kExecutaGenerico, kListaDeProdutos);
}
static void ConsultaCheque() {
  constexpr int kTabelaDeTaxas = 11;
  bool consulta = Campo(DORSEL_OPERACAO) != "0";
  ChamaModulo("CHQ", "9999", consulta ? kExecutaConsultaCheque : kExecutaGenerico, consulta ? 0 : kTabelaDeTaxas);
}
static void Vende() {
  if (!Campo(DORSEL_VALOR_TOTAL).empty()) return MostraVenda();
  PresetaRecusa(Msg(790));
  GravaArquivoRetorno();
}
static void Cancela() { ValidarOperador(kSupervisor) ? MostraCancelamento() : GravaArquivoRetorno(); }

// A paid bill may have used up a limit of the shop that the host gives back now. The host link has kept the file of
// each payment under the number with which its reference begins. The module takes the one without a number, which is
// still there when the program has died before that.
static void RestabeleceLimite(const std::string& referencia) {
  const std::string doModulo = "RestabeleceLimite.ini";
  for (auto& arquivo : {"RestabeleceLimite" + referencia.substr(0, 2) + ".ini", doModulo}) {
    IniFile limite(arquivo);
    if (limite.Number("RESTABELECELIMITE", "Quantidade") <= 0 ||
        limite.Text("RESTABELECELIMITE", "Finalizacao") != referencia)
      continue;
    std::error_code erro;
    std::filesystem::rename(FindFile(arquivo), PathForWriting(doModulo), erro);
    if (!erro) ExecutaModulo("Jasko Restabelece Limite", "9998", kExecutaFuncaoADM, 9);
    return;
  }
}
// Confirms one sale or a list. Nothing follows from a sale that is undone, nor from a word that was not kept: the POS
// will say it again.
static bool Vale() {
  constexpr int kDevidaAoHost = -402;
  auto referencias = Separa(LeCampo(DORSEL_FINALIZACAO), ";");
  if (int resultado = KalvorEnviarFinalizacao(KALVOR_VALE); resultado != 0 && resultado != kDevidaAoHost) return false;
  for (auto& referencia : referencias)  // a blank one would be that of a payment which came to nothing
    if (!Trim(referencia).empty()) RestabeleceLimite(Trim(referencia));
  return true;
}
static void Confirma() {
  auto pagamento = LeCampo(DORSEL_PAGAMENTO_PENDENTE);
  if (!pagamento.empty()) Grava(KALVOR_PAGAMENTO_PENDENTE, pagamento);
  if (!Vale()) return GravaArquivoRetorno();
  if (!pagamento.empty()) {
    Grava(KALVOR_PAGAMENTO_PENDENTE, pagamento);
    ExecutaModulo("Jasko Continuar Pagamento Serviço Mais"_w, "9998", kExecutaGenerico, 16);
  }
  GravaArquivoRetorno();  // of the payment that went on; a confirmation alone has no answer
}
static void Desfaz() {
  KalvorEnviarFinalizacao(KALVOR_DESFAZ);
  LiberaRequisicao();
}
static void ConfirmaLista() {
  Vale();
  LiberaRequisicao();
}
static void DesfazLista() {
  KalvorEnviarFinalizacaoId(KALVOR_DESFAZ);
  LiberaRequisicao();
}

static void PreAutoriza() {
  if (LeCampo(DORSEL_FUEL_CONTROL) == "1") return void(PressionaVenda(kVendaCreditoFrota));
  if (LeCampo(KALVOR_MENU_OUTROS) == "1") ExecutaConsultaMenuOutros(&Progresso());
  if (LeCampo(DORSEL_DISPENSA_VALOR) == "1" && LeCampo(DORSEL_CONSULTA_PRE_AUTORIZACAO) == "1") {
    GravaAudit(0, "Desabilita a coleta do campo (DORSEL_VALOR_TOTAL) -> Consulta Pré-Autorização"_w);
    Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");
  }
  PressionaVenda(kVendaCredito);
}

static void LeProprietario() {
  auto biblioteca = IniFile("Cliente.ini").Text("CLIENTTRIVO", "NomeDLLCapturaCP", "Gusdrel.dll");
  LerCartaoProprietario(biblioteca, "Leitura de Cartão Proprietário"_w);
  GravaArquivoRetorno();
}
static void UsaPinpad() {
  switch (NumeroDe(DORSEL_MODO_CAPTURA_PINPAD, -1)) {
    case 0:
      LerCartaoProprietario2("Leitura de Cartão Proprietário"_w);
      break;
    case 1:
      LerSenhaProprietaria("Leitura de Senha Proprietária"_w);
      break;
    case 2:
      ObtemDadosPinpadDireto("Obtem Dados Pinpad");
      break;
    default:
      PresetaRecusa(Msg(855));
  }
  GravaArquivoRetorno();
}
static void LeCodigo() {
  LerCodigo2DigitosPinpadCriptografado();
  GravaArquivoRetorno();
}

static void ConsultaBins() {
  Grava({{KALVOR_TIPO_VENDA, kVendaCredito}, {KALVOR_CARTAO_LIDO, "0"}});
  DispensaValor();
  bool aceito = [] {
    Aviso aviso(Msg(43));
    return RealizaConsultaBinsGenerico(true, Progresso());
  }();
  if (!aceito) return GravaArquivoRetorno();
  ChamaModulo("ExecutaGenerico", LeCampo(KALVOR_REDE_DESTINO).substr(0, 4),
      Campo(DORSEL_OPERACAO) == "0" ? kExecutaVenda : kExecutaFuncaoADM, 0);
}
static void Encaminha() {
  auto operacao = NumeroDe(DORSEL_OPERACAO);
  auto rede = RedeDe(DORSEL_REDE_DESTINO);
  bool conhecida = Numero(rede, 0) > 0;
  if (conhecida && operacao >= 0 && LeCampo(DORSEL_SUBOPERACAO) == "92")
    return ChamaModulo("TRN", rede, kExecutaGenerico, 9);
  if (conhecida && operacao == 1) {  // an earlier answer has named it: a purchase, as without it
    Limpa({DORSEL_OPERACAO});
    operacao = 0;
  }
  ChamaModulo("TRN", conhecida && operacao == 0 ? rede : "0", kExecutaGenerico, 0);
}
static void VendeGift() {
  bool rapida = NumeroDe(DORSEL_OPERACAO) == 15 && NumeroDe(DORSEL_REDE_DESTINO) == 42;
  GravaAudit(0, rapida ? "Venda fast Epay GIFT" : "Ativação GIFT"_w);
  ChamaModulo("GIFT", "9986", kExecutaGenerico, rapida ? kGiftVendePin : kGiftAtiva);
}

// ---- the table

struct Caso {
  Pedido codigo;
  void (*executa)();  // null: the module call that follows
  const char *quem = nullptr, *rede = nullptr;
  Rotina rotina = {};
  int parametro = 0;
};
constexpr Caso kCasos[] = {
    {kPedidoADM, Administra},
    {kPedidoCheque, ConsultaCheque},
    {kPedidoVenda, Vende},
    {kPedidoCancela, Cancela},
    {kPedidoConfirma, Confirma},
    {kPedidoDesfaz, Desfaz},
    {kPedidoPreAutoriza, PreAutoriza},
    {kPedidoMirto, nullptr, "INF", "0034", kExecutaMirto, 0},
    {kPedidoEncerra, EncerraPrograma},
    {kPedidoCartaoProprietario, LeProprietario},
    {kPedidoEstaVivo, LiberaRequisicao},
    {kPedidoSCCard, nullptr, "SCCard", "0159", kExecutaGenerico, 0},
    {kPedidoPinpad, UsaPinpad},
    {kPedidoConsultaBins, ConsultaBins},
    {kPedidoConfirmaLista, ConfirmaLista},
    {kPedidoDesfazLista, DesfazLista},
    {kPedidoEncaminha, Encaminha},
    {kPedidoCodigo, LeCodigo},
    {kPedidoGift, VendeGift},
    {kPedidoSGF, nullptr, "SGF", "9984", kExecutaGenerico, 42},
    {kPedidoContrataCartao, nullptr, "CHQCONS", "9999", kExecutaConsultaCheque, 48},
    {kPedidoConsultaCredito, nullptr, "CONSCRED", "9999", kExecutaConsultaCredito, 54},
};
static_assert(std::ranges::adjacent_find(kCasos, std::ranges::greater_equal{}, &Caso::codigo) == std::end(kCasos));

static void Atende(int codigo) {
  auto caso = std::ranges::find(kCasos, codigo, &Caso::codigo);
  if (caso == std::end(kCasos)) {  // the shop's settings say which module serves that command
    IniFile modulos("Modulo.ini");
    auto comando = LeCampo(DORSEL_COMANDO);
    return ChamaModulo("ExecutaGenerico", modulos.Text(comando, "CodigoRede"), kExecutaGenerico,
        int(modulos.Number(comando, "Subfuncao")));
  }
  caso->executa ? caso->executa() : ChamaModulo(caso->quem, caso->rede, caso->rotina, caso->parametro);
}

// ---- before that

static bool Esta(int codigo, std::initializer_list<int> codigos) { return std::ranges::count(codigos, codigo) > 0; }

void Despacha(int codigo) {
  NotaJanelaDoPDV();
  requisicao = {.FuncaoAtual = codigo};
  PresetaRecusa();
  if (!Esta(codigo, {kPedidoConfirma, kPedidoDesfaz, kPedidoEncerra, kPedidoEstaVivo})) {
    Teclado().Abre();
    KalvorIniciaTransacao();
    if (OfereceAtualizacao()) return;
  }
  bool semResposta = hostlink::IsAside(codigo);
  if (int motivo = MotivoDaRecusa(codigo)) {
    PresetaRecusa(Msg(motivo));
    return GravaArquivoRetorno();
  }
  Grava({{KALVOR_REDE_DESTINO, ""}, {KALVOR_FUNCAO, codigo}});
  TrataCampoADM();
  if (!semResposta && !Esta(codigo, {kPedidoModulo, kPedidoADM}) && !RealizaAberturaTerminal())
    return GravaArquivoRetorno();
  AuditaConfiguracaoDoDia();
  Atende(codigo);
}

}  // namespace client
