#include "modules/banking/jasko/correspondent_pinpad.h"

namespace jasko {

// ---- which pinpad

static TipoH RegistroDe(int tipo) {
  switch (tipo) {
    case kSaque:
      return ServicoHzinho_TipoContaAceitaSaque;
    case kSaldo:
      return ServicoHzinho_TipoContaAceitaConsultaSaldo;
    case kSaqueOuSaldo:
      return RegistroDe(Modulo().h.Rede(RegistroDe(kSaque)).empty() ? kSaldo : kSaque);
    case kRecarga:
      return ServicoHzinho_RecargaCB_FormasPagto;
    case kExtrato:
      return ServicoHzinho_Tipo_Conta_Aceita_Consulta_Extrato;
    case kTributo:
      return ServicoHzinho_28_FormaPagamentoAutorizadasEmpresa;
    case kEmprestimo:
      return ServicoHzinho_Tipo_Conta_Aceita_Emprestimo;
    case kAberturaConta:
      return ServicoHzinho_ModalidadeTipoPessoaAberturaConta;
    case kPagueFacil:
      return ServicoHzinho_29_FormasColetaTipoContaAceita;
    case kDesbloqueioTalonario:
    case kRevalidacaoSenha:
    case kConsultaBeneficio:
    case kCestaServicos:
    case kDemonstrativo:
    case kPedidoCartao:
      return ServicoHzinho_25_InformacaoModoTransacao;
    case kTransferencia:
      return ServicoHzinho_32_DadosTransferencia;
    case kCartaoPrePago:
      return ServicoHzinho_41_ConsultaSubFuncoesHabilitadasCartaoPrePago;
    case kCartaoDaConta:
      return ServicoHzinho_43_InformacoesModuloCB_BranduTratamentoEMV;
    default:
      return ServicoHzinho_Pagamento;
  }
}
std::string VerificaCodigoRedeCB(int tipo) {
  if (tipo > 0) Grava(KALVOR_TIPO_FUNCAO, tipo);
  return Modulo().h.Rede(RegistroDe(tipo));
}

static bool VerificaSeSimuladorBrandu() { return Habilitado("SimuladorPinpadCBBrandu"); }

int VerificaPortaPinpad(bool doCorrespondente) {
  return int(IniFile("Cliente.ini").Number("ClientTrivo", doCorrespondente ? "PortaPinCB" : "PortaPin", -1));
}
bool VerificaPinpadCBNaoBranduHabilitado(std::string rede) {
  if (rede.empty()) rede = Modulo().h.Rede(ServicoHzinho_PagTrnGen);
  int porta = VerificaPortaPinpad(true), daLoja = VerificaPortaPinpad(false);
  auto& movido = Modulo().bPinpadCBNaoBranduHabilitado;
  if (movido || rede.empty() || rede == kRedeDoPinpadCB || porta < 1 || porta == daLoja) return true;
  if (ConfiguraPinPad(std::to_string(porta)) == 0) return movido = true;
  ConfiguraPinPad(std::to_string(daLoja));
  return PresetaRecusa("PinPad não encontrado."_w);
}
void FechaPinpadCBAberto() {
  if (std::exchange(Modulo().bPinpadCBAberto, false)) FechaPinpadCB();
}
// Before a card is read, and before the PIN of somebody who has none
static bool AbrePinpadDa(int tipo) {
  auto rede = VerificaCodigoRedeCB(tipo);
  if (rede == kRedeDoPinpadCB && !VerificaSeSimuladorBrandu()) {
    Modulo().h.RecuperaServicoAConsParam();
    return AbrePinpadCB() == 0 && (Modulo().bPinpadCBAberto = true);
  }
  FechaPinpadCBAberto();  // an option that was given up may have left it
  return VerificaPinpadCBNaoBranduHabilitado(rede);
}
bool CartaoNoPinpadCB() { return Modulo().bPinpadCBAberto && !VerificaSeSimuladorBrandu(); }
static bool Falha() {
  FechaPinpadCBAberto();
  if (Resultado() == 0) PresetaRecusa();
  return false;
}

// ---- the host's side

void TrataVersaoTrvnCB() {
  auto& versao = Modulo().VERSAO_DO_TRVN_CB;
  if (versao.empty()) versao = Trim(Modulo().h[ServicoHzinho_43_InformacoesModuloCB_BranduTratamentoEMV](26, 40));
  Grava(KALVOR_VERSAO_PINPAD_CB, versao);  // each time: a menu may have put the field back
}
bool VersaoComChip() { return Modulo().VERSAO_DO_TRVN_CB >= "v3.00.E88r25"; }

static void MontaServico1(const std::string& rede, bool comChip) {
  auto& servico1 = Modulo().Servico1;
  servico1 = PreencherZerosEsquerda(rede, 4) + std::string(39, '0');
  servico1[14] = '1';
  if (comChip) servico1[42] = '1';
  std::string coleta(32, '0');
  coleta[KALVOR_MODO_COLETA_DADOS_SENHA - 1] = '1';
  Grava({{KALVOR_SERVICO_1, servico1}, {KALVOR_MODO_COLETA, coleta}});
}
static void MontaServico1_FormataColetaDados() {
  auto rede = Modulo().h.Rede(ServicoHzinho_TipoContaAceitaConsultaSaldo);
  MontaServico1(rede.empty() ? Modulo().h.Rede(ServicoHzinho_TipoContaAceitaDeposito) : rede, false);
}

// The pinpad is told with the card under which key the PIN goes to the host: that of the card's query, or the bank's.
// It is noted, since every reply empties the field from which the PIN gets the key's check digits.
static void AnotaChave() { Grava(KALVOR_SERVICO_3_SALVO, LeSegredo(KALVOR_SERVICO_3)); }
static int AnalisaComChave() {
  if (LeSegredo(KALVOR_SERVICO_3).empty()) {
    Modulo().h.RecuperaServicoAConsParam();
    Converte_ServicoA_Em_Servico3();
  }
  if (LeCampo(KALVOR_SERVICO_1).empty()) Grava(KALVOR_SERVICO_1, Modulo().Servico1);
  AnotaChave();
  return AnalisaDadosCartao();
}

// ---- the card query

bool ConsultaBinsCB(Label& lbMensagem, bool naRedeDele, bool leCartao) {
  KeepFields antes{DORSEL_CODIGO_EMPRESA, KALVOR_DESABILITA_VALOR_TOTAL};
  bool semValor = Modulo().TrnCNC && CentavosDe(DORSEL_VALOR_TOTAL) == 0;
  if (semValor) Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");  // the cancellation's own screen asks for it
  std::vector<RedeAceita> redes;
  for (auto& empresa : Modulo().h.empresasTEF) redes.push_back({empresa(26, 28), Trim(empresa(29, 36))});
  bool aceito = FazConsultaBins(
      &lbMensagem, {.leCartao = leCartao, .filtraProduto = naRedeDele, .redes = redes}, &Modulo().cartao);
  AnotaChave();
  return aceito;
}
static bool ConsultaParaBanco(const std::string& rede, Label& lbMensagem, bool naRedeDele, bool leCartao) {
  if (!CartaoNoPinpadCB() && !VerificaPinpadCBNaoBranduHabilitado(rede)) return false;
  KeepFields antes{KALVOR_REDE_DA_CONSULTA};
  Grava({{KALVOR_REDE_DA_CONSULTA, rede}, {KALVOR_SEQUENCIA_CB, "1"}, {KALVOR_GRUPO_CARTAO, Modulo().GrupoPagto},
      {KALVOR_EMV_CB, "1"}});
  return ConsultaBinsCB(lbMensagem, naRedeDele, leCartao);
}
// The query may bring no key. It has to be told before the chip's first step, which takes the PIN.
bool ConsultaBinsDoBanco(const std::string& rede, Label& lbMensagem, bool naRedeDele, bool leCartao) {
  return ConsultaParaBanco(rede, lbMensagem, naRedeDele, leCartao) &&
         (!LeSegredo(KALVOR_SERVICO_3).empty() || AnalisaComChave() == 0);
}

enum ModoLibEmv { kConsultaBins = 1, kRemoveCartao = 2 };
static bool Pede(ModoLibEmv modo) { return Modulo().h[ServicoHzinho_25_InformacaoModoTransacao].Numero(55, 57) & modo; }
void GravaRemoveCartao() { Grava(KALVOR_USA_LIB_EMV, Pede(kRemoveCartao) ? "1" : "0"); }

static bool ConsultaCartaoDaOperacao(int tipo, Label& lbMensagem, bool leCartao) {
  if (auto venda = TipoDeVenda(); venda >= 0 && venda <= 9) Grava(KALVOR_TIPO_VENDA, venda + 10);
  if (ConsultaParaBanco(VerificaCodigoRedeCB(tipo), lbMensagem, true, leCartao)) return true;
  KalvorGravaArquivo();  // with the host's reason, which the caller's text would replace
  return false;
}

// ---- the card. Each gives the status of its analysis

constexpr int kFalhou = -1, kLeDeNovo = 3;
constexpr auto kTitulo = "CARTÃO DE DÉBITO"_w;

static int AnalisaChipNoPinpadCB(int tipo, Label& lbMensagem) {
  if (VerificaServico5String("DPCHIP:").empty()) Modulo().h.RecuperaDPCHIP();  // a later load has replaced it
  bool leDeNovo = !VerificaServico5("DPCHIP:", '2');
  Grava(KALVOR_SENHA_NO_PINPAD_CB, leDeNovo ? "0" : "1");
  if (!ConsultaCartaoDaOperacao(tipo, lbMensagem, leDeNovo)) return kFalhou;
  MontaServico1(Modulo().h.Rede(ServicoHzinho_43_InformacoesModuloCB_BranduTratamentoEMV), true);
  Modulo().h.RecuperaServicoAConsParam();
  Grava(KALVOR_SENHA_NO_PINPAD_CB, "1");  // the form's chip steps run there too
  bool comParametros = !ProcuraServico(true, KALVOR_SERVICO_R, 'R', "21").empty();
  return comParametros ? AnalisaComChave() : AnalisaDadosCartaoCB();
}
static int LeNoPinpadCB(int tipo, Label& lbMensagem, bool generico) {
  if (LerCartaoCBGenerico(kTitulo, generico) != 0) return kFalhou;
  bool chip = !generico && CartaoProcessaChip() && VersaoComChip();
  return chip ? AnalisaChipNoPinpadCB(tipo, lbMensagem) : AnalisaDadosCartaoCB();
}
static int LeNoPinpadComum(int tipo, Label& lbMensagem, bool generico) {
  if (Pede(kConsultaBins)) {
    GravaRemoveCartao();
    if (!ConsultaCartaoDaOperacao(tipo, lbMensagem, true)) return kFalhou;
  } else {
    MontaServico1_FormataColetaDados();
    if (LerCartao(kTitulo, generico) != 0) return kFalhou;
  }
  int status = AnalisaComChave();
  if (VerificaSeSimuladorBrandu()) {
    Modulo().bPinpadCBAberto = true;
    Grava({{KALVOR_CARTAO, Replicate('0', 80)}, {KALVOR_TRILHA_2, Replicate('0', 80)}});
  }
  return status;
}

static bool LeAnalisaCartao(int tipo, Label& lbMensagem, bool generico) {
  Grava({{KALVOR_TIPO_VENDA, kVendaDebito}, {KALVOR_SENHA_NO_PINPAD_CB, "0"}});
  KeepFields antes{KALVOR_DESABILITA_VALOR_TOTAL};  // an amount is asked on the operation's own screen, if it has one
  if (CentavosDe(DORSEL_VALOR_TOTAL) == 0) Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");
  if (generico && VerificaCodigoRedeCB(tipo) == kRedeDoPinpadCB) Grava(KALVOR_REDE_ESPECIAL, "2");
  if (!AbrePinpadDa(tipo)) return Falha();
  auto le = CartaoNoPinpadCB() ? LeNoPinpadCB : LeNoPinpadComum;
  int status = kLeDeNovo;
  while (status == kLeDeNovo) status = le(tipo, lbMensagem, generico);
  return status == 0 || Falha();
}
bool LeAnalisaCartaoCB(int tipo, Label& lbMensagem) { return LeAnalisaCartao(tipo, lbMensagem, false); }
bool LeAnalisaCartaoCBGenerico(int tipo, Label& lbMensagem) { return LeAnalisaCartao(tipo, lbMensagem, true); }

// ---- the PIN

static bool PreparaSemCartao(int tipo) {
  if (!AbrePinpadDa(tipo)) return false;
  if (CartaoNoPinpadCB()) return AnalisaDadosCartaoCB() == 0;
  MontaServico1_FormataColetaDados();
  return AnalisaComChave() == 0;
}
static bool LeNoPinpadDoCartao(const std::string& titulo, const PedidoDeSenha& pedido) {
  bool noSegundo = CartaoNoPinpadCB(), doChip = LeCampo(KALVOR_MODO_SENHA_PINPAD_CB) == "7";  // its step has taken it
  if (noSegundo)
    Modulo().h.RecuperaServicoAConsParam();
  else
    Grava(KALVOR_SERVICO_3, LeSegredo(KALVOR_SERVICO_3_SALVO));
  int status = noSegundo && !doChip ? LerSenhaCB(titulo, pedido.aviso)
                                    : LerSenhaForcada(titulo, pedido.aviso, pedido.operacaoSemCartao != 0);
  if (status != 0 || LeSegredo(KALVOR_BLOCO_SENHA).empty()) return false;
  FormataDadosPinpadCB(noSegundo);
  if (VerificaSeSimuladorBrandu())
    Grava({{KALVOR_BLOCO_SENHA, Replicate('0', 16)}, {KALVOR_SERIE_PINPAD_SENHA, Replicate('0', 16)}});
  return true;
}
bool LeSenhaCB(const PedidoDeSenha& pedido, const std::string& titulo, Label& lbMensagem) {
  lbMensagem.Caption = Msg(43);
  Application.ProcessMessages();
  return ((!pedido.operacaoSemCartao || PreparaSemCartao(pedido.operacaoSemCartao)) &&
             LeNoPinpadDoCartao(titulo, pedido)) ||
         Falha();
}

bool GravaDadosColetaSenha(
    const std::string& banco, const std::string& agencia, const std::string& conta, const std::string& digito) {
  auto numero = [](const std::string& t) { return std::to_string(Numero(t, 0)); };
  Secret identidade = PreencherZerosEsquerda(numero(banco), 4) + PreencherZerosEsquerda(numero(agencia), 4) +
                      PreencherZerosEsquerda(numero(conta), 7).substr(0, 7) + numero(digito)[0];
  return Grava(KALVOR_CARTAO, identidade);
}

}  // namespace jasko
