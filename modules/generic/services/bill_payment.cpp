// Pays a bill. What is asked, and which message goes, is the network's choice.
#include "modules/generic/services/bill_network.h"

namespace generico {

constexpr unsigned kDadosDoPagamento = KALVOR_MODO_IDENTIFICACAO;  // an earlier transaction, or contract and cheque
constexpr int kOrbitall = 160;

constexpr TLinhas TrnFatura{
    TrnServico, {KALVOR_REDE_DESTINO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO}};
constexpr TDescritorTransacao TrnPagamentoFatura{64, INTEIRO,
    ComDadosDoCartao({64, INTEIRO, TrnFatura,
        {KALVOR_INDICADOR_PAGAMENTO, KALVOR_DATA_VENCIMENTO_CARTAO, kDadosDoPagamento, DORSEL_DATA_TRANSACAO}}),
    {KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_ID_FATURA, "ID_FAT:"}, {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"},
        {KALVOR_RESPOSTA_PERGUNTAS_EX, SE_HOUVER}, KALVOR_PERGUNTAS}};
constexpr TDescritorTransacao TrnPagamentoFaturaOrbitall{64, INTEIRO, TrnFatura,
    {KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_INDICADOR_PAGAMENTO, {DORSEL_VALOR_DOCUMENTO, 4},
        {DORSEL_VALOR_ACRESCIMO, 4}, {DORSEL_VALOR_ABATIMENTO, 4}, KALVOR_DATA_VENCIMENTO, kChip,
        {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}}};
constexpr TDescritorTransacao TrnPagamentoFaturaF0{240, INTEIRO,
    ComDadosDoCartao({240, INTEIRO, TrnSubfuncao,
        {KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_DATA_VENCIMENTO_CARTAO,
            DORSEL_DATA_TRANSACAO, DORSEL_NUM_PARCELAS}}),
    {KALVOR_RESPOSTAS_FLUXO_PERGUNTAS}};

namespace {
struct EditNumero : Rotulo, Edit {
  EditNumero(Panel& painel, const std::string& texto, int digitos, int dica)
      : Rotulo(painel, texto), Edit(painel, digitos, Msg(dica), PermiteNumerico_BS_Enter) {}
};
struct EditData : Rotulo, MaskEdit {
  EditData(Panel& painel, int texto, int dica) : Rotulo(painel, Msg(texto)), MaskEdit(painel, DATA, Msg(dica)) {}
  std::string Digitos() const { return RemoveFormato(Text()); }
};
struct ParteDoValor : Rotulo, Ligado<EditValor> {
  ParteDoValor(Panel& painel, const std::string& texto, unsigned id, int dica)
      : Rotulo(painel, texto), Ligado(id, painel, 12, Msg(dica)) {}
  long long Quanto() const {  // hidden, it goes out as the POS has sent it
    return Visible ? Numero(Centavos(), 0) : CentavosDe(campo.id);
  }
  void Preenche() override {
    if (Visible) Ligado::Preenche();
  }
  bool Grava() override { return !Visible || ::Grava(campo.id, Text().empty() ? "" : std::to_string(Quanto())); }
};
}  // namespace

class TFrmFat_Trn : public TFrmServico_Trn {
  const RedeFatura rede;
  const bool codificada = rede.FormaPagtoDinChq && rede.FormaPagtoTEFCreDebOutros;  // the means go out as "IPAG:"
  const bool comPartes = rede.codigo == kOrbitall && rede.TipoTrn == 64;  // no other message has rows for them

