// The pre-authorisation of a prescription, and the sale against it. Both send it as one item of fixed columns.
#include "modules/pharmacy/hervo/hervo.h"

namespace hervo {

constexpr int kMaximo = 10;  // medicines

// A column that the POS has left out, as for a product without a prescription, still has its place: otherwise the host
// would read amounts and quantities out of their neighbours.
constexpr TCampoDescritor Texto(unsigned campo, std::uint16_t largura) { return {campo, Tam(largura), 2, JUNTO}; }
constexpr TCampoDescritor Numeros(unsigned campo, std::uint16_t largura) { return {campo, Tam(largura), 1, JUNTO}; }

constexpr TDescritorTransacao ComReceita(const TDescritorTransacao& inicio, const char* pVersao) {
  return {240, MERCADORIA, inicio,
      {{DORSEL_QTD_PRODUTOS, JUNTO}, {KALVOR_REPETIDOR, Tam(11)}, Texto(DORSEL_DATA_RECEITA, 8),
          Texto(DORSEL_PRODUTO_TIPO_CONSELHO, 1), Numeros(DORSEL_PRODUTO_DADOS_OPERADORA, 12),
          Texto(DORSEL_PRODUTO_NOME, 2), Texto(DORSEL_RECEITA_DADOS, 2), Numeros(DORSEL_PRODUTO_CODIGO, 13),
          Numeros(DORSEL_PRODUTO_VALOR, 8), Numeros(DORSEL_PRODUTO_VALOR_UNITARIO, 8),
          Numeros(DORSEL_PRODUTO_QTD_PRESCRITA, 4), Numeros(DORSEL_PRODUTO_QTD, 4),
          Numeros(DORSEL_PRODUTO_INDICADOR_REFERENCIA, 2), "", pVersao}};
}
constexpr TDescritorTransacao TrnVendaPreAutorizacao =
    ComReceita({240, INTEIRO, TrnComCartao,
                   {DORSEL_COD_AUTORIZACAO_PBM, DORSEL_VALOR_TOTAL, Numeros(DORSEL_CRM, 10), Texto(DORSEL_UF, 2),
                       {DORSEL_TIPO_VENDA_PBM, JUNTO}, Numeros(DORSEL_VALOR_TRANSACAO, 12),
                       Numeros(DORSEL_RECEITA_BRUTA, 12), Numeros(DORSEL_VALOR_CARTAO, 12)}},
        "VRS:3");
constexpr TCampoDescritor kSemValor{"000000000000", JUNTO};
constexpr TDescritorTransacao TrnPreAutorizacao =
    ComReceita({240, INTEIRO, TrnComCartao,
                   {{"          ", JUNTO}, {"  ", JUNTO}, {DORSEL_TIPO_VENDA_PBM, JUNTO}, kSemValor, kSemValor,
                       kSemValor, {"            ", JUNTO}}},
        "VRS:2");

struct TipoVenda : ListaLigada {
  enum { kCartao, kVista };
  explicit TipoVenda(Panel& painel)
      : ListaLigada({DORSEL_TIPO_VENDA_PBM, 327}, painel, Msg(1273),
            {{"0 - Cartão"_w, kCartao}, {"1 - À Vista"_w, kVista}}, "") {
    Hint = Msg(298);
  }
};
struct QtdeMedicamentos : Corrigivel<> {
  explicit QtdeMedicamentos(Panel& painel)
      : Corrigivel(painel, {.campo = DORSEL_QTD_PRODUTOS,
                               .rotulo = 640,
                               .dica = 1316,
                               .maximo = 2,
                               .regra = {[](const std::string& n) { return Numero(n, 0) <= kMaximo; }, 1318},
                               .limite = kMaximo}) {}
};

class TFrmComReceita_Trn : public TFrmTrn_Mod {
 protected:
  using TFrmTrn_Mod::TFrmTrn_Mod;
  bool ValidaDados() override { return TFrmTrn_Mod::ValidaDados() && CabeListaDoPos(kMaximo); }
  bool CompletaMensagem() override {
    if (!FrmCapturaReceita_Mod()) return Encerra();
    auto medicamentos = NumeroDe(DORSEL_QTD_PRODUTOS);
    Repete(medicamentos);
    return Grava(DORSEL_QTD_PRODUTOS, PreencherZerosEsquerda(std::to_string(medicamentos), 2));
  }
};

// ---- pre-authorisation

struct TFrmPreAut_Pre : TFrmComReceita_Trn {
  QtdeMedicamentos edQtdeMedicamentos{pnDados};
  TipoVenda cbTipoVenda{pnDados};

