// What the sale of gift cards has in common, in the generic module and in the gift module. The order of the steps, the
// messages and the answer are the module's.
#pragma once

#include <optional>

#include "modules/templates/list_field.h"
#include "modules/templates/menu.h"
#include "modules/templates/transaction_form.h"

namespace modelo {

// ---- the host's reply

void TrataServicoA();                    // data of an approved sale, into fields of the answer
void TrataServicoQ_008_ValorAprovado();  // into DORSEL_VALOR_RECARGA

// ---- what an operation needs first. Its code is the one of service 4

enum CodigoGift {
  kCompraGift = 64,
  kCancelaCompraGift,
  kRecargaGift,
  kCancelaRecargaGift,
  kSaldoGift,
  kSaqueGift = 71,
  kCancelaSaqueGift,
  kPreAutorizacaoGift = 74,
  kPreAutorizacaoVirtualGift,
  kCapturaGift,
  kDevolucaoGift = 83,
  kCancelaDevolucaoGift = 85,
};
bool OperacaoGiftHabilitada(int codigo);
bool HostPedeNaOperacao(int codigo, const std::string& item);  // service Q 031 has "066PRODGIFT:1"
bool bCapturaSupervisorGift(int codigo);                       // none is needed, or one has agreed. Answers nobody
void TrataSupervisorTransacaoDigitada();  // a card that was read, or an electronic one, goes out without a supervisor
void TrataTipodeOperacaoDigitadaEGIFT();  // tells the host of an electronic one

// Reads the card and asks the host whether it allows that; `grupo` names it in the message. False: the POS has its
// answer.
enum OperacaoCiaGroup { kCancelamentoCiaGroup = 77, kDevolucaoCiaGroup, kInutilizacaoCiaGroup };
bool ValidaDadosCiaGroup(OperacaoCiaGroup, const char* grupo);
template <class F>
int ComCartaoCiaGroup(Form* chamador, OperacaoCiaGroup operacao, const char* grupo) {  // that, and then the screen
  if (ValidaDadosCiaGroup(operacao, grupo)) return CriaExecutaForm<F>(chamador);
  if (chamador) chamador->ModalResult = mrOk;
  return mrOk;
}

template <class Mod, Tela Emissao, Tela Devolucao, Tela Inutilizacao, Tela Cancelamento>
struct TFrmGiftCiaGroup_Mnu : TFrmMnu_Mod<Mod> {
  void IniciaFormularioMenu() override {
    this->lbTitulo.Caption = Msg(2215);
    this->opcoes = {{Msg(2216), Emissao}, {Msg(2217), Devolucao}, {Msg(2218), Inutilizacao}, {Msg(336), Cancelamento}};
  }
};

// The rows with which the messages about one card begin
constexpr TDescritorTransacao TrnCartaoGift{247, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO,
        KALVOR_DATA_VENCIMENTO_CARTAO}};

// What a CiaGroup cancellation cancels. A kind of the POS that is not known goes out as the last one.
struct TipoTransacaoOriginal : ListaLigada {
  explicit TipoTransacaoOriginal(Panel& painel);
  void Preenche() override;
  bool Valida(TFrmMod& form) override { return !Enabled || ListaLigada::Valida(form); }
  bool Grava() override { return ::Grava(campo.id, Chosen() ? Chosen()->Value : Items.back().Value); }
};

// ---- activation: each card is consulted, then all are paid, then activated

// A card that the host has accepted. It is kept in the module: a payment in between may use any field.
struct CartaoGift {
  std::string entrada;  // as KALVOR_TIPO_OPERACAO_CARTAO
  Secret cartao;
  std::string rede, fornecedor, ean;
  long long valor = 0, taxa = 0;  // cents
  std::string valorDeFace;        // the flag that says whether the product has one
  Secret respostas = {};          // to the host's questions
};
using CartoesGift = std::vector<CartaoGift>;
long long ValorDosCartoes(const CartoesGift&);
// Whichever way it came. Such a card is refused, or it would be paid for twice.
bool JaConsultado(const CartoesGift&, std::string_view cartao);
// The POS has sent a list of cards, and gets back those that were activated, in their order. A card that it has not
// sent leaves its place empty.
void GravaCartoesAtivados(const CartoesGift&);

bool GravaTipoConsultaGift();  // tells the host of a consultation whether it is for the new or the old activation

std::optional<std::string> FrmColetaValorRecarregado();  // cents, within the limits of the host's reply; none: given up
bool RespostaTemFaixaDeValores();                        // there are such limits

struct TFrmColetaCampoCodBarra : TFrmColetaCampo_Mod<TFrmMod> {  // writes nothing
  Label lbDoc{pnCaptura, Msg(726)};
  Edit EdDoc{pnCaptura, 48, Msg(264), PermiteNumerico_BS_Enter};
  TFrmColetaCampoCodBarra() { lbTitulo.Caption = Msg(2086); }
  bool ValidaCamposForm() override;
};

// The customer agrees to it on the pinpad, below the text of that message. False leaves the form open.
bool ConfirmaTaxaDeAtivacao(TFrmMod&, int mensagem, long long centavos);

// The consultation with several suppliers. It shows what the POS has said of the product, and so confirms itself.
class TFrmConsCartaoGift_Trn : public TFrmConfirma<TFrmMod> {
 public:
  Label lbUPC{pnCaptura, Msg(2042)};
  Edit edUPC{pnCaptura, 13, Msg(2043), PermiteNumerico_BS_Enter};
  Label lbCodigoFornecedor{pnCaptura, Msg(2045)};
  Edit edCodigoFornecedor{pnCaptura, 20, Msg(2046), PermiteNumerico_BS_Enter};
  Label lbValorParcial{pnCaptura, Msg(546)};
  EditValor edValorParcial{pnCaptura, 12, Msg(26)};

  TFrmConsCartaoGift_Trn() { lbTitulo.Caption = Msg(2086); }
  void btRetornaClick() override;

 protected:
  bool Consulta();      // sends the form's message. Approved or not, the answer for the POS is a refusal afterwards
  bool MostraRecusa();  // tells the operator why the card is not taken. False: there was no reply
};

// Shows what was paid, and so confirms itself. The module adds its message and its road.
template <class Trn>
class TFrmAtivacaoCartao_Trn : public Trn {
 public:
  Label lbValorPago{this->pnCaptura, Msg(2052)};
  EditValor edValorPago{this->pnCaptura, 12, Msg(26)};

  explicit TFrmAtivacaoCartao_Trn(const CartoesGift& cartoes) {
    this->lbTitulo.Caption = Msg(2041);
    this->edValor.Visible = false;
    TFrmMod::Preenche(edValorPago, Dollar(std::to_string(ValorDosCartoes(cartoes))));
  }
  bool GravaCamposKalvor() override {
    bool doMenu = NumeroDe(KALVOR_FUNCAO) == kPedidoADM;
    unsigned campo = doMenu ? DORSEL_TIPO_CONSULTA : DORSEL_OPERACAO;
    auto modo = NumeroDe(campo);
    if (doMenu ? modo == 3 || modo == 4 : modo == 1 || modo == 2) Grava(campo, modo);  // without zeros in front
    return Trn::GravaCamposKalvor() && Grava(KALVOR_GRUPO_PAGAMENTO, VerificaNovaAtivacaoGiftAtivada() ? "7" : "6");
  }
};

std::string ItemFormaPagamento(const std::string& centavos);  // "NFPAG:2:4050"; empty when no means was chosen

}  // namespace modelo
