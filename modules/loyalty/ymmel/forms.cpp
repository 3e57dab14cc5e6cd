#include "modules/loyalty/ymmel/forms.h"

#include "common/host_values.h"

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
    : Campo(painel,
          {.campo = DORSEL_CPF_CNPJ, .rotulo = 589, .dica = dica, .regra = {VerificaCPF, 803}, .mascara = CPF}) {}

bool DataOuVazia(const std::string& data) { return data.empty() || ParseDate(data); }
static bool DataOuZeros(const std::string& data) { return data == "00000000" || DataOuVazia(data); }
CampoData::CampoData(Panel& painel, const Regras& r) : Campo(painel, r, "00000000") {
  if (!r.mascara) SetMask(DATA);
  if (!r.regra.aceita) regras.regra = {DataOuZeros, 787};
}

static bool HoraOuVazia(const std::string& hora) { return hora.empty() || !HoraNaTela(hora).empty(); }
CupomFiscal::CupomFiscal(Panel& painel)
    : edCupom(painel, {.campo = DORSEL_CUPOM_FISCAL, .rotulo = 599, .dica = 73, .maximo = 7, .vazio = 810}),
      edDataCupom(painel, {.campo = DORSEL_DATA_CUPOM, .rotulo = 600, .dica = 78}),
      edHoraCupom(painel,
          {.campo = DORSEL_HORA_CUPOM, .rotulo = 601, .dica = 79, .regra = {HoraOuVazia, 788}, .mascara = HORA},
          "000000") {}

// ---- the card

std::string CartaoOculto(const std::string& numero) {
  auto oculto = numero.substr(0, 6);
  oculto.resize(numero.size(), '*');
  return oculto;
}

CampoCartao::CampoCartao(Panel& painel, const Regras& regras) : Campo(painel, regras) { reabre = false; }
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
  auto item = std::ranges::find_if(Items, [&](const Item& i) {
    auto este = i.Text.substr(0, tamanho);
    return este == codigo || MesmoNumero(este, codigo);
  });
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
