// Opens an account, in three screens, each on top of the one before: the account; its holders, with their PINs and a
// query; address and names, as far as the host does not know them.
#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

namespace {
constexpr auto kConsultaCadastral = "CONSULTA DE DADOS CADASTRAIS PARA ABERTURA DE CONTA";
constexpr const char* kOrdinais[] = {"primeiro", "segundo", "terceiro"};

void RepeteTitulares(TDescritorTransacao& trn) {
  trn[KALVOR_REPETIDOR].occurrence = std::uint16_t(NumeroDe(KALVOR_NUMERO_TITULARES));
}

// ---- address and names

struct TFrmAbertConta : EsperaOperador<TFrmConfirma> {
  struct Campo : Rotulo, Edit {
    Campo(Panel& painel, const std::string& rotulo, int tamanho, const std::string& dica)
        : Rotulo(painel, rotulo), Edit(painel, tamanho, dica) {
      UpperCase = true;
    }
  };
  Campo Nome(int n) {
    return {pnCaptura, Formata("Nome Titular %d:", {n + 1}), 32,
        Formata("Forneça o nome completo do %s titular"_w, {kOrdinais[n]})};
  }
  Campo edEndereco{pnCaptura, "Endereço:"_w, 40, "Forneça o endereço"_w};
  Campo edNumero{pnCaptura, "Número:"_w, 7, "Forneça o número"_w};
  Campo edComplemento{pnCaptura, "Complemento:", 20, "Forneça o complemento do endereço, se houver"_w};
  Campo edBairro{pnCaptura, "Bairro:", 30, "Forneça o bairro"_w};
  Campo edCidade{pnCaptura, "Cidade:", 30, "Forneça a Cidade "_w};
  Campo edEstado{pnCaptura, "Estado:", 2, "Forneça a Sigla do Estado"_w};
  Campo edNome[3]{Nome(0), Nome(1), Nome(2)};

  TFrmAbertConta() {
    Define("ABERTURA DE CONTA", TrnAberturaConta, "20");
    RepeteTitulares(pDescritorTrn);
    edNumero.OnKeyPress = PermiteNumerico_BS_Enter;
    auto doHost = [](const char* codigo) {
      return RegistroFixo{ProcuraServico(false, KALVOR_SERVICO_A_DADOS, 'A', codigo)};
    };
    auto endereco = doHost("051001");
    const std::tuple<Campo&, int, int> colunas[] = {{edEndereco, 7, 46}, {edNumero, 48, 54}, {edComplemento, 55, 74},
        {edBairro, 75, 104}, {edCidade, 105, 134}, {edEstado, 135, 136}};
    for (auto& [edit, de, ate] : colunas) edit.SetText(Trim(endereco(de, ate)));
    auto titulares = doHost("051002").Tabela(7, 1, 33, 2);  // the last name may lack its blanks
    for (unsigned i = 0; i < std::size(edNome); ++i) {
      edNome[i].Visible = i < NumeroDe(KALVOR_NUMERO_TITULARES);
      if (i < titulares.size()) Preenche(edNome[i], Trim(titulares[i](2, 33)));
    }
  }

  bool ValidaCamposForm() override {
    auto exige = [this](Campo& edit, const std::string& recusa, std::size_t minimo = 1) {
      return !edit.Visible || Trim(edit.Text()).size() >= minimo || Reabre(recusa, edit, bxWarning);
    };
    return exige(edEndereco, "Endereço inválido"_w) && exige(edNumero, "Número do Endereço inválido"_w) &&
           exige(edBairro, "Bairro inválido"_w) && exige(edCidade, "Cidade inválida"_w) &&
           exige(edEstado, "Sigla do Estado inválida"_w, 2) &&
           std::ranges::all_of(edNome, [&](Campo& nome) { return exige(nome, "Nome inválido"_w); });
  }
  bool GravaCamposKalvor() override {
    for (unsigned i = 0; i < std::size(edNome); ++i) Grava(KALVOR_RESPOSTA_PERGUNTA_4, edNome[i].Text(), i);
    return TFrmConfirma::GravaCamposKalvor() &&
           Grava({{DORSEL_ENDERECO, edEndereco.Text()}, {DORSEL_NUMERO_ENDERECO, edNumero.Text()},
               {KALVOR_COMPLEMENTO_ENDERECO, edComplemento.Text()}, {DORSEL_BAIRRO, RemoveFormato(edBairro.Text())},
               {DORSEL_CIDADE, RemoveFormato(edCidade.Text())}, {DORSEL_UF_ENDERECO, RemoveFormato(edEstado.Text())}});
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !VerificaRealizaConsultaCestaServicos('1') || !GravaCamposKalvor()) return;
    VerificaAutorizaTransacao();
    Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
    Encerra();
  }
};

