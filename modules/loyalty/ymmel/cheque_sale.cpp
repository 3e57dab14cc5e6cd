// The authorisation of a sale that is paid by cheques, the numbers of those cheques, and its cancellation.
#include <deque>

#include "modules/loyalty/ymmel/forms.h"
#include "modules/templates/typed_grid.h"

namespace ymmel {
namespace {

constexpr int kMaximoCheques = 15, kDigitosCheque = 6;

constexpr TLinhas TrnAutGen{
    TrnAutorizacao, {DORSEL_CODIGO_AUTORIZACAO_GENERICA, DORSEL_TIPO_SEGMENTO, DORSEL_INDICADOR_CONSULTA}};

// The customer stands in KALVOR_CARTAO: a CPF, a card, or zeros.
struct TFrmAutGen_YmmelTrn : TFrmYmmel_TrnMod {
  CampoCPF edCPF{pnCaptura, 11};
  Label lbCartao{pnCaptura, Msg(782)};
  Edit edCartao{pnCaptura, 16};
  CupomFiscal cupom{pnCaptura};
  CampoOperador edOperador{pnCaptura};

  TFrmAutGen_YmmelTrn() {
    edValor.campo.vazio = edValor.zero = 0;  // neither it nor the receipt is checked
    cupom.edCupom.regras.vazio = {};
    cupom.AceitaQualquerData();
    cupom.edHoraCupom.SetMask("!99:99:99;1;_");
    edCPF.regras.regra.aceita = [](const std::string& cpf) { return cpf.size() != 11 || VerificaCPF(cpf); };
  }
  void IniciaCamposForm() override {
    TFrmYmmel_TrnMod::IniciaCamposForm();
    Secret cliente = Trim(LeSegredo(KALVOR_CARTAO));
    if (cliente.size() > 11) {
      edCartao.SetText(CartaoOculto(cliente));
      edCPF.Clear();
    }
    if (edOperador.Text().empty()) edOperador.SetText("001");
    edCartao.Enabled = edCPF.Enabled = edOperador.Enabled = false;
  }
  bool GravaAutorizacao(const char* codigo, const char* segmento, const char* saida) {
    return TFrmYmmel_TrnMod::GravaCamposKalvor() &&
           Grava({{DORSEL_SUBOPERACAO, "03"}, {DORSEL_CODIGO_AUTORIZACAO_GENERICA, codigo},
               {DORSEL_TIPO_SEGMENTO, segmento},
               {DORSEL_INDICADOR_CONSULTA, DoPdvOu(DORSEL_INDICADOR_CONSULTA, 1, saida)},
               {DORSEL_CARTAO_DIGITADO, LeSegredo(KALVOR_CARTAO, 16)}});
  }
};

// ---- the cancellation

constexpr TDescritorTransacao TrnCancVChqAutGenYmmel{80, CANCELAMENTO, TrnAutGen,
    {Digitos(DORSEL_NUM_DOCUMENTO, 9), Digitos(DORSEL_CARTAO_DIGITADO, 16), Digitos(DORSEL_VALOR_TOTAL, 12),
        Digitos(DORSEL_CPF_CNPJ, 11), Digitos(DORSEL_CUPOM_FISCAL, 7), AnoMesDia(DORSEL_DATA_CUPOM),
        Digitos(DORSEL_HORA_CUPOM, 6), Digitos(DORSEL_OPERADOR, 6), Zeros(30, kFim)}};

struct TFrmCancVCheque_AutGen : TFrmAutGen_YmmelTrn {
  Campo<> edNSU{pnCaptura, {.campo = DORSEL_NUM_DOCUMENTO,
                               .rotulo = 783,
                               .dica = 52,
                               .maximo = 9,
                               .vazio = 811,
                               .teclas = SoDigitosEPontuacao}};

