/*
 * Holds the two message layouts of a credit sale and the form that fills them. TFrmCrd_Trn's
 * constructor picks the layout and fits it to the products already stored, so these must be there
 * before the form is created. Derived forms open more fields in their constructors,
 * IniciaCamposForm closes those for which the layout has no row, and GravaCamposKalvor corrects
 * fields once the base has stored its own. ReceitaMedica writes two occurrences of
 * KALVOR_TEXTO_MODULO, one for each layout.
 */
#include "modules/generic/cards/credit_sale.h"

namespace generico {

enum Textos : unsigned { kReceita, kPrescritor };  // occurrences of KALVOR_TEXTO_MODULO

constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA, TrnInicioCredito,
    {{DORSEL_CODIGO_PLANO, "CPLANO:"}, {KALVOR_TEXTO_MODULO, Vez(kReceita)}, KALVOR_VALOR_SAQUE,
        {DORSEL_CPF_CNPJ, "DOC:"}, kIdentificacao, kTrilhas, {KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"},
        KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, {KALVOR_PERGUNTAS, JUNTO}, {DORSEL_KM, "KM:", ';'}, "",
        {DORSEL_MATRICULA, "MATR:", ';'}, "", {DORSEL_PLACA, "PLACA:", ';'}, "", {KALVOR_TIPO_TRANSACAO, "TRN:"},
        {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}, KALVOR_RESPOSTA_PERGUNTAS_EX, {KALVOR_DATA_EMBARQUE, "DATAEMB:", 5},
        {DORSEL_CICLOS, "CICLOS:"}, {DORSEL_TIPO_CDC, "TPCDC:"}, {DORSEL_VALOR_SEGURO_CDC, "VLRADD:01="},
        {DORSEL_CODIGO_PRODUTO, "CMAT:"}, {DORSEL_FORMA_PAGAMENTO_FATURA, "TPAG:"},
        {DORSEL_VALOR_ENTRADA_CHEQUE, "VLENT:"}, {KALVOR_BLCRP, ""}, kChip}};
// Tam(7) covers the seven rows from "[" to KALVOR_DADOS_CAPTURADOS, which are repeated for each
// product. A row added to or taken from that group must change the number too.
constexpr TDescritorTransacao TrnCompraCreditoReceitaMedica{56, MERCADORIA, TrnInicioCredito,
    {{KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"}, {"RMED:", JUNTO}, DORSEL_EXISTE_RECEITA,
        {KALVOR_TEXTO_MODULO, Vez(kPrescritor)}, "", {"PROD:", JUNTO}, {KALVOR_REPETIDOR, Vez(1), Tam(7)}, {"[", JUNTO},
        {DORSEL_PRODUTO_NOME, ';'}, {DORSEL_PRODUTO_CODIGO, ';'}, {DORSEL_PRODUTO_QTD, ';'},
        {DORSEL_PRODUTO_VALOR, JUNTO}, {"]", JUNTO}, {KALVOR_DADOS_CAPTURADOS, JUNTO}, "", {kItemBUFL, "BUFL:"},
        kIdentificacao, kTrilhas, {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}, kChip}};

// With "0110" the instalment sales of shop and administrator show the field, while sales at once
// and cash do not. A lone "1" opens it for every kind. kCDC and kConsulta lie beyond the four
// digits, so only the lone "1" opens it for them, and the length check keeps the index inside the
// text.
void Ciclos::Permite(Venda venda) {
  auto vendas = VerificaServico5String("CICLOS:");
  bool escolhidas = vendas.size() > 3 && venda <= kSaque;
  Visible = vendas == "1" || (escolhidas && vendas[std::size_t(venda) - 1] == '1');
}

// ---- the prescription: its products were captured before, where the host wants them too

static bool ComProdutos() { return VerificaServico5("PROD:", '1'); }
// Gives "CRM:77;SP" for 77 and SP, and nothing when either half is missing.
static std::string TextoDoPrescritor() {
  auto crm = LeCampo(DORSEL_CRM), uf = LeCampo(DORSEL_UF);
  return VerificaServico5("CRM:", '1') && !crm.empty() && !uf.empty() ? "CRM:" + crm + ";" + uf : "";
}

ReceitaMedica::ReceitaMedica(Panel& painel) : Panel(painel) {
  Visible = VerificaServico5("RMED:", '1') && !ComProdutos();
  cbExisteReceita.OnChange = [this] { MostraPrescritor(); };
  prescritor.edUF.UpperCase = true;
}
// Only a text of two letters is looked up as a state; a shorter one passes this check.
bool ReceitaMedica::Prescritor::UF::Valida(modelo::TFrmMod& form) {
  return Valor().size() < 2 || VerificaEstado(Valor()) || form.Recusa(1563, *this, bxWarning);
}
void ReceitaMedica::MostraPrescritor() {
  auto* existe = cbExisteReceita.Chosen();
  prescritor.Visible = VerificaServico5("CRM:", '1') && existe && existe->Value == 1;
}
void ReceitaMedica::Preenche() {
  cbExisteReceita.Preenche();
  // A choice that came with the request must open the prescriber's fields too.
  MostraPrescritor();
}
bool ReceitaMedica::Grava() {
  bool capturado = ComProdutos() && VerificaServico5("CRM:", '1');
  // Must come before the text is built: without captured products the prescriber's occurrence is
  // then written empty, whatever an earlier request left in the two fields.
  if (!capturado) Limpa({DORSEL_CRM, DORSEL_UF});
  ::Grava(KALVOR_TEXTO_MODULO, TextoDoPrescritor(), kPrescritor);
  // While the panel is visible a choice must have been made, since Chosen() is dereferenced here.
  return ::Grava(KALVOR_TEXTO_MODULO, Visible ? Formata("RMED:%d", {cbExisteReceita.Chosen()->Value}) : "", kReceita);
}

// ---- the form

TFrmCrd_Trn::TFrmCrd_Trn() {
  pDescritorTrn = ComProdutos() ? TrnCompraCreditoReceitaMedica : TrnCompraCredito;
  if (ComProdutos()) {
    // Counts up to the first empty name, so products must be stored without gaps from occurrence
    // 0. Two names, A and B, give two bracketed groups.
    std::uint16_t itens = 0;
    while (!LeCampo(DORSEL_PRODUTO_NOME, itens).empty()) ++itens;
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = itens;
    // Joins the prescriber to the answer before it, as in "RMED:1CRM:77;SP".
    if (!TextoDoPrescritor().empty()) pDescritorTrn[DORSEL_EXISTE_RECEITA].separator = std::uint8_t(JUNTO);
  } else if (!VerificaServico5("PERG:")) {
    pDescritorTrn[KALVOR_RESPOSTAS_FLUXO_PERGUNTAS].separator = std::uint8_t(JUNTO);
  }
}
void TFrmCrd_Trn::IniciaCamposForm() {
  TFrmTaxa_Trn::IniciaCamposForm();
  // A sale with a prescription has no row for them: the host would never hear what is typed, or agreed to.
  if (SoPergunta(pDescritorTrn) || MensagemTem(DORSEL_CODIGO_PLANO)) return;
  // This cannot move to the constructor: the derived forms open edCodigoPlano and edCiclos in
  // theirs, which run later.
  edCodigoPlano.Visible = edCiclos.Visible = edCodProd.Visible = edDtEmbarque.Visible = false;
  Limpa({DORSEL_CICLOS});
}
void TFrmCrd_Trn::PermiteSaque() {  // never with a prescription, whose message could not name the cash
  if (MensagemTem(KALVOR_VALOR_SAQUE)) edValorSaque.Permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA);
}
bool TFrmCrd_Trn::GravaCamposKalvor() {
  if (!TFrmTaxa_Trn::GravaCamposKalvor()) return false;
  // Follows the base call, so that it changes the value finally stored: a 24 goes to the host as
  // 2.
  if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "24") Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
  // The POS may send this item unasked; it is dropped unless the host wants it.
  if (!VerificaServico5("BUFL:", '1')) Limpa({kItemBUFL});
  return true;
}

}  // namespace generico