// ---- the holders

struct Modalidade {
  int valor;  // in the number with which the host allows it
  const char *nome, *pessoa, *codigo;
  bool conjunta;
};
constexpr Modalidade kModalidades[] = {
    {8, "Pessoa Física Individual"_w, "F", "01", false},
    {4, "Pessoa Física Conjunta E/OU"_w, "F", "02", true},
    {2, "Pessoa Física Solidária E"_w, "F", "03", true},
    {1, "Pessoa Jurídica Individual"_w, "J", "01", false},
};
long long ModalidadesDe(long long tipoDeConta) {
  auto& aceitas = Modulo().h[ServicoHzinho_ModalidadeTipoPessoaAberturaConta];
  return tipoDeConta == TipoConta::kCorrente   ? aceitas.Numero(26, 28)
         : tipoDeConta == TipoConta::kPoupanca ? aceitas.Numero(29, 31)
                                               : 0;
}

struct Titular : Panel {
  Titular(Panel& painel, const std::string& qual) : Panel(painel, Rows, qual) { Empresa(false); }
  Label lbCPFCNPJ{*this};
  MaskEdit edCPFCNPJ{*this, CPF, Msg(11)};
  Label lbData{*this};
  MaskEdit edData{*this, DATA};

  void Empresa(bool sim) {
    if (edCPFCNPJ.Mask() != (sim ? CNPJ : CPF)) edCPFCNPJ.SetMask(sim ? CNPJ : CPF);
    lbCPFCNPJ.Caption = sim ? "CNPJ:" : "CPF:";
    lbData.Caption = sim ? "Data de Abertura da Empresa:" : "Data de Nascimento:";
    edData.Hint = sim ? "Forneça a data de abertura da empresa"_w : "Forneça a data de nascimento"_w;
  }
  std::string Documento() const { return RemoveFormato(edCPFCNPJ.Text()); }
  bool DataValida() const { return DataAteHoje(edData.Text()) && int(ParseDate(edData.Text())->year()) >= 1900; }
};

struct TFrmCnsDdCad_DdTit : EsperaOperador<TFrmConfirma> {
  static constexpr unsigned kOutrosServicos = 3;  // its PIN stands behind those of the holders

  Label lbModalidadeConta{pnCaptura, "Modalidade:"};
  ComboBox cbModalidadeConta{
      pnCaptura, {}, DicaDaLista("Selecione a modalidade da conta"), &TFrmCnsDdCad_DdTit::cbModalidadeContaChange};
  Label lbNumeroTitulares{pnCaptura, "Número de Titulares:"_w};
  ComboBox cbNumeroTitulares{pnCaptura, {"1", "2", "3"}, DicaDaLista("Selecione o número de titulares da conta"_w),
      &TFrmCnsDdCad_DdTit::MostraTitulares};
  Label lbCEP{pnCaptura, "CEP:"};
  MaskEdit edCEP{pnCaptura, "99999-999;0;_", "Forneça o CEP"_w};
  Titular gbTitular[3]{
      {pnCaptura, "Primeiro Titular"}, {pnCaptura, "Segundo Titular"}, {pnCaptura, "Terceiro Titular"}};

  TFrmCnsDdCad_DdTit() {
    Define(kConsultaCadastral, TrnConsultaDadosCadastrais, "10");
    auto aceitas = ModalidadesDe(NumeroDe(KALVOR_DADO_DA_MENSAGEM));
    for (auto& modalidade : kModalidades)
      if (aceitas & modalidade.valor)
        cbModalidadeConta.Items.emplace_back(modalidade.nome, int(&modalidade - kModalidades));
    MostraTitulares();
    for (unsigned i = 0; i <= kOutrosServicos; ++i) Grava(KALVOR_RESPOSTA_PERGUNTA_5, "", i);
  }
  const Modalidade& Escolhida() const { return kModalidades[cbModalidadeConta.Chosen()->Value]; }
  int Titulares() const { return cbNumeroTitulares.ItemIndex + 1; }

