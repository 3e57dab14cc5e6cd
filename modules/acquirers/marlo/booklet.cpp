// A sale that pays an instalment booklet ("carnê") carries the booklet's document, enciphered by the pinpad.
#include "modules/acquirers/marlo/marlo.h"

namespace marlo {

static bool CodigoDeBarras(const std::string& digitos) {
  return digitos.size() == 44 ? ValidaCodigoBarrasLidoTitulo(digitos) : ValidaCodigoBarrasCompletoTitulo(digitos);
}

struct TipoDocumento {
  std::string nome;
  const char *codigo, *mascara;
  int maximo;
  bool (*valido)(const std::string& digitos);
  std::string recusa;
};

struct TFrmColetaCampoDadosPagtoCarne : TFrmColetaCampo_Mod<TFrmMod> {
  const TipoDocumento tipos[4] = {
      {Msg(1858), "01", "", 47, CodigoDeBarras, Msg(1892)},
      {Msg(1130), "02", CPF, 0, VerificaCPF, "Número de CPF inválido"_w},
      {Msg(334), "03", "", MAX_TAM_CARTAO, [](auto& digitos) { return digitos.size() >= MIN_TAM_CARTAO; }, Msg(317)},
      {"Outros", "04", "", 47, [](auto&) { return true; }, Msg(278)},
  };
  Label lbTipoDocumento{pnCaptura, Msg(577)};
  ComboBox cbTipoDocumento{pnCaptura, {}, Msg(144), [this] { cbTipoDocumentoChange(); }};
  Label lbDocumento{pnCaptura, Msg(726)};
  Edit edDocumento{pnCaptura, 0, Msg(11), PermiteNumerico_BS_Enter};

  TFrmColetaCampoDadosPagtoCarne() {
    lbTitulo.Caption = "COLETA DADOS PAGAMENTO CARNÊ"_w;
    for (auto& tipo : tipos) cbTipoDocumento.Items.push_back(tipo.nome);
    cbTipoDocumento.ItemIndex = 0;
    cbTipoDocumentoChange();
  }
  const TipoDocumento& Tipo() const { return tipos[cbTipoDocumento.ItemIndex]; }
  Secret Documento() const { return RemoveFormato(Secret(edDocumento.Text())); }

  void cbTipoDocumentoChange() {
    memLimpaEdit(edDocumento);  // it may be too long for this kind
    edDocumento.SetMask(Tipo().mascara);
    edDocumento.MaxLength = Tipo().maximo;
  }
  bool ValidaCamposForm() override {
    auto documento = Documento();
    bool valido = !documento.empty() && VerificaSeStringNumerica(documento) && Tipo().valido(documento);
    return valido || Recusa(Tipo().recusa, edDocumento, bxWarning);
  }
  bool GravaCamposKalvor() override {
    GravaCampoString(KALVOR_DOCUMENTO_CARNE, 0, Documento());
    if (int status = CriptografaTrilhaPagamentoCarne()) {
      GravaAudit(0, Formata("Retorno CriptografaTrilhaPagamentoCarne - Retorno: %d", {status}));
      PresetaRecusa(1517);
      Limpa({KALVOR_DOCUMENTO_CARNE_CIFRADO, KALVOR_DOCUMENTO_CARNE});
      return false;
    }
    memLimpaEdit(edDocumento);
    return Grava(KALVOR_TIPO_FUNCAO, Tipo().codigo);
  }
};

// The POS must ask for it, and the host must allow it and want the document.
static bool VerificaGravaCampoTratamentoEspecialPagamentoCarne() {
  const std::string nome = "VerificaGravaCampoTratamentoEspecialPagamentoCarne";
  GravaAudit(0, "Entrou: " + nome);
  auto pedido = LeCampo(DORSEL_TRATAMENTO_ESPECIAL);
  auto venda = TipoDeVenda();
  std::string codigo = venda == kVendaCredito ? "107" : venda == kVendaDebito ? "58" : "";
  bool habilitado = !codigo.empty() && pedido.find(codigo) != std::string::npos && VerificaServico4(codigo) &&
                    CapturaRetornoQ031(codigo, "DOCPAG:") == "DOCPAG:1";
  if (habilitado) Grava({{DORSEL_TRATAMENTO_ESPECIAL_UTILIZADO, "1"}, {KALVOR_TIPO_TRANSACAO, pedido}});
  GravaAudit(0, "Saiu: " + nome + (habilitado ? " - Pagto Carnê Habilitado"_w : " - Pagto Carnê não Habilitado"_w));
  return habilitado;
}

bool TrataPagamentoCarne() {
  GravaAudit(0, "Entrou: TrataPagamentoCarne");
  Limpa({KALVOR_TIPO_FUNCAO, KALVOR_DOCUMENTO_CARNE_CIFRADO});
  bool segue = !VerificaGravaCampoTratamentoEspecialPagamentoCarne() ||
               CriaExecutaForm<TFrmColetaCampoDadosPagtoCarne>() == mrOk;
  if (!segue) GravaAudit(0, "TrataPagamentoCarne - Não realizou coleta/criptografia documentos"_w);
  GravaAudit(0, "Saiu: TrataPagamentoCarne");
  return segue;
}

}  // namespace marlo
