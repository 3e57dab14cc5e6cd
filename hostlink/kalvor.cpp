// The C border of the library: thin functions, each a call into the part that does the work.
#include "hostlink/kalvor.h"

#include <cstdlib>
#include <utility>

#include "hostlink/cards.h"
#include "hostlink/definitions.h"
#include "hostlink/field_store.h"
#include "hostlink/fields.h"
#include "hostlink/link.h"
#include "hostlink/messages.h"
#include "hostlink/pos_files.h"
#include "hostlink/settings.h"
#include "hostlink/startup.h"
#include "platform/base/base.h"

using hostlink::fields, hostlink::receipts, hostlink::settlement;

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
template <class F>
static KalvorCode Started(const char* function, KalvorCode otherwise, F work) {
  return hostlink::IsStarted() ? Border(function, work) : otherwise;
}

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
KalvorCode KalvorListaCampos(std::uint16_t* ids, std::uint16_t* count) {
  return Border("KalvorListaCampos", [&]() -> int {
    if (!count || !hostlink::Fields()) return kBadCall;
    auto capacity = std::exchange(*count, 0);
    for (auto& [id, field] : hostlink::Fields()->fields)
      if (!field.isStatic && (*count)++ < capacity && ids) ids[*count - 1] = std::uint16_t(id);
    return *count <= capacity ? 0 : kTooSmall;
  });
}
KalvorCode KalvorIniciaCampos() {
  return Border("KalvorIniciaCampos", [] { return fields.Begin(), 0; });
}

// ---- the POS

KalvorCode KalvorLeArquivo(const char*) {
  return Started("KalvorLeArquivo", -1, [] { return hostlink::ReadRequest(false); });
}
KalvorCode KalvorLeArquivoEx(const char* options) {
  bool keep = options && std::string_view(options).find("Inicializa=0") != std::string_view::npos;
  return Started("KalvorLeArquivoEx", -1, [&] { return hostlink::ReadRequest(keep); });
}
KalvorCode KalvorGravaArquivo() { return Started("KalvorGravaArquivo", -5, hostlink::WriteAnswer); }
KalvorCode KalvorRespondida() { return Started("KalvorRespondida", kNotDelivered, hostlink::IsAnswered); }
KalvorCode KalvorReGravaArquivo() { return Started("KalvorReGravaArquivo", kNotDelivered, hostlink::WriteReprint); }

// ---- the host

KalvorCode KalvorEnviarMensagemEx(const TDescritorTransacao* t) {
  if (!t) return KalvorAguardarMensagemEx();
  return Started("KalvorEnviarMensagemEx", kNoLink, [&] { return hostlink::SendMessage(*t); });
}
KalvorCode KalvorAguardarMensagemEx() { return Started("KalvorAguardarMensagemEx", kNoLink, hostlink::PollReply); }
KalvorCode KalvorEnviarMensagem(const TDescritorTransacao* t) {
  auto result = t ? KalvorEnviarMensagemEx(t) : kBadCall;
  if (result == 0)
    while ((result = KalvorAguardarMensagemEx()) == -1) hostlink::Wait();
  return result;
}
KalvorCode KalvorPingTrivo() { return Started("KalvorPingTrivo", kNotDelivered, hostlink::OpenTerminal); }
KalvorCode KalvorForcaAberturaTerminal() { return std::min<KalvorCode>(KalvorPingTrivo(), 0); }
KalvorCode KalvorConfigura(const char* items) {
  return Started("KalvorConfigura", kBadCall, [&]() -> int {
    if (!items) return kBadCall;
    hostlink::KeepForOpening(items);
    return 0;
  });
}
void KalvorDefineEspera(void (*wait)()) { hostlink::UseWait(wait); }

// ---- what becomes of a sale

