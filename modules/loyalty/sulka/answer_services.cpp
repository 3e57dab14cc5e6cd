// The records of the host's replies, which go on to the POS; and the query that fetches nothing else.
#include "modules/loyalty/sulka/sulka.h"

namespace sulka {

enum Forma { kComoVem, kQuantia };
struct Pedaco {
  int tipo;
  std::size_t de, ate;
  Forma forma;
  unsigned campo;
};
constexpr Pedaco kServicoA[] = {
    {1, 1, 2, kComoVem, DORSEL_TIPO_REGISTRO_1},
    {1, 3, 14, kQuantia, DORSEL_VALOR_CARTAO},
    {1, 15, 26, kQuantia, DORSEL_VALOR_ENTRADA_CHEQUE},
    {1, 27, 38, kQuantia, DORSEL_VALOR_PONTOS},
    {1, 39, 60, kComoVem, DORSEL_CODIGO_CONSULTA},
    {2, 1, 2, kComoVem, DORSEL_TIPO_REGISTRO_2},
    {2, 3, 14, kQuantia, DORSEL_VALOR_ENTRADA_ADM},
    {2, 15, 26, kQuantia, DORSEL_RECEITA_BRUTA},
    {2, 27, 38, kQuantia, DORSEL_VALOR_OUTRAS_ENTIDADES},
    {2, 39, 60, kComoVem, DORSEL_CODIGO_AUTORIZACAO_GENERICA},
    {3, 1, 2, kComoVem, DORSEL_TIPO_REGISTRO_3},
    {3, 15, 26, kQuantia, DORSEL_VALOR_RECARGA},
    {5, 3, 3, kComoVem, DORSEL_DADOS_ADICIONAIS},
    {5, 6, 14, kComoVem, DORSEL_NUM_DOCUMENTO},
};

static void GravaTexto(unsigned campo, const std::string& texto) {
  if (!texto.empty()) Grava(campo, texto);
}
static void GravaQuantia(unsigned campo, const std::string& doze) {  // a record that ends within it gives no amount
  if (doze.size() == 12 && Numero(doze, 0) == Numero(doze, 1)) Grava(campo, Numero(doze, 0));
}

static void GravaDadosServicoA(long long tipo, const std::string& registro) {
  for (auto& p : kServicoA)
    if (p.tipo == tipo) (p.forma == kQuantia ? GravaQuantia : GravaTexto)(p.campo, Trecho(registro, p.de, p.ate));
  if (tipo == 5) GravaTexto(DORSEL_COD_AUTORIZACAO_PBM, Trim(Trecho(registro, 5, 15)) + Trecho(registro, 3, 3));
}
void TrataServicoA() {
  for (int i = 0, n = int(std::min(NumeroDe(KALVOR_QTD_SERVICO_A), 1024LL)); i < n; ++i) {
    auto registro = LeCampo(KALVOR_SERVICO_A_DADOS, i);
    GravaDadosServicoA(Numero(Trecho(registro, 1, 2), 0), registro);
  }
}

void TrataServicoszinho() {
  if (LeCampo(KALVOR_QTD_SERVICO_V9).empty()) return;
  auto saldos = LeCampo(KALVOR_SERVICO_V9);
  GravaQuantia(DORSEL_SALDO, Trecho(saldos, 1, 12));
  GravaQuantia(DORSEL_SALDO_2, Trecho(saldos, 13, 24));
}

// ---- the parameters

constexpr TDescritorTransacao TrnConsultaParametros{240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "0"}};

struct TFrmMod_ConsPar : TFrmMod_Cons {
  TFrmMod_ConsPar() : TFrmMod_Cons(TrnConsultaParametros, 1149, 1150, 1154) { aceita1 = true; }
  bool InicializaTransacaoConsulta() override { return Grava({{DORSEL_OPERACAO, "0"}, {KALVOR_REDE_DESTINO, kRede}}); }
  void VerificaTrataRespostaConsulta() override {
    TrataServicoA();
    Encerra();
  }
};
void Realiza_Consulta_Parametros() {
  if (!Realiza_Consulta<TFrmMod_ConsPar>()) NegaPedido(TextoDoHost(1155));
}

}  // namespace sulka
