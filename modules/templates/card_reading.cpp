#include "modules/templates/card_reading.h"

#include "helpers/card_network/card_network.h"
#include "pinpad/device/pinpad_types.h"

namespace modelo {

static void Mostra(Label* lbMensagem, const std::string& texto) {
  if (lbMensagem && !texto.empty()) lbMensagem->Caption = texto;
  Application.ProcessMessages();
}

static bool DevolveCartao(Label* lbMensagem, const LeituraCartao& leitura) {  // false
  if (leitura.retireCartao.empty()) return false;
  auto texto = Trim(LeCampo(KALVOR_SERVICO_D));
  if (EhCartaoChipComContato()) texto += (texto.empty() ? "" : " - ") + leitura.retireCartao;
  Mostra(lbMensagem, texto);
  if (!EhCartaoDigitado()) RemoveCartao(Msg(1092));
  return false;
}

static bool RedeServe(long long rede, const LeituraCartao& leitura) {
  if (leitura.rede == 0 || rede == leitura.rede) return true;
  return PresetaRecusa(leitura.outraRede);
}

static bool LeComSoPrefixo(Label* lbMensagem, const LeituraCartao& leitura) {
  for (int i = 0; i < MAX_TENTATIVAS; ++i) {
    if ((leitura.leCartao || i > 0) && LerCartao(leitura.titulo, leitura.permiteDigitar) != 0) return false;
    ExibeMsgPinpad(Msg(1091));
    bool aceito = FazSomenteTrnConsultaBins(lbMensagem);
    ExibeMsgPinpad();
    if (!aceito || !RedeServe(Numero(LeCampo(KALVOR_SERVICO_1).substr(0, 4), 0), leitura)) {
      Mostra(lbMensagem, LeCampo(DORSEL_MENSAGEM_OPERADOR));
      break;
    }
    int status = AnalisaDadosCartao();
    PresetaRecusa();
    if (status == pinpad::kDone) return true;
    if (status != pinpad::kReadAgain) break;
  }
  return DevolveCartao(lbMensagem, leitura);
}

bool LeCartaoDaRede(Label* lbMensagem, const LeituraCartao& leitura) {
  Mostra(lbMensagem, Msg(43));
  if (leitura.tipoVenda) Grava(KALVOR_TIPO_VENDA, *leitura.tipoVenda);
  if (leitura.redeEspecial) Grava(KALVOR_REDE_ESPECIAL, leitura.redeEspecial);
  Grava(KALVOR_CARTAO_LIDO, "0");
  if (leitura.consulta == kSoLeitura) return LerCartao(leitura.titulo, leitura.permiteDigitar) == 0;
  if (leitura.consulta == kSoPrefixo) return LeComSoPrefixo(lbMensagem, leitura);

  bool comTitulo = !leitura.titulo.empty(), aceito;
  if (leitura.consulta == kPrefixo) {
    aceito = FazConsultaBins(lbMensagem, {.leCartao = leitura.leCartao,
                                             .titulo = leitura.titulo,
                                             .permiteDigitado = comTitulo && leitura.permiteDigitar});
  } else {
    if (leitura.leCartao && comTitulo && LerCartao(leitura.titulo, leitura.permiteDigitar) != 0) return false;
    aceito = FazConsultaBinsRedeDestino(leitura.leCartao && !comTitulo, lbMensagem);
  }
  return aceito ? RedeServe(NumeroDe(KALVOR_REDE_DESTINO), leitura) : DevolveCartao(lbMensagem, leitura);
}

}  // namespace modelo
