#include "modules/templates/pinpad_reports.h"

namespace modelo {

constexpr TDescritorTransacao TrnPinpad{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "", KALVOR_DADOS_DUKPT, KALVOR_BAIXA_ORDEM_SERVICO,
        KALVOR_BAIXA_TECNICO, KALVOR_BAIXA_PINPAD, KALVOR_BAIXA_OCORRENCIA, KALVOR_BAIXA_CREDENCIADA}};
// Laid out as the statistics, with its two records.
constexpr TDescritorTransacao TrnBaixaTecnica{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "", KALVOR_DADOS_DUKPT, {KALVOR_DADOS_DUKPT, Vez(1)}}};

constexpr int kSemResposta = -1;
static int Envia(const TDescritorTransacao& trn) {
  return KalvorEnviarMensagem(&trn) == 0 ? Resultado() : kSemResposta;
}
static std::string DadosPinpad(int registro) {
  std::string dados;
  return MontaDadosPinpad(registro, dados) == 0 ? dados : "";
}

// ---- statistics

constexpr auto kEstatistica = "EstatisticaPinpad";

bool GravaCamposPinpadEstatistica(int registro) {
  std::string pinpad, extra, chip;
  Grava(KALVOR_SUBFUNCAO, "39");
  if (MontaDadosPinpad(1, pinpad) != 0) return false;
  if (registro == 1) return Grava(KALVOR_DADOS_DUKPT, Trim(pinpad));
  if (ObtemDadosEmvEx() != 0 || MontaDadosPinpad(registro, extra) != 0) return false;
  KalvorLeCampoMaxLen(KALVOR_DADOS_EMV, 0, chip, 512);
  auto fim = std::min(chip.find('\0'), chip.size());
  auto coluna = [&](std::size_t de, std::size_t ate) { return Trim(Trecho(pinpad, de, ate)) + ";"; };
  auto dados = pinpad + '\0' + chip.substr(0, fim) + coluna(1, 20) + coluna(41, 60) + coluna(61, 80) + coluna(81, 100) +
               Trim(extra) + ";" + '\0';
  if (fim < chip.size()) dados += chip.substr(fim + 1, chip.find('\0', fim + 1) - fim - 1);
  return Grava(KALVOR_DADOS_DUKPT, dados);
}
static void TrataRespostaEstatistica(int resultado) {
  IniFile ini("Cliente.ini");
  if (resultado == 0) {
    ReiniciaDadosEstatistica();
    ini.Set(kEstatistica, "Ultima", DateText(Today(), ""));
  } else if (resultado == 248 || resultado == 255) {  // the network wants none
    ini.Set(kEstatistica, "Realiza", "Nao");
  }
}

// Neither a refusal nor a fault may stop the sale behind it.
template <class Trabalho>
static void Relatorio(TFrmMod& form, Trabalho trabalho) try {
  HelperExchange relatorio(HelperExchange::kSilent);
  KeepFields daVenda{KALVOR_SUBFUNCAO, KALVOR_DADOS_DUKPT, KALVOR_DADOS_EMV};
  trabalho();
} catch (const std::exception& e) {
  CapturaErro(&form, e);
}

void VerificaEnvioEstatisticaPinpad(TFrmMod& form, int registro) {
  IniFile ini("Cliente.ini");
  bool realiza = UpperCase(ini.Text(kEstatistica, "Realiza")) == "SIM";
  if (!realiza || ini.Text(kEstatistica, "Ultima") == DateText(Today(), "")) return;
  Relatorio(form, [&] {
    if (GravaCamposPinpadEstatistica(registro)) return TrataRespostaEstatistica(Envia(TrnPinpad));
    form.Mostra("Erro no Envio da Estatística do Pinpad"_w);
  });
}

TFrmAdmPin_Mod::TFrmAdmPin_Mod() {
  pDescritorTrn = TrnPinpad;
  bCapturaSenha = false;
}
int TFrmAdmPin_Mod::VerificaAutorizaTransacao() {
  bool estatistica = LeCampo(KALVOR_SUBFUNCAO) == "39";
  int resultado = Envia(pDescritorTrn);
  if (estatistica) TrataRespostaEstatistica(resultado);
  return Resultado();
}

// ---- the write-off of what was reported before

void VerificaMontaDadosRealizaBaixaTecnica(TFrmMod& form) {
  constexpr auto secao = "CLIENTTRIVO", versaoEnviada = "UltimaVersaoEnviadaBxTecnica";
  if (LeCampo(KALVOR_REDE_DESTINO) != "0207") return;
  Relatorio(form, [&] {
    IniFile ini("Cliente.ini");
    auto versao = ini.Text(secao, "VERSAO"), serie = Trim(Trecho(DadosPinpad(3), 81, 100));
    if (serie == ini.Text("DadosPinpad", "NumeroSeriePinpadElavon") && versao == ini.Text(secao, versaoEnviada)) return;
    for (unsigned i = 0; int registro : {1000, 207})
      Grava(KALVOR_DADOS_DUKPT, PreencherBrancosDireita(DadosPinpad(registro).substr(0, 40), 40), i++);
    Grava(KALVOR_SUBFUNCAO, "39");
    form.Mostra(Msg(43));
    if (Envia(TrnBaixaTecnica) != 0) return GravaAudit(0, "Baixa Tecnica com erro");
    ini.Set("DadosPinpad", "NumeroSeriePinpadElavon", serie);
    ini.Set(secao, versaoEnviada, versao);
  });
}

}  // namespace modelo
