// Cards that the pinpad does not read as payment cards: each has its own reader or its own conversation with the chip.
#include "pinpad/package/outside_readers.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/polling.h"
#include "pinpad/package/private_chip_card.h"

using namespace pinpad;

static int Le(const char* nome, const std::string& titulo, const std::string& pedido,
    const std::function<std::string(int status)>& motivo, const std::function<int(TFrmCartao&)>& leitura) {
  return Transacao(nome, [&] {
    auto& form = Cartao();
    if (PinpadAtWork() || form.EmUso()) return -1;
    int status = -1;
    form.Executa(titulo, pedido, [&] { status = leitura(form); });
    state.Status = std::to_string(status);
    if (auto texto = status == 0 ? "" : motivo(status); !texto.empty()) PresetaRecusa(texto);
    return status;
  });
}

// ---- readers of their own

int LerCartaoWendo(const std::string& titulo) {
  auto motivo = [](int status) {
    constexpr int kTeclaDaLeitora = 13;
    if (status == kCancelled || status == kTeclaDaLeitora) return Msg(801);
    return status == -1 ? Formata(Msg(1861), {"Wendo.dll"}) : Msg(1872);
  };
  return Le("LerCartaoWendo", titulo, Msg(1864), motivo, [](TFrmCartao& form) {
    EsqueceSenha();
    FinalizaComunicacaoPinpad();  // the reader hangs on the same port
    PPBuffer<140> dados;
    int status = WendoObtemTrilha(form, dados);
    if (status == 0) GravaSegredo(KALVOR_CARTAO, Text(dados));
    return status;
  });
}

int LerCartaoSmartNet(const std::string& titulo) {
  auto motivo = [](int status) { return status > 0 || status < -5 ? Msg(2071) : ""; };
  return Le("LerCartaoSmartNet", titulo, "", motivo, [](TFrmCartao& form) {
    constexpr int kNaoVendeu = 1;
    EsqueceSenha();
    int status = SmartNetObtemBuffer(form);
    return status == 0 && LeCampo(KALVOR_DADOS_CHIP_INDICADOR) != "0" ? kNaoVendeu : status;
  });
}

// ---- chip cards of two private programmes

static int LeChipPrivado(
    const char* nome, const std::string& titulo, const ProgramaPrivado& programa, int outroMotivo) {
  constexpr int kSemPinpad = 999;
  auto motivo = [&](int status) {
    constexpr std::pair<int, int> kMensagens[] = {{kCancelled, 801}, {kEventoInesperado, 2190}, {kSemFuncoes, 2191},
        {kSemChip, 2189}, {kCartaoInvalido, 317}, {kCartaoRuim, 2188}, {kSemPinpad, 1860}};
    for (auto [codigo, mensagem] : kMensagens)
      if (codigo == status) return Msg(mensagem);
    return Msg(outroMotivo);
  };
  return Le(nome, titulo, Msg(1864), motivo, [&](TFrmCartao& form) {
    EsqueceSenha();
    FinalizaComunicacaoPinpad();
    auto* h = state.hPinEmv;
    if (!h) return kSemPinpad;
    Opened(h);
    Secret cartao;
    int status = ObtemTrilha(programa, h, cartao);
    if (status == 0) {
      GravaSegredo(KALVOR_CARTAO, cartao);
      CalculaPanParaSenha();
    }
    auto texto = status == 0 ? "" : motivo(status);
    form.Pede(texto.empty() ? Msg(1865) : texto);
    form.Mostra(texto.empty() ? Msg(1865) : texto + " - " + Msg(1865));
    RemoveCartao(texto);
    return status;
  });
}
int LerCartaoQualidadeICI(const std::string& titulo) {
  return LeChipPrivado("LerCartaoQualidadeICI", titulo, kQualidadeICI, 2187);
}
int LerCartaoConsignum(const std::string& titulo) {
  return LeChipPrivado("LerCartaoMettacard", titulo, kConsignum, 2300);
}

// ---- the driver's card of a fleet

int LerCartaoCIU() {
  auto motivo = [](int status) { return Msg(status == kCancelled ? 801 : 1630); };
  return Le("LerCartaoCIU", Msg(1899), Msg(1898), motivo, [](TFrmCartao&) {
    auto* h = state.hPinEmv;
    Opened(h);
    quelvo.PPMostraMensagemPinPad(h, Msg(1898).c_str());
    Secret evento;
    if (int status = ChecaEvento(h, "110", evento)) return status;
    if (!evento.starts_with("1")) return int(kCancelled);
    auto tamanho = std::size_t(std::max(0LL, Numero(Trecho(evento, 80, 81), 0)));
    Secret trilha = Trecho(evento, 82, 81 + tamanho);
    if (trilha.empty()) return int(kReadError);
    GravaSegredo(KALVOR_CARTAO_CIU, trilha);
    return 0;
  });
}
