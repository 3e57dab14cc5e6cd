#include "pinpad/package/emv_steps.h"

#include "common/requests.h"
#include "pinpad/package/host_records.h"
#include "pinpad/package/pinpad.h"
#include "pinpad/package/pinpad_errors.h"
#include "pinpad/package/polling.h"

namespace pinpad {

constexpr auto kRedeCorvel = "0125", kBancoDoPinpadCB = "0805";

PPHandle* PinpadDoCartao() {
  return LeCampo(KALVOR_SENHA_NO_PINPAD_CB) == "1" && state.hPinCB ? state.hPinCB : state.hPinEmv;
}

std::string ComRetirada(const std::string& texto) {
  if (!EhCartaoChipComContato()) return texto;
  return texto.empty() ? Msg(944) : texto + " - " + Msg(944);
}
void MostraAteRetirar(PPHandle* h, ui::Label& lbMensagem, const std::string& texto, const std::string& noPinpad) {
  lbMensagem.Caption = ComRetirada(texto);
  ui::Application.ProcessMessages();
  Opened(h);  // a step that was cancelled has closed it
  quelvo.PPRemoveCartao(h, noPinpad.c_str());
  lbMensagem.Caption = texto;
}

// ---- first step

namespace {
class PrimeiroPasso {
 public:
  PrimeiroPasso(PPHandle* h, ui::Label& lbMensagem, const std::string& parametros)
      : h_(h), lbMensagem_(lbMensagem), parametros_(parametros), rede_(Rede()) {
    if (rede_ != kRedeCorvel) saqueDaRede_ = ServicoRSaque();
  }

  int Processa() {
    state.Passo = PassoDoChip::kAguarda;
    state.JaColetouSenha = false;
    int senha = 0;
    PPBuffer<64> texto;
    auto fim = Run({.name = "ProcessaDadosEMV",
        .pinpad = h_,
        .limit = kTimeoutProcChip,
        .start = [&] { return Inicia(); },
        .poll = [&] { return quelvo.PPProcessaCartao(h_, &senha, &texto); },
        .text = [&] { lbMensagem_.Caption = texto.data; },
        .cancelKeyIsAnswer = true});
    bool recusou = fim.end == Outcome::kAnswered && fim.status == kCardRefused;
    bool senhaDoCB = recusou && rede_ == kBancoDoPinpadCB;
    if ((fim.Done() && senha == 1) || senhaDoCB) {
      state.JaColetouSenha = true;
      SetaCapturaSenha(true);
    }
    if (fim.Done() || recusou) state.Passo = PassoDoChip::kDecidiu;
    if (fim.Done() || senhaDoCB) return fim.status;

    int status = fim.end == Outcome::kStopped ? int(kCancelled) : fim.status;
    fim.end == Outcome::kNotStarted ? NaoIniciou(status) : Recusou(status, texto.data);
    if (status != kChipError) Closed(h_);
    return status;
  }

 private:
  static std::string Rede() {
    auto rede = LeCampo(KALVOR_REDE_DESTINO);
    if (NumeroDe(KALVOR_FUNCAO) != kPedidoCorrespondente) return rede;
    Limpa({KALVOR_REDE_DESTINO});  // a banking correspondent's messages go out without it
    return PreencherZerosEsquerda(rede, 4);
  }
  static std::string ServicoRSaque() {
    constexpr std::size_t kMaximo = 16384;
    auto registro = ProcuraServico(false, KALVOR_SERVICO_R, 'R', "20", kMaximo);
    auto codigo = Trecho(LeCampo(KALVOR_CODIGO_PROCESSAMENTO), 1, 3);
    if (!registro.empty() || codigo.size() < 3 || codigo == "000") return registro;
    return ProcuraServico(true, KALVOR_SERVICO_R, 'R', "21" + codigo, kMaximo);
  }

  int Inicia() {
    auto valor = SomaValores(true), saque = RemoveFormato(LeCampo(KALVOR_VALOR_SAQUE));
    if (rede_ != kRedeCorvel)
      return quelvo.PPIniciaProcessaCartaoEx(
          h_, valor.c_str(), saque.c_str(), Input(saqueDaRede_), parametros_.c_str());
    auto indicador = [](unsigned id) { return (LeCampo(id) + "0")[0]; };
    return quelvo.PPIniciaProcessaCartaoVisa(h_, indicador(KALVOR_PARAMETRO_CHIP_A), indicador(KALVOR_EXIGE_SENHA),
        indicador(KALVOR_PARAMETRO_CHIP_B), valor.c_str(), saque.c_str());
  }