  TFrmCancVCheque_AutGen() {
    pDescritorTrn = TrnCancVChqAutGenYmmel;
    lbTitulo.Caption = Msg(529);
  }
  bool GravaCamposKalvor() override { return GravaAutorizacao("002", "02", "V"); }
};

// ---- the numbers of the cheques: five to a grid, each proposing the next

struct TFrmNumChq : TFrmColetaCampo_Mod<TFrmMod> {
  Label lbNumeros{pnCaptura, "Números dos Cheques:"_w};
  Panel pnGrades{pnCaptura, Line};
  std::deque<GradeDigitada> sg_NumChq;

  void Prepara(int quantos, const std::string& primeiro) {
    constexpr int kPorGrade = 5;
    for (int antes = 0; antes < quantos; antes += kPorGrade) {
      auto& grade = sg_NumChq.emplace_back(
          pnGrades, std::vector<ColunaDigitada>{{"", 70, "000000"}}, std::min(quantos - antes, kPorGrade));
      grade.Hint = Msg(1021);
      grade.tabSai = true;
      grade.Columns[0].Width = 105;
      grade.Cell(0, 0).clear();
      for (int linha = 1; linha <= grade.Linhas(); ++linha)
        grade.Cell(0, linha) = std::to_string(antes + linha) + "ª "_w + Msg(1020);
      grade.aoFimDaLinha = [this, qual = sg_NumChq.size() - 1](int linha) { return PropoeProximo(qual, linha); };
    }
    sg_NumChq.front().Cell(1, 1) = primeiro;
  }
  bool PropoeProximo(std::size_t qual, int linha) {
    auto& grade = sg_NumChq[qual];
    auto numero = grade.Cell(1, linha) = PreencherZerosEsquerda(grade.Valor(1, linha), kDigitosCheque);
    if (linha > 1 && numero == grade.Valor(1, linha - 1)) {
      lbMensagem.Caption = Msg(1022);
      grade.Cell(1, linha).clear();
      return false;
    }
    auto proximo = std::to_string(Numero(numero, 0) + 1);
    if (linha < grade.Linhas())
      grade.Cell(1, linha + 1) = proximo;
    else if (qual + 1 < sg_NumChq.size())
      sg_NumChq[qual + 1].Cell(1, 1) = proximo;
    return true;
  }
  bool ValidaCamposForm() override {
    for (auto& grade : sg_NumChq)
      for (int linha = 1; linha <= grade.Linhas(); ++linha) {
        auto numero = grade.Valor(1, linha);  // the one behind 999999 would push the columns of the message
        if (Numero(numero, 0) > 0 && numero.size() <= kDigitosCheque) continue;
        Caixa(Msg(1025), bxWarning);
        return grade.Volta(1, linha);
      }
    return true;
  }
  std::vector<Item> Numeros() {
    std::vector<Item> numeros;
    for (auto& grade : sg_NumChq)
      for (int linha = 1; linha <= grade.Linhas(); ++linha) numeros.emplace_back(grade.Valor(1, linha));
    return numeros;
  }
};

// ---- the sale. KALVOR_TEXTO_MODULO is the financed amount

constexpr TDescritorTransacao TrnVChequeAutGenYmmel{80, INTEIRO, TrnAutGen,
    {Digitos(DORSEL_CARTAO_DIGITADO, 16), {KALVOR_TEXTO_MODULO, JUNTO}, Digitos(DORSEL_NUM_PARCELAS, 2),
        Digitos(DORSEL_VALOR_JUROS, 7), Digitos(DORSEL_VALOR_ENTRADA_ADM, 12), Digitos(DORSEL_CUPOM_FISCAL, 7),
        AnoMesDia(DORSEL_DATA_CUPOM), Digitos(DORSEL_HORA_CUPOM, 6), Digitos(DORSEL_OPERADOR, 6), Zeros(17),
        Digitos(DORSEL_VALOR_ENTRADA_CHEQUE, 12), Digitos(DORSEL_ACUMULA_MILHAS, 1), Digitos(DORSEL_VALOR_PONTOS, 12),
        Digitos(DORSEL_TIPO_VENDA_PBM, 1), Digitos(DORSEL_MATRICULA_AUTORIZADOR, 6),
        Digitos(DORSEL_CARTAO_TERCEIRO, 16), Digitos(DORSEL_CODIGO_MILHAS_1, 2), Digitos(DORSEL_VALOR_MILHAS_1, 9),
        Digitos(DORSEL_CODIGO_MILHAS_2, 2), Digitos(DORSEL_VALOR_MILHAS_2, 9), Zeros(16), Zeros(1),
        AnoMesDia(DORSEL_DATA_PRIMEIRO_CHEQUE), Zeros(3), Zeros(7), Zeros(1), Digitos(DORSEL_CPF_CNPJ, 11),
        Digitos(DORSEL_MATRICULA_VENDEDOR, 6), Digitos(DORSEL_BANCO, 4), Digitos(DORSEL_AGENCIA, 5),
        Digitos(DORSEL_CONTA, 10), Digitos(KALVOR_DADO_DA_MENSAGEM, 10), Zeros(5),
        Digitos(DORSEL_NUM_CHEQUE_ENTRADA, 6), {KALVOR_REPETIDOR, Tam(1)}, {KALVOR_DADOS_CAPTURADOS, JUNTO}, ""}};

class TFrmVCheque_AutGen : public TFrmAutGen_YmmelTrn {
 public:
  Lista cbVenda{
      DORSEL_TIPO_VENDA_PBM, pnCaptura, 758, {{"0-Contingência"_w}, "1-Venda Normal", {"2-Venda Forçada"_w}}, 298};
  CampoValor edValorEntrada{pnCaptura, {.campo = DORSEL_VALOR_ENTRADA_ADM, .rotulo = 547, .dica = 30, .maximo = 12}};
  CampoValor edValorMilhas{pnCaptura, {.campo = DORSEL_VALOR_PONTOS, .rotulo = 765, .dica = 31, .maximo = 12}};
  CampoTexto edCodConsulta{pnCaptura, {.campo = KALVOR_DADO_DA_MENSAGEM, .rotulo = 776, .dica = 121, .maximo = 10}};
  Lista cbAcMilhas{DORSEL_ACUMULA_MILHAS, pnCaptura, 773, {"0 - Sim", {"1 - Não"_w}}, 299};
  Campo<> edNumParcelas{pnCaptura, {.campo = DORSEL_NUM_PARCELAS, .rotulo = 550, .dica = 23, .maximo = 2}};
  CampoValor edJuros{pnCaptura, {.campo = DORSEL_VALOR_JUROS, .rotulo = 771, .dica = 297, .maximo = 7}};
  Campo<> edNumChequeEntr{
      pnCaptura, {.campo = DORSEL_NUM_CHEQUE_ENTRADA, .rotulo = 777, .dica = 301, .maximo = 6}, "000000"};
  Label lbNumChq{pnCaptura, Msg(778)};
  ComboBox cbNumChq{pnCaptura, {}, Msg(1026)};
  CampoData edDataPrimCheque{
      pnCaptura, {.campo = DORSEL_DATA_PRIMEIRO_CHEQUE, .rotulo = 774, .dica = 300, .regra = {DataOuVazia, 787}}};
  CampoValor edValorEntradaCh{
      pnCaptura, {.campo = DORSEL_VALOR_ENTRADA_CHEQUE, .rotulo = 772, .dica = 26, .maximo = 12}};
  Campo<> edBanco{pnCaptura, {.campo = DORSEL_BANCO, .rotulo = 570, .dica = 54, .maximo = 4, .vazio = 804}};
  Campo<> edAgencia{pnCaptura, {.campo = DORSEL_AGENCIA, .rotulo = 571, .dica = 55, .maximo = 5, .vazio = 805}};
  Campo<> edConta{pnCaptura, {.campo = DORSEL_CONTA, .rotulo = 572, .dica = 56, .maximo = 10, .vazio = 806}};
  CampoTexto edAutorizador{
      pnCaptura, {.campo = DORSEL_MATRICULA_AUTORIZADOR, .rotulo = 756, .dica = 116, .maximo = 6}, "1"};
  CampoTexto edVendedor{pnCaptura, {.campo = DORSEL_MATRICULA_VENDEDOR, .rotulo = 775, .dica = 124, .maximo = 6}, "1"};
  CampoCartao edCartaoTerceiro{
      pnCaptura, {.campo = DORSEL_CARTAO_TERCEIRO, .rotulo = "Cartão terceiro:"_w, .dica = 233, .maximo = 16}};
  CampoTexto edPrimeiroCodMilhas{
      pnCaptura, {.campo = DORSEL_CODIGO_MILHAS_1, .rotulo = 1675, .dica = 1679, .maximo = 2}};
  CampoValor edPrimeiroValorMilhas{
      pnCaptura, {.campo = DORSEL_VALOR_MILHAS_1, .rotulo = 1677, .dica = 1681, .maximo = 9}};
  CampoTexto edSegundoCodMilhas{
      pnCaptura, {.campo = DORSEL_CODIGO_MILHAS_2, .rotulo = 1676, .dica = 1680, .maximo = 2}};
  CampoValor edSegundoValorMilhas{
      pnCaptura, {.campo = DORSEL_VALOR_MILHAS_2, .rotulo = 1678, .dica = 1682, .maximo = 9}};