KalvorCode KalvorEnviarFinalizacao(KalvorCode confirm) {
  return Started("KalvorEnviarFinalizacao", kNotDelivered, [&] { return hostlink::Word(confirm != 0); });
}
KalvorCode KalvorEnviarFinalizacaoId(KalvorCode confirm) { return KalvorEnviarFinalizacao(confirm); }
KalvorCode KalvorEnviarFinalizacaoEx(KalvorCode confirm) {
  return Started("KalvorEnviarFinalizacaoEx", kNotDelivered,
      [&] { return settlement.Finish(confirm != 0, fields.Text(DORSEL_FINALIZACAO)); });
}
KalvorCode KalvorIniciaTransacao() {
  return Started("KalvorIniciaTransacao", kNotDelivered, [] { return settlement.DeliverOwed(); });
}
KalvorCode KalvorLimpaUltimaTrn() {
  return Started("KalvorLimpaUltimaTrn", kNotDelivered, [] {
    settlement.Forget();
    return 0;
  });
}
KalvorCode KalvorIniciaParte() { return Started("KalvorIniciaParte", kBadCall, hostlink::BeginPart); }
KalvorCode KalvorEncerraParte(KalvorCode part, KalvorCode confirm) {
  return Started("KalvorEncerraParte", kNotDelivered, [&] { return hostlink::EndPart(part, confirm != 0); });
}

// ---- the receipt

std::int32_t KalvorSetaViasCupomModulo(std::int32_t copies) {
  return hostlink::IsStarted() ? receipts.copies = copies : kBadCall;
}
KalvorCode KalvorSetaCupomNegada(KalvorCode on) {
  return Started("KalvorSetaCupomNegada", kBadCall, [&] {
    receipts.forRefusals = on != 0;
    return on;
  });
}
void KalvorAtribuiCamposCodRespTrivo(std::uint8_t code) { receipts.responseCode = code; }
void KalvorLimpaCamposCodRespTrivo() { receipts.responseCode = 255; }

// ---- start

KalvorCode KalvorInicializa(const char* configuration, KalvorCode mode) {
  return Border("KalvorInicializa", [&] { return hostlink::Start(configuration, mode != 0); });
}
KalvorCode KalvorReInicializa(const char* configuration, KalvorCode) {
  return Border("KalvorReInicializa", [&] { return hostlink::Restart(configuration); });
}
KalvorCode KalvorCapturaCodigoEmpresa() {
  return Started("KalvorCapturaCodigoEmpresa", kBadCall,
      [] { return std::strtoll(hostlink::settings.company.c_str(), nullptr, 10) > 0; });
}

// ---- cards, sold PINs and readers

void KalvorVerificaGravaBinCartao() {
  Border("KalvorVerificaGravaBinCartao", [] {
    hostlink::KeepCardPrefix(fields);
    return 0;
  });
}
KalvorCode KalvorGeraWorkingKeyPinJogos() {
  return Started("KalvorGeraWorkingKeyPinJogos", kBadCall, [] {
    hostlink::MakePinKey(fields);
    return 0;
  });
}
KalvorCode KalvorTrataPinCriptografado(std::uint16_t digits, const char* hex) {
  return Started(
      "KalvorTrataPinCriptografado", kBadCall, [&] { return hostlink::OpenSoldPin(fields, digits, OrEmpty(hex)); });
}
KalvorCode KalvorLeCodBarras(char* code, std::uint16_t* size, const char* port) {
  return Started("KalvorLeCodBarras", kBadCall, [&]() -> int {
    if (!code || !size || !port) return kBadCall;
    std::string read;
    int result = hostlink::ReadBarCode(port, read);
    if (result == 0 && !CopyOut(read, code, size)) return kTooSmall;
    return result == 0 ? int(read.size()) : result;
  });
}
KalvorCode KalvorQZSegurancaCapturaDadosPinpadObtemChave(const char* cnpj, const char* access, char* identity,
    std::uint16_t* identitySize, char* info, std::uint16_t* infoSize, char* key, std::uint16_t* keySize) {
  return Started("KalvorQZSegurancaCapturaDadosPinpadObtemChave", kBadCall, [&]() -> int {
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
  return Started("KalvorQZSegurancaCapturaDadosPinpadObtemDadoAberto", kBadCall, [&]() -> int {
    if (!clear || !clearSize) return kBadCall;
    std::string typed;
    int result =
        hostlink::OpenCapture(OrEmpty(cnpj), OrEmpty(access), OrEmpty(identity), OrEmpty(key), OrEmpty(capture), typed);
    if (result == 0 && !CopyOut(typed, clear, clearSize)) result = kTooSmall;
    hostlink::Wipe(typed);
    return result;
  });
}
