#include "modules/fuel/ticket/fuel_road.h"

#include "common/decimals.h"
#include "helpers/card_network/card_network.h"

namespace ticket {

void TFrmTrnFuelCtrl_Mod::Estrada() {
  // The amount is written first: the card's rules, its chip and the customer all judge it.
  if (!ValidaCamposForm() || !GravaLigados(pnCaptura) || !RealizaConsultaBins()) return;
  if (!bCapturaSenha) Grava(KALVOR_PROCESSA_CARTAO, "0");  // the query has set it for a chip
  if ((bCapturaSenha && !VerificaCamposFuelControl()) || !VerificaObtemDadosEmv()) return;
  if (!(VerificaEnviaTrnOffLine() || Encerra()) || !GravaCamposKalvor()) return;

  TrataCampoADM();
  int dpchip = int(Numero(VerificaServico5String("DPCHIP:"), 0));  // the reply replaces it
  VerificaAutorizaTransacao();
  TrataSaldoDisponivel();
  bool recusada = Resultado() != 0;
  TrataMensagensCartaoCHIP(dpchip, lbMensagem, Advice());
  if (recusada && Resultado() == 0) TrataSaldoDisponivel();  // the chip had it sent again, and this reply is another
  VerificaTrataValorComDesconto();
  Encerra();
}

bool TFrmTrnFuelCtrl_Mod::GravaCamposKalvor() {
  return TFrmConfirma::GravaCamposKalvor() && Grava(KALVOR_TIPO_VENDA, kVendaCreditoFrota);
}

bool TFrmTrnFuelCtrl_Mod::RealizaConsultaBins() {
  if (ObtemDadosEmvEx() != 0) return Encerra(1518);
  if (!FazConsultaBinsRedeDestinoCombustivel(false, nullptr)) return Encerra();
  modulo.dadosCartao = LeSegredo(KALVOR_DADOS_EMV);  // the query may have had a card read again
  PresetaRecusa();
  return true;
}

bool TFrmTrnFuelCtrl_Mod::VerificaCamposFuelControl() {
  if (!VerificaTrataLinhasCredito() || !VerificaTrataServico5Combustivel(bVenda)) return Encerra();
  if (bVenda &&
      !(VerificaCamposCapturadosPerguntas() && VerificaColetaCartaoCIU() && VerificaCodigoFixoColetaSenhaMotorista()))
    return Encerra();
  AtualizaCampoValorSeAlterado();
  return VerificaProcessaCartao() && VerificaCapturaSenha();
}

// ---- the driver

bool TFrmTrnFuelCtrl_Mod::VerificaColetaCartaoCIU() {
  constexpr int kTentativas = 3;
  auto flags = FlagsCaptura::Guardadas();
  for (int i = 0; flags["CIU"] && i < kTentativas; ++i) {
    if (LerCartaoCIU() != 0) return false;
    auto trilha = LeSegredo(KALVOR_CARTAO_CIU, 140);
    char motorista[13] = "";
    int status = modulo.tarmel->TarmelValidaCartaoCIU(flags.texto.c_str(), trilha.c_str(), motorista);
    if (status == 0) return Grava(KALVOR_CODIGO_MOTORISTA, motorista);
    if (status == tarmel::kExpired) return PresetaRecusa(1644);
    if (status == tarmel::kMissingArgument) return PresetaRecusa(1645);
    if (status != tarmel::kOtherFleet) break;
    Caixa(Msg(1646), bxWarning);
  }
  return true;  // with a card of another fleet too: the host gets its track, and decides
}

bool TFrmTrnFuelCtrl_Mod::VerificaCodigoFixoColetaSenhaMotorista() {
  auto flags = FlagsCaptura::Guardadas();
  if (auto motorista = flags.Texto("CodMot"); motorista && flags["MotFixo"]) {
    GravaCampoString(KALVOR_CODIGO_MOTORISTA, 0, *motorista);
    auto trilha = flags.TrilhaVirtual(*motorista);
    if (!trilha) return PresetaRecusa(1643);
    GravaCampoString(KALVOR_CARTAO_CIU, 0, *trilha);
  }
  return !flags["SenhaMot"] || ObtemCampoPinpad(Msg(1631), Msg(1642), lbTitulo.Caption, 4, 8) == 0;
}

// ---- the chip

static std::string FormataDadosCapturados(const FlagsCaptura& flags) {
  std::string leituras[2];  // the one that the card controls, the other
  for (auto [campo, controle] : {std::pair{KALVOR_QUILOMETRAGEM, "CtrlKM"}, {KALVOR_HORIMETRO, "CtrlHR"}})
    if (auto valor = RemoveFormato(LeCampo(campo)); !valor.empty()) leituras[!flags[controle]] = valor;
  auto doUnico = [](unsigned campo) { return NumeroDe(DORSEL_QTD_PRODUTOS) == 1 ? LeCampo(campo) : ""; };
  const std::pair<const char*, std::string> itens[] = {{"CodMot=", LeCampo(KALVOR_CODIGO_MOTORISTA)},
      {"CodVeiculo=", LeCampo(KALVOR_CODIGO_VEICULO)}, {"KmHr1=", leituras[0]}, {"KmHr2=", leituras[1]},
      {"Lc=", LeCampo(KALVOR_LINHA_CREDITO)}, {"Merc=", doUnico(DORSEL_PRODUTO_CODIGO)},
      {"Qtd=", Decimal(doUnico(DORSEL_PRODUTO_QTD), ObtemCasasDecimais().quantidade).Digits()},
      {"Ramo=", doUnico(DORSEL_PRODUTO_RAMO)}};
  std::string dados;
  for (auto& [chave, valor] : itens)
    if (!valor.empty()) dados += chave + valor + ",";
  return dados + "Terminal=" + IniFile("Cliente.ini").Text("ClientTrivo", "Terminal", "QZ000001") +
         (NumeroDe(DORSEL_OPERACAO) == kVenda ? ",IDC=0" : ",IDC=1");
}

bool TFrmTrnFuelCtrl_Mod::VerificaProcessaCartao() {
  if (LeCampo(KALVOR_PROCESSA_CARTAO) != "1") return false;  // nothing goes without the chip
  auto flags = FlagsCaptura::Guardadas();
  auto dados = FormataDadosCapturados(flags);
  auto bloco =
      Saida([&](char* out) { return modulo.tarmel->TarmelFormataDadosEMV(out, flags.texto.c_str(), dados.c_str()); });
  if (!bloco || GravaCamposLibEmv(*bloco) != 0) return Encerra(1628);
  return TFrmConfirma::VerificaProcessaCartao();
}

bool TFrmTrnFuelCtrl_Mod::VerificaCapturaSenha() { return LerSenhaLibEmv(lbTitulo.Caption) == 0 || Encerra(); }

// ---- sales that the card approved off line, and still holds

constexpr TDescritorTransacao TrnAdviceOffLine{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "100", "10", "", KALVOR_CARTAO, "", {KALVOR_DADOS_TRN_OFFLINE, "DPCHIP:"}}};