  void cbModalidadeContaChange() {
    cbNumeroTitulares.Enabled = true;
    if (!Escolhida().conjunta) FixaPrimeiro(cbNumeroTitulares);
    gbTitular[0].Empresa(*Escolhida().pessoa == 'J');
    MostraTitulares();
  }
  void MostraTitulares() {
    for (int i : {1, 2}) gbTitular[i].Visible = i < Titulares();
  }

  bool ValidaCamposForm() override {
    if (!cbModalidadeConta.Chosen()) return Recusa("Modalidade da conta inválida"_w, cbModalidadeConta, bxWarning);
    if (!cbNumeroTitulares.Chosen()) return Recusa("Número de titulares inválido"_w, cbNumeroTitulares, bxWarning);
    if (edCEP.Text().size() < 8 || !VerificaSeStringNumerica(edCEP.Text()))
      return Recusa("CEP inválido"_w, edCEP, bxWarning);
    for (int i = 0; i < Titulares(); ++i) {
      auto documento = gbTitular[i].Documento();
      bool repetido =
          std::any_of(gbTitular, gbTitular + i, [&](auto& outro) { return outro.Documento() == documento; });
      if (repetido || !(VerificaCNPJ(documento) || VerificaCPF(documento)))
        return Recusa(803, gbTitular[i].edCPFCNPJ, bxWarning);
      if (!gbTitular[i].DataValida()) return Recusa(787, gbTitular[i].edData, bxWarning);
    }
    return true;
  }
  bool GravaCamposKalvor() override {
    Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "2"}, {KALVOR_NUMERO_TITULARES, Titulares()}, {DORSEL_CEP, edCEP.Text()}});
    RepeteTitulares(pDescritorTrn);
    for (int i = 0; i < Titulares(); ++i) {
      Grava(KALVOR_RESPOSTA_PERGUNTA_1, i + 1, i);
      Grava(KALVOR_CPF_CNPJ, gbTitular[i].Documento(), i);
      Grava(KALVOR_RESPOSTA_PERGUNTA_3, RemoveFormato(gbTitular[i].edData.Text()), i);
    }
    return TFrmConfirma::GravaCamposKalvor() && GravaDado(1, Escolhida().pessoa) && GravaDado(2, Escolhida().codigo);
  }
  bool CapturaSenhasAberturaConta() {
    if (!ValidaSenha(*this, kAberturaConta, "(4 dígitos) para outros serviços"_w, kOutrosServicos)) return false;
    for (int i = 0; i < Titulares(); ++i)
      if (!ValidaSenha(*this, kAberturaConta, Formata("(6 dígitos) do %s titular"_w, {kOrdinais[i]}), i)) return false;
    return true;
  }
  void Estrada() override {
    if (ValidaCamposForm() && GravaCamposKalvor() && CapturaSenhasAberturaConta())
      Consulta(pDescritorTrn) ? CriaExecutaForm<TFrmAbertConta>(this) : Encerra();
    FechaPinpadCBAberto();
  }
};

// ---- the account

struct TFrmCnsDdCad_DdCta : TFrmClientePelaConta {
  TFrmCnsDdCad_DdCta() {
    Define(kConsultaCadastral, TrnConsultaDadosCadastrais, "");
    OfereceContas(cbTipoConta, [](int n) { return ModalidadesDe(TipoConta::kCorrente + n) > 0; });
    if (ModalidadesDe(TipoConta::kCorrente) > 0 && cbTipoConta.Items.size() == 1) FixaPrimeiro(cbTipoConta);
  }
  void Estrada() override {
    if (ValidaCamposForm() && GravaCamposKalvor() && GravaContaDaSenha(conta.EdBanco.Text()))
      CriaExecutaForm<TFrmCnsDdCad_DdTit>(this);
  }
};
}  // namespace
int FrmCnsDdCad_DdCta(Form* chamador) { return CriaExecutaForm<TFrmCnsDdCad_DdCta>(chamador); }

}  // namespace jasko