  TFrmPreAut_Pre() : TFrmComReceita_Trn("05", 438, TrnPreAutorizacao) {
    edValor.Visible = edCodAutoriz.Visible = pnVenda.Visible = false;
    Limpa({DORSEL_COD_AUTORIZACAO_PBM});
  }
  bool DizQuantidades() override {  // how many are sold may be open yet where they are prescribed
    return TemQuantidades(DORSEL_PRODUTO_QTD_PRESCRITA, unsigned(NumeroDe(DORSEL_QTD_PRODUTOS))) ||
           TFrmComReceita_Trn::DizQuantidades();
  }
  void TrataAprovacao() override {
    GravaServicoQ_033();
    GravaCodigoAutorizacao();
  }
};
int FrmPreAut_Pre(Form* chamador) { return CriaExecutaForm<TFrmPreAut_Pre>(chamador); }

// ---- sale

constexpr Regras Importe(unsigned campo, int rotulo, int dica) {
  return {.campo = campo,
      .rotulo = rotulo,
      .dica = dica,
      .maximo = 13,
      .vazio = 26,
      .zero = 790,
      .zeros = 12,
      .soAberto = true};
}

class TFrmPreAut_Ven : public TFrmComReceita_Trn {
 public:
  TFrmPreAut_Ven() : TFrmComReceita_Trn("02", 533, TrnVendaPreAutorizacao) { edValor.rotulo.Caption = Msg(705); }
  void IniciaCamposForm() override {
    TFrmComReceita_Trn::IniciaCamposForm();
    if (edCRF.Enabled) edUF.Enabled = false;
    edCRF.OnChange = [this] { edUF.Enabled |= !edCRF.Text().empty(); };
    // Of the two parts the POS can give only the one that its kind of sale names.
    if (cbTipoVenda.ItemIndex != TipoVenda::kVista) edValorVista.Clear(), edValorVista.Enabled = false;
    if (cbTipoVenda.ItemIndex != TipoVenda::kCartao) edValorCartao.Clear(), edValorCartao.Enabled = false;
    cbTipoVenda.OnChange = [this] {
      edValorVista.Enabled = cbTipoVenda.ItemIndex == TipoVenda::kVista;
      edValorCartao.Enabled = cbTipoVenda.ItemIndex == TipoVenda::kCartao;
      for (auto* edit : {&edValorVista, &edValorCartao})  // what was typed for the other kind would be sent too
        if (!edit->Enabled) edit->Clear();
    };
  }

 private:
  bool ValidaDados() override {
    if (edUF.Valor().size() != 2) edUF.Clear();
    return TFrmComReceita_Trn::ValidaDados();
  }

  Corrigivel<> edCRF{
      pnDados, {.campo = DORSEL_CRM,
                   .rotulo = 1276,
                   .dica = 1275,
                   .maximo = 10,
                   .regra = {[](const std::string& crf) { return Numero(crf, 1) != 0 && crf.size() <= 10; }, 1286},
                   .zeros = 10}};
  Corrigivel<> edUF{pnDados, {.campo = DORSEL_UF,
                                 .rotulo = 1277,
                                 .dica = 1315,
                                 .maximo = 2,
                                 .regra = {VerificaEstado, 830},
                                 .zeros = 2,
                                 .teclas = SoLetras,
                                 .maiuscula = true}};
  Corrigivel<EditValor> edValorTransacao{pnDados, Importe(DORSEL_VALOR_TRANSACAO, 1278, 26)};
  TipoVenda cbTipoVenda{pnDados};
  Corrigivel<EditValor> edValorVista{pnDados, Importe(DORSEL_RECEITA_BRUTA, 1279, 32)};
  Corrigivel<EditValor> edValorCartao{pnDados, Importe(DORSEL_VALOR_CARTAO, 1280, 1293)};
  QtdeMedicamentos edQtdeMedicamentos{pnDados};
};
int FrmPreAut_Ven(Form* chamador) { return CriaExecutaForm<TFrmPreAut_Ven>(chamador); }

}  // namespace hervo
