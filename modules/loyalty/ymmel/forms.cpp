#include "modules/loyalty/ymmel/forms.h"

namespace ymmel {

std::string DoPdvOu(unsigned campo, std::size_t tamanho, const std::string& padrao) {
  auto valor = LeCampo(campo).substr(0, tamanho);
  return Trim(valor).empty() ? padrao : valor;
}
void GravaValidadeAusente() {
  if (LeSegredo(KALVOR_DATA_VENCIMENTO_CARTAO).empty()) Grava(DORSEL_VALIDADE_CARTAO, "0000");
}

// ---- edits

CampoCPF::CampoCPF(Panel& painel, int dica)
    : Campo({DORSEL_CPF_CNPJ, 803}, painel, Msg(589), CPF, Msg(dica), PermiteNumerico_BS_Enter) {
  aceita = VerificaCPF;
}

bool DataOuVazia(const std::string& data) { return data.empty() || ParseDate(data); }
CampoData::CampoData(unsigned campo, Panel& painel, int rotulo, int dica, const char* mascara)
    : Campo({campo, 787}, painel, Msg(rotulo), mascara, Msg(dica)) {
  aceita = [](const std::string& data) { return data == "00000000" || DataOuVazia(data); };
  seVazio = "00000000";
}

CupomFiscal::CupomFiscal(Panel& painel)
    : edCupom({DORSEL_CUPOM_FISCAL, 810}, painel, Msg(599), 7, Msg(73)),
      edDataCupom(DORSEL_DATA_CUPOM, painel, 600, 78),
      edHoraCupom({DORSEL_HORA_CUPOM, 788}, painel, Msg(601), HORA, Msg(79)) {
  edHoraCupom.aceita = [](const std::string& hora) { return hora.empty() || !HoraNaTela(hora).empty(); };
  edHoraCupom.seVazio = "000000";
}

// ---- the card

std::string CartaoOculto(const std::string& numero) {
  auto oculto = numero.substr(0, 6);
  oculto.resize(numero.size(), '*');
  return oculto;
}

CampoCartao::CampoCartao(CampoLigado campo, Panel& painel, std::string rotulo)
    : Campo(campo, painel, std::move(rotulo), 16, Msg(233), PermiteNumerico_BS_Enter) {
  reabre = false;
}
Secret CampoCartao::Cartao() const { return Text() == CartaoOculto(numero_) ? numero_ : Secret(Trim(Text())); }
void CampoCartao::Esconde(Secret numero) {
  numero_ = std::move(numero);
  memLimpaEdit(*this);
  SetText(CartaoOculto(numero_));
}
void CampoCartao::Preenche() {
  Esconde(Trim(LeSegredo(campo.id)));
  Enabled = numero_.empty();
}
bool CampoCartao::Valida(TFrmMod& form) {
  bool alterado = Enabled && Cartao().find('*') != std::string::npos;  // typed into while it showed stars
  return alterado ? Recusa(form, 198, bxWarning) : Campo::Valida(form);
}
bool CampoCartao::Grava() {
  if (!Enabled) return true;
  Esconde(Cartao());
  return ::Grava(campo.id, numero_);
}

// ---- lists

void Lista::Preenche() {
  auto codigo = Trim(LeCampo(campo.id));
  if (codigo.empty()) return;
  auto item = std::ranges::find(Items, codigo, [&](const Item& i) { return i.Text.substr(0, tamanho); });
  if (item != Items.end()) ItemIndex = int(item - Items.begin());
  if (item != Items.end() || travaDesconhecido) Enabled = false;
}
bool Lista::Valida(TFrmMod& form) {
  if (!Visible || !campo.vazio || Chosen()) return true;
  return reabre ? form.Reabre(campo.vazio, *this, bxWarning) : form.Recusa(campo.vazio, *this, bxWarning);
}

std::vector<Item> FormasDePagamento() {
  return {{"00 - Não Informada"_w}, "01 - Dinheiro", {"02 - Cheque à vista"_w}, {"03 - Cheque pré"_w},
      {"04 - Cartão de Débito"_w}, {"05 - Cartão de Crédito"_w}, "06 - Ticket", "07 - Cheque Administrativo",
      "08 - Traveller Check", "09 - Desconto em folha", "10 - Vale", "11- Milhas"};
}

// ---- forms

void TFrmYmmel_TrnMod::IniciaCamposForm() {
  TFrmTrn_Mod::IniciaCamposForm();
  if (edValor.Text().empty()) Preenche(edValor, "0");  // the first confirm refuses it and opens the edit
  edValor.reabre = true;
}

static void TrataServicoX_Ymmel() { Grava(DORSEL_DADOS_SERVICO_X, Trim(LeSegredo(KALVOR_REGISTROS_SERVICO, 2049))); }

void TFrmYmmel_TrnMod::Estrada() {
  if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
  Grava(KALVOR_GRUPO_PAGAMENTO, kYmmel);
  if (!MensagemTem(DORSEL_NUM_PARCELAS)) Limpa({DORSEL_NUM_PARCELAS});  // the POS must not hear that it got them
  bool aprovada = VerificaAutorizaTransacao() == 0;
  if (aprovada && NumeroDe(KALVOR_QTD_SERVICO_X) > 0) TrataServicoX_Ymmel();
  if (NumeroDe(KALVOR_QTD_SERVICO_I) > 0) KalvorSetaViasCupomModulo(1);
  Limpa({KALVOR_DADOS_CAPTURADOS});  // it may hold a card number, and the answer does not wipe it
  Encerra();
}

TFrmCnc_Trn::TFrmCnc_Trn() {
  lbNumDocumento.Caption = Msg(783);
  edNumDocumento.MaxLength = 9;
  edNumDocumento.Hint = Msg(52);
  edNumDocumento.campo.vazio = 811;
}

}  // namespace ymmel
