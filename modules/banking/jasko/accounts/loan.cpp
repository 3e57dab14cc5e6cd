// A loan: who asks, his credit lines, up to three simulations, and the contract that he takes. After the second and the
// third step the POS gets the receipt and decides whether the loan goes on.
#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

namespace {
constexpr auto kConsultaDeEmprestimo = "Consulta de Empréstimo"_w, kPedeValor = "Forneça o valor do Empréstimo"_w;

// ---- who asks

enum Modo { kPelaConta = '1', kPeloCartao = '2', kAmbos = '3' };
bool Aceita(Modo modo, int tipoDeConta) {
  char aceito = Modulo().h[ServicoHzinho_Tipo_Conta_Aceita_Emprestimo][26 + tipoDeConta];
  return aceito == modo || aceito == kAmbos;
}
bool AceitaAlguma(Modo modo) {
  for (int n = 0; n < TipoConta::kEmpresa; ++n)
    if (Aceita(modo, n)) return true;
  return false;
}

struct TFrmEmpr_Crt : TFrmClientePeloCartao {  // the PIN is asked with the query
  CodigoSeguranca EdCSeg{pnCaptura};

  TFrmEmpr_Crt() {
    Define(kConsultaDeEmprestimo, TrnConsultaSaldo, "");
    OfereceContas(cbTipoConta, [](int n) { return Aceita(kPeloCartao, n); });
    EdCSeg.Visible = PedeCodigoSeguranca();
  }
  void Estrada() override {
    if (ValidaCamposForm() && GravaCamposKalvor() && VerificaObtemDadosEmv()) ModalResult = mrSegue;
  }
};
struct TFrmEmprest_DConta : TFrmClientePelaConta {
  TFrmEmprest_DConta() {
    Define(kConsultaDeEmprestimo, TrnConsultaSaldo, "");
    OfereceContas(cbTipoConta, [](int n) { return Aceita(kPelaConta, n); });
  }
  bool GravaCamposKalvor() override {  // the bank is the correspondent's own, wherever the host has named it
    return TFrmClientePelaConta::GravaCamposKalvor() && GravaContaDaSenha(conta.EdBanco.Text());
  }
  bool VerificaCapturaSenha() override { return LeSenhaDoBanco({.operacaoSemCartao = kEmprestimo}); }
  void Estrada() override {
    if (PreparaCartao()) ModalResult = mrSegue;
  }
};

struct TFrmMagDadosCtEmpr_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "Empréstimo - Seleção de Tipo de Operação"_w;
    pedido = "Selecione o tipo de operação para Empréstimo"_w;
    opcoes = {{"Cartão Magnético"_w, &TFrmMagDadosCtEmpr_Mnu::PeloCartao, AceitaAlguma(kPeloCartao)},
        {"Dados da Conta", &TFrmMagDadosCtEmpr_Mnu::PelaConta, AceitaAlguma(kPelaConta)}};
  }
  void PeloCartao() {
    modulo.h.RecuperaDPCHIP();
    modulo.h.RecuperaRede(ServicoHzinho_Informacoes_Gerais_CB);
    if (LeCartaoDoBanco(kEmprestimo)) Conclui(Segue<TFrmEmpr_Crt>(this));
  }
  void PelaConta() {
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
    Conclui(Segue<TFrmEmprest_DConta>(this));
  }
  void Conclui(bool identificado) {
    if (!identificado) return void(EncerraServico(this));
    MantemCampos();
    ModalResult = mrSegue;
  }
};

// ---- the three messages

class TFrmTrnEmpr_Mod : public TFrmConfirma {
 public:
  bool VerificaProcessaCartao() override { return true; }  // a chip takes its first step once, with the query
  bool VerificaCapturaSenha() override {                   // that of a typed account was taken with it
    return EhCartaoDigitado() || TFrmConfirma::VerificaCapturaSenha();
  }

 protected:
  void Estrada() override {  // of the two queries
    if (!PreparaCartao()) return;
    HelperExchange soConsulta(HelperExchange::kAsked);
    if (VerificaAutorizaTransacao() != 0) return SegundoPassoDoChip(), void(Encerra());
    if (PosContinua())
      ModalResult = mrSegue;
    else
      Encerra();
  }

 private:
  bool PosContinua() {
    KeepFields simulado{DORSEL_VALOR_TOTAL};  // the POS's decision is a request, which may bring its own
    return VerificaDevolveDorselEsperaRespostaPDV(&lbMensagem, DORSEL_DEVOLVE_RESPOSTA_PARCIAL);
  }
};

// ---- the credit lines

