// The debit sales that nearly all networks have: at once, pre-dated, in instalments by the shop or by the card's
// administrator. A module declares its TFrmDeb_Trn, with what it asks besides, and its messages:
//
//   int FrmVis_Deb(Form* chamador) { return CriaExecutaForm<modelo::TFrmVis_Deb<TFrmDeb_Trn,
//   TrnDebitoVista>>(chamador); }
#pragma once

#include "modules/templates/list_field.h"
#include "modules/templates/sale_fields.h"
#include "modules/templates/service_fee.h"

namespace modelo {

// A position for cash only with a message that has a row for it: otherwise the shop hands it out and nobody is charged.
template <class Deb>
void IniciaDebito(Deb& form, int titulo, const TDescritorTransacao& trn, int posicaoSaque = 0) {
  form.lbTitulo.Caption = Msg(titulo);
  form.pDescritorTrn = trn;
  if constexpr (requires { form.edValorSaque.Permite(posicaoSaque); })  // not every module pays out cash
    if (posicaoSaque) form.edValorSaque.Permite(posicaoSaque);
}

template <class Deb, const TDescritorTransacao& Trn>
struct TFrmVis_Deb : Deb {
  explicit TFrmVis_Deb(int titulo = 423) {
    IniciaDebito(*this, titulo, Trn, KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA);
  }
};

struct TipoConta : ListaLigada {  // "TDEB:": 1 savings, 10 current account, 11 as the operator says
  explicit TipoConta(Panel& painel) : ListaLigada({DORSEL_TIPO_CONTA, 1308}, painel, Msg(622), {}, Msg(1638)) {
    auto contas = Numero(VerificaServico5String("TDEB:"), 0);
    if (contas == 1 || contas == 11) Items.push_back({"01 - " + Msg(1637), 1});
    if (contas == 10 || contas == 11) Items.push_back({"10 - " + Msg(1636), 10});
    Visible = !Items.empty();
  }
  void Preenche() override {
    ItemIndex = 0;
    Enabled = Items.size() > 1;
  }
  bool Grava() override { return !Visible || ::Grava(campo.id, Text().substr(0, 2)); }
  void PreparaEnvio(TDescritorTransacao& trn) override {  // a host that does not want it has no place for it either
    if (Numero(VerificaServico5String("TDEB:"), 0) > 0) return;
    trn[campo.id].separator = std::uint8_t(JUNTO);
    Limpa({campo.id});  // what the POS has sent would run into the next row
  }
};

// ---- pre-dated

struct DataPreDatada : Rotulo, Ligado<MaskEdit> {  // the host's proposal, which may be changed where that is allowed
  explicit DataPreDatada(Panel& painel)
      : Rotulo(painel, Msg(563)), Ligado(DORSEL_DATA_PREDATADO, painel, DATA, Msg(28)) {}
  void Preenche() override;
  bool Valida(TFrmMod&) override;
};
struct TipoGarantia : Rotulo, Ligado<Edit> {
  explicit TipoGarantia(Panel& painel)
      : Rotulo(painel, Msg(565) + " " + Formata(Msg(566), {1, 2})),
        Ligado(KALVOR_TIPO_GARANTIA, painel, 1, Msg(29), So<'1', '2'>) {
    Visible = ColetaHabilitada(KALVOR_MODO_COLETA_DADOS_GARANTIA_PREDATADO);
  }
  void Preenche() override { SetText(Visible ? "1" : ""); }
  bool Grava() override { return ::Grava(campo.id, Valor().empty() ? "" : "G:" + Valor()); }
};

// The usual road of a module knows nothing of the shop's risk, so the module says which one this sale takes:
//   void Estrada() override { VendaComInversaoRisco({.semSupervisor = 801}); }
template <class Deb, const TDescritorTransacao& Trn>
class TFrmPrd_Deb : public Deb {
 public:
  DataPreDatada edDataPrd{this->pnCaptura};
  TipoGarantia edTipoGarantia{this->pnCaptura};

  explicit TFrmPrd_Deb(int titulo = 426) { IniciaDebito(*this, titulo, Trn); }

 protected:
  void Estrada() override = 0;
};

// ---- in instalments, by the shop: their dates and values are worked out here

// The interval between the instalments. With one of 30 days the same day of each month may be meant ("mês fechado").
class PlanoLoja : public Panel, public Ligacao {
 public:
  PlanoLoja(Panel& painel, const Edit& edValor, const Edit& edNumParcelas, bool comEntrada);
  Label lbIntervaloParcelas{*this, Msg(552)};
  Edit edIntervaloParcelas{*this, 3, Msg(24), PermiteNumerico_BS_Enter};
  Label lbMesFechado{*this, Msg(551) + " " + Formata(Msg(566), {1, 0})};
  Edit edMesFechado{*this, 1, Msg(10), So<'0', '1'>};

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override;

 private:
  void MudaIntervalo();
  Date PrimeiraParcela() const;
  const Edit &valor_, &parcelas_;
  const bool comEntrada_;  // the first one is paid now
};

template <class Deb, const TDescritorTransacao& Trn>
struct TFrmCEnt_ParLoja : Deb {
  NumParcelas edNumParcelas{this->pnCaptura};
  PlanoLoja plano{this->pnCaptura, this->edValor, edNumParcelas, true};
  explicit TFrmCEnt_ParLoja(int titulo = 427) { IniciaDebito(*this, titulo, Trn); }
};
template <class Deb, const TDescritorTransacao& Trn>
struct TFrmSEnt_ParLoja : Deb {
  NumParcelas edNumParcelas{this->pnCaptura};
  PlanoLoja plano{this->pnCaptura, this->edValor, edNumParcelas, false};
  explicit TFrmSEnt_ParLoja(int titulo = 428) { IniciaDebito(*this, titulo, Trn); }
};

// What a menu offers, as terminal and POS allow. Of the two kinds of instalments the operator chooses where both are
// allowed.
bool DebitoVistaHabilitado(), DebitoPreDatadoHabilitado(), DebitoParceladoHabilitado();
bool VendaCDCHabilitada(), ConsultaCDCHabilitada();  // financed by the administrator
int FrmDebParcelado(Form* chamador, Tela* comEntrada, Tela* semEntrada);

// ---- in instalments, by the administrator

class EntradaAdm : public Panel, public Ligacao {  // the first instalment and, when that is due today, a down payment
 public:
  explicit EntradaAdm(Panel& painel);
  Label lbDtPrimeiraParcela{*this, Msg(567)};
  MaskEdit edDtPrimeiraParcela{*this, DATA, Msg(33)};
  Label lbValorEntrada{*this, Msg(547)};
  EditValor edValorEntrada{*this, 12, Msg(30)};

  void Preenche() override;
  bool Valida(TFrmMod&) override;
  bool Grava() override;

 private:
  void MudaData();
};

template <class Deb, const TDescritorTransacao& Trn>
struct TFrmCpr_ParAdm : Deb {
  NumParcelas edNumParcelas{this->pnCaptura};
  EntradaAdm entrada{this->pnCaptura};
  explicit TFrmCpr_ParAdm(int titulo = 429) {
    IniciaDebito(*this, titulo, Trn);
    edNumParcelas.maximo = PegaNumMaxParcelaCDC();
  }
};

}  // namespace modelo
