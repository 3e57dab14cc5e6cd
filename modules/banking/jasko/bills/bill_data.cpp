// What the host knows of a bill is shown and completed, and the host is asked whether it can be paid so.
#include <climits>

#include "modules/banking/jasko/bills/bill_values.h"
#include "modules/banking/jasko/bills/bills.h"

namespace jasko {

constexpr auto TrnConsultaPagamento =
    kConsultaNaRede + kValoresDoDocumento + kDocumentoDaVez + Linhas({{KALVOR_DADO_DA_MENSAGEM, Vez(5), 5}});

namespace {

// The host has named another total than the screen's. It holds, unless the operator types a third.
struct TFrmCapturaValorTotal_Mod : EsperaOperador<TFrmConfirma> {
  Label lbValorTotal{pnCaptura, "Valor Total:"};
  EditValor edVlrTotal{pnCaptura, 12, Msg(26)};

  TFrmCapturaValorTotal_Mod() {
    lbTitulo.Caption = "Captura Valor Total";
    btRetorna.Caption = "&9 - Cancela";
    edVlrTotal.Enabled = false;
  }
  void Estrada() override {
    if (!edVlrTotal.Enabled && Caixa("Deseja informar um novo valor ?", bxYesNo | bxInfo) == mrYes) {
      edVlrTotal.Enabled = true;
      edVlrTotal.Clear();
      Repete(edVlrTotal);
    } else if (!edVlrTotal.Text().empty() || Recusa(26, edVlrTotal)) {
      ModalResult = mrYes;
    }
  }
  void btRetornaClick() override { Encerra(801); }
};

class TFrmCPG_CAP : public EsperaOperador<TFrmConfirma> {
 public:
  CodigoDaConta codigo{pnCaptura};
  ValoresDaConta valores{pnCaptura};
  Desfecho desfecho = Desfecho::kDeixada;

  TFrmCPG_CAP() {
    Define("Consulta Pagamento", TrnConsultaPagamento, "32");
    codigo.ocorrencia = serie.IndiceAtual;
    if (PagamentoPelaRede()) TrataRespostaDaRede();
    auto modoValor = ServACB[26], modoVencimento = ServACB[30];
    valores.edValor.Segue(modoValor, Trim(ServACB(5, 16)));
    valores.edAcrescimos.Segue(ServACB[28], DaRede(ServACB[28], 25));
    valores.edDesconto.Segue(ServACB[29], DaRede(ServACB[29], 37));
    valores.edValorTotal.Segue(modoValor, DaRede(modoValor, 49, INT_MAX));
    valores.edVencimento.Segue(modoVencimento, VencimentoDoHost(ServACB));
    auto doPos = Trim(LeCampo(DORSEL_DATA_VENCIMENTO));
    if (Aberto(modoVencimento) && VencimentoDoHost(ServACB).empty() && !doPos.empty())
      Preenche(valores.edVencimento, ConverteData(doPos, 5, "/"));
  }

 private:
  // That network has no parameter load: each reply brings the most documents of a series, and further amounts.
  void TrataRespostaDaRede() {
    if (ServACB.dados.empty()) return;
    serie.ServACPP = {ServACB(1, 4) + ServACB(37, 39)};
    serie.TabelaServicoQ_082_DadosConsultaCodigoBarras = {ServicoQ("082")};
  }
  std::string DaRede(char modo, std::size_t posicao, long long maximo = LLONG_MAX) const {
    auto valor = serie.TabelaServicoQ_082_DadosConsultaCodigoBarras.Numero(posicao, posicao + 11);
    if (valor > maximo) valor = 0;
    bool mostra = PagamentoPelaRede() && (modo == kMostrado || (modo == kAlteravel && valor > 0));
    return mostra ? std::to_string(valor) : "";
  }

  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    auto documento = valores.Documento();
    if (ServACB[30] == kEnviado) documento.vencimento = DataDoHost(ServACB(17, 24));
    const Valor dados[] = {serie.aceitos.size() + 1, documento.total, documento.valor, documento.acrescimos,
        documento.desconto, documento.vencimento};
    for (unsigned i = 0; i < std::size(dados); ++i) GravaDado(i, dados[i]);

    if (Consulta(pDescritorTrn))
      desfecho = TransacaoAutorizada(documento) ? Desfecho::kConsultada : Desfecho::kEncerrada;
    else
      desfecho = RegistraRecusa(*this) || Encerra() ? Desfecho::kRecusada : Desfecho::kEncerrada;
    ModalResult = mrOk;
  }
  bool TransacaoAutorizada(DocumentoAceito documento) {
    serie.ServACP = ServicoA();
    auto doHost = serie.ServACP.Numero(5, 16, documento.total);  // one that is left out is as it was asked
    bool pergunta =
        UpperCase(IniFile("ClienteTrn.ini").Text("CONFIGURACOES", "CapturaValorTotalJasko", "Sim")) == "SIM";
    if (pergunta && doHost != documento.total) {
      auto form = CreateForm<TFrmCapturaValorTotal_Mod>();
      form->edVlrTotal.SetText(std::to_string(doHost));
      if (form->ShowModal() != mrYes) return Encerra(801);
      documento.total = Numero(form->edVlrTotal.Centavos(), 0);
      documento.acrescimos = documento.desconto = 0;
    }
    AceitaDocumento(*this, documento, serie.ServACP(17, 20));
    return true;
  }

  Serie& serie = modulo.serie;
  const RegistroFixo ServACB = ServicoA();
};

}  // namespace

Desfecho FrmCPG_CAP() {
  auto form = CreateForm<TFrmCPG_CAP>();
  form->ShowModal();
  return form->desfecho;
}

}  // namespace jasko
