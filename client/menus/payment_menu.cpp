#include "client/menus/payment_menu.h"

#include <deque>

#include "client/config.h"
#include "client/menus/cancel_menu.h"

namespace client {

struct Pagamento {
  int legenda;
  const char *quem, *rede;
  Rotina rotina;
  int paga, cancela;      // its parameter
  const char* botoes[2];  // settings that offer it
  struct {
    int paga, cancela;
  } pdv[2];  // positions in the POS's flags, one of which is enough
};
constexpr Pagamento kPagamentos[] = {
    {397, "PagtoConta", "9998", kExecutaFuncaoADM, kFuncaoOutras, kFuncaoCancela, {"btCorrespBancario"},
        {{DORSEL_TRANSACAO_HABILITADA_CORRESP_BANCARIO, DORSEL_TRANSACAO_HABILITADA_CANCEL_CORRESP_BANC}}},
    {1029, "PagtoFatura", "Generico", kExecutaGenerico, 5, 1, {"btPagtoFatura"},
        {{DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_FATURA, DORSEL_TRANSACAO_HABILITADA_CANCEL_PAGTO_FATURA},
            {DORSEL_TRANSACAO_HABILITADA_PAGTO_FATURA_SOFTWAY,
                DORSEL_TRANSACAO_HABILITADA_CANCEL_PAGTO_FATURA_SOFTWAY}}},
    {1076, "PagtoVuldra", "0021", kExecutaGenerico, 10, 1, {"btPagtoVuldra", "btPagtoVero"},
        {{DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_VULDRA, DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_VULDRA}}},
    {1196, "PagtoQuimbo", "0115", kExecutaFuncaoADM, 12, kFuncaoCancela, {"btPagtoQuimbo"},
        {{DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_QUIMBO, DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_QUIMBO}}},
    {1391, "PagtoVarko", "0045", kExecutaFuncaoADM, 13, 14, {"btPagtoVarko"},
        {{DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_VARKO, DORSEL_TRANSACAO_HABILITADA_PAGAMENTO_VARKO}}},
};
constexpr auto &kFatura = kPagamentos[1], &kVarko = kPagamentos[4];

static bool Oferece(const Pagamento& p) {
  IniFile transacoes("ClienteTrn.ini");
  return std::ranges::any_of(
      p.botoes, [&](auto* chave) { return chave && transacoes.Flag(BOTOES_HABILITADOS, chave); });
}
bool OferecePagamentos(bool semOPDV) {
  bool cancela = EmCancelamento();
  return std::ranges::any_of(kPagamentos, [&](auto& p) {
    bool permitido = semOPDV || std::ranges::any_of(p.pdv, [&](auto& pdv) {
      return pdv.paga && TransacoesHabilitadasDorsel(cancela ? pdv.cancela : pdv.paga);
    });
    return permitido && Oferece(p);
  });
}

namespace {

class TFrmPagamentos : public TFrmMenu {
 public:
  TFrmPagamentos() {
    for (auto& p : kPagamentos)
      opcoes_.emplace_back(
          PnlMainMenu, Formata("&%d - %s", {opcoes_.size() + 1, Msg(p.legenda)}), [this, &p] { Executa(p); });
  }
  void Mostra(bool comFatura) {
    for (std::size_t i = 0; i < opcoes_.size(); ++i)
      opcoes_[i].Enabled = Oferece(kPagamentos[i]) && (comFatura || &kPagamentos[i] != &kFatura);
    Show();
  }
  void FormShow() override {
    TFrmMenu::FormShow();
    lbTitulo.Caption = Msg(EmCancelamento() ? 465 : 1027);
    lbMensagem.Caption = Msg(16);
  }

 private:
  void Executa(const Pagamento& p) {
    bool cancela = EmCancelamento();
    Hide();
    if (cancela && &p == &kFatura) Grava(KALVOR_FUNCAO, kPedidoCancela);
    if (&p == &kVarko) {  // paid with the network's own card
      Grava({{KALVOR_REDE_ESPECIAL, "1"}, {KALVOR_TIPO_VENDA, kVendaCredito}});
      if (!ConsultaCartao()) return GravaArquivoRetorno();
    }
    ChamaModulo((cancela ? "Canc" : "") + std::string(p.quem), p.rede, p.rotina, cancela ? p.cancela : p.paga);
  }
  std::deque<Button> opcoes_;
};

}  // namespace

void MostraPagamentos(bool comFatura) { Janela<TFrmPagamentos>().Mostra(comFatura); }

}  // namespace client
