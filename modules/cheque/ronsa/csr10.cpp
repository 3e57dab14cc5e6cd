// The consultation of a person or a company, in one of the products that the shop has switched on.
#include <span>

#include "modules/cheque/ronsa/ronsa.h"

namespace ronsa {

// A product's campos is the sum of these bits, and HabilitaDesabilitaCampos shows a group of boxes
// when at least one of its bits is set. SINTPJ, with 2 + 8 = 10, shows the document and the
// company name. The first two bits also settle the kind of document, in SelecionaCampos.
enum Campos : unsigned {
  kCPF = 1,
  kCNPJ = 2,
  kPessoa = 4,  // name and date of birth
  kRazaoSocial = 8,
  kCredito = 16,
  kLocacao = 32,   // the second list of credit types
  kEndereco = 64,  // with its CEP
  kCheque = 128,
  kValor = 256,
  kTelefone = 512,
};
// cbConsulta keeps the index into this table as the Value of its item, because the list holds only
// the products switched on and its own positions differ. The codigo is what goes out as
// DORSEL_TIPO_CONSULTA.
constexpr struct Produto {
  const char *nome, *codigo;  // the name is its key in "ConsultasCliente.ini" too
  unsigned campos;
} kProdutos[] = {
    {"Cheque", "CE", kCPF | kCNPJ | kCheque | kValor | kTelefone},
    {"SCPC", "CN", kCPF | kPessoa | kCredito | kEndereco | kValor},
    {"Integrada", "CIN", kCPF | kPessoa | kCredito | kEndereco | kCheque | kValor | kTelefone},
    {"SEGAM", "SEGAM", kCPF | kPessoa | kLocacao | kValor | kTelefone},
    {"SEGAMN", "SEGAMN", kCPF | kPessoa | kLocacao | kValor | kTelefone},
    {"PACE", "PACE", kCNPJ | kRazaoSocial},
    {"PACN", "PACN", kCNPJ | kRazaoSocial},
    {"ACE", "ACE", kCNPJ | kRazaoSocial},
    {"SCPCE", "SCPCE", kCNPJ | kRazaoSocial},
    {"SINTPJ", "SINTPJ", kCNPJ | kRazaoSocial},
};

// The operator sees the nome, the host gets the codigo. A list's ItemIndex is the index into its
// table, so both must keep the same order.
struct Tipo {
  const char *nome, *codigo;
  int dica = 972;  // of a document's number
};
constexpr Tipo kDocumentos[] = {{"RG", "RG"}, {"Carteira Profissional", "CP"}, {"Título de Eleitor"_w, "TE"},
    {"Certificado Reservista", "CR"}, {"Força Militar"_w, "RE"}, {"CRM", "CRM", 968}, {"OAB", "OAB", 969},
    {"Carteira de Estrangeiro", "CIE"}, {"Identidade Militar", "IM"}, {"CNH", "CNH", 970}, {"Carteira Funcional", "CF"},
    {"CRC", "CRC", 971}, {"Passaporte", "PAS"}, {"RNE", "RNE", 966}, {"NIRE", "NIRE", 967}};
constexpr Tipo kCreditos[] = {{"Crédito Direto"_w, "CD"}, {"Crédito Pessoal"_w, "CP"}, {"Crédito Veículo"_w, "CV"},
    {"Cartão de Crédito"_w, "CC"}, {"Cheque", "CH"}, {"Outros", "OU"}, {"Não Registrar Passagens"_w, "XX"}};
constexpr Tipo kLocacoes[] = {{"Outros", "XX"}, {"Fiador", "FI"}, {"Inquilino", "IN"}};

// The field kDados goes out four times, and this number tells the occurrences apart. Grava must
// use the same number as the Vez of the place in the descriptor.
enum Ocorrencia : std::uint16_t { kTipoDocumento, kSecundario1, kSecundario2, kTipoCredito };
constexpr unsigned kDados = KALVOR_DADO_DA_MENSAGEM;

// The order here is the order in the message. An empty field still takes its full width: zeros for
// those of kind 1, blanks for the texts and dates, so what follows never shifts. The 17 of
// DORSEL_CPF_CNPJ is for a CPF; GravaCamposKalvor sets it anew for each sending.
constexpr TDescritorTransacao TrnConsultaCSR10{119, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {KALVOR_GRUPO_PAGAMENTO, JUNTO}, {DORSEL_TIPO_CONSULTA, Tam(8), 2, JUNTO},
        {kDados, Vez(kTipoDocumento), JUNTO}, {DORSEL_CPF_CNPJ, Tam(17), 2, JUNTO},
        {kDados, Vez(kSecundario1), Tam(20), 2, JUNTO}, {kDados, Vez(kSecundario2), Tam(20), 2, JUNTO},
        {DORSEL_NOME_CLIENTE, Tam(50), 2, JUNTO}, {DORSEL_DATA_NASCIMENTO, Tam(8), 3, JUNTO},
        {DORSEL_DATA_EMISSAO, Tam(8), 3, JUNTO}, {DORSEL_BANCO, Tam(3), 1, JUNTO}, {DORSEL_AGENCIA, Tam(5), 1, JUNTO},
        {DORSEL_CONTA, Tam(15), 1, JUNTO}, {DORSEL_DIGITO, Tam(1), 1, JUNTO}, {DORSEL_NUM_CHEQUE, Tam(8), 1, JUNTO},
        {DORSEL_C3, Tam(1), 1, JUNTO}, {DORSEL_QTD_CHEQUES, Tam(1), 1, JUNTO},
        {kDados, Vez(kTipoCredito), Tam(2), 2, JUNTO}, {DORSEL_VALOR_TOTAL, Tam(11), 1, JUNTO},
        {DORSEL_ENDERECO, Tam(50), 2, JUNTO}, {DORSEL_DDD, Tam(4), 1, JUNTO}, {DORSEL_TELEFONE, Tam(9), 1, JUNTO},
        {DORSEL_CEP, Tam(8), 1}}};

