// The phone that gets the top-up: captured on the pinpad or typed, asked about at the host, confirmed by the customer.
#include "modules/templates/phone_entry.h"
#include "modules/topup/ivro/ivro.h"

namespace ivro {

// ---- on the pinpad, where the POS wants that

int TrataObtemDadosPinpadDireto() {
  GravaAudit(0, "Entra: TrataObtemDadosPinpadDireto");
  auto veio = [](unsigned campo) { return !LeSegredo(campo).empty(); };
  auto recusa = [](int mensagem) { return PresetaRecusa(mensagem), -1; };
  bool jaTem = veio(DORSEL_DDD) || veio(DORSEL_TELEFONE);
  int partesDoPedido = (NumeroDe(DORSEL_MODO_CAPTURA_PINPAD) == 2) + veio(DORSEL_CAPTURA_PINPAD_CELULAR) +
                       veio(DORSEL_CAPTURA_PINPAD_DDD);
  if (jaTem || partesDoPedido == 0) {
    Limpa({DORSEL_CAPTURA_PINPAD_DDD, DORSEL_MODO_CAPTURA_PINPAD, DORSEL_CAPTURA_PINPAD_CELULAR,
        DORSEL_FORMATO_CAPTURA_PINPAD});
    return jaTem ? 0 : 1;
  }
  if (partesDoPedido != 3) return recusa(1932);

  // Whether the carrier has sub-accounts is not known yet: the operator is asked for one later.
  Grava(DORSEL_FORMATO_CAPTURA_PINPAD, veio(DORSEL_FORMATO_CELULAR)
                                           ? "011010DDD/CELULAR                     CONFIRME O IVRO |(xx) xxxx-xxxx"
                                           : "011111DDD/CELULAR                     CONFIRME O IVRO |(xx) xxxxx-xxxx");
  if (ObtemDadosPinpadDireto("Obtem Dados Pinpad") != 0) return -1;
  PresetaRecusa();                                            // the success of the capture is not that of a top-up
  Registro r{Trim(LeCampo(DORSEL_DADOS_CAPTURA_PINPAD)), 2};  // behind the count of its items
  if (r.dados.size() < 14) return recusa(293);
  auto telefone = r(Numero(r(2), 0));
  Grava({{DORSEL_DDD, Trecho(telefone, 1, 2)}, {DORSEL_TELEFONE, Trecho(telefone, 3, telefone.size())}});
  return 0;
}

namespace {

// ---- the consultations

constexpr TLinhas kDaOperadora{DORSEL_CODIGO_AUTORIZADOR, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_OPERADORA};
constexpr TDescritorTransacao TrnConsultaRecargaIvro{
    241, CONSULTA, kDaOperadora, {DORSEL_DDD, {KALVOR_SUBCONTA_CONSULTA, "SUBCONTA_205:"}}};
constexpr TDescritorTransacao TrnConsultaValoresIvro{241, CONSULTA, kDaOperadora, {DORSEL_DDD, DORSEL_TELEFONE}};
constexpr TDescritorTransacao TrnConsultaValoresIvroV5{
    241, CONSULTA, kDaOperadora, {{DORSEL_DDD, "TELD:"}, {KALVOR_FLUXO_VALORES, "FLUXO_VALORES_205:"}}};

std::optional<std::string> TrataCamposServicoHzinho() {
  constexpr int kFormasDePagamento = 14, kMostRecords = 1024;
  std::optional<std::string> formas;
  for (int i = 0; i < std::min<long long>(NumeroDe(KALVOR_QTD_SERVICO_H), kMostRecords); ++i) {
    auto registro = LeCampo(KALVOR_SERVICO_H_1, i);
    if (Numero(Trecho(registro, 1, 2), 0) == kFormasDePagamento) formas = Trecho(registro, 3, 34);
  }
  return formas;
}

class TFrmCns_Mod : public TFrmCapIvroMod {
 public:
  Label lbCodigoOp{pnCaptura, "Código Operador:"_w};
  Edit edCodOper{pnCaptura, 10, Msg(227)};
  Label lbUF{pnCaptura, "UF:"};
  Edit edUF{pnCaptura, 2, Msg(107), SoLetras};
  EditDDD edDDD{pnCaptura, 2};

