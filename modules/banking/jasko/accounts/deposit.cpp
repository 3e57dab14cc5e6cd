#include "modules/banking/jasko/accounts/deposit.h"

namespace jasko {

constexpr int kMaximoDeCheques = 25;
constexpr auto kSemQuantidade = "A quantidade de Cheques não foi informada"_w;
static std::string ChequesDemais() {
  return Formata("Quantidade de Cheques Inválida. Informe novamente (máx.%d)."_w, {kMaximoDeCheques});
}
static bool AceitaDinheiro() { return Modulo().h[ServicoHzinho_TipoDeposito].Sim(26); }
static bool AceitaCheques() { return Modulo().h[ServicoHzinho_TipoDeposito].Sim(27); }

// ---- the form of both deposits

TFrmDeposito_Trn::TFrmDeposito_Trn() {
  edValorDinheiro.Visible = AceitaDinheiro();
  edQtdeChq.Visible = edValorCheque.Visible = AceitaCheques();
  pnModalidade.Visible = pessoa.edCPFCGC.Visible = false;
  pessoa.cbTipoPessoa.Items.emplace_back("Não Identificado"_w, 'N');
  edNomeDepositante.UpperCase = true;
  conta.EdConta.Hint = "Forneça o número da conta"_w;
}

bool TFrmDeposito_Trn::ValidaCamposForm() {
  return edValor.Valida(*this) && ValidaValores() && pessoa.Valida(*this) &&
         (!gbDadosContaDeposito.Enabled || ValidaConta());
}
bool TFrmDeposito_Trn::ValidaValores() {
  auto centavos = [](const EditValor& edit) { return Numero(edit.Centavos(), 0); };
  auto emCheques = centavos(edValorCheque);
  bool confere = edValorCheque.Enabled;  // an identified deposit opens it with the number of cheques
  if (!edValorDinheiro.Visible && edValorCheque.Visible && Cheques() == 0)
    return ExibeMsgErroRepeteCampo(kSemQuantidade, edQtdeChq);
  if ((confere || edValorDinheiro.Visible) && centavos(edValorDinheiro) + emCheques != centavos(edValor))
    return ExibeMsgErroRepeteCampo("O(s) valor(es) do depósito está(ão) incorreto(s)"_w,
        edValorDinheiro.Visible ? edValorDinheiro : edValorCheque);
  if (Cheques() > kMaximoDeCheques) return ExibeMsgErroRepeteCampo(ChequesDemais(), edQtdeChq);
  if (confere && Cheques() > 0 && emCheques == 0)
    return ExibeMsgErroRepeteCampo(
        "O Valor do depósito em Cheque não foi informado\r\nsendo que a quantidade de Cheques foi informada"_w,
        edValorCheque);
  if (confere && Cheques() == 0 && emCheques > 0)
    return ExibeMsgErroRepeteCampo(
        "A quantidade de Cheques não foi informada,\r\nsendo que existe valor de depósito em Cheque"_w, edQtdeChq);
  return true;
}
bool TFrmDeposito_Trn::ValidaConta() {
  auto exige = [this](Edit& edit, const char* recusa) {
    return !edit.Enabled || !edit.Text().empty() || ExibeMsgErroRepeteCampo(recusa, edit);
  };
  if (!cbTipoConta.Chosen()) return ExibeMsgErroRepeteCampo("Tipo de Conta Inválida"_w, cbTipoConta);
  return exige(conta.EdConta, "Número de Conta inválido"_w) && exige(conta.EdDigito, "Número de Digíto inválido"_w) &&
         (bancoOpcional || exige(conta.EdBanco, "Número do banco inválido"_w)) &&
         exige(conta.EdAgencia, "Número de Agência inválido"_w);
}
bool TFrmDeposito_Trn::GravaCamposKalvor() {
  Limpa({KALVOR_RESPOSTA_PERGUNTA_1, KALVOR_RESPOSTA_PERGUNTA_2, KALVOR_RESPOSTA_PERGUNTA_3, KALVOR_ID_PROPRIETARIO});
  return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_TEXTO_MODULO, conta.Texto(), kContaDoDeposito) &&
         Grava({{DORSEL_TIPO_PESSOA, pessoa.Tipo()}, {DORSEL_CPF_CNPJ, pessoa.Documento()},
             {KALVOR_NOME_DEPOSITANTE, edNomeDepositante.Text()}, {KALVOR_VALOR_DINHEIRO, edValorDinheiro.Centavos()},
             {KALVOR_VALOR_CHEQUES, edValorCheque.Centavos()}, {KALVOR_QTDE_CHEQUES, edQtdeChq.Text()}});
}

