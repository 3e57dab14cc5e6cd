#include "helpers/card_network/card_data_form.h"

#include <algorithm>

#include "common/requests.h"
#include "helpers/card_network/choice_form.h"
#include "pinpad/package/pinpad.h"

using namespace ui;

namespace olvar {

constexpr auto kTagCodigo = "CSEG:";

// How long a security code may be. Three networks have rules of their own, which the host may narrow.
struct TamanhoCodigo {
  int minimo = 3, maximo = 5;
  bool doHost = false;
};
static TamanhoCodigo LeTamanhoCodigo(const Cartao& cartao) {
  constexpr std::string_view kComRegras[] = {"0006", "0194", "0202"};
  if (std::ranges::count(kComRegras, cartao.Rede()) == 0) return {};
  if (cartao.servico1[kCodigoSeguranca] != '1') return {4, 5};
  GravaAudit(0, "VerificaTrataServicoQ_TipoRegistro042");
  for (auto& item : Separa(ServicoQ("042"), ";")) {
    if (!item.starts_with("514")) continue;
    auto valores = Separa(item, ",");
    valores.resize(3);
    auto digito = [](const std::string& t) { return int(Numero(t.substr(0, 1), 0)); };
    int maximo = digito(valores[2]);
    return {digito(valores[1]), maximo < 1 ? 4 : maximo, true};
  }
  return {4, 4};
}

namespace {
class TFrmBin_Trn : public TFrmMod {
 public:
  Label lbValor{pnCaptura, Msg(546)};
  EditValor edValor{pnCaptura, 12, Msg(26)};
  Label LbEmbosso{pnCaptura, Msg(605)};
  Edit EdEmbosso{pnCaptura, 4, Msg(3), PermiteNumerico_BS_Enter};
  Label LbCSeg{pnCaptura, Msg(606)};
  Edit EdCSeg{pnCaptura, 5, Msg(4), PermiteNumerico_BS_Enter};
  Label lbValidade{pnCaptura, Msg(621)};
  Edit edValidade{pnCaptura, TAM_VALIDADE, Msg(305), PermiteNumerico_BS_Enter};
  Button btConfirma{pnBotoes, Msg(553), &TFrmBin_Trn::btConfirmaClick, Msg(46)};
  Button btRetorna{pnBotoes, Msg(554), &TFrmBin_Trn::btRetornaClick, Msg(48)};

  TFrmBin_Trn() { lbTitulo.Caption = Msg(492); }
  bool CamposVisiveis(Cartao&);
  void FormClose() override { memLimpaEdit(EdCSeg); }

 private:
  void DecideValor(const Cartao&);
  void DecideEmbossoECodigo(Cartao&);
  void PreencheCodigo();
  bool ValidaCamposForm();
  bool ValidaValor();
  bool ValidaCodigo();
  bool ValidaValidade();
  void GravaCamposKalvor();
  void btConfirmaClick();
  void btRetornaClick();

  std::string embosso_;  // the digits that are right
  TamanhoCodigo tamanho_;
  bool codigoObrigatorio_ = false;
};
}  // namespace

// ---- what is asked

bool TFrmBin_Trn::CamposVisiveis(Cartao& cartao) {
  DecideValor(cartao);
  DecideEmbossoECodigo(cartao);
  edValidade.Visible = VerificaServico5("XVENC:", '0') && LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "1";
  return EdEmbosso.Visible || EdCSeg.Visible || edValidade.Visible || (edValor.Visible && edValor.Enabled);
}

void TFrmBin_Trn::DecideValor(const Cartao& cartao) {
  auto valor = RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL));
  bool informado = Numero(valor, 0) > 0;
  edValor.SetText(Dollar(valor));
  edValor.Enabled = !informado;
  if (cartao.temProdutos && cartao.produto.substr(kTipo, 2) == "15") {  // the operator confirms it in any case
    edValor.Enabled = true;
    edValor.ReadOnly = informado;
    lbValor.Caption = Msg(informado ? 1462 : 1461);
    if (informado) edValor.Hint = Msg(1459);
  }
  bool semValor = LeCampo(KALVOR_DESABILITA_VALOR_TOTAL) == "1";
  if (semValor) Limpa({DORSEL_VALOR_TOTAL});
  edValor.Visible = !semValor && NumeroDe(KALVOR_FUNCAO) != kPedidoADM;
}