  TFrmCns_Mod() {
    lbTitulo.Caption = Msg(990);
    edUF.UpperCase = true;
    IniFile ini("ConcIvro.ini");
    edCodOper.Enabled = ini.Flag("Celular_Operador", LeCampo(DORSEL_CODIGO_AUTORIZADOR));
    edUF.Enabled = ini.Flag("Celular_UF", LeCampo(DORSEL_CODIGO_AUTORIZADOR));
  }
  bool ValidaCamposForm() override {
    if (edCodOper.Enabled && Trim(edCodOper.Text()).empty()) return Recusa(847, edCodOper);
    if (edUF.Enabled && Trim(edUF.Text()).size() < 2) return Recusa(830, edUF);
    return TFrmCapIvroMod::ValidaCamposForm();
  }
  bool GravaCamposKalvor() override {
    return Grava(KALVOR_DADO_DA_MENSAGEM, edCodOper.Text(), 0) && Grava(KALVOR_DADO_DA_MENSAGEM, edUF.Text(), 1) &&
           TFrmCapIvroMod::GravaCamposKalvor();
  }
  void btRetornaClick() override {  // or the next carrier's screen would take what was typed here for the POS's
    TFrmCapIvroMod::btRetornaClick();
    if (edDDD.Enabled) Limpa({DORSEL_DDD});
    if (digitaNumero) Limpa({DORSEL_TELEFONE});
  }

 protected:
  virtual bool Executa_Consulta() = 0;
  void VoltaAoDDD() {
    pnCaptura.Enabled = true;
    edDDD.SetFocus();
  }
  const bool digitaNumero = Trim(LeCampo(DORSEL_TELEFONE)).empty();

 private:
  void Estrada() override {
    Rastro rastro("btConfirmaClick - FrmCns_Mod");
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return void(PresetaRecusa());
    if (Executa_Consulta()) {
      modulo.ServicoHzinho_RecargaCB_FormasPagto = TrataCamposServicoHzinho();
      if (EscolheValor(this) == mrOk) return;
    } else if (auto recusa = LeCampo(DORSEL_MENSAGEM_OPERADOR); !recusa.empty() && recusa != Msg(801)) {
      Caixa(recusa);
      return VoltaAoDDD();  // the host's refusal stays the answer, should the operator leave now
    }
    PresetaRecusa();
    VoltaAoDDD();
  }
};

struct TFrmCnsRecarga : TFrmCns_Mod {
  EditTelefone edNumCelular{pnCaptura, 9, edDDD, btConfirma};

  bool Executa_Consulta() override {
    Grava({{KALVOR_GRUPO_PAGAMENTO, "18"}, {KALVOR_SUBCONTA_CONSULTA, "1"}});
    bool aprovada = Consulta(TrnConsultaRecargaIvro);
    edNumCelular.Enabled = digitaNumero;
    return aprovada && VerificaDigitacao9DigitosSePermitido();
  }
  bool VerificaDigitacao9DigitosSePermitido() {
    if (edNumCelular.Text().size() < 9 || modulo.interfaceMista) return true;
    return PresetaRecusa(2166);
  }
};

struct TFrmCnsValores : TFrmCns_Mod {  // both typings stand on the screen
  const int digitos = modulo.emCache ? 9 : 8;
  Ligado<Edit> edNumCelular{DORSEL_TELEFONE, pnCaptura, digitos, Msg(243), PermiteNumerico_BS_Enter};
  Label lbConfNumCelular{pnCaptura, Msg(610)};
  Edit edConfDDD{pnCaptura, 2, Msg(1429), PermiteNumerico_BS_Enter};
  Edit edConfNumCelular{pnCaptura, digitos, Msg(251), PermiteNumerico_BS_Enter};

  TFrmCnsValores() {
    edDDD.rotulo.Caption = Msg(610);
    for (Edit* edit : std::initializer_list<Edit*>{&edDDD, &edNumCelular, &edConfDDD, &edConfNumCelular})
      edit->OnChange = &TFrmCnsValores::edDDDChange;
  }
  void edDDDChange(Edit& edit) {
    if (edit.Modified && std::ssize(edit.Text()) == edit.MaxLength) SelectNext();
  }
  void IniciaCamposForm() override {
    TFrmCns_Mod::IniciaCamposForm();
    Preenche(edConfDDD, edDDD.Text());
    Preenche(edConfNumCelular, edNumCelular.Text());
  }
  bool ValidaCamposForm() override {
    if (!TFrmCns_Mod::ValidaCamposForm()) return false;
    if (edNumCelular.Text().size() < 8) return Recusa(248, edNumCelular);
    if (edConfDDD.Text().size() < 2) return Recusa(247, edConfDDD);
    if (edConfNumCelular.Text().size() < 8) return Recusa(248, edConfNumCelular);
    if (edDDD.Text() + edNumCelular.Text() == edConfDDD.Text() + edConfNumCelular.Text()) return true;
    Caixa(Msg(256));
    VoltaAoDDD();
    return false;
  }
  bool Executa_Consulta() override {
    auto& valores = modulo.ConsultaValor;
    if (!modulo.emCache) {
      Grava(KALVOR_GRUPO_PAGAMENTO, "102");
      return Consulta(TrnConsultaValoresIvro) && valores.TrataRetornoConsultaValoresDadosPublisher("017R", true);
    }
    Grava({{KALVOR_GRUPO_PAGAMENTO, "103"}, {KALVOR_FLUXO_VALORES, "1"}});
    return Consulta(TrnConsultaValoresIvroV5) && valores.TrataRetornoConsultaValoresDadosPublisher("017D");
  }
};

// ---- the customer's word, and the sub-account

class TFrmTelDV_Cap : public TFrmCapIvroMod {
 public:
  EditDDD edDDD{pnCaptura, 2};
  EditTelefone edNumCelular{pnCaptura, 9, edDDD, btConfirma};
  Label lbDigVer{pnCaptura, Msg(1430)};
  Edit edDigVer{pnCaptura, 0, {}, &TFrmTelDV_Cap::edDigVerKeyPress};