// ---- its road

bool TFrmDeposito_Trn::ConsultaFavorecido() { return Consulta(pDescritorTrn) || Responde(); }

namespace {
struct TFrmCnfDdsDp : TFrmImprime_Mod {
  TFrmCnfDdsDp() {
    auto favorecido = ServicoA();
    lbTitulo.Caption = "Confirmação dos dados do depósito"_w;
    btImprime.Caption = Msg(553), btImprime.Hint = Msg(46);
    btContinua.Caption = "&9 - Cancela", btContinua.Hint = "Tecle <ENTER> para cancelar.";
    MemoConsulta.Lines = {CentralizaMensagem("Dados do Depósito"_w, 40), " ",
        "Nome do Favorecido : " + favorecido(48, 82), " ", "Banco   : " + favorecido(25, 27),
        "Agência : "_w + favorecido(28, 32), "Conta   : " + favorecido(33, 45) + " - " + favorecido(46, 47), " ",
        "Valor   : R$ " + Dollar(LeCampo(DORSEL_VALOR_TOTAL))};
  }
};
}  // namespace
bool TFrmDeposito_Trn::VerificaExibeDadosConfirmacaoDeposito() {
  auto favorecido = ServicoA();
  if (Trim(favorecido(25, 82)).empty()) return Encerra("Sem dados do favorecido");
  if (CreateForm<TFrmCnfDdsDp>()->ShowModal() != mrYes) return Encerra(801);
  return Grava(KALVOR_CODIGO_DEPOSITANTE, favorecido(5, 24));
}

// What the host has not taken: item 0 is the cash, the others are the cheques.
static void GravaItensRecusados(const RegistroFixo& recusa, long long cheques) {
  auto entradas = Entradas(recusa, 5, 6, 14);
  auto entrada = entradas.begin();
  for (unsigned item = 0; item <= cheques; ++item) {
    bool consta = entrada != entradas.end() && entrada->Numero(1, 2, -1) == item;
    Grava(DORSEL_VALOR_EM_ABERTO, consta ? (*entrada++)(3, 14) : "0", item);
  }
}
void TFrmDeposito_Trn::Deposita(TDescritorTransacao trn, const char* subfuncao) {
  if (Cheques() > 0 && FrmColetaDadosChq() != mrOk) return;
  Grava(KALVOR_SUBFUNCAO, subfuncao);
  bool soCheques = NumeroDe(KALVOR_VALOR_DINHEIRO) == 0 && NumeroDe(KALVOR_VALOR_CHEQUES, -1) != -1;
  if (!soCheques && !VerificaColetaDadosCircularBacen()) return void(PresetaRecusa(kOperacaoCancelada));
  trn[KALVOR_REPETIDOR].occurrence = std::uint16_t(Cheques());
  pDescritorTrn = trn;
  if (VerificaAutorizaTransacao() != 0 && !ServicoA().dados.empty()) GravaItensRecusados(ServicoA(), Cheques());
  Responde();
}
bool TFrmDeposito_Trn::Responde() {
  if (auto texto = LeCampo(KALVOR_SERVICO_D); !texto.empty()) Mostra(texto);
  return Encerra();
}

// ---- the plain deposit

constexpr auto TrnConsultaDeposito =
    kConsulta + Linhas({DORSEL_VALOR_TOTAL, Dado(0)}) + kContaEDepositante + kValoresDoDeposito;
constexpr auto TrnDeposito = kTransacao + Linhas({DORSEL_VALOR_TOTAL, Dado(0)}) + kDeposito;

