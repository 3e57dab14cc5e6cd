// The change of a purchase buys a product of the insurer ICATU: a share in a prize draw, or a donation.
#include "modules/generic/services/services.h"

namespace generico {

// ---- prize change

constexpr TDescritorTransacao TrnTrocoPremiado{240, INTEIRO, TrnServico,
    {"90", "04", {DORSEL_VALOR_TOTAL, 4}, DORSEL_CPF_CNPJ, {DORSEL_DDD, Tam(2), 1}, {DORSEL_TELEFONE, Tam(8), 1}}};
constexpr TDescritorTransacao TrnCancelamentoTrocoPremiado{240, CANCELAMENTO, TrnServico,
    {"90", "05", {DORSEL_VALOR_TOTAL, 4}, DORSEL_CPF_CNPJ, DORSEL_DATA_TRANSACAO, DORSEL_NUM_DOCUMENTO}};

static Campos CamposDoTroco(const char* operacao) {
  return {{KALVOR_REDE_DESTINO, "107"}, {DORSEL_SUBOPERACAO, "90"}, {DORSEL_OPERACAO, operacao}};
}

enum TipoDocumento { kLivre, kCPF, kCNPJ };  // as DORSEL_TIPO_ENTRADA_PBM

// The kind that the POS names, or else that of its document. A sale lets a document that contradicts it decide.
static TipoDocumento TipoDoPos(bool venda) {
  auto digitos = RemoveFormato(LeCampo(DORSEL_CPF_CNPJ)).size();
  auto tipo = NumeroDe(DORSEL_TIPO_ENTRADA_PBM);
  if (tipo == kLivre && digitos > 0) tipo = digitos == kTamanhoCPF ? kCPF : kCNPJ;
  if (tipo != kCPF && tipo != kCNPJ) return kLivre;
  if (venda && digitos != kTamanhoCPF) return digitos > kTamanhoCPF ? kCNPJ : kCPF;
  return TipoDocumento(tipo);
}
static void PreencheDocumento(Edit& edit, TipoDocumento tipo) {  // one of another kind is typed anew
  auto documento = RemoveFormato(LeCampo(DORSEL_CPF_CNPJ));
  bool serve = tipo != kLivre && (documento.size() > kTamanhoCPF) == (tipo == kCNPJ);
  if (!serve) Limpa({DORSEL_CPF_CNPJ});
  edit.Enabled = true;
  edit.SetMask(tipo == kCNPJ ? CNPJ : CPF);
  TFrmBase::Preenche(edit, serve ? documento : "");
}

struct TFrmTrocoPremiado_Crd : TFrmSemChip_Trn {
  Label lbTipoDoc{pnCaptura, Msg(577)};
  ComboBox cbTipoDoc{pnCaptura, {{Msg(1130), kCPF}, {Msg(1715), kCNPJ}}, Msg(909) + " " + Msg(1075),
      [this] { edCPFCGC.SetMask(cbTipoDoc.Chosen()->Value == kCNPJ ? CNPJ : CPF), edCPFCGC.Clear(); }};
  Label lbCPFCGC{pnCaptura, Msg(578)};
  MaskEdit edCPFCGC{pnCaptura, CPF, Msg(11), PermiteNumerico_BS_Enter};
  Label lbDDD{pnCaptura, Msg(582)};
  Ligado<Edit> edDDD{DORSEL_DDD, pnCaptura, 2, Msg(12), PermiteNumerico_BS_Enter};
  Label lbTelefone{pnCaptura, Msg(583)};
  Ligado<MaskEdit> edTelefone{DORSEL_TELEFONE, pnCaptura, "99999-9999;0;_", Msg(13), PermiteNumerico_BS_Enter};

  TFrmTrocoPremiado_Crd() : SemChip(Msg(1718), TrnTrocoPremiado, CamposDoTroco("04")) { edValor.zero = 790; }
  void IniciaCamposForm() override {
    SemChip::IniciaCamposForm();
    auto tipo = TipoDoPos(true);
    cbTipoDoc.ItemIndex = tipo == kCNPJ;
    cbTipoDoc.Enabled = tipo == kLivre;
    PreencheDocumento(edCPFCGC, tipo);
  }
  bool ValidaCamposForm() override {
    if (!SemChip::ValidaCamposForm()) return false;
    auto documento = RemoveFormato(edCPFCGC.Text());
    if (!VerificaCNPJ(documento) && !VerificaCPF(documento)) return Reabre(803, edCPFCGC, bxWarning);
    if (edDDD.Valor().size() != 2) return Reabre(247, edDDD, bxWarning);
    return edTelefone.Valor().size() >= 8 || Reabre(836, edTelefone, bxWarning);
  }
  bool GravaCamposKalvor() override {
    return SemChip::GravaCamposKalvor() && Grava({{DORSEL_CPF_CNPJ, RemoveFormato(edCPFCGC.Text())},
                                               {DORSEL_TIPO_ENTRADA_PBM, cbTipoDoc.Chosen()->Value}});
  }
};
int FrmTrocoPremiado_Crd(Form* chamador) { return CriaExecutaForm<TFrmTrocoPremiado_Crd>(chamador); }

struct TFrmTrocoPremiado_Cnc : TFrmSemChip_Cnc {
  Edit& edTipoDoc = documento.edTipoDoc;