// ---- controls

struct ListaDeTipos : ComboBox {
  ListaDeTipos(Panel& painel, std::span<const Tipo> tipos, int dica) : ComboBox(painel, {}, Msg(dica)), tipos(tipos) {
    for (auto& tipo : tipos) Items.emplace_back(tipo.nome);
  }
  // Only a view, so the table must outlive the list; the three tables of this namespace do.
  const std::span<const Tipo> tipos;
  // Empty for a hidden list as well as for one without a choice, which lets GravaCamposKalvor
  // simply join the codes of two lists.
  std::string Codigo() const { return Visible && Chosen() ? tipos[ItemIndex].codigo : ""; }
};

// A further document, which the operator may leave out. The box for the number appears only once a
// type is chosen, and Valida takes that visibility as the sign that a number is due.
struct DocSecundario : Rotulo {
  DocSecundario(Panel& painel, int rotulo, int recusa)
      : Rotulo(painel, Msg(rotulo)), cbTipo(painel, kDocumentos, 144), edNumero(painel, 16), recusa(recusa) {}
  ListaDeTipos cbTipo;
  Edit edNumero;
  const int recusa;

  void Mostra(bool sim) {
    cbTipo.Visible = sim;
    edNumero.Visible = sim && cbTipo.Chosen();
  }
  // Runs when the type changes; outro is the other secondary document. Both may not have the same
  // type, so an equal choice moves on by one: with RG in the first, RG in the second becomes
  // Carteira Profissional.
  void Mudou(const DocSecundario& outro) {
    if (cbTipo.ItemIndex == outro.cbTipo.ItemIndex) cbTipo.Step(1);
    // The number belonged to the type before, and the hint below depends on the new one.
    edNumero.Clear();
    edNumero.Hint = Msg(kDocumentos[cbTipo.ItemIndex].dica);
    Mostra(true);
  }
  // Passes when no type is chosen. A type without a number is taken back before the refusal, so an
  // operator who wants no such document has only to confirm again.
  bool Valida(TFrmMod& form) {
    if (!edNumero.Visible || !Valor().empty()) return true;
    cbTipo.ItemIndex = -1;
    Mostra(true);
    return form.Recusa(recusa, cbTipo);
  }
  // The code stands directly before the number, as in "RG123". Without a number the result is
  // empty, not a lone "RG".
  std::string Valor() const { return Trim(edNumero.Text()).empty() ? "" : cbTipo.Codigo() + Trim(edNumero.Text()); }
};

