// Dates and numbers of instalments, and the service fee.
#pragma once

#include <string>

int VerificaDataPreDatado(const std::string& data);   // 0 good, 1 no date or too early, 2 after the limit
int VerificaDataParcelada(const std::string& data);   // the same
int MinimoDeParcelas(int senao), MaximoDeParcelas();  // the host's; without one `senao`, and 99
int PegaNumMaxParcelaCDC();
bool VerificaNumeroParcelas(const std::string& texto, int minimo);  // unless the host has one
bool VerificaNumeroParcelasCDC(const std::string& texto);
bool GeraParcelas(const std::string& primeira, const std::string& valor, const std::string& quantas,
    const std::string& intervalo, const std::string& mesFechado);
bool IniciaTaxaServico(const std::string& valor, std::string& taxa, double& percentual);  // a fee may be typed
bool ValidaTaxaServico(const std::string& valor, const std::string& taxa, double percentual);
