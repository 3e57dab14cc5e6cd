// A deposit that tells the bank who makes it: by his name, his code or his card. The query finds the account.
#include "modules/banking/jasko/accounts/deposit.h"

namespace jasko {

constexpr auto kConsultaIdentificada = kConsulta + Linhas({Texto(kModalidade)});
constexpr auto TrnConsultaDadosDepositoIdentificadoModalidade12 =
    kConsultaIdentificada + Linhas({Texto(kDepositante), "01", Texto(kContaDoDeposito)});
// With a card: how it was given, the card, then the customer's code, the card's sequence and its copy. A payment card
// that was read has no place for the code.
constexpr auto TrnConsultaCartaoLido = kConsultaIdentificada + Linhas({"1", KALVOR_TRILHA_2, "", ""});
constexpr auto TrnConsultaCartaoDigitado = kConsultaIdentificada + Linhas({"2", Dado(0), Dado(1), Dado(2), Dado(3)});
constexpr auto TrnConsultaFatura =
    kConsultaIdentificada + Linhas({KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, "", "", ""});
constexpr auto TrnDepositoIdentificado = kTransacao + Linhas({DORSEL_VALOR_TOTAL, "01"}) + kDeposito;

constexpr int kCartaoDoDeposito = 32;  // kinds of operation, for the pinpad
constexpr int kCartaoDaFatura = kConsultaBeneficio;

namespace {
struct TFrmColetaDadosModalidade3Digitado : TFrmColetaCampo_Mod {
  struct Campo : Rotulo, Edit, Ligacao {
    Campo(Panel& painel, unsigned ocorrencia, const char* rotulo, int tamanho, const char* dica, const char* recusa)
        : Rotulo(painel, rotulo),
          Edit(painel, tamanho, dica, PermiteNumerico_BS_Enter),
          ocorrencia(ocorrencia),
          recusa(recusa) {}
    unsigned ocorrencia;
    const char* recusa;

    void Preenche() override {}
    bool Valida(modelo::TFrmMod& form) override { return !Text().empty() || form.Recusa(recusa, *this, bxWarning); }
    bool Grava() override { return GravaDado(ocorrencia, Text()); }
  };
  Campo edCodigoDepositante{
      pnCaptura, 0, "Codigo Depositante:", 20, "Forneça o código do depositante"_w, "Código Inválido"_w};
  Campo edCodigoCliente{pnCaptura, 1, "Codigo Cliente:", 5, "Forneça o código do cliente"_w, "Código Inválido"_w};
  Campo edSequenciaCartao{
      pnCaptura, 2, "Sequencia Cartao:", 2, "Forneça a sequência do cartao"_w, "Sequência Cartão Inválida"_w};
  Campo edViaCartao{pnCaptura, 3, "Via Cartao:", 2, "Forneça a via do cartao"_w, "Via Cartão Inválida"_w};

  TFrmColetaDadosModalidade3Digitado() { lbTitulo.Caption = "Cartão Digitado"_w; }
};

struct TFrmDinChqIdentificado_Dep : TFrmDeposito_Trn {
  enum { kNome, kCodigo, kCartaoPagamento, kFatura };
  enum { kMagnetico };
  static constexpr auto kSemModalidade = "Modalidade da conta inválida"_w;
  const long long banco = NumeroDe(KALVOR_DADOS_CAPTURADOS);  // as the menu has noted it

  Label lbModalidadeConta{pnModalidade, "Modalidade:"};
  ComboBox cbModalidadeConta{pnModalidade,
      {"Nome Depositante", "Codigo Depositante", "Cartao Pagamento", "Pagamento Fatura"},
      DicaDaLista("Selecione a modalidade da conta"), &TFrmDinChqIdentificado_Dep::cbModalidadeContaChange};
  Label lbTipoOperacao{pnModalidade, "Tipo de Operação:"_w};
  ComboBox cbTipoOperacao{pnModalidade, {"Cartão Magnético"_w, "Cartão Digitado"_w},
      DicaDaLista("Selecione o tipo de operação para Consulta Depósito"_w)};
  Label lbCodigoDepositante{gbDadosDepositante, "Código:"_w};
  Edit edCodigoDepositante{gbDadosDepositante, 19, "Forneça o código do depositante"_w, PermiteNumerico_BS_Enter};

