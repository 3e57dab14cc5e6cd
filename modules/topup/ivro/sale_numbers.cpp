// The numbers under which the host has booked the top-up and its payment. They come in service H or, without one, in
// service A.
#include "modules/topup/ivro/ivro.h"

namespace ivro {
namespace {

constexpr std::size_t kTamanhoH = 86, kAusente = 999;
struct Coluna {
  std::string TDadosRecarga::*dado;
  std::size_t emH, emA, tamanho;
  bool daRecarga = true;  // after a card sale it is the top-up's again
};
constexpr Coluna kColunas[] = {{&TDadosRecarga::codigo, 0, 85, 2, false}, {&TDadosRecarga::data, 2, 87, 4},
    {&TDadosRecarga::hora, 6, 91, 6}, {&TDadosRecarga::documento, 12, 97, 9},
    {&TDadosRecarga::item15, 21, 106, 15, false}, {&TDadosRecarga::item6, 36, kAusente, 6},
    {&TDadosRecarga::identificacao, 61, 146, 16}, {&TDadosRecarga::referencia, 77, 162, 6},
    {&TDadosRecarga::rede, 83, 168, 2}};

struct Resposta : TDadosRecarga {  // the last one
  std::string ServH, BLOCO_A;
  bool bVeioServicoH;

  Resposta() {
    KalvorLeCampoMaxLen(KALVOR_SERVICO_V, 0, ServH, kTamanhoH);
    KalvorLeCampoMaxLen(KALVOR_SERVICO_A_DADOS, 0, BLOCO_A, 175);
    bVeioServicoH = ServH.size() >= kTamanhoH - 1;  // a shorter record there is only the host's result
    auto& registro = bVeioServicoH ? ServH : BLOCO_A;
    for (auto& coluna : kColunas) {
      auto de = bVeioServicoH ? coluna.emH : coluna.emA;
      if (de + coluna.tamanho <= registro.size())
        this->*coluna.dado = RemoveFormato(registro.substr(de, coluna.tamanho).c_str());
    }
    if (!bVeioServicoH) ServH.clear();
    ServH.resize(kTamanhoH, ' ');
  }
  void GravaServicoH(const TDadosRecarga& dados, bool soDaRecarga) {
    for (auto& coluna : kColunas)
      if (auto& dado = dados.*coluna.dado; !dado.empty() && (coluna.daRecarga || !soDaRecarga))
        ServH.replace(coluna.emH, coluna.tamanho, Padr(dado, int(coluna.tamanho)));
    Grava(KALVOR_SERVICO_V, ServH);
    if (!bVeioServicoH) Grava(KALVOR_SERVICO_H_GERADO, "1");
  }
};

void GravaOsQueVieram(
    std::initializer_list<std::pair<unsigned, std::string>> campos) {  // the host may name them itself
  for (auto& [campo, valor] : campos)
    if (!valor.empty()) Grava(campo, valor);
  Grava({{DORSEL_CODIGO_TRANSACAO, "241"}, {KALVOR_CODIGO_TRANSACAO, "241"}});
}

}  // namespace

void TrataRespostaRecarga() {
  Resposta r;
  Estado<TIvroMain>().DadosRecarga = r;
  GravaOsQueVieram({{DORSEL_IDENTIFICACAO_RECARGA, r.identificacao}, {DORSEL_CODIGO_REDE, r.rede},
      {DORSEL_NUM_DOCUMENTO, r.documento}, {DORSEL_HORA, r.hora}});
  if (r.bVeioServicoH || r.BLOCO_A.empty()) return;
  if (auto diaMes = Trecho(r.data, 3, 4) + Trecho(r.data, 1, 2); !diaMes.empty())
    Grava({{DORSEL_DATA_HORA_TRANSACAO, diaMes + r.hora}, {DORSEL_DATA_TRANSACAO, DataComAno(diaMes)}});
  r.GravaServicoH(r, false);
}

void TrataRespostaPagamento(const PagamentoTEF::Transacao& cartao) {
  Resposta r;
  GravaOsQueVieram({{DORSEL_DOCUMENTO_PAGAMENTO, r.documento.empty() ? cartao.documento : r.documento},
      {DORSEL_DADOS_PAGAMENTO_1, r.referencia}, {DORSEL_DADOS_PAGAMENTO_2, r.item6},
      {DORSEL_DADOS_PAGAMENTO_3, r.identificacao},
      {DORSEL_DADOS_PAGAMENTO_4, r.rede.empty() ? cartao.codigoRede : r.rede},
      {DORSEL_DADOS_PAGAMENTO_5, LeCampo(DORSEL_BIN)}});
  r.GravaServicoH(Estado<TIvroMain>().DadosRecarga, true);
}

}  // namespace ivro