 public:
  EditData edDataPagto{pnCaptura, 1037, 1033};
  EditNumero edFormaPagamento{pnCaptura, Msg(587), 1, 15};
  Label lbdinheirocheque{pnCaptura, Msg(rede.FormaPagtoTEF ? 1393 : codificada && !rede.NumeroParcelas ? 1691 : 588)};
  Panel pnDados{pnCaptura};
  EditNumero edNumParcelas{pnDados, Msg(549) + ":", 2, 23};
  EditNumero edIdFat{pnDados, Msg(2064), 10, 2062};
  EditData edDataVencFatura{pnDados, 2498, 265};
  DadosAdicionais edDadosAdicionais{pnDados};
  ParteDoValor edVlrDocumento{pnDados, "Valor do Documento:", DORSEL_VALOR_DOCUMENTO, 267};
  ParteDoValor edVlrAcrescimo{pnDados, Msg(707), DORSEL_VALOR_ACRESCIMO, 270};
  ParteDoValor edVlrAbatimento{pnDados, Msg(709), DORSEL_VALOR_ABATIMENTO, 26};

  Panel pnDadosAdcPagto{pnCaptura};  // the transaction that is paid
  EditData edDtTransacao{pnDadosAdcPagto, 564, 1034};
  EditNumero edNumeroParcela{pnDadosAdcPagto, Msg(1038), 2, 1035};
  EditNumero edNumeroDocumento{pnDadosAdcPagto, Msg(568), 6, 1036};

  Panel pnDadosAdcPagto2{pnCaptura};  // the cheque that pays
  EditNumero edNumeroContrato{pnDadosAdcPagto2, Msg(1107), 10, 118};
  EditNumero edBanco{pnDadosAdcPagto2, Msg(570), rede.DadosChequeCliente ? 4 : 3, 54};
  EditNumero edAgencia{pnDadosAdcPagto2, Msg(571), 4, 55};
  EditNumero edConta{pnDadosAdcPagto2, Msg(572), 10, 56};
  EditNumero edNumChq{pnDadosAdcPagto2, Msg(575), rede.DadosChequeCliente ? 6 : 7, 58};

  TFrmFat_Trn() : TFrmServico("", TrnPagamentoFatura) {
    lbTitulo.Caption = Msg(474) + " " + rede.NomeRede;
    bCapturaSenha = rede.ColetaSenha;
    edDataPagto.Visible = rede.DataPagamento;
    edFormaPagamento.Visible = lbdinheirocheque.Visible = rede.FormaPagtoDinChq;
    edNumParcelas.Visible = rede.NumeroParcelas && rede.TipoTrn == 240;
    edIdFat.Visible = rede.NumeroIdFatura;
    edDataVencFatura.Visible = rede.EnviaDataVencFatura;
    edVlrDocumento.Visible = comPartes && rede.EnviaVlrDocumento;
    edVlrAcrescimo.Visible = comPartes && rede.EnviaVlrAcrescimo;
    edVlrAbatimento.Visible = comPartes && rede.EnviaVlrAbatimento;
    pnDadosAdcPagto.Visible = rede.DadosAdcPagto;
    pnDadosAdcPagto2.Visible = rede.DadosAdcPagto2 && !rede.DadosAdcPagto;
    if (rede.TipoTrn == 240) edDadosAdicionais.Visible = true;

    edIdFat.OnKeyPress = PermiteAlfaNumerico_BS_Enter;
    edFormaPagamento.OnKeyPress = rede.FormaPagtoTEF               ? So<'1', '2', '3'>
                                  : rede.FormaPagtoTEFCreDebOutros ? So<'1', '2', '3', '4', '5'>
                                                                   : So<'1', '2'>;
    edFormaPagamento.OnExit = [this] {
      MostraCheque();
      if (ActiveControl() != &btRetorna && !edNumeroContrato.SetFocus()) edBanco.SetFocus();
    };
  }

  void IniciaCamposForm() override {
    TFrmServico::IniciaCamposForm();
    if (edDataVencFatura.Visible)
      Preenche(edDataVencFatura, DataNaTela(RemoveFormato(LeCampo(DORSEL_DATA_VENCIMENTO))));
    Preenche(edFormaPagamento, LeCampo(DORSEL_FORMA_PAGAMENTO_FATURA));
    if (auto paga = LeCampo(DORSEL_DADOS_PAGAMENTO_ORIGINAL); paga.size() == 16) {
      Preenche(edDtTransacao, Trecho(paga, 7, 8) + "/" + Trecho(paga, 5, 6) + "/" + Trecho(paga, 1, 4));
      Preenche(edNumeroParcela, Trecho(paga, 9, 10));
      Preenche(edNumeroDocumento, Trecho(paga, 11, 16));
    }
    MostraCheque();
    campos = {{KALVOR_REDE_DESTINO, std::to_string(rede.codigo)}};
    rede.TipoTrn == 64 ? EscolheLinhas() : EscolheF0();
  }

