// The services of the account: queries, the release of a new card, the change of its password.
#include "modules/loyalty/talvik/talvik.h"
#include "modules/templates/shown_amount.h"

namespace talvik {

constexpr TDescritorTransacao TrnConsultaSaldoCredito{
    29, INFORMACAO, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_BLOCO_SENHA}};
constexpr TDescritorTransacao TrnLiberacaoCartao{108, INFORMACAO, TrnConsultaSaldoCredito};
constexpr TDescritorTransacao TrnAlteracaoSenha{109, INFORMACAO, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO}};

constexpr TDescritorTransacao TrnConsulta{
    96, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, KALVOR_CARTAO}};
constexpr TDescritorTransacao TrnConsultaSaldoConvenio{96, CONSULTA, TrnConsulta, {DORSEL_NUM_CONVENIO}};
constexpr TDescritorTransacao TrnConsultaExtrato{96, CONSULTA, TrnConsultaSaldoConvenio, {KALVOR_BLOCO_SENHA}};

// A service for which the operator types nothing. Whatever comes of it answers the POS.
class TFrmServico : public TFrmMod_Cons {
 public:
  TFrmServico(const TDescritorTransacao& trn, int titulo, int aguarde, int erro, const char* operacao = nullptr)
      : TFrmMod_Cons(trn, titulo, aguarde), erro_(erro), operacao_(operacao) {
    aceita1 = true;
  }
  void RealizaTransacao() {
    if (Realiza_Consulta()) return;
    auto texto = TextoDoHost(erro_);
    Caixa(texto);
    NegaPedido(texto);
  }

 protected:
  virtual void TrataRetornoTransacao() {}

 private:
  bool InicializaTransacaoConsulta() override {
    if (operacao_) Grava(DORSEL_OPERACAO, operacao_);
    return Grava(KALVOR_REDE_DESTINO, kRede) && VerificaCapturaSenha();
  }
  void VerificaTrataRespostaConsulta() override {
    TrataRetornoTransacao();
    Encerra();
  }
  const int erro_;
  const char* const operacao_;
};
template <class Servico>
static int Realiza(Form* menu) {
  CreateForm<Servico>()->RealizaTransacao();
  return menu->ModalResult = mrOk;
}

// ---- queries

struct TFrmConsSaldoCred_Mod : TFrmServico {
  TFrmConsSaldoCred_Mod() : TFrmServico(TrnConsultaSaldoCredito, 1110, 1184, 1185) {}
};
struct TFrmConsExtrato_Mod : TFrmServico {
  TFrmConsExtrato_Mod() : TFrmServico(TrnConsultaExtrato, 1400, 1403, 2358, "1") {}
  void TrataRetornoTransacao() override {
    if (NumeroDe(KALVOR_QTD_SERVICO_X) > 0) MostraResposta(lbTitulo.Caption);
  }
};
struct TFrmConsLiberacaoCartao_Mod : TFrmServico {
  TFrmConsLiberacaoCartao_Mod() : TFrmServico(TrnConsulta, 1401, 1404, 2357, "3") {}
  void TrataRetornoTransacao() override {
    constexpr std::size_t kMaximo = 128;
    if (LeCampo(KALVOR_SERVICO_RESPOSTA).empty()) return;
    auto texto = "\r\n" + TrataServicoM("", kMaximo);
    Caixa(texto, bxWarning);
    for (auto quebra = texto.find("\r\n"); quebra != texto.npos; quebra = texto.find("\r\n"))
      texto.replace(quebra, 2, " ");
    Grava(DORSEL_MENSAGEM_OPERADOR, texto.substr(0, kMaximo));
  }
};
struct TFrmConsUltimaFatura_Mod : TFrmServico {
  TFrmConsUltimaFatura_Mod() : TFrmServico(TrnConsulta, 1402, 1405, 801, "4") {}
  void TrataRetornoTransacao() override {
    if (!LeCampo(KALVOR_SERVICO_RESPOSTA).empty()) MostraResposta(lbTitulo.Caption);
  }
};

