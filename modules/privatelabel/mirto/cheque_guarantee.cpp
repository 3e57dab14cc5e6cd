// The guarantee of a holder's cheques: first the data of the purchase, then the list, which asks the host.
#include "modules/privatelabel/mirto/mirto.h"
#include "modules/privatelabel/template/pos_lists.h"

namespace mirto {

constexpr int kMaximoCheques = 12;
constexpr const char *kTitulo = "Consulta Garantida Cheque", *kQtdeCheques = "Qtde Cheques:",
                     *kExcesso = "Foram informados mais de 12 cheques. A quantidade Máxima é 12."_w;

// ---- the cheques

constexpr TDescritorTransacao TrnGarantia{240, INTEIRO, TrnComCartao,
    {DORSEL_CUPOM_FISCAL, DORSEL_DATA_PDV, DORSEL_HORA, DORSEL_DATA_EMISSAO, KALVOR_BLOCO_SENHA, "001", DORSEL_CPF_CNPJ,
        DORSEL_QTD_PRODUTOS, {KALVOR_REPETIDOR, Tam(1)}, KALVOR_DADO_DA_MENSAGEM}};

enum { kBanco, kAgencia, kConta, kDigitoConta, kCheque, kDigitoCheque, kValorCheque, kVencimento };
constexpr ColunaLista kDigitoVerificador{
    .campo = 0, .rotulo = "Dígito:"_w, .dica = 57, .maximo = 1, .tipo = kDigito, .vazio = 807};
constexpr ColunaLista kCheques[] = {
    {.campo = DORSEL_CHEQUE_BANCO,
        .rotulo = 570,
        .dica = 54,
        .largura = 50,
        .maximo = 5,
        .vazio = 804,
        .ajusta = [](std::string banco) { return UpperCase(banco); }},
    {.campo = DORSEL_CHEQUE_AGENCIA, .rotulo = 571, .dica = 55, .largura = 70, .maximo = 10, .vazio = 805},
    {.campo = DORSEL_CHEQUE_CONTA, .rotulo = 572, .dica = 56, .largura = 100, .maximo = 14, .vazio = 806},
    kDigitoVerificador,
    {.campo = DORSEL_CHEQUE_NUMERO, .rotulo = 575, .dica = 58, .largura = 100, .maximo = 14, .vazio = 808},
    kDigitoVerificador,
    {.campo = DORSEL_VALOR_PAGO,
        .rotulo = "Valor Cheque:",
        .dica = 1525,
        .largura = 100,
        .maximo = 12,
        .tipo = kValor,
        .vazio = 790},
    {.campo = DORSEL_CHEQUE_VENCIMENTO,
        .rotulo = "Vencimento:",
        .dica = 1525,
        .largura = 100,
        .tipo = kData,
        .regra = {DataDesdeHoje, 787}},
};

class TFrmCapturaCheque_Mod : public TFrmCapturaLista {
 public:
  TFrmCapturaCheque_Mod() : TFrmCapturaLista(kTitulo, kCheques, DORSEL_QTD_PRODUTOS) {
    pDescritorTrn = TrnGarantia;
    digitaQuantidade = true;
    maximo = kMaximoCheques;
    listaDoPos = kAlteravel;
    lbQtdeProdutos.Caption = kQtdeCheques;
    btRetorna.Caption = Msg(554);
    lbNumItem.Caption = Msg(643);
    sgListaProduto.Columns[0].Width = 30;
    edQtdeProdutos.SetText(std::to_string(NumeroDe(DORSEL_QTD_PRODUTOS)));  // checked by the form before
    edQtdeProdutos.ReadOnly = true;
  }
  bool GravaCamposKalvor() override {
    KeepFields parcelas{DORSEL_NUM_PARCELAS};  // the host hears of each cheque
    return TFrmCapturaLista::GravaCamposKalvor();
  }