  bool ValidaCamposForm() override {
    if (!TFrmServico::ValidaCamposForm()) return false;
    auto data = [](EditData& edit) { return !edit.Enabled || DataAteHoje(edit.Text()); };
    auto preenchido = [](Edit& edit) { return !Trim(edit.Text()).empty(); };
    auto numero = [](Edit& edit) { return Numero(edit.Text(), 0) != 0; };
    bool paga = pnDadosAdcPagto.Visible, chequeInteiro = int(edNumChq.Text().size()) == edNumChq.MaxLength;
    const struct {
      Edit& edit;
      bool valido;
      int mensagem;
    } regras[] = {
        {edDataPagto, data(edDataPagto), 787},
        {edFormaPagamento, codificada ? !CodigoDaForma().empty() : preenchido(edFormaPagamento), 849},
        {edNumParcelas, numero(edNumParcelas), 1031},
        {edIdFat, preenchido(edIdFat), 2063},
        {edDtTransacao, !paga || data(edDtTransacao), 787},
        {edNumeroParcela, !paga || numero(edNumeroParcela), 1032},
        {edNumeroDocumento, !paga || preenchido(edNumeroDocumento), 846},
        {edNumeroContrato, preenchido(edNumeroContrato), 842},
        {edBanco, numero(edBanco), 804},
        {edAgencia, numero(edAgencia), 805},
        {edConta, numero(edConta), 806},
        {edNumChq, edNumeroContrato.Visible ? chequeInteiro : numero(edNumChq), 808},
        {edDataVencFatura, ParseDate(edDataVencFatura.Text()).has_value(), 787},
        {edVlrDocumento, edVlrDocumento.Text().empty() || edVlrDocumento.Quanto() > 0, 790},
    };
    for (auto& regra : regras)
      if (regra.edit.Visible && !regra.valido) return Recusa(regra.mensagem, regra.edit);
    return !comPartes || ConfereTotal();
  }

  bool GravaCamposKalvor() override {
    if (!TFrmServico::GravaCamposKalvor()) return false;
    modulo.NumeroViasCupom = int(rede.NumeroViasCupom);
    if (codificada)
      Grava(
          {{KALVOR_INDICADOR_PAGAMENTO, "IPAG:" + CodigoDaForma()}, {DORSEL_FORMA_PAGAMENTO_FATURA, CodigoDaForma()}});
    else if (edFormaPagamento.Visible)
      Grava(KALVOR_INDICADOR_PAGAMENTO, edFormaPagamento.Text());
    if (edDataPagto.Visible) Grava(DORSEL_DATA_TRANSACAO, edDataPagto.Digitos());
    if (edNumParcelas.Visible) Grava(DORSEL_NUM_PARCELAS, edNumParcelas.Text());
    if (edIdFat.Visible) Grava(KALVOR_ID_FATURA, edIdFat.Text());
    if (pnDadosAdcPagto.Visible) GravaTransacaoPaga();
    if (pnDadosAdcPagto2.Visible) GravaCheque();
    auto vencimento = edDataVencFatura.Digitos();
    if (edDataVencFatura.Visible) Grava(DORSEL_DATA_VENCIMENTO, vencimento);
    return Grava(
        KALVOR_DATA_VENCIMENTO, Trecho(vencimento, 7, 8) + Trecho(vencimento, 3, 4) + Trecho(vencimento, 1, 2));
  }

  bool VerificaProcessaCartao() override { return true; }  // the card only says whose bill it is

