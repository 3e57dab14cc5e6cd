// Credit for either card, its cancellation, and a bonus that the shop has worked out. They read the card themselves.
#include "modules/loyalty/sulka/sulka.h"

namespace sulka {

enum { kReenvio, kTagSupervisor };
constexpr TCampoDescritor kLinhaSupervisor{KALVOR_TEXTO_MODULO, Vez(kTagSupervisor)};
constexpr TLinhas TrnCarga{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, DORSEL_SUBOPERACAO,
    DORSEL_TIPO_ENTRADA, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}};
constexpr TDescritorTransacao TrnCargaCredito{240, INTEIRO, TrnCarga,
    {{DORSEL_VALOR_TRANSACAO, 4}, {DORSEL_VALOR_BONUS, 4}, {KALVOR_TEXTO_MODULO, Vez(kReenvio)}, kLinhaSupervisor}};
constexpr TDescritorTransacao TrnCancCargaCredito{
    240, CANCELAMENTO, TrnCarga, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};
constexpr TDescritorTransacao TrnConcessaoBonusOffline{240, INTEIRO, TrnCarga, {kLinhaSupervisor}};

class TFrmCarga_Trn : public TFrmTrn_Mod {
 public:
  bool ValidaCamposForm() override { return TFrmTrn_Mod::ValidaCamposForm() && CapturaCartao(); }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() && Grava({{KALVOR_REDE_DESTINO, kRede}, {DORSEL_SUBOPERACAO, subFuncao_},
                                                   {DORSEL_TIPO_ENTRADA, Trim(LeCampo(KALVOR_TIPO_OPERACAO_CARTAO))}});
  }

 protected:
  void Inicia(int titulo, const TDescritorTransacao& trn, const char* subFuncao) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = trn;
    subFuncao_ = subFuncao;
    bCapturaSenha = true;
  }
  bool GravaSupervisor(const CodigoSupervisor& codigo) {
    return Grava(KALVOR_TEXTO_MODULO, "", kReenvio) && Grava(KALVOR_TEXTO_MODULO, codigo.Etiqueta(), kTagSupervisor);
  }

 private:
  bool CapturaCartao() {
    bool lido = LeCartaoDaRede(&lbMensagem, {.tipoVenda = std::nullopt, .redeEspecial = "1", .titulo = Msg(1148)});
    if (!lido) ModalResult = mrCancel;
    return lido;
  }
  const char* subFuncao_ = "";
};

// ---- the load

// One without its code would end the list, and the host would hear of less than the customer has paid.
static bool FormasDePagamentoInteiras() {
  int comCodigo = 0;
  while (NumeroDe(DORSEL_PRODUTO_INDICADOR_REFERENCIA, -1, comCodigo) >= 0) ++comCodigo;
  return comCodigo == 0 || ItensNoCampo(DORSEL_VALOR_FORMA_PAGAMENTO) <= comCodigo;
}
// How the customer has paid it, as the POS says
static void GravaFormasDePagamento() {
  constexpr std::size_t kMaximo = 256;
  constexpr int kFormas = 8;
  std::string texto;
  for (int i = 0; i < kFormas; ++i) {
    auto codigo = NumeroDe(DORSEL_PRODUTO_INDICADOR_REFERENCIA, -1, i);
    auto dados = LeCampo(DORSEL_DADOS_FORMA_PAGAMENTO, i);
    auto forma =
        Formata("%s%d::%s:%s", {i == 0 ? "FPAG:" : ";", codigo, RemoveFormato(LeCampo(DORSEL_VALOR_FORMA_PAGAMENTO, i)),
                                   Trim(dados).empty() ? "" : dados});
    if (codigo < 0 || texto.size() + forma.size() > kMaximo) break;
    texto += forma;
  }
  if (!texto.empty()) Grava(KALVOR_DADOS_PAGAMENTO, texto + '\0');
}

class TFrmCargaCredito : public TFrmCarga_Trn {
 public:
  Label lbValorTotal{pnCaptura, Msg(705)};
  ValorTransacao edValorTotal{{DORSEL_VALOR_TRANSACAO, 26}, pnCaptura, 12, Msg(1162)};
  Label lbValorTotalBonus{pnCaptura, Msg(1160)};
  ValorTransacao edValorTotalBonus{{DORSEL_VALOR_BONUS, 26}, pnCaptura, 12, Msg(1161)};
  CodigoSupervisor edCodigoSupervisor{pnCaptura};

  TFrmCargaCredito() {
    Inicia(EhCartaoBonus() ? 1320 : 1321, TrnCargaCredito, "01");
    edValorTotal.Visible = edValorTotalBonus.Visible = EhCartaoBonus();
    Limpa({DORSEL_VALOR_TRANSACAO, DORSEL_VALOR_BONUS});  // they are typed, or go empty
  }
  bool ValidaCamposForm() override {
    bool inteiras = EhCartaoBonus() || FormasDePagamentoInteiras();
    return (inteiras || Encerra(849)) && TFrmCarga_Trn::ValidaCamposForm();
  }
  bool GravaCamposKalvor() override {
    return TFrmCarga_Trn::GravaCamposKalvor() && GravaSupervisor(edCodigoSupervisor);
  }

 protected:
  bool AssumeRisco() override {
    return VerificaInversaoRisco({.apos = kEnviaDeNovo,
        .antesDeEnviar = [this] { reenviada_ = Grava(KALVOR_TEXTO_MODULO, "SC:1", kReenvio); },
        .semSupervisor = 801,
        .icone = bxInfo,
        .retiraCartao = false});
  }
  void TrataResposta() override {
    TFrmCarga_Trn::TrataResposta();
    if (reenviada_) return;
    if (Resultado() == 0 && !EhCartaoBonus()) GravaFormasDePagamento();
    TrataMensagensCartaoCHIP(0, lbMensagem, {});
  }

 private:
  bool reenviada_ = false;  // at the shop's risk
};
int FrmCargaCredito(Form* chamador) { return CriaExecutaForm<TFrmCargaCredito>(chamador); }

// ---- the other two

struct TFrmCargaCredito_Cnc : TFrmCancelamento<TFrmCarga_Trn> {
  TFrmCargaCredito_Cnc() {
    Inicia(EhCartaoBonus() ? 1325 : 1324, TrnCancCargaCredito, "11");
    edDtTransacao.digitos = 4;
  }
};
int FrmCargaCredito_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCargaCredito_Cnc>(chamador); }

struct TFrmConcessaoTrn_Bonus : TFrmCarga_Trn {
  CodigoSupervisor edCodigoSupervisor{pnCaptura};

  TFrmConcessaoTrn_Bonus() { Inicia(1326, TrnConcessaoBonusOffline, "21"); }
  bool GravaCamposKalvor() override {
    return TFrmCarga_Trn::GravaCamposKalvor() && GravaSupervisor(edCodigoSupervisor);
  }
  void TrataResposta() override {}
};
int FrmConcessaoTrn_Bonus(Form* chamador) { return CriaExecutaForm<TFrmConcessaoTrn_Bonus>(chamador); }

}  // namespace sulka
