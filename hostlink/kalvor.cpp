// The C border of the library: thin functions, each a call into the part that does the work.
#include "hostlink/kalvor.h"

#include "common/base/base.h"
#include "hostlink/field_store.h"

using hostlink::fields;

FILE_VERSION("1.0.0.0")

constexpr KalvorCode kBadCall = -200, kTooSmall = -105, kNoLink = -300, kNotDelivered = -402;

// ---- fields

KalvorCode KalvorGravaCampo(std::uint16_t id, std::uint16_t occurrence, const void* value, std::uint16_t size) {
  return Border("KalvorGravaCampo", [&]() -> int {
    if (!value) return kBadCall;
    return fields.Write(id, occurrence, {static_cast<const char*>(value), size});
  });
}
KalvorCode KalvorLeCampo(std::uint16_t id, std::uint16_t occurrence, void* value, std::uint16_t* size) {
  return Border("KalvorLeCampo", [&]() -> int {
    if (!value || !size) return kBadCall;
    std::string_view found;
    int result = fields.Read(id, occurrence, found);
    auto capacity = *size;
    *size = std::uint16_t(found.size() + (found.size() >= capacity));
    if (found.size() >= capacity) return kTooSmall;
    *std::copy(found.begin(), found.end(), static_cast<char*>(value)) = 0;
    return result;
  });
}
KalvorCode KalvorLimpaCampo(std::uint16_t id) {
  return Border("KalvorLimpaCampo", [&] { return fields.Clear(id); });
}

// ---- the POS

KalvorCode KalvorLeArquivo(const char*) { return -1; }
KalvorCode KalvorLeArquivoEx(const char*) { return -1; }
KalvorCode KalvorGravaArquivo() { return -5; }
KalvorCode KalvorRespondida() { return 1; }
KalvorCode KalvorReGravaArquivo() { return kNotDelivered; }

// ---- the host

KalvorCode KalvorEnviarMensagem(const TDescritorTransacao*) { return kNoLink; }
KalvorCode KalvorEnviarMensagemEx(const TDescritorTransacao*) { return kNoLink; }
KalvorCode KalvorAguardarMensagemEx() { return kNoLink; }
KalvorCode KalvorPingTrivo() { return kNotDelivered; }
KalvorCode KalvorForcaAberturaTerminal() { return kNotDelivered; }
KalvorCode KalvorConfigura(const char*) { return kBadCall; }
void KalvorDefineEspera(void (*)()) {}

// ---- what becomes of a sale

KalvorCode KalvorEnviarFinalizacao(KalvorCode) { return kNotDelivered; }
KalvorCode KalvorEnviarFinalizacaoId(KalvorCode) { return kNotDelivered; }
KalvorCode KalvorEnviarFinalizacaoEx(KalvorCode) { return -101; }
KalvorCode KalvorIniciaTransacao() { return kNotDelivered; }
KalvorCode KalvorLimpaUltimaTrn() { return kNotDelivered; }
KalvorCode KalvorIniciaParte() { return kBadCall; }
KalvorCode KalvorEncerraParte(KalvorCode, KalvorCode) { return kNotDelivered; }

// ---- the receipt

std::int32_t KalvorSetaViasCupomModulo(std::int32_t) { return kBadCall; }
KalvorCode KalvorSetaCupomNegada(KalvorCode) { return kBadCall; }
void KalvorAtribuiCamposCodRespTrivo(std::uint8_t) {}
void KalvorLimpaCamposCodRespTrivo() {}

// ---- start

KalvorCode KalvorInicializa(const char*, KalvorCode) { return -1; }
KalvorCode KalvorReInicializa(const char*, KalvorCode) { return -1; }
KalvorCode KalvorCapturaCodigoEmpresa() { return 0; }

// ---- cards, sold PINs and readers

void KalvorVerificaGravaBinCartao() {}
KalvorCode KalvorGeraWorkingKeyPinJogos() { return kBadCall; }
KalvorCode KalvorTrataPinCriptografado(std::uint16_t, const char*) { return -1; }
KalvorCode KalvorLeCodBarras(char*, std::uint16_t*, const char*) { return 0; }
KalvorCode KalvorQZSegurancaCapturaDadosPinpadObtemChave(
    const char*, const char*, char*, std::uint16_t*, char*, std::uint16_t*, char*, std::uint16_t*) {
  return -1;
}
KalvorCode KalvorQZSegurancaCapturaDadosPinpadObtemDadoAberto(
    const char*, const char*, const char*, const char*, const char*, char*, std::uint16_t*) {
  return -1;
}
