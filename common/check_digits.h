// Tax numbers, states and bar codes.
#pragma once

#include <string>

bool VerificaCPF(const std::string& t);
bool VerificaCNPJ(const std::string& t);
bool VerificaEstado(const std::string& t);
bool ValidaModulo10(const std::string& t, int n, int posicao);
bool ValidaBlocoCodigoBarras(const std::string& bloco, const std::string& linha);  // whose start chooses the modulus
bool ValidaCodigoBarrasLidoTitulo(const std::string& codigo);
bool ValidaCodigoBarrasCompletoTitulo(const std::string& linha);
bool ValidaCodigoBarrasCompletoConvenio(const std::string& linha);
