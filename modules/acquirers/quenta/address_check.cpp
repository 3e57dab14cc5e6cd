// The holder's address, which the host checks with a transaction or on its own. "DADOSAVS:" says which items it wants.
// Street and CEP may be typed; number, district and CPF go as the POS sent them.
#include "modules/acquirers/quenta/quenta.h"

namespace quenta {

using enum ItemEndereco::Tipo;

constexpr TDescritorTransacao TrnConsultaAVS{22, INFORMACAO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, KALVOR_DATA_VENCIMENTO_CARTAO, DORSEL_CEP, DORSEL_ENDERECO,
        {DORSEL_NUMERO_ENDERECO, JUNTO}, {KALVOR_COMPLEMENTO_ENDERECO, JUNTO}, {DORSEL_CPF_CNPJ, JUNTO}, DORSEL_BAIRRO,
        KALVOR_CODIGO_SEGURANCA, kTrilhas, kChip}};

TDescritorTransacao ComEndereco(const TDescritorTransacao& trn) {
  if (!Estado<TQuentaMain>().bParametrosAVS) return {trn.code, trn.flag, trn, {kChip}};
  return {trn.code, trn.flag, trn,
      {{"AVS:", JUNTO}, {DORSEL_CEP, ';'}, {DORSEL_ENDERECO, ';'}, {DORSEL_NUMERO_ENDERECO, JUNTO},
          {KALVOR_COMPLEMENTO_ENDERECO, JUNTO}, {DORSEL_CPF_CNPJ, JUNTO}, DORSEL_BAIRRO, kChip}};
}

static bool Coleta(ItemEndereco::Tipo item) { return VerificaServico5MultiFlag("DADOSAVS:", '1', item + 1); }

struct ItemAVS
    : ItemEndereco {  // one that the host does not want stays empty and locked, and so leaves its field alone
  using ItemEndereco::ItemEndereco;
  void Preenche() override { Coleta(tipo) ? ItemEndereco::Preenche() : void(Enabled = false); }
  bool Grava() override { return !Coleta(tipo) || ItemEndereco::Grava(); }
};

template <class Base>
class TFrmAVS_Adc : public Base {
 public:
  ItemAVS edEndereco{this->pnCaptura, kEndereco}, edCep{this->pnCaptura, kCEP};

  TFrmAVS_Adc() { edEndereco.OnKeyPress = LetraDigitoOuBranco; }
  void IniciaCamposForm() override {
    Base::IniciaCamposForm();
    auto itens = VerificaServico5String("DADOSAVS:");
    if (itens.find('1') <= std::size_t(kCPF) || Estado<TQuentaMain>().bTratamentoParcelaAdm) return;
    GravaAudit(0, "Tratamento DADOSAVS: inválido "_w + itens);
    this->ModalResult = mrCancel;
  }
  void FormActivate() override {}  // the operator sees the address, also when there is nothing to type
  bool GravaCamposKalvor() override {
    if (Coleta(kCPF)) Grava(DORSEL_CPF_CNPJ, RemoveFormato(LeCampo(DORSEL_CPF_CNPJ)));
    // Floor, flat and block cannot be typed here: what is left of them are their separators.
    return Base::GravaCamposKalvor() && Grava(KALVOR_COMPLEMENTO_ENDERECO, Coleta(kBloco) ? ";;" : ";;;");
  }
};

struct TFrmConjugada_AVSAdc : TFrmAVS_Adc<TFrmColetaCampo_Mod<TFrmMod>> {
  TFrmConjugada_AVSAdc() { lbTitulo.Caption = Msg(459); }
  bool GravaCamposKalvor() override {
    return TFrmAVS_Adc::GravaCamposKalvor() &&
           Grava({{DORSEL_CEP, edCep.Valor()}, {DORSEL_ENDERECO, Trim(edEndereco.Text().substr(0, 20))}});
  }
};
bool TFrmTrn_Mod::VerificaConsultaAVSConjugada() {
  if (!Estado<TQuentaMain>().bParametrosAVS || Confirmada<TFrmConjugada_AVSAdc>()) return true;
  ModalResult = mrCancel;
  return false;
}

struct TFrmIndividual_AVSAdc : TFrmAVS_Adc<TFrmConfirma<TFrmMod>> {
  TFrmIndividual_AVSAdc() {
    lbTitulo.Caption = Msg(458);
    pDescritorTrn = TrnConsultaAVS;
    if (VerificaServico5("CSEG:", '3')) Limpa({KALVOR_CODIGO_SEGURANCA});
  }
  void Estrada() override {
    if (!PreparaCartao()) return;
    EnviaCartao();
    FinalizaChip();
  }
};
int FrmIndividual_AVSAdc(Form* chamador) { return CriaExecutaForm<TFrmIndividual_AVSAdc>(chamador); }

}  // namespace quenta
