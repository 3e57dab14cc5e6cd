// Accepts every card whose number has the right check digit, and gives that number back.
#include "platform/card_readers/gusdrel.h"

#include <cstring>
#include <string_view>

static std::string_view Numero(const char* trilha) {
  std::string_view t(trilha, kGusdrelTrilha);
  return t.substr(0, t.find_first_not_of("0123456789"));
}
static bool DigitoConfere(std::string_view numero) {
  int soma = 0;
  bool dobra = false;
  for (auto d = numero.rbegin(); d != numero.rend(); ++d, dobra = !dobra) {
    int n = (*d - '0') * (dobra ? 2 : 1);
    soma += n > 9 ? n - 9 : n;
  }
  return soma % 10 == 0;
}

void QZValidaPreparaCartaoProprietario(char*, char*, char* trilha, char*, char* resposta) {
  auto numero = Numero(trilha);
  resposta[0] = !numero.empty() && DigitoConfere(numero) ? '0' : '2';
}
void QZObtemCartaoProprietario(char* trilha, char*, char* resultado, char*, char* resposta) {
  auto numero = Numero(trilha).substr(0, kGusdrelResultado);
  std::memcpy(resultado, numero.data(), numero.size());
  resposta[0] = '0';
}
