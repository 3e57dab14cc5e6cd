// The menu of Fininvest, its document, and the amounts to pay.
#include "modules/banking/jasko/bills/bill_values.h"
#include "modules/banking/jasko/fininvest/fininvest.h"

namespace jasko {

DocumentoFininvest::DocumentoFininvest(Panel& painel) : Panel(painel) {
  cbTipoDoc.ItemIndex = kBoleto;
  cbTipoDoc.OnChange = [this] { cbTipoDocChange(); };
}
void DocumentoFininvest::cbTipoDocChange() {
  const std::string kDicas[] = {
      Msg(264), "Informe o Número do Cartão Fininvest."_w, "Informe o Número do Contrato Fininvest."_w};
  codigo.EdDoc.MaxLength = Boleto() ? 48 : 16;
  if (dicaPorTipo) codigo.EdDoc.Hint = kDicas[cbTipoDoc.ItemIndex];
  if (codigo.EdDoc.Enabled) codigo.EdDoc.Clear();
  if (tipoDoPos_) return;
  codigo.edTpEntrada.Enabled = cbTipoDoc.ItemIndex != kContrato;  // which is always typed
  codigo.edTpEntrada.SetText(codigo.edTpEntrada.Enabled ? "" : "1");
}

constexpr auto TrnConsultaPagamentoFin =
    kConsultaNaRede + kValoresDoDocumento + Linhas({DORSEL_FORMA_PAGAMENTO}) + kDocumentoDaVez + Linhas({Dado(5)});

namespace {

// Sends nothing: the host has been asked already.
struct TFrmCPG_CFN : EsperaOperador<TFrmConfirma> {
  DocumentoFininvest documento{pnCaptura};
  ValoresDaConta valores{pnCaptura};
  Label lbValorMin{pnCaptura, "Valor Mínimo:"_w};
  EditValor edValorMin{pnCaptura, 12, ""};
  const RegistroFixo ServACPFin = ServicoA();

  TFrmCPG_CFN() {
    lbTitulo.Caption = "Consulta Pagamento";
    documento.cbTipoDoc.ItemIndex = int(NumeroDe(DORSEL_FORMA_PAGAMENTO));
    documento.cbTipoDoc.Enabled = valores.edPorcentagem.Visible = false;
    documento.codigo.ocorrencia = modulo.serie.IndiceAtual;
    Preenche(edValorMin, Dollar(ServACPFin(17, 28)));
  }
  void SegueModos(const RegistroFixo& ServACB) {
    auto modo = [&](std::size_t posicao) { return documento.Boleto() ? ServACB[posicao] : char(kAlteravel); };
    valores.edValor.Segue(modo(27), Trim((documento.Boleto() ? ServACB : ServACPFin)(5, 16)));
    valores.edVencimento.Segue(modo(30), VencimentoDoHost(ServACB));
    valores.edAcrescimos.Segue(modo(28));
    valores.edDesconto.Segue(modo(29));
    valores.edValorTotal.Segue(modo(26));
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    AceitaDocumento(*this, valores.Documento(), ServACPFin(29, 32));
    ModalResult = mrCancel;
  }
};

class TFrmCFN_CCB : public EsperaOperador<TFrmConfirma> {
 public:
  DocumentoFininvest documento{pnCaptura};

  TFrmCFN_CCB() {
    Define("Consulta Código de Barras"_w, TrnConsultaCodigoBarras, "33");
    documento.cbTipoDoc.Enabled = serie.fatura;  // a bill has a bar code
    serie.ServACPP = ServicoA();
    serie.Digitado = !serie.AchaDocumento();
    documento.codigo.ocorrencia = serie.IndiceAtual;
  }

 private:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Grava(KALVOR_TEXTO_MODULO, serie.Documento());
    if (documento.Boleto() && !Consulta(TrnConsultaCodigoBarras)) return Recusado(true);
    auto ServACB = documento.Boleto() ? ServicoA() : RegistroFixo{std::string(31, '0')};
    GravaCamposConsultaPagto(ServACB);
    if (!Consulta(TrnConsultaPagamentoFin)) return Recusado(false);
    if (!VerificaPagamentoFininvestHabilitado()) return;
    CriaExecutaFormCom<TFrmCPG_CFN>(this, [&](auto& form) { form.SegueModos(ServACB); });
    if (serie.aceitos.empty()) return void(ModalResult = mrCancel);
    if (!serie.Digitado) {
      ++serie.IndiceAtual;
      serie.RecusaExcedentes();
    }
    ModalResult = FrmMnu_For(this);
  }
  void GravaCamposConsultaPagto(const RegistroFixo& ServACB) {
    auto valor = RemoveFormato(ServACB(5, 16));
    const Valor dados[] = {"1", documento.Boleto() && !valor.empty() ? valor : "0", Numero(valor, 0), "0", "0",
        RemoveFormato(ServACB(17, 24))};
    for (unsigned i = 0; i < std::size(dados); ++i) GravaDado(i, dados[i]);
    Grava(KALVOR_SUBFUNCAO, "32");
  }
  bool VerificaPagamentoFininvestHabilitado() {
    auto resposta = ServicoA();
    if (resposta.Numero(5, 16, -1) >= 0 && resposta.Numero(17, 28, -1) >= 0) return true;
    Caixa("O Pagamento Fininvest não está habilitado para esta Empresa"_w);
    return Encerra("Pagamento Fininvest Nao Habilitado");
  }

  void Recusado(bool peloCodigo) {
    bool comMotivo = RegistraRecusa(*this);
    if (comMotivo && serie.Digitado && peloCodigo) return void(Encerra());
    if (comMotivo && !serie.Digitado) {
      ++serie.IndiceAtual;
      if (serie.AchaDocumento()) return;  // the next confirm is for the POS's next document
    }
    ModalResult = mrCancel;
  }

  Serie& serie = modulo.serie;
};

struct TFrmFin_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "PAGAMENTO FININVEST";
    pedido = "Selecione o tipo de pagamento Fininvest";
    opcoes = {{"Pagamento de Conta", &TFrmFin_Mnu::Conta, Habilitado("PagamentoContaFininvest", true)},
        {"Pagamento da Fatura", &TFrmFin_Mnu::Fatura, Habilitado("PagamentoFaturaFinivest", true)}};
  }
  void Conta() {
    if (modulo.TrnCNC)
      Encerra("ATENÇÃO: Não há tratamento para essa solicitação."_w);
    else if (PreparaServico({.grupo = kGrupoFininvest}))
      CriaExecutaForm<TFrmCFN_CCB>(this);
  }
  void Fatura() {
    if (!PreparaServico({.grupo = kGrupoFininvest})) return;
    modulo.serie.fatura = true;
    ModalResult = modulo.TrnCNC ? FrmCnc_Mnu(this) : CriaExecutaForm<TFrmCFN_CCB>(this);
  }
};

}  // namespace
int FrmFin_Mnu(Form* chamador) { return CriaExecutaForm<TFrmFin_Mnu>(chamador); }

}  // namespace jasko
