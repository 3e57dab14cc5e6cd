// An amount is reserved on a gift card, and confirmed later. No chip step runs, and there is no second try.
#include "modules/templates/preauthorisation.h"

#include "modules/gift/gift/gift.h"

namespace gift {

constexpr TDescritorTransacao TrnPre{247, INTEIRO, TrnCartaoGift,
    {{DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA, KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA}};
constexpr TDescritorTransacao TrnPreAutorizacaoGiftCredito{
    247, MERCADORIA, TrnPre, {{DORSEL_HABILITA_ALTERACAO_VALOR, "VLDISP:"}, kIdentificacao, kTrilhas, kChip}};
constexpr TDescritorTransacao TrnConfirmacaoPreAut{247, MERCADORIA, TrnPre,
    {DORSEL_DATA_TRANSACAO, KALVOR_COD_AUTORIZACAO, DORSEL_NUM_DOCUMENTO, kIdentificacao, kTrilhas, kChip}};

// The host has a code for the operation with a real card and one for a virtual card. With both the operator is asked.
class TFrmGift_Trn : public TFrmTrn_Mod {
 public:
  struct TipoCartao : ListaLigada {
    explicit TipoCartao(Panel& painel)
        : ListaLigada({DORSEL_TIPO_CARTAO, 2183}, painel, Msg(2179), {{Msg(2230), 0}, {Msg(2231), 1}}, "") {
      Hint = Msg(14);
    }
    void Preenche() override {}
  } cbTipoCartao{pnCaptura};

  TFrmGift_Trn(const char* real, const char* naoReal) : operacoes_{real, naoReal} {
    cbTipoCartao.Visible = VerificaServico4(real) && VerificaServico4(naoReal);
    ExigeSenha();
  }
  bool VerificaCapturaSenha() override {
    if (cbTipoCartao.Visible)
      ExigeSenha(bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(
          PreencherZerosEsquerda(operacoes_[cbTipoCartao.ItemIndex], 3)));
    return TFrmTrn_Mod::VerificaCapturaSenha();
  }

 protected:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return void(Encerra(792));
    if (!VerificaCapturaSenha()) return;
    VerificaAutorizaTransacao();
    Encerra();
  }

 private:
  const char* const operacoes_[2];
};

struct TFrmPreGift_Pre : TFrmGift_Trn {
  TFrmPreGift_Pre() : TFrmGift_Trn("74", "75") {
    Inicia(2229, TrnPreAutorizacaoGiftCredito);
    edValor.Visible = true;
  }
};
int FrmPreGift_Pre(Form* chamador) { return CriaExecutaForm<TFrmPreGift_Pre>(chamador); }

struct TFrmCnfGift_Pre : TFrmGift_Trn {
  DataTransacao edDataTransacao{pnCaptura, 324, 323};
  CodAutorizacao edCodAutorizacao{pnCaptura, 329};
  DocumentoPreAutorizacao edNumDocumento{pnCaptura};
  CodEmpresa edCodEmpresa{pnCaptura};

  TFrmCnfGift_Pre() : TFrmGift_Trn("76", "82") {
    Inicia(344, TrnConfirmacaoPreAut);
    edValor.Visible = false;
  }
};
int FrmCnfGift_Pre(Form* chamador) { return CriaExecutaForm<TFrmCnfGift_Pre>(chamador); }

}  // namespace gift