  void NaoIniciou(int status) {
    auto texto = TrataErros(h_, status);
    if (texto.empty()) texto = Msg(1900);
    MostraAteRetirar(h_, lbMensagem_, texto, texto);
  }
  void Recusou(int status, std::string texto) {
    if (status == kChipError) {
      if (texto.empty()) texto = ErroDoPinpad();
      if (texto.empty()) texto = Msg(1516);
      Grava({{KALVOR_RESULTADO_MODULO, "1"}, {KALVOR_CAPTURA_CARTAO, "1"}});  // the client runs the sale again
      MostraAteRetirar(h_, lbMensagem_, texto, texto);
    } else if (status == kCancelled || rede_ == kBancoDoPinpadCB) {
      MostraAteRetirar(
          h_, lbMensagem_, Msg(1888), CentralizaMensagem(Msg(1890), 16) + CentralizaMensagem(Msg(1891), 16));
    } else {
      if (texto.empty() || status == kCardRefused) texto = Msg(rede_ == "0005" ? 1889 : 1163);
      MostraAteRetirar(h_, lbMensagem_, texto, texto);
    }
  }
  std::string ErroDoPinpad() {
    PPBuffer<60> erro;
    quelvo.PPObtemMensagemErro(h_, &erro);
    return erro.data;
  }

  PPHandle* const h_;
  ui::Label& lbMensagem_;
  const std::string parametros_, rede_;
  std::string saqueDaRede_;
};
}  // namespace

int ProcessaDadosEMV(PPHandle* h, ui::Label& lbMensagem, const std::string& parametros) {
  return Audited("ProcessaDadosEMVGenerico", [&] {
    if (h) return PrimeiroPasso(h, lbMensagem, parametros).Processa();
    lbMensagem.Caption = Msg(1900);
    return -1;
  });
}

// ---- chip data for the host

static int ObtemDadosEMV(PPHandle* h) {
  if (!h) return 0;
  PPBuffer<1024> dados;
  auto fallback = Numero(Trecho(LeCampo(KALVOR_INDICADOR_FALLBACK), 1, 2), 0);
  int status = quelvo.PPObtemDadosEmv(h, &dados, int(fallback));
  if (status == kDone && dados.size > 0) GravaSegredo(KALVOR_DADOS_EMV, Text(dados));
  return status;
}

// ---- second step

static int Finaliza(int* scripts = nullptr) {
  if (state.Passo == PassoDoChip::kDecidiu) state.Passo = PassoDoChip::kAguarda;
  if (LeCampo(KALVOR_PROCESSA_CARTAO) == "0") return 0;
  auto* h = PinpadDoCartao();
  auto r03 = ProcuraServico(false, KALVOR_SERVICO_R, 'R', "03", 1024);
  if (r03.empty()) r03 = ProcuraServico(true, KALVOR_SERVICO_R, 'R', "11", 1024);
  auto r04 = ProcuraServico(false, KALVOR_SERVICO_R, 'R', "04", 256), resposta = LeCampo(KALVOR_SERVICO_V);
  PPBuffer<1024> dados;
  int status = quelvo.PPFinalizaProcessoEx(h, resposta.c_str(), Input(r03), Input(r04), &dados, scripts);
  if (dados.size > 0) GravaSegredo(KALVOR_DADOS_FINALIZACAO, Text(dados));
  if (status == kError) TrataErros(h, status);
  return status;
}

static int FinalizaVisa(ui::Label& lbMensagem) {
  if (state.Passo == PassoDoChip::kDecidiu) state.Passo = PassoDoChip::kAguarda;
  if (LeCampo(KALVOR_PROCESSA_CARTAO) == "0") return 0;
  auto* h = state.hPinEmv;
  auto r11 = ProcuraServico(true, KALVOR_SERVICO_R, 'R', "11", 1024);
  if (r11.empty()) {
    auto texto = Resultado() == 0 ? "" : Trim(LeCampo(KALVOR_SERVICO_D));
    MostraAteRetirar(h, lbMensagem, texto.empty() ? Msg(1060) : texto, Msg(1092));
    Closed(h);
    return -1;
  }
  PPBuffer<1024> dados;
  int status = quelvo.PPFinalizaProcessoVisa(h, Input(r11), &dados);
  if (dados.size > 0) GravaSegredo(KALVOR_DADOS_FINALIZACAO, Text(dados));
  if (status == kError) TrataErros(h, status);
  return status;
}

}  // namespace pinpad

