// The loyalty club of a retail chain: a customer is looked up by card or CPF, and pays with his bonus.
#include "modules/loyalty/template/loyalty.h"
#include "modules/templates/receipt_data.h"

namespace bosko {
using namespace loyalty;

struct TBoskoMain : TModulo {
  TBoskoMain() : TModulo("Bosko.bpl", "Casa Murvelin - Clube Tarvesa - v") {}
};

constexpr TLinhas TrnBosko{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", DORSEL_OPERACAO};
constexpr TDescritorTransacao TrnConsultaCPF{
    240, SEM_VALOR, TrnBosko, {DORSEL_FORMA_PAGAMENTO_FATURA, DORSEL_CPF_CNPJ}};
constexpr TDescritorTransacao TrnConsultaCartao{240, SEM_VALOR, TrnBosko, {KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO}};
constexpr TDescritorTransacao TrnPagamentoBonus{240, MERCADORIA, TrnBosko, {KALVOR_CARTAO, DORSEL_VALOR_TOTAL}};

// ---- the records of the reply

static void TrataServicoX() {
  if (NumeroDe(KALVOR_QTD_SERVICO_X) <= 0) return;
  Registro r{LeSegredo(KALVOR_REGISTROS_SERVICO), 3};
  auto itens = Trecho(r.dados, 2, 3);
  Grava(DORSEL_QTD_REGISTROS, itens);
  for (int i = 0; i < Numero(itens, 0); ++i) {
    auto codigo = r(2), tipo = r(1), subtipo = r(1), numero = r(3), texto = r(1000);
    bool comSubtipo = tipo == "D" || tipo == "E" || tipo == "M";
    Grava(DORSEL_PRODUTO_TIPO_CONSELHO, PreencherZerosEsquerda(codigo, 2), i);
    Grava(DORSEL_PRODUTO_INDICADOR_REFERENCIA, tipo, i);
    if (comSubtipo) Grava(DORSEL_VALOR_FORMA_PAGAMENTO, subtipo, i);
    Grava(DORSEL_DADOS_FORMA_PAGAMENTO, PreencherZerosEsquerda(numero, 3), i);
    if (comSubtipo || tipo == "I") Grava(DORSEL_REGISTROS_CONSULTA, Trim(texto.substr(0, texto.find('\0'))), i);
  }
}
static void TrataServicoA() {
  if (NumeroDe(KALVOR_QTD_SERVICO_A) <= 0) return;
  auto registro = LeCampo(KALVOR_SERVICO_A_DADOS);
  auto codigo = Trecho(registro, 1, 2), valor = Trecho(registro, 3, 14);
  if (!Trim(codigo).empty()) Grava(DORSEL_INDICADOR_CONTINUACAO, codigo);
  if (!Trim(valor).empty()) Grava(DORSEL_VALOR_ENTRADA_ADM, valor);
}

// ---- steps of all three operations

static bool CapturaCartao(TFrmMod& form) {  // false: given up, and the POS has its answer
  if (!LeCartaoDaRede(&form.lbMensagem, {.redeEspecial = "1", .titulo = Msg(1126)})) return form.Encerra(801);
  return Grava(DORSEL_CARTAO_DIGITADO, Trim(LeSegredo(KALVOR_CARTAO)));
}
static bool Envia(TFrmMod& form, const TDescritorTransacao& trn, const char* operacao) {  // true: there are records
  Grava({{KALVOR_REDE_DESTINO, "149"}, {DORSEL_OPERACAO, operacao}});
  form.pDescritorTrn = trn;
  form.VerificaAutorizaTransacao();
  return NumeroDe(DORSEL_STATUS_TRANSACAO) == 0;  // a refusal "FF" has its records passed on too
}
static void Consulta(TFrmMod& form, const TDescritorTransacao& trn) {
  if (Envia(form, trn, "01")) TrataServicoX();
  form.Encerra();
}

// ---- screens

struct TFrmCon_CPF : TFrmConfirma<TFrmMod> {
  Label lbCPF{pnCaptura, Msg(589)};
  EditDocumento edCPF{pnCaptura};

  TFrmCon_CPF() {
    lbTitulo.Caption = Msg(1131);
    Limpa({DORSEL_CPF_CNPJ});  // it is always typed
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha()) return;
    Grava(DORSEL_FORMA_PAGAMENTO_FATURA, "3");
    Consulta(*this, TrnConsultaCPF);
  }
};
struct TFrmMnu_FormaConsulta : TFrmMnu_Encerra {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(496);
    opcoes = {{Msg(334), &TFrmMnu_FormaConsulta::ConsultaCartao}, {Msg(1130), CriaExecutaForm<TFrmCon_CPF>}};
  }
  void ConsultaCartao() {
    if (!CapturaCartao(*this)) return;
    Grava(DORSEL_FORMA_PAGAMENTO_FATURA, LeCampo(KALVOR_TIPO_OPERACAO_CARTAO));
    Consulta(*this, TrnConsultaCartao);
  }
};

struct TFrmPagTrn_Bonus : TFrmTrn_Mod<TFrmMod> {
  TFrmPagTrn_Bonus() { lbTitulo.Caption = Msg(1129); }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha() || !CapturaCartao(*this)) return;
    if (Envia(*this, TrnPagamentoBonus, "10")) TrataServicoA();
    Encerra();
  }
};

struct TFrmBosko_Mnu : TFrmMnu_Encerra {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1126);
    opcoes = {{Msg(1127), CriaExecutaForm<TFrmMnu_FormaConsulta>}, {Msg(1128), CriaExecutaForm<TFrmPagTrn_Bonus>}};
  }
};

static void SemTratamento() { MsgBox(Msg(130), TBoskoMain().TITULO_APLICACAO); }

}  // namespace bosko

using namespace bosko;

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  TBoskoMain modulo;
  if (!ExigeDadosDoCupom({kCupomFiscal, kDataFiscal, kCodigoOperador})) return;
  switch (NumeroDe(DORSEL_OPERACAO)) {
    case 0:
      return void(CriaExecutaForm<TFrmBosko_Mnu>());
    case 1:
      return void(CriaExecutaForm<TFrmMnu_FormaConsulta>());
    case 10:
      return void(CriaExecutaForm<TFrmPagTrn_Bonus>());
    default:
      return NegaPedido(327);
  }
}
MODULE_ENTRY void ExecutaVenda(int) { SemTratamento(); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { SemTratamento(); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