 private:
  void EscolheLinhas() {
    bool comDados = rede.DadosAdcPagto || rede.DadosAdcPagto2;
    if (!rede.FormaPagtoDinChq) {
      Limpa({DORSEL_FORMA_PAGAMENTO_FATURA});
      Omite(pDescritorTrn, KALVOR_INDICADOR_PAGAMENTO);
    }
    if (!rede.EnviaDataVencto || (codificada && !rede.NumeroParcelas && !comDados))
      Omite(pDescritorTrn, KALVOR_DATA_VENCIMENTO_CARTAO);
    if (!comDados) Omite(pDescritorTrn, kDadosDoPagamento);
    if (pnDadosAdcPagto2.Visible) Limpa({DORSEL_DADOS_PAGAMENTO_ORIGINAL});
    if (!rede.DataPagamento) Omite(pDescritorTrn, DORSEL_DATA_TRANSACAO);
    if (rede.codigo != kOrbitall) return;
    Limpa({KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_INDICADOR_PAGAMENTO});
    pDescritorTrn = TrnPagamentoFaturaOrbitall;
  }
  void EscolheF0() {
    pDescritorTrn = TrnPagamentoFaturaF0;
    campos.emplace_back(KALVOR_INDICADOR_TRANSACAO, rede.IndicadorTransacao);
    campos.emplace_back(KALVOR_SUBFUNCAO, rede.SubFuncaoPagto);
  }

  void MostraCheque() {
    bool cheque = pnDadosAdcPagto2.Visible && edFormaPagamento.Visible && edFormaPagamento.Text() == "2";
    edBanco.Visible = edNumChq.Visible = cheque;
    edAgencia.Visible = edConta.Visible = cheque && rede.DadosChequeCliente;
    edNumeroContrato.Visible = cheque && !rede.DadosChequeCliente;
  }
  // Cash, cheque, credit, debit, others: the host has debit before credit. Empty: the POS has sent none of the five.
  std::string CodigoDaForma() const {
    constexpr std::pair<const char*, const char*> kFormas[] = {
        {"1", "00"}, {"2", "01"}, {"3", "03"}, {"4", "02"}, {"5", "99"}};
    for (auto [digito, codigo] : kFormas)
      if (edFormaPagamento.Text() == digito) return codigo;
    return "";
  }
  bool ConfereTotal() {
    if (!edVlrDocumento.Visible) return true;  // the shop does not ask what the bill is made up of
    auto total = edVlrDocumento.Quanto() + edVlrAcrescimo.Quanto() - edVlrAbatimento.Quanto();
    if (Numero(edValor.Centavos(), 0) == total) return true;
    Caixa(Msg(2499));
    pnCaptura.Enabled = true;
    for (Edit* edit : std::initializer_list<Edit*>{&edValor, &edVlrDocumento, &edVlrAcrescimo, &edVlrAbatimento})
      if (edit->SetFocus()) break;
    return false;
  }

  void GravaTransacaoPaga() {
    auto data = edDtTransacao.Digitos();
    auto dados = Trecho(data, 5, 8) + Trecho(data, 3, 4) + Trecho(data, 1, 2) +
                 PreencherZerosEsquerda(edNumeroParcela.Text(), 2) +
                 PreencherZerosEsquerda(edNumeroDocumento.Text(), 6);
    Grava({{kDadosDoPagamento, dados}, {DORSEL_DADOS_PAGAMENTO_ORIGINAL, dados}});
  }
  void GravaCheque() {
    std::string dados;
    for (auto* edit : {&edNumeroContrato, &edBanco, &edAgencia, &edConta, &edNumChq})
      if (edit->Visible) dados += Trim(edit->Text()) + '\0';
    if (!dados.empty()) dados.pop_back();
    Grava(kDadosDoPagamento, dados);
    bool enviados = rede.TipoTrn == 64 && rede.codigo != kOrbitall;
    if (enviados) pDescritorTrn[kDadosDoPagamento].length = std::uint16_t(dados.size());
  }
};
int FrmFat_Trn(Form* chamador) { return CriaExecutaForm<TFrmFat_Trn>(chamador); }

}  // namespace generico
