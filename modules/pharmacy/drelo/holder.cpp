// What comes before an operation: the table of agreements, the holder's card or CPF, and his eligibility.
#include "modules/pharmacy/drelo/drelo.h"

namespace drelo {

// ---- agreements

constexpr TDescritorTransacao TrnObtemTabelaParametros{240, CONSULTA, TrnCabecalho, {"5"}};

struct TFrmMod_ObtemTblConv : TFrmMod_Cons {
  TFrmMod_ObtemTblConv() : TFrmMod_Cons(TrnObtemTabelaParametros, 1527, 1528) { aceita1 = true; }
  void VerificaTrataRespostaConsulta() override {
    constexpr ColunaRegistro kConvenio[] = {
        {6, DORSEL_CONVENIO_CODIGO}, {30, DORSEL_CONVENIO_NOME}, {20, DORSEL_CONVENIO_DADOS}};
    Leitor tabela{ServicoQ("024")};
    tabela.GravaItens(kConvenio, tabela.Quantidade(2, DORSEL_QTD_REGISTROS), Leitor::kValeOQueVeio);
  }
};
bool Realiza_Obtem_Tabela_Convenios() {
  auto form = CreateForm<TFrmMod_ObtemTblConv>();
  if (form->Realiza_Consulta()) {
    Limpa({KALVOR_SERVICO_D});
    return true;
  }
  form->Caixa(Msg(1529));
  return form->Encerra(TextoDoHost(1530));
}

std::vector<CodigoNome> Tabela(unsigned quantos, unsigned codigo, unsigned nome) {
  std::vector<CodigoNome> linhas;
  for (unsigned i = 0; i < std::min(NumeroDe(quantos), 99LL); ++i)
    if (!Trim(LeCampo(codigo, i)).empty()) linhas.push_back({Trim(LeCampo(codigo, i)), Trim(LeCampo(nome, i))});
  return linhas;
}
bool ListaConvenios::Grava() {
  return !Chosen() || ::Grava({{DORSEL_CONVENIO_CODIGO, RemoveFormato(Escolhida().codigo)},
                          {DORSEL_CONVENIO_NOME, Escolhida().nome}});
}

void TFrmTrnCodAutorizaConv_Trn::IniciaCamposForm() {
  auto codigo = Trim(LeCampo(kConvenioDoPortador));
  if (!codigo.empty())
    Grava({{DORSEL_QTD_REGISTROS, "1"}, {DORSEL_CONVENIO_CODIGO, codigo},
        {DORSEL_CONVENIO_NOME, Trim(LeCampo(kConvenioDoPortador, 1))}});
  TFrmTrnCodAutoriza_Trn::IniciaCamposForm();
  if (!codigo.empty()) cbConvenio.Fixa(codigo);
  if (cbConvenio.Items.empty()) Encerra(1542);
}

// ---- card or CPF

class TFrmTrnAutoriza_Trn : public TFrmTrnFarmacia {
 public:
  using TFrmTrnFarmacia::TFrmTrnFarmacia;
  void IniciaCamposForm() override {
    auto tipo = LeCampo(DORSEL_TIPO_ENTRADA);
    if (tipo.size() != 1) Limpa({DORSEL_TIPO_ENTRADA});
    if (tipo == "3") cbTipoEntrada.Items.emplace_back(Msg(1671), kRecuperacao);
    TFrmTrnFarmacia::IniciaCamposForm();
    cbConvenio.Visible = ModoBalcao() > kSemIdentificacao;
    if (cbTipoEntrada.Enabled) edCartao.Abre(), edCPF.Abre();
    cbTipoEntrada.Hint = Msg(97);
    cbTipoEntrada.OnChange = &TFrmTrnAutoriza_Trn::cbTipoEntradaChange;
    cbTipoEntradaChange();
    if (!cbConvenio.Visible || !cbConvenio.Items.empty()) return;
    PresetaRecusa(1542);
    Retorna();
  }
  bool GravaCamposKalvor() override {
    TFrmTrnFarmacia::GravaCamposKalvor();
    if (edCPF.Visible) Grava(KALVOR_CARTAO, edCPF.Valor());
    if (edCartao.Visible) GravaCampoString(KALVOR_CARTAO, 0, LeSegredo(DORSEL_CARTAO_DIGITADO));
    if (cbConvenio.Visible) {
      Grava(kConvenioDoPortador, LeCampo(DORSEL_CONVENIO_CODIGO), 0);
      Grava(kConvenioDoPortador, LeCampo(DORSEL_CONVENIO_NOME), 1);
    }
    return Grava(KALVOR_TEXTO_MODULO, Tipo(), kTipoEntrada);
  }
  void FormClose() override { memLimpaEdit(edCartao); }