  TFrmDinChqIdentificado_Dep() {
    Define(kTitulo, TrnConsultaDadosDepositoIdentificadoModalidade12, "32");
    bancoOpcional = pnModalidade.Visible = true;
    edValorCheque.Enabled = cbTipoOperacao.Visible = edNomeDepositante.Visible = edCodigoDepositante.Visible = false;
    edNomeDepositante.MaxLength = 32;
    edQtdeChq.OnExit = [this] {
      if (Cheques() > 0) edValorCheque.Enabled = true, edValorCheque.SetFocus();
    };
    cbTipoConta.Oferece({TipoConta::kCorrente});
    FixaPrimeiro(cbTipoConta);
    conta.EdC1.Enabled = NumeroDe(KALVOR_DADOS_CAPTURADOS, -1, 1) != 0;
    ExigeEscolha(cbModalidadeConta, kSemModalidade);
    ExigeEscolha(cbTipoOperacao, "Tipo de Operação inválido"_w);
  }
  void ExigeEscolha(ComboBox& lista, const char* recusa) {  // at any key but the one that chooses
    lista.OnKeyPress = [this, recusa](ComboBox& lista, char& tecla) {
      if (lista.Chosen() || tecla == '2') return;
      tecla = kNone;
      ExibeMsgErroRepeteCampo(recusa, lista);
    };
  }
  int Modalidade() const { return cbModalidadeConta.ItemIndex; }
  bool ComCartao() const { return Modalidade() >= kCartaoPagamento; }

  void cbModalidadeContaChange() {
    constexpr int kNaoIdentificado = 2;
    edNomeDepositante.Visible = Modalidade() == kNome;
    edCodigoDepositante.Visible = Modalidade() == kCodigo;
    cbTipoOperacao.Visible = Modalidade() == kCartaoPagamento;
    edNomeDepositante.Clear(), edCodigoDepositante.Clear(), cbTipoOperacao.ItemIndex = -1;

    gbDadosContaDeposito.Enabled = pessoa.cbTipoPessoa.Enabled = !ComCartao();
    cbTipoConta.ItemIndex = ComCartao() ? -1 : 0;
    conta.EdBanco.Enabled = true;
    Preenche(conta.EdBanco, banco > 0 && !ComCartao() ? std::to_string(banco) : "");
    if (!ComCartao()) return;
    pessoa.cbTipoPessoa.ItemIndex = kNaoIdentificado;
    pessoa.cbTipoPessoa.OnChange(pessoa.cbTipoPessoa);
  }

  bool ValidaCamposForm() override {
    return TFrmDeposito_Trn::ValidaCamposForm() &&
           (cbModalidadeConta.Chosen() || ExibeMsgErroRepeteCampo(kSemModalidade, cbModalidadeConta));
  }
  bool GravaCamposKalvor() override {
    auto codigo = edCodigoDepositante.Text();
    return TFrmDeposito_Trn::GravaCamposKalvor() && Grava(KALVOR_CODIGO_DEPOSITANTE, codigo) &&
           Grava(KALVOR_TEXTO_MODULO, Modalidade() + 1, kModalidade) &&
           Grava(KALVOR_TEXTO_MODULO, Modalidade() == kNome ? Trim(edNomeDepositante.Text()) : codigo, kDepositante);
  }

  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaColetaDadosCartaoPagamento()) return;
    if (!ConsultaFavorecido()) return;
    if (auto repasse = ServicoQ("015"); !repasse.empty()) Grava(DORSEL_DADOS_REPASSE, repasse);
    if (!VerificaExibeDadosConfirmacaoDeposito()) return;
    Grava(KALVOR_TEXTO_MODULO, ContaDoFavorecido(), kContaDoDeposito);
    Deposita(TrnDepositoIdentificado, "33");
  }
  static std::string ContaDoFavorecido() {  // bank, branch, account and its digit, as the reply names them
    auto registro = ServicoA();
    auto parte = [&](unsigned de, unsigned ate) {
      return PreencherZerosEsquerda(Trim(registro(de, ate)), int(ate - de + 1));
    };
    // the branch may have no digit of its own
    return parte(25, 27) + parte(28, 31) + Padr(registro(32, 32), 1) + parte(33, 45) + parte(46, 47);
  }
  bool VerificaColetaDadosCartaoPagamento() {  // and chooses the query
    pDescritorTrn = TrnConsultaDadosDepositoIdentificadoModalidade12;
    if (!ComCartao()) return true;
    if (Modalidade() == kCartaoPagamento && cbTipoOperacao.ItemIndex != kMagnetico) {
      pDescritorTrn = TrnConsultaCartaoDigitado;
      PresetaRecusa(kOperacaoCancelada);
      return Confirmada<TFrmColetaDadosModalidade3Digitado>();
    }
    bool fatura = Modalidade() == kFatura;
    pDescritorTrn = fatura ? TrnConsultaFatura : TrnConsultaCartaoLido;
    return fatura ? LeAnalisaCartaoCBGenerico(kCartaoDaFatura, lbMensagem) || Encerra(kOperacaoCancelada)
                  : LeCartaoDoBanco(kCartaoDoDeposito);
  }
};
}  // namespace
int FrmDinChqIdentificado_Dep(Form* chamador) { return CriaExecutaForm<TFrmDinChqIdentificado_Dep>(chamador); }

}  // namespace jasko
