// The cancellation of a card sale or of a cheque's guarantee, and the way to the queries.
#include "modules/acquirers/dorvin/cheque_data.h"

namespace dorvin {

constexpr TDescritorTransacao TrnCancelamentoCartao{35,
    CANCELAMENTO,  // of a credit sale 54, and 55 when the card was typed
    {KALVOR_REDE_DESTINO, "", KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, {DORSEL_DADOS_CANCELAMENTO, '\4'},
        {DORSEL_DATA_TRANSACAO, 8}, KALVOR_CODIGO_SEGURANCA}};
constexpr TDescritorTransacao TrnCancelamentoCheque{112, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, "", "0", "7", kOrigemDoCheque, KALVOR_DADO_DA_MENSAGEM, DORSEL_DADOS_CANCELAMENTO,
        {DORSEL_DATA_TRANSACAO, 4}}};

static bool VerificaDataCancelamento(const std::string& data) { return DataAteHoje(data); }
struct TFormCancelamento : TFormTrans {
  EditNumero edNsu{pnCaptura, "Nsu:", 10, "Digite o número da NSU da transação"_w};
  EditData edDataTransacao{pnCaptura, "Data:", "Digite a data da transação"_w};

  TFormCancelamento(const std::string& titulo, const TDescritorTransacao& trn) : TFormTrans(titulo) {
    pDescritorTrn = trn;
    edNsu.SetText(LeCampo(DORSEL_NUM_DOCUMENTO));
    // The number alone would name a transaction of today. One of the POS that is no date must be typed.
    if (auto data = LeCampo(DORSEL_DATA_TRANSACAO); !Trim(data).empty()) edDataTransacao.SetText(DataNaTela(data));
  }
  bool ValidaCamposForm() override {
    if (Trim(edNsu.Text()).empty()) return Erro("Número de NSU inválido."_w, edNsu);
    return VerificaDataCancelamento(edDataTransacao.Text()) || Erro("Data inválida"_w, edDataTransacao);
  }
  bool Operacao() override {
    Grava({{DORSEL_DADOS_CANCELAMENTO, edNsu.Text()}, {DORSEL_DATA_TRANSACAO, edDataTransacao.Valor()}});
    return GravaCamposKalvor() && Executa(pDescritorTrn, kSemSenha);
  }
};
struct TFormCancelamentoCartao : TFormCancelamento {
  TFormCancelamentoCartao() : TFormCancelamento("CANCELAMENTO DÉBITO/CRÉDITO/CONVÊNIO"_w, TrnCancelamentoCartao) {
    bool lido = LeSegredo(KALVOR_CARTAO).find('=') != std::string::npos;
    if (TipoDeVenda() == kVendaCredito) pDescritorTrn.code = lido ? 54 : 55;
  }
};
struct TFormCancelamentoCheque : TFormCancelamento {
  Cheque cheque{
      pnCaptura, {"Tecle ENTER ou digite o CMC7", "Digite o número do Banco"_w, "Digite o número da Agência"_w,
                     "Digite o número da Conta Corrente"_w, "Digite o número do Cheque"_w}};

  TFormCancelamentoCheque() : TFormCancelamento("CANCELAMENTO CHEQUE", TrnCancelamentoCheque) {}
  bool ValidaCamposForm() override {  // the CMC7 names the cheque without a number, and the host judges the day
    return (cheque.PorCMC7() ? TemData() : TFormCancelamento::ValidaCamposForm()) && cheque.Valida(*this);
  }
  bool TemData() { return !edDataTransacao.Valor().empty() || Erro("Data inválida"_w, edDataTransacao); }
};

// The entry lets only these three kinds pass, and says which of the two options it is.
struct TFormTransAdm : TFormTrans_Mnu {
  static Tela* Consulta() {
    auto tipo = TipoDeVenda();
    return tipo == kVendaCredito ? FormConsultaCredito : tipo == kVendaDebito ? FormConsultaDebito : FormTransCheque;
  }
  static Tela* Cancelamento() {
    if (TipoDeVenda() == kVendaCheque) return CriaExecutaForm<TFormCancelamentoCheque>;
    return CriaExecutaForm<TFormCancelamentoCartao>;
  }
  Tela* Imediata() override { return modulo.cancelamento ? Cancelamento() : Consulta(); }
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "DORVIN - CHEQUE ELETRÔNICO (ADMINISTRATIVO)"_w;
    opcoes = {{"Consulta", Consulta()}, {"Cancelamento", Cancelamento()}};
  }
};
int FormTransAdm(Form* chamador) { return CriaExecutaForm<TFormTransAdm>(chamador); }

}  // namespace dorvin
