// Sells the vouchers or tickets that were chosen, and cancels a voucher.
#include "modules/generic/services/voucher.h"

namespace generico {

constexpr unsigned kTotal = KALVOR_VALOR_SAQUE, kCodigoDeBarras = KALVOR_RESPOSTA_PERGUNTA_1;

constexpr TDescritorTransacao TrnVendaSAV{240, INTEIRO, TrnSAV,
    {KALVOR_FORNECEDORES, {"PRODX:", JUNTO}, {KALVOR_REPETIDOR, Tam(1)}, {KALVOR_RESPOSTA_PERGUNTAS, JUNTO}, {"", ';'},
        "", {DORSEL_IDENTIFICA_CLIENTE, "ICLIENT:"}, KALVOR_TEXTO_MODULO, "", {KALVOR_IMPRIME_CODIGO_BARRAS, "IMPBAR:"},
        {DORSEL_NUM_DOCUMENTO, "UNSU:"}, {kTotal, "VLRT:", 4}}};
constexpr TDescritorTransacao TrnVendaIngressoSAV{240, INTEIRO, TrnVendaSAV,
    {{DORSEL_QTD_INGRESSOS, "INGQTD:", 4}, {DORSEL_VALOR_RECARGA, "INGVLR:", 4}, {kCodigoDeBarras, "INGCBAR:", 4}}};
constexpr TDescritorTransacao TrnCancelamentoVendaSAV{
    240, CANCELAMENTO, TrnSAV, {DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 8}, {DORSEL_VALOR_TOTAL, 4}}};

class TFrmVendaSAV : public TFrmServico_Trn {
  const bool ingresso = NumeroDe(DORSEL_OPERACAO) == kIngresso;
  const bool semPreco = LeCampo(KALVOR_COLETA_VALOR_UNITARIO) == "2";
  const std::string precoDoHost = EmReais(RemoveFormato(LeCampo(KALVOR_VALOR_UNITARIO)));

 public:
  Label lbTipoIngresso{pnCaptura, Msg(2104)};
  ComboBox cbTipoIngresso{pnCaptura, {Msg(1963), Msg(1962)}, Msg(2105) + " " + Msg(1075),
      [this] { MostraIngresso(cbTipoIngresso.ItemIndex == 1); }};
  Label lbQtdeIngressos{pnCaptura, Msg(2107)};
  Edit edQtdeIngressos{pnCaptura, 2, Msg(2090), PermiteNumerico_BS_Enter};
  Label lbValorIngresso{pnCaptura, Msg(2108)};
  EditValor edValorIngresso{pnCaptura, 12, Msg(2111)};
  Label lbValorTotal{pnCaptura, Msg(705)};
  Ligado<EditValor> edValorTotal{{DORSEL_VALOR_TOTAL, 26}, pnCaptura, 12, Msg(26)};  // below what it is made of
  Label LbTpEntrada{pnCaptura, Msg(725)};
  Edit edTpEntrada{pnCaptura, 1, Msg(2101), So<'1', '2'>};
  Label lbCodigoBarras{pnCaptura, Msg(2109)};
  Edit edCodigoBarras{pnCaptura, 15, Msg(264), PermiteNumerico_BS_Enter};

