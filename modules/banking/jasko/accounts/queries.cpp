// Balance and statement, by the card or by the typed account. The host's receipt is the result.
#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

namespace {

// ---- forms

struct TFrmContaComSenha : TFrmClientePelaConta {
  int operacao = kSaldo;
  bool GravaCamposKalvor() override { return TFrmClientePelaConta::GravaCamposKalvor() && GravaContaDaSenha("0000"); }
  bool VerificaCapturaSenha() override { return LeSenhaDoBanco({.operacaoSemCartao = operacao}); }
};

template <class Cliente>
struct Saldo : Cliente {
  Saldo() {
    this->Define("Consulta de Saldo", TrnConsultaSaldo, "14");
    this->cbTipoConta.Oferece(Modulo().h[ServicoHzinho_TipoContaAceitaConsultaSaldo]);
  }
};
struct TFrmCnsSld_Crt : Saldo<TFrmClientePeloCartao> {};
struct TFrmCnsSld_DConta : Saldo<TFrmContaComSenha> {};

template <class Cliente>
struct Extrato : Cliente {
  Label lbTipoExtrato{this->pnCaptura, "Tipo de Extrato:"};
  ComboBox cbTipoExtrato{this->pnCaptura, {}, DicaDaLista("Selecione o tipo de extrato.")};
  DataDoExtrato edDataInicial{DORSEL_DATA_INICIAL, this->pnCaptura, "Data Inicial:"};
  DataDoExtrato edDataFinal{DORSEL_DATA_FINAL, this->pnCaptura, "Data Final:"};

  Extrato() {
    constexpr const char* kTipos[] = {"Período"_w, "Últimos Lançamentos"_w, "Extratos de 5 dias"};
    auto& h = Modulo().h;
    this->Define("CONSULTA SALDO EXTRATO DO CARTÃO DE CRÉDITO"_w, TrnConsultaExtrato, "13");
    this->cbTipoConta.Oferece(h[ServicoHzinho_Tipo_Conta_Aceita_Consulta_Extrato]);
    auto tipos = h[ServicoHzinho_31_TiposExtrato].Numero(26, 28);
    for (int n : {0, 1, 2})
      if (tipos & 1 << n) cbTipoExtrato.Items.emplace_back(kTipos[n], n + 1);
    auto& datas = h[ServicoHzinho_Campos_Data_Consulta_Extrato];
    edDataInicial.Visible = edDataFinal.Visible = (tipos & 1) && datas[26] > '0' && datas[27] > '0';
    edDataInicial.obrigatoria = datas.Sim(26);
    edDataFinal.obrigatoria = datas.Sim(27);
  }
  bool ValidaCamposForm() override {
    return Cliente::ValidaCamposForm() &&
           (cbTipoExtrato.Chosen() || this->Recusa("Tipo de Extrato Inválido"_w, cbTipoExtrato, bxError));
  }
  bool GravaCamposKalvor() override {
    return Cliente::GravaCamposKalvor() && Grava(KALVOR_RESPOSTA_PERGUNTA_1, cbTipoExtrato.Chosen()->Value);
  }
};
struct TFrmCnsExtrato_Crt : Extrato<TFrmClientePeloCartao> {};
struct TFrmCnsExtrato_DConta : Extrato<TFrmContaComSenha> {
  TFrmCnsExtrato_DConta() { operacao = kExtrato; }
};

// ---- menus

enum Modo { kPelaConta = 1, kPeloCartao = 2 };
// Where record 25 has them as a number; without that record, where type 11 has the flags of card and account.
long long Modos(std::size_t numero, std::size_t flags) {
  if (TemModoTransacao()) return ModoTransacao().Numero(numero, numero + 2);
  auto& coleta = Modulo().h[ServicoHzinho_Coleta_Dados_Conta];
  return (coleta.Sim(flags) ? kPeloCartao : 0) | (coleta.Sim(flags + 1) ? kPelaConta : 0);
}
long long ModosDoSaldo() { return Modos(28, 26); }
long long ModosDoExtrato() { return Modos(31, 30); }

struct TFrmCnsSld_Mnu : TFrmMagDdCta_Mnu {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "Consulta Saldo - Seleção de Tipo de Operação"_w;
    pedido = "Selecione o tipo de operação para Consulta de Saldo"_w;
    TrataVersaoTrvnCB();
    opcoes = {PeloCartao(kSaqueOuSaldo, CriaExecutaForm<TFrmCnsSld_Crt>, ModosDoSaldo() & kPeloCartao),
        PelaConta(CriaExecutaForm<TFrmCnsSld_DConta>, ModosDoSaldo() & kPelaConta)};
  }
};
struct TFrmCnsExtrato_Mnu : TFrmMagDdCta_Mnu {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "Consulta Extrato - Seleção de Tipo de Operação"_w;
    pedido = "Selecione o tipo de operação para Consulta de Extrato"_w;
    opcoes = {
        PeloCartao(kExtrato, CriaExecutaForm<TFrmCnsExtrato_Crt>, ModosDoExtrato() & kPeloCartao, "Magnético/CHIP"_w),
        PelaConta(CriaExecutaForm<TFrmCnsExtrato_DConta>, ModosDoExtrato() & kPelaConta)};
  }
};

constexpr Servico kServicoSaldo{.grupo = kGrupoPagamentos,
    .segundoGrupo = kGrupoContaCorrente,
    .banco = Servico::kConfereBanco,
    .oferecido = [](Parametros&) { return ModosDoSaldo() > 0; }};
constexpr Servico kServicoExtrato{
    .grupo = kGrupoContaCorrente, .oferecido = [](Parametros&) { return ModosDoExtrato() > 0; }};
constexpr Servico kServicoBeneficio{.grupo = kGrupoPagamentos,
    .segundoGrupo = kGrupoContaCorrente,
    .banco = Servico::kConfereBanco,
    .oferecido = [](Parametros&) { return (ModoTransacao().Numero(64, 66) & 3) != 0; }};

struct TFrmConsultas_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto se = [this](const char* chave) { return !modulo.TrnCNC && Habilitado(chave); };
    lbTitulo.Caption = "CONSULTAS";
    pedido = "Selecione o tipo de consulta desejado";
    opcoes = {{"Consulta Saldo", Abre(kServicoSaldo, CriaExecutaForm<TFrmCnsSld_Mnu>), se("ConsultaSaldoCB")},
        {"Consulta Extrato", Abre(kServicoExtrato, CriaExecutaForm<TFrmCnsExtrato_Mnu>), se("ConsultaExtratoCB")},
        {"Consl Benef INSS", Abre(kServicoBeneficio, FrmCnsBnINSS_Mnu), se("ConsultaBeneficioINSS")}};
  }
};
}  // namespace
int FrmConsultas_Mnu(Form* chamador) { return CriaExecutaForm<TFrmConsultas_Mnu>(chamador); }

}  // namespace jasko
