// The sale, in the order of its screens: the query for the PIN's key, the code with the PIN, the medicines.
#include "modules/pharmacy/kamo/kamo.h"
#include "modules/templates/document_pin.h"

namespace kamo {

// ---- the key for the PIN

constexpr TDescritorTransacao TrnObtemDadosCriptografia{
    240, CONSULTA, TrnConsultaMedicamentos, {{DORSEL_NSU_TRIVO, "ECHO:"}}};
constexpr int kObtemDadosCriptografia = 4;

struct TFrmObtemDadosCriptografia : TFrmAutoriz_Trn {
  TFrmObtemDadosCriptografia()
      : TFrmAutoriz_Trn(kKamo, kObtemDadosCriptografia, 2089, Kamo().ComVersao(TrnObtemDadosCriptografia)) {}
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    HelperExchange consulta(HelperExchange::kAsked);
    int resultado = VerificaAutorizaTransacao();
    GravaAudit(0, "Cód. Resposta Dados Criptografado: "_w + std::to_string(resultado));
    if (resultado == 0) GuardaChave();
    ModalResult = resultado == 0 ? mrOk : mrCancel;
  }
  static void GuardaChave() {
    auto chave = LeSegredo(KALVOR_SERVICO_3, 21);
    if (chave.empty()) return;
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
    if (NumeroDe(KALVOR_QTD_SERVICO_3) != 0) return;
    Grava(KALVOR_QTD_SERVICO_3, "1");
    GravaCampoString(KALVOR_SERVICO_3, 0, chave);
  }
};

static bool TemEcho() { return !Trim(LeCampo(DORSEL_NSU_TRIVO)).empty(); }
static bool RealizaObtemDadosCriptografia() {
  auto semConsulta = [](const std::string& motivo, bool segue) {
    GravaAudit(0, "RealizaObtemDadosCriptografia - " + motivo);
    return segue;
  };
  auto senha = NumeroDe(DORSEL_INDICADOR_SENHA, -1);
  if (senha == -1) return semConsulta("Campo obrigatório para identificar se coleta ou não a senha"_w, false);
  if (senha == 0) return semConsulta("Não coleta senha, segue o fluxo"_w, true);
  if (senha == 1 && !TemEcho()) return semConsulta("Não foi enviado no dorsel o campo 701-043"_w, false);
  GravaAudit(0, "ConsultaObtemDadosCriptografiaKamo");
  bool obteve = Confirmada<TFrmObtemDadosCriptografia>();
  GravaAudit(0, obteve ? "Obteve Dados Criptografado. " : "Erro Obtem Dados Criptografado. ");
  return obteve;
}
static void TrataErroRealizaObtemDadosCriptografia() {
  GravaAudit(0, "Menu Venda - Erro RealizaObtemDadosCriptografia. ");
  PresetaRecusa(2254);
  MsgBox(Msg(2254), Kamo().TITULO_APLICACAO);
}

// ---- the sale

constexpr TDescritorTransacao TrnVenda{240, MERCADORIA, TrnVendaMedicamentos(DORSEL_PRODUTO_QTD),
    {{KALVOR_BLOCO_SENHA, "SNH:"}, {KALVOR_DADO_DA_MENSAGEM, "VRS:", Tam(8)}}};
constexpr TDescritorTransacao TrnVendaComPreco{240, MERCADORIA, TrnConsultaMedicamentos,
    {DORSEL_CUPOM_FISCAL, DORSEL_QTD_PRODUTOS, {KALVOR_REPETIDOR, Tam(3)}, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD,
        DORSEL_PRODUTO_VALOR_UNITARIO}};

struct TFrmVenda_Med : TFrmVen_Trn {
  TFrmVenda_Med() : TFrmVen_Trn(kKamo, Kamo().Versao() ? TrnVenda : TrnVendaComPreco) {
    bCapturaSenha = Kamo().iVersaoProtocolo == 2 && NumeroDe(DORSEL_INDICADOR_SENHA) == 1 && TemEcho();
  }
  bool GravaCamposKalvor() override {
    if (Kamo().Versao()) {
      Grava(KALVOR_DADO_DA_MENSAGEM, Kamo().Versao());
      Limpa({DORSEL_PRODUTO_VALOR_UNITARIO});
    }
    return TFrmVen_Trn::GravaCamposKalvor();
  }
  bool VerificaCapturaSenha() override {
    if (!bCapturaSenha) return true;
    DocumentoComoCartao(edCodAutoriz.Valor(), {.digitado = false});
    return LerSenha(lbTitulo.Caption) == 0 || Encerra(793);
  }
  bool TrataListaMedicamentos() override { return FrmCapturaListaMedicamentos_Mod() || Encerra(801); }
  void TrataAprovacao() override {
    GravaConvenio();
    GravaServicoX(Kamo().Item());  // their number too: a part may have been authorised
  }
};

int FrmVenda_Med(Form* chamador) {
  if (Kamo().iVersaoProtocolo != 2 || RealizaObtemDadosCriptografia()) return CriaExecutaForm<TFrmVenda_Med>(chamador);
  TrataErroRealizaObtemDadosCriptografia();
  KalvorGravaArquivo();
  if (chamador) chamador->ModalResult = mrOk;
  return mrOk;
}

// ---- the medicines

constexpr ColunaLista kVendidos[] = {ColunaCodigo(641, 641, 100), ColunaQtde(DORSEL_PRODUTO_QTD, 100),
    ColunaPreco(DORSEL_PRODUTO_VALOR_UNITARIO, 635, 136, 70, 8)};
constexpr ColunaLista kDevolvidos[] = {ColunaCodigo(641, 641, 100), ColunaQtde(DORSEL_PRODUTO_QTD_PRESCRITA, 100)};

class TFrmCapturaListaMedicamentos_Mod : public TFrmCapturaLista {
 public:
  TFrmCapturaListaMedicamentos_Mod()
      : TFrmCapturaLista(535, Devolucao() ? kDevolvidos : std::span(kVendidos).first(ComPreco() ? 3 : 2),
            Devolucao() ? DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO : DORSEL_QTD_PRODUTOS) {
    if (!ComPreco() && ItensNoCampo(DORSEL_PRODUTO_CODIGO) > 0) Limpa({DORSEL_PRODUTO_VALOR_UNITARIO});
  }

 private:
  enum { kCodigo, kQuantidade, kPreco };
  static bool Devolucao() { return NumeroDe(DORSEL_OPERACAO) == kCancelamento; }
  static bool ComPreco() { return !Devolucao() && Kamo().iVersaoProtocolo == 0; }
  bool ValidaItem() override { return Confere(kCodigo) && (!ComPreco() || Confere(kPreco)) && Confere(kQuantidade); }
};
bool FrmCapturaListaMedicamentos_Mod() { return Confirmada<TFrmCapturaListaMedicamentos_Mod>(); }

}  // namespace kamo
