// How the customer pays the accepted documents.
#include <algorithm>

#include "modules/banking/jasko/bills/bills.h"
#include "modules/banking/jasko/bills/card_payment.h"
#include "modules/banking/jasko/fininvest/fininvest.h"

namespace jasko {

namespace {
class TFrmMnu_For : public TFrmMnu_Mod {
 public:
  Panel Panel1{pnCorpo};
  StringGrid STGDocumento{Panel1, {{30}, {342}, {90}}};
  Label lbValor{Panel1, Msg(546)};
  EditValor edValor{Panel1, 12, ""};

  TFrmMnu_For() {
    lbTitulo.Caption = "Formas de Pagamento";
    pedido = "Selecione a forma de pagamento";
    Preenche(edValor, Dollar(LeCampo(DORSEL_VALOR_TOTAL)));
    STGDocumento.SetRow(0, {"Ord.", "Documento", "Valor"});
    int linha = 0;
    for (auto& documento : serie.aceitos) {
      ++linha;
      STGDocumento.SetRow(linha, {std::to_string(linha), documento.codigo, Dollar(std::to_string(documento.total))});
    }
    STGDocumento.RowCount = 1 + std::max(linha, 4);
    Grava(KALVOR_PROCESSA_CARTAO, "0");
  }

  void IniciaFormularioMenu() override {
    auto& doBanco = modulo.h[ServicoHzinho_Pagamento];
    auto permite = [&](Forma forma) { return serie.Forma_Pagto[forma] == '1' && !partes.Tem(forma); };
    auto naConta = [&](std::size_t h, std::size_t a) { return !fininvest && doBanco.Sim(h) && serie.ServACP.Sim(a); };
    opcoes = {{"Dinheiro", [this] { fininvest ? PagaFininvest(kDinheiro) : FrmPgt_Din(this); }, permite(kDinheiro)},
        {"Cheque", [this] { fininvest ? PagaFininvest(kCheque) : FrmPgt_Chq(this); }, permite(kCheque)},
        {"Crédito"_w, &TFrmMnu_For::Credito, permite(kCredito)}, {"Débito"_w, &TFrmMnu_For::Debito, permite(kDebito)},
        {"Saque", [this] { PagaComSaque(*this); }, !fininvest && Habilitado("SaqueCB") && modulo.h.PagaComSaque()},
        {"Déb "_w + NomeDoBanco(), [this] { PagaComDebitoContaCB(*this); }, naConta(28, 61)},
        {"Créd "_w + NomeDoBanco(), [this] { PagaComCreditoContaCB(*this); }, naConta(29, 62)}};
    if (OpcaoErrada())
      for (auto& opcao : opcoes) opcao.habilitada = false;
  }
  void SemOpcao() override {
    if (OpcaoErrada())
      Caixa(
          serie.fatura
              ? "Este Código de Barras informado não é um boleto de\n\rfatura Fininvest. Selecione a opção Pagamento de Contas."_w
              : "Este Código de Barras informado é um boleto de\n\rfatura Fininvest. Selecione a opção Pagamento de Fatura."_w,
          bxError);
    TFrmMnu_Mod::SemOpcao();
  }

 private:
  // Fininvest's invoices are those that cannot be paid on credit.
  bool OpcaoErrada() const { return fininvest && serie.fatura == (serie.Forma_Pagto[kCredito] == '1'); }

  bool LeCartao(TipoVenda tipoVenda) {  // for the bank's host
    GravaDado(0, "SEQ_CB:1");
    Grava(KALVOR_TIPO_VENDA, tipoVenda);
    return ConsultaCartao(false) && (!modulo.h.PagTrnGen() || TrataRedesHabilitadasPagamento() || Encerra());
  }
  void NoModuloDoCartao(TipoVenda tipoVenda) {
    Grava(KALVOR_TIPO_VENDA, tipoVenda);
    PagaNoModuloDoCartao(*this);
  }
  void Credito() {
    Grava(KALVOR_REDE_ESPECIAL, "1");
    if (modulo.h.PagTrnGen() && !fininvest) return NoModuloDoCartao(kVendaCredito);
    if (LeCartao(fininvest ? kVendaCreditoFininvest : kVendaCreditoNoBanco))
      (fininvest ? FrmPFN_Cred : FrmPgt_Crd)(this);
  }
  void Debito() {
    bool noModulo = modulo.h.PagTrnGen();
    if (fininvest && (noModulo || LeCartao(kVendaDebitoFininvest)))
      PagaFininvest(kDebito);  // a card's module reads it when the amount is known
    else if (!fininvest && noModulo)
      NoModuloDoCartao(kVendaDebito);
    else if (!fininvest && LeCartao(kVendaDebitoNoBanco))
      FrmPgt_Deb(this);
  }

  int PagaFininvest(Forma forma) {
    auto modo = serie.ServACPP[8];
    if (modo != kVariasFormas) return modo == kUmaForma ? PagaTudo(this, forma) : mrCancel;
    bool ultima = voltou_ && std::ranges::count(opcoes, true, &Opcao::habilitada) == 1;
    voltou_ = true;
    int resultado = FrmMFP_FIN(this, partes, forma, ultima);
    if (resultado == mrYes) MantemCampos();  // the card and the PIN of a debit part go out with the last part
    return resultado;
  }

  Serie& serie = modulo.serie;
  const bool fininvest = modulo.GrupoPagto == kGrupoFininvest;
  Partes partes;
  bool voltou_ = false;
};
}  // namespace
int FrmMnu_For(Form* chamador) { return CriaExecutaForm<TFrmMnu_For>(chamador); }

}  // namespace jasko