using namespace pinpad;

int ProcessaDadosEmv(ui::Label& lbMensagem) {
  return Transacao("ProcessaDadosEmv", [&] { return ProcessaDadosEMV(PinpadDoCartao(), lbMensagem); });
}
int ProcessaDadosLibEMV(ui::Label& lbMensagem) {
  return Transacao("ProcessaDadosLibEMV", [&] { return ProcessaDadosEMV(state.hPinEmv, lbMensagem); });
}

int ObtemDadosEmvEx() {
  return Audited("ObtemDadosEmvEx", [] { return ObtemDadosEMV(state.hPinEmv); });
}
int ObtemDadosEmvCB() {
  return Audited("ObtemDadosEmvCB", [] { return ObtemDadosEMV(state.hPinCB); });
}
int ObtemDadosVisa(int parametro, const std::string& saque, std::string& dados) {
  return Audited("ObtemDadosVisa", [&] {
    PPBuffer<1100> registros;
    int status = state.hPinEmv ? quelvo.PPObtemDadosVisa(state.hPinEmv, parametro, saque.c_str(), &registros) : 0;
    dados = Text(registros);
    return status;
  });
}

int FinalizaProcesso() {
  return Audited("FinalizaProcesso", [] { return Finaliza(); });
}
int FinalizaProcessoLibEmv() {
  return Audited("FinalizaProcessoLibEmv", [] { return Finaliza(); });
}
int FinalizaProcessoEx() {
  return Audited("FinalizaProcessoEx", [] {
    constexpr int kSemScripts = 97;
    int scripts = 1;
    int status = Finaliza(&scripts);
    GravaAudit(0, "Modulo Pinpad.bpl : FinalizaProcessoEx - iResultadoProcessamentoISR " + std::to_string(scripts));
    return status == 0 && scripts != 1 ? kSemScripts : status;
  });
}
int FinalizaProcessoVisa(ui::Label& lbMensagem) {
  return Audited("FinalizaProcessoVisa", [&] { return FinalizaVisa(lbMensagem); });
}

int GravaCamposLibEmv(const std::string& itens) {
  return Audited("GravaCamposLibEmv", [&] {
    constexpr int kDadosDoChip = 1001;
    return state.hPinEmv ? quelvo.PPGravaCampo(state.hPinEmv, kDadosDoChip, itens.c_str()) : 0;
  });
}
int GravaDadosTrocaDeParametrosPinpad(const std::string& itens) {
  return Audited("GravaDadosTrocaDeParametrosPinpad", [&] {
    constexpr int kTrocaDeParametros = 1004;
    bool ha = state.hPinEmv && !itens.empty();
    return ha ? quelvo.PPGravaCampo(state.hPinEmv, kTrocaDeParametros, itens.c_str()) : -1;
  });
}

int ForcaColetaSenha() { return SeExiste("ForcaColetaSenha", "PPForcaColetaSenha", quelvo.PPForcaColetaSenha); }
int ObtemAplicacaoSelecionadaPinpad(int& tipo) {
  return SeExiste("ObtemAplicacaoSelecionadaPinpad", "PPObtemTipoAplicacaoSelecionadaPinpad",
      quelvo.PPObtemTipoAplicacaoSelecionadaPinpad, &tipo);
}
int ObtemParamTerminalCapabilities(std::string& hexadecimal) {
  PPBuffer<6> capacidades;
  int status = SeExiste("ObtemParamTerminalCapabilities", "PPObtemParamTerminalCapabilities",
      quelvo.PPObtemParamTerminalCapabilities, static_cast<PPOutput*>(&capacidades));
  hexadecimal = Text(capacidades);
  return status;
}
