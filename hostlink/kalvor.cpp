// The C border of the library: thin functions, each a call into the part that does the work.
#include "hostlink/kalvor.h"

#include "common/base/base.h"
#include "hostlink/cards.h"
#include "hostlink/field_store.h"

using hostlink::fields;

FILE_VERSION("1.0.0.0")

constexpr KalvorCode kBadCall = -200, kTooSmall = -105, kNoLink = -300, kNotDelivered = -402;

// What fits with its closing zero byte is copied; `size` becomes its length, or the capacity that is needed.
static bool CopyOut(std::string_view text, void* to, std::uint16_t* size) {
  bool fits = text.size() < *size;
  *size = std::uint16_t(text.size() + !fits);
  if (fits) *std::copy(text.begin(), text.end(), static_cast<char*>(to)) = 0;
  return fits;
}
static std::string_view OrEmpty(const char* text) { return text ? text : ""; }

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
    if (!CopyOut(found, value, size)) return kTooSmall;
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

void KalvorVerificaGravaBinCartao() {
  Border("KalvorVerificaGravaBinCartao", [] {
    hostlink::KeepCardPrefix(fields);
    return 0;
  });
}
KalvorCode KalvorGeraWorkingKeyPinJogos() {
  return Border("KalvorGeraWorkingKeyPinJogos", [] {
    hostlink::MakePinKey(fields);
    return 0;
  });
}
KalvorCode KalvorTrataPinCriptografado(std::uint16_t digits, const char* hex) {
  return Border("KalvorTrataPinCriptografado", [&] { return hostlink::OpenSoldPin(fields, digits, OrEmpty(hex)); });
}
KalvorCode KalvorLeCodBarras(char* code, std::uint16_t* size, const char* port) {
  return Border("KalvorLeCodBarras", [&]() -> int {
    if (!code || !size || !port) return kBadCall;
    std::string read;
    int result = hostlink::ReadBarCode(port, read);
    if (result == 0 && !CopyOut(read, code, size)) return kTooSmall;
    return result == 0 ? int(read.size()) : result;
  });
}
KalvorCode KalvorQZSegurancaCapturaDadosPinpadObtemChave(const char* cnpj, const char* access, char* identity,
    std::uint16_t* identitySize, char* info, std::uint16_t* infoSize, char* key, std::uint16_t* keySize) {
  return Border("KalvorQZSegurancaCapturaDadosPinpadObtemChave", [&]() -> int {
    if (!identity || !identitySize || !info || !infoSize || !key || !keySize) return kBadCall;
    auto capture = hostlink::BeginCapture(OrEmpty(cnpj), OrEmpty(access));
    if (!capture) return -1;
    bool fits = CopyOut(capture->identity, identity, identitySize);
    fits = CopyOut(capture->info, info, infoSize) && fits;
    return CopyOut(capture->key, key, keySize) && fits ? 0 : kTooSmall;
  });
}
KalvorCode KalvorQZSegurancaCapturaDadosPinpadObtemDadoAberto(const char* cnpj, const char* access,
    const char* identity, const char* key, const char* capture, char* clear, std::uint16_t* clearSize) {
  return Border("KalvorQZSegurancaCapturaDadosPinpadObtemDadoAberto", [&]() -> int {
    if (!clear || !clearSize) return kBadCall;
    std::string typed;
    int result =
        hostlink::OpenCapture(OrEmpty(cnpj), OrEmpty(access), OrEmpty(identity), OrEmpty(key), OrEmpty(capture), typed);
    if (result == 0 && !CopyOut(typed, clear, clearSize)) result = kTooSmall;
    hostlink::Wipe(typed);
    return result;
  });
}
