// Pharmacy benefits of the networks that have no module of their own. A menu chooses the network, the network's menu
// the operation: what does the customer's programme pay, the sale at that price, its cancellation. Every message is
// 240.
#pragma once

#include <span>

#include "modules/pharmacy/template/pharmacy_forms.h"

namespace hobra {
using namespace modelo;
using namespace farmacia;

struct THobraMain : TModulo {
  THobraMain() : TModulo("Hobra.bpl", "Modulo Hobra - v") {}
};

// ---- menus

Tela FrmHobraFidelize_Mnu, FrmHobraDrogaRaia_Mnu, FrmHobraGoldenFarma_Mnu, FrmHobraFarmaseg_Mnu, FrmHobraGGS_Mnu;

struct TFrmMnu_Mod : modelo::TFrmMnu_Mod<TFrmMod> {
  void spEncerraClick() override { Encerra(); }  // ends the request, from a network's menu too
};

struct Operacao {  // its number in the menu is its DORSEL_OPERACAO
  int texto;
  int posicao;  // among the pharmacy functions that the POS enables
  Tela* tela;
  int (*confereDadosDoPos)() = nullptr;  // 0, or the message with which the request is refused
  bool comAdministrador = false;
  bool fechaMenu = false;  // giving it up ends the request
};
class TFrmOperacoes_Mnu : public TFrmMnu_Mod {
 public:
  TFrmOperacoes_Mnu(int titulo, std::span<const Operacao>);
  void IniciaFormularioMenu() override;

 protected:
  virtual bool Pedida(int numero) { return NumeroDe(DORSEL_OPERACAO) == numero; }  // then no other is offered

 private:
  void Abre(int numero);
  const std::span<const Operacao> operacoes_;
};

// ---- what forms are made of

struct DataDaVenda : DataTransacao {  // of the POS it takes any day that exists, and asks for anything else
  explicit DataDaVenda(Panel& painel) : DataTransacao(painel) {
    doPos = kInteira;
    confereTravada = false;
    icone = bxOk;
  }
};

// The number of medicines. While it is shown, their list follows the PIN and is the group of the message.
struct QtdeMedicamentos : CampoTela<> {
  struct Lista {
    bool (*captura)();                         // false: given up
    unsigned quantidade = DORSEL_PRODUTO_QTD;  // of each medicine, where the POS sends it
    unsigned outra = quantidade;               // or there
    bool voltaAoMenu = false;                  // when it is given up; otherwise the request is refused
    const char* auditoria = nullptr;           // its name in the audit trail
  };
  QtdeMedicamentos(Panel& painel, const Regras& regras, const Lista& lista) : CampoTela(painel, regras), lista(lista) {}
  const Lista lista;
};
std::string Pecas(std::string quantidade);  // of the POS: "2" for "2,00"; "" when it is no whole number above 0
bool FrmCapturaListaMedicamentos_Mod(), FrmCapturaProdEstornado_Mod(), FrmCapturaListaMedicamentosOutros_Mod(),
    FrmCapturaListaMedicamentosGoldenFarma_Mod(), FrmCapturaProdFarmaSeg_Mod(), FrmCapturaProdGlobalGS_Mod();

// ---- the answer

void TrataServicoA();             // the network's authorisation code
void TrataCodigoEMedicamentos();  // that, and the medicines of "PRODX:"
void LimpaCamposDorsel();         // the request's medicines, and what a network's record may have said

// ---- forms

class TFrmTrnGenerico_Mod : public TFrmConfirma<TFrmMod> {
 public:
  TFrmTrnGenerico_Mod(int titulo, const TDescritorTransacao&);

 protected:
  void Estrada() override;
  virtual bool CapturaCartao() { return true; }
  virtual void TrataRespostaTransacao() {}  // of an approval: the host's records into the answer