  TFrmVCheque_AutGen() {
    pDescritorTrn = TrnVChequeAutGenYmmel;
    lbTitulo.Caption = Msg(528);
    edCPF.Hint = Msg(67);
    edJuros.rotulo.Caption += " %";
    for (auto* ed :
        std::initializer_list<Campo<>*>{&edOperador, &edVendedor, &edPrimeiroCodMilhas, &edSegundoCodMilhas})
      ed->SoSeDado();
    edPrimeiroValorMilhas.SoSeDado();
    edSegundoValorMilhas.SoSeDado();
    cbVenda.ItemIndex = 1;
    cbVenda.OnExit = &TFrmVCheque_AutGen::PedeAutorizador;
    edValorEntrada.OnEnter = [this] { MostraValor(total); };
    edValorEntrada.OnExit = &TFrmVCheque_AutGen::edValorEntradaExit;
    edNumChequeEntr.OnKeyDown = &TFrmVCheque_AutGen::edNumChequeEntrKeyDown;
    cbNumChq.OnEnter = [this] { cbNumChq.ItemIndex = cbNumChq.Items.empty() ? -1 : 0; };
  }

  void IniciaCamposForm() override {
    TFrmAutGen_YmmelTrn::IniciaCamposForm();
    edCodConsulta.SetText(LeCampo(DORSEL_CODIGO_PAGAMENTO));
    edNumParcelas.SetText(std::to_string(parcelas));
    edCodConsulta.Enabled = edNumParcelas.Enabled = edJuros.Enabled = cbAcMilhas.Enabled = false;
    edAutorizador.Visible = false;
    edAutorizador.Clear();
    PedeAutorizador();
    cbNumChq.Enabled = VariosCheques();
    if (parcelas == 0) return IniciaAVista();

    cbAcMilhas.ItemIndex = -1;
    edValorMilhas.SetText(parcelas == 1 ? "0" : "");
    edValorMilhas.Enabled = false;
    if (parcelas == 1) return TravaEntrada(0);

    edValorEntrada.Enabled = edValorEntradaCh.Enabled = true;
    edValorEntradaCh.SetText(std::to_string(Entrada()));  // as after leaving the down payment, which nobody has to
    if (Financiado() >= 0) MostraValor(Financiado());
    edNumChequeEntr.ReadOnly = !edNumChequeEntr.Enabled;  // the POS's number stays, but its Enter opens the list
    edNumChequeEntr.Enabled = true;
  }

