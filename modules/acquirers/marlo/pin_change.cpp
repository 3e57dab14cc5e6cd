// A cardholder changes the PIN of a card: the old one and twice the new one go to the host in one message.
#include <cstdlib>

#include "modules/acquirers/marlo/messages.h"
#include "modules/acquirers/marlo/pinpad_admin.h"

namespace marlo {

constexpr unsigned kBlocos = KALVOR_RESPOSTA_PERGUNTA_5, kSeriais = KALVOR_RESPOSTA_PERGUNTA_1;
constexpr TDescritorTransacao TrnTrocaSenha{109, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, kBlocos, {kBlocos, Vez(1)}, {kBlocos, Vez(2)}, kTrilhas,
        kContactless, kChip, {KALVOR_DADOS_CAPTURADOS, JUNTO}}};

constexpr auto kTitulo = "TROCA DE SENHA";
enum Senha : unsigned { kAtual, kNova, kRepetida };
constexpr struct {
  const char *pinpad, *operador;
} kPedidos[] = {
    {"    DIGITE A      SENHA ATUAL   ", "Digite a senha atual"},
    {"    DIGITE A       NOVA SENHA   ", "Digite a nova senha"},
    {"   REDIGITE A      NOVA SENHA   ", "Redigite a nova senha"},
};

static bool RemoveCartaoMsgOperador(TFrmMod& form) {  // and answers the POS; false
  auto texto = LeCampo(DORSEL_MENSAGEM_OPERADOR);
  form.Mostra(Formata("%s - %s", {texto, "Retire o Cartao."}));
  RemoveCartao();
  form.Mostra(texto);
  return form.Encerra();
}

class TFrmTrocaSenha : public TFrmAdmPin_Mod {
 public:
  TFrmTrocaSenha() : TFrmAdmPin_Mod(kTitulo) {
    pDescritorTrn = TrnTrocaSenha;
    modulo.fechaCom10269 = true;
  }
  bool GravaCamposKalvor() override {
    Limpa({DORSEL_VALOR_TOTAL});  // the pinpad would show it
    return TFrmAdmPin_Mod::GravaCamposKalvor();
  }
  bool VerificaObtemDadosEmv() override { return LimpaDadosKSNKC() == 0 && TFrmMod::VerificaObtemDadosEmv(); }

 private:
  void Estrada() override {
    if (!GravaCamposKalvor() || !VerificaProcessaCartaoTrocaSenha() || !VerificaCapturaSenhaForcada(kAtual) ||
        !VerificaObtemDadosEmv())
      return;
    auto dpchip = int(Numero(VerificaServico5String("DPCHIP:"), 0));
    if (!SalvaSenhaAtualCapturaSenhaNova()) return;
    ExibeMsgPinpad(Msg(1091));
    TFrmMod::VerificaAutorizaTransacao();
    TrataMensagensCartaoCHIPEx(dpchip, lbMensagem, {}, true);
    if (Resultado() == 0) {  // the card has its new PIN: the POS's word could not take that back
      KalvorEnviarFinalizacaoEx(KALVOR_VALE);
      Grava(DORSEL_STATUS_TRANSACAO, "0");
    }
    Encerra();
  }

  static void Pede(Senha qual) { Grava(KALVOR_PARAMETROS_SENHA, std::string("PalSenha=") + kPedidos[qual].pinpad); }
  bool VerificaProcessaCartaoTrocaSenha() {
    Pede(kAtual);
    return VerificaProcessamentoCartaoEx(lbMensagem, {}, kPedidos[kAtual].pinpad) || Encerra();
  }
  bool VerificaCapturaSenhaForcada(Senha qual) {
    Pede(qual);
    return LerSenhaForcada(lbTitulo.Caption, kPedidos[qual].operador, qual != kAtual) == 0 ||
           RemoveCartaoMsgOperador(*this);
  }
  bool SalvaSenhaAtualCapturaSenhaNova() {
    for (auto qual : {kAtual, kNova, kRepetida}) {
      if (qual != kAtual && !VerificaCapturaSenhaForcada(qual)) return false;
      GravaCampoString(kBlocos, qual, LeSegredo(KALVOR_BLOCO_SENHA));
      GravaCampoString(kSeriais, qual, LeSegredo(KALVOR_KSN_SENHA));
    }
    auto serial = [](Senha qual) { return LeCampo(kSeriais, qual); };
    if (serial(kAtual).empty()) return true;
    auto seriais = Formata("KSNKC:4=%s,5=%s,6=%s", {serial(kAtual), serial(kNova), serial(kRepetida)});
    return Grava(KALVOR_DADOS_CAPTURADOS, seriais.substr(0, 128) + '\0');
  }
};

// ---- before the form

// The chip must leave the PINs to the host: the terminal says that it has neither of the two checks by the card.
// Gives the text of a failure.
static std::string RestringeCapacidades() {
  std::string capacidades;
  if (ObtemParamTerminalCapabilities(capacidades) != 0) return "Erro na obtencao do parametro Terminal Capabilities";
  constexpr int kSenhaNoHost = 4, kAssinatura = 2;
  auto verificacoes = std::strtol(Trecho(capacidades, 3, 3).c_str(), nullptr, 16) & (kSenhaNoHost | kAssinatura);
  auto troca = Formata("069F3303%s%d%s", {Trecho(capacidades, 1, 2), verificacoes, Trecho(capacidades, 4, 6)});
  return GravaDadosTrocaDeParametrosPinpad(troca) == 0 ? "" : "Erro na gravacao do parametro Terminal Capabilities";
}

void TrocaSenha(TFrmMod& menu) {
  Grava(KALVOR_TIPO_TRANSACAO, "68");
  LeituraCartao leitura{.consulta = kPrefixo, .tipoVenda = kVendaPeloChip, .titulo = kTitulo, .permiteDigitar = false};
  if (LeCartaoDaRede(&menu.lbMensagem, leitura)) {
    auto falha = NumeroDe(KALVOR_REDE_DESTINO) == kRede ? RestringeCapacidades() : Msg(1447);
    if (falha.empty()) return void(CriaExecutaForm<TFrmTrocaSenha>(&menu));
    Grava({{DORSEL_MENSAGEM_OPERADOR, falha}, {DORSEL_STATUS_TRANSACAO, "255"}});
  }
  RemoveCartaoMsgOperador(menu);
}

}  // namespace marlo