  TFrmTrocoPremiado_Cnc() : SemChip(Msg(1720), TrnCancelamentoTrocoPremiado, CamposDoTroco("05")) {
    documento.Visible = true;
    edTipoDoc.OnExit = [this] {
      if (edTipoDoc.Text().empty() && pnCaptura.Enabled && ActiveControl() != &btRetorna)
        Recusa(856, edTipoDoc, bxWarning);
    };
  }
  void IniciaCamposForm() override {
    SemChip::IniciaCamposForm();
    auto tipo = TipoDoPos(false);
    edTipoDoc.Enabled = true;
    Preenche(edTipoDoc, tipo == kLivre ? "" : std::to_string(tipo));
    PreencheDocumento(documento.edCPFCGC, tipo);
  }
  bool GravaCamposKalvor() override {
    return SemChip::GravaCamposKalvor() && Grava(DORSEL_TIPO_ENTRADA_PBM, edTipoDoc.Text());
  }
};
int FrmTrocoPremiado_Cnc(Form* chamador) { return CriaExecutaForm<TFrmTrocoPremiado_Cnc>(chamador); }

struct TFrmTrocoPremiado_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1719);
    opcoes = {{Msg(1713), FrmTrocoPremiado_Crd, TransacoesHabilitadasFarmacia(2)},
        {Msg(1714), FechaMenu<ComAdministrador<FrmTrocoPremiado_Cnc>>, TransacoesHabilitadasFarmacia(3)}};
  }
};
int FrmTrocoPremiado_Mnu(Form* chamador) { return CriaExecutaForm<TFrmTrocoPremiado_Mnu>(chamador); }

// ---- solidarity change: the host offers its products as questions

constexpr unsigned acVersaoTabelas = KALVOR_TEXTO_MODULO;
constexpr TDescritorTransacao TrnConsultaProdutosTrocoPremiadoICATU{
    240, CONSULTA, TrnServico, {KALVOR_SUBFUNCAO, {DORSEL_VALOR_TOTAL, 4}}};
constexpr TDescritorTransacao TrnVendaProdutosTrocoPremiadoIcatu{240, INTEIRO, TrnServico,
    {KALVOR_SUBFUNCAO, KALVOR_RESPOSTA_PERGUNTAS_EX, acVersaoTabelas, {DORSEL_VALOR_TOTAL, "VLRT:", 4}}};

struct TFrmConsProdTrocoPremiadoICATU : TFrmServico_Cons {
  TFrmConsProdTrocoPremiadoICATU()
      : TFrmServico_Cons(TrnConsultaProdutosTrocoPremiadoICATU, 1834, 1835, 1831, {{KALVOR_SUBFUNCAO, "1"}}) {}
  void VerificaTrataRespostaConsulta() override {
    if (VerificaServico5("VRSTAB:")) Grava(acVersaoTabelas, VerificaServico5String("VRSTAB:", true).substr(0, 16));
  }
};
bool RealizaConsultaProdutosTrocoPremiadoICATU() {
  return CentavosDe(DORSEL_VALOR_TOTAL) > 0 ? Realiza_Consulta<TFrmConsProdTrocoPremiadoICATU>() : Nega(1309);
}

struct TFrmVenTrocoPremiadoICATU_Crd : TFrmSemChip_Trn {
  TFrmVenTrocoPremiadoICATU_Crd() : SemChip(Msg(2192), TrnVendaProdutosTrocoPremiadoIcatu, {{KALVOR_SUBFUNCAO, "2"}}) {}
};
int RealizaVendaProdutosTrocoPremiadoICATU(Form* chamador) {
  return CriaExecutaForm<TFrmVenTrocoPremiadoICATU_Crd>(chamador);
}

}  // namespace generico
