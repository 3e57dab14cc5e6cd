// Tells the host which pinpad and POS program the terminal has: once a day, and whenever one of them changes.
#include "modules/acquirers/corvel/corvel.h"

namespace corvel {

enum Parte : unsigned { kIdentificacao, kDaRede, kChaves };  // occurrences of KALVOR_DADOS_DUKPT
constexpr TDescritorTransacao TrnBaixaTecnica{240, CONSULTA,
    {kRede, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "", KALVOR_DADOS_PINPAD, {KALVOR_DADOS_DUKPT, "0:"},
        {KALVOR_DADOS_DUKPT, Vez(kDaRede), "3:"}, {KALVOR_DADOS_DUKPT, Vez(kChaves), "DUKPT:"},
        {KALVOR_VERSAO_AUTOMACAO, "VRSAUTOM:"}}};

constexpr auto kSecao = "DadosPinpad", kUltimaVerificacao = "DataHoraUltimaVerificacao";
static std::string Guardado(const char* chave) { return IniFile("Cliente.ini").Text(kSecao, chave); }
static std::string SemDadosDaRede() { return std::string(256, ' ') + '\0'; }

// A time that cannot be read is long ago.
static bool VerificaSeDeuHorarioBaixaTecnica() {
  using namespace std::chrono;
  auto ultima = Guardado(kUltimaVerificacao);
  auto dia = ParseDate(Trecho(ultima, 1, 8));
  if (!dia || HoraNaTela(Trecho(ultima, 9, 14)).empty()) return true;
  auto parte = [&](std::size_t inicio) { return Numero(ultima.substr(inicio, 2), 0); };
  auto quando = local_days(*dia) + hours(parte(8)) + minutes(parte(10)) + seconds(parte(12));
  return floor<minutes>(abs(Now() - quando)).count() >= Numero(Guardado("IntervaloEmMinutosBaixaTecnica"), 0);
}

// It goes out in the middle of a sale, which must find all as it was.
static bool Relata(const std::string& identificacao, const std::string& daRede, Label* lbMensagem) {
  HelperExchange baixa(HelperExchange::kSilent);
  KeepFields antes{KALVOR_SUBFUNCAO, KALVOR_DADOS_DUKPT, KALVOR_SERVICO_D, KALVOR_SERVICO_V, KALVOR_SERVICO_RESPOSTA,
      KALVOR_QTD_SERVICO_M, KALVOR_CUPOM, KALVOR_QTD_SERVICO_I};
  Grava(KALVOR_DADOS_DUKPT, identificacao.substr(0, 100), kIdentificacao);
  Grava(KALVOR_DADOS_DUKPT, daRede, kDaRede);
  MontaBufferDadosDUKPTBaixaTecnica();
  Grava(KALVOR_SUBFUNCAO, "39");
  return AutorizaTransacao(TrnBaixaTecnica, lbMensagem) == 0;
}

void VerificaMontaDadosRealizaBaixaTecnica(bool verificaHorario, Label* lbMensagem) {
  auto hoje = DateText(Today(), ""), agora = hoje + HoraAtual();
  auto versao = Trim(LeCampo(KALVOR_VERSAO_AUTOMACAO).substr(0, 10));
  bool devida =
      !Guardado("UltimaBaixaTecnica").starts_with(hoje) || Guardado("VersaoAutomacao").substr(0, 10) != versao;
  if (!devida && verificaHorario && !VerificaSeDeuHorarioBaixaTecnica()) return;

  constexpr int kDadosDeIdentificacao = 3;
  std::string identificacao, daRede;
  if (MontaDadosPinpad(kDadosDeIdentificacao, identificacao) != 0) {
    Grava(KALVOR_DADOS_DUKPT, std::string(100, ' '), kIdentificacao);
    Grava(KALVOR_DADOS_DUKPT, SemDadosDaRede(), kDaRede);
    Grava(KALVOR_DADOS_DUKPT, "No DUKPT", kChaves);
    return;
  }
  daRede = MontaDadosPinpad(kDadosDaRede, daRede) == 0 ? daRede.substr(0, daRede.find('\0')) : SemDadosDaRede();
  auto serie = Trim(Trecho(identificacao, 81, 100)), sam = DadosModuloSAM(daRede);

  if (!devida && sam == Guardado("DadosModuloSAM") && serie == Guardado("NumeroSeriePinpad")) {
    if (verificaHorario) IniFile("Cliente.ini").Set(kSecao, kUltimaVerificacao, agora);
  } else if (Relata(identificacao, daRede, lbMensagem)) {
    IniFile ini("Cliente.ini");
    ini.Set(kSecao, "DadosModuloSAM", sam);
    ini.Set(kSecao, "UltimaBaixaTecnica", agora);
    ini.Set(kSecao, kUltimaVerificacao, agora);
    ini.Set(kSecao, "NumeroSeriePinpad", serie);
    ini.Set(kSecao, "VersaoAutomacao", versao);
  }
}

}  // namespace corvel
