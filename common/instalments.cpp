// Limits and plan of instalments, and the service fee, as the debit and credit forms share them.
#include <cmath>

#include "common/host_values.h"
#include "common/zarod.h"

// ---- dates

static int VerificaData(const std::string& data, Date primeiro, unsigned campoLimite) {
  auto dia = ParseDate(data);
  if (!dia || *dia < primeiro) return 1;
  auto limite = ParseDate(ConverteData(LeCampo(campoLimite), 0, ""));
  return *dia > limite.value_or(primeiro) ? 2 : 0;
}
int VerificaDataPreDatado(const std::string& data) {
  return VerificaData(data, MaisDias(Today(), 1), KALVOR_DATA_MAXIMA_PREDATADO);
}
int VerificaDataParcelada(const std::string& data) {
  return VerificaData(data, Today(), KALVOR_DATA_MAXIMA_PRIMEIRA_PARCELA);
}

// ---- how many

int MinimoDeParcelas(int senao) { return int(Dito(LeCampo(KALVOR_NUM_MIN_PARCELAS)).value_or(senao)); }
int MaximoDeParcelas() { return int(Dito(LeCampo(KALVOR_NUM_MAX_PARCELAS)).value_or(99)); }
static bool NoLimite(const std::string& texto, int minimo, int maximo) {
  auto parcelas = Numero(texto, 0);
  return parcelas >= MinimoDeParcelas(minimo) && parcelas <= maximo;
}
int PegaNumMaxParcelaCDC() { return int(Dito(VerificaServico5String("NCDC:")).value_or(MaximoDeParcelas())); }
bool VerificaNumeroParcelas(const std::string& texto, int minimo) {
  return NoLimite(texto, minimo, MaximoDeParcelas());
}
bool VerificaNumeroParcelasCDC(const std::string& texto) { return NoLimite(texto, 1, PegaNumMaxParcelaCDC()); }

// ---- the plan

bool GeraParcelas(const std::string& primeira, const std::string& valor, const std::string& quantas,
    const std::string& intervalo, const std::string& mesFechado) {
  auto data = ParseDate(primeira);
  auto centavos = Money::Read(valor).value_or(Money());
  auto n = Numero(RemoveFormato(quantas), 0), dias = Numero(RemoveFormato(intervalo), -1);
  if (!data || centavos <= 0 || n < 1 || n > 99 || dias < 0 || dias > 999) return false;

  Limpa({DORSEL_DATA_PREDATADO, DORSEL_VALOR_ENTRADA});  // an earlier plan may have been longer
  auto parcela = centavos / n;
  for (int i = 0; i < n; ++i) {
    auto vencimento = mesFechado == "1" ? MaisMeses(*data, i) : MaisDias(*data, i * int(dias));
    Grava(DORSEL_DATA_PREDATADO, DateText(vencimento, ""), unsigned(i));
    Grava(DORSEL_VALOR_ENTRADA, i == 0 ? centavos - parcela * (n - 1) : parcela, unsigned(i));
  }
  return true;
}

// ---- the service fee, a share of the amount

static long long Taxa(long long centavos, double percentual) {
  // Whole hundredths of a percent: 10,5 cents are 11, never 10,4999.
  return std::llround((long double)centavos * std::llround(percentual * 100) / 10000);
}
bool IniciaTaxaServico(const std::string& valor, std::string& taxa, double& percentual) {
  taxa.clear();
  percentual = 0;
  if (!ColetaHabilitada(KALVOR_MODO_COLETA_DADOS_TAXA)) return false;
  percentual = double(NumeroDe(KALVOR_PERCENTUAL_TAXA_SERVICO)) / 100;
  taxa = Dollar(std::to_string(Taxa(Money::Read(valor).value_or(Money()), percentual)));
  return PermiteAlterarDados();
}
bool ValidaTaxaServico(const std::string& valor, const std::string& taxa, double percentual) {
  if (percentual <= 0 || Trim(taxa).empty()) return true;
  auto centavos = Money::Read(valor), pedida = Money::Read(taxa);
  return centavos && pedida && *pedida <= Taxa(*centavos, percentual);
}