struct LinhaDeCredito {
  std::string codigo, nome, total, disponivel, parcelas, minimo, primeiroDia, ultimoDia;
};
std::vector<LinhaDeCredito> LinhasDeCredito() {  // in the reply to the query
  std::vector<LinhaDeCredito> linhas;
  for (auto& r : Entradas(RegistroA("0312"), 28, 29, 100))
    linhas.push_back({r(1, 3), Trim(r(4, 43)), r(44, 55), r(56, 67), r(68, 72), r(73, 84), r(85, 92), r(93, 100)});
  return linhas;
}
// From here on the account that the host has found stands in the card's place.
bool GravaContaDoEmprestimo(const RegistroFixo& registro) { return Grava(KALVOR_CARTAO, registro(5, 27)); }

struct TFrmConsEmprest : TFrmTrnEmpr_Mod {
  TFrmConsEmprest() { Define(kConsultaDeEmprestimo, TrnConsultaEmprestimo, "12"); }
  bool VerificaProcessaCartao() override { return EhCartaoDigitado() || TFrmConfirma::VerificaProcessaCartao(); }
};

struct TFrmCnsSimEmpr_Impr : TFrmImprime_Mod {
  TFrmCnsSimEmpr_Impr() {
    lbTitulo.Caption = kConsultaDeEmprestimo;
    btImprime.Visible = false;
    btContinua.Hint = "Tecle <ENTER> para continuar.";
    auto linhas = LinhasDeCredito();
    auto& memo = MemoConsulta.Lines;
    memo = {"Não há tiquete para imprimir."_w};
    if (linhas.empty()) return;

    GravaContaDoEmprestimo(RegistroA("0312"));
    auto valor = [](const std::string& centavos) { return RightString(Replicate(' ', 13) + Dollar(centavos), 13); };
    auto dia = [](const std::string& data) { return ConverteData(data, 5, "/"); };
    memo = {CentralizaMensagem("Consulta Empréstimo"_w, 40), " ", CentralizaMensagem("Créditos Possíveis"_w, 40), " "};
    for (auto& l : linhas)
      memo.insert(
          memo.end(), {"Código do Limite : "_w + l.codigo, l.nome, "Limite Total :              " + valor(l.total),
                          "Limite Disponível :         "_w + valor(l.disponivel),
                          "Quantidade Máxima de Parcelas :     "_w + l.parcelas,
                          "Vencimento Mínimo 1ª Parcela : "_w + dia(l.primeiroDia),
                          "Vencimento Máximo 1ª Parcela : "_w + dia(l.ultimoDia),
                          "Valor Mínimo da Parcela :   "_w + valor(l.minimo), " "});
  }
};

// ---- the simulation

struct TFrmSimEmprest : TFrmTrnEmpr_Mod {
  struct Parcelas : Rotulo, Edit {
    Parcelas(Panel& painel, int n)
        : Rotulo(painel, Formata("Núm. Parcelas (S%d):"_w, {n})),
          Edit(painel, 5, Formata("Forneça o número de parcelas para %dª simulação"_w, {n})) {}
    long long Quantas() const { return Numero(Text(), -1); }  // -1: not given
  };
  static constexpr auto kPedeLinha = "Selecione o Código do Limite"_w;
  const std::vector<LinhaDeCredito> linhas = LinhasDeCredito();

  Label lbCodigoLimite{pnCaptura, "Código do Limite:"_w};
  ComboBox cbCodigoLimite{pnCaptura, {}, kPedeLinha + Msg(1075)};
  Label lbValor{pnCaptura, Msg(546)};
  EditValor edValor{pnCaptura, 12, kPedeValor};
  Label lbVencimento{pnCaptura, "Vencimento Prim. Parc.:"};
  MaskEdit edVencimento{pnCaptura, DATA, "Informe a data de vencimento da Primeira Parcela"};
  Parcelas edNumParcS1{pnCaptura, 1}, edNumParcS2{pnCaptura, 2}, edNumParcS3{pnCaptura, 3};

  TFrmSimEmprest() {
    Define("Simulação de Empréstimo"_w, TrnSimulaEmprestimo, "40");
    for (auto& linha : linhas) cbCodigoLimite.Items.emplace_back(linha.codigo);
    cbCodigoLimite.ItemIndex = 0;
  }
  long long Centavos() const { return Numero(edValor.Centavos(), 0); }
  const LinhaDeCredito& Linha() const { return linhas.at(std::size_t(cbCodigoLimite.ItemIndex)); }

