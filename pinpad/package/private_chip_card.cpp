#include "pinpad/package/private_chip_card.h"

#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"
#include "pinpad/package/string_library.h"

namespace pinpad {

// ---- what the cards understand

struct Comando {
  const char *apdu, *esperado;
  int valor = 0;  // what the answer is: the first or the second value
};
struct Lista {
  const char* atr;  // in the card's answer to reset
  Comando comandos[5];
};
struct ProgramaPrivado {
  const char* rotina;  // in the audit
  std::size_t tamanhoSegundo;
  Lista listas[5];
};

const ProgramaPrivado kQualidadeICI{"ObtemTrilhaCartaoQualidade", 8,
    {{"6101", {{"C0A40000020002", "61"}, {"C0B0000006", "9000", 1}, {"C0A40000024114", "61"}, {"C0A40000021400", "61"},
                  {"C0B2010410", "9000", 2}}},
        {"9D08",
            {{"F0CA000008", "9000", 1}, {"C0A40000024114", "61"}, {"C0A40000021400", "61"}, {"C0B2010410", "9000", 2}}},
        {"5332", {{"80F6000008", "9000", 1}, {"00A4000C021400", "9000"}, {"00B2010410", "9000", 2}}},
        {"1080", {{"00B6004808", "9000", 1}, {"00B6004010", "9000", 2}}},
        {"0064", {{"00B6004808", "9000", 1}, {"00B6004010", "9000", 2}}}}};
const ProgramaPrivado kConsignum{
    "ObtemTrilhaCartaoConsignum", 16, {{"", {{"00B6001008", "9000", 1}, {"00B6004008", "9000", 2}}}}};

// ---- the conversation

namespace {
class Chip {
 public:
  Chip(const ProgramaPrivado& programa, PPHandle* h) : programa_(programa), h_(h) {}

  int Le(Secret& cartao) {
    Secret atr;
    if (int status = Liga(atr)) return status;
    struct Desliga {
      Chip& chip;
      ~Desliga() {
        Secret resposta;
        if (int status = chip.Envia("00000", resposta)) chip.Audita(Formata("Desliga chip (Erro) %d", {status}));
      }
    } desliga{*this};
    for (auto& lista : programa_.listas)
      if (lista.atr && atr.find(lista.atr) != atr.npos) return Conversa(lista, cartao);
    Audita("ATR Desconhecido - " + atr);
    return kCartaoInvalido;
  }
  void Audita(const std::string& texto) const { GravaAudit(0, std::string(programa_.rotina) + " - " + texto); }

 private:
  int Envia(const std::string& comando, Secret& resposta) const {
    PPBuffer<1000> saida;
    int status = quelvo.PPInsereChipDireto(h_, comando.c_str(), &saida);
    resposta = Secret(std::string(Text(saida)));
    return status;
  }
  int Liga(Secret& atr) const {
    int status = Envia("01000", atr);
    if (status != 0) Audita(Formata("Liga chip (Erro) %d", {status}));
    return status;
  }

  int Conversa(const Lista& lista, Secret& cartao) const {
    Secret valores[2];
    for (auto& comando : lista.comandos) {
      if (!comando.apdu) break;
      Secret dados;
      if (int status = Pergunta(comando, dados)) return status;
      if (comando.valor) valores[comando.valor - 1] = std::move(dados);
    }
    auto &numero = valores[0], &sistema = valores[1];
    if (numero.empty() || sistema.empty()) {
      Audita(!numero.empty() ? "Id sistema nulo" : sistema.empty() ? "Campos nulos" : "Numero chip nulo");
      return kEventoInesperado;
    }
    numero.resize(16, '0');
    cartao.reserve(32);  // or growing would leave a copy behind
    cartao.assign(numero).append(sistema, 0, programa_.tamanhoSegundo);
    return 0;
  }
  // The answer: three digits of length, the data, two status bytes
  int Pergunta(const Comando& comando, Secret& dados) const {
    constexpr std::size_t kTamanho = 3, kStatus = 4;
    std::string apdu = comando.apdu;
    Secret resposta;
    if (int status = Envia("02" + PreencherZerosEsquerda(std::to_string(apdu.size() / 2), 3) + apdu, resposta)) {
      Audita(Formata("(Erro no envio do comando) - %s - Sts:%d", {apdu, status}));
      return status;
    }
    auto bytes = Numero(Trecho(resposta, 1, kTamanho), 0);
    if (bytes < 2 || resposta.size() != kTamanho + 2 * std::size_t(bytes)) {
      Audita(Formata("Resposta invalida - %d caracteres", {resposta.size()}));
      return kCartaoRuim;
    }
    std::string esperado = comando.esperado, recebido = resposta.substr(resposta.size() - kStatus, esperado.size());
    if (UpperCase(recebido) != esperado) {
      GravaAudit(
          0, Formata("Codigo de retorno do chip divergente - Esperado: %s - Recebido: %s", {esperado, recebido}));
      return kCartaoRuim;
    }
    dados = Secret(resposta.substr(kTamanho, resposta.size() - kTamanho - kStatus));
    return 0;
  }

  const ProgramaPrivado& programa_;
  PPHandle* const h_;
};
}  // namespace

int ChecaEvento(PPHandle* h, const char* quais, Secret& evento) {
  evento.clear();
  if (!quelvo.PPIniciaObtemEvento || !quelvo.PPObtemEvento) {
    GravaAudit(0, "ChecaEvento - Funções Nulas"_w);
    return kSemFuncoes;
  }
  PPBuffer<256> saida;
  auto fim = Run({.name = "ChecaEvento",
      .pinpad = h,
      .start = [&] { return quelvo.PPIniciaObtemEvento(h, quais); },
      .poll = [&] { return quelvo.PPObtemEvento(h, &saida); },
      .cancelKeyIsAnswer = true});
  evento = Secret(std::string(Text(saida)));
  return fim.end == Outcome::kStopped ? int(kCancelled) : fim.status;
}

static int EsperaCartao(const Chip& chip, PPHandle* h) {
  Secret evento;
  if (int status = ChecaEvento(h, "101", evento)) {
    chip.Audita(Formata("ChecaEvento (Erro) - %d", {status}));
    return status;
  }
  if (evento.starts_with("0")) return evento.substr(1, 2) == "13" ? int(kCancelled) : 0;
  if (evento.starts_with("21")) return 0;
  bool deChip = evento.starts_with("2");
  chip.Audita(
      Formata(deChip ? "Cartao com chip nao inserido - %d caracteres" : "Recebeu evento inesperado - %d caracteres",
          {evento.size()}));
  return deChip ? kSemChip : kEventoInesperado;
}

int ObtemTrilha(const ProgramaPrivado& programa, PPHandle* h, Secret& cartao) {
  Chip chip(programa, h);
  ExibeMsgPinpad(Msg(1864));
  int status = EsperaCartao(chip, h);
  if (status == 0) status = chip.Le(cartao);
  ExibeMsgPinpad();
  return status;
}

void CalculaPanParaSenha() {
  constexpr std::size_t kDigitos = 12;
  Secret digitos = funcoes_string::StrSoNumero(LeSegredo(KALVOR_CARTAO, 40)),
         pan("0000");  // no issuer's cards begin so
  pan.reserve(16);
  pan.append(digitos, 0, kDigitos).resize(16, '0');
  GravaSegredo(KALVOR_CARTAO_IDENTIFICACAO, pan);
}

}  // namespace pinpad
