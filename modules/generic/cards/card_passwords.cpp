// The password of a credit card is set or changed on the pinpad; a card is unblocked.
#include "modules/generic/generico.h"
#include "modules/templates/shown_amount.h"

namespace generico {

enum Senha : unsigned { kAtual, kNova };  // occurrences of KALVOR_RESPOSTA_PERGUNTA_5
constexpr int kDigitos = 4;

constexpr TDescritorTransacao TrnCadastramentoAlteracaoSenha{109, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, {KALVOR_RESPOSTA_PERGUNTA_5, Vez(kAtual)},
        {KALVOR_RESPOSTA_PERGUNTA_5, Vez(kNova)}, kIdentificacao, kTrilhas, kChip}};
constexpr TDescritorTransacao TrnDesbloqueioCartao{108, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_RESPOSTA_PERGUNTAS_EX}};

struct TFrmCad_Sen : TFrmTrn_Mod {
  TFrmCad_Sen() {
    lbTitulo.Caption = Msg(1466);
    pDescritorTrn = TrnCadastramentoAlteracaoSenha;
    edValor.Visible = false;
    // This form writes only the new password. Without the clearing, an answer left in kAtual by an
    // earlier transaction would go out as the current one.
    Limpa({KALVOR_RESPOSTA_PERGUNTA_5});
  }
  // The password itself is not returned: after a true result the caller fetches it with Bloco().
  // The local object valor has to live until the pinpad read is over, so it must keep its name and
  // scope.
  bool CapturaSenha(int aviso) {
    SoValorDaMensagem valor(*this);
    return LerSenhaForcada(lbTitulo.Caption, Formata(Msg(aviso), {kDigitos}), true) == 0 || Encerra();
  }
  static Secret Bloco() { return LeSegredo(KALVOR_BLOCO_SENHA); }

  bool VerificaCapturaSenha() override {  // the new one, twice
    do {
      if (!CapturaSenha(1457)) return false;
      // Both captures leave their block in the same field, so the first is copied before the
      // second is asked for.
      auto primeira = Bloco();
      if (!CapturaSenha(1458)) return false;
      // The new password is stored only when both blocks are equal. On a mismatch any answer but
      // mrNo starts again with the first capture, so neither entry is kept.
      if (Bloco() == primeira) return GravaCampoString(KALVOR_RESPOSTA_PERGUNTA_5, kNova, primeira) == 0;
    } while (Caixa(Msg(1456), bxYesNo | bxInfo) != mrNo);
    return Encerra(801);
  }
};
struct TFrmAlt_Sen : TFrmCad_Sen {
  TFrmAlt_Sen() { lbTitulo.Caption = Msg(1421); }
  bool VerificaCapturaSenha() override {
    // The order matters: the current password must be stored in kAtual before the base method
    // captures the new one into the same block field. A failure at either step leaves the new one
    // unasked.
    return CapturaSenha(1463) && GravaCampoString(KALVOR_RESPOSTA_PERGUNTA_5, kAtual, Bloco()) == 0 &&
           TFrmCad_Sen::VerificaCapturaSenha();
  }
};

struct TFrmCadAltSnh_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1464);
    opcoes = {{Msg(1465), CriaExecutaForm<TFrmCad_Sen>}, {Msg(1420), CriaExecutaForm<TFrmAlt_Sen>}};
  }
};
int FrmCadAltSnh_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCadAltSnh_Mnu>(chamador); }

struct TFrmDesbloqueioCartao_Mod : TFrmMod_Cons {
  TFrmDesbloqueioCartao_Mod() : TFrmMod_Cons(TrnDesbloqueioCartao, 2392, 2393) {}
};
bool RealizaTransacaoDesbloqueioCartao() { return Realiza_Consulta<TFrmDesbloqueioCartao_Mod>(); }

}  // namespace generico
