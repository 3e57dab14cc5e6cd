#include "pinpad/package/pinpad_tables.h"

#include <algorithm>

#include "pinpad/package/card_form.h"
#include "pinpad/package/card_support.h"
#include "pinpad/package/host_records.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/state.h"

int AtualizaServicoR01_12() {
  using namespace pinpad;
  return Audited("AtualizaServicoR01_12", [] {
    constexpr int kVersoesDeTabela = 1002;
    return state.hPinEmv ? quelvo.PPGravaCampo(state.hPinEmv, kVersoesDeTabela, ProcuraServicoR01_R12().c_str()) : 0;
  });
}

namespace pinpad {

// ---- what the host has newer: for each network its applications, its public keys, its revoked certificates

static constexpr TDescritorTransacao TrnObtemTabelaEmv{0, CONSULTA,
    {{KALVOR_REDE_DESTINO, JUNTO}, KALVOR_TABELA_EMV_TIPO, KALVOR_TABELA_EMV_INDICE, KALVOR_TABELA_EMV_QTD,
        {KALVOR_SUPORTA_MULTIPLOS_AIDS, "MAID:"}, {KALVOR_SUPORTA_CONTACTLESS, "CTLS:"}}};

namespace {
class Carga {
 public:
  explicit Carga(PPHandle* h) : h_(h) {}

  // 0 only when all of it came: what the pinpad held before stays otherwise.
  int Carrega() {
    if (!Desatualizadas()) return -1;
    if (!redes_.empty()) {
      Anuncia();
      Fim fim = kMudaram;
      for (int vez = 0; fim == kMudaram && vez < 3; ++vez) fim = CarregaTudo();
      if (fim != kCarregou) return -1;
    }
    form_.Mostra(Msg(43));
    form_.Pede(Msg(1880) + "\n" + Msg(1883) + "\n" + Msg(1884));
    return quelvo.PPFinalizaAtualizacao(h_);
  }

 private:
  enum Fim { kCarregou, kMudaram, kFalhou };  // kMudaram: the host names other networks than before

  bool Desatualizadas() {
    PPBuffer<398> lista;
    int status = quelvo.PPObtemRedesTabsDesatualizadas(h_, &lista);
    std::string texto(Text(lista));
    GravaAudit(
        0, "Modulo Pinpad.bpl : AtualizaTabelaEmv - Sts = " + std::to_string(status) + " - acTabelaRedes = " + texto);
    redes_.clear();
    for (long long i = 0, n = Numero(Trecho(texto, 1, 2), 0); i < n; ++i)
      redes_.push_back(Trecho(texto, std::size_t(4 * i + 3), std::size_t(4 * i + 6)));
    return status == kDone;
  }
  void Anuncia() {
    Grava({{KALVOR_EXIBE_PROCESSANDO, "1"}, {KALVOR_MENU_OUTROS, "1"}});
    VerificaSuporteMAID_CTLS();
    auto texto = CentralizaMensagem(Msg(1878), 16) + "\r" + CentralizaMensagem(Msg(1879), 16);
    quelvo.PPMostraMensagemPinPad(h_, texto.c_str());
    form_.Pede(Msg(1880));
  }

