// In the place of the updater's library: an update is ready at once, and goes ahead when it is accepted.
#include <cstring>

static int accepted = 0;

extern "C" {
int ConfiguraAtualizador(const char* pasta, const char* terminal, const char* empresa, const char*,
    void (*callback)(unsigned char, const char*)) {
  bool good = std::strlen(pasta) > 1 && std::strlen(terminal) == 8 && std::strlen(empresa) == 15;
  callback(1, "");
  return good ? 0 : 1;
}
void RespondeAtualizacao(int aceita, const char* comando) { accepted = aceita && *comando; }
int ObtemConfirmacaoAtualizacao() { return accepted; }
}
