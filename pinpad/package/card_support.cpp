#include "pinpad/package/card_support.h"

#include "pinpad/package/card_form.h"
#include "pinpad/package/host_records.h"
#include "pinpad/package/pinpad.h"

namespace pinpad {

// ---- texts

std::string TextoPedido(int pedido) {
  switch (pedido) {
    case kNada:
      return "";
    case kPasse:
      return Msg(1866);
    case kInsira:
      return Msg(1864);
    case kAproxime:
      return Msg(2167);
  }
  return Msg(307);
}
std::string VerificaMensagemPasseCartao(PPHandle* h) {
  auto sim = [&](int campo) {
    PPBuffer<16> valor;
    return quelvo.PPObtemCampo(h, campo, &valor) == kDone && Text(valor) == "1";
  };
  bool aproxima = h && sim(9998) && sim(9996);
  if (aproxima) Grava(KALVOR_TEXTO_PASSE_CARTAO, int(kAproxime));
  return TextoPedido(aproxima ? kAproxime : kInsiraOuPasse);
}

int MensagemOperadorCallBack(const char* texto, const char* titulo) {
  if (titulo) return ui::MsgBox(texto ? texto : "", titulo), 0;
  auto* form = ui::Frm<TFrmCartao>;
  if (form && texto) form->lbMensagem.Caption = texto;
  ui::Application.ProcessMessages();
  return form ? 0 : -1;
}

// ---- what pinpad and host tell each other about the chip

int AnalisaDadosComplementares(PPHandle* h) {
  auto itens = DadosComplementares();
  if (itens.empty()) return 0;
  return Audited(
      "AnalisaDadosComplementaresInterno", [&] { return quelvo.PPAnalisaDadosComplementares(h, itens.c_str()); },
      " - Retorno %d");
}
void GravaSlotEspecial() {
  PPBuffer<1024> dados;
  int status = quelvo.PPObtemAPCHIP(state.hPinEmv, &dados);
  Grava(KALVOR_DADOS_APCHIP, status == kDone ? std::string(Text(dados)) : "APCHIP:0");
}

// ---- typed cards

void SetaDataValidadeCartaoAnoMaisUm() {
  auto hoje = Today();
  unsigned mmaa = unsigned(hoje.month()) * 100 + unsigned(int(hoje.year()) + 1) % 100;
  Grava(KALVOR_DATA_VENCIMENTO_CARTAO, PreencherZerosEsquerda(std::to_string(mmaa), TAM_VALIDADE));
}

Digitado RealizaConsultaBins(ui::Label& lbMensagem, bool codigoDeBarras) {
  auto especial = Trecho(LeCampo(KALVOR_REDE_ESPECIAL), 1, 1);
  if (especial == "1") return Digitado::kPedeValidade;
  if (especial == "2") return Digitado::kComValidade;

  SetaDataValidadeCartaoAnoMaisUm();
  auto& consulta =
      codigoDeBarras ? cardHooks.FazSomenteTrnConsultaBinsRedeDestino : cardHooks.FazSomenteTrnConsultaBins;
  if (!consulta || !consulta(&lbMensagem)) return Digitado::kRecusado;

  auto servicoW = TestaServicoW();
  if (servicoW == ServicoW::kComValidade) return Digitado::kPedeValidade;
  if (servicoW == ServicoW::kSemValidade || VerificaServico5("XVENC:", '1')) return Digitado::kSemValidade;
  if (!codigoDeBarras && VerificaServico5("PDIG:", '0')) {
    ui::MsgBox(Msg(943), PackageTexts().TITULO_APLICACAO, ui::bxError);
    Grava({{DORSEL_STATUS_TRANSACAO, "255"}, {DORSEL_MENSAGEM_OPERADOR, Msg(943)}});
    return Digitado::kRecusado;
  }
  return Digitado::kPedeValidade;
}

bool ValidadeAceita(const std::string& mmaa) {
  auto mes = Numero(Trecho(mmaa, 1, 2), 0);
  return mes >= 1 && mes <= 12;
}

}  // namespace pinpad

// ---- the pinpad that took a PIN

static std::string CodigoFabricante(const std::string& nome) {
  return nome == "VERIFONE" ? "010" : nome == "INGENICO" ? "020" : nome == "LIPMAN" ? "030" : "900";
}
void FormataDadosPinpadCB(bool segundo) {
  using namespace pinpad;
  auto* h = segundo ? state.hPinCB : state.hPinEmv;
  Audited(
      "FormataDadosPinpadCB",
      [&] {
        // The key under which the PIN was enciphered: the last two characters of an item of variable length, or a fixed
        // place
        std::string codigo;
        if (segundo) {
          auto servicoA = ProcuraServicoA("02", 116);
          auto n = std::size_t(std::max(0LL, Numero(Trecho(servicoA, 14, 16), 0)));
          if (n >= 2) codigo = Trecho(servicoA, n + 15, n + 16);
        } else {
          codigo = Trecho(LeSegredo(KALVOR_SERVICO_3, 20), 19, 20);
        }
        GravaSegredo(KALVOR_CHECKSUM_CB, codigo.size() == 2 ? codigo : "");

        PPBuffer<2> retorno;
        PPBuffer<100> dados;
        int resultado = h ? quelvo.PPObtemDadosPinPad(h, 0, &retorno, &dados) : -1;
        std::string bloco(Text(dados));
        auto fabricante = Trim(Trecho(bloco, 1, 20)), serie = Trim(Trecho(bloco, 81, 100));
        Grava({{KALVOR_FABRICANTE_PINPAD_CB, CodigoFabricante(UpperCase(fabricante))},
            {KALVOR_SERIE_PINPAD_SENHA, serie.empty() ? fabricante : serie}});
        return resultado;
      },
      " - PPObtemDadosPinpad %d");
}
