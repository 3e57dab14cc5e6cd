// Values that nobody shall read in an INI file.
#pragma once

#include <string>

#include "platform/base/base.h"

void CodificaTrivoS(std::string& texto);
void DecodificaTrivoS(std::string& texto);  // hides from a glance, protects nothing
void GravaArqIniCodificado(
    const std::string& arquivo, const std::string& secao, const std::string& chave, const std::string& valor);
std::string LeArqIniCodificado(
    const std::string& arquivo, const std::string& secao, const std::string& chave, const std::string& senao);
// For a table: the file is read once and written once, and its Save() tells a failure.
void GravaArqIniCodificado(IniFile&, const std::string& secao, const std::string& chave, const std::string& valor);
std::string LeArqIniCodificado(
    const IniFile&, const std::string& secao, const std::string& chave, const std::string& senao);