  bool ValidaCamposForm() override {
    if (Centavos() == 0) return Recusa(kPedeValor, edValor, bxError);
    if (!cbCodigoLimite.Chosen()) return Recusa(kPedeLinha, cbCodigoLimite, bxError);
    if (Centavos() > Numero(Linha().disponivel, 0))
      return Recusa("Valor acima do limite disponível"_w, edValor, bxError);
    auto dia = ParseDate(edVencimento.Text()), de = ParseDate(Linha().primeiroDia), ate = ParseDate(Linha().ultimoDia);
    if (!dia || !de || !ate || *dia < *de || *dia > *ate) return Recusa(787, edVencimento, bxError);

    auto s1 = edNumParcS1.Quantas(), s2 = edNumParcS2.Quantas(), s3 = edNumParcS3.Quantas();
    if (s1 == -1) return ExibeMsgErroParcela(edNumParcS1);
    for (auto* edit : {&edNumParcS1, &edNumParcS2, &edNumParcS3})
      if (!ValidaNumeroParcelaSimulacao(*edit)) return false;
    if (s2 == s1) return ExibeMsgErroParcela(edNumParcS2);
    return edNumParcS3.Text().empty() || (s3 != s1 && s3 != s2) || ExibeMsgErroParcela(edNumParcS3);
  }
  bool ValidaNumeroParcelaSimulacao(Parcelas& edit) {
    auto minimo = Numero(Linha().minimo, 0);
    if (edit.Quantas() == -1) return true;
    if (edit.Quantas() < 1) return Recusa("Número de Parcelas Inválido"_w, edit, bxError);
    return Centavos() / edit.Quantas() >= minimo ||
           Recusa(
               Formata("Valor da parcela menor que o mínimo (%s)"_w, {Dollar(std::to_string(minimo))}), edit, bxError);
  }
  bool ExibeMsgErroParcela(Parcelas& edit) { return Recusa(edit.Hint, edit, bxError); }

  bool GravaCamposKalvor() override {
    return TFrmTrnEmpr_Mod::GravaCamposKalvor() &&
           Grava({{DORSEL_VALOR_TOTAL, edValor.Centavos()}, {KALVOR_CODIGO_LIMITE, Linha().codigo},
               {KALVOR_DATA_VENCIMENTO, RemoveFormato(edVencimento.Text())},
               {KALVOR_PARAMETROS_PARCELAMENTO, edNumParcS1.Text()}}) &&
           GravaDado(1, edNumParcS2.Text()) && GravaDado(2, edNumParcS3.Text());
  }
  bool VerificaCapturaSenha() override { return true; }
};

bool TrataServicoXEmprestimoSimula() {
  auto simulacao = RegistroA("0340");
  return !simulacao.dados.empty() && GravaContaDoEmprestimo(simulacao);
}

// ---- the contract

struct TFrmEfetEmprest : TFrmTrnEmpr_Mod {
  Label lbValor{pnCaptura, Msg(546)};
  EditValor edValor{pnCaptura, 12, kPedeValor};
  Label lbNumeroContrato{pnCaptura, "Número do Contrato:"_w};
  ComboBox cbNumeroContrato{pnCaptura, {}, "Selecione o número do contrato"_w + Msg(1075)};

  TFrmEfetEmprest() {
    Define("Efetivação de Empréstimo"_w, TrnEfetivaEmprestimo, "41");
    Preenche(edValor, LeCampo(DORSEL_VALOR_TOTAL));  // as it was simulated
    for (auto& simulacao : Entradas(RegistroA("0340"), 71, 71, 92))
      cbNumeroContrato.Items.emplace_back(simulacao(56, 64));
    cbNumeroContrato.ItemIndex = 0;
  }
  bool ValidaCamposForm() override {
    return cbNumeroContrato.Chosen() || Recusa("Forneça o Número do Contrato"_w, cbNumeroContrato, bxError);
  }
  bool GravaCamposKalvor() override {
    return TFrmTrnEmpr_Mod::GravaCamposKalvor() && Grava(KALVOR_NUMERO_CONTRATO, cbNumeroContrato.Text());
  }
  void Estrada() override {
    if (!PreparaCartao()) return;
    bool concedido = VerificaAutorizaTransacao() == 0;
    auto repasse = ProcuraServico(false, KALVOR_REGISTROS_Q, 'Q', "015");
    if (concedido && !repasse.empty()) Grava(DORSEL_DADOS_REPASSE, repasse);
    SegundoPassoDoChip();
    Encerra();
  }
};
}  // namespace

int RealizaEmprestimo(Form* menu) {
  if (Segue<TFrmMagDadosCtEmpr_Mnu>(menu) && Segue<TFrmConsEmprest>(menu)) {
    CreateForm<TFrmCnsSimEmpr_Impr>()->ShowModal();
    if (Segue<TFrmSimEmprest>(menu) && TrataServicoXEmprestimoSimula()) CriaExecutaForm<TFrmEfetEmprest>(menu);
  }
  return EncerraServico(menu);
}

}  // namespace jasko