struct TFrmImprime_Mod : TFrmMod {
  Memo MemoConsulta{pnCorpo};
  Panel pnBotoes{pnCorpo, Line};
  Button btImprime{pnBotoes, "&1 - OK", [this] { ModalResult = mrOk; }};
};

// ---- the form

class TFrmAdcCSR10_Mod : public TFrmConsulta_Mod {
 public:
  // The 0 in the middle keeps the slashes out of the text, so a date is read as eight digits, such
  // as 15062024.
  static constexpr auto kMascaraData = "99/99/9999;0;_";
  Label lbConsulta{pnCaptura, Msg(612)};
  // Each new choice lays out the form again through SelecionaCampos.
  ComboBox cbConsulta{pnCaptura, {}, Msg(140), [this] { SelecionaCampos(); }};
  Label lbTipoDoc{pnCaptura, "1 - CPF\n2 - CNPJ"};
  Edit edTipoDoc{pnCaptura, 1, Msg(142), So<'1', '2'>};
  Label lbDocPrincipal{pnCaptura, Msg(613)};
  // The two boxes share one place in the message, and MostraDocumento shows one of them at most.
  MaskEdit edCPF{pnCaptura, CPF, Msg(11), PermiteNumerico_BS_Enter};
  MaskEdit edCNPJ{pnCaptura, CNPJ, Msg(11), PermiteNumerico_BS_Enter};
  DocSecundario secundario1{pnCaptura, 614, 857}, secundario2{pnCaptura, 615, 858};
  Label lbNome{pnCaptura, Msg(737)};
  Edit edNome{pnCaptura, 40, Msg(100)};
  Label lbRazaoSocial{pnCaptura, Msg(616)};
  Edit edRazaoSocial{pnCaptura, 50, Msg(143)};
  Label lbDtNascimento{pnCaptura, Msg(585)};
  MaskEdit edDtNascimento{pnCaptura, kMascaraData, Msg(59)};
  Label lbBanco{pnCaptura, Msg(570)};
  Edit edBanco{pnCaptura, 3, Msg(54)};
  Label lbAgencia{pnCaptura, Msg(571)};
  Edit edAgencia{pnCaptura, 5, Msg(55)};
  Label lbConta{pnCaptura, Msg(573)};
  Edit edConta{pnCaptura, 15, Msg(56)}, edDigito{pnCaptura, 1, Msg(57)};
  Label lbCheque{pnCaptura, Msg(575)};
  Edit edCheque{pnCaptura, 8, Msg(58)}, edC3{pnCaptura, 1, Msg(57)};
  Label lbQtde{pnCaptura, Msg(617)};
  Edit edQtde{pnCaptura, 1, Msg(145)};
  Label lbData{pnCaptura, Msg(618)};
  MaskEdit edData{pnCaptura, kMascaraData, Msg(6)};
  Label lbValor{pnCaptura, Msg(546)};
  EditValor edValor{pnCaptura, 12, Msg(26)};
  Label lbTipoCredito{pnCaptura, Msg(619)};
  // No product shows both lists, as none has kCredito together with kLocacao; both feed the
  // occurrence kTipoCredito.
  ListaDeTipos cbTipoCredito{pnCaptura, kCreditos, 141}, cbTipoLocacao{pnCaptura, kLocacoes, 141};
  Label lbEndereco{pnCaptura, Msg(591)};
  Edit edEndereco{pnCaptura, 50, Msg(60)};
  Label lbCEP{pnCaptura, Msg(596)};
  MaskEdit edCEP{pnCaptura, "99999\\-999;0;_", Msg(66), PermiteNumerico_BS_Enter};
  Label lbTelefone{pnCaptura, Msg(584)};
  Edit edDDD{pnCaptura, 4, Msg(12), PermiteNumerico_BS_Enter},
      edTelefone{pnCaptura, 9, Msg(13), PermiteNumerico_BS_Enter};

