// Shows the customer what a debit in instalments would cost. Inside a sale, the client runs that sale again afterwards.
#include "modules/acquirers/corvel/debit_sale.h"
#include "modules/acquirers/corvel/messages.h"

namespace corvel {

static std::vector<std::string> Comprovante(const PlanoParcelas& p) {
  auto centrada = [](const std::string& t) { return JustificaDireita(t, (38 - int(t.size())) / 2 + int(t.size())); };
  auto coluna = [](const char* rotulo, const std::string& t) { return rotulo + JustificaDireita(t, 17); };
  bool tarja = LeCampo(KALVOR_PROCESSA_CARTAO) == "0";
  std::string senha = LeSegredo(KALVOR_BLOCO_SENHA).empty() ? "OFF" : "ONL";
  std::vector<std::string> linhas{centrada("VISANET"), "", centrada(p.titulo),
      Trecho(p.cartao, 1, 6) + "-" + RightString(p.cartao, 4) + Replicate(' ', 22) + p.validade, "", p.loja, "",
      "PDV=" + p.terminal + (tarja ? Replicate(' ', 16) : "      S=" + senha + "     ") + "NSU=" + p.nsuDaRede,
      p.data + " " + p.hora + "  AUT=" + p.autorizacao + (tarja ? "  ONL-D" : "  ONL-C"), "CONSULTA VALOR DE PARCELAS",
      "", coluna("         VALOR VENDA:", VerificaSeStringNumerica(p.valor) ? Dollar(p.valor) : "0"),
      coluna("           VALOR TAC:", Dollar(p.tac)), coluna("       1a PARCELA EM:", p.primeiraParcela), "",
      "N.PARC       JUROS              VALOR "};
  for (auto& l : p.linhas)
    linhas.push_back("  " + l.parcelas + Replicate(' ', 8) + JustificaDireita(Dollar(l.juros), 6) + "%" +
                     JustificaDireita(Dollar(l.valor), 18));
  linhas.insert(
      linhas.end(), {"", "", "AS    INFORMACOES   CONSTANTES   NESTE", "COMPROVANTE PODERAO  SER  ALTERADAS  A",
                        "QUALQUER TEMPO, SEM COMUNICACAO PREVIA", "", "", ""});
  return linhas;
}

// The sale begins with a card, and with the choice of its product.
void LimpaCamposCDC() {
  Limpa({KALVOR_REDE_DESTINO, KALVOR_CARTAO, KALVOR_PRODUTO_BIN, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA,
      KALVOR_DADOS_EMV});
}

namespace {
class TFrmCon_ParAdm : public TFrmAdm_DebPar {
 public:
  TFrmCon_ParAdm() : TFrmAdm_DebPar("SIMULAÇÃO CREDIÁRIO"_w, "39") { pDescritorTrn = TrnConsultaCDC; }
  void btRetornaClick() override { LargaCartao(); }

 private:
  void Estrada() override {
    if (!PreparaCartao()) return;
    bool aprovada = Consulta(), responde = !aprovada || MostraPlano();
    if (aprovada) MostraRetornoOpr();
    if (!mensagem_.empty() || LeCampo(KALVOR_PROCESSA_CARTAO) == "1") MostraComRetirada(mensagem_);
    RemoveCartao(aprovada ? kAceitaNoPinpad : kNaoAceitaNoPinpad);
    if (responde) return void(Encerra());
    if (finaliza_) KalvorEnviarFinalizacaoEx(KALVOR_VALE);
    modulo.simulou = NumeroDe(KALVOR_FUNCAO) == kPedidoVenda;
    EncerraConsulta(false);
  }

  bool Consulta() {  // true: the host has a plan to show
    bool negada = ResultadoChip() == kNegadaOffLine;
    ExibeMsgPinpad("Aguarde...");
    bool aprovada = (!negada || EhCartaoEMV()) && VerificaAutorizaTransacao() == 0;
    mensagem_ = TextoDoHost();
    if (LeCampo(KALVOR_PROCESSA_CARTAO) != "1") {
      finaliza_ = true;
      MostraNoPinpad(aprovada);
      return aprovada;
    }
    finaliza_ = !negada && FinalizaProcessoVisa(lbMensagem) == 0;
    if (negada || (!finaliza_ && ResultadoChip() == kNegadaSemConexao && !HostDisse("TM")))
      PresetaRecusa(mensagem_ = kNegadaPeloCartao);
    return aprovada && !negada;
  }
  bool MostraPlano() {                                  // true: it is to be printed
    ProcuraRemoveServico(KALVOR_SERVICO_R, 'R', "11");  // was for the chip, and would be shown in place of the plan
    modulo.ImprimeCupom = NumeroDe(KALVOR_FUNCAO) != kPedidoVenda;
    if (FrmImprime_Mod(lbTitulo.Caption, {.layout = Comprovante, .imprimePlano = true, .textoDoHost = false}))
      return true;
    PresetaRecusa();
    Limpa({KALVOR_PRODUTO_BIN});
    return false;
  }

  std::string mensagem_;
  bool finaliza_ = false;
};
}  // namespace
int FrmCon_ParAdm(Form* chamador) { return CriaExecutaForm<TFrmCon_ParAdm>(chamador); }

}  // namespace corvel
