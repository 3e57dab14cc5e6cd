// A reader that sells by itself. A buffer begins with the ten characters of its NID; what follows may name the way in
// which the sale ends: "RECUSA", "CAI" when the answer is lost and only the reader knows of the sale, or "NADA" when it
// has sold nothing and does not say so.
#include "platform/card_readers/jostrel.h"

#include <algorithm>
#include <cstring>
#include <string>

static constexpr int kVersao = 200, kTamanhoNid = 10, kRecusada = 5;
static std::string ultima;

static int Copia(const std::string& de, char* para, int maximo) {
  int n = std::min(int(de.size()), maximo);
  std::memcpy(para, de.data(), std::size_t(n));
  return n;
}

int SmartNetCriaHandle(const char* porta, int) { return porta && *porta && std::strcmp(porta, "0") != 0; }
int SmartNetDestroiHandle(int) { return 0; }
int SmartNetObtemVersaoLeitora(int) { return kVersao; }
int SmartNetObtemCampo(int, const char* buffer, int tamanho, int campo, char* valor, int maximo) {
  if (campo != 2 || tamanho < kTamanhoNid) return -1;
  Copia(std::string(buffer, kTamanhoNid), valor, maximo);
  return 0;
}
int SmartNetEnviaRecebeVenda(int, const char* buffer, int tamanho, char* saida, int maximo, int* tamanhoSaida) {
  std::string pedido(buffer, std::size_t(tamanho));
  *tamanhoSaida = 0;
  if (pedido.find("RECUSA") != pedido.npos) return kRecusada;
  if (pedido.find("NADA") != pedido.npos) return 0;
  ultima = pedido.substr(0, kTamanhoNid) + "VENDA";
  if (pedido.find("CAI") == pedido.npos) *tamanhoSaida = Copia(ultima, saida, maximo);
  return 0;
}
int SmartNetObtemDadosUltimaTransacao(int, const char*, int, char* saida, int maximo, int* tamanhoSaida, int) {
  *tamanhoSaida = Copia(ultima, saida, maximo);
  return 0;
}
