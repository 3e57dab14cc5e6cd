// The queries for the catalogue: screens on which the operator only waits.
#include "modules/topup/ivro/ivro.h"

namespace ivro {
namespace {

constexpr TDescritorTransacao TrnConsulta{
    241, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO}};
constexpr TDescritorTransacao TrnConsultaServQ048{253, CONSULTA, {"9999", KALVOR_HORA_ADM, "1"}};

struct TFrmMod_ConsAut : TFrmMod_ConsAnotada {
  TFrmMod_ConsAut(int titulo, int aguarde, int falha, const TDescritorTransacao& trn = TrnConsulta)
      : TFrmMod_ConsAnotada(trn, titulo, aguarde, falha) {
    Limpa({KALVOR_DADOS_CAPTURADOS});
  }
};
struct TFrmMod_ConsConc : TFrmMod_ConsAut {
  TFrmMod_ConsConc() : TFrmMod_ConsAut(973, 974, 975) {}
};
struct TFrmMod_ConsConcV5 : TFrmMod_ConsAut {
  TFrmMod_ConsConcV5() : TFrmMod_ConsAut(2116, 974, 0) {}
};
struct TFrmConsServQ048 : TFrmMod_ConsAut {
  TFrmConsServQ048() : TFrmMod_ConsAut(2116, 974, 2155, TrnConsultaServQ048) {}
};

struct TFrmConsPin : TFrmMod_ConsAut {  // the host will encipher the PIN under the key that is made here
  using TFrmMod_ConsAut::TFrmMod_ConsAut;
  bool InicializaTransacaoConsulta() override { return KalvorGeraWorkingKeyPinJogos() == 0; }
};
struct TFrmConsAutPub : TFrmConsPin {
  TFrmConsAutPub() : TFrmConsPin(1699, 1700, 1701) {}
};
struct TFrmConsAutPinRec : TFrmConsPin {
  TFrmConsAutPinRec() : TFrmConsPin(1949, 1700, 1950) {}
};

void Pede(const std::string& rede, const std::string& grupo) {
  Grava({{KALVOR_REDE_DESTINO, rede}, {KALVOR_GRUPO_PAGAMENTO, grupo}});
}

}  // namespace

bool Realiza_Consulta_Concessionarias() {
  Pede("", "17");
  return Realiza_Consulta<TFrmMod_ConsConc>() || Nega(TextoDoHost(976));
}
bool Realiza_Consulta_Autorizadores_Publishers() {
  Pede("106", "201");
  return Realiza_Consulta<TFrmConsAutPub>() || Nega(TextoDoHost(1694));
}
bool Realiza_Consulta_Autorizadores_Pin_Recarga() {
  Pede("106", "151");
  return Realiza_Consulta<TFrmConsAutPinRec>() || Nega(TextoDoHost(1945));
}
bool Realiza_Consulta_Servico_Q048() { return Realiza_Consulta<TFrmConsServQ048>() || Nega(TextoDoHost(976)); }

bool Realiza_Consulta_ConcessionariasV5(const std::string& autorizador, const std::string& grupo) {
  Pede(autorizador, grupo);
  Realiza_Consulta<TFrmMod_ConsConcV5>();
  PresetaRecusa();  // the sale may go on with the old entries
  return NumeroDe(KALVOR_DADOS_CAPTURADOS, -1) == 0;
}

}  // namespace ivro
