// "Operador.cfg": the people who may use the protected functions. A run of records of 35 bytes without a heading, in
// the order in which they were registered; one without an identification is free for the next. Only the client's form
// of users writes the file.
#pragma once

#include <algorithm>
#include <fstream>
#include <string>
#include <vector>

#include "common/zarod.h"

inline constexpr auto kArquivoOperadores = "Operador.cfg";

struct RegistroOperador {
  char Operador[13] = {};  // each text ends with a zero byte
  char Senha[17] = {};
  char Nivel[2] = {};  // "1" to "3", as NivelOperador
  char Reservado[3] = {};

  RegistroOperador() = default;  // a free one
  RegistroOperador(const std::string& operador, const std::string& senha, char nivel) : Nivel{nivel} {
    Trim(operador).copy(Operador, sizeof Operador - 1);
    TextoSenha(senha).copy(Senha, sizeof Senha - 1);
  }

  std::string Identificacao() const { return Texto(Operador); }
  bool Registrado() const { return Nivel[0] >= '1' && Nivel[0] <= '3' && !Identificacao().empty(); }
  bool SenhaConfere(const std::string& senha) const { return Texto(Senha) == TextoSenha(senha); }

 private:
  template <std::size_t N>
  static std::string Texto(const char (&campo)[N]) {
    return Trim(std::string(campo, std::find(campo, campo + N, '\0')));
  }
  static std::string TextoSenha(const std::string& senha) {
    auto texto = Trim(senha);
    CodificaTrivoS(texto);
    return ConvBinarioZonado(texto);
  }
};
static_assert(sizeof(RegistroOperador) == 35);

// All whole records, free ones too, so that the position in the list is the one in the file. None of a file that is
// missing or cannot be read: `ilegivel` tells which.
inline std::vector<RegistroOperador> LeOperadores(bool* ilegivel = nullptr) {
  std::vector<RegistroOperador> registros;
  auto nome = FindFile(kArquivoOperadores);
  std::ifstream arquivo(nome, std::ios::binary);
  for (RegistroOperador r; arquivo.read(reinterpret_cast<char*>(&r), sizeof r);) registros.push_back(r);
  if (ilegivel) *ilegivel = !nome.empty() && !arquivo.eof();
  return registros;
}