  TFrmVendaSAV() : TFrmServico(Msg(1840), TrnVendaSAV, CamposSAV("02")) {
    bCapturaSenha = edValor.Visible = false;
    edValorIngresso.OnExit = [this] { Multiplica(); };
    if (!ingresso) return;
    lbTitulo.Caption = Msg(2162);
    pDescritorTrn = TrnVendaIngressoSAV;
  }
  void IniciaCamposForm() override {
    TFrmServico::IniciaCamposForm();
    auto coleta = IniFile("ClienteTrn.ini").Number("CONFIGURACOES", "ColetaEmiteCodigoBarrasSAV");
    cbTipoIngresso.Visible = ingresso && coleta == 0;
    cbTipoIngresso.ItemIndex = 0;
    MostraIngresso(ingresso && coleta == 2);
  }
  bool ValidaCamposForm() override {
    if (edQtdeIngressos.Visible && Numero(edQtdeIngressos.Text(), 0) == 0)
      return Recusa(1311, edQtdeIngressos, bxWarning);
    if (edValorIngresso.Visible && Numero(edValorIngresso.Centavos(), 0) <= 0) {
      Recusa(edValorIngresso.Text().empty() ? 2112 : 790, edValorIngresso, bxWarning);
      edValorIngresso.SetText(precoDoHost);
      return false;
    }
    Multiplica();  // the quantity may have been changed last
    if (!TFrmServico::ValidaCamposForm()) return false;
    if (edTpEntrada.Visible && edTpEntrada.Text().empty()) return Recusa(277, edTpEntrada, bxWarning);
    return !edCodigoBarras.Visible || !edCodigoBarras.Text().empty() || Recusa(278, edCodigoBarras, bxWarning);
  }
  bool GravaCamposKalvor() override {
    if (!TFrmServico::GravaCamposKalvor() || !EscolheProdutos()) return false;
    auto versao = LeCampo(KALVOR_VERSAO_VALORES_RECARGA);
    Grava(KALVOR_TEXTO_MODULO, versao.empty() ? "" : "VRSTAB:" + versao);
    if (ingresso) GravaIngresso();
    return true;
  }
  int VerificaAutorizaTransacao() override {
    if (LeCampo(kTotal).empty()) Grava(kTotal, RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL)));
    if (semPreco) Grava(kTotal, "0");
    if (!ingresso && CentavosDe(kTotal) != CentavosDe(DORSEL_VALOR_TOTAL)) Grava(DORSEL_VALOR_TOTAL, LeCampo(kTotal));
    return TFrmServico::VerificaAutorizaTransacao();
  }

 private:
  // A pre-printed ticket is a single one, with its bar code.
  void MostraIngresso(bool preImpresso) {
    auto doPos = EmReais(RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL)));
    edQtdeIngressos.Visible = ingresso && !preImpresso;
    edValorIngresso.Visible = edQtdeIngressos.Visible && !semPreco;
    edValorTotal.Visible = ingresso && !semPreco;
    edTpEntrada.Visible = edCodigoBarras.Visible = preImpresso;
    edQtdeIngressos.Clear();
    edValorIngresso.SetText(preImpresso ? "" : precoDoHost);
    edValorTotal.Enabled = preImpresso && doPos.empty();
    edValorTotal.SetText(edValorTotal.Enabled ? precoDoHost : doPos);
    edTpEntrada.SetText("1");
    edCodigoBarras.Clear();
  }
  void Multiplica() {
    auto total = Numero(edQtdeIngressos.Text(), 0) * Numero(edValorIngresso.Centavos(), 0);
    if (edValorIngresso.Visible) edValorTotal.SetText(Dollar(std::to_string(total)));
  }
  bool EscolheProdutos() {  // for the message. Without any the first event stands for them
    auto produtos = NumeroDe(KALVOR_PRODX);
    if (produtos == 0 && NumeroDe(KALVOR_QTD_EVENTOS) == 0) return Encerra();
    auto* grupo = &pDescritorTrn[KALVOR_REPETIDOR];
    grupo[0].occurrence = std::uint16_t(produtos);
    grupo[1].id = produtos > 0 ? KALVOR_RESPOSTA_PERGUNTAS : KALVOR_EVENTOS;
    return true;
  }
  void GravaIngresso() {
    bool imprime = IniFile("ClienteTrn.ini").Flag("CONFIGURACOES", "TerminalImprimeCodigoBarrasSAV");
    Grava({{KALVOR_IMPRIME_CODIGO_BARRAS, imprime ? "1" : "2"},
        {DORSEL_QTD_INGRESSOS, edQtdeIngressos.Visible ? edQtdeIngressos.Text() : "1"},
        {DORSEL_VALOR_RECARGA, edValorIngresso.Visible ? edValorIngresso.Centavos() : edValorTotal.Centavos()}});
    Limpa({kCodigoDeBarras});
    if (edCodigoBarras.Visible)
      Grava({{DORSEL_TIPO_ENTRADA, edTpEntrada.Text()}, {DORSEL_DOCUMENTO, edCodigoBarras.Text()},
          {kCodigoDeBarras, edTpEntrada.Text() + edCodigoBarras.Text()}});
  }
};
int FrmVendaSAV(Form* chamador) { return CriaExecutaForm<TFrmVendaSAV>(chamador); }

struct TFrmVendaSAV_Cnc : TFrmServico_Cnc {
  TFrmVendaSAV_Cnc() : TFrmServico_Cnc(Msg(2074), TrnCancelamentoVendaSAV, CamposSAV("03")) { SemDocumento(12); }
};
int FrmVendaSAV_Cnc(Form* chamador) { return CriaExecutaForm<TFrmVendaSAV_Cnc>(chamador); }

}  // namespace generico