  void IniciaCamposForm() override {
    GravaAudit(0, "IniciaCamposForm - FrmTelDV_Cap");
    TFrmCapIvroMod::IniciaCamposForm();
    lbTitulo.Caption = Msg(981);
    edDDD.Enabled = edDigVer.Enabled = false;
    edDigVer.MaxLength = subconta_ == 0 || subconta_ == '0' ? 0 : subconta_ == '1' ? 1 : 2;
    edDigVer.Hint = Msg(subconta_ == '1' ? 1431 : 1432);
    edDigVer.OnExit = [this] {
      if (edDigVer.Text().empty() && ActiveControl() != &btRetorna) edDigVer.SetFocus();
    };
    ExibeMensagemMemo(MemoResumoCartao, Msg(977), 607, 0, 41);
    TClique.OnTimer = [this] {
      Rastro rastro("TCliqueTimer - FrmTelDV_Cap");
      TClique.Enabled = false;
      btConfirma.Click();
    };
  }
  void FormActivate() override {
    TFrmCapIvroMod::FormActivate();
    TClique.Enabled = btConfirma.Enabled;  // the number is known
  }
  bool ValidaCamposForm() override {
    if (!edNumCelular.Valida(*this)) return false;
    std::size_t minimo = !ConfirmouTelefone ? 0 : subconta_ == '2' ? 2 : 1;
    return edDigVer.Text().size() >= minimo || Reabre(1433, edDigVer, bxWarning);
  }
  bool GravaCamposKalvor() override {
    return TFrmCapIvroMod::GravaCamposKalvor() && Grava(KALVOR_SUBCONTA, edDigVer.Text());
  }
  void btRetornaClick() override {
    TFrmCapIvroMod::btRetornaClick();
    if (!edNumCelular.recebido) Limpa({DORSEL_TELEFONE});
  }

 private:
  void Estrada() override {
    Rastro rastro("btConfirmaClick - FrmTelDV_Cap");
    if (!ValidaCamposForm()) return;
    if (!ConfirmouTelefone && !ClienteConfirma()) return;
    if (!ConfirmouTelefone && edDigVer.MaxLength != 0) {
      ConfirmouTelefone = pnCaptura.Enabled = edDigVer.Enabled = true;
      return void(edDigVer.SetFocus());
    }
    if (GravaCamposKalvor() && PerguntaDoHost()) FrmRecargaSR_Trn(this);
  }
  bool ClienteConfirma() {
    if (!Configurado("ConfirmaNumeroCelularValorPinpad", true)) return true;
    int resposta = ConfirmaValorNoPinpad(*this, edDDD.Text() + "-" + edNumCelular.Text(), LeCampo(DORSEL_VALOR_TOTAL));
    if (resposta != kClienteRecusou) return resposta == 0;
    if (modulo.bConsultaValoresHabilitado) return Encerra(801);
    pnCaptura.Enabled = true;
    if (!edNumCelular.recebido) edNumCelular.Recomeca();
    return false;
  }
  void edDigVerKeyPress(char& tecla) {
    PermiteNumerico_BS_Enter(tecla);
    if (tecla != kEnter) return;
    tecla = kNone;
    if (edDigVer.Text().empty()) return;
    btConfirma.SetFocus();
    edDigVer.Enabled = false;
  }

  const char subconta_ = modulo.Valores().subconta;
  bool ConfirmouTelefone = false;  // and the sub-account is being asked
};

}  // namespace

int FrmCnsRecarga(Form* chamador) { return Abre<TFrmCnsRecarga>(chamador); }
int FrmCnsValores(Form* chamador) { return Abre<TFrmCnsValores>(chamador); }
int FrmTelDV_Cap(Form* chamador) { return Abre<TFrmTelDV_Cap>(chamador); }

}  // namespace ivro
