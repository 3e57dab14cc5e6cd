// Goods paid with a SmartNet card, which has a reader of its own.
#include <algorithm>

#include "modules/generic/services/services.h"

namespace generico {

constexpr unsigned kVersao = KALVOR_VERSAO_VALORES_RECARGA;

static Campos CamposSmartNet(const char* subfuncao) {
  return {{KALVOR_REDE_DESTINO, "154"}, {KALVOR_INDICADOR_TRANSACAO, "101"}, {KALVOR_SUBFUNCAO, subfuncao},
      {kVersao, "200"}};
}

constexpr TDescritorTransacao TrnObtemDadosHost{240, CONSULTA, TrnSubfuncao, {kVersao}};
constexpr TDescritorTransacao TrnIniciaPagamentoSmartNet{240, CONSULTA, TrnObtemDadosHost,
    {{DORSEL_VALOR_TOTAL, 4}, DORSEL_QTD_PRODUTOS, {"PRODX:", JUNTO}, {KALVOR_REPETIDOR, Tam(3)},
        {DORSEL_TIPO_CODIGO_PRODUTO, "T=", ','}, {DORSEL_PRODUTO_CODIGO, "idHost=", JUNTO}, {"<#>", JUNTO}, {"", ';'},
        ""}};
constexpr TDescritorTransacao TrnIniciaEstornoPagamentoSmartNet{
    240, CONSULTA, TrnObtemDadosHost, {{DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};

// ---- before a sale

struct TFrmObtemListaProdutoSmartNet : TFrmObtemListaProdutoF0 {
  TFrmObtemListaProdutoSmartNet() : TFrmObtemListaProdutoF0(CamposSmartNet("00")) {}
};
int FrmObtemListaProdutoSmartNet(Form* chamador) { return CriaExecutaForm<TFrmObtemListaProdutoSmartNet>(chamador); }

struct TFrmObtemDadosHost : TFrmServico_Cons {
  TFrmObtemDadosHost() : TFrmServico_Cons(TrnObtemDadosHost, 2076, 2077, 2078, CamposSmartNet("01")) {}
  void VerificaTrataRespostaConsulta() override {  // how many products a sale may have
    Grava(KALVOR_DADOS_CAPTURADOS, std::max(Numero(VerificaServico5String("PRODQ:"), 0), 1LL));
  }
};
bool RealizaObtemDadosHostSmartNet() { return Realiza_Consulta<TFrmObtemDadosHost>(); }

// ---- the sale and its cancellation: one message before the card, one after it

template <class Servico>
class TFrmSmartNet : public Servico {
 public:
  TFrmSmartNet(int titulo, const TDescritorTransacao& trn, const char* inicio, const char* fim)
      : Servico(Msg(titulo), trn, CamposSmartNet(inicio)), fim_(fim) {}
  int VerificaAutorizaTransacao() override {
    if (this->pDescritorTrn.flag != CONSULTA) {
      this->campos = CamposSmartNet(fim_);
      if (std::is_base_of_v<TFrmCnc_Trn, Servico>) this->pDescritorTrn.flag = CANCELAMENTO;
    }
    return Servico::VerificaAutorizaTransacao();
  }

 protected:
  void Estrada() override { this->EstradaSmartNet(); }

 private:
  const char* fim_;
};

struct TFrmVendaSmartNet : TFrmSmartNet<TFrmServico_Trn> {
  TFrmVendaSmartNet() : TFrmSmartNet(2075, TrnIniciaPagamentoSmartNet, "10", "11") {
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(NumeroDe(KALVOR_RESPOSTA_PERGUNTA_2));  // the products
  }
};
struct TFrmVendaSmartNet_Cnc : TFrmSmartNet<TFrmServico_Cnc> {
  TFrmVendaSmartNet_Cnc() : TFrmSmartNet(2072, TrnIniciaEstornoPagamentoSmartNet, "20", "21") { SemDocumento(6); }
};
int FrmVendaSmartNet(Form* chamador) { return CriaExecutaForm<TFrmVendaSmartNet>(chamador); }
int FrmVendaSmartNet_Cnc(Form* chamador) { return CriaExecutaForm<TFrmVendaSmartNet_Cnc>(chamador); }

}  // namespace generico