 private:
  static constexpr std::size_t kRegistro = 65;
  std::string RegistroDoCheque(int i) const {  // longer than that when a column has pushed the others
    constexpr std::pair<int, int> kLarguras[] = {{kBanco, 5}, {kAgencia, 10}, {kConta, 15}, {kCheque, 15}};
    std::string registro, dia = DateText(ParseDate(Celula(kVencimento, i)).value_or(Today()), "");
    for (auto [coluna, largura] : kLarguras) registro += PreencherBrancosDireita(Celula(coluna, i), largura);
    registro += PreencherZerosEsquerda(Celula(kValorCheque, i), 12);
    return registro + Trecho(dia, 5, 8) + Trecho(dia, 3, 4) + Trecho(dia, 1, 2);
  }
  void Estrada() override {
    if (!GravaCamposKalvor()) return;
    for (int i = 0; i < Itens(); ++i) {
      auto registro = RegistroDoCheque(i);
      if (registro.size() > kRegistro) return void(Encerra(1593));
      Grava(KALVOR_DADO_DA_MENSAGEM, registro, unsigned(i));
    }
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(Itens());
    VerificaAutorizaTransacao();
    Encerra();
  }
  void AvisaExcesso(bool) override { Caixa(kExcesso, bxWarning); }

  Label lbValor{pnDados, Msg(546)};
  Ligado<EditValor> edValor{DORSEL_VALOR_TOTAL, pnDados, 12, Msg(1525)};
};

// ---- the purchase

struct TFrmChq_Trn : TFrmTrn_Mod {
  Dado edCupomFiscal{pnCaptura, kCupomFiscal};
  DataHoraPDV momento{pnCaptura};
  Dado edCPFCGC{pnCaptura, {.campo = DORSEL_CPF_CNPJ, .rotulo = 578, .dica = 11, .vazio = 803, .mascara = CPF}};
  Dado edQtdeCheques{pnCaptura, {.campo = DORSEL_QTD_PRODUTOS, .rotulo = kQtdeCheques, .dica = 145, .maximo = 2}};
  DataEmissao edDEmissao{pnCaptura};

  TFrmChq_Trn() {
    Inicia(kGarantia, kTitulo);
    edDEmissao.regras.soAberto = false;
    if (RemoveFormato(LeCampo(DORSEL_CPF_CNPJ)).size() > 11) edCPFCGC.SetMask(CNPJ);  // it must not be cut to a CPF
  }
  void IniciaCamposForm() override {
    TFrmTrn_Mod::IniciaCamposForm();
    momento.Completa(false);
  }
  bool ValidaCamposForm() override {
    if (!edValor.Valida(*this) || !edCupomFiscal.Valida(*this) || !edDEmissao.Valida(*this) || !edCPFCGC.Valida(*this))
      return false;
    auto cheques = Numero(edQtdeCheques.Valor(), 0);
    if (cheques < 1) {
      auto texto = Formata("Quantidade de Cheques Inválida. Informe novamente (máx.%d)."_w, {kMaximoCheques});
      return Reabre(texto, edQtdeCheques, bxWarning);
    }
    if (cheques <= kMaximoCheques) return true;
    Reabre(kExcesso, edQtdeCheques);
    edQtdeCheques.SetText(std::to_string(kMaximoCheques));
    return false;
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Grava(DORSEL_DATA_EMISSAO, edDEmissao.Visible ? edDEmissao.Valor() : "");
    CriaExecutaForm<TFrmCapturaCheque_Mod>();  // answers the POS, also when it is given up
    ModalResult = mrOk;
  }
};
int FrmChq_Trn(Form* chamador) {
  if (!ListaIncompleta({DORSEL_CHEQUE_BANCO, DORSEL_VALOR_PAGO})) return CriaExecutaForm<TFrmChq_Trn>(chamador);
  NegaPedido(1593);  // a cheque without its value would be guaranteed for 0,00
  if (chamador) chamador->ModalResult = mrOk;
  return mrOk;
}

}  // namespace mirto