static int VerificaCSEGObrigatorio() { return int(Numero(VerificaServico5String("CSEG:"), 0)); }
void TFrmBin_Trn::DecideEmbossoECodigo(Cartao& cartao) {
  auto& [servico1, temProdutos, produto] = cartao;
  auto tipo = LeCampo(KALVOR_TIPO_CARTAO);
  bool digitado = tipo == "99";
  tamanho_ = LeTamanhoCodigo(cartao);
  if (temProdutos) {
    EdEmbosso.Visible = produto[kEmbossoProduto] == '1' && !EhCartaoDigitado();
    EdCSeg.Visible = (produto[kCodigoDigitado] == '1' && digitado) ||
                     (produto[kCodigoTarja] == '1' && (tipo == "00" || tipo == "05")) ||
                     (produto[kCodigoChip] == '1' && EhCartaoChipComContato());
  } else {
    bool chip = CartaoProcessaChip();
    if (digitado) servico1[kEmbosso] = '0';
    if (auto digitos = VerificaServico5String("EMBDIG:"); !digitos.empty()) {
      digitos.resize(4);
      servico1.replace(kDigitosEmbosso, 4, digitos);
      servico1[kEmbosso] = '1';
    }
    EdEmbosso.Visible = servico1[kEmbosso] == '1' && !chip;
    EdCSeg.Visible = servico1[kCodigoSeguranca] == '1' && (!chip || tamanho_.doHost);
  }
  embosso_ = servico1.substr(kDigitosEmbosso, 4);

  auto exigencia = VerificaCSEGObrigatorio();
  codigoObrigatorio_ = exigencia == CSEG_OBRIGATORIO || exigencia == CSEG_OBRIGATORIO_NAO_COLETA_CONS_AVS ||
                       produto[kExigeCodigo] == '2';
  if (codigoObrigatorio_) EdCSeg.Hint = Msg(80);
  EdCSeg.MaxLength = tamanho_.maximo;
  if (IniFile("Cliente.ini").Flag("CSeg", "HabilitaCriptografiaCSeg")) EdCSeg.Password = '*';
  PreencheCodigo();
}

// A typed card of the POS may bring its code; of that the form only knows how long it is.
void TFrmBin_Trn::PreencheCodigo() {
  bool doPDV = TipoDeVenda() == kVendaCredito && EhCartaoDigitado() && !LeCampo(DORSEL_CARTAO_PDV).empty() &&
               !LeCampo(DORSEL_CODIGO_SEGURANCA_PDV).empty();
  if (!doPDV) return Limpa({KALVOR_CODIGO_SEGURANCA});
  auto codigo = LeSegredo(KALVOR_CODIGO_SEGURANCA);
  if (codigo.starts_with(kTagCodigo)) codigo.erase(0, 5);
  GravaCampoString(KALVOR_CODIGO_SEGURANCA, 0, Secret(kTagCodigo + codigo));
  EdCSeg.SetText(std::string(codigo.size(), '*'));
  EdCSeg.Enabled = codigo.empty();
}

// ---- what was typed

bool TFrmBin_Trn::ValidaValor() {
  auto recusa = [&](int mensagem) {
    Caixa(Msg(mensagem));
    edValor.SetFocus();
    return false;
  };
  if (!edValor.Visible) return true;
  if (edValor.Centavos().empty()) return recusa(26);
  return Numero(edValor.Centavos(), 0) > 0 || recusa(790);
}
bool TFrmBin_Trn::ValidaCodigo() {
  if (!EdCSeg.CanFocus()) return true;
  Secret codigo(Trim(EdCSeg.Text()));
  bool semCodigo = codigo.size() == 1 && codigo[0] <= '1';  // "0": the card has none; "1": it cannot be read
  if (semCodigo && !codigoObrigatorio_) return true;
  int tamanho = int(codigo.size());
  return (tamanho >= tamanho_.minimo && tamanho <= tamanho_.maximo) || (EdCSeg.SetFocus(), false);
}
bool TFrmBin_Trn::ValidaValidade() {
  if (!edValidade.CanFocus()) return true;
  auto validade = edValidade.Text();
  if (validade.size() < TAM_VALIDADE) return Recusa(787, edValidade, bxError);
  auto mes = Numero(validade.substr(0, 2), 0);
  return (mes >= 1 && mes <= 12) || Recusa(324, edValidade, bxError);
}
bool TFrmBin_Trn::ValidaCamposForm() {
  if (!ValidaValor()) return false;
  if (EdEmbosso.Visible && Trim(EdEmbosso.Text()) != embosso_) return Recusa(198, EdEmbosso, bxError);
  return ValidaCodigo() && ValidaValidade();
}

void TFrmBin_Trn::GravaCamposKalvor() {
  if (edValor.Visible) Grava(DORSEL_VALOR_TOTAL, edValor.Centavos());
  Secret codigo(Trim(EdCSeg.Text()));
  auto validade = Trim(edValidade.Text());
  if (codigo.empty())
    Limpa({KALVOR_CODIGO_SEGURANCA});
  else if (EdCSeg.Enabled)
    GravaCampoString(KALVOR_CODIGO_SEGURANCA, 0, Secret(kTagCodigo + codigo));
  if (!validade.empty()) Grava(KALVOR_DATA_VENCIMENTO_CARTAO, validade);
}

void TFrmBin_Trn::btConfirmaClick() {
  if (!ValidaCamposForm()) return;
  GravaCamposKalvor();
  ModalResult = mrOk;
}
void TFrmBin_Trn::btRetornaClick() {
  ModalResult = mrCancel;
  pnCaptura.Enabled = pnBotoes.Enabled = false;  // the customer may take his time with the card
  PresetaRecusa();
  bool libEmv = LeCampo(KALVOR_USA_LIB_EMV) == "1";
  if (EhCartaoChipComContato()) {
    Mostra(Msg(944));
    libEmv ? RemoveCartaoLibEmv(Msg(944)) : RemoveCartao(Msg(944));
  }
  libEmv ? FinalizaComunicacaoPinpadLibEmv() : FinalizaComunicacaoPinpad();
  Limpa({KALVOR_DADOS_FINALIZACAO});
}

bool ColetaDadosCartao(Cartao& cartao, bool mostra) {
  auto form = CreateForm<TFrmBin_Trn>();
  return !form->CamposVisiveis(cartao) || !mostra || form->ShowModal() == mrOk;
}

}  // namespace olvar