  Fim CarregaTudo() {
    if (quelvo.PPInicializaCargaTabela(h_) != kDone) return kFalhou;
    for (int tipo : {REGISTRO_AID, REGISTRO_CHAVE, REGISTRO_CERT_REV})
      for (auto& rede : std::vector(redes_))
        if (auto fim = CarregaSerie(tipo, int(Numero(rede, 0))); fim != kCarregou) return fim;
    return kCarregou;
  }
  Fim CarregaSerie(int tipo, int rede) {
    constexpr int kMaiorIndice = 255;
    for (int primeiro = 1; primeiro <= kMaiorIndice;) {
      int resultado = Pede(tipo, rede, primeiro);
      if (resultado == 255) return kFalhou;  // no answer
      if (!std::exchange(conferiu_, true) && Mudaram()) return kMudaram;
      auto registros = resultado <= 1 ? ProcuraServico(true, KALVOR_SERVICO_R, 'R', "05", 8192) : "";
      if (registros.empty()) return primeiro == 1 ? kCarregou : kFalhou;  // the network has none of this kind
      form_.Pede(Msg(1880) + "\n" + Msg(1881) + "\n" + Formata(Msg(1882), {rede, primeiro, tipo}));
      int mais = quelvo.PPAtualizaTabela(h_, Input(registros), tipo, rede);
      if (mais <= 0) return mais == 0 ? kCarregou : kFalhou;
      primeiro += mais;
    }
    return kFalhou;
  }
  int Pede(int tipo, int rede, int primeiro) {
    Grava({{KALVOR_REDE_DESTINO, std::string{char(rede), char(rede >> 8)}}, {KALVOR_TABELA_EMV_TIPO, char(tipo + 1)},
        {KALVOR_TABELA_EMV_INDICE, char(primeiro)}, {KALVOR_TABELA_EMV_QTD, char(porPedido_)}});
    return AutorizaTransacao(TrnObtemTabelaEmv, &form_.lbMensagem);
  }
  // The first answer also brings the versions that count now.
  bool Mudaram() {
    auto antes = redes_;
    AtualizaServicoR01_12();
    if (Desatualizadas() && !redes_.empty() && redes_ != antes) return true;
    redes_ = antes;
    return false;
  }

  PPHandle* const h_;
  TFrmCartao& form_ = Cartao();
  const int porPedido_ =
      int(std::clamp(IniFile("Cliente.ini").Number("CargaTabelaPinpad", "RegistrosPorTransacao", 10), 1LL, 10LL));
  std::vector<std::string> redes_;
  bool conferiu_ = false;
};
}  // namespace

int AtualizaTabelaEmv(PPHandle* h) {
  return Audited("AtualizaTabelaEmv", [&] {
    // The sale goes on with what the host said of its card, whatever this exchange brings.
    HelperExchange carga(HelperExchange::kSilent);
    KeepFields venda{KALVOR_REDE_DESTINO};
    auto& form = Cartao();
    auto pedido = form.lbMensagem2.Caption, mensagem = form.lbMensagem.Caption;
    bool cancela = std::exchange(form.btCancelar.Enabled, false);
    int resultado = Carga(h).Carrega();
    quelvo.PPMostraMensagemPadrao(h);
    form.lbMensagem2.Caption = pedido;
    form.lbMensagem.Caption = mensagem;
    form.btCancelar.Enabled = cancela;
    if (resultado == 0) GravaSlotEspecial();
    return resultado;
  });
}

// ---- what the pinpad can do

void VerificaSuporteMAID_CTLS() {
  struct Capacidade {
    const char *suporte, *abertura;  // in the shop's settings: it is used; the next opening tells the host
    int campoPinpad;
    unsigned campo;
  };
  constexpr Capacidade capacidades[] = {
      {"SuporteAMultiplosAids", "DeveRealizarAberTermPrefMAID", 9999, KALVOR_SUPORTA_MULTIPLOS_AIDS},
      {"SuporteAContactLess", "DeveRealizarAberTermPrefCTLS", 9997, KALVOR_SUPORTA_CONTACTLESS},
  };
  IniFile ini("Cliente.ini");
  bool alguma = false;
  for (auto& c : capacidades) {
    bool tem = state.hPinEmv && ini.Flag("PINPAD", c.suporte, true);
    PPBuffer<128> valor;
    if (!state.hPinEmv) {
      Grava(c.campo, "");
    } else if (tem && quelvo.PPObtemCampo(state.hPinEmv, c.campoPinpad, &valor) == kDone) {
      tem = Numero(valor.data, 0) != 0;
      Grava(c.campo, tem ? "1" : "");
    }
    if (tem) ini.Set("TODOS", c.abertura, "1");
    alguma = alguma || tem;
  }
  if (alguma) return;
  KalvorConfigura("RestauraConfiguracoes=1");
  ini.Set("TODOS", "DeveRealizarAberTerm", "1");
}

}  // namespace pinpad
