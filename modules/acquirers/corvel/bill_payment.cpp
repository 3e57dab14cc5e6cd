// Pays a utility bill with a debit card: the host is asked about the bill, then the card is read and charged.
#include "modules/acquirers/corvel/messages.h"

namespace corvel {
namespace {

constexpr std::size_t kLido = 44, kDigitado = 48, kMenorCodigo = 30;

// A typed line has a check digit behind each of its four blocks.
std::string CodigoDeBarras(std::string documento) {
  if (documento.size() == kDigitado)
    for (std::size_t fim = kDigitado; fim > 0; fim -= 12) documento.erase(fim - 1, 1);
  return documento;
}

class TFrmPagtoConta_Trn : public TFrmTrn_Mod {
 public:
  Label lbDocumento{pnCaptura, "Documento:"};
  Edit edDocumento{pnCaptura, kDigitado, "Informe o código de barras do documento."_w, PermiteNumerico_BS_Enter};

  TFrmPagtoConta_Trn() {
    lbTitulo.Caption = "Pagamento de Contas";
    pDescritorTrn = TrnPagamentoConta;
    edValor.Visible = false;
    if (auto doPdv = LeCampo(DORSEL_DOCUMENTO); doPdv.size() > kMenorCodigo) Preenche(edDocumento, doPdv);
  }
  bool ValidaCamposForm() override {
    auto codigo = CodigoDeBarras(edDocumento.Text());
    if (codigo.size() >= kMenorCodigo && codigo[0] != '8') return Encerra("Operação não permitida"_w);
    if (ValidaCodigoBarrasCompletoConvenio(codigo)) return true;
    edDocumento.Enabled = true;  // that of the POS too
    return Avisa("Código Inválido"_w, edDocumento, codigo.size() == kLido ? bxError : bxWarning);
  }
  bool GravaCamposKalvor() override {
    bool lido = edDocumento.Text().size() == kLido;
    if (consultada_) Grava(KALVOR_MODO_CANCELAMENTO, "2");
    return TFrmTrn_Mod::GravaCamposKalvor() &&
           Grava({{KALVOR_REDE_DESTINO, kRede}, {DORSEL_TIPO_ENTRADA, lido ? "0" : "1"},
               {DORSEL_DOCUMENTO, edDocumento.Text()}, {KALVOR_RESPOSTA_PERGUNTA_5, lido ? "1" : "0"}});
  }
  void btRetornaClick() override {
    Mostra("");
    FinalizaComunicacaoPinpad();
    ModalResult = mrCancel;
  }

 private:
  void Estrada() override {
    if (consultada_) return TFrmTrn_Mod::Estrada();  // the chip did not start: the same bill with the same card
    if (!ValidaCamposForm()) return;
    if (!ConsultaConta()) return void(Encerra());
    if (Numero(edValor.Centavos(), 0) <= 0) return void(Encerra(790));
    Limpa({KALVOR_SO_CARTAO_DIGITADO, KALVOR_SERVICO_D});  // a card that is given up would show the bill's "yes"
    if (!modulo.ConsultaBins(&lbMensagem, "1")) return void(Encerra());
    pDescritorTrn = TrnPagamentoConta;
    subfuncao = "42";
    TFrmTrn_Mod::Estrada();
  }

  bool ConsultaConta() {
    HelperExchange consulta(HelperExchange::kAsked);
    pDescritorTrn = TrnConsultaCodBarras;
    subfuncao = "47";
    UsaValor(CodigoDeBarras(edDocumento.Text()), 15);
    if (!GravaCamposKalvor() || Envia() != 0) return false;
    UsaValor(LeCampo(KALVOR_SERVICO_A_DADOS), 16);
    Grava(DORSEL_VALOR_TOTAL, edValor.Centavos());
    edDocumento.Enabled = false;  // the amount is that of this bill
    return consultada_ = true;
  }
  void UsaValor(const std::string& registro, std::size_t ate) {  // it begins at the fifth digit; zeros are none
    if (auto valor = Numero(Trecho(registro, 5, ate), 0); valor > 0) edValor.SetText(std::to_string(valor));
  }

  bool consultada_ = false;
};

}  // namespace
int FrmPagtoConta_Trn(Form* chamador) { return CriaExecutaForm<TFrmPagtoConta_Trn>(chamador); }

}  // namespace corvel
