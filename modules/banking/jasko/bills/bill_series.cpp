// The bills of one payment, from the POS's list or from the operator, until one of them or the host has had enough.
#include <algorithm>

#include "modules/banking/jasko/bills/bills.h"

namespace jasko {

bool RegistraRecusa(TFrmMod& form) {
  auto motivo = LeCampo(KALVOR_SERVICO_D);
  if (motivo.empty()) {
    motivo = LeCampo(KALVOR_SERVICO_RESPOSTA).erase(0, 1);
    std::ranges::replace(motivo, '@', '\n');
  }
  auto texto = motivo.empty() ? "Falha na Consulta de Pagamento" : motivo;
  Modulo().serie.Recusa(texto);
  form.Caixa(texto);
  return !motivo.empty();
}

namespace {
class TFrmCAP_CCB : public EsperaOperador<TFrmConfirma> {
 public:
  CodigoDaConta codigo{pnCaptura};
  Label lbvalortotal{pnCaptura, "Valor Parcial:"};
  EditValor edValorParcial{pnCaptura, 12, ""};

  TFrmCAP_CCB() {
    Define("Consulta Código de Barras"_w, TrnConsultaCodigoBarras, "33");
    edValorParcial.Enabled = false;
    serie.ServACPP = ServicoA();
    serie.Digitado = !serie.AchaDocumento();
    codigo.ocorrencia = serie.IndiceAtual;
  }
  void IniciaCamposForm() override {
    TFrmConfirma::IniciaCamposForm();
    MostraParcial();
  }
  void btRetornaClick() override {
    if (!serie.Digitado || serie.aceitos.empty()) return PresetaRecusa(), TFrmConfirma::btRetornaClick();
    Habilita(false);
    Grava(DORSEL_DOCUMENTO, "", serie.IndiceAtual);  // one that was looked up and left
    QuerOutro() ? Captura_Proximo_Documento() : Paga();
    Habilita(true);
  }

 private:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    auto desfecho = TrataDocumento();
    if (desfecho == Desfecho::kEncerrada)
      ModalResult = mrOk;
    else if (desfecho == Desfecho::kDeixada || Proximo_Documento(desfecho))
      Captura_Proximo_Documento();
    else
      Paga();
  }

  Desfecho TrataDocumento() {
    Grava(KALVOR_TEXTO_MODULO, serie.Documento());
    if (!Consulta(pDescritorTrn))
      return RegistraRecusa(*this) || Encerra() ? Desfecho::kRecusada : Desfecho::kEncerrada;
    if (std::ranges::count(serie.aceitos, serie.Documento(), &DocumentoAceito::codigo) == 0) return FrmCPG_CAP();
    constexpr auto kRepetido = "Codigo de Barras Repetido";
    serie.Recusa(kRepetido);
    Caixa(kRepetido);
    return Desfecho::kConsultada;
  }

  bool Excede_Qdte_Max_Permitida() const { return std::ssize(serie.aceitos) >= serie.ServACPP.Numero(6, 7); }
  bool QuerOutro() {
    return !Excede_Qdte_Max_Permitida() && Caixa("Gostaria de informar outro documento?", bxYesNo | bxInfo) == mrYes;
  }
  bool Proximo_Documento(Desfecho anterior) {
    ++serie.IndiceAtual;
    if (serie.Digitado) return QuerOutro();
    if (anterior != Desfecho::kRecusada && Excede_Qdte_Max_Permitida()) serie.RecusaExcedentes();
    return serie.AchaDocumento();
  }

  void MostraParcial() { edValorParcial.SetText(Dollar(LeCampo(DORSEL_VALOR_TOTAL))); }
  void Captura_Proximo_Documento() {
    MostraParcial();
    codigo.ocorrencia = serie.IndiceAtual;
    codigo.EdDoc.SetText(serie.Documento());
    codigo.Recomeca();
    Habilita(true);
    SelectFirst();
  }

  void Paga() {
    if (!serie.aceitos.empty())
      FrmMnu_For(this);
    else
      serie.Digitado ? Encerra(801) : Encerra();  // the POS hears why its last document was refused
  }

  Serie& serie = modulo.serie;
};
}  // namespace
int FrmCAP_CCB(Form* chamador) { return CriaExecutaForm<TFrmCAP_CCB>(chamador); }

}  // namespace jasko
