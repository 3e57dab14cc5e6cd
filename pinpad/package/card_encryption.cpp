// Card data leave the shop enciphered by the pinpad, under the key that the host sent for them.
#include "common/requests.h"
#include "pinpad/package/host_records.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"

using namespace pinpad;

namespace {
struct Dados {
  Secret trilha1, trilha2, numero;
};
struct Cifrado {
  int status;  // -1: the host sent no key
  Secret texto;
  explicit operator bool() const { return status == kDone && !texto.empty(); }
};
}  // namespace

static Cifrado Cifra(const Dados& d) {
  auto chave = ObtemServico6_Q023();
  if (!chave) return {-1, {}};
  auto* h = state.hPinEmv;
  Opened(h);
  PPBuffer<256> saida;
  const char *trilha1 = d.trilha1.c_str(), *trilha2 = d.trilha2.c_str(), *numero = d.numero.c_str();
  int status = chave.q023.empty()
                   ? quelvo.PPCriptografaTrilhas(h, Input(chave.servico6), trilha1, trilha2, numero, &saida)
                   : quelvo.PPCriptografaTrilhasQ023(h, Input(chave.q023), trilha1, trilha2, numero, &saida);
  return {status, Secret(Text(saida))};
}
static Secret NumeroCifrado(const Secret& texto) { return Secret(CopiaSubStringDelimitador(texto, "NUMCRP:", ";")); }

// ---- the card of the sale

static Dados CartaoDaVenda() {
  Dados d;
  if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) != "1") {
    d.numero = LeSegredo(KALVOR_CARTAO, MAX_TAM_CARTAO);
    return d;
  }
  d.trilha1 = LeSegredo(KALVOR_TRILHA_1, 128);
  d.trilha2 = LeSegredo(KALVOR_TRILHA_2, 140);
  if (d.trilha2.starts_with("CMT:")) d.trilha2.erase(0, 4);
  if (TipoDeVenda() == kVendaCredito && NumeroDe(KALVOR_FUNCAO) == kPedidoCancela) {
    GravaAudit(0, "Modulo Pinpad.bpl : CriptografaTrilhasGenerica - Enviou NUMCRP para CNC CREDITO");
    d.numero = FormataPanCartao(d.trilha2);
    d.numero.resize(std::min<std::size_t>(d.numero.size(), 18));
  }
  return d;
}

int CriptografaTrilhas(std::string& dados) {
  dados.clear();
  return Audited("CriptografaTrilhas", [&] {
    if (!state.hPinEmv) return 0;
    auto cifrado = Cifra(CartaoDaVenda());
    dados = cifrado.texto;
    return cifrado.status;
  });
}
int CriptografaTrilhasEx() {
  return Audited("CriptografaTrilhasEx", [] {
    if (!state.hPinEmv) return 0;
    auto cifrado = Cifra(CartaoDaVenda());
    if (cifrado.status != -1) GravaSegredo(KALVOR_TRILHAS_CRIPTOGRAFADAS, cifrado ? cifrado.texto : "");
    return cifrado.status;
  });
}

// ---- the document of a booklet

int CriptografaTrilhaPagamentoCarne() {
  return Audited("CriptografaTrilhaPagamentoCarne", [] {
    if (!state.hPinEmv) return 0;
    auto documento = LeSegredo(KALVOR_DOCUMENTO_CARNE, 64);
    auto cifrado = Cifra({{}, {}, documento});
    if (cifrado.status == -1) return -1;
    auto numero = NumeroCifrado(cifrado.texto);
    // The pinpad takes whole bytes and fills an odd document up.
    if (documento.size() % 2 && numero.size() > documento.size() && numero.ends_with('F')) numero.pop_back();
    GravaSegredo(KALVOR_DOCUMENTO_CARNE_CIFRADO, cifrado ? numero : "");
    return cifrado.status;
  });
}

// ---- card numbers that the host names

static bool CifraLista() {
  Grava(KALVOR_BLCRP, "");
  auto lista = VerificaServico5String("BLCRP:");
  if (lista.empty()) return true;
  std::string cifrados;
  for (auto& item : Separa(lista, ",")) {
    Secret numero(Trim(item));
    if (numero.size() != 16) {
      GravaAudit(0, "Modulo Pinpad.bpl : Tamanho do Pan diferente de 16");
      return false;
    }
    auto cifrado = Cifra({{}, {}, numero});
    if (!cifrado) {
      GravaAudit(0, "Modulo Pinpad.bpl : Erro ao criptografar pan TrataCriptofrafiaDadosBLCRP");
      return false;
    }
    cifrados += (cifrados.empty() ? "BLCRP:" : ",") + NumeroCifrado(cifrado.texto);
  }
  return Grava(KALVOR_BLCRP, cifrados);
}
bool CriptografaDadosPrefixoBLCRP() {
  return Audited("CriptografaDadosPrefixoBLCRP", [] { return CifraLista(); }) == 1;
}
