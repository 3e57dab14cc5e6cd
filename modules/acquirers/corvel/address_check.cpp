// The host checks the address and the CPF of a card's holder.
#include "modules/acquirers/corvel/messages.h"

namespace corvel {
namespace {

// Asks the host to compare a holder's address and CPF with its own data. Estrada checks the form,
// takes the card's data from the pinpad, writes the fields and sends; any of the first three steps
// can stop it before the host is asked.
class TFrmAVS_Adc : public TFrmConfirma<TFrmMod> {
 public:
  ItemEndereco edEndereco{pnCaptura, ItemEndereco::kEndereco, 0, 40}, edNumero{pnCaptura, ItemEndereco::kNumero, 0, 6};
  ItemEndereco edConjApto{pnCaptura, ItemEndereco::kConjApto, 0, 5}, edBloco{pnCaptura, ItemEndereco::kBloco, 0, 2};
  ItemEndereco edCep{pnCaptura, ItemEndereco::kCEP}, edBairro{pnCaptura, ItemEndereco::kBairro};
  ItemEndereco edCPF{pnCaptura, ItemEndereco::kCPF, 803};

  TFrmAVS_Adc() {
    lbTitulo.Caption = "CONSULTA AVS INDIVIDUAL";
    pDescritorTrn = TrnConsultaAVS;
    subfuncao = "42";
    for (auto* edit : {&edEndereco, &edConjApto, &edBloco, &edBairro}) edit->UpperCase = true;
    edNumero.OnKeyPress = SoDigitosEPontuacao;
  }
  void IniciaCamposForm() override {
    VerificaMontaDadosRealizaBaixaTecnica(true, &lbMensagem);
    TFrmConfirma::IniciaCamposForm();
  }
  bool ValidaCamposForm() override {
    // The first bad field is reopened with its own message. Street and number just have to be
    // filled in; the CEP needs at least eight characters, all of them digits.
    if (edEndereco.Valor().empty()) return Reabre("Endereço inválido"_w, edEndereco, bxWarning);
    if (edNumero.Valor().empty()) return Reabre("Número do Endereço inválido"_w, edNumero, bxWarning);
    if (edCep.Valor().size() < 8 || !VerificaSeStringNumerica(edCep.Valor()))
      return Reabre("CEP inválido"_w, edCep, bxWarning);
    return TFrmConfirma::ValidaCamposForm();
  }
  bool GravaCamposKalvor() override {
    // The host tells these texts apart by their number in front, and the number is written even if
    // the operator left the field empty: "027:" alone.
    textos[kComplemento] = "027:" + edConjApto.Valor();
    textos[kBloco] = "028:" + edBloco.Valor();
    return TFrmConfirma::GravaCamposKalvor();
  }
  void btRetornaClick() override { LargaCartao(); }

 private:
  void Estrada() override {
    if (!ValidaCamposForm() || !FormataDadosCartaoPinpad() || !GravaCamposKalvor()) return;
    Envia();
    if (!TextoDoHost().empty()) Mostra(TextoDoHost());
    // The verdict is shown only if the reply carries service data; a plain text from the host has
    // already been shown by the line above.
    if (!LeCampo(KALVOR_SERVICO_RESPOSTA).empty()) MostraVeredito();
    // Only on "00" is the exchange finished from here, and the status "0" tells the POS that it
    // has nothing to confirm.
    if (HostDisse("00")) {  // nothing is charged, so nothing waits for the POS's word
      KalvorEnviarFinalizacaoEx(KALVOR_VALE);
      Grava(DORSEL_STATUS_TRANSACAO, "0");
    }
    Encerra();
  }
  void MostraVeredito() {
    auto texto = TextoDoHost() + "\r\n" + TrataServicoM("", 257);
    Caixa(texto, bxWarning);
    std::string numaLinha;
    // The operator's box shows the verdict in lines, but the POS gets one line: line breaks turn
    // into blanks, the blank at the end is trimmed, and the text is cut to 128 characters.
    for (auto& linha : Separa(texto, "\r\n")) numaLinha += linha + " ";
    Grava(DORSEL_MENSAGEM_OPERADOR, Trim(numaLinha).substr(0, 128));
  }
};

}  // namespace
int FrmAVS_Adc(Form* chamador) { return CriaExecutaForm<TFrmAVS_Adc>(chamador); }

}  // namespace corvel