 private:
  enum { kCartao = 1, kCPF, kRecuperacao };
  int Tipo() const { return cbTipoEntrada.ItemIndex + 1; }
  void cbTipoEntradaChange() {
    edCartao.Visible = Tipo() == kCartao;
    edCPF.Visible = Tipo() == kCPF;
  }

  ListaConvenios cbConvenio{pnCaptura};
  ListaLigada cbTipoEntrada{
      {DORSEL_TIPO_ENTRADA, 277}, pnCaptura, Msg(725), {{Msg(1548), kCartao}, {Msg(1549), kCPF}}, ""};
  Corrigivel<> edCartao{
      pnCaptura, {.campo = DORSEL_CARTAO_DIGITADO, .rotulo = 782, .dica = 233, .maximo = MAX_TAM_CARTAO, .vazio = 198}};
  Corrigivel<> edCPF{
      pnCaptura, {.campo = DORSEL_CPF_CNPJ, .rotulo = 589, .dica = 11, .regra = {VerificaCPF, 803}, .mascara = CPF}};
};

struct TFrmColeta_CartaoCpf : TFrmTrnAutoriza_Trn {
  TFrmColeta_CartaoCpf() : TFrmTrnAutoriza_Trn(2180) {}
  void Estrada() override {
    if (ValidaCamposForm() && GravaCamposKalvor()) ModalResult = mrOk;
  }
};

// ---- eligibility

constexpr TDescritorTransacao TrnElegibilidadeCartaoCpf{
    240, CONSULTA, TrnCabecalho, {DORSEL_OPERACAO, DORSEL_CONVENIO_CODIGO, TipoEntrada, KALVOR_CARTAO}};

static void GravaElegibilidade() {
  constexpr ColunaRegistro kPortador[] = {{20, DORSEL_CONVENIO_DADOS}, {40, DORSEL_NOME_CLIENTE},
      {40, DORSEL_NOME_FILIAL}, {7, DORSEL_SALDO}, {4, DORSEL_DATA_INICIAL}, {4, DORSEL_DATA_FINAL}};
  constexpr ColunaRegistro kDependente[] = {{6, DORSEL_DEPENDENTE_CODIGO}, {40, DORSEL_DEPENDENTE_NOME}};
  if (NumeroDe(KALVOR_QTD_SERVICO_A) != 0) Grava(DORSEL_COD_AUTORIZACAO_PBM, Trim(ServicoA(14)));
  Leitor registro{UltimoServicoQ("025")};
  if (!Positivo(registro.Espia(115, 2))) return;  // it counts only with dependants
  registro.Grava(kPortador);
  registro.GravaItens(kDependente, registro.Quantidade(2, kQtdDependentes), Leitor::kValeOQueVeio);
}

struct TFrmElegibilidadeCartao_CartaoCpf : TFrmTrnAutoriza_Trn {
  TFrmElegibilidadeCartao_CartaoCpf() : TFrmTrnAutoriza_Trn(1541, TrnElegibilidadeCartaoCpf) {}
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Grava(DORSEL_OPERACAO, kElegibilidade);
    HelperExchange consulta(HelperExchange::kAsked);
    if (VerificaAutorizaTransacao() != 0) return void(Retorna());
    GravaElegibilidade();
    Limpa({KALVOR_SERVICO_D});
    ModalResult = mrOk;
  }
};

bool TrataVerificaDadosElegibilidadeCartao(int operacao) {
  auto modo = ModoBalcao();
  bool cancelamento = operacao == kCancelamentoVenda || operacao == kCancelamentoEfetivacao;
  if (cancelamento || (modo == kComIdentificacao && operacao > 0) || (modo == kComElegibilidade && operacao == kVenda))
    return Confirmada<TFrmColeta_CartaoCpf>();
  if (modo == kComElegibilidade && operacao == kEfetivacao) return Confirmada<TFrmElegibilidadeCartao_CartaoCpf>();
  return Grava(KALVOR_TEXTO_MODULO, "3", kTipoEntrada);
}

}  // namespace drelo