struct TFrmConsultaSaldoConvenio : TFrmAdc_Mod<TFrmTrn_Mod> {
  NumConvenio edNumConvenio{pnCaptura};
  TFrmConsultaSaldoConvenio() {
    Inicia(430, TrnConsultaSaldoConvenio);
    Grava(DORSEL_OPERACAO, "2");
  }
};

struct TFrmCon_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1418);
    auto* pdv = TransacoesHabilitadasDorsel;
    opcoes = {{Msg(1111), Realiza<TFrmConsSaldoCred_Mod>, pdv(DORSEL_TRANSACAO_HABILITADA_CONSULTA_SALDO_CREDITO)},
        {Msg(1396), Realiza<TFrmConsExtrato_Mod>, pdv(DORSEL_TRANSACAO_HABILITADA_CONSULTA_EXTRATO)},
        {Msg(1397), CriaExecutaForm<TFrmConsultaSaldoConvenio>, pdv(DORSEL_TRANSACAO_HABILITADA_CONSULTA_CONVENIO)},
        {Msg(1398), Realiza<TFrmConsLiberacaoCartao_Mod>, pdv(DORSEL_TRANSACAO_HABILITADA_CONSULTA_LIBERACAO_CARTAO)},
        {Msg(1399), Realiza<TFrmConsUltimaFatura_Mod>, pdv(DORSEL_TRANSACAO_HABILITADA_CONSULTA_ULTIMA_FATURA)}};
  }
};
int FrmCon_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCon_Mnu>(chamador); }

// ---- the card

struct TFrmLiberacaoCartao_Mod : TFrmServico {
  TFrmLiberacaoCartao_Mod() : TFrmServico(TrnLiberacaoCartao, 1401, 1404, 2356) {}
};
int FrmLiberacaoCartao_Mod(Form* chamador) { return Realiza<TFrmLiberacaoCartao_Mod>(chamador); }

class TFrmAlteracaoSenha_Mod : public TFrmServico {
 public:
  TFrmAlteracaoSenha_Mod() : TFrmServico(TrnAlteracaoSenha, 1421, 1422, 2355) {}

  bool VerificaCapturaSenha() override {
    SoValorDaMensagem valor(*this);
    if (LerSenhaForcada(lbTitulo.Caption, "Digite a Senha Atual:") != 0) return false;
    const auto& atual = aSenhaAtual.emplace(Digitada());
    if (atual.empty()) return false;  // the host must never set a new one without it
    for (;;) {
      if (!Pede("Digite a Senha Nova: ")) return false;
      const auto& nova = aSenhaNova.emplace(Digitada());
      if (!Pede("Redigite a Senha Nova: ")) return false;
      auto repetida = Digitada();
      if (repetida.empty()) continue;
      if (repetida == nova) {
        pDescritorTrn = {pDescritorTrn.code, pDescritorTrn.flag, TrnAlteracaoSenha, {atual.c_str(), nova.c_str()}};
        return true;
      }
      if (MsgBox(Msg(1456), Msg(1421), bxYesNo) != mrYes) return Encerra(801);
    }
  }

 private:
  bool Pede(const std::string& texto) { return ObtemCampoPinpad(texto, texto, lbTitulo.Caption, 0, 25) == 0; }
  static Secret Digitada() {
    auto senha = LeSegredo(KALVOR_DIGITADO_NO_PINPAD);
    Limpa({KALVOR_DIGITADO_NO_PINPAD});
    return senha.find_first_not_of(' ') == senha.npos ? Secret() : senha;
  }
  std::optional<Secret> aSenhaAtual, aSenhaNova;  // the message points at them: they stand in no field
};
int FrmAlteracaoSenha_Mod(Form* chamador) { return Realiza<TFrmAlteracaoSenha_Mod>(chamador); }

}  // namespace talvik
