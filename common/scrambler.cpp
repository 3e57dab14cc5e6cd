// Keeps texts in files from being read at a glance. Whoever has the program can read them: this protects nothing.
#include "common/zarod.h"

static constexpr std::uint8_t kFirst = 0xA7, kStep = 0x5B;  // files that were written with them must stay readable

void CodificaTrivoS(std::string& texto) {
  auto before = kFirst;
  for (char& c : texto) c = char(before = std::uint8_t((std::uint8_t(c) + kStep) ^ before));
}
void DecodificaTrivoS(std::string& texto) {
  auto before = kFirst;
  for (char& c : texto) {
    auto read = std::uint8_t(c);
    c = char((read ^ before) - kStep);
    before = read;
  }
}

void GravaArqIniCodificado(IniFile& ini, const std::string& secao, const std::string& chave, const std::string& valor) {
  auto texto = valor;
  CodificaTrivoS(texto);
  ini.Set(secao, chave, ConvBinarioZonado(texto));
}
std::string LeArqIniCodificado(
    const IniFile& ini, const std::string& secao, const std::string& chave, const std::string& senao) {
  auto texto = ini.Text(secao, chave, senao);
  auto bytes = FromHex(texto);
  if (texto == senao || !bytes) return senao;
  texto = *bytes;
  DecodificaTrivoS(texto);
  return texto;
}

void GravaArqIniCodificado(
    const std::string& arquivo, const std::string& secao, const std::string& chave, const std::string& valor) {
  IniFile ini(arquivo);
  GravaArqIniCodificado(ini, secao, chave, valor);
}
std::string LeArqIniCodificado(
    const std::string& arquivo, const std::string& secao, const std::string& chave, const std::string& senao) {
  return LeArqIniCodificado(IniFile(arquivo), secao, chave, senao);
}
