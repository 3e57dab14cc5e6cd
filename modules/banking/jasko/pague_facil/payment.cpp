// One of the host's values is paid in cash, or from an account at the bank: by its card, or by its data.
#include "common/host_values.h"
#include "modules/banking/jasko/account_forms.h"
#include "modules/banking/jasko/pague_facil/pague_facil.h"

namespace jasko {

constexpr TDescritorTransacao Pagamento(const char* servico, TCampoDescritor grupo = KALVOR_GRUPO_PAGAMENTO) {
  return {242, INTEIRO,
      {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, servico, grupo, KALVOR_SUBFUNCAO, DORSEL_VALOR_TOTAL,
          DORSEL_VALOR_TARIFA}};
}
constexpr TLinhas DaConta(unsigned cliente) {
  return Linhas({KALVOR_TIPO_OPERACAO_CARTAO, cliente, {KALVOR_BLOCO_SENHA, Tam(16)}, Dado(0), kNSPIN, kCSEG});
}
constexpr auto TrnPagamentoDinheiroPagueFacil = Pagamento("06");
constexpr auto kComCartao = Pagamento("6") + DaConta(KALVOR_CARTAO);
constexpr auto TrnPagamentoDebitoPagueFacil = kComCartao + kDadosDoChip;
constexpr auto TrnPagamentoDebitoForcadoPagueFacil = kComCartao + Linhas({Dado(2)}) + kDadosDoChip;
constexpr auto TrnDadosContaPagueFacil = Pagamento("06", "10") + DaConta(KALVOR_CLIENTE_DA_CONTA) + kDadosDoChip;

namespace {

struct TFrmPagtoGrupo6PagueFacil_Mnu : TFrmMnu_Mod {
  TabelaPagueFacil valores;
  void IniciaFormularioMenu() override;
};

// ---- controls

struct ValorFixo : Rotulo, Edit {
  ValorFixo(Panel& painel, const char* rotulo, const std::string& centavos) : Rotulo(painel, rotulo), Edit(painel, 13) {
    TFrmMod::Preenche(*this, Dollar(centavos));
  }
  long long Centavos() const { return Numero(RemoveFormato(Text()), 0); }
};

class ValorOperacao : public Panel, public Ligacao {
  const TabelaPagueFacil& valores_ = Frm<TFrmPagtoGrupo6PagueFacil_Mnu>->valores;

 public:
  explicit ValorOperacao(Panel& painel) : Panel(painel) {}
  ValorFixo edValorMinimo{*this, "Valor Mínimo:"_w, valores_.minimo};
  ValorFixo edValorMaximo{*this, "Valor Máximo:"_w, valores_.maximo};
  ValorFixo edValorTarifa{*this, "Valor da Tarifa:", valores_.tarifa};
  Label lbValorOperacao{*this, "Valor Operação:"_w};
  ComboBox cbValorOperacao{*this, {}, "Selecione o valor da Operação"_w};

  void Preenche() override {
    for (auto& valor : valores_.itens) cbValorOperacao.Items.emplace_back(Dollar(valor.codigo));
  }
  bool Valida(modelo::TFrmMod& form) override {
    if (!cbValorOperacao.Chosen()) return form.Recusa(790, cbValorOperacao);
    auto valor = Numero(RemoveFormato(cbValorOperacao.Text()), 0);
    return DentroDosLimites(valor, edValorMinimo.Centavos(), edValorMaximo.Centavos()) ||
           form.Recusa(790, cbValorOperacao, bxWarning);
  }
  bool Grava() override {
    return ::Grava({{KALVOR_TIPO_VENDA, kVendaDebito}, {DORSEL_VALOR_TOTAL, RemoveFormato(cbValorOperacao.Text())},
        {DORSEL_VALOR_TARIFA, edValorTarifa.Centavos() > 0 ? RemoveFormato(edValorTarifa.Text()) : "0"}});
  }
};

// A flag for each kind of account: "0" not accepted, "1" by its data, "2" by its card, "3" both.
std::string ContasAceitas() { return Modulo().h[ServicoHzinho_29_FormasColetaTipoContaAceita](26, 30); }
void OfereceContas(TipoConta& lista) {
  constexpr const char* kNomes[] = {"Conta Corrente", "Poupança"_w, "Conta Benefício INSS"_w};
  for (int tipo : {TipoConta::kCorrente, TipoConta::kPoupanca, TipoConta::kBeneficioINSS})
    if (Numero(Trecho(ContasAceitas(), tipo, tipo), 0) > 0) lista.Items.emplace_back(kNomes[tipo - 1], tipo);
}

// ---- cash and card

struct TFrmPgtGrupo6_PagueFacil : TFrmTrn_Mod {
  ValorOperacao valor{pnCaptura};
  CodigoSeguranca EdCSeg{pnCaptura};