  bool ValidaCamposForm() override {
    if (total <= 0) return Recusa(26, edValor, bxWarning);
    if (parcelas < 0 || parcelas > kMaximoCheques)
      return Recusa(Formata(Msg(319), {0, kMaximoCheques}), edNumParcelas, bxWarning);
    if (!TFrmAutGen_YmmelTrn::ValidaCamposForm()) return false;
    if (Financiado() < (VariosCheques() ? 1 : 0))  // there would be cheques for nothing
      return Recusa(800, edValorEntrada, bxWarning);
    if (!VariosCheques() || !cbNumChq.Items.empty()) return true;
    Caixa(Msg(1026), bxWarning);
    pnCaptura.Enabled = true;
    edNumChequeEntr.SetFocus();
    return false;
  }

  bool GravaCamposKalvor() override {
    if (edCPF.Enabled) Grava(KALVOR_CARTAO, edCPF.Valor());  // corrected; it stands in the card's place too
    GravaAutorizacao("001", "01", "I");
    auto financiado = PreencherZerosEsquerda(std::to_string(Financiado()), 12);
    Grava({{KALVOR_TEXTO_MODULO, financiado}, {DORSEL_RESERVADO_VENDA, "0"},
        {DORSEL_VALOR_TOTAL, VariosCheques() ? financiado : std::to_string(total)}});  // never 0 for the POS
    Limpa({KALVOR_DADOS_CAPTURADOS});
    if (!VariosCheques()) return true;
    pDescritorTrn[KALVOR_REPETIDOR].occurrence = std::uint16_t(parcelas);
    for (unsigned i = 0; i < parcelas; ++i)
      Grava(KALVOR_DADOS_CAPTURADOS, PreencherZerosEsquerda(cbNumChq.Items[i].Text, kDigitosCheque), i);
    return true;
  }