 private:
  QtdeMedicamentos* Medicamentos() const;  // null without a list
  bool ConfereListaDoPos(), CapturaMedicamentos();
};

struct TFrmTrnAutoriz_Mod : TFrmTrnGenerico_Mod {  // with the code that the network gave for the customer
  using TFrmTrnGenerico_Mod::TFrmTrnGenerico_Mod;
  CampoTela<> edCodAutoriz{pnCaptura, {.campo = DORSEL_COD_AUTORIZACAO_PBM,
                                          .rotulo = 630,
                                          .dica = 36,
                                          .maximo = 12,
                                          .vazio = 329,
                                          .zero = 279,
                                          .icone = bxWarning,
                                          .soPositivo = true}};
};

class TFrmTrn_Mod : public TFrmTrnGenerico_Mod {  // with the customer's card, or such a code
 public:
  using TFrmTrnGenerico_Mod::TFrmTrnGenerico_Mod;
  void IniciaCamposForm() override;
  bool GravaCamposKalvor() override;

 protected:
  bool CapturaCartao() override { return PorCodigo() || LeCartao(); }
  void TrataRespostaTransacao() override { TrataCodigoEMedicamentos(); }
  bool PorCodigo() const { return cbTipoEntrada.ItemIndex == 1 && !cartaoLido_; }
  bool LeCartao();

  Label lbTipoEntrada{pnCaptura, Msg(725)};
  ComboBox cbTipoEntrada{pnCaptura, {Msg(1688), Msg(1687)}, Msg(97), &TFrmTrn_Mod::cbTipoEntradaChange};
  CampoTela<> edCodAutoriz{pnCaptura,
      {.campo = DORSEL_COD_AUTORIZACAO_PBM, .rotulo = 630, .dica = 36, .maximo = 12, .vazio = 329, .zero = 279}};

 private:
  void cbTipoEntradaChange();
  bool digitado_ = false;    // the POS has named entry kind 2
  bool cartaoLido_ = false;  // with a code of the POS beside it, the card counts
};

class TFrmCnc_Trn : public TFrmTrn_Mod {  // of a whole sale, or of some of its medicines
 public:
  explicit TFrmCnc_Trn(const TDescritorTransacao&);
  void IniciaCamposForm() override;
  bool GravaCamposKalvor() override;

 protected:
  DataDaVenda edDtTransacao{pnCaptura};
  CampoTela<> edNumDocumento{
      pnCaptura, {.campo = DORSEL_NUM_DOCUMENTO, .rotulo = 568, .dica = 18, .maximo = 9, .vazio = 846}};
  ListaLigada cbEscopo{
      {DORSEL_MOTIVO, 854}, pnCaptura, Msg(732), {{"0 - Cancelamento Total", 0}, {"1 - Cancelamento Parcial", 1}}, ""};
  QtdeMedicamentos edQtdeMedicamentos{pnCaptura,
      {.campo = DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO,
          .rotulo = 640,
          .dica = 126,
          .maximo = 2,
          .zero = 852,
          .limite = 22,
          .reabre = true},
      {FrmCapturaProdEstornado_Mod, DORSEL_PRODUTO_QTD_APROVADA}};

 private:
  void cbEscopoChange() { edQtdeMedicamentos.Visible = cbEscopo.ItemIndex == 1; }
};

struct TFrmCncSimples_Trn : TFrmTrnGenerico_Mod {  // of a whole sale, without card and PIN
  explicit TFrmCncSimples_Trn(const TDescritorTransacao& trn) : TFrmTrnGenerico_Mod(536, trn) { bCapturaSenha = false; }
  void IniciaCamposForm() override;

  DataTransacao edDtTransacao{pnCaptura};
  CampoTela<> edNumDocumento{pnCaptura,
      {.campo = DORSEL_NUM_DOCUMENTO, .rotulo = 568, .dica = 18, .maximo = 12, .vazio = 846, .icone = bxWarning}};
};

}  // namespace hobra