  TFrmPgtGrupo6_PagueFacil() { edValor.Visible = EdCSeg.Visible = false; }
  bool ValidaCamposForm() override { return EdCSeg.Valida(*this) && TFrmTrn_Mod::ValidaCamposForm(); }
  bool GravaCamposKalvor() override { return TFrmTrn_Mod::GravaCamposKalvor() && Grava(KALVOR_GRUPO_PAGAMENTO, "10"); }
};

struct TFrmPgtGrupo6PagueFacil_Din : TFrmPgtGrupo6_PagueFacil {
  TFrmPgtGrupo6PagueFacil_Din() { Define("Pagamento em Dinheiro Pague Fácil"_w, TrnPagamentoDinheiroPagueFacil, "7"); }
  void Estrada() override {
    if (ValidaCamposForm() && GravaCamposKalvor()) EnviaEEncerra();
  }
};

struct TFrmPgtGrupo6PagueFacil_Crt : TFrmPgtGrupo6_PagueFacil {
  TipoConta cbTipoConta{pnCaptura};

  TFrmPgtGrupo6PagueFacil_Crt() {
    Define("Pagamento Pague Fácil com Cartão de Débito"_w, TrnPagamentoDebitoPagueFacil, "8");
    EdCSeg.Visible = modulo.h.Rede(ServicoHzinho_Informacoes_Gerais_CB) == kRedeDoPinpadCB && VersaoComChip();
    EdCSeg.Hint.clear();
    EdCSeg.OnKeyPress = {};
    OfereceContas(cbTipoConta);
  }
  bool AjustaTabelaDebitoForcado() override { return pDescritorTrn = TrnPagamentoDebitoForcadoPagueFacil, true; }
  void TrataResposta() override {  // the answer undoes whatever a refusal has left open
    if (modulo.h.PagTrnGen() && Resultado() != 0) Grava(DORSEL_STATUS_TRANSACAO, Resultado());
  }
};

// ---- the account's data

struct ContaDigitada : DadosDaConta {  // all of it: the POS's and the correspondent's numbers are not this account's
  explicit ContaDigitada(Panel& painel) : DadosDaConta(painel) { exigeC1 = false; }
  void Preenche() override {}
};

struct TFrmPagueFacil_DConta : TFrmColetaTipoConta {
  ContaDigitada conta{pnCaptura};
  ValorOperacao valor{pnCaptura};

  TFrmPagueFacil_DConta() {
    Define("COOLETA DADOS DA CONTA", TrnDadosContaPagueFacil, "8");
    OfereceContas(cbTipoConta);
  }
  bool GravaCamposKalvor() override {
    return TFrmColetaTipoConta::GravaCamposKalvor() && GravaDado(1, conta.Texto()) &&
           Grava(KALVOR_CLIENTE_DA_CONTA, conta.Texto()) &&
           GravaDadosColetaSenha(
               conta.EdBanco.Text(), conta.EdAgencia.Text(), conta.EdConta.Text(), conta.EdDigito.Text());
  }
  bool VerificaCapturaSenha() override { return LeSenhaDoBanco({.operacaoSemCartao = kPagueFacil}); }
};

// ---- menus

struct TFrmCnsPagueFacil_Mnu : TFrmMagDdCta_Mnu {
  void IniciaFormularioMenu() override {
    auto alguma = [](const char* modos) { return ContasAceitas().find_first_of(modos) != std::string::npos; };
    lbTitulo.Caption = "Consulta Pague Fácil - Seleção de Tipo de Operação"_w;
    pedido = "Selecione o tipo de operação para Consulta de Pague Fácil"_w;
    opcoes = {{"Cartão Magnético"_w, &TFrmCnsPagueFacil_Mnu::ComCartao, alguma("23")},
        PelaConta(CriaExecutaForm<TFrmPagueFacil_DConta>, alguma("13"))};
  }
  void ComCartao() {
    Grava(KALVOR_PROCESSA_CARTAO, "0");
    modulo.h.RecuperaRede(ServicoHzinho_Informacoes_Gerais_CB);
    if (modulo.h.Rede(ServicoHzinho_29_FormasColetaTipoContaAceita) == kRedeDoPinpadCB) modulo.h.RecuperaDPCHIP();
    if (LeCartaoDoBanco(kPagueFacil) && CriaExecutaForm<TFrmPgtGrupo6PagueFacil_Crt>(this) != mrOk) Encerra(801);
  }
};

void TFrmPagtoGrupo6PagueFacil_Mnu::IniciaFormularioMenu() {
  lbTitulo.Caption = "Formas de Pagamento";
  opcoes = {
      {"Dinheiro", CriaExecutaForm<TFrmPgtGrupo6PagueFacil_Din>}, {"Débito"_w, CriaExecutaForm<TFrmCnsPagueFacil_Mnu>}};
}

}  // namespace

int FrmPagtoGrupo6PagueFacil_Mnu(Form* chamador, const TabelaPagueFacil& valores) {
  return CriaExecutaFormCom<TFrmPagtoGrupo6PagueFacil_Mnu>(chamador, [&](auto& menu) { menu.valores = valores; });
}

}  // namespace jasko