bool TFrmTrnFuelCtrl_Mod::EnviaTrnOffLine(const std::string& registro) {
  std::string resultado, texto;
  {
    HelperExchange advice(HelperExchange::kSilent);
    KeepFields antes{KALVOR_DADOS_TRN_OFFLINE, KALVOR_SERVICO_D, KALVOR_SERVICO_RESPOSTA};
    GravaCampoString(KALVOR_DADOS_TRN_OFFLINE, 0, registro);
    if (AutorizaTransacao(TrnAdviceOffLine, &lbMensagem) == 0) return true;
    resultado = LeCampo(DORSEL_STATUS_TRANSACAO);
    texto = RetornaMensagemTrivoDefault();
  }
  Grava({{DORSEL_STATUS_TRANSACAO, resultado}, {DORSEL_MENSAGEM_OPERADOR, texto}});
  return false;
}

bool TFrmTrnFuelCtrl_Mod::VerificaEnviaTrnOffLine() {
  constexpr std::size_t kCabecalho = 5;  // in front of a record's chip data
  auto flags = ObtemFlagsDoCartao();
  if (!flags) return false;
  // All are read first: nobody says how the card numbers those that are left.
  std::vector<Secret> registros((*flags)["off"] ? std::size_t((*flags)["off.q"]) : 0);
  for (int k = 0; auto& registro : registros)
    if (LeTransacaoOffLine(++k, registro) != 0 || registro.size() < kCabecalho) return PresetaRecusa(1657);
  for (auto& registro : registros) {
    if (!EnviaTrnOffLine(registro)) return false;
    Limpa({DORSEL_NUM_DOCUMENTO, DORSEL_FINALIZACAO});  // a cancellation writes its number again
    if (ApagaTransacaoOffline(modulo.tarmel->TarmelObtemATC(registro.c_str() + kCabecalho)) != 0)
      return PresetaRecusa(1656);
  }
  return true;
}

}  // namespace ticket