  TFrmAdcCSR10_Mod() : TFrmConsulta_Mod(TrnConsultaCSR10, 542) {
    edNome.UpperCase = edRazaoSocial.UpperCase = edEndereco.UpperCase = true;
    edTipoDoc.OnChange = [this] { MostraDocumento(); };
    // Each document is given the other one, to keep their types different.
    secundario1.cbTipo.OnChange = [this] { secundario1.Mudou(secundario2); };
    secundario2.cbTipo.OnChange = [this] { secundario2.Mudou(secundario1); };
  }

  // Fills the form with what the POS has sent. The products must be listed first, since the choice
  // among them is made by position, and the layout follows from the choice.
  void IniciaCamposForm() override {
    VerificaSeHaConsultas();
    // A lone product is chosen without asking. Otherwise the POS names a position, counted from 1
    // among the products switched on: with Cheque and PACE on, 2 means PACE.
    auto posicao = cbConsulta.Items.size() == 1 ? 1 : NumeroDe(DORSEL_TIPO_CONSULTA);
    // The list stays open only when that position is outside it; a valid one cannot be changed by
    // the operator.
    cbConsulta.Enabled = posicao < 1 || posicao > std::ssize(cbConsulta.Items);
    if (!cbConsulta.Enabled) cbConsulta.ItemIndex = int(posicao) - 1;
    // Without the type of person the number is not taken over, because it would not be known which
    // box it belongs to.
    if (!tipoDoPos.empty()) Preenche(tipoDoPos == "1" ? edCPF : edCNPJ, LeCampo(DORSEL_CPF_CNPJ));
    // With no product chosen the mask is 0, and all the groups stay hidden until the operator
    // picks one.
    SelecionaCampos();
    for (auto& item : itens)
      if (item.doPos) Preenche(item.edit, LeCampo(item.campo));
    Preenche(edQtde, LeCampo(DORSEL_QTD_CHEQUES));
    if (auto data = LeCampo(DORSEL_DATA_EMISSAO); data.size() == 8) Preenche(edData, data);
    // An amount of zero is not filled in, so the operator has to type one.
    if (auto valor = RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL)); Numero(valor, 0) > 0) Preenche(edValor, valor);
  }

  // Stops at the first failure, after showing its message at the control concerned. Hidden boxes
  // pass. The two dates are not demanded, so they may go out blank.
  bool ValidaCamposForm() override {
    // Must come first: GravaCamposKalvor reads the chosen item without asking whether there is
    // one.
    if (!cbConsulta.Chosen()) return Recusa(140, cbConsulta);
    // Must come before the check of the number, because Fisica takes an empty type for a person.
    if (edTipoDoc.Text().empty()) return Reabre(856, edTipoDoc);
    if (!(Fisica() ? VerificaCPF(Texto(edCPF)) : VerificaCNPJ(Texto(edCNPJ))))
      return Reabre(803, Fisica() ? edCPF : edCNPJ);
    if (!secundario1.Valida(*this) || !secundario2.Valida(*this)) return false;
    if (!Exige({{&edNome, 825}, {&edRazaoSocial, 859}, {&edBanco, 804}, {&edAgencia, 805}, {&edConta, 806},
            {&edDigito, 807}, {&edCheque, 808}, {&edC3, 807}}))
      return false;
    // A count left blank means one cheque, and the box shows it from here on.
    if (edQtde.Visible && Texto(edQtde).empty()) edQtde.SetText("1");
    if (!Exige({{&edValor, 26}})) return false;
    if (edValor.Visible && Numero(edValor.Centavos(), 0) <= 0) return Reabre(790, edValor);
    for (auto* lista : {&cbTipoCredito, &cbTipoLocacao})
      if (lista->Visible && !lista->Chosen()) return Recusa(141, *lista);
    if (!Exige({{&edEndereco, 832}})) return false;
    // The mask lets a partly filled CEP through, so its digits are counted: 0131010 has seven and
    // is refused.
    if (edCEP.Visible && std::ranges::count_if(Texto(edCEP), ::isdigit) < 8) return Reabre(835, edCEP);
    return Exige({{&edDDD, 247}, {&edTelefone, 836}});
  }

  // Runs after ValidaCamposForm has passed, and replaces what the POS sent with what the form
  // holds.
  bool GravaCamposKalvor() override {
    // Hidden boxes are written too, as empty. Otherwise a bank sent by the POS would reach the
    // host in a consultation such as PACE, which has no cheque.
    for (auto& item : itens) Grava(item.campo, RemoveFormato(Texto(item.edit)));
    Grava(kDados, Fisica() ? "CPF" : "CNPJ", kTipoDocumento);
    Grava(kDados, secundario1.Valor(), kSecundario1);
    Grava(kDados, secundario2.Valor(), kSecundario2);
    Grava(kDados, cbTipoCredito.Codigo() + cbTipoLocacao.Codigo(), kTipoCredito);
    pDescritorTrn[DORSEL_CPF_CNPJ].length = Fisica() ? 17 : 16;  // 20 with the type in front
    // The two names can be joined because no product shows both. A hidden count still goes out as
    // 1.
    return Grava(
        {{KALVOR_GRUPO_PAGAMENTO, "CSR10   "}, {DORSEL_TIPO_CONSULTA, kProdutos[cbConsulta.Chosen()->Value].codigo},
            {DORSEL_CPF_CNPJ, Fisica() ? Texto(edCPF) : Texto(edCNPJ)},
            {DORSEL_NOME_CLIENTE, Texto(edNome) + Texto(edRazaoSocial)},
            {DORSEL_DATA_NASCIMENTO, Texto(edDtNascimento)}, {DORSEL_DATA_EMISSAO, Texto(edData)},
            {DORSEL_QTD_CHEQUES, edQtde.Visible ? Texto(edQtde) : "1"}, {DORSEL_ENDERECO, Texto(edEndereco)}});
  }

 protected:
  // Positions count from 1: the result of the consultation is at 1, the authorization code at 2 to
  // 6, the text from 11 on. The form appears even when the text is empty, and the two fields are
  // written once it is closed.
  void TrataResposta(const std::string& registro) override {
    auto texto = Trecho(registro, 11, registro.size());
    auto form = CreateForm<TFrmImprime_Mod>();
    form->lbTitulo.Caption = lbTitulo.Caption;
    // The text ends at its first zero byte, or at the end of the reply if there is none.
    form->MemoConsulta.Lines = {texto.substr(0, texto.find('\0'))};
    form->ShowModal();
    Grava({{DORSEL_RETORNO_CONSULTA, Trecho(registro, 1, 1)}, {DORSEL_COD_AUTORIZACAO, Trecho(registro, 2, 6)}});
  }

 private:
  struct Numerico {  // goes out with zeros in front
    Edit& edit;
    unsigned campo;
    bool doPos = true;  // shown as the POS has sent it
  };
  // The amount is not taken over here because IniciaCamposForm first checks that it is above zero;
  // the CEP is left to the operator.
  const std::vector<Numerico> itens{{edBanco, DORSEL_BANCO}, {edAgencia, DORSEL_AGENCIA}, {edConta, DORSEL_CONTA},
      {edDigito, DORSEL_DIGITO}, {edCheque, DORSEL_NUM_CHEQUE}, {edC3, DORSEL_C3}, {edDDD, DORSEL_DDD},
      {edTelefone, DORSEL_TELEFONE}, {edValor, DORSEL_VALOR_TOTAL, false}, {edCEP, DORSEL_CEP, false}};
  // Already in the form of edTipoDoc, so SelecionaCampos can put it there directly. It is empty
  // for other values, which leaves the type to the operator.
  const std::string tipoDoPos = LeCampo(DORSEL_TIPO_PESSOA) == "F"   ? "1"
                                : LeCampo(DORSEL_TIPO_PESSOA) == "J" ? "2"
                                                                     : "";

  // A box may still hold text from a product chosen earlier; once hidden it counts as empty, both
  // in the checks and in the message.
  static std::string Texto(const Edit& edit) { return edit.Visible ? Trim(edit.Text()) : ""; }
  // An empty type counts as a person, so the box for the CPF is the one shown until a type is
  // typed.
  bool Fisica() const { return edTipoDoc.Text() != "2"; }
  bool Exige(std::initializer_list<std::pair<Edit*, int>> edits) {
    for (auto [edit, mensagem] : edits)
      if (edit->Visible && Texto(*edit).empty()) return Reabre(mensagem, *edit);
    return true;
  }

  // Only "SIM" switches a product on, in capitals or not. The order of the list is that of
  // kProdutos, not that of the file.
  void VerificaSeHaConsultas() {
    IniFile loja("ConsultasCliente.ini");
    for (int i = 0; i < std::ssize(kProdutos); ++i)
      if (UpperCase(loja.Text("CSR10", kProdutos[i].nome)) == "SIM")
        cbConsulta.Items.emplace_back(kProdutos[i].nome, i);
  }
  void SelecionaCampos() {
    unsigned campos = cbConsulta.Chosen() ? kProdutos[cbConsulta.Chosen()->Value].campos : 0;
    HabilitaDesabilitaCampos(campos);
    bool qualquer = (campos & kCPF) && (campos & kCNPJ);
    // A product for one kind of document decides the type, whatever the POS said. Only one that
    // takes both uses the type of the POS, and if that is missing the box is left open.
    edTipoDoc.SetText(qualquer ? tipoDoPos : campos & kCPF ? "1" : "2");
    edTipoDoc.Enabled = edTipoDoc.Text().empty();
    // Comes last, since it reads both the visibility and the type set above.
    MostraDocumento();
  }
  void HabilitaDesabilitaCampos(unsigned campos) {
    const std::pair<unsigned, std::vector<Control*>> grupos[] = {{kCPF | kCNPJ, {&edTipoDoc}},
        {kPessoa, {&edNome, &edDtNascimento}}, {kRazaoSocial, {&edRazaoSocial}}, {kCredito, {&cbTipoCredito}},
        {kLocacao, {&cbTipoLocacao}}, {kEndereco, {&edEndereco, &edCEP}},
        {kCheque, {&edBanco, &edAgencia, &edConta, &edDigito, &edCheque, &edC3, &edQtde, &edData}},
        {kValor, {&edValor}}, {kTelefone, {&edDDD, &edTelefone}}};
    for (auto& [grupo, controles] : grupos)
      for (auto* controle : controles) controle->Visible = campos & grupo;
    // Not in the groups above, because the box for the number also depends on whether a type is
    // chosen.
    secundario1.Mostra(edTipoDoc.Visible);
    secundario2.Mostra(edTipoDoc.Visible);
  }
  void MostraDocumento() {
    edCPF.Visible = edTipoDoc.Visible && Fisica();
    edCNPJ.Visible = edTipoDoc.Visible && !Fisica();
  }
};
int FrmAdcCSR10_Mod(Form* chamador) { return CriaExecutaForm<TFrmAdcCSR10_Mod>(chamador); }

}  // namespace ronsa
