/*
 * Runs the screen of a cheque query or guarantee: its section's options decide which fields open,
 * and what is entered is checked and written to the fields that the host's messages are made from.
 * IniciaCamposForm applies the options, lets the base class fill in what the POS sent and then
 * fits the cheque's part to the way it is entered. With several cheques ColetaLista collects a
 * list, and valorDaLista_ keeps the total it was made for, so that ValidaCamposForm can tell when
 * the value has changed since. GravaCamposKalvor writes the common fields, and GravaCheques70 the
 * cheques themselves.
 */
#include "modules/cheque/cheque/cheque_form.h"

namespace cheque {

// ---- what the cancellations have too

DadosDoCheque::DadosDoCheque(Panel& painel, const Opcao& opcao) : DadosCheque(painel) {
  edCompensacao.MaxLength = opcao.tmCompensacao;
  edBanco.MaxLength = opcao.tmBanco;
  edAgencia.MaxLength = opcao.tmAgencia;
  edConta.MaxLength = opcao.tmConta;
  edDigito.MaxLength = opcao.tmDigito;
  // The number gives up a place to C3 when there is one: a tmCheque of 7 leaves six digits for the
  // number.
  edCheque.MaxLength = opcao.tmCheque - opcao.ComC3();
  edC1.MaxLength = 2;
  edC1.Visible = edC2.Visible = false;
}
PrimeiraLinha DadosDoCheque::Itens() const {
  // A hidden field yields nullopt and a visible blank one an empty string, so the record can tell
  // a column that is not used from one left empty.
  auto seUsado = [](const ItemCheque& item) { return item.Visible ? std::optional(item.Valor()) : std::nullopt; };
  return {edCompensacao.Valor(), edBanco.Valor(), edAgencia.Valor(), edConta.Valor(), edDigito.Valor(),
      edCheque.Valor(), edC3.Valor(), seUsado(edC1), seUsado(edC2)};
}

void PropoeData(Edit& edit, unsigned campo) {
  // A date that cannot be read becomes today's, and the field is locked all the same because the
  // POS has sent something: 31022024 shows today.
  edit.SetText(DateText(ParseDate(LeCampo(campo)).value_or(Today())));
  if (!LeCampo(campo).empty()) edit.Enabled = false;
}
bool Exige(TFrmMod& form, ItemCheque& item, std::size_t minimo) {
  return item.Valor().size() >= minimo || form.Reabre(item.recusa, item, bxWarning);
}

DocumentoDoEmitente::DocumentoDoEmitente(Panel& painel) : Documento(painel) {
  Visible = true;
  lbTipoDoc.Caption = Msg(577);
  lbCPFCGC.Caption = Msg(578);
}
bool DocumentoDoEmitente::Valida(modelo::TFrmMod& form) {
  // A locked document type skips the base check, but the number must still pass as a CPF or a
  // CNPJ.
  if (edTipoDoc.Enabled && !Documento::Valida(form)) return false;
  return VerificaCPF(edCPFCGC.Valor()) || VerificaCNPJ(edCPFCGC.Valor()) || form.Reabre(803, edCPFCGC, bxWarning);
}
bool DocumentoDoEmitente::Grava() {
  // Clearing comes first so that a blank type does not leave the POS's old one in place.
  Limpa({DORSEL_TIPO_PESSOA});
  if (!edTipoDoc.Text().empty()) ::Grava(DORSEL_TIPO_PESSOA, edTipoDoc.Text() == "1" ? "F" : "J");
  return edCPFCGC.Grava();
}
const char* DocumentoDoEmitente::TipoNoHost() const {
  // The host counts the other way round: 1 on the screen, a person, goes out as 2, and 2 as 1. A
  // blank type stays blank.
  return edTipoDoc.Text() == "1" ? "2" : edTipoDoc.Text() == "2" ? "1" : "";
}

// ---- the screen

void TFrmChq_Trn::Configura_Consulta() {
  // opTelefone opens two fields, and opTipoDoc opens just the number here; IniciaCamposForm
  // decides about the type.
  const std::pair<Edit*, Uso> usos[] = {{&edData, opcao.opData}, {&dados.edCMC7, opcao.opCmc7},
      {&dados.edCompensacao, opcao.opCompensacao}, {&dados.edBanco, opcao.opBanco}, {&dados.edAgencia, opcao.opAgencia},
      {&dados.edConta, opcao.opConta}, {&dados.edDigito, opcao.opDigito}, {&dados.edCheque, opcao.opCheque},
      {&documento.edCPFCGC, opcao.opTipoDoc}, {&edDDD, opcao.opTelefone}, {&edTelefone, opcao.opTelefone},
      {&edCodArea, opcao.opCodArea}, {&edRG, opcao.opRG}, {&edFacilitador, opcao.opFacilit},
      {&edAberturaCC, opcao.opAbertura}, {&edEmitente, opcao.opEmitente}, {&edCEP, opcao.opCEP},
      {&edDtNascimento, opcao.opNascto}};
  for (auto [edit, uso] : usos) edit->Enabled = uso.aberto;
  dados.edC3.Enabled = opcao.opCheque.aberto && !opcao.NaoUtilizaCampoC3;
  dados.edC1.Visible = opcao.UtilizaCampoC1;
  dados.edC2.Visible = opcao.UtilizaCampoC2;
  // Replaces the constructor's length, since tmConta counts the digit, which has its own field
  // here.
  dados.edConta.MaxLength = opcao.tmConta - opcao.tmDigito;
  edEmitente.UpperCase = true;

  // The other messages have room for one cheque: a list would be typed, and the host would hear of none of it.
  edQtdChq.Visible = opcao.ColetaQtdChq && MensagemTem(kRegistroDoCheque);
  if (edQtdChq.Visible) {
    auto doPos = LeCampo(DORSEL_QTD_CHEQUES);
    // A number of cheques from the POS is locked; ValidaCamposForm unlocks it if it is below one.
    edQtdChq.ReadOnly = !doPos.empty();
    edQtdChq.SetText(doPos.empty() ? "1" : doPos);
  }
  if (opcao.UtilizaCampoCodOperador) {
    lbCodFacilitador.Caption = Msg(1101);
    edFacilitador.Hint = Msg(1100);
    edFacilitador.OnKeyPress = {};
  }
}

void TFrmChq_Trn::PreencheCheque() {
  dados.Mostra(modulo.iTipoDadosCheque);
  dados.edC3.Visible = opcao.ComC3();  // only now: one that the POS has sent is part of the cheque all the same
  // Data of the way not used is cleared, or a CMC7 from the POS would go out beside a typed first
  // line.
  if (!dados.PorCMC7()) dados.edCMC7.Clear();
  if (!dados.pnDadosCheque.Visible)
    for (auto* item : dados.primeiraLinha) item->Clear();
  else if (opcao.rede == kRedeSemBanco)
    edQtdChq.Enabled = dados.edBanco.Enabled = false;

  // Judged after the clearing above, so a CMC7 that is not used does not count. A cheque that is
  // already known locks the number of cheques at its present value.
  bool cmc7DoPos = !dados.edCMC7.Valor().empty();
  if (cmc7DoPos || !dados.edBanco.Valor().empty()) edQtdChq.Enabled = false;
  bTrataEntradaCMC7Manual = cmc7DoPos && opcao.TrataEntradaCMC7 && !CMC7DigitadoNoPos();
  if (!opcao.semData) PropoeData(edData, DORSEL_DATA_EMISSAO);
  // Must come after PropoeData, which may lock the date. Remembering just the fields still open
  // keeps ColetaLista from opening one that the options or the POS have closed.
  for (Edit* edit : std::initializer_list<Edit*>{&edData, &dados.edCMC7, &dados.edCheque, &dados.edC3})
    if (edit->Enabled) deUmSoCheque_.push_back(edit);
}

void TFrmChq_Trn::IniciaCamposForm() {
  Configura_Consulta();
  TFrmTrn_Mod::IniciaCamposForm();
  PreencheCheque();
  if (opcao.Venezuela()) bCapturaSenha = false;

  if (!opcao.opTipoDoc.exigido || opcao.Venezuela()) documento.edTipoDoc.Enabled = false;
  if (documento.edTipoDoc.Text().empty() && !LeCampo(DORSEL_CPF_CNPJ).empty()) {
    // The CNPJ mask is the wider one, 14 digits to a CPF's 11, and is set before the number is
    // filled in because its type is unknown.
    documento.edCPFCGC.SetMask(CNPJ);
    documento.edCPFCGC.Preenche();
  }
  if (auto area = LeCampo(DORSEL_CODIGO_AREA); !area.empty())
    edCodArea.SetText(PreencherZerosEsquerda(Trecho(area, 1, 2), 2));
  if (edFacilitador.Text().empty()) Preenche(edFacilitador, LeCampo(DORSEL_CODIGO_FUNCIONARIO));
}

bool TFrmChq_Trn::ColetaLista(int quantos) {
  // One cheque, a sequential query or a cheque without data needs no list and counts as success;
  // false means that a list was called for and not completed.
  bool comLista = quantos > 1 && !opcao.Sequencial() && modulo.iTipoDadosCheque != DadosCheque::kNenhuma;
  if (comLista) Grava(DORSEL_VALOR_TOTAL, valorDaLista_ = edValor.Centavos());
  bool aceita = comLista && (dados.PorCMC7() ? FrmMult_CMC7(quantos) : FrmMult_Chq(quantos));
  // An accepted list replaces the fields of the single cheque. They open again when the operator
  // goes back to one cheque.
  for (auto* edit : deUmSoCheque_) edit->Enabled = !aceita;
  return aceita || !comLista;
}

// ---- checks

bool TFrmChq_Trn::ValidaCamposForm() {
  if (!edValor.Valida(*this)) return false;
  if (edQtdChq.Visible) {
    if (edQtdChq.Quantos() < 1) {
      edQtdChq.ReadOnly = false;
      return Recusa(1730, edQtdChq, bxWarning);
    }
    // A list made for 2550 no longer fits once the value is changed to 3000, so it is dropped
    // before Confere.
    if (edQtdChq.Quantos() > 1 && valorDaLista_ != edValor.Centavos()) edQtdChq.Esquece();
    if (!edQtdChq.Confere()) return false;  // no cheque goes to the host untyped
  }
  if (edData.Enabled && !ParseDate(edData.Text())) return Recusa(787, edData, bxWarning);
  // A guarantee needs its cheque even where the options do not demand one.
  if ((opcao.opCmc7.exigido || Garante()) && !ValidaCheque()) return false;
  if (opcao.opTipoDoc.exigido && !documento.Valida(*this)) return false;
  return ValidaEmitente();
}

bool TFrmChq_Trn::ValidaCheque() {
  if (dados.PorCMC7()) return !dados.edCMC7.Enabled || Exige(*this, dados.edCMC7, dados.minimoCMC7);
  // Hidden or locked fields cannot be filled in, so requiring them would trap the operator.
  auto aberto = [](ItemCheque& item) { return item.Visible && item.Enabled; };
  const std::pair<ItemCheque*, bool> exigidos[] = {{&dados.edCompensacao, opcao.opCompensacao.exigido},
      {&dados.edBanco, opcao.opBanco.exigido && aberto(dados.edBanco)}, {&dados.edAgencia, opcao.opAgencia.exigido},
      {&dados.edC1, aberto(dados.edC1)}, {&dados.edConta, opcao.opConta.exigido},
      {&dados.edDigito, opcao.opDigito.exigido}, {&dados.edC2, aberto(dados.edC2)},
      {&dados.edCheque, (opcao.opCheque.exigido || Garante()) && aberto(dados.edCheque)},
      {&dados.edC3, opcao.opCheque.exigido && aberto(dados.edC3)}};
  // Stops at the first field that is too short, so one message appears, for the earliest field in
  // the table.
  return std::ranges::all_of(exigidos, [this](auto& e) { return !e.second || Exige(*this, *e.first); });
}

bool TFrmChq_Trn::ValidaEmitente() {
  if (opcao.opCodArea.exigido && edCodArea.Valor().size() < 2) return Reabre(1711, edCodArea, bxWarning);
  // Counts digits alone, so the hyphen in 01310-100 does not matter.
  if (opcao.opCEP.exigido && std::ranges::count_if(edCEP.Valor(), ::isdigit) < 8) return Reabre(835, edCEP, bxWarning);
  if (edAberturaCC.Enabled) {
    // Month and year are tested as the first of the month, so an account opened in the current
    // month passes and one from next month does not.
    auto abertura = ParseDate("01/" + edAberturaCC.Text());
    if (!abertura || *abertura > Today()) return Recusa(abertura ? 1267 : 787, edAberturaCC, bxWarning);
  }
  if (edDtNascimento.Enabled && !ParseDate(edDtNascimento.Text())) return Recusa(787, edDtNascimento, bxWarning);
  return !opcao.opFacilit.exigido || !edFacilitador.Valor().empty() ||
         Reabre(opcao.UtilizaCampoCodOperador ? 1104 : 1103, edFacilitador, bxWarning);
}

// ---- fields

static void GravaSeHouver(unsigned campo, const std::string& valor) {
  // A blank entry leaves the field as it is and does not wipe out what the POS sent.
  if (!valor.empty()) Grava(campo, valor);
}

bool TFrmChq_Trn::GravaCamposKalvor() {
  edValor.Grava();
  documento.Grava();
  Grava(DORSEL_DATA_EMISSAO, RemoveFormato(edData.Text()));
  for (auto* item : dados.primeiraLinha) GravaSeHouver(item->campo, item->Valor());
  if (dados.PorCMC7()) Grava(DORSEL_CMC7, dados.edCMC7.Valor());
  GravaEmitente();

  bool tipoEscolhido = opcao.rede == kRedeGarantia || opcao.rede == kRedeComTipoServico;
  // For these two networks the service is taken from the field with the chosen consultation type,
  // for the others from the section.
  GravaTexto(kTipoServico, tipoEscolhido ? Trim(LeCampo(DORSEL_TIPO_CONSULTA)) : opcao.TipoServico);
  GravaTexto(kRetornaDetalhesSCPC, opcao.RetornaDetalhesSCPC);
  GravaTexto(kHistorico, opcao.Historico == "1" ? "1" : "");
  GravaTexto(kConfigExtra, opcao.ConfigExtra);
  GravaTexto(kDadosCliente, opcao.DadosCliente == "1" ? "1" : "");

  Grava({{KALVOR_REDE_DESTINO, opcao.CodigoRede}, {KALVOR_DADO_DA_MENSAGEM, opcao.sReservado}});
  // Goes to the second occurrence, behind sReservado. It compares with F, so documento.Grava has
  // to run first; anything else is sent as 1.
  Grava(KALVOR_DADO_DA_MENSAGEM, LeCampo(DORSEL_TIPO_PESSOA) == "F" ? "2" : "1", 1);
  return !opcao.EnviaCodigoRedeEspecial || Grava(DORSEL_REDE_DESTINO, opcao.CodigoRede);
}

void TFrmChq_Trn::GravaEmitente() {
  // Writes a value twice: as text for the host, even if blank, and to the POS's field if there is
  // one.
  auto grava = [](Texto texto, auto& edit) {
    GravaTexto(texto, edit.Valor());
    GravaSeHouver(edit.campo.id, edit.Valor());
  };
  grava(kDDD, edDDD);
  grava(kTelefone, edTelefone);
  grava(kDataNascimento, edDtNascimento);
  grava(kRG, edRG);
  grava(kDataAbertura, edAberturaCC);
  grava(kEmitente, edEmitente);
  GravaSeHouver(DORSEL_CODIGO_AREA, edCodArea.Valor());
  GravaSeHouver(DORSEL_CEP, edCEP.Valor());

  auto codigo = edFacilitador.Valor();  // an operator's takes the RG's field; the RG still goes out with its tag
  GravaTexto(kFacilitador, codigo.empty() ? "" : (opcao.UtilizaCampoCodOperador ? "OPR:" : "FAC:") + codigo);
  GravaSeHouver(opcao.UtilizaCampoCodOperador ? DORSEL_CRM : DORSEL_CODIGO_SUPERVISOR, codigo);
}

// Replaces the F or J in this field with the host's code, so whatever compares it with F, as
// GravaCamposKalvor does, must run before. Unlike TipoNoHost, a blank type becomes 2.
void TFrmChq_Trn::GravaTipoPessoaNoHost() { Grava(DORSEL_TIPO_PESSOA, documento.edTipoDoc.Text() == "2" ? "1" : "2"); }

std::string TFrmChq_Trn::TipoEntradaCheque() const {  // of a CMC7: 0 read, 1 typed, 4 scanned
  auto& manual = opcao.TipoEntChqManual;
  if (!dados.PorCMC7()) return dados.pnDadosCheque.Visible ? Trecho(manual, 1, 1) : "";
  if (manual == "0" || manual == "1" || manual == "4") return manual;
  // With TrataEntradaCMC7 on, a CMC7 that the POS has read gives 0, and one typed here or marked
  // as typed by the POS gives 1.
  return opcao.TrataEntradaCMC7 && !bTrataEntradaCMC7Manual ? "1" : "0";
}

void TFrmChq_Trn::GravaCheques70() {
  if (!opcao.semTipoDoc) GravaTipoPessoaNoHost();
  int quantos = edQtdChq.Quantos(1);
  Grava({{DORSEL_QTD_CHEQUES, quantos}, {KALVOR_SUBFUNCAO, opcao.sTipoFuncao}});
  GravaTexto(kTipoEntradaCheque, TipoEntradaCheque());
  GravaCheques(opcao.Sequencial() ? 1 : quantos);  // the host counts on from the first
}

void TFrmChq_Trn::GravaCheques(int quantos) {
  pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(quantos);
  bool daLista = quantos > 1;
  // A list has its values and dates written by cheque already; a single cheque takes them from the
  // screen.
  if (!daLista)
    Grava({{kValorDoCheque, edValor.Centavos()}, {kDataDoCheque, RemoveFormato(edData.Text())},
        {kRegistroDoCheque, dados.edCMC7.Valor()}});
  if (!dados.pnDadosCheque.Visible) return;
  auto itens = dados.Itens();
  for (int i = 0; i < quantos; ++i) {
    // Bank, branch and account are common to the list; number and C3 change with the cheque, and
    // the rest of `itens` is kept from one round to the next.
    if (daLista) itens.numero = LeCampo(kNumeroDoCheque, i), itens.c3 = Trecho(LeCampo(kC3DoCheque, i), 1, 1);
    Grava(kRegistroDoCheque, Registro70(itens, opcao.TipoEntChqManual, daLista), i);
  }
}

}  // namespace cheque
