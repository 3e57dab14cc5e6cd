// Typed on the pinpad for the POS, which gets it enciphered: the PIN of a card of its own programme, and a code of two
// digits.
#include "pinpad/package/fictitious_card.h"
#include "pinpad/package/keypad_field.h"
#include "pinpad/package/pinpad.h"

using namespace pinpad;

// The POS scrambles in the same way. It hides from a glance and protects nothing.
static Secret Decodifica(Secret texto) {
  constexpr std::uint8_t k1 = 0x3D, k2 = 0x17, k3 = 0xA6, k4 = 0x5B;
  std::uint8_t elo = 0;
  for (char& c : texto) {
    auto lido = std::uint8_t(c);
    c = char(std::uint8_t(lido - (elo ^ k1) - k2) ^ k3);
    elo = std::uint8_t(lido + k4);
  }
  return texto;
}

static int Responde(const Secret& cifrado) {
  GravaSegredo(DORSEL_DADO_CIFRADO, cifrado);
  Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, Msg(1894)}});
  return 0;
}

int LerSenhaProprietaria(const std::string& titulo) {
  return Transacao("LerSenhaProprietaria", [&] {
    constexpr std::size_t kMenor = 40, kTamanho = 64;
    Secret chaves(Trim(LeSegredo(DORSEL_CHAVE_CAPTURA_PINPAD)));
    if (chaves.size() < kMenor) {
      PresetaRecusa(1893);
      return -1;
    }
    auto bytes = Decodifica(ConvZonadoBinario(chaves.substr(0, kTamanho)));
    Secret numero = ConvBinarioZonado(Trecho(bytes, 5, 11)), chave = ConvBinarioZonado(Trecho(bytes, 13, 19));
    CartaoFicticio cartao(numero, Secret("50" + chave + "QZ"));
    if (int status = AnalisaDadosCartao()) return status;
    if (int status = LerSenha(titulo)) return status;
    auto bloco = LeSegredo(KALVOR_BLOCO_SENHA, 16);
    return bloco.empty() ? -1 : Responde(bloco);
  });
}

int LerCodigo2DigitosPinpadCriptografado() {
  return Transacao("LerCodigo2DigitosPinpadCriptografado", [] {
    constexpr int kCurto = -2;
    Secret chave = IniFile("ClienteTrn.ini").Text("Pinpad", "ChaveCodigo", "739152846093715824EB");
    CartaoFicticio cartao("8107942635581730", chave);  // the POS opens the code with this number
    if (int status = AnalisaDadosCartao()) return status;
    if (int status = ObtemCampo({Msg(1895), Msg(1896), Msg(1897), 2, 2})) return status;
    Secret codigo = Trecho(LeSegredo(KALVOR_DIGITADO_NO_PINPAD), 13, 16);
    return codigo.empty() ? kCurto : Responde(codigo);
  });
}
