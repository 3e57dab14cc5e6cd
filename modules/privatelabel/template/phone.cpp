#include "modules/privatelabel/template/phone.h"

namespace privatelabel {

template <std::size_t kMinimo>
static bool AoMenos(const std::string& valor) {
  return valor.size() >= kMinimo;
}

TFrmTelefone_Trn::TFrmTelefone_Trn(int digitos)
    : edDDD(pnCaptura, {.campo = DORSEL_DDD, .rotulo = 582, .dica = 12, .maximo = 2, .regra = {AoMenos<2>, 247}}),
      edNumCelular(pnCaptura,
          {.campo = DORSEL_TELEFONE, .rotulo = 1115, .dica = 13, .maximo = digitos, .regra = {AoMenos<8>, 248}}) {
  edDDD.reabre = edNumCelular.reabre = false;
}

bool TFrmTelefone_Trn::GravaTelefoneComoCartao(const char* rede, TipoVenda tipo) {
  return Grava({{KALVOR_REDE_DESTINO, rede}, {KALVOR_TIPO_VENDA, tipo}, {KALVOR_DATA_VENCIMENTO_CARTAO, ""},
      {KALVOR_CARTAO, PreencherZerosEsquerda(edDDD.Valor() + edNumCelular.Valor(), 12)}});
}

}  // namespace privatelabel