 private:
  // As the POS sent them: writing replaces the amount by the financed rest.
  const long long total = CentavosDe(DORSEL_VALOR_TOTAL);
  const long long parcelas = NumeroDe(DORSEL_NUM_PARCELAS);  // 0: one cheque, at once

  bool VariosCheques() const { return parcelas >= 2 && parcelas <= kMaximoCheques; }
  long long Entrada() const { return Numero(edValorEntrada.Centavos(), 0); }
  long long Financiado() const { return total - Entrada(); }
  void MostraValor(long long centavos) { edValor.SetText(std::to_string(centavos)); }
  void TravaEntrada(long long centavos) {
    Preenche(edValorEntrada, std::to_string(centavos));
    Preenche(edValorEntradaCh, std::to_string(centavos));
  }

  void IniciaAVista() {
    MostraValor(0);
    TravaEntrada(total);
    if (edDataPrimCheque.Enabled) Preenche(edDataPrimCheque, DateText(Today()));
    edValorMilhas.SetText(Dollar(edValorMilhas.Centavos()));
    if (!cbAcMilhas.Chosen()) cbAcMilhas.ItemIndex = 1;
  }
  void PedeAutorizador() {  // of a forced sale
    if (cbVenda.Codigo() != "2") return;
    edAutorizador.Visible = true;
    edAutorizador.Preenche();
  }
  void edValorEntradaExit() {
    if (Financiado() < 0) {
      // Locked by a confirm that is running: emptied now, the down payment would pass its check.
      if (pnCaptura.Enabled) Recusa(800, edValorEntrada, bxWarning);
      return;
    }
    MostraValor(Financiado());
    edValorEntradaCh.SetText(std::to_string(Entrada()));
    if (Entrada() == 0) edValorEntradaCh.Enabled = false;
  }
  void edNumChequeEntrKeyDown(char& tecla) {
    if (tecla != kEnter) return;
    auto numero = edNumChequeEntr.Valor();
    if (parcelas == 1) cbNumChq.Items = {Item(numero)};
    if (!VariosCheques()) return;
    if (!numero.empty()) edNumChequeEntr.SetText(numero = PreencherZerosEsquerda(numero, kDigitosCheque));
    auto FrmNumChq = CreateForm<TFrmNumChq>();
    FrmNumChq->lbTitulo.Caption = lbTitulo.Caption;
    FrmNumChq->Prepara(int(parcelas), numero);
    if (FrmNumChq->ShowModal() == mrOk)
      cbNumChq.Items = FrmNumChq->Numeros();
    else
      tecla = kNone;
  }
};

}  // namespace

int FrmVCheque_AutGen(Form* chamador) { return CriaExecutaForm<TFrmVCheque_AutGen>(chamador); }
int FrmCancVCheque_AutGen(Form* chamador) { return CriaExecutaForm<TFrmCancVCheque_AutGen>(chamador); }

}  // namespace ymmel