namespace {
struct TFrmDinChq_Dep : TFrmDeposito_Trn {
  TFrmDinChq_Dep() {
    Define(kTitulo, TrnConsultaDeposito, "15");
    auto& aceitas = modulo.h[ServicoHzinho_TipoContaAceitaDeposito];
    if (aceitas.Sim(26)) cbTipoConta.Oferece({TipoConta::kCorrente});
    if (aceitas.Sim(27)) cbTipoConta.Items.emplace_back("Poupança"_w, TipoConta::kPoupanca);
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    if (ConsultaFavorecido() && VerificaExibeDadosConfirmacaoDeposito()) Deposita(TrnDeposito, "30");
  }
};

// ---- the cancellation of either

constexpr auto TrnCancelamentoDeposito =
    kTransacao + Linhas({DORSEL_VALOR_TOTAL, Dado(1), KALVOR_QTDE_CHEQUES, Dado(0)});

struct TFrmCancDep_Trn : TFrmCancGrupo3_Trn {
  enum { kDinheiro = 1, kCheque, kAmbos };
  Label lbTipoDeposito{pnCaptura, "Tipo de Depósito"_w};
  ComboBox cbTipoDeposito{pnCaptura, {}, DicaDaLista("Selecione o Tipo de Depósito"_w)};
  Label lbQtdeChq{pnCaptura, "Qtde Cheques:"};
  Edit edQtdeChq{pnCaptura, 2, "Forneça a quantidade de cheques."_w, PermiteNumerico_BS_Enter};

  TFrmCancDep_Trn() {
    Define("Cancelamento de Depósito"_w, TrnCancelamentoDeposito, "31");
    if (AceitaDinheiro()) cbTipoDeposito.Items.emplace_back("Dinheiro", kDinheiro);
    if (AceitaCheques()) cbTipoDeposito.Items.emplace_back("Cheque", kCheque);
    if (AceitaDinheiro() && AceitaCheques()) cbTipoDeposito.Items.emplace_back("Dinheiro e Cheque", kAmbos);
    edQtdeChq.Visible = false;
    cbTipoDeposito.OnChange = [this] { edQtdeChq.Visible = cbTipoDeposito.Chosen()->Value != kDinheiro; };
  }
  bool ValidaCamposForm() override {
    if (!TFrmCancGrupo3_Trn::ValidaCamposForm()) return false;
    if (!cbTipoDeposito.Chosen()) return ExibeMsgErroRepeteCampo("Tipo de Depósito Inválido"_w, cbTipoDeposito);
    if (!edQtdeChq.Visible) return true;
    auto cheques = Numero(edQtdeChq.Text(), 0);
    if (cheques == 0) return ExibeMsgErroRepeteCampo(kSemQuantidade, edQtdeChq);
    return cheques <= kMaximoDeCheques || ExibeMsgErroRepeteCampo(ChequesDemais(), edQtdeChq);
  }
  bool GravaCamposKalvor() override {
    return TFrmCancGrupo3_Trn::GravaCamposKalvor() &&
           GravaDado(1, "0" + std::to_string(cbTipoDeposito.Chosen()->Value)) &&
           Grava(KALVOR_QTDE_CHEQUES, edQtdeChq.Text());
  }
};

// ---- the menu

bool DepositoOferecido(Parametros& h) {
  return TemModoTransacao() ? ModoTransacao().Numero(34, 36) == 1 : h[ServicoHzinho_Coleta_Dados_Conta].Sim(29);
}
constexpr Servico kServicoDeposito{.grupo = kGrupoContaCorrente, .oferecido = DepositoOferecido};
constexpr Servico kServicoIdentificado{.grupo = kGrupoPagamentos,
    .segundoGrupo = kGrupoContaCorrente,
    .banco = Servico::kConfereBanco,
    .oferecido = DepositoOferecido};

struct TFrmDeposito_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto ouCancela = [this](Tela* tela) { return modulo.TrnCNC ? CriaExecutaForm<TFrmCancDep_Trn> : tela; };
    lbTitulo.Caption = "DEPÓSITO EM CONTA"_w;
    pedido = "Selecione o Tipo de Depósito"_w;
    opcoes = {
        {"Depósito"_w, Abre(kServicoDeposito, ouCancela(CriaExecutaForm<TFrmDinChq_Dep>)), Habilitado("Deposito")},
        {"Depósito Identificado"_w, Abre(kServicoIdentificado, ouCancela(FrmDinChqIdentificado_Dep)),
            Habilitado("DepositoIdentificado")}};
  }
};
}  // namespace
int FrmDeposito_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDeposito_Mnu>(chamador); }

}  // namespace jasko
