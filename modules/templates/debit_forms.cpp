#include "modules/templates/debit_forms.h"

namespace modelo {

static std::string DoHost(unsigned campo) {  // a date YYYYMMDD
  auto dia = ParseDate(ConverteData(Trim(LeCampo(campo)), 0, ""));
  return dia ? DateText(*dia) : "";
}
static bool AceitaData(TFrmMod& form, Edit& data, int resultado) {
  return resultado == 0 || form.Recusa(resultado == 1 ? 787 : 323, data);
}

// ---- pre-dated

void DataPreDatada::Preenche() {
  auto data = DataNaTela(VerificaServico5String("DATAPRE:"));
  SetText(data.empty() ? DoHost(KALVOR_DATA_SUGERIDA_PREDATADO) : data);
  Enabled = Valor().empty() || PermiteAlterarDados();
}
bool DataPreDatada::Valida(TFrmMod& form) { return AceitaData(form, *this, VerificaDataPreDatado(Text())); }

// ---- by the shop

static std::string MesFechadoDoTerminal() {
  constexpr auto posicao = KALVOR_MODO_OPERACAO_TERMINAL_MES_FECHADO;
  auto modos = LeCampo(KALVOR_MODOS_DO_TERMINAL);
  return Trecho(modos.empty() ? "111" : modos, posicao, posicao);
}

PlanoLoja::PlanoLoja(Panel& painel, const Edit& edValor, const Edit& edNumParcelas, bool comEntrada)
    : Panel(painel), valor_(edValor), parcelas_(edNumParcelas), comEntrada_(comEntrada) {
  edIntervaloParcelas.OnChange = [this] { MudaIntervalo(); };
}
void PlanoLoja::Preenche() {
  bool zero = LeCampo(KALVOR_INTERVALO_FIXO) == "1";
  edIntervaloParcelas.Enabled = !zero && PermiteAlterarDados();
  edMesFechado.SetText(MesFechadoDoTerminal());
  edIntervaloParcelas.SetText(zero ? "0" : Trim(LeCampo(KALVOR_INTERVALO_PARCELAS)));
  MudaIntervalo();
}
void PlanoLoja::MudaIntervalo() {
  bool mes = Numero(edIntervaloParcelas.Text(), 0) == 30;
  edMesFechado.Enabled = mes && PermiteAlterarDados();
  if (!mes) edMesFechado.SetText("0");
}
bool PlanoLoja::Valida(TFrmMod& form) {
  bool zero = LeCampo(KALVOR_INTERVALO_FIXO) == "1";
  if (!zero && Numero(edIntervaloParcelas.Text(), 0) <= 0) return form.Reabre(1119, edIntervaloParcelas);
  if (!edMesFechado.Enabled || !edMesFechado.Text().empty()) return true;
  form.Recusa(1120, edMesFechado);
  edMesFechado.SetText(MesFechadoDoTerminal());
  return false;
}
Date PlanoLoja::PrimeiraParcela() const {
  if (comEntrada_) return Today();
  return edMesFechado.Text() == "1" ? MaisMeses(Today(), 1)
                                    : MaisDias(Today(), int(Numero(edIntervaloParcelas.Text(), 0)));
}
bool PlanoLoja::Grava() {
  if (LeCampo(KALVOR_INTERVALO_FIXO) != "1") ::Grava(KALVOR_INTERVALO_PARCELAS, edIntervaloParcelas.Text());
  ::Grava(KALVOR_MES_FECHADO, edMesFechado.Text());
  return GeraParcelas(
      DateText(PrimeiraParcela()), valor_.Text(), parcelas_.Text(), edIntervaloParcelas.Text(), edMesFechado.Text());
}

// ---- what a menu offers

bool DebitoVistaHabilitado() {
  return TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA, DORSEL_TRANSACAO_HABILITADA_DEBITO_AVISTA);
}
bool DebitoPreDatadoHabilitado() {
  return TransacoesHabilitadas(
      KALVOR_TRANSACAO_HABILITADA_CARTAO_PREDATADA, DORSEL_TRANSACAO_HABILITADA_DEBITO_PREDATADO);
}
bool VendaCDCHabilitada() {
  return TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_VENDA_CDC, DORSEL_TRANSACAO_HABILITADA_VENDA_CDC);
}
bool ConsultaCDCHabilitada() {
  return TransacoesHabilitadas(
      KALVOR_TRANSACAO_HABILITADA_CARTAO_CONSULTA_CDC, DORSEL_TRANSACAO_HABILITADA_CONSULTA_CDC);
}
static bool Parcelado(int cartao) {
  return TransacoesHabilitadas(cartao, DORSEL_TRANSACAO_HABILITADA_DEBITO_PARCELADO);
}
static bool ComEntrada() { return Parcelado(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_VISTA); }
static bool SemEntrada() { return Parcelado(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_SENTRADA); }
bool DebitoParceladoHabilitado() { return ComEntrada() || SemEntrada(); }
int FrmDebParcelado(Form* chamador, Tela* comEntrada, Tela* semEntrada) {
  bool zero = VerificaServico5("XINTPARC:", '1');
  Grava(KALVOR_INTERVALO_FIXO, zero ? "1" : "");
  bool agora = ComEntrada();
  if (agora && SemEntrada())  // without an interval nothing is asked: all instalments are of one day
    agora = !zero && MsgBox(Msg(9), TModulo::atual->TITULO_APLICACAO, bxYesNo | bxInfo) == mrYes;
  return (agora ? comEntrada : semEntrada)(chamador);
}

// ---- by the administrator

EntradaAdm::EntradaAdm(Panel& painel) : Panel(painel) {
  Visible = !VerificaServico5("XDTPARC1:", '1');
  edDtPrimeiraParcela.OnChange = [this] { MudaData(); };
}
void EntradaAdm::Preenche() {
  if (Visible) edDtPrimeiraParcela.SetText(DateText(Today()));
}
void EntradaAdm::MudaData() {
  auto data = ParseDate(edDtPrimeiraParcela.Text());
  if (!data) return;
  edValorEntrada.Enabled = *data <= Today();
  if (edValorEntrada.Enabled)
    TFrmMod::Preenche(edValorEntrada, EmReais(Trim(LeCampo(DORSEL_VALOR_ENTRADA_ADM))));
  else
    edValorEntrada.Clear();
}
bool EntradaAdm::Valida(TFrmMod& form) {
  return !Visible || AceitaData(form, edDtPrimeiraParcela, VerificaDataParcelada(edDtPrimeiraParcela.Text()));
}
bool EntradaAdm::Grava() {
  if (Numero(edValorEntrada.Centavos(), 0) > CentavosDe(DORSEL_VALOR_TOTAL))  // which the form has just written
    return static_cast<TFrmMod&>(Owner()).Reabre(800, edValorEntrada);
  return ::Grava({{DORSEL_VALOR_ENTRADA_ADM, edValorEntrada.Centavos()},
      {DORSEL_DATA_PREDATADO, RemoveFormato(edDtPrimeiraParcela.Text())}});
}

}  // namespace modelo
